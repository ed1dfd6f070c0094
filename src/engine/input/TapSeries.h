#pragma once

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

namespace engine {

class PointerEvent;
class SceneObject;

// Hurried taps at one place. Those that still come after End are one too many: they were meant for what was
// there before. Once the player pauses or taps elsewhere, taps count again.
class TapSeries {
public:
    static constexpr double Hurried = 0.35;  // seconds since the last press or release

    // Something else is at that place now. Taps on what lies below `meant` count nevertheless.
    void End(SceneObject* meant);
    // To be called after End if the player has to read first what is there: that takes a longer pause.
    void GiveTimeToRead();
    // In seconds. A finger that stays for as long means what is there now.
    double Pause() const { return _pause; }

    // Gives whether the press is one too many.
    bool OnPress(const PointerEvent& press);
    void OnRelease(Vec2 position);

private:
    static constexpr double LongAgo = -1000;  // before the game began

    Vec2 _lastPosition;  // of a press or release
    double _lastTime = LongAgo;
    double _end = LongAgo;
    double _pause = Hurried;
    Ref<SceneObject> _meant;
};

}  // namespace engine
