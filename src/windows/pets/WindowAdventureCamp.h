/*
 * Declares the camp's window: three kinds of cell, the view that holds their patterns, and the
 * mediator that feeds them. The cells know nothing of the camp; each is filled by Show and reports
 * a press through its listener with just enough to identify what was pressed. The mediator
 * subscribes whenever it hands a cell to a list, and the cell drops that subscription when it is
 * disabled.
 */
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/PetWindowsData.h"
#include "windows/pets/PetFigure.h"

namespace game {

class LocationPetHandler;

// An adventure on offer.
class WindowAdventureCampCardView : public Component {
public:
    OneListener<GameValue> StartTaskAction;  // with what is brought from there

    void Show(const BaseWindowMediator& window, const Adventure& adventure);

    void Bind(Binder& bind) override;
    // Cells are reused and GetCellView subscribes each time, so the old subscription has to end
    // with the cell's previous use.
    void OnDisable() override { StartTaskAction.RemoveAll(); }

private:
    void Start() { StartTaskAction.Invoke(_taskType); }

    GameValue _taskType = GameValue::None;
    Ref<Label> _resourceName;
    Ref<Image> _resourceImage;
    Ref<Image> _mainIconImage;
    Ref<Label> _inventoryAmountText;
    Ref<Button> _startTaskButton;
    Ref<Label> _timerText;
};

// A slot of the camp: free, with a pet that is away, or with what one has brought.
class WindowAdventureCampTaskView : public Component {
public:
    // The slot's content; without a task it is free.
    struct Slot {
        CharacterType Pet = CharacterType::Character_None;
        // Shared, so a task stays alive in the cell and during a collect even after _taken has
        // been cleared.
        std::shared_ptr<PetTask> Task;
        bool IsCompleted = false;
    };
    OneListener<CharacterType, std::shared_ptr<PetTask>> OnButtonCollectClick;

    void Show(const BaseWindowMediator& window, const Slot& slot);
    void SetTime(std::string_view time) { _timerText->SetText(time); }
    // A free slot is not away either: the task has to exist and still be running.
    bool IsAway() const { return _slot.Task && !_slot.IsCompleted; }
    CharacterType Pet() const { return _slot.Pet; }

    void Bind(Binder& bind) override;
    void OnDisable() override { OnButtonCollectClick.RemoveAll(); }

private:
    // The task goes along with the pet because one pet can have several parcels waiting, each in
    // its own slot.
    void Collect() { OnButtonCollectClick.Invoke(_slot.Pet, _slot.Task); }

    Slot _slot;
    Ref<SceneObject> _taskHandler;
    Ref<PetFigure> _pet;
    Ref<Image> _mainImage;  // what the pet has brought
    Ref<SceneObject> _timerHandler;
    Ref<Label> _timerText;
    Ref<SceneObject> _resourceHandler;
    Ref<Image> _resourceImage;  // what it is looking for
    Ref<Button> _collectButton;
};

// Sells the next slot.
class WindowAdventureCampBuySlotButton : public Component {
public:
    OneListener<> OnBuy;

    void Show(const BaseWindowMediator& window, const ResourceAmountModel& price);

    void Bind(Binder& bind) override;
    void OnDisable() override { OnBuy.RemoveAll(); }

private:
    void Buy() { OnBuy.Invoke(); }

    Ref<Button> _button;
    Ref<Label> _priceText;
    Ref<Image> _priceImage;
};

// The cells here are the patterns given to GetCell. The slot list reckons every cell with the
// width of TaskQueueScrollerCellView, BuySlotCell included.
class WindowAdventureCampView : public BaseWindowView {
public:
    Ref<ScrollList> TaskScroller;
    Ref<WindowAdventureCampCardView> TaskScrollerCellView;
    Ref<ScrollList> TaskQueueScroller;
    Ref<WindowAdventureCampTaskView> TaskQueueScrollerCellView;
    Ref<WindowAdventureCampBuySlotButton> BuySlotCell;
    Ref<game::Flynote> Flynote;
    Ref<Button> InfoButton;

    void Bind(Binder& bind) override;
};

// Shows the adventures on offer, and below them the slots of the camp.
class WindowAdventureCampMediator : public WindowMediator<WindowAdventureCampView, WindowAdventureCampData>,
                                    public ScrollListSource {
public:
    void ShowStart() override;
    void HideStart() override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    using Slot = WindowAdventureCampTaskView::Slot;

    // Requires a MapObject. ShowStart, SetView and BuySlot test for it before they get here.
    MapObjectBuildingAdventureCamp& Camp() const { return *Data().MapObject; }
    LocationPetHandler& Pets() const;
    // Both lists have this mediator as their source, so each source method first asks which one is
    // calling.
    bool IsTasks(const ScrollList& list) const { return &list == Target().TaskScroller.Get(); }
    Component* GetSlotView(ScrollList& list, int index);

    void SetView();
    void UpdateTimer();
    void StartTask(GameValue taskType);
    void OnCollectClick(CharacterType pet, std::shared_ptr<PetTask> task);
    void BuySlot();
    void ShowInfoPanel();

    // An entry's position is also its cell index in the slot list, so the order must not change
    // without a reload.
    std::vector<Slot> _taken;  // the pets that are away first
};

}  // namespace game
