#pragma once

#include "engine/scene/Component.h"
#include "sdk/publisher/Ambercrest.h"

namespace Ambercrest {

// How the game runs: frames a second and memory.
class TechInfo : public Component {
public:
    static int UsedMemory();  // all in megabytes
    static int SystemMemorySize();
    static int GraphicsMemorySize();

    // The average of the last stretch that was measured. It stays the same while nothing is measured.
    static float AverageFps();
    static bool MeasureFps();
    static void SetMeasureFps(bool measure);
    // How long a stretch is: 0.2 to 10 seconds.
    static float AverageFpsFrameLength();
    static void SetAverageFpsFrameLength(float seconds);

    void OnStart() override { StartRoutine(Measure()); }
    void OnDestroy() override;

private:
    static Routine Measure();
};

}  // namespace Ambercrest
