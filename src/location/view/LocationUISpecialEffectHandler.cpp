/*
 * Shows the effect prefab of the loaded location on a layer of the user interface and keeps a
 * reference to it, by which it is removed again.
 */
#include "location/view/LocationUISpecialEffectHandler.h"

#include <string>

#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "ui/UILayers.h"

namespace game {

static const Components<LocationUISpecialEffectView> components;

void LocationUISpecialEffectHandler::InitializePrefab() {
    // The old view has to go before its reference is overwritten, or nothing could remove it.
    Dispose();
    const std::string_view location = NameOf(LocationManager().Loader().LoadedLocation());
    // Found by name, so an effect needs a PrefabName that ends exactly like its location.
    const PrefabName effect = ValueOf<PrefabName>("QV_UI_VisualEffect_" + std::string(location))
                                  .value_or(PrefabName::QV_UI_VisualEffect_Location_01);
    _currentUISpecialEffectView = ResourcesManager().Prefab().TryGetInstance<LocationUISpecialEffectView>(
        effect, UILayer::LOCATION_SPECIAL_EFFECTS);
}

// The user interface outlives the location, and a restart.
void LocationUISpecialEffectHandler::Dispose() {
    if (_currentUISpecialEffectView) _currentUISpecialEffectView->Object().Destroy();
}

}  // namespace game
