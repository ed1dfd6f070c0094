/*
 * Stands in for a player who follows what the screen shows. Each call of Act looks at the open
 * window and the popup layer, picks one thing to do and does it with the Finger, so tests call it
 * in a loop until the scene is over. It keeps no memory of earlier calls, and what it sees is
 * looked up anew each time. IsLeftAlone and CloseWindow serve the loops that also have to get rid
 * of windows no scene has opened.
 */
#pragma once

#include <algorithm>
#include <vector>

#include "location/Finger.h"
#include "scenarios/guidance/GuidanceHands.h"
#include "scenarios/guidance/UserActionMask.h"
#include "ui/UILayersManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/dialogue/WindowDialogue.h"

namespace game {

// Plays along with a scene: does what somebody does who only looks at the screen.
class Onlooker {
public:
    Onlooker(PlayedGame& game, Finger& finger) : _game(game), _finger(finger) {}

    bool Skips = false;  // whether it skips what is said

    bool IsTalking() const {
        return Managers().WindowsManager->CurrentType() == WindowType::UI_Window_Dialogue;
    }

    // The order of the questions matters: a dialogue or a thing to be placed comes before any
    // hint, and a hand before a mask, since a drag is wanted there and a tap wouldn't do.
    void Act() {
        if (IsTalking()) {
            auto& view = static_cast<WindowDialogueView&>(
                Managers().WindowsManager->Provider().TryGet(WindowType::UI_Window_Dialogue)->View());
            // The cast gives both sides of the choice the same type.
            _finger.Tap(Finger::On(Skips ? static_cast<Component&>(*view.SkipButton) : *view.NextArea));
        } else if (Managers().WindowsManager->CurrentType() == WindowType::UI_Window_BuildingPlacement) {
            PutDown();
        } else if (Shown<DragHandView>()) {
            Drag();
        } else if (const Ref<UserActionMaskView> mask = Shown<UserActionMaskView>()) {
            _finger.Wait(0.1);
            // The mask may have been taken away during the wait, so it is asked for again before
            // the tap.
            if (mask) _finger.Tap(Finger::On(*mask->Object().FindBelow("_draggableMaskImage")));
        } else {
            _finger.Wait(0.5);
        }
    }
    // Nothing on the screen says what to do, and a window is open.
    bool IsLeftAlone() const {
        // The counterpart of Act: false for each case that Act has an answer to. A window that Act
        // learns to handle has to be added here too, or callers will close it.
        const WindowType type = Managers().WindowsManager->CurrentType();
        return type != WindowType::None && type != WindowType::UI_Window_Dialogue &&
               type != WindowType::UI_Window_BuildingPlacement && !Shown<UserActionMaskView>() &&
               !Shown<DragHandView>();
    }
    // Closes what nobody has asked for.
    void CloseWindow() {
        const WindowType type = Managers().WindowsManager->CurrentType();
        if (type == WindowType::None) return;
        const auto& close = Managers().WindowsManager->Provider().TryGet(type)->View().CloseButton;
        if (close && close->IsActive()) _finger.Tap(Finger::On(*close));
        // Only if the same window is still there, because the key would otherwise reach whatever
        // has come after it.
        if (Managers().WindowsManager->CurrentType() == type) Engine::Input().Tap(Key::Escape);
        _finger.Wait(0.6);
    }

private:
    static ManagersContexts& Managers() { return *Context::Managers(); }
    template <class T>
    T* Shown() const {
        return Managers().UILayersManager->GetLayer(UILayer::POPUP).Object().GetInChildren<T>();
    }
    // A control that exists but isn't active counts as missing, so that the callers go on to their
    // next choice.
    const Component* Control(UILinkKey key) const {
        const Component* control = Managers().UILinkStorageManager->Get(key);
        return control && control->IsActive() ? control : nullptr;
    }
    // Tries places around the middle of the screen until the thing can be put down.
    void PutDown() {
        const Vec2 middle = Vec2{640, 360};
        for (int i = 0; i < 12; ++i) {
            const Component* apply = Control(UILinkKey::Window_BuildingPlacement_Apply_Button);
            if (!apply) return _finger.Wait(0.5);
            _finger.Tap(Finger::On(*apply));
            const auto& placed = _game.Data().World().GetAllInChildren<MapObjectBase>();
            const auto found = std::ranges::find(placed, MapObjectMode::New, &MapObjectBase::MapObjectMode);
            if (found == placed.end()) return;
            // Four columns and three rows, 90 apart, around the middle. The first try goes to
            // (505, 270), the sixth to (595, 360), the last to (775, 450). Each is confirmed at
            // the start of the next round, and the last one by the next call of Act.
            const Vec2 way{float(i % 4) * 90 - 135, float(i / 4) * 90 - 90};
            _finger.Drag({Finger::On(**found), middle + way});
        }
    }
    void TakeOut() {
        const Component* thing = Control(UILinkKey::Window_FeedContainer_MovableObject);
        if (!thing) thing = Control(UILinkKey::HUD_Dynamit_MovableObject);
        if (!thing) return _finger.Wait(0.5);
        _finger.Drag({Finger::On(*thing), Finger::On(*thing) + Vec2{0, 100}, {640, 400}});
    }
    // What the hand wants is told by which control is there: a product goes to the craft slot, a
    // tool over the fields, and anything else is left to TakeOut.
    void Drag() {
        using enum UILinkKey;
        std::vector<Vec2> way;
        if (const Component* product = Control(Window_Craft_MovableObject)) {
            way = {Finger::On(*product),
                   Finger::On(*Managers().UILinkStorageManager->Get(Window_Craft_CraftSlot))};
        } else {
            const Component* tool = Control(Window_HarvestReap_MovableObject);
            if (!tool) tool = Control(Window_PlantContainer_MovableObject);
            if (!tool) return TakeOut();
            // Up first, to lift the tool out of its window, then over all fields in one stroke,
            // whether or not they need it.
            way = {Finger::On(*tool), Finger::On(*tool) + Vec2{0, 120}};
            for (const Ref<MapObjectBase>& field : _game.Data().MapFieldPool().All())
                way.push_back(Finger::On(*field));
        }
        _finger.Drag(way);
    }

    PlayedGame& _game;
    Finger& _finger;
};

}  // namespace game
