/*
 * Runs the real designer and story_builder programs on a small set of design and story files in a
 * temporary folder, and checks that they refuse mistakes with a helpful message. The set must
 * first pass as it stands. Then each entry of a table puts one mistake into one file, both
 * programs run again, and the first line of their error output must name the file and the problem.
 * The file is put back before the next entry.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <map>
#include <string>

#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "support/TestFolder.h"

// All of this may be written. Texts, pictures and things are the game's own.
constexpr const char* Design = R"({
"AppVersionSettings": {"Versions": [{"Version": "VERSION", "Platforms": "All"}]},
"Resources": {"Hard": {"UnlockLevel": -1}, "Energy": {"ProduceTime": "0s", "PriceResource": "0 Hard"}},
"SpecialOffers": {
    "Pack_1": {"Id": "first", "PrefabName": "QV_UI_StarterPack_1", "LocalizationKey": "TITLE_OFFER_SP_1"},
    "Pack_2": {"Id": "second", "Like": "Pack_1", "Order": -1}},
"InboxSettings": {"NewsFeedRewards": [{"Id": "gift", "Gifts": "5 Hard"}], "NewsFeedInfos": [
    {"Id": "tip", "DeleteCondition": "ByExpiration", "ActivationTime": "today-12:00:00", "ExpirationDate": "today"},
    {"Id": "news", "DeleteCondition": "Manual", "ActivationTime": "today", "ExpirationDate": "today-12:00:00"}]},
"TopScoreSettings": {"Schedule": [{"Id": "today/race", "Duration": "2h"}, {"Id": "today+1.00:00:00/race"}]},
"QuestsSettings": {"QuestRewards": {}}
})";
// The entries are listed against their Order on purpose: sorted by it, the points are 5 and 9,
// which rise as they should. The slip that turns 5 into 10 is therefore told as 9 coming after 10.
constexpr const char* Progress =
    R"({"ExplorationPoints": [{"Order": 2, "Points": 9}, {"Order": 1, "Points": 5}]})";
// The quests form a chain through the scenario below: quest 1 opens by level, quest 2 after quest
// 1, scenario 1 after quest 2, and quest 3 after scenario 1. Letting quest 2 wait for quest 3
// closes it to a ring, which one of the slips does.
constexpr const char* Quests = R"([
{"Id": 1, "Rewards": "1 Hard", "QuestTriggers": [{"$type": "QuestTriggerLevelUp", "RequiredLevel": -1}]},
{"Id": 2, "Rewards": "2 Hard", "Tasks": [
    {"$type": "SendOrderTask", "SpriteName": "Building_OrderBoard", "RequiredOrderCount": 4},
    {"$type": "SceneMapObjectReconstructTask", "SpriteName": "Building_Craft_1",
     "ReconstructConfigurations": [{"ObjectId": "@Building_Craft_1", "RequiredStage": 2}]}],
 "QuestTriggers": [{"$type": "QuestTriggerQuest", "RequiredQuestId": "Location_01_quest_0001"}]},
{"Id": 3, "Rewards": "3 Hard",
 "QuestTriggers": [{"$type": "QuestTriggerScenario", "Location": "Location_01", "RequiredScenarioID": 1}]}
])";
// The scene goes dark first and light again in its last step, so slips can put an act into the
// dark or leave the end dark. The inner array holds acts that happen beside each other. The line
// breaks count too, as some slips search for text across them.
constexpr const char* Scenes = R"([{"Id": 1, "When": {"QuestDone": 2}, "Acts": [
    {"Dark": true}, {"Tap": true}, {"Become": "Rilla", "Role": "Static"}, {"Leave": "Marlen"},
    [{"Dark": false}, {"Say": "TXT_LOCATION_01_SCENE_0001_01", "By": "Borlo"}]
]}])";

// What would keep players out, or pay them for nothing.
TEST(Slips, AreRefusedByTheBuild) {
    // These paths are used as they are in the temporary folder, and also as the start of each
    // expected message.
    const std::string design = "content/design/general.json", progress = "content/design/progress.json",
                      story = "content/story/Location_01/", quests = story + "quests.json",
                      scenes = story + "scenarios.json";
    std::map<std::string, std::string> files{
        {design, Design}, {progress, Progress}, {quests, Quests}, {scenes, Scenes}};
    const std::string version = "VERSION";
    // The design has to name the version this build has, so the placeholder is filled in here and
    // not in the text above.
    files[design].replace(files[design].find(version), version.size(), engine::Device::BuiltVersion);

    TestFolder folder;
    std::filesystem::create_directories(folder / "content/design");
    std::filesystem::create_directories(folder / story);
    CopyFolder(SOURCE_FOLDER "/content/texts", folder / "content/texts");
    // The built assets are linked rather than copied. The targets must be absolute, since a
    // relative link would be looked up from the temporary folder.
    for (const char* name : {"Localizations", "Prefab", "UIIcon", "QV_Data_Location_01.json"})
        std::filesystem::create_symlink(std::filesystem::absolute(BUILD_FOLDER "/assets") / name,
                                        folder / name);
    // Writes out the current texts, runs both programs and returns the first line of what they
    // said, or an empty string if they accepted everything.
    const auto complaint = [&] {
        for (const auto& [file, text] : files)
            engine::WriteFile(folder / file, text);
        const std::string build = '"' + std::filesystem::absolute(BUILD_FOLDER "/content").string() + '"';
        // The second program runs only if the first succeeds, so a slip in the design is reported
        // without the story being read. The brackets send the errors of both into one file, which
        // lands in the temporary folder because of the cd before them.
        const std::string command = "cd " + folder.Path + " && (" + build +
                                    "/designer content/design content/story . done && " + build +
                                    "/story_builder content/story . done) 2> said";
        const bool isMade = std::system(command.c_str()) == 0;
        const std::string said = engine::ReadFile(folder / "said").value();
        // Success must be silent and failure must say something; either one without the other is
        // an error here.
        EXPECT_EQ(isMade, said.empty());
        return said.substr(0, said.find('\n'));
    };
    // If the untouched files were refused, the complaints below would say nothing about the slips.
    ASSERT_EQ(complaint(), "");

    // Right is looked up in the file and its first occurrence gives way to Wrong. For example,
    // "today-" is found first in the tip, whose activation moves from 12 hours before its
    // expiration to 12 hours after it. For broken JSON the expected line is the one where the
    // comma is missing or too many, not the next one, where the following token stands.
    const struct {
        std::string File, Right, Wrong, Problem;
    } slips[] = {
        {design, "0 Hard", "-8 Hard",
         "Resources/Energy/PriceResourceAmount: this is -8, and can't be below 0"},
        {design, "5 Hard", "-5 Hard", "NewsFeedRewards/0/Gifts/-5 Hard/Amount: this is -5"},
        {design, "2h", "-2h", "TopScoreSettings/Schedule/0/Duration: this is \"-02:00:00\""},
        {design, "second", "first", "Pack_2/Id: \"first\" is already the Id of SpecialOffers/Pack_1"},
        {design, "gift", "tip", "\"tip\" is already the Id of InboxSettings/NewsFeedRewards/0"},
        {design, "+1.00:00:00/", "/", "\"today/race\" is already the Id of TopScoreSettings/Schedule/0"},
        {design, "today-", "today+", "NewsFeedInfos/0/ExpirationDate: this must be after the ActivationTime"},
        {design, "\"All\"", "\"iOs\"", "AppVersionSettings must name"},
        {design, "StarterPack_1", "Pack", "Pack_1 has no window content/templates/Prefab/QV_UI_Pack.json"},
        {design, "OFFER_SP_1", "PACK", "Pack_1 has no title UI/TITLE_PACK in content/texts/en.json"},
        {progress, "Points\": 5", "Points\": 10", "in ExplorationPoints, the 9 Points come after 10"},
        {design, "\"0s\",", "\"0s\"", "invalid JSON in line 3:"},
        {quests, "3 Hard", "-3 Hard", "Location_01_quest_0003/Rewards/-3 Hard/Amount: this is -3"},
        {quests, "Count\": 4", "Count\": -4", "quest 2 has a RequiredOrderCount below 0"},
        {quests, "Stage\": 2", "Stage\": 3",
         "quest 2 asks for stage 3 of Building_Craft_1, which doesn't exist"},
        {quests, "Building_Order", "Order", "quest 2 shows the picture OrderBoard, which doesn't exist"},
        {quests, "quest_0001", "quest_0002", "quest_0002 waits for Location_01_quest_0002: it never opens"},
        {quests, "quest_0001", "quest_0003", "which waits for Scenario_01_0001, which waits for Location_01"},
        {quests, "ScenarioID\": 1", "ScenarioID\": 2", "waits for Scenario_01_0002, which doesn't exist"},
        {quests, "]},\n{\"Id\": 3", "]}\n{\"Id\": 3", "invalid JSON in line 7:"},
        {scenes, "QuestDone\": 2", "After\": 3", "scenario 1: it waits for scenario 3, which doesn't exist"},
        {scenes, "{\"Dark\": false}, ", "", "scenario 1: \"Say\" can't happen in the dark"},
        {scenes, "Tap", "AwaitClosed", "scenario 1: \"AwaitClosed\" can't happen in the dark"},
        {scenes, "{\"Say\": \"TXT_LOCATION_01_SCENE_0001_01\", \"By\": \"Borlo\"}",
         "{\"Lock\": true}, {\"AwaitClosed\": true}",
         "scenario 1: \"AwaitClosed\" can't happen beside \"Lock\""},
        {scenes, "Rilla", "Tidewick", "scenario 1: Tidewick can't leave or change his role"},
        {scenes, "Marlen", "Tidewick", "scenario 1: Tidewick can't leave or change his role"},
        {scenes, "Static", "None", "scenario 1: a Role can only be"},
        {scenes, "}]\n]", "}], {\"Dark\": true}\n]", "scenario 1: it ends in the dark"},
        {scenes, "}]\n]", "}],\n]", "invalid JSON in line 3:"},
    };
    for (const auto& [file, right, wrong, problem] : slips) {
        // A copy and not a reference, as the text in the map is changed in the next line and
        // restored from here at the end of the round. So the slips don't add up.
        const std::string text = files[file];
        // A Right that isn't in the text makes find return npos, and replace then throws: editing
        // the texts above without the table stops the test instead of passing unnoticed.
        files[file].replace(text.find(right), right.size(), wrong);
        const std::string said = complaint();
        // The line must start with the path of the changed file, so that the writer knows where to
        // look.
        EXPECT_TRUE(said.starts_with(file + ": ")) << said;
        EXPECT_NE(said.find(problem), said.npos) << problem << " isn't said in: " << said;
        files[file] = text;
    }
}
