/*
 * Shows the day's task from the location's handler: a row for each wish, the rewards, a character
 * and the time left. ShowTask rebuilds all of this on opening, on a new task and on completion,
 * while a change of a value just refreshes the rows in place. When the whole task is done, a flag
 * is set and a tween closes the window, and HideStart collects the reward and opens the rewards
 * window. A row's search button leads to UseHint, which closes the window and points the player to
 * what the wish needs.
 */
#include "windows/visitors/WindowDailyTask.h"

#include <algorithm>
#include <memory>
#include <string>
#include <utility>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "content/resources/UICharacterResources.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/animation/Figure.h"
#include "engine/base/Text.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/orders/LocationDailyTaskHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "ui/TimeFormatManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/data/WindowRewardData.h"
#include "windows/info/WindowPageInfo.h"

namespace game {

static const Windows<WindowDailyTaskMediator> windows;
static const Components<WindowDailyTaskItem> components;

// --- a wish ---

void WindowDailyTaskItem::Bind(Binder& bind) {
    bind("_icon", _icon)("_searchButton", _searchButton)("_taskText", _taskText)("_checkMark", _checkMark);
    bind("_slider", _slider)("_sliderText", _sliderText);
    // Added here rather than in Show, which runs again at each refresh and would pile up handlers.
    _searchButton->CLICK.Add(on<&WindowDailyTaskItem::Search>(this));
}

void WindowDailyTaskItem::Show(const BaseWindowMediator& window, const DailySubTaskData& task,
                               GameValue resource) {
    // The row keeps its own copy, because Search hands the wish out on a later click, when the
    // caller's data may have changed.
    _task = task;
    const bool isOrders = task.Type == DailyTaskType::OrderBoardTasks;
    // The name is the key of the sprite and, for wishes other than orders, of the title in the
    // text. Orders without a resource have no such name and use OrderBoardTask.
    const std::string name(isOrders && resource == GameValue::None ? "OrderBoardTask" : NameOf(resource));
    _icon->SetSprite(window.ResourcesManager().Sprite().Get(name));
    if (isOrders) {
        _taskText->SetText(LocalizationKeys::UI::TXT_DAILY_TASK_NAME_ORDER_BOARD(task.Needed()));
    } else if (task.Type == DailyTaskType::Collect) {
        // This text carries no amount, unlike the other two; the player reads it from the slider's
        // text.
        _taskText->SetText(LocalizationKeys::UI::TXT_DAILY_TASK_NAME_COLLECT(TitleOf(name)));
    } else {
        _taskText->SetText(LocalizationKeys::UI::TXT_DAILY_TASK_NAME_CONSUME(task.Needed(), TitleOf(name)));
    }
    _slider->SetRange(0, float(task.Needed()));
    // Capped at what is needed, so 12 collected out of 10 shows as 10/10 and the slider stays
    // within its range.
    const int progress = std::min(task.CompletedResourceAmount, task.Needed());
    _slider->SetValue(float(progress));
    _sliderText->SetText(std::to_string(progress) + "/" + std::to_string(task.Needed()));
    _searchButton->Object().SetActive(!task.IsComplete);
    _checkMark->SetActive(task.IsComplete);
}

void WindowDailyTaskView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_infoButton", InfoButton)("_timerValue", TimerValue)("_characterContainer", CharacterContainer);
    bind("_speech", Speech)("_tasks", Tasks)("_rewards", Rewards);
}

// --- the window ---

LocationDailyTaskHandler& WindowDailyTaskMediator::Handler() const {
    return LocationManager().DailyTask();
}

// A wish holds just a resource id. The design settings turn it into the GameValue that names
// sprites and titles and that the hints search for.
GameValue WindowDailyTaskMediator::ResourceOf(const DailySubTaskData& task) const {
    return DesignModelExtension::ToGameValue(
        DesignModelManager().GameObjectsSettings.GetResourcesSettings(task.ResourceId));
}

void WindowDailyTaskMediator::ShowStart() {
    using This = WindowDailyTaskMediator;
    Subscribe(Handler().OnSecondTickCallback, on<&This::UpdateTimer>(this));
    Subscribe(Handler().OnTaskReady, on<&This::OnNewTask>(this));
    // Things that were still flying to the player may complete the task while the window is open.
    Subscribe(Handler().OnSubTaskCompleted, on<&This::ShowTask>(this));
    Subscribe(Handler().OnTaskCompleted, on<&This::ShowTask>(this));
    Subscribe(GameValuesManager().All().UIChanged(), on<&This::ShowProgress>(this));
    Subscribe(Target().InfoButton->CLICK, on<&This::OnInfoClick>(this));
    ShowTask();
}

