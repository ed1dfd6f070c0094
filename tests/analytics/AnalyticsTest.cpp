/*
 * Checks which analytics events the booted game records, and with what values. Each test acts
 * through the managers or the analytics handlers and then reads the record of the sink, mostly by
 * the names of all events or by a value of the last one. Time passes only when a test steps the
 * clock, so durations are exact.
 */
#include "BootedGame.h"
#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "ui/splash/SplashScreenManager.h"

namespace game {
namespace {

class AnalyticsTest : public testing::Test {
public:
    std::vector<std::string> Names() const {
        std::vector<std::string> names;
        for (const AnalyticsEvent& event : analytics.Sink().Record())
            names.push_back(event.Name);
        return names;
    }
    AnalyticsValue Last(std::string_view key) const {
        // Needs at least one recorded event. A missing key becomes a text that names it, so the
        // comparison fails with a readable message instead of following a null pointer.
        const AnalyticsValue* value = analytics.Sink().Record().back().Find(key);
        return value ? *value : "there is no " + std::string(key);
    }

    BootedGame game;
    // Members are initialised in the order they are declared, so the game has to stand above the
    // references that come from booting it.
    ManagersContexts& managers = game.Boot();
    AnalyticsManager& analytics = *managers.AnalyticsManager;
};

TEST_F(AnalyticsTest, ReportsWhatThePlayerSpends) {
    managers.GameValuesManager->Soft().Add(400, true);
    managers.GameValuesManager->Soft().Remove(100, "Store Workers", "", 3, true);
    EXPECT_EQ(Names(), (std::vector<std::string>{"EventsProductMovement", "CoinsSpend"}));
    EXPECT_EQ(Last("PurchasePrice"), AnalyticsValue(100));
    EXPECT_EQ(Last("PurchaseAmount"), AnalyticsValue(3));
    // The space in the source is dropped, and the empty id below is reported as Empty.
    EXPECT_EQ(Last("TriggerSourceId"), AnalyticsValue("StoreWorkers"));
    EXPECT_EQ(Last("TriggerId"), AnalyticsValue("Empty"));

    managers.GameValuesManager->Energy().Add(5, true);
    managers.GameValuesManager->Energy().Remove(5, "", "", 1, true);
    EXPECT_EQ(Names().back(), "EventsProductMovement") << "energy has no event of its own";
    EXPECT_EQ(Last("UserCost"), AnalyticsValue(2));
}

TEST_F(AnalyticsTest, SendsTheValuesOfAnEventInTheirOrder) {
    ShownLog log{Channel::Analytics};
    analytics.AnalyticsHandler().EnergySpend(3, std::vector<ResourceAmountModel>{{0, GameValue::Soft, 1}},
                                             "Debris", "Debris 1");
    std::string keys;
    for (const auto& [key, value] : analytics.Sink().Record().back().Parameters)
        keys += key + " ";
    // Comparing one joined string catches a missing or additional key as well as a wrong order.
    EXPECT_EQ(
        keys,
        "CDN Level Experience EpisodeID QuestID Scene MaxPayment TriggerSourceId TriggerId EnergyBalance "
        "EnergySpend Drop_1 Drop_2 Drop_3 Drop_4 Drop_5 DropBalance_1 DropBalance_2 DropBalance_3 "
        "DropBalance_4 DropBalance_5 ABGroup DesignModelID ");
    EXPECT_EQ(Last("EnergyBalance"), AnalyticsValue(3)) << "the energy before it was spent";
    // One drop was passed, yet all five places are sent, and the unused ones say Empty.
    EXPECT_EQ(Last("Drop_2"), AnalyticsValue("Empty"));
    ASSERT_FALSE(log.Lines.empty());
    EXPECT_TRUE(log.Lines[0].starts_with("<color=green>BO name:</color> EnergySpend\nCDN 0\n"))
        << log.Lines[0];
}

TEST_F(AnalyticsTest, TellsHowLongAJourneyTook) {
    analytics.AnalyticsHandler().StartLoadingLocation(LocationType::Location_06);
    game.Step(Duration::Seconds(75.4));
    managers.SplashScreenManager->SplashWindowHided();
    // Hiding the splash a second time must not report the journey again, which the full list of
    // names proves. The 75.4 seconds arrive as the whole number 75.
    managers.SplashScreenManager->SplashWindowHided();
    EXPECT_EQ(Names(), std::vector<std::string>{"LoadingTransition"});
    EXPECT_EQ(Last("Duration"), AnalyticsValue(75));
    EXPECT_EQ(Last("PreviousScene"), AnalyticsValue("BaitPail"));
}

TEST_F(AnalyticsTest, TellsOfEachStepOfTheTutorialOnce) {
    game.LogIn();
    game.Step();
    const auto steps = [](const AnalyticsManager& told) {
        return std::ranges::count(told.Sink().Record(), "Tutorial", &AnalyticsEvent::Name);
    };
    AnalyticsTutorialHelper& tutorial = analytics.AnalyticsTutorialHelper();
    tutorial.SendTutorialShellDinerRepair();  // means nothing yet
    EXPECT_EQ(steps(analytics), 0);
    tutorial.SendTutorialPrivacyPolicyButton();
    tutorial.SendTutorialPrivacyPolicyButton();
    EXPECT_EQ(steps(analytics), 1);
    EXPECT_EQ(Last("TutorialID"), AnalyticsValue(3.1));

    // The data folder outlives the managers, so the second boot finds what the first one saved.
    // Its record starts anew, and 0 therefore means that the step was remembered. The fixture's
    // references belong to the disposed managers, so only the new one may be used from here.
    Context::Dispose();
    AnalyticsManager& again = *game.Boot().AnalyticsManager;
    again.AnalyticsTutorialHelper().SendTutorialPrivacyPolicyButton();
    EXPECT_EQ(steps(again), 0);
}

}  // namespace
}  // namespace game
