/*
 * Feeds made-up events to RawInput and checks what each frame sees of them. The events are only
 * queued until engine.Step takes them in; touches, strokes and key states then describe that
 * frame. The last test moves the clock by hand to see when the display may go dark.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"

extern "C" int SDL_IsScreenSaverEnabled();  // only the engine sees SDL's headers

namespace engine {
namespace {

class InputTest : public testing::Test {
protected:
    Engine engine{{.Window = false}, std::make_unique<SteppedClock>()};
    // Refers to something the engine provides, so it has to be declared after it.
    RawInput& input = Engine::Input();

    // The phase of the only touch in the next frame, and how far it moved.
    std::pair<TouchPhase, Vec2> NextTouch() {
        engine.Step();
        EXPECT_EQ(input.Touches().size(), 1u);
        // EXPECT_EQ lets the function run on after a failure, so an empty list must be caught
        // before it is indexed.
        return input.Touches().empty() ? std::pair(TouchPhase::Cancelled, Vec2())
                                       : std::pair(input.Touches()[0].Phase, input.Touches()[0].Delta);
    }
};

TEST_F(InputTest, EachPhaseOfATouchIsSeenForAFrame) {
    // All within one frame, as a quick finger on a slow machine does it.
    input.Press({10, 10});
    input.Move({12, 10});
    input.Move({15, 14});
    input.Release({16, 14});
    input.Press({50, 50});
    // The five events take three frames: the press alone, then both moves joined with the release,
    // then the second press, which waits until the first touch has ended.
    EXPECT_EQ(NextTouch(), std::pair(TouchPhase::Began, Vec2()));
    // From (10, 10) to (16, 14): the moves within the frame are added up.
    EXPECT_EQ(NextTouch(), std::pair(TouchPhase::Ended, Vec2(6, 4)));
    EXPECT_EQ(NextTouch(), std::pair(TouchPhase::Began, Vec2()));
    EXPECT_EQ(NextTouch(), std::pair(TouchPhase::Stationary, Vec2()));

    input.Move({53, 50});
    input.Press({0, 0}, 1);
    engine.Step();
    ASSERT_EQ(input.Touches().size(), 2u);
    EXPECT_EQ(input.Touches()[0].Delta, Vec2(3, 0));
    EXPECT_EQ(input.Touches()[1].Finger, 1);
    // The pointer stays with the first finger, although the second was pressed later.
    EXPECT_EQ(input.PointerPosition(), Vec2(53, 50));
}

TEST_F(InputTest, LosingTheFocusLetsGoOfEverything) {
    struct Witness : Component {
        void OnFocus(bool focus) override { Focus = focus; }
        bool Focus = true;
    };
    const Witness& witness = Engine::Scenes().AddObject("witness").Add<Witness>();
    input.Press({10, 10});
    input.Push({.What = InputEvent::Kind::KeyDown, .Pressed = Key::Control});
    engine.Step();
    EXPECT_TRUE(input.IsHeld(Key::Control));

    input.Push({.What = InputEvent::Kind::FocusLost});
    // Cancelled and not Ended, so that a touch cut short is not taken for a tap.
    EXPECT_EQ(NextTouch().first, TouchPhase::Cancelled);
    EXPECT_FALSE(input.IsHeld(Key::Control));
    EXPECT_FALSE(witness.Focus);
    input.Push({.What = InputEvent::Kind::FocusGained});
    engine.Step();
    // No release was ever sent, yet the old touch does not come back with the focus.
    EXPECT_TRUE(input.Touches().empty());
    EXPECT_TRUE(witness.Focus);
}

TEST_F(InputTest, KeysGoDownForOneFrameAndRepeatAsStrokes) {
    input.Tap(Key::Escape);
    input.Type("ж");
    input.Push({.What = InputEvent::Kind::KeyDown, .Pressed = Key::Backspace});
    input.Push({.What = InputEvent::Kind::KeyDown, .Pressed = Key::Backspace, .Repeated = true});
    engine.Step();
    EXPECT_TRUE(input.WentDown(Key::Escape));
    // A tap goes down and up within one frame, so it shows in WentDown but never as held.
    EXPECT_FALSE(input.IsHeld(Key::Escape));
    // Escape, the text, Backspace and its repeat.
    ASSERT_EQ(input.Strokes().size(), 4u);
    EXPECT_EQ(input.Strokes()[1].Text, "ж");
    EXPECT_EQ(input.Strokes()[3].Pressed, Key::Backspace);

    input.Push({.What = InputEvent::Kind::KeyDown, .Pressed = Key::Backspace, .Repeated = true});
    engine.Step();
    EXPECT_FALSE(input.WentDown(Key::Escape));
    // A repeat counts as a stroke but not as going down again.
    EXPECT_FALSE(input.WentDown(Key::Backspace));
    EXPECT_TRUE(input.IsHeld(Key::Backspace));
    EXPECT_EQ(input.Strokes().size(), 1u);

    input.Push({.What = InputEvent::Kind::Quit});
    EXPECT_FALSE(engine.Step());
}

TEST(DisplayTest, StaysOnUntilThePhoneIsLaidAside) {
    // The engine takes ownership; the plain pointer is kept to move the time and is valid as long
    // as the engine lives.
    auto* clock = new SteppedClock;
    Engine engine({}, std::unique_ptr<Clock>(clock));
    engine.Step();  // some versions of SDL report a new window's focus, which counts as use
    const auto staysOn = [&](Duration later) {
        clock->Advance(later);
        engine.Step();
        return !SDL_IsScreenSaverEnabled();
    };
    EXPECT_TRUE(staysOn(Duration::Minutes(4))) << "a player who watches a scene touches nothing";
    // 4 + 2 = 6 minutes without a touch, so the limit lies between 4 and 6.
    EXPECT_FALSE(staysOn(Duration::Minutes(2)));
    Engine::Input().Press({10, 10});
    EXPECT_TRUE(staysOn({}));
    EXPECT_TRUE(staysOn(Duration::Minutes(10))) << "a finger is still there";
}

}  // namespace
}  // namespace engine
