/*
 * Tests dragging, gliding, zooming and the start size without a location around them. The fixture
 * joins a camera, a mover and a scaler that share one configuration; a ground passes drags to the
 * mover, and a driver runs the scaler and then the mover late in each frame. A test places the
 * camera, feeds input, steps, and compares position or size with numbers worked out from the
 * configuration. The camera goes against the finger: 20 pixels to the left take it 0.2 units to
 * the right.
 */
#include <vector>

#include "characters/camera/CameraMove.h"
#include "characters/camera/CameraMoveTo.h"
#include "characters/camera/CameraScale.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scenes.h"
#include "engine/world/Collider.h"
#include "location/input/LocationInputHandler.h"
#include "tests/engine/UiFixture.h"

namespace game {
namespace {

TEST(CameraConfigTest, StartSizeSuitsTheScreen) {
    const auto size = [](Vec2Int screen, Vec2Int safe) {
        return CameraConfig::StartSize(screen, {0, 0, float(safe.X), float(safe.Y)});
    };
    const struct {
        Vec2Int Screen;
        float Size;
    } screens[] = {{{2732, 1536}, 7.68f},
                   {{1920, 1080}, 7.685f},
                   {{2400, 1080}, 7.68f},
                   {{2048, 1536}, 10.245f},
                   {{1080, 1920}, 7.685f}};
    for (const auto& [screen, expected] : screens)
        EXPECT_NEAR(size(screen, screen), expected, 1e-4f) << screen.X;
    // Lost height counts and lost width doesn't: 7.68 * 1080 / 980 = 8.4637, while a safe width of
    // 2200 instead of 2340 leaves 7.68.
    EXPECT_NEAR(size({2340, 1080}, {2340, 980}), 8.4637f, 1e-3f);
    EXPECT_NEAR(size({2340, 1080}, {2200, 1080}), 7.68f, 1e-3f);
}

// A camera over a ground that hands its drags on, as a location does.
class CameraTest : public engine::UiTest {
protected:
    // This component and the next use their pointers unchecked, so these have to be set before the
    // first drag or step.
    struct Ground : Component {
        LocationCameraMove* Move = nullptr;
        void OnPointerDown(PointerEvent&) override {}
        void OnDrag(PointerEvent& pointer) override { Move->OnDrag(pointer); }
    };
    struct Driver : Component {
        LocationCameraMove* Move = nullptr;
        CameraScale* Scale = nullptr;
        void OnLateUpdate() override {
            Scale->Scale();
            Move->Move();
        }
    };

    CameraTest() {
        camera.SetOrthographicSize(config.CenterScale);
        SceneObject& ground = Make(R"({"name": "Ground", "Collider": {"everywhere": true}})");
        ground.Add<Ground>().Move = &move;
        Driver& driver = camera.Object().Add<Driver>();
        driver.Move = &move;
        driver.Scale = &scale;
        // Without a threshold a drag counts from its first pixel, and the expected distances need
        // no allowance.
        Engine::Input().DragThreshold = 0;
    }

    Vec2 Position() const { return camera.Object().WorldPosition().XY(); }
    void Place(Vec2 position) { move.SetCameraPosition(position); }
    float NextStep() {
        const float before = Position().X;
        Step();
        return Position().X - before;
    }
    // In a world where a pixel is a hundredth of a unit.
    void Drag(Vec2 by, int frames) {
        const Vec2 from{640, 360};
        Press(from);
        for (int i = 1; i <= frames; ++i)
            engine::UiTest::Move(from + by * float(i));
        Release(from + by * float(frames));
    }
    void Tap() {
        Press({640, 360});
        Release({640, 360});
    }

