/*
 * Checks how states compare with their parents, how they are found by value, and how a mapper
 * moves between them.
 */
#include "core/states/GameState.h"

#include <gtest/gtest.h>

#include "core/states/GameStateMapper.h"

namespace game {
namespace {

TEST(State, AChildCountsAsItsParentButNotTheOtherWayRound) {
    const GameState parent{"PARENT", 10};
    const GameState child{"CHILD", 11, &parent};
    // The same object seen as its base class, where the comparisons must give the same answers.
    const State& sameParent = parent;
    EXPECT_TRUE(child == parent);
    EXPECT_FALSE(parent == child);
    EXPECT_TRUE(child == sameParent);
    EXPECT_FALSE(sameParent == child);
    // Not the opposite of ==, which also holds for this pair.
    EXPECT_TRUE(parent != child);
    EXPECT_TRUE(child.Is({GameState::Reset, parent}));
    EXPECT_FALSE(child.ValueEquals(parent));
}

TEST(State, GameStatesAreFoundByTheirValue) {
    EXPECT_EQ(GameState::All().size(), 5u);
    EXPECT_EQ(*GameState::Find(100), GameState::Restart);
    EXPECT_EQ(GameState::Find(2), nullptr);
}

TEST(State, AMapperWithoutARestartStateStaysWhereNoWayLeadsOn) {
    GameStateMapper<GameState, char> states(GameState::Startup, '-');
    // The only way, and it leads one way: any other change returns '-' and leaves the state as it
    // was.
    states.Map(GameState::Startup, GameState::Renovation, 'r');
    EXPECT_EQ(states.Change(GameState::Reset), '-');
    EXPECT_EQ(states.Change(GameState::Renovation), 'r');
    EXPECT_EQ(states.CurrentState(), GameState::Renovation);
    EXPECT_EQ(states.Change(GameState::Startup), '-');
    EXPECT_EQ(states.CurrentState(), GameState::Renovation);
}

}  // namespace
}  // namespace game
