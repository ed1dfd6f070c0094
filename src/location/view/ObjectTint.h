#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace engine {
class Figure;
class SpriteView;
}  // namespace engine

namespace game {

// Marks one thing on the map: it pulsates with light, or is half transparent, until this ObjectTint is
// cleared, destroyed or marks something else.
class ObjectTint {
public:
    ObjectTint() = default;
    ~ObjectTint() { Clear(); }
    ObjectTint(const ObjectTint&) = delete;
    ObjectTint& operator=(const ObjectTint&) = delete;

    void Pulsate(const SceneObject& object);
    void Fade(const SceneObject& object);
    void Clear();

private:
    std::vector<Ref<SceneObject>> _glows;
    std::vector<Ref<Figure>> _lit;
    std::vector<Ref<SpriteView>> _faded;
};

}  // namespace game
