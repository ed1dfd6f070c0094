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
    static HUDAppearanceConfig QuestOpen(std::string_view questId);  // or completed
    static HUDAppearanceConfig ScenarioComplete(LocationType location, int id);
    static HUDAppearanceConfig StarterPack();
    static HUDAppearanceConfig PromoPack();
    static HUDAppearanceConfig TopScore();
};

// Everything about an item but what it does: where it is, and when it is shown.
struct HUDItemConfig {
    HUDItem Item;
    HUDContainerAnchor Anchor;
    int Order = 5;  // among the items of its panel, from 1
    // It stays in sight over windows that leave at least so much of the HUD. Nothing: over all of them.
    HUDOver Windows = HUDOver::Everything;
    HUDLocationsCondition Locations = {};
    std::vector<HUDAppearanceConfig> Appearance = {};
    // An item that the player gets in play flies in from the middle of the screen, on a way that is bent by
    // this.
    std::optional<Vec2> FlyIn = {};

    bool IsCanBeShown(const ManagersGetters& game) const;  // by its appearance conditions
    // With that window on top.
    bool ShouldBeShown(WindowType window) const;
    bool ShouldBeInteractable(WindowType window) const;
};

// The items of the HUD. Those of one panel and order stand as they stand here.
std::span<const HUDItemConfig> HUDItems();

}  // namespace game
