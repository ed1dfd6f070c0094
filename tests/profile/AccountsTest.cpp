// The player's accounts elsewhere.
#include "BootedGame.h"
#include "core/Settings.h"
#include "profile/accounts/AppStoreManager.h"
#include "profile/accounts/FacebookManager.h"

namespace game {
namespace {

class AccountsTest : public testing::Test {
protected:
    void Wait(BootedGame& game, double seconds) {
        for (double left = seconds; left > 0; left -= 0.1)
            game.Step(Duration::Seconds(0.1));
    }
};

TEST_F(AccountsTest, FriendsAreAskedForOnceAndNeverLogged) {
    BootedGame game;
    TakeShippedSettings("socialLogin");
    FacebookManager& facebook = *game.Boot().FacebookManager;
    ShownLog log({Channel::Facebook});
    struct : Tracked {
        void Hear(const std::vector<std::string>& ids) {
            Told += std::to_string(ids.size()) + ids.at(0) + ' ';
        }
        std::string Told;
    } friends;
    facebook.OnGetFriendsIds().Add(on<&decltype(friends)::Hear>(&friends));
    facebook.LoadFriendsInfo();
    Wait(game, 1);
    EXPECT_EQ(friends.Told, "");  // nobody is logged in
    facebook.LogIn();
    Wait(game, 2);
    EXPECT_EQ(friends.Told, "1tidewick-friend ");
    facebook.LoadFriendsInfo();
    EXPECT_EQ(friends.Told, "1tidewick-friend 1tidewick-friend ");
    for (const std::string& line : log.Lines) {
        EXPECT_EQ(line.find("tidewick-friend"), std::string::npos) << line;
        EXPECT_EQ(line.find("tidewick-token"), std::string::npos) << line;
    }
}

TEST_F(AccountsTest, AnAppleIdIsForgottenWhenAppleSaysSo) {
    BootedGame game;
    Settings::Set("appleSignIn/standIn",
                  Json::Parse(R"({"userId": "7", "token": "t", "outcomes": ["Canceled"],
                                                         "state": "Revoked"})"));
    AppStoreSignInWithAppleHandler& apple = game.Boot().AppStoreManager->AppStoreSignInWithApple();
    for (const bool isLoggedIn : {false, true}) {
        apple.Login();
        Wait(game, 3);
        EXPECT_EQ(apple.IsLoggedIn(), isLoggedIn);
    }
    apple.OnInitialize();  // as at the next start
    Wait(game, 3);
    EXPECT_FALSE(apple.IsLoggedIn());
    Settings::Set("appleSignIn", {});
}

}  // namespace
}  // namespace game
