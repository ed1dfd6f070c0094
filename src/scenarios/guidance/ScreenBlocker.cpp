#include "scenarios/guidance/ScreenBlocker.h"

#include <utility>

#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiRect.h"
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
    if (!Exception || !IsUnder(event, *Exception)) return;
    Input::HandOver(event, *Exception);
    if (OnPressed) StartRoutine(FollowPress(&event));
}

Routine ScreenBlocker::FollowPress(Ref<PointerEvent> pointer) {
    OnPressed(true);
    while (pointer && pointer->IsDown)
        co_await NextFrame();
    OnPressed(false);
}

void ScreenBlocker::OnPointerClick(PointerEvent&) {
    const auto tapped = OnTap;
    tapped ? tapped() : LessonView::RemindAll(Object());
}

}  // namespace game
