#pragma once

#include "core/data/ProfileOwner.h"
#include "core/managers/BaseManager.h"
#include "net/records/ClientProfile.h"
#include "net/records/PlayerRecords.h"

namespace game {

using AnalyticsServerDataHandler = ProfileBlockHandler<&ClientProfile::AnalyticsServerData>;

// Reports what happens in the game to the analytics services.
class AnalyticsManager : public BaseManager {
public:
    void InitializeHandlers() override {
        _analyticsServerData =
            &AddHandler(std::make_unique<AnalyticsServerDataHandler>("AnalyticsServerData"));
    }

    AnalyticsServerDataHandler& AnalyticsServerData() { return *_analyticsServerData; }

private:
    AnalyticsServerDataHandler* _analyticsServerData = nullptr;
};

}  // namespace game
