#include "content/film/Storm.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <memory>
#include <vector>

#include "content/builder/Palette.h"
#include "content/film/Clouds.h"
#include "content/film/Sea.h"
#include "engine/Engine.h"
#include "engine/base/Random.h"
#include "engine/render/Sprite.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"

namespace film {
namespace {

using art::Mix;
using art::Rgb;
using engine::Ease;
using engine::Engine;
using engine::Image;

constexpr float UnitsPerPixel = 2732.f / Eye::Width;

Vec2 OnStage(Vec2 pixel) {
    return Vec2{pixel.X - Eye::Width / 2.f, Eye::Height / 2.f - pixel.Y} * UnitsPerPixel;
}

// Lightning comes with the thunder of QV_Sound_CS_Intro_Scene. Never twice within a second, and never all
// over the picture: some people can't bear that.
struct Stroke {
    float When;
    Vec2 At;
};
constexpr Stroke Strokes[] = {{0.1f, {330, 170}}, {5.1f, {1040, 190}}};

// The lamp goes out before the storm is at its worst: in the story, that is why the storm came.
constexpr float LampDies = 2.2f;

// Where everything is at one moment, and how it is lit.
struct Moment {
    film::Eye Eye;
    film::Night Night;
    Vec3 Boat;
    float Heel;       // of the boat, in degrees
    float Lamp;       // how brightly the lighthouse still burns
    float LampAngle;  // 90 degrees: it shines at us
    float Dazzle;     // how much of it then meets us, and the boat

    explicit Moment(float time) {
        const float t = Smooth(-1, 8, time);
        Eye.At = Lerp(Vec3{-0.6f, 3.7f, -2}, Vec3{0.9f, 3.2f, 0.2f}, t);

        constexpr float Half = 1.6f;  // of the boat's length
        const float x = engine::Lerp(-3.4f, -0.6f, t), z = 13;
        const float stern = SeaHeight(x - Half, z, time), bow = SeaHeight(x + Half, z, time);
        Boat = {x, (stern + SeaHeight(x, z, time) + bow) / 3, z};
        // A wave between us and the boat lifts the boat as well, or would hide it.
        const float far = z - Eye.At.Z;
        for (float before = 0.5f; before < 5; before += 0.5f) {
            const float covered =
                Eye.At.Y - (Eye.At.Y - SeaHeight(x, z - before, time)) * far / (far - before);
            Boat.Y = std::max(Boat.Y, covered);
        }
        Heel = std::atan2(bow - stern, 2 * Half) * 46;  // it doesn't follow every wave
        Night.Boat = {x, z};

        for (const Stroke& stroke : Strokes) {
            const float since = time - stroke.When;
            if (since < 0) break;
            Night.Flash = Smooth(0, 0.08f, since) * std::exp(-since * 2.6f);
            Night.FlashAt = stroke.At;
        }

        Lamp = time > LampDies ? 0
                               : 1 - 0.7f * Smooth(LampDies - 0.7f, LampDies - 0.45f, time) +
                                     0.4f * Smooth(LampDies - 0.4f, LampDies - 0.2f, time);
        LampAngle = 90 + 110 * (time - 1.3f);
        Dazzle = std::pow(std::max(0.f, std::sin(LampAngle * 3.14159f / 180)), 10.f);
    }
};

// Clouds and sea, painted anew for each picture of the film, in layers with the other things between them.
class Painting {
public:
    enum Layer { Sky, Water, BeforeBoat };

    void Show(float time) { _time = time; }

    void Put(SceneObject& scene, Layer layer) {
        SceneObject& object = scene.AddChild("painting");
        Screen& screen = object.Add<Screen>();
        screen.SetSprite(std::make_shared<engine::Sprite>(_pictures[layer].Texture));
        if (layer == Sky) screen.Paint = [this] { Paint(); };  // paints all layers, as it is drawn first
        object.Rectangle()->SetSize(Vec2{Eye::Width, Eye::Height} * UnitsPerPixel);
    }

private:
    struct Screen : Image {
        std::function<void()> Paint;

        void Draw(engine::Painter& painter) override {
            if (Paint) Paint();
            Image::Draw(painter);
        }
    };

    void Paint() {
        if (_painted == _time) return;
        _painted = _time;
        const Moment now(_time);
        PaintClouds(now.Night, _time, _pictures[Sky].Pixels);
        PaintSea(now.Eye, now.Night, _time, _pictures[Water].Pixels, _pictures[BeforeBoat].Pixels);
        for (const Picture& picture : _pictures)
            picture.Texture->SetPixels(0, 0, Eye::Width, Eye::Height, picture.Pixels);
    }

