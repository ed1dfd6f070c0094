/*
 * Reaches lesson views from any object by climbing to the root and searching down, and makes
 * squares around points: size 200 at (0, 0) starts at (-100, -100).
 */
#include "scenarios/guidance/LessonView.h"

#include "engine/scene/SceneObject.h"

namespace game {

void LessonView::RemindAll(const SceneObject& object) {
    const SceneObject* root = &object;
    while (root->Parent())
        root = root->Parent();
    for (LessonView* view : root->GetAllInChildren<LessonView>())
        view->Remind();
}

Rect LessonView::Around(const SceneObject& object, Vec2 point, float size) {
    return object.World().Around({point.X - size / 2, point.Y - size / 2, size, size});
}

}  // namespace game
