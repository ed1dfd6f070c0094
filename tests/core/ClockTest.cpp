/*
 * Moves the game's clock by hand and checks what depends on it: the ticks and scale of
 * TimerManager, the timers that TimerHandler starts, and the server's time. An Ear counts the
 * calls it gets and can react to a completion, which lets a test start timers, throw or end the
 * game from inside a callback. The DateHelper tests at the end need no booted game.
 */
#include "BootedGame.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerHandler.h"
#include "core/clock/TimerManager.h"
#include "core/device/Defines.h"
#include "net/NetManager.h"

namespace game {
namespace {

struct Ear : Tracked {
    void Tick() { ++Ticks; }
    void Second() { ++Seconds; }
    void Update(float time) { Times.push_back(time); }
    void Complete() {
        ++Completed;
        if (Reaction) Reaction();
    }

    int Ticks = 0;
    int Seconds = 0;
    int Completed = 0;
    std::vector<float> Times;
    std::function<void()> Reaction;
};

class ClockTest : public testing::Test {
protected:
    // Connects both callbacks to the ear and sets the timer going; the tests call Start on timers
    // directly when they want something else.
    template <class Timer>
    BaseTimer& Start(float time) {
        return timers.Start<Timer>(time)
            .UpdateCallback(on<&Ear::Update>(&ear))
            .CompleteCallback(on<&Ear::Complete>(&ear))
            .Play();
    }
    void Step(int64_t milliseconds) { game.Step(Duration::Milliseconds(milliseconds)); }

