/*
 * Runs the window of a treasure voyage: a wheel picks a pack of tasks, the rewards reached so far
 * move a ship from chest to chest, and those chests can be claimed. GameEventTaskDataHandler holds
 * the progress; the mediator redraws tasks, chests, wheel and button from it in UpdateWindow when
 * it reports news. A spin picks its sector first and then turns the wheel to it, with redraws held
 * back until it stops. Rows come from pools that are emptied before they are refilled and when the
 * window hides. A small second window introduces the event.
 */
#include "windows/events/WindowEventTasks.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/Engine.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "net/design/DesignModelExtension.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/TimeFormatManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"
#include "windows/info/WindowAttention.h"
#include "windows/info/WindowPageInfo.h"

namespace game {

static const Windows<WindowEventTasksMediator, WindowEventTasksIntroMediator> windows;
static const Components<WindowEventTasksItem, WindowEventTasksWheelItem, WindowEventTasksRewardItem>
    components;
namespace {

using UI = LocalizationKeys::UI;
constexpr float BesideChest = 120;  // where the ship drops anchor
constexpr LocalizationKey SpendToCraft{"TXT_SPEND_TO_CRAFT", LocalesCategory::UI};

using SectorStatus = GameEventTaskSectorStatus;

std::shared_ptr<const Sprite> IconOf(const TreasureMapTask& task, const SpriteResources& sprites) {
    // A task without a resource gets the icon of the order board too, which keeps the other branch
    // from reading a null pointer.
    const bool isOrder = task.Type == TreasureMapTaskType::OrderBoardTasks || !task.Resource;
    return sprites.Get(isOrder ? "OrderBoardTask" : task.Resource->AssetName);
}

std::string TitleOf(TreasureMapTaskType type) {
    switch (type) {
        case TreasureMapTaskType::Collect:
            return UI::TXT_COLLECT;
        case TreasureMapTaskType::Spend:
            return UI::TXT_SPEND;
        case TreasureMapTaskType::SpendToCraft:
            return SpendToCraft;
        case TreasureMapTaskType::OrderBoardTasks:
            return UI::TXT_COMPLETE;
    }
    return {};
}

std::string TitleOf(TaskPackDifficulty difficulty) {
    switch (difficulty) {
        case TaskPackDifficulty::Easy:
            return UI::TXT_EASY;
        case TaskPackDifficulty::Medium:
            return UI::TXT_NORMAL;
        case TaskPackDifficulty::Hard:
            return UI::TXT_HARD;
    }
    return {};
}

}  // namespace

// --- a task ---

void WindowEventTasksItem::Bind(Binder& bind) {
    bind("_hintButton", _hintButton)("_title", _title)("_icon", _icon)("_checkMark", _checkMark);
    bind("_slider", _slider)("_sliderValue", _sliderValue);
    _hintButton->CLICK.Add(on<&WindowEventTasksItem::OnHint>(this));
}

void WindowEventTasksItem::SetData(const GameEventSectorTaskProgress& task,
                                   std::shared_ptr<const Sprite> icon) {
    _taskData = task.TaskData;
    const int target = _taskData.TaskTargetAmount;
    // Progress beyond the goal is cut: 60 of 50 becomes 50/50, and the task counts as done.
    const int progress = std::min(task.ClaimedProgress, target);
    const bool isDone = progress == target;
    // The title names the goods just where there are some; tasks of the order board have the verb
    // alone.
    const bool hasGoods = _taskData.Type != TreasureMapTaskType::OrderBoardTasks && _taskData.Resource;
    _title->SetText(TitleOf(_taskData.Type) +
                    (hasGoods ? ": " + TitleOf(_taskData.Resource->AssetName) : ""));
    _icon->SetSprite(std::move(icon));
    // A target of 0 would leave the slider a range without length, so it ends at 1 at least.
    _slider->SetRange(0, float(std::max(target, 1)));
    _slider->SetValue(float(progress));
    _sliderValue->SetText(std::to_string(progress) + "/" + std::to_string(target));
    _checkMark->SetActive(isDone);
    _hintButton->Object().SetActive(!isDone);
}

// --- a sector ---

void WindowEventTasksWheelItem::Bind(Binder& bind) {
    bind("_itemButton", _itemButton)("_taskImage", _taskImage)("_completed", _completed);
    bind("_backLight", _backLight)("_wedge", _wedge)("_stars", _stars);
    bind("easyColor", _colors[0])("mediumColor", _colors[1])("hardColor", _colors[2]);
    _itemButton->CLICK.Add(on<&WindowEventTasksWheelItem::OnClick>(this));
}

void WindowEventTasksWheelItem::SetData(const GameEventTaskSectorData& sector,
                                        std::shared_ptr<const Sprite> icon, float share) {
    constexpr float Faint = 0.6f;
    _sector = sector;
    const auto difficulty = size_t(sector.Difficulty);
    // Difficulty is the index of the colour; a value past the last colour takes the last one.
    _wedge->SetTint(_colors[std::min(difficulty, std::size(_colors) - 1)]);
    _wedge->FillAmount = share;
    // With eight sectors the share is 0.125, which makes a wedge of 45 degrees turned by 22.5,
    // half its width.
    _wedge->Object().SetLocalAngle(share * 180);  // its middle points up
    for (size_t i = 0; i < _stars.size(); ++i)
        _stars[i]->Object().SetActive(i <= difficulty);
    _taskImage->SetSprite(std::move(icon));
    _taskImage->SetTint(Color(1, 1, 1, sector.GameEventTaskSectorStatus == SectorStatus::Locked ? Faint : 1));
    _completed->SetActive(sector.GameEventTaskSectorStatus == SectorStatus::Completed);
    _backLight->SetActive(sector.IsSelected);
}

// --- a chest ---

void WindowEventTasksRewardItem::Bind(Binder& bind) {
    // The name _chests serves twice: for the images, of which the one matching the reward's type
    // is shown, and for what shakes as a whole.
    bind("_chests", _chests)("_chests", _place)("_score", _score)("_claimed", _claimed)("_light", _light);
    bind("_tooltipHandler", _tooltipHandler)("_rewardFactory", _rewardFactory);
}

void WindowEventTasksRewardItem::SetData(const GameEventTasksReward& reward, bool canClaim, size_t index,
                                         const SpriteResources& sprites) {
    _index = index;
    _canClaim = canClaim;
    for (size_t i = 0; i < _chests.size(); ++i)
        _chests[i]->Object().SetActive(i == size_t(reward.RewardType));
    _score->SetText(std::to_string(reward.RequiredScore));
    _claimed->SetActive(reward.IsClaimed);
    _light->SetActive(canClaim);
    _tooltipHandler->SetActive(false);
    // Chests are set anew with each redraw, so an old shake is stopped before a claimable chest
    // starts its own. That one repeats until it is killed here or in OnDisable.
    _shaking.Kill();
    if (canClaim) _shaking = Engine::Tweens().Shake(_place, 1, 6, 8, 0).Repeat(-1);
    ShowRewards(*_rewardFactory, reward.Reward, sprites);
}

void WindowEventTasksRewardItem::OnPointerUp(PointerEvent& pointer) {
    _tooltipHandler->SetActive(false);
    if (_canClaim && !pointer.IsCancelled) OnClick.Invoke(_index);
}

void WindowEventTasksRewardItem::OnDisable() {
    _shaking.Kill();
    // SetRewards adds a handler whenever it takes a chest from the pool. Handlers left from an
    // earlier use would make one tap claim several times.
    OnClick.RemoveAll();
}

// --- the window ---

void WindowEventTasksView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_timerHandler", TimerHandler)("_timerText", TimerText)("_btnInfo", BtnInfo)("_flynote", Note);
    // Both fields are bound to the same name, so the sectors from WheelItems turn along with
    // Wheel.
    bind("_wheel", Wheel)("_wheel", WheelItems);
    bind("_taskTitle", TaskTitle)("_difficulty", Difficulty)("_taskItems", TaskItems);
    bind("_completedCheckMark", CompletedCheckMark)("_spinButton", SpinButton)("_spinTimer", SpinTimer);
    bind("_spinButtonLabel", SpinButtonLabel)("_claimButton", ClaimButton);
    bind("_rewardItems", RewardItems)("_ship", Ship)("_totalScore", TotalScore);
    bind("_tooltipArrowHandler", TooltipArrow)("_shipPathList", ShipPathList);
}

