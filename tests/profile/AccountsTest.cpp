// The player's accounts elsewhere.
#include "BootedGame.h"
#include "core/Settings.h"
#include "engine/base/Files.h"
#include "profile/accounts/AppStoreManager.h"
#include "profile/accounts/FacebookManager.h"

namespace game {
namespace {

class AccountsTest : public testing::Test {
protected:
    // Small steps let timers and callbacks run in between, as in play. Rounding may leave a tiny
    // rest above zero, so a second can take eleven steps.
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
            // Writes the number of ids and the first of them, so one friend gives
            // "1tidewick-friend "; at(0) throws if the list is empty.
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
    // No step follows before the check, so the list must come at once from what the login has
    // loaded.
    facebook.LoadFriendsInfo();
    EXPECT_EQ(friends.Told, "1tidewick-friend 1tidewick-friend ");
    for (const std::string& line : log.Lines) {
        EXPECT_EQ(line.find("tidewick-friend"), std::string::npos) << line;
        EXPECT_EQ(line.find("tidewick-token"), std::string::npos) << line;
    }
}

TEST_F(AccountsTest, ALoginThatHasRunOutIsRenewedInSilence) {
    BootedGame game;
    TakeShippedSettings("socialLogin");
    game.Boot().FacebookManager->LogIn();
    Wait(game, 1);
    game.Restart();
    FacebookManager& facebook = *game.Boot().FacebookManager;
    Ear logins, renewals;
    facebook.OnLoginSuccess().Add(on<&Ear::Hear>(&logins));
    facebook.OnSilentLoginSuccess().Add(on<&Ear::Hear>(&renewals));
    // Both calls follow a restart with a login already made. The first has something to renew, the
    // second doesn't, and neither may pass for a login by the player.
    for (int i = 0; i < 2; ++i) {
        facebook.SilentLogIn();
        Wait(game, 1);
    }
    EXPECT_EQ(renewals.Heard, 1);
    EXPECT_EQ(logins.Heard, 0);
}

TEST_F(AccountsTest, PicturesAreFetchedOnce) {
    BootedGame game;
    TakeShippedSettings("socialLogin");
    const std::string file = game.DataFolder + "/friend.png";
    const uint32_t pixel = 0xff102030;
    // One pixel in width is the mark by which Hear tells this picture from the usual one.
    WriteFile(file, Texture::FromPixels(1, 1, {&pixel, 1})->EncodePng());
    const std::string question = "/1002/picture?type=square&height=128&width=128";
    Settings::Set("socialLogin/standIn/answers", Json::Object{{question, file}});
    struct : Tracked {
        void Hear(const std::string& id, const std::shared_ptr<const Sprite>& picture) {
            Told += id + (picture->Picture->Width() == 1 ? " own " : " usual ");
        }
        std::string Told;
    } pictures;
    FacebookManager& facebook = *game.Boot().FacebookManager;
    facebook.OnAvatarLoaded().Add(on<&decltype(pictures)::Hear>(&pictures));
    facebook.LoadAvatar("1002");
    Wait(game, 1);
    // Without answers a second picture for 1002 can only come from the device, and 1003, which has
    // none there, falls back to the usual one.
    Settings::Set("socialLogin/standIn/answers", {});
    facebook.LoadAvatar("1002");  // is on the device now
    facebook.LoadAvatar("1003");
    Wait(game, 1);
    EXPECT_EQ(pictures.Told, "1002 own 1002 own 1003 usual ");
}

TEST_F(AccountsTest, AnAppleIdIsForgottenWhenAppleSaysSo) {
    BootedGame game;
    Settings::Set("appleSignIn/standIn",
                  Json::Parse(R"({"userId": "7", "token": "t", "outcomes": ["Canceled"],
                                                         "state": "Revoked"})"));
    AppStoreSignInWithAppleHandler& apple = game.Boot().AppStoreManager->AppStoreSignInWithApple();
    // The first login uses up the one listed outcome and is cancelled; the second finds the list
    // empty and succeeds.
    for (const bool isLoggedIn : {false, true}) {
        apple.Login();
        Wait(game, 3);
        EXPECT_EQ(apple.IsLoggedIn(), isLoggedIn);
    }
    // Asks for the state of the id, which the settings give as Revoked, so the login kept until
    // now has to go.
    apple.OnInitialize();  // as at the next start
    Wait(game, 3);
    EXPECT_FALSE(apple.IsLoggedIn());
    Settings::Set("appleSignIn", {});
}

}  // namespace
}  // namespace game
