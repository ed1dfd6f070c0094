/*
 * Bends the progress of a change by one of a few curves, and finds such a bend by its name. Only
 * the slow beginnings are stored; Apply mirrors them for the other forms.
 */
#include "engine/tween/Ease.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace engine {
namespace {

// In the order of Ease, since FindEase turns the index into the value.
constexpr std::string_view Names[] = {"Linear",  "InSine",    "OutSine",  "InOutSine", "InQuad",
                                      "OutQuad", "InOutQuad", "InCubic",  "OutCubic",  "InOutCubic",
                                      "InBack",  "OutBack",   "InOutBack"};

// The curves as they begin slowly; the other two forms follow from that. In the order of Ease.
constexpr float (*Curves[])(float) = {
    [](float t) { return 1 - std::cos(t * 1.57079633f); }, [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * (2.70158f * t - 1.70158f); },  // a tenth beyond
};

}  // namespace

// OutQuad is 5, so its index is 4: curve 1, the square, in form 1, mirrored. At time 0.5 that
// gives 1 - 0.25 = 0.75.
float Apply(Ease ease, float time) {
    if (ease == Ease::Linear) return time;
    const int index = int(ease) - 1;
    const auto curve = Curves[index / 3];
    switch (index % 3) {
        case 0:
            return curve(time);
        case 1:
            return 1 - curve(1 - time);
        default:
            return time < 0.5f ? curve(2 * time) / 2 : 1 - curve(2 - 2 * time) / 2;
    }
}

Ease FindEase(std::string_view name) {
    const auto found = std::ranges::find(Names, name);
    return found == std::end(Names) ? DefaultEase : Ease(found - std::begin(Names));
}

}  // namespace engine
