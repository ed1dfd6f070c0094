/*
 * Handles two buildings whose use leads away from them. The portal finds its target location in
 * the configuration, then either says why it can't be entered or hands it to the loader. The other
 * building offers its upgrade window on a tap and, once restored, creates the building that the
 * configuration names for it.
 */
#include "mapobjects/services/MapObjectGateways.h"

#include <memory>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/LocalizationKeys.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "net/DesignModelManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowMainMapData.h"

namespace game {

static const Components<MapObjectBuildingPortal, MapObjectBuildingEvolution> components;

void MapObjectBuildingPortal::Use() {
    const auto settings = DesignModelManager().GameObjectsSettings.GetPortalBuildingSettings(Type(), true);
    // Without settings the target is Location_None. With settings whose name matches no location,
    // it is the default value of LocationType.
    const LocationType location = settings
                                      ? ValueOf<LocationType>(settings->Location).value_or(LocationType())
                                      : LocationType::Location_None;
    const LocationManagementHandler& locations = LocationManager().Management();
    if (locations.IsLocked(location) || locations.IsClosed(location)) {
        // A location can be closed and locked at once; the note then says that it is completed.
        const auto& text = locations.IsClosed(location) ? LocalizationKeys::UI::TXT_FLYNOTE_MAP_COMPLETED
                                                        : LocalizationKeys::UI::TXT_FLYNOTE_LOCKED_MAP;
        TooltipManager().Open(TooltipType::UI_Window_Flynote, {.Anchor = *this, .Text = text});
        return;
    }
    // The callback may run after this method has returned, so it holds its own copy of the
    // location. whileAlive keeps it from running once the portal is gone.
    LocationManager().Loader().LoadLocation(location, whileAlive(this, [this, location] {
                                                WindowsManager().Open(
                                                    WindowType::UI_Window_DownloadLocation,
                                                    std::make_shared<WindowDownloadLocationData>(location));
                                            }));
}

// Takes the tap itself instead of overriding Use, so the upgrade window opens whatever state the
// building is in.
void MapObjectBuildingEvolution::OnPointerUp(PointerEvent*) {
    ShowUpgradeWindow();
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialShellDinerTap();
}

void MapObjectBuildingEvolution::CompleteFullReconstruction() {
    MapObjectBuilding::CompleteFullReconstruction();
    const auto settings = DesignModelManager().GameObjectsSettings.GetEvolutionBuildingSettings(Type());
    // The new building takes over position and flip, so that it stands just as the old one did.
    // Without an entry in the configuration nothing is created.
    if (settings)
        DataHandler().CreateAndApplyNewMapObject(settings->BuildingAssetName, Position(),
                                                 settings->BuildingState, Flip());
}

}  // namespace game
