/*
 * Carries events out of the game. Send writes an event to the log, hands a copy to the back office
 * and moves the original on to the publisher, while SendToBackOffice packs the values into
 * CustomParams and then keeps the event in the record. Where Defines::WINDOWS is true both return
 * at once, so nothing is sent, logged or recorded.
 */
#include "analytics/AnalyticsEvent.h"

#include <algorithm>

#include "analytics/backoffice/BackOffice.h"
#include "analytics/backoffice/CustomParams.h"
#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "sdk/publisher/SDK.h"

namespace game {

const AnalyticsValue* AnalyticsEvent::Find(std::string_view key) const {
    const auto found = std::ranges::find(Parameters, key, [](const auto& entry) { return entry.first; });
    return found != Parameters.end() ? &found->second : nullptr;
}

void AnalyticsSink::Send(AnalyticsEvent event) {
    if (Defines::WINDOWS) return;
    if (MVC::Log::Current().Takes(MessageType::Log, Channel::Analytics)) {
        std::string text = "<color=green>BO name:</color> " + event.Name + "\n";
        for (const auto& [key, value] : event.Parameters)
            text += Format("{0} {1}\n", key,
                           value.IsNumber() || value.IsBool() ? value.Write() : value.AsString());
        MVC::Log::Info(Channel::Analytics, "{0}", text);
    }
    // Has to come before Track, which moves the name and the values out of the event.
    SendToBackOffice(event);
    Ambercrest::SDK::Track(Ambercrest::CustomEvent(std::move(event.Name), std::move(event.Parameters)));
}

void AnalyticsSink::SendToBackOffice(AnalyticsEvent event) {
    if (Defines::WINDOWS) return;
    CustomParams params;
    for (const auto& [key, value] : event.Parameters)
        params.Put(key, value);
    BackOffice::SendEvent(event.Name, params);
    constexpr size_t kept = 200;
    // At 200 entries the oldest goes first, so the record never grows beyond that.
    if (_record.size() == kept) _record.erase(_record.begin());
    _record.push_back(std::move(event));
}

}  // namespace game
