/*
 * Owns one LocationSaveHandler for each location and passes data and save requests on to the right
 * one. Requests for a location without a handler do nothing. Parse and Give move the same records
 * from and to the profile of the player.
 */
#include "location/player/LocationSaveManager.h"

#include "net/records/ClientProfile.h"

namespace game {

void LocationSaveManager::InitializeData() {
    for (const LocationType location : ValuesOf<LocationType>()) {
        auto& handler = _handlers[location] = std::make_unique<LocationSaveHandler>(location);
        handler->Initialize(Managers());
    }
}

void LocationSaveManager::OnDispose() {
    for (auto& [location, handler] : _handlers)
        handler->Dispose();
}

LocationDataSave* LocationSaveManager::GetData(LocationType location) {
    const auto handler = _handlers.find(location);
    // Leads to the handler's own record and not to a copy, so a change through it stays unsaved
    // until one of the save methods is called.
    return handler != _handlers.end() ? &handler->second->Data() : nullptr;
}

void LocationSaveManager::SaveMapObject(LocationType location, const Guid& id) {
    const auto handler = _handlers.find(location);
    if (handler != _handlers.end()) handler->second->ObjectChanged(id);
}

void LocationSaveManager::SaveLocation(LocationType location) {
    const auto handler = _handlers.find(location);
    if (handler != _handlers.end()) handler->second->RestChanged();
}

void LocationSaveManager::SaveLocation(LocationType location, LocationDataSave data) {
    const auto handler = _handlers.find(location);
    if (handler == _handlers.end()) return;
    handler->second->SetData(std::move(data));
    // The new record may differ in any object, so a list of single changes would not do, and the
    // full file is written.
    handler->second->AllChanged();
}

void LocationSaveManager::Parse(const ClientProfile& profile) {
    for (const auto& [name, data] : profile.LocationData) {
        const LocationType location = ValueOf<LocationType>(name).value_or(LocationType::Location_None);
        // An entry without data is passed over, which leaves the save as it is.
        if (data) SaveLocation(location, *data);
    }
}

void LocationSaveManager::Give(ClientProfile& profile) const {
    for (const auto& [location, handler] : _handlers) {
        // A copy, so that what happens in the location later does not alter the profile that was
        // given out.
        profile.LocationData.Set(std::string(NameOf(location)),
                                 std::make_shared<LocationDataSave>(handler->Data()));
    }
}

}  // namespace game