// Collects the drawn points of the ship's way from one count of chests to another, in the space of
// the ship's parent, as the ship is moved by its local position. The result is empty if nothing is
// drawn for that stretch, and the callers then keep to places they compute.
std::vector<Vec2> WindowEventTasksView::GetPath(int startIndex, int endIndex) const {
    std::vector<Vec2> path;
    const auto& stops = ShipPathList->Children();
    // The list is read with an offset of two: from 0 to 2 takes the children 2 and 3, and from -1
    // to 0 takes child 1. Below -2 the start would wrap round to a huge index and give no points.
    for (auto stop = size_t(startIndex + 2); stop < std::min(size_t(endIndex + 2), stops.size()); ++stop)
        for (const auto& point : stops[stop]->Children())
            path.push_back(Ship->Parent()->ToLocal(point->WorldPosition().XY()));
    return path;
}

GameEventTaskDataHandler& WindowEventTasksMediator::Event() const {
    return GameEventManager().GameEventTaskDataHandler();
}

void WindowEventTasksMediator::ShowStart() {
    using This = WindowEventTasksMediator;
    WindowEventTasksView& view = Target();
    const int seen = Event().Progress().LastRewardUserSeen;
    view.Ship->Rectangle()->SetAnchoredPosition(
        {PlaceOfReward(seen) - BesideChest, view.Ship->Rectangle()->AnchoredPosition().Y});
    // The last point drawn for the stretch before is where that voyage ended, and it takes
    // precedence over the place computed from the chest.
    const std::vector<Vec2> drawn = view.GetPath(seen - 1, seen);
    if (!drawn.empty()) view.Ship->SetLocalPosition(drawn.back());
    UpdateWindow();  // the ship sails on from there
    view.Note->ToggleFlynote(false);
    Subscribe(view.BtnInfo->CLICK, on<&This::OpenInfoWindow>(this));
    Subscribe(view.SpinButton->CLICK, on<&This::SpinClick>(this));
    Subscribe(view.ClaimButton->CLICK, on<&This::ClaimRemainingReward>(this));
    Subscribe(Event().OnSecondTickCallback(), on<&This::UpdateTimer>(this));
    Subscribe(Event().OnProgressUpdated(), on<&This::UpdateWindow>(this));
    Subscribe(Event().OnGameEventStateUpdated(), on<&This::OnStateUpdated>(this));
    UILinkStorageManager().Link(UILinkKey::Window_EventTasks_Info_Button, view.BtnInfo);
    UILinkStorageManager().Link(UILinkKey::Window_EventTasks_FreeSpin_Button, view.SpinButton);
}

