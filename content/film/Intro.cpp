#include "content/film/Intro.h"

#include <string>

#include "engine/Engine.h"
#include "engine/base/Random.h"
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

constexpr Vec2 Everything{3000, 1800};

void Storm(Stage& stage) {
    Tweens& tweens = Engine::Tweens();
    SceneObject& scene = stage.Scene(-0.5f, Morning + 0.8f);
    const auto night = [](SceneObject& object, Color color) -> SceneObject& {
        Tint(object, color);
        return object;
    };
    night(stage.Put(scene, "UI/LaunchSky", {}, Everything), {0.2f, 0.24f, 0.42f});
    engine::Random random(7);
    for (int i = 0; i < 16; ++i) {
        const float x = float(i % 8) * 480 - 2000 + (i < 8 ? 0 : 200);
        const float y = (i < 8 ? 390.f : 620.f) + float(random.Int(-60, 60));
        SceneObject& cloud =
            night(stage.Put(scene, "UI/LaunchCloud_" + std::to_string(i % 3 + 1), {x, y}, 1.9f),
                  i < 8 ? Color{0.24f, 0.27f, 0.42f} : Color{0.33f, 0.36f, 0.5f});
        tweens.MoveAnchoredX(&cloud, x + 500 + float(i % 3) * 160, 7).With(Ease::Linear);
    }

    const auto waves = [&](float y, Color color, float by, float seconds) {
        Sway(night(stage.Put(scene, "UI/LaunchSea", {0, y}, {3600, 900}), color), {by, 14}, 0.6f, seconds);
    };
    waves(-330, {0.3f, 0.44f, 0.6f}, 50, 1.3f);
    // Seen from above, as the sea is.
    SceneObject& island =
        night(stage.Put(scene, "UI/LaunchIsland", {760, -30}, 0.36f), {0.24f, 0.32f, 0.48f});
    SceneObject& boat = stage.Put(scene, "UI/LaunchBoat", {-480, -60}, 2.1f);
    night(boat, {0.66f, 0.68f, 0.82f});
    Sway(boat, {90, 60}, 19, 0.95f);
    for (int row = 0; row < 3; ++row) {
        const float near = 1 + 0.25f * float(row), width = 1366 * near, shade = 0.5f - 0.1f * float(row);
        SceneObject& breakers = scene.AddChild("breakers");
        for (int i = -1; i <= 1; ++i)
            night(stage.Put(breakers, "UI/LaunchWaves", {float(i) * width, -330 - float(row) * 170},
                            Vec2{width + 1, 420 * near}),
                  {shade, shade + 0.04f, shade + 0.12f});
        Sway(breakers, {row % 2 ? -130.f : 100.f, 30}, 0, 1.2f + 0.2f * float(row));
    }

    for (int i = 0; i < 110; ++i) {
        const float x = float(random.Int(-1500, 1900)), length = float(random.Int(60, 170));
        SceneObject& drop = stage.Area(scene, {0.8f, 0.88f, 1, 0.3f}, {x, 900}, {4, length});
        drop.SetLocalAngle(-14);
        tweens.MoveAnchored(&drop, {x - 450, -900}, 0.5f)
            .With(Ease::Linear)
            .After(float(i) / 110 * 0.5f)
            .Repeat(-1);
    }

    // Lightning shows the island for a moment.
    SceneObject& flash = stage.Area(scene, {0.86f, 0.9f, 1, 0}, {}, Everything);
    for (const float at : {0.4f, 0.62f, 4.9f, 5.15f}) {
        tweens.Fade(&flash, 0.75f, 0.05f).After(at);
        tweens.Fade(&flash, 0, 0.3f).After(at + 0.06f);
        tweens.Tint(&island, {0.8f, 0.85f, 1}, 0.05f).After(at);
        tweens.Tint(&island, {0.24f, 0.32f, 0.48f}, 0.5f).After(at + 0.1f);
    }
}

// The island as the player will find it. Its places are counted in pixels of a plan that is 1400 wide.
Vec2 Plan(float x, float y) {
    return Vec2{x - 700, 350 - y} * (5920.f / 1400);
}

