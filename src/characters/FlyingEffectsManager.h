#pragma once

#include "core/managers/BaseManager.h"

namespace game {

class GameValuesBufferDataHandler;
class RewardsEffectHandler;

// Lets rewards fly to the HUD, and credits them when they arrive.
class FlyingEffectsManager : public BaseManager {
public:
    FlyingEffectsManager();
    ~FlyingEffectsManager() override;

    GameValuesBufferDataHandler& BufferData() const { return *_bufferData; }
    RewardsEffectHandler& RewardsEffect() const { return *_rewardsEffect; }

    void InitializeHandlers() override;

private:
    GameValuesBufferDataHandler* _bufferData = nullptr;
    std::unique_ptr<RewardsEffectHandler> _rewardsEffect;
};

}  // namespace game
