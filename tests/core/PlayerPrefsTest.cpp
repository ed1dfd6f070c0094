/*
 * Boots the game twice to check which player preferences survive a restart and which survive a
 * reset.
 */
#include "BootedGame.h"
#include "core/device/PlayerPrefsManager.h"

namespace game {
namespace {

TEST(PlayerPrefs, ThePlayersAgeAndConsentOutliveAReset) {
    BootedGame game;
    PlayerPrefsManager* prefs = game.Boot().PlayerPrefsManager.get();
    EXPECT_TRUE(prefs->FirstLaunch().IsFirstLaunch());
    EXPECT_EQ(prefs->PrivacyPolicy().LastPrivacyPolicyVersion(), 0);
    EXPECT_TRUE(prefs->UserOlderThirteen().GetUserOlderThirteen());

    prefs->FirstLaunch().SetFirstLaunch();
    prefs->PrivacyPolicy().SetPrivacyPolicyVersion(3);
    prefs->UserOlderThirteen().SetUserOlderThirteen(false);
    // The second boot proves that the values come from storage; the manager is fetched anew
    // because the old one belonged to the former boot.
    Context::Dispose();
    prefs = game.Boot().PlayerPrefsManager.get();
    EXPECT_FALSE(prefs->FirstLaunch().IsFirstLaunch());

    prefs->ClearAll();
    EXPECT_TRUE(prefs->FirstLaunch().IsFirstLaunch());
    // The reset forgets the first launch but keeps consent and age.
    EXPECT_EQ(prefs->PrivacyPolicy().LastPrivacyPolicyVersion(), 3);
    EXPECT_FALSE(prefs->UserOlderThirteen().GetUserOlderThirteen());
}

}  // namespace
}  // namespace game
