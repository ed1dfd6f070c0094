#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

// How a change is spread over its time: slow at the start (In), at the end (Out) or at both. Back overshoots
// a little.
enum class Ease : uint8_t {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InOutBack
};

// What everything moves by that names no ease of its own.
inline constexpr Ease DefaultEase = Ease::OutQuad;

// How much of the change is done when `time`, from 0 to 1, has passed.
float Apply(Ease ease, float time);

// The ease of that name, such as "InOutQuad"; the default for an unknown one.
Ease FindEase(std::string_view name);

}  // namespace engine
