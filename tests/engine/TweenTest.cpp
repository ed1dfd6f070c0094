/*
 * Runs tweens on a clock moved by hand and checks values, callbacks and lifetimes at exact times.
 * A test starts tweens or sequences on one scene object, steps the engine by some seconds and
 * compares the object with the expected place. Callbacks add letters to a shared string, so its
 * contents show which were called, how often and in which order. Nothing moves when a tween is
 * made; the first change comes with a later frame.
 */
#include "engine/tween/Tweens.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Json.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Tinted.h"
#include "engine/ui/UiRect.h"

namespace engine {
namespace {

class Picture : public Component, public Tinted {
public:
    Color GetTint() const override { return _tint; }
    void SetTint(Color tint) override { _tint = tint; }

private:
    Color _tint;
};

struct Meter : Tracked {
    int Value() const { return Shown; }
    void SetValue(int value) { Shown = value; }
    int Shown = 0;
};

class TweenTest : public testing::Test {
protected:
    // The clock moves first and a single frame follows, so the whole time passes in one frame,
    // however long it is.
    void Step(double seconds) {
        clock->Advance(Duration::Seconds(seconds));
        engine.Step();
    }
    // Notes the letter when it is called.
    std::function<void()> Note(char letter) {
        return [this, letter] { notes += letter; };
    }
    float X() const { return object->LocalPosition().X; }

