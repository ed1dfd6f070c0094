/*
 * Reports memory figures from the device and an average frame rate that Measure works out in
 * rounds. Settings and result live in the resident State, so the static methods can use them
 * without a component at hand.
 */
#include "sdk/publisher/TechInfo.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/scene/Frame.h"
#include "sdk/publisher/EngineComponent.h"

namespace Ambercrest {
namespace {

struct State : Tracked {
    float AverageFps = 0;
    float FrameLength = 1;
    bool ShouldMeasure = false;
};

State& GetState() {
    return Engine::Resident<State>();
}

}  // namespace

int TechInfo::UsedMemory() {
    return Engine::Device().UsedMemoryMb();
}
int TechInfo::SystemMemorySize() {
    return Engine::Device().MemoryMb;
}
int TechInfo::GraphicsMemorySize() {
    return Engine::Device().GraphicsMemoryMb;
}

float TechInfo::AverageFps() {
    return GetState().AverageFps;
}
bool TechInfo::MeasureFps() {
    return GetState().ShouldMeasure;
}
void TechInfo::SetMeasureFps(bool measure) {
    GetState().ShouldMeasure = measure;
    // The component is asked for when measuring is switched on; switching off leaves it in place,
    // and Measure waits.
    if (measure) GetEngineComponent<TechInfo>();
}

float TechInfo::AverageFpsFrameLength() {
    return GetState().FrameLength;
}
void TechInfo::SetAverageFpsFrameLength(float seconds) {
    // 0.05 becomes 0.2 and 60 becomes 10. Measure reads the length as a round begins, so a change
    // counts from the next.
    GetState().FrameLength = std::clamp(seconds, 0.2f, 10.0f);
}

Routine TechInfo::Measure() {
    for (;;) {
        co_await Until([] { return GetState().ShouldMeasure; });
        const int64_t frames = Engine::Frame().Count();
        const double start = Engine::Frame().RealTime();
        co_await RealSeconds(GetState().FrameLength);
        // The small addend keeps the divisor above zero; 120 frames in 2 seconds give about 60.
        const double seconds = Engine::Frame().RealTime() - start + 0.00001;
        GetState().AverageFps = float(double(Engine::Frame().Count() - frames) / seconds);
    }
}

void TechInfo::OnDestroy() {
    GetState().AverageFps = 0;
}

}  // namespace Ambercrest
