#include "analytics/AnalyticsEvent.h"

#include <algorithm>

#include "core/log/Log.h"

namespace game {

const AnalyticsValue* AnalyticsEvent::Find(std::string_view key) const {
    const auto found = std::ranges::find(Parameters, key, [](const auto& entry) { return entry.first; });
    return found != Parameters.end() ? &found->second : nullptr;
}

void AnalyticsSink::Send(AnalyticsEvent event) {
    if (MVC::Log::Current().Takes(MessageType::Log, Channel::Analytics)) {
        std::string text = "<color=green>BO name:</color> " + event.Name + "\n";
        for (const auto& [key, value] : event.Parameters)
            text += std::visit([&name = key](const auto& shown) { return Format("{0} {1}\n", name, shown); },
                               value);
        MVC::Log::Info(Channel::Analytics, "{0}", text);
    }
    constexpr size_t kept = 200;
    if (_record.size() == kept) _record.erase(_record.begin());
    _record.push_back(std::move(event));
}

}  // namespace game
