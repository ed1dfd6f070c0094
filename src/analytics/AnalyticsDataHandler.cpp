/*
 * Collects the values that analytics reports carry, reading them from the game's managers at each
 * call and keeping no copies. Many of the methods pass on a single value. The others turn a
 * location into a name or a kind, look up a pack's price, or add up what the player's resources
 * are worth in gems.
 */
#include "analytics/AnalyticsDataHandler.h"

#include "analytics/MirabeamSdkInitialize.h"
#include "core/device/PlayerPrefsManager.h"
#include "core/log/Log.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/purchases/PayerStatusManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"

namespace game {

std::string AnalyticsDataHandler::GameUserId() const {
    return UserManager().UserId().ToString();
}

int AnalyticsDataHandler::CDN() const {
    return DesignModelManager().GameObjectsSettings.Settings()->GeneralSettings.CDN;
}

int AnalyticsDataHandler::DesignModelID() const {
    return DesignModelManager().ServerSettings.DesignModelVersion();
}

int AnalyticsDataHandler::ABGroup() const {
    return MirabeamSdkInitialize::IdABGroup();
}

bool AnalyticsDataHandler::FirstLaunch() const {
    return PlayerPrefsManager().FirstLaunch().IsFirstLaunch();
}

int AnalyticsDataHandler::EpisodeID() const {
    return LocationManager().Management().LastOpenedLocationId();
}

std::string AnalyticsDataHandler::QuestID() const {
    const auto& quests = QuestManager().QuestProgressData().Data().ActiveQuestData;
    // Several quests may be active, but the report has room for one: the first in the list, or an
    // empty string when there is none.
    return quests.empty() ? std::string() : quests.front().QuestID;
}

std::string AnalyticsDataHandler::Scene() const {
    return GetLocationName(LocationManager().Management().CurrentLocationType());
}

std::string AnalyticsDataHandler::GetLocationType() const {
    const LocationType type = LocationManager().Management().CurrentLocationType();
    // Has to be tested first, because this location also lies below the border and would otherwise
    // count as an episode.
    if (type == LocationType::Location_01) return "Main";
    if (type == LocationType::Event_Location_LowerBorder) return std::string(NameOf(type));
    // Relies on the order of the enum: episodes come before the border value and event locations
    // after it. A new location must be put on the right side.
    return type < LocationType::Event_Location_LowerBorder ? "EpisodeScene" : "EventScene";
}

// Variants of a location share its name, so Location_08_1 and Location_08_2 are both reported as
// "KingPinchleysCastle". A location without a case goes by the name of its enum value, as event
// locations do.
std::string AnalyticsDataHandler::GetLocationName(LocationType type) {
    switch (type) {
        case LocationType::Location_01:
            return "ReefHollow";
        case LocationType::Location_02:
            return "GlowMeadows";
        case LocationType::Location_03:
            return "Brinemoor";
        case LocationType::Location_04:
            return "Atlantis";
        case LocationType::Location_05:
            return "Whirlpark";
        case LocationType::Location_06:
        case LocationType::Location_06_1:
            return "BaitPail";
        case LocationType::Location_07:
        case LocationType::Location_07_1:
            return "Joustfair";
        case LocationType::Location_08:
        case LocationType::Location_08_1:
        case LocationType::Location_08_2:
            return "KingPinchleysCastle";
        default:
            return std::string(NameOf(type));
    }
}

double AnalyticsDataHandler::MaxPayment() const {
    return PayerStatusManager().Data().MaxPayAmount;
}

int AnalyticsDataHandler::SequenceNumber() const {
    return PayerStatusManager().Data().PaymentsCount;
}

// Searches the bank's offers before the special ones, and the first match wins, so a pack found in
// both gets the bank's price.
double AnalyticsDataHandler::TryGetPurchasePrice(std::string_view assetName) const {
    const auto& settings = DesignModelManager().GameObjectsSettings.Settings();
    for (const auto& offer : settings->BankHardOffers) {
        if (offer->AssetName == assetName) return offer->BasicPrice;
    }
    for (const auto& offer : settings->SpecialOffers) {
        if (offer->AssetName == assetName) return offer->BasicPrice;
    }
    // The caller gets 0 for an unknown pack, which looks the same as a price of 0; only the log
    // tells them apart.
    MVC::Log::Info(Channel::Purchasing, "Can't find price for pack: {0}", assetName);
    return 0;
}

int AnalyticsDataHandler::UserCost() const {
    constexpr int dynamitesPerGem = 50;
    constexpr int coinsPerGem = 150;
    // Each division drops its own remainder before the sum. With 10 Hard, 120 Dynamite and 400
    // Soft this is 10 + 2 + 2 = 14; the 20 and 100 left over don't count.
    return GetResourceAmount(GameValue::Hard) + GetResourceAmount(GameValue::Dynamite) / dynamitesPerGem +
           GetResourceAmount(GameValue::Soft) / coinsPerGem;
}

int AnalyticsDataHandler::TotalWorkers() const {
    return LocationManager().Workers().TotalWorkersCount();
}

int AnalyticsDataHandler::WorkersAvailable() const {
    return LocationManager().Workers().WorkersCount(GameValue::Workers);
}

int AnalyticsDataHandler::GetResourceAmount(GameValue value) const {
    // UserCost reads its three amounts through here too, so its total agrees with the amounts
    // reported one by one.
    return GameValuesManager().All().GetWithFlyBuffer(value);
}

std::string AnalyticsDataHandler::GetResourceName(std::string_view type) const {
    const Link<Resource> resource = DesignModelManager().GameObjectsSettings.GetResourcesSettings(type);
    // A type without settings is reported under the name it came with, so the report still says
    // which one it was.
    return resource ? resource->DesignName : std::string(type);
}

}  // namespace game