void WindowEventTasksMediator::HideStart() {
    // A killed turn doesn't reach OnSpinCompleted. The choice isn't lost by that, as Spin had the
    // handler select the sector before the wheel moved.
    _turning.Kill();
    _sailing.Complete();
    WindowEventTasksView& view = Target();
    view.WheelItems->ReleaseAllInstances();
    view.TaskItems->ReleaseAllInstances();
    view.RewardItems->ReleaseAllInstances();
    // When the voyage is over, the player gets all that was reached and not yet claimed.
    if (Event().IsEventStateComplete()) Event().ClaimRemainingReward();
}

// Spin selects the sector before the turn, so a redraw during it would give the result away and
// set the wheel to its goal.
void WindowEventTasksMediator::UpdateWindow() {
    if (_turning.IsRunning()) return;  // the window is updated when the wheel has stopped
    SetTasks();
    SetRewards();
    SetWheel();
    SetSpinButton();
    UpdateTimer();
    // Sail marks the stretch as seen, so it waits until the window is open and the player can
    // watch.
    if (Status() == StatusWindow::Open) Sail();
}

void WindowEventTasksMediator::UpdateTimer() {
    const int left = Event().TimeLeftEvent();
    WindowEventTasksView& view = Target();
    view.TimerHandler->SetActive(Event().IsTimerActivated());
    view.TimerText->SetText(TimeFormatManager().FormatLeft(left));
    // The countdown is shown while a spin has to be paid for; with a free one in hand it is
    // hidden.
    view.SpinTimer->Object().SetActive(!Event().IsAllRewardReceived() && Event().CanSpin() &&
                                       Event().FreeSpinsCount() <= 0);
    view.SpinTimer->SetText(std::string(UI::TXT_EVENT_TASK_FREE_SPIN) + " " +
                            TimeFormatManager().FormatLeft(Event().TimeLeftFreeSpin()));
}

// --- the tasks ---

