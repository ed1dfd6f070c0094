/*
 * Hooks the colliders' raycast into the input and registers four component types, each under the
 * name of its class.
 */
#include "engine/world/WorldComponents.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/world/Collider.h"
#include "engine/world/IsoWorld.h"
#include "engine/world/TileMap.h"

namespace engine {

void SetUpWorld() {
    // The input must exist before this runs, as it is used at once.
    Engine::Input().AddRaycaster(Collider::Raycast);
    ComponentTypes::Add<Collider>("Collider");
    ComponentTypes::Add<IsoWorld>("IsoWorld");
    ComponentTypes::Add<IsoObject>("IsoObject");
    ComponentTypes::Add<TileMap>("TileMap");
}

}  // namespace engine
