/*
 * Shows the open quests one to a page and acts on what the player presses there. GetCellView fills
 * a page for a quest and then takes a pooled item for each of its tasks; clicks travel from the
 * items and the page through their listeners to the mediator. There a hint closes the window, a
 * purchase asks for the missing resources, and a claimed reward opens a window anew. The listeners
 * belong to one filling of an item, since an item drops them when it is disabled.
 */
#include "windows/quests/WindowQuestDescriptions.h"

#include <cstdio>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/records/QuestTaskProgress.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"

namespace game {

static const Windows<WindowQuestDescriptionsMediator> windows;
static const Components<WindowQuestDescriptionsItem, WindowQuestDescriptionsTaskItem> components;

// --- tasks ---

void WindowQuestDescriptionsTaskItem::Bind(Binder& bind) {
    bind("_taskImage", _taskImage)("_itemButton", _itemButton)("_taskName", _taskName);
    bind("_progressBar", _progressBar)("_progressCounter", _progressCounter)("_checkmark", _checkmark);
    bind("_hintWithBuyButton", _hintWithBuyButton)("_hintWithoutBuyButton", _hintWithoutBuyButton);
    bind("_buyButton", _buyButton)("_currencyIcon", _priceIcon)("_price", _price);
    // The picture and both hint buttons lead to the same handler. The picture stays clickable when
    // the task has no hint, which is why OnHintClick checks for one.
    for (const Ref<Button>& button : {_itemButton, _hintWithBuyButton, _hintWithoutBuyButton})
        button->CLICK.Add(on<&WindowQuestDescriptionsTaskItem::Hint>(this));
    _buyButton->CLICK.Add(on<&WindowQuestDescriptionsTaskItem::Buy>(this));
}

// Stores the task first, because ShowProgress and the click handlers read it from the member. Each
// part is switched on or off explicitly, as the item may have shown another task before.
void WindowQuestDescriptionsTaskItem::SetData(const ManagersGetters& game, const std::string& questId,
                                              const Task& task) {
    _task = task;
    char suffix[16];
    // Order 3 gives "_03" and order 12 gives "_12". The buffer has room for any int: a sign, ten
    // digits, the underscore and the closing zero.
    std::snprintf(suffix, sizeof suffix, "_%02d", task->QuestConfiguration->Order);
    _taskName->SetText(QuestText("TXT_", questId, suffix));
    _taskImage->SetSprite(game.ResourcesManager().Sprite().Get(task->QuestConfiguration->SpriteName));
    ShowProgress();

    const bool isOpen = !task->IsCompleted();
    _checkmark->SetActive(!isOpen);
    // Null for a task that does not collect a resource; such a task never gets a price here.
    const auto* resource = dynamic_cast<const IResourceTaskWithProgress*>(task.get());
    CurrencyPurchaseResource offer;
    // The price covers only what is still missing: with 10 required and 4 claimed it is asked for
    // 6.
    if (isOpen && resource && task->IsBuyButtonUsed())
        offer = PriceOf(game.DesignModelManager(), resource->RequiredResourceType(),
                        resource->RequiredProgressCount() - resource->ClaimedProgressCount());
    const bool isForSale = offer.TotalPrice > 0;
    _buyButton->Object().SetActive(isForSale);
    if (isForSale) {
        _priceIcon->SetSprite(game.ResourcesManager().Sprite().Get(NameOf(offer.BuyResource)));
        _price->SetText(std::to_string(offer.TotalPrice));
    }
    const bool hasHint = isOpen && task->IsHintUsed();
    // At most one of the two hint buttons is visible: this one beside a price, the other when
    // nothing is for sale. A completed task shows neither.
    _hintWithBuyButton->Object().SetActive(hasHint && isForSale);
    _hintWithoutBuyButton->Object().SetActive(hasHint && !isForSale);
}

// A task that cannot be counted gives a null cast and so a requirement of 0, which hides the bar.
void WindowQuestDescriptionsTaskItem::ShowProgress() {
    const auto* counted = dynamic_cast<const ITaskWithProgress*>(_task.get());
    const int required = counted ? counted->RequiredProgressCount() : 0;
    _progressBar->Object().SetActive(required > 0);
    // Leaving here keeps the lines below from using a null pointer and from dividing by zero.
    if (required == 0) return;
    // A completed task reads as full, for example 5/5, whatever its own counter says.
    const int current = _task->IsCompleted() ? required : counted->ClaimedProgressCount();
    _progressCounter->SetText(std::to_string(current) + "/" + std::to_string(required));
    // The casts keep the fraction: 3 of 4 gives 0.75, where whole numbers would give 0.
    _progressBar->SetValue(float(current) / float(required));
}

// Registers both hint buttons, although at most one of them is visible, so the caller need not
// know whether the task has a price.
void WindowQuestDescriptionsTaskItem::Link(UILinkStorageManager& links) const {
    links.Link(UILinkKey::Window_QuestDescriptions_TaskItem_Go_Button, _hintWithoutBuyButton);
    links.Link(UILinkKey::Window_QuestDescriptions_TaskItem_Loupe_Button, _hintWithBuyButton);
}

// Without this, a reused item could still report to the listeners of its former task. Whoever
// fills the item has to add them again.
void WindowQuestDescriptionsTaskItem::OnDisable() {
    OnHintButtonClick.RemoveAll();
    OnBuyResourceClick.RemoveAll();
}

// --- pages ---

void WindowQuestDescriptionsItem::Bind(Binder& bind) {
    bind("_questName", _questName)("_questText", _questText)("_rewardPool", _rewardPool);
    bind("_questGiver", _questGiver)("_taskPool", TaskPool)("_completeButton", _completeButton);
    _completeButton->CLICK.Add(on<&WindowQuestDescriptionsItem::OnCompleteClick>(this));
}

// Fills what belongs to the quest as a whole. The task items are added by the caller afterwards.
void WindowQuestDescriptionsItem::SetData(const ManagersGetters& game, const QuestProgressActiveData& quest,
                                          const std::vector<ResourceAmountModel>& rewards) {
    _questId = quest.QuestID;
    _questName->SetText(QuestText("TITLE_", _questId));
    _questText->SetText(QuestText("TXT_INFO_", _questId));
    ShowQuestGiver(quest, *_questGiver, game);
    // When the quest is done, nobody needs its text any more, and the tasks may need the room.
    _questText->Object().SetActive(!quest.IsCompleted());
    // Takes turns with the text above: exactly one of the two is active.
    _completeButton->Object().SetActive(quest.IsCompleted());
    ShowRewards(*_rewardPool, rewards, game.ResourcesManager().Sprite());
    // Clears out the tasks of the quest shown before. Items taken from the pool ahead of this call
    // would be lost, so GetCellView calls SetData first.
    TaskPool->ReleaseAllInstances();
}

// --- the window ---

void WindowQuestDescriptionsView::Bind(Binder& bind) {
    QuestListView::Bind(bind);
    bind("_page", Page)("_returnButton", ReturnButton);
}

void WindowQuestDescriptionsMediator::ShowStart() {
    QuestListMediator::ShowStart();
    Subscribe(Pages().ReturnButton->CLICK, on<&WindowQuestDescriptionsMediator::OnReturnButtonClick>(this));
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialTapTask(
        QuestManager().QuestProgressData().LastOpenedQuestId());
}

// A page is as wide as the list itself, so one page fills the view.
float WindowQuestDescriptionsMediator::GetCellViewSize(ScrollList& list, int) {
    return list.Object().Rectangle()->Size().X;
}

// The order matters: the page is reset by SetData, then the items are taken from its pool, and
// each item gets its listeners only after its own SetData.
Component* WindowQuestDescriptionsMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    const QuestProgressActiveData& quest = QuestAt(dataIndex);
    WindowQuestDescriptionsItem* page = list.GetCell(Pages().Page);
    page->SetData(*this, quest, RewardsOf(quest.QuestID));
    page->Complete.Add(on<&WindowQuestDescriptionsMediator::Complete>(this));
    bool isLinked = false;
    for (const Task& task : quest.Tasks()) {
        auto* item = page->TaskPool->Get<WindowQuestDescriptionsTaskItem>();
        item->SetData(*this, quest.QuestID, task);
        // A done task has nothing to point to or to sell, so it gets no listeners and is passed
        // over for the link.
        if (task->IsCompleted()) continue;
        item->OnHintButtonClick.Add(on<&WindowQuestDescriptionsMediator::OnHintClick>(this));
        item->OnBuyResourceClick.Add(on<&WindowQuestDescriptionsMediator::OnBuyResourceClick>(this));
        // Links only the first open task of the page, since exchange returns the old value: with
        // tasks done, open, open, the second is linked and the third is not.
        if (!std::exchange(isLinked, true)) item->Link(UILinkStorageManager());
    }
    return page;
}

