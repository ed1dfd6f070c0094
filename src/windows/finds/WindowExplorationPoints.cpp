/*
 * Draws the exploration milestones as a scrolling track and lets the player claim the chests on
 * it. The window is itself the source of its list: the list asks for cells, and GetCellView fills
 * each one from _milestones, the player's points and the record of completed milestones. No state
 * is kept in the cells beyond their index, so a change of points or a claim is shown by reloading
 * the list. ShowStart has to fetch _milestones before it reloads, because the number of cells
 * comes from there. Chests are completed by a claim, milestones without a reward while their cell
 * is being filled.
 */
#include "windows/finds/WindowExplorationPoints.h"

#include <algorithm>
#include <memory>

#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/player/LocationExplorationPointsHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/widgets/WindowTooltipDescriptionItem.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/data/WindowRewardData.h"
#include "windows/info/WindowPageInfo.h"

namespace game {

static const Windows<WindowExplorationPointsMediator> windows;
static const Components<WindowExplorationPointsChest, WindowExplorationPointsObject,
                        WindowExplorationPointsItem, WindowExplorationPointsCellView>
    components;

void WindowExplorationPointsChest::Bind(Binder& bind) {
    // Icon and Grayscale are bound to the same scene object: one is the target of the pulse, the
    // other takes the colour away.
    bind("_icon", Icon)("_icon", Grayscale)("_claimButton", ClaimButton);
    bind("_rewardPoolFactory", RewardPoolFactory);
}

void WindowExplorationPointsObject::Bind(Binder& bind) {
    bind("_icon", Icon)("_icon", Grayscale)("_objectLvl", ObjectLvl)("_objectLock", ObjectLock);
}

void WindowExplorationPointsItem::Bind(Binder& bind) {
    bind("_chest", Chest)("_objectFactory", ObjectFactory);
    bind("_checkMarkComplete", _checkMarkComplete)("_backgroundLock", _backgroundLock);
}

// The two marks are independent. A chest that is reached but not yet claimed shows neither the
// check mark nor the lock.
void WindowExplorationPointsItem::SetLockView(bool isReached, bool isClaimed) {
    _checkMarkComplete->SetActive(isClaimed);
    _backgroundLock->SetActive(!isReached);
}

void WindowExplorationPointsCellView::Bind(Binder& bind) {
    bind("_topItem", TopItem)("_bottomItem", BottomItem)("_explorationCount", ExplorationCount);
    bind("_slider", ProgressSlider)("_fillPoint", FillPoint);
}

void WindowExplorationPointsCellView::OnCreate() {
    // Both buttons report the same index. That is enough, because GetCellView leaves only one of
    // the two items active.
    for (const auto& item : {TopItem, BottomItem})
        item->Chest->ClaimButton->CLICK.Add(on<&WindowExplorationPointsCellView::Click>(this));
}

void WindowExplorationPointsView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_infoButton", InfoButton)("_explorationCounter", ExplorationCounter);
    bind("_listScroller", ListScroller)("_cell", Cell);
}

// --- the track ---

int WindowExplorationPointsMediator::Points() const {
    return GameValuesManager().ExplorationPoints().Value();
}

void WindowExplorationPointsMediator::ShowStart() {
    WindowExplorationPointsView& view = Target();
    _milestones = LocationManager().ExplorationPoints().Milestones();
    Subscribe(view.InfoButton->CLICK, on<&WindowExplorationPointsMediator::ShowInfoWindow>(this));
    view.ListScroller->SetSource(this);
    view.ListScroller->Reload();
    Subscribe(GameValuesManager().ExplorationPoints().Changed(),
              on<&WindowExplorationPointsMediator::OnPointsChanged>(this));
    // Where the player is at the moment.
    const auto next = std::ranges::find_if(_milestones, [this](const Link<ExplorationPoints>& milestone) {
        // The search stops at a milestone that is still ahead, but also at one already reached and
        // not completed, such as a chest waiting to be claimed.
        return milestone->Points > Points() ||
               !LocationManager().ExplorationPoints().IsPointCompleted(milestone->Order);
    });
    // The track starts one milestone earlier, so that the last finished one is in view too: a find
    // at index 5 jumps to 4, a find at 0 stays at 0. When all are completed there is no jump.
    if (next != _milestones.end())
        view.ListScroller->JumpToDataIndex(std::max(int(next - _milestones.begin()) - 1, 0));
}

