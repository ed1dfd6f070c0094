#pragma once

#include <memory>

#include "analytics/AnalyticsEvent.h"
#include "core/managers/BaseManager.h"

namespace game {

class AnalyticsDataHandler;
class AnalyticsHandler;
class AnalyticsHelper;
class AnalyticsServerDataHandler;
class AnalyticsTutorialHelper;

// Reports what happens in the game to the analytics services:
//
//     AnalyticsManager().AnalyticsHandler().QuestGet(questId);
//
// Only the progress of new players is there before the manager's initialisation.
class AnalyticsManager : public BaseManager {
public:
    AnalyticsManager();
    ~AnalyticsManager() override;

    game::AnalyticsHandler& AnalyticsHandler() const { return *_analyticsHandler; }
    game::AnalyticsTutorialHelper& AnalyticsTutorialHelper() const { return *_analyticsTutorialHelper; }
    game::AnalyticsHelper& AnalyticsHelper() const { return *_analyticsHelper; }
    // Names and numbers as analytics know them, for the ids that go with what is spent.
    const game::AnalyticsDataHandler& AnalyticsDataHandler() const { return *_analyticsDataHandler; }
    AnalyticsServerDataHandler& AnalyticsServerData() const { return *_analyticsServerData; }

    const AnalyticsSink& Sink() const { return _sink; }

    void InitializeHandlers() override;
    void Initialize() override;

private:
    AnalyticsSink _sink;
    AnalyticsServerDataHandler* _analyticsServerData = nullptr;
    std::unique_ptr<game::AnalyticsDataHandler> _analyticsDataHandler;
    std::unique_ptr<game::AnalyticsHelper> _analyticsHelper;
    std::unique_ptr<game::AnalyticsHandler> _analyticsHandler;
    std::unique_ptr<game::AnalyticsTutorialHelper> _analyticsTutorialHelper;
};

}  // namespace game
