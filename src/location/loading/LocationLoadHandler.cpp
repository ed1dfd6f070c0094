/*
 * Decides when a location has to be loaded and leads each load through its stages. A reload
 * request ends the old location and listens again for the change of state that starts the next
 * load. That load picks a location, gives a fresh mediator the building of it, and comes to its
 * end once the mediator and all holders of the shared counter are done. The listeners are raised
 * between these steps, so the order of the calls is what other handlers rely on.
 */
#include "location/loading/LocationLoadHandler.h"

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/MirabeamSdkManager.h"
#include "characters/LocationCharacterHandler.h"
#include "content/AddressablesCDNHandler.h"
#include "content/AddressablesManager.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/loading/LocationMediator.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationTreasureLockHandler.h"
#include "location/view/LocationHideModeHandler.h"
#include "location/view/LocationView.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"

namespace game {

LocationLoadHandler::LocationLoadHandler() = default;
LocationLoadHandler::~LocationLoadHandler() = default;

void LocationLoadHandler::OnInitialize() {
    GameStateManager().TRANSITION_ACTION_IS_REQUIRED().Add(
        on<&LocationLoadHandler::OnTransitionActionIsRequired>(this));
    GameStateManager().ON_RELOAD().Add(on<&LocationLoadHandler::OnReload>(this));
}

void LocationLoadHandler::Dispose() {
    // Destroying the mediator also drops the callbacks that are posted for as long as it lives, so
    // no object is made after this.
    _mediator.reset();
    GameStateManager().TRANSITION_ACTION_IS_REQUIRED().Remove(
        on<&LocationLoadHandler::OnTransitionActionIsRequired>(this));
    GameStateManager().ON_RELOAD().Remove(on<&LocationLoadHandler::OnReload>(this));
}

// --- when to load ---

void LocationLoadHandler::OnTransitionActionIsRequired(GameState from, GameState to) {
    // Two changes start a load: Initialization to Startup, whose load runs behind the launch
    // screen, and a change from whatever state to Renovation. After the first one, the later step
    // into Renovation finds no subscription and loads nothing.
    const bool isStart = from == GameState::Initialization && to == GameState::Startup;
    if (to != GameState::Renovation && !isStart) return;
    // The location that was loaded behind the launch screen stays until a reload is asked for.
    GameStateManager().TRANSITION_ACTION_IS_REQUIRED().Remove(
        on<&LocationLoadHandler::OnTransitionActionIsRequired>(this));
    LoadCurrentLocation();
}

void LocationLoadHandler::OnReload(GameState state) {
    if (state != GameState::Renovation) return;
    // Listeners come first, while the map objects are still undisposed and can be asked for their
    // state.
    _leaving.Invoke();
    LocationManager().DataHandler().DisposeMapObjects();
    // Listens again, as the handler took itself off when the last load began. Without this the
    // coming change to Renovation would show no new location.
    GameStateManager().TRANSITION_ACTION_IS_REQUIRED().Add(
        on<&LocationLoadHandler::OnTransitionActionIsRequired>(this));
    WindowsManager().ClearQueue();
    WindowsManager().CloseAll();
    TooltipManager().CloseAllTooltips();
    // A finger may still be on the map, and what it opens now would outlive the location.
    LocationManager().Input().SetState(LocationInputHandlerState::Block);
}

void LocationLoadHandler::LoadLocation(LocationType location, const std::function<void()>& needLoad) {
    LocationManagementHandler& management = LocationManager().Management();
    if (management.IsClosed(location)) return;  // the player would only be sent home
    // Kept before OpenLocation changes the current location, since the analytics want the one that
    // is being left.
    const LocationType previous = management.CurrentLocationType();
    LocationManager().Characters().SaveCharacters();
    // A locked location skips the test for its file and leaves the decision to OpenLocation. For
    // others a missing file ends the journey here, before anything about the current location has
    // changed.
    if (!management.IsLocked(location) && !LocationConfigHandler::LoadLocationFile(location)) {
        if (needLoad) needLoad();
        return;
    }
    if (!management.OpenLocation(location)) return;
    _isSceneReloaded = true;
    AnalyticsManager().AnalyticsHandler().StartLoadingLocation(previous);
    GameStateManager().Reload();
}

// --- loading ---

LocationType LocationLoadHandler::LoadedLocation() const {
    // Before the first load there is no loaded location yet, so the player's current one stands in
    // for it.
    return _loadedLocation != LocationType::Location_None
               ? _loadedLocation
               : LocationManager().Management().CurrentLocationType();
}

// Goes on to the location for whose download the game was started again.
void LocationLoadHandler::Arrive() {
    const LocationType destination = AddressablesManager().AddressablesCDN().TakeDestination();
    if (destination != LocationType::Location_None && LocationConfigHandler::LoadLocationFile(destination))
        LocationManager().Management().OpenLocation(destination);
}

void LocationLoadHandler::LoadCurrentLocation() {
    TooltipManager().CloseAllTooltips();
    // Comes before PrepareLoad and ChooseLocation, so that both already deal with the destination.
    Arrive();
    LocationManager().Management().PrepareLoad();
    _mediator.reset();
    _isLoaded = false;
    // A new counter for each load, so whoever still holds the one of an earlier load can't delay
    // this one.
    _objectsToInstantiate = std::make_shared<int>();
    // LocationDataHandler clears its objects on this event, so it must be raised while the old
    // view still exists.
    _preLoad.Invoke();
    if (LocationView* old = LocationManager().DataHandler().View()) old->Object().Destroy();

    // Asked only after PreLoad, because a listener may have opened another location there.
    _loadedLocation = ChooseLocation();
    _mediator = std::make_unique<LocationMediator>(Managers());
    _load.Invoke();
    const bool hasView = _mediator->Initialize(_loadedLocation);
    _preInitialize.Invoke();
    // `loaded` is called even if there is no view, or others would wait for it for ever.
    const auto loaded = whileAlive(this, [this] { OnLoaded(); });
    if (hasView) {
        _mediator->Instantiate(loaded);
    } else {
        // Posted, not called, so that the end of a load comes in a later frame with or without a
        // view.
        Engine::Frame().Post(loaded);
    }
}

// A location without a layout is none; the player is at home then.
LocationType LocationLoadHandler::ChooseLocation() {
    LocationManagementHandler& management = LocationManager().Management();
    const LocationType current = management.CurrentLocationType();
    // Location_01 is the last resort and is not tested itself: there would be nothing to fall back
    // on.
    if (current != LocationType::Location_01 && !LocationConfigHandler::LoadLocationFile(current)) {
        Console::Error("there is no content for " + std::string(NameOf(current)));
        management.OpenLocation(LocationType::Location_01);
    }
    return management.CurrentLocationType();
}

void LocationLoadHandler::OnLoaded() {
    // The handler's own pointer counts as one. With two holders the count is 3, and the question
    // is put again each frame until both have let go and it is 1. The wait is bound to the
    // mediator, so a new load, which replaces it, also ends the old wait.
    if (_objectsToInstantiate.use_count() > 1) {
        Engine::Frame().Post(whileAlive(_mediator.get(), [this] { OnLoaded(); }));
        return;
    }
    LocationManager().HideMode().Reset();
    LocationManager().TreasureLock().LocationPostInitialize();
    // Set before the events, so that their listeners already see IsLoaded() as true.
    _isLoaded = true;
    _initialized.Invoke();
    _instantiated.Invoke();
    AnalyticsManager().AnalyticsHandler().LocationLoaded();
    MirabeamSdkManager().TrackHandler().TrackLoadLocation(LoadedLocation());
    LocationManager().Zones().Triggers().OpenForgotten();
}

}  // namespace game
