#include "location/view/ObjectTint.h"

#include "engine/Engine.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweens.h"

namespace game {

// A colour can only darken a picture, so light is laid over it.
void ObjectTint::Pulsate(const SceneObject& object) {
    constexpr Vec3 InFront{0, 0, -0.001f};
    constexpr Color Dark{1, 1, 1, 0}, Bright{1, 1, 1, 0.45f};
    Clear();
    for (const SpriteView* part : object.GetAllInChildren<SpriteView>()) {
        SceneObject& glow = part->Object().AddChild("Glow");
        glow.SetLocalPosition(InFront);
        auto& light = glow.Add<SpriteView>();
        light.Look = Material::Additive;
        light.SetOrder(part->Order());
        light.SetSprite(part->GetSprite());
        light.SetFlip(part->FlipX(), part->FlipY());
        light.SetTint(Dark);
        Engine::Tweens().Tint(Ref<Component>(&light), Bright, 0.6f).Repeat(-1, Loop::Yoyo);
        _glows.emplace_back(&glow);
    }
}

void ObjectTint::Fade(const SceneObject& object) {
    Clear();
    for (SpriteView* part : object.GetAllInChildren<SpriteView>()) {
        _faded.emplace_back(part);
        part->SetTint(Color().WithAlpha(0.6f));
    }
}

void ObjectTint::Clear() {
    for (const Ref<SceneObject>& glow : std::exchange(_glows, {}))
        if (glow) glow->Destroy();
    for (const Ref<SpriteView>& part : std::exchange(_faded, {}))
        if (part) part->SetTint({});
}

}  // namespace game
