#pragma once

#include <memory>

#include "analytics/AnalyticsEvent.h"
#include "core/managers/BaseManager.h"

namespace game {

class AnalyticsDataHandler;
class AnalyticsHandler;
class AnalyticsHelper;
class AnalyticsLocationHandler;
class AnalyticsServerDataHandler;
class AnalyticsTutorialHelper;
class BackOfficeInitializer;

// Reports what happens in the game to the analytics services:
//
//     AnalyticsManager().AnalyticsHandler().QuestGet(questId);
//
// Before Initialize only the AnalyticsServerData, the Initializer and the Sink are there.
class AnalyticsManager : public BaseManager {
public:
    AnalyticsManager();
    ~AnalyticsManager() override;

    game::AnalyticsHandler& AnalyticsHandler() const { return *_analyticsHandler; }
    // For what is done to many things with one gesture.
    game::AnalyticsLocationHandler& AnalyticsLocationHandler() const { return *_analyticsLocationHandler; }
    game::AnalyticsTutorialHelper& AnalyticsTutorialHelper() const { return *_analyticsTutorialHelper; }
    game::AnalyticsHelper& AnalyticsHelper() const { return *_analyticsHelper; }
    // Names and numbers as analytics know them, for the ids that go with what is spent.
    const game::AnalyticsDataHandler& AnalyticsDataHandler() const { return *_analyticsDataHandler; }
    AnalyticsServerDataHandler& AnalyticsServerData() const { return *_analyticsServerData; }

    BackOfficeInitializer& Initializer() const { return *_initializer; }

    const AnalyticsSink& Sink() const { return _sink; }

    void InitializeHandlers() override;
    void Initialize() override;

private:
    AnalyticsSink _sink;
    BackOfficeInitializer* _initializer = nullptr;
    AnalyticsServerDataHandler* _analyticsServerData = nullptr;
    std::unique_ptr<game::AnalyticsDataHandler> _analyticsDataHandler;
    std::unique_ptr<game::AnalyticsHelper> _analyticsHelper;
    std::unique_ptr<game::AnalyticsHandler> _analyticsHandler;
    std::unique_ptr<game::AnalyticsTutorialHelper> _analyticsTutorialHelper;
    std::unique_ptr<game::AnalyticsLocationHandler> _analyticsLocationHandler;
};

}  // namespace game
