/*
 * Opens a session when the component starts, or when the player returns after a long absence, and
 * sends a heartbeat every 30 seconds meanwhile.
 */
#include "sdk/publisher/SessionController.h"

#include "engine/base/Guid.h"
#include "sdk/publisher/DeviceInfo.h"
#include "sdk/publisher/SDK.h"
#include "sdk/publisher/TimeKeeper.h"

namespace Ambercrest {
namespace {

constexpr double HeartbeatInterval = 30;    // seconds
constexpr double SessionTimeout = 180'000;  // milliseconds

}  // namespace

void SessionController::Begin() {
    _sessionId = Guid::New().ToDigits();
    const Property<int>& sessions = SDK::Properties().UserTotalSessions;
    // Raised before SessionStart is tracked, so the new count is out no later than that event.
    sessions.Set(sessions.Get() + 1);
    SessionStart start;
    start.InstallId = DeviceInfo::InstallId();
    SDK::Track(start);
    // Ends the former Beat; otherwise a new session would add a second stream of heartbeats.
    StopRoutines();
    StartRoutine(Beat());
}

Routine SessionController::Beat() {
    for (;;) {
        co_await RealSeconds(HeartbeatInterval);
        SDK::Track(Heartbeat());
    }
}

void SessionController::OnFocus(bool focus) {
    const double now = TimeKeeper::Local();
    if (!focus) {
        _focusOutTime = now;
        SDK::Track(FocusOut());
        return;
    }
    if (!_focusOutTime) return;
    const double away = now - *_focusOutTime;
    _focusOutTime.reset();
    // A negative span means the clock was set back. 200,000 ms away begins a session, 60,000 ms
    // gives FocusIn.
    if (away > SessionTimeout || away < 0) {
        Begin();
    } else {
        SDK::Track(FocusIn());
    }
}

}  // namespace Ambercrest
