#pragma once

#include "core/Game.h"
#include "core/managers/ManagersBinder.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class PointerEvent;
}

namespace game {

class MapObjectBase;
enum class UILayer;
struct IActTargetData;

// Tells where things are seen, in a canvas layer's own space, so that hands, masks and arrows there can point
// at them.
class GuidancePoints {
public:
    GuidancePoints(const ManagersGetters& game, UILayer layer) : _game(game), _layer(layer) {}

    Vec2 Screen(Vec2 pixel) const;
    Vec2 World(Vec2 place) const;                  // (0, 0) without a location
    Vec2 Control(const Component& control) const;  // its middle
    Vec2 Body(const MapObjectBase& object) const;  // the middle of what is seen of it
    Vec2 Ground(const MapObjectBase& object) const;
    Vec2 Side(const MapObjectBase& object) const;  // of the ground, where arrows stand

private:
    const ManagersGetters& _game;
    UILayer _layer;
};

// The object of the map that an act is about, or null.
MapObjectBase* FindTarget(const ManagersGetters& game, const IActTargetData* target);

// Whether the object is making something that will be ready by itself.
bool IsProducing(const MapObjectBase& object);

// Whether that object, or anything below it, lies under the pointer.
bool IsUnder(const PointerEvent& pointer, const SceneObject& object);

// Whether no window lies over the control, or over the window that it belongs to.
bool IsOnTop(const ManagersGetters& game, const Component& control);

// Whether the place is well within the screen. If not, BringIntoView moves the camera there.
bool IsInView(Vec2 place);
void BringIntoView(const ManagersGetters& game, Vec2 place);

// Lets the map take touches while the player is to do something there. In a story scene it takes none before
// and after.
void OpenMap(const ManagersGetters& game);
void CloseMap(const ManagersGetters& game);

// Whether the player is just placing or moving something on the map.
bool IsPlacing(const ManagersGetters& game);

}  // namespace game