void Rebuild(Stage& stage) {
    Tweens& tweens = Engine::Tweens();
    SceneObject& scene = stage.Scene(Morning, Home + 0.8f);
    SceneObject& island = scene.AddChild("island");
    island.SetLocalScale({0.62f, 0.62f});
    island.Rectangle()->SetAnchoredPosition({0, -60});
    tweens.Scale(&island, 0.84f, Home + 1 - Morning).After(Morning).With(Ease::InOutSine);

    for (int i = 0; i < 4; ++i)
        stage.Put(island, "World/Location_01_Ground_" + std::to_string(i + 1), {}, 2);

    const auto puff = [&](Vec2 at, float when) {
        for (int i = 0; i < 7; ++i) {
            SceneObject& smoke = stage.Put(island, "World/Smoke", at + Vec2{float(i) * 56 - 168, 60}, 1.6f);
            Tint(smoke, {1, 1, 1, 0});
            tweens.Fade(&smoke, 0.95f, 0.08f).After(when - 0.1f);
            tweens.Fade(&smoke, 0, 0.6f).After(when + 0.1f);
            tweens.MoveAnchored(&smoke, at + Vec2{float(i) * 110 - 330, 130 + float(i % 3) * 70}, 0.8f)
                .After(when - 0.1f);
        }
    };
    // A ruin becomes a scaffold, and that a house.
    const auto house = [&](const std::string& name, Vec2 at, float when) {
        const std::string picture = "World/" + name + "_State_";
        SceneObject& ruin = stage.Put(island, picture + "0", at, 1.75f);
        SceneObject& scaffold = stage.Put(island, picture + "1", at, 1.75f);
        SceneObject& built = stage.Put(island, picture + "2", at, 1.75f);
        Vanish(ruin, when, 0.1f);
        Appear(scaffold, when, 0.05f);
        Vanish(scaffold, when + 1.1f, 0.1f);
        Appear(built, when + 1.1f, 0.05f);
        tweens.PunchScale(&scaffold, {0.12f, 0.16f}, 0.5f, 6).After(when);
        tweens.PunchScale(&built, {0.14f, 0.2f}, 0.6f, 6).After(when + 1.1f);
        puff(at, when);
        puff(at, when + 1.1f);
    };
    const auto debris = [&](const std::string& name, Vec2 at, float when) {
        SceneObject& object = stage.Put(island, "World/Debris_" + name + "_State_0", at, 1.5f);
        tweens.Scale(&object, 0, 0.3f).After(when).With(Ease::InBack);
    };
    const auto plant = [&](const std::string& name, Vec2 at, float when) {
        PopUp(stage.Put(island, "World/" + name, at, 1.6f), when);
    };

    // From the back to the front. Decor_11 to 14 are cottages, 17 is the lighthouse, 5 a well, 4 a parasol.
    plant("Palm_1", Plan(800, 130), Help + 7.2f);
    plant("Tree_2", Plan(690, 170), Help + 4.6f);
    debris("Kelp_M_1", Plan(860, 205), Help + 2.2f);
    plant("TreeBlossom", Plan(860, 215), Help + 4.9f);
    plant("Tree_1", Plan(470, 245), Help + 5.2f);
    plant("Palm_2", Plan(1080, 230), Help + 7.4f);
    house("Decor_12", Plan(555, 325), Help + 2.2f);
    house("Decor_14", Plan(932, 259), Help + 3.2f);
    debris("Stone_M_1", Plan(660, 300), Help + 1.6f);
    debris("Coral_M_1", Plan(950, 300), Help + 2.6f);
    house("Decor_13", Plan(1000, 462), Help + 4.8f);
    plant("Tree_3", Plan(440, 275), Help + 5.4f);
    debris("Kelp_M_1", Plan(430, 300), Help + 1.8f);
    house("Decor_17", Plan(462, 378), Help + 5.6f);
    debris("Stone_M_1", Plan(860, 395), Help + 2);
    house("Decor_11", Plan(645, 425), Help + 4);
    plant("Roses", Plan(600, 462), Help + 6.2f);
    plant("Tulips", Plan(700, 425), Help + 6.4f);
    plant("Decor_5_State_0", Plan(860, 420), Help + 6);
    plant("TreeBlossom", Plan(400, 452), Help + 5.8f);
    debris("Stone_M_1", Plan(545, 500), Help + 2.4f);
    plant("Palm_2", Plan(560, 545), Help + 6.8f);
    plant("Decor_4_State_0", Plan(700, 560), Help + 7);

    // The light of the first morning; later the sun is up.
    SceneObject& dawn = stage.Area(scene, {0.2f, 0.22f, 0.5f, 0.42f}, {}, Everything);
    tweens.Tint(&dawn, {1, 0.72f, 0.4f, 0.16f}, 3.5f).After(Morning + 0.8f);
    tweens.Fade(&dawn, 0, 2).After(Help + 1.5f);
    for (int i = 0; i < 6; ++i) {
        const Vec2 at{float(i % 3) * 1000 - 1000, i < 3 ? 420.f : -380.f};
        SceneObject& mist = stage.Put(scene, "World/Fog_3x3_" + std::to_string(i % 2 + 1), at, 2.3f);
        Tint(mist, {1, 1, 1, 0.55f});
        tweens.MoveAnchoredX(&mist, at.X + (at.X < 0 ? -900.f : 900.f), 5).After(Morning + 0.6f);
        Vanish(mist, Morning + 1.5f, 3);
    }

    // The friends who come to help. They are in sight also where a long screen leaves out the edges.
    const char* friends[] = {"Tidewick", "Marlen", "Borlo", "Rilla", "Zeppo"};
    for (int i = 0; i < 5; ++i) {
        const Vec2 at{float(i - 2) * 350, 350};
        SceneObject& face =
            stage.Put(scene, std::string("UIIcon/QV_UI_Icon_Character_") + friends[i], at, 1.5f);
        const float when = Help + float(i) * 0.22f;
        PopUp(face, when);
        tweens.PunchLocal(&face, {0, 46}, 0.7f, 3).After(when + 0.9f);
        tweens.Scale(&face, 0, 0.35f).After(Help + 2.9f + float(i) * 0.08f).With(Ease::InBack);
    }
}

