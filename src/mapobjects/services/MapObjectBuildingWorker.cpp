/*
 * Gives the player a house's workers when its restoration is complete and takes them back when it
 * is sold. Two counters are kept, one for the kind of worker and one for the total, and both must
 * change by the same WorkersCapacity. Kind and number come from the configuration of the
 * building's type.
 */
#include "mapobjects/services/MapObjectBuildingWorker.h"

#include <memory>

#include "engine/scene/Template.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/OrderWindowsData.h"

namespace game {

static const Components<MapObjectBuildingWorker> components;

const WorkerBuilding& MapObjectBuildingWorker::Settings() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetWorkerBuildingSettings(Type()));
}

int MapObjectBuildingWorker::WorkersCapacity() const {
    return Settings().WorkersCapacity;
}

GameValue MapObjectBuildingWorker::WorkersResource() const {
    return DesignModelExtension::ToGameValue(Settings().WorkerResource);
}

void MapObjectBuildingWorker::CompleteFullReconstruction() {
    MapObjectBuilding::CompleteFullReconstruction();
    GameValuesManager().All().Add(WorkersResource(), WorkersCapacity(), true);
    GameValuesManager().WorkersTotal().Add(WorkersCapacity(), true);
    SaveProgress();
}

bool MapObjectBuildingWorker::IsCanBeSold() const {
    // A house that isn't restored has added no workers, so there are none to ask for. A restored
    // one with room for 3 can't be sold while only 2 of its kind are free.
    return MapObjectBuilding::IsCanBeSold() &&
           (!IsReconstructed() || GameValuesManager().All().Get(WorkersResource()) >= WorkersCapacity());
}

void MapObjectBuildingWorker::SellMapObject() {
    // The same condition as for the giving: only a restored house has added to the counters. It is
    // asked before the base class sells, while the state is still that of a standing house.
    if (IsReconstructed() && !IsDestroyed()) {
        GameValuesManager().All().Remove(WorkersResource(), WorkersCapacity());
        GameValuesManager().WorkersTotal().Remove(WorkersCapacity(), "", "", 0, true);
    }
    MapObjectBuilding::SellMapObject();
}

void MapObjectBuildingWorker::Use() {
    WindowsManager().Open(WindowType::UI_Window_WorkersBuilding,
                          std::make_shared<WindowWorkerBuildingData>(this));
}

}  // namespace game
