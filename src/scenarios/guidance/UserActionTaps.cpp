#include "scenarios/guidance/UserActionTaps.h"

#include <optional>

#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Control.h"
#include "engine/ui/Toggle.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/view/LocationView.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "ui/UILayers.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/SafeArea.h"

namespace game {
namespace {

void ShowOnMapObject(ShowMaskAction& mask, const ManagersGetters& game, const UserActionMaskDataPackage& data,
                     const MapObjectBase& object, bool blockScreen) {
    mask.InitializeBinder(game.Managers());
    mask.TryShow(
        data, object.Object(),
        [&game, target = Ref<const MapObjectBase>(&object)] {
            return target ? std::optional(GuidancePoints(game, UILayer::POPUP).Body(*target)) : std::nullopt;
        },
        blockScreen);
}

}  // namespace

// --- a tap ---

void UserActionClick::OnRun() {
    _mask.InitializeBinder(Managers());
    if (const auto* control = dynamic_cast<const UITargetData*>(Data->Target.get())) {
        _control.InitializeBinder(Managers());
        _control.Watch(control->Key, [this](Component* found) { OnControlChanged(found); });
    } else if (const auto* cell = dynamic_cast<const MapTargetData*>(Data->Target.get())) {
        RunOnCell(cell->Position);
    } else if (const MapObjectBase* object = FindTarget(*this, Data->Target.get())) {
        RunOnMapObject(*object);
    } else {
        Complete();
    }
}

void UserActionClick::RunOnMapObject(const MapObjectBase& object) {
    _mapObject = &object;
    _isOnMap = true;
    OpenMap(*this);
    _subscriptions.Add(LocationManager().Input().PointerMapObjectClick,
                       on<&UserActionClick::OnMapObjectClick>(this));
    ShowOnMapObject(_mask, *this, Data->Mask, object, true);
}

void UserActionClick::OnMapObjectClick(MapObjectBase& object) {
    // What grows on a field belongs to it.
    if (_mapObject && object.Object().IsChildOf(_mapObject->Object())) Complete();
}

void UserActionClick::RunOnCell(Vec2Int cell) {
    const LocationView* view = LocationManager().DataHandler().View();
    if (!view) return Complete();
    _cell = cell;
    _isOnMap = true;
    OpenMap(*this);
    _subscriptions.Add(LocationManager().Input().OnPointerClickUpOnGrid,
                       on<&UserActionClick::OnGridClick>(this));
    _mask.OnClickExtraCondition = [cell](const PointerEvent& event) {
        return LocationInputHandler::ScreenToCell(event.Position) == cell;
    };
    const Vec2 middle =
        (LocationInputHandler::CellToWorld(cell) + LocationInputHandler::CellToWorld(cell + Vec2Int{1, 1})) /
        2;
    _mask.TryShow(
        Data->Mask, view->Ground(),
        [this, middle] { return GuidancePoints(*this, UILayer::POPUP).World(middle); }, true);
}

void UserActionClick::OnGridClick(Vec2Int cell) {
    if (cell == _cell) Complete();
}

void UserActionClick::OnControlChanged(Component* control) {
    _subscriptions.Clear();
    _mask.Hide();
    if (!control) return;
    if (auto* button = dynamic_cast<Button*>(control)) {
        _subscriptions.Add(button->CLICK, on<&UserActionClick::Complete>(this));
    } else if (auto* toggle = dynamic_cast<Toggle*>(control)) {
        _subscriptions.Add(toggle->VALUE_CHANGED, on<&UserActionClick::OnToggled>(this));
    } else {
        return Complete();
    }
    _mask.TryShow(
        Data->Mask, control->Object(),
        [this, target = Ref<Component>(control)] {
            return target ? std::optional(GuidancePoints(*this, UILayer::POPUP).Control(*target))
                          : std::nullopt;
        },
        true);
}

void UserActionClick::OnComplete() {
    _control.Stop();
    _subscriptions.Clear();
    _mask.Hide();
    if (_isOnMap) CloseMap(*this);
}

// --- collecting ---

void UserActionCollectProduct::OnRun() {
    _mapObject = FindTarget(*this, Data->Target.get());
    if (!_mapObject) return Complete();
    _subscriptions.Add(LocationManager().DataHandler().OnProductCollected,
                       on<&UserActionCollectProduct::OnProductCollected>(this));
    _subscriptions.Add(GlobalTimersManagers().TimerManager().TICK(),
                       on<&UserActionCollectProduct::Look>(this));
}

// Nobody is asked to take what is still being made, or has been taken in another way.
void UserActionCollectProduct::Look() {
    const bool isReady = _mapObject && !_mapObject->GetReadyProducts().empty();
    if (isReady && !_isShown) {
        _isShown = true;
        OpenMap(*this);
        ShowOnMapObject(_mask, *this, Data->Mask, *_mapObject, true);
    } else if (!isReady && (_isShown || !_mapObject || !_mapObject->IsInUse())) {
        Complete();
    }
}

void UserActionCollectProduct::OnProductCollected(MapObjectBase& object) {
    if (_mapObject == Ref<const MapObjectBase>(&object)) Complete();
}

void UserActionCollectProduct::OnComplete() {
    _subscriptions.Clear();
    _mask.Hide();
    CloseMap(*this);
}

// --- a tap anywhere ---

void UserActionScreenClick::OnRun() {
    _panel = &ScreenBlocker::Cover(*this, UILayer::TOOLTIP, "ScreenClickBlock");
    _panel->Object().Add<SafeAreaIgnore>();
    _panel->OnTap = [this] { Complete(); };
}

void UserActionScreenClick::OnComplete() {
    if (_panel) _panel->Object().Destroy();
}

// --- holding ---

void UserActionLongTap::OnRun() {
    _mapObject = FindTarget(*this, &Data->Target);
    if (!_mapObject) return Complete();
    _subscriptions.Add(LocationManager().Input().OnStateChanged,
                       on<&UserActionLongTap::OnStateChanged>(this));
    _subscriptions.Add(WindowsManager().OPEN(), on<&UserActionLongTap::OnWindowOpened>(this));
    OpenMap(*this);
    _blocker = &ScreenBlocker::Cover(*this, UILayer::LOCATION, "LongTapScreenBlocker");
    _blocker->Object().SetAsFirstSibling();
    _blocker->Exception = &_mapObject->Object();
    _blocker->OnPressed = [this](bool isPressed) {
        if (_hand && isPressed) _hand->Hide();
        if (!isPressed) ShowHand();
    };
    ShowHand();
    ShowOnMapObject(_mask, *this, Data->Mask, *_mapObject, false);
}

void UserActionLongTap::ShowHand() {
    if (!_hand)
        _hand = ResourcesManager().Prefab().TryGetInstance<TapHandView>(PrefabName::QV_UI_TapHand,
                                                                        UILayer::POPUP);
    if (_hand)
        _hand->Show([this] {
            return _mapObject ? GuidancePoints(*this, UILayer::POPUP).Ground(*_mapObject) : Vec2();
        });
}

void UserActionLongTap::OnStateChanged(LocationInputHandlerState state) {
    if (state == LocationInputHandlerState::EditBuilding) Complete();
}

// A short tap opens what the building usually opens, which is not what is asked for.
void UserActionLongTap::OnWindowOpened(WindowType type) const {
    if (type != WindowType::UI_Window_ArrowHoldMapObject && type != WindowType::UI_Window_EditorMap)
        WindowsManager().Close();
}

void UserActionLongTap::OnComplete() {
    _subscriptions.Clear();
    if (_hand) _hand->Object().Destroy();
    if (_blocker) _blocker->Object().Destroy();
    _mask.Hide();
}

}  // namespace game
