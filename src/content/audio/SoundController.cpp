/*
 * Static front for the sound manager, so that callers need no access to it. Plain calls are passed
 * on, while the game's events are first turned into clips, by tables for resources, market windows
 * and animals, or by building a clip name for debris. Init has to come before any of the calls
 * that play, stop or ask something, as they use the manager unchecked.
 */
#include "content/audio/SoundController.h"

#include <algorithm>
#include <span>
#include <string>

#include "content/audio/SoundManager.h"

namespace game {

namespace {

// Set by Init and not owned here.
SoundManager* manager = nullptr;
// Shared by sound and music. It carries no value, so a listener has to ask IsSoundOn and IsMusicOn
// for the new state.
OneListener<> switched;

// A thing, by the name of its value, and what is heard of it.
struct SoundOf {
    // Views string literals in the tables below, which outlive the program's use of them.
    std::string_view Thing;
    SoundsUISfxName Sound;
};

using Sfx = SoundsUISfxName;

// A resource that is not listed makes no sound, since PlayResourceSound ignores the result of the
// search.
constexpr SoundOf ResourceSounds[] = {
    {"Resource_2031", Sfx::QV_Sound_UI_Sfx_Gather_Resource_2031},
    {"Resource_2032", Sfx::QV_Sound_UI_Sfx_Gather_Resource_2032},
    {"Resource_2033", Sfx::QV_Sound_UI_Sfx_Gather_Resource_2033},
    {"Resource_2051", Sfx::QV_Sound_UI_Sfx_Gather_Resource_2051},
    {"Resource_4001", Sfx::QV_Sound_UI_Sfx_Use_Resource_4001},
    {"Resource_4002", Sfx::QV_Sound_UI_Sfx_Use_Resource_4002},
    {"Resource_4003", Sfx::QV_Sound_UI_Sfx_Use_Resource_4003},
    {"Resource_4004", Sfx::QV_Sound_UI_Sfx_Use_Resource_4004},
    {"Resource_4011", Sfx::QV_Sound_UI_Sfx_Use_Resource_4005},  // the clip has the number of another one
};

// Keyed by the window that an object is taken from, not by the object. Animals are the exception
// and have their own table.
constexpr SoundOf MarketSounds[] = {
    {"WindowMarketBuildings", Sfx::QV_Sound_UI_Sfx_Drag_Building_From_Market_Main},
    {"WindowMarketExpPoints", Sfx::QV_Sound_UI_Sfx_Drag_Building_From_Market_EP},
    {"WindowMarketWorkers", Sfx::QV_Sound_UI_Sfx_Drag_Building_From_Market_Worker},
    {"WindowMarketDecoration", Sfx::QV_Sound_UI_Sfx_Drag_Building_From_Market_Decor},
    {"WindowMarketFences", Sfx::QV_Sound_UI_Sfx_Drag_Building_From_Market_Fence},
};

// Numbers that differ by ten share a clip: Animal_2 and Animal_12 sound the same.
constexpr SoundOf AnimalSounds[] = {
    {"Animal_1", Sfx::QV_Sound_UI_Sfx_Drag_Animal_From_Market_JellyFish},
    {"Animal_11", Sfx::QV_Sound_UI_Sfx_Drag_Animal_From_Market_JellyFish},
    {"Animal_2", Sfx::QV_Sound_UI_Sfx_Drag_Animal_From_Market_Oyser},
    {"Animal_12", Sfx::QV_Sound_UI_Sfx_Drag_Animal_From_Market_Oyser},
    {"Animal_3", Sfx::QV_Sound_UI_Sfx_Drag_Animal_From_Market_SeaHorse},
    {"Animal_13", Sfx::QV_Sound_UI_Sfx_Drag_Animal_From_Market_SeaHorse},
};

// Plays the sound of the first entry with exactly this name. False means that nothing was played,
// which lets the caller choose a substitute.
bool PlayFrom(std::span<const SoundOf> sounds, std::string_view thing) {
    const auto found = std::ranges::find(sounds, thing, &SoundOf::Thing);
    if (found == sounds.end()) return false;
    SoundController::PlaySound(found->Sound);
    return true;
}

// What debris is made of is a part of its animation's name; it may be made of several things.
void PlayDebris(std::string_view animationName, std::string_view before, std::string_view after,
                TypeSounds type) {
    // The word sought in the animation's name, then the one used in the clip's name. They differ
    // for "Stones", whose clips say "Stone".
    constexpr std::pair<std::string_view, std::string_view> Kinds[] = {
        {"Trees", "Trees"}, {"Stones", "Stone"}, {"Soft", "Soft"}, {"Hard", "Hard"}};
    for (const auto& [word, kind] : Kinds) {
        // Goes on after a match as well, so a name with both "Trees" and "Stones" starts two
        // sounds. The search minds capitals.
        if (animationName.find(word) == std::string_view::npos) continue;
        SoundController::PlaySound(std::string(before) + std::string(kind) + std::string(after), type);
    }
}

}  // namespace

void SoundController::Init(SoundManager* soundManager) {
    manager = soundManager;
}

void SoundController::PlaySound(std::string_view name, TypeSounds type, bool loop) {
    manager->PlaySound(name, type, loop);
}
void SoundController::StopSound(std::string_view audioClipName, TypeSounds typeSounds) {
    manager->StopPlayingSound(audioClipName, typeSounds);
}

// The flag has no effect; the music starts the same way with either value.
void SoundController::PlayMusic(std::string_view soundName, bool) {
    manager->PlayMusic(soundName);
}
// Expects the location's name without a prefix, which is added here.
void SoundController::PlayMusicLocation(std::string_view locationType) {
    manager->PlayMusicLocation("QV_Music_" + std::string(locationType));
}
// The name is ignored: whatever music the manager is playing stops.
void SoundController::StopMusic(MusicName) {
    manager->StopPlayingMusic();
}
void SoundController::MakeMusicFade(float to) {
    manager->MakeMusicFade(to);
}

void SoundController::StopAll() {
    manager->StopAllPlayingSounds();
}
void SoundController::PauseAll() {
    manager->PauseAllPlayingSounds();
}
void SoundController::ResumeAll() {
    manager->ResumeAllPlayingSounds();
}

bool SoundController::IsSoundOn() {
    return manager->IsSoundOn();
}
bool SoundController::IsMusicOn() {
    return manager->IsMusicOn();
}
void SoundController::SwitchSound(bool soundEnable) {
    manager->SwitchSound(soundEnable);
    // Told after the manager has switched, so a listener that asks gets the new state. It is told
    // even if the value is the same as before.
    switched.Invoke();
}
void SoundController::SwitchMusic(bool musicEnable) {
    manager->SwitchMusic(musicEnable);
    switched.Invoke();
}
Listeners<>& SoundController::SWITCH() {
    return switched;
}

// Fades the music to 0 for the journey. OnSplashHide has to follow, since it ends the travel clip
// begun here and brings the music back to 1.
void SoundController::OnSplashShow() {
    MakeMusicFade(0);
    PlaySound(SoundsUIName::QV_Sound_UI_Map_Start_Travell);
    PlaySound(SoundsUIName::QV_Sound_UI_Map_Travell_Loop, true);
}
void SoundController::OnSplashHide() {
    // Must name the same clip that OnSplashShow started, or that one would not be stopped.
    StopSound(SoundsUIName::QV_Sound_UI_Map_Travell_Loop);
    PlaySound(SoundsUIName::QV_Sound_UI_Map_End_Travell);
    MakeMusicFade(1);
}

void SoundController::PlayResourceSound(std::string_view type) {
    PlayFrom(ResourceSounds, type);
}

void SoundController::PlayMarketSound(std::string_view openType, std::string_view mapObjectType) {
    // For animals the window says too little, so the object decides. An unlisted animal stays
    // silent, whereas an unlisted window falls back to the button's click below.
    if (openType == "WindowMarketAnimals") {
        PlayFrom(AnimalSounds, mapObjectType);
    } else if (!PlayFrom(MarketSounds, openType)) {
        PlaySound(NameOf(SoundsUIName::QV_Sound_UI_Button_1), TypeSounds::UISfx);
    }
}

void SoundController::PlayRemoveDebrisSound(std::string_view characterType, std::string_view animationName) {
    // The worker's suffix serves twice, to recognise the character and to end the clip's name:
    // "Character_Borlo" with "Stones" in the animation plays
    // "QV_Sound_Loc_RemovingDebris_Stone_Borlo". Other characters make no sound.
    for (const std::string_view worker : {"_Tidewick", "_Borlo"})
        if (characterType == "Character" + std::string(worker))
            PlayDebris(animationName, "QV_Sound_Loc_RemovingDebris_", worker, TypeSounds::Location);
}

void SoundController::PlayTapDebrisSound(std::string_view animationName) {
    // A tap involves no worker, so the suffix is empty: "Hard" gives
    // "QV_Sound_UI_Tap_Debris_Hard".
    PlayDebris(animationName, "QV_Sound_UI_Tap_Debris_", "", TypeSounds::UI);
}

void SoundController::PlayCollectProductSound(std::string_view type) {
    // Other types are silent here.
    if (type == "Building_Craft_2") PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Resource_Food);
}

}  // namespace game
