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

// It lightens with the thunder of QV_Sound_CS_Intro_Scene, never twice within a second and never everywhere:
// some people can't bear that.
struct Stroke {
    float When;
    Vec2 At;
};
constexpr Stroke Strokes[] = {{0.1f, {330, 170}}, {5.1f, {860, 190}}};

constexpr float LampDies = 4.1f;

// Where everything is at one moment, and how it is lit.
struct Moment {
    film::Eye Eye;
    film::Night Night;
    Vec3 Boat;
    float Heel;       // of the boat, in degrees
    float Lamp;       // how brightly the lighthouse still burns
    float LampAngle;  // 90 degrees: it shines at us

    explicit Moment(float time) {
        const float t = Smooth(-1, 8, time);
        Eye.At = Lerp(Vec3{-0.6f, 3.7f, -2}, Vec3{0.9f, 3.2f, 0.2f}, t);

        constexpr float Half = 1.6f;  // of the boat's length
        const float x = engine::Lerp(-3.4f, -0.6f, t), z = 13;
        const float stern = SeaHeight(x - Half, z, time), bow = SeaHeight(x + Half, z, time);
        Boat = {x, (stern + SeaHeight(x, z, time) + bow) / 3, z};
        Heel = std::atan2(bow - stern, 2 * Half) * 46;  // it doesn't follow every wave
        Night.Boat = {x, z};

        for (const Stroke& stroke : Strokes) {
            const float since = time - stroke.When;
            if (since < 0) break;
            Night.Flash = Smooth(0, 0.08f, since) * std::exp(-since * 2.6f);
            Night.FlashAt = stroke.At;
        }

        Lamp = time > LampDies ? 0
                               : 1 - 0.7f * Smooth(LampDies - 0.9f, LampDies - 0.6f, time) +
                                     0.4f * Smooth(LampDies - 0.55f, LampDies - 0.35f, time);
        LampAngle = 90 + 120 * (time - 1.9f);
    }
};

// Clouds and sea are painted anew for each picture of the film, in layers between which the rest plays.
class Painting {
public:
    enum Layer { Sky, Water, BeforeBoat };

    void Show(float time) { _time = time; }

    SceneObject& Put(SceneObject& scene, Layer layer) {
        SceneObject& object = scene.AddChild("painting");
        Screen& screen = object.Add<Screen>();
        screen.SetSprite(std::make_shared<engine::Sprite>(_pictures[layer].Texture));
        if (layer == Sky) screen.Paint = [this] { Paint(); };  // for the others as well: it is drawn first
        object.Rectangle()->SetSize(Vec2{Eye::Width, Eye::Height} * UnitsPerPixel);
        return object;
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
    engine::Random random(7);
    constexpr int Drops = 260;
    for (int i = 0; i < Drops; ++i) {
        const float near = float(i) / Drops, size = 0.5f + 1.3f * near * near, seconds = 0.85f - 0.4f * near;
        const float x = float(random.Int(-1500, 1900));
        SceneObject& drop = stage.Put(scene, "Film/Drop", {x, 950}, Vec2{7, 150} * size);
        Tint(drop, Rgb(0xc4d6ff, 0.16f + 0.16f * near));
        drop.SetLocalAngle(-14);
        Engine::Tweens()
            .MoveAnchored(&drop, {x - 475, -950}, seconds)
            .With(Ease::Linear)
            .After(float(random.Int(0, 1000)) / 1000 * seconds)
            .Repeat(-1);
    }
}

}  // namespace

void PlayStorm(Stage& stage, float end) {
    SceneObject& scene = stage.Scene(0, end);
    const auto light = [&](SceneObject& parent, const char* picture, Vec2 at) -> SceneObject& {
        SceneObject& object = stage.Put(parent, picture, at);
        object.Get<Image>()->Look = engine::Material::Additive;
        return object;
    };

    const auto painting = std::make_shared<Painting>();
    painting->Put(scene, Painting::Sky);
    SceneObject& island = stage.Put(scene, "Film/Island", {});
    SceneObject& lamp = light(scene, "Film/Glow", {});
    SceneObject& beam = light(scene, "Film/Beam", {});
    painting->Put(scene, Painting::Water);
    SceneObject& boat = scene.AddChild("boat");
    const std::array parts{
        &stage.Put(boat, "Film/Pennant", {20, 418}), &stage.Put(boat, "Film/BoatBehind", {}),
        &stage.Person(boat, "Tidewick", "Right/Right_Steer", {-112, 22}, 1.66f, "Film/Helmsman"),
        &stage.Put(boat, "Film/BoatBefore", {})};
    SceneObject& lantern = light(boat, "Film/Glow", {-2, 136});
    lantern.SetLocalScale({1.7f, 1.7f});
    painting->Put(scene, Painting::BeforeBoat);
    Rain(stage, scene);

    Follow(scene, 0, end, [=, &island, &lamp, &beam, &boat, &lantern](float time) {
        painting->Show(time);
        const Moment now(time);
        const float flash = now.Night.Flash;

        constexpr float IslandSize = 0.92f;
        const Vec2 home = OnStage(now.Eye.See({78, 0, 300})), top = home + Vec2{0, 214} * IslandSize;
        island.Rectangle()->SetAnchoredPosition(home);
        island.SetLocalScale({IslandSize, IslandSize});
        Tint(island, Mix(Rgb(0x2c3a62), Rgb(0x93a4d8), flash * 0.8f));

        const float angle = now.LampAngle * 3.14159f / 180, toUs = std::sin(angle);
        lamp.Rectangle()->SetAnchoredPosition(top);
        lamp.SetLocalScale(Vec2{1, 1} * (0.5f + 0.3f * std::pow(std::max(0.f, toUs), 10.f)));
        Tint(lamp, Rgb(0xffe2a0, 0.9f * now.Lamp));
        beam.Rectangle()->SetAnchoredPosition(top);
        beam.SetLocalAngle(9 * toUs);
        beam.SetLocalScale({1.7f * std::cos(angle), 0.6f + 1.4f * std::max(0.f, toUs)});
        Tint(beam, Rgb(0xffe9b8, now.Lamp * (0.4f + 0.3f * toUs)));

        const float size = Eye::Zoom / (now.Boat.Z - now.Eye.At.Z) / 108 * UnitsPerPixel;
        boat.Rectangle()->SetAnchoredPosition(OnStage(now.Eye.See(now.Boat)));
        boat.SetLocalScale({size, size});
        boat.SetLocalAngle(now.Heel);
        const Color lit = Mix(Rgb(0x7f8bc0), Rgb(0xffefcc), now.Lamp * std::pow(std::max(0.f, toUs), 10.f));
        for (SceneObject* part : parts)
            Tint(*part, Mix(lit, Rgb(0xdfe6ff), flash * 0.8f));
        Tint(lantern, Rgb(0xffb14e, 0.42f + 0.05f * std::sin(time * 17) + 0.04f * std::sin(time * 29)));
    });
}

}  // namespace film
