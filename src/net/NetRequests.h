#pragma once

#include <string>
#include <vector>

#include "core/events/OneListener.h"
#include "core/managers/BaseHandler.h"
#include "engine/base/Guid.h"
#include "net/NetData.h"

namespace game {

class RequestManager;
struct DeleteInboxItemResponse;
struct GetInboxResponse;
struct PublicProfileResponse;
struct RegisterResult;
struct TopScoreCompleteEventResult;
struct TopScoreFinishLevelResult;
struct TopScoreGetLeaderboardResult;

// What the game can ask its server for, by subject. Answers come later: to whoever owns the data, such as the
// UserManager, or to those who listen to a NetReply here.

// Passes the server's answers to one kind of request on to whoever owns the data.
template <class T>
class NetReply {
public:
    Listeners<const T&>& Received() { return _received; }
    Listeners<const NetData&>& Failed() { return _failed; }

    void Give(const T& answer) { _received.Invoke(answer); }
    void Fail(const NetData& data) { _failed.Invoke(data); }

private:
    OneListener<const T&> _received;
    OneListener<const NetData&> _failed;
};

class BaseNetRequests : public BaseHandler {
public:
    explicit BaseNetRequests(RequestManager& requests) : _requests(requests) {}

protected:
    RequestManager& _requests;
};

// Asks the server whether the session still holds, also by itself when the player comes back to the game.
class SessionNetRequest : public BaseNetRequests {
public:
    using BaseNetRequests::BaseNetRequests;
    void OnInitialize() override;
    void Dispose() override;
    void Check();

private:
    void OnFocus(bool isFocused);
};

// Logs the player in, as a guest by the device's id or with the AuthToken of an earlier login. Called by
// UserManager::AuthorizeUser.
class AuthNetRequests : public BaseNetRequests {
public:
    using BaseNetRequests::BaseNetRequests;
    void Guest();
    void Internal();
};

// Fetches the game's configuration for the DesignModelManager.
class ConfigsNetRequests : public BaseNetRequests {
public:
    using BaseNetRequests::BaseNetRequests;
    void DesignModel();

    // Whether the server has confirmed the stored configuration. Until then it may be that of another version
    // of the game.
    bool IsConfirmed() const { return _isConfirmed; }
    void Confirm() { _isConfirmed = true; }

private:
    bool _isConfirmed = false;
};

// Links the player's social account, and asks for the profiles of friends there.
class FacebookNetRequests : public BaseNetRequests {
public:
    using BaseNetRequests::BaseNetRequests;

    // Links the account; after a conflict, with the profile that the player keeps.
    void Register(const Guid& resolveProfileId = {});
    NetReply<RegisterResult>& Registered() { return _registered; }

    void Friends(std::vector<std::string> facebookIds);
    NetReply<PublicProfileResponse>& Profiles() { return _profiles; }

private:
    NetReply<RegisterResult> _registered;
    NetReply<PublicProfileResponse> _profiles;
};

class PlayServiceNetRequests : public BaseNetRequests {
public:
    using BaseNetRequests::BaseNetRequests;
    void Friends(std::vector<std::string> googleIds);
};

class InboxNetRequests : public BaseNetRequests {
public:
    using BaseNetRequests::BaseNetRequests;

    void Get();
    NetReply<GetInboxResponse>& Items() { return _items; }

    void Delete(std::vector<Guid> items);
    NetReply<DeleteInboxItemResponse>& Deleted() { return _deleted; }

private:
    NetReply<GetInboxResponse> _items;
    NetReply<DeleteInboxItemResponse> _deleted;
};

// Reports the player's score in the race for places, and asks for the leaderboard and the final place.
class TopScoreNetRequests : public BaseNetRequests {
public:
    using BaseNetRequests::BaseNetRequests;

    void GetFinishLevel(int score, const Guid& eventId);
    NetReply<TopScoreFinishLevelResult>& FinishLevel() { return _finishLevel; }

    void GetLeaderboard(const Guid& eventId);
    NetReply<TopScoreGetLeaderboardResult>& Leaderboard() { return _leaderboard; }

    void Complete(const Guid& eventId);
    NetReply<TopScoreCompleteEventResult>& Completed() { return _completed; }

private:
    NetReply<TopScoreFinishLevelResult> _finishLevel;
    NetReply<TopScoreGetLeaderboardResult> _leaderboard;
    NetReply<TopScoreCompleteEventResult> _completed;
};

}  // namespace game
