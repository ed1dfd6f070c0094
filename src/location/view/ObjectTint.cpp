/*
 * Marks an object in one of two ways: pulsating lays additive copies over its sprites and drives
 * the Light of its figures, while fading changes the tint of the sprites themselves. Whatever was
 * added or changed is kept in three lists, from which Clear undoes it. Both ways call Clear first,
 * so only one mark is there at a time.
 */
#include "location/view/ObjectTint.h"

#include "engine/Engine.h"
#include "engine/animation/Figure.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweens.h"

namespace game {

// A colour can only darken a picture, so light is laid over it.
void ObjectTint::Pulsate(const SceneObject& object) {
    // A copy has the same order as its sprite, so this small step in depth is what sets it in
    // front.
    constexpr Vec3 InFront{0, 0, -0.001f};
    constexpr float Light = 0.45f, Seconds = 0.6f;
    // Only the alpha moves, from 0 to 0.45 in 0.6 seconds and back, so a whole pulse takes 1.2
    // seconds.
    constexpr Color Dark{1, 1, 1, 0}, Bright{1, 1, 1, Light};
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
        Engine::Tweens().Tint(Ref<Component>(&light), Bright, Seconds).Repeat(-1, Loop::Yoyo);
        _glows.emplace_back(&glow);
    }
    for (Figure* figure : object.GetAllInChildren<Figure>()) {
        // The motion belongs to an object of its own, so it ends when that is removed.
        SceneObject& glow = figure->Object().AddChild("Glow");
        Engine::Tweens()
            .Between(Ref<Tracked>(&glow), 0.f, Light, Seconds,
                     [figure = Ref(figure)](float light) {
                         if (figure) figure->Light = light;
                     })
            .Repeat(-1, Loop::Yoyo);
        _glows.emplace_back(&glow);
        _lit.emplace_back(figure);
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
    // The exchange leaves each list empty, so a second Clear does nothing. The glows go first,
    // which ends their motions, so none of them can set Light again after it is put to 0.
    for (const Ref<SceneObject>& glow : std::exchange(_glows, {}))
        if (glow) glow->Destroy();
    for (const Ref<Figure>& figure : std::exchange(_lit, {}))
        if (figure) figure->Light = 0;
    for (const Ref<SpriteView>& part : std::exchange(_faded, {}))
        if (part) part->SetTint({});
}

}  // namespace game
