// Makes the quests that the game loads from those that people write in content/story/ (the README there tells
// how). Things on the map are named by what they are, and become the identifiers that the layouts gave them.

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

#include "core/data/LocalDataManager.h"
#include "core/records/Define.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "quests/records/QuestConfigData.h"

namespace fs = std::filesystem;
using namespace game;

namespace {

class StoryMaker {
public:
    StoryMaker(fs::path sources, fs::path content)
        : _sources(std::move(sources)), _content(std::move(content)) {}

    void Make() {
        for (const auto& entry : fs::directory_iterator(_sources)) {
            if (!entry.is_directory()) continue;
            _location = entry.path().filename().string();
            MakeQuests(entry.path() / "quests.json");
        }
    }

private:
    void MakeQuests(const fs::path& file) {
        const auto text = ReadFile(file);
        if (!text) return;
        try {
            Json source = Json::Parse(*text);
            Resolve(source);
            auto quests =
                LocalDataManager::DeserializeWithInterfaces<std::vector<QuestConfigData>>(source.Write());
            int order = 0;
            for (QuestConfigData& quest : *quests) {
                quest.Order = ++order;
                quest.QuestID = QuestConfigData::GetQuestId(_location, order);
                for (const auto& trigger : quest.QuestTriggers)
                    trigger->QuestIDToOpen = quest.QuestID;
                for (size_t i = 0; i < quest.Tasks.size(); ++i)
                    quest.Tasks[i]->Order = int(i);
            }
            WriteFile(_content / ("QV_Quest_" + _location + ".json"),
                      LocalDataManager::SerializeWithInterfaces(*quests));
        } catch (const std::exception& error) {
            throw std::runtime_error("content/story/" + _location + "/quests.json: " + error.what());
        }
    }

    void Resolve(Json& json) {
        if (json.IsArray()) {
            for (Json& item : json.Items())
                Resolve(item);
        } else if (json.IsObject()) {
            json.Remove("//");
            for (auto& [name, value] : json.Members())
                Resolve(value);
        } else if (json.AsString().starts_with('@')) {
            json = IdOf(json.AsString().substr(1));
        }
    }

    // "Building_Craft_1", "Debris_Stone_L_1 12,8", "Location_02/Decor_17"
    std::string IdOf(std::string name) {
        std::string location = _location;
        if (const size_t slash = name.find('/'); slash != std::string::npos) {
            location = name.substr(0, slash);
            name.erase(0, slash + 1);
        }
        int x = -1, y = -1;
        if (const size_t space = name.find(' '); space != std::string::npos) {
            if (std::sscanf(name.c_str() + space, "%d,%d", &x, &y) != 2)
                throw std::runtime_error("a cell is two numbers with a comma: " + name);
            name.erase(space);
        }
        const std::string* found = nullptr;
        for (const auto& [id, object] : Layout(location)["mapObjects"].Members()) {
            const Json& at = object["Position"];
            if (object["Type"].AsString() != name) continue;
            if (x >= 0 && (at["x"].AsInt() != x || at["y"].AsInt() != y)) continue;
            if (found)
                throw std::runtime_error("there are several " + name + " in " + location + "; add a cell");
            found = &id;
        }
        if (!found) throw std::runtime_error("there is no " + name + " in " + location);
        return *found;
    }

    const Json& Layout(const std::string& location) {
        const auto known = _layouts.find(location);
        if (known != _layouts.end()) return known->second;
        const auto text = ReadFile(_content / ("QV_Data_" + location + ".json"));
        if (!text) throw std::runtime_error("there is no layout of " + location);
        return _layouts[location] = Json::Parse(*text);
    }

    fs::path _sources, _content;
    std::string _location;
    std::map<std::string, Json> _layouts;
};

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::fprintf(stderr, "story_builder STORY CONTENT DONE\n");
        return 2;
    }
    try {
        StoryMaker(arguments[1], arguments[2]).Make();
        WriteFile(arguments[3], "");
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
