#pragma once

#include "engine/scene/SceneObject.h"
#include "location/walking/WalkingFigure.h"

namespace game {

// The neighbour who comes with the task of the day. Can be tapped while waiting.
class DailyTaskVisitor : public WalkingFigure {
public:
    void Wait();
    void SetOut();
    const SceneObject& TooltipPivot() const { return *_tooltipPivot; }

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _tooltipPivot;
    Ref<SceneObject> _collider;
};

}  // namespace game
