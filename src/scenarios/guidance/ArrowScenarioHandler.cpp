#include "scenarios/guidance/ArrowScenarioHandler.h"

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "ui/UILayers.h"

namespace game {

static const Components<ArrowView> components;
static const ScenarioHandlers<ArrowScenarioHandler> handlers;

void ArrowView::Bind(Binder& bind) {
    bind("_arrow", _arrow);
}

void ArrowView::Show(Vec2 position, const ArrowDataPackage& data) {
    Object().SetActive(true);
    Object().SetLocalPosition(position);
    _arrow->SetLocalPosition(data.Offset);
    _arrow->SetLocalAngle(data.Rotation);
    _arrow->SetLocalScale(data.Scale);
}

void ShowArrowAction::OnRun() {
    _view = ResourcesManager().Prefab().TryGetInstance<ArrowView>(PrefabName::QV_UI_Arrow, UILayer::TOOLTIP);
    if (!_view) return;
    _view->Hide();
    const GuidancePoints points(*this, UILayer::TOOLTIP);
    if (const auto* control = dynamic_cast<const UITargetData*>(Data->Target.get())) {
        _control.InitializeBinder(Managers());
        _control.Watch(control->Key, [this](const Component* found) {
            if (!_view) return;
            found ? _view->Show(GuidancePoints(*this, UILayer::TOOLTIP).Control(*found), *Data)
                  : _view->Hide();
        });
    } else if (const auto* cell = dynamic_cast<const MapTargetData*>(Data->Target.get())) {
        _view->Show(points.World(LocationInputHandler::CellToWorld(cell->Position)), *Data);
    } else if (const MapObjectBase* object = FindTarget(*this, Data->Target.get())) {
        _view->Show(points.Side(*object), *Data);
    }
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialArrowShowed();
}

void ShowArrowAction::OnGroupComplete() {
    _control.Stop();
    if (_view) _view->Object().Destroy();
}

void ArrowScenarioHandler::OnRunAct(ArrowDataPackage&, const ScenarioAct& act) {
    RunActionFor<ShowArrowAction>(act.Data, act, false);
}

}  // namespace game
