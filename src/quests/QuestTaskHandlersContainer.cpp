#include "quests/QuestTaskHandlersContainer.h"

#include <algorithm>
#include <utility>

#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"

namespace game {
namespace {

template <class Task>
bool IsFrom(const Task& task, GameValue resource, const MapObjectBase* source) {
    return task.RequiredResourceType == resource && task.IsSpecificSourceNeeded == (source != nullptr) &&
           (!source || task.SourceType == source->Type());
}

constexpr auto Add(int amount) {
    return [amount](auto& progress) {
        progress.SetClaimedProgressCount(progress.ClaimedProgressCount() + amount);
    };
}

bool Contains(const auto& range, const auto& value) {
    return std::ranges::find(range, value) != std::ranges::end(range);
}

}  // namespace

void QuestTaskHandlersContainer::OnInitialize() {
    using Self = QuestTaskHandlersContainer;
    AllGameValuesHandler& values = GameValuesManager().All();
    LocationDataHandler& map = LocationManager().DataHandler();
    Subscribe(values.OnResourceAdded(), on<&Self::OnResourceAdded>(this));
    Subscribe(values.OnResourceRemoved(), on<&Self::OnResourceRemoved>(this));
    Subscribe(map.OnResourceCollectedCallback, on<&Self::OnResourceCollected>(this));
    Subscribe(map.OnResourceSpendCallback, on<&Self::OnResourceSpent>(this));
    Subscribe(map.OnCraftResourceAdded, on<&Self::OnCraftAdded>(this));
    Subscribe(map.OnNewMapObjectApplyOnGrid, on<&Self::OnMapObjectPlaced>(this));
    Subscribe(map.OnMapObjectRemoved, on<&Self::OnMapObjectRemoved>(this));
    Subscribe(map.OnMapObjectUpgrade, on<&Self::OnMapObjectUpgraded>(this));
    Subscribe(LocationManager().Zones().Triggers().Open(), on<&Self::OnZoneOpened>(this));
    Subscribe(LocationManager().Loader().Instantiated(), on<&Self::OnLocationInstantiated>(this));
    Subscribe(LocationManager().OrderBoard().OnOrderCompleted, on<&Self::OnOrderCompleted>(this));

    Subscribe(QuestManager().QuestProgressData().OnQuestOpen(), on<&Self::OnQuestOpened>(this));
    Subscribe(QuestManager().OnQuestOpened(), on<&Self::CatchUp>(this));
    Subscribe(QuestManager().OnConfigLoaded(), on<&Self::OnConfigLoaded>(this));
}

void QuestTaskHandlersContainer::SetData() {
    _tasks = QuestManager().QuestProgressData().ActiveTasks();
    std::erase_if(_tasks, [](const auto& task) { return task->IsCompleted(); });
}

// What happened while nobody was counting: the fog has lifted before a quest asks for that, or an update has
// changed the tasks.
void QuestTaskHandlersContainer::CatchUp() {
    SetData();
    for (const auto& task : _tasks)
        Recount(*task);
    const size_t open = _tasks.size();
    std::erase_if(_tasks, [](const auto& task) { return task->IsCompleted(); });
    Report(_tasks.size() < open);
}

void QuestTaskHandlersContainer::Recount(QuestTaskProgress& task) const {
    const LocationSaveDataHandler& saves = LocationManager().LocationSaveData();
    const auto stageOf = [&](const Guid& id) {
        const MapObjectItemDataSave* saved = saves.TryGetMapObject(id);
        return saved ? saved->StateId : -1;
    };
    if (auto* removing = dynamic_cast<MapObjectRemoveTaskWithProgress*>(&task)) {
        if (!removing->Config()) return;
        removing->RemovedObjectIds.clear();
        for (const Guid& id : removing->Config()->Ids) {
            const MapObjectItemDataSave* saved = saves.TryGetMapObject(id);
            if (saved && saved->IsDestroyed) removing->RemovedObjectIds.push_back(id);
        }
    } else if (auto* scene = dynamic_cast<SceneMapObjectReconstructTaskWithProgress*>(&task)) {
        if (!scene->Config()) return;
        scene->SetClaimedProgressCount(
            int(std::ranges::count_if(scene->Config()->ReconstructConfigurations, [&](const auto& object) {
                return stageOf(object.ObjectId) >= object.RequiredStage;
            })));
    } else if (auto* placed = dynamic_cast<PlacedMapObjectReconstructTaskWithProgress*>(&task)) {
        const int stage = placed->PlacedObjectGuid.IsEmpty() ? -1 : stageOf(placed->PlacedObjectGuid);
        if (stage >= 0) placed->SetClaimedProgressCount(stage);
    } else if (auto* evolution = dynamic_cast<EvolutionBuildingReconstructTaskProgress*>(&task)) {
        if (!evolution->Config()) return;
        const auto count = saves.TryGetMapObjects(evolution->Config()->MapObjectKey).size();
        if (count > 0) evolution->SetClaimedProgressCount(int(count));
    } else if (auto* fog = dynamic_cast<OpenFogTaskProgress*>(&task)) {
        if (fog->Config())
            fog->IsAreaOpened = saves.IsZoneOpened(fog->Config()->LocationType, fog->Config()->RequiredFogId);
    } else if (auto* journey = dynamic_cast<LocationSwitchTaskProgress*>(&task)) {
        // A game that was closed on arrival begins there.
        if (journey->Config() &&
            journey->Config()->TargetLocation == LocationManager().Loader().LoadedLocation())
            journey->IsVisited = true;
    }
}

template <class Progress>
void QuestTaskHandlersContainer::Count(auto matches, auto change) {
    bool isAny = false;
    bool isAnyCompleted = false;
    for (const auto& task : _tasks) {
        auto* progress = dynamic_cast<Progress*>(task.get());
        if (!progress || !progress->Config() || progress->IsCompleted() || !matches(*progress)) continue;
        change(*progress);
        isAny = true;
        isAnyCompleted |= progress->IsCompleted();
    }
    if (isAny) Report(isAnyCompleted);
}

void QuestTaskHandlersContainer::Report(bool isAnyCompleted) {
    QuestProgressDataHandler& progress = QuestManager().QuestProgressData();
    if (isAnyCompleted) progress.OnTaskCompleted();
    progress.UpdateQuestsProgress();
}

// --- resources ---

void QuestTaskHandlersContainer::OnResourceAdded(GameValue resource, int amount) {
    Count<ResourceCollectTaskWithProgressProgress>(
        [&](auto& task) { return IsFrom(*task.Config(), resource, nullptr); }, Add(amount));
}

void QuestTaskHandlersContainer::OnResourceCollected(MapObjectBase& source, GameValue resource, int amount) {
    Count<ResourceCollectTaskWithProgressProgress>(
        [&](auto& task) { return IsFrom(*task.Config(), resource, &source); }, Add(amount));
}

void QuestTaskHandlersContainer::OnResourceRemoved(GameValue resource, int amount) {
    Count<ResourceSpendTaskWithProgressProgress>(
        [&](auto& task) { return IsFrom(*task.Config(), resource, nullptr); }, Add(amount));
}

void QuestTaskHandlersContainer::OnResourceSpent(MapObjectBase& target, GameValue resource, int amount) {
    Count<ResourceSpendTaskWithProgressProgress>(
        [&](auto& task) { return IsFrom(*task.Config(), resource, &target); }, Add(amount));
}

void QuestTaskHandlersContainer::OnCraftAdded(GameValue product) {
    Count<CraftPlaceTaskWithProgressProgress>(
        [&](auto& task) { return task.Config()->RequiredResourceType == product; }, Add(1));
}

// --- map objects ---

void QuestTaskHandlersContainer::OnMapObjectPlaced(MapObjectBase& object) {
    const auto isIt = [&](auto& task) { return task.Config()->MapObjectKey == object.Type(); };
    Count<MapObjectPlaceTaskProgress>(
        [&](auto& task) { return isIt(task) && !Contains(task.PlacedObjectIds, object.Id()); },
        [&](auto& task) {
            task.PlacedObjectIds.push_back(object.Id());
            Add(1)(task);
        });
    bool isTaken = false;  // an object serves one task only
    Count<PlacedMapObjectReconstructTaskWithProgress>(
        [&](auto& task) {
            return isIt(task) && task.PlacedObjectGuid.IsEmpty() && !std::exchange(isTaken, true);
        },
        [&](auto& task) { task.PlacedObjectGuid = object.Id(); });
    Count<EvolutionBuildingReconstructTaskProgress>(isIt, Add(1));
}

void QuestTaskHandlersContainer::OnMapObjectRemoved(MapObjectBase& object) {
    Count<MapObjectRemoveTaskWithProgress>(
        [&](auto& task) {
            return Contains(task.Config()->Ids, object.Id()) && !Contains(task.RemovedObjectIds, object.Id());
        },
        [&](auto& task) { task.RemovedObjectIds.push_back(object.Id()); });
    if (const auto debris = ValueOf<MapDebris>(object.Type())) {
        Count<DebrisRemoveTaskProgress>(
            [&](auto& task) { return Contains(task.Config()->RequiredTypes, *debris); }, Add(1));
    }
}

void QuestTaskHandlersContainer::OnMapObjectUpgraded(MapObjectBase& object) {
    // Its new stage is saved already.
    Count<SceneMapObjectReconstructTaskWithProgress>(
        [&](auto& task) { return Contains(task.Config()->BlockedMapObjects(), object.Id()); },
        [&](auto& task) { Recount(task); });
    Count<PlacedMapObjectReconstructTaskWithProgress>(
        [&](auto& task) { return task.PlacedObjectGuid == object.Id(); },
        [&](auto& task) { task.SetClaimedProgressCount(object.CurrentStateId()); });
}

// --- places and orders ---

void QuestTaskHandlersContainer::OnZoneOpened(int zone) {
    const LocationType location = LocationManager().Loader().LoadedLocation();
    Count<OpenFogTaskProgress>(
        [&](auto& task) {
            return task.Config()->LocationType == location && task.Config()->RequiredFogId == zone;
        },
        [](auto& task) { task.IsAreaOpened = true; });
}

void QuestTaskHandlersContainer::OnLocationInstantiated() {
    const LocationType location = LocationManager().Loader().LoadedLocation();
    Count<LocationSwitchTaskProgress>([&](auto& task) { return task.Config()->TargetLocation == location; },
                                      [](auto& task) { task.IsVisited = true; });
}

void QuestTaskHandlersContainer::OnOrderCompleted() {
    Count<SendOrderTaskProgress>([](auto&) { return true; }, Add(1));
}

}  // namespace game
