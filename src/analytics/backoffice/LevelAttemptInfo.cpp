/*
 * Turns an attempt at a level into the named values of an event. The first group of values goes in
 * whatever it holds, apart from absent goals and tiles; the later ones go in only if they are
 * known. The order of the calls is the order of the lines within each kind.
 */
#include "analytics/backoffice/LevelAttemptInfo.h"

namespace game {

CustomParams LevelAttemptInfo::ToCustomParams() const {
    CustomParams params;
    // Numbers start at 1, and an absent element leaves a gap: {Absent, 5, ...} under
    // "OnLvlBooster" gives OnLvlBooster2=5 and no OnLvlBooster1.
    const auto putAll = [&](const std::string& name, const auto& values) {
        for (size_t i = 0; i < values.size(); ++i)
            if (values[i] != Absent) params.Put(name + std::to_string(i + 1), values[i]);
    };
    const auto putIfKnown = [&](std::string_view name, int value) {
        if (value != Absent) params.Put(name, value);
    };
    params.Put("BundleVer", BundleVersion);
    params.Put("ABGroup", ABGroup);
    params.Put("IsTutorial", IsTutorial);
    params.Put("TypeId", TypeId);
    params.Put("LevelId", LevelId);
    putAll("Goal", Goals);
    putAll("TilesRec", TilesRec);
    params.Put("StepsLim", StepsLim);
    params.Put("Completed", Completed);
    params.Put("AddSteps", AddSteps);
    params.Put("BoostsOnLvl", BoostsOnLvl);
    params.Put("BoostsBeforeLvl", BoostsBeforeLvl);
    params.Put("UnusedSteps", UnusedSteps);
    params.Put("GoldValue", GoldValue);
    params.Put("CoinsSpent", CoinsSpent);
    params.Put("NewDepositor", NewDepositor);
    params.Put("Gross", Gross);
    params.Put("CompletedType", CompletedType);

    putIfKnown("LevelVer", LevelVer);
    const Duration since = LevelVerDate - DateTime::FromUnix(0);
    // From 259201 seconds after the start of 1970 on; the default date, 0 seconds, is left out.
    if (since >= Duration::Days(3) + Duration::Seconds(1)) {
        params.Put("LevelVerDate", int64_t(since.Ticks / Duration::TicksPerSecond));
    }
    putIfKnown("Crown", Crown);
    putIfKnown("IsDepositorClient", IsDepositorClient);
    putAll("BeforeLvlBooster", BeforeLvlBoosters);
    putAll("OnLvlBooster", OnLvlBoosters);
    putAll("EventAvailable", EventsAvailable);
    return params;
}

}  // namespace game
