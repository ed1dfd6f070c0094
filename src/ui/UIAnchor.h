#pragma once

#include <functional>
#include <optional>

#include "core/Game.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace engine {
class SceneObject;
}

namespace game {

// What something in the user interface belongs to: a tooltip points at it, a reward comes from it. It may be
// on the location or on the screen, and move or go.
class UIAnchor {
public:
    UIAnchor() = default;
    // Whatever on the location says where its tooltips belong: map objects, characters.
    template <class T>
    requires requires(const T& object) { object.GetTooltipPosition(); }
    UIAnchor(const T& object)
        : _find([object = Ref<const T>(&object)]() -> std::optional<Vec2> {
              if (!object) return std::nullopt;
              return FromLocation(object->GetTooltipPosition());
          }),
          _isOnLocation(true) {}

    static UIAnchor Location(Vec3 point);
    static UIAnchor Screen(Vec2 pixel);
    static UIAnchor Control(const SceneObject& control);
    static UIAnchor Above(const SceneObject& control);  // at the middle of its upper edge

    // Where the thing is, in the world of the user interface; nothing when it is gone.
    std::optional<Vec2> Position() const { return _find ? _find() : std::nullopt; }
    // How large to draw what belongs to it: on a map that is seen from afar, it would cover its neighbours.
    float Scale() const;

    // Where a point of the location is seen, in the world of the user interface; nothing without a location.
    static std::optional<Vec2> FromLocation(Vec3 point);

private:
    using Find = std::function<std::optional<Vec2>()>;
    explicit UIAnchor(Find find, bool isOnLocation = false)
        : _find(std::move(find)), _isOnLocation(isOnLocation) {}

    Find _find;
    bool _isOnLocation = false;
};

}  // namespace game
