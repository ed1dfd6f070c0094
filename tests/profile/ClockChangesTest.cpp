#include "BootedGame.h"
#include "core/records/Json.h"
#include "engine/device/Device.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/design/DesignModel.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/DailyBonusManager.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "support/TestFolder.h"

namespace game {
namespace {

// A phone whose owner sets its clock, switches it off, and closes the game meanwhile.
class ClockChanges : public testing::Test {
protected:
    ClockChanges() {
        TakeShippedSettings("saves");
        TakeShippedSettings("marketing");
    }
    ~ClockChanges() override { Close(); }

    struct Change {
        std::string_view Name;
        Duration Closed;  // how long the game was closed
        Duration Ahead;   // how far the phone's clock is ahead of the true time
        bool IsRebooted;
        bool IsOnline;
        int Energy;   // of 30; one comes back in five minutes
        bool IsOver;  // whether things that last two days have ended
    };

    void Open(const Change& change) {
        Close();
        now = now + change.Closed;
        uptime = change.IsRebooted ? Duration::Hours(1) : uptime + change.Closed;
        if (change.IsRebooted) boot += "again";
        constexpr Duration First = Duration::Hours(1);  // the uptime of a new stepped clock
        clock = new SteppedClock(now + change.Ahead + First - uptime);
        clock->Advance(uptime - First);
        engine.emplace(
            EngineSettings{
                .DataFolder = folder.Path, .ResourcesFolder = BUILD_FOLDER "/resources", .Window = false},
            std::unique_ptr<Clock>(clock));
        Engine::Device().Boot = boot;
        BootedGame::AddBootObject();
        while (!Context::Managers())
            Step();
        managers = Context::Managers();
        managers->DesignModelManager->Parse(*ReadJson<Link<DesignModel>>(
                                                R"({"GameObjectsSettings":
                                                    {"GeneralSettings":{"EnergyRefillTime":"00:05:00"},
                                                     "DailyBonuses":[{"Day":1}]}})"),
                                            "1");
        // The login tells the time, if it succeeds.
        if (change.IsOnline) managers->NetManager->Time().Parse(now);
        managers->UserManager->ParseError();
        management = &managers->LocationManager->Management();
        management->PrepareLoad();
        Step(Duration::Seconds(1));
        Step(Duration::Seconds(1));
    }
    void Close() {
        Context::Dispose();
        engine.reset();
    }
    void Step(Duration time = Duration::Milliseconds(16)) {
        clock->Advance(time);
        now = now + time;
        uptime = uptime + time;
        engine->Step();
    }

