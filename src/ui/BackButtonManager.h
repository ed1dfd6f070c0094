#pragma once

#include "core/managers/BaseManager.h"

namespace game {

class GameState;

// Hands the device's back key to the windows, while the player plays and no scenario runs.
class BackButtonManager : public BaseManager {
public:
    Listeners<>& CLICK() { return _clickListener; }

    // Once switched off, the back key works again as soon as the game next goes into play.
    void SetIsEnable(bool enable) { _isEnable = enable; }
    bool IsBackButtonAvailable() const;

    void Initialize() override;

private:
    void CheckClick();
    void OnTransition(GameState from, GameState to);

    OneListener<> _clickListener;
    bool _isEnable = true;
};

}  // namespace game
