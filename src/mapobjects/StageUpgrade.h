#pragma once

#include <functional>

namespace game {

class MapObjectBase;
struct UpgradeStage;

// Offers the player the next step in the restoration of a thing, in the upgrade window, which also shows what
// the later ones cost. A player who accepts sees the thing change; then the price is taken, the reward is
// given, and `completed` is called. `stageAfter` gives the step that follows a state.
void OfferUpgradeStage(MapObjectBase& object, const std::function<UpgradeStage(int state)>& stageAfter,
                       int finalState, std::function<void()> completed = nullptr);

}  // namespace game