    BootedGame game;
    ManagersContexts& managers = game.Boot();
    TimerManager& clock = managers.GlobalTimersManagers->TimerManager();
    TimerHandler& timers = managers.GlobalTimersManagers->Timer();
    Ear ear;
};

TEST_F(ClockTest, TellsOnceOfNewSecondsAndFollowsItsScale) {
    clock.ONE_SECOND_TICK().Add(on<&Ear::Second>(&ear));
    // At 250 ms into a second this steps 1000 - 250 + 100 = 850 ms, which crosses one boundary.
    // The next 800 ms stay within that second.
    Step(1000 - int(game.Clock->Milliseconds() % 1000) + 100);  // 0.1 s into a second
    EXPECT_EQ(ear.Seconds, 1);
    Step(800);
    EXPECT_EQ(ear.Seconds, 1);
    // Crosses three seconds in one step but is told of only once.
    Step(3000);
    EXPECT_EQ(ear.Seconds, 2);
    EXPECT_FLOAT_EQ(clock.DeltaTime(), 3);

    // A negative scale becomes 0: the scaled time stands still while the unscaled one goes on.
    clock.SetTimeScale(-2);
    const float time = clock.Time();
    const float unscaled = clock.UnscaladeTime();
    Step(500);
    EXPECT_EQ(clock.TimeScale(), 0);
    EXPECT_EQ(clock.Time(), time);
    EXPECT_FLOAT_EQ(clock.UnscaladeTime(), unscaled + 0.5f);

    clock.TICK().Add(on<&Ear::Tick>(&ear));
    clock.SetEnabled(false);
    Step(500);
    EXPECT_EQ(ear.Ticks, 0);
    clock.SetEnabled(true);
    Step(16);
    EXPECT_EQ(ear.Ticks, 1);
    // Only the last step counts, not the 500 ms that passed while the clock was disabled.
    EXPECT_FLOAT_EQ(clock.RealDeltaTime(), 0.016f);
}

TEST_F(ClockTest, StaysExactAfterMonthsOfUptime) {
    // 100 days are 8'640'000 s, where neighbouring floats lie a whole second apart. A difference
    // of two such floats could not give 0.016.
    Step(int64_t(100) * 86'400'000);
    clock.ONE_SECOND_TICK().Add(on<&Ear::Second>(&ear));
    for (int i = 0; i < 10'000; ++i) {
        Step(16);
        ASSERT_FLOAT_EQ(clock.DeltaTime(), 0.016f);
    }
    // 10'000 steps of 16 ms make 160 s, and none of the seconds may be lost or told twice.
    EXPECT_EQ(ear.Seconds, 160);
}

TEST_F(ClockTest, TimersCountAndComplete) {
    const Ref<BaseTimer> countdown = &Start<CountdownTimer>(0.5f);
    Step(300);
    Step(300);
    ASSERT_EQ(ear.Times.size(), 2u);
    // 0.5 - 0.3 leaves 0.2; the second step would go below zero and is held at 0, which completes
    // the timer. The Ref is empty afterwards.
    EXPECT_FLOAT_EQ(ear.Times[0], 0.2f);
    EXPECT_EQ(ear.Times[1], 0);
    EXPECT_EQ(ear.Completed, 1);
    EXPECT_FALSE(countdown);

    ear = {};
    BaseTimer& ticker = Start<TickerTimer>(1);
    for (int i = 0; i < 3; ++i)
        Step(400);
    EXPECT_EQ(ear.Completed, 1);
    EXPECT_EQ(ear.Times.back(), 0);
    // Stopping it again must do no harm, and no completion may follow.
    timers.Stop(&ticker);
    timers.Stop(&ticker);
    Step(2000);
    EXPECT_EQ(ear.Completed, 1);

    ear = {};
    timers.Start<DirectTimer>(0).UpdateCallback(on<&Ear::Update>(&ear));  // never played
    // An unstoppable timer ignores its own Stop, so it counts up from 3 to 4 in the next second.
    // Stopping it through the handler does end it.
    const Ref<BaseTimer> direct = &Start<DirectTimer>(3).Unstoppable().Stop();
    Step(1000);
    EXPECT_EQ(ear.Times, (std::vector{4.0f}));
    timers.Stop(direct);
    Step(1000);
    EXPECT_EQ(ear.Times.size(), 1u);
}

TEST_F(ClockTest, TimersSurviveWhatTheirListenersDo) {
    ShownLog log({Channel::Exceptions});
    // Starts another timer in the middle of the handler's round and then throws. The other timer
    // still completes in this step, and the new one waits for the next.
    ear.Reaction = [&] {
        ear.Reaction = nullptr;
        Start<OneTickTimer>(0);
        throw std::runtime_error("bad listener");
    };
    Start<OneTickTimer>(0);
    Ear other;
    timers.Start<OneTickTimer>(0).CompleteCallback(on<&Ear::Complete>(&other)).Play();
    Step(16);
    EXPECT_EQ(ear.Completed, 1);
    EXPECT_EQ(other.Completed, 1);
    EXPECT_EQ(log.Lines, std::vector<std::string>{"Exception in timer: bad listener"});
    Step(16);
    EXPECT_EQ(ear.Completed, 2);

    // A timer may restart the game.
    ear.Reaction = [] { Context::Dispose(); };
    // Two are due, but the first one ends the game, so the count rises only from 2 to 3.
    Start<OneTickTimer>(0);
    Start<OneTickTimer>(0);
    Step(16);
    EXPECT_EQ(ear.Completed, 3);
    Step(16);
}

TEST_F(ClockTest, TheGameGoesByTheServersTime) {
    const DateTime serverTime = DateTime::FromUnix(1'800'000'000);
    managers.NetManager->Time().Parse(serverTime);
    // The device's clock jumps by a day, yet the game's time moves on by just the 5 s that are
    // stepped.
    game.Clock->SetDeviceOffset(Duration::Days(1));
    Step(5000);
    EXPECT_EQ(DateHelper::TimeUtcNow(), serverTime + Duration::Seconds(5));

    Defines::TIME_CHEAT = true;
    // The empty time parsed here doesn't replace the server's: once the cheat is off, the earlier
    // one still holds.
    managers.NetManager->Time().Parse(DateTime());
    EXPECT_EQ(DateHelper::TimeUtcNow(), game.Clock->DeviceUtc());
    Defines::TIME_CHEAT = false;
    EXPECT_EQ(DateHelper::TimeUtcNow(), serverTime + Duration::Seconds(5));
}

TEST(DateHelper, WritesDurations) {
    // Hours run on past 24: 90061 = 25 * 3600 + 61.
    EXPECT_EQ(DateHelper::ToHhmmss(90061), "25:01:01");
    EXPECT_EQ(DateHelper::Tommss(3661), "61:01");
    EXPECT_EQ(DateHelper::ToDayshhmmss(86399), "23:59:59");
    EXPECT_EQ(DateHelper::ToDayshhmmss(86400), "1 day 00:00:00");
    EXPECT_EQ(DateHelper::ToDayshhmmss(2 * 86400 + 61), "2 days 00:01:01");
    EXPECT_EQ(DateHelper::ToDaysOrHhmmss(86400), "24:00:00");
    // Above one day the rest is rounded up, so a single second more makes 2 days, while exactly
    // one day is still written in hours.
    EXPECT_EQ(DateHelper::ToDaysOrHhmmss(86401), "2 days");
    EXPECT_EQ(DateHelper::ToDaysOrHhmmss(2 * 86400), "2 days");
}

TEST(DateHelper, CountsDaysAndSeconds) {
    EXPECT_EQ(DateHelper::TotalSeconds(DateTime::FromUnix(-5)), -5);
    // Too large for an int, so it is held at the largest one instead of wrapping round to 0.
    EXPECT_EQ(DateHelper::TotalSeconds(DateTime::FromUnix(int64_t(1) << 33)), 2'147'483'647);
    const DateTime noon = DateTime::From({2026, 3, 4, 12});
    // The end of a day is its last tick, one before the next midnight.
    EXPECT_EQ(DateHelper::EndOfDay(noon) + Duration{1}, DateTime::From({2026, 3, 5}));
}

}  // namespace
}  // namespace game
