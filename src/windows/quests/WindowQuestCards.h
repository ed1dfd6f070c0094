#pragma once

#include <string>

#include "ui/widgets/ComponentBasePoolFactory.h"
#include "windows/quests/QuestWindows.h"

namespace game {

// A task on a card: its picture until it is done, then a mark.
class WindowQuestCardsTasks : public Component {
public:
    void Show(std::shared_ptr<const Sprite> sprite, bool isCompleted);

    void Bind(Binder& bind) override;

private:
    Ref<Image> _taskImage;
    Ref<SceneObject> _checkmark;
};

// The card of an open quest. A GroupSwitcher beside it marks the selected one.
class WindowQuestCardsItem : public Component {
public:
    void SetData(const ManagersGetters& game, const QuestProgressActiveData& quest, int index);
    void Select(bool isSelected);

    OneListener<int> Open;              // with its place in the list
    OneListener<std::string> Complete;  // with the quest's id

    Ref<Button> OpenButton;
    Ref<Button> CompleteButton;

    void Bind(Binder& bind) override;

private:
    void OnOpenClick() { Open.Invoke(_index); }
    void OnCompleteClick() { Complete.Invoke(std::string(_questId)); }

    Ref<Image> _background;
    Ref<ComponentBasePoolFactory> _taskPool;
    Ref<SceneObject> _questGiver;
    int _index = 0;
    std::string _questId;
};

class WindowQuestCardsView : public QuestListView {
public:
    Ref<WindowQuestCardsItem> Card;
    Ref<Label> QuestName;
    Ref<Label> QuestCompletedText;
    Ref<Button> UnfinishedButton;  // leads to what is left when all quests are done
    Ref<Label> InfoText;
    Ref<Button> CollectAllButton;  // for developers

    void Bind(Binder& bind) override;
};

// The list of quests, a card for each.
class WindowQuestCardsMediator : public QuestListMediator {
public:
    using ViewType = WindowQuestCardsView;

    void ShowStart() override;

    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

protected:
    int StepsOf(float swipe) const override;
    void OnMoved(int previous) override;
    void OnQuestsUpdated() override;

private:
    WindowQuestCardsView& Cards() const { return static_cast<WindowQuestCardsView&>(View()); }
    void ToggleQuestEnd();
    void OpenQuestDescriptionWindow(int index);
    void Complete(std::string questId);
    void OnCollectAll();
    void FindUnfinished();
};

}  // namespace game
