#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "core/states/GameState.h"
#include "net/NetRequests.h"

namespace game {

struct ClientProfile;
struct GetClientProfileResult;
struct PurchaseJournalData;

// Keeps the player's progress on the server: uploads all of it at certain moments, and brings it to a device
// that does not have it.
class ProfileNetRequests : public BaseNetRequests {
public:
    using BaseNetRequests::BaseNetRequests;
    void OnInitialize() override;
    void Dispose() override;

    void GetFull();
    // Hands each owner its part. A progress that a newer version of the game has played is left alone, and
    // the player is asked to update. Throws when the text is none or an owner can't take its part.
    void Parse(const GetClientProfileResult& result);

    // At the end of the frame, or when the upload that is under way has ended.
    void SendFull();
    // The server has taken the last upload, or has not.
    void OnSent(StatusCode status);

    void PublicProfiles(std::vector<Guid> playerIds);

private:
    // Everybody whose data is part of the progress, in the order in which they take it.
    std::vector<IProfileOwner<ClientProfile>*> Owners() const;
    void OnStateChanged(GameState state);
    void SendNow();

    struct Upload {
        std::shared_ptr<PurchaseJournalData> Purchases;
        std::optional<uint64_t> FailedSave;  // what is sent could not be saved here
    };

    Subscriptions _triggers;
    std::optional<Upload> _upload;  // that is under way
    bool _isDue = false;            // another one, after that
    bool _isDisposed = false;
};

}  // namespace game
