#include "ui/hud/HUDItemConfig.h"

namespace game {

std::span<const HUDItemConfig> HUDItems() {
    using enum WindowType;
    using enum HUDContainerAnchor;
    using enum HUDListCondition;
    using enum LocationType;
    using Appears = HUDAppearanceConfig;

    // What lets the player keep an eye on the HUD.
    static const HUDWindowsCondition Rewards{
        Include,
        {UI_Window_Rewards, UI_Window_EnergyFastBuy_FirstStage, UI_Window_EnergyFastBuy_SecondStage}};
    // What the player spends in. Some of it leaves the counters in sight but no way out to the bank.
    static const HUDWindowsCondition Spending{
        Include,
        {UI_Window_Rewards, UI_Window_Market, UI_Window_HarvestReap, UI_Window_PlantContainer,
         UI_Window_FeedObjectContainer, UI_Window_BuildingPlacement, UI_Window_EditorMap,
         UI_Window_EnergyFastBuy_FirstStage, UI_Window_EnergyFastBuy_SecondStage, UI_Window_Exchange},
        {UI_Window_Market, UI_Window_HarvestReap, UI_Window_PlantContainer, UI_Window_FeedObjectContainer,
         UI_Window_BuildingPlacement, UI_Window_EditorMap, UI_Window_Exchange}};
    static const HUDWindowsCondition Building{
        Include,
        {UI_Window_EnergyFastBuy_FirstStage, UI_Window_EnergyFastBuy_SecondStage, UI_Window_Rewards,
         UI_Window_Market, UI_Window_PlantContainer, UI_Window_EditorMap, UI_Window_BuildingPlacement},
        {UI_Window_Market, UI_Window_PlantContainer, UI_Window_EditorMap, UI_Window_BuildingPlacement}};
    static const HUDLocationsCondition AtHome{Include, {Location_01}};
    static const HUDLocationsCondition Elsewhere{Exclude, {Location_01}};

    static const HUDItemConfig Items[] = {
        {HUDItem::MainHUDAvatar, Top, 5, Building},
        {HUDItem::MainHUDExplorationPoints, Top, 5, Rewards, {}, {Appears::LevelUp(10)}},
        {HUDItem::MainHUDEnergy, Top, 5, Spending},
        {HUDItem::MainHUDSoftCurrency, Top, 5, Spending},
        {HUDItem::MainHUDHardCurrency, Top, 5, Spending},
        {HUDItem::MainHUDSettings, Top, 5, Rewards, {}, {Appears::ScenarioComplete(Location_01, 6)}},

        {HUDItem::MainHUDHome, BottomLeftCorner, 1, Rewards, Elsewhere},
        {HUDItem::MainHUDMarket,
         BottomLeftCorner,
         1,
         Rewards,
         AtHome,
         {Appears::QuestComplete("Location_01_quest_0004")},
         Vec2{-1, -1.5f}},
        {HUDItem::MainHUDTasks,
         BottomLeftCorner,
         2,
         Rewards,
         {},
         {Appears::ScenarioComplete(Location_01, 6)},
         Vec2{-1.5f, 0}},

        {HUDItem::MainHUDInventory, BottomRight, 1, Rewards},
        {HUDItem::MainHUDMap,
         BottomRightCorner,
         1,
         Rewards,
         {},
         {Appears::QuestOpen("Location_01_quest_0011")},
         Vec2{1, 1}},
    };
    return Items;
}

}  // namespace game
