#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "core/Game.h"
#include "engine/base/Event.h"

namespace game {

// The texts of one language: a JSON file with a member for each term.
class LanguageSource {
public:
    static constexpr std::string_view Extension = ".json";
    static std::shared_ptr<const LanguageSource> Read(std::string_view bytes, const std::string& key);

    const std::string* Find(std::string_view term) const;

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<std::string, std::string, Hash, std::equal_to<>> _texts;
};

// The language in use and its texts. At first it is the one that the player chose last, or else that of the
// device, with the texts that ship with the program; English when there are none. Texts are read through
// StringExtensions and LocalizationKeys.
class Localization {
public:
    static const std::string& Language();  // its English name
    static std::string LanguageCode();     // "en"
    static const std::string* Find(std::string_view term);

    // Goes over to a language, then tells those who keep texts on the screen. An empty name means the
    // language that the player chose last, or else the device's.
    static void Use(std::string language, std::shared_ptr<const LanguageSource> source);
    static Event<>& CHANGED() { return Current().Changed; }

private:
    struct State {
        std::string Name;  // empty until somebody asks
        std::shared_ptr<const LanguageSource> Source;
        std::shared_ptr<const LanguageSource> Shipped;  // read once Source has lacked a text
        Event<> Changed;
    };
    static State& Current();
};

}  // namespace game
