#include "location/view/ObjectTint.h"

#include "engine/Engine.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Tinted.h"
#include "engine/tween/Tweens.h"

namespace game {

void ObjectTint::Pulsate(const SceneObject& object) {
    Clear();
    for (SpriteView* part : object.GetAllInChildren<SpriteView>()) {
        _parts.emplace_back(part);
        Engine::Tweens().Tint(Ref<Component>(part), {0.5f, 0.5f, 0.5f}, 0.8f).Repeat(-1, Loop::Yoyo);
    }
}

void ObjectTint::Fade(const SceneObject& object) {
    Clear();
    for (SpriteView* part : object.GetAllInChildren<SpriteView>()) {
        _parts.emplace_back(part);
        part->SetTint(Color().WithAlpha(0.6f));
    }
}

void ObjectTint::Clear() {
    for (const Ref<Component>& part : _parts) {
        if (!part) continue;
        Engine::Tweens().Kill(part);
        dynamic_cast<Tinted&>(*part).SetTint({});
    }
    _parts.clear();
}

}  // namespace game
