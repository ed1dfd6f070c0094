#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "core/managers/ComponentManagersBinder.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

enum class LocationOpenType;
enum class PrefabName;

// What a flying icon shows, and how it flies. Positions are in the world of the user interface.
struct FlyingEffectData {
    std::shared_ptr<const Sprite> Icon;
    int Amount = 0;
    Vec2 StartPosition;
    Vec2 FinishPosition;
    LocationOpenType FlyingType{};  // where it comes from, which decides how it flies
    Vec2 ImageSize;                 // zero: that of the template
    std::function<void()> CallBack;
};

// Sparks or bubbles on an icon. They stay behind when it arrives, and go when the last of them is gone.
class FlyingEffectParticle : public Component {
public:
    void Stop();

    void OnUpdate() override;
};

// The icon of something that the player has won, on its way to the HUD. It goes when it has arrived.
class FlyingEffectItem : public ComponentManagersBinder {
public:
    void Init(FlyingEffectData data);

    void Bind(Binder& bind) override;

private:
    // The ways to fly. Each ends with a call of Arrive.
    void FlyReward();
    void FlyDebris();
    void FlyPlant();
    void FlyDropCount();
    void FlyDropScale();

    // Flies to the finish on a curve that passes this far from the start, at a speed in units a second.
    Tween FlyThrough(Vec2 offset, float speed);
    float TimeAt(float speed) const;
    void AddEffect(PrefabName name);
    void Arrive();

    Ref<Image> _icon;
    Ref<Label> _text;
    FlyingEffectData _effectData;
    std::vector<Ref<SceneObject>> _effects;
    Vec2 _usualSize;  // of the icon
};

}  // namespace game