// Ends as the launch screen looks, which lies behind the film.
void Welcome(Stage& stage) {
    Tweens& tweens = Engine::Tweens();
    SceneObject& scene = stage.Scene(Home, IntroLength + 1);
    stage.Put(scene, "UI/LaunchSky", {}, Vec2{2732, 1537});
    SceneObject& sun = stage.Put(scene, "UI/LaunchSun", {946, 100}, Vec2{700, 700});
    tweens.MoveAnchoredY(&sun, 518, 3).After(Home).With(Ease::OutSine);
    SceneObject& left = stage.Put(scene, "UI/LaunchCloud_1", {-1146, 518}, Vec2{580, 230});
    SceneObject& right = stage.Put(scene, "UI/LaunchCloud_2", {906, 378}, Vec2{520, 210});
    tweens.MoveAnchoredX(&left, -946, IntroLength - Home).After(Home).With(Ease::OutSine);
    tweens.MoveAnchoredX(&right, 606, IntroLength - Home).After(Home).With(Ease::OutSine);
    SceneObject& rays = stage.Put(scene, "UI/Rays", {0, 438}, 3);
    Tint(rays, {1, 1, 1, 0});
    tweens.Fade(&rays, 0.8f, 0.6f).After(Home + 2.1f);
    tweens.Turn(&rays, 60, 7).After(Home).With(Ease::Linear);
    Vanish(rays, IntroLength - 1.6f, 1.2f);
    stage.Put(scene, "UI/LaunchSea", {0, -263}, Vec2{2732, 1010});
    stage.Put(scene, "UI/LaunchIsland", {0, -148}, Vec2{2360, 1330});

    SceneObject& boat = stage.Put(scene, "UI/LaunchBoat", {1700, -240}, Vec2{260, 300});
    tweens.MoveAnchored(&boat, {1010, -180}, 4.6f).After(Home + 0.6f).With(Ease::OutSine);
    boat.SetLocalAngle(-3);
    tweens.Turn(&boat, 3, 1).With(Ease::InOutSine).Repeat(-1, Loop::Yoyo);

    for (const float side : {-1.f, 1.f}) {
        SceneObject& plants = stage.Put(scene, side < 0 ? "UI/LaunchPlantsLeft" : "UI/LaunchPlantsRight",
                                        {side * 1500, -900}, Vec2{820, 720});
        // No further, for there they end.
        tweens.MoveAnchored(&plants, {side * 956, -408}, 1.2f).After(Home + 0.8f).With(Ease::OutCubic);
    }

    PopUp(stage.Put(scene, "UI/LaunchLogo", {0, 366}, Vec2{1060, 485}), Home + 2);
}

}  // namespace

void PlayIntro(Stage& stage) {
    Storm(stage);
    Rebuild(stage);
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
