#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "support/TestFolder.h"

namespace {

using engine::Json;

// The game's own story, with a change to the quests of home.
TEST(Story, KnowsAQuestByItsIdWhereverItStands) {
    const std::string file = "/story/Location_01/quests.json";
    TestFolder folder;
    CopyFolder(SOURCE_FOLDER "/content/story", folder / "story");
    CopyFolder(SOURCE_FOLDER "/content/texts", folder / "texts");
    for (const char* layout :
         {"QV_Data_Location_01.json", "QV_Data_Location_02.json", "QV_Data_Location_03.json"})
        std::filesystem::copy(std::string(BUILD_FOLDER "/assets/") + layout, folder.Path);
    const auto complaint = [&](auto change) {
        Json quests = Json::Parse(engine::ReadFile(SOURCE_FOLDER "/content" + file).value());
        change(quests.Items());
        engine::WriteFile(folder.Path + file, quests.Write());
        const std::string command = BUILD_FOLDER "/content/story_builder " + (folder / "story") + " " +
                                    folder.Path + " " + (folder / "done") + " 2> " + (folder / "said");
        const bool isMade = std::system(command.c_str()) == 0;
        const std::string said = engine::ReadFile(folder / "said").value();
        EXPECT_EQ(isMade, said.empty());
        return said.substr(0, said.find('\n'));
    };
    const std::string place = "content" + file + ": ";

    EXPECT_EQ(complaint([](auto& quests) { std::ranges::rotate(quests, quests.end() - 1); }), "");
    const Json made = Json::Parse(engine::ReadFile(folder / "QV_Quest_Location_01.json").value());
    EXPECT_EQ(made.Items()[0]["QuestID"].AsString(), "Location_01_quest_0020");
    EXPECT_EQ(made.Items()[1]["QuestID"].AsString(), "Location_01_quest_0001");

    const std::string scene = folder / "QV_Scenario_Location_03/Json/Scenario_03_0001.json";
    EXPECT_TRUE(std::filesystem::exists(scene));
    std::filesystem::remove(folder / "story/Location_03/scenarios.json");
    EXPECT_EQ(complaint([](auto&) {}), "");
    EXPECT_FALSE(std::filesystem::exists(scene)) << "one that is gone is not packed any more";

    EXPECT_EQ(complaint([](auto& quests) { quests[6].Remove("Id"); }),
              place + "quest 7 in the list wants an Id");
    EXPECT_EQ(complaint([](auto& quests) { quests[6]["Id"] = 8; }),
              place + "there are several quests with the Id 8");
    EXPECT_EQ(complaint([](auto& quests) { quests.erase(quests.begin() + 6); }),
              place + "there is no quest Location_01_quest_0007");
    EXPECT_EQ(complaint([](auto& quests) { quests[19]["Id"] = 21; }),
              place + "there is no text Quests/TITLE_LOCATION_01_QUEST_0021 in en.json");
}

}  // namespace
