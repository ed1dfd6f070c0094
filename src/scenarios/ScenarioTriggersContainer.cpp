/*
 * Connects events of the game to the scenarios they start. SetData stores the triggers and
 * subscribes to quests, map objects, zones, locations, windows and ended scenarios; each listener
 * describes its event as a condition, and Fire passes the first match to Triggered. Find holds the
 * rule they share: a scenario that has been played isn't started again. CatchUp works the other
 * way round, from a scenario back to the event that should have started it.
 */
#include "scenarios/ScenarioTriggersContainer.h"

#include <algorithm>
#include <set>

#include "core/records/Define.h"
#include "core/states/GameStateManager.h"
#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

const Records<ScenarioTriggers> records;
const Kinds<IScenarioTrigger, QuestScenarioTrigger, MapObjectScenarioTrigger, LocationAreaScenarioTrigger,
            OpenLocationScenarioTrigger, ScenarioCompleteScenarioTrigger, OpenWindowScenarioTrigger>
    triggers;
const Kinds<IMapObjectTrigger, RemoveMapObjectTrigger, UpgradeMapObjectTrigger> mapObjectTriggers;

}  // namespace

void ScenarioTriggersContainer::SetData(const ScenarioTriggers& data) {
    // The copy comes first: the pointers that Find returns and the one that the predictions keep
    // lead into it, not into the caller's data.
    _data = data;
    using This = ScenarioTriggersContainer;
    QuestProgressDataHandler& quests = QuestManager().QuestProgressData();
    Subscribe(quests.OnQuestOpen(), on<&This::OnQuestOpen>(this));
    Subscribe(quests.OnQuestCompleted(), on<&This::OnQuestCompleted>(this));
    LocationDataHandler& objects = LocationManager().DataHandler();
    Subscribe(objects.OnMapObjectAfterRemoved, on<&This::OnMapObjectRemoved>(this));
    Subscribe(objects.OnMapObjectUpgrade, on<&This::OnMapObjectUpgrade>(this));
    Subscribe(LocationManager().Zones().Triggers().Open(), on<&This::OnZoneOpened>(this));
    Subscribe(LocationManager().Loader().Initialized(), on<&This::OnLocationInitialized>(this));
    Subscribe(Scenarios().Director().Complete(), on<&This::OnScenarioComplete>(this));
    Subscribe(WindowsManager().OPEN(), on<&This::OnWindowOpened>(this));
    _predictions.SetData(_data);
}

template <class Trigger>
const Trigger* ScenarioTriggersContainer::Find(auto matches) const {
    for (const auto& [target, triggers] : _data.Triggers) {
        for (const std::shared_ptr<IScenarioTrigger>& trigger : triggers) {
            const auto* wanted = dynamic_cast<const Trigger*>(trigger.get());
            // The trigger must also be filed under its own target; one under another key is
            // ignored.
            if (!wanted || wanted->Target() != target || !matches(*wanted)) continue;
            const bool isPlayed =
                LocationManager().ScenarioProgress().IsCompleted(wanted->LocationId, wanted->ScenarioId);
            // The first match decides, even when it has been played: the search doesn't go on to a
            // later trigger for the same event. So one event starts at most one scenario.
            return isPlayed ? nullptr : wanted;
        }
    }
    return nullptr;
}

template <class Trigger>
void ScenarioTriggersContainer::Fire(auto matches) {
    if (const Trigger* trigger = Find<Trigger>(matches))
        Triggered.Invoke(trigger->LocationId, trigger->ScenarioId);
}

