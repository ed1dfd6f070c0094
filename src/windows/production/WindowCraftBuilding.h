#pragma once

#include <string>

#include "engine/animation/Figure.h"
#include "engine/ui/Slider.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "ui/widgets/DraggableList.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/ProductionWindowsData.h"
#include "windows/location/SkinViewComponent.h"
#include "windows/production/ItemBubble.h"
#include "windows/production/WorkerFigure.h"

namespace game {

// A place in the queue that waits: for its turn, or for something to be made.
class WindowCraftWaitSlotItem : public Component {
public:
    // Without a product the place is free.
    void Show(std::shared_ptr<const Sprite> product);
    // Shows, blinking, what would be made here if the finger let go now.
    void Tempt(std::shared_ptr<const Sprite> product);
    Image& Icon() const { return *_icon; }

    void Bind(Binder& bind) override;

private:
    Ref<Image> _icon;
    Ref<SceneObject> _defaultIcon;
    Ref<Label> _description;
    Tween _blinking;
};

// The place where something is being made.
class WindowCraftActiveSlot : public Component {
public:
    Ref<Image> Icon;
    Ref<Slider> ProgressSlider;
    Ref<Label> TimerText;
    Ref<Button> SkipButton;
    Ref<Label> SkipCostText;
    Ref<Image> SkipCostIcon;

    void Bind(Binder& bind) override;
};

class WindowCraftBuildingView : public BaseWindowView {
public:
    Ref<DraggableList> Products;
    Ref<ComponentBasePoolFactory> Slots;
    Ref<Button> BuySlotButton;
    Ref<Label> SlotPriceText;
    Ref<Image> SlotPriceIcon;
    Ref<SceneObject> WorkersCounter;
    Ref<Label> WorkersText;
    Ref<Button> WorkersButton;
    Ref<ItemBubble> Bubble;
    Ref<game::Flynote> Flynote;
    Ref<WorkerFigure> Worker;
    Ref<game::SkinViewComponent> SkinViewComponent;

    void Bind(Binder& bind) override;
};

// A workshop: what it can make, and what it is making. The player drags something from the one to the other.
class WindowCraftBuildingMediator : public WindowMediator<WindowCraftBuildingView, WindowCraftBuildingData> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    MapObjectBuildingCraft& Building() const { return *Data().MapObject; }
    const Resource& Product(int index) const { return *Data().PossibleCrafts[size_t(index)]; }
    std::shared_ptr<const Sprite> PictureOf(GameValue value) const;

    void ShowSlots();
    void ShowSlotPrice();
    void ShowWorkers();
    void ShowTime();
    void ShowWork();
    void OnQueueChanged(GameValue) { ShowSlots(); }

    void OnPressed(int) { Target().Bubble->Hide(); }
    void OnAsked(int index, bool isLocked);
    void OnLifted(int);
    void OnTakenOut(int index, PointerEvent&);
    void OnTakenBack(int) { Deselect(); }
    void OnReleased(int index);
    void Select(int index);
    void Deselect();
    void CreateNewCraft(int index);
    void OpenBubble(int index);

    void OnCraftEnd();
    void TrySkipCraft();
    void TryAddSlot();
    void OpenWorkerShop();
    void UseHint(GameValue resource);

    Ref<WindowCraftActiveSlot> _activeSlot;
    Ref<WindowCraftWaitSlotItem> _freeSlot;      // the first
    Ref<WindowCraftWaitSlotItem> _selectedSlot;  // takes what the finger holds
};

}  // namespace game
