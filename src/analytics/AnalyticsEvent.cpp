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
            text += std::visit([&name = key](const auto& shown) { return Format("{0} {1}\n", name, shown); },
                               value);
        MVC::Log::Info(Channel::Analytics, "{0}", text);
    }
    Json::Object properties;
    for (const auto& [key, value] : event.Parameters)
        properties.emplace_back(key, std::visit([](const auto& each) { return Json(each); }, value));
    std::string name = event.Name;
    SendToBackOffice(std::move(event));
    Ambercrest::SDK::Track(Ambercrest::CustomEvent(std::move(name), std::move(properties)));
}

void AnalyticsSink::SendToBackOffice(AnalyticsEvent event) {
    if (Defines::WINDOWS) return;
    CustomParams params;
    for (const auto& [key, value] : event.Parameters)
        std::visit([&name = key, &params](const auto& each) { params.Put(name, each); }, value);
    BackOffice::SendEvent(event.Name, params);
    constexpr size_t kept = 200;
    if (_record.size() == kept) _record.erase(_record.begin());
    _record.push_back(std::move(event));
}

}  // namespace game
