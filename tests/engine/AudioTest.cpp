/*
 * Checks the sound code at three levels: the mixer on buffers rendered by hand, the audio source
 * against a stepped clock, and the engine's own output with SDL's dummy driver. The streams made
 * here produce known samples, so a gap, a jump or a wrong level shows up in the numbers. In the
 * last test the samples do not matter, only that the stream is still being read after a pause.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <thread>

#include "engine/Engine.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Mixer.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Clock.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"

namespace engine {
namespace {

// Counts up, so that every frame tells where in the stream it comes from.
class Ramp : public AudioStream {
public:
    explicit Ramp(size_t length) : _length(length) {}
    size_t Read(std::span<float> frames) override {
        // Buffers hold a left and a right sample for each frame, hence the half. The count never
        // exceeds what is left, so the subtraction cannot wrap, and a count below the request
        // marks the end.
        const size_t count = std::min(frames.size() / 2, _length - _position);
        for (size_t i = 0; i < count; ++i, ++_position) {
            frames[2 * i] = frames[2 * i + 1] = float(_position) / 10000;
        }
        return count;
    }
    void Rewind() override { _position = 0; }

private:
    size_t _length;
    size_t _position = 0;
};

class Constant : public AudioStream {
public:
    // Never returns less than was asked for, so this stream has no end of its own.
    size_t Read(std::span<float> frames) override {
        std::fill(frames.begin(), frames.end(), 0.5f);
        return frames.size() / 2;
    }
    void Rewind() override {}
};

TEST(Mixer, LoopsWithoutAGap) {
    Mixer mixer;
    const auto voice = std::make_shared<Voice>(std::make_unique<Ramp>(300), 1.f, true);
    mixer.Add(voice);
    std::vector<float> sound(2 * 1024);
    mixer.Render(sound);
    for (size_t i = 0; i < 1024; ++i) {
        // 1024 frames are three rounds of 300 and 124 more. Frame 300 must be 0 again, with no
        // silence in between.
        ASSERT_FLOAT_EQ(sound[2 * i], float(i % 300) / 10000) << i;
    }
    voice->Loop = false;
    // At most one round of 300 frames is left to play, so the buffer ends in silence.
    mixer.Render(sound);
    EXPECT_EQ(sound.back(), 0);
}

TEST(Mixer, NeverJumpsAndNeverClips) {
    Mixer mixer;
    std::vector<std::shared_ptr<Voice>> voices;
    for (int i = 0; i < 8; ++i) {
        mixer.Add(voices.emplace_back(std::make_shared<Voice>(std::make_unique<Constant>(), 1.f, false)));
    }
    std::vector<float> sound(2 * 1024);
    mixer.Render(sound);
    // Eight voices of 0.5 add up to 4, which has to be pressed below 1 and still be loud.
    EXPECT_GT(sound.back(), 0.9f);
    EXPECT_LE(sound.back(), 1.f);

    for (size_t i = 1; i < voices.size(); ++i)
        voices[i]->Stopped = true;
    mixer.Render(sound);
    // A single voice comes through unchanged, so the limit does not touch quiet sound.
    EXPECT_FLOAT_EQ(sound.back(), 0.5f);

    voices[0]->Paused = true;
    mixer.Render(sound);
    EXPECT_EQ(sound.back(), 0);
    voices[0]->Paused = false;
    voices[0]->Volume = 0.5f;
    // The buffer before ended in silence, so the first frame is compared with 0. Going straight to
    // 0.25 would fail here; the volume has to rise over many frames.
    float last = 0;
    mixer.Render(sound);
    for (size_t i = 0; i < sound.size(); i += 2) {
        EXPECT_LT(std::abs(sound[i] - last), 0.01f);
        last = sound[i];
    }
    EXPECT_FLOAT_EQ(last, 0.25f);
}

// The stream it opens is endless, so only the length given here can tell a source when the clip is
// over.
class SilentClip : public AudioClip {
public:
    explicit SilentClip(double length) : AudioClip("clip", length) {}
    std::unique_ptr<AudioStream> Open() const override { return std::make_unique<Constant>(); }
};

TEST(AudioSource, PlaysForTheLengthOfItsClip) {
    auto* clock = new SteppedClock;
    Engine engine({.Window = false}, std::unique_ptr<Clock>(clock));
    AudioSource& source = Engine::Scenes().AddObject("sound").Add<AudioSource>();
    // Moves the clock without an engine step: IsPlaying has to work from the time alone.
    const auto wait = [&](double seconds) { clock->Advance(Duration::Seconds(seconds)); };

    source.Play();
    EXPECT_FALSE(source.IsPlaying()) << "without a clip";

    const auto clip = std::make_shared<SilentClip>(2);
    source.SetClip(clip);
    source.Play();
    wait(1.5);
    EXPECT_TRUE(source.IsPlaying());
    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    wait(10);
    source.Play();
    // 1.5 + 0.4 = 1.9 of 2 seconds, as the 10 seconds of the pause do not count. Another 0.2 goes
    // past the end.
    wait(0.4);
    EXPECT_TRUE(source.IsPlaying()) << "goes on where it was paused";
    wait(0.2);
    EXPECT_FALSE(source.IsPlaying());

    source.Play();
    wait(1.5);
    EXPECT_TRUE(source.IsPlaying()) << "a finished clip starts again";
    source.SetClip(clip);
    EXPECT_FALSE(source.IsPlaying()) << "setting a clip stops, also the same one";

    source.SetLooping(true);
    source.Play();
    wait(1000);
    EXPECT_TRUE(source.IsPlaying());
    source.Object().SetActive(false);
    source.Object().SetActive(true);
    // Switching the object off stops the sound for good; even a looping one does not resume by
    // itself.
    EXPECT_FALSE(source.IsPlaying());
}

TEST(Sounds, GoOnWhenThePlayerComesBack) {
    struct Heard : Constant {
        explicit Heard(std::atomic<int>& times) : Times(times) {}
        size_t Read(std::span<float> frames) override {
            ++Times;
            return Constant::Read(frames);
        }
        std::atomic<int>& Times;
    };
    // Has to be set before the engine is created, because SDL looks at it when it starts its
    // audio.
    setenv("SDL_AUDIODRIVER", "dummy", 1);  // not every machine has a sound device
    // Declared before the engine so that it outlives the voice that refers to it. It is atomic
    // because sound may be read on another thread.
    std::atomic<int> times = 0;
    Engine engine({});
    Engine::Sounds().Play(std::make_shared<Voice>(std::make_unique<Heard>(times), 0.f, true));
    for (const InputEvent::Kind kind : {InputEvent::Kind::Paused, InputEvent::Kind::Resumed}) {
        Engine::Input().Push({.What = kind});
        engine.Step();
    }
    // Taken after the resume, so that earlier reads prove nothing. The loop then waits about a
    // second at the least before giving up.
    const int before = times;
    for (int i = 0; i < 1000 && times == before; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    EXPECT_GT(times, before);
}

}  // namespace
}  // namespace engine
