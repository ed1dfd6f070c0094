/*
 * Runs particle effects and trails frame by frame and checks how long they live, where they are
 * and what reaches the screen. Effects are made from JSON in a scene that already has a camera,
 * then stepped while the tests watch IsAlive and Bounds. Speeds and lives are partly random, so
 * some checks are ranges of frames and not exact counts.
 */
#include "engine/animation/Particles.h"

#include "engine/render/Renderer.h"
#include "engine/scene/Scenes.h"
#include "tests/engine/UiFixture.h"

namespace engine {
namespace {

class ParticlesTest : public UiTest {
protected:
    ParticlesTest() { Engine::Scenes().AddObject("camera").Add<Camera>(); }
    // The effect may sit on the made object itself or, as with the canvas below, on a child of it.
    static Particles& Smoke(SceneObject& made) { return *made.GetInChildren<Particles>(true); }
    // Counts the frames, up to a limit.
    template <class Condition>
    int StepWhile(Condition condition) {
        // The condition is asked before each step, so the result is 0 if it does not hold at
        // first. The limit turns an effect that never ends into a failed check instead of a test
        // that hangs.
        int frames = 0;
        for (; frames < 1000 && condition(); ++frames)
            Step();
        return frames;
    }
};

TEST_F(ParticlesTest, FlyTheirTimeAndAreGone) {
    Particles& smoke = Smoke(Make(R"({"Particles": {"sprites": ["World/Smoke"], "burst": 20, "duration": 0.1,
        "life": [0.3, 0.5], "speed": [2, 4], "direction": 90, "spread": 20}})"));
    EXPECT_TRUE(smoke.IsAlive());
    Step(10);
    EXPECT_GT(smoke.Bounds().Top(), 0.4f);  // upwards
    const int frames = 10 + StepWhile([&] { return smoke.IsAlive(); });
    EXPECT_GT(frames, 20);
    // At sixty frames a second the longest life, 0.5 seconds, is 30 frames, so this leaves a
    // little slack.
    EXPECT_LE(frames, 34);

    // An endless effect that is stopped lives on until its last particle is gone.
    smoke.Behaviour.Loop = true;
    smoke.Play();
    Step(300);
    EXPECT_TRUE(smoke.IsAlive());
    smoke.Stop();
    EXPECT_TRUE(smoke.IsAlive());
    EXPECT_LE(StepWhile([&] { return smoke.IsAlive(); }), 33);
    EXPECT_EQ(smoke.Bounds(), Rect());
}

TEST_F(ParticlesTest, DoNotStartWithoutAPicture) {
    Particles& smoke =
        Smoke(Make(R"({"Particles": {"sprites": ["World/SmokeOfAnotherVersion"], "burst": 1}})"));
    Step(3);
    EXPECT_FALSE(smoke.IsAlive());
}

TEST_F(ParticlesTest, StayWhereTheyAreWhenTheirObjectMoves) {
    Particles& smoke = Smoke(Make(R"({"Particles": {"sprites": ["World/Smoke"], "burst": 1, "duration": 0.1,
        "speed": [0, 0], "life": [2, 2]}})"));
    Step(3);
    const Rect before = smoke.Bounds();
    smoke.Object().SetParent(&Engine::Scenes().AddObject("elsewhere"), Keep::World);
    // The particles have no speed, so any change of the bounds could only come from this move.
    smoke.Object().SetLocalPosition({5, 5});
    Step(3);
    EXPECT_EQ(smoke.Bounds(), before);
    smoke.Object().SetActive(false);
    EXPECT_FALSE(smoke.IsAlive());
}

TEST_F(ParticlesTest, AreAsLargeOnACanvasAsInTheWorld) {
    constexpr const char* Bubble =
        R"("Particles": {"sprites": ["World/Smoke"], "burst": 1, "speed": [1, 1], "spread": 0}})";
    // The text closes one brace more than it opens, so that it fits behind either beginning. One
    // speed and no spread give both bubbles the same path.
    Particles& inWorld = Smoke(Make(std::string("{") + Bubble));
    Particles& onCanvas = Smoke(Make(std::string(R"({"Canvas": {}, "children": [{)") + Bubble + "]}"));
    Step(20);
    EXPECT_NEAR(inWorld.Bounds().Width, onCanvas.Bounds().Width, 0.01f);
    EXPECT_NEAR(inWorld.Bounds().Y, onCanvas.Bounds().Y, 0.01f);
}

TEST_F(ParticlesTest, ATrailFollowsAndEndsWithItsObject) {
    SceneObject& star =
        Make(R"({"Trail": {"life": 0.2, "width": 0.4, "color": "#ffff00", "autoDestroy": true}})");
    const Ref<SceneObject> object(&star);
    Step(60);
    ASSERT_TRUE(object);  // it waits for the object to move
    const auto seen = [&](Vec2 world) {
        const Vec2 at = Camera::Main()->WorldToScreen(world);
        const Vec2Int size = Engine::Renderer().ScreenSize();
        // Captured rows begin at the top while screen positions count from the bottom, hence the
        // flipped row. The mask drops the alpha.
        return Engine::Renderer().Capture()[size_t(size.Y - 1 - int(at.Y)) * size_t(size.X) + size_t(at.X)] &
               0xffffff;
    };
    for (int i = 1; i <= 20; ++i) {
        star.SetLocalPosition({float(i) * 0.1f, 0});
        Step();
    }
    EXPECT_GT(seen({1.8f, 0}), 0u);
    // The lowest byte is red; yellow has no blue to compare. The trail passed 1.8 two frames ago
    // and 1.2 eight frames ago, so it must have faded more there.
    EXPECT_GT(seen({1.8f, 0}) & 0xff, seen({1.2f, 0}) & 0xff);
    EXPECT_EQ(seen({0.3f, 0}), 0u);
    EXPECT_LE(StepWhile([&] { return bool(object); }), 15);
}

}  // namespace
}  // namespace engine
