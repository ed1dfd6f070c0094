/*
 * Creates the handlers that talk to the server, and on a login result stores the session token,
 * has the waiting requests looked at and tells the listeners.
 */
#include "net/NetManager.h"

#include "net/NetListener.h"
#include "net/NetRequests.h"
#include "net/ProfileNetRequests.h"
#include "net/RequestManager.h"
#include "net/records/Messages.h"
#include "profile/UserManager.h"

namespace game {

void NetManager::InitializeHandlers() {
    NetListener& listener = AddHandler(std::make_unique<NetListener>());
    // The request manager needs the listener, and the handlers added below need the request
    // manager, so this order must stay.
    _requestManager = &AddHandler(std::make_unique<game::RequestManager>(listener));
    const auto add = [this]<class T>(T*& requests) {
        requests = &AddHandler(std::make_unique<T>(*_requestManager));
    };
    add(_session);
    add(_authorisation);
    add(_profile);
    add(_facebook);
    add(_playService);
    add(_configs);
    add(_inbox);
    add(_topScore);
}

void NetManager::Initialize() {
    BaseManager::Initialize();
    Subscribe(UserManager().OnGetAuthData(), on<&NetManager::Parse>(this));
}

void NetManager::OnDispose() {
    _time.Dispose();
    _time.StopListening();
}

void NetManager::Parse(const AuthResult& data) {
    _sessionToken = data.SessionToken;
    // The token is already stored here, so the queue and the listeners see the new one.
    _requestManager->CheckRequestQueue();
    _onSessionTokenChange.Invoke();
}

}  // namespace game
