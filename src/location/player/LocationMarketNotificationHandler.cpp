/*
 * Collects the types of market objects that the player should be told about, sorted by market tab,
 * and keeps them in the profile until the tab is opened. Level-ups and animals that are collected
 * in full add types through Mark; Tell then passes the new total to listeners and saves.
 */
#include "location/player/LocationMarketNotificationHandler.h"

#include <utility>

#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"

namespace game {

void LocationMarketNotificationHandler::OnInitialize() {
    using This = LocationMarketNotificationHandler;
    Subscribe(LocationManager().DataHandler().OnAnimalCollectFull, on<&This::OnAnimalCollectFull>(this));
    Subscribe(LocationManager().Loader().Instantiated(), on<&This::OnInstantiated>(this));
}

void LocationMarketNotificationHandler::OnInstantiated() {
    // Only the first location to appear subscribes to the level; later ones would add the same
    // listener again. Levels added before that raise no marks.
    if (std::exchange(_isPlaying, true)) return;
    Subscribe(GameValuesManager().Level().OnValueAdded(),
              on<&LocationMarketNotificationHandler::OnLevelUp>(this));
}

std::vector<std::string> LocationMarketNotificationHandler::GetObjectsTypeFromTab(int tabIndex) const {
    const auto* types = Data().MarketObjectsForUserMarketNotify.Find(tabIndex);
    return types ? *types : std::vector<std::string>();
}

int LocationMarketNotificationHandler::GetAllNotificationCount() const {
    size_t count = 0;
    for (const auto& [tab, types] : Data().MarketObjectsForUserMarketNotify)
        count += types.size();
    return int(count);
}

void LocationMarketNotificationHandler::TabOpened(int tabId) {
    // A tab without marks needs neither an event nor a save.
    if (!Data().MarketObjectsForUserMarketNotify.Find(tabId)) return;
    Data().MarketObjectsForUserMarketNotify.Remove(tabId);
    Tell(true);
}

void LocationMarketNotificationHandler::OnLevelUp(int) {
    const int level = GameValuesManager().Level().Value();
    const LocationMapObjectSettingsHandler& settings = LocationManager().MapObjectSettings();
    _tabs = settings.GetMarketMapObjectTypes();
    const auto market = DesignModelManager().GameObjectsSettings.Settings();
    for (int tab = 0; tab < int(market->MarketSettings.Tabs.size()); ++tab) {
        for (const StoreItemSettings& item : settings.GetMarketSettingsTab(tab)) {
            // At level 5, an item with PreviousOpeningLevel 5 is marked if its CurrentAmount is 2
            // and its CurrentMaxAmount 3, but not at 3 of 3.
            if (item.PreviousOpeningLevel == level && item.CurrentMaxAmount > item.CurrentAmount)
                Mark(tab, item.Type);
        }
    }
    // Once after all tabs, so listeners get a single total.
    Tell(false);
}

void LocationMarketNotificationHandler::OnAnimalCollectFull(MapObjectBase& animal) {
    const int* tab = _tabs.Find(animal.Type());
    // An animal whose type has no known tab is not marked.
    if (!tab) return;
    Mark(*tab, animal.Type());
    Tell(false);
}

void LocationMarketNotificationHandler::Mark(int tab, const std::string& type) {
    std::vector<std::string>& types = Data().MarketObjectsForUserMarketNotify[tab];
    // A type counts once in a tab, however often it is marked before the tab is opened.
    if (!Contains(types, type)) types.push_back(type);
}

void LocationMarketNotificationHandler::Tell(bool forceSave) {
    // Two types in one tab and one in another are announced as 3.
    OnDataUpdated.Invoke(GetAllNotificationCount());
    DataUpdated(forceSave);
}

}  // namespace game
