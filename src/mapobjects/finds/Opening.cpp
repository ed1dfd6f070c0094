#include "mapobjects/finds/Opening.h"

#include "content/AddressablesPath.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/objects/MapObjectBase.h"

namespace game {

// An object that leaves the map waits for what still flies below it (MapObjectStateTransitionParticle).
void ShowOpening(const MapObjectBase& object) {
    if (const auto opening = Template::Load(AddressablesPath::StateName(object.Type(), "Opening")))
        opening->Instantiate(&object.Object());
}

}  // namespace game