// Points may still be on their way when the window opens, or come from one of its chests.
void WindowExplorationPointsMediator::OnPointsChanged(int) {
    Target().ExplorationCounter->SetText(std::to_string(Points()));
    // Locks, sliders and claim buttons were worked out from the old points, so the cells are
    // filled again, without moving the track under the player.
    Target().ListScroller->ReloadKeepingPosition();
}

float WindowExplorationPointsMediator::GetCellViewSize(ScrollList&, int) {
    return Target().Cell->Object().Rectangle()->Size().X;
}

Component* WindowExplorationPointsMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    WindowExplorationPointsCellView* cell = list.GetCell(Target().Cell);
    if (!cell) return nullptr;
    const ExplorationPoints& milestone = *_milestones[size_t(dataIndex)];
    const int previous = dataIndex > 0 ? _milestones[size_t(dataIndex) - 1]->Points : 0;
    const int points = Points();
    cell->SetIndex(dataIndex);
    cell->OnClaimClick.Add(on<&WindowExplorationPointsMediator::ClaimReward>(this));
    cell->ExplorationCount->SetText(std::to_string(milestone.Points));
    cell->FillPoint->SetActive(points >= milestone.Points);
    const int end = std::max(milestone.Points, previous + 1);  // two milestones may be at the same point
    // Each slider covers only the stretch from the milestone before. With milestones at 100 and
    // 250 and 160 points, the second runs from 100 to 250 and stands at 160. With 40 points it is
    // held at 100, which is empty. If both milestones are at 100, the range becomes 100 to 101,
    // and 100 points set it to 101, which is full.
    cell->ProgressSlider->SetRange(float(previous), float(end));
    cell->ProgressSlider->SetValue(float(points >= milestone.Points ? end : std::max(points, previous)));

    const bool isTop = dataIndex % 2 == 0;
    cell->TopItem->Object().SetActive(isTop);
    cell->BottomItem->Object().SetActive(!isTop);
    WindowExplorationPointsItem& item = isTop ? *cell->TopItem : *cell->BottomItem;
    // Cards are given back before it is known what the cell will show, so a cell that held objects
    // does not keep them when it turns into a chest.
    item.ObjectFactory->ReleaseAllInstances();
    // A reward takes precedence: the Unlock list is read only for a milestone whose reward is
    // empty.
    const bool isChest = !milestone.Reward.empty();
    item.Chest->Object().SetActive(isChest);
    isChest ? ShowChest(milestone, item) : ShowObjects(milestone, item);
    return cell;
}

// --- chests ---

void WindowExplorationPointsMediator::ShowChest(const ExplorationPoints& milestone,
                                                WindowExplorationPointsItem& item) {
    WindowExplorationPointsChest& chest = *item.Chest;
    const bool isReached = Points() >= milestone.Points;
    const bool isClaimed = LocationManager().ExplorationPoints().IsPointCompleted(milestone.Order);
    ShowRewards(*chest.RewardPoolFactory, DesignModelExtension::ToModel(milestone.Reward),
                ResourcesManager().Sprite());
    chest.Grayscale->Switch(!isReached);
    chest.ClaimButton->Object().SetActive(isReached && !isClaimed);
    // The old pulse is ended in every case. A chest that has just been claimed thus comes to rest,
    // and one that is filled again does not get a second pulse on top of the first.
    Engine::Tweens().Kill(&*chest.Icon);
    if (isReached && !isClaimed)
        Engine::Tweens().PunchScale(&*chest.Icon, {0.15f, 0.15f}, 1.2f, 2).Repeat(-1);
    item.SetLockView(isReached, isClaimed);
}

