#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/events/OneListener.h"
#include "core/records/Link.h"
#include "engine/ui/Image.h"
#include "net/records/Amounts.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/WindowTooltipDescriptionItem.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

struct Resource;
struct WindowRewardData;

enum class DailyBonusItemType { Unavailable, Active, Completed };

// The box of one day.
class WindowDailyBonusBoxItem : public Component {
public:
    void SetDay(int day, DailyBonusItemType type);
    void SetGift(const std::shared_ptr<const Sprite>& gift);  // a gift box that comes with the rewards
    void SetType(DailyBonusItemType type);
    // Shows the time until that day comes, in place of its number.
    void ShowTimer();
    void SetTimerText(std::string_view text) { _timerText->SetText(text); }
    const SceneObject& Picture() const { return _completedBox->Object(); }

    Listeners<WindowDailyBonusBoxItem*>& OnButtonClick() { return _onButtonClick; }

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    void OnClick() { _onButtonClick.Invoke(this); }
    void SetBox(const std::shared_ptr<const Sprite>& box);  // the picture on its day and after

    Ref<Button> _button;
    Ref<SceneObject> _checkMark;
    Ref<SceneObject> _unavailableIndicator;
    Ref<SceneObject> _unavailableSkinFirst;
    Ref<SceneObject> _unavailableSkinSecond;
    Ref<SceneObject> _selectedIndicator;
    Ref<Image> _selectedBox;
    Ref<SceneObject> _completedIndicator;
    Ref<Image> _completedBox;
    Ref<Label> _orderText;
    Ref<Label> _orderUnavailableText;
    Ref<SceneObject> _timerHolder;
    Ref<Label> _timerText;
    OneListener<WindowDailyBonusBoxItem*> _onButtonClick;
};

class WindowDailyBonusView : public BaseWindowView {
public:
    Ref<ComponentBasePoolFactory> DefaultBoxPoolFactory;
    Ref<ComponentBasePoolFactory> SpecialBoxPoolFactory;  // for every fifth day and the last
    Ref<WindowTooltipDescriptionItem> TooltipHandler;

    void Bind(Binder& bind) override;
};

// A gift box, which is the player's already, and the day that gave it.
struct WindowDailyBonusCongratulationsData : WindowData {
    explicit WindowDailyBonusCongratulationsData(ResourceAmountModel resource = {}, int dayId = 0)
        : Resource(resource), DayId(dayId) {}

    void OnRequest(ManagersContexts& managers) override;
    void OnDropped(ManagersContexts& managers) override;

    ResourceAmountModel Resource;
    int DayId;

private:
    bool _isPending = false;
};

// The gifts of the days. The player taps the one that is due; whoever closes the window without that gets it
// as well.
class WindowDailyBonusMediator : public WindowMediator<WindowDailyBonusView> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    void CreateDailyItems();
    DailyBonusItemType GetItemType(int day) const;
    void OnItemButtonPress(WindowDailyBonusBoxItem* box);
    void OnSecondTick(int seconds);
    std::shared_ptr<WindowRewardData> Claimed(std::vector<ResourceAmountModel> rewards,
                                              const Link<Resource>& giftBox);
    void CloseSoon();

    Ref<WindowDailyBonusBoxItem> _nextItem;
    // The gift box that the last claim brought, until it is announced.
    std::shared_ptr<WindowDailyBonusCongratulationsData> _giftBox;
    Tween _closing;
    bool _isClaimed = false;  // by a tap
};

class WindowDailyBonusCongratulationsView : public BaseWindowView {
public:
    Ref<Button> ConfirmButton;
    Ref<Image> Picture;

    void Bind(Binder& bind) override;
};

// Announces the gift box, and hands it over however the window closes.
class WindowDailyBonusCongratulationsMediator
    : public WindowMediator<WindowDailyBonusCongratulationsView, WindowDailyBonusCongratulationsData> {
public:
    void ShowStart() override;
    void HideStart() override;
};

}  // namespace game
