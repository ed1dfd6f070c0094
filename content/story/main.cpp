// Makes the quests and scenarios that the game loads from those that people write in content/story/ (the
// README there tells how). Things on the map are named by what they are, and become the identifiers that the
// layouts gave them.

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <iterator>
#include <map>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "content/AddressablesPath.h"
#include "content/story/Acts.h"
#include "core/data/LocalDataManager.h"
#include "core/records/Define.h"
#include "core/records/MessagePack.h"
#include "engine/base/Files.h"
#include "engine/base/Format.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "quests/records/QuestConfigData.h"
#include "scenarios/records/ScenarioTriggers.h"

namespace fs = std::filesystem;
using namespace game;

namespace {

// Builds the quest, scenario and trigger files from the story folders. Make first gathers the
// quest ids of the locations, then makes quests and scenes one location at a time, while _location
// tells the other methods which one it is. On the way _waits collects who waits for whom,
// _triggers what starts the scenes, and _made which files were written. The ring check, the
// sorting and the clean-up need these complete, so they come at the end.
class StoryMaker {
public:
    StoryMaker(fs::path sources, fs::path content)
        : _sources(std::move(sources)), _content(std::move(content)), _places(_content) {
        // ForFile skips a language whose file is absent. CheckKey then asks nothing of that
        // language, since it walks only the entries of _texts.
        for (const std::string language : {"en.json", "ru.json"})
            ForFile("texts/" + language, [&](Json& source) { _texts[language] = std::move(source); });
    }

    void Make() {
        std::vector<fs::path> locations;
        for (const auto& entry : fs::directory_iterator(_sources))
            if (entry.is_directory()) locations.push_back(entry.path());
        // directory_iterator promises no order. Sorting fixes the order in which triggers are
        // added and which mistake is reported first.
        std::ranges::sort(locations);
        for (const fs::path& location : locations) {
            _location = location.filename().string();
            ForFile("story/" + _location + "/quests.json", [&](const Json& source) { ReadQuestIds(source); });
        }
        for (const fs::path& location : locations) {
            _location = location.filename().string();
            ForFile("story/" + _location + "/quests.json", [&](Json& source) { MakeQuests(source); });
            ForFile("story/" + _location + "/scenarios.json", [&](Json& source) {
                _sceneIds.clear();
                // The Ids are gathered before the first scene is made, so "After" can name a scene
                // further down in the list.
                for (const Json& scenario : source.Items())
                    _sceneIds.insert(int(scenario["Id"].AsInt()));
                for (Json& scenario : source.Items())
                    MakeScenario(scenario);
            });
        }
        for (const std::string& quest : _questIds) {
            std::set<std::string> seen;
            const std::string location(NameOf(QuestConfigData::LocationOf(quest)));
            CheckRing(quest, quest, "content/story/" + location + "/quests.json: " + quest, seen);
        }
        SortStages();
        WriteFile(_content / AddressablesPath::ScenarioTriggers,
                  LocalDataManager::Serialize(_triggers, LocalDataManager::ScenarioSettings));
        // A mistake found earlier throws past this line, so a failed run deletes nothing.
        RemoveOld();
    }

private:
    void ForFile(const std::string& name, auto make) {
        // Names start at the parent of _sources. For "story/..." to be found, the story folder
        // must be called story and be given without a trailing slash.
        const auto text = ReadFile(_sources.parent_path() / name);
        if (!text) return;
        try {
            Json source = Json::Parse(*text);
            make(source);
        } catch (const std::exception& error) {
            // Puts the file before the message, and MakeScenario has already put the scene there:
            // "content/story/Location_02/scenarios.json: scenario 4: there are several with this
            // Id".
            throw std::runtime_error("content/" + name + ": " + error.what());
        }
    }

    void Write(const fs::path& file, const std::string& text) {
        fs::create_directories(file.parent_path());
        WriteFile(file, text);
        // RemoveOld spares only what is noted here, so a quest or scene file written any other way
        // would be deleted at the end of the run.
        _made.insert(file);
    }

