#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <ctime>
#include <thread>

// Watches single frames, for what a player would notice as a jerk. Adds to the report, in milliseconds, the
// longest frame ("worst"), the one that took most of all cores together ("worst_cpu") and the one that took
// most of this thread ("worst_own", which other programs hardly change), and how many cores were busy on
// average. `taskset -c 0 benchmarks ...` shows what a single one can do.
class Frames {
public:
    template <class Function>
    void Watch(Function&& frame) {
        const auto begin = std::chrono::steady_clock::now();
        const std::clock_t cpu = std::clock();
        const double own = OnThisThread();
        _begin = begin;
        frame();
        const double onCores = double(std::clock() - cpu) * 1000 / CLOCKS_PER_SEC;
        _worstOwn = std::max(_worstOwn, OnThisThread() - own);
        const double taken =
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
        _worst = std::max(_worst, taken);
        _worstCpu = std::max(_worstCpu, onCores);
        _taken += taken;
        _onCores += onCores;
    }
    // Until the next frame is due on a phone's display.
    void Rest() const { std::this_thread::sleep_until(_begin + std::chrono::microseconds(16'667)); }
    void Report(benchmark::State& state) const {
        state.counters["worst"] = _worst;
        state.counters["worst_cpu"] = _worstCpu;
        state.counters["worst_own"] = _worstOwn;
        state.counters["cores"] = _taken > 0 ? _onCores / _taken : 0;
    }

private:
    static double OnThisThread() {
        timespec time;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    }

    std::chrono::steady_clock::time_point _begin;
    double _worst = 0, _worstCpu = 0, _worstOwn = 0;
    double _taken = 0, _onCores = 0;
};
