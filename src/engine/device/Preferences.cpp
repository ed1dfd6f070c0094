/*
 * Keeps typed values in a map and mirrors them in one JSON file in the data folder. The
 * constructor fills the map, and Set and Delete change it and mark it as changed, which queues a
 * write for the end of the frame. Write puts the whole map into the file and then clears the mark,
 * so a write that fails partway leaves it set for the next one. Without a data folder the values
 * live in memory only.
 */
#include "engine/device/Preferences.h"

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Json.h"
#include "engine/base/KeptFolder.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

constexpr const char* File = "preferences.json";

// The file has one table for each type, so that 2 and 2.0 stay apart.
constexpr const char* Ints = "ints";
constexpr const char* Floats = "floats";
constexpr const char* Strings = "strings";

}  // namespace

// Fills the map directly and not through Set, so that loading doesn't count as a change. If a key
// stands in more than one table, the one read last wins: strings over floats over ints.
Preferences::Preferences() {
    const std::string& folder = Engine::Settings().DataFolder;
    if (folder.empty()) return;
    guarded("preferences", [&] {
        const Json json = Json::Parse(KeptFolder::Load(folder).Read(File).value_or("{}"));
        for (const auto& [key, value] : json[Ints].Members())
            _values[key] = int(value.AsInt());
        for (const auto& [key, value] : json[Floats].Members())
            _values[key] = float(value.AsDouble());
        for (const auto& [key, value] : json[Strings].Members())
            _values[key] = value.AsString();
    });
}

Preferences::~Preferences() {
    // Catches changes whose write at the end of the frame failed or didn't come any more.
    if (_changed) guarded("preferences", [&] { Write(Durable::Yes); });
}

// Setting an equal value costs no write. The type is part of the comparison, so 2.0 over a stored
// 2 is a change, and GetInt then gives its fallback.
void Preferences::Set(std::string_view key, Value value) {
    const auto found = _values.find(key);
    if (found == _values.end()) {
        _values.emplace(key, std::move(value));
    } else if (found->second != value) {
        found->second = std::move(value);
    } else {
        return;
    }
    Changed();
}

void Preferences::Delete(std::string_view key) {
    const auto found = _values.find(key);
    if (found == _values.end()) return;
    _values.erase(found);
    Changed();
}

void Preferences::Changed() {
    _changed = true;
    // The flag is asked again when the frame ends: after a Save in between, or an earlier queued
    // write, there is nothing left to do.
    Engine::Frame().AtEnd("preferences", [this] {
        if (_changed) Write(Durable::No);
    });
}

void Preferences::Save() {
    // A full disk must not stop what the player is doing; the next write tries again.
    guarded("preferences", [&] { Write(Durable::Yes); });
}

void Preferences::Write(Durable durable) {
    const std::string& path = Engine::Settings().DataFolder;
    if (path.empty()) return;
    Json json;
    // The second parameter only tells the type T; its value isn't used. Each call picks the
    // entries that hold just this type.
    const auto collect = [&]<class T>(const char* name, T) {
        Json::Object& table = json[name].Members();
        for (const auto& [key, value] : _values) {
            const T* found = std::get_if<T>(&value);
            if (found) table.emplace_back(key, *found);
        }
    };
    collect(Ints, int());
    collect(Floats, float());
    collect(Strings, std::string());
    KeptFolder::At(path).WriteAndCopy(File, json.Write(true), durable);
    _changed = false;
}

}  // namespace engine