    // The order matters: move and scale take the camera and the configuration, so they come last.
    // The bounds reach from -30 to 30 and from 0 to 40; a size of 3.6 is half the view's height.
    const CameraConfig config{.Bounds = {-30, 0, 60, 40}, .CenterScale = 3.6f};
    Camera& camera = Engine::Scenes().AddObject("Camera").Add<Camera>();
    LocationCameraMove move{camera, config};
    CameraScale scale{camera, config};
};

TEST_F(CameraTest, FollowsTheFingerAndGlidesOn) {
    Place({0, 20});
    Drag({-20, 0}, 5);  // 0.2 units a frame
    // With the release the last step goes on: first a quarter longer, then three quarters of that...
    EXPECT_NEAR(Position().X, 1 + 0.25f, 1e-3f);
    Step();
    EXPECT_NEAR(Position().X, 1.25f + 0.1875f, 1e-3f);
    Step(60);
    // The glide adds up as a geometric series: 0.25 / (1 - 0.75) = 1, so the camera comes to rest
    // near 2.
    EXPECT_NEAR(Position().X, 1 + 0.25f / (1 - 0.75f), 0.02f);
    EXPECT_NEAR(Position().Y, 20, 1e-4f);
}

TEST_F(CameraTest, GlidesAsItsConfigurationSays) {
    Place({0, 20});
    CameraConfig other = config;
    other.MomentumFriction = 0.5f;
    other.MomentumFrictionLoss = 1.2f;
    other.MaxMomentumFriction = 0.6f;
    LocationCameraMove slow(camera, other);
    // Both have to change, or the drag would reach one mover and the frames another.
    camera.Object().Get<Driver>()->Move = Engine::Scenes().FindComponent<Ground>()->Move = &slow;
    Drag({-20, 0}, 5);
    // This is the step of the release. The friction grows from 0.5 to 0.5 * 1.2 = 0.6 and would be
    // 0.72 next, but the maximum holds it at 0.6, so the steps are 0.125, 0.075 and 0.045.
    float step = 0.25f;
    for (const float friction : {0.5f, 0.6f, 0.6f})
        EXPECT_NEAR(NextStep(), step *= friction, 1e-4f);
}

TEST_F(CameraTest, KeepsItsSpeedWhenItIsSentElsewhere) {
    Place({0, 20});
    auto& soft = camera.Object().Add<CameraMoveTo>();
    soft.MoveTo({8, 20}, 0.2f);
    Step(10);
    const float speed = NextStep();
    soft.MoveTo({10, 20}, 0.2f);
    // A new goal may change the speed by a tenth at most in the next frame: no halt and no leap.
    EXPECT_NEAR(NextStep(), speed, 0.1f * speed);
    Step(60);
    EXPECT_NEAR(Position().X, 10, 0.01f);
}

TEST_F(CameraTest, StaysWhenTheFingerRestedBeforeItLeft) {
    Place({0, 20});
    Press({640, 360});
    engine::UiTest::Move({600, 360});
    // Thirty frames at rest use up the momentum, so the release starts no glide and 40 pixels stay
    // 0.4 units.
    Step(30);
    Release({600, 360});
    Step(30);
    EXPECT_NEAR(Position().X, 0.4f, 1e-3f);
}

TEST_F(CameraTest, AFingerStopsWhatGlides) {
    Place({0, 20});
    Drag({-40, 0}, 3);
    Press({640, 360});
    const Vec2 stopped = Position();
    Step(20);
    EXPECT_EQ(Position(), stopped);
}

// The view is 12.8 x 7.2 here.
TEST_F(CameraTest, EasesBackFromTheBorders) {
    // Each drag asks for 6 units, which is past the border: from -20 to -26, while half the width
    // of 6.4 allows no less than -23.6. No frame may show more than the bounds, and the camera
    // comes to rest 0.6 inside, at -23.
    const struct {
        Vec2 Start, Drag, End;
    } cases[] = {
        {{-20, 20}, {100, 0}, {-30 + 6.4f + 0.6f, 20}},
        {{20, 20}, {-100, 0}, {30 - 6.4f - 0.6f, 20}},
        {{0, 34}, {0, -100}, {0, 40 - 3.6f - 0.6f}},
        {{0, 6}, {0, 100}, {0, 3.6f + 0.6f}},
    };
    for (const auto& [start, by, end] : cases) {
        Place(start);
        Drag(by, 6);
        for (int i = 0; i < 100; ++i) {
            const Rect view = camera.View();
            ASSERT_EQ(view.Intersection(config.Bounds), view);
            Step();
        }
        EXPECT_NEAR(Position().X, end.X, 1e-3f);
        EXPECT_NEAR(Position().Y, end.Y, 1e-3f);
    }
}

TEST_F(CameraTest, GoesWhereHintsWantWhateverTheFingerDoes) {
    Place({0, 20});
    int done = 0;
    // Each callback adds its own power of ten, so done tells which have run. The second order
    // replaces the first, whose callback never runs: 10, not 11. Its goal of -100 is cut to -23,
    // where a drag to the border would also settle.
    move.OnMove({100, 20}, 1, [&] { done += 1; });
    move.OnMove({-100, 20}, 1, [&] { done += 10; });
    Drag({-30, 0}, 20);
    EXPECT_EQ(done, 0);
    Step(50);
    EXPECT_EQ(done, 10);
    EXPECT_NEAR(Position().X, -30 + 6.4f + 0.6f, 1e-3f);
    const Vec2 there = Position();
    Press({640, 360});
    Release({640, 360});
    Step(100);
    EXPECT_EQ(Position(), there) << "slips away under the finger";

    move.OnMove({0, 20}, 1, [&] { done += 100; });
    Step(10);
    // Cancelling leaves the camera where it is and drops the callback, so done stays 10.
    move.CancelMove();
    const Vec2 stopped = Position();
    Step(100);
    EXPECT_EQ(Position(), stopped);
    EXPECT_EQ(done, 10);
}

TEST_F(CameraTest, TheWheelStopsAtTheLimits) {
    Place({0, 20});
    const auto turn = [&](float by) {
        Engine::Input().Push({.What = InputEvent::Kind::Wheel, .Position = {0, by}});
        Step();
    };
    turn(1);
    EXPECT_NEAR(camera.OrthographicSize(), 3.6f - 0.4f * 240 / Engine::Renderer().Dpi(), 1e-3f);
    for (int i = 0; i < 9; ++i)
        turn(1);
    // The limits are half and twice CenterScale. The wheel stops right on them, while a pinch
    // springs back a little.
    EXPECT_EQ(camera.OrthographicSize(), 1.8f);
    for (int i = 0; i < 20; ++i)
        turn(-1);
    EXPECT_EQ(camera.OrthographicSize(), 7.2f);
}

// For example, the button that puts up a decoration stays selected for the next one.
TEST_F(CameraTest, TheWheelZoomsWhileAButtonIsSelected) {
    Place({0, 20});
    SceneObject& canvas = Make(
        R"({"Canvas": {}, "children": [{"name": "Button", "rect": {"size": [300, 300]}, "Image": {}}]})");
    SceneObject& button = *canvas.FindChild("Button");
    const auto turnAt = [&](Vec2 place) {
        Engine::Input().Select(&button);
        // A wheel event carries the turn in Position, so a hover event has to say first where the
        // pointer is.
        Engine::Input().Push({.What = InputEvent::Kind::Hover, .Position = place});
        Engine::Input().Push({.What = InputEvent::Kind::Wheel, .Position = {0, 1}});
        Step();
        return camera.OrthographicSize();
    };
    EXPECT_EQ(turnAt(At(button)), 3.6f) << "over the selected control the wheel doesn't zoom";
    const float size = turnAt({10, 10});
    EXPECT_LT(size, 3.6f);
    button.Add<MapDragAbove>();
    EXPECT_LT(turnAt(At(button)), size) << "over a bubble on the map the wheel zooms";
}

TEST_F(CameraTest, APinchSpringsBackFromTheLimit) {
    Place({0, 20});
    Engine::Input().Press({600, 360}, 0);
    Engine::Input().Press({680, 360}, 1);
    Step();
    for (int i = 1; i <= 60; ++i) {
        Engine::Input().Move({600.f - 9 * float(i), 360}, 0);
        Engine::Input().Move({680.f + 9 * float(i), 360}, 1);
        Step();
    }
    // The fingers went from 80 to 1160 pixels apart. The size stays at the limit while they are
    // down and settles 0.44 above it after they leave.
    EXPECT_EQ(camera.OrthographicSize(), 1.8f);
    Engine::Input().Release({60, 360}, 0);
    Engine::Input().Release({1220, 360}, 1);
    Step(50);
    EXPECT_NEAR(camera.OrthographicSize(), 1.8f + 0.44f, 1e-3f);
}

TEST_F(CameraTest, TwoFingersMoveTheMapLikeOne) {
    Place({0, 20});
    for (int i = 0; i <= 10; ++i) {
        for (const int finger : {0, 1}) {
            const Vec2 at{500 + 200 * float(finger) + 5 * float(i), 360};
            i == 0 ? Engine::Input().Press(at, finger) : Engine::Input().Move(at, finger);
        }
        Step();
    }
    // Both fingers go 50 pixels, which counts once: 0.5 units, not 1. The tolerance is little more
    // than the 0.05 of one frame.
    EXPECT_NEAR(Position().X, -0.5f, 0.06f);
}

// The fingers hardly ever leave at once, so the last one may seem to tap.
TEST_F(CameraTest, APinchIsNoDoubleTap) {
    Place({0, 20});
    Engine::Input().Press({500, 360}, 0);
    Engine::Input().Press({780, 360}, 1);
    Step();
    for (int i = 1; i <= 10; ++i) {
        Engine::Input().Move({500.f + 5 * float(i), 360}, 0);
        Step();
    }
    const float size = camera.OrthographicSize();
    // Closing the fingers from 280 to 230 pixels zooms out. The size has to differ from
    // CenterScale here, or a double tap seen by mistake wouldn't show.
    EXPECT_GT(size, config.CenterScale);
    Engine::Input().Release({550, 360}, 0);
    Step(3);
    Engine::Input().Release({780, 360}, 1);
    Step(50);
    EXPECT_EQ(camera.OrthographicSize(), size);
}

TEST_F(CameraTest, ADoubleTapShowsTheUsualSize) {
    Place({0, 20});
    camera.SetOrthographicSize(5);
    Tap();
    Step(15);  // too slow
    Tap();
    // Lets the second tap grow old too, so that it doesn't pair with the next one.
    Step(50);
    EXPECT_EQ(camera.OrthographicSize(), 5);
    Tap();
    Tap();
    Step(50);
    EXPECT_EQ(camera.OrthographicSize(), 3.6f);
}

}  // namespace
}  // namespace game
