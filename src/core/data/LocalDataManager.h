#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core/records/Json.h"

namespace game {

// The one place that touches the player's files, and the one that says how records are written as text.
// Files are JSON, enciphered in production builds. ".json" is added to a path that does not have it.
class LocalDataManager {
public:
    static constexpr JsonRules SerializerSettings{};
    static constexpr JsonRules SerializerWithTypes{.TypeNames = true};
    static constexpr JsonRules ScenarioSettings{.TypeNames = true, .KeepZeros = true};

    // Hands the file's text to the function, which returns false or throws when it is no good. The file is
    // then set aside, and its last good copy is tried. False when there is no file or none was any good.
    static bool LoadData(const std::string& path, const std::function<bool(const std::string& text)>& read);
    // The file's text; empty when there is none.
    static std::string LoadData(const std::string& path);
    // Empty text changes nothing. Throws std::system_error, and leaves the old file, when it can't be
    // written.
    static void SaveData(const std::string& path, std::string_view data, bool useEncrypt);
    static void DeleteFile(const std::string& path);

    // What is saved while there is one of these is saved as a whole: when the game is killed meanwhile, the
    // next start begins by putting the files back as they were.
    struct Together {
        Together();
        ~Together();
    };
    static void UndoUnfinishedSave();

    // Returns when everything that was saved has reached the disk, so that it outlives a dead battery. For
    // purchases, pause and quit.
    static void Flush();

    template <class T>
    static std::string Serialize(const T& record, const JsonRules& rules = SerializerSettings) {
        return WriteJson(record, rules);
    }
    template <class T>
    static std::string SerializeWithInterfaces(const T& record) {
        return WriteJson(record, SerializerWithTypes);
    }
    // Nothing when the text is empty. Throws JsonError when it is no such record.
    template <class T>
    static std::optional<T> Deserialize(std::string_view text, const JsonRules& rules = SerializerSettings) {
        return ReadJson<T>(text, rules);
    }
    template <class T>
    static std::optional<T> DeserializeWithInterfaces(std::string_view text) {
        return ReadJson<T>(text, SerializerWithTypes);
    }
};

}  // namespace game
