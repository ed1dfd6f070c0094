/*
 * Pairs the market, inventory and collection windows with functions that make their data, so that
 * each can be shown by itself. The inventory function changes the player's values first, while the
 * two collection functions look up one building of the loaded location and hand it to their data.
 */
#include "content/viewer/Stage.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "windows/data/CollectionWindowsData.h"
#include "windows/data/WindowMarketData.h"

namespace game {

using enum WindowType;

// Gives null when the object is absent or is no collection building; both collection samples pass
// the pointer on untested.
static MapObjectBuildingCollection* Museum(ManagersContexts& game) {
    return dynamic_cast<MapObjectBuildingCollection*>(
        game.LocationManager->DataHandler().TryGet("Building_Collection_1"));
}

// Building the table runs none of its functions: a sample touches the game only when its function
// is called.
static const Samples samples{
    {UI_Window_Market, [](auto&) { return std::make_shared<WindowMarketData>(4); }},
    {UI_Window_Inventory,
     [](ManagersContexts& game) {
         // Relies on the six resources having consecutive enum values. The amounts run 1, 10, 19,
         // 28, 37, 46, so the entries show numbers of one and of two digits.
         for (int i = 0; i < 6; ++i)
             game.GameValuesManager->All().Add(GameValue(int(GameValue::Resource_1001) + i), 9 * i + 1, true);
         return std::make_shared<WindowData>();
     }},
    {UI_Window_Collections,
     [](ManagersContexts& game) { return std::make_shared<WindowCollectionsData>(Museum(game)); }},
    {UI_Window_CollectionComplete,
     [](ManagersContexts& game) { return std::make_shared<WindowCollectionCompleteData>(Museum(game), 0); }},
};

}  // namespace game
