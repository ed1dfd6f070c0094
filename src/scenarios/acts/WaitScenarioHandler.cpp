#include "engine/Engine.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweens.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/guidance/ScreenBlocker.h"
#include "scenarios/records/StageActs.h"
#include "ui/UILayers.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

// Meanwhile the map takes no touches.
class WaitTimeAction : public ScenarioActActionOf<WaitTimeData> {
    void OnRun() override {
        // In a story scene the HUD takes none either: it may still be on its way out.
        const UILayer layer = Scenarios().Director().Processing() ? UILayer::POPUP : UILayer::LOCATION;
        SceneObject& blocker = ScreenBlocker::Cover(*this, layer, "WaitTimeScreenBlocker").Object();
        blocker.SetAsFirstSibling();
        _view = &blocker;
        Engine::Tweens().Delay(this, Data->Duration, [this] { Complete(); }).Unscaled();
    }
    void OnComplete() override {
        if (_view) _view->Destroy();
    }

    Ref<SceneObject> _view;
};

class WaitWindowAction : public ScenarioActActionOf<WaitWindowData> {
    void OnRun() override {
        game::WindowsManager& windows = WindowsManager();
        switch (Data->Type) {
            case WaitWindowActionType::Open:
            case WaitWindowActionType::OpenAny:
                return _subscriptions.Add(windows.OPEN(), on<&WaitWindowAction::OnWindow>(this));
            case WaitWindowActionType::Close:
                return _subscriptions.Add(windows.CLOSE(), on<&WaitWindowAction::OnWindow>(this));
            case WaitWindowActionType::CloseAll:
                return _subscriptions.Add(windows.CLOSE_ALL(), on<&WaitWindowAction::OnAllClosed>(this));
        }
        throw std::out_of_range("there is no such wait for a window");
    }
    void OnWindow(WindowType window) {
        if (window == Data->Name || Data->Type == WaitWindowActionType::OpenAny) Complete();
    }
    void OnAllClosed() { Complete(); }
    void OnComplete() override { _subscriptions.Clear(); }

    Subscriptions _subscriptions;
};

class WaitResourceAction : public ScenarioActActionOf<WaitResourceData> {
    void OnRun() override {
        if (Data->Type != WaitResourceActionType::Collect)
            throw std::out_of_range("there is no such wait for a resource");
        _subscriptions.Add(LocationManager().DataHandler().OnResourceCollectedCallback,
                           on<&WaitResourceAction::OnCollected>(this));
    }
    void OnCollected(MapObjectBase&, GameValue value, int) {
        if (value == Data->Value) Complete();
    }
    void OnComplete() override { _subscriptions.Clear(); }

    Subscriptions _subscriptions;
};

class WaitScenarioHandler : public ScenarioHandlerOf<WaitDataPackage> {
    void OnRunAct(WaitDataPackage& data, const ScenarioAct& act) override {
        RunActionFor<WaitTimeAction, WaitWindowAction, WaitResourceAction>(data.Action, act, true);
    }
};

const ScenarioHandlers<WaitScenarioHandler> handlers;

}  // namespace
}  // namespace game
