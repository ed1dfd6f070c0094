#pragma once

#include "core/managers/BaseHandler.h"

namespace game {

// Gives a new player the starting resources of the configuration, and puts on the first avatar among them.
class LocationNewPlayerStartGameHandler : public BaseHandler {
public:
    void OnInitialize() override;

private:
    void OnNewPlayerStartGame();
};

}  // namespace game
