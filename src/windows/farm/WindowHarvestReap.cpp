/*
 * Shows a tool at a spot on the location and, once it is dragged out of the move zone, puts the
 * location's input into the Harvest state. _isInUse records that switch: it keeps later drag
 * events from repeating it and decides whether lifting the finger or deselecting closes the
 * window. The tool changes parent during the gesture, so both OnImagePointerUp and HideEnd put it
 * back.
 */
#include "windows/farm/WindowHarvestReap.h"

#include "content/audio/SoundController.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowHarvestReapMediator> windows;

void WindowHarvestReapView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_tool", Tool)("_moveZone", MoveZone)("_content", Content);
}

void WindowHarvestReapMediator::ShowStart() {
    using This = WindowHarvestReapMediator;
    WindowHarvestReapView& view = Target();
    view.Content->Object().SetActive(true);
    view.Content->Follow(UIAnchor::Location(Data().IconWorldPosition));
    UILinkStorageManager().Link(UILinkKey::Window_HarvestReap_MovableObject, view.Tool);
    Subscribe(view.Tool->OnImagePointerDown(), on<&This::OnImagePointerDown>(this));
    Subscribe(view.Tool->OnImageDrag(), on<&This::OnImageDrag>(this));
    Subscribe(view.Tool->OnImagePointerUp(), on<&This::OnImagePointerUp>(this));
    Subscribe(LocationManager().Input().OnPointerDeselect, on<&This::OnPointerDeselect>(this));
}

void WindowHarvestReapMediator::OnImagePointerDown(MovableImage& tool) {
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Cutter_Pick);
    // Directly under the window, the tool is not switched off along with Content when OnImageDrag
    // hides that.
    tool.Object().SetParent(&Target().Object(), Keep::World);
}

void WindowHarvestReapMediator::OnImageDrag(PointerEvent& event) {
    if (_isInUse || Target().MoveZone->ContainsScreen(event.Position)) return;
    _isInUse = true;
    Target().Content->Object().SetActive(false);
    LocationManager().Input().SetState(LocationInputHandlerState::Harvest);
    // The finger may have entered a field already, before fields could be cut: that one is told again.
    Input::Execute(event.Over.Get(), event, PointerKind::Enter);
}

void WindowHarvestReapMediator::OnImagePointerUp() {
    Target().Tool->Object().SetParent(&Target().MoveZone->Object());
    // If the finger lifts before harvesting began, the window stays open and the tool can be
    // picked up again.
    if (_isInUse) CloseSelf();
    LocationManager().Input().Leave(LocationInputHandlerState::Harvest);
}

// A tap somewhere else.
void WindowHarvestReapMediator::OnPointerDeselect() {
    if (!_isInUse) CloseSelf();
}

void WindowHarvestReapMediator::HideEnd() {
    // Hiding can also come without a pointer up, so the cleanup is repeated here. A flag left set
    // would make OnImageDrag return at once in the next showing.
    _isInUse = false;
    WindowHarvestReapView& view = Target();
    view.Tool->Object().SetParent(&view.MoveZone->Object());
    view.Tool->ResetObjectToDefault();
    LocationManager().Input().Leave(LocationInputHandlerState::Harvest);
}

}  // namespace game
