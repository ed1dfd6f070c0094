#pragma once

#include <string_view>
#include <vector>

#include "core/data/BaseDataHandler.h"
#include "core/data/ProfileOwner.h"
#include "core/types/LocationType.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationProgress.h"

namespace game {

struct QuestConfigData;

// Knows which location the player is in and how far each of them is. A main location is unlocked by a quest
// and opened by the first visit, which also starts the closing of the one before it: two days later that one
// is closed for good, and the player gets a reward for it.
class LocationManagementHandler
    : public ProfileOwner<BaseDataHandler, &ClientProfile::LocationManagementData> {
public:
    // --- which location belongs to which; these read no saved data ---

    static bool IsSubLocation(LocationType type);
    // None for a location that is no sub-location.
    static LocationType GetParentSubLocation(LocationType type);
    static std::vector<LocationType> GetSubLocationsByParent(LocationType parent);
    // The main location before this one. False when it never closes, as home, or when there is none.
    static bool TryGetPreviousLocation(LocationType current, LocationType& previous);

    // --- questions ---

    LocationType CurrentLocationType() const;
    LocationManagementStatus GetStatus(LocationType type) const;
    bool IsLocked(LocationType type) const { return GetStatus(type) == LocationManagementStatus::Locked; }
    bool IsProcessOfClosing(LocationType type) const {
        return GetStatus(type) == LocationManagementStatus::ProcessOfClosing;
    }
    // A sub-location has no content any more when its parent is closed, and counts as closed then.
    bool IsClosed(LocationType type) const;
    int LastOpenedLocationId() const { return Data().LastOpenedLocationId; }
    // In seconds; zero or less when its time is up. Zero for a location that is not closing.
    int GetTimeLeftForCloseLocation(LocationType type) const;
    // Where in this location the player was last: a sub-location, or the location itself.
    LocationType TryGetSubLocation(LocationType type) const;
    // Those whose content is kept, and whose quests are open.
    std::vector<LocationType> GetActiveLocations() const;
    std::vector<LocationType> GetClosedLocations() const;
    std::vector<LocationType> GetLocationsWithNotReceivedRewards() const;
    // The one that closed last, until its popup was shown.
    LocationType LastClosedLocationType() const { return _lastClosedLocationType; }

    // --- changes; each is saved at once ---

    // Makes it the current location. False, and nothing changes, when it was never unlocked.
    bool OpenLocation(LocationType type);
    void UnlockLocation(LocationType type);
    void RewardsForCloseLocationReceived(LocationType type);
    void OnLocationClosedPopUpShowed() { _lastClosedLocationType = LocationType::Location_None; }

    // Refreshes what shows the time left, if any location is closing.
    void ForceUpdateTimer();

    Listeners<LocationType>& OnLocationClosed() { return _onLocationClosed; }
    Listeners<>& OnLocationTimeUpdate() { return _onLocationTimeUpdate; }

    // Called when a location begins to load. The player never enters a closed one.
    void PrepareLoad();
    void OnInitialize() override;
    void OnDispose() override;

protected:
    std::string FILE_NAME() const override { return "LocationManagement"; }

private:
    LocationManagementItem* Find(LocationType type);
    const LocationManagementItem* Find(LocationType type) const {
        return const_cast<LocationManagementHandler*>(this)->Find(type);
    }
    template <class Condition>
    std::vector<LocationType> Select(Condition condition) const;
    bool IsAnyClosing() const;

    void UnlockTargets(const QuestConfigData& quest);
    void OnQuestsLoaded(const std::vector<QuestConfigData>& quests);
    void StartTimer();
    void UpdateTimer();
    void CloseLocation(LocationType type);

    LocationType _lastClosedLocationType = LocationType::Location_None;
    OneListener<LocationType> _onLocationClosed;
    OneListener<> _onLocationTimeUpdate;
};

}  // namespace game
