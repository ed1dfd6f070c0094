#pragma once

#include <memory>

#include "engine/base/Time.h"

namespace engine {

// The one source of time. Frames, timers, dates and waits all read it, so a test that steps it steps
// the whole program.
class Clock {
public:
    virtual ~Clock() = default;

    // Microseconds since the system started. Never goes back.
    virtual int64_t Microseconds() const = 0;
    // What the device's clock shows; its owner may set it at will.
    virtual DateTime DeviceUtc() const = 0;
    // How far local time is ahead of UTC at that moment: summer time may have begun or ended since.
    virtual Duration LocalOffset(DateTime utc) const = 0;
    Duration LocalOffset() const { return LocalOffset(DeviceUtc()); }
    // UTC that advances with real time and ignores a change of the device's clock.
    virtual DateTime SteadyUtc() const = 0;
    // Whether time stands still until someone steps it. What comes from outside is then waited for.
    virtual bool IsStepped() const { return false; }

    // Sleeps, for a steady frame rate. A clock that is stepped never does.
    virtual void Wait(int64_t /*microseconds*/) const {}

    int64_t Milliseconds() const { return Microseconds() / 1000; }
    DateTime DeviceLocal() const { return DeviceUtc().ToLocal(LocalOffset()); }

    static std::unique_ptr<Clock> System();
};

// A clock that stands still until it is told to advance. The device's clock can be set apart.
class SteppedClock : public Clock {
public:
    explicit SteppedClock(DateTime start = DateTime::FromUnix(1'767'225'600)) : _start(start) {}

    void Advance(Duration time) { _elapsed = _elapsed + time; }
    void SetDeviceOffset(Duration offset) { _deviceOffset = offset; }
    void SetLocalOffset(Duration offset) { _localOffset = offset; }

    int64_t Microseconds() const override { return (SystemUptime + _elapsed).Ticks / 10; }
    DateTime DeviceUtc() const override { return SteadyUtc() + _deviceOffset; }
    Duration LocalOffset(DateTime) const override { return _localOffset; }
    DateTime SteadyUtc() const override { return _start + _elapsed; }
    bool IsStepped() const override { return true; }

private:
    static constexpr Duration SystemUptime = Duration::Hours(1);

    DateTime _start;
    Duration _elapsed;
    Duration _deviceOffset;
    Duration _localOffset;
};

}  // namespace engine
