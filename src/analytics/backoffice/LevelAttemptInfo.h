#pragma once

#include <array>
#include <limits>
#include <string>

#include "analytics/backoffice/CustomParams.h"
#include "engine/base/Time.h"

namespace game {

// One attempt at a level of a puzzle, for BackOffice::LevelAttempt. What is absent is not sent.
struct LevelAttemptInfo {
    static constexpr int Absent = std::numeric_limits<int>::min();
    using Five = std::array<int, 5>;
    static constexpr Five NoneOfFive = {Absent, Absent, Absent, Absent, Absent};

    int BundleVersion = 0;
    std::string ABGroup;
    bool IsTutorial = false;
    int TypeId = 0, LevelId = 0;
    std::array<int, 4> Goals{}, TilesRec{};
    int StepsLim = 0;
    bool Completed = false;
    int AddSteps = 0, BoostsOnLvl = 0, BoostsBeforeLvl = 0, UnusedSteps = 0;
    int GoldValue = 0, CoinsSpent = 0;
    bool NewDepositor = false;
    double Gross = 0;
    int CompletedType = 0;

    int LevelVer = Absent;
    DateTime LevelVerDate = DateTime::FromUnix(0);  // sent if it is more than three days after that
    int Crown = Absent;
    int IsDepositorClient = Absent;  // 1 or 0
    Five BeforeLvlBoosters = NoneOfFive, OnLvlBoosters = NoneOfFive, EventsAvailable = NoneOfFive;

    CustomParams ToCustomParams() const;
};

}  // namespace game
