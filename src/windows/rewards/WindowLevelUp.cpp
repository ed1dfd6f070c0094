/*
 * Gathers, shows and pays the rewards for a reached level. The trigger asks for the window when
 * the level passes the last collected one, and OnRequest notes whether rewards are owed. ShowStart
 * checks this again, gathers the rewards and makes the mediator the source of both lists; HideEnd
 * pays. What is paid is kept in one list, apart from the two lists that are shown, and the last
 * collected level ties the steps together.
 */
#include "windows/rewards/WindowLevelUp.h"

#include <algorithm>
#include <utility>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/managers/ManagersContexts.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/AutoWindows.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowLevelUpMediator> windows;
static const Components<WindowLevelUpOpenedItemView, WindowLevelUpRewardView> components;

namespace {

// The frame of a list grows with its cells, up to this many of them, and has a border.
constexpr int MAX_SLOTS_VIEW_MAIN = 3;
constexpr int MAX_SLOTS_VIEW_ADDITIONAL = 5;
constexpr float SCROLL_MAIN_OFFSET_WIDTH = 220;
constexpr float SCROLL_ADDITIONAL_OFFSET_WIDTH = 320;

// Changes the width only. With cells of 100, a border of 220 and a limit of 3, five cells give
// 520; an empty list still gets room for one cell, 320.
void Fit(UiRect& frame, size_t cells, int maxCells, float cellSize, float border) {
    const int shown = std::clamp(int(cells), 1, maxCells);
    frame.SetSize({cellSize * float(shown) + border, frame.Size().Y});
}

// The rewards come into sight one after the other.
void PopUp(SceneObject& cell, float delay) {
    // Cells are reused, and an earlier tween still running on this one would fight with the new
    // one over the scale.
    Engine::Tweens().Kill(&cell);
    // Set at once, so that the cell stays out of sight until its delay is over.
    cell.SetLocalScale({0, 0});
    Engine::Tweens().Scale(&cell, 1, 0.35f).After(delay).With(Ease::OutBack);
}

class LevelUpTrigger : public AutoWindowTrigger<int> {
    Listeners<int>& Source() override { return GameValuesManager().Level().Changed(); }
    // False again as soon as the rewards of this level have been collected, so the same level does
    // not ask for the window twice.
    bool Condition(const int& level) override {
        return UserManager().SyncData().LastCollectedLevelReward < level;
    }
    WindowType Window() const override { return WindowType::UI_Window_LevelUp; }
    std::shared_ptr<WindowData> Data() override {
        // Takes the level at the moment the data is made, not the one that was passed to
        // Condition.
        return std::make_shared<WindowLevelUpData>(GameValuesManager().Level().Value());
    }
};

}  // namespace

std::unique_ptr<IAutoWindowTrigger> LevelUpAutoWindowTrigger() {
    return std::make_unique<LevelUpTrigger>();
}

void WindowLevelUpData::OnRequest(ManagersContexts& managers) {
    // With level 4 collected last, a window for level 5 is owed and one for level 4 is not. The
    // answer is kept, since the collected level may change before the window is shown.
    IsOwed = managers.UserManager->SyncData().LastCollectedLevelReward < Level;
}

void WindowLevelUpRewardView::Bind(Binder& bind) {
    bind("_icon", _icon)("_countText", _countText);
}

void WindowLevelUpRewardView::SetView(std::shared_ptr<const Sprite> icon, std::string_view count) {
    _icon->SetSprite(std::move(icon));
    _countText->SetText(count);
}

void WindowLevelUpOpenedItemView::Bind(Binder& bind) {
    bind("_icon", _icon)("_countText", _countText)("_newText", _newText)("_maxText", _maxText);
    bind("_countHolder", _countHolder)("_newHolder", _newHolder)("_maxHolder", _maxHolder);
}

