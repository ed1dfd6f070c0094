/*
 * Decodes the built sounds one by one and judges their samples: loud enough to hear, below full
 * scale, and either quiet at the end or, for loops, smooth from the last frame back to the first.
 * Samples are interleaved stereo, so neighbours in one channel lie two floats apart.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

#include "engine/audio/AudioClip.h"
#include "engine/base/Files.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

const std::string Folder = BUILD_FOLDER "/assets/Sound/";

std::vector<float> Decode(const std::string& name) {
    const auto clip = AudioClip::Read(ReadFile(Folder + name + ".ogg").value(), "Sound/" + name);
    EXPECT_EQ(clip->Name(), name);
    // Rounded, because the product of seconds and rate may fall just below a whole frame.
    std::vector<float> frames(2 * size_t(std::lround(clip->Length() * AudioStream::Rate)));
    EXPECT_EQ(2 * clip->Open()->Read(frames), frames.size()) << name;
    return frames;
}

float LargestStep(const std::vector<float>& frames, size_t from, size_t to) {
    float step = 0;
    for (size_t i = from; i + 2 < to; ++i)
        step = std::max(step, std::abs(frames[i + 2] - frames[i]));
    return step;
}

TEST(Sounds, AreCleanAndLoopWithoutAClick) {
    int loops = 0;
    for (const auto& entry : fs::directory_iterator(Folder)) {
        const std::string name = entry.path().stem();
        const std::vector<float> frames = Decode(name);
        ASSERT_GT(frames.size(), 2000) << name;
        const float peak =
            std::abs(*std::ranges::max_element(frames, {}, [](float v) { return std::abs(v); }));
        EXPECT_GT(peak, 0.01f) << name << " is silent";
        EXPECT_LT(peak, 0.99f) << name << " is too loud";

        // Only the name tells a loop from a sound that ends.
        const bool loop = name.find("_Music_") != name.npos || name.find("_Ambi") != name.npos ||
                          name.find("_Building_Worker_") != name.npos || name.find("_Loop") != name.npos;
        if (!loop) {
            EXPECT_LT(std::abs(frames.back()), 0.01f) << name << " breaks off";
            continue;
        }
        ++loops;
        // Counted in floats, so this spans a twentieth of a second.
        const size_t around = AudioStream::Rate / 10;
        // With a usual step of 0.02, the seam may jump by 1.5 * 0.02 + 0.002 = 0.032.
        const float usual = std::max(LargestStep(frames, 0, around),
                                     LargestStep(frames, frames.size() - around, frames.size()));
        EXPECT_LT(std::abs(frames[0] - frames[frames.size() - 2]), 1.5f * usual + 0.002f) << name;
    }
    // A loop whose name no longer matches would be tested as an ending sound; the count reveals
    // it.
    EXPECT_EQ(loops, 7 + 7 + 8 + 1);
}

}  // namespace
}  // namespace engine
