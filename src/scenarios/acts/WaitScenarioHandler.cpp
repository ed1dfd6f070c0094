#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/log/Log.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "scenarios/guidance/ScreenBlocker.h"
#include "scenarios/records/StageActs.h"
#include "ui/UILayers.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

// Takes the touches of the map, which can still be dragged where the scene leaves the camera to the player.
// In a story scene the HUD takes none either: it may still be on its way out.
SceneObject& CoverMap(const ManagersGetters& game) {
    const UILayer layer = game.Scenarios().Director().Processing() ? UILayer::POPUP : UILayer::LOCATION;
    SceneObject& cover = ScreenBlocker::Cover(game, layer, "WaitTimeScreenBlocker").Object();
    cover.SetAsFirstSibling();
    cover.Add<MapDragAbove>();
    return cover;
}

class WaitTimeAction : public ScenarioActActionOf<WaitTimeData> {
    void OnRun() override {
        _cover = &CoverMap(*this);
        _ticks.Add(GlobalTimersManagers().TimerManager().TICK(), on<&WaitTimeAction::Watch>(this));
    }
    void Watch() {
        _waited += TimeSeen();
        if (_waited >= Data->Duration) Complete();
    }
    void OnComplete() override {
        _ticks.Clear();
        if (_cover) _cover->Destroy();
    }

    Ref<SceneObject> _cover;
    Subscriptions _ticks;
    float _waited = 0;  // seconds
};

// Waits for something that the player does. If it doesn't happen in time, the scene ends.
template <class Record>
class AwaitAction : public ScenarioActActionOf<Record> {
protected:
    virtual void Listen() = 0;
    virtual bool IsOver() const { return false; }      // nothing is left to wait for
    virtual bool IsExpected() const { return false; }  // it will come, however long that takes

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
        if (IsExpected()) return;
        _waited += this->TimeSeen();
        if (_waited < Longest) return;
        MVC::Log::Info(Channel::Scenario, "Nothing has come of the wait");
        this->Scenarios().Director().CutShort();
    }

    float _waited = 0;  // seconds
};

class WaitWindowAction : public AwaitAction<WaitWindowData> {
    void Listen() override {
        game::WindowsManager& windows = WindowsManager();
        // Some windows close by a tap on the map, which takes none during a story scene.
        if (IsForClosing() && Scenarios().Director().Processing())
            LocationManager().Input().PointerDeselect();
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
    bool IsForClosing() const {
        return Data->Type == WaitWindowActionType::Close || Data->Type == WaitWindowActionType::CloseAll;
    }
    bool IsAnyOpen() const {
        return WindowsManager().State() == StateWindowManager::Busy || WindowsManager().IsQueueExist();
    }
    // The window was closed before, or never opened.
    bool IsOver() const override { return IsForClosing() && !IsAnyOpen(); }
    // Closing a window may take any time, and so may opening one in a tutorial. In a story scene nobody can
    // open one.
    bool IsExpected() const override { return IsForClosing() || !Scenarios().Director().Processing(); }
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
    // In a tutorial the player can get the resource at any time. In a story scene nobody can touch the map.
    bool IsExpected() const override { return !Scenarios().Director().Processing(); }
};

class WaitMapObjectAction : public AwaitAction<WaitMapObjectData> {
    void Listen() override { _cover = &CoverMap(*this); }
    void OnComplete() override {
        AwaitAction::OnComplete();
        if (_cover) _cover->Destroy();
    }
    bool IsOver() const override {
        const MapObjectBase* object = LocationManager().DataHandler().TryGet(Data->Id);
        if (!object || Data->Type == WaitMapObjectActionType::Cleared) return !object;
        return !object->GetReadyProducts().empty() || !object->IsInUse();
    }
    bool IsExpected() const override {
        const MapObjectBase* object = LocationManager().DataHandler().TryGet(Data->Id);
        return object && IsProducing(*object);
    }

    Ref<SceneObject> _cover;
};

class WaitScenarioHandler : public ScenarioHandlerOf<WaitDataPackage> {
    void OnRunAct(WaitDataPackage& data, const ScenarioAct& act) override {
        RunActionFor<WaitTimeAction, WaitWindowAction, WaitResourceAction, WaitMapObjectAction>(data.Action,
                                                                                                act, true);
    }
};

const ScenarioHandlers<WaitScenarioHandler> handlers;

}  // namespace
}  // namespace game
