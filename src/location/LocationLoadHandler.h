#pragma once

#include "core/managers/BaseHandler.h"
#include "core/states/GameState.h"

namespace game {

// Loads the player's location into its scene, whenever a change of the game's state has made that anew.
class LocationLoadHandler : public BaseHandler {
public:
    // The location is complete, and the player may see it.
    Listeners<>& Initialized() { return _initialized; }

    void OnInitialize() override;
    void Dispose() override;

private:
    void OnTransitionActionIsRequired(GameState from, GameState to);
    void OnReload(GameState state);
    void Load();

    OneListener<> _initialized;
};

}  // namespace game