void ScenarioTriggersContainer::CatchUp(LocationType location, int scenarioId) {
    const LocationScenarioProgressHandler& scenes = LocationManager().ScenarioProgress();
    const QuestProgressDataHandler& quests = QuestManager().QuestProgressData();
    const auto hasHappened = [&](const QuestScenarioTrigger& cue) {
        return cue.Condition == QuestTriggerCondition::Complete
                   ? quests.IsQuestCompleted(cue.Id)
                   : std::ranges::count(quests.ActiveAndCompleteQuestIds(), cue.Id) > 0;
    };
    std::set<std::pair<LocationType, int>> seen;
    // Walks back along the chain of scenes. Say scene 3 follows 2, 2 follows 1, and 1 waits for a
    // quest that is done. If none has been played, the walk goes from 3 to 2 to 1 and starts 1;
    // OnScenarioComplete then brings the others. If 1 has been played, it stops at 2 and starts
    // that. The set ends the walk when scenes follow each other in a circle.
    while (!scenes.IsScenarioActive(location, scenarioId) && seen.emplace(location, scenarioId).second) {
        // LocationId and ScenarioId name the scene that a trigger starts, while Location and
        // Scenario name the one it comes after.
        const auto isCue = [&](auto& trigger) {
            return trigger.LocationId == location && trigger.ScenarioId == scenarioId;
        };
        const auto* quest = Find<QuestScenarioTrigger>(isCue);
        const auto* after = Find<ScenarioCompleteScenarioTrigger>(isCue);
        if ((quest && hasHappened(*quest)) || (after && scenes.IsCompleted(after->Location, after->Scenario)))
            return Triggered.Invoke(location, scenarioId);
        // Also reached when the scene has been played, since Find then returns null for both.
        if (!after) return;
        location = after->Location;  // the scene before may be new as well
        scenarioId = after->Scenario;
    }
}

void ScenarioTriggersContainer::OnQuest(const std::string& questId, QuestTriggerCondition condition) {
    Fire<QuestScenarioTrigger>(
        [&](auto& trigger) { return trigger.Id == questId && trigger.Condition == condition; });
}

void ScenarioTriggersContainer::OnMapObjectRemoved(MapObjectBase& object) {
    Fire<MapObjectScenarioTrigger>([&](auto& trigger) {
        const auto* data = dynamic_cast<const RemoveMapObjectTrigger*>(trigger.Data.get());
        // Only the last removal fires. With A and B in the list, removing A does nothing while B
        // is on the map. This needs the event to come after the object has left the data, or it
        // would find itself there.
        return data && Contains(data->Ids, object.Id()) &&
               std::ranges::none_of(data->Ids, [this](const Guid& id) {
                   return LocationManager().DataHandler().ContainsMapObject(id);
               });
    });
}

void ScenarioTriggersContainer::OnMapObjectUpgrade(MapObjectBase& object) {
    Fire<MapObjectScenarioTrigger>([&](auto& trigger) {
        const auto* data = dynamic_cast<const UpgradeMapObjectTrigger*>(trigger.Data.get());
        // At or past the stage, so a trigger for stage 2 still fires if the object arrives at
        // state 3 without stopping at 2.
        return data && data->Id == object.Id() && data->Stage <= object.CurrentStateId();
    });
}

void ScenarioTriggersContainer::OnZoneOpened(int zone) {
    const LocationType location = LocationManager().Loader().LoadedLocation();
    Fire<LocationAreaScenarioTrigger>(
        [&](auto& trigger) { return trigger.AreaId == zone && trigger.Location == location; });
}

// The scene begins when the player can see the location.
void ScenarioTriggersContainer::OnLocationInitialized() {
    GameStateManager().SPLASH_SCREEN_HIDED().Add(on<&ScenarioTriggersContainer::OnLocationSeen>(this));
}

void ScenarioTriggersContainer::OnLocationSeen() {
    // Listens for one hiding only, or a later splash screen would fire the trigger without a new
    // location.
    GameStateManager().SPLASH_SCREEN_HIDED().Remove(on<&ScenarioTriggersContainer::OnLocationSeen>(this));
    const LocationType location = LocationManager().Management().CurrentLocationType();
    Fire<OpenLocationScenarioTrigger>([&](auto& trigger) { return trigger.Location == location; });
}

std::optional<std::pair<LocationType, int>> ScenarioTriggersContainer::After(const Scenario& scenario) const {
    // Matches the scene that came before, where CatchUp matches the one to start. Nothing is
    // started here, so it can be used to look ahead; a follower that has been played gives no
    // value.
    const auto* trigger = Find<ScenarioCompleteScenarioTrigger>(
        [&](auto& each) { return each.Location == scenario.Location && each.Scenario == scenario.Id; });
    if (!trigger) return std::nullopt;
    return std::pair{trigger->LocationId, trigger->ScenarioId};
}

void ScenarioTriggersContainer::OnScenarioComplete(const Scenario& scenario) {
    if (const auto next = After(scenario)) Triggered.Invoke(next->first, next->second);
}

void ScenarioTriggersContainer::OnWindowOpened(WindowType window) {
    Fire<OpenWindowScenarioTrigger>([&](auto& trigger) { return trigger.Window == window; });
}

}  // namespace game
