/*
 * Puts the design files of a folder together into one document and writes it out only if no check
 * finds a problem. main hands each parsed file to the Assembler, adding the rewards from the story
 * on the way, and takes back the whole document. If nothing is wrong so far, part of it is read
 * again as a DesignModel, and the checks compare that with the story, the templates and the texts.
 * Problems are mostly gathered as messages in one shared list instead of ending the run, so that
 * one run reports many of them. The exit code is 2 for a wrong number of arguments, 1 for problems
 * and 0 once the result is written.
 */
#include <algorithm>
#include <filesystem>
#include <functional>
#include <iostream>
#include <iterator>
#include <stdexcept>

#include "content/AddressablesPath.h"
#include "content/designer/Assembler.h"
#include "content/designer/Steps.h"
#include "core/records/Json.h"
#include "core/types/LocationType.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "net/design/Choices.h"
#include "net/design/DesignModel.h"
#include "net/design/ResourceSources.h"
#include "quests/records/QuestConfigData.h"

using namespace game;

namespace {

constexpr const char* Folder = "content/design/";

// The content of a file. If it isn't JSON, that is a problem, and the result is null.
Json Read(const std::filesystem::path& path, const std::string& name, std::vector<std::string>& problems) {
    // A file that can't be read counts as the text "null", which is valid JSON. So it gives a null
    // without a message, and only text that doesn't parse is reported.
    try {
        return Json::Parse(ReadFile(path.string()).value_or("null"));
    } catch (const std::exception& error) {
        problems.push_back(name + ": " + error.what());
        return {};
    }
}

// The rewards of a quest stand beside it in the story, and are copied from there.
void AddRewards(Json& rewards, const std::filesystem::path& story, std::vector<std::string>& problems) {
    for (const LocationType location : ValuesOf<LocationType>()) {
        const std::string name(NameOf(location));
        const std::string file = "content/story/" + name + "/quests.json";
        const Json quests = Read(story / name / "quests.json", file, problems);
        for (const Json& quest : quests.Items()) {
            // The id joins the location and the number of the quest. It is the key under which the
            // rewards are filed, so it has to be made in the same way as wherever the game looks
            // quests up.
            const std::string id = QuestConfigData::GetQuestId(name, int(quest["Id"].AsInt()));
            if (!quest.Find("Rewards")) problems.push_back(file + ": " + id + " has no Rewards");
            rewards[id]["Rewards"] = quest["Rewards"];
            // The rewards end up in a design file in which nobody wrote them. This entry keeps the
            // story file's name with them, under the key that the assembler sets aside for it.
            rewards[id][Assembler::WrittenIn] = file;
        }
    }
}

// A resource that is taken from players when its location closes must not be asked for by quests elsewhere.
void CheckQuests(const GameObjectsSettings& settings, const std::filesystem::path& story,
                 std::vector<std::string>& problems) {
    for (const Link<Resource>& resource : settings.Resources) {
        // A resource without a Location isn't tied to one, so quests anywhere may ask for it.
        if (resource->Location.empty()) continue;
        for (const LocationType location : ValuesOf<LocationType>()) {
            const std::string file = std::string(NameOf(location)) + "/quests.json";
            const std::string text = ReadFile((story / file).string()).value_or("");
            // The text of the file is searched, not its JSON. The quotes around the name make sure
            // that it matches as a whole: "Log" isn't found in "Log_2".
            if (resource->Location != NameOf(location) &&
                text.find('"' + resource->AssetName + '"') != text.npos)
                problems.push_back("content/story/" + file + ": " + resource->AssetName +
                                   " is taken from players when " + resource->Location +
                                   " closes, so no quest elsewhere can use it");
        }
    }
}

// Complains about things, pictures and stages that a quest names but that don't exist, and numbers below 0.
void CheckQuestPart(const Json& part, const std::filesystem::path& content,
                    const std::function<void(const std::string&)>& complain) {
    // Goes down through the items of lists here and through the values of members below, so that
    // parts are checked however deep they lie.
    for (const Json& item : part.Items())
        CheckQuestPart(item, content, complain);
    std::string thing;  // "@Location_01/Building_Craft_1 12,8", or its type alone
    // The thing is looked for before any member is checked, because a RequiredStage may stand
    // ahead of the key that it belongs to. If several members match, the last one wins.
    for (const auto& [name, value] : part.Members())
        if (name == "MapObjectKey" || value.AsString().starts_with('@')) thing = value.AsString();
    // Cuts off everything up to the last @ or /. In the example above, the / is at 12, so 13
    // characters go and "Building_Craft_1 12,8" stays. A bare type has neither sign: npos + 1
    // wraps round to 0, and nothing is cut.
    thing.erase(0, thing.find_last_of("@/") + 1);
    // Cuts off the coordinates from the space on, which leaves "Building_Craft_1". Without a space
    // find gives npos, and erase would throw for a position past the end, hence the min.
    thing.erase(std::min(thing.find(' '), thing.size()));
    for (const auto& [name, value] : part.Members()) {
        CheckQuestPart(value, content, complain);
        const std::string& type = value.AsString();
        if (value.AsDouble() < 0 && !Assembler::CanBeBelowZero(name)) complain("has a " + name + " below 0");
        if ((name == "MapObjectKey" || name == "SourceType") &&
            !exists(content / "Prefab" / ("QV_Loc_" + type + ".json")))
            complain("asks for " + type + ", which doesn't exist");
        if (name == "SpriteName" && !exists(content / AddressablesPath::SpriteUIPath(type)))
            complain("shows the picture " + type + ", which doesn't exist");
        // The thing is local to each call, so a stage is only matched with a thing that is named
        // in the same object. A stage with no thing beside it is passed over.
        if ((name == "RequiredStage" || name == "RequiredState") && !thing.empty() &&
            !HasStage(content, thing, int(value.AsInt())))
            complain("asks for stage " + value.Write() + " of " + thing + ", which doesn't exist");
    }
}

// Runs the check of parts over each quest of each location, and puts the file and the quest in
// front of what it complains about. The complaints start with a verb to fit: "quest 7 has a Count
// below 0".
void CheckQuestTasks(const std::filesystem::path& story, const std::filesystem::path& content,
                     std::vector<std::string>& problems) {
    for (const LocationType location : ValuesOf<LocationType>()) {
        const std::string file = std::string(NameOf(location)) + "/quests.json";
        // A location without a file of quests counts as one with an empty list.
        const Json quests = Json::Parse(ReadFile((story / file).string()).value_or("[]"));
        for (const Json& quest : quests.Items()) {
            const std::string place =
                "content/story/" + file + ": quest " + std::to_string(quest["Id"].AsInt());
            CheckQuestPart(quest, content,
                           [&](const std::string& what) { problems.push_back(place + " " + what); });
        }
    }
}

// The more rewards a quest has, the narrower its window draws each.
void CheckQuestRewards(const GameObjectsSettings& settings, std::vector<std::string>& problems) {
    // Six rewards still pass, and the seventh is reported.
    constexpr size_t Most = 6;
    for (const QuestReward& quest : settings.QuestsSettings.QuestRewards) {
        if (quest.Rewards.size() > Most)
            problems.push_back("content/story: " + quest.QuestId + " has more Rewards than the " +
                               std::to_string(Most) + " that its window has room for");
    }
}

// The game asks every player of a version that isn't named to update, for ever.
void CheckVersion(const AppVersionSettings& settings, std::vector<std::string>& problems) {
    const std::string version = Device::BuiltVersion;
    // The version and the platform must match in the same entry: one that names the version but
    // not this platform doesn't count. An empty list is reported too, as none_of is true for it.
    if (std::ranges::none_of(settings.Versions, [&](const AppVersion& named) {
            return named.Version == version && IsForThisPlatform(named.Platforms);
        }))
        problems.push_back(std::string(Folder) + "general.json: AppVersionSettings must name " + version +
                           ", the version of this game");
}

// Without a window a pack is never shown.
void CheckPacks(const GameObjectsSettings& settings, const Assembler& assembler,
                const std::filesystem::path& content, std::vector<std::string>& problems) {
    // Reports a pack under the design file that it was written in, not under the file that lacks
    // something, so the message names both.
    const auto check = [&](const SpecialOffer& pack, bool isThere, const std::string& what) {
        if (!isThere)
            problems.push_back(assembler.FileOf(pack.AssetName) + ": " + pack.AssetName + " has no " + what);
    };
    for (const Link<SpecialOffer>& pack : settings.SpecialOffers) {
        const std::string window = "Prefab/" + pack->PrefabName + ".json";
        check(*pack, exists(content / window), "window content/templates/" + window);
    }
    for (const std::string language : {"en.json", "ru.json"}) {
        const std::string file = "content/texts/" + language;
        // Null texts let every pack pass below. If the file didn't parse, Read has already said
        // so, and a missing title for each pack would only bury that message.
        const Json texts = Read(content / ("Localizations/Lingofile_" + language), file, problems);
        for (const Link<SpecialOffer>& pack : settings.SpecialOffers)
            check(*pack, texts.IsNull() || texts.Find("UI/" + pack->LocalizationKey),
                  "title UI/" + pack->LocalizationKey + " in " + file);
    }
}

// The track of exploration shows them by their Order, and would run backwards.
void CheckMilestones(const GameObjectsSettings& settings, std::vector<std::string>& problems) {
    const std::vector<Link<ExplorationPoints>> milestones = SortedByOrder(settings.ExplorationPoints);
    // Finds the first milestone with fewer Points than the one before it; equal Points are
    // allowed. For 10, 30, 20, 15 it stops at the 20 and the message asks for at least 30. The 15
    // only shows up in a later run.
    const auto lower = std::ranges::is_sorted_until(
        milestones, {}, [](const Link<ExplorationPoints>& milestone) { return milestone->Points; });
    if (lower == milestones.end()) return;
    // There is a milestone before this one, since the first can't be out of order and an empty
    // list has returned above.
    const std::string before = std::to_string((*std::prev(lower))->Points);
    problems.push_back(std::string(Folder) + "progress.json: in ExplorationPoints, the " +
                       std::to_string((*lower)->Points) + " Points come after " + before +
                       ": make them at least " + before);
}

// Each flag sells the player's next piece of land, whichever it is. One more than there are pieces would
// leave a zone closed for good.
void CheckLand(const GameObjectsSettings& settings, const std::filesystem::path& content,
               std::vector<std::string>& problems) {
    // Counts the flags of all available locations together, because they draw on one common list
    // of pieces.
    size_t flags = 0;
    for (const std::string& location : settings.GeneralSettings.AvailableLocations) {
        const std::string file = "QV_Data_" + location + ".json";
        // A location without a layout has no flags.
        const Json layout = Json::Parse(ReadFile((content / file).string()).value_or("{}"));
        for (const auto& [id, thing] : layout["mapObjects"].Members())
            flags += thing["Type"].AsString().starts_with("LandExpansion_");
    }
    const size_t pieces = settings.LandExpansionSettings.LandExpansions.size();
    // Fewer flags than pieces are fine. With 5 flags and 4 pieces, the last flag would have
    // nothing to sell.
    if (flags > pieces)
        problems.push_back(std::string(Folder) + "treasures.json: there are " + std::to_string(flags) +
                           " LandExpansion_1 on the maps, but only " + std::to_string(pieces) +
                           " LandExpansions here: add one, or remove one from a map");
}

}  // namespace

