#pragma once

#include <memory>

#include "analytics/MarketingService.h"
#include "core/events/OneListener.h"
#include "engine/scene/Component.h"

namespace game {

// Runs the marketing service for as long as the program runs: its object outlives scenes and restarts. Each
// boot of the game listens to it anew.
class MirabeamSdkInitialize : public Component {
public:
    // Starts the service the first time that somebody asks.
    static MirabeamSdkInitialize& Instance();
    static bool IsInitialized();

    // The player's test group, for which the server may have a configuration of its own.
    static int IdABGroup();
    bool IsABTestInitialized() const { return _isABTestInitialized; }

    Listeners<>& OnABTestCompleted() { return _onABTestCompleted; }
    // Offers, with the values that come with them.
    Listeners<const Json&>& OnStarterPack() { return _onStarterPack; }
    Listeners<const Json&>& OnPromoPack() { return _onPromoPack; }

    MarketingService& Service() const { return *_service; }

    void OnCreate() override;

private:
    void ABTestCompleted();

    std::unique_ptr<MarketingService> _service;
    bool _isABTestInitialized = false;
    OneListener<> _onABTestCompleted;
    OneListener<const Json&> _onStarterPack;
    OneListener<const Json&> _onPromoPack;
};

}  // namespace game
