#pragma once

#include <functional>
#include <string>

#include "core/managers/ManagersBinder.h"
#include "engine/ui/Graphic.h"

namespace game {

enum class UILayer;

// Covers a canvas, unseen, and keeps all touches from what lies behind. A press on its exception goes there,
// and the whole gesture that begins with it. A drag that begins just beside it, or at the hand that shows how
// to drag it, goes there, too.
class ScreenBlocker : public TouchArea {
public:
    static ScreenBlocker& Cover(const ManagersGetters& game, UILayer layer, std::string name);

    Ref<SceneObject> Exception;
    std::function<void(bool isPressed)> OnPressed;  // the exception is pressed, or let go
    std::function<void()> OnTap;                    // a tap anywhere; if empty, the lesson reminds of itself

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent&) override;

private:
    void PassOn(PointerEvent& event);
    Routine AwaitDrag(Ref<PointerEvent> pointer);
    Routine FollowPress(Ref<PointerEvent> pointer);
};

}  // namespace game
