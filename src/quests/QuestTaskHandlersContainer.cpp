/*
 * Turns events of the game, such as resources gained, objects placed or zones opened, into
 * progress of the open quest tasks. An event handler calls Count with a progress type, a test and
 * a change, and Count applies the change to the tasks that pass. After a location is built or
 * quests open, CatchUp instead gathers the tasks anew and recounts them from the present state.
 * Both end in Report, which lets the progress handler announce and save, and which can lead back
 * into CatchUp and so replace _tasks.
 */
#include "quests/QuestTaskHandlersContainer.h"

#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"

namespace game {
namespace {

// A null source stands for the events that don't tell where the resource came from or went. They
// match only tasks without a specific source, and events with a source only tasks that need one,
// so no task is counted by both. A task that needs a source of type T ignores OnResourceAdded, but
// takes OnResourceCollected from an object of type T.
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

}  // namespace

void QuestTaskHandlersContainer::OnInitialize() {
    using Self = QuestTaskHandlersContainer;
    // Done before the subscriptions, as the handlers below recount through it.
    _recount.InitializeBinder(Managers());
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
    Subscribe(LocationManager().Loader().Instantiated(), on<&Self::CatchUp>(this));
    Subscribe(LocationManager().Management().OnLocationClosed(), on<&Self::OnLocationClosed>(this));
    Subscribe(LocationManager().OrderBoard().OnOrderCompleted, on<&Self::OnOrderCompleted>(this));

    Subscribe(QuestManager().QuestProgressData().OnQuestOpen(), on<&Self::OnQuestOpened>(this));
    Subscribe(QuestManager().OnQuestOpened(), on<&Self::CatchUp>(this));
    Subscribe(QuestManager().OnConfigLoaded(), on<&Self::OnConfigLoaded>(this));
}

void QuestTaskHandlersContainer::SetData() {
    _tasks = QuestManager().QuestProgressData().ActiveTasks();
    // CatchUp recounts only what is left here, so a recount can't take back a task that is done.
    std::erase_if(_tasks, [](const auto& task) { return task->IsCompleted(); });
}

void QuestTaskHandlersContainer::CatchUp() {
    SetData();
    for (const auto& task : _tasks)
        _recount.Recount(*task);
    // If 5 tasks were open before the recount and 4 are after it, OnTaskCompleted is sent. Report
    // follows even without a change, so the progress is checked and saved each time.
    const size_t open = _tasks.size();
    std::erase_if(_tasks, [](const auto& task) { return task->IsCompleted(); });
    Report(_tasks.size() < open);
}

template <class Progress>
void QuestTaskHandlersContainer::Count(auto matches, auto change) {
    bool isAny = false;
    bool isAnyCompleted = false;
    for (const auto& task : _tasks) {
        auto* progress = dynamic_cast<Progress*>(task.get());
        // Tasks completed by earlier events can still be in _tasks and must not count on. The
        // configuration is checked before the test is called, because the tests read through it.
        if (!progress || !progress->Config() || progress->IsCompleted() || !matches(*progress)) continue;
        change(*progress);
        isAny = true;
        isAnyCompleted |= progress->IsCompleted();
    }
    // Reporting has to wait until the loop is over: a completed quest may open others, and CatchUp
    // then replaces _tasks. One event gives one report here, however many tasks it moved, and none
    // if no task matched.
    if (isAny) Report(isAnyCompleted);
}

void QuestTaskHandlersContainer::Report(bool isAnyCompleted) {
    QuestProgressDataHandler& progress = QuestManager().QuestProgressData();
    // Task completion is announced first, since the update may go on to announce the whole quest.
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
    // The event carries no amount, so each call counts as one product.
    Count<CraftPlaceTaskWithProgressProgress>(
        [&](auto& task) { return task.Config()->RequiredResourceType == product; }, Add(1));
}

// --- map objects ---

void QuestTaskHandlersContainer::OnMapObjectPlaced(MapObjectBase& object) {
    const auto isIt = [&](auto& task) { return task.Config()->MapObjectKey == object.Type(); };
    // The counted ids are kept with the task, so an object placed again under the same id is not
    // counted twice.
    Count<MapObjectPlaceTaskProgress>(
        [&](auto& task) { return isIt(task) && !Contains(task.PlacedObjectIds, object.Id()); },
        [&](auto& task) {
            task.PlacedObjectIds.push_back(object.Id());
            Add(1)(task);
            _recount.Recount(task);  // the market may have no more of them
        });
    bool isTaken = false;  // an object serves one task only
    // If two alike tasks have no object yet, the first takes the new one and sets isTaken; the
    // second stays empty, fails the comparison of ids and waits for another object. A task that
    // already holds a different object is left at what the recount gave.
    Count<PlacedMapObjectReconstructTaskWithProgress>(isIt, [&](auto& task) {
        _recount.Recount(task);  // the object that was counted before may have been sold
        if (task.PlacedObjectGuid.IsEmpty() && !isTaken) task.PlacedObjectGuid = object.Id();
        if (task.PlacedObjectGuid != object.Id()) return;
        isTaken = true;
        // The stage itself is the count, so it is set, not added: an object that returns at stage
        // 2 gives 2 at once.
        task.SetClaimedProgressCount(object.CurrentStateId());  // the storage has kept its stage
    });
    Count<EvolutionBuildingReconstructTaskProgress>(isIt, [&](auto& task) { _recount.Recount(task); });
}

void QuestTaskHandlersContainer::OnMapObjectRemoved(MapObjectBase& object) {
    Count<MapObjectRemoveTaskWithProgress>(
        [&](auto& task) {
            return Contains(task.Config()->Ids, object.Id()) && !Contains(task.RemovedObjectIds, object.Id());
        },
        [&](auto& task) { task.RemovedObjectIds.push_back(object.Id()); });
    const auto debris = ValueOf<MapDebris>(object.Type());
    if (debris)
        Count<DebrisRemoveTaskProgress>(
            [&](auto& task) { return Contains(task.Config()->RequiredTypes, *debris); }, Add(1));
    if (debris || ValueOf<MapTreasure>(object.Type())) {  // it may have been the last of its type
        // Only the type of the source is compared and no amount is added; the recount decides what
        // the loss of the object means for these tasks.
        const auto isFromIt = [&](auto& task) { return task.Config()->SourceType == object.Type(); };
        const auto recount = [&](auto& task) { _recount.Recount(task); };
        Count<ResourceCollectTaskWithProgressProgress>(isFromIt, recount);
        Count<ResourceSpendTaskWithProgressProgress>(isFromIt, recount);
    }
}

void QuestTaskHandlersContainer::OnMapObjectUpgraded(MapObjectBase& object) {
    // The object's new stage is saved already, so the recount sees it.
    Count<SceneMapObjectReconstructTaskWithProgress>(
        [&](auto& task) { return Contains(task.Config()->BlockedMapObjects(), object.Id()); },
        [&](auto& task) { _recount.Recount(task); });
    // Only the object that the task took when it was placed counts, not others of its type.
    Count<PlacedMapObjectReconstructTaskWithProgress>(
        [&](auto& task) { return task.PlacedObjectGuid == object.Id(); },
        [&](auto& task) { task.SetClaimedProgressCount(object.CurrentStateId()); });
}

// --- places and orders ---

void QuestTaskHandlersContainer::OnZoneOpened(int zone) {
    // The event brings just the zone's number, so the loaded location is compared too; otherwise
    // zone 3 of one location would complete a task for zone 3 of another.
    const LocationType location = LocationManager().Loader().LoadedLocation();
    Count<OpenFogTaskProgress>(
        [&](auto& task) {
            return task.Config()->LocationType == location && task.Config()->RequiredFogId == zone;
        },
        [](auto& task) { task.IsAreaOpened = true; });
}

void QuestTaskHandlersContainer::OnOrderCompleted() {
    // The event says nothing about the order, so any order adds one to the open tasks of this
    // kind.
    Count<SendOrderTaskProgress>([](auto&) { return true; }, Add(1));
}

}  // namespace game