    // Removes what an earlier run has made, but this one has not.
    void RemoveOld() const {
        // Goes by LocationType and not by the story folders, so what was made from a folder that
        // is gone now is removed too.
        for (const LocationType location : ValuesOf<LocationType>()) {
            std::vector<fs::path> all{_content / (AddressablesPath::Quests(location) + ".json")};
            for (const auto scene : {AddressablesPath::Scenario, AddressablesPath::ScenarioBytes}) {
                const fs::path scenes = (_content / scene(location, "")).parent_path();
                if (fs::exists(scenes))
                    std::ranges::copy(fs::directory_iterator(scenes), std::back_inserter(all));
            }
            // The listing was copied first because files are deleted here. Paths are compared by
            // their text, so they must be put together from _content just as for Write. A quests
            // file that doesn't exist does no harm: fs::remove then returns false.
            for (const fs::path& file : all)
                if (!_made.contains(file)) fs::remove(file);
        }
    }

    // --- quests ---

    // Reads the ids of all quests first, since quests and scenes may wait for a quest of another location.
    void ReadQuestIds(const Json& source) {
        int order = 0;
        for (const Json& quest : source.Items()) {
            const int id = int(quest["Id"].AsInt());
            ++order;
            if (id <= 0)
                throw std::runtime_error("quest " + std::to_string(order) + " in the list needs an Id");
            if (!_questIds.insert(QuestConfigData::GetQuestId(_location, id)).second)
                throw std::runtime_error("there are several quests with the Id " + std::to_string(id));
        }
    }

    // Returns its argument and not the stored id, so the result lives only as long as what was
    // passed in.
    const std::string& CheckQuestId(const std::string& id) const {
        if (!_questIds.contains(id)) throw std::runtime_error("there is no quest " + id);
        return id;
    }

    void MakeQuests(Json& source) {
        // Must come before the other steps: it puts identifiers in place of the @ names for the
        // deserializer, and drops the "//" notes, which CheckMembers would refuse.
        Resolve(source);
        auto quests =
            LocalDataManager::DeserializeWithInterfaces<std::vector<QuestConfigData>>(source.Write());
        CheckMembers(source, typeInfo<std::vector<QuestConfigData>>());
        int order = 0;
        for (QuestConfigData& quest : *quests) {
            // Here order is still the index, 0 for the first quest. The next line raises it, so
            // that quest gets Order 1.
            Words words(source.Items()[size_t(order)], _location, _places, _texts);
            quest.Order = ++order;
            quest.QuestID = QuestConfigData::GetQuestId(_location, words.Whole("Id"));
            for (const auto& trigger : quest.QuestTriggers) {
                trigger->QuestIDToOpen = quest.QuestID;
                if (const auto* other = dynamic_cast<const QuestTriggerQuest*>(trigger.get()))
                    _waits[quest.QuestID].push_back(CheckQuestId(other->RequiredQuestId));
                // The scene may be on a location that hasn't been made yet, so it is only noted.
                // CheckRing finds out later whether it exists.
                if (const auto* scene = dynamic_cast<const QuestTriggerScenario*>(trigger.get()))
                    _waits[quest.QuestID].push_back(
                        Scenario::FileName(scene->Location, scene->RequiredScenarioID));
            }
            const std::string name = ToUpper(quest.QuestID);
            words.CheckKey("TITLE_" + name, "Quests");
            words.CheckKey("TXT_INFO_" + name, "Quests");
            for (size_t i = 0; i < quest.Tasks.size(); ++i) {
                quest.Tasks[i]->Order = int(i) + 1;
                words.CheckKey(Format("TXT_{0}_{1:D2}", name, i + 1), "Quests");
            }
        }
        Write(_content / (AddressablesPath::Quests(*ValueOf<LocationType>(_location)) + ".json"),
              LocalDataManager::SerializeWithInterfaces(*quests));
    }

    // Throws when a quest would never open: when it waits for itself, directly or through others, or for a
    // scene that doesn't exist.
    void CheckRing(const std::string& quest, const std::string& last, const std::string& way,
                   std::set<std::string>& seen) const {
        // Only quests that wait for a quest or a scene get an entry, so the chain ends here for
        // the others.
        const auto found = _waits.find(last);
        if (found == _waits.end()) return;
        for (const std::string& next : found->second) {
            // If A waits for B and B for A, the walk from A goes to B, meets A again and reports
            // "A waits for B, which waits for A: it never opens".
            if (next == quest) throw std::runtime_error(way + " waits for " + next + ": it never opens");
            // Scenes have an entry in _waits even when they wait for nothing, but quests may not,
            // hence the two lookups.
            if (!_questIds.contains(next) && !_waits.contains(next))
                throw std::runtime_error(way + " waits for " + next + ", which doesn't exist");
            // Keeps the walk finite when it runs into a ring without quest in it: if A waits for
            // B, while B and C wait for each other, the walk from A stops at the second B.
            if (seen.insert(next).second)
                CheckRing(quest, next, way + " waits for " + next + ", which", seen);
        }
    }

