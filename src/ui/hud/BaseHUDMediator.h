#pragma once

#include <span>
#include <vector>

#include "core/events/OneListener.h"
#include "core/managers/ComponentManagersBinder.h"
#include "engine/animation/Particles.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "ui/UILinkKey.h"

namespace game {

enum class HUDItem;
enum class HUDSignal;
struct HUDItemConfig;

// An item of the HUD, on the root of its template. A tap on any button in its node `_buttons` is a tap on the
// item; tutorials find the first of them by the key "link":
//
//     "MainHUDMapMediator": {"link": "HUD_Map_Button"}
//
// Items derive from this and override the hooks that they need. When they are shown is not their business,
// but the HUDItemController's.
class BaseHUDMediator : public ComponentManagersBinder {
public:
    // Called once, right after the item was made.
    void Mediate(const HUDItemConfig& config, ManagersContexts& context);
    const HUDItemConfig& Config() const { return *_config; }

    void Show();
    void Hide();
    // Shows an item that the player gets in play. OnAppearingAnimationFinished tells when it can be used.
    void Appear();
    Listeners<>& OnAppearingAnimationFinished() { return _onAppearingFinished; }
    void CheckInteractable();  // sets whether its buttons work under the window on top
    // Brings badges and marks up to date: when the item shows, and whenever the player has come further.
    virtual void Refresh() {}

    void Bind(Binder& bind) override;

protected:
    virtual void OnMediate() {}
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnClick() {}
    virtual void OnSetInteractable(bool /*isInteractable*/) {}

    bool IsShown() const { return _isShown; }
    void LinkControl(UILinkKey key, const Ref<Component>& component) const;
    void ToggleButtons(bool visible) const;
    // Keeps the item in sight for as long as something needs it, whether or not it is shown.
    void SetHeld(bool held);
    void StayInPlace();

private:
    void OnTap();
    Vec2 PlaceInPanel();
    void SetInteractable(bool interactable);
    void UpdateActive() { Object().SetActive(_isShown || _isHeld); }
    void FlyIn();
    void OnAppearComplete();

    const HUDItemConfig* _config = nullptr;
    UILinkKey _link = UILinkKey::None;
    std::vector<Ref<Button>> _buttons;
    Ref<LayoutElement> _layoutElement;
    Ref<Particles> _appearParticles;
    bool _isShown = false;
    bool _isHeld = false;
    Vec2 _heldAt;  // in the world
    OneListener<> _onAppearingFinished;
};

// An item that rewards fly to. It shows itself as long as they do, and its PunchAnimationComponent plays when
// one lands.
class BaseRecipientListenerHudMediator : public BaseHUDMediator {
public:
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    // The keys of the controls where this item's rewards arrive.
    virtual std::span<const UILinkKey> RecipientLinkKeys() const = 0;

    void PlayPunchAnimation();

    Ref<Image> _icon;

private:
    void OnSignal(HUDSignal, HUDItem) { StayInPlace(); }  // all items have followed the signal by now
    void OnEffectPlayStart(const std::vector<UILinkKey>& targets);
    void OnEffectPlayEnd(const std::vector<UILinkKey>& targets);
    bool IsAmong(const std::vector<UILinkKey>& targets) const;

    int _flights = 0;
};

}  // namespace game
