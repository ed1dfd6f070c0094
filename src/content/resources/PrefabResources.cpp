/*
 * Loads templates under the bare names of PrefabName values, and finds the object of a user
 * interface layer, which TryGetInstance uses as the parent of instances.
 */
#include "content/resources/PrefabResources.h"

#include "core/records/Define.h"
#include "ui/UILayersManager.h"

namespace game {

namespace {

const Records<PrefabName> records;

}  // namespace

std::shared_ptr<const Template> PrefabResources::Get(PrefabName name) const {
    return AddressablesManager().Loader().LoadAssetSync<Template>(NameOf(name));
}

SceneObject& PrefabResources::CanvasOf(UILayer layer) const {
    return UILayersManager().GetLayer(layer).Object();
}

}  // namespace game