    // The game ignores members that it doesn't know: a task with a misspelled amount would ask for nothing.
    static void CheckMembers(const Json& json, const TypeInfo& type) {
        if (json.IsArray()) {
            for (const Json& item : json.Items())
                CheckMembers(item, *type.Element);
        } else if (type.Kind == TypeKind::Shared) {
            // The part of $type before the comma, or the whole text without one, names the kind.
            // The same json is then checked against the type of that kind.
            const std::string& kind = json["$type"].AsString();
            CheckMembers(json, *type.Element->Kinds->Find(kind.substr(0, kind.find(',')))->Type);
        } else if (json.IsObject()) {
            for (const auto& [name, value] : json.Members()) {
                // Id needs no member in the record, as MakeQuests reads it itself to form QuestID.
                const bool isForBuild = type.Name == "QuestConfigData" && (name == "Id" || name == "Rewards");
                if (name == "$type" || isForBuild) continue;
                size_t next = 0;
                const MemberInfo* member = type.Record().Find(name, next);
                if (!member)
                    throw std::runtime_error(std::string(type.Name) + " has no member \"" + name + '"');
                CheckMembers(value, *member->Type);
            }
        }
    }

    void Resolve(Json& json) {
        if (json.IsArray()) {
            for (Json& item : json.Items())
                Resolve(item);
        } else if (json.IsObject()) {
            // Goes first, so that a note beginning with @ isn't looked up as a name.
            json.Remove("//");
            // The number stays as it is. IdOf is called only because it throws when that location
            // has no such zone.
            if (const Json* zone = json.Find("RequiredFogId"))
                _places.IdOf(json["LocationType"].AsString(), Places::ZoneName(int(zone->AsInt())));
            for (auto& [name, value] : json.Members())
                Resolve(value);
        } else if (json.AsString().starts_with('@')) {
            json = _places.IdOf(_location, json.AsString().substr(1));
        }
    }

    // --- scenarios ---

    void MakeScenario(const Json& source) {
        Scenario scenario;
        scenario.Id = int(source["Id"].AsInt());
        scenario.Location = *ValueOf<LocationType>(_location);
        const fs::path file = _content / AddressablesPath::Scenario(scenario.Location, scenario.FileName());
        if (source["IsTutorial"].AsBool()) scenario.Type = ScenarioType::SoftTutorial;
        try {
            if (scenario.Id <= 0) throw std::runtime_error("it needs an Id");
            // The path comes from the location and the Id, so one that was already written means a
            // repeated Id.
            if (_made.contains(file)) throw std::runtime_error("there are several with this Id");
            // Words keeps references to act, _places and _texts, so the parsed source must outlive
            // it. ForFile holds the source until the scenes are made.
            const auto words = [this](const Json& act) { return Words(act, _location, _places, _texts); };
            scenario.Acts = ActsMaker(words, scenario.Type == ScenarioType::Default).Make(source["Acts"]);
            AddTrigger(words(source["When"]), scenario);
        } catch (const std::exception& error) {
            throw std::runtime_error("scenario " + std::to_string(scenario.Id) + ": " + error.what());
        }
        _waits[scenario.FileName()];  // so that every scene is known, also one that waits for nothing
        Write(file, LocalDataManager::Serialize(scenario, LocalDataManager::ScenarioSettings));
        Write(_content / AddressablesPath::ScenarioBytes(scenario.Location, scenario.FileName()),
              WriteMessagePack(scenario));
    }

