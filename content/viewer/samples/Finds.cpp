/*
 * Registers samples for windows about rewards and finds on the map. Several of them first add
 * resources to the player, so that the window has something to show, and then return either plain
 * data or data about a thing at home. They rely on the design and the location being loaded, which
 * the viewer does before it shows a window.
 */
#include "content/viewer/Stage.h"
#include "mapobjects/finds/MapObjectLandExpansion.h"
#include "mapobjects/finds/MapObjectRescueWheel.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "windows/data/MapObjectWindowsData.h"
#include "windows/data/WindowRewardData.h"
#include "windows/finds/WindowLandExpansion.h"

namespace game {

using enum WindowType;

// Adds to what the player already has; it doesn't set a total.
static void Give(ManagersContexts& game, GameValue value, int amount) {
    game.GameValuesManager->All().Add(value, amount, true);
}

static const Samples samples{
    {UI_Window_BonusReward,
     [](ManagersContexts& game) {
         return std::make_shared<WindowBonusRewardData>(
             game.DesignModelManager->GameObjectsSettings.GetTreasureBonusSettings("Bonus_Uses"));
     }},
    {UI_Window_ExplorationPoints,
     [](ManagersContexts& game) {
         Give(game, GameValue::ExplorationPoints, 17);
         return std::make_shared<WindowData>();
     }},
    {UI_Window_GiftBox,
     [](ManagersContexts& game) {
         Give(game, GameValue::Resource_GB_6001, 2);
         Give(game, GameValue::Resource_GB_6003, 1);
         return std::make_shared<WindowData>();
     }},
    {UI_Window_LandExpansion,
     [](ManagersContexts& game) {
         Give(game, GameValue::Resource_4161, 1);
         Give(game, GameValue::Resource_4164, 3);
         // VisitAtHome also moves the camera there, so the thing is in view behind the window. The
         // result is null if the thing is absent or of another type, so name and type must match.
         return std::make_shared<WindowLandExpansionData>(
             VisitAtHome<MapObjectLandExpansion>(game, "LandExpansion_1"));
     }},
    {UI_Window_LandExpansion_Redeem,
     [](ManagersContexts& game) {
         // Only the second of the two resources below is given to the player here.
         Give(game, GameValue::Resource_4164, 3);
         return std::make_shared<WindowLandExpansionRedeemData>(GameValue::Resource_4162,
                                                                GameValue::Resource_4164);
     }},
    {UI_Window_RescueWheel,
     [](ManagersContexts& game) {
         return std::make_shared<WindowRescueWheelData>(
             VisitAtHome<MapObjectRescueWheel>(game, "RescueWheel_5001"));
     }},
    {UI_Window_RewardsAdditional,
     [](auto&) {
         return std::make_shared<WindowRewardData>(std::vector<ResourceAmountModel>{
             {0, GameValue::Soft, 50}, {0, GameValue::Energy, 10}, {0, GameValue::Resource_1001, 3}});
     }},
};

}  // namespace game
