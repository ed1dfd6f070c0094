/*
 * Shows a location's resource tasks as a scrolling list, together with a special reward. Progress
 * and claims live in LocationResourceTaskHandler; the mediator reads them, and OnDataUpdated leads
 * to UpdateData, which redraws the rows and the special reward. A tap on a row's reward goes from
 * ChallengeReward through the cell view to the mediator, which grants a reward that is ready and
 * otherwise opens a tooltip. Tooltips share one delay, so DisableTooltips runs before another is
 * opened. After a grant the reward window takes over, and its Back callback opens this window
 * again.
 */
#include "windows/daily/WindowAdventureChallenge.h"

#include <algorithm>
#include <string>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/player/LocationResourceTaskHandler.h"
#include "net/design/DesignModelExtension.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/rewards/WindowReward.h"

namespace game {

static const Windows<WindowAdventureChallengeMediator> windows;
static const Components<ChallengeReward, WindowAdventureChallengeCellView> components;

using Keys = LocalizationKeys::UI;

namespace {

void PlayClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
}

// The resource that the debris always drops. The task is named after it.
Link<Resource> MaterialOf(const ResourceTaskProposal& task) {
    // Empty when the task names no debris or the first debris has no states. Only the first state
    // of the first debris is looked at.
    if (task.RequiredDebris.empty() || task.RequiredDebris.front()->States.empty()) return {};
    return task.RequiredDebris.front()->States.front().GuaranteedDrop;
}

}  // namespace

void ChallengeReward::Shake(bool shakes) {
    // The old tween goes first, so repeated calls do not leave two running; a repeat count of -1
    // keeps the new one going until the next call or OnDisable.
    _shake.Kill();
    if (shakes) _shake = Engine::Tweens().Shake(&Object(), 1, 6, 8, 0).Repeat(-1);
}

// --- a task ---

void WindowAdventureChallengeCellView::Bind(Binder& bind) {
    bind("_taskImage", _taskImage)("_taskNameText", _taskNameText)("_hintButton", _hintButton);
    bind("_checkmark", _checkmark)("_readyToClaimIndicator", _readyToClaimIndicator)("_reward", _reward);
    bind("_progressImage", _progressImage)("_progressText", _progressText);
    bind("_taskRewardIcon", _taskRewardIcon)("_taskRewardText", _taskRewardText);
    bind("_taskRewardTooltipHandler", _taskRewardTooltipHandler);
    _hintButton->CLICK.Add(on<&WindowAdventureChallengeCellView::OnHint>(this));
    _reward->OnClickDown().Add(on<&WindowAdventureChallengeCellView::OnReward>(this));
}

void WindowAdventureChallengeCellView::SetData(const ResourceTaskProposal& task,
                                               const ManagersGetters& game) {
    const LocationResourceTaskHandler& tasks = game.LocationManager().ResourceTask();
    const SpriteResources& sprites = game.ResourcesManager().Sprite();
    _task = task;
    // Progress is capped at the goal, so 25 of 20 reads 20/20 and just fills the bar.
    const int goal = task.RequiredDebrisAmount, progress = std::min(tasks.ProgressAmount(task.Order), goal);
    const bool isCollected = tasks.IsCollected(task.Order);
    const bool isReady = tasks.IsReadyToCollect(task);

    _taskImage->SetSprite(sprites.Get(task.Icon));
    const Link<Resource> material = MaterialOf(task);
    // The locale key is built from the upper-case asset name: an asset called wood would give
    // TITLE_WOOD.
    const std::string name = material ? ToUpper(material->AssetName) : "";
    _taskNameText->SetText(Keys::TITLE_RESOURCE_TASK_CLEAR(
        StringExtensions::Localize("TITLE_" + name, LocalesCategory::Resources)));
    // A goal of 0 counts as done, which also avoids a division by zero; 5 of 20 gives 0.25.
    _progressImage->SetValue(goal > 0 ? float(progress) / float(goal) : 1);
    _progressText->SetText(std::to_string(progress) + "/" + std::to_string(goal));
    _checkmark->SetActive(isCollected);
    _readyToClaimIndicator->SetActive(isReady);
    // The hint is of use only while the task is unfinished, so a ready or collected one turns it
    // off.
    _hintButton->SetInteractable(!isCollected && !isReady);
    _taskRewardIcon->SetSprite(sprites.Get(task.RewardResource->AssetName));
    _taskRewardText->SetText(std::to_string(task.RewardResourceAmount));
    // A row filled with new data starts with its tooltip closed, whatever it showed before.
    ToggleTooltip(false);
    _reward->Shake(isReady);
}

// --- the window ---

void WindowAdventureChallengeView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_scroller", Scroller)("_taskCellView", TaskCellView);
    bind("_specialRewardPoolFactory", SpecialRewardPoolFactory);
    bind("_specialRewardTooltipHandler", SpecialRewardTooltip);
    bind("_specialRewardUnclaimed", SpecialRewardUnclaimed)("_specialRewardClaimed", SpecialRewardClaimed);
    bind("_specialRewardHint", SpecialRewardHint);
    bind("_backgroundButton", BackgroundButton);
}

void WindowAdventureChallengeMediator::ShowStart() {
    using Self = WindowAdventureChallengeMediator;
    Target().Scroller->SetSource(this);
    const auto settings = LocationManager().ResourceTask().ResourceTaskSettings();
    ShowRewards(*Target().SpecialRewardPoolFactory, DesignModelExtension::ToModel(settings->SpecialProposals),
                ResourcesManager().Sprite());
    Target().SpecialRewardTooltip->SetActive(false);
    SetSpecialReward();
    Subscribe(Target().SpecialRewardUnclaimed->OnClickDown(), on<&Self::ClaimSpecialReward>(this));
    Subscribe(Target().BackgroundButton->CLICK, on<&Self::DisableTooltips>(this));
    Subscribe(LocationManager().ResourceTask().OnDataUpdated(), on<&Self::UpdateData>(this));
}

