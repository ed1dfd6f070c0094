#include "core/states/GameState.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(State, AChildCountsAsItsParentButNotTheOtherWayRound) {
    const GameState parent{"PARENT", 10};
    const GameState child{"CHILD", 11, &parent};
    const State& sameParent = parent;
    EXPECT_TRUE(child == parent);
    EXPECT_FALSE(parent == child);
    EXPECT_TRUE(child == sameParent);
    EXPECT_FALSE(sameParent == child);
    EXPECT_TRUE(parent != child);
    EXPECT_TRUE(child.Is({GameState::Reset, parent}));
    EXPECT_FALSE(child.ValueEquals(parent));
}

TEST(State, GameStatesAreFoundByTheirValue) {
    EXPECT_EQ(GameState::All().size(), 5u);
    EXPECT_EQ(*GameState::Find(100), GameState::Restart);
    EXPECT_EQ(GameState::Find(2), nullptr);
}

}  // namespace
}  // namespace game
