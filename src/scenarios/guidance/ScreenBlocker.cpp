/*
 * Lays an unseen cover over a layer and decides which presses reach its exception. A press on the
 * exception is handed over at once; one at the drag hand waits until the finger moves, so that a
 * mere tap there stays with the cover. A click on the cover calls OnTap or, without one, reminds
 * the lesson views.
 */
#include "scenarios/guidance/ScreenBlocker.h"

#include <utility>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiRect.h"
#include "scenarios/guidance/GuidanceHands.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "scenarios/guidance/LessonView.h"
#include "ui/UILayersManager.h"
#include "ui/widgets/SafeArea.h"

namespace game {

ScreenBlocker& ScreenBlocker::Cover(const ManagersGetters& game, UILayer layer, std::string name) {
    SceneObject& object = game.UILayersManager().GetLayer(layer).Object().AddChild(std::move(name));
    auto& blocker = object.Add<ScreenBlocker>();
    object.Rectangle()->SetAnchors({0, 0}, {1, 1});
    object.Rectangle()->SetOffsets({}, {});
    object.Add<SafeAreaIgnore>();
    return blocker;
}

void ScreenBlocker::OnPointerDown(PointerEvent& event) {
    if (!Exception) return;
    if (IsUnder(event, *Exception)) return PassOn(event);
    const auto* hand = Object().Parent()->GetInChildren<DragHandView>();
    if (hand && hand->IsAt(event.Position)) StartRoutine(AwaitDrag(&event));
}

void ScreenBlocker::PassOn(PointerEvent& event) {
    Input::HandOver(event, *Exception);
    if (OnPressed) StartRoutine(FollowPress(&event));
}

Routine ScreenBlocker::AwaitDrag(Ref<PointerEvent> pointer) {
    const Input& input = Engine::Input();
    while (pointer && input.IsResting(pointer->Finger))
        co_await NextFrame();
    // Another finger may have it already.
    if (pointer && pointer->IsDown && Exception && input.Touches().size() == 1) PassOn(*pointer);
}

Routine ScreenBlocker::FollowPress(Ref<PointerEvent> pointer) {
    OnPressed(true);
    while (pointer && pointer->IsDown)
        co_await NextFrame();
    OnPressed(false);
}

void ScreenBlocker::OnPointerClick(PointerEvent&) {
    // Called through a copy, since the call may replace OnTap or destroy this cover.
    const auto tapped = OnTap;
    tapped ? tapped() : LessonView::RemindAll(Object());
}

}  // namespace game
