#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/managers/ManagersBinder.h"
#include "core/types/LocationOpenType.h"
#include "engine/base/Time.h"

namespace game {

class AnalyticsDataHandler;

// Points that the start of the game passes. Once it is over, analytics are told when each was reached.
enum class LoadingPoint {
    Start,
    PrivacyPolicyOpen,
    PrivacyPolicyClose,
    MirabeamABTest,
    DesignModelLoaded,
    CheckGameForceUpdate,
    InitializeLocation,
    Count
};

// Remembers when the start of the game passed each LoadingPoint, and writes places and names as the analytics
// services know them.
class AnalyticsHelper : public ManagersBinder {
public:
    AnalyticsHelper(ManagersContexts& context, const AnalyticsDataHandler& data)
        : ManagersBinder(context), _data(data) {}

    void SetTime(LoadingPoint point);
    // Milliseconds from the start to this point; 0 when the start did not come by it.
    double GetTime(LoadingPoint point) const { return GetTime(_times[size_t(point)]); }
    double GetTime(DateTime time) const;  // the same to any moment of Clock::SteadyUtc

    // Where something was bought, spent or won: "Store_Workers", "ReefHollow_Field".
    std::string GetTriggerSourceId(LocationOpenType openType) const;
    // The text without its blanks; "Empty" for none.
    static std::string ReplaceWhitespace(std::string_view text);

private:
    const AnalyticsDataHandler& _data;
    std::array<DateTime, size_t(LoadingPoint::Count)> _times;
};

}  // namespace game
