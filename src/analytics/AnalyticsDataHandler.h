#pragma once

#include <string>
#include <string_view>

#include "core/managers/ManagersBinder.h"
#include "core/types/GameValue.h"
#include "core/types/LocationType.h"

namespace game {

// Reads what analytics events tell about the player, as it is at that moment, such as balances, workers and
// payments. Balances include what is still on its way to the HUD.
class AnalyticsDataHandler : public ManagersBinder {
public:
    using ManagersBinder::ManagersBinder;

    std::string GameUserId() const;
    int CDN() const;
    int DesignModelID() const;
    int ABGroup() const;
    bool FirstLaunch() const;

    int EpisodeID() const;                // the last location that was opened
    std::string QuestID() const;          // of the first open quest; empty without one
    std::string Scene() const;            // where the player is: "ReefHollow"
    std::string GetLocationType() const;  // "Main", "EpisodeScene" or "EventScene"
    static std::string GetLocationName(LocationType type);

    double MaxPayment() const;
    int SequenceNumber() const;  // payments so far
    bool IsDepositorClient() const { return SequenceNumber() > 0; }
    // What the bank's configuration says that the goods cost.
    double TryGetPurchasePrice(std::string_view assetName) const;
    int UserCost() const;  // what the player owns, in gems

    int TotalWorkers() const;  // the player's own and those hired for a time
    int WorkersAvailable() const;

    int GetResourceAmount(GameValue value) const;
    // How its designer calls the resource; the type itself when it is none.
    std::string GetResourceName(std::string_view type) const;
    std::string GetResourceName(GameValue value) const { return GetResourceName(NameOf(value)); }
};

}  // namespace game
