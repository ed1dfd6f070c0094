/*
 * Keeps the orders of the claimed milestones in the profile and compares them with the player's
 * exploration points. Added points lead to CheckNewPoints, claims to CompletePoint, and each has
 * its own event for listeners.
 */
#include "location/player/LocationExplorationPointsHandler.h"

#include <algorithm>

#include "engine/base/Contains.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"

namespace game {

void LocationExplorationPointsHandler::OnInitialize() {
    Subscribe(GameValuesManager().ExplorationPoints().OnValueAdded(),
              on<&LocationExplorationPointsHandler::CheckNewPoints>(this));
}

// The added amount is not needed, as IsAllCompleted reads the new total itself.
void LocationExplorationPointsHandler::CheckNewPoints(int) {
    if (!IsAllCompleted()) _onPointUnlocked.Invoke();
}

std::vector<Link<ExplorationPoints>> LocationExplorationPointsHandler::Milestones() const {
    return SortedByOrder(DesignModelManager().GameObjectsSettings.Settings()->ExplorationPoints);
}

void LocationExplorationPointsHandler::CompletePoint(int order) {
    // A second claim of the same order changes nothing and raises no event, so the list holds no
    // duplicates.
    if (IsPointCompleted(order)) return;
    Data().CompletedPoints.push_back(order);
    DataUpdated();
    _onPointClaimed.Invoke();
}

bool LocationExplorationPointsHandler::IsPointCompleted(int order) const {
    return Contains(Data().CompletedPoints, order);
}

// With 50 points, an unclaimed milestone at 30 with a reward gives true; one at 60 doesn't count
// yet.
bool LocationExplorationPointsHandler::IsAllCompleted() const {
    const int points = GameValuesManager().ExplorationPoints().Value();
    return std::ranges::any_of(DesignModelManager().GameObjectsSettings.Settings()->ExplorationPoints,
                               [&](const Link<ExplorationPoints>& milestone) {
                                   return !milestone->Reward.empty() && milestone->Points <= points &&
                                          !IsPointCompleted(milestone->Order);
                               });
}

}  // namespace game
