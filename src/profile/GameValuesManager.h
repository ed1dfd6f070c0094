/*
 * Declares the manager that hands out the handlers of the player's values. InitializeHandlers has
 * to run before the getters are used: until then the pointers are null, and the getters
 * dereference them unchecked.
 */
#pragma once

#include "core/data/BaseDataManager.h"
#include "core/data/ProfileOwner.h"
#include "core/types/GameValue.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

// Forward declarations are enough for the pointers and references here; code that calls into a
// handler needs its full definition.
class AllGameValuesBased;
class AllGameValuesHandler;

// The player's currencies, counters, experience and energy: all of them by their key, and those that are
// needed most by name.
class GameValuesManager : public ProfileOwner<BaseDataHolderManager, &ClientProfile::GameProgress> {
public:
    void InitializeHandlers() override;

    AllGameValuesHandler& All() const { return *_all; }
    AllGameValuesBased& Soft() const { return *_soft; }
    AllGameValuesBased& Hard() const { return *_hard; }
    AllGameValuesBased& Xp() const { return *_xp; }
    AllGameValuesBased& Energy() const { return *_energy; }
    AllGameValuesBased& ExplorationPoints() const { return *_explorationPoints; }
    AllGameValuesBased& Workers() const { return *_workers; }
    AllGameValuesBased& WorkersTotal() const { return *_workersTotal; }
    AllGameValuesBased& Level() const { return *_level; }

private:
    std::string FILE_NAME() const override { return "GameValuesData"; }

    // These pointers own nothing: InitializeHandlers passes each handler to AddHandler as a
    // unique_ptr and keeps the address of what that returns.
    AllGameValuesHandler* _all = nullptr;
    AllGameValuesBased* _soft = nullptr;
    AllGameValuesBased* _hard = nullptr;
    AllGameValuesBased* _xp = nullptr;
    AllGameValuesBased* _energy = nullptr;
    AllGameValuesBased* _explorationPoints = nullptr;
    AllGameValuesBased* _workers = nullptr;
    AllGameValuesBased* _workersTotal = nullptr;
    AllGameValuesBased* _level = nullptr;
};

}  // namespace game
