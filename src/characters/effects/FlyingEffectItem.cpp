/*
 * Flies an icon from its start to its finish, in a manner picked by where it comes from. Init
 * fills in the icon and starts one of the flights, which are tweens on the item's own object. The
 * end of the flight calls Arrive, which reports back, sets the particle effects free and destroys
 * the item. The effects then live on by themselves until their last particle is gone.
 */
#include "characters/effects/FlyingEffectItem.h"

#include <algorithm>
#include <utility>

#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "core/types/LocationOpenType.h"
#include "engine/Engine.h"
#include "engine/animation/Particles.h"
#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<FlyingEffectItem, FlyingEffectParticle> components;

void FlyingEffectParticle::Stop() {
    for (Particles* particles : Object().GetAllInChildren<Particles>())
        particles->Stop();
}

void FlyingEffectParticle::OnUpdate() {
    // Also true when there are no particle systems at all, so such an object goes at its first
    // update.
    if (std::ranges::none_of(Object().GetAllInChildren<Particles>(), &Particles::IsAlive)) Object().Destroy();
}

void FlyingEffectItem::Bind(Binder& bind) {
    bind("_icon", _icon)("_text", _text);
}

void FlyingEffectItem::Init(FlyingEffectData data) {
    _effectData = std::move(data);
    Object().SetWorldPosition(_effectData.StartPosition);
    _icon->SetSprite(_effectData.Icon);
    UiRect& image = *_icon->Object().Rectangle();
    // Must be read before the size is changed below, since FlyReward shrinks or grows the icon
    // back to it.
    _usualSize = image.Size();
    if (_effectData.ImageSize != Vec2()) image.SetSize(_effectData.ImageSize);
    _text->SetText("-" + std::to_string(_effectData.Amount));
    _text->Object().SetActive(false);

    using enum LocationOpenType;
    // Both ends of a range belong to it, and the first match wins. The ranges rest on the order of
    // the enumerators: a value inserted between First and Last takes on that flight.
    static constexpr struct {
        LocationOpenType First, Last;
        void (FlyingEffectItem::*Fly)();
    } Ways[] = {
        {WindowBankSoft, WindowQuestDescriptions, &FlyingEffectItem::FlyReward},
        {WindowLevelUp, WindowLevelUp, &FlyingEffectItem::FlyReward},
        {WindowAdventureCampSelect, WindowEventTasks, &FlyingEffectItem::FlyReward},
        {MapObjectDebris, MapObjectDebris, &FlyingEffectItem::FlyDebris},
        {MapObjectTreasure, MapObjectTreasure, &FlyingEffectItem::FlyDebris},
        {MapObjectTrader, MapObjectTrader, &FlyingEffectItem::FlyReward},
        {MapObjectPlant, MapObjectPlant, &FlyingEffectItem::FlyPlant},
        {MapObjectField, MapObjectField, &FlyingEffectItem::FlyDropCount},
        {MapObjectFieldDrop, MapObjectFieldDrop, &FlyingEffectItem::FlyDropScale},
        {MapObjectBuildingCraft, MapObjectBuildingCollection, &FlyingEffectItem::FlyPlant},
        {MapObjectAnimal, MapObjectAnimal, &FlyingEffectItem::FlyPlant},
        {LocationDailyBonus, AdventureChallengeRewardAction, &FlyingEffectItem::FlyReward},
        {JoinUsRewardAction, PromoPackLocationChange, &FlyingEffectItem::FlyReward},
    };
    for (const auto& way : Ways) {
        if (way.First <= _effectData.FlyingType && _effectData.FlyingType <= way.Last) {
            return (this->*way.Fly)();
        }
    }
    // Types outside all the ranges fly plainly, without effects and more slowly than a reward.
    FlyThrough({0, -0.5f}, 5).With(Ease::InOutQuad).OnComplete([this] { Arrive(); });
}

// Measures the straight line from start to finish, so 15 units at a speed of 7.5 take 2 seconds. A
// curve is longer and is flown somewhat faster than the speed given.
float FlyingEffectItem::TimeAt(float speed) const {
    return (_effectData.FinishPosition - _effectData.StartPosition).Length() / speed;
}

Tween FlyingEffectItem::FlyThrough(Vec2 offset, float speed) {
    return Engine::Tweens().MoveWorldAlong(
        &Object(), {_effectData.StartPosition + offset, _effectData.FinishPosition}, TimeAt(speed));
}

void FlyingEffectItem::FlyReward() {
    constexpr float Speed = 7.5f;
    AddEffect(PrefabName::QV_UI_HUD_FlyingEffectTrail);
    AddEffect(PrefabName::QV_UI_HUD_FlyingEffectParticle);
    const Vec2 size = _icon->Object().Rectangle()->Size();
    // Scales the whole item, effects included, so that the icon arrives at its usual size. One set
    // to 100 whose usual size is 50 ends at a scale of 0.5; without an ImageSize the scale stays
    // at 1. Sharing the flight's time makes both end together.
    Engine::Tweens().Scale(&Object(), {_usualSize.X / size.X, _usualSize.Y / size.Y}, TimeAt(Speed));
    FlyThrough({0, -0.5f}, Speed).With(Ease::InOutQuad).OnComplete([this] { Arrive(); });
}

