// All scenes of the story, played by a finger that does what the screen tells it.
#include <filesystem>

#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "scenarios/Onlooker.h"
#include "scenarios/ScenarioLoader.h"
#include "scenarios/ScenesFixture.h"

namespace game {
namespace {

class StoryTest : public ScenesTest {
protected:
    void PlayScene(LocationType location, int id) {
        SCOPED_TRACE(Scenario::FileName(location, id));
        director.Run(location, id);
        EXPECT_TRUE(IsPlaying());
        for (int i = 0; i < 200 && IsPlaying(); ++i)
            onlooker.Act();
        if (IsPlaying()) ADD_FAILURE() << "it ended at " << log.Lines.back();
        finger.Wait(3);  // until what was earned has arrived
        managers.WindowsManager->CloseAll();
        ExpectFree();
    }

    ShownLog log{Channel::Scenario};
    Finger finger{game};
    Onlooker onlooker{game, finger};
};

TEST_F(StoryTest, IsPlayedByWhoeverLooksAtTheScreen) {
    using enum LocationType;
    AllGameValuesHandler& values = managers.GameValuesManager->All();
    PlayedGame::LogIn();  // gives what everybody begins with
    for (const bool quickly : {false, true}) {
        onlooker.Skips = quickly;
        PlayScene(Location_01, 1);
        if (quickly) break;
        PlayScene(Location_01, 6);
        EXPECT_EQ(values.Get(GameValue::Resource_2001), 8);
    }
    game.Data().TryGet("Building_Craft_1")->UpgradeToState(2, {}, true);
    values.Add(GameValue::Resource_1001, 4, true);
    for (const bool quickly : {false, true}) {
        onlooker.Skips = quickly;
        PlayScene(Location_01, 2);
        for (const int id : {102, 103, 3, 25, 4, 5, 7, 8})
            PlayScene(Location_01, id);
        for (const int id : {1, 2})
            PlayScene(Location_02, id);
        PlayScene(Location_03, 1);
    }
}

}  // namespace
}  // namespace game
