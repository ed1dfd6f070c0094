#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "ui/hud/BaseHUDMediator.h"

namespace game {

enum class GameValue : int;

// The counters along the top of the HUD. They show what the player is to see of a value, which lags behind
// while rewards fly to them.

// Soft and hard currency. A tap leads to the bank.
class MainHUDCurrencyMediator : public BaseRecipientListenerHudMediator {
public:
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnClick() override;
    void OnSetInteractable(bool isInteractable) override { ToggleButtons(isInteractable); }
    std::span<const UILinkKey> RecipientLinkKeys() const override;

private:
    struct Currency;
    const Currency& Kind() const;

    void OnUIChanged(int value);
    void OnReceived(int amount);

    Ref<Label> _label;
};

// Energy: a tap leads to the energy bank, one on the icon to a quick refill.
class MainHUDEnergyMediator : public BaseRecipientListenerHudMediator {
public:
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnClick() override;
    void OnSetInteractable(bool isInteractable) override;
    std::span<const UILinkKey> RecipientLinkKeys() const override;

private:
    int EnergyMax() const;
    void OnUIChanged(int value);
    void OnValueChanged(GameValue type, int);
    void OnReceived(int amount);
    void TryShowFastBuy();

    int _shown = 0;

    Ref<Label> _valueText;
    Ref<Slider> _slider;
    Ref<Button> _energyFastBuyButton;
};

// Exploration points, with a mark while a reward waits for the player.
class MainHUDExplorationPointsMediator : public BaseRecipientListenerHudMediator {
public:
    void Refresh() override;
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnClick() override;
    std::span<const UILinkKey> RecipientLinkKeys() const override;

private:
    void OnChanged(int) { Refresh(); }
    void OnReceived(int amount);

    Ref<Label> _label;
    Ref<SceneObject> _checkMark;
};

// The player's picture and level, and how far it is to the next one. A tap on that says how much is missing.
class MainHUDAvatarMediator : public BaseRecipientListenerHudMediator {
public:
    void Refresh() override;
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnClick() override;
    std::span<const UILinkKey> RecipientLinkKeys() const override;

private:
    int RequiredExperience() const;
    void OnLevelChange(int level);
    void OnExperienceChange(int) { Refresh(); }
    void OnReceived(int) { PlayPunchAnimation(); }
    void UpdateAvatar();
    void OnTooltipClicked();

    Ref<Image> _avatarIcon;
    Ref<Label> _level;
    Ref<Slider> _progressSlider;
    Ref<Button> _experienceButton;
    Ref<SceneObject> _containerTooltip;
    Ref<Label> _tooltipLabel;
    Tween _hidingTooltip;
};

}  // namespace game
