#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

// Times single frames, for benchmarks with UseManualTime() in which each iteration is one: "Time" is then how
// long the game's thread works on a frame, and "worst_ms" how long it worked on the worst one. While it waits
// for the next frame, the disk or another thread, neither counts.
class Frames {
public:
    explicit Frames(benchmark::State& state) : _state(state) {}
    ~Frames() { _state.counters["worst_ms"] = _worst * 1000; }

    template <class Function>
    void Watch(Function&& frame) {
        const double begin = OnThisThread();
        frame();
        const double seconds = OnThisThread() - begin;
        _state.SetIterationTime(seconds);
        _worst = std::max(_worst, seconds);
    }

private:
    static double OnThisThread() {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
    }

    benchmark::State& _state;
    double _worst = 0;
};
