#pragma once

#include <string_view>

#include "core/managers/BaseHandler.h"

namespace engine {
class Figure;
class SceneObject;
}  // namespace engine

namespace game {

// The people that appear in windows and bubbles, each with its animations.
class UICharacterResources : public BaseHandler {
public:
    // Null when there is nobody of that name.
    Figure* TryGetInstance(std::string_view type, SceneObject* parent) const;
};

}  // namespace game
