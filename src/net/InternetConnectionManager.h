#pragma once

#include "core/managers/BaseManager.h"
#include "net/NetData.h"

namespace game {

// What to do with the answer of InternetConnectionManager::Check.
struct ConnectionCheck {
    Delegate<void()> OnSuccess;
    Delegate<void()> OnFailure;
    bool CloseLoadingWindow = true;   // when the answer is there
    bool ShowConnectionLost = false;  // tell the player if there is no connection
};

// Knows whether there is a connection: from the answers of the game's server, and by asking when somebody
// must know.
class InternetConnectionManager : public BaseManager {
public:
    void Initialize() override;
    void OnDispose() override;

    bool IsConnected() const { return _isConnected.Value(); }
    Listeners<bool>& OnChangedEvent() { return _isConnected; }  // a new listener hears the state at once
    Listeners<>& ConnectionRestored() { return _connectionRestored; }

    // Asks whether the internet can be reached, and calls OnSuccess or OnFailure once. When the device has no
    // network at all, OnFailure is called at once.
    void Check(const ConnectionCheck& check);

    // What an answer of the server, good or bad, tells about the connection.
    void Parse() { SetConnected(true); }
    void ParseError(const NetData& data);
    void ParseError() { SetConnected(false); }

private:
    void OnFocus(bool focus);
    void Responce(const NetData& data);
    void SetConnected(bool isConnected);

    OneListener<> _connectionRestored;
    OneListenerValue<bool> _isConnected;

    // The check that is running, and who waits for it.
    bool _isChecking = false;
    bool _closeLoadingWindow = false;
    bool _showConnectionLost = false;
    OneListener<> _endTrueAction;
    OneListener<> _endFalseAction;
};

}  // namespace game