    // A scenario without a trigger is only played when something asks for it.
    void AddTrigger(Words words, const Scenario& scenario) {
        // Takes each trigger by its own type, so that make_shared stores the whole object and not
        // just a base. Target() is read before the trigger is moved from.
        const auto add = [&](auto trigger) {
            trigger.LocationId = scenario.Location;
            trigger.ScenarioId = scenario.Id;
            auto& waiting = _triggers.Triggers[trigger.Target()];
            waiting.push_back(std::make_shared<decltype(trigger)>(std::move(trigger)));
        };
        const auto quest = [&](const char* name, QuestTriggerCondition condition) {
            QuestScenarioTrigger trigger;
            trigger.Id = CheckQuestId(QuestConfigData::GetQuestId(_location, words.Whole(name)));
            trigger.Condition = condition;
            // Lets CheckRing follow a chain through scenes: if quest 2 waits for scene 5, and
            // scene 5 has "QuestDone": 2, neither would ever start.
            _waits[scenario.FileName()].push_back(trigger.Id);
            add(std::move(trigger));
        };
        if (words.Yes("Arrival")) {
            OpenLocationScenarioTrigger trigger;
            trigger.Location = scenario.Location;
            add(std::move(trigger));
        } else if (words.Has("QuestOpens")) {
            quest("QuestOpens", QuestTriggerCondition::Open);
        } else if (words.Has("QuestDone")) {
            quest("QuestDone", QuestTriggerCondition::Complete);
        } else if (words.Has("Cleared")) {
            auto remove = std::make_shared<RemoveMapObjectTrigger>();
            for (const Json& object : words.Value("Cleared").Items())
                remove->Ids.push_back(words.IdOf(object.AsString()));
            MapObjectScenarioTrigger trigger;
            trigger.Data = remove;
            add(std::move(trigger));
        } else if (words.Has("Restored")) {
            auto upgrade = std::make_shared<UpgradeMapObjectTrigger>();
            upgrade->Id = words.Id("Restored");
            upgrade->Stage = words.Whole("Stage", 1);
            MapObjectScenarioTrigger trigger;
            trigger.Data = upgrade;
            add(std::move(trigger));
        } else if (words.Has("ZoneOpens")) {
            LocationAreaScenarioTrigger trigger;
            trigger.Location = scenario.Location;
            trigger.AreaId = words.Whole("ZoneOpens");
            _places.IdOf(_location, Places::ZoneName(trigger.AreaId));
            add(std::move(trigger));
        } else if (words.Has("After")) {
            ScenarioCompleteScenarioTrigger trigger;
            trigger.Location = scenario.Location;
            trigger.Scenario = words.Whole("After");
            // Checked here too, since CheckRing starts from quests and doesn't reach a scene that
            // no quest depends on.
            if (!_sceneIds.contains(trigger.Scenario))
                throw std::runtime_error("it waits for scenario " + std::to_string(trigger.Scenario) +
                                         ", which doesn't exist");
            _waits[scenario.FileName()].push_back(Scenario::FileName(trigger.Location, trigger.Scenario));
            add(std::move(trigger));
        } else if (words.Has("WindowOpens")) {
            OpenWindowScenarioTrigger trigger;
            trigger.Window = words.One<WindowType>("WindowOpens", "UI_Window_");
            add(std::move(trigger));
        }
        // Has doesn't mark a word as asked for, so a second condition fails here: of QuestOpens
        // and After, the chain takes QuestOpens, and After is then an unknown word. So is a Stage
        // without Restored.
        words.Check();
    }

    // Sorts the highest stage first: the game takes the first trigger that fits, and a thing at one stage has
    // reached all stages before it.
    void SortStages() {
        // Triggers that aren't upgrades count as 0 and go last: upgrade 1, upgrade 3, a removal,
        // upgrade 2 become 3, 2, 1, removal. Being stable, the sort leaves equal stages in the
        // order they were added.
        std::ranges::stable_sort(
            _triggers.Triggers[TriggerTarget::MapObject], std::greater(), [](const auto& trigger) {
                // The cast isn't checked, so nothing but a MapObjectScenarioTrigger may be filed
                // under TriggerTarget::MapObject.
                const auto& change = static_cast<const MapObjectScenarioTrigger&>(*trigger).Data;
                const auto* upgrade = dynamic_cast<const UpgradeMapObjectTrigger*>(change.get());
                return upgrade ? upgrade->Stage : 0;
            });
    }

    // _content must stay above _places, which is built from it: members are initialized in the
    // order of their declaration.
    fs::path _sources, _content;
    std::string _location;
    std::set<int> _sceneIds;  // of this location
    Places _places;
    std::map<std::string, Json> _texts;
    ScenarioTriggers _triggers;
    std::set<std::string> _questIds;
    std::map<std::string, std::vector<std::string>> _waits;  // what each quest or scene waits for
    std::set<fs::path> _made;
};

}  // namespace

int main(int count, char** arguments) {
    if (count != 4) {
        std::fprintf(stderr, "story_builder STORY CONTENT DONE\n");
        return 2;
    }
    try {
        StoryMaker(arguments[1], arguments[2]).Make();
        // Comes after Make, so a run that fails leaves DONE as it was and returns 1.
        WriteFile(arguments[3], "");
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
