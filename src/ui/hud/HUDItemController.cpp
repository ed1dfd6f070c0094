/*
 * Runs one HUD item as a state machine driven by HUD signals. OnSignal asks Next for the following
 * state, and SetState passes a change on to the mediator, which shows, hides or animates the item.
 * The mediator is loaded on the first LocationLoad in a location that fits; from then on
 * LocationLoad locks the item and LocationChange releases it. An item whose conditions are not met
 * at that release waits, and two flags remember what has happened since, until TryAppear starts
 * its first appearance at the end of a frame.
 */
#include "ui/hud/HUDItemController.h"

#include "engine/Engine.h"
#include "engine/scene/Frame.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "ui/HUDManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/BaseHUDMediator.h"
#include "ui/hud/HUDBehavioursHandler.h"

namespace game {

HUDItemController::HUDItemController(const HUDItemConfig& config, ManagersContexts& context)
    : ManagersBinder(context), _config(config) {
    HUDManager().Behaviours().Signals().Add(on<&HUDItemController::OnSignal>(this));
}

bool HUDItemController::FitsLocation() const {
    return _config.Locations.ShouldBeShown(LocationManager().Management().CurrentLocationType());
}

bool HUDItemController::FitsWindow() const {
    return _config.ShouldBeShown(WindowsManager().CurrentType());
}

void HUDItemController::OnSignal(HUDSignal signal, HUDItem item) {
    if (signal == HUDSignal::AppearanceTriggered && _mediator) _mediator->Refresh();
    // Next may load the mediator, so it runs once per signal. An unchanged state skips SetState,
    // which would otherwise show or hide the item again.
    const State next = Next(signal, item == _config.Item);
    if (next != _state) SetState(next);
}

HUDItemController::State HUDItemController::Next(HUDSignal signal, bool isMeant) {
    using enum HUDSignal;
    const bool isCalled = signal == ScenarioShowsItem && isMeant;
    switch (_state) {
        case State::Initialize:
            if (signal != LocationLoad || !FitsLocation()) return _state;
            _mediator = HUDManager().LoadItem(_config);
            // Without a mediator the states still advance, and LoadItem is not tried again, since
            // nothing leads back to Initialize.
            if (_mediator) {
                _mediator->OnAppearingAnimationFinished().Add(
                    on<&HUDItemController::OnAppearingFinished>(this));
            }
            return State::Lock;

        case State::Lock:
            // Where the location does not fit, the item stays locked, and so hidden, until a later
            // LocationChange.
            if (signal != LocationChange || !FitsLocation()) return _state;
            return IsCanBeShown() ? State::Shown : State::WaitForAppearance;

        case State::Shown:
            if (signal == LocationLoad) return State::Lock;
            if (signal == Hide || (signal == HideItem && isMeant)) return State::Hidden;
            // The button of an event hides by itself when that ends, and has to come back for the next one.
            if (isCalled && _mediator && !_mediator->Object().IsActive() && IsCanBeShown()) _mediator->Show();
            if (signal != Triggered) return _state;
            if (_mediator) _mediator->CheckInteractable();
            return FitsWindow() ? _state : State::Hidden;

        case State::Hidden:
            if (signal == LocationLoad) return State::Lock;
            if (!IsCanBeShown()) return _state;  // also when a scene shows the whole HUD
            // Show and ShowItem bring the item back whatever window is on top; Triggered and a
            // scenario's call also need FitsWindow.
            if (signal == Show || (signal == ShowItem && isMeant)) return State::Shown;
            return (signal == Triggered || isCalled) && FitsWindow() ? State::Shown : _state;

        case State::WaitForAppearance:
            return NextWhileWaiting(signal, isMeant);

        case State::Appearance:
            if (signal == LocationLoad) return State::Lock;
            return signal == Hide || (signal == HideItem && isMeant) ? State::Hidden : _state;
    }
    return _state;
}

// An item that the player has earned while a window was open, or in a scenario, appears when that is over.
HUDItemController::State HUDItemController::NextWhileWaiting(HUDSignal signal, bool isMeant) {
    using enum HUDSignal;
    if (signal == LocationLoad) return State::Lock;
    if (signal == Hide) {
        _isHudShowing = false;
    } else if (signal == AppearanceTriggered) {
        // Once met, the conditions stay noted, even if a later AppearanceTriggered finds them
        // unmet; TryAppear checks them afresh.
        _isAppearTriggered = _isAppearTriggered || IsCanBeShown();
    } else if (signal == Show || (signal == ScenarioShowsItem && isMeant)) {
        _isHudShowing = true;
    } else if (signal == Triggered) {
        _isHudShowing = WindowsManager().CurrentType() == WindowType::None;
    } else {
        return _state;
    }
    // AppearanceTriggered just takes note. Say a window is open: Triggered clears _isHudShowing,
    // AppearanceTriggered sets the other flag, and the Triggered that finds no window asks for the
    // appearance.
    const bool isAsked = signal != Hide && signal != AppearanceTriggered;
    if (isAsked && _isHudShowing && _isAppearTriggered)
        Engine::Frame().AtEnd(NameOf(_config.Item), whileAlive(this, [this] { TryAppear(); }));
    return _state;
}

// Another window or scene may have followed at once, and an offer may be over by now.
void HUDItemController::TryAppear() {
    if (_state == State::WaitForAppearance && _isHudShowing && IsCanBeShown()) SetState(State::Appearance);
}

void HUDItemController::SetState(State state) {
    // Set before the mediator is called, so that a state set from within that call is not
    // overwritten.
    _state = state;
    if (state == State::WaitForAppearance) {
        _isHudShowing = true;
        // Conditions that come true count from here on, once an AppearanceTriggered reports them.
        _isAppearTriggered = false;
    }
    if (!_mediator) return;
    switch (state) {
        case State::Shown:
            return _mediator->Show();
        case State::Appearance:
            return _mediator->Appear();
        default:
            return _mediator->Hide();
    }
}

}  // namespace game
