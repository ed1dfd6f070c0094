/*
 * Reads the system's clocks in ticks of 100 nanoseconds and derives the engine's times from them.
 * Steady UTC is the device's time at construction plus the uptime since then, so setting the
 * device's clock later doesn't move it.
 */
#include "engine/base/Clock.h"

#include <chrono>
#include <ctime>
#include <thread>

namespace engine {
namespace {

class SystemClock : public Clock {
public:
    SystemClock() : _startUtc(DeviceUtc()), _startMicroseconds(Microseconds()) {}

    // CLOCK_BOOTTIME also counts the time that the device slept.
    int64_t Microseconds() const override { return Read(CLOCK_BOOTTIME) / 10; }

    DateTime DeviceUtc() const override {
        return {DateTime::UnixEpochTicks + Read(CLOCK_REALTIME), DateKind::Utc};
    }

    Duration LocalOffset(DateTime utc) const override {
        const time_t time = (utc.Ticks - DateTime::UnixEpochTicks) / Duration::TicksPerSecond;
        tm local{};
        localtime_r(&time, &local);
        // The offset is in seconds east of UTC and includes summer time if it applies at that
        // moment: 7200 is two hours ahead.
        return Duration::Seconds(double(local.tm_gmtoff));
    }

    DateTime SteadyUtc() const override {
        return _startUtc + Duration{(Microseconds() - _startMicroseconds) * 10};
    }

    void Wait(int64_t microseconds) const override {
        std::this_thread::sleep_for(std::chrono::microseconds(microseconds));
    }

private:
    static int64_t Read(clockid_t clock) {
        timespec time{};
        clock_gettime(clock, &time);
        // 2 s and 500 ns become 20000005 ticks; what is less than 100 ns is cut off.
        return time.tv_sec * Duration::TicksPerSecond + time.tv_nsec / 100;
    }

    DateTime _startUtc;
    int64_t _startMicroseconds;
};

}  // namespace

std::unique_ptr<Clock> Clock::System() {
    return std::make_unique<SystemClock>();
}

}  // namespace engine