void WindowDailyTaskMediator::ShowTask() {
    WindowDailyTaskView& view = Target();
    // Both pools are emptied before the task is looked up, so that without a task no old rows or
    // rewards remain, and a rebuild doesn't add to the earlier ones.
    view.Tasks->ReleaseAllInstances();
    view.Rewards->ReleaseAllInstances();
    const DailyTaskData* task = Handler().Task();
    // Worked out anew at each rebuild, so that an unfinished task that replaces a finished one
    // also withdraws the claim.
    _isClaiming = task && task->IsComplete && !task->IsRewardCollected;
    if (!task) {
        MVC::Log::Info(Channel::DailyTask, "[WindowDailyTaskMediator] Can't find active daily task");
        return;
    }
    ShowCharacter(task->Character);
    for (const DailySubTaskData& part : task->SubTasks) {
        auto* item = view.Tasks->Get<WindowDailyTaskItem>();
        item->Show(*this, part, ResourceOf(part));
        // Added for each row taken from the pool, since a row drops its listeners in OnDisable.
        item->OnHintClicked.Add(on<&WindowDailyTaskMediator::UseHint>(this));
    }
    ShowRewards(*view.Rewards, task->Rewards, ResourcesManager().Sprite());
    // Fills in the time at once, as the handler's next tick may be up to a second away.
    UpdateTimer(Handler().TimeToUpdate());
    if (_isClaiming) {
        // Leaves the player half a second to see the finished task. The tween is kept so that
        // HideStart can kill it if the player closes the window sooner.
        _closing =
            Engine::Tweens().Delay(this, 0.5f, on<&WindowDailyTaskMediator::CloseSelf>(this)).Unscaled();
    }
}

// Rows and wishes are matched by position, which relies on ShowTask having made the rows in the
// order of SubTasks. The smaller count bounds the loop: with 3 rows and 2 wishes, rows 0 and 1 are
// refreshed. Without a task nothing is touched.
void WindowDailyTaskMediator::ShowProgress(GameValue, int) {
    const DailyTaskData* task = Handler().Task();
    const auto wishes = Target().Tasks->Object().GetAllInChildren<WindowDailyTaskItem>();
    for (size_t i = 0; task && i < std::min(wishes.size(), task->SubTasks.size()); ++i)
        wishes[i]->Show(*this, task->SubTasks[i], ResourceOf(task->SubTasks[i]));
}

void WindowDailyTaskMediator::ShowCharacter(const std::string& character) {
    SceneObject& container = *Target().CharacterContainer;
    // ShowTask may run several times while the window is open, so the figures of earlier runs are
    // removed first, hidden ones too.
    for (Figure* before : container.GetAllInChildren<Figure>(true))
        before->Object().Destroy();
    // The character's name makes both keys: Farmer would give the text TXT_DAILY_TASK_FARMER and
    // the figure QV_UI_Farmer. Only the text key is in capitals.
    Target().Speech->SetText(
        StringExtensions::Localize("TXT_DAILY_TASK_" + ToUpper(character), LocalesCategory::UI));
    // The figure is not essential: without one, the speech and the wishes still show. A figure
    // that can't play Quest_Default falls back to Default.
    Figure* figure = ResourcesManager().UICharacter().TryGetInstance("QV_UI_" + character, &container);
    if (!figure) {
        MVC::Log::Info(Channel::DailyTask, "[WindowDailyTaskMediator] Character is null");
    } else if (!figure->Play("Quest_Default", true)) {
        figure->Play("Default", true);
    }
}

// The player gets the reward however the window closes.
void WindowDailyTaskMediator::HideStart() {
    // Killed before any early return, or the tween could still fire after the player has closed
    // the window by hand.
    _closing.Kill();
    // The flag is cleared as it is read, so one claim can't be handled twice. It dates from the
    // last rebuild, which is why the handler is asked again below.
    if (!std::exchange(_isClaiming, false)) return;
    const DailyTaskData* today = Handler().Task();
    if (!today || !today->IsComplete || today->IsRewardCollected) return;  // a new day has begun
    // Copied before CollectReward, which may change the handler's task, while the rewards window
    // still needs its rewards and order.
    const DailyTaskData task = *today;
    Handler().CollectReward();
    WindowsManager().Open(
        WindowType::UI_Window_Rewards,
        std::make_shared<WindowRewardData>(
            task.Rewards, RewardSource{LocationOpenType::LocationDailyTask, std::to_string(task.Order)}));
}

void WindowDailyTaskMediator::UpdateTimer(int timeLeft) {
    Target().TimerValue->SetText(TimeFormatManager().FormatLeft(timeLeft));
}

void WindowDailyTaskMediator::OnInfoClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    OpenWindowAbove(WindowType::UI_Window_DailyTask_Info, std::make_shared<WindowPageInfoData>("TXT_DT_"));
}

// The window closes before the hint starts, so that it doesn't cover the map. The wish outlives
// the closing because Search passes a temporary copy, which lasts until this call returns, and not
// the row's own field.
void WindowDailyTaskMediator::UseHint(const DailySubTaskData& task) {
    LocationHintHandler& hints = LocationManager().Hint();
    Close();
    switch (task.Type) {
        case DailyTaskType::Collect:
            hints.FindResource(ResourceOf(task));
            break;
        case DailyTaskType::Spend: {
            // Spending has no single place to point at, so a note opens in the middle of the
            // screen instead: on 1920 by 1080 its anchor is 960, 540. An earlier hint's tooltip is
            // closed first.
            hints.TooltipHint().CloseHintTooltip();
            const Vec2Int screen = Engine::Renderer().ScreenSize();
            TooltipManager().Open(TooltipType::UI_Window_Flynote,
                                  {.Anchor = UIAnchor::Screen({float(screen.X) / 2, float(screen.Y) / 2}),
                                   .Text = LocalizationKeys::UI::TXT_FLYNOTE_EVENT_TASKS_SPEND});
            break;
        }
        case DailyTaskType::SpendToCraft:
            hints.FindMapObjectByType(task.BuildingAssetName);
            break;
        case DailyTaskType::OrderBoardTasks:
            hints.FindMapObjectByType("Building_OrderBoard");
            break;
    }
}

}  // namespace game
