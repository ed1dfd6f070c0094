/*
 * Creates the event handlers and hands them to the base manager, keeping plain pointers that the
 * accessors use.
 */
#include "quests/GameEventManager.h"

#include "quests/events/GameEventTaskDataHandler.h"
#include "quests/events/GameEventTopScoreHandler.h"

namespace game {

void GameEventManager::InitializeHandlers() {
    _gameEventTaskDataHandler = &AddHandler(std::make_unique<game::GameEventTaskDataHandler>());
    _gameEventTopScoreHandler = &AddHandler(std::make_unique<game::GameEventTopScoreHandler>());
}

}  // namespace game
