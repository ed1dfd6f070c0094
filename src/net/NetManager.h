/*
 * Gives the rest of the game one place to reach the server's clock, the session token and the
 * handlers that send requests. InitializeHandlers fills the pointers behind the getters; a login
 * result then sets the token, and listeners hear of it through OnSessionTokenChange. NetTime is a
 * member and not an added handler, so InitializeData, OnPostInitialize and OnDispose pass their
 * steps on to it.
 */
#pragma once

#include "core/managers/BaseManager.h"
#include "engine/base/Guid.h"
#include "net/NetTime.h"

namespace game {

class AuthNetRequests;
class ConfigsNetRequests;
class FacebookNetRequests;
class InboxNetRequests;
class PlayServiceNetRequests;
class ProfileNetRequests;
class RequestManager;
class SessionNetRequest;
class TopScoreNetRequests;
struct AuthResult;

// Talks to the game server: holds the session and the server's clock, and what can be asked for (see
// net/NetRequests.h).
class NetManager : public BaseManager {
public:
    void InitializeData() override { _time.Initialize(Managers()); }
    void InitializeHandlers() override;
    void Initialize() override;
    void OnPostInitialize() override { _time.PostInitialize(); }
    void OnDispose() override;

    NetTime& Time() { return _time; }

    // Proves the player to the server; never logged. Requests that need one wait until it is there.
    const Guid& SessionToken() const { return _sessionToken; }
    // A default Guid stands for no session; the token has that value until the first login result.
    bool IsAuthorized() const { return _sessionToken != Guid(); }
    Listeners<>& OnSessionTokenChange() { return _onSessionTokenChange; }
    Listeners<>& OnAuthFailed() { return _onAuthFailed; }
    // Only tells the listeners that the login failed; the token stays as it was.
    void AuthParseError() { _onAuthFailed.Invoke(); }

    game::RequestManager& RequestManager() { return *_requestManager; }
    AuthNetRequests& Authorisation() { return *_authorisation; }
    ProfileNetRequests& Profile() { return *_profile; }
    FacebookNetRequests& Facebook() { return *_facebook; }
    PlayServiceNetRequests& PlayService() { return *_playService; }
    ConfigsNetRequests& Configs() { return *_configs; }
    SessionNetRequest& Session() { return *_session; }
    InboxNetRequests& Inbox() { return *_inbox; }
    TopScoreNetRequests& TopScore() { return *_topScore; }

private:
    void Parse(const AuthResult& data);

    OneListener<> _onAuthFailed;
    OneListener<> _onSessionTokenChange;
    NetTime _time;
    Guid _sessionToken;

    // Not owned here, since AddHandler takes the handlers over. They are null until
    // InitializeHandlers has run, so no getter below may be used before it.
    game::RequestManager* _requestManager = nullptr;
    SessionNetRequest* _session = nullptr;
    AuthNetRequests* _authorisation = nullptr;
    ProfileNetRequests* _profile = nullptr;
    FacebookNetRequests* _facebook = nullptr;
    PlayServiceNetRequests* _playService = nullptr;
    ConfigsNetRequests* _configs = nullptr;
    InboxNetRequests* _inbox = nullptr;
    TopScoreNetRequests* _topScore = nullptr;
};

}  // namespace game
