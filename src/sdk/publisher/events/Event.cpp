/*
 * Derives an event's name from its class, gathers its properties and holds the conversions to
 * snake case. Identifier feeds the black list check, so the list has to use the converted names.
 * Extra properties are kept in one place for the whole engine and are laid over an event's own
 * when GetAllProperties is called, not when the event is made.
 */
#include "sdk/publisher/events/Event.h"

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Text.h"
#include "engine/base/TypeName.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/events/SnakeCase.h"

namespace Ambercrest {
namespace {

struct ExtraProperties : Tracked {
    Json Values;
};

// Digits, signs and letters without case are not capitals, as lower case leaves them unchanged.
bool IsUpper(char32_t letter) {
    std::string text;
    AppendCharacter(text, letter);
    return ToLower(text) != text;
}

}  // namespace

std::string Event::Identifier() const {
    return ToSnakeCase(TypeName(*this));
}

bool Event::IsEnabled() const {
    return !Config::IsBlackListed(Identifier());
}

Json Event::GetAllProperties() const {
    Json properties(Fields());
    AddExtraProperties(properties);
    return properties;
}

void Event::AddExtraProperties(Json& properties) {
    // An extra property replaces a field of the same name.
    for (const auto& [key, value] : Engine::Resident<ExtraProperties>().Values.Members())
        properties[key] = value;
}

void Event::SetExtraProperty(const std::string& key, Json value) {
    if (key.empty()) {
        Console::Warning("Attemting to set an extra property with empty key failed");
        return;
    }
    Engine::Resident<ExtraProperties>().Values[key] = std::move(value);
}

void Event::SetExtraProperties(const Json& values) {
    for (const auto& [key, value] : values.Members())
        SetExtraProperty(key, value);
}

Json CustomEvent::GetAllProperties() const {
    Json properties = EventProperties;
    AddExtraProperties(properties);
    return properties;
}

std::string ToSnakeCase(std::string_view text) {
    std::string result;
    for (size_t at = 0; at < text.size();) {
        const bool isFirst = at == 0;
        const char32_t letter = NextCharacter(text, at);
        // Looks only at the capital and not at what precedes it: "My_Name" becomes "my__name".
        if (!isFirst && IsUpper(letter)) result += '_';
        AppendCharacter(result, letter);
    }
    return ToLower(result);
}

std::string ToSnakeCaseName(std::string_view name) {
    enum class Kind { None, Space, Lower, Upper, Digit } last = Kind::None;
    std::string result;
    for (size_t at = 0; at < name.size();) {
        const bool isFirst = at == 0;
        const char32_t letter = NextCharacter(name, at);
        if (letter == '_') {
            result += '_';
            // Forgets what came before, so that the capital in "Some_Name" does not add a second
            // line.
            last = Kind::None;
        } else if (IsLetter(letter) && IsUpper(letter)) {
            // Looks ahead with a position of its own, so the following character is still handled
            // in its turn.
            size_t next = at;
            const char32_t following = at < name.size() ? NextCharacter(name, next) : U'\0';
            const bool beginsWord = IsLetter(following) && !IsUpper(following);
            // A capital begins a word after a separator or a small letter, or when a small letter
            // follows it: in "XMLParser" only the P does. After a digit it does not, so
            // "Level2Boss" gives "level2boss".
            if (last == Kind::Space || last == Kind::Lower ||
                (last != Kind::None && last != Kind::Digit && !isFirst && beginsWord)) {
                result += '_';
            }
            std::string small;
            AppendCharacter(small, letter);
            result += ToLower(small);
            last = Kind::Upper;
        } else if (IsLetter(letter) || IsDigit(letter)) {
            if (last == Kind::Space) result += '_';
            AppendCharacter(result, letter);
            last = IsDigit(letter) ? Kind::Digit : Kind::Lower;
        } else if (last != Kind::None) {
            // The separator is only remembered, and written once a letter or digit follows. "Some
            // - Name!" therefore gives "some_name", with one line between the words and none at
            // the end.
            last = Kind::Space;
        }
    }
    return result;
}

}  // namespace Ambercrest
