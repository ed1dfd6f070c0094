#pragma once

#include "core/managers/BaseHandler.h"

namespace game {

// Gives a new player what the configuration says, and the first face that is among it.
class LocationNewPlayerStartGameHandler : public BaseHandler {
public:
    void OnInitialize() override;

private:
    void OnNewPlayerStartGame();
};

}  // namespace game
