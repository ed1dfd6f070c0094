/*
 * Keeps a source's state by the engine's clock and passes it on to a voice, which the mixer reads
 * on its own. Play makes a new voice for each start from the beginning; Pause and Play again reuse
 * the same one. Changes of volume, mute and loop reach the voice at once if there is one, and
 * otherwise wait for the next Play.
 */
#include "engine/audio/AudioSource.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Clock.h"

namespace engine {

AudioSource::~AudioSource() {
    Stop();
}

void AudioSource::SetClip(std::shared_ptr<const AudioClip> clip) {
    // Must come before the new clip is set, as IsOver measures against the length of the old one.
    Stop();
    _clip = std::move(clip);
}

void AudioSource::SetLooping(bool loop) {
    _loop = loop;
    if (_voice) _voice->Loop = loop;
}

void AudioSource::SetMuted(bool muted) {
    _muted = muted;
    UpdateVolume();
}

void AudioSource::SetVolume(float volume) {
    _volume = std::clamp(volume, 0.f, 1.f);
    UpdateVolume();
}

void AudioSource::SetGroup(const AudioGroup& group) {
    _groupVolume = group.Volume;
    UpdateVolume();
}

void AudioSource::UpdateVolume() {
    if (_voice) _voice->Volume = Loudness();
}

void AudioSource::Play() {
    if (!_clip || !IsActive() || IsPlaying()) return;
    const int64_t now = Engine::Clock().Microseconds();
    if (_state == State::Paused) {
        // Moves the start by the length of the pause: started at 2 s, paused at 5 s and resumed at
        // 9 s, the clip counts as begun at 6 s and is still 3 s in.
        _start += now - _paused;
        _voice->Paused = false;
    } else {
        _start = now;
        _voice = std::make_shared<Voice>(_clip->Open(), Loudness(), _loop);
        Engine::Sounds().Play(_voice);
    }
    _state = State::Playing;
}

void AudioSource::Pause() {
    if (!IsPlaying()) return;
    _state = State::Paused;
    _paused = Engine::Clock().Microseconds();
    _voice->Paused = true;
}

void AudioSource::Stop() {
    // A clip that has ended by the clock may still have its last moment to sound.
    if (_voice && !(_state == State::Playing && IsOver())) _voice->Stopped = true;
    _voice = nullptr;
    _state = State::Stopped;
}

bool AudioSource::IsOver() const {
    return !_loop && double(Engine::Clock().Microseconds() - _start) >= _clip->Length() * 1e6;
}

}  // namespace engine