// Hands the current index over, so that the cards can start from the quest whose page was open.
void WindowQuestDescriptionsMediator::OnReturnButtonClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Close();
    WindowsManager().Open(WindowType::UI_Window_QuestCards,
                          std::make_shared<WindowQuestsData>(CurrentIndex()));
}

// The task comes as a shared pointer of its own, so it stays alive while the window that showed it
// closes.
void WindowQuestDescriptionsMediator::OnHintClick(Task task) {
    if (!task->IsHintUsed()) return;
    LocationManager().Hint().UseHint(*task);
    CloseSelf();
    PlayCloseButtonSound();
}

void WindowQuestDescriptionsMediator::OnBuyResourceClick(Task task) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // The reference cast throws for any other kind of task. The buy button is shown only after the
    // same cast has succeeded in SetData.
    const auto& resource = dynamic_cast<const IResourceTaskWithProgress&>(*task);
    // Counted afresh, because progress may have changed since the item was drawn; if nothing is
    // missing any more, nothing is bought.
    const int missing = resource.RequiredProgressCount() - resource.ClaimedProgressCount();
    if (missing <= 0) return;
    auto offer = PriceOf(DesignModelManager(), resource.RequiredResourceType(), missing);
    // The price is for the missing part, but Required holds the whole need: with 4 of 10 claimed,
    // 6 are priced and Required is 10.
    offer.Required = resource.RequiredProgressCount();
    // Bought resources count as collected, so the task goes on by itself.
    BuyResources(*this, {offer}, LocationOpenType::WindowQuestDescriptions, {}, Confirmation::IfWanted);
}

void WindowQuestDescriptionsMediator::Complete(std::string questId) {
    // The callback holds this mediator by a bare pointer, so the mediator has to exist until the
    // claim has finished.
    Claim(questId, LocationOpenType::WindowQuestDescriptions, [this] { OnRewardClaimed(); });
}

// Looks at what is left after the claim: with at least one quest the pages open again, with none
// the cards do. No index is passed, unlike on return.
void WindowQuestDescriptionsMediator::OnRewardClaimed() {
    const bool isAny = QuestManager().QuestProgressData().GetProgressDataAmount() > 0;
    WindowsManager().Open(isAny ? WindowType::UI_Window_QuestDescriptions : WindowType::UI_Window_QuestCards,
                          std::make_shared<WindowQuestsData>());
}

}  // namespace game
