/*
 * Runs the story builder as a program of its own on small stories in a temporary folder, then
 * reads the JSON it has written or the first line of its complaint. The last test runs nothing: it
 * reads the quest files of the finished build and compares tasks that share a text.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <map>
#include <string>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "support/TestFolder.h"

namespace {

using engine::Json;

// A story of its own, so that the game's may change. Its texts are those of the game's first quests.
TEST(Story, KnowsAQuestByItsIdWhereverItStands) {
    TestFolder folder;
    CopyFolder(SOURCE_FOLDER "/content/texts", folder / "texts");
    std::filesystem::create_directories(folder / "story/Location_01");
    // Writes the same two quests afresh, lets the caller change them, builds, and returns the
    // first line of the complaint, or nothing if the build went well. Changes therefore don't add
    // up from call to call, but files that an earlier build has made stay in the folder.
    const auto complaint = [&](auto change) {
        Json quests = Json::Parse(R"([{"Id": 1}, {"Id": 2, "QuestTriggers": [
            {"$type": "QuestTriggerQuest", "RequiredQuestId": "Location_01_quest_0001"}]}])");
        change(quests.Items());
        engine::WriteFile(folder / "story/Location_01/quests.json", quests.Write());
        // The exit status is all that std::system returns, so the error output goes to a file.
        const std::string command = BUILD_FOLDER "/content/story_builder " + (folder / "story") + " " +
                                    folder.Path + " " + (folder / "done") + " 2> " + (folder / "said");
        const bool isMade = std::system(command.c_str()) == 0;
        const std::string said = engine::ReadFile(folder / "said").value();
        // A failure has to say why, and a success has to be silent.
        EXPECT_EQ(isMade, said.empty());
        // Without a line break find gives npos, and substr then returns the whole text.
        return said.substr(0, said.find('\n'));
    };
    const std::string place = "content/story/Location_01/quests.json: ";

    const std::string scenes = folder / "story/Location_01/scenarios.json";
    engine::WriteFile(scenes, R"([{"Id": 1, "When": {"Arrival": true}, "Acts": [{"Wait": 1}]}])");
    // The second quest now stands first and requires one that comes after it. The Ids must still
    // follow the quests and not their places.
    EXPECT_EQ(complaint([](auto& quests) { std::swap(quests[0], quests[1]); }), "");
    const Json made = Json::Parse(engine::ReadFile(folder / "QV_Quest_Location_01.json").value());
    EXPECT_EQ(made.Items()[0]["QuestID"].AsString(), "Location_01_quest_0002");
    EXPECT_EQ(made.Items()[1]["QuestID"].AsString(), "Location_01_quest_0001");

    const std::string scene = folder / "QV_Scenario_Location_01/Json/Scenario_01_0001.json";
    EXPECT_TRUE(std::filesystem::exists(scene));
    // The source of the scene goes, while the packed scene of the previous build is still there
    // for the builder to clear away.
    std::filesystem::remove(scenes);
    EXPECT_EQ(complaint([](auto&) {}), "");
    EXPECT_FALSE(std::filesystem::exists(scene)) << "one that is gone is not packed any more";

    // Without an Id the quest can only be named by its place, counted from 1.
    EXPECT_EQ(complaint([](auto& quests) { quests[1].Remove("Id"); }),
              place + "quest 2 in the list needs an Id");
    EXPECT_EQ(complaint([](auto& quests) { quests[1]["Id"] = 1; }),
              place + "there are several quests with the Id 1");
    // Quest 2 is left alone and still requires quest 1.
    EXPECT_EQ(complaint([](auto& quests) { quests.erase(quests.begin()); }),
              place + "there is no quest Location_01_quest_0001");
    EXPECT_EQ(complaint([](auto& quests) { quests[1]["QuestTriggers"].Items()[0]["Id"] = ""; }),
              place + "QuestTriggerQuest has no member \"Id\"");
    // Only the beginning is compared; what follows "in " is left open.
    EXPECT_TRUE(complaint([](auto& quests) {
                    quests[1]["Id"] = 9999;
                }).starts_with(place + "there is no text Quests/TITLE_LOCATION_01_QUEST_9999 in "));
}

// The game plays the first scene in the list whose stage is reached, so the highest stage comes first.
TEST(Story, PlaysTheSceneOfTheStageThatIsReached) {
    TestFolder folder;
    CopyFolder(SOURCE_FOLDER "/content/texts", folder / "texts");
    std::filesystem::create_directories(folder / "story/Location_01");
    std::filesystem::copy(BUILD_FOLDER "/assets/QV_Data_Location_01.json", folder.Path);
    // The lower stage is listed first on purpose, so the builder has to turn the order round:
    // scene 2, then scene 1.
    engine::WriteFile(folder / "story/Location_01/scenarios.json", R"([
        {"Id": 1, "When": {"Restored": "@Building_Craft_1", "Stage": 1}, "Acts": [{"Wait": 1}]},
        {"Id": 2, "When": {"Restored": "@Building_Craft_1", "Stage": 2}, "Acts": [{"Wait": 1}]}])");
    const std::string command = BUILD_FOLDER "/content/story_builder " + (folder / "story") + " " +
                                folder.Path + " " + (folder / "done");
    ASSERT_EQ(std::system(command.c_str()), 0);
    const Json made = Json::Parse(engine::ReadFile(folder / "QV_Loc_ScenarioTriggers.json").value());
    const auto& scenes = made["Triggers"]["MapObject"].Items();
    // Ends the test here, since the lines below index both scenes.
    ASSERT_EQ(scenes.size(), 2);
    EXPECT_EQ(scenes[0]["ScenarioId"].AsInt(), 2);
    EXPECT_EQ(scenes[1]["ScenarioId"].AsInt(), 1);
}

// If one quest counts something as kelp, every quest that asks for kelp has to count it.
TEST(Story, CountsTheSameWhereItAsksForTheSame) {
    const Json texts = Json::Parse(engine::ReadFile(SOURCE_FOLDER "/content/texts/en.json").value());
    // From the text of a task to the types that were first seen with it, as written JSON.
    std::map<std::string, std::string> counted;
    for (const std::string location : {"Location_01", "Location_02", "Location_03"}) {
        const auto file = engine::ReadFile(BUILD_FOLDER "/assets/QV_Quest_" + location + ".json");
        const Json quests = Json::Parse(file.value());
        for (const Json& quest : quests.Items()) {
            for (const Json& task : quest["Tasks"].Items()) {
                const Json* types = task.Find("RequiredTypes");
                if (!types) continue;
                // Order 1 of Location_01_quest_0002 gives LOCATION_01_QUEST_0002_01, the end of
                // the text's key.
                const std::string name =
                    engine::ToUpper(quest["QuestID"].AsString()) + "_0" + task["Order"].Write();
                const std::string& text = texts["Quests/TXT_" + name].AsString();
                // emplace leaves an existing entry alone and returns it, so a text's first task is
                // compared with itself and later ones with that first. As the JSON is compared as
                // a string, the order of the types counts too.
                EXPECT_EQ(counted.emplace(text, types->Write()).first->second, types->Write())
                    << name << ": " << text;
            }
        }
    }
    // If no task had RequiredTypes, the loops would pass without having compared anything.
    EXPECT_FALSE(counted.empty());
}

}  // namespace
