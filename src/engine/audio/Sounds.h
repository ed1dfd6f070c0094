#pragma once

#include <memory>
#include <vector>

#include "engine/audio/Mixer.h"

namespace engine {

// Plays all sounds of the program. Clips are played by AudioSource components; whoever makes sound of another
// kind, such as a film, gives a voice of its own.
//
// Without a window, or on a machine without a sound device, all is silent and otherwise the same.
class Sounds {
public:
    Sounds();
    ~Sounds();
    Sounds(const Sounds&) = delete;
    Sounds& operator=(const Sounds&) = delete;

    void Play(std::shared_ptr<Voice> voice);
    // While the program is in the background the device is closed, as an open one never lets its thread
    // sleep. Afterwards everything goes on where it was.
    void Pause();
    void Resume();

private:
    void Open();

    Mixer _mixer;
    std::vector<std::weak_ptr<Voice>> _unheard;  // what goes on and on, as music, and began without a device
    uint32_t _device = 0;                        // 0: there is none, or it is closed
    bool _isPaused = false;
};

}  // namespace engine
