#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "core/Game.h"

namespace game {

using AnalyticsValue = std::variant<int, double, std::string>;

// Something that happened in the game, as the analytics services are told of it. The values stand in the
// order in which the services expect them.
struct AnalyticsEvent {
    std::string Name;
    std::vector<std::pair<std::string, AnalyticsValue>> Parameters;

    // Null when the event has no such value.
    const AnalyticsValue* Find(std::string_view key) const;
};

// Takes the events on their way out, and remembers the latest.
class AnalyticsSink {
public:
    // To the back office and the publisher. The log shows it, in the channel Analytics.
    void Send(AnalyticsEvent event);
    // Without the publisher, and without the log.
    void SendToBackOffice(AnalyticsEvent event);

    // The latest events, the oldest first.
    const std::vector<AnalyticsEvent>& Record() const { return _record; }

private:
    std::vector<AnalyticsEvent> _record;
};

}  // namespace game
