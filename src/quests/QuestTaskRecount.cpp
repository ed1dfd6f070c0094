/*
 * Brings the stored progress of one task in line with what the save, the live objects and the
 * location data show now. Recount finds out what kind of task it has and passes it to the Update
 * for that kind. Some Updates read the result straight from the world, such as stages reached or
 * zones opened. Others ask how much can still be done, through AmountLeft, IsLost or
 * IsMarketExhausted, and let LimitTo raise the progress to match. Nothing is kept here between
 * calls; every result is written into the task.
 */
#include "quests/QuestTaskRecount.h"

#include <algorithm>

#include "characters/LocationPetHandler.h"
#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/DesignModelManager.h"
#include "quests/BlockedMapObjectHandler.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"

namespace game {
namespace {

// Never lowers progress, so callers may pass a count that is too small or even -1: with 3 claimed,
// Raise(task, -1) leaves 3.
void Raise(auto& task, int count) {
    task.SetClaimedProgressCount(std::max(task.ClaimedProgressCount(), count));
}

// If the player can do only `left` more, the rest counts as done.
void LimitTo(int left, auto& task) {
    // With 10 required and 3 left, progress goes up to 7, so that the last 3 finish the task. With
    // 0 left it goes to 10 at once. If at least as many are left as required, nothing changes.
    if (left < task.RequiredProgressCount()) Raise(task, task.RequiredProgressCount() - left);
}

}  // namespace

// A task whose class is not in the list below passes through unchanged.
void QuestTaskRecount::Recount(QuestTaskProgress& task) const {
    const auto update = [&]<class... Kinds>() {
        const auto tryKind = [&]<class Kind>(Kind* progress) {
            // The Updates use Config() without a check of their own, so a task that has no
            // configuration must be stopped here.
            if (progress && progress->Config()) Update(*progress);
        };
        (tryKind(dynamic_cast<Kinds*>(&task)), ...);
    };
    // A new kind of task needs its own Update and a place in this list. With the Update alone it
    // would never be recounted.
    update.operator()<ResourceCollectTaskWithProgressProgress, ResourceSpendTaskWithProgressProgress,
                      MapObjectRemoveTaskWithProgress, MapObjectPlaceTaskProgress,
                      PlacedMapObjectReconstructTaskWithProgress, SceneMapObjectReconstructTaskWithProgress,
                      OpenFogTaskProgress, DebrisRemoveTaskProgress, LocationSwitchTaskProgress,
                      EvolutionBuildingReconstructTaskProgress>();
}

// --- what is left ---

int QuestTaskRecount::AmountLeft(const std::vector<std::string>& types, int enough) const {
    const LocationType here = LocationManager().Loader().LoadedLocation();
    // Without a loaded location the number is unknown, and `enough` is the answer that changes
    // nothing: LimitTo finds no shortage, and IsLost gets 1 instead of 0.
    if (!LocationManager().Loader().IsLoaded()) return enough;
    // Objects that are kept for a later quest don't count: that quest may have to wait for this task.
    const auto isFree = [&](const Guid& id) {
        return QuestManager().BlockedMapObjects().IsMapObjectBlocked(id).empty();
    };
    int left = 0;
    // The loaded location is counted from its live objects and skipped in the loop below, so that
    // it isn't counted twice. If it has closed, its objects are out of reach and count as none.
    if (!LocationManager().Management().IsClosed(here))
        left = int(std::ranges::count_if(LocationManager().DataHandler().LiveObjectsOf(types), isFree,
                                         [](const MapObjectBase* object) { return object->Id(); }));
    for (const LocationType location : LocationManager().Management().GetActiveLocations()) {
        // Tested before the next location file is loaded, since loading more can't change the
        // answer once there are enough.
        if (left >= enough) break;
        if (location == here) continue;
        const auto layout = LocationConfigHandler::LoadLocationFile(location);
        if (!layout) return enough;  // its content is still to be downloaded
        const auto objects = LocationManager().LocationConfig().MergedMapObjectsDataHint(location);
        for (const std::string& type : types)
            if (const MapObjectsData* found = objects.Find(type))
                left +=
                    int(std::ranges::count_if(*found, [&](const auto& each) { return isFree(each.first); }));
    }
    // Can be more than `enough`, because a whole location is added at a time. Callers only need to
    // know whether it falls short.
    return left;
}

// Compares asset names with what trees leave as debris, what animals leave as treasure, and the
// gift boxes. For such a type the objects that stand on the map now say nothing about how many the
// player can still get.
bool QuestTaskRecount::ComesAgain(std::string_view type) const {
    const GameObjectsDesignModelSettings& settings = DesignModelManager().GameObjectsSettings;
    const auto isIt = [&](const auto& left) { return left && left->AssetName == type; };
    return std::ranges::any_of(settings.GetPlantTreeSettings(), isIt,
                               [](const auto& tree) { return tree->Debris; }) ||
           std::ranges::any_of(settings.GetAnimalSettings(), isIt,
                               [](const auto& animal) { return animal->Treasure; }) ||
           std::ranges::any_of(settings.Settings()->GiftBoxes, isIt);
}

bool QuestTaskRecount::IsAtHome() const {
    return LocationManager().Loader().IsLoaded() &&
           LocationManager().Loader().LoadedLocation() == LocationType::Location_01;
}

// The market knows its limits only at home; elsewhere nothing counts as exhausted.
bool QuestTaskRecount::IsMarketExhausted(const std::string& type) const {
    if (!IsAtHome()) return false;
    const auto item = LocationManager().MapObjectSettings().GetItemSettings(type);
    // A type without item settings counts as not exhausted, so missing data never shortens a task.
    return item && item->StoreItemStatus == StoreItemStatus::Installed;
}

// Buildings, debris and treasures that are gone can come back only from the market, trees, animals and gifts.
bool QuestTaskRecount::IsLost(const ResourceSourceTask& task) const {
    const std::string& type = task.SourceType;
    // Only a task that insists on one source can lose it. The name must also be that of a
    // building, debris or treasure; any other source is never taken for lost.
    if (!task.IsSpecificSourceNeeded ||
        !(ValueOf<MapBuilding>(type) || ValueOf<MapDebris>(type) || ValueOf<MapTreasure>(type)))
        return false;
    if (ComesAgain(type) || LocationManager().MapObjectSettings().GetMarketMapObjectTypes().Contains(type))
        return false;
    // A ruin that can still be turned into the wanted building keeps the task possible, so ruins
    // are counted along with the type itself.
    std::vector<std::string> types = LocationManager().MapObjectSettings().RuinsOf(type);
    types.push_back(type);
    // One is enough to go on, so the count may stop at 1. An object in storage also keeps the
    // source alive.
    return LocationManager().LocationStorage().GetAmountByType(type) == 0 && AmountLeft(types, 1) == 0;
}

bool QuestTaskRecount::IsFriend(GameValue token) const {
    return std::ranges::any_of(LocationManager().PetHandler().GetAllData(), [&](const PetData& pet) {
        const auto settings = DesignModelManager().GameObjectsSettings.GetPetSettings(pet.Type);
        // A state that can't be read is taken as Locked, so such a pet is not a friend. Every
        // state other than Locked and Unlocked means that it has been befriended.
        const PetState state = ValueOf<PetState>(pet.State).value_or(PetState::Locked);
        return state != PetState::Locked && state != PetState::Unlocked && settings &&
               settings->ShardToUnlock && settings->ShardToUnlock->AssetName == NameOf(token);
    });
}

// --- resources ---

void QuestTaskRecount::Update(ResourceCollectTaskWithProgressProgress& task) const {
    const ResourceCollectTask& config = *task.Config();
    // A pet can be befriended only once. If it is a friend already, the task is done.
    const bool isPet =
        config.IsSpecificSourceNeeded && config.SourceType == NameOf(MapBuilding::Building_Pethouse);
    // What was collected earlier is not worked out here. The task is either finished outright or
    // left with the progress it has.
    if ((isPet && IsFriend(config.RequiredResourceType)) || IsLost(config)) LimitTo(0, task);
}

void QuestTaskRecount::Update(ResourceSpendTaskWithProgressProgress& task) const {
    if (IsLost(*task.Config())) LimitTo(0, task);
}

// --- map objects ---

void QuestTaskRecount::Update(MapObjectRemoveTaskWithProgress& task) const {
    // The list is first cut down to the ids that the configuration names now, then filled up. If
    // the configuration has A, B and C, the list holds A and X, and B is gone, it ends as A and B.
    // A second recount changes nothing.
    std::erase_if(task.RemovedObjectIds, [&](const Guid& id) { return !Contains(task.Config()->Ids, id); });
    for (const Guid& id : task.Config()->Ids) {
        // The first test also keeps an id from being added twice.
        if (!Contains(task.RemovedObjectIds, id) && LocationManager().LocationConfig().FateOf(id).IsGone)
            task.RemovedObjectIds.push_back(id);
    }
}

void QuestTaskRecount::Update(DebrisRemoveTaskProgress& task) const {
    std::vector<std::string> types;
    for (const MapDebris type : task.Config()->RequiredTypes)
        types.emplace_back(NameOf(type));
    // One type that comes back is enough to leave the task alone, since the player can finish it
    // with that type.
    if (std::ranges::any_of(types, [&](const std::string& type) { return ComesAgain(type); })) return;
    // With 8 required and 3 claimed, 5 would be enough. If only 2 are left, progress rises to 6,
    // and those 2 finish the task.
    LimitTo(AmountLeft(types, task.RequiredProgressCount() - task.ClaimedProgressCount()), task);
}

// What is in the storage already can be placed again, but counts once.
void QuestTaskRecount::Update(MapObjectPlaceTaskProgress& task) const {
    const std::string& type = task.Config()->MapObjectKey;
    // Away from home this always returns here, so the task waits for a recount at home.
    if (!IsMarketExhausted(type)) return;
    const auto* stored = LocationManager().LocationStorage().LocationStorageData().Find(type);
    const auto isNew = [&](const LocationStorageItem& item) {
        return !Contains(task.PlacedObjectIds, item.Id);
    };
    // With 3 required and 2 in storage, one of which was counted before, 1 is left and progress
    // rises to 2. With nothing in storage the task is done.
    LimitTo(stored ? int(std::ranges::count_if(*stored, isNew)) : 0, task);
}

void QuestTaskRecount::Update(PlacedMapObjectReconstructTaskWithProgress& task) const {
    const auto* saved = LocationManager().LocationSaveData().TryGetMapObject(task.PlacedObjectGuid);
    // Progress of this task is a stage, not a number of objects. -1 stands for an object that is
    // missing or destroyed, and is below stage 0.
    int stage = saved && !saved->IsDestroyed ? saved->StateId : -1;
    if (stage < 0 && IsAtHome()) {
        // The object may have been placed before the quest opened, or sold since. One that the game itself
        // has put there counts only if no other can be bought.
        const std::string& type = task.Config()->MapObjectKey;
        const bool isAny = IsMarketExhausted(type);
        const auto others = QuestManager().QuestProgressData().ActiveTasks();
        // Two tasks of this kind must not follow the same object, or one building would serve
        // both. The task itself is left out of the comparison.
        const auto isTaken = [&](const Guid& id) {
            return std::ranges::any_of(others, [&](const auto& other) {
                const auto* placed =
                    dynamic_cast<const PlacedMapObjectReconstructTaskWithProgress*>(other.get());
                return placed && placed != &task && placed->PlacedObjectGuid == id;
            });
        };
        task.PlacedObjectGuid = {};
        for (const MapObjectBase* candidate : LocationManager().DataHandler().LiveObjectsOf({type})) {
            // The highest stage wins, and the first object among equals: of stages 0, 2 and 2 the
            // second object is taken. As the search starts from -1, an object at stage 0 is good
            // enough.
            if (isTaken(candidate->Id()) || !(candidate->IsPlayerMapObject() || isAny) ||
                stage >= candidate->CurrentStateId())
                continue;
            stage = candidate->CurrentStateId();
            task.PlacedObjectGuid = candidate->Id();
        }
    }
    // If nothing was found, the stage is still -1 and earlier progress stays as it was.
    Raise(task, stage);
}

void QuestTaskRecount::Update(SceneMapObjectReconstructTaskWithProgress& task) const {
    task.SetClaimedProgressCount(
        int(std::ranges::count_if(task.Config()->ReconstructConfigurations, [&](const auto& object) {
            const MapObjectFate fate = LocationManager().LocationConfig().FateOf(object.ObjectId);
            // An object that is gone can't reach its stage any more, so it counts as rebuilt. For
            // a required stage of 2, stage 3 counts too.
            return fate.IsGone || fate.Stage >= object.RequiredStage;
        })));
}

// What counts are the ruins that are gone, since the player may have got the same building in other ways.
void QuestTaskRecount::Update(EvolutionBuildingReconstructTaskProgress& task) const {
    const EvolutionBuildingReconstructTask& config = *task.Config();
    // A task for one given ruin is decided by that object alone; other ruins of the same building
    // must not count for it.
    if (config.RequiredCount <= 1 && !config.EvolutionBuildingId.IsEmpty()) {
        if (LocationManager().LocationConfig().FateOf(config.EvolutionBuildingId).IsGone) LimitTo(0, task);
        return;
    }
    const std::vector<std::string> ruins = LocationManager().MapObjectSettings().RuinsOf(config.MapObjectKey);
    int restored = 0;
    for (const std::string& ruin : ruins)
        restored += int(std::ranges::count_if(LocationManager().LocationSaveData().TryGetMapObjects(ruin),
                                              &MapObjectItemDataSave::IsDestroyed));
    // Has to come before LimitTo, whose argument uses the new count. With 5 required, 1 claimed
    // and 3 restored, progress becomes 3 and 2 more would be enough. If 1 ruin is left, it rises
    // to 4.
    Raise(task, restored);
    LimitTo(AmountLeft(ruins, task.RequiredProgressCount() - task.ClaimedProgressCount()), task);
}

// --- places ---

void QuestTaskRecount::Update(OpenFogTaskProgress& task) const {
    const OpenFogTask& config = *task.Config();
    // The flag is only ever switched on, so a zone once noted as opened stays so. A closed
    // location counts as opened because the player can't go there any more.
    task.IsAreaOpened |=
        LocationManager().LocationSaveData().IsZoneOpened(config.LocationType, config.RequiredFogId) ||
        LocationManager().Management().IsClosed(config.LocationType);
}

// Tasks are recounted after each load of a location, so this also notices when the player arrives.
void QuestTaskRecount::Update(LocationSwitchTaskProgress& task) const {
    const LocationType target = task.Config()->TargetLocation;
    task.IsVisited |= target == LocationManager().Loader().LoadedLocation() ||
                      LocationManager().Management().IsClosed(target);
}

}  // namespace game
