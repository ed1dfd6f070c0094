/*
 * Supplies the table that says where each HUD item sits, in which locations it belongs and what
 * has to happen before it appears. The table is built on the first call to HUDItems and later
 * calls return a view of the same entries. Most conditions come from the Appears helpers; the
 * community button brings its own, MayJoin, which reads the player's data, the configuration and
 * the scenario progress.
 */
#include "location/LocationManager.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "net/DesignModelManager.h"
#include "profile/UserManager.h"
#include "ui/hud/HUDItemConfig.h"

namespace game {
namespace {

// The configuration says from when on the player is invited to the community.
bool MayJoin(const ManagersGetters& game) {
    // Either of these settles the answer, so the configuration is not looked up for such a player.
    if (game.UserManager().SyncData().IsJoinedToDiscord || game.UserManager().IsUserCARU()) return false;
    const auto community = game.DesignModelManager().JoinUsSettings.DiscordConfiguration();
    // A location name that matches no LocationType falls back to Location_None, so the progress is
    // still asked with a valid enum value instead of an empty optional being read.
    return game.LocationManager().ScenarioProgress().IsCompleted(
        ValueOf<LocationType>(community->LocationType).value_or(LocationType::Location_None),
        community->ScenarioId);
}

}  // namespace

std::span<const HUDItemConfig> HUDItems() {
    using enum HUDOver;
    using enum HUDContainerAnchor;
    using enum HUDListCondition;
    using enum LocationType;
    using Appears = HUDAppearanceConfig;

    // The two are exact opposites. The market uses AtHome and the home button Elsewhere, both with
    // the same corner and number, so their location conditions never hold together: in Location_01
    // the market qualifies, in Location_02 the home button does.
    static const HUDLocationsCondition AtHome{Include, {Location_01}};
    static const HUDLocationsCondition Elsewhere{Exclude, {Location_01}};

    // MayJoin is entered as a function and not as its result, so building the table does not fix
    // the answer for the rest of the run.
    static const HUDItemConfig Items[] = {
        {HUDItem::MainHUDAvatar, Top, 5, CountersAndAvatar},
        {HUDItem::MainHUDExplorationPoints, Top, 5, Everything, {}, {Appears::LevelUp(10)}},
        {HUDItem::MainHUDEnergy, Top, 5, Counters},
        {HUDItem::MainHUDSoftCurrency, Top, 5, Counters},
        {HUDItem::MainHUDHardCurrency, Top, 5, Counters},
        {HUDItem::MainHUDSettings, Top, 5, Everything, {}, {Appears::ScenarioComplete(Location_01, 6)}},

        {HUDItem::MainHUDDiscord, Right, 1, Everything, {}, {{HudAppearanceOperationType::And, MayJoin}}},
        {HUDItem::MainHUDStarterPack, Right, 2, Everything, {}, {Appears::StarterPack()}},
        {HUDItem::MainHUDPromoPack, Right, 2, Everything, {}, {Appears::PromoPack()}},

        {HUDItem::MainHUDTopScore, Left, 2, Everything, {}, {Appears::TopScore()}},
        {HUDItem::MainHUDGameEventTasks, Left, 5, Everything, {}, {Appears::GameEventTask()}},

        {HUDItem::MainHUDHome, BottomLeftCorner, 1, Everything, Elsewhere},
        {HUDItem::MainHUDMarket,
         BottomLeftCorner,
         1,
         Everything,
         AtHome,
         {Appears::QuestComplete("Location_01_quest_0004")},
         Vec2{-1, -1.5f}},
        {HUDItem::MainHUDTasks,
         BottomLeftCorner,
         2,
         Everything,
         {},
         {Appears::ScenarioComplete(Location_01, 6)},
         Vec2{-1.5f, 0}},

        {HUDItem::MainHUDAdventureChallenge,
         BottomLeft,
         1,
         Everything,
         {},
         {Appears::ScenarioComplete(Location_02, 1)},
         Vec2{-0.5f, -1}},
        // What was found in treasures.
        {HUDItem::MainHUDTreasureBonusCount, Left, 1, Everything, {}, {Appears::TreasureBonusCount()}},
        {HUDItem::MainHUDTreasureBonusTime, Left, 2, Everything, {}, {Appears::TreasureBonusTime()}},

        {HUDItem::MainHUDInventory, BottomRight, 1, Everything},
        {HUDItem::MainHUDDynamite,
         BottomRight,
         2,
         Everything,
         {},
         {Appears::ScenarioStart(Location_01, 25)},
         HUDFlyIn({-1, -0.5f}, 1.76f, 0.585f)},
        {HUDItem::MainHUDGift,
         BottomRight,
         3,
         Everything,
         AtHome,
         {Appears::DailyBonusReward(), Appears::QuestComplete("Location_06_1_quest_0022")}},
        {HUDItem::MainHUDMap,
         BottomRightCorner,
         1,
         Everything,
         {},
         {Appears::QuestOpen("Location_01_quest_0011")},
         Vec2{1, 1}},
    };
    // The span does not own the entries; their static storage keeps it valid after the return.
    return Items;
}

}  // namespace game
