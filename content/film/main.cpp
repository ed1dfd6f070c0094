// Makes the game's films out of its pictures and sounds.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "content/builder/Work.h"
#include "content/film/FilmFile.h"
#include "content/film/Intro.h"
#include "content/sounds/synth/Loudness.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/Files.h"
#include "engine/render/Sprite.h"

using engine::Engine;

namespace {

// Write divides 1000 and 2 * Rate by PicturesPerSecond in whole numbers. A value that leaves a
// remainder in either would let pictures and sound drift apart. 25 gives steps of 40 ms, which
// main repeats as fixed numbers for its single picture.
constexpr int Width = 1280, Height = 720, PicturesPerSecond = 25;
constexpr int Rate = engine::AudioStream::Rate;

// Adds up all cues in one interleaved stereo buffer, left samples at even places and right ones at
// odd places, so each offset in it is twice a count of frames. Cues may overlap; what reaches
// beyond the end is cut off.
std::vector<float> MixSound(std::span<const film::Cue> cues, float seconds) {
    std::vector<float> mix(2 * size_t(seconds * Rate));
    for (const film::Cue& cue : cues) {
        const auto clip = Engine::Assets().Resource<engine::AudioClip>(cue.Sound);
        if (!clip) throw std::runtime_error(std::string("the film needs the sound ") + cue.Sound);
        std::vector<float> frames(2 * size_t((cue.To - cue.From) * Rate));
        // A clip shorter than its cue shrinks the buffer to what was read, so the fade-out ends
        // with the clip and not in silence after it.
        frames.resize(2 * clip->Open()->Read(frames));
        const size_t start = 2 * size_t(cue.From * Rate);
        const float fade = cue.Fade * Rate;
        for (size_t i = 0; i < frames.size() && start + i < mix.size(); ++i) {
            // Frames to the nearer end of the cue. With a fade of 1000 frames, sample 500 is frame
            // 250 and plays at a quarter of the volume.
            const float edge = float(std::min(i, frames.size() - i) / 2);
            // 1.f has to come first: a fade of 0 makes 0 / 0 at the edges, and std::min then
            // returns its first argument.
            mix[start + i] += frames[i] * cue.Volume * std::min(1.f, edge / fade);
        }
    }
    // As loud as the music that is heard before and after it.
    constexpr double MusicLoudness = -20;
    sounds::Sound whole(seconds, false);
    for (size_t i = 0; i < whole.Size(); ++i) {
        whole.Left[i] = mix[2 * i];
        whole.Right[i] = mix[2 * i + 1];
    }
    // Decibels become a factor: a mix measured at -26 needs 6 more, and 10^(6 / 20) is about 2.
    const float gain = float(std::pow(10, (MusicLoudness - sounds::Loudness(whole, true)) / 20));
    for (float& value : mix)
        value *= gain;
    return mix;
}

void Write(const std::string& path, film::Stage& stage, engine::SteppedClock& clock, Engine& engine) {
    film::FilmFile file(path, Width, Height, PicturesPerSecond);
    const std::vector<float> sound = MixSound(film::IntroSound(), film::IntroLength);
    constexpr size_t SoundOfPicture = 2 * Rate / PicturesPerSecond;
    for (int i = 0; i < int(film::IntroLength * PicturesPerSecond); ++i) {
        // The step comes before the capture and the clock moves on last, so picture i shows the
        // moment i * 40 ms, where its slice of the sound starts too.
        engine.Step();
        file.AddPicture(stage.Capture());
        file.AddSound(std::span(sound).subspan(size_t(i) * SoundOfPicture, SoundOfPicture));
        clock.Advance(engine::Duration::Milliseconds(1000 / PicturesPerSecond));
    }
    file.Finish();
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 5 && count != 6) {
        std::fprintf(stderr,
                     "film_builder SOURCES COPIES RESOURCES FILM\n"
                     "film_builder SOURCES COPIES RESOURCES PICTURE.png SECONDS  shows that moment\n");
        return 2;
    }
    try {
        // The engine owns the clock. This pointer stays for advancing it, and is good only while
        // the engine lives.
        auto* clock = new engine::SteppedClock;
        Engine engine({.ResourcesFolder = arguments[3], .Width = Width, .Height = Height, .Window = false},
                      std::unique_ptr<engine::Clock>(clock));
        film::Stage stage;
        film::PlayIntro(stage);
        if (count == 6) {
            // Goes there in the film's own steps, not in one leap, so that whatever runs at each
            // step has run. 0.1 seconds take three steps and end at 120 ms.
            for (double time = std::atof(arguments[5]); time > 0; time -= 0.04) {
                clock->Advance(engine::Duration::Milliseconds(40));
                engine.Step();
            }
            const auto picture = engine::Texture::FromPixels(Width, Height, stage.Capture());
            engine::WriteFile(arguments[4], picture->EncodePng());
            return 0;
        }
        builder::Sources sources(arguments[1], arguments[2]);
        // The key is complete before a single picture is made: the stage's fingerprint covers what
        // is seen, and the loop below adds the contents of each sound file.
        uint64_t key = sources.Hash({"film", "builder"}, stage.Fingerprint());
        for (const film::Cue& cue : film::IntroSound())
            key = builder::Hash(
                engine::ReadFile(arguments[3] + std::string("/") + cue.Sound + ".ogg").value_or(""), key);

        const std::filesystem::path path = arguments[4];
        std::filesystem::create_directories(path.parent_path());
        builder::MakeOnce(sources.WereEdited() ? std::nullopt : std::optional(key), path,
                          [&] { Write(path, stage, *clock, engine); });
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
