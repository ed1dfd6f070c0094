#pragma once

#include "core/data/ProfileOwner.h"
#include "core/managers/BaseManager.h"
#include "net/records/ClientProfile.h"
#include "net/records/GameEventRecords.h"

namespace game {

class GameEventTopScoreHandler;

// The progress of the wheel event.
class GameEventTaskDataHandler : public ProfileBlockHandler<&ClientProfile::GameEventTaskData> {
public:
    using ProfileBlockHandler::ProfileBlockHandler;

    // It has gone so far that the server should know.
    Listeners<>& OnSaveToServerProgress() { return _onSaveToServerProgress; }

private:
    OneListener<> _onSaveToServerProgress;
};

// The timed events.
class GameEventManager : public BaseManager {
public:
    void InitializeHandlers() override;

    game::GameEventTaskDataHandler& GameEventTaskDataHandler() { return *_gameEventTaskDataHandler; }
    game::GameEventTopScoreHandler& GameEventTopScoreHandler() { return *_gameEventTopScoreHandler; }

private:
    game::GameEventTaskDataHandler* _gameEventTaskDataHandler = nullptr;
    game::GameEventTopScoreHandler* _gameEventTopScoreHandler = nullptr;
};

}  // namespace game