    TestFolder folder;
    DateTime now = SteppedClock().SteadyUtc();
    Duration uptime = Duration::Hours(5);
    std::string boot = "boot";
    SteppedClock* clock = nullptr;
    std::optional<Engine> engine;
    ManagersContexts* managers = nullptr;
    LocationManagementHandler* management = nullptr;
};

TEST_F(ClockChanges, EndNothingForGoodAndFillNoEnergy) {
    using D = Duration;
    const D hour = D::Hours(1);
    const Change changes[] = {
        {"none", hour, {}, false, false, 12, false},
        {"ahead", hour, D::Days(3), false, false, 12, false},
        {"ahead, then online", hour, D::Days(3), false, true, 12, false},
        {"ahead after a reboot, online", hour, D::Days(3), true, true, 12, false},
        // After a reboot without a connection only the phone's clock is known. Energy comes back by it, but
        // nothing ends for good.
        {"ahead after a reboot", hour, D::Days(3), true, false, 30, false},
        {"behind after a reboot", hour, D::Days(-300), true, false, 0, false},
        {"behind after a reboot, online", hour, D::Days(-300), true, true, 12, false},
        {"behind, after the end", D::Days(3), D::Days(-300), false, false, 30, true},
        {"none, after the end", D::Days(3), {}, true, true, 30, true},
    };
    for (const Change& change : changes) {
        SCOPED_TRACE(change.Name);
        Close();
        std::filesystem::remove_all(folder.Path);
        Open({.IsRebooted = true, .IsOnline = true});
        AllGameValuesHandler* values = &managers->GameValuesManager->All();
        values->Add(GameValue::EnergyMax, 30, true);
        for (const LocationType type : {LocationType::Location_02, LocationType::Location_03}) {
            management->UnlockLocation(type);
            management->OpenLocation(type);
        }
        managers->LocationManager->Workers().AddAdditionalWorkers(GameValue::Workers, 1, D::Days(2));
        Step();

        Open(change);
        values = &managers->GameValuesManager->All();
        EXPECT_EQ(values->Get(GameValue::Energy), change.Energy);
        EXPECT_EQ(management->IsClosed(LocationType::Location_02), change.IsOver);
        EXPECT_EQ(managers->LocationManager->Workers().TotalWorkersCount(), change.IsOver ? 0 : 1);

        // When the server has put the clock right, time runs on as it should.
        managers->NetManager->Time().Parse(now);
        const int energy = values->Get(GameValue::Energy);
        Step(D::Minutes(5) + D::Seconds(2));
        EXPECT_LE(values->Get(GameValue::Energy), std::max(energy + 1, 13));
        EXPECT_GE(values->Get(GameValue::Energy), std::min(energy + 1, 30));
    }
}

// After a reboot the phone's clock is wrong, and there is no server to say so.
TEST_F(ClockChanges, AreCorrectedInWhatBeganMeanwhile) {
    using D = Duration;
    for (const D ahead : {D::Days(365), D::Minutes(30), D::Days(-365)}) {
        SCOPED_TRACE(ahead.ToString());
        Close();
        std::filesystem::remove_all(folder.Path);
        Open({.IsRebooted = true, .IsOnline = true});
        const auto hire = [&](D time) {
            managers->LocationManager->Workers().AddAdditionalWorkers(GameValue::Workers, 1, time);
        };
        const auto workers = [&] { return managers->LocationManager->Workers().TotalWorkersCount(); };
        hire(D::Hours(5));
        Step();
        Open({.Closed = D::Hours(1), .Ahead = ahead, .IsRebooted = true});
        hire(D::Hours(2));
        Step();
        EXPECT_EQ(workers(), 2);

        // The next start still goes by the clock of the last one, and so do the first moments of this.
        Open({.Closed = D::Hours(1), .Ahead = -ahead, .IsOnline = true});
        EXPECT_EQ(workers(), 2);
        Step(D::Minutes(57)), Step(D::Seconds(1));
        EXPECT_EQ(workers(), 2);
        Step(D::Minutes(5)), Step(D::Seconds(1));
        EXPECT_EQ(workers(), 1) << "hired for two hours";
        Step(D::Hours(2)), Step(D::Seconds(1));
        EXPECT_EQ(workers(), 0) << "hired for five";
    }
}

// The phone may be switched off several times before the server can say what time it is.
TEST_F(ClockChanges, SeveralOfThemEndNothingThatWasRunning) {
    using D = Duration;
    const D ahead = D::Days(3);
    Open({.IsRebooted = true, .IsOnline = true});
    Open({.Ahead = ahead, .IsRebooted = true});
    for (const LocationType type : {LocationType::Location_02, LocationType::Location_03}) {
        management->UnlockLocation(type);
        management->OpenLocation(type);
    }
    Step();
    for (int i = 0; i < 2; ++i)
        Open({.Closed = D::Hours(2), .Ahead = ahead, .IsRebooted = true});
    managers->NetManager->Time().Parse(now);
    EXPECT_NEAR(management->GetTimeLeftForCloseLocation(LocationType::Location_02), 44 * 3600, 300)
        << "the two days have not begun again";
}

// A player who claims tomorrow's gift today waits a day longer for the next one.
TEST_F(ClockChanges, GiveNoDaysGiftTwice) {
    using D = Duration;
    const auto claim = [&] {
        bool isGiven = false;
        managers->DailyBonusManager->TryClaimReward([&](auto&&...) { isGiven = true; });
        Step();
        return isGiven;
    };
    Open({.IsRebooted = true, .IsOnline = true});
    managers->DailyBonusManager->SetDailyBonusByCheats(0, 0);
    Step(D::Hours(1));
    ASSERT_TRUE(claim());
    EXPECT_FALSE(claim());

    for (const int ahead : {400, 800}) {
        Open({.Ahead = D::Days(ahead), .IsRebooted = true});
        EXPECT_TRUE(claim()) << "without a server the phone's clock counts";
        EXPECT_FALSE(claim());
    }
    // Neither does it matter how often the time is put right.
    for (int day = 0; day < 5; ++day) {
        Open({.Closed = D::Days(day > 0), .Ahead = D::Minutes(-day), .IsRebooted = true, .IsOnline = true});
        EXPECT_EQ(claim(), day >= 3) << day;
    }
}

}  // namespace
}  // namespace game
