#pragma once

#include <vector>

#include "net/records/LocationProgress.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/OrderWindowsData.h"

namespace game {

class LocationDeliveryHandler;

// A box of a crate: what belongs in it, and how much of that there is.
class WindowDeliveryBoxItem : public Component {
public:
    OneListener<WindowDeliveryBoxItem&> OnImageClick;

    int Propose = 0, Item = 0;  // its place in the delivery

    const DeliveryItemData& Data() const { return _item; }
    void Show(const DeliveryItemData& item, const ManagersGetters& game);
    void SetCounter(int owned);

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    void Click() { OnImageClick.Invoke(*this); }

    DeliveryItemData _item;
    Ref<Button> _button;
    Ref<Image> _icon;
    Ref<Label> _counter;
    Ref<SceneObject> _checkMark;
    AmountColors _colors;  // of the counter
};

// A crate, with its boxes.
class WindowDeliveryOrderItem : public Component {
public:
    Ref<ComponentBasePoolFactory> Boxes;

    void SetComplete(bool isComplete);

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _openedBox;
    Ref<SceneObject> _fullBox;
};

// What one more full crate earns.
class WindowDeliveryRewardGroupItem : public Component {
public:
    void Show(const std::vector<ResourceAmountModel>& rewards, bool isEarned, const ManagersGetters& game);

    void Bind(Binder& bind) override;

private:
    Ref<ComponentBasePoolFactory> _rewards;
    Ref<SceneObject> _openedBox;
    Ref<SceneObject> _fullBox;
    Ref<SceneObject> _redLine;  // marks what would be lost, in the question whether to leave half empty
    Ref<CanvasGroup> _canvasGroup;
};

class WindowDeliveryView : public BaseWindowView {
public:
    Ref<SceneObject> LoadPanel;
    Ref<ComponentBasePoolFactory> Orders;
    Ref<ComponentBasePoolFactory> Rewards;
    Ref<Label> LeaveTimer;
    Ref<Button> DeliveryButton;

    Ref<SceneObject> AwayPanel;
    Ref<ComponentBasePoolFactory> NextResources;
    Ref<Label> ReturnTimer;
    Ref<Button> SkipButton;
    Ref<Label> SkipCost;

    Ref<SceneObject> Tooltip;  // over the box that was tapped
    Ref<UiRect> TooltipContent;
    Ref<Button> TooltipBackCloseButton;
    Ref<Image> ResourceImage;
    Ref<Label> ResourceCounter;
    AmountColors Colors;  // of the counter
    Ref<ComponentBasePoolFactory> TooltipRewards;
    Ref<Button> LoadButton;
    Ref<Button> SearchButton;
    Ref<Button> BoosterButton;
    Ref<Image> BoosterImage;
    Ref<Label> BoosterCounter;

    void Bind(Binder& bind) override;
};

// The airship: its crates, which the player loads box by box, and what that earns. While it is away, what it
// will come back for.
class WindowDeliveryMediator : public WindowMediator<WindowDeliveryView> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    LocationDeliveryHandler& Delivery() const;

    void UpdateDelivery();
    void UpdateProposes();
    void UpdateTimer();
    void UpdateSkipAmount(int skipPrice);
    void OnValueChanged(GameValue value, int amount);

    void OpenTooltip(WindowDeliveryBoxItem& box);
    void ShowOwned();  // how much the player has of what the box asks for
    void CloseTooltip();
    void Load() { CompletePropose(false); }
    void UseBooster() { CompletePropose(true); }
    void CompletePropose(bool isBooster);
    void Search();

    void Deliver();
    void SkipCooldown();

    Ref<WindowDeliveryBoxItem> _box;  // that the tooltip belongs to
};

class WindowDeliveryConfirmationView : public BaseWindowView {
public:
    Ref<ComponentBasePoolFactory> Rewards;
    Ref<Button> ApplyButton;
    Ref<Button> CancelButton;

    void Bind(Binder& bind) override;
};

// Asks before the airship leaves half empty.
class WindowDeliveryConfirmationMediator
    : public WindowMediator<WindowDeliveryConfirmationView, WindowDeliveryConfirmationData> {
public:
    void ShowStart() override;
    void HideStart() override { Target().Rewards->ReleaseAllInstances(); }

private:
    void Apply();
};

}  // namespace game
