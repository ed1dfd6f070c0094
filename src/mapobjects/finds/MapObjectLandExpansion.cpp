/*
 * Sells the player's next piece of land from an object on the map. The amount of land already
 * owned decides which expansion is offered, so the object itself saves nothing. A tap on it, or on
 * the closed zone that it guards, opens the purchase window or tells that the land is locked.
 * OpenZone then takes the tools, counts the land and moves the object to its next state.
 */
#include "mapobjects/finds/MapObjectLandExpansion.h"

#include <algorithm>
#include <memory>

#include "content/LocalizationKeys.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/finds/Opening.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/FindsWindowsData.h"

namespace game {

static const Components<MapObjectLandExpansion> components;

void MapObjectLandExpansion::PostInit() {
    _subscriptions.Add(InputHandler().OnPointerClickUpOnGrid,
                       on<&MapObjectLandExpansion::OnPointerClickOnZone>(this));
}

// --- what it offers ---

Link<LandExpansion> MapObjectLandExpansion::NextExpansion() const {
    const Link<GameObjectsSettings> settings = DesignModelManager().GameObjectsSettings.Settings();
    const auto& all = settings->LandExpansionSettings.LandExpansions;
    // The land owned is matched against the expansion's number, not its place in the list: with 3
    // owned, the one numbered 3 is next. No match means there is nothing to sell.
    const auto next =
        std::ranges::find(all, GameValuesManager().All().Get(GameValue::Land), &LandExpansion::Number);
    if (next == all.end()) return {};
    return {&*next, settings.Document()};
}

GameValue MapObjectLandExpansion::Booster() const {
    return DesignModelExtension::ToGameValue(
        DesignModelManager().GameObjectsSettings.Settings()->LandExpansionSettings.Booster);
}

bool MapObjectLandExpansion::IsExplorationPointsEnough() const {
    const Link<LandExpansion> next = NextExpansion();
    // A threshold that is met at equality: if 50 are needed, 49 fail and 50 pass. Checking takes
    // nothing away.
    return next && GameValuesManager().All().Get(DesignModelExtension::ToGameValue(
                       next->ExplorationPointsResource)) >= next->ExplorationPointsResourceAmount;
}

// --- the player ---

void MapObjectLandExpansion::OnPointerClickOnZone(Vec2Int tile) {
    const int zone = LocationManager().Zones().Cells().GetZone(tile);
    // The click may be anywhere on the grid, so it counts only if this object is a trigger of the
    // zone that was hit. The handler ignores its event, so null will do.
    if (Interactable() && LocationManager().Zones().Triggers().CheckTrigger(zone, Id())) OnPointerUp(nullptr);
}

void MapObjectLandExpansion::OnPointerUp(PointerEvent*) {
    if (IsDestroyed()) return;
    if (NextExpansion()) {
        WindowsManager().Open(WindowType::UI_Window_LandExpansion,
                              std::make_shared<WindowLandExpansionData>(this));
    } else {
        TooltipManager().Open(TooltipType::UI_Window_Flynote,
                              {.Anchor = *this, .Text = LocalizationKeys::UI::TXT_LOCKED});
    }
}

void MapObjectLandExpansion::OpenZone() {
    // Has to be read before the land is added below, because from then on the following expansion
    // is offered.
    const Link<LandExpansion> next = NextExpansion();
    if (!next || IsDestroyed()) return;
    AllGameValuesHandler& values = GameValuesManager().All();
    for (const ResourceAmountModel& tool : DesignModelExtension::ToModel(next->UnlockResources))
        values.Remove(tool.Resource, tool.Amount);
    values.Add(GameValue::Land, 1, true);
    // Shown before the change of state, which may take the object off the map.
    ShowOpening(*this);
    UpgradeToState(CurrentStateId() + 1);
}

}  // namespace game
