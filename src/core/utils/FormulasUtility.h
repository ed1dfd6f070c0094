#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace game {

struct FormulasUtility {
    // What it costs to skip the rest of a waiting time: the part of the full price that is still ahead,
    // rounded up, and at least 1.
    static int GetValueByTimeDependence(int maxValue, int currentTime, int totalTime) {
        if (totalTime <= 0) return 1;
        const float value = std::ceil(float(int64_t(maxValue) * currentTime) / float(totalTime));
        return int(std::clamp(value, 1.0f, 2e9f));
    }
};

}  // namespace game
