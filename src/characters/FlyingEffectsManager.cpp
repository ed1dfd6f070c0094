/*
 * Sets up the handlers behind flying rewards; BufferData and RewardsEffect dereference their
 * pointers, so InitializeHandlers has to run first.
 */
#include "characters/FlyingEffectsManager.h"

#include "characters/effects/GameValuesBufferDataHandler.h"
#include "characters/effects/RewardsEffectHandler.h"

namespace game {

// Defined here because the unique_ptr member needs the complete RewardsEffectHandler.
FlyingEffectsManager::FlyingEffectsManager() = default;
FlyingEffectsManager::~FlyingEffectsManager() = default;

void FlyingEffectsManager::InitializeHandlers() {
    _bufferData = &AddHandler(std::make_unique<GameValuesBufferDataHandler>());
    _rewardsEffect = std::make_unique<RewardsEffectHandler>();
    _rewardsEffect->InitializeBinder(Managers());
}

}  // namespace game
