#pragma once

#include <optional>

#include "engine/scene/SceneObject.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/guidance/LessonView.h"
#include "scenarios/guidance/LinkedControl.h"
#include "scenarios/records/GuidanceActs.h"

namespace game {

// The arrow of a lesson, in the template "QV_UI_Arrow".
class ArrowView : public LessonView {
public:
    void Show(Vec2 position, const ArrowDataPackage& data);
    void Hide() { Object().SetActive(false); }

    std::vector<Rect> Places() const override;

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _arrow;
};

// Points an arrow at something, wherever that moves on the screen, until all acts that are played with it are
// done.
class ShowArrowAction : public ScenarioActActionOf<ArrowDataPackage> {
public:
    void OnGroupComplete() override;

protected:
    void OnRun() override;

private:
    void Look();
    std::optional<Vec2> Place() const;  // none while there is nothing to point at

    Subscriptions _watching;
    LinkedControl _control;
    Ref<ArrowView> _view;
};

class ArrowScenarioHandler : public ScenarioHandlerOf<ArrowDataPackage> {
protected:
    void OnRunAct(ArrowDataPackage&, const ScenarioAct& act) override;
};

}  // namespace game
