/*
 * Counts the feedings at a feeder and turns the count into the state that shows how much is left.
 */
#include "mapobjects/farm/MapObjectFeed.h"

#include <algorithm>

#include "core/records/Define.h"
#include "engine/scene/Template.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"

namespace game {
namespace {

const Records<MapObjectFeedData> records;
const Components<MapObjectFeed> components;

}  // namespace

void MapObjectFeed::UseFeed() {
    const Feed& feed = EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetFeedSettings(Type()));
    ++_data.CurrentHealthPoints;
    // The state shows how much has been eaten.
    const int looks = GetMaximumDefaultState() + 1;
    // With 10 health points and a highest state of 3 there are 4 looks: the 5th feeding gives 5 *
    // 4 / 10 = 2, the 10th gives 4, one past the last state. The lower bound of 1 prevents a
    // division by zero.
    const int eaten = std::min(_data.CurrentHealthPoints * looks / std::max(feed.HealthPoints, 1), looks);
    UpgradeToState(eaten, {}, true);
}

}  // namespace game
