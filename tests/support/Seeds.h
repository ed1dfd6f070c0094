#pragma once

#include <cstdio>
#include <cstdlib>
#include <utility>

namespace game {

// The first and last seed that a random test tries: 1 and `last`, unless the variable in the environment says
// otherwise. With 200 these are 1 and 200, with 200-200 only the last.
inline std::pair<int, int> SeedsToTry(const char* variable, int last) {
    int first = 1;
    const char* seeds = std::getenv(variable);
    if (seeds && std::sscanf(seeds, "%d-%d", &first, &last) == 1) last = std::exchange(first, 1);
    return {first, last};
}

}  // namespace game
