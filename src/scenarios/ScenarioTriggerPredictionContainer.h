#pragma once

#include <vector>

#include "core/events/OneListener.h"
#include "core/managers/BaseHandler.h"
#include "engine/base/Guid.h"
#include "scenarios/acts/BlackBars.h"

namespace game {

class MapObjectBase;
struct IScenarioTrigger;
struct Scenario;
struct ScenarioTriggers;

// Tells when the work that the characters were sent to will start a story scene, before it starts, and when
// it no longer will. In between the stage is set: black bars come in, and the screen takes no touches.
class ScenarioTriggerPredictionContainer : public ManagersListener {
public:
    void Initialize(ManagersContexts& context);
    void SetData(const ScenarioTriggers& triggers);
    void Dispose();

    bool IsActive() const { return _isActive; }
    void SetActive(bool isActive);

    OneListener<> Activate;
    OneListener<> Deactivate;

private:
    void OnMapObjectsChanged(const std::vector<Ref<MapObjectBase>>& objects);
    // The scene that starts when `object` is gone, together with the others; null for none.
    const IScenarioTrigger* FindTrigger(const Guid& object, const std::vector<Guid>& all) const;
    bool IsStoryScene(const IScenarioTrigger& trigger) const;
    void OnScenarioRan(const Scenario&);
    void OnHidden();

    const ScenarioTriggers* _triggers = nullptr;
    BlackBarsHolder _blackBars;
    Tween _handOver;  // to the scene, whose own bars come in
    bool _isActive = false;
};

}  // namespace game