// The callers pass either a reward or a building, never both flags at once, so exactly one holder
// is visible: the plain count for a reward, "new" for a new building, and "max" for one known
// before.
void WindowLevelUpOpenedItemView::SetView(std::shared_ptr<const Sprite> icon, int count, bool isNew,
                                          bool isReward) {
    _icon->SetSprite(std::move(icon));
    _countText->SetText(std::to_string(count));
    _newText->SetText(LocalizationKeys::UI::TXT_NEW_AMOUNT(count));
    _maxText->SetText(LocalizationKeys::UI::TXT_MAX_AMOUNT(count));
    _countHolder->SetActive(isReward);
    _newHolder->SetActive(isNew);
    _maxHolder->SetActive(!isNew && !isReward);
}

void WindowLevelUpView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_levelText", LevelText)("_levelLabel", LevelLabel)("_awesomeButtonLabel", AwesomeButtonLabel);
    bind("_mainList", MainList)("_additionalList", AdditionalList);
    bind("_mainRect", MainRect)("_additionalRect", AdditionalRect);
    bind("_mainCell", MainCell)("_additionalCell", AdditionalCell);
}

void WindowLevelUpMediator::ShowStart() {
    // The window has waited for its turn. Meanwhile the player may have got the rewards in another one, or a
    // scene has begun; after the scene the window is asked for again.
    const bool isSeen = UserManager().SyncData().LastCollectedLevelReward >= Data().Level;
    // Leaves before _isShown is set, so HideEnd pays nothing for a window that was never really
    // shown.
    if (Data().IsOwed && (isSeen || Scenarios().Director().Processing())) return CloseSelf();
    _isShown = true;
    // Comes before the lists get their source, because the number of cells is read from what it
    // finds.
    FindRewards();
    WindowLevelUpView& view = Target();
    UILinkStorageManager().Link(UILinkKey::Window_LevelUp_Close_Button, view.CloseButton);
    view.LevelText->SetText(std::to_string(Data().Level));
    view.LevelLabel->SetText(std::string(LocalizationKeys::UI::TXT_LEVEL_UP));
    view.AwesomeButtonLabel->SetText(std::string(LocalizationKeys::UI::BTN_AWESOME));
    view.AdditionalList->SetSource(this);
    view.MainList->SetSource(this);
    // The frames get their size from the rewards found above, and before the lists are reloaded,
    // so the cells are laid out in the final frames.
    UpdateContainerSize();
    view.AdditionalList->Reload();
    view.MainList->Reload();
}

// Builds the three lists from scratch: what is paid, and what each of the two scroll lists shows.
void WindowLevelUpMediator::FindRewards() {
    _rewards.clear();
    _mainRewards.clear();
    _openedItems.clear();
    // The player may never have got the rewards of earlier levels.
    const int first = Data().IsOwed ? UserManager().SyncData().LastCollectedLevelReward + 1 : Data().Level;
    std::vector<ResourceAmountModel> additional;
    for (int each = first; each <= Data().Level; ++each) {
        const auto level = DesignModelManager().GameObjectsSettings.GetLevelSettings(each);
        // A level without settings adds nothing, but the levels after it still count.
        if (!level) continue;
        for (const ResourceAmountModel& reward : SortedByOrder(DesignModelExtension::ToModel(level->Rewards)))
            Combine(_mainRewards, reward);
        for (const ResourceAmountModel& reward :
             SortedByOrder(DesignModelExtension::ToModel(level->AdditionalRewards)))
            Combine(additional, reward);
    }
    // Main and additional rewards together are what gets paid. The buildings below are only shown.
    _rewards = _mainRewards;
    _rewards.insert(_rewards.end(), additional.begin(), additional.end());
    // The additional rewards come first in the second list, marked as rewards so that they show a
    // plain count.
    for (const ResourceAmountModel& reward : additional)
        _openedItems.push_back({std::string(NameOf(reward.Resource)), reward.Amount, false, true});
    // Only the reached level is asked for here, even when the rewards cover several levels.
    for (const auto& [type, count, isNew] :
         LocationManager().MapObjectSettings().GetBuildingsByLevel(Data().Level))
        _openedItems.push_back({type, count, isNew, false});
}