void WindowExplorationPointsMediator::ClaimReward(int index) {
    const ExplorationPoints& milestone = *_milestones[size_t(index)];
    LocationExplorationPointsHandler& points = LocationManager().ExplorationPoints();
    // The index comes from a button whose state dates from the last reload, so both conditions are
    // checked again. This keeps a chest from being paid out twice.
    if (points.IsPointCompleted(milestone.Order) || Points() < milestone.Points) return;
    // The milestone is marked before the reward window opens, so that any refresh from then on
    // finds the chest claimed.
    points.CompletePoint(milestone.Order);
    OpenWindowAbove(WindowType::UI_Window_Rewards,
                    std::make_shared<WindowRewardData>(DesignModelExtension::ToModel(milestone.Reward),
                                                       RewardSource{LocationOpenType::WindowExplorationPoints,
                                                                    std::to_string(milestone.Order)}));
    Target().ListScroller->ReloadKeepingPosition();
}

// --- what can be had from then on ---

int WindowExplorationPointsMediator::UnlockLevelOf(const ExplorationPointUnlock& unlock) const {
    // Buildings and plots have a price for each copy. The level that counts here is the one for
    // copy number 1, and 0 if there is no such price.
    const auto ofFirst = [](const auto& thing) {
        const auto first =
            std::ranges::find(thing->Prices, 1, [](const auto& price) { return price.Number; });
        return first != thing->Prices.end() ? first->UnlockLevel : 0;
    };
    if (unlock.Resource) return unlock.Resource->UnlockLevel;
    if (unlock.CraftingBuilding) return ofFirst(unlock.CraftingBuilding);
    if (unlock.WorkerBuilding) return ofFirst(unlock.WorkerBuilding);
    return unlock.Plot ? ofFirst(unlock.Plot) : 0;
}

// There is nothing to claim here, so the milestone is completed as soon as it is drawn with its
// points reached and each of its things unlocked. A reached milestone without things to show is
// completed at once.
void WindowExplorationPointsMediator::ShowObjects(const ExplorationPoints& milestone,
                                                  WindowExplorationPointsItem& item) {
    const bool isReached = Points() >= milestone.Points;
    bool isAll = isReached;
    for (const ExplorationPointUnlock& unlock : milestone.Unlock) {
        // An entry may unlock one thing of every kind. Each is looked up by itself.
        ExplorationPointUnlock one;
        const auto show = [&](auto member) {
            if (!(unlock.*member) || (unlock.*member)->AssetName.empty()) return;
            // UnlockLevelOf answers for the first kind that is set. Without this reset, a plot
            // listed together with a resource would get the level of the resource.
            one = {};
            one.*member = unlock.*member;
            // The call is made even when isAll is already false, so a locked thing does not keep
            // the cards after it from being shown.
            isAll &= ShowObject((unlock.*member)->AssetName, UnlockLevelOf(one), isReached, item);
        };
        show(&ExplorationPointUnlock::Resource);
        show(&ExplorationPointUnlock::CraftingBuilding);
        show(&ExplorationPointUnlock::WorkerBuilding);
        show(&ExplorationPointUnlock::Plot);
    }
    if (isAll) LocationManager().ExplorationPoints().CompletePoint(milestone.Order);
    // Check mark and lock are exact opposites here: while one thing still needs a higher level,
    // the lock stays, although the points are reached.
    item.SetLockView(isAll, isAll);
}

bool WindowExplorationPointsMediator::ShowObject(const std::string& name, int level, bool isReached,
                                                 WindowExplorationPointsItem& item) {
    // Points and level must both suffice. A thing of level 12 stays grey for a player of level 10,
    // even past the milestone.
    const bool isUnlocked = isReached && GameValuesManager().Level().Value() >= level;
    auto* card = item.ObjectFactory->Get<WindowExplorationPointsObject>();
    card->Icon->SetSprite(ResourcesManager().Sprite().Get(name));
    card->Grayscale->Switch(!isUnlocked);
    card->ObjectLvl->SetText(std::to_string(level));
    card->ObjectLock->SetActive(!isUnlocked);
    auto& tooltip = *card->Object().Get<WindowTooltipDescriptionItem>();
    tooltip.SetTitle(TitleOf(name));
    tooltip.SetDescription(DescriptionOf(name));
    return isUnlocked;
}

void WindowExplorationPointsMediator::ShowInfoWindow() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    OpenWindowAbove(WindowType::UI_Window_ExplorationPoints_Info,
                    std::make_shared<WindowPageInfoData>("TXT_INFO_EXPPOINTS_"));
}

}  // namespace game
