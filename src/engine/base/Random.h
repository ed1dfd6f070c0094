#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>
#include <random>

namespace engine {

// A generator of random numbers. Game code draws from the shared one, which a test seeds to get the same
// run again; what needs its own sequence makes its own. Also serves the algorithms of the standard library.
class Random {
public:
    explicit Random(uint64_t seed) : _state(seed) {}

    static Random& Shared() {
        static Random shared(std::random_device{}());
        return shared;
    }
    void Seed(uint64_t seed) { _state = seed; }

    // From min up to, but without, max. Without a number between them it is min.
    int Int(int min, int max) {
        return min < max ? std::uniform_int_distribution<int>(min, max - 1)(*this) : min;
    }
    // Either bound may come out.
    float Float(float min, float max) {
        constexpr uint32_t Steps = (1 << 24) - 1;  // as many as a float tells apart
        return min + (max - min) * (float((*this)() >> 40) / float(Steps));
    }
    template <class Range>
    void Shuffle(Range& range) {
        std::shuffle(std::begin(range), std::end(range), *this);
    }

    using result_type = uint64_t;
    static constexpr uint64_t min() { return 0; }
    static constexpr uint64_t max() { return std::numeric_limits<uint64_t>::max(); }
    uint64_t operator()() {  // SplitMix64
        uint64_t z = _state += 0x9e3779b97f4a7c15;
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
        z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
        return z ^ (z >> 31);
    }

private:
    uint64_t _state;
};

}  // namespace engine
