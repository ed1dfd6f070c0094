#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "content/BaseAddressableManager.h"
#include "content/audio/SoundNames.h"
#include "engine/tween/Tweens.h"

namespace engine {
class AudioClip;
class AudioMixer;
class AudioSource;
}  // namespace engine

namespace game {

class UserSettingsHandler;

// Plays the game's sounds and music on their channels; everybody else asks SoundController for them.
// Silent until the content is there, and when the player wants it so.
class SoundManager : public BaseAddressableManager {
public:
    void Initialize() override;
    void AddressablesLoaded(std::function<void()> next) override;
    void OnDispose() override;

    void PlaySound(std::string_view name, TypeSounds type, bool loop);
    // Only the sources that play exactly this clip.
    void StopPlayingSound(std::string_view name, TypeSounds type);

    // Music fades over from what is playing, and always goes round.
    void PlayMusic(std::string_view name);
    // A location without music of its own has that of the first one.
    void PlayMusicLocation(std::string_view name);
    void StopPlayingMusic();
    void MakeMusicFade(float volumeTo, std::function<void()> completion = nullptr);

    void StopAllPlayingSounds();  // the music plays on
    void PauseAllPlayingSounds();
    void ResumeAllPlayingSounds();

    bool IsSoundOn() const;
    bool IsMusicOn() const;
    void SwitchSound(bool enable);
    void SwitchMusic(bool enable);

private:
    using Clip = std::shared_ptr<const AudioClip>;

    // One: a new clip takes the place of the one before. List: clips sound together, up to a limit.
    enum class SoundChannelMode { One, List };
    struct SoundChannel {
        SoundChannelMode Mode = SoundChannelMode::One;
        std::vector<Ref<AudioSource>> Sources;
    };

    UserSettingsHandler& Settings() const;
    bool ClipExists(const std::string& name);
    void LoadClip(const std::string& name, std::function<void(Clip)> loaded);

    AudioSource* AddSource(TypeSounds type);
    AudioSource* TryGetAudioSource(TypeSounds type);
    bool IsPlaying(const Clip& clip, TypeSounds type) const;
    void StartMusic(const Clip& clip);
    template <class Function>
    void ForEachSource(Function function);  // of all channels but the music's

    float _musicTimeFading = 0.25f;  // seconds
    size_t _maxCountSourceInList = 3;

    Ref<SceneObject> _soundManagerGO;  // carries the sources
    std::shared_ptr<const AudioMixer> _audioMixer;
    std::array<SoundChannel, 8> _channels;  // by their TypeSounds
    bool _isAddressablesLoaded = false;

    Tween _tweenMusicFade;
    Clip _currentMusicClip;
};

}  // namespace game
