#pragma once

#include <memory>
#include <vector>

#include "mapobjects/MapObjectBuilding.h"
#include "net/design/Buildings.h"

namespace game {

struct WindowRewardData;

// The museum. Whoever has one of each thing of a collection can hand it in for a reward. Collections go by
// their place in the building's list.
class MapObjectBuildingCollection : public MapObjectBuilding {
public:
    const std::vector<Link<Collection>>& Collections() const;
    bool IsComplete(int id) const;
    int CompletedCollectionCount() const;
    ResourceAmountModel GetReward(int id) const;
    // Takes one of each. The reward is up to the caller.
    void ApplyCollection(int id);
    // Only gives the reward, as a present.
    void ApplyCollectionWithRewardWindow(int id);
    std::shared_ptr<WindowRewardData> RewardWindowData(int id) const;

protected:
    void Use() override;
    void PostInit() override;
    void OnDispose() override;

private:
    void OnResourceAdded(GameValue, int);
    void OnResourceRemoved(GameValue, int);

    int _currentCompletedCollections = 0;
    Subscriptions _subscriptions;
};

}  // namespace game
