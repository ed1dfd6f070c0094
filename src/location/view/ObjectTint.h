#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/scene/Component.h"

namespace game {

// Marks one thing on the map: it pulsates, or is half transparent, until this ends or marks another one.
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
    std::vector<Ref<Component>> _parts;
};

}  // namespace game
