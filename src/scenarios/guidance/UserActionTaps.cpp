/*
 * Carries out the requests to tap, collect, tap anywhere or hold. The guided ones share a cycle:
 * Begin finds the target and subscribes to events, Look judges from the present state whether the
 * lesson can be shown, and Show puts up the mask or hand. A tap or an event of the game then leads
 * to Complete. The tap anywhere has no target to look for and only covers the screen with a panel.
 */
#include "scenarios/guidance/UserActionTaps.h"

#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "ui/UILayers.h"
#include "ui/WindowsManager.h"

namespace game {

// --- a tap ---

void UserActionClick::Begin() {
    _target.InitializeBinder(Managers());
    _target.Aim(Data);
}

GuidedAction::Chance UserActionClick::Look() {
    // A target that doesn't exist counts as done, since the scene would otherwise wait for a tap
    // that can't come.
    if (!_target.Exists()) return Chance::Done;
    return _target.IsInReach() ? Chance::Now : Chance::Away;
}

void UserActionClick::Show() {
    _target.Show([this] {
        // Recorded before Complete, so that whatever Complete sets off already finds this tap on
        // the trail.
        if (Trail) Trail->push_back(Data);
        Complete();
    });
}

// --- collecting ---

void UserActionCollectProduct::Begin() {
    _mask.InitializeBinder(Managers());
    _mapObject = FindTarget(*this, Data->Target.get());
    _subscriptions.Add(LocationManager().DataHandler().OnProductCollected,
                       on<&UserActionCollectProduct::OnProductCollected>(this));
}

// Nobody is asked to take what is still being made, or has been taken in another way.
GuidedAction::Chance UserActionCollectProduct::Look() {
    constexpr float Longest = 60;
    if (!_mapObject) return Chance::Done;
    if (!_mapObject->GetReadyProducts().empty())
        return WindowsManager().State() == StateWindowManager::Free ? Chance::Now : Chance::Away;
    // Only time without production counts, and _waited is never set back. With 50 seconds idle,
    // ten minutes of production and 10 more seconds idle, it reaches 60 and the act is given up.
    if (!IsProducing(*_mapObject)) _waited += TimeSeen();
    return _mapObject->IsInUse() && _waited < Longest ? Chance::Later : Chance::Done;
}

void UserActionCollectProduct::Show() {
    BringIntoView(*this, _mapObject->Object().WorldPosition().XY());
    _mask.ShowOn(Data->Mask, *_mapObject, true);
}

void UserActionCollectProduct::OnProductCollected(MapObjectBase& object) {
    // The event comes for other objects, too, and those must not end the act.
    if (_mapObject != Ref<const MapObjectBase>(&object)) return;
    // FadeOut lets go of the view, so a later Hide finds none and can't cut the fading short.
    _mask.FadeOut();
    Complete();
}

void UserActionCollectProduct::OnComplete() {
    _subscriptions.Clear();
    GuidedAction::OnComplete();
}

// --- a tap anywhere ---

void UserActionScreenClick::OnRun() {
    _panel = &ScreenBlocker::Cover(*this, UILayer::TOOLTIP, "ScreenClickBlock");
    _panel->OnTap = [this] { Complete(); };
}

void UserActionScreenClick::OnComplete() {
    if (_panel) _panel->Object().Destroy();
}

// --- holding ---

void UserActionLongTap::Begin() {
    _mask.InitializeBinder(Managers());
    _mapObject = FindTarget(*this, &Data->Target);
    _subscriptions.Add(LocationManager().Input().OnStateChanged,
                       on<&UserActionLongTap::OnStateChanged>(this));
    _subscriptions.Add(WindowsManager().OPEN(), on<&UserActionLongTap::OnOpened>(this));
}

GuidedAction::Chance UserActionLongTap::Look() {
    if (!_mapObject) return Chance::Done;
    if (!_mapObject->IsMovable()) return Chance::Never;
    // The window UI_Window_ArrowHoldMapObject counts like no window here, and OnOpened leaves it
    // open as well. The two must agree, or the lesson would close what it allows.
    const WindowType window = WindowsManager().CurrentType();
    return window == WindowType::None || window == WindowType::UI_Window_ArrowHoldMapObject ? Chance::Now
                                                                                            : Chance::Away;
}

void UserActionLongTap::Show() {
    BringIntoView(*this, _mapObject->Object().WorldPosition().XY());
    LeaveOnly(_mapObject->Object());
    // The hand gives way while the finger is down and returns on release, so a hold that was too
    // short is followed by a new hint.
    Blocker()->OnPressed = [this](bool isPressed) {
        if (_hand && isPressed) _hand->Hide();
        if (!isPressed) ShowHand();
    };
    ShowHand();
    // This mask catches no touches. A blocking one passes on only finished taps, so a hold would
    // never reach the building.
    _mask.ShowOn(Data->Mask, *_mapObject, false);
}

void UserActionLongTap::ShowHand() {
    if (!_hand)
        _hand = ResourcesManager().Prefab().TryGetInstance<TapHandView>(PrefabName::QV_UI_TapHand,
                                                                        UILayer::POPUP);
    if (_hand)
        _hand->Show([this] {
            // The hand asks for its point again later, when the object may be gone.
            return _mapObject ? GuidancePoints(*this, UILayer::POPUP).Ground(*_mapObject) : Vec2();
        });
}

void UserActionLongTap::Hide() {
    if (_hand) _hand->Object().Destroy();
    _mask.Hide();
}

void UserActionLongTap::OnStateChanged(LocationInputHandlerState state) {
    if (state != LocationInputHandlerState::EditBuilding) return;
    _mask.FadeOut();
    Complete();
}

// A short tap opens what the building usually opens, which is not what is asked for.
void UserActionLongTap::OnOpened(WindowType type) const {
    if (type != WindowType::UI_Window_ArrowHoldMapObject && type != WindowType::UI_Window_EditorMap)
        WindowsManager().Close();
}

void UserActionLongTap::OnComplete() {
    _subscriptions.Clear();
    GuidedAction::OnComplete();
}

}  // namespace game
