#pragma once

#include <span>
#include <vector>

#include "core/data/BaseDataHandler.h"
#include "core/data/ProfileOwner.h"
#include "core/types/GameValue.h"
#include "net/records/Amounts.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

// Keeps what the player has won until its icon arrives at the HUD and it is credited. It is saved at every
// step, and what is still here when the game starts is credited as soon as quests and events count what the
// player gets: nothing is lost, or credited twice, by leaving the game in between.
class GameValuesBufferDataHandler
    : public ProfileOwner<BaseDataHandler, &ClientProfile::GameValuesBufferData> {
public:
    // Granted, and about to fly.
    void AddValues(std::span<const ResourceAmountModel> rewards);
    // Arrived: credits it, or what it turns into.
    void RemoveValue(GameValue gameValue, int amount);
    // How much of the value is on its way. Energy counts in every form.
    int GetValue(GameValue gameValue) const;

    // Rewards that a window is to show are the player's from the moment when it is asked for. They fly when
    // the player claims them: the AddValues after RemovePending saves both.
    void AddPending(std::span<const ResourceAmountModel> rewards);
    void RemovePending(std::span<const ResourceAmountModel> rewards);
    // Credits them at once instead, when the window will not open.
    void CreditPending(std::span<const ResourceAmountModel> rewards);

    // Whether the player has for good what is needed only once: an avatar, or a skin that lasts.
    bool IsOwnedForGood(GameValue gameValue) const;
    // Puts a purse in the place of each reward that the player already has for good.
    void ReplaceOwned(std::vector<ResourceAmountModel>& rewards) const;

    // What another run of the game, perhaps on another device, has left in it is credited as well.
    void Parse(const ClientProfile& profile) override;

    void OnPostInitialize() override;

protected:
    std::string FILE_NAME() const override { return "GameValuesBufferData"; }

private:
    using Values = Table<GameValue, int>;

    static void Change(Values& values, GameValue gameValue, int amount);
    void OnQuestsReady();
    void OnLocationReady();
    void CheckRemainingResources();
    void Credit(GameValue gameValue, int amount, bool isSeen);

    GameValuesBufferData _remaining;  // of the last run of the game, until the location is there
    bool _areQuestsReady = false;
    bool _isLocationReady = false;
};

}  // namespace game
