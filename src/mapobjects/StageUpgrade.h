#pragma once

#include <functional>

namespace game {

class MapObjectBase;
struct UpgradeStage;

// Offers the player the next step in the restoration of a thing, in the upgrade window. Who accepts sees it
// change; then the price is taken, the reward is given, and `completed` is called.
void OfferUpgradeStage(MapObjectBase& object, const UpgradeStage& stage, int finalState,
                       std::function<void()> completed = nullptr);

}  // namespace game
