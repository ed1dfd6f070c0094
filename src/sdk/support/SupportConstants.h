#pragma once

#include <string_view>

namespace KelvorinSDK {

struct SupportConstants {
    static constexpr std::string_view SUPPORT_VERSION = "2.0.0";
    static constexpr std::string_view LOG_TYPE = "SUPPORT";
    static constexpr std::string_view SUPPORT_SHEET = "support";  // of all texts
    static constexpr float UPDATE_TASK_INTERVAL = 60;             // seconds between two looks for news
};

}  // namespace KelvorinSDK