    // The engine takes ownership through the unique_ptr below; this pointer is kept only to
    // advance the clock and must not be deleted here.
    SteppedClock* clock = new SteppedClock;
    Engine engine{{.Window = false}, std::unique_ptr<Clock>(clock)};
    Tweens& tweens = Engine::Tweens();
    // A Ref, because several tests destroy the object while the fixture lives on.
    Ref<SceneObject> object = &Engine::Scenes().AddObject("object");
    std::string notes;
};

TEST_F(TweenTest, MovesByItsEaseFromTheNextFrameOn) {
    tweens.MoveLocalX(object, 100, 1);
    tweens.MoveLocalY(object, 100, 1).With(Ease::Linear);
    EXPECT_EQ(X(), 0);
    Step(0.5);
    // The default ease slows down towards the end: 1 - (1 - 0.5)² is 0.75, where the linear one is
    // at half.
    EXPECT_NEAR(X(), 75, 0.01);
    EXPECT_NEAR(object->LocalPosition().Y, 50, 0.01);
    Step(0.5);
    EXPECT_EQ(object->LocalPosition(), Vec3(100, 100));

    // Even a tween without duration waits for the next frame, and a frame of no length is enough
    // for it.
    tweens.MoveLocalX(object, 7, 0).OnComplete(Note('c'));
    EXPECT_EQ(X(), 100);
    Step(0);
    EXPECT_EQ(X(), 7);
    EXPECT_EQ(notes, "c");
}

TEST_F(TweenTest, ChangesEveryKindOfValue) {
    Picture& picture = object->Add<Picture>();
    UiRect& rectangle = object->Add<UiRect>();
    rectangle.Read(Json());
    Meter meter;
    float volume = 1;
    tweens.Fade(&picture, 0, 1).With(Ease::Linear);
    tweens.To(&meter, &Meter::Value, &Meter::SetValue, 9, 1).With(Ease::Linear);
    tweens.Between(&meter, 1.0f, 0, 1, [&](float value) { volume = value; }).With(Ease::Linear);
    tweens.MoveAnchored(object, {40, 20}, 1).With(Ease::Linear);
    tweens.Scale(object, 3, 1).With(Ease::Linear);
    tweens.Turn(object, -765, 1).With(Ease::Linear);
    Step(0.5);
    EXPECT_EQ(picture.GetTint(), Color(1, 1, 1, 0.5f));
    // Half of 9 is 4.5, and whole numbers are rounded rather than cut off.
    EXPECT_EQ(meter.Shown, 5);
    EXPECT_EQ(volume, 0.5f);
    EXPECT_EQ(rectangle.AnchoredPosition(), Vec2(20, 10));
    EXPECT_EQ(object->LocalScale(), Vec2(2, 2));
    // On its way the angle is not wrapped, or the object would not make its full turns. At the end
    // -765 is brought into one turn: plus three times 360 it is 315.
    EXPECT_EQ(object->LocalAngle(), -382.5f);
    Step(0.5);
    EXPECT_EQ(object->LocalAngle(), 315);
    // Given the object, the tween finds the tinted component on it by itself.
    tweens.Tint(object, {1, 0, 0, 1}, 0);
    Step(0);
    EXPECT_EQ(picture.GetTint(), Color(1, 0, 0, 1));
}

TEST_F(TweenTest, CallsTheRightListenersHoweverItEnds) {
    const auto start = [&] {
        object->SetLocalPosition({});
        notes.clear();
        Tween tween = tweens.MoveLocalX(object, 10, 1).With(Ease::Linear);
        tween.OnUpdate(Note('u')).OnStep(Note('s')).OnComplete(Note('c')).OnEnd(Note('e'));
        Step(0.5);
        return tween;
    };
    // Killing leaves the value where it is and calls only the end listener.
    start().Kill();
    Step(1);
    EXPECT_EQ(X(), 5);
    EXPECT_EQ(notes, "ue");

    // Completing goes to the final value and raises one more update before step, complete and end.
    // The silent way reaches the same value but calls only the end listener.
    start().Complete();
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(notes, "uusce");

    start().CompleteSilently();
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(notes, "ue");

    start();
    // When its object is destroyed the tween just stops, and not even the end listener is called.
    object->Destroy();
    Step(1);
    EXPECT_EQ(notes, "u");
}

TEST_F(TweenTest, CallbacksMayStartStopAndThrow) {
    Tween tween = tweens.MoveLocalX(object, 10, 1);
    // By the time this runs the tween counts as ended, so killing it does nothing and a new one
    // may start on the same object. The exception must stop neither the new tween nor the delay
    // due in the same frame.
    tween.OnComplete([&] {
        EXPECT_FALSE(tweens.IsTweening(object));
        EXPECT_FALSE(tween.IsRunning());
        tween.Kill();
        tweens.MoveLocalX(object, 20, 1).OnComplete(Note('2'));
        throw std::runtime_error("logged");
    });
    tweens.Delay(nullptr, 1, Note('d'));
    Step(1);
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(notes, "d");
    EXPECT_TRUE(tweens.IsTweening(object));
    Step(1);
    EXPECT_EQ(notes, "d2");

    // The frame is longer than the tween, so completion would be due at once; the kill from its
    // own update must still prevent it.
    tween = tweens.MoveLocalX(object, 0, 1).OnUpdate([&] { tween.Kill(); }).OnComplete(Note('!'));
    Step(2);
    EXPECT_EQ(notes, "d2");
    // Completing raises an update itself, so this callback can be entered again. The completion
    // must still be noted just once.
    tween = tweens.MoveLocalX(object, 0, 1).OnUpdate([&] { tween.Complete(); }).OnComplete(Note('3'));
    Step(0.5);
    EXPECT_EQ(X(), 0);
    EXPECT_EQ(notes, "d23");
    tweens.MoveLocalX(object, 5, 1).OnUpdate([&] { object->Destroy(); }).OnComplete(Note('!'));
    Step(2);
    EXPECT_EQ(notes, "d23");
}

TEST_F(TweenTest, AFailingSetterIsDropped) {
    int calls = 0;
    tweens.Between(nullptr, 0, 1, 5, [&](int) {
        ++calls;
        throw std::runtime_error("broken");
    });
    Step(1);
    Step(1);
    // After the first exception the tween is gone, so the second frame does not call the setter
    // again.
    EXPECT_EQ(calls, 1);
}

TEST_F(TweenTest, ListensToTheTimeScaleOrNotAndGoesOnWhileInactive) {
    object->SetActive(false);
    // With time standing still only unscaled tweens advance, so Y arrives while X stays at 0. The
    // paused delay is unscaled too, and just the pause holds it back.
    Engine::Frame().SetTimeScale(0);
    tweens.MoveLocalX(object, 10, 1);
    tweens.MoveLocalY(object, 10, 1).Unscaled();
    Tween paused = tweens.Delay(object, 1, Note('p')).Unscaled();
    paused.Pause();
    Step(1);
    EXPECT_EQ(object->LocalPosition(), Vec3(0, 10));
    EXPECT_EQ(notes, "");
    paused.Resume();
    Step(1);
    EXPECT_EQ(notes, "p");
}

TEST_F(TweenTest, ANewTweenIgnoresTheTimeBeforeIt) {
    // The tween starts inside the frame that lasts an hour. That hour must not count for it, or it
    // would be over at once.
    Engine::Frame().Post([&] { tweens.MoveLocalX(object, 10, 1).With(Ease::Linear); });
    Step(3600);
    EXPECT_EQ(X(), 0);
    Step(0.5);
    EXPECT_EQ(X(), 5);
}

TEST_F(TweenTest, RepeatsForwardsAndBackwards) {
    // Three is the number of runs in all, not of repeats after the first.
    tweens.Delay(nullptr, 1, Note('t')).Repeat(3).OnComplete(Note('!'));
    Tween swing = tweens.MoveLocalX(object, 10, 1).With(Ease::Linear).Repeat(-1, Loop::Yoyo);
    Step(1.25);
    // After 1.25 seconds the swing is a quarter into its way back; a second later it is a quarter
    // into its next way forward.
    EXPECT_NEAR(X(), 7.5, 0.01);
    Step(1);
    EXPECT_NEAR(X(), 2.5, 0.01);
    EXPECT_EQ(notes, "tt");
    // The long frame holds many periods, but the delay has only one run left. The endless swing
    // goes on until it is completed by hand.
    Step(100);
    EXPECT_EQ(notes, "ttt!");
    EXPECT_TRUE(swing.IsRunning());
    swing.Complete();
    EXPECT_FALSE(swing.IsRunning());
}

TEST_F(TweenTest, ShakesAndPunchesReturnToRest) {
    object->SetLocalPosition({5, 5, 1});
    tweens.Shake(object, 1, 6, 8, 0).Repeat(-1);
    tweens.PunchScale(object, {1, 1}, 0.5f, 0, 0);
    float farthest = 0;
    for (int i = 0; i < 20; ++i) {
        Step(0.0125);
        farthest = std::max(farthest, (object->LocalPosition().XY() - Vec2{5, 5}).Length());
    }
    // A quarter of a second has passed: the shake has reached its full 6, and the punch, halfway
    // through, has added its whole 1 to the scale.
    EXPECT_NEAR(farthest, 6, 0.2);
    EXPECT_NEAR(object->LocalScale().X, 2, 0.01);
    Step(0.2);
    // Both are still under way here. Unlike a plain move, they put the object back to where it
    // rested when they are killed.
    tweens.Kill(object);
    EXPECT_EQ(object->LocalPosition(), Vec3(5, 5, 1));
    EXPECT_EQ(object->LocalScale(), Vec2(1, 1));
}

TEST_F(TweenTest, FollowsPathsEvenly) {
    // The path is 10 + 30 long, so half the time covers 20: the first leg and 10 of the second.
    // Time is shared out by length, not by the number of points.
    tweens.MoveLocalAlong(object, {{10, 0}, {10, 30}}, 4, Tweens::Path::Linear).With(Ease::Linear);
    Step(2);
    EXPECT_NEAR(X(), 10, 0.01);
    EXPECT_NEAR(object->LocalPosition().Y, 10, 0.01);
    Step(2);

    // The curve runs through the points, and beside the straight line between them.
    tweens.MoveWorldAlong(object, {{20, 20}, {30, 30}}, 2).With(Ease::Linear);
    Step(1);
    EXPECT_NEAR(X(), 20, 0.5);
    EXPECT_NEAR(object->LocalPosition().Y, 20, 0.5);
    Step(0.5);
    // A straight line would be at 25 here, so a lower value shows that the path bends.
    EXPECT_LT(object->LocalPosition().Y, 24.5);
    Step(0.5);
    EXPECT_EQ(object->LocalPosition(), Vec3(30, 30));

    tweens.JumpLocal(object, {50, 30}, 8, 2, 1);
    Step(0.25);
    // Two jumps in one second: after a quarter the object is at the top of the first, 8 up, and at
    // half time it has landed midway.
    EXPECT_EQ(object->LocalPosition(), Vec3(35, 38));
    Step(0.25);
    EXPECT_EQ(object->LocalPosition(), Vec3(40, 30));
}

TEST_F(TweenTest, ASequenceKeepsItsOrderAlsoInOneLongFrame) {
    // Short frames meet the events one at a time, while the long one passes all of them at once
    // and must still call them in order of time.
    for (const double frame : {0.05, 10.0}) {
        notes.clear();
        object->SetLocalPosition({});
        // The letters fall due at 0.5, 1, 1, 1.25, 2, 2.2 and 2.5 seconds. The two at 1 keep the
        // order in which they were added. Join starts along with the part appended just before it,
        // at 1.5.
        tweens.Sequence(object)
            .Append(tweens.MoveLocalX(object, 10, 1).OnComplete(Note('1')))
            .Call(Note('2'))
            .Interval(0.5f)
            .Append(tweens.MoveLocalX(object, 20, 1).OnComplete(Note('6')))
            .Join(tweens.MoveLocalY(object, 5, 0.5f).OnComplete(Note('4')))
            .Insert(0.5f, tweens.Delay(nullptr, 0, Note('0')))
            .Insert(2.2f, tweens.Delay(nullptr, 0, Note('5')))
            .Insert(1.25f, tweens.Delay(nullptr, 0, Note('3')))
            .OnComplete(Note('!'));
        for (double time = 0; time < 3; time += frame)
            Step(frame);
        EXPECT_EQ(notes, "0123456!") << frame;
        EXPECT_EQ(object->LocalPosition(), Vec3(20, 5));
    }
}

TEST_F(TweenTest, ASequenceStartsOverOrRunsBack) {
    Picture& picture = object->Add<Picture>();
    TweenSequence sequence = tweens.Sequence(object);
    sequence.Append(tweens.MoveLocalX(object, 10, 1).With(Ease::Linear))
        .Call(Note('m'))
        .Append(tweens.Fade(&picture, 0, 1).With(Ease::Linear))
        .Repeat(-1);
    Step(1.5);
    EXPECT_EQ(picture.GetTint().A, 0.5f);
    Step(1);
    // The second run is half a second old. Starting over must also restore what later parts had
    // changed, so the picture is opaque again before its fade begins.
    EXPECT_NEAR(X(), 5, 0.01);
    EXPECT_EQ(picture.GetTint().A, 1);
    Step(1);
    EXPECT_EQ(notes, "mm");
    sequence.Kill();
    // Killing the sequence ends its parts too, including the fade on another target.
    EXPECT_FALSE(tweens.IsTweening(&picture));

    object->SetLocalPosition({});
    picture.SetTint({});
    tweens.Sequence(object)
        .Append(tweens.MoveLocalX(object, 10, 1).With(Ease::Linear))
        .Append(tweens.Fade(&picture, 0, 1).With(Ease::Linear))
        .Repeat(2, Loop::Yoyo)
        .OnComplete(Note('!'));
    // The way back starts at 2 seconds and takes the parts in reverse: at 2.5 the fade is half
    // undone, at 3.5 the move is, and at 4 all is as it was.
    Step(2.5);
    EXPECT_NEAR(picture.GetTint().A, 0.5f, 0.01f);
    Step(1);
    EXPECT_NEAR(X(), 5, 0.01);
    EXPECT_EQ(picture.GetTint().A, 1);
    Step(1);
    EXPECT_EQ(X(), 0);
    EXPECT_EQ(notes, "mm!");
}

TEST_F(TweenTest, CompletingASequenceRunsWhatWasStillToCome) {
    const auto start = [&] {
        notes.clear();
        // The sequence belongs to no object, so destroying the moved one ends only that part.
        TweenSequence sequence = tweens.Sequence(nullptr);
        sequence.Append(tweens.MoveLocalX(object, 10, 1).OnComplete(Note('a'))).Call(Note('b'));
        sequence.OnComplete(Note('c'));
        Step(0.5);
        return sequence;
    };
    start().CompleteSilently();
    EXPECT_EQ(notes, "");
    EXPECT_EQ(X(), 10);
    // What was still ahead is run in its order, then the sequence's own listener. The silent way
    // sets the value alone.
    start().Complete();
    EXPECT_EQ(notes, "abc");
    // A part whose object is gone is passed over; the rest goes on.
    start();
    object->Destroy();
    Step(1);
    EXPECT_EQ(notes, "bc");
}

}  // namespace
}  // namespace engine
