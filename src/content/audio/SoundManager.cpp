/*
 * Plays clips on audio sources that all sit on one scene object, grouped by channel. Initialize
 * must come first, since it makes that object; AddressablesLoaded then loads the mixer and gives
 * each channel its first source, and until then requests to play are dropped. A request goes from
 * name to clip name, is loaded asynchronously, and only in the answer gets a source. Music has a
 * single source, whose clip changes through a volume fade, and _currentMusicClip remembers what to
 * play when the player switches music on again.
 */
#include "content/audio/SoundManager.h"

#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "content/audio/SoundController.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Random.h"
#include "engine/scene/Scenes.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"

namespace game {

namespace {

constexpr std::string_view FirstLocationMusic = "QV_Music_Location_01";

// Clips that are there several times, numbered from 1.
constexpr std::pair<std::string_view, int> Variants[] = {
    {FirstLocationMusic, 3},
    {"QV_Sound_UI_Dialogue_Words_Appear", 3},
    {"QV_Sound_UI_Sfx_Field_Harvesting", 4},
    {"QV_Sound_UI_Sfx_Planting", 4},
};

// A name in the table gets a number drawn from 1, so "QV_Sound_UI_Sfx_Planting" may become
// "QV_Sound_UI_Sfx_Planting_3"; any other name comes back unchanged. This must run before
// ClipExists, which looks for the numbered clip.
std::string CheckNameForRandom(std::string_view name) {
    for (const auto& [varied, count] : Variants)
        if (name == varied)
            return std::string(name) + "_" + std::to_string(Random::Shared().Int(1, count + 1));
    return std::string(name);
}

}  // namespace

// --- sources ---

void SoundManager::Initialize() {
    BaseAddressableManager::Initialize();
    // A second call would otherwise leave the former object and its sources behind, as the object
    // outlives scene loads.
    if (_soundManagerGO) _soundManagerGO->Destroy();
    _soundManagerGO = &Engine::Scenes().AddObject("AudioSource");
    _soundManagerGO->SurviveSceneLoads();
    SoundController::Init(this);
}

void SoundManager::AddressablesLoaded(std::function<void()> next) {
    // The mixer comes first, for AddSource reads its groups.
    _audioMixer = AddressablesManager().Loader().LoadAssetSync<AudioMixer>(AddressablesPath::AudioMixer);
    for (const TypeSounds type :
         {TypeSounds::Ambient, TypeSounds::CutScene, TypeSounds::Jingle, TypeSounds::Location,
          TypeSounds::Music, TypeSounds::UI, TypeSounds::UISfx}) {
        const bool list = type == TypeSounds::Jingle || type == TypeSounds::Location ||
                          type == TypeSounds::UI || type == TypeSounds::UISfx;
        _channels[size_t(type)].Mode = list ? SoundChannelMode::List : SoundChannelMode::One;
        AddSource(type);
    }
    // Set before next, so that whatever next starts can already play.
    _isAddressablesLoaded = true;
    next();
}

void SoundManager::OnDispose() {
    _channels = {};
}

// Null without the scene object, and then the channel stays empty. The channel's number is also
// the index of its mixer group: Music, 5, takes Groups()[5]. When the mixer has too few groups,
// the source is added without one.
AudioSource* SoundManager::AddSource(TypeSounds type) {
    if (!_soundManagerGO) return nullptr;
    AudioSource& source = _soundManagerGO->Add<AudioSource>();
    if (_audioMixer && size_t(type) < _audioMixer->Groups().size())
        source.SetGroup(_audioMixer->Groups()[size_t(type)]);
    _channels[size_t(type)].Sources.push_back(&source);
    return &source;
}

// In a List channel the first idle source is taken, and a new one is added only while there are
// fewer than three. With three UI clips sounding, a fourth takes the first source and cuts its
// clip off. A One channel hands out its front source, busy or not.
AudioSource* SoundManager::TryGetAudioSource(TypeSounds type) {
    SoundChannel& channel = _channels[size_t(type)];
    if (channel.Sources.empty()) return nullptr;
    if (channel.Mode == SoundChannelMode::One) return channel.Sources.front().Get();
    for (const Ref<AudioSource>& source : channel.Sources)
        if (source && !source->IsPlaying()) return source.Get();
    if (channel.Sources.size() >= _maxCountSourceInList) return channel.Sources.front().Get();
    return AddSource(type);
}

template <class Function>
void SoundManager::ForEachSource(Function function) {
    for (size_t type = 0; type < _channels.size(); ++type) {
        if (type == size_t(TypeSounds::Music)) continue;
        for (const Ref<AudioSource>& source : _channels[type].Sources)
            if (source) function(*source);
    }
}

// --- clips ---

bool SoundManager::ClipExists(const std::string& name) {
    return AddressablesManager().Loader().AddressableResourceExists<AudioClip>(
        AddressablesPath::SoundPath(name));
}

void SoundManager::LoadClip(const std::string& name, std::function<void(Clip)> loaded) {
    // Answers in the order of the requests: a sound that is started and stopped at once stays silent.
    AddressablesManager().Loader().LoadAssetAsync<AudioClip>(AddressablesPath::SoundPath(name),
                                                             whileAlive(this, std::move(loaded)));
}

// --- sounds ---

void SoundManager::PlaySound(std::string_view name, TypeSounds type, bool loop) {
    if (!_isAddressablesLoaded || !IsSoundOn()) return;
    const std::string clipName = CheckNameForRandom(name);
    if (!ClipExists(clipName)) {
        MVC::Log::Error(Channel::Error, "[SoundManager][PlaySound] Clip not found: " + clipName);
        return;
    }
    LoadClip(clipName, [this, clipName, type, loop](const Clip& clip) {
        if (!clip) {
            MVC::Log::Error(Channel::Error, "[SoundManagerData][ClipPlayError]:No clip ID " + clipName);
            return;
        }
        // Asked again, because the player may have switched sound off while the clip was loading.
        AudioSource* source = IsSoundOn() ? TryGetAudioSource(type) : nullptr;
        // A loop, such as steps, is heard once however many walk.
        if (!source || (loop && IsPlaying(clip, type))) return;
        source->SetClip(clip);
        source->SetLooping(loop);
        source->Play();
    });
}

bool SoundManager::IsPlaying(const Clip& clip, TypeSounds type) const {
    return std::ranges::any_of(_channels[size_t(type)].Sources, [&](const Ref<AudioSource>& source) {
        return source && source->IsPlaying() && source->Clip() == clip;
    });
}

void SoundManager::StopPlayingSound(std::string_view name, TypeSounds type) {
    LoadClip(std::string(name), [this, type](const Clip& clip) {
        // Without this, a missing clip would compare equal to a source that has none.
        if (!clip) return;
        for (const Ref<AudioSource>& source : _channels[size_t(type)].Sources)
            if (source && source->Clip() == clip) source->Stop();
    });
}

void SoundManager::StopAllPlayingSounds() {
    ForEachSource([](AudioSource& source) { source.Stop(); });
}

void SoundManager::PauseAllPlayingSounds() {
    ForEachSource([](AudioSource& source) { source.Pause(); });
    if (AudioSource* music = TryGetAudioSource(TypeSounds::Music)) music->Pause();
}

void SoundManager::ResumeAllPlayingSounds() {
    // What had ended before stays so, and what the player has switched off since is silent.
    if (IsSoundOn())
        ForEachSource([](AudioSource& source) {
            if (source.IsPaused()) source.Play();
        });
    if (!IsMusicOn()) return;
    if (AudioSource* music = TryGetAudioSource(TypeSounds::Music)) music->Play();
}

// --- music ---

void SoundManager::PlayMusic(std::string_view name) {
    // The music setting isn't asked here: with music off, StartMusic still notes the clip, so that
    // SwitchMusic knows what to play later.
    if (!_isAddressablesLoaded) return;
    const std::string clipName = CheckNameForRandom(name);
    if (!ClipExists(clipName)) {
        MVC::Log::Error(Channel::Error, "[SoundManager][PlayMusic] Clip not found: " + clipName);
        return;
    }
    LoadClip(clipName, [this](const Clip& clip) { StartMusic(clip); });
}

void SoundManager::PlayMusicLocation(std::string_view name) {
    if (!_isAddressablesLoaded) return;
    std::string clipName = CheckNameForRandom(name);
    // No error is logged here. A number is drawn for the first location's music too, such as
    // "QV_Music_Location_01_2".
    if (!ClipExists(clipName)) clipName = CheckNameForRandom(FirstLocationMusic);
    LoadClip(clipName, [this](const Clip& clip) { StartMusic(clip); });
}

void SoundManager::StartMusic(const Clip& clip) {
    AudioSource* music = TryGetAudioSource(TypeSounds::Music);
    if (!clip || !music) return;
    _currentMusicClip = clip;
    music->SetLooping(true);
    music->SetMuted(!IsMusicOn());

    // Runs at once or after the fade-out, so it holds its own clip and a Ref to the source, which
    // may be gone by then. An audible change takes 0.25 s down and 0.25 s up.
    const auto start = [this, clip, source = Ref(music)] {
        if (!source) return;
        source->SetClip(clip);
        source->Play();
        MakeMusicFade(1);
    };
    if (!IsMusicOn()) {
        music->SetClip(clip);
    } else if (music->IsPlaying() && music->Volume() > 0) {
        // A further request during this fade kills it together with its start, so only the latest
        // clip is taken up.
        MakeMusicFade(0, start);
    } else {
        // Silent music changes at once, also behind a splash screen, whose end would break off a fade, and
        // the change with it.
        music->SetVolume(0);
        start();
    }
}

void SoundManager::StopPlayingMusic() {
    const Ref<AudioSource> music = TryGetAudioSource(TypeSounds::Music);
    // The pause waits for the fade to reach 0. _currentMusicClip is kept, so SwitchMusic can start
    // the same music again.
    if (music && music->IsPlaying()) MakeMusicFade(0, [music] { music->Pause(); });
}

void SoundManager::MakeMusicFade(float volumeTo, std::function<void()> completion) {
    AudioSource* music = TryGetAudioSource(TypeSounds::Music);
    if (!music) return;
    // Two fades would pull at the same volume; the one before ends here, and its completion
    // doesn't run.
    _tweenMusicFade.Kill();
    _tweenMusicFade = Engine::Tweens().To(Ref(music), &AudioSource::Volume, &AudioSource::SetVolume, volumeTo,
                                          _musicTimeFading);
    _tweenMusicFade.With(Ease::Linear);
    if (completion) _tweenMusicFade.OnComplete(whileAlive(this, std::move(completion)));
}

// --- the player's switches ---

UserSettingsHandler& SoundManager::Settings() const {
    return UserManager().Settings();
}

bool SoundManager::IsSoundOn() const {
    return Settings().Sound();
}

bool SoundManager::IsMusicOn() const {
    return Settings().Music();
}

void SoundManager::SwitchSound(bool enable) {
    // Stopped and not paused, so ResumeAllPlayingSounds won't bring them back; clips still loading
    // are dropped by the second check in PlaySound.
    if (!enable) StopAllPlayingSounds();
    Settings().SetSoundEnable(enable);
}

void SoundManager::SwitchMusic(bool enable) {
    // Stored before anything plays, since StartMusic reads the setting to mute or start the
    // source.
    Settings().SetMusicEnable(enable);
    if (enable && _currentMusicClip) {
        PlayMusic(_currentMusicClip->Name());
    } else {
        StopPlayingMusic();
    }
}

}  // namespace game
