// What the location editor writes: the layout that the game loads, and the changes from which the build makes
// it.
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "content/map/Changes.h"
#include "core/data/LocalDataManager.h"
#include "editor/LocationZones.h"
#include "editor/ScenarioPoints.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"
#include "support/TestFolder.h"

namespace editor {
namespace {

class EditorTest : public testing::Test {
protected:
    EditorTest() {
        Console::SetPrinting(false);
        LocationDirector::Drawings = LocationDirector::Layouts = folder.Path;
        // With a thing that the game does not know any more.
        Json layout = Json::Parse(ReadFile(BUILD_FOLDER "/assets/QV_Data_Location_01.json").value());
        layout["mapObjects"][Lost.ToString()] = Json::Object{{"Type", "Decor_Lost"}};
        drawn = layout.Write();
        WriteFile(File, drawn);
    }
    static LocationDataOriginal Read(const std::string& text) {
        return *LocalDataManager::Deserialize<LocationDataOriginal>(text);
    }

    TestFolder folder;
    const std::string File = folder / "QV_Data_Location_01.json";
    const Guid Lost = Guid::New();
    std::string drawn;
    Engine engine{
        {.DataFolder = folder / "data", .ResourcesFolder = BUILD_FOLDER "/assets", .Window = false}};
    LocationDirector director;
};

TEST_F(EditorTest, KnowsWhereScenesWantRoom) {
    WriteFile(folder / "QV_Scenario_Location_01/Json/Scenario_01_0001.json", R"({"Acts": [
        {"Actor": 1, "Data": {"$type": "CharacterDataPackage, Game", "CharacterId": 1,
            "Action": {"$type": "CharacterMovementData, Game", "Position": {"x": 4, "y": 7}}}},
        {"Actor": 1, "Data": {"$type": "CharacterDataPackage, Game", "CharacterId": 2,
            "Action": {"$type": "CharacterCreationData, Game", "Position": {"x": 5.9, "y": 7}}}},
        {"Actor": 1, "Data": {"$type": "CharacterDataPackage, Game", "CharacterId": 2}}
    ]})");
    ASSERT_TRUE(director.Load("Location_01"));
    EXPECT_EQ(ScenarioPoints(director).Cells(), (std::vector<Vec2Int>{{4, 7}, {5, 7}}));
}

TEST_F(EditorTest, SavesWhatTheGameLoads) {
    ASSERT_TRUE(director.Load("Location_01"));
    const size_t count = Read(drawn).mapObjects.size();
    std::vector<LocationItem*> items = director.Items();
    std::erase_if(items, [](const LocationItem* item) { return item->IsCharacter; });
    const Guid moved = items[0]->Id, removed = items[1]->Id;
    director.Lift(*items[0]);
    items[0]->SetPosition({3, 4});
    director.Apply(*items[0]);
    director.Remove(*items[1]);
    LocationItem* added = director.Spawn({.Type = "Decor_2", .Position = {5, 6}, .Flip = true});
    const Guid newId = added->Id;
    director.Apply(*added);
    LocationZones zones(director);
    zones.New();
    const int zone = zones.ZoneId();
    zones.Edit(1, {1, 1});
    zones.Edit(1, {2, 1});
    zones.Edit(1, {7, 7});  // does not touch it
    zones.ToggleTrigger(0, moved);
    ASSERT_TRUE(director.Save());

    const std::string saved = ReadFile(File).value();
    const LocationDataOriginal layout = Read(saved);
    EXPECT_EQ(layout.mapObjects.size(), count);  // one more, one less
    EXPECT_EQ(ToCell(layout.mapObjects.Find(moved)->Position), (Vec2Int{3, 4}));
    EXPECT_FALSE(layout.mapObjects.Contains(removed));
    EXPECT_TRUE(layout.mapObjects.Find(newId)->Flip);
    EXPECT_EQ(layout.mapObjects.Find(Lost)->Type, "Decor_Lost");
    EXPECT_EQ(layout.zones.Find(zone)->Cells, (std::vector<Vec2Int>{{1, 1}, {2, 1}}));
    EXPECT_EQ(layout.zones.Find(zone)->Triggers, (std::vector<std::vector<Guid>>{{moved}}));

    // The next build makes the same of the drawing.
    Json built = Json::Parse(drawn);
    map::Changes::Read(folder / "Location_01.changes").Apply(built);
    EXPECT_EQ(built.Write(), saved);
    // And nothing changes when it is saved again.
    ASSERT_TRUE(director.Load("Location_01"));
    ASSERT_TRUE(director.Save());
    EXPECT_EQ(ReadFile(File), saved);
}

