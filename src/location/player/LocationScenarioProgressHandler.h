#pragma once

#include <optional>
#include <utility>

#include "core/data/BaseDataHandler.h"
#include "core/data/ProfileOwner.h"
#include "core/types/LocationType.h"
#include "net/records/ClientProfile.h"
#include "net/records/QuestRecords.h"

namespace game {

struct Scenario;

// Remembers which scenarios have been played in which location, and which one is running. When the game ends
// in the middle of a scenario that everything else waits for, it runs again after the next start, in its
// location, on whatever device that is; those that were waiting then still follow.
class LocationScenarioProgressHandler
    : public ProfileOwner<BaseDataHandler, &ClientProfile::ScenariosProgressData> {
public:
    bool IsScenarioActive(LocationType location, int id) const;
    bool IsCompleted(LocationType location, int id) const;
    bool IsAnyCompleted() const { return !Data().Completed.empty(); }

    // A story scene begins; a scenario has come to its end. Both are saved at once.
    void OnRan(LocationType location, int id);
    void OnComplete(LocationType location, int id);

    // --- those that wait, in their order ---

    void AddWaiting(LocationType location, int id);  // once
    using Waiting = std::pair<LocationType, int>;
    std::optional<Waiting> NextWaiting() const;
    std::optional<Waiting> TakeNextWaiting();

    // The location and the scenario's id.
    Listeners<LocationType, int>& UncompletedRun() { return _uncompletedRun; }  // is to run again
    Listeners<LocationType, int>& OnScenarioRan() { return _onScenarioRan; }
    Listeners<LocationType, int>& Completed() { return _completed; }

    void Parse(const ClientProfile& profile) override;
    void OnInitialize() override;
    void OnDispose() override;

protected:
    std::string FILE_NAME() const override { return "LocationScenarioProgress"; }

private:
    void OnScenario(const Scenario& scenario);
    void OnScenarioEnd(const Scenario& scenario);
    void FindUncompleted();
    void OpenLocationOfUncompleted();
    void RunUncompleted();

    OneListener<LocationType, int> _uncompletedRun;
    OneListener<LocationType, int> _onScenarioRan;
    OneListener<LocationType, int> _completed;
    std::optional<ActiveScenario> _uncompleted;  // unfinished when the game started, or the profile came
};

}  // namespace game
