/*
 * Turns sprite names into addressable keys, each kind through its own AddressablesPath function,
 * and loads the sprite before returning.
 */
#include "content/resources/SpriteResources.h"

#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"

namespace game {

std::shared_ptr<const Sprite> SpriteResources::Load(std::string_view key) const {
    return AddressablesManager().Loader().LoadAssetSync<Sprite>(key);
}

std::shared_ptr<const Sprite> SpriteResources::Get(std::string_view spriteName) const {
    return Load(AddressablesPath::SpriteUIPath(spriteName));
}

// Asks whether the key exists before loading, since Load would report a missing sprite as an
// error. MemorySpriteResources::Get relies on this quiet null to go on to its kept pictures.
std::shared_ptr<const Sprite> SpriteResources::TryGet(std::string_view name) const {
    const std::string key = AddressablesPath::SpriteUIPath(name);
    return AddressablesManager().Loader().AddressableResourceExists<Sprite>(key) ? Load(key) : nullptr;
}

std::shared_ptr<const Sprite> SpriteResources::GetSpriteFromTextureQuestBackground(
    std::string_view spriteName) const {
    return Load(AddressablesPath::SpriteFromTextureQuestBackground(spriteName));
}

std::shared_ptr<const Sprite> SpriteResources::GetSpriteFromTextureMail(std::string_view spriteName) const {
    return Load(AddressablesPath::SpriteFromTextureMail(spriteName));
}

}  // namespace game
