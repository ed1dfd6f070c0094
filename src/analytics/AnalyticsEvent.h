#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/Game.h"
#include "engine/base/Json.h"

namespace game {

using AnalyticsValue = Json;  // a number, a text, true or false; null for a text that is missing

// Something that happened in the game, as the analytics services are told of it. The values stand in the
// order in which the services expect them.
struct AnalyticsEvent {
    std::string Name;
    Json::Object Parameters;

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
