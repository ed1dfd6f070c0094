/*
 * Shows at a farm building whether feed for its animals is on the map, and opens the window for
 * putting out more. Feed() looks up the feeder type in the design settings, and the animation, the
 * event filter and the window all go by it. Objects placed on the map or removed from it lead to
 * OnMapObjectChanged, which has the feeders counted again.
 */
#include "mapobjects/farm/MapObjectBuildingFarm.h"

#include <memory>

#include "engine/scene/Template.h"
#include "location/objects/LocationDataHandler.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "ui/WindowsManager.h"
#include "windows/data/FarmWindowsData.h"

namespace game {

static const Components<MapObjectBuildingFarm> components;

void OpenFeedWindow(const MapObjectBase& asking, const std::string& feed) {
    const Feed& settings =
        EntryOrEmpty(asking.DesignModelManager().GameObjectsSettings.GetFeedSettings(feed));
    asking.WindowsManager().Open(WindowType::UI_Window_FeedObjectContainer,
                                 std::make_shared<WindowFeedObjectContainerData>(
                                     DesignModelExtension::ToGameValue(settings.Resource), feed));
}

std::string MapObjectBuildingFarm::Feed() const {
    const AnimalBuilding& settings =
        EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetAnimalBuildingSettings(Type()));
    // The link to the feed can be null, so it is tested before its name is read.
    return settings.Feed ? settings.Feed->AssetName : "";
}

void MapObjectBuildingFarm::PostInit() {
    _subscriptions.Add(DataHandler().OnMapObjectApplyOnGrid,
                       on<&MapObjectBuildingFarm::OnMapObjectChanged>(this));
    _subscriptions.Add(DataHandler().OnMapObjectRemoved,
                       on<&MapObjectBuildingFarm::OnMapObjectChanged>(this));
    UpdateAnimationForOneFrame(whileAlive(this, [this] { UpdatePlayAnimation(); }));
}

void MapObjectBuildingFarm::OnMapObjectChanged(MapObjectBase& object) {
    if (object.Type() == Feed()) UpdatePlayAnimation();
}

void MapObjectBuildingFarm::UpdatePlayAnimation() {
    // The feeders are counted afresh rather than tracked: with a second one still standing, the
    // count of 1 keeps the done animation.
    if (DataHandler().CountOf(Feed()) > 0) {
        PlayDoneAnimation();
    } else {
        PlayIdleAnimation();
    }
}

void MapObjectBuildingFarm::Use() {
    OpenFeedWindow(*this, Feed());
}

}  // namespace game
