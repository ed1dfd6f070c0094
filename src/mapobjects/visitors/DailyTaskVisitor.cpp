/*
 * Switches a walking figure between waiting, when its collider is on and it idles facing down, and
 * being on its way, when the collider is off.
 */
#include "mapobjects/visitors/DailyTaskVisitor.h"

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<DailyTaskVisitor> components;

void DailyTaskVisitor::Bind(Binder& bind) {
    WalkingFigure::Bind(bind);
    bind("_tooltipPivot", _tooltipPivot)("_collider", _collider);
}

void DailyTaskVisitor::Wait() {
    _collider->SetActive(true);
    ChangeDirection(MovementDirection::Down);
    PlayIdle();
}

void DailyTaskVisitor::SetOut() {
    _collider->SetActive(false);
}

}  // namespace game
