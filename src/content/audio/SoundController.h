#pragma once

#include <string_view>

#include "content/audio/SoundNames.h"
#include "core/events/OneListener.h"
#include "core/records/Enum.h"

namespace game {

class SoundManager;
enum class CharacterType;
enum class GameValue;
enum class LocationOpenType;
enum class LocationType;

// Where the game asks for sounds:
//
//     SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
class SoundController {
public:
    static void Init(SoundManager* soundManager);

    template <class SoundName>
    static void PlaySound(SoundName soundName, bool loop = false) {
        PlaySound(NameOf(soundName), channelOf(soundName), loop);
    }
    static void PlaySound(std::string_view name, TypeSounds type, bool loop = false);
    template <class SoundName>
    static void StopSound(SoundName soundName) {
        StopSound(NameOf(soundName), channelOf(soundName));
    }
    static void StopSound(std::string_view audioClipName, TypeSounds typeSounds);

    // One piece of music plays at a time, and always goes round, whatever the arguments say.
    static void PlayMusic(MusicName soundName, bool loop = true) { PlayMusic(NameOf(soundName), loop); }
    static void PlayMusic(std::string_view soundName, bool loop = true);
    static void PlayMusicLocation(LocationType type) { PlayMusicLocation(NameOf(type)); }
    static void PlayMusicLocation(std::string_view locationType);
    static void StopMusic(MusicName soundName = MusicName::None);
    static void MakeMusicFade(float to);

    static void StopAll();
    static void PauseAll();
    static void ResumeAll();

    static bool IsSoundOn();
    static bool IsMusicOn();
    static void SwitchSound(bool soundEnable);
    static void SwitchMusic(bool musicEnable);
    static Listeners<>& SWITCH();  // after each switch of sound or music

    // A journey is heard while a splash screen hides the change of scenes.
    static void OnSplashShow();
    static void OnSplashHide();

    // --- sounds that depend on what they are for. Some things have none ---

    static void PlayResourceSound(GameValue type) { PlayResourceSound(NameOf(type)); }
    static void PlayMarketSound(LocationOpenType openType, std::string_view mapObjectType) {
        PlayMarketSound(NameOf(openType), mapObjectType);
    }
    static void PlayRemoveDebrisSound(CharacterType type, std::string_view animationName) {
        PlayRemoveDebrisSound(NameOf(type), animationName);
    }
    static void PlayTapDebrisSound(std::string_view animationName);
    static void PlayCollectProductSound(std::string_view type);

    // The same by the names of the values.
    static void PlayResourceSound(std::string_view type);
    static void PlayMarketSound(std::string_view openType, std::string_view mapObjectType);
    static void PlayRemoveDebrisSound(std::string_view characterType, std::string_view animationName);
};

}  // namespace game
