#include "ui/hud/BaseHUDMediator.h"

#include <algorithm>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/ui/Canvas.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "ui/HUDManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/HUDBehavioursHandler.h"
#include "ui/hud/HUDItemConfig.h"
#include "ui/widgets/Widgets.h"

namespace game {

void BaseHUDMediator::Bind(Binder& bind) {
    bind("link", _link)("_buttons", _buttons);
    bind.Optional("_appearParticles", _appearParticles);
    _layoutElement = Object().Get<LayoutElement>();
}

void BaseHUDMediator::Mediate(const HUDItemConfig& config, ManagersContexts& context) {
    InitializeBinder(context);
    _config = &config;
    for (const Ref<Button>& button : _buttons)
        button->CLICK.Add(on<&BaseHUDMediator::OnTap>(this));
    if (_link != UILinkKey::None) LinkControl(_link, _buttons.front());
    CheckInteractable();
    OnMediate();
}

void BaseHUDMediator::OnTap() {
    if (_layoutElement && _layoutElement->IsIgnored()) return;  // it is still on its way to its place
    // An item that isn't shown is only held in sight for a reward that flies to it. And when a tap has queued
    // a window behind an open one, another tap must not queue it again.
    if (_isShown && !WindowsManager().IsQueueExist()) OnClick();
}

void BaseHUDMediator::LinkControl(UILinkKey key, const Ref<Component>& component) const {
    UILinkStorageManager().Link(key, component);
}

void BaseHUDMediator::Show() {
    _isShown = true;
    if (_layoutElement) _layoutElement->SetIgnored(false);
    UpdateActive();
    CheckInteractable();
    Refresh();
    OnShow();
}

void BaseHUDMediator::Hide() {
    _isShown = false;
    Engine::Tweens().Kill(&Object());  // it may still be flying in
    UpdateActive();
    OnHide();
}

void BaseHUDMediator::SetHeld(bool held) {
    if (held) {
        Canvas::UpdateAllLayouts();
        _heldAt = _isShown || !_layoutElement ? Object().WorldPosition().XY() : PlaceInPanel();
    }
    _isHeld = held;
    if (_layoutElement && !_isShown) _layoutElement->SetIgnored(held);
    UpdateActive();
    StayInPlace();
}

// When the neighbours of a held item hide, the panel closes up. This puts the item back to where it was.
void BaseHUDMediator::StayInPlace() {
    if (!_isHeld || _isShown || !_layoutElement) return;
    _layoutElement->SetIgnored(true);
    Canvas::UpdateAllLayouts();
    Object().SetWorldPosition(_heldAt);
}

// The item's place in the world when all its neighbours are shown: that is where the player knows it.
Vec2 BaseHUDMediator::PlaceInPanel() {
    const SceneObject* row = Object().Parent();
    if (row->Parent()->Get<LayoutGroup>()) row = row->Parent();  // the panel shares it with the one beside it
    const LocationType location = LocationManager().Management().CurrentLocationType();
    std::vector<Ref<SceneObject>> hidden;
    for (BaseHUDMediator* item : row->GetAllInChildren<BaseHUDMediator>(true)) {
        const bool isNeighbour =
            item->_config->Locations.ShouldBeShown(location) && item->_config->IsCanBeShown(*this);
        if (item->Object().IsActive() || (item != this && !isNeighbour)) continue;
        hidden.emplace_back(&item->Object());
        item->Object().SetActive(true);
    }
    _layoutElement->SetIgnored(false);
    Canvas::UpdateAllLayouts();
    Vec2 place = Object().WorldPosition().XY();
    for (const Ref<SceneObject>& item : hidden)
        item->SetActive(false);
    // While this item is missing, another one may stand at its place; this one is then shown above or below.
    _layoutElement->SetIgnored(true);
    Canvas::UpdateAllLayouts();
    const float height = Object().World().Around(Object().Rectangle()->Area()).Height;
    for (const BaseHUDMediator* item : row->GetAllInChildren<BaseHUDMediator>())
        if (item != this && (item->Object().WorldPosition().XY() - place).Length() < height / 2)
            place.Y += place.Y < 0 ? height : -height;
    return place;
}

void BaseHUDMediator::SetInteractable(bool interactable) {
    for (const Ref<Button>& button : _buttons)
        button->SetInteractable(interactable);
    OnSetInteractable(interactable);
}

void BaseHUDMediator::ToggleButtons(bool visible) const {
    for (const Ref<Button>& button : _buttons)
        button->Object().SetActive(visible);
}

void BaseHUDMediator::CheckInteractable() {
    SetInteractable(_config->ShouldBeInteractable(WindowsManager().CurrentType()));
}

void BaseHUDMediator::Appear() {
    _isShown = true;
    UpdateActive();
    Canvas::UpdateAllLayouts();  // the particles leave before the next layout
    if (_appearParticles) {
        for (Particles* effect : _appearParticles->Object().GetAllInChildren<Particles>(true))
            effect->Play();
    }
    if (_config->FlyIn) {
        FlyIn();
    } else {
        OnAppearComplete();
    }
}

void BaseHUDMediator::FlyIn() {
    OnSetInteractable(false);  // the buttons stay bright; OnTap ignores them until the item has arrived
    const Vec2 place = Object().WorldPosition().XY();
    if (_layoutElement) _layoutElement->SetIgnored(true);
    Canvas::UpdateAllLayouts();  // without it the panel closes up, and may move
    const auto& [bend, before, moment] = *_config->FlyIn;
    Object().SetWorldPosition(before == 0 ? Vec2() : place);
    Tweens& tweens = Engine::Tweens();
    tweens.Sequence(&Object())
        .Interval(before)
        .Call([this] { Object().SetWorldPosition({}); })
        .Interval(moment)
        .Append(
            tweens.MoveWorldAlong(&Object(), {place * 0.5f + bend, place}, 2 * moment).With(Ease::InOutQuad))
        .Interval(moment)
        .OnComplete([this] { OnAppearComplete(); });
}

void BaseHUDMediator::OnAppearComplete() {
    if (_layoutElement) _layoutElement->SetIgnored(false);
    SetInteractable(true);
    _onAppearingFinished.Invoke();
}

void BaseRecipientListenerHudMediator::Bind(Binder& bind) {
    BaseHUDMediator::Bind(bind);
    bind("_icon", _icon);
}

void BaseRecipientListenerHudMediator::OnMediate() {
    RewardsEffectHandler& rewards = FlyingEffectsManager().RewardsEffect();
    rewards.OnEffectPlayStart().Add(on<&BaseRecipientListenerHudMediator::OnEffectPlayStart>(this));
    rewards.OnEffectPlayEnd().Add(on<&BaseRecipientListenerHudMediator::OnEffectPlayEnd>(this));
    HUDManager().Behaviours().Signals().Add(on<&BaseRecipientListenerHudMediator::OnSignal>(this));
}

bool BaseRecipientListenerHudMediator::IsAmong(const std::vector<UILinkKey>& targets) const {
    return std::ranges::find_first_of(targets, RecipientLinkKeys()) != targets.end();
}

void BaseRecipientListenerHudMediator::OnEffectPlayStart(const std::vector<UILinkKey>& targets) {
    if (!IsAmong(targets) || _flights++ > 0) return;
    SetHeld(true);
    Canvas::UpdateAllLayouts();  // the reward's icons are about to ask where the item is
}

void BaseRecipientListenerHudMediator::OnEffectPlayEnd(const std::vector<UILinkKey>& targets) {
    if (IsAmong(targets) && _flights > 0 && --_flights == 0) SetHeld(false);
}

void BaseRecipientListenerHudMediator::PlayPunchAnimation() {
    if (auto* punch = Object().Get<PunchAnimationComponent>()) punch->PlayPunchAnimation();
}

}  // namespace game
