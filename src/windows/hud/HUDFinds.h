#pragma once

#include "core/types/GameValue.h"
#include "engine/ui/Label.h"
#include "ui/hud/BaseHUDMediator.h"

namespace game {

class MovableImage;

// The items of the HUD for what the player finds and uses on the map.

// Dynamite, with the player's stock. Dragged out of the HUD it goes on under the same finger as a stick on
// the map. The next one can be taken when that has gone off, or was put back.
class MainHUDDynamiteMediator : public BaseRecipientListenerHudMediator {
public:
    void Refresh() override;
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnShow() override;
    void OnClick() override;
    void OnSetInteractable(bool isInteractable) override;
    std::span<const UILinkKey> RecipientLinkKeys() const override;

private:
    bool HasDynamite() const;
    void OnDynamiteAmountChanged(GameValue value, int amount);
    void OnReceived(GameValue value, int amount);
    void OnDynamiteDrag(PointerEvent& finger);
    void OnDynamiteExplode();

    Ref<MovableImage> _moveImage;
    Ref<UiRect> _moveZone;  // a drag that stays within it does nothing
    Ref<Label> _countLabel;
    Ref<SceneObject> _activeCounterBackground;
    Ref<SceneObject> _emptyCounterBackground;
    Ref<Tracked> _placed;  // the stick on the map
};

// Opens the gift boxes. Shows that a new one has come, or how many wait to be placed.
class MainHUDGiftMediator : public BaseRecipientListenerHudMediator {
public:
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnClick() override;
    std::span<const UILinkKey> RecipientLinkKeys() const override;

private:
    int GetActiveCount() const;
    void ShowCounter(std::string_view text, bool isShown);
    void OnGameValueChanged(GameValue value, int amount);
    void OnReceived(GameValue value, int amount);

    Ref<SceneObject> _badge;
    Ref<Label> _badgeLabel;
    std::vector<GameValue> _giftBoxValues;
    int _currentGiftItemsCanPlaced = 0;
};

// A bonus that makes clearing cheaper: a number of times, or for a while. A tap explains it.
class MainHUDTreasureBonusMediator : public BaseHUDMediator {
public:
    void Refresh() override;
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnClick() override;

private:
    bool IsForAWhile() const;
    void OnBonusUpdated();
    void OnTimerChange(int timeLeft);

    Ref<Label> _label;
    Ref<SceneObject> _containerTooltip;
    Ref<Label> _tooltipLabel;
    Tween _hidingTooltip;
};

}  // namespace game
