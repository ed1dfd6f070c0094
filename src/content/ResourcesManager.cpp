/*
 * Creates the handlers for prefabs, sprites, characters and cutscenes, and remembers where they
 * are. The full types are included here because the header just declares them.
 */
#include "content/ResourcesManager.h"

#include "content/resources/EngineCutsceneResources.h"
#include "content/resources/MemorySpriteResources.h"
#include "content/resources/PrefabResources.h"
#include "content/resources/SpriteResources.h"
#include "content/resources/UICharacterResources.h"

namespace game {

void ResourcesManager::InitializeHandlers() {
    BaseManager::InitializeHandlers();
    // AddHandler takes over the object and returns a reference, whose address is kept for the
    // getter.
    _prefab = &AddHandler(std::make_unique<PrefabResources>());
    _sprite = &AddHandler(std::make_unique<SpriteResources>());
    _memorySprite = &AddHandler(std::make_unique<MemorySpriteResources>());
    _uiCharacter = &AddHandler(std::make_unique<UICharacterResources>());
    _engineCutscene = &AddHandler(std::make_unique<EngineCutsceneResources>());
}

}  // namespace game
