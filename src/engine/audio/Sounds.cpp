/*
 * Connects the mixer to an SDL device, whose thread calls Render whenever it needs more sound.
 * Pause closes the device and Resume opens a new one, while the mixer keeps its voices and their
 * positions. Looping voices that begin without a device are remembered, and join the mixer once
 * one opens.
 */
#include "engine/audio/Sounds.h"

#include <SDL.h>

#include <utility>

#include "engine/Engine.h"
#include "engine/base/Console.h"

namespace engine {

Sounds::Sounds() {
    if (!Engine::Settings().Window) return;
    Open();
}

void Sounds::Open() {
    if (!SDL_WasInit(SDL_INIT_AUDIO) && SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        Console::Warning(std::string("No sound: ") + SDL_GetError());
        return;
    }
    SDL_AudioSpec spec{};
    spec.freq = AudioStream::Rate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = 1024;
    spec.userdata = &_mixer;
    spec.callback = [](void* mixer, Uint8* bytes, int length) {
        static_cast<Mixer*>(mixer)->Render({reinterpret_cast<float*>(bytes), size_t(length) / sizeof(float)});
    };
    // With no changes allowed, SDL converts for the hardware itself, so the callback gets exactly
    // this format.
    _device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    if (!_device) {
        Console::Warning(std::string("No sound: ") + SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);  // the next time another driver may have a device
        return;
    }
    // A new device starts paused, so these voices are in the mixer before the first callback.
    // Those whose owner has let go of them are skipped.
    for (const std::weak_ptr<Voice>& each : std::exchange(_unheard, {}))
        if (auto voice = each.lock()) _mixer.Add(std::move(voice));
    SDL_PauseAudioDevice(_device, 0);
}

Sounds::~Sounds() {
    // The device must be closed before the mixer goes, since its callback uses the mixer.
    if (_device) SDL_CloseAudioDevice(_device);
    if (Engine::Settings().Window) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Sounds::Pause() {
    if (!Engine::Settings().Window) return;
    if (_device) SDL_CloseAudioDevice(std::exchange(_device, 0));
    _isPaused = true;  // also without a device: there may be one afterwards
}

void Sounds::Resume() {
    if (std::exchange(_isPaused, false)) Open();
}

void Sounds::Play(std::shared_ptr<Voice> voice) {
    if (_device || _isPaused) return _mixer.Add(std::move(voice));
    // A sound that plays once would come too late when a device appears, so it is dropped.
    if (!voice->Loop) return;
    std::erase_if(_unheard, [](const auto& each) { return each.expired(); });
    _unheard.emplace_back(voice);
}

}  // namespace engine
