#pragma once

#include "core/data/BaseDataHandler.h"
#include "core/records/Record.h"

namespace game {

// What is saved of the game's clock: a moment in its time, and when the device's uptime showed that.
struct ServerTimeData {
    DateTime Time;
    int64_t Uptime = 0;  // microseconds
    std::string Boot;    // the name of the device's run since it was switched on
    bool IsConfirmed = false;
    DateTime Since;  // dates from before were right when this time began

    static constexpr auto members() {
        using T = ServerTimeData;
        return fields<&T::Time, &T::Uptime, &T::Boot, &T::IsConfirmed, &T::Since>;
    }
};

// The server's clock: the time that came with the last authorisation and what has passed since then, also
// while the game was closed. Setting the device's clock does not move it. Only when the device was switched
// off meanwhile does its clock count, until the next authorisation. If that tells another time, all dates in
// the player's files are corrected (core/clock/TimeCorrection.h).
//
// The game asks for the time through DateHelper.
class NetTime : public BaseDataHandler<ServerTimeData> {
public:
    NetTime();
    void InitializeData() override;
    void OnPostInitialize() override;

    DateTime Utc() const;
    DateTime Now() const;  // local

    void Parse(DateTime serverTime);
    // Whether it is the server's time, and not the device's.
    bool IsConfirmed() const { return Data().IsConfirmed; }
    // The dates in the player's files were corrected. Listeners correct those that live in memory.
    Listeners<TimeCorrection&>& Corrected() { return _corrected; }

protected:
    std::string FILE_NAME() const override { return "ServerTime"; }
    bool CorrectDates(TimeCorrection&) override { return false; }

private:
    void Recall();
    void Set(DateTime time);
    void OnSecond();

    DateTime _lastSavedTime;
    DateTime _savedTimeSinceStartup;  // the device's steady clock at that moment
    OneListener<TimeCorrection&> _corrected;
};

}  // namespace game
