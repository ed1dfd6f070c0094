#pragma once

#include <string>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "location/objects/ISpeedUpUser.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationProgress.h"

namespace game {

struct DeliverySettings;
enum class GameValue : int;

// The airship. It lies at the mast for a while, and the player loads its three crates, which all ask for the
// same. Then it is away for a while and comes back with other wishes. Each box is paid for as it is loaded,
// and each crate that is full earns one more tier of the reward, which the player gets when he sends the
// airship off, or later, when it had to leave without him.
class LocationDeliveryHandler : public ProfileBlockHandler<&ClientProfile::LocationDeliveryData>,
                                public ISpeedUpUser {
public:
    static constexpr int MAX_AMOUNT_ORDER = 3;  // crates

    LocationDeliveryHandler() : ProfileBlockHandler("LocationDelivery") {}

    OneListener<> OnDeliveryUpdated;
    OneListener<> OnDeliveryActivated;            // the airship has come
    OneListener<> OnDeliverySend;                 // the player has sent it off
    OneListener<> OnDeliveryProposesComplete;     // a box was loaded, and a crate is full, but not all are
    OneListener<> OnDeliveryProposesCompleteAll;  // the last box was loaded
    OneListener<bool> OnDeliveryCanBeLoad;        // whether the player has something for it
    OneListener<int> OnSkipPriceUpdate;           // every second while it is away

    // Called when the mast stands: from now on the airship comes and goes. Calling it again does no harm.
    void PostInit();

    bool IsOrderOnCooldown() const { return Data().DeliveryStatus == DeliveryStatus::Cooldown; }
    const std::vector<DeliveryOrderData>& DeliveryProposes() const { return Data().DeliveryProposes; }
    const std::vector<std::vector<ResourceAmountModel>>& Rewards() const { return Data().Rewards; }
    int CompletedProposes() const;
    bool IsAllProposalsCompleted() const { return CompletedProposes() == MAX_AMOUNT_ORDER; }
    std::vector<GameValue> NecessaryResourcesType() const;  // each once
    GameValue SkipResourceType() const;
    GameValue BoosterResourceType() const;
    std::vector<ResourceAmountModel> RewardOf(const ResourceAmountModel& required) const;  // of a box
    int GetTimeLeft() const override;  // until it leaves or comes; negative when that is past
    int GetSkipCost() const override;  // of the time that it is away

    // --- what the player does ---

    // Takes what is in the box or a booster, and pays for it. False, and nothing happens, when the player has
    // neither or the box is loaded already.
    bool CompleteOrder(int propose, int item, bool isBoosterUsed);
    void CompleteDeliveryManual();  // sends it off as it is
    void SkipCooldown();

    // Whether the airship has left by itself with full crates. TryShowDelayedReward then gives the reward and
    // begins the next delivery, else returns false.
    bool IsDeliveryCompleted() const;
    bool TryShowDelayedReward();
    // What a tap on the mast or on the crew does.
    void ShowWindow();

    void ForceResourceCheck();  // raises OnDeliveryCanBeLoad
    Listeners<>& OnSecondTickCallback() override { return _onSecondTickCallback; }
    Listeners<>& OnProductionComplete() override { return _onProductionComplete; }

private:
    Link<DeliverySettings> Settings() const;
    std::vector<ResourceAmountModel> GetCurrentDeliveryReward() const;

    void OnSecondTick();
    void OnValueChanged(GameValue, int) { ForceResourceCheck(); }
    void CheckTime();
    void Activate(DateTime time);
    void Renew();
    void CreateDelivery(DeliveryStatus status, DateTime time);

    OneListener<> _onSecondTickCallback;
    OneListener<> _onProductionComplete;
    int _ticketsCount = 0;  // boosters that were used for this delivery
    bool _isStarted = false;
};

}  // namespace game
