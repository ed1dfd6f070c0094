#pragma once

#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"

namespace game {

struct ExplorationPoints;

// Remembers which milestones of exploration the player has claimed.
class LocationExplorationPointsHandler
    : public ProfileBlockHandler<&ClientProfile::LocationExplorationPointsData> {
public:
    LocationExplorationPointsHandler() : ProfileBlockHandler("LocationExplorationPoints") {}

    std::vector<Link<ExplorationPoints>> Milestones() const;  // by their order
    void CompletePoint(int order);
    bool IsPointCompleted(int order) const;
    // True while the player has reached a milestone whose reward is not claimed. Milestones without a reward,
    // which only name what they unlock, don't count.
    bool IsAllCompleted() const;

    Listeners<>& OnPointClaimed() { return _onPointClaimed; }
    // Points were added, but there is nothing to claim yet.
    Listeners<>& OnPointUnlocked() { return _onPointUnlocked; }

    void OnInitialize() override;

private:
    void CheckNewPoints(int added);

    OneListener<> _onPointClaimed;
    OneListener<> _onPointUnlocked;
};

}  // namespace game