void WindowAdventureChallengeMediator::HideStart() {
    Target().SpecialRewardPoolFactory->ReleaseAllInstances();
    // This also kills the delay, which would otherwise call back after the window has gone.
    DisableTooltips();
}

void WindowAdventureChallengeMediator::SetSpecialReward() {
    const LocationResourceTaskHandler& tasks = LocationManager().ResourceTask();
    // Three states: claimed shows the claimed mark, available shows a shaking reward, and anything
    // earlier shows a still reward with the hint.
    const bool isClaimed = tasks.IsResourceSpecialRewardClaimed();
    Target().SpecialRewardClaimed->SetActive(isClaimed);
    Target().SpecialRewardUnclaimed->Object().SetActive(!isClaimed);
    Target().SpecialRewardUnclaimed->Shake(tasks.IsSpecialRewardAvailable());
    Target().SpecialRewardHint->SetActive(!isClaimed && !tasks.IsSpecialRewardAvailable());
}

int WindowAdventureChallengeMediator::GetNumberOfCells(ScrollList&) {
    return int(LocationManager().ResourceTask().TasksData().size());
}

float WindowAdventureChallengeMediator::GetCellViewSize(ScrollList&, int) {
    // Every row has the height of the template, whatever its index.
    return Target().TaskCellView->Object().Rectangle()->Size().Y;
}

Component* WindowAdventureChallengeMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    auto* row = list.GetCell(Target().TaskCellView);
    row->SetData(LocationManager().ResourceTask().TasksData()[size_t(dataIndex)], *this);
    row->OnRewardButtonClick().Add(on<&WindowAdventureChallengeMediator::ClaimReward>(this));
    row->OnHintButtonClick().Add(on<&WindowAdventureChallengeMediator::UseHint>(this));
    return row;
}

void WindowAdventureChallengeMediator::UpdateData() {
    // DisableTooltips stops the special reward's shaking, so it has to come before
    // SetSpecialReward, which starts it again if the reward is available.
    DisableTooltips();
    SetSpecialReward();
    Target().Scroller->ReloadKeepingPosition();
}

void WindowAdventureChallengeMediator::UseHint(WindowAdventureChallengeCellView* row) {
    PlayClick();
    // Read before Close, as the row belongs to this window's list and need not keep its task
    // afterwards.
    const GameValue material = DesignModelExtension::ToGameValue(MaterialOf(row->Task()));
    Close();
    LocationManager().Hint().FindResource(material);
}

// --- rewards ---

void WindowAdventureChallengeMediator::ClaimReward(WindowAdventureChallengeCellView* row) {
    PlayClick();
    LocationResourceTaskHandler& tasks = LocationManager().ResourceTask();
    const int order = row->Task().Order;
    // A collected task ignores the tap, a ready one is paid out, and one still in progress only
    // shows its tooltip for a while.
    if (tasks.IsCollected(order)) return;
    if (tasks.IsReadyToCollect(row->Task())) return Grant(tasks.TakeTaskReward(order), std::to_string(order));
    DisableTooltips();
    row->ToggleTooltip(true);
    _cardWithActiveTooltip = row;
    CloseTooltipsLater();
}

void WindowAdventureChallengeMediator::ClaimSpecialReward() {
    PlayClick();
    LocationResourceTaskHandler& tasks = LocationManager().ResourceTask();
    // The empty text stands where a task's order would be, which the special reward does not have.
    if (tasks.IsSpecialRewardAvailable()) return Grant(tasks.TakeSpecialReward(), "");
    DisableTooltips();
    Target().SpecialRewardTooltip->SetActive(true);
    CloseTooltipsLater();
}

void WindowAdventureChallengeMediator::Grant(std::vector<ResourceAmountModel> rewards, std::string task) {
    auto reward = std::make_shared<WindowRewardData>(
        std::move(rewards), RewardSource{LocationOpenType::LocationResourceTask, std::move(task)});
    // Back captures this mediator, so whileAlive ties the callback to its lifetime.
    reward->Back =
        whileAlive(this, [this] { WindowsManager().Open(WindowType::UI_Window_Adventure_Challenge); });
    WindowsManager().Open(WindowType::UI_Window_Rewards, reward);
    CloseSelf();
}

void WindowAdventureChallengeMediator::DisableTooltips() {
    _tooltipDelayTween.Kill();
    if (_cardWithActiveTooltip) _cardWithActiveTooltip->ToggleTooltip(false);
    _cardWithActiveTooltip = nullptr;
    Target().SpecialRewardTooltip->SetActive(false);
    Target().SpecialRewardUnclaimed->Shake(false);
}

void WindowAdventureChallengeMediator::CloseTooltipsLater() {
    constexpr float TooltipCloseDelay = 5;
    // Each opening first kills the earlier delay, so a tooltip opened 3 seconds after another gets
    // its full 5 seconds and closes at 8. Unscaled keeps the delay independent of the game's time
    // scale.
    _tooltipDelayTween =
        Engine::Tweens()
            .Delay(this, TooltipCloseDelay, on<&WindowAdventureChallengeMediator::DisableTooltips>(this))
            .Unscaled();
}

}  // namespace game
