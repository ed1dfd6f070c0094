/*
 * Turns changes of the game's state into one signal that the location is ready. The transition
 * listener serves once: the first fitting transition removes it and calls Load, and OnReload puts
 * it back.
 */
#include "location/LocationLoadHandler.h"

#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/scene/Frame.h"
#include "ui/WindowsManager.h"

namespace game {

void LocationLoadHandler::OnInitialize() {
    GameStateManager().TRANSITION_ACTION_IS_REQUIRED().Add(
        on<&LocationLoadHandler::OnTransitionActionIsRequired>(this));
    GameStateManager().ON_RELOAD().Add(on<&LocationLoadHandler::OnReload>(this));
}

void LocationLoadHandler::Dispose() {
    GameStateManager().TRANSITION_ACTION_IS_REQUIRED().Remove(
        on<&LocationLoadHandler::OnTransitionActionIsRequired>(this));
    GameStateManager().ON_RELOAD().Remove(on<&LocationLoadHandler::OnReload>(this));
}

void LocationLoadHandler::OnTransitionActionIsRequired(GameState from, GameState to) {
    const bool isStart = from == GameState::Initialization && to == GameState::Startup;
    // Going to Renovation counts from any state, going to Startup only from Initialization.
    if (to != GameState::Renovation && !isStart) return;
    // What was loaded behind the launch screen serves until somebody asks for a reload.
    GameStateManager().TRANSITION_ACTION_IS_REQUIRED().Remove(
        on<&LocationLoadHandler::OnTransitionActionIsRequired>(this));
    Load();
}

void LocationLoadHandler::OnReload(GameState state) {
    if (state != GameState::Renovation) return;
    // Armed again, so that the next fitting transition raises the signal once more.
    GameStateManager().TRANSITION_ACTION_IS_REQUIRED().Add(
        on<&LocationLoadHandler::OnTransitionActionIsRequired>(this));
    WindowsManager().ClearQueue();
    WindowsManager().CloseAll();
}

void LocationLoadHandler::Load() {
    // Posted to the frame rather than invoked within the transition; whileAlive guards the bare
    // this that the lambda holds.
    Engine::Frame().Post(whileAlive(this, [this] { _initialized.Invoke(); }));
}

}  // namespace game
