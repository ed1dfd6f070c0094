/*
 * Gives access to the handlers of the timed events, which exist only once InitializeHandlers has
 * run.
 */
#pragma once

#include "core/managers/BaseManager.h"

namespace game {

class GameEventTaskDataHandler;
class GameEventTopScoreHandler;

// The timed events.
class GameEventManager : public BaseManager {
public:
    void InitializeHandlers() override;

    // The accessor has its class's name, so the type needs the namespace in front.
    game::GameEventTaskDataHandler& GameEventTaskDataHandler() { return *_gameEventTaskDataHandler; }
    game::GameEventTopScoreHandler& GameEventTopScoreHandler() { return *_gameEventTopScoreHandler; }

private:
    game::GameEventTaskDataHandler* _gameEventTaskDataHandler = nullptr;
    game::GameEventTopScoreHandler* _gameEventTopScoreHandler = nullptr;
};

}  // namespace game