void WindowEventTasksMediator::SetTasks() {
    WindowEventTasksView& view = Target();
    const GameEventTaskSectorData* selected = Event().SelectedSectorData();
    const bool isFinished = Event().IsAllRewardReceived(), isOver = Event().IsEventStateComplete();
    // Implies that there is a selected sector, so the uses of it below need no check of their own.
    const bool isWorking = selected && !isFinished && !isOver;
    const bool isPackDone = isWorking && selected->GameEventTaskSectorStatus == SectorStatus::Completed;

    // The first condition that holds wins: with all rewards received and the event over, the title
    // says finished, not ended.
    const std::string title = isFinished   ? UI::TXT_EVENT_TASKS_FINISHED
                              : isOver     ? UI::TXT_EVENT_TASKS_ENDED
                              : isPackDone ? UI::TXT_EVENT_TASKS_COMPLETE
                              : isWorking  ? UI::TXT_EVENT_TASKS_COMPLETE_ALL
                                           : UI::TXT_EVENT_TASKS_EMPTY;
    view.TaskTitle->SetText(title);
    view.CompletedCheckMark->SetActive(isFinished || isOver || isPackDone);
    view.TooltipArrow->SetActive(isPackDone && Event().CanSpin());
    view.ClaimButton->Object().SetActive((isFinished || isOver) && !Event().GetUnclaimedReward().empty());
    view.Difficulty->Object().SetActive(isWorking);
    if (isWorking) view.Difficulty->SetText(TitleOf(selected->Difficulty));

    view.TaskItems->ReleaseAllInstances();
    if (!isWorking || isPackDone) return;
    for (const GameEventSectorTaskProgress& task : selected->GameEventTaskProgressData) {
        auto* row = view.TaskItems->Get<WindowEventTasksItem>();
        row->SetData(task, IconOf(task.TaskData, ResourcesManager().Sprite()));
        row->OnHintButtonClick.Add(on<&WindowEventTasksMediator::OnHintClick>(this));
    }
}

void WindowEventTasksMediator::OnHintClick(const TreasureMapTask& task) {
    // The task is copied, since the hint is used after closing, when the row it came from has been
    // released.
    CloseThen([this, task = task](const WindowData&) { LocationManager().Hint().UseHint(task); });
}

// --- the wheel ---

void WindowEventTasksMediator::SetSpinButton() {
    WindowEventTasksView& view = Target();
    view.SpinButton->Object().SetActive(!Event().IsAllRewardReceived() && Event().CanSpin());
    const int free = Event().FreeSpinsCount();
    // One free spin gives the bare label, three give the label with ": 3", and none gives the paid
    // label followed by the price.
    std::string text = free > 0 ? UI::BTN_FREE_SPIN : UI::BTN_PAY_SPIN;
    if (free > 1) text += ": " + std::to_string(free);
    view.SpinButtonLabel->SetText(text + SpinPrice());
}

// Empty for a free spin, so the button and the question about a refresh can append it without a
// check.
std::string WindowEventTasksMediator::SpinPrice() const {
    if (Event().FreeSpinsCount() > 0) return {};
    const ResourceAmountModel cost = Event().CurrentSpinCost();
    return "  " + RichTextIconExtension::GetImageResource(NameOf(cost.Resource)) +
           std::to_string(cost.Amount);
}

// The selected sector rests at the pointer, above the wheel.
void WindowEventTasksMediator::SetWheel() {
    WindowEventTasksView& view = Target();
    view.WheelItems->ReleaseAllInstances();
    const std::vector<GameEventTaskSectorData>& sectors = Event().Progress().AllSectorsData;
    const float share = 1 / float(std::max(sectors.size(), size_t(1)));
    WindowEventTasksWheelItem* selected = nullptr;
    for (const GameEventTaskSectorData& sector : sectors) {
        auto* item = view.WheelItems->Get<WindowEventTasksWheelItem>();
        // Sector 2 of 8 lies at -90 degrees. If it is selected, the wheel is turned by 90 and the
        // two cancel out, which brings it to the top.
        const float degrees = -float(sector.SectorIndex) * 360 * share;
        item->Object().SetLocalAngle(degrees);
        const auto& tasks = sector.GameEventTaskProgressData;
        item->SetData(sector,
                      tasks.empty() ? nullptr : IconOf(tasks.front().TaskData, ResourcesManager().Sprite()),
                      share);
        item->OnItemButtonClick.Add(on<&WindowEventTasksMediator::OnSectorClick>(this));
        if (!sector.IsSelected) continue;
        view.Wheel->SetLocalAngle(-degrees);
        selected = item;
    }
    if (selected) selected->Object().SetAsLastSibling();  // it shines over its neighbours
}

