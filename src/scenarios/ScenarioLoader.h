#pragma once

#include <map>
#include <memory>
#include <utility>

#include "core/managers/BaseHandler.h"
#include "scenarios/records/Scenario.h"

namespace game {

// Reads the scenarios of the content, and keeps each until it has been played.
class ScenarioLoader : public BaseHandler {
public:
    // Null, and an error in the console, when it can't be had.
    std::shared_ptr<Scenario> TryLoadScenario(LocationType location, int id);

    void OnInitialize() override;

private:
    void OnScenarioComplete(const Scenario& scenario) { _cache.erase({scenario.Location, scenario.Id}); }

    std::map<std::pair<LocationType, int>, std::shared_ptr<Scenario>> _cache;
};

}  // namespace game
