#include "content/film/Stage.h"

#include <stdexcept>
#include <string>

#include "content/builder/Work.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/scene/Scenes.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"

namespace film {

using engine::Ease;
using engine::Engine;
using engine::Image;
using engine::Loop;

Stage::Stage() : _root(Engine::Scenes().AddObject("Film")), _fingerprint(builder::HashStart) {
    _root.Add<engine::Canvas>();
}

SceneObject& Stage::Scene(float from, float to, float fade) {
    SceneObject& scene = _root.AddChild("scene");
    scene.Add<engine::CanvasGroup>().SetAlpha(0);
    Appear(scene, from, fade);
    Vanish(scene, to - fade, fade);
    return scene;
}

SceneObject& Stage::Put(SceneObject& parent, std::string_view picture, Vec2 at, float scale) {
    const std::string key(picture);
    const auto sprite = Engine::Assets().Resource<engine::Sprite>(key);
    if (!sprite) throw std::runtime_error("the film needs the picture " + key);
    const auto file = engine::ReadFile(Engine::Settings().ResourcesFolder + "/" + key + ".webp");
    _fingerprint = builder::Hash(*file, _fingerprint);

    SceneObject& object = parent.AddChild(key);
    object.Add<Image>().SetSprite(sprite);
    object.Rectangle()->SetPivot(sprite->Pivot);
    object.Rectangle()->SetSize(sprite->Area.Size() * scale);
    object.Rectangle()->SetAnchoredPosition(at);
    return object;
}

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

void Tint(SceneObject& object, Color color) {
    object.Get<Image>()->SetTint(color);
}

void Appear(SceneObject& object, float at, float seconds) {
    auto* tinted = object.Get<engine::Tinted>();
    tinted->SetTint(tinted->GetTint().WithAlpha(0));
    Engine::Tweens().Fade(&object, 1, seconds).After(at).With(Ease::InOutSine);
}

void Vanish(SceneObject& object, float at, float seconds) {
    Engine::Tweens().Fade(&object, 0, seconds).After(at).With(Ease::InOutSine);
}

void PopUp(SceneObject& object, float at) {
    const Vec2 scale = object.LocalScale();
    object.SetLocalScale({});
    Engine::Tweens().Scale(&object, scale, 0.45f).After(at).With(Ease::OutBack);
}

void Sway(SceneObject& object, Vec2 by, float degrees, float seconds) {
    const Vec2 place = object.Rectangle()->AnchoredPosition();
    object.Rectangle()->SetAnchoredPosition(place - by);
    object.SetLocalAngle(-degrees);
    auto& tweens = Engine::Tweens();
    tweens.MoveAnchored(&object, place + by, seconds).With(Ease::InOutSine).Repeat(-1, Loop::Yoyo);
    // Not in step with the place, as on waves.
    tweens.Turn(&object, degrees, seconds * 0.8f).With(Ease::InOutSine).Repeat(-1, Loop::Yoyo);
}

}  // namespace film
