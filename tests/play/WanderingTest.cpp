// Whatever somebody does, in whatever order: nothing breaks, and the story can still be finished.
#include <unistd.h>

#include <iostream>

#include "play/Wanderer.h"
#include "support/Seeds.h"

namespace game {
namespace {

// What goes wrong; empty if nothing does.
std::string Wander(int seed, const Wanderer::Teller& tell) {
    try {
        Wanderer player(uint64_t(seed), tell);
        Random plan{uint64_t(seed)};
        player.PlaySensibly(plan.Int(-20, 28));  // almost half of the seeds wander about at once
        for (int i = plan.Int(50, 400); i > 0; --i)
            player.Act();
        player.PlaySensibly(1000);
        return "";
    } catch (const std::exception& error) {
        return error.what();
    }
}

// In a process of its own, so that a crash ends no other.
void WanderAlone(int seed) {
    alarm(600);
    std::cerr << Wander(seed, [](const std::string&) {});
    std::cerr.flush();
    _exit(0);
}

// With WANDERING_SEEDS=200 in the environment it tries that many, with WANDERING_SEEDS=200-200 only the last,
// and tells each step.
TEST(Wandering, LeadsToTheEndOfTheStory) {
    const auto [from, to] = SeedsToTry("WANDERING_SEEDS", 2);
    if (from == to) {
        EXPECT_EQ(Wander(from, [](const std::string& step) { std::cout << step << std::endl; }), "");
        return;
    }
    for (int seed = from; seed <= to; ++seed)
        EXPECT_EXIT(WanderAlone(seed), testing::ExitedWithCode(0), "^$")
            << "WANDERING_SEEDS=" << seed << '-' << seed << " tells how it came to that";
}

}  // namespace
}  // namespace game
