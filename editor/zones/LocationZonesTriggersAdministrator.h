#pragma once

#include <memory>
#include <vector>

#include "editor/context/ContextItem.h"
#include "editor/zones/LocationZoneState.h"
#include "location/loading/LocationLayout.h"

namespace editor {

class LocationItem;
class LocationZonesTriggersAdministrator;

// Waits until the designer clicks on the thing that a group is to get.
class AddZoneTriggerTransaction : public ManagersInjector {
public:
    AddZoneTriggerTransaction(LocationZonesTriggersAdministrator& triggers, int zoneId, size_t groupId,
                              ManagersHub& hub);
    void Initialize();
    void Dispose();

private:
    void OnItemClick(LocationItem& item);
    void OnStateChange(LocationZonesState) { Dispose(); }
    void OnWindowClose() { Dispose(); }

    LocationZonesTriggersAdministrator& _triggers;
    int _zoneId;
    size_t _groupId;
    Subscriptions _subscriptions;
};

// The groups of things that keep each zone closed: it opens when all of one group are gone.
class LocationZonesTriggersAdministrator : public ManagersInjector {
public:
    static constexpr size_t MaxGroups = 6;
    using Groups = std::vector<std::vector<Guid>>;

    LocationZonesTriggersAdministrator(ZonesData& data, ManagersHub& hub);

    Event<const Groups&> Change;  // of the zone that changed

    // Waits for a click on a thing on the map, and adds it to the group, or to a new one.
    void Add(int zoneId, size_t groupId);
    void Add(int zoneId) { Add(zoneId, NextGroupId(zoneId)); }
    void Add(int zoneId, size_t groupId, const Guid& triggerId);
    void Remove(int zoneId, size_t groupId, const Guid& triggerId);
    const Groups& Get(int zoneId) const;  // empty without such a zone
    size_t NextGroupId(int zoneId) const;

private:
    ZonesData& _data;
    std::unique_ptr<AddZoneTriggerTransaction> _addTransaction;  // the last one
};

}  // namespace editor
