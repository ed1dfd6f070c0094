// What players have brought from an earlier version of the game.
#include "net/ProfileNetRequests.h"
#include "play/Newcomer.h"
#include "play/Rules.h"

namespace game {
namespace {

// The file is as version 1.0.0 has uploaded it, from the middle of the story: with things in the storage, the
// airship, the voyage and the race under way, and a pet. It stays as it is, whatever changes in the game.
TEST(OldProfile, IsTakenOverWholeAndLeadsToTheEnd) {
    const std::string text = ReadFile(SOURCE_FOLDER "/tests/play/old_profile.json").value();
    PlayedGame game;
    Complaints complaints;
    game.Clock->Advance(Duration::Hours(470));
    game.Configure();
    Context::Managers()->NetManager->Profile().Parse({.Profile = text});
    const std::string before = Belongings(true);
    EXPECT_NE(before.find("Soft 3851, "), std::string::npos) << before;
    game.PlayStory(false);
    EXPECT_EQ(Belongings(false), before);
    EXPECT_EQ(BrokenRules(game, Rule::Holds::Always), "");
    Newcomer player(game);
    while (!player.IsStoryOver())
        ASSERT_NO_THROW(player.DoQuest());
    EXPECT_EQ(BrokenRules(game, Rule::Holds::Always), "");
    EXPECT_EQ(complaints.Text, "");
}

}  // namespace
}  // namespace game
