#include <algorithm>
#include <filesystem>
#include <iostream>
#include <stdexcept>

#include "content/designer/Assembler.h"
#include "content/designer/Steps.h"
#include "core/records/Json.h"
#include "core/types/LocationType.h"
#include "engine/base/Files.h"
#include "net/design/DesignModel.h"
#include "net/design/ResourceSources.h"
#include "quests/records/QuestConfigData.h"

using namespace game;

namespace {

constexpr const char* Folder = "content/design/";

// What a quest gives stands beside it, in the story.
void AddRewards(Json& rewards, const std::filesystem::path& story, std::vector<std::string>& problems) {
    for (const LocationType location : ValuesOf<LocationType>()) {
        const std::string name(NameOf(location));
        const Json quests = Json::Parse(ReadFile((story / name / "quests.json").string()).value_or("[]"));
        for (const Json& quest : quests.Items()) {
            const std::string id = QuestConfigData::GetQuestId(name, int(quest["Id"].AsInt()));
            if (!quest.Find("Rewards"))
                problems.push_back("content/story/" + name + "/quests.json: " + id + " has no Rewards");
            rewards[id]["Rewards"] = quest["Rewards"];
        }
    }
}

// What is taken from players when its location closes is of no use to the quests of others.
void CheckQuests(const GameObjectsSettings& settings, const std::filesystem::path& story,
                 std::vector<std::string>& problems) {
    for (const Link<Resource>& resource : settings.Resources) {
        if (resource->Location.empty()) continue;
        for (const LocationType location : ValuesOf<LocationType>()) {
            const std::string file = std::string(NameOf(location)) + "/quests.json";
            const std::string text = ReadFile((story / file).string()).value_or("");
            if (resource->Location != NameOf(location) &&
                text.find('"' + resource->AssetName + '"') != text.npos)
                problems.push_back("content/story/" + file + ": " + resource->AssetName + " goes with " +
                                   resource->Location);
        }
    }
}

// What there isn't can't be done.
void CheckQuestTasks(const std::filesystem::path& story, const std::filesystem::path& content,
                     std::vector<std::string>& problems) {
    for (const LocationType location : ValuesOf<LocationType>()) {
        const std::string file = std::string(NameOf(location)) + "/quests.json";
        const Json quests = Json::Parse(ReadFile((story / file).string()).value_or("[]"));
        for (const Json& quest : quests.Items()) {
            const std::string place =
                "content/story/" + file + ": quest " + std::to_string(quest["Id"].AsInt());
            for (const Json& task : quest["Tasks"].Items())
                for (const char* member : {"MapObjectKey", "SourceType"})
                    if (const Json* type = task.Find(member);
                        type && !exists(content / "Prefab" / ("QV_Loc_" + type->AsString() + ".json")))
                        problems.push_back(place + " asks for " + type->AsString() + ", which there isn't");
        }
    }
}

// The more rewards a quest has, the narrower its window draws each.
void CheckQuestRewards(const GameObjectsSettings& settings, std::vector<std::string>& problems) {
    constexpr size_t Most = 6;
    for (const QuestReward& quest : settings.QuestsSettings.QuestRewards) {
        if (quest.Rewards.size() > Most)
            problems.push_back("content/story: " + quest.QuestId + " has more Rewards than the " +
                               std::to_string(Most) + " that its window has room for");
    }
}

// Each flag sells the player's next piece of land, whichever it is. One more than there are pieces would
// leave a zone closed for good.
void CheckLand(const GameObjectsSettings& settings, const std::filesystem::path& content,
               std::vector<std::string>& problems) {
    size_t flags = 0;
    for (const std::string& location : settings.GeneralSettings.AvailableLocations) {
        const std::string file = "QV_Data_" + location + ".json";
        const Json layout = Json::Parse(ReadFile((content / file).string()).value_or("{}"));
        for (const auto& [id, thing] : layout["mapObjects"].Members())
            flags += thing["Type"].AsString().starts_with("LandExpansion_");
    }
    const size_t pieces = settings.LandExpansionSettings.LandExpansions.size();
    if (flags > pieces)
        problems.push_back(std::string(Folder) + "treasures.json: there are " + std::to_string(flags) +
                           " LandExpansion_1 on the maps, and LandExpansions for " + std::to_string(pieces) +
                           ": add a piece there, or remove a flag");
}

}  // namespace

// Usage: designer FOLDER STORY CONTENT RESULT. Puts the JSON files of the folder together into the game's
// configuration.
int main(int argc, char** argv) {
    if (argc != 5) return 2;
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(argv[1])) {
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    }
    std::ranges::sort(files);

    Assembler assembler;
    std::vector<std::string> problems;
    for (const std::filesystem::path& file : files) {
        const std::string name = Folder + file.filename().string();
        try {
            Json content = Json::Parse(ReadFile(file.string()).value_or(""));
            if (content.Find("QuestsSettings"))
                AddRewards(content["QuestsSettings"]["QuestRewards"], argv[2], problems);
            assembler.Add(name, content);
        } catch (const std::exception& error) {
            problems.push_back(name + ": " + error.what());
        }
    }
    const std::string document = assembler.Write();
    std::ranges::copy(assembler.Problems(), std::back_inserter(problems));
    if (problems.empty()) {
        // The rest has times that only the server knows.
        const Json catalogue =
            Json::Object{{"GameObjectsSettings", Json::Parse(document)["GameObjectsSettings"]}};
        const auto model = ReadJson<Link<DesignModel>>(catalogue.Write());
        if (!model) throw std::logic_error("the catalogue that was written can't be read");
        for (const std::string& resource : ResourcesWithoutSource((*model)->GameObjectsSettings))
            problems.push_back(Folder + resource +
                               ": nothing makes, holds, drops or sells it, so nobody can find it");
        for (const std::string& resource : ResourcesThatOutliveTheirLocation((*model)->GameObjectsSettings))
            problems.push_back(Folder + resource +
                               ": it is taken from players when its Location closes, but others still ask "
                               "for it");
        CheckQuests((*model)->GameObjectsSettings, argv[2], problems);
        std::ranges::copy(StepsWithoutPicture((*model)->GameObjectsSettings, assembler, argv[3]),
                          std::back_inserter(problems));
        CheckQuestTasks(argv[2], argv[3], problems);
        CheckQuestRewards((*model)->GameObjectsSettings, problems);
        CheckLand((*model)->GameObjectsSettings, argv[3], problems);
    }
    for (const std::string& problem : problems)
        std::cerr << problem << '\n';
    if (!problems.empty()) return 1;
    WriteFile(argv[4], document);
    return 0;
}
