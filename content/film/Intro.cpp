#include "content/film/Intro.h"

#include <cmath>
#include <string>

#include "content/film/Rebuild.h"
#include "content/film/Storm.h"
#include "engine/Engine.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"

namespace film {
namespace {

using engine::Ease;
using engine::Engine;
using engine::Loop;
using engine::Tweens;

// When the scenes change.
constexpr float Morning = 6.2f, Help = 10, Home = 19.4f;
constexpr float CloudsPass = Home + 0.3f;

// Clouds close before the picture and open again; half-way there is nothing else to be seen.
void PassClouds(Stage& stage, SceneObject& scene) {
    constexpr float Takes = 1.1f;
    for (int i = 0; i < 18; ++i) {
        const int row = i / 3;
        const Vec2 place{float(i % 3 - 1) * 1000 + float(i * 7 % 5 - 2) * 130,
                         800 - float(row) * 310 + float(i * 5 % 7) * 22};
        const float away = (place.X < 0 ? -1.f : 1.f) * (3100 - 260 * float(row % 3));
        const Vec2 size = Vec2{2100, 900} * (0.85f + 0.1f * float(i * 3 % 5));
        SceneObject& cloud = stage.Put(scene, "UI/LaunchCloud_" + std::to_string(i % 3 + 1), {}, size);
        Tint(cloud, {0.86f, 0.93f, 1});  // darker than their pictures, so that nothing flashes
        Follow(cloud, CloudsPass - Takes, CloudsPass + Takes, [=, &cloud](float time) {
            const float open = std::pow(Smooth(0, Takes, std::abs(time - CloudsPass)), 0.65f);
            cloud.Rectangle()->SetAnchoredPosition(place + Vec2{away * open, 0});
        });
    }
}

// The last scene ends like the launch screen behind the film: everything comes to rest where it is there.
void Welcome(Stage& stage) {
    Tweens& tweens = Engine::Tweens();
    SceneObject& scene = stage.Scene(CloudsPass, IntroLength + 1, 0.1f);
    constexpr float Rest = IntroLength - 1;
    constexpr float Top = 2732.f * 9 / 16 / 2;
    stage.Put(scene, "UI/LaunchSky", {}, Vec2{2732, 2 * Top});
    SceneObject& sun = stage.Put(scene, "UI/LaunchSun", {946, 100}, Vec2{700, 700});
    tweens.MoveAnchoredY(&sun, Top - 250, 3).After(Home).With(Ease::OutSine);
    SceneObject& left = stage.Put(scene, "UI/LaunchCloud_1", {-1186, Top - 250}, Vec2{580, 230});
    SceneObject& right = stage.Put(scene, "UI/LaunchCloud_2", {946, Top - 390}, Vec2{520, 210});
    tweens.MoveAnchoredX(&left, -946, Rest - Home).After(Home).With(Ease::OutSine);
    tweens.MoveAnchoredX(&right, 606, Rest - Home).After(Home).With(Ease::OutSine);
    SceneObject& rays = stage.Put(scene, "UI/Rays", {0, Top - 330}, 3);
    Tint(rays, {1, 1, 1, 0});
    tweens.Fade(&rays, 0.8f, 0.6f).After(Home + 2.1f);
    tweens.Turn(&rays, 60, 7).After(Home).With(Ease::Linear);
    Vanish(rays, Rest - 1.6f, 1.6f);
    stage.Put(scene, "UI/LaunchSea", {0, 505 - Top}, Vec2{2732, 1010});
    stage.Put(scene, "UI/LaunchIsland", {0, 620 - Top}, Vec2{2360, 1330});

    // The boat comes home from far out.
    SceneObject& boat = stage.Put(scene, "UI/LaunchBoat", {890, 190}, Vec2{260, 300});
    boat.SetLocalScale({0.3f, 0.3f});
    tweens.Scale(&boat, 1, Rest - Home).After(Home).With(Ease::InOutSine);
    tweens.MoveAnchored(&boat, {1020, 592 - Top}, Rest - Home).After(Home).With(Ease::InOutSine);
    boat.SetLocalAngle(-2);
    tweens.Turn(&boat, 2.5f, 3).With(Ease::InOutSine).Repeat(-1, Loop::Yoyo);

    for (const float side : {-1.f, 1.f}) {
        SceneObject& plants = stage.Put(scene, side < 0 ? "UI/LaunchPlantsLeft" : "UI/LaunchPlantsRight",
                                        {side * 1500, -900}, Vec2{820, 720});
        // No further in, or the outer edges of the pictures would be seen.
        tweens.MoveAnchored(&plants, {side * 956, 360 - Top}, 1.2f).After(Home + 0.8f).With(Ease::OutCubic);
    }

    // A long screen cuts off the film's upper edge, so the logo stands lower than on the launch screen. There
    // it rises from here to its place.
    SceneObject& logo = stage.Put(scene, "UI/LaunchLogo", {0, 366}, Vec2{1180, 540});
    logo.SetLocalScale({0.9f, 0.9f});
    PopUp(logo, Home + 2);
    PassClouds(stage, scene);
}

}  // namespace

void PlayIntro(Stage& stage) {
    PlayStorm(stage, Morning + 0.8f);
    PassClouds(stage, PlayRebuild(stage, Morning, Help, Home + 0.8f));
    Welcome(stage);
}

std::span<const Cue> IntroSound() {
    static constexpr Cue cues[] = {
        {"Sound/QV_Sound_CS_Intro_Scene", 0.1f, 16},
        {"Sound/QV_Music_Location_01_1", 10.5f, IntroLength, 0.8f, 1.5f},
        {"Sound/QV_Sound_UI_Sfx_Building_Worker_1", Help + 2.3f, Help + 4, 0.5f},
        {"Sound/QV_Sound_UI_Sfx_Building_Worker_3", Help + 4.1f, Help + 6, 0.5f},
        {"Sound/QV_Sound_UI_Sfx_Building_Worker_5", Help + 5.7f, Help + 8, 0.5f},
        {"Sound/QV_Sound_Jingle_Map_Opened", Home + 1.9f, IntroLength, 0.7f},
    };
    return cues;
}

}  // namespace film