    struct Picture {
        std::shared_ptr<engine::Texture> Texture = std::make_shared<engine::Texture>(Eye::Width, Eye::Height);
        std::vector<uint32_t> Pixels = std::vector<uint32_t>(size_t(Eye::Width) * Eye::Height);
    };

    float _time = 0, _painted = -1;
    std::array<Picture, 3> _pictures;
};

// The nearer the drops, the larger and quicker they are.
void Rain(Stage& stage, SceneObject& scene) {
    SceneObject& rain = scene.AddChild("rain");
    rain.Add<engine::CanvasGroup>().SetAlpha(0.2f);
    Engine::Tweens().Fade(&rain, 1, 2).After(LampDies - 0.6f);
    engine::Random random(7);
    constexpr int Drops = 260;
    for (int i = 0; i < Drops; ++i) {
        const float near = float(i) / Drops, size = 0.5f + 1.3f * near * near, seconds = 0.85f - 0.4f * near;
        const float x = float(random.Int(-1500, 1900));
        SceneObject& drop = stage.Put(rain, "Film/Drop", {x, 950}, Vec2{7, 150} * size);
        Tint(drop, Rgb(0xc4d6ff, 0.16f + 0.16f * near));
        drop.SetLocalAngle(-14);
        Engine::Tweens()
            .MoveAnchored(&drop, {x - 475, -950}, seconds)
            .With(Ease::Linear)
            .After(float(random.Int(0, 1000)) / 1000 * seconds)
            .Repeat(-1);
    }
}

// Whenever the bow has dipped in and comes up again, it throws water about.
void Spray(Stage& stage, SceneObject& boat, float end) {
    engine::Random random(3);
    constexpr float Step = 0.04f;
    for (float time = 2 * Step; time < end; time += Step) {
        const float heel = Moment(time).Heel;
        if (heel > Moment(time - Step).Heel || heel > Moment(time + Step).Heel) continue;
        for (int i = 0; i < 60; ++i) {
            const auto chance = [&random](float low, float high) {
                return engine::Lerp(low, high, float(random.Int(0, 1000)) / 1000);
            };
            // A few soft clouds of it, and many drops.
            const bool isDrop = i >= 8;
            const float when = time + chance(0, 0.3f), seconds = chance(0.45f, 0.9f);
            SceneObject& drop = stage.Put(boat, "Film/Glow", {chance(150, 236), chance(-34, 0)},
                                          isDrop ? chance(0.012f, 0.05f) : chance(0.15f, 0.3f));
            Tint(drop, Rgb(0xdcebff, 0));
            Engine::Tweens().Fade(&drop, isDrop ? 0.9f : 0.4f, 0.06f).After(when);
            Engine::Tweens().Fade(&drop, 0, 0.35f).After(when + seconds - 0.35f);
            Engine::Tweens()
                .JumpLocal(&drop, {chance(130, 400), -50}, isDrop ? chance(40, 200) : chance(20, 70), 1,
                           seconds)
                .After(when)
                .With(Ease::Linear);
        }
    }
}

class Storm {
public:
    Storm(Stage& stage, SceneObject& scene, float end) {
        const auto light = [&](SceneObject& parent, const char* picture, Vec2 at) {
            SceneObject& object = stage.Put(parent, picture, at);
            object.Get<Image>()->Look = engine::Material::Additive;
            return &object;
        };
        _painting.Put(scene, Painting::Sky);
        // The sky is darker without the lamp.
        Engine::Tweens()
            .Fade(&stage.Area(scene, Rgb(0x0a1030, 0), {}, {2732, 1536}), 0.14f, 0.5f)
            .After(LampDies);
        _halo = light(scene, "Film/Glow", {});
        _bolt = light(scene, "Film/Bolt", OnStage({1040, Eye::Horizon}));
        _island = &stage.Put(scene, "Film/Island", {});
        _lamp = light(scene, "Film/Glow", {});
        _beam = light(scene, "Film/Beam", {});
        _painting.Put(scene, Painting::Water);

        // Its places are counted in pixels of its pictures, from the water under the mast.
        _boat = &scene.AddChild("boat");
        _pennant = &stage.Put(*_boat, "Film/Pennant", {20, 418});
        SceneObject& behind = stage.Put(*_boat, "Film/BoatBehind", {});
        _lantern = &stage.Put(*_boat, "Film/Lantern", {-8, 160});
        _mainSail = &stage.Put(*_boat, "Film/MainSail", {10, 282});
        _jib = &stage.Put(*_boat, "Film/Jib", {32, 392});
        SceneObject& tidewick =
            stage.Person(*_boat, "Tidewick", "Right/Right_Steer", {-112, 22}, 1.66f, "Film/Helmsman");
        SceneObject& before = stage.Put(*_boat, "Film/BoatBefore", {});
        _lit = {_pennant, &behind, _mainSail, _jib, &tidewick, &before};
        _glow = light(*_boat, "Film/Glow", {-8, 124});
        _glow->SetLocalScale({1.7f, 1.7f});
        Spray(stage, *_boat, end);
        _painting.Put(scene, Painting::BeforeBoat);
        Rain(stage, scene);
    }

