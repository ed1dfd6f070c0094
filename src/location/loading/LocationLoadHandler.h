#pragma once

#include <functional>
#include <memory>

#include "core/managers/BaseHandler.h"
#include "core/states/GameState.h"
#include "core/types/LocationType.h"

namespace game {

class LocationMediator;

// Loads the location that the player is in, whenever a change of the game's state has made its scene anew,
// and leads the player to another one.
class LocationLoadHandler : public BaseHandler {
public:
    LocationLoadHandler();
    ~LocationLoadHandler() override;

    // Raised by each load, in this order.
    Listeners<>& Leaving() { return _leaving; }  // what is begun in the old location can still end there
    Listeners<>& PreLoad() { return _preLoad; }  // the old location is gone; another may still be chosen
    Listeners<>& Load() { return _load; }
    Listeners<>& PreInitialize() { return _preInitialize; }  // the view is there, but nobody in it
    Listeners<>& Initialized() { return _initialized; }      // everything stands in its place
    Listeners<>& Instantiated() { return _instantiated; }    // right after that

    // The one that the scene shows. The player may already be on the way to another one.
    LocationType LoadedLocation() const;

    bool IsLoaded() const { return _isLoaded; }                // all that stands in it is there
    bool IsSceneReloaded() const { return _isSceneReloaded; }  // the player has travelled since the start
    // For whoever brings something more into the location, and needs time for that: ask for this from PreLoad
    // on, and keep it until all is there. Initialized is raised when nobody keeps it any more.
    std::shared_ptr<void> IncrementObjectsToInstantiate() const { return _objectsToInstantiate; }

    // Travels to another location. When its content must be downloaded first, the player stays, and
    // `needLoad` is called.
    void LoadLocation(LocationType location, const std::function<void()>& needLoad = {});

    void OnInitialize() override;
    void Dispose() override;

private:
    void OnTransitionActionIsRequired(GameState from, GameState to);
    void OnReload(GameState state);
    void LoadCurrentLocation();
    void Arrive();
    LocationType ChooseLocation();
    void OnLoaded();

    OneListener<> _leaving;
    OneListener<> _preLoad;
    OneListener<> _load;
    OneListener<> _preInitialize;
    OneListener<> _initialized;
    OneListener<> _instantiated;
    std::unique_ptr<LocationMediator> _mediator;
    std::shared_ptr<void> _objectsToInstantiate;  // kept by those still to come
    LocationType _loadedLocation = LocationType::Location_None;
    bool _isLoaded = false;
    bool _isSceneReloaded = false;
};

}  // namespace game
