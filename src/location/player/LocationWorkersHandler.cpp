/*
 * Manages workers from two sources: the player's own, a mere number among the game values, and
 * hired ones, each with a record of its building and its end date. HireWorkers takes from the
 * number first and then marks records; ReleaseWorkers frees the building's records first and adds
 * the rest to the number, so both need the same count and type. The one-second tick dismisses
 * hired workers whose time is over and, when a date is due, releases those in other locations.
 */
#include "location/player/LocationWorkersHandler.h"

#include <algorithm>

#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "mapobjects/production/ProductionEnd.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"

namespace game {

void LocationWorkersHandler::OnInitialize() {
    // Workers whose time ran out while the game was closed can leave right away, without waiting
    // for the first tick.
    CheckAdditionalWorkersTime();
    Subscribe(LocationManager().Loader().Initialized(),
              on<&LocationWorkersHandler::CheckWorkshopsElsewhere>(this));
    Subscribe(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
              on<&LocationWorkersHandler::OnSecondTick>(this));
}

int LocationWorkersHandler::WorkersCount(GameValue workerType) const {
    const auto free = std::ranges::count_if(Data().WorkersData, [&](const AdditionalWorkersData& worker) {
        return worker.IsAvailable && worker.WorkerType == workerType;
    });
    // HireWorkers lowers this game value, so it holds only the player's own workers that are free.
    // TotalWorkersCount needs WorkersTotal for that reason.
    return int(free) + GameValuesManager().All().Get(workerType);
}

int LocationWorkersHandler::TotalWorkersCount() const {
    return int(Data().WorkersData.size()) + GameValuesManager().WorkersTotal().Value();
}

void LocationWorkersHandler::AddAdditionalWorkers(GameValue workerType, int count, Duration hireDuration) {
    const DateTime now = DateHelper::TimeUtcNow();
    for (int i = 0; i < count; ++i) {
        Data().WorkersData.push_back({.WorkerType = workerType,
                                      .HireEndDate = now + hireDuration,
                                      .IsAvailable = true,
                                      .HireStartDate = now});
    }
    Updated();
}

void LocationWorkersHandler::HireWorkers(const Guid& building, int count, GameValue workerType) {
    AllGameValuesHandler& values = GameValuesManager().All();
    // With 2 own workers free and a count of 5, `extra` is 3: 2 come from the game value and 3
    // from the records. With 7 free, 5 - 7 is clamped to 0 and no record is touched.
    int extra = std::clamp(count - values.Get(workerType), 0, count);
    values.Remove(workerType, count - extra);
    for (AdditionalWorkersData& worker : Data().WorkersData) {
        if (extra == 0) break;
        if (!worker.IsAvailable || worker.WorkerType != workerType) continue;
        worker.IsAvailable = false;
        worker.MapObjectId = building;
        --extra;
    }
    Updated();
}

void LocationWorkersHandler::ReleaseWorkers(const Guid& building, int count, GameValue workerType) {
    for (AdditionalWorkersData& worker : Data().WorkersData) {
        if (count == 0) break;
        // Records of this building are still here even if the hire has ended meanwhile, since busy
        // workers aren't dismissed. If 3 of 5 are found, the other 2 were the player's own and go
        // back to the game value below.
        if (worker.WorkerType != workerType || worker.MapObjectId != building) continue;
        worker.IsAvailable = true;
        // Without this, a later release for the same building would match this worker again.
        worker.MapObjectId = {};
        --count;
    }
    if (count > 0) GameValuesManager().All().Add(workerType, count, true);
    Updated();
}

// The end of a hire moves together with its start.
bool LocationWorkersHandler::CorrectDates(TimeCorrection& correction) {
    if (_nextDoneElsewhere != DateTime()) _nextDoneElsewhere = correction.Earliest();  // looks there anew
    bool isAny = false;
    for (AdditionalWorkersData& worker : Data().WorkersData) {
        if (!correction.Correct(worker.HireStartDate)) continue;
        worker.HireEndDate = worker.HireEndDate + correction.By();
        isAny = true;
    }
    return isAny;
}

void LocationWorkersHandler::OnSecondTick() {
    CheckAdditionalWorkersTime();
    // The default date lies before any real one, so without the first test the search would run
    // every second.
    if (_nextDoneElsewhere != DateTime() && _nextDoneElsewhere <= DateHelper::TimeUtcNow())
        CheckWorkshopsElsewhere();
}

// Workshops in other locations don't end their work by themselves, so their workers are released here.
void LocationWorkersHandler::CheckWorkshopsElsewhere() {
    _nextDoneElsewhere = ReleaseWorkersElsewhere(*this);
}

// Hired workers leave when their time is over, but not while they are at work.
void LocationWorkersHandler::CheckAdditionalWorkersTime() {
    // An erased record doesn't come back, so nobody is dismissed by a time that isn't confirmed.
    if (!DateHelper::IsConfirmed()) return;
    const DateTime now = DateHelper::TimeUtcNow();
    const auto gone = std::erase_if(Data().WorkersData, [&](const AdditionalWorkersData& worker) {
        return worker.IsAvailable && worker.HireEndDate <= now;
    });
    if (gone > 0) Updated();
}

// Hiring and releasing call this even when only the game value has changed, because WorkersCount
// includes it.
void LocationWorkersHandler::Updated() {
    _onWorkersCountUpdated.Invoke();
    DataUpdated(true);
}

}  // namespace game