    void Show(float time) {
        _painting.Show(time);
        const Moment now(time);
        // Only the second stroke of lightning is seen itself, not just its light.
        const float struck = time - Strokes[1].When;
        Tint(*_bolt, Rgb(0xe6ebff, struck < 0 ? 0 : 0.85f * Smooth(0.4f, 0.12f, struck)));
        ShowHome(now);
        ShowBoat(now, time);
    }

private:
    void ShowHome(const Moment& now) {
        constexpr float Size = 0.92f;
        const Vec2 home = OnStage(now.Eye.See({78, 0, 300})), top = home + Vec2{0, 214} * Size;
        _island->Rectangle()->SetAnchoredPosition(home);
        _island->SetLocalScale({Size, Size});
        Tint(*_island, Mix(Rgb(0x2c3a62), Rgb(0x93a4d8), now.Night.Flash * 0.8f));

        const float angle = now.LampAngle * 3.14159f / 180, toUs = std::max(0.f, std::sin(angle));
        _lamp->Rectangle()->SetAnchoredPosition(top);
        _lamp->SetLocalScale(Vec2{1, 1} * (0.5f + 0.3f * now.Dazzle));
        Tint(*_lamp, Rgb(0xffe2a0, 0.9f * now.Lamp));
        _halo->Rectangle()->SetAnchoredPosition(top);
        _halo->SetLocalScale({3.2f, 2.2f});
        Tint(*_halo, Rgb(0xffc98a, 0.3f * now.Lamp));
        _beam->Rectangle()->SetAnchoredPosition(top);
        _beam->SetLocalAngle(9 * std::sin(angle));
        _beam->SetLocalScale({1.7f * std::cos(angle), 0.6f + 1.4f * toUs});
        Tint(*_beam, Rgb(0xffe9b8, now.Lamp * (0.2f + 0.5f * toUs)));
    }

    void ShowBoat(const Moment& now, float time) {
        constexpr float Metre = 108;
        const float size = Eye::Zoom / (now.Boat.Z - now.Eye.At.Z) / Metre * UnitsPerPixel;
        _boat->Rectangle()->SetAnchoredPosition(OnStage(now.Eye.See(now.Boat)));
        _boat->SetLocalScale({size, size});
        _boat->SetLocalAngle(now.Heel);
        _mainSail->SetLocalScale({1 + 0.03f * std::sin(time * 8), 1});
        _jib->SetLocalScale({1 + 0.025f * std::sin(time * 9 + 1), 1});
        _pennant->SetLocalScale({1 + 0.12f * std::sin(time * 16), 1 + 0.2f * std::sin(time * 13)});

        const Color light = Mix(Mix(Rgb(0x7f8bc0), Rgb(0xffefcc), now.Lamp * now.Dazzle), Rgb(0xdfe6ff),
                                now.Night.Flash * 0.8f);
        for (SceneObject* part : _lit)
            Tint(*part, light);
        _lantern->SetLocalAngle(9 * std::sin(time * 4.2f) - now.Heel);  // it hangs, whatever the boat does
        Tint(*_glow, Rgb(0xffb14e, 0.18f + 0.03f * std::sin(time * 17) + 0.02f * std::sin(time * 29)));
    }

    Painting _painting;
    SceneObject *_bolt, *_island, *_lamp, *_halo, *_beam;
    SceneObject *_boat, *_pennant, *_mainSail, *_jib, *_lantern, *_glow;
    std::array<SceneObject*, 6> _lit;  // the parts of the boat and the sailor, which the light falls on
};

}  // namespace

void PlayStorm(Stage& stage, float end) {
    SceneObject& scene = stage.Scene(0, end, 0.5f);
    const auto storm = std::make_shared<Storm>(stage, scene, end);
    Follow(scene, 0, end, [storm](float time) { storm->Show(time); });
}

}  // namespace film
