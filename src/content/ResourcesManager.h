/*
 * Offers one access point to the handlers that supply user interface resources. InitializeHandlers
 * fills the pointers, and the getters hand out references to what they point to.
 */
#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Declared, not included: whoever calls a method of a handler has to include that handler's own
// header.
class EngineCutsceneResources;
class MemorySpriteResources;
class PrefabResources;
class SpriteResources;
class UICharacterResources;

// Gives out what the user interface shows, by what it is for:
//
//     icon->SetSprite(ResourcesManager().Sprite().Get("Soft"));
class ResourcesManager : public BaseManager {
public:
    void InitializeHandlers() override;

    PrefabResources& Prefab() const { return *_prefab; }
    SpriteResources& Sprite() const { return *_sprite; }
    MemorySpriteResources& MemorySprite() const { return *_memorySprite; }
    UICharacterResources& UICharacter() const { return *_uiCharacter; }
    EngineCutsceneResources& EngineCutscene() const { return *_engineCutscene; }

private:
    // Null until InitializeHandlers has run. The getters dereference without a check, so they must
    // not be called earlier.
    PrefabResources* _prefab = nullptr;
    SpriteResources* _sprite = nullptr;
    MemorySpriteResources* _memorySprite = nullptr;
    UICharacterResources* _uiCharacter = nullptr;
    EngineCutsceneResources* _engineCutscene = nullptr;
};

}  // namespace game
