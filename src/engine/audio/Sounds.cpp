#include "engine/audio/Sounds.h"

#include <SDL.h>

#include <utility>

#include "engine/Engine.h"
#include "engine/base/Console.h"

namespace engine {

Sounds::Sounds() {
    if (!Engine::Settings().Window) return;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        Console::Warning(std::string("No sound: ") + SDL_GetError());
        return;
    }
    Open();
}

void Sounds::Open() {
    SDL_AudioSpec spec{};
    spec.freq = AudioStream::Rate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = 1024;
    spec.userdata = &_mixer;
    spec.callback = [](void* mixer, Uint8* bytes, int length) {
        static_cast<Mixer*>(mixer)->Render({reinterpret_cast<float*>(bytes), size_t(length) / sizeof(float)});
    };
    _device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    if (!_device) {
        Console::Warning(std::string("No sound: ") + SDL_GetError());
        return;
    }
    SDL_PauseAudioDevice(_device, 0);
}

Sounds::~Sounds() {
    if (_device) SDL_CloseAudioDevice(_device);
    if (Engine::Settings().Window) SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Sounds::Pause() {
    if (!_device) return;
    SDL_CloseAudioDevice(std::exchange(_device, 0));
    _isPaused = true;
}

void Sounds::Resume() {
    if (std::exchange(_isPaused, false)) Open();
}

void Sounds::Play(std::shared_ptr<Voice> voice) {
    if (_device || _isPaused) _mixer.Add(std::move(voice));
}

}  // namespace engine
