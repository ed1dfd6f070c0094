/*
 * Declares the window that shows quests as pages, with a pooled item for each task. The mediator
 * is the source of the list: it fills a page, takes items from the page's public pool and listens
 * to both. Items and pages know nothing of the mediator; they only report a task or a quest id
 * through their listeners.
 */
#pragma once

#include <memory>
#include <string>

#include "engine/ui/Slider.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "windows/quests/QuestWindows.h"

namespace game {

class UILinkStorageManager;

// A task with its progress, and what helps with it: the way there, or the missing resources for a price.
class WindowQuestDescriptionsTaskItem : public Component {
public:
    using Task = std::shared_ptr<QuestTaskProgress>;

    void SetData(const ManagersGetters& game, const std::string& questId, const Task& task);
    // To be called after SetData, and for one item of a page, as the keys are the same for every
    // item.
    void Link(UILinkStorageManager& links) const;

    // This listener and the next are emptied in OnDisable and have to be added after each reuse.
    OneListener<Task> OnHintButtonClick;
    OneListener<Task> OnBuyResourceClick;

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    void ShowProgress();
    // Passes a copy of the pointer, so the task outlives a refill of this item during the call.
    void Hint() { OnHintButtonClick.Invoke(Task(_task)); }
    void Buy() { OnBuyResourceClick.Invoke(Task(_task)); }

    Task _task;
    Ref<Image> _taskImage;
    Ref<Button> _itemButton;  // the picture
    Ref<Label> _taskName;
    Ref<Slider> _progressBar;
    Ref<Label> _progressCounter;
    Ref<SceneObject> _checkmark;
    Ref<Button> _hintWithBuyButton;     // a loupe, beside the price
    Ref<Button> _hintWithoutBuyButton;  // "Go"
    Ref<Button> _buyButton;
    Ref<Image> _priceIcon;
    Ref<Label> _price;
};

// The page of a quest.
class WindowQuestDescriptionsItem : public Component {
public:
    void SetData(const ManagersGetters& game, const QuestProgressActiveData& quest,
                 const std::vector<ResourceAmountModel>& rewards);

    // Public because the mediator takes the task items from it, after the page's SetData has
    // emptied it.
    Ref<ComponentBasePoolFactory> TaskPool;
    OneListener<std::string> Complete;  // with the quest's id

    void Bind(Binder& bind) override;

private:
    // The listener gets its own string, which stays whole if the page is filled with another quest
    // meanwhile.
    void OnCompleteClick() { Complete.Invoke(std::string(_questId)); }

    std::string _questId;
    Ref<Label> _questName;
    Ref<Label> _questText;
    Ref<ComponentBasePoolFactory> _rewardPool;
    Ref<SceneObject> _questGiver;
    Ref<Button> _completeButton;
};

class WindowQuestDescriptionsView : public QuestListView {
public:
    Ref<WindowQuestDescriptionsItem> Page;
    Ref<Button> ReturnButton;

    void Bind(Binder& bind) override;
};

// What the open quests ask for, a page for each.
class WindowQuestDescriptionsMediator : public QuestListMediator {
public:
    using ViewType = WindowQuestDescriptionsView;

    void ShowStart() override;

    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

protected:
    // Only the direction counts: a swipe of -120 goes one page on, 80 goes one back, and 0 stays.
    int StepsOf(float swipe) const override { return swipe < 0 ? 1 : swipe > 0 ? -1 : 0; }

private:
    using Task = WindowQuestDescriptionsTaskItem::Task;

    // The cast is unchecked and relies on the view being of the ViewType named above.
    WindowQuestDescriptionsView& Pages() const { return static_cast<WindowQuestDescriptionsView&>(View()); }
    void OnReturnButtonClick();
    void OnHintClick(Task task);
    void OnBuyResourceClick(Task task);
    void Complete(std::string questId);
    void OnRewardClaimed();
};

}  // namespace game
