#pragma once

#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/scene/Component.h"

namespace engine {

class Voice;

// Plays one clip at a time. Whether it plays, and how far it is, follows the engine's clock, so it is the
// same with and without a sound device.
class AudioSource : public Component {
public:
    ~AudioSource() override;

    const std::shared_ptr<const AudioClip>& Clip() const { return _clip; }
    // Stops what is playing, also when the clip is the same.
    void SetClip(std::shared_ptr<const AudioClip> clip);

    void SetLooping(bool loop);
    bool IsMuted() const { return _muted; }
    void SetMuted(bool muted);
    float Volume() const { return _volume; }  // from 0 to 1
    void SetVolume(float volume);
    void SetGroup(const AudioGroup& group);

    // Goes on where it was paused; else from the beginning. A playing source goes on playing.
    void Play();
    void Pause();
    void Stop();
    bool IsPlaying() const { return _state == State::Playing && !IsOver(); }  // false while paused
    bool IsPaused() const { return _state == State::Paused; }

    void OnDisable() override { Stop(); }

private:
    enum class State { Stopped, Playing, Paused };

    bool IsOver() const;
    float Loudness() const { return _muted ? 0 : _volume * _groupVolume; }
    void UpdateVolume();

    std::shared_ptr<const AudioClip> _clip;
    std::shared_ptr<Voice> _voice;
    State _state = State::Stopped;
    int64_t _start = 0;   // when the clip began, in the clock's microseconds
    int64_t _paused = 0;  // when it was paused
    float _volume = 1;
    float _groupVolume = 1;
    bool _loop = false;
    bool _muted = false;
};

}  // namespace engine
