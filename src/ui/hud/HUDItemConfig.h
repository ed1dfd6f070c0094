#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "core/managers/ManagersBinder.h"
#include "core/types/LocationType.h"
#include "engine/base/Math.h"
#include "ui/hud/HUDItem.h"
#include "ui/windows/WindowTraits.h"

namespace game {

// Whether a list names what is meant, or what is not.
enum class HUDListCondition { Exclude, Include };

// The locations in which an item is shown: those in the list, or all others.
struct HUDLocationsCondition {
    HUDListCondition Condition = HUDListCondition::Exclude;
    std::vector<LocationType> Locations;

    bool ShouldBeShown(LocationType location) const;
};

// And: must be true. Or: one of these must be true, if there are any.
enum class HudAppearanceOperationType { And, Or };

// What a player must have reached before an item is shown at all.
struct HUDAppearanceConfig {
    HudAppearanceOperationType Operation;
    std::function<bool(const ManagersGetters& game)> IsComplete;

    static HUDAppearanceConfig LevelUp(int requiredLevel);
    static HUDAppearanceConfig QuestComplete(std::string_view questId);
    static HUDAppearanceConfig QuestOpen(std::string_view questId);           // or completed
    static HUDAppearanceConfig ScenarioStart(LocationType location, int id);  // or completed
    static HUDAppearanceConfig ScenarioComplete(LocationType location, int id);
    static HUDAppearanceConfig StarterPack();
    static HUDAppearanceConfig PromoPack();
    static HUDAppearanceConfig TopScore();
    static HUDAppearanceConfig GameEventTask();  // a voyage goes on, or has rewards left
    // The player has a gift box, or has claimed the last day but one of the daily bonus.
    static HUDAppearanceConfig DailyBonusReward();
    // While the player has a bonus from a treasure, for some uses or for some time.
    static HUDAppearanceConfig TreasureBonusCount();
    static HUDAppearanceConfig TreasureBonusTime();
};

// An item that the player gets in play stands in the middle of the screen for a moment, and flies to its
// place on a way that is bent.
struct HUDFlyIn {
    HUDFlyIn(Vec2 bend, float before = 0, float moment = 0.5f) : Bend(bend), Before(before), Moment(moment) {}

    Vec2 Bend;
    float Before;  // seconds that it is seen in its place first
    float Moment;  // it waits this long, flies twice as long, and waits again
};

// Everything about an item but what it does: where it is, and when it is shown.
struct HUDItemConfig {
    HUDItem Item;
    HUDContainerAnchor Anchor;
    int Order = 5;  // among the items of its panel, from 1
    // Stays in sight over windows that leave at least this much of the HUD; with Nothing, over all of them.
    HUDOver Windows = HUDOver::Everything;
    HUDLocationsCondition Locations = {};
    std::vector<HUDAppearanceConfig> Appearance = {};
    std::optional<HUDFlyIn> FlyIn = {};

    bool IsCanBeShown(const ManagersGetters& game) const;  // by its appearance conditions
    // While this window is on top.
    bool ShouldBeShown(WindowType window) const;
    bool ShouldBeInteractable(WindowType window) const;
};

// The items of the HUD. In a panel, items of the same order stand in the order of this list.
std::span<const HUDItemConfig> HUDItems();

}  // namespace game
