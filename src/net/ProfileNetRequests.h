#pragma once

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

    void GetFull();
    // Hands each owner its part, if the server has a progress. Throws when the text is none or an owner can't
    // take its part.
    void Parse(const GetClientProfileResult& result);

    void SendFull();

    void PublicProfiles(std::vector<Guid> playerIds);

private:
    // Everybody whose data is part of the progress, in the order in which they take it.
    std::vector<IProfileOwner<ClientProfile>*> Owners() const;
    void OnStateChanged(GameState state);

    Subscriptions _triggers;
};

}  // namespace game
