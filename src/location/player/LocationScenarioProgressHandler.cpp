/*
 * Records which scenario is running, which are completed and which wait their turn, and starts one
 * again that was cut off. The director's events lead to OnRan and OnComplete, which change the
 * record. If a scenario is still active at the start or after a new profile, FindUncompleted adds
 * two listeners to the loader: the first opens its location before loading, the second reports the
 * scenario once the location is there, and then both are removed.
 */
#include "location/player/LocationScenarioProgressHandler.h"

#include "engine/base/Contains.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"

namespace game {
namespace {

LocationType LocationOf(const ActiveScenario& scenario) {
    return ValueOf<LocationType>(scenario.Location).value_or(LocationType::Location_None);
}

}  // namespace

void LocationScenarioProgressHandler::OnInitialize() {
    Subscribe(Scenarios().Director().Ran(), on<&LocationScenarioProgressHandler::OnScenario>(this));
    Subscribe(Scenarios().Director().Complete(), on<&LocationScenarioProgressHandler::OnScenarioEnd>(this));
    FindUncompleted();
}

void LocationScenarioProgressHandler::Parse(const ClientProfile& profile) {
    // Must come first, as FindUncompleted reads the new data. The listeners are removed before it,
    // because it returns early when there is nothing to resume and would leave the old ones in
    // place.
    ProfileOwner::Parse(profile);
    OnDispose();  // the scenario that was left unfinished on this device no longer counts
    FindUncompleted();
}

void LocationScenarioProgressHandler::FindUncompleted() {
    const LocationManagementHandler& management = LocationManager().Management();
    // A closed location cannot be returned to, so its scenario is forgotten for good.
    if (Data().Active && management.IsClosed(LocationOf(*Data().Active))) {
        Data().Active.reset();
        DataUpdated(true);
    }
    // A copy, so that it still names the old scenario if another one becomes active before the
    // location has loaded. In a locked location the scenario remains in the record, but no
    // listener is added, and it is looked at again with the next call.
    _uncompleted = Data().Active;
    if (!_uncompleted || management.IsLocked(LocationOf(*_uncompleted))) return;
    LocationLoadHandler& loader = LocationManager().Loader();
    loader.PreLoad().Add(on<&LocationScenarioProgressHandler::OpenLocationOfUncompleted>(this));
    loader.Instantiated().Add(on<&LocationScenarioProgressHandler::RunUncompleted>(this));
}

// Called by Parse and RunUncompleted as well, also when no listeners were added.
void LocationScenarioProgressHandler::OnDispose() {
    LocationLoadHandler& loader = LocationManager().Loader();
    loader.PreLoad().Remove(on<&LocationScenarioProgressHandler::OpenLocationOfUncompleted>(this));
    loader.Instantiated().Remove(on<&LocationScenarioProgressHandler::RunUncompleted>(this));
}

void LocationScenarioProgressHandler::OpenLocationOfUncompleted() {
    // _uncompleted is set here, because the listener is added only after that was checked.
    LocationManager().Management().OpenLocation(LocationOf(*_uncompleted));
}

void LocationScenarioProgressHandler::RunUncompleted() {
    OnDispose();  // else the next location that loads would run the scenario again
    _uncompletedRun.Invoke(LocationOf(*_uncompleted), _uncompleted->Id);
}

void LocationScenarioProgressHandler::OnScenario(const Scenario& scenario) {
    OnRan(scenario.Location, scenario.Id);
}

void LocationScenarioProgressHandler::OnScenarioEnd(const Scenario& scenario) {
    OnComplete(scenario.Location, scenario.Id);
}

bool LocationScenarioProgressHandler::IsScenarioActive(LocationType location, int id) const {
    const auto& active = Data().Active;
    return active && active->Location == NameOf(location) && active->Id == id;
}

bool LocationScenarioProgressHandler::IsCompleted(LocationType location, int id) const {
    const std::vector<int>* completed = Data().Completed.Find(NameOf(location));
    return completed && Contains(*completed, id);
}

void LocationScenarioProgressHandler::AddWaiting(LocationType location, int id) {
    const ActiveScenario scenario{std::string(NameOf(location)), id};
    // A scenario waits only once, and keeps its first place when it is added again.
    if (Contains(Data().Waiting, scenario)) return;
    Data().Waiting.push_back(scenario);
    DataUpdated(true);
}

auto LocationScenarioProgressHandler::NextWaiting() const -> std::optional<Waiting> {
    if (Data().Waiting.empty()) return std::nullopt;
    // The front is the one that has waited longest, as AddWaiting appends at the end. It stays in
    // the list until TakeNextWaiting removes it.
    return Waiting(LocationOf(Data().Waiting.front()), Data().Waiting.front().Id);
}

auto LocationScenarioProgressHandler::TakeNextWaiting() -> std::optional<Waiting> {
    // Holds values and no reference into the list, so it survives the erase below.
    const std::optional<Waiting> next = NextWaiting();
    if (!next) return next;
    Data().Waiting.erase(Data().Waiting.begin());
    DataUpdated(true);
    return next;
}

void LocationScenarioProgressHandler::OnRan(LocationType location, int id) {
    // There is room for one active scenario: one that runs while another is active replaces it.
    Data().Active = ActiveScenario{std::string(NameOf(location)), id};
    _onScenarioRan.Invoke(location, id);
    DataUpdated(true);
}

void LocationScenarioProgressHandler::OnComplete(LocationType location, int id) {
    Data().Active.reset();
    Data().Completed[NameOf(location)].push_back(id);
    // Called after the record has changed, so that a listener that asks IsCompleted for this
    // scenario gets true.
    _completed.Invoke(location, id);
    DataUpdated(true);
}

}  // namespace game
