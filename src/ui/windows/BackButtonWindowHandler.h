#pragma once

#include "core/managers/BaseHandler.h"

namespace game {

// Asks whether to leave the game when the back key is pressed and no window is open to take it.
class BackButtonWindowHandler : public BaseHandler {
public:
    void OnInitialize() override;

private:
    void BackButtonClick();
};

}  // namespace game
