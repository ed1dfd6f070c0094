#pragma once

#include <string>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"

namespace game {

class MapObjectBase;

// Remembers what the market has that is new: what a level has opened, and animals whose predecessor has given
// everything. The HUD and the tabs of the market count it, until the player has looked.
class LocationMarketNotificationHandler
    : public ProfileOwner<BaseDataHandler, &ClientProfile::LocationMarketObjectNotificationData> {
public:
    std::vector<std::string> GetObjectsTypeFromTab(int tabIndex) const;
    int GetAllNotificationCount() const;
    void TabOpened(int tabId);

    OneListener<int> OnDataUpdated;  // how many there are now, in all tabs

    void OnInitialize() override;

protected:
    std::string FILE_NAME() const override { return "LocationMarketNotification"; }

private:
    void OnInstantiated();
    void OnLevelUp(int);
    void OnAnimalCollectFull(MapObjectBase& animal);
    void Mark(int tab, const std::string& type);
    void Tell(bool forceSave);

    // The tab that sells a type, as it was with the last new level. Nothing is marked before that.
    Table<std::string, int> _tabs;
    bool _isPlaying = false;  // levels count from the first location on
};

}  // namespace game