void WindowLevelUpMediator::UpdateContainerSize() {
    Fit(*Target().AdditionalRect, _openedItems.size(), MAX_SLOTS_VIEW_ADDITIONAL,
        WindowLevelUpOpenedItemView::SIZE, SCROLL_ADDITIONAL_OFFSET_WIDTH);
    Fit(*Target().MainRect, _mainRewards.size(), MAX_SLOTS_VIEW_MAIN, WindowLevelUpRewardView::SIZE,
        SCROLL_MAIN_OFFSET_WIDTH);
    // Fit leaves room for one cell even in an empty list, so without this an empty frame would be
    // seen.
    Target().AdditionalRect->Object().SetActive(!_openedItems.empty());
}

// One source serves both lists, so the list that asks decides which vector is counted. GetCellView
// has to choose the same way, or the index could run past the end.
int WindowLevelUpMediator::GetNumberOfCells(ScrollList& list) {
    return int(IsMain(list) ? _mainRewards.size() : _openedItems.size());
}

float WindowLevelUpMediator::GetCellViewSize(ScrollList& list, int) {
    return IsMain(list) ? WindowLevelUpRewardView::SIZE : WindowLevelUpOpenedItemView::SIZE;
}

Component* WindowLevelUpMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    Component* cell = nullptr;
    if (IsMain(list)) {
        const auto& [order, value, amount] = _mainRewards[size_t(dataIndex)];
        // An amount of 5 reads "MAX+5" for the energy limit and just "5" for other values.
        const char* more = value == GameValue::EnergyMax ? "MAX+" : "";
        auto* reward = list.GetCell(Target().MainCell);
        reward->SetView(ResourcesManager().Sprite().Get(NameOf(value)), more + std::to_string(amount));
        cell = reward;
    } else {
        const OpenedItem& item = _openedItems[size_t(dataIndex)];
        auto* opened = list.GetCell(Target().AdditionalCell);
        opened->SetView(ResourcesManager().Sprite().Get(item.Icon), item.Count, item.IsNew, item.IsReward);
        cell = opened;
    }
    // Only cells made before the window has appeared pop up; later ones, as from scrolling, are
    // there at once. The third main cell waits 0.5 + 0.24 = 0.74, the third additional one 1.14,
    // so the main list leads.
    if (!HasAppeared()) PopUp(cell->Object(), (IsMain(list) ? 0.5f : 0.9f) + 0.12f * float(dataIndex));
    return cell;
}

// The player gets the rewards however the window was closed, and whichever opens next.
void WindowLevelUpMediator::HideEnd() {
    // Taking the flag back while reading it makes the payment happen once for each showing, even
    // if this is called again.
    if (std::exchange(_isShown, false)) PayRewards();
}

void WindowLevelUpMediator::PayRewards() const {
    // Marks the level as collected before anything is added. Another owed window still waiting for
    // this level then closes itself in ShowStart instead of paying a second time.
    UserManager().SetLastCollectedLevelReward(Data().Level);
    GameValuesManager().Level().UpdateUIValue();
    for (const ResourceAmountModel& reward : _rewards)
        GameValuesManager().All().Add(reward.Resource, reward.Amount, true);
    // Reports the same list that was just added, as one event under the reached level, even if it
    // was gathered over several.
    AnalyticsManager().AnalyticsHandler().SendRewardAnalytics(_rewards, LocationOpenType::WindowLevelUp,
                                                              std::to_string(Data().Level),
                                                              ProductMovementAction::Rewarded);
}

void WindowLevelUpMediator::PlayOpenPopupSound() const {
    SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Level_Up);
}

}  // namespace game
