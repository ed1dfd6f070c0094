#pragma once

#include <vector>

#include "location/Finger.h"
#include "scenarios/guidance/GuidanceHands.h"
#include "scenarios/guidance/UserActionMask.h"
#include "ui/UILayersManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/dialogue/WindowDialogue.h"

namespace game {

// Plays along with a scene: does what somebody does who only looks at the screen.
class Onlooker {
public:
    Onlooker(PlayedGame& game, Finger& finger) : _game(game), _finger(finger) {}

    bool Skips = false;  // what is said

    void Act() {
        if (Managers().WindowsManager->CurrentType() == WindowType::UI_Window_Dialogue) {
            auto& view = static_cast<WindowDialogueView&>(
                Managers().WindowsManager->Provider().TryGet(WindowType::UI_Window_Dialogue)->View());
            _finger.Tap(Finger::On(Skips ? static_cast<Component&>(*view.SkipButton) : *view.NextArea));
        } else if (const auto* mask = Shown<UserActionMaskView>()) {
            _finger.Wait(0.1);
            _finger.Tap(Finger::On(*mask->Object().FindBelow("_draggableMaskImage")));
        } else if (Shown<DragHandView>()) {
            Drag();
        } else {
            _finger.Wait(0.5);
        }
    }

private:
    static ManagersContexts& Managers() { return *Context::Managers(); }
    template <class T>
    T* Shown() const {
        return Managers().UILayersManager->GetLayer(UILayer::POPUP).Object().GetInChildren<T>();
    }
    const Component* Control(UILinkKey key) const {
        const Component* control = Managers().UILinkStorageManager->Get(key);
        return control && control->IsActive() ? control : nullptr;
    }
    void Drag() {
        using enum UILinkKey;
        std::vector<Vec2> way;
        if (const Component* product = Control(Window_Craft_MovableObject)) {
            way = {Finger::On(*product),
                   Finger::On(*Managers().UILinkStorageManager->Get(Window_Craft_CraftSlot))};
        } else {
            const Component* tool = Control(Window_HarvestReap_MovableObject);
            if (!tool) tool = Control(Window_PlantContainer_MovableObject);
            if (!tool) return _finger.Wait(0.5);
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
