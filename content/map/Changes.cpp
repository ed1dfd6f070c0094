/*
 * Carries edits between a text file, a sorted map and a layout. The map's key is the section and
 * the name with a blank between them, its value either JSON text or the mark for a removed thing.
 * Read checks each line before storing it, so Apply and ThingsBeside can parse what came from a
 * file without handling errors. As the map is sorted, Write gives the same text for the same
 * changes, whatever order they were made in.
 */
#include "content/map/Changes.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "engine/base/Files.h"

namespace map {

bool Changes::IsReadable(const std::string& json) {
    if (json == Gone) return true;
    try {
        return engine::Json::Parse(json).IsObject();
    } catch (const std::runtime_error&) {
        return false;
    }
}

Changes Changes::Read(const std::filesystem::path& file) {
    constexpr std::string_view Sections[] = {"mapObjects", "characters", "zones"};
    Changes changes;
    const auto text = engine::ReadFile(file);
    // A missing file means no changes, but an unreadable one mustn't look the same: a later Write
    // would replace its contents.
    if (!text && std::filesystem::exists(file)) throw std::runtime_error(file.string() + " can't be read");
    std::istringstream lines(text.value_or(""));
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        if (line.empty()) continue;
        std::istringstream words(line);
        std::string section, name, json;
        words >> section >> name >> std::ws;
        std::getline(words, json);
        if (std::ranges::count(Sections, section) == 0 || !IsReadable(json)) {
            throw std::runtime_error(file.filename().string() + ":" + std::to_string(number) + ": \"" +
                                     line.substr(0, 40) +
                                     "\" can't be read as a change. Has a merge gone wrong?");
        }
        // If a key occurs twice, the later line wins.
        changes.Set(section, name, json);
    }
    return changes;
}

void Changes::Write(const std::filesystem::path& file) const {
    std::string text;
    for (const auto& [name, json] : _lines)
        text += name + ' ' + json + '\n';
    engine::WriteFile(file, text, engine::Durable::Yes);
}

void Changes::Apply(engine::Json& layout) const {
    for (const auto& [key, json] : _lines) {
        const size_t blank = key.find(' ');
        engine::Json& section = layout[key.substr(0, blank)];
        if (json == Gone) {
            section.Remove(key.substr(blank + 1));
        } else {
            section[key.substr(blank + 1)] = engine::Json::Parse(json);
        }
    }
    // Without changes the layout keeps the order it came in.
    if (_lines.empty()) return;
    const auto typeOf = [](const engine::Json::Member& thing) { return thing.second["Type"].AsString(); };
    std::ranges::stable_sort(layout["mapObjects"].Members(), {}, typeOf);
}

// Compares the texts, so a removal clashes with an edit, and so does the same JSON with other
// spacing.
bool Changes::ClashWith(const Changes& other) const {
    return std::ranges::any_of(_lines, [&](const auto& line) {
        const auto theirs = other._lines.find(line.first);
        return theirs != other._lines.end() && theirs->second != line.second;
    });
}

std::map<std::string, engine::Json> Changes::ThingsBeside(const engine::Json& layout) const {
    // The blank at the end belongs to the prefix, so that the rest of the key is just the id.
    constexpr std::string_view Section = "mapObjects ";
    std::map<std::string, engine::Json> things;
    for (const auto& [key, json] : _lines) {
        if (!key.starts_with(Section) || json == Gone) continue;
        const std::string id = key.substr(Section.size());
        if (!layout["mapObjects"].Find(id)) things.emplace(id, engine::Json::Parse(json));
    }
    return things;
}

}  // namespace map
