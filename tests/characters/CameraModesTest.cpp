/*
 * Checks in the running game who leads the camera: the hero, the hints that go through the
 * location's camera options, or a scenario that uses the camera acts. The tests give orders to
 * both sides, step the game and compare the middle or the size of the view with what the leader
 * wants. Callbacks share one counter, which tells how many orders have come to an end.
 */
#include <filesystem>

#include "TestScene.h"
#include "characters/CharactersFixture.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
#include "engine/render/Renderer.h"
#include "engine/render/SpriteView.h"
#include "location/view/LocationView.h"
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

    // The base class has started the game before these are bound. acts is taken from managers, so
    // managers has to stay declared first.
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
    // One of three callbacks has run. The move has most of its 10 seconds to go, and a size of 150
    // percent instead of half shows that the scenario's zoom won over the hint's.
    EXPECT_EQ(done, 1);
    EXPECT_NEAR(Camera::Main()->OrthographicSize(), size * 1.5f, 0.05f);

    // When a scenario ends, the camera is at once where it was going.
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
    // The scene is still alive here: Free is enough to let hints lead again, and this callback is
    // the third.
    options.MoveTo({6, 12}, 0.1f, Count());
    Wait(0.2f);
    EXPECT_EQ(done, 3);
}

TEST_F(CameraModesTest, FollowsTheHeroWhoIsAboutToStartAScenario) {
    ScenarioTriggerPredictionContainer& predictions = managers.TriggersManager->Predictions();
    options.MoveTo({5, 12}, 0.1f);
    Wait(0.2f);
    predictions.SetActive(true);
    // The camera already stands where this hint wants it, so the view on the hero below shows that
    // the active prediction goes first.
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

// Whoever leads the camera, on any island, on tablets and wide phones.
TEST_F(CameraModesTest, NeverShowsWhereTheSeaEnds) {
    int islands = 0;
    for (const auto& file : std::filesystem::directory_iterator(BUILD_FOLDER "/assets")) {
        const std::string name = file.path().stem();
        if (!name.starts_with("QV_Location_")) continue;
        ++islands;
        SceneObject& island = Template::Load(name)->Instantiate();
        Camera::Main()->Object().SetWorldPosition(island.FindChild("Camera")->WorldPosition());
        // A width of 0 means that no part has been taken yet. The first is taken as it is, since a
        // union with the empty rect could stretch the sea to the origin.
        Rect sea;
        for (const SpriteView* part : island.FindChild("Ground")->GetAllInChildren<SpriteView>())
            sea = sea.Width > 0 ? sea.Union(part->Bounds()) : part->Bounds();
        // Checks each frame and not just the last, so a view that strays for a moment is caught. A
        // failed ASSERT leaves this lambda only; the test goes on.
        const auto look = [&](float seconds) {
            for (float time = 0; time < seconds; time += 0.016f) {
                game.Step();
                const Rect view = Camera::Main()->View();
                ASSERT_GE(view.X, sea.X - 0.01f) << name;
                ASSERT_GE(view.Y, sea.Y - 0.01f) << name;
                ASSERT_LE(view.Right(), sea.Right() + 0.01f) << name;
                ASSERT_LE(view.Top(), sea.Top() + 0.01f) << name;
            }
        };
        for (const Vec2Int screen : {Vec2Int{1024, 768}, {1280, 720}, {2400, 1080}, {800, 1280}}) {
            Engine::Renderer().Resize(screen.X, screen.Y);
            options.Initialize(*island.Get<LocationView>());
            look(0.1f);
            Engine::Input().Push({.What = InputEvent::Kind::Wheel, .Position = {0, -100}});
            look(0.1f);
            options.ZoomTo(3, 0.2f);
            // Hints pull to one far corner and the scenario below to the opposite one, so all four
            // borders are tried.
            options.MoveTo({-100, -100}, 0.2f);
            look(0.3f);
            TestScene scene;
            acts.Zoom.Invoke(300, 0.2f, nullptr);
            acts.Move.Invoke({100, 100}, 0.2f, nullptr);
            look(0.3f);
            scene.End();
            look(0.3f);
        }
        island.Destroy();
    }
    // Without this the test would pass if no file name matched.
    EXPECT_GE(islands, 5);
}

}  // namespace
}  // namespace game
