/*
 * Pairs the merchant, daily task and inaccessible-object windows with functions that make their
 * data. They give the player a resource or a level where needed and look up objects of the loaded
 * location by type name.
 */
#include "content/viewer/Stage.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "windows/data/MapObjectWindowsData.h"
#include "windows/data/VisitorWindowsData.h"

namespace game {

using enum WindowType;

static const Samples samples{
    {UI_Window_Merchant,
     [](ManagersContexts& game) {
         game.GameValuesManager->All().Add(GameValue::Resource_3001, 4, true);
         return std::make_shared<WindowMerchantData>(
             dynamic_cast<MapObjectTrader*>(game.LocationManager->DataHandler().TryGet("Trader_1")));
     }},
    {UI_Window_DailyTask,
     [](ManagersContexts& game) {
         game.UserManager->SetLastCollectedLevelReward(3);
         // Add takes a difference: from level 1 it adds 2, and at level 3 it adds 0, so showing
         // the sample again keeps the level at 3.
         game.GameValuesManager->Level().Add(3 - game.GameValuesManager->Level().Value(), true);
         return nullptr;
     }},
    {UI_Window_Inaccessible,
     [](ManagersContexts& game) {
         // The id is read from the found object directly, so the location must contain a Decor_17.
         return std::make_shared<WindowInaccessibleData>(
             "Location_01_quest_0012", game.LocationManager->DataHandler().TryGet("Decor_17")->Id());
     }},
};

}  // namespace game
