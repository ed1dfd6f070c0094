#include "content/map/Changes.h"

#include <algorithm>
#include <sstream>

#include "engine/base/Files.h"

namespace map {

Changes Changes::Read(const std::filesystem::path& file) {
    Changes changes;
    std::istringstream lines(engine::ReadFile(file).value_or(""));
    for (std::string section, name, json; lines >> section >> name && std::getline(lines >> std::ws, json);)
        changes.Set(section, name, json);
    return changes;
}

void Changes::Write(const std::filesystem::path& file) const {
    std::string text;
    for (const auto& [name, json] : _lines)
        text += name + ' ' + json + '\n';
    engine::WriteFile(file, text);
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
    if (_lines.empty()) return;
    const auto typeOf = [](const engine::Json::Member& thing) { return thing.second["Type"].AsString(); };
    std::ranges::stable_sort(layout["mapObjects"].Members(), {}, typeOf);
}

}  // namespace map
