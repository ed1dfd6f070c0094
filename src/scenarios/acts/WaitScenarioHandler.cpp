#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/scene/Frame.h"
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

// What waits for something that the player does. When that doesn't come, the scene ends.
template <class Record>
class AwaitAction : public ScenarioActActionOf<Record> {
protected:
    virtual void Listen() = 0;
    virtual bool IsOver() const { return false; }  // nothing is left to wait for

    void OnRun() final {
        Listen();
        _subscriptions.Add(this->GlobalTimersManagers().TimerManager().TICK(), on<&AwaitAction::Watch>(this));
    }
    void OnComplete() override { _subscriptions.Clear(); }

    Subscriptions _subscriptions;

private:
    void Watch() {
        constexpr float Longest = 60;
        if (IsOver()) return this->Complete();
        _waited += Engine::Frame().UnscaledDelta();
        if (_waited < Longest) return;
        MVC::Log::Info(Channel::Scenario, "Nothing has come of the wait");
        this->Scenarios().Director().CutShort();
    }

    float _waited = 0;  // seconds
};

class WaitWindowAction : public AwaitAction<WaitWindowData> {
    void Listen() override {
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
    // It was closed before, or never came.
    bool IsOver() const override {
        const bool isForClosing =
            Data->Type == WaitWindowActionType::Close || Data->Type == WaitWindowActionType::CloseAll;
        return isForClosing && WindowsManager().State() == StateWindowManager::Free &&
               !WindowsManager().IsQueueExist();
    }
};

class WaitResourceAction : public AwaitAction<WaitResourceData> {
    void Listen() override {
        if (Data->Type != WaitResourceActionType::Collect)
            throw std::out_of_range("there is no such wait for a resource");
        _subscriptions.Add(LocationManager().DataHandler().OnResourceCollectedCallback,
                           on<&WaitResourceAction::OnCollected>(this));
    }
    void OnCollected(MapObjectBase&, GameValue value, int) {
        if (value == Data->Value) Complete();
    }
};

class WaitScenarioHandler : public ScenarioHandlerOf<WaitDataPackage> {
    void OnRunAct(WaitDataPackage& data, const ScenarioAct& act) override {
        RunActionFor<WaitTimeAction, WaitWindowAction, WaitResourceAction>(data.Action, act, true);
    }
};

const ScenarioHandlers<WaitScenarioHandler> handlers;

}  // namespace
}  // namespace game
