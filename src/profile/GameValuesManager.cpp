/*
 * Builds one handler over the whole record and, on top of it, a view for each value that has a
 * getter.
 */
#include "profile/GameValuesManager.h"

#include "profile/AllGameValuesBased.h"

namespace game {

void GameValuesManager::InitializeHandlers() {
    const auto save = [this] { DataUpdated(true); };
    // Has to come first, since add dereferences _all. The save callback captures this and is valid
    // only while the manager lives.
    _all = &AddHandler(std::make_unique<AllGameValuesHandler>(_dataHolder, save));
    const auto add = [this](GameValue key) {
        return &AddHandler(std::make_unique<AllGameValuesBased>(*_all, key));
    };
    _soft = add(GameValue::Soft);
    _hard = add(GameValue::Hard);
    _xp = add(GameValue::XP);
    _energy = add(GameValue::Energy);
    _explorationPoints = add(GameValue::ExplorationPoints);
    _workers = add(GameValue::Workers);
    _workersTotal = add(GameValue::WorkersTotal);
    _level = add(GameValue::Level);
}

}  // namespace game
