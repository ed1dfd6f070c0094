#pragma once

#include "core/data/ProfileOwner.h"
#include "core/types/GameValue.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"

namespace game {

// The workers that the production buildings need. The player has some of each type, which are game values,
// and can hire more for a time, which are kept here.
class LocationWorkersHandler : public ProfileBlockHandler<&ClientProfile::LocationAdditionalWorkersData> {
public:
    LocationWorkersHandler() : ProfileBlockHandler("LocationAdditionalWorkers") {}

    int WorkersCount(GameValue workerType) const;  // those without work
    int TotalWorkersCount() const;                 // all, also those at work
    Listeners<>& OnWorkersCountUpdated() { return _onWorkersCountUpdated; }

    void AddAdditionalWorkers(GameValue workerType, int count, Duration hireDuration);

    // Sends workers to a building, the player's own first. The caller makes sure that there are enough.
    void HireWorkers(const Guid& building, int count, GameValue workerType);
    // Takes the workers back. `count` is how many the building was given.
    void ReleaseWorkers(const Guid& building, int count, GameValue workerType);

    void OnInitialize() override;

protected:
    bool CorrectDates(TimeCorrection& correction) override;

private:
    void OnSecondTick();
    void CheckWorkshopsElsewhere();
    void CheckAdditionalWorkersTime();
    void Updated();

    OneListener<> _onWorkersCountUpdated;
    DateTime _nextDoneElsewhere;  // the first of all dates: nobody works there
};

}  // namespace game
