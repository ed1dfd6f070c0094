#pragma once

#include <memory>
#include <optional>
#include <unordered_map>
#include <utility>

#include "core/managers/BaseHandler.h"
#include "scenarios/records/Scenario.h"

namespace game {

struct ScenarioActEventsBridge;

// Acts that are played together.
class ScenarioActsGroupProcess {
public:
    ScenarioActsGroupProcess(std::shared_ptr<Scenario> scenario, ScenarioActEventsBridge& actEvents)
        : _scenario(std::move(scenario)), _actEvents(actEvents) {}

    void Add(ScenarioAct& act);
    void Run();
    void Skip();  // the acts that are not done yet
    void OnActDone(const Guid& id);
    bool IsGroupComplete() const { return _left == 0; }

private:
    void ForEachLeft(std::string_view label, OneListener<ScenarioAct&>& event);

    std::shared_ptr<Scenario> _scenario;  // owns the acts
    ScenarioActEventsBridge& _actEvents;
    std::vector<ScenarioAct*> _acts;
    std::unordered_map<Guid, ScenarioAct*> _byId;
    size_t _left = 0;  // acts that are not done yet
};

// Plays one scenario at a time, when the player can see it. Others wait for their turn, also while the game
// is closed. The acts are played one group after another: an act with WaitForPrevious is the last of its
// group.
class ScenarioDirector : public BaseHandler {
public:
    explicit ScenarioDirector(ScenarioActEventsBridge& actEvents) : _actEvents(actEvents) {}

    // Nothing happens when it is being played already. A soft tutorial makes room for another scenario.
    void Run(LocationType location, int scenarioId);
    // Plays a scenario that was loaded, or made, already.
    void Play(std::shared_ptr<Scenario> scenario);
    // Hurries a soft tutorial to its end.
    void TrySkipScenario();
    // Ends the scene early, since the player can't do what it asks for.
    void CutShort();

    // A story scene is being played: the player waits, and after its first frame so does all saving.
    bool Processing() const { return _scenario && _scenario->Type == ScenarioType::Default; }
    bool IsSavingBlocked() const { return Processing() && !_isStarting; }
    bool IsAnyActiveScenarioExist() const { return _scenario != nullptr; }
    // Whether the player is in the scene's location. A scene after a quest begins wherever that has ended.
    bool IsInItsLocation() const;
    // Whether a story scene follows at once after the acts that are being played.
    bool IsStorySceneNext() const;

    // A story scene is about to begin.
    Listeners<const Scenario&>& Ran() { return _ran; }
    // A scenario has played its last act. It is still the current one.
    Listeners<const Scenario&>& Complete() { return _complete; }
    // A scenario has ended, and no other one begins at once.
    Listeners<>& CompleteAll() { return _completeAll; }

    void OnInitialize() override;
    void Dispose() override;

private:
    void RunUncompleted(LocationType location, int scenarioId);
    void OnLeaving() { _isLocationSeen = false; }
    void OnPreLoad();
    void OnLocationSeen();
    void RunNext();
    void Begin();
    void Continue();
    void StartNextGroup();
    void SkipGroup();
    void End();
    void OnActDone(const Guid& id);

    ScenarioActEventsBridge& _actEvents;
    std::shared_ptr<Scenario> _scenario;
    size_t _nextAct = 0;
    std::shared_ptr<ScenarioActsGroupProcess> _groupProcess;
    std::optional<std::pair<LocationType, int>> _uncompleted;  // interrupted, so it is played next
    bool _isLocationSeen = false;                              // else something else is on the screen
    bool _isStarting = false;                                  // until the end of the frame
    bool _isSkipping = false;
    bool _isContinuing = false;
    OneListener<const Scenario&> _ran;
    OneListener<const Scenario&> _complete;
    OneListener<> _completeAll;
};

}  // namespace game
