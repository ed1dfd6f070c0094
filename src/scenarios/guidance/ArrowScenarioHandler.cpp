/*
 * Keeps the arrow of a lesson on its target while the target moves, appears or vanishes. OnRun
 * makes the arrow hidden and subscribes to the tick; from then on Look works out the place anew
 * each time and shows or hides the arrow. OnGroupComplete ends all of this, long after the act
 * itself may have been completed.
 */
#include "scenarios/guidance/ArrowScenarioHandler.h"

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/ScenarioActHandlersContainer.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "scenarios/guidance/UserActionScenarioHandler.h"
#include "ui/UILayers.h"

namespace game {

static const Components<ArrowView> components;
static const ScenarioHandlers<ArrowScenarioHandler> handlers;

void ArrowView::Bind(Binder& bind) {
    bind("_arrow", _arrow);
}

// BubblePlace reads this to keep bubbles off the arrow. The square's middle is shifted by 110 from
// the arrow's origin.
std::vector<Rect> ArrowView::Places() const {
    constexpr Vec2 Middle{0, 110};
    constexpr float Size = 200;
    return {Around(*_arrow, Middle, Size)};
}

void ArrowView::Show(Vec2 position, const ArrowDataPackage& data) {
    Object().SetActive(true);
    // The view stands on the target, and the arrow inside it takes the offset, angle and scale of
    // the act. The offset is thus relative to the target and moves along with it.
    Object().SetLocalPosition(position);
    _arrow->SetLocalPosition(data.Offset);
    _arrow->SetLocalAngle(data.Rotation);
    _arrow->SetLocalScale(data.Scale);
}

void ShowArrowAction::OnRun() {
    _view = ResourcesManager().Prefab().TryGetInstance<ArrowView>(PrefabName::QV_UI_Arrow, UILayer::TOOLTIP);
    // Without a view nothing is watched and no analytics are sent.
    if (!_view) return;
    // Hidden until Look has found a place, or it would be seen for a moment where the template
    // puts it.
    _view->Hide();
    if (const auto* control = dynamic_cast<const UITargetData*>(Data->Target.get())) {
        _control.InitializeBinder(Managers());
        // The callback has nothing to do, since Place asks for the control at each tick.
        _control.Watch(control->Key, [](Component*) {});
    }
    _watching.Add(GlobalTimersManagers().TimerManager().TICK(), on<&ShowArrowAction::Look>(this));
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialArrowShowed();
}

std::optional<Vec2> ShowArrowAction::Place() const {
    const GuidancePoints points(*this, UILayer::TOOLTIP);
    // A linked control comes first, then a cell of the map, then an object on it. If none is
    // found, the empty result makes Look hide the arrow.
    if (const Component* control = _control.Get()) return points.Control(*control);
    if (const auto* cell = dynamic_cast<const MapTargetData*>(Data->Target.get()))
        return points.World(LocationInputHandler::CellToWorld(cell->Position));
    if (const MapObjectBase* object = FindTarget(*this, Data->Target.get())) return points.Side(*object);
    return std::nullopt;
}

void ShowArrowAction::Look() {
    if (!_view) return;
    const bool isOverWindows = dynamic_cast<const UITargetData*>(Data->Target.get());
    const auto place = Place();
    const bool isInSight =
        place && Scenarios().Acts().Get<UserActionScenarioHandler>().IsLessonInSight(isOverWindows);
    isInSight ? _view->Show(*place, *Data) : _view->Hide();
}

void ShowArrowAction::OnGroupComplete() {
    // The ticks stop before the view is destroyed, so that Look doesn't run for an arrow that is
    // gone.
    _watching.Clear();
    _control.Stop();
    if (_view) _view->Object().Destroy();
}

void ArrowScenarioHandler::OnRunAct(ArrowDataPackage&, const ScenarioAct& act) {
    // The action doesn't complete itself, hence the false; the arrow stays until the group is
    // done.
    RunActionFor<ShowArrowAction>(act.Data, act, false);
}

}  // namespace game
