#pragma once

#include "core/data/ProfileOwner.h"
#include "core/managers/BaseManager.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

using GameValuesBufferDataHandler = ProfileBlockHandler<&ClientProfile::GameValuesBufferData>;

// Lets rewards fly to the HUD and credits them when they arrive.
class FlyingEffectsManager : public BaseManager {
public:
    void InitializeHandlers() override {
        _bufferData = &AddHandler(std::make_unique<GameValuesBufferDataHandler>("GameValuesBufferData"));
    }

    GameValuesBufferDataHandler& BufferData() { return *_bufferData; }

private:
    GameValuesBufferDataHandler* _bufferData = nullptr;
};

}  // namespace game
