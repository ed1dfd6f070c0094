#pragma once

#include <stdexcept>
#include <string>

#include "engine/base/Files.h"
#include "engine/base/Json.h"

namespace server {

// What a saved file holds; null if there is none. People edit these files, so an error names the file.
inline engine::Json ReadSaved(const std::string& path) {
    try {
        return engine::Json::Parse(engine::ReadFile(path).value_or("null"));
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(path + ": " + error.what());
    }
}

}  // namespace server
