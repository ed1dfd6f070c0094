#pragma once

#include <functional>

#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/guidance/LinkedControl.h"
#include "scenarios/records/GuidanceActs.h"

namespace game {

// In the template "QV_UI_Arrow".
class ArrowView : public Component {
public:
    void Show(Vec2 position, const ArrowDataPackage& data);
    void Hide() { Object().SetActive(false); }

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _arrow;
};

// Points at something while the acts go on that are played with it. It stays where its target was.
class ShowArrowAction : public ScenarioActActionOf<ArrowDataPackage> {
public:
    void OnGroupComplete() override;

protected:
    void OnRun() override;

private:
    LinkedControl _control;
    Ref<ArrowView> _view;
};

class ArrowScenarioHandler : public ScenarioHandlerOf<ArrowDataPackage> {
protected:
    void OnRunAct(ArrowDataPackage&, const ScenarioAct& act) override;
};

}  // namespace game
