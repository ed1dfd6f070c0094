#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/types/LocationOpenType.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/ScrollList.h"
#include "net/records/Amounts.h"
#include "net/records/QuestRecords.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// What the two windows of quests have in common: a list of the open quests that comes to rest on one of them.
// Those that are done come first.

struct WindowQuestsData : WindowData {
    explicit WindowQuestsData(int index = 0) : Index(index) {}
    int Index;            // of the quest that is shown first, in that order
    std::string QuestId;  // the one that is shown now, wherever its progress has put it
};

class QuestListView : public BaseWindowView {
public:
    Ref<ScrollList> Scroller;
    Ref<ClickableImage> MissClick;  // all around the window: a tap there closes it

    void Bind(Binder& bind) override;
};

class QuestListMediator : public WindowMediator<QuestListView, WindowQuestsData>, public ScrollListSource {
public:
    void ShowStart() override;
    void ShowEnd() override;

    int GetNumberOfCells(ScrollList& list) override;

protected:
    // How many quests further a swipe leads. Its length is in canvas units.
    virtual int StepsOf(float swipe) const = 0;
    virtual void OnMoved(int /*previous*/) {}
    virtual void OnQuestsUpdated();

    int CurrentIndex() const { return _currentIndex; }
    const QuestProgressActiveData& QuestAt(int index) const;
    void JumpToDataIndex(int index, float seconds);

    // Closes the window and gives the player the quest's rewards. `then` opens the next window.
    void Claim(const std::string& questId, LocationOpenType openType, std::function<void()> then);
    std::vector<ResourceAmountModel> RewardsOf(const std::string& questId) const;
    void ShowRewards(std::vector<ResourceAmountModel> rewards, const std::string& questId,
                     LocationOpenType openType, std::function<void()> then);

private:
    int PlaceOfShown() const;
    void OnEndDrag(PointerEvent& event);

    int _currentIndex = 0;
};

// Shows who gives the quest, in place of whoever stood there before.
void ShowQuestGiver(const QuestProgressActiveData& quest, SceneObject& place, const ManagersGetters& game);

std::string QuestText(std::string_view prefix, const std::string& questId, std::string_view suffix = {});

}  // namespace game
