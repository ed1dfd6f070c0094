/*
 * Runs what the quest windows share: a list that holds on to one quest while others come, go or
 * change places. The window's data keep both the id and the index of that quest; the id is looked
 * up first, and the index serves when it isn't found. Opening, swiping and updating all lead to
 * JumpToDataIndex, which writes both back, scrolls and tells the subclass through OnMoved. Claim
 * ends the window and passes the rewards on to the one that shows them.
 */
#include "windows/quests/QuestWindows.h"

#include <algorithm>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/audio/SoundController.h"
#include "content/resources/UICharacterResources.h"
#include "engine/animation/Figure.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiRect.h"
#include "net/DesignModelManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "ui/WindowsManager.h"
#include "windows/rewards/WindowReward.h"

namespace game {

constexpr float TimeSnap = 0.2f;  // seconds

void QuestListView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_scroller", Scroller);
    MissClick = &bind.Needs<ClickableImage>();
}

void QuestListMediator::ShowStart() {
    // Set before the list gets its source, since a subclass may ask for CurrentIndex() while it
    // fills the cells.
    _currentIndex = PlaceOfShown();
    Subscribe(QuestManager().QuestProgressData().OnQuestUpdated(),
              on<&QuestListMediator::OnQuestsUpdated>(this));
    Subscribe(Target().Scroller->END_DRAG, on<&QuestListMediator::OnEndDrag>(this));
    Target().Scroller->SetSource(this);
    JumpToDataIndex(_currentIndex, 0);
}

void QuestListMediator::ShowEnd() {
    WindowMediator::ShowEnd();
    // Subscribed here and not in ShowStart, so a tap beside the window can't close it while it is
    // still opening.
    Subscribe(Target().MissClick->OnImagePointerClick(), on<&QuestListMediator::OnMisClick>(this));
    JumpToDataIndex(_currentIndex, 0);
}

int QuestListMediator::GetNumberOfCells(ScrollList&) {
    return QuestManager().QuestProgressData().GetProgressDataAmount();
}

// The index has to be that of an open quest, since the result is dereferenced untested.
const QuestProgressActiveData& QuestListMediator::QuestAt(int index) const {
    return *QuestManager().QuestProgressData().GetProgressDataByIdx(index);
}

int QuestListMediator::PlaceOfShown() const {
    const int count = QuestManager().QuestProgressData().GetProgressDataAmount();
    for (int i = 0; i < count; ++i)
        if (QuestAt(i).QuestID == Data().QuestId) return i;
    return Data().Index;
}

// A quest that is done moves to the front. The one that the player is looking at stays in sight.
void QuestListMediator::OnQuestsUpdated() {
    Target().Scroller->ReloadKeepingPosition();
    const int place = PlaceOfShown();
    const auto* shown = QuestManager().QuestProgressData().GetProgressDataByIdx(place);
    // If the shown quest is gone, PlaceOfShown falls back to the old index, so the place alone
    // would look unchanged. Comparing the id reveals it, and the jump then takes up the quest that
    // stands there now. With the same quest in the same place, the kept position is already right.
    if (place != _currentIndex || !shown || shown->QuestID != Data().QuestId) JumpToDataIndex(place, 0);
}

void QuestListMediator::JumpToDataIndex(int index, float seconds) {
    const int count = GetNumberOfCells(*Target().Scroller);
    // With no quests the range for clamp would run from 0 to -1, which it doesn't allow.
    if (count == 0) return;
    // Callers may overshoot: with 5 quests, index 7 becomes 4 and -1 becomes 0.
    const int previous = std::exchange(_currentIndex, std::clamp(index, 0, count - 1));
    Data().Index = _currentIndex;
    Data().QuestId = QuestAt(_currentIndex).QuestID;
    Target().Scroller->JumpToDataIndex(_currentIndex, {.OfList = 0.5f, .OfCell = 0.5f, .WithSpacing = false},
                                       seconds);
    // Called even if the index is the same as before. After quests were removed, previous may lie
    // past the end.
    OnMoved(previous);
}

void QuestListMediator::OnEndDrag(PointerEvent& event) {
    const UiRect& list = *Target().Scroller->Object().Rectangle();
    // Both points are turned into the list's own units before they are subtracted, so the result
    // doesn't depend on the screen's resolution. A swipe to the left is negative.
    const float swipe = list.FromScreen(event.Position).X - list.FromScreen(event.PressPosition).X;
    // Ends the list's own motion, which would otherwise work against the snap.
    Target().Scroller->StopMoving();
    JumpToDataIndex(_currentIndex + StepsOf(swipe), TimeSnap);
}

// --- claiming ---

void QuestListMediator::Claim(const std::string& questId, LocationOpenType openType,
                              std::function<void()> then) {
    const std::string id = questId;    // a copy: the quest is removed here
    QuestManager().CompleteQuest(id);  // first, since closing may open another window with quests
    Close();
    SoundController::PlaySound(SoundsJingleName::QV_Sound_Jingle_Quest_Completed);
    // The rewards come from the design settings, not from the quest's progress, so they can still
    // be read once the quest is completed.
    ShowRewards(RewardsOf(id), id, openType, whileAlive(this, std::move(then)));
    AnalyticsManager().AnalyticsTutorialHelper().SendQuestCompleteAnalytics(id);
}

std::vector<ResourceAmountModel> QuestListMediator::RewardsOf(const std::string& questId) const {
    std::vector<ResourceAmountModel> rewards;
    for (const ResourceAmount& reward : DesignModelManager().GameObjectsSettings.GetQuestRewards(questId))
        rewards.push_back({.Order = int(rewards.size()),
                           .Resource = GameValueOf(reward.Resource->AssetName),
                           .Amount = reward.Amount});
    return rewards;
}

void QuestListMediator::ShowRewards(std::vector<ResourceAmountModel> rewards, const std::string& questId,
                                    LocationOpenType openType, std::function<void()> then) {
    // Without rewards no window opens, and then is not called.
    if (rewards.empty()) return;
    auto reward = std::make_shared<WindowRewardData>(std::move(rewards), RewardSource{openType, questId});
    reward->Back = std::move(then);
    WindowsManager().Open(WindowType::UI_Window_Rewards, reward);
}

// --- looks ---

void ShowQuestGiver(const QuestProgressActiveData& quest, SceneObject& place, const ManagersGetters& game) {
    // Cleared before the tests, so a quest without a giver doesn't keep the figure of the quest
    // shown here before.
    place.DestroyChildren();
    if (quest.QuestGiver.empty() || quest.QuestGiver == "None") return;
    Figure* giver = game.ResourcesManager().UICharacter().TryGetInstance(quest.QuestGiver, &place);
    if (!giver) return;
    giver->SetSkin(quest.QuestGiverSkin);
    if (!giver->Play(quest.QuestGiverAnimation, true)) giver->Play("Quest_Default", true);
}

// The id is put in capitals to form the key: "TITLE_" and "quest_1" give "TITLE_QUEST_1".
std::string QuestText(std::string_view prefix, const std::string& questId, std::string_view suffix) {
    return StringExtensions::Localize(std::string(prefix) + ToUpper(questId) + std::string(suffix),
                                      LocalesCategory::Quests);
}

}  // namespace game