void WindowEventTasksMediator::OnSectorClick(const GameEventTaskSectorData& sector) {
    const auto text = [&]() -> std::string {
        switch (sector.GameEventTaskSectorStatus) {
            case SectorStatus::Completed:
                return UI::TXT_FLYNOTE_EVENT_TASKS_COMPLETED_PACK;
            case SectorStatus::Locked:
                return UI::TXT_FLYNOTE_EVENT_TASKS_LOCK_PACK;
            case SectorStatus::Active:
                break;
        }
        return sector.IsSelected ? UI::TXT_FLYNOTE_EVENT_TASKS_ACTIVE_PACK
                                 : UI::TXT_FLYNOTE_EVENT_TASKS_AVAILABLE_PACK;
    };
    Target().Note->OpenFlynote(text());
}

void WindowEventTasksMediator::SpinClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    const GameEventTaskSectorData* selected = Event().SelectedSectorData();
    // Without an unfinished pack to lose, the spin goes straight to BuySpin. Otherwise the pack
    // would be replaced, so a question with the price comes first, and BuySpin needn't ask again.
    if (!selected || selected->GameEventTaskSectorStatus == SectorStatus::Completed) return BuySpin(true);
    OpenWindowAbove(
        WindowType::UI_Window_EventTasks_RefreshTask,
        std::make_shared<WindowAttentionData>(
            UI::TITLE_EVENT_TASKS_REFRESH, std::string(UI::TXT_EVENT_TASKS_REFRESH_DESCRIPTION) + SpinPrice(),
            UI::BTN_REFRESH, whileAlive(this, [this] { BuySpin(false); })));
}

void WindowEventTasksMediator::BuySpin(bool asksFirst) {
    if (_turning.IsRunning()) return;
    const ResourceAmountModel cost = Event().CurrentSpinCost();
    if (Event().FreeSpinsCount() > 0 || cost.Amount <= 0) return Spin();
    ConfirmPayment(*this,
                   {.Amount = cost.Amount,
                    .Currency = cost.Resource,
                    .Question = StringExtensions::Localize("TXT_BUY_SPIN", LocalesCategory::UI),
                    .AsksFirst = asksFirst,
                    .OpenType = LocationOpenType::WindowEventTasks},
                   [this] { Spin(); });
}

void WindowEventTasksMediator::Spin() {
    constexpr float Seconds = 1.5f, WholeTurns = 2;
    // Checked again because a payment may be confirmed some time after BuySpin has looked.
    if (_turning.IsRunning()) return;
    const int index = Event().SelectSector();
    if (index < 0) return;
    WindowEventTasksView& view = Target();
    // UpdateWindow decides about the button again when the wheel has stopped.
    view.SpinButton->Object().SetActive(false);
    // The same angle that SetWheel gives the wheel for this sector, so the redraw after the stop
    // doesn't make it jump.
    const float goal = float(index) * 360 / float(Event().Progress().AllSectorsData.size());
    const float now = view.Wheel->LocalAngle();
    // How far the wheel must turn back to reach the goal, from 0 to just under 360. For index 3 of
    // 8 and a wheel at 45 the goal is 135: the remainder of 630 is 270, and 45 - 270 - 720 = -945,
    // which is 135 less three turns. The 720 keeps the dividend from being negative, as fmod would
    // then give a negative remainder.
    const float back = std::fmod(now - goal + 720, 360.f);
    _turning = Engine::Tweens()
                   .Turn(view.Wheel, now - back - 360 * WholeTurns, Seconds)
                   .OnComplete(whileAlive(this, [this] { OnSpinCompleted(); }));
}

void WindowEventTasksMediator::OnSpinCompleted() {
    // Cleared first, or UpdateWindow might still see a running turn and return at once.
    _turning = {};
    Target().Note->ToggleFlynote(false);  // it would cover the new tasks
    UpdateWindow();
}

// --- the voyage ---

float WindowEventTasksMediator::PlaceOfReward(int reached) const {
    // Chests are spread evenly over the width, measured from its middle. With five chests on 1000,
    // a count of 0 gives the left edge at -500, 1 gives -300 and 5 gives 500. The chest at index i
    // therefore stands at the place of i + 1.
    const float width = Target().RewardItems->Object().Rectangle()->Size().X;
    const int count = int(Event().Progress().TreasureMapReward.size());
    return (float(reached) / float(std::max(count, 1)) - 0.5f) * width;
}

