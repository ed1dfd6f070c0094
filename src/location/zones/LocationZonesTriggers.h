#pragma once

#include <unordered_map>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "location/loading/LocationLayout.h"

namespace game {

class MapObjectBase;

// Opens a closed zone when all objects of one of its groups have left the map.
class LocationZonesTriggers : public BaseHandler {
public:
    void SetData(const ZonesData& zones);

    Listeners<int>& Open() { return _open; }

    // Whether the zone is still closed and the object one of those that hold it so.
    bool CheckTrigger(int zone, const Guid& object) const;
    // The zone that would open if the object left the map together with the predicted ones; -1 for none.
    int TryPredictTrigger(const Guid& object, const std::vector<Guid>& predicted) const;

    // Every zone that is still closed. For developers.
    void OpenAllFogFromCheats();

    // Opens the zones whose objects are all gone, but whose opening was not saved any more. For a location
    // that has just loaded.
    void OpenForgotten();

    void OnInitialize() override;

private:
    bool IsGone(const std::vector<Guid>& group) const;
    void TryTrigger(MapObjectBase& removed);
    void OpenZones(const std::vector<int>& zones);
    void Announce(const std::vector<int>& zones);

    Table<int, std::vector<std::vector<Guid>>> _data;  // the groups of the closed zones
    std::unordered_multimap<Guid, int> _zonesOf;       // by object
    OneListener<int> _open;
};

}  // namespace game
