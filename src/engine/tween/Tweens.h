#pragma once

namespace engine {

// Values that change over time.
class Tweens {};

}  // namespace engine
