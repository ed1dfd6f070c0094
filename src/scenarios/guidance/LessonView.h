#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class SceneObject;
}

namespace game {

// What a lesson puts on the screen: masks, hands, arrows and bubbles.
class LessonView : public Component {
public:
    // What it points at, in the world of the user interface. No bubble covers that.
    virtual std::vector<Rect> Places() const { return {}; }
    // The player has tapped in vain: draws the eye to what is asked for.
    virtual void Remind() {}

    // Calls Remind() of all views on the screen. `object` is any object of the user interface.
    static void RemindAll(const SceneObject& object);

protected:
    // A square around a point of the object's own space.
    static Rect Around(const SceneObject& object, Vec2 point, float size);
};

}  // namespace game
