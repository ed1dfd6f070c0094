/*
 * Shows the open quests as a row of cards, one of them selected and named by its title. The list
 * asks for cards through GetCellView, and a card reports a press on its buttons with its index or
 * quest id, which leads to the quest's description or to its rewards. The base class scrolls and
 * keeps the current index, then calls OnMoved to shift the selection. When no quest is open, a
 * text and a button that looks for unfinished things take the place of the title.
 */
#include "windows/quests/WindowQuestCards.h"

#include <algorithm>
#include <cmath>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/device/Defines.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowQuestCardsMediator> windows;
static const Components<WindowQuestCardsItem, WindowQuestCardsTasks> components;

// The cell size, the length of a swipe in cards and the padding are all reckoned from this width,
// so they agree with each other.
constexpr float CardWidth = 800;
constexpr const char* UsualBackground = "QV_UI_Icon_QuestBackground_1";

// --- cards ---

void WindowQuestCardsTasks::Bind(Binder& bind) {
    bind("_taskImage", _taskImage)("_checkmark", _checkmark);
}

void WindowQuestCardsTasks::Show(std::shared_ptr<const Sprite> sprite, bool isCompleted) {
    _taskImage->SetSprite(std::move(sprite));
    _taskImage->Object().SetActive(!isCompleted);
    _checkmark->SetActive(isCompleted);
}

void WindowQuestCardsItem::Bind(Binder& bind) {
    bind.Needs<GroupSwitcher>();
    bind("_openButton", OpenButton)("_completeButton", CompleteButton)("_background", _background);
    bind("_taskPool", _taskPool)("_questGiver", _questGiver);
    OpenButton->CLICK.Add(on<&WindowQuestCardsItem::OnOpenClick>(this));
    CompleteButton->CLICK.Add(on<&WindowQuestCardsItem::OnCompleteClick>(this));
}

void WindowQuestCardsItem::SetData(const ManagersGetters& game, const QuestProgressActiveData& quest,
                                   int index) {
    _index = index;
    _questId = quest.QuestID;
    // A card that is used again may still be selected from its last quest. The mediator selects it
    // afterwards if it is the current one.
    Select(false);
    SpriteResources& sprites = game.ResourcesManager().Sprite();
    _background->SetSprite(sprites.GetSpriteFromTextureQuestBackground(
        quest.QuestBackground.empty() ? UsualBackground : quest.QuestBackground));
    ShowQuestGiver(quest, *_questGiver, game);

    CompleteButton->Object().SetActive(quest.IsCompleted());
    // Done for completed quests too, since a card used again would otherwise keep the tasks of its
    // last quest.
    _taskPool->ReleaseAllInstances();
    if (!quest.IsCompleted()) {
        for (const auto& task : quest.Tasks())
            _taskPool->Get<WindowQuestCardsTasks>()->Show(sprites.Get(task->QuestConfiguration->SpriteName),
                                                          task->IsCompleted());
    }
}

void WindowQuestCardsItem::Select(bool isSelected) {
    Object().Get<GroupSwitcher>()->Switch(isSelected);
}

// --- the window ---

void WindowQuestCardsView::Bind(Binder& bind) {
    QuestListView::Bind(bind);
    bind("_card", Card)("_questName", QuestName)("_questCompletedText", QuestCompletedText);
    bind("_unfinishedButton", UnfinishedButton)("_infoText", InfoText)("_collectAllButton", CollectAllButton);
}

void WindowQuestCardsMediator::ShowStart() {
    // Collecting everything at once is offered only outside production builds.
    Cards().CollectAllButton->Object().SetActive(!Defines::PRODUCTION);
    Subscribe(Cards().CollectAllButton->CLICK, on<&WindowQuestCardsMediator::OnCollectAll>(this));
    Subscribe(Cards().UnfinishedButton->CLICK, on<&WindowQuestCardsMediator::FindUnfinished>(this));
    // Comes before the base class fills the list and jumps to the current card, since the padding
    // set here shifts where the cards lie.
    ToggleQuestEnd();
    QuestListMediator::ShowStart();
    const QuestProgressDataHandler& quests = QuestManager().QuestProgressData();
    AnalyticsManager().AnalyticsTutorialHelper().SendTaskManagerOpenAnalytics(
        quests.ActiveQuests(), quests.Data().CompletedQuestIds);
}

float WindowQuestCardsMediator::GetCellViewSize(ScrollList&, int) {
    return CardWidth;
}

