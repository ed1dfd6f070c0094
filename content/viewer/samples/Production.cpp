/*
 * Pairs the production and farming windows with functions that make their data. Those about a
 * building obtain it through VisitAtHome by its type name, and the crafting sample sets the
 * player's level before that. The planting, harvest and feeding samples leave the game alone and
 * build what they need from constants.
 */
#include "content/viewer/Stage.h"
#include "location/LocationManager.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "mapobjects/production/MapObjectBuildingExchange.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "windows/data/FarmWindowsData.h"
#include "windows/data/ProductionWindowsData.h"

namespace game {

using enum WindowType;

static const Samples samples{
    {UI_Window_Craft,
     [](ManagersContexts& game) {
         // Used twice below, so that the building and the list of resources belong to the same
         // type.
         const char* kitchen = "Building_Craft_2";
         constexpr int Level = 5;  // some of what is made there is still locked
         // The last collected reward is set to the same level as the player's, so the two agree
         // when the level changes in the next step.
         game.UserManager->SetLastCollectedLevelReward(Level);
         // Add takes a difference, not a target. From level 1 it adds 4 and from level 7 it adds
         // -2, so the result is 5 whichever sample ran before.
         game.GameValuesManager->Level().Add(Level - game.GameValuesManager->Level().Value(), true);
         return std::make_shared<WindowCraftBuildingData>(
             VisitAtHome<MapObjectBuildingCraft>(game, kitchen),
             game.LocationManager->MapObjectSettings().GetCraftingResources(kitchen));
     }},
    {UI_Window_Exchange,
     [](ManagersContexts& game) {
         return std::make_shared<WindowExchangeData>(
             VisitAtHome<MapObjectBuildingExchange>(game, "Building_Exchange_1"));
     }},
    {UI_Window_MapObjectProductSpeedUp,
     [](ManagersContexts& game) {
         auto data =
             std::make_shared<WindowMapObjectProductSpeedUpData>(VisitAtHome(game, "Building_Exchange_1"));
         // The constructor takes only the building, so the product, the booster and the number of
         // stages are filled in before the data is returned.
         data->Product = GameValue::Resource_2021;
         data->Booster = GameValue::Resource_4004;
         data->StagesTotal = 2;
         return data;
     }},
    {UI_Window_PlantContainer,
     [](auto&) {
         std::vector<PlantData> plants;
         // Each plant differs from the last in every field. The first is Plant_1 with
         // Resource_2001, 0, a price of 1 and one minute; the sixth is Plant_6 with Resource_2006,
         // 5, a price of 6 and six minutes. The resources must be consecutive in the enum.
         for (int i = 1; i <= 6; ++i)
             plants.push_back({"Plant_" + std::to_string(i),
                               GameValue(int(GameValue::Resource_2001) + i - 1),
                               i - 1,
                               {.Resource = GameValue::Soft, .Amount = i},
                               Duration::Minutes(i)});
         // The callback ignores the name it is given, so choosing a plant starts nothing.
         return std::make_shared<WindowPlantingContainerData>(plants, [](const std::string&) {});
     }},
    {UI_Window_HarvestReap, [](auto&) { return std::make_shared<WindowHarvestReapData>(Vec3()); }},
    {UI_Window_FeedObjectContainer,
     [](auto&) {
         return std::make_shared<WindowFeedObjectContainerData>(GameValue::Resource_3010, "Feed_1");
     }},
};

}  // namespace game
