#pragma once

#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// Counts the player's sessions and reports that one is going on. Whoever comes back after a while begins a
// new one.
class SessionController : public Component {
public:
    // The id of the present session; empty before the first.
    const std::string& SessionId() const { return _sessionId; }

    void OnStart() override { Begin(); }
    void OnFocus(bool focus) override;

private:
    void Begin();
    Routine Beat();

    std::string _sessionId;
    std::optional<double> _focusOutTime;  // by the device's clock, in milliseconds
};

}  // namespace Ambercrest
