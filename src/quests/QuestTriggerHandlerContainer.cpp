/*
 * Finds out which waiting quests can open now. SetData collects the triggers of all quests that
 * are not active and asks for the map objects of the locations; when these arrive, OnMapDataReady
 * has every waiting trigger looked at. From then on each event uses Triggered to pick the quests
 * it may concern, and TryOpen opens those for which IsTriggerCompleted accepts every trigger. That
 * check reads the current state and not the event, so it doesn't matter in which order the
 * triggers were met. The objects read at the load stay in _stages, and later removals are noted in
 * _removed.
 */
#include "quests/QuestTriggerHandlerContainer.h"

#include <algorithm>

#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationAvailableHandler.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "scenarios/ScenarioTriggersContainer.h"
#include "scenarios/TriggersManager.h"

namespace game {

void QuestTriggerHandlerContainer::OnInitialize() {
    using Self = QuestTriggerHandlerContainer;
    Subscribe(QuestManager().QuestProgressData().OnQuestCompleted(), on<&Self::OnQuestCompleted>(this));
    Subscribe(GameValuesManager().Level().Changed(), on<&Self::OnLevelChanged>(this));
    Subscribe(LocationManager().ScenarioProgress().Completed(), on<&Self::OnScenarioCompleted>(this));
    Subscribe(LocationManager().DataHandler().OnMapObjectRemoved, on<&Self::OnMapObjectRemoved>(this));
    Subscribe(LocationManager().DataHandler().OnMapObjectUpgrade, on<&Self::OnMapObjectUpgraded>(this));
    Subscribe(LocationManager().Zones().Triggers().Open(), on<&Self::OnZoneOpened>(this));

    // Until the first configuration arrives there are no triggers, so earlier events match
    // nothing.
    Subscribe(QuestManager().OnConfigGenerated(), on<&Self::SetData>(this));
}

// --- after a load ---

void QuestTriggerHandlerContainer::SetData() {
    _triggers.clear();
    // The triggers are shared pointers, so they stay valid after the quest data they come from is
    // gone.
    for (const QuestConfigData& quest : QuestManager().GetDataNotActive())
        std::ranges::copy(quest.QuestTriggers, std::back_inserter(_triggers));
    // Until the new data is there, an object that isn't found must not be taken for removed. This
    // is reset before the request, so that an answer which comes at once isn't undone.
    _isMapDataReady = false;
    _removed.clear();
    LocationManager().LocationConfig().MergedMapObjectsDataForQuest(
        whileAlive(this, [this](const MapObjectsData& all) { OnMapDataReady(all); }));
}

void QuestTriggerHandlerContainer::OnMapDataReady(const MapObjectsData& all) {
    _stages.clear();
    for (const auto& [id, object] : all)
        _stages.emplace(id, object.StateId);
    // Must be set before the triggers are looked at, since those for removed objects can't be met
    // by absence without it.
    _isMapDataReady = true;
    Triggered<QuestTriggerBase>([](auto&) { return true; });
    // Runs over a copy, so the loop stays valid even if CatchUp leads to SetData, which clears
    // _triggers. Only scenarios that are still open are caught up.
    for (const std::shared_ptr<QuestTriggerBase>& trigger : std::vector(_triggers)) {
        const auto* scenario = dynamic_cast<const QuestTriggerScenario*>(trigger.get());
        if (scenario && !IsTriggerCompleted(*scenario))
            TriggersManager().Scenario().CatchUp(scenario->Location, scenario->RequiredScenarioID);
    }
}

// --- events ---

void QuestTriggerHandlerContainer::OnQuestCompleted(const std::string& questId) {
    Triggered<QuestTriggerQuest>([&](auto& trigger) { return trigger.RequiredQuestId == questId; });
}

void QuestTriggerHandlerContainer::OnLevelChanged(int level) {
    // Compares with <= so that no level is missed when several are gained at once: a jump from 4
    // to 6 also finds a trigger for 5.
    Triggered<QuestTriggerLevelUp>([&](auto& trigger) { return trigger.RequiredLevel <= level; });
}

void QuestTriggerHandlerContainer::OnScenarioCompleted(LocationType location, int id) {
    Triggered<QuestTriggerScenario>(
        [&](auto& trigger) { return trigger.Location == location && trigger.RequiredScenarioID == id; });
}

void QuestTriggerHandlerContainer::OnMapObjectRemoved(MapObjectBase& object) {
    // Has to be noted before Triggered runs, because _stages still lists the object and
    // IsTriggerCompleted would find it there.
    _removed.insert(object.Id());
    Triggered<QuestTriggerRemoveMapObject>([&](auto& trigger) { return trigger.ObjectID == object.Id(); });
}

void QuestTriggerHandlerContainer::OnMapObjectUpgraded(MapObjectBase& object) {
    Triggered<QuestTriggerUpgradeMapObject>([&](auto& trigger) {
        return trigger.ObjectID == object.Id() && object.CurrentStateId() >= trigger.RequiredState;
    });
}

void QuestTriggerHandlerContainer::OnZoneOpened(int zone) {
    // The event gives only the zone number, which means something only together with the location
    // that is loaded.
    const LocationType location = LocationManager().Loader().LoadedLocation();
    Triggered<QuestTriggerOpenFog>(
        [&](auto& trigger) { return trigger.LocationType == location && trigger.RequiredFogId == zone; });
}

// --- decisions ---

template <class Trigger>
void QuestTriggerHandlerContainer::Triggered(auto matches) {
    // A set, so that a quest with two matching triggers is tried once.
    std::unordered_set<std::string> questIds;
    for (const std::shared_ptr<QuestTriggerBase>& trigger : _triggers) {
        const auto* wanted = dynamic_cast<const Trigger*>(trigger.get());
        if (wanted && matches(*wanted)) questIds.insert(trigger->QuestIDToOpen);
    }
    // Quests are opened after the loop, so that whatever this sets off can't change _triggers
    // while it is being read.
    if (!questIds.empty()) TryOpen(questIds);
}

void QuestTriggerHandlerContainer::TryOpen(const std::unordered_set<std::string>& questIds) {
    // _triggers keeps the triggers of quests that have opened since the load, so their ids can
    // turn up here. Only quests that are still not active are asked for.
    std::vector<QuestConfigData> quests = QuestManager().GetDataNotActiveQuestIds(questIds);
    // One matching trigger is not enough. A quest that needs level 5 and another quest is dropped
    // here when the level comes first, and tried again when the other quest is completed.
    std::erase_if(quests, [&](const QuestConfigData& quest) {
        return !std::ranges::all_of(quest.QuestTriggers,
                                    [&](const auto& trigger) { return IsTriggerCompleted(*trigger); });
    });
    if (!quests.empty()) QuestManager().OpenQuest(quests);
}

// A quest that had not opened when its location closed never will.
bool QuestTriggerHandlerContainer::IsQuestOver(const std::string& questId) const {
    const QuestProgressDataHandler& progress = QuestManager().QuestProgressData();
    if (progress.IsQuestCompleted(questId)) return true;
    const std::vector<std::string> known = progress.ActiveAndCompleteQuestIds();
    // A quest that is known but not completed is still active, and must be finished even if its
    // location has closed.
    return !Contains(known, questId) &&
           LocationManager().Management().IsClosed(QuestConfigData::LocationOf(questId));
}

// A trigger that can't happen any more, since its location has closed, counts as met.
bool QuestTriggerHandlerContainer::IsTriggerCompleted(const QuestTriggerBase& trigger) const {
    const LocationManagementHandler& locations = LocationManager().Management();
    switch (trigger.Target()) {
        case QuestTriggerType::Quest:
            return IsQuestOver(static_cast<const QuestTriggerQuest&>(trigger).RequiredQuestId);
        case QuestTriggerType::MapObjectUpgrade: {
            const auto& upgrade = static_cast<const QuestTriggerUpgradeMapObject&>(trigger);
            if (StageOf(upgrade.ObjectID) >= upgrade.RequiredState) return true;
            // Asked only if the live object and the data from the load don't settle it. An object
            // that is gone counts as upgraded, or the quest could never open.
            const MapObjectFate fate = LocationManager().LocationConfig().FateOf(upgrade.ObjectID);
            return fate.IsGone || fate.Stage >= upgrade.RequiredState;
        }
        case QuestTriggerType::MapObjectRemove: {
            // Until all locations have been read, an object that isn't found may stand in one of the others.
            const Guid& id = static_cast<const QuestTriggerRemoveMapObject&>(trigger).ObjectID;
            return _removed.contains(id) || (_isMapDataReady && !_stages.contains(id));
        }
        case QuestTriggerType::OpenFog: {
            const auto& fog = static_cast<const QuestTriggerOpenFog&>(trigger);
            return locations.IsClosed(fog.LocationType) ||
                   LocationManager().LocationSaveData().IsZoneOpened(fog.LocationType, fog.RequiredFogId);
        }
        case QuestTriggerType::LevelUp:
            return GameValuesManager().Level().Value() >=
                   static_cast<const QuestTriggerLevelUp&>(trigger).RequiredLevel;
        case QuestTriggerType::Scenario: {
            const auto& scenario = static_cast<const QuestTriggerScenario&>(trigger);
            return locations.IsClosed(scenario.Location) ||
                   LocationManager().ScenarioProgress().IsCompleted(scenario.Location,
                                                                    scenario.RequiredScenarioID);
        }
        case QuestTriggerType::LocationAvailable:
            // None of the subscribed events reports this, so such a trigger is looked at after a
            // load or when another trigger of the same quest matches.
            return LocationManager().AvailableHandler().IsLocationAvailable(
                static_cast<const QuestTriggerLocationAvailable&>(trigger).LocationType);
        case QuestTriggerType::None:
            break;
    }
    return false;
}

// -1 when it is not there.
int QuestTriggerHandlerContainer::StageOf(const Guid& object) const {
    // A live object comes first, because its stage is newer than the one read at the load.
    if (const MapObjectBase* live = LocationManager().DataHandler().TryGet(object))
        return live->CurrentStateId();
    const auto found = _stages.find(object);
    // _stages is not updated by removals, so _removed overrules it. An object read with stage 2
    // and removed since gives -1.
    return found != _stages.end() && !_removed.contains(object) ? found->second : -1;
}

}  // namespace game
