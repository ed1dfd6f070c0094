#pragma once

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>

#include "core/records/MessagePack.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"

namespace game {

// Reads records in binary form, as the location editor does with scenarios. A path that isn't absolute begins
// at the resources.
template <class T>
class FileSystem {
public:
    static constexpr std::string_view Extension = ".bytes";

    // Nothing, and an error in the console, when there is no such file or it can't be read.
    static std::optional<T> Load(const std::string& file) {
        try {
            const std::filesystem::path folder = Engine::Settings().ResourcesFolder;
            const auto bytes = ReadFile(folder / (file + std::string(Extension)));
            if (!bytes) throw std::runtime_error("there is no such file");
            return ReadMessagePack<T>(*bytes);
        } catch (const std::exception& error) {
            Console::Error(Format("[FileSystem] Can not convert {0} to T. Exeption:{1}", file, error.what()));
            return std::nullopt;
        }
    }
};

}  // namespace game
