#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>

#include "content/story/Places.h"
#include "core/records/Enum.h"
#include "engine/base/Json.h"
#include "scenarios/records/ActTargets.h"

// One act or trigger, as people wrote it in JSON. Whoever makes something of it asks for each member (a
// "word") by its name; one that nobody has asked for is a mistake.
class Words {
public:
    Words(const engine::Json& source, std::string location, Places& places,
          const std::map<std::string, engine::Json>& texts)
        : Source(source), Location(std::move(location)), _places(places), _texts(texts) {}

    bool Has(const char* name) const { return Source.Find(name) != nullptr; }
    const engine::Json& Value(const char* name) {
        _known.insert(name);
        return Source[name];
    }
    std::string Text(const char* name) { return Value(name).AsString(); }
    float Number(const char* name, float otherwise = 0) { return float(Value(name).AsDouble(otherwise)); }
    int Whole(const char* name, int otherwise = 0) { return int(Value(name).AsInt(otherwise)); }
    bool Yes(const char* name, bool otherwise = false) { return Value(name).AsBool(otherwise); }
    engine::Vec2 Pair(const char* name, engine::Vec2 otherwise = {}) {
        const engine::Json& value = Value(name);
        if (value.IsNull()) return otherwise;
        if (value.Items().size() != 2)
            throw std::runtime_error(std::string(name) + " must be two numbers: [1, 2]");
        return {float(value.Items()[0].AsDouble()), float(value.Items()[1].AsDouble())};
    }

    // A value of an enumeration, with or without the prefix that all its names have.
    template <class Enum>
    Enum One(const char* name, std::string_view prefix = "") {
        return OneOf<Enum>(Text(name), prefix);
    }
    template <class Enum>
    static Enum OneOf(const std::string& text, std::string_view prefix = "") {
        auto value = game::ValueOf<Enum>(text);
        if (!value) value = game::ValueOf<Enum>(std::string(prefix) + text);
        if (!value) throw std::runtime_error("unknown word \"" + text + "\"");
        return *value;
    }

    // The key of a text, which must be in each language file.
    std::string Key(const char* name) { return CheckKey(Text(name), "Scenarios"); }
    const std::string& CheckKey(const std::string& key, const char* category) const {
        const std::string full = std::string(category) + "/" + key;
        for (const auto& [file, texts] : _texts)
            if (!key.empty() && !texts.Find(full))
                throw std::runtime_error("there is no text " + full + " in " + file);
        return key;
    }

    engine::Vec2Int Cell(const char* name) { return Places::Cell(Text(name)); }
    // "@Building_Craft_1"
    engine::Guid Id(const char* name) { return IdOf(Text(name)); }
    engine::Guid IdOf(const std::string& text) const {
        if (!text.starts_with('@')) throw std::runtime_error("\"" + text + "\" should begin with @");
        return *engine::Guid::Parse(_places.IdOf(Location, text.substr(1)));
    }
    // "@Building_Craft_1", a cell, or a control by its UILinkKey.
    std::shared_ptr<game::IActTargetData> Target(const char* name);

    // Throws when there is a word that nobody has asked for.
    void Check() const {
        for (const auto& [name, value] : Source.Members())
            if (!_known.contains(name) && name != "//")
                throw std::runtime_error("unknown word \"" + name + "\"");
    }

    const engine::Json& Source;
    const std::string Location;

private:
    Places& _places;
    const std::map<std::string, engine::Json>& _texts;  // by their files, one for each language
    std::set<std::string, std::less<>> _known;
};
