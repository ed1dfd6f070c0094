#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"
#include "core/types/LocationType.h"

namespace engine {
class Json;
}

namespace game {

class MarketingService;

// Starts the marketing service and passes its messages on.
class MirabeamSdkInitializeHandler : public BaseHandler {
public:
    // The service has started: once in a run, while this handler initialises. Only earlier listeners hear it.
    Listeners<>& OnMirabeamSdkInitialized() { return _onMirabeamSdkInitialized; }
    // The player's test group is known.
    bool IsInitializedABTest() const;
    Listeners<>& OnABTestCompleted() { return _onABTestCompleted; }
    // Offers, with the values that come with them: "StarterPackAssetName" and so on.
    Listeners<const Json&>& OnStarterPackCompleted() { return _starterPackCompleted; }
    Listeners<const Json&>& OnPromoPackCompleted() { return _promoPackCompleted; }

    void OnInitialize() override;
    void Dispose() override;

private:
    void ABTestCompleted() { _onABTestCompleted.Invoke(); }
    void StarterPackCompleted(const Json& values) { _starterPackCompleted.Invoke(values); }
    void PromoPackCompleted(const Json& values) { _promoPackCompleted.Invoke(values); }
    void SetUserId();

    Subscriptions _subscriptions;
    OneListener<> _onMirabeamSdkInitialized;
    OneListener<> _onABTestCompleted;
    OneListener<const Json&> _starterPackCompleted;
    OneListener<const Json&> _promoPackCompleted;
};

// Tells the marketing service how the player is getting on.
class MirabeamSdkTrackHandler : public BaseHandler {
public:
    void TrackLevelUp();
    void TrackLoadLocation(LocationType location);
    void TrackQuestGet(std::string_view questId);
    void TrackPurchase(double price, std::string_view currency);

    void OnInitialize() override;

private:
    void TrackCDN();
    void OnHardChanged(int) { TrackGems(); }
    void TrackGems();
};

// The game's side of the marketing service: test groups, offers, and what it is told about the player.
class MirabeamSdkManager : public BaseManager {
public:
    void InitializeHandlers() override;

    MirabeamSdkInitializeHandler& InitializeHandler() const { return *_initializeHandler; }
    MirabeamSdkTrackHandler& TrackHandler() const { return *_trackHandler; }

private:
    MirabeamSdkInitializeHandler* _initializeHandler = nullptr;
    MirabeamSdkTrackHandler* _trackHandler = nullptr;
};

}  // namespace game
