// All scenes of the story, played by a finger that does what the screen tells it.
#include <algorithm>
#include <vector>

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "scenarios/Onlooker.h"
#include "scenarios/ScenarioLoader.h"
#include "scenarios/ScenesFixture.h"

namespace game {
namespace {

class StoryTest : public ScenesTest {
protected:
    // Starts a scene by its id and lets the onlooker act until the scene ends. What comes after
    // the loop clears up, so that the next scene finds the screen as this one did.
    void PlayScene(LocationType location, int id) {
        SCOPED_TRACE(Scenario::FileName(location, id));
        director.Run(location, id);
        EXPECT_TRUE(IsPlaying());
        // The limit of 200 acts makes a scene that hangs fail instead of running for ever, and the
        // last line of the log then tells where it stopped.
        for (int i = 0; i < 200 && IsPlaying(); ++i)
            onlooker.Act();
        if (IsPlaying()) ADD_FAILURE() << "it ended at " << log.Lines.back();
        finger.Wait(3);  // until what was earned has arrived
        // Windows opened by rewards would otherwise raise the count that ExpectFree compares.
        managers.WindowsManager->CloseAll();
        ExpectFree();
    }

    // Reads the ids in the order of the file, which is also the order in which the scenes are then
    // played.
    static std::vector<int> ScenesOf(LocationType location) {
        const std::string file =
            SOURCE_FOLDER "/content/story/" + std::string(NameOf(location)) + "/scenarios.json";
        const Json scenes = Json::Parse(ReadFile(file).value());
        std::vector<int> ids;
        for (const Json& scene : scenes.Items())
            ids.push_back(int(scene["Id"].AsInt()));
        return ids;
    }

    ShownLog log{Channel::Scenario};
    Finger finger{game};
    // Takes the finger, so it must be declared after it.
    Onlooker onlooker{game, finger};
};

TEST_F(StoryTest, IsPlayedByWhoeverLooksAtTheScreen) {
    using enum LocationType;
    AllGameValuesHandler& values = managers.GameValuesManager->All();
    PlayedGame::LogIn();  // gives what everybody begins with
    // The patient round plays scenes 1, 6, 104 and 105 and then checks the resource; the skipping
    // round leaves after scene 1.
    for (const bool quickly : {false, true}) {
        onlooker.Skips = quickly;
        PlayScene(Location_01, 1);
        if (quickly) break;
        for (const int id : {6, 104, 105})
            PlayScene(Location_01, id);
        EXPECT_EQ(values.Get(GameValue::Resource_2001), 8);
    }
    // These are left out of the loop over Location_01: four were played above, and 2 opens each
    // round by itself. The same numbers in the other locations are still played.
    const std::vector<int> first{1, 6, 104, 105, 101, 2};  // 101 goes on where the sixth has ended
    game.Data().TryGet("Building_Craft_1")->UpgradeToState(2, {}, true);
    values.Add(GameValue::Resource_1001, 4, true);
    values.Add(GameValue::Resource_3010, 2, true);
    game.Data().TryGet("Building_Farm_1")->UpgradeToState(2, {}, true);
    for (const bool quickly : {false, true}) {
        onlooker.Skips = quickly;
        PlayScene(Location_01, 2);
        for (const LocationType location : {Location_01, Location_02, Location_03}) {
            for (const int id : ScenesOf(location))
                if (location != Location_01 || !std::ranges::count(first, id)) PlayScene(location, id);
        }
    }
}

TEST_F(StoryTest, LightsTheLighthouseForGoodWithItsFilm) {
    // Looks the object up on each call, so no pointer is kept across the reload.
    const auto isLit = [&] {
        return game.Data().TryGet("Decor_17")->Object().FindBelow("_light")->IsActive();
    };
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    game.Data().TryGet("Decor_17")->UpgradeToState(2, {}, true);
    director.Run(LocationType::Location_01, 7);
    EXPECT_FALSE(isLit());
    // Stops as soon as the light is on or the scene is over; the next check tells the two apart.
    while (IsPlaying() && !isLit())
        onlooker.Act();
    EXPECT_TRUE(IsPlaying());  // people still talk about it
    director.CutShort();
    // After the reload the light can no longer come from the running scene, only from what the
    // game has kept.
    game.Reload();
    EXPECT_TRUE(isLit());
}

}  // namespace
}  // namespace game