// Usage: designer FOLDER STORY CONTENT RESULT. Puts the JSON files of the folder together into the game's
// configuration.
int main(int argc, char** argv) {
    // The name of the program counts as an argument, so four of them make 5.
    if (argc != 5) return 2;
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(argv[1])) {
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    }
    // A directory is listed in no particular order. Sorting gives the assembler the files in the
    // same order on every machine, and so keeps the order of the messages too.
    std::ranges::sort(files);

    Assembler assembler;
    std::vector<std::string> problems;
    for (const std::filesystem::path& file : files) {
        const std::string name = Folder + file.filename().string();
        // Each file has its own try, so a broken one is reported and the others are still read.
        try {
            Json content = Json::Parse(ReadFile(file.string()).value_or(""));
            // The rewards must be in place before Add gets the content. Only a file that has
            // QuestsSettings takes them.
            if (content.Find("QuestsSettings"))
                AddRewards(content["QuestsSettings"]["QuestRewards"], argv[2], problems);
            assembler.Add(name, content);
        } catch (const std::exception& error) {
            problems.push_back(name + ": " + error.what());
        }
    }
    const std::string document = assembler.Write();
    // Problems are fetched after Write, so that any that come up during the writing are included.
    std::ranges::copy(assembler.Problems(), std::back_inserter(problems));
    // The checks below need a document that can be read as a model. After an earlier problem they
    // are skipped, so mending it may bring up new ones in the next run.
    if (problems.empty()) {
        // Only this part can be read here: the rest has times that only the server knows.
        const Json all = Json::Parse(document);
        const Json catalogue = Json::Object{{"GameObjectsSettings", all["GameObjectsSettings"]},
                                            {"AppVersionSettings", all["AppVersionSettings"]}};
        const auto model = ReadJson<Link<DesignModel>>(catalogue.Write());
        if (!model) throw std::logic_error("the catalogue that was written can't be read");
        for (const std::string& resource : ResourcesWithoutSource((*model)->GameObjectsSettings))
            problems.push_back(assembler.FileOf(resource) + ": " + resource +
                               ": nothing makes, holds or drops it, so nobody can find it");
        for (const std::string& resource : ResourcesThatOutliveTheirLocation((*model)->GameObjectsSettings))
            problems.push_back(assembler.FileOf(resource) + ": " + resource +
                               ": players lose it when its Location closes, but other locations still ask "
                               "for it");
        CheckMilestones((*model)->GameObjectsSettings, problems);
        CheckQuests((*model)->GameObjectsSettings, argv[2], problems);
        std::ranges::copy(StepsWithoutPicture((*model)->GameObjectsSettings, assembler, argv[3]),
                          std::back_inserter(problems));
        CheckQuestTasks(argv[2], argv[3], problems);
        CheckQuestRewards((*model)->GameObjectsSettings, problems);
        CheckVersion((*model)->AppVersionSettings, problems);
        CheckPacks((*model)->GameObjectsSettings, assembler, argv[3], problems);
        CheckLand((*model)->GameObjectsSettings, argv[3], problems);
    }
    for (const std::string& problem : problems)
        std::cerr << problem << '\n';
    // On any problem the result file isn't touched, and what an earlier run wrote there stays.
    if (!problems.empty()) return 1;
    WriteFile(argv[4], document);
    return 0;
}
