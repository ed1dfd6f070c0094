#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// The way to the support desk: common questions, and tickets that people answer. Its client knows nothing of
// the game; this manager starts it as soon as the player has an account, and tells it what it wants to know.
class SupportManager : public BaseManager {
public:
    // Opens the common questions, from where the player finds all the rest. A player who has no account
    // yet gets them on a page of the web.
    void ShowFaq();
    // Whether the support client lies over the game and takes the back key.
    bool IsOpen() const { return _isOpen; }

    void Initialize() override;
    void OnDispose() override;

private:
    void InitializeSupport();
    void SetLanguage();
    void OnOpen() { _isOpen = true; }
    void OnClose();

    bool _isOpen = false;
};

}  // namespace game
