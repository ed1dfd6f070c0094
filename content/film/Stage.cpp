/*
 * Holds the scenes of the film, puts pictures and figures into them and renders the mixed result.
 * Scene registers a part with its times, the Put methods, Area and Person fill it, and the free
 * functions below queue tweens for what was put there. Capture then draws the parts that are due
 * at the current time, one after the other. Along the way, Use adds the files behind pictures and
 * figures to one running fingerprint.
 */
#include "content/film/Stage.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <stdexcept>
#include <string>

#include "content/builder/Work.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"

namespace fs = std::filesystem;

namespace film {

using engine::Ease;
using engine::Engine;
using engine::Image;

Stage::Stage() : _root(Engine::Scenes().AddObject("Film")), _fingerprint(builder::HashStart) {
    _root.Add<engine::Canvas>();
}

// Parts are mixed in the order of these calls, a later one over the earlier. There is only a fade
// at the beginning, so the part before should last until it is over, or the new one comes out of
// black.
SceneObject& Stage::Scene(float from, float to, float fade) {
    SceneObject& scene = _root.AddChild("scene");
    _parts.push_back({scene.Add<engine::CanvasGroup>(), from, to, fade});
    return scene;
}

// Each part of the film is drawn as a whole: faded one by one, its things would shine through one another.
std::vector<uint32_t> Stage::Capture() {
    const float time = float(Engine::Frame().Time());
    std::vector<uint32_t> result;
    for (const Part& shown : _parts) {
        if (time < shown.From || time >= shown.To) continue;
        for (const Part& part : _parts)
            part.Group.SetAlpha(&part == &shown ? 1 : 0);
        const std::vector<uint32_t> picture = Engine::Renderer().Capture();
        // Only the first part finds this empty and gets opaque black to be mixed with; for later
        // ones it changes nothing.
        result.resize(picture.size(), 0xff000000);
        // Out of 256 and not 255, so that the shift by 8 divides exactly and a full weight gives
        // the picture unchanged. Half-way through a fade it is 128, and 200 over 100 becomes 150.
        const uint32_t weight = uint32_t(std::clamp((time - shown.From) / shown.Fade, 0.f, 1.f) * 256);
        for (size_t i = 0; i < picture.size(); ++i) {
            uint32_t mixed = 0;
            for (int shift = 0; shift < 32; shift += 8)
                mixed |=
                    ((picture[i] >> shift & 255) * weight + (result[i] >> shift & 255) * (256 - weight)) >>
                    8 << shift;
            result[i] = mixed;
        }
    }
    return result;
}

// Each hash starts from the one before, so the order of the files counts as well as their bytes.
void Stage::Use(const std::string& file) {
    const auto bytes = engine::ReadFile(Engine::Settings().ResourcesFolder + "/" + file);
    _fingerprint = builder::Hash(bytes.value(), _fingerprint);
}

SceneObject& Stage::Put(SceneObject& parent, std::string_view picture, Vec2 at, float scale) {
    const std::string key(picture);
    const auto sprite = Engine::Assets().Resource<engine::Sprite>(key);
    if (!sprite) throw std::runtime_error("the film needs the picture " + key);
    Use(key + ".webp");

    SceneObject& object = parent.AddChild(key);
    object.Add<Image>().SetSprite(sprite);
    // With the sprite's own pivot, `at` is where that point of the picture comes to lie, whatever
    // the size.
    object.Rectangle()->SetPivot(sprite->Pivot);
    object.Rectangle()->SetSize(sprite->Area.Size() * scale);
    object.Rectangle()->SetAnchoredPosition(at);
    return object;
}

// Both sides are free here, so a picture can be stretched; its pivot stays as the other Put has
// set it.
SceneObject& Stage::Put(SceneObject& parent, std::string_view picture, Vec2 at, Vec2 size) {
    SceneObject& object = Put(parent, picture, at);
    object.Rectangle()->SetSize(size);
    return object;
}

SceneObject& Stage::Area(SceneObject& parent, Color color, Vec2 at, Vec2 size) {
    SceneObject& object = parent.AddChild("area");
    object.Add<Image>().SetTint(color);
    object.Rectangle()->SetSize(size);
    object.Rectangle()->SetAnchoredPosition(at);
    return object;
}

SceneObject& Stage::Person(SceneObject& parent, const std::string& name, std::string_view animation, Vec2 at,
                           float scale, std::string_view model) {
    const std::string key = model.empty() ? "Figures/Character_" + name : std::string(model);
    Use(key + ".json");
    Use("Figures/Person.json");
    for (const std::string& folder : {"Figures/" + name, std::string("Figures/Tools")}) {
        // A directory is listed in no certain order. The set sorts the names, or the same files
        // could give another fingerprint elsewhere.
        std::set<std::string> pictures;
        for (const auto& file : fs::directory_iterator(Engine::Settings().ResourcesFolder + "/" + folder))
            if (file.path().extension() == engine::Sprite::Extension)
                pictures.insert(folder + "/" + file.path().filename().string());
        std::ranges::for_each(pictures, [this](const std::string& picture) { Use(picture); });
    }

    using Object = engine::Json::Object;
    // The figure is described as a template's text and read like one. The model may be another
    // than the name suggests, but the pictures counted above are still those of the name's folder.
    const engine::Json source(Object{
        {"name", name},
        {"rect", Object{}},
        {"Figure", Object{{"model", key}, {"animation", std::string(animation)}}},
    });
    SceneObject& object = engine::Template::Read(source.Write(), key)->Instantiate(&parent);
    object.Rectangle()->SetAnchoredPosition(at);
    object.SetLocalScale({scale, scale});
    return object;
}

uint32_t ToRgba(Color color) {
    // Adding a half rounds to the nearest: 0.5 becomes 128. Red ends up in the lowest byte, alpha
    // in the highest.
    const auto byte = [](float value) { return uint32_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
    return byte(color.R) | byte(color.G) << 8 | byte(color.B) << 16 | byte(color.A) << 24;
}

void Tint(SceneObject& object, Color color) {
    object.Get<engine::Tinted>()->SetTint(color);
}

// Places the object at once, as the tween does nothing before `from`. It runs evenly from `from`
// to `to` in just as many seconds, so `time` is the film's time if this is set up at its start.
void Follow(SceneObject& object, float from, float to, std::function<void(float time)> place) {
    place(from);
    Engine::Tweens()
        .Between(engine::Ref<engine::Tracked>(&object), from, to, to - from, std::move(place))
        .After(from)
        .With(Ease::Linear);
}

// The alpha is cleared now and not at `at`, so the object is hidden until then. A Tint after this
// call would undo that.
void Appear(SceneObject& object, float at, float seconds) {
    auto* tinted = object.Get<engine::Tinted>();
    tinted->SetTint(tinted->GetTint().WithAlpha(0));
    Engine::Tweens().Fade(&object, 1, seconds).After(at).With(Ease::InOutSine);
}

// Leaves the alpha alone until `at`, so it can follow an Appear on the same object. The object
// stays, only transparent.
void Vanish(SceneObject& object, float at, float seconds) {
    Engine::Tweens().Fade(&object, 0, seconds).After(at).With(Ease::InOutSine);
}

// The scale set before this call is the one it grows to, a little beyond it at first because of
// OutBack.
void PopUp(SceneObject& object, float at) {
    const Vec2 scale = object.LocalScale();
    object.SetLocalScale({});
    Engine::Tweens().Scale(&object, scale, 0.45f).After(at).With(Ease::OutBack);
}

}  // namespace film
