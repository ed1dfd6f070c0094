/*
 * Builds the analytics objects in two stages and connects them to the game. InitializeHandlers
 * makes the two handlers that have to be there early. Initialize then makes the data handler, the
 * helper and the event handler in that order, because the later ones hold references to the
 * earlier, and subscribes the event handler to spendings and rewards.
 */
#include "analytics/AnalyticsManager.h"

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/AnalyticsLocationHandler.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "analytics/backoffice/BackOfficeInitializer.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"

namespace game {

// Constructor and destructor are defined here because the header only forward-declares the types
// in its unique_ptr members, and deleting those needs the full types.
AnalyticsManager::AnalyticsManager() = default;
AnalyticsManager::~AnalyticsManager() = default;

void AnalyticsManager::InitializeHandlers() {
    _initializer = &AddHandler(std::make_unique<BackOfficeInitializer>());
    _analyticsServerData = &AddHandler(std::make_unique<AnalyticsServerDataHandler>());
}

void AnalyticsManager::Initialize() {
    BaseManager::Initialize();
    _analyticsDataHandler = std::make_unique<game::AnalyticsDataHandler>(Managers());
    _analyticsHelper = std::make_unique<game::AnalyticsHelper>(Managers(), *_analyticsDataHandler);
    _analyticsHandler = std::make_unique<game::AnalyticsHandler>(Managers(), *_analyticsDataHandler,
                                                                 *_analyticsHelper, _sink);
    // This dereferences a pointer that InitializeHandlers sets, so that has to run first.
    _analyticsTutorialHelper = std::make_unique<game::AnalyticsTutorialHelper>(*_analyticsServerData);
    // Both subscriptions are bound to this one AnalyticsHandler object, so it has to be created
    // before them.
    Subscribe(GameValuesManager().All().OnSpent(),
              on<&game::AnalyticsHandler::OnSpent>(_analyticsHandler.get()));
    Subscribe(FlyingEffectsManager().RewardsEffect().OnRewarded(),
              on<&game::AnalyticsHandler::OnRewarded>(_analyticsHandler.get()));
    _analyticsLocationHandler = std::make_unique<game::AnalyticsLocationHandler>(Managers());
}

}  // namespace game
