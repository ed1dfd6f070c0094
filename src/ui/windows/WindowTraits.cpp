/*
 * Finds in one table how a window treats the HUD, the darkening and its layer. A type without a
 * row gets a shared default. Both are static, so the returned reference stays valid after the
 * call.
 */
#include "ui/windows/WindowTraits.h"

#include <algorithm>
#include <iterator>

namespace game {

const WindowTraits& TraitsOf(WindowType type) {
    using enum WindowType;
    using enum HUDOver;
    using enum UILayer;
    constexpr bool Dark = true, Clear = false;

    // The columns follow the order of the members of WindowTraits, so reordering those changes
    // what the rows mean. Columns left out take the members' defaults: the Market row darkens and
    // lies on WINDOWS. A row that names a layer must write out the darkening before it, even where
    // it is the usual Dark.
    static constexpr WindowTraits Traits[] = {
        // Rewards fly to the HUD, and energy is bought beside its counter.
        {UI_Window_Rewards, Everything, Clear},
        {UI_Window_EnergyFastBuy_FirstStage, Everything, Clear},
        {UI_Window_EnergyFastBuy_SecondStage, Everything, Clear},

        // The player sees what there is to spend.
        {UI_Window_Market, CountersAndAvatar},
        {UI_Window_BuildingPlacement, CountersAndAvatar, Clear},
        {UI_Window_EditorMap, CountersAndAvatar, Clear},
        {UI_Window_PlantContainer, CountersAndAvatar, Clear},
        {UI_Window_HarvestReap, Counters, Clear},
        {UI_Window_FeedObjectContainer, Counters, Clear},
        {UI_Window_Exchange, Counters, Clear, WINDOWS_UNDERHUD},

        // They belong to something on the map, which stays in sight.
        {UI_Window_ArrowHoldMapObject, Nothing, Clear},
        {UI_Window_Dialogue, Nothing, Clear},
        {UI_Window_FeedEditorPlacement, Nothing, Clear},
        {UI_Window_GiftBox, Nothing, Clear},
        {UI_Window_InfoHoldDebris, Nothing, Clear},
        {UI_Window_MapObjectProductSpeedUp, Nothing, Clear, WINDOWS_UNDERHUD},
        {UI_Window_QuestCards, Nothing, Clear},
        {UI_Window_QuestDescriptions, Nothing, Clear},
        {UI_Window_RescueWheel, Nothing, Clear},
        {UI_Window_ReskinBuilding, Nothing, Clear},
        {UI_Window_RewardsAdditional, Nothing, Clear},
        {UI_Window_WorkersBuilding, Nothing, Clear},

        {UI_Window_MainMap, Nothing, Dark, WINDOWS_UNDERHUD},

        // Nothing covers these.
        {UI_Window_CheatsPanel, Nothing, Dark, OVERLAY},
        {UI_Window_CommonInfo, Nothing, Dark, OVERLAY},
        {UI_Window_MergeProgress, Nothing, Dark, OVERLAY},
        {UI_Window_WarningBlock, Nothing, Dark, OVERLAY},
    };
    // Its Type stays None, so a caller can't read the requested type back from the result.
    static constexpr WindowTraits Usual;
    // The first match wins, so a second row for the same type would have no effect.
    const auto* traits = std::ranges::find(Traits, type, &WindowTraits::Type);
    return traits != std::end(Traits) ? *traits : Usual;
}

}  // namespace game
