#pragma once

#include <vector>

#include "core/data/ProfileOwner.h"
#include "core/types/LocationType.h"
#include "net/design/Orders.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationProgress.h"

namespace game {

class MapObjectBase;

// The challenge of each main location: to clear certain amounts of some kinds of debris. Every task has its
// reward, and there is a grand prize for all of them. Debris in a sub-location counts for its main location.
class LocationResourceTaskHandler
    : public ProfileOwner<BaseDataHandler, &ClientProfile::LocationsResourceTaskData> {
public:
    // Of the loaded location. Empty ones where there is no challenge.
    Link<ResourceTask> ResourceTaskSettings() const;
    std::vector<ResourceTaskProposal> TasksData() const;

    // By the order of the task.
    int ProgressAmount(int order) const;
    bool IsCollected(int order) const;
    bool IsReadyToCollect(const ResourceTaskProposal& task) const;
    bool IsAnyTaskReadyToCollect() const;

    bool IsSpecialRewardAvailable() const;
    bool IsResourceSpecialRewardClaimed() const;

    // --- What is taken counts as collected, and must become the player's within the same frame. Empty when
    // there is nothing to take. ---

    std::vector<ResourceAmountModel> TakeTaskReward(int order);
    std::vector<ResourceAmountModel> TakeSpecialReward();
    // All that a location still owes when it has closed.
    std::vector<ResourceAmountModel> TakeRewardsOfClosed(LocationType location);

    Listeners<>& OnDataUpdated() { return _onDataUpdated; }

    void OnInitialize() override;

protected:
    std::string FILE_NAME() const override { return "LocationResourceTasks"; }

private:
    LocationType TaskLocation() const;
    const ResourceTaskData* Current() const { return Data().ResourceTasksData.Find(NameOf(TaskLocation())); }
    ResourceTaskData& GetLocationTasksData();
    void OnLocationLoaded();
    void OnMapObjectRemoved(MapObjectBase& object);
    void Changed();

    OneListener<> _onDataUpdated;
};

}  // namespace game
