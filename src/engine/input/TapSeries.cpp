#include "engine/input/TapSeries.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

constexpr double ReadingTime = 0.5;
constexpr double LongestEffect = 1;  // seconds, after which hurried taps count again in any case

double Now() {
    return Engine::Frame().RealTime();
}

}  // namespace

void TapSeries::End(SceneObject* meant) {
    _end = Now();
    _pause = Hurried;
    _meant = meant;
}

void TapSeries::GiveTimeToRead() {
    _pause = ReadingTime;
    _lastTime = Now();  // the player begins to read now, whenever the last tap was
}

bool TapSeries::OnPress(const PointerEvent& press) {
    const bool goesOn = Now() - _end < LongestEffect && Now() - _lastTime < _pause &&
                        Engine::Input().IsOneSpot(press.Position, _lastPosition);
    if (!goesOn) _end = LongAgo;
    _lastPosition = press.Position;
    _lastTime = Now();
    const bool isMeant = _meant && press.Over && press.Over->IsChildOf(*_meant);
    return goesOn && !isMeant;
}

// A finger that was held is in no hurry.
void TapSeries::OnRelease(Vec2 position) {
    const bool isHurried = Now() - _lastTime < Hurried;
    _lastPosition = position;
    _lastTime = isHurried ? Now() : LongAgo;
}

}  // namespace engine
