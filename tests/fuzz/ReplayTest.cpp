/*
 * Feeds the seed documents to the record reader, first as they are and then in 10,000 damaged
 * mixtures.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <random>
#include <vector>

#include "engine/base/Files.h"
#include "tests/fuzz/RecordReader.h"

// Swaps, drops and repeats pieces of good documents. A crash or an endless run is the failure.
TEST(FuzzRecordReader, SurvivesDamagedDocuments) {
    std::vector<std::string> seeds;
    for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "/tests/fuzz/seeds")) {
        seeds.push_back(engine::ReadFile(file.path().string()).value());
        FuzzRecordReader(seeds.back());
    }
    // Without a seed, the picks below would index an empty vector.
    ASSERT_FALSE(seeds.empty());

    std::mt19937 random(1);
    // A limit of 0 counts as 1, which avoids a division by zero and gives 0.
    const auto below = [&](size_t limit) { return random() % std::max<size_t>(limit, 1); };
    for (int round = 0; round < 10'000; ++round) {
        std::string text = seeds[below(seeds.size())];
        for (size_t changes = 1 + below(3); changes > 0; --changes) {
            const std::string& other = seeds[below(seeds.size())];
            const std::string piece = other.substr(below(other.size()), below(12));
            // The replaced length is either 0, which inserts the piece, or the piece's own length,
            // which overwrites.
            text.replace(below(text.size()), below(2) * piece.size(), piece);
        }
        FuzzRecordReader(text);
    }
}
