#include "scenarios/ScenarioDirector.h"

#include "core/data/StorageManager.h"
#include "core/log/Log.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "net/NetManager.h"
#include "net/ProfileNetRequests.h"
#include "scenarios/ScenarioLoader.h"
#include "scenarios/ScenarioTriggersContainer.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
#include "scenarios/acts/ScenarioActEventsBridge.h"

namespace game {

// --- a group of acts ---

void ScenarioActsGroupProcess::Add(ScenarioAct& act) {
    _acts.push_back(&act);
    _byId.emplace(act.Id, &act);
    if (act.State != ScenarioActState::done) ++_left;
}

void ScenarioActsGroupProcess::Run() {
    ForEachLeft("Start", _actEvents.Started);
}

void ScenarioActsGroupProcess::Skip() {
    ForEachLeft("Skip", _actEvents.Skipped);
    for (const ScenarioAct* act : _acts)
        OnActDone(act->Id);  // also those whose handler has not reported that
}

void ScenarioActsGroupProcess::ForEachLeft(std::string_view label, OneListener<ScenarioAct&>& event) {
    for (size_t i = 0; i < _acts.size(); ++i) {
        ScenarioAct& act = *_acts[i];
        if (act.State == ScenarioActState::done) continue;
        MVC::Log::Info(Channel::Scenario, "{0} act: {1};", label, act.ToString());
        act.State = ScenarioActState::inProgress;
        event.Invoke(act);
    }
}

void ScenarioActsGroupProcess::OnActDone(const Guid& id) {
    const auto found = _byId.find(id);
    if (found == _byId.end() || found->second->State == ScenarioActState::done) return;
    MVC::Log::Info(Channel::Scenario, "Done act: {0};", found->second->ToString());
    found->second->State = ScenarioActState::done;
    if (--_left == 0) _actEvents.GroupCompleted.Invoke();
}

// --- requests ---

void ScenarioDirector::OnInitialize() {
    Subscribe(_actEvents.Completed, on<&ScenarioDirector::OnActDone>(this));
    Subscribe(TriggersManager().Scenario().Triggered, on<&ScenarioDirector::Run>(this));
    Subscribe(TriggersManager().Predictions().Activate, on<&ScenarioDirector::TrySkipScenario>(this));
    // The player may leave the location during a scene, even a story scene if a window was open when it
    // began. What the scene points at or waits for then stays behind.
    Subscribe(LocationManager().Loader().Leaving(), on<&ScenarioDirector::OnLeaving>(this));
    Subscribe(LocationManager().Loader().PreLoad(), on<&ScenarioDirector::OnPreLoad>(this));
    Subscribe(LocationManager().Loader().Load(), on<&ScenarioDirector::SkipGroup>(this));
    Subscribe(GameStateManager().SPLASH_SCREEN_HIDED(), on<&ScenarioDirector::OnLocationSeen>(this));
    Subscribe(LocationManager().ScenarioProgress().UncompletedRun(),
              on<&ScenarioDirector::RunUncompleted>(this));
}

void ScenarioDirector::Dispose() {
    _scenario.reset();
    _groupProcess.reset();
}

void ScenarioDirector::Run(LocationType location, int scenarioId) {
    if (_scenario && _scenario->Id == scenarioId && _scenario->Location == location) return;
    if (_scenario || !_isLocationSeen) {
        MVC::Log::Info(Channel::Scenario, "{0}. Add scenario {1} {2} to queue",
                       _scenario ? "Scenario is processing" : "Location isn't in sight", NameOf(location),
                       scenarioId);
        LocationManager().ScenarioProgress().AddWaiting(location, scenarioId);
        TrySkipScenario();
    } else if (std::shared_ptr<Scenario> scenario =
                   Scenarios().Loader().TryLoadScenario(location, scenarioId)) {
        Play(std::move(scenario));
    }
}

bool ScenarioDirector::IsInItsLocation() const {
    return _scenario && _isLocationSeen && _scenario->Location == LocationManager().Loader().LoadedLocation();
}

bool ScenarioDirector::IsStorySceneNext() const {
    if (_scenario && _nextAct < _scenario->Acts.size()) return false;
    auto next = LocationManager().ScenarioProgress().NextWaiting();
    if (!next && _scenario) next = TriggersManager().Scenario().After(*_scenario);
    const auto scene = next ? Scenarios().Loader().TryLoadScenario(next->first, next->second) : nullptr;
    return scene && scene->Type == ScenarioType::Default;
}

// A tutorial of the old location ends, and no scene starts before the player sees the new one.
void ScenarioDirector::OnPreLoad() {
    _isLocationSeen = false;
    TrySkipScenario();
}

void ScenarioDirector::RunUncompleted(LocationType location, int scenarioId) {
    if (_isLocationSeen) return Run(location, scenarioId);
    _uncompleted = {location, scenarioId};
}

void ScenarioDirector::OnLocationSeen() {
    _isLocationSeen = true;
    if (const auto scenario = std::exchange(_uncompleted, std::nullopt))
        Run(scenario->first, scenario->second);
    RunNext();
}

// Scenarios that can't be played are passed over.
void ScenarioDirector::RunNext() {
    while (!_scenario && _isLocationSeen) {
        const auto next = LocationManager().ScenarioProgress().TakeNextWaiting();
        if (!next) return;
        Run(next->first, next->second);
    }
}

void ScenarioDirector::Play(std::shared_ptr<Scenario> scenario) {
    MVC::Log::Info(Channel::Scenario, "Start {0}", scenario->FileName());
    _scenario = std::move(scenario);
    _nextAct = 0;
    _isSkipping = false;
    _isStarting = _scenario->Type == ScenarioType::Default;
    if (!_isStarting) return Continue();
    LocationManager().Input().SetState(LocationInputHandlerState::Block);
    guarded("start of a scenario", [this] { _ran.InvokeAll(*_scenario); });
    Engine::Frame().AtEnd("ScenarioDirector", whileAlive(this, [this] { Begin(); }));
}

// What led to the scene (a purchase, the end of a quest) is complete only at the end of the frame. All of it
// has to be on the disk before the scene changes more.
void ScenarioDirector::Begin() {
    StorageManager().TrySave();
    StorageManager().Flush();
    NetManager().Profile().SendChanged();  // nothing later is uploaded before the scene ends
    _isStarting = false;
    Continue();
}

void ScenarioDirector::TrySkipScenario() {
    if (!Processing()) CutShort();
}

void ScenarioDirector::CutShort() {
    if (!_scenario) return;
    _isSkipping = true;
    SkipGroup();
}

void ScenarioDirector::SkipGroup() {
    if (const auto group = _groupProcess) group->Skip();
    Continue();
}

// --- one group after another ---

void ScenarioDirector::OnActDone(const Guid& id) {
    const auto group = _groupProcess;
    if (!group || group->IsGroupComplete()) return;
    group->OnActDone(id);
    if (group->IsGroupComplete()) Continue();
}

// Acts may be done at once, thousands in a row. So each group is started from here, not from within the end
// of the one before it.
void ScenarioDirector::Continue() {
    if (_isStarting || std::exchange(_isContinuing, true)) return;
    while (_scenario && !_isStarting && (!_groupProcess || _groupProcess->IsGroupComplete())) {
        if (_nextAct < _scenario->Acts.size()) {
            StartNextGroup();
        } else {
            End();
        }
    }
    _isContinuing = false;
}

void ScenarioDirector::StartNextGroup() {
    const auto group = std::make_shared<ScenarioActsGroupProcess>(_scenario, _actEvents);
    _groupProcess = group;
    bool isLast = false;
    while (!isLast && _nextAct < _scenario->Acts.size()) {
        ScenarioAct& act = _scenario->Acts[_nextAct++];
        group->Add(act);
        isLast = act.WaitForPrevious;
    }
    _isSkipping ? group->Skip() : group->Run();
}

void ScenarioDirector::End() {
    MVC::Log::Info(Channel::Scenario, "Complete {0}", _scenario->FileName());
    _groupProcess.reset();
    LocationManager().Input().SetState(LocationInputHandlerState::Normal);
    guarded("end of a scenario", [&] { _complete.InvokeAll(*_scenario); });
    _scenario.reset();
    RunNext();
    if (!_scenario) guarded("end of all scenarios", [&] { _completeAll.InvokeAll(); });
}

}  // namespace game