void WindowEventTasksMediator::SetRewards() {
    WindowEventTasksView& view = Target();
    view.TotalScore->SetText(std::to_string(Event().Progress().TotalScore));
    view.RewardItems->ReleaseAllInstances();
    const std::vector<GameEventTasksReward>& rewards = Event().Progress().TreasureMapReward;
    for (size_t i = 0; i < rewards.size(); ++i) {
        auto* chest = view.RewardItems->Get<WindowEventTasksRewardItem>();
        UiRect& rect = *chest->Object().Rectangle();
        rect.SetAnchoredPosition({PlaceOfReward(int(i) + 1), rect.AnchoredPosition().Y});
        // A copy, since ReplaceOwned works on the goods to be shown and the progress itself must
        // stay as it is.
        GameEventTasksReward reward = rewards[i];
        if (!reward.IsClaimed) FlyingEffectsManager().BufferData().ReplaceOwned(reward.Reward);
        chest->SetData(reward, Event().CanClaimReward(reward), i, ResourcesManager().Sprite());
        chest->OnClick.Add(on<&WindowEventTasksMediator::GetReward>(this));
    }
    // The arrow goes to the first chest not yet claimed: with the first two of five claimed, that
    // is index 2, whose place is that of count 3.
    const auto next = std::ranges::find(rewards, false, &GameEventTasksReward::IsClaimed);
    UiRect& arrow = *view.TooltipArrow->Rectangle();
    arrow.SetAnchoredPosition({PlaceOfReward(int(next - rewards.begin()) + 1), arrow.AnchoredPosition().Y});
}

// The ship sails over the waves, from the chest where the player saw it last to the latest that was reached.
void WindowEventTasksMediator::Sail() {
    constexpr float SecondsPerChest = 2, Wave = 26;
    const int seen = Event().Progress().LastRewardUserSeen, reached = Event().GetCompletedRewardsCount();
    if (seen >= reached) return;
    const Ref<SceneObject>& ship = Target().Ship;
    const float y = ship->LocalPosition().Y, step = PlaceOfReward(1) - PlaceOfReward(0);
    std::vector<Vec2> way;
    for (int i = seen; i < reached; ++i) {
        // With a step of 200 and the left edge at -500, the first leg runs from -620 over a wave
        // at -520 to -420, which is 120 before the first chest at -300.
        const float start = PlaceOfReward(i) - BesideChest;
        // Evenly spaced: a curve through other points would turn back now and then.
        way.push_back({start + step / 2, y + (i % 2 == 0 ? Wave : -Wave)});
        way.push_back({start + step, y});
    }
    if (const auto drawn = Target().GetPath(seen, reached); !drawn.empty()) way = drawn;
    // Ends an earlier voyage, so two tweens don't pull at the ship.
    _sailing.Complete();
    _sailing = Engine::Tweens().MoveLocalAlong(ship, way, SecondsPerChest * float(reached - seen));
    // Marks this stretch as watched, so the next UpdateWindow doesn't sail it again.
    Event().UpdateLastRewardUserSeen();
}

void WindowEventTasksMediator::GetReward(size_t index) {
    CloseThen([this, index](const WindowData&) { Event().ClaimReward(index); });
}

void WindowEventTasksMediator::ClaimRemainingReward() {
    CloseThen([this](const WindowData&) { Event().ClaimRemainingReward(); });
}

void WindowEventTasksMediator::OpenInfoWindow() {
    OpenWindowAbove(WindowType::UI_Window_EventTasksInfo,
                    std::make_shared<WindowPageInfoData>("TXT_EVENT_TASKS_INFO_"));
}

// --- the introduction ---

void WindowEventTasksIntroView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_goButton", GoButton);
}

void WindowEventTasksIntroMediator::ShowStart() {
    // Who has not yet completed such an event gets no close button and has to go on by GoButton.
    Target().IsVisibleButtonClose(GameEventManager().GameEventTaskDataHandler().CompletedEventsCount() > 0);
    Subscribe(Target().GoButton->CLICK, on<&WindowEventTasksIntroMediator::OnGoButtonClick>(this));
    UILinkStorageManager().Link(UILinkKey::Window_EventTasksIntro_Go_Button, Target().GoButton);
}

void WindowEventTasksIntroMediator::OnGoButtonClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    GameEventManager().GameEventTaskDataHandler().OpenEventWindow();
    Close();
}

}  // namespace game