// The editor is killed at any moment of a save. What was there before is still there, or all that is new.
TEST_F(EditorTest, LosesNothingWhenItIsKilledWhileItSaves) {
    ASSERT_TRUE(director.Load("Location_01"));
    const Guid id = director.Spawn({.Type = "Decor_2", .Position = {5, 6}})->Id;
    director.Apply(*director.Items().back());
    const size_t count = Read(drawn).mapObjects.size();
    int before = 0, after = 0;
    for (int moment = 0; moment < 40; ++moment) {
        std::filesystem::remove(folder / "Location_01.changes");
        WriteFile(File, drawn);
        const pid_t child = fork();
        if (child == 0) {
            director.Save();
            _exit(0);
        }
        if (moment < 39) {  // the last one lives to the end, however slow the machine is
            usleep(useconds_t(moment * 700));
            kill(child, SIGKILL);
        }
        waitpid(child, nullptr, 0);

        const LocationDataOriginal layout = Read(ReadFile(File).value());
        ASSERT_EQ(layout.mapObjects.size(), count + layout.mapObjects.Contains(id)) << "at moment " << moment;
        ++(layout.mapObjects.Contains(id) ? after : before);
        // The next build has as much, or already more.
        Json built = Json::Parse(drawn);
        map::Changes::Read(folder / "Location_01.changes").Apply(built);
        const bool isBuilt = Read(built.Write()).mapObjects.Contains(id);
        ASSERT_TRUE(isBuilt || !layout.mapObjects.Contains(id)) << "at moment " << moment;
    }
    EXPECT_GT(before, 0);
    EXPECT_GT(after, 0);
}

TEST_F(EditorTest, ShowsWhatTheQuestsNeed) {
    WriteFile(folder / "QV_Quest_Location_01.json",
              ReadFile(BUILD_FOLDER "/assets/QV_Quest_Location_01.json").value());
    ASSERT_TRUE(director.Load("Location_01"));
    const auto isInQuest = [&](std::string_view type) {
        const auto items = director.Items();
        return std::ranges::any_of(items, [&](const LocationItem* item) {
            return item->Record.Type == type && director.IsInQuest(*item);
        });
    };
    EXPECT_TRUE(isInQuest("Building_Craft_1"));
    EXPECT_FALSE(isInQuest("Lavender"));
}

TEST_F(EditorTest, AZoneIsPaintedInStrokes) {
    ASSERT_TRUE(director.Load("Location_01"));
    LocationZones zones(director);
    const Vec2Int other = director.Zones().Find(2)->Cells.front();
    zones.New();
    const int zone = zones.ZoneId();
    zones.Edit(1, other);  // a stroke that begins in another zone does nothing
    zones.Edit(1, {1, 1});
    EXPECT_EQ(zones.GetZoneId({1, 1}), 0);
    EXPECT_EQ(zones.GetZoneId(other), 2);
    zones.Edit(2, {1, 1});
    zones.Edit(3, {2, 1});
    zones.Edit(4, {1, 1});  // one that begins in the zone erases
    zones.Edit(4, other);
    EXPECT_EQ(zones.GetZoneId({1, 1}), 0);
    EXPECT_EQ(zones.GetZoneId({2, 1}), zone);
    EXPECT_EQ(zones.GetZoneId(other), 2);
}

}  // namespace
}  // namespace editor
