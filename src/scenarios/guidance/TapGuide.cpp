/*
 * Points the player at one recorded tap, on a map cell, a map object or a control, and calls back
 * once it happens. Aim has to come first, since Show and the checks of reach read the tap and the
 * map object it stores. Show subscribes to the event that fits the target and puts a mask on it,
 * after bringing a map target into view. A fitting tap ends in OnTapped, which clears all this and
 * then runs the callback.
 */
#include "scenarios/guidance/TapGuide.h"

#include <optional>
#include <utility>

#include "engine/input/PointerEvent.h"
#include "engine/ui/Control.h"
#include "engine/ui/Toggle.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/view/LocationView.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "ui/UILayers.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"

namespace game {

void TapGuide::Aim(std::shared_ptr<const UserActionClickData> tap) {
    Hide();
    _tap = std::move(tap);
    _mask.InitializeBinder(Managers());
    // Stays null when the target isn't an id or a type of a map object.
    _mapObject = FindTarget(*this, _tap->Target.get());
}

// Looks the control up anew on each call, and gives null while it is inactive or a window lies
// over it.
Component* TapGuide::Control() const {
    const auto* target = dynamic_cast<const UITargetData*>(_tap->Target.get());
    Component* control = target ? UILinkStorageManager().Get(target->Key) : nullptr;
    return control && control->IsActive() && IsOnTop(*this, *control) ? control : nullptr;
}

bool TapGuide::Exists() const {
    if (dynamic_cast<const MapTargetData*>(_tap->Target.get()))
        return LocationManager().DataHandler().View() != nullptr;
    // A control's target counts even while the control itself is absent; IsInReach tells whether
    // it can be tapped now.
    return dynamic_cast<const UITargetData*>(_tap->Target.get()) || _mapObject;
}

bool TapGuide::IsInReach() const {
    if (dynamic_cast<const UITargetData*>(_tap->Target.get())) {
        // A window may have made the control anew, and the guide has to be shown on the new one.
        const Component* control = Control();
        return control && (!IsShown() || control == _control.Get());
    }
    return Exists() && WindowsManager().State() == StateWindowManager::Free;
}

void TapGuide::Show(std::function<void()> tapped) {
    // Hide drops the callback, so the new one has to be stored after it.
    Hide();
    _tapped = std::move(tapped);
    if (const auto* cell = dynamic_cast<const MapTargetData*>(_tap->Target.get())) {
        ShowOnCell(cell->Position);
    } else if (_mapObject) {
        ShowOnMapObject(*_mapObject);
    } else if (Component* control = Control()) {
        ShowOnControl(*control);
    }
}

void TapGuide::ShowOnMapObject(const MapObjectBase& object) {
    _subscriptions.Add(LocationManager().Input().PointerMapObjectClick,
                       on<&TapGuide::OnMapObjectClick>(this));
    BringIntoView(*this, object.Object().WorldPosition().XY());
    _mask.ShowOn(_tap->Mask, object, true);
}

void TapGuide::OnMapObjectClick(MapObjectBase& object) {
    // What grows on a field belongs to it.
    if (_mapObject && object.Object().IsChildOf(_mapObject->Object())) OnTapped();
}

void TapGuide::ShowOnCell(Vec2Int cell) {
    _subscriptions.Add(LocationManager().Input().OnPointerClickUpOnGrid, on<&TapGuide::OnGridClick>(this));
    const auto isThere = [cell](const PointerEvent& event) {
        return LocationInputHandler::ScreenToCell(event.Position) == cell;
    };
    // The average of two opposite corners: for cell (4, 7) those of (4, 7) and (5, 8).
    const Vec2 middle =
        (LocationInputHandler::CellToWorld(cell) + LocationInputHandler::CellToWorld(cell + Vec2Int{1, 1})) /
        2;
    BringIntoView(*this, middle);
    // The mask is put on the whole ground, so this condition narrows the tap to the one cell.
    _mask.OnClickExtraCondition = isThere;
    _mask.TryShow(
        _tap->Mask, LocationManager().DataHandler().View()->Ground(),
        [this, middle] { return GuidancePoints(*this, UILayer::POPUP).World(middle); }, true);
}

void TapGuide::OnGridClick(Vec2Int cell) {
    // The cast holds because only ShowOnCell subscribes this, and Aim clears the subscriptions
    // before it changes the tap.
    if (cell == static_cast<const MapTargetData&>(*_tap->Target).Position) OnTapped();
}

void TapGuide::ShowOnControl(Component& control) {
    _control = &control;
    if (auto* button = dynamic_cast<Button*>(&control)) {
        _subscriptions.Add(button->CLICK, on<&TapGuide::OnTapped>(this));
    } else if (auto* toggle = dynamic_cast<Toggle*>(&control)) {
        _subscriptions.Add(toggle->VALUE_CHANGED, on<&TapGuide::OnToggled>(this));
    } else {
        // Neither kind of event is there to wait for, so the tap counts as done and the callback
        // runs before Show returns.
        return OnTapped();
    }
    _mask.TryShow(
        _tap->Mask, control.Object(),
        [this, target = Ref<Component>(&control)] {
            return target ? std::optional(GuidancePoints(*this, UILayer::POPUP).Control(*target))
                          : std::nullopt;
        },
        !IsPlacing(*this));  // a thing that can't be put down here has to be moved first
}

void TapGuide::OnTapped() {
    // Taken out before Hide drops it, and called last: the callback may show this guide again,
    // which a later Hide would undo.
    const auto tapped = std::exchange(_tapped, nullptr);
    _mask.FadeOut();
    Hide();
    if (tapped) tapped();
}

void TapGuide::Hide() {
    _tapped = nullptr;
    _subscriptions.Clear();
    _mask.Hide();
}

}  // namespace game
