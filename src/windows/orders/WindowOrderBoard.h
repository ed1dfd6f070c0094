#pragma once

#include <string>
#include <vector>

#include "engine/ui/Slider.h"
#include "location/objects/ISpeedUpUser.h"
#include "net/records/LocationProgress.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/OrderWindowsData.h"
#include "windows/location/SkinViewComponent.h"

namespace game {

class LocationOrderBoardHandler;

// An order among the others: what it pays, whether it can be sent, and whether there is a surprise in it. A
// GroupSwitcher beside it marks the selected one.
class WindowOrderBoardOrderCard : public Component {
public:
    OneListener<int> OnClick;

    void Show(int slot, const OrderBoardData& order, const ManagersGetters& game);
    void ToggleSelect(bool isSelected);

    void Bind(Binder& bind) override;

private:
    void Click() { OnClick.Invoke(_slot); }

    int _slot = 0;
    Ref<Button> _button;
    Ref<SceneObject> _cooldownImage;
    Ref<SceneObject> _checkbox;
    Ref<SceneObject> _additionalReward;
    Ref<SceneObject> _film;
    Ref<ComponentBasePoolFactory> _rewards;
    Color _selectedColor, _unselectedColor;  // of the rewards' amounts
};

// What an order asks for. Whoever holds it down reads what that is and where it comes from.
class WindowOrderBoardRequiredResourceItem : public Component {
public:
    OneListener<GameValue> OnHintClicked;
    OneListener<WindowOrderBoardRequiredResourceItem&, bool> OnPressed;

    GameValue Resource() const { return _resource; }
    Button& HintButton() const { return *_hintButton; }
    void Show(const ResourceAmountModel& required, const ManagersGetters& game);

    void Bind(Binder& bind) override;
    void OnPointerDown(PointerEvent&) override { OnPressed.Invoke(*this, true); }
    void OnPointerUp(PointerEvent&) override { OnPressed.Invoke(*this, false); }

private:
    void Hint() { OnHintClicked.Invoke(_resource); }

    GameValue _resource = GameValue::None;
    Ref<Image> _icon;
    Ref<Label> _counter;
    Ref<Button> _hintButton;
};

class WindowOrderBoardView : public BaseWindowView {
public:
    Ref<ComponentBasePoolFactory> Cards;
    Ref<game::SkinViewComponent> SkinViewComponent;
    Ref<game::Flynote> Flynote;

    Ref<SceneObject> OrderPanel;
    Ref<SceneObject> Giver;
    Ref<Label> GiverName;
    Ref<Label> GiverLine;
    Ref<ComponentBasePoolFactory> Required;
    Ref<Button> SendButton;
    Ref<Slider> SendFill;
    Ref<Button> DiscardButton;
    Ref<SceneObject> PopUp;
    Ref<Label> PopUpLabel;
    Ref<Label> PopUpDescription;

    Ref<SceneObject> WaitPanel;
    Ref<Label> TimerText;
    Ref<Button> SkipButton;
    Ref<SceneObject> FilmPanel;
    Ref<Button> WatchButton;
    Ref<Label> SkipCost;
    Ref<Image> SkipIcon;

    void Bind(Binder& bind) override;
};

// The orders of the board, and everything about the selected one: who wants what, or how long it takes until
// somebody wants something.
class WindowOrderBoardMediator : public WindowMediator<WindowOrderBoardView, WindowOrderBoardData>,
                                 public ISpeedUpUser {
public:
    void ShowStart() override;
    void HideStart() override;

    // For the question whether to pay for the selected order's wait.
    int GetSkipCost() const override;
    int GetTimeLeft() const override;
    Listeners<>& OnSecondTickCallback() override { return _onSecondTickCallback; }
    Listeners<>& OnProductionComplete() override { return _onProductionComplete; }

private:
    LocationOrderBoardHandler& Board() const;
    const OrderBoardData* Selected() const;  // null when there are no orders at all

    void UpdateOrders();
    void Select(int slot);
    void ShowOrder(const OrderBoardData& order);
    void ShowGiver(const std::string& character);
    void ShowTime();
    void OnResourcePressed(WindowOrderBoardRequiredResourceItem& item, bool isPressed);

    void TryComplete();
    void Discard();
    void Skip();
    void WatchAd();
    void FindResource(GameValue resource);

    std::vector<Ref<WindowOrderBoardOrderCard>> _cards;  // by slot
    int _selected = -1;  // stays when the window closes, until the order is sent
    std::string _giver;  // who is shown
    Tween _sending;
    OneListener<> _onSecondTickCallback;
    OneListener<> _onProductionComplete;
};

}  // namespace game
