#pragma once

#include <benchmark/benchmark.h>
#include <sched.h>

#include <algorithm>
#include <chrono>
#include <ctime>

// Watches single frames, for what a player would notice as a jerk. Adds to the report the longest one
// ("worst"), the most processor time that one took on all cores together ("worst_cpu"), both in milliseconds,
// and how many cores there were to use. `taskset -c 0 benchmarks ...` shows what one core can do.
class Frames {
public:
    template <class Function>
    void Watch(Function&& frame) {
        const auto begin = std::chrono::steady_clock::now();
        const std::clock_t cpu = std::clock();
        frame();
        _worstCpu = std::max(_worstCpu, double(std::clock() - cpu) * 1000 / CLOCKS_PER_SEC);
        const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - begin;
        _worst = std::max(_worst, taken.count());
    }
    // Those that this program may use.
    static int Cores() {
        cpu_set_t cores;
        return sched_getaffinity(0, sizeof cores, &cores) == 0 ? CPU_COUNT(&cores) : 1;
    }
    void Report(benchmark::State& state) const {
        state.counters["worst"] = _worst;
        state.counters["worst_cpu"] = _worstCpu;
        state.counters["cores"] = Cores();
    }

private:
    double _worst = 0, _worstCpu = 0;
};
