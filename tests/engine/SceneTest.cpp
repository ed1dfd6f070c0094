/*
 * Checks the life of scene objects and what runs on them from frame to frame. A component that
 * records its hooks shows their order, and an engine on a stepped clock moves on only when a test
 * calls Step. On this rest the tests of destruction, exceptions in callbacks, routines, templates
 * and reparenting. The last test needs no engine and deals with events whose listeners leave or
 * die.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Console.h"
#include "engine/base/Event.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"

namespace engine {
namespace {

std::string calls;  // the hooks that ran, in their order

class Witness : public Component {
public:
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnUpdate() override { Note("update"); }
    void OnLateUpdate() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }

private:
    // The name is read when the hook runs, so a test may rename an object before it is switched
    // on.
    void Note(const char* hook) { calls += Object().Name() + "." + hook + " "; }
};

class SceneTest : public testing::Test {
protected:
    void Step(Duration time = Duration::Milliseconds(16)) {
        // The clock is moved first, so that the frame that follows sees the new time.
        clock->Advance(time);
        engine.Step();
    }

    // The engine takes ownership through the unique_ptr, and this plain pointer is kept only to
    // advance the clock. The order of the members matters: the clock is made before the engine,
    // the engine before the first object.
    SteppedClock* clock = new SteppedClock;
    Engine engine{{.Window = false}, std::unique_ptr<Clock>(clock)};
    SceneObject& parent = Engine::Scenes().AddObject("parent");

    void SetUp() override { calls.clear(); }
};

TEST_F(SceneTest, HooksRunInOrder) {
    // Switched off before the components are added, so no hook runs until the whole tree is ready.
    parent.SetActive(false);
    SceneObject& child = parent.AddChild("b");
    parent.Add<Witness>();
    child.Add<Witness>();
    EXPECT_EQ(calls, "");

    parent.SetName("a");
    parent.SetActive(true);
    // Hooks go through the tree one kind at a time: both objects are created before the first is
    // enabled, and below both are started before the first update.
    EXPECT_EQ(calls, "a.create b.create a.enable b.enable ");

    calls.clear();
    Step();
    EXPECT_EQ(calls, "a.start b.start a.update b.update a.late b.late ");

    calls.clear();
    parent.SetActive(false);
    Step();
    parent.SetActive(true);
    parent.Destroy();
    // The step while switched off leaves no entry, and the second enable brings neither create nor
    // start again.
    EXPECT_EQ(calls, "a.disable b.disable a.enable b.enable a.disable b.disable a.destroy b.destroy ");
}

// Destroys its own object in the middle of its update and goes on to use itself.
class SelfDestroyer : public Component {
public:
    void OnUpdate() override {
        const Ref<SelfDestroyer> self = this;
        Object().Destroy();
        // References to the object are empty at once, but its memory has to last until the
        // callback returns, because the next line still reads the name and writes a member.
        EXPECT_FALSE(self);
        _afterwards = Object().Name();
    }

private:
    std::string _afterwards;
};

TEST_F(SceneTest, DestroyedObjectIsGoneAtOnceAndFreedLater) {
    SceneObject& object = parent.AddChild("doomed");
    const Ref<SceneObject> below = &object.AddChild("below");
    const Ref<SelfDestroyer> component = &object.Add<SelfDestroyer>();
    Step();
    EXPECT_FALSE(component);
    EXPECT_FALSE(below);
    EXPECT_TRUE(parent.Children().empty());
}

class Failing : public Component {
public:
    void OnUpdate() override { throw std::runtime_error("broken"); }
};

TEST_F(SceneTest, WhatACallbackThrowsIsLoggedAndTheFrameGoesOn) {
    std::string logged;
    const auto stop = Console::Listen([&](const ConsoleMessage& message) { logged += message.Text; });
    // Added before the witness, so the exception comes first and the witness shows that the frame
    // went on after it.
    parent.Add<Failing>();
    parent.Add<Witness>();
    calls.clear();
    Step();
    stop();
    EXPECT_EQ(logged, "broken");
    EXPECT_EQ(calls, "parent.start parent.update parent.late ");
}

// The vector is held by reference across the waits, so it has to live longer than the routine.
Routine CountFrames(std::vector<std::string>& steps) {
    steps.push_back("begun");
    co_await NextFrame();
    steps.push_back("next");
    co_await EndOfFrame();
    steps.push_back("end");
    co_await Seconds(0.5);
    steps.push_back("waited");
    co_await RealSeconds(0.5);
    steps.push_back("real");
}

TEST_F(SceneTest, RoutinesWaitAndEndWithTheirObject) {
    std::vector<std::string> steps;
    Witness& owner = parent.Add<Witness>();
    owner.StartRoutine(CountFrames(steps));
    // The routine runs up to its first wait inside StartRoutine. One step then carries it through
    // both NextFrame and EndOfFrame.
    EXPECT_EQ(steps.size(), 1u);
    Step();
    EXPECT_EQ(steps.back(), "end");
    Engine::Frame().SetTimeScale(0);
    // At time scale 0 a second passes on the clock but not for Seconds. After the scale is back at
    // 1, 0.6 seconds are enough for the wait of 0.5.
    Step(Duration::Seconds(1));
    EXPECT_EQ(steps.back(), "end");
    Engine::Frame().SetTimeScale(1);
    Step(Duration::Seconds(0.6));
    EXPECT_EQ(steps.back(), "waited");
    // Switching off ends the routine for good: switching on again and waiting longer than
    // RealSeconds asks for does not bring "real".
    parent.SetActive(false);
    parent.SetActive(true);
    Step(Duration::Seconds(1));
    EXPECT_EQ(steps.back(), "waited");
}

TEST_F(SceneTest, AStrictTemplateTellsOfNamesThatNobodyAsksFor) {
    std::string told;
    const auto stop = Console::Listen([&](const ConsoleMessage& message) { told += message.Text + "\n"; });
    const auto build = [&](std::string_view text) {
        told.clear();
        Template::Read(text, "Sign")->Build(parent);
        return told;
    };
    constexpr std::string_view right =
        R"({"name": "a", "rect": {"size": [1, 2]}, "Image": {"fill": 1, "mode": "filled"}, "children": []})";
    constexpr std::string_view wrong =
        R"({"name": "a", "activ": false, "rect": {"sise": [1, 2]}, "Image": {"colour": "#ffffff"}})";
    EXPECT_EQ(build(wrong), "");
    Template::IsStrict = true;
    EXPECT_EQ(build(right), "");
    EXPECT_EQ(build(wrong),
              "Template Sign, a: there is no property activ\n"
              "Template Sign, a, rect: there is no property sise\n"
              "Template Sign, parent, Image: there is no property colour\n");
    // The flag is static and would carry over into the tests that follow.
    Template::IsStrict = false;
    stop();
}

TEST_F(SceneTest, ATemplateLeavesOutPartsOfANewerVersion) {
    int exceptions = 0;  // each would send a player's log in
    const auto stop = Console::Listen(
        [&](const ConsoleMessage& message) { exceptions += message.Type == MessageType::Exception; });
    Template::Read(
        R"({"name": "House", "children": [{"base": "Parts/SmokeOfALaterVersion"}, {"name": "Door"}]})",
        "House")
        ->Build(parent);
    ASSERT_EQ(parent.Children().size(), 1);
    EXPECT_EQ(parent.Children()[0]->Name(), "Door");
    stop();
    EXPECT_EQ(exceptions, 0);

    // A template that lacks a part which code asks for by name is refused as a whole.
    EXPECT_ANY_THROW(Template::Read(
        R"({"name": "Pack", "children": [{"name": "_buy", "base": "Parts/ButtonOfALaterVersion"}]})",
        "Pack"));
}

TEST_F(SceneTest, ReparentingKeepsThePlaceInTheWorld) {
    parent.SetLocalPosition({10, 20});
    parent.SetLocalAngle(90);
    parent.SetLocalScale({2, -2});
    SceneObject& child = Engine::Scenes().AddObject("child");
    child.SetLocalPosition({3, 4});
    child.SetLocalScale({1, 3});
    // A corner is compared and not just the position, so that a wrong angle, scale or mirroring
    // shows as well. It lies at (3 + 1, 4 + 3) = (4, 7).
    const Vec2 corner = child.ToWorld({1, 1});
    child.SetParent(&parent, Keep::World);
    EXPECT_NEAR(child.ToWorld({1, 1}).X, corner.X, 1e-4);
    EXPECT_NEAR(child.ToWorld({1, 1}).Y, corner.Y, 1e-4);
    parent.SetLocalPosition({11, 20});
    // The child now follows its parent: one unit to the right takes it from x = 3 to 4.
    EXPECT_NEAR(child.WorldPosition().X, 4, 1e-4);
}

struct Listener : Tracked {
    void Hear(int value) { Heard += value; }
    int Heard = 0;
};

TEST(Events, ListenersCanBeRemovedAndEndWithTheirObject) {
    Event<int> event;
    Listener stays;
    {
        Listener leaves;
        event.Add(on<&Listener::Hear>(&leaves));
        event.Add(on<&Listener::Hear>(&stays));
    }
    // One listener has died without being removed and must not be called; the other hears 1.
    event.Invoke(1);
    event.Remove(on<&Listener::Hear>(&stays));
    event.Invoke(10);
    EXPECT_EQ(stays.Heard, 1);

    Subscriptions bag;
    bag.Add(event, on<&Listener::Hear>(&stays));
    event.Invoke(100);
    bag.Clear();
    event.Invoke(1000);
    EXPECT_EQ(stays.Heard, 101);
}

}  // namespace
}  // namespace engine