Component* WindowQuestCardsMediator::GetCellView(ScrollList& list, int dataIndex, int cellIndex) {
    WindowQuestCardsItem* card = list.GetCell(Cards().Card);
    card->SetData(*this, QuestAt(dataIndex), dataIndex);
    card->Open.Add(on<&WindowQuestCardsMediator::OpenQuestDescriptionWindow>(this));
    card->Complete.Add(on<&WindowQuestCardsMediator::Complete>(this));
    // Has to follow SetData, which takes the selection off.
    card->Select(dataIndex == CurrentIndex());
    if (cellIndex == 0) {
        UILinkStorageManager().Link(UILinkKey::Window_QuestCards_OpenCard_Button, card->OpenButton);
        UILinkStorageManager().Link(UILinkKey::Window_QuestCards_CompleteQuest_Button, card->CompleteButton);
    }
    return card;
}

// A swipe moves the list by its length in cards, but by one at least.
int WindowQuestCardsMediator::StepsOf(float swipe) const {
    const float cards = std::abs(swipe) / CardWidth;
    // A swipe of -1300 is 1.625 cards, which rounds to 2 and leads 2 quests on, as a swipe to the
    // left goes forward. A swipe of 100 is only 0.125 cards but still leads 1 back, and one of 0
    // stays put. In the default rounding mode halves go to the even number, so 2.5 cards make 2
    // steps.
    const int steps = cards > 1 ? int(std::nearbyint(cards)) : swipe != 0;
    return swipe < 0 ? steps : -steps;
}

void WindowQuestCardsMediator::OnMoved(int previous) {
    // Only these two cards can need a change. A card that is out of sight has no cell and is
    // skipped; GetCellView selects it correctly when it comes into view. If both indexes are the
    // same, the card simply stays selected.
    for (const int index : {previous, CurrentIndex()}) {
        if (auto* card = static_cast<WindowQuestCardsItem*>(Cards().Scroller->CellAt(index)))
            card->Select(index == CurrentIndex());
    }
    Cards().QuestName->SetText(QuestText("TITLE_", QuestAt(CurrentIndex()).QuestID));
}

void WindowQuestCardsMediator::OnQuestsUpdated() {
    // The number of cards may have changed, so the padding is set anew before the base class
    // reloads the list and perhaps jumps.
    ToggleQuestEnd();
    QuestListMediator::OnQuestsUpdated();
    Engine::Input().EndTapSeries();  // another task may be in the place of the one that was tapped
}

void WindowQuestCardsMediator::ToggleQuestEnd() {
    // A few cards stand in the middle, more fill the window from its edge on.
    const float cards = float(GetNumberOfCells(*Cards().Scroller)) * CardWidth;
    // Half of the free width goes to each side: in a list 2000 wide, 2 cards take 1600 and leave
    // an inset of 200. With 3 cards the result would be -200, and the limit makes it 0.
    const float inset = std::max((Cards().Scroller->Object().Rectangle()->Size().X - cards) / 2, 0.f);
    Cards().Scroller->SetPadding({inset, 0, inset, 0});
    const bool isAny = QuestManager().QuestProgressData().GetProgressDataAmount() > 0;
    Cards().InfoText->Object().SetActive(isAny);
    Cards().QuestName->Object().SetActive(isAny);
    Cards().QuestCompletedText->Object().SetActive(!isAny);
    Cards().UnfinishedButton->Object().SetActive(!isAny);
}

void WindowQuestCardsMediator::FindUnfinished() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Close();
    LocationManager().Hint().FindUnfinished();
}

void WindowQuestCardsMediator::OpenQuestDescriptionWindow(int index) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Close();
    WindowsManager().Open(WindowType::UI_Window_QuestDescriptions, std::make_shared<WindowQuestsData>(index));
}

void WindowQuestCardsMediator::Complete(std::string questId) {
    // Taken before Claim, which removes the quest and may thereby change the current index. The
    // next window opens at the same place, where the following quest has moved up; if the last one
    // was claimed, the jump there clamps the index.
    const int index = CurrentIndex();
    Claim(questId, LocationOpenType::WindowQuestCards, [this, index] {
        WindowsManager().Open(WindowType::UI_Window_QuestCards, std::make_shared<WindowQuestsData>(index));
    });
}

void WindowQuestCardsMediator::OnCollectAll() {
    // The ids are gathered first, because completing a quest removes it, and that must not happen
    // while the loop walks the active quests.
    std::vector<std::string> completed;
    for (const QuestProgressActiveData& quest : QuestManager().QuestProgressData().ActiveQuests())
        if (quest.IsCompleted()) completed.push_back(quest.QuestID);
    std::vector<ResourceAmountModel> rewards;
    for (const std::string& questId : completed) {
        QuestManager().CompleteQuest(questId);
        for (const ResourceAmountModel& reward : RewardsOf(questId))
            rewards.push_back(reward);
    }
    Close();
    // The rewards of all these quests share one window, so no single quest is named as their
    // source and no window follows. If none was completed, the list is empty and nothing opens.
    ShowRewards(std::move(rewards), {}, LocationOpenType::WindowQuestCards, {});
}

}  // namespace game