// Jumps out to one side, the next one to the other, and flies off after a moment.
void FlyingEffectItem::FlyDebris() {
    AddEffect(PrefabName::QV_UI_HUD_FlyingEffectBubbles);
    // Shared by all items, so that the sides alternate from one item to the next.
    static bool toTheLeft = false;
    Random& random = Random::Shared();
    const Vec2 jump{random.Float(0.8f, 1.5f) * (toTheLeft ? -1.f : 1.f), random.Float(-2, 0)};
    toTheLeft = !toTheLeft;

    const SceneObject& canvas = *Object().Parent();
    const Vec2 landing = canvas.ToLocal(_effectData.StartPosition + jump);
    // The difference of two converted points turns 1.5 world units into a local length, free of
    // the canvas's own position.
    const float height = canvas.ToLocal({0, 1.5f}).Y - canvas.ToLocal({}).Y;
    Tweens& tweens = Engine::Tweens();
    // The jump, the punch and the pause take 1.05 seconds before the icon leaves. The last leg's
    // time is still reckoned from the original start, not from the landing.
    tweens.Sequence(&Object())
        .Append(tweens.JumpLocal(&Object(), landing, height, 1, 0.5f))
        .Append(tweens.PunchLocal(&Object(), {0, 30}, 0.3f))
        .Interval(0.25f)
        .Append(tweens.MoveWorld(&Object(), _effectData.FinishPosition, TimeAt(9)).With(Ease::InCubic))
        .OnComplete([this] { Arrive(); });
}

// Rises and grows, then swoops away. An icon above the screen, as over a roof, comes down into sight.
void FlyingEffectItem::FlyPlant() {
    AddEffect(PrefabName::QV_UI_HUD_FlyingEffectBubbles);
    constexpr float Speed = 10, Edge = 2;  // it swings up a little once more
    const float start = _effectData.StartPosition.Y;
    // With the screen's top at 5, a start at 1 rises by the full 1, but a start at 4.5 gets -1.5
    // and sinks to 3. The edge of 2 leaves room for the later swing.
    const float rise = std::min(1.f, Camera::Ui().View().Top() - Edge - start);
    Tweens& tweens = Engine::Tweens();
    tweens.Sequence(&Object())
        .Append(tweens.MoveWorldY(&Object(), start + rise, 0.3f))
        .Join(tweens.Scale(&Object(), 1.5f, 0.3f).With(Ease::OutCubic))
        .Append(FlyThrough({2, rise}, Speed).With(Ease::InCubic))
        .Join(tweens.Scale(&Object(), 0.5f, TimeAt(Speed)).With(Ease::InCubic))
        .OnComplete([this] { Arrive(); });
}

void FlyingEffectItem::FlyDropCount() {
    _text->Object().SetActive(true);
    Tweens& tweens = Engine::Tweens();
    tweens.Fade(_icon, 0.75f, 1);
    tweens.Fade(_text, 0.75f, 1);
    // Only the height of the finish counts here; the icon keeps its X. The fades run beside this
    // move, and it alone leads to Arrive.
    tweens.MoveWorldY(&Object(), _effectData.FinishPosition.Y, 1).OnComplete([this] { Arrive(); });
}

void FlyingEffectItem::FlyDropScale() {
    Object().SetLocalScale({2, 2});
    Tweens& tweens = Engine::Tweens();
    // Waits 0.25 seconds and has shrunk to nothing after 0.75, so the icon is already out of sight
    // when the move ends at 1 second.
    tweens.Scale(&Object(), 0, 0.5f).After(0.25f);
    tweens.MoveWorldY(&Object(), _effectData.FinishPosition.Y, 1).OnComplete([this] { Arrive(); });
}

void FlyingEffectItem::AddEffect(PrefabName name) {
    auto* effect = ResourcesManager().Prefab().TryGetInstance<SceneObject>(name, &Object());
    // An effect is mere decoration: if there is no instance, the icon flies without it.
    if (!effect) return;
    effect->SetAsFirstSibling();
    _effects.emplace_back(effect);
}

void FlyingEffectItem::Arrive() {
    if (_effectData.CallBack) _effectData.CallBack();
    for (const Ref<SceneObject>& effect : _effects) {
        // An effect may have destroyed itself on the way, when its particles ran out.
        if (!effect) continue;
        // Has to come before the item is destroyed, as children would go with it. Keeping the
        // world placement stops the effect from jumping.
        effect->SetParent(Object().Parent(), Keep::World);
        if (auto* particles = effect->Get<FlyingEffectParticle>()) particles->Stop();
    }
    Object().Destroy();
}

}  // namespace game
