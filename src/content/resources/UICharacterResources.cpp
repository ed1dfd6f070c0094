/*
 * Turns the type into a UI prefab path and has the addressables loader instantiate that prefab at
 * once, as a Figure under the given parent.
 */
#include "content/resources/UICharacterResources.h"

#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "engine/animation/Figure.h"

namespace game {

Figure* UICharacterResources::TryGetInstance(std::string_view type, SceneObject* parent) const {
    return AddressablesManager().Loader().InstantiatePrefabSync<Figure>(AddressablesPath::UIPath(type),
                                                                        parent);
}

}  // namespace game
