#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core/records/Json.h"

namespace game {

// The one place that touches the player's files, and the one that says how records are written as text.
// Files are JSON, enciphered in production builds. ".json" is added to a path that does not have it. The
// folders are kept with their last good copy (engine/base/KeptFolder.h).
class LocalDataManager {
public:
    static constexpr JsonRules SerializerSettings{};
    static constexpr JsonRules SerializerWithTypes{.TypeNames = true};
    static constexpr JsonRules ScenarioSettings{.TypeNames = true, .KeepZeros = true, .SkipUnknown = true};

    // To be called before anything is read: finds out what the last save was, and mends what is damaged.
    static void Mend();

    // Hands the file's text to the function, which returns false or throws when it is no good. The file is
    // then set aside. False when there is no good file.
    static bool LoadData(const std::string& path, const std::function<bool(const std::string& text)>& read);
    // The file's text; empty when there is none.
    static std::string LoadData(const std::string& path);
    // Empty text changes nothing. Throws std::system_error, and leaves the old file, when it can't be
    // written.
    static void SaveData(const std::string& path, std::string_view data, bool useEncrypt);
    static void DeleteFile(const std::string& path);

    // While one of these exists, what is saved waits for its Write, which writes a folder's files all or
    // none.
    class Together {
    public:
        Together();
        ~Together();
        Together(const Together&) = delete;
        Together& operator=(const Together&) = delete;

        // Throws std::system_error when the files can't be written.
        void Write();
    };

    // Gives the work of bringing to the disk what has changed since the last time. It may be done on another
    // thread, one at a time, and throws when it fails.
    static std::function<void()> Copy();
    static bool IsCopied();

    template <class T>
    static std::string Serialize(const T& record, const JsonRules& rules = SerializerSettings) {
        return WriteJson(record, rules);
    }
    template <class T>
    static std::string SerializeWithInterfaces(const T& record) {
        return WriteJson(record, SerializerWithTypes);
    }
    // Nothing when the text is empty or null. Throws JsonError when it can't be read as a T.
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
