/*
 * Edits the groups of triggers in the zones' table, and sends Change with the groups of the edited
 * zone. Adding from the map takes two steps: a transaction opens a window and waits, then a click
 * on an object of the location stores its id and ends the wait. A change of the zone tool or the
 * closing of all windows ends it with nothing added.
 */
#include "editor/zones/LocationZonesTriggersAdministrator.h"

#include <algorithm>

#include "editor/context/ManagersHub.h"
#include "editor/location/LocationManager.h"
#include "editor/windows/WindowsManager.h"
#include "engine/base/Console.h"

namespace editor {

// --- choosing one ---

AddZoneTriggerTransaction::AddZoneTriggerTransaction(LocationZonesTriggersAdministrator& triggers, int zoneId,
                                                     size_t groupId, ManagersHub& hub)
    : _triggers(triggers), _zoneId(zoneId), _groupId(groupId) {
    Inject(hub);
}

void AddZoneTriggerTransaction::Initialize() {
    using This = AddZoneTriggerTransaction;
    _subscriptions.Add(Hub().Location().Zones()->State().Change, on<&This::OnStateChange>(this));
    _subscriptions.Add(Hub().Location().Director().Input().ItemClick, on<&This::OnItemClick>(this));
    _subscriptions.Add(Hub().Window().ClosedAll, on<&This::OnWindowClose>(this));
    // ForceOpen closes the current window without sending ClosedAll, so the subscription above
    // does not end the wait at once.
    Hub().Window().ForceOpen(EditorWindowName::SelectZoneTrigger);
}

void AddZoneTriggerTransaction::OnItemClick(LocationItem& item) {
    const auto* object = dynamic_cast<const LocationObject*>(&item);
    if (!object) return;
    _triggers.Add(_zoneId, _groupId, object->Id);
    Dispose();
}

void AddZoneTriggerTransaction::Dispose() {
    // Without this, an ended transaction would close the windows of others when the next Add
    // disposes of it.
    if (_subscriptions.IsEmpty()) return;
    // Comes before CloseAll, whose ClosedAll would otherwise lead back here.
    _subscriptions.Clear();
    Hub().Window().CloseAll();
}

// --- the groups ---

LocationZonesTriggersAdministrator::LocationZonesTriggersAdministrator(ZonesData& data, ManagersHub& hub)
    : _data(data) {
    Inject(hub);
}

void LocationZonesTriggersAdministrator::Add(int zoneId, size_t groupId) {
    if (_addTransaction) _addTransaction->Dispose();
    _addTransaction = std::make_unique<AddZoneTriggerTransaction>(*this, zoneId, groupId, Hub());
    _addTransaction->Initialize();
}

void LocationZonesTriggersAdministrator::Add(int zoneId, size_t groupId, const Guid& triggerId) {
    if (zoneId <= 0) return Console::Error("Error: zone not exist. Select or create zone");
    Groups& groups = _data[zoneId].Triggers;
    // The index may be at most the number of groups: with two of them, 2 starts a third.
    if (groupId == groups.size()) groups.emplace_back();
    groups[groupId].push_back(triggerId);
    Change.Invoke(groups);
}

void LocationZonesTriggersAdministrator::Remove(int zoneId, size_t groupId, const Guid& triggerId) {
    if (!_data.Contains(zoneId)) return;
    Groups& groups = _data[zoneId].Triggers;
    if (groupId >= groups.size()) return;
    std::vector<Guid>& group = groups[groupId];
    if (const auto found = std::ranges::find(group, triggerId); found != group.end()) group.erase(found);
    // The groups behind it move up: without group 0, the former 1 becomes 0.
    if (group.empty()) groups.erase(groups.begin() + ptrdiff_t(groupId));
    Change.Invoke(groups);
}

const LocationZonesTriggersAdministrator::Groups& LocationZonesTriggersAdministrator::Get(int zoneId) const {
    static const Groups none;
    const ZoneData* zone = _data.Find(zoneId);
    return zone ? zone->Triggers : none;
}

size_t LocationZonesTriggersAdministrator::NextGroupId(int zoneId) const {
    const Groups& groups = Get(zoneId);
    // Takes the last empty group if there is one, else the index just past the end, which Add
    // turns into a new group.
    for (size_t group = groups.size(); group-- > 0;)
        if (groups[group].empty()) return group;
    return groups.size();
}

}  // namespace editor
