/*
 * Declares the parts of the resource challenge window: a touchable reward, a row for one task, the
 * view that holds the bound scene objects, and the mediator that drives them. Rows grant nothing
 * themselves: they pass taps upward with a pointer to themselves, and the mediator asks the row
 * for its Task(). The mediator is also the list's source, so the scroller turns to it for the
 * number, height and content of the rows.
 */
#pragma once

#include <functional>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "engine/ui/Slider.h"
#include "net/design/Orders.h"
#include "net/records/Amounts.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// A reward that can be touched. It shakes while it waits to be taken.
class ChallengeReward : public Component {
public:
    Listeners<>& OnClickDown() { return _onClickDown; }
    void Shake(bool shakes);

    // Fires as soon as the pointer goes down, without waiting for a release.
    void OnPointerDown(PointerEvent&) override { _onClickDown.Invoke(); }
    // Disabling ends the tween, which would otherwise repeat without end. Enabling does not bring
    // it back, so Shake has to be called again.
    void OnDisable() override { Shake(false); }

private:
    OneListener<> _onClickDown;
    Tween _shake;
};

// One task of the challenge, with its reward.
class WindowAdventureChallengeCellView : public Component {
public:
    void SetData(const ResourceTaskProposal& task, const ManagersGetters& game);
    const ResourceTaskProposal& Task() const { return _task; }
    void ToggleTooltip(bool shown) { _taskRewardTooltipHandler->SetActive(shown); }

    using Click = Listeners<WindowAdventureChallengeCellView*>;
    Click& OnHintButtonClick() { return _onHintButtonClick; }
    Click& OnRewardButtonClick() { return _onRewardButtonClick; }

    void Bind(Binder& bind) override;

private:
    void OnHint() { _onHintButtonClick.Invoke(this); }
    void OnReward() { _onRewardButtonClick.Invoke(this); }

    // A copy made by SetData, so a tap is answered with the task the row was last filled with.
    ResourceTaskProposal _task;
    Ref<Image> _taskImage;
    Ref<Label> _taskNameText;
    Ref<Button> _hintButton;
    Ref<SceneObject> _checkmark;
    Ref<SceneObject> _readyToClaimIndicator;
    Ref<ChallengeReward> _reward;
    Ref<Slider> _progressImage;
    Ref<Label> _progressText;
    Ref<Image> _taskRewardIcon;
    Ref<Label> _taskRewardText;
    Ref<SceneObject> _taskRewardTooltipHandler;
    OneListener<WindowAdventureChallengeCellView*> _onHintButtonClick;
    OneListener<WindowAdventureChallengeCellView*> _onRewardButtonClick;
};

class WindowAdventureChallengeView : public BaseWindowView {
public:
    Ref<ScrollList> Scroller;
    // The template for the list's rows; its height is also the height of each row.
    Ref<WindowAdventureChallengeCellView> TaskCellView;
    Ref<ComponentBasePoolFactory> SpecialRewardPoolFactory;
    Ref<SceneObject> SpecialRewardTooltip;
    Ref<ChallengeReward> SpecialRewardUnclaimed;
    Ref<SceneObject> SpecialRewardClaimed;
    Ref<SceneObject> SpecialRewardHint;  // what to do for it
    Ref<Button> BackgroundButton;

    void Bind(Binder& bind) override;
};

// The challenge of the location: its tasks, and the grand prize for all of them. Whoever taps a reward too
// early sees what it will be.
class WindowAdventureChallengeMediator : public WindowMediator<WindowAdventureChallengeView>,
                                         public ScrollListSource {
public:
    void ShowStart() override;
    void HideStart() override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    void SetSpecialReward();
    void UpdateData();
    void UseHint(WindowAdventureChallengeCellView* row);
    void ClaimReward(WindowAdventureChallengeCellView* row);
    void ClaimSpecialReward();
    void Grant(std::vector<ResourceAmountModel> rewards, std::string task);
    void DisableTooltips();
    void CloseTooltipsLater();

    // The row whose tooltip was opened last, null once DisableTooltips has closed it.
    Ref<WindowAdventureChallengeCellView> _cardWithActiveTooltip;
    // One delay serves the row tooltips and the special reward's alike.
    Tween _tooltipDelayTween;
};

}  // namespace game
