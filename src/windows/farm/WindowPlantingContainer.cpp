/*
 * Lets the player pull one plant out of a list and plant it on many plots in a single drag.
 * ShowStart turns the possible plants into list items in the same order, so an index reported by
 * the list is also an index into CurrentPossiblePlants. Taking a plant out hides the panel and
 * puts the location input into its planting state. Letting go either closes the window or brings
 * the panel back, depending on whether _isPlanting was set meanwhile. HideStart lets go of the
 * plant and leaves the planting state as well, so a window that closes in the middle of a drag
 * does not keep it.
 */
#include "windows/farm/WindowPlantingContainer.h"

#include <utility>
#include <vector>

#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowPlantingContainerMediator> windows;

void WindowPlantingContainerView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_panel", Panel)("_plants", Plants)("_bubble", Bubble);
}

void WindowPlantingContainerMediator::ShowStart() {
    using This = WindowPlantingContainerMediator;
    WindowPlantingContainerView& view = Target();
    // A drag that planted something closes the window while the panel is still invisible, so both
    // the flag and the panel are set back before the next showing.
    _isPlanting = false;
    SetVisible(true);
    view.Bubble->Hide();
    std::vector<DraggableList::Item> items;
    for (const PlantData& plant : Data().CurrentPossiblePlants) {
        items.push_back({ResourcesManager().Sprite().Get(NameOf(plant.Product)),
                         !ItemBubble::IsUnlocked(*this, plant.UnlockLevel, plant.ExplorationPointsAmount)});
    }
    view.Plants->Show(std::move(items));
    // With no possible plants there is no first cell, and then no link is made.
    if (auto* first = view.Plants->CellAt(0))
        UILinkStorageManager().Link(UILinkKey::Window_PlantContainer_MovableObject,
                                    Ref<MovableImageWithScroller>(&first->Icon()));

    Subscribe(view.Plants->OnPressed, on<&This::OnPressed>(this));
    Subscribe(view.Plants->OnAsked, on<&This::OnAsked>(this));
    Subscribe(view.Plants->OnTakenOut, on<&This::OnTakenOut>(this));
    Subscribe(view.Plants->OnTakenBack, on<&This::OnTakenBack>(this));
    Subscribe(view.Plants->OnReleased, on<&This::OnReleased>(this));
    Subscribe(view.Plants->OnScrolling, on<&ItemBubble::Hide>(view.Bubble.Get()));
    Subscribe(LocationManager().DataHandler().OnPlantCreated, on<&This::OnPlantCreated>(this));
    Subscribe(LocationManager().Input().OnPointerDeselect, on<&This::OnPointerDeselect>(this));
    Subscribe(MapObjectFieldBase::OnMapObjectPlantFailed(), on<&This::OnPlantFailed>(this));
}

void WindowPlantingContainerMediator::HideStart() {
    Target().Plants->Release();
    LocationManager().Input().Leave(LocationInputHandlerState::Planting);
}

// Only alpha and touches change. The list itself is not switched off, so it can go on holding the
// plant under the finger.
void WindowPlantingContainerMediator::SetVisible(bool isVisible) {
    Target().Panel->SetAlpha(isVisible ? 1 : 0);
    Target().Panel->TakesTouches = isVisible;
}

void WindowPlantingContainerMediator::OnAsked(int index, bool) {
    const DraggableListCell* cell = Target().Plants->CellAt(index);
    if (!cell) return;
    const PlantData& plant = Data().CurrentPossiblePlants[size_t(index)];
    // The lock flag is ignored, so a locked plant gets its bubble too. A price of 0 is passed as
    // nullopt, which keeps a free plant apart from one with a price.
    Target().Bubble->Show(*this,
                          {.Name = plant.AssetName,
                           .Product = plant.Product,
                           .Time = plant.ProduceTime,
                           .Price = plant.Price.Amount > 0 ? std::optional(plant.Price) : std::nullopt,
                           .UnlockLevel = plant.UnlockLevel,
                           .ExplorationPoints = plant.ExplorationPointsAmount},
                          cell->Object());
}

// From now on each plot that the finger passes is planted, also those behind this window, which hides.
void WindowPlantingContainerMediator::OnTakenOut(int index, PointerEvent& pointer) {
    Target().Bubble->Hide();
    SetVisible(false);
    // The choice is announced before the input starts planting, and both come before the repeated
    // Enter event, which would otherwise reach the plot with no plant chosen.
    Data().OnCurrentPlantChanged(Data().CurrentPossiblePlants[size_t(index)].AssetName);
    LocationManager().Input().SetState(LocationInputHandlerState::Planting);
    // A quick finger may have entered a plot already, before plots could be planted: that one is told again.
    Input::Execute(pointer.Over.Get(), pointer, PointerKind::Enter);
}

void WindowPlantingContainerMediator::OnPlantCreated(MapObjectBase&, MapObjectBase&) {
    _isPlanting = true;
}

// If nothing is held any more, the drag has ended, as when another finger scrolls the cell out of sight.
void WindowPlantingContainerMediator::OnTakenBack(int index) {
    if (!Target().Plants->Held()) OnReleased(index);
}

void WindowPlantingContainerMediator::OnReleased(int) {
    LocationInputHandler& input = LocationManager().Input();
    // The list may hold seeds or saplings, so both types are cleared without asking which was
    // held.
    input.CurrentPlantType = MapPlant::Plant_None;
    input.CurrentPlantTreeType = MapPlantTree::PlantTree_None;
    Target().Bubble->Hide();
    if (_isPlanting) {
        CloseSelf();
    } else {
        SetVisible(true);
    }
    input.Leave(LocationInputHandlerState::Planting);
}

void WindowPlantingContainerMediator::OnPlantFailed() {
    // One failure ends the whole drag, even after earlier plots were planted, and the plants are
    // not offered again.
    Target().Plants->Release();
    CloseSelf();
}

// A tap beside the window, but not the one that takes a plant.
void WindowPlantingContainerMediator::OnPointerDeselect() {
    if (!Target().Plants->Held()) CloseSelf();
}

}  // namespace game
