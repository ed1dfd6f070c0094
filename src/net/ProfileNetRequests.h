#pragma once

#include <memory>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "core/states/GameState.h"
#include "net/NetRequests.h"

namespace game {

struct ClientProfile;
struct GetClientProfileResult;

// Keeps the player's progress on the server: uploads all of it at certain moments, and brings it to a device
// that does not have it.
class ProfileNetRequests : public BaseNetRequests {
public:
    using BaseNetRequests::BaseNetRequests;
    void OnInitialize() override;
    void Dispose() override;

    // Downloads the progress. The answer comes to Parse.
    void GetFull();
    // Hands each owner its part. While UserManager::IsInDoubt, it only checks whether another device has gone
    // on. A progress that a newer version of the game has played is left alone, and the player is asked to
    // update. Throws when the text is no profile, or an owner can't take its part.
    void Parse(const GetClientProfileResult& result);

    // Uploads the progress at the end of the frame, or when the upload that is under way has ended.
    void SendFull();
    // Saves on the device at once, and uploads a little later, so that many small steps need only one upload.
    void SendSoon();
    // The server has taken the last upload, or has not: then it is sent again, as soon as there is a
    // connection and a session.
    void OnSent(StatusCode status);
    // The server has all that the player has got and done.
    Listeners<>& Stored() { return _stored; }

    // Uploads at once if something has changed since the last upload. For when the player leaves the game,
    // and may go on with another device.
    void SendChanged();
    // Before the program ends: waits a moment until the server has it.
    void FinishUpload();

    void PublicProfiles(std::vector<Guid> playerIds);

private:
    // Everybody whose data is part of the progress, in the order in which they take it.
    std::vector<IProfileOwner<ClientProfile>*> Owners() const;
    void OnStateChanged(GameState state);
    void OnSecond();
    void OnConnectionRestored();
    void SendWithin(int seconds);
    enum class When { Always, Changed };  // since the last upload
    void SendNow(When when = When::Always);

    struct Upload;
    std::shared_ptr<const Upload> Compose() const;

    Subscriptions _triggers;
    std::shared_ptr<const Upload> _latest;  // during a story scene: what was before it
    std::shared_ptr<const Upload> _upload;  // that is under way
    bool _isDue = false;                    // another one, after that
    int _secondsToSend = 0;                 // zero: everything is sent, or about to be
    size_t _sentHash = 0;                   // of the last upload's text; zero: the server has not taken it
    OneListener<> _stored;
    bool _isDisposed = false;
};

}  // namespace game
