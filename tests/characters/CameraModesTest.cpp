#include "TestScene.h"
#include "characters/CharactersFixture.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
#include "scenarios/acts/CameraScenarioHandler.h"

namespace game {
namespace {

class CameraModesTest : public CharactersTest {
protected:
    static Vec2 View() { return Camera::Main()->View().Center(); }
    Vec2 Hero() const { return hero.Object().WorldPosition().XY(); }
    void ExpectView(Vec2 at) {
        EXPECT_NEAR(View().X, at.X, 0.05f);
        EXPECT_NEAR(View().Y, at.Y, 0.05f);
    }
    std::function<void()> Count() {
        return [this] { ++done; };
    }

    ManagersContexts& managers = *Context::Managers();
    CameraScenarioHandler& acts = managers.Scenarios->Camera();
    LocationCameraOptionsHandler& options = game.Locations().CameraOptions();
    int done = 0;
};

TEST_F(CameraModesTest, BeginsWithTheHeroAndShowsWhatHintsWant) {
    ExpectView(Hero());
    options.MoveTo({5, 12}, 0.5f, Count());
    options.ZoomTo(0.8f, 0.5f, Count());
    const float size = Camera::Main()->OrthographicSize();
    Wait(0.6f);
    ExpectView({5, 12});
    EXPECT_NEAR(Camera::Main()->OrthographicSize(), size * 0.8f, 0.05f);
    EXPECT_EQ(done, 2);
}

TEST_F(CameraModesTest, ObeysScenariosAndComesBackToThePlayer) {
    const float size = Camera::Main()->OrthographicSize();
    TestScene scene;
    options.ZoomTo(0.5f, 0.1f, Count());
    options.CancelMove();
    acts.Zoom.Invoke(150, 0.1f, Count());
    acts.Move.Invoke({5, 12}, 10, Count());
    Wait(0.3f);
    EXPECT_EQ(done, 1);
    EXPECT_NEAR(Camera::Main()->OrthographicSize(), size * 1.5f, 0.05f);

    // A scenario that ends takes the camera to where it was going.
    scene.End();
    ExpectView({5, 12});
    EXPECT_EQ(done, 2);

    TestScene next;
    acts.Follow.Invoke(CharacterType::Character_Tidewick);
    Wait(0.5f);
    ExpectView(Hero());
    acts.Unfollow.Invoke();
    acts.Move.Invoke({5, 12}, 0.1f, nullptr);
    Wait(0.5f);
    ExpectView({5, 12});
    acts.Free.Invoke();
    options.MoveTo({6, 12}, 0.1f, Count());
    Wait(0.2f);
    EXPECT_EQ(done, 3);
}

TEST_F(CameraModesTest, FollowsTheHeroWhoIsAboutToStartAScenario) {
    ScenarioTriggerPredictionContainer& predictions = managers.TriggersManager->Predictions();
    options.MoveTo({5, 12}, 0.1f);
    Wait(0.2f);
    predictions.SetActive(true);
    options.MoveTo({5, 12}, 0.1f, Count());
    Wait(1);
    ExpectView(Hero());
    EXPECT_EQ(done, 0);
    predictions.SetActive(false);
    Wait(0.3f);  // until the black bars are gone
    options.MoveTo({5, 12}, 0.1f, Count());
    Wait(0.2f);
    EXPECT_EQ(done, 1);
}

}  // namespace
}  // namespace game
