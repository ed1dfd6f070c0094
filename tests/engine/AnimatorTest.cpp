/*
 * Plays clips read from a JSON template on a stepped clock and checks the resulting pose and
 * events. The fixture builds an engine without a window, instantiates the template and connects a
 * listener to both signals of the animator. Time moves only through Step, which advances the clock
 * and then runs one engine step, so the expected values can be worked out from the keys. Events
 * and ended clips are written to one string, which checks their order too.
 */
#include "engine/animation/Animator.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"

namespace engine {
namespace {

// A key is a time, a value and an optional curve. A value also holds before its first key: the
// only angle key is at 1, yet the angle is already 90 at 0.75.
constexpr std::string_view Window = R"({
    "name": "window",
    "Animator": {"clips": {
        "Appear": {
            "nodes": {
                "": {"scale": [[0, 0.5], [1, 1, "Linear"]]},
                "icon": {"alpha": [[0.5, 0], [1, 1, "Linear"]], "active": [[0, false], [0.5, true]],
                         "position": [[0, [0, -10]], [1, [0, 10], "Linear"]], "angle": [[1, 90]]}
            },
            "events": [[0.25, "early"], [1, "landed"]]
        },
        "Idle": {"loop": true, "nodes": {"icon": {"angle": [[0, 0], [1, 100, "Linear"]]}}, "events": [[0, "round"]]},
        "Wrong": {"nodes": {"icon": {"colour": [[0, 0]]}}}
    }},
    "children": [{"name": "box", "children": [{"name": "icon", "SpriteView": {}}]}]
})";

struct Listener : Tracked {
    void Event(const std::string& name) { Heard += name + " "; }
    void Ended(const std::string& name) { Heard += name + "! "; }
    std::string Heard;
};

class AnimatorTest : public testing::Test {
protected:
    void SetUp() override {
        animator->EVENT.Add(on<&Listener::Event>(&listener));
        animator->ENDED.Add(on<&Listener::Ended>(&listener));
    }
    void Step(double seconds) {
        clock->Advance(Duration::Seconds(seconds));
        engine.Step();
    }

    // The engine owns the clock; this pointer only serves to advance it. The order of the members
    // matters: the template needs the engine, and icon and animator are looked up in window.
    SteppedClock* clock = new SteppedClock;
    Engine engine{{.Window = false}, std::unique_ptr<Clock>(clock)};
    SceneObject& window = Template::Read(Window, "window")->Instantiate();
    SceneObject& icon = *window.FindBelow("icon");
    Ref<Animator> animator = window.Get<Animator>();
    Listener listener;
};

TEST_F(AnimatorTest, FollowsTheKeysOfItsClip) {
    EXPECT_TRUE(animator->Play("Appear"));
    EXPECT_EQ(window.LocalScale(), Vec2(0.5f, 0.5f));
    EXPECT_FALSE(icon.IsActive());
    Step(0.75);
    // 0.5 + 0.75 * 0.5 = 0.875. Alpha has its first key at 0.5, so at 0.75 it is only half way.
    EXPECT_EQ(window.LocalScale(), Vec2(0.875f, 0.875f));
    EXPECT_TRUE(icon.IsActive());
    EXPECT_EQ(icon.Get<SpriteView>()->GetTint().A, 0.5f);
    EXPECT_EQ(icon.LocalPosition(), Vec3(0, 5));
    EXPECT_EQ(icon.LocalAngle(), 90);
    EXPECT_TRUE(animator->IsPlaying("Appear"));
    Step(0.5);
    EXPECT_EQ(window.LocalScale(), Vec2(1, 1));
    EXPECT_FALSE(animator->IsPlaying());
    EXPECT_EQ(listener.Heard, "early landed Appear! ");
}

TEST_F(AnimatorTest, ALoopEndsOnlyForTheNextClip) {
    animator->Play("Idle");
    Step(2.5);
    EXPECT_EQ(icon.LocalAngle(), 50);
    animator->PlayNext("Appear");
    animator->PlayNext("Idle");
    EXPECT_TRUE(animator->IsPlaying("Idle"));
    // Passes the end of the third round at 3.0, where the waiting clip takes over.
    Step(0.6);
    EXPECT_TRUE(animator->IsPlaying("Appear"));
    listener.Heard.clear();
    Step(1);
    EXPECT_TRUE(animator->IsPlaying("Idle"));
    Step(0.5);
    Step(0.75);
    // 0.5 + 0.75 = 1.25 seconds, a quarter into the second round. A clip starts at its beginning:
    // had the 0.1 seconds left over from Idle been passed on, the angle would be 35.
    EXPECT_EQ(icon.LocalAngle(), 25);
    EXPECT_EQ(listener.Heard, "early landed Appear! round round ");
}

TEST_F(AnimatorTest, PlaysNoMissingClipAndNothingWhileInactive) {
    EXPECT_FALSE(animator->HasClip("Wrong"));
    EXPECT_FALSE(animator->Play("Missing"));
    EXPECT_FALSE(animator->IsPlaying());
    EXPECT_EQ(animator->Length("Missing"), 0);
    EXPECT_EQ(animator->Length(), 1);

    animator->Play("Appear");
    Step(0.5);
    window.SetActive(false);
    EXPECT_FALSE(animator->IsPlaying());
    EXPECT_FALSE(animator->Play("Appear"));
    Step(0.5);
    // The pose stays as it was at 0.5 seconds, since time does not count while the object is
    // inactive.
    EXPECT_EQ(window.LocalScale(), Vec2(0.75f, 0.75f));
    animator->Rewind();
    EXPECT_EQ(window.LocalScale(), Vec2(0.5f, 0.5f));
    EXPECT_FALSE(animator->IsPlaying());
}

TEST_F(AnimatorTest, ExchangesPictures) {
    const auto first = std::make_shared<Sprite>();
    const auto second = std::make_shared<Sprite>();
    AnimationClip clip;
    clip.Length = 1;
    clip.Tracks.push_back(
        {"icon", AnimationClip::Property::Sprite, {{.Picture = first}, {0.5f, {}, {}, second}}});
    animator->SetClip("Blink", std::make_shared<AnimationClip>(clip));
    animator->Play("Blink");
    Step(0.4);
    // Pictures are not blended; the first one stays until the key at 0.5.
    EXPECT_EQ(icon.Get<SpriteView>()->GetSprite(), first);
    Step(0.2);
    EXPECT_EQ(icon.Get<SpriteView>()->GetSprite(), second);
}

TEST_F(AnimatorTest, ClipsCanBeReplaced) {
    animator->SetClip("Appear", animator->GetClip("Idle"));
    animator->Speed = 2;
    animator->Play("Appear");
    Step(0.25);
    // 0.25 seconds at double speed are 0.5 seconds of the clip.
    EXPECT_EQ(icon.LocalAngle(), 50);
    animator->SetClip("Appear", nullptr);
    EXPECT_FALSE(animator->HasClip("Appear"));
    // Removing a clip does not stop it while it plays.
    EXPECT_TRUE(animator->IsPlaying());
}

}  // namespace
}  // namespace engine
