/*
 * Checks what the profile of a player holds and who is told about it: the generated name and icon,
 * saved changes, the id given to the publisher's SDK, the version of the application and the
 * avatars on offer. Each test boots a game of its own and takes the user manager from it. To see
 * what outlasts a session, the context is disposed and the same game booted again.
 */
#include "profile/UserManager.h"

#include <regex>

#include "BootedGame.h"
#include "engine/device/Device.h"
#include "net/DesignModelManager.h"
#include "profile/UserSettingsHandler.h"
#include "sdk/publisher/Properties.h"
#include "sdk/publisher/SDK.h"

namespace game {
namespace {

TEST(UserManagerTest, NamesNewPlayersAndKeepsWhatTheyChange) {
    BootedGame game;
    {
        UserManager& user = *game.Boot().UserManager;
        EXPECT_TRUE(std::regex_match(user.SyncData().UserName, std::regex("Player[0-9]{3,6}")));
        EXPECT_TRUE(std::regex_match(user.SyncData().IconName, std::regex("Resource_Avatar_[12]")));
        EXPECT_TRUE(user.Settings().Music());
        // One step has to be enough to save a change: after it the data no longer counts as
        // updated.
        const auto isSaved = [&] {
            game.Step();
            return !user.IsDataUpdated();
        };
        user.Settings().SetMusicEnable(false);
        EXPECT_TRUE(isSaved());
        user.SetPlayerIcon("");
        user.SetPlayerIcon("Resource_Avatar_5");
        EXPECT_TRUE(isSaved());
        user.SetPlayerName("Ann");
    }
    // The reference to the first user manager ended with the block above, so nothing here points
    // into the disposed context. The name was changed without a step after it, and still has to be
    // there after the second boot.
    Context::Dispose();
    UserManager& user = *game.Boot().UserManager;
    EXPECT_EQ(user.SyncData().UserName, "Ann");
    EXPECT_EQ(user.SyncData().IconName, "Resource_Avatar_5");
    EXPECT_FALSE(user.Settings().Music());
    EXPECT_TRUE(user.Settings().Sound());
}

TEST(UserManagerTest, TellsThePublisherWhoPlays) {
    BootedGame game;
    const UserManager& user = *game.Boot().UserManager;
    game.LogIn();
    EXPECT_EQ(Ambercrest::SDK::Properties().UserId.Get(), user.UserId().ToString());
}

TEST(UserManagerTest, TellsWhenANewerVersionPlaysTheProfile) {
    BootedGame game;
    Engine::Device().ApplicationVersion = "1.2.0";
    UserManager& user = *game.Boot().UserManager;
    Ear ear;
    user.OnProfileAppVersionChange().Add(on<&Ear::Hear>(&ear));
    user.TrySaveProfileAppVersion();
    EXPECT_EQ(ear.Heard, 0);
    // The first save of 1.2.0 was silent. Of the two saves of 1.3.0 only the first finds another
    // version in the profile, so the ear hears one change and not two.
    Engine::Device().ApplicationVersion = "1.3.0";
    user.TrySaveProfileAppVersion();
    user.TrySaveProfileAppVersion();
    EXPECT_EQ(user.ProfileAppVersion(), "1.3.0");
    EXPECT_EQ(ear.Heard, 1);
}

TEST(UserManagerTest, OffersTheAvatarsOfTheConfiguration) {
    BootedGame game;
    ManagersContexts& managers = game.Boot();
    const std::string_view model = R"({"GameObjectsSettings": {"Resources": [
        {"AssetName": "Resource_Avatar_2", "Category": 7}, {"AssetName": "Soft", "Category": 1},
        {"AssetName": "Resource_Avatar_1", "Category": 7}]}})";
    managers.DesignModelManager->Parse(*ReadJson<Link<DesignModel>>(model), "tag");
    // The model lists avatar 2 before avatar 1, with a resource of another category between them.
    // The result leaves that one out and starts with avatar 1.
    EXPECT_EQ(managers.UserManager->AvatarIds(),
              (std::vector{GameValue::Resource_Avatar_1, GameValue::Resource_Avatar_2}));
}

}  // namespace
}  // namespace game
