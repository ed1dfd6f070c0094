/*
 * Runs the client against a test server and checks when progress is uploaded and when inbox
 * letters are fetched and deleted. The tests prepare faulty or fixed answers with GetFaults, drive
 * the game through its managers, and then look at the log of exchanges and the progress stored on
 * the server. Faults must be added before the request they are meant for. One without Times is
 * used up by a single request, while the tests use Times = 0 for an answer that has to last.
 */
#include "core/data/ConstPath.h"
#include "core/data/LocalDataManager.h"
#include "core/data/StorageManager.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "net/InternetConnectionManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/ProfileNetRequests.h"
#include "net/records/Messages.h"
#include "profile/InboxManager.h"
#include "profile/accounts/FacebookManager.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "tests/TestScene.h"
#include "tests/net/ClientTest.h"

namespace game {
namespace {

// The answer with one letter.
std::string InboxWithGift(const Guid& letter) {
    // Doubled braces are how Format writes a single one, so the answer is an object with an Items
    // list that holds one letter with one gift of 5.
    return Format(R"({{"Items":[{{"$type":"Core.Protocol.Dto.SupportRewardInboxItem, Server","Id":"{0}",)"
                  R"("Gifts":[{{"Amount":5}}]}}]}})",
                  letter.ToString());
}

TEST_F(ClientTest, UploadsOfOneMomentAreSentAsOne) {
    ASSERT_TRUE(LogIn());
    Play();
    ShownLog log{Channel::ClientServer};
    const auto name = [&](const char* name) {
        managers->UserManager->SetPlayerName(name);
        managers->NetManager->Profile().SendFull();
    };
    // No frame runs between these two, so they go out as one upload that carries the later name.
    name("Ann");
    name("Beth");
    Step();
    name("Cleo");  // the first upload is still under way
    name("Dora");
    Settle();
    // Four calls make two uploads: Ann and Beth share the first, Cleo and Dora wait for its answer
    // and share the second.
    EXPECT_EQ(Exchanges(log), (std::vector<std::string>{"POST profile/client", "RECEIVE profile/client",
                                                        "POST profile/client", "RECEIVE profile/client"}));
    EXPECT_EQ(Json::Parse(*StoredProgress())["General"]["UserName"].AsString(), "Dora");
}

TEST_F(ClientTest, AnUploadAcceptsATextOrAnEmptyAnswer) {
    ASSERT_TRUE(LogIn());
    Play();
    const struct {
        server::Fault Answer;
        bool IsGood;
    } cases[] = {
        {{}, true},  // an empty body
        {{.Body = "\n"}, true},
        {{.Body = "null"}, true},
        {{.Body = R"("")"}, true},
        {{.Body = R"("coffee")"}, true},
        {{.Body = "<html>"}, false},
        {{.Body = R"({"Message":"busy"})"}, false},
        {{.Status = 204}, false},
    };
    for (const auto& [answer, isGood] : cases) {
        SCOPED_TRACE(answer.Body + std::to_string(answer.Status));
        // Both requests get the same answer, which is why a bad one must be logged as exactly two
        // errors.
        for (const char* path : {"profile/client", "diag/coffee"})
            server->GetFaults().Add({.Path = path, .Status = answer.Status, .Body = answer.Body});
        ShownLog log{Channel::ClientServer};
        const DateTime before = managers->UserManager->LastProfileSavedTime();
        managers->NetManager->Profile().SendFull();
        managers->NetManager->Session().Check();
        Settle();
        // The time of the last save moves on only when the server's answer is accepted.
        EXPECT_EQ(managers->UserManager->LastProfileSavedTime() > before, isGood);
        const auto isError = [](const std::string& line) { return line.starts_with("NET ERROR"); };
        EXPECT_EQ(std::ranges::count_if(log.Lines, isError), isGood ? 0 : 2);
    }
}

TEST_F(ClientTest, AnUploadGoesOutBesideADownload) {
    ASSERT_TRUE(LogIn());
    Play();
    ProfileNetRequests& profile = managers->NetManager->Profile();
    for (const char* name : {"Ann", "Beth"}) {
        managers->UserManager->SetPlayerName(name);
        // The download is still open when the pause comes, and the upload must not queue up behind
        // it.
        profile.GetFull();
        managers->ApplicationBehaviourManager->OnPause();  // sends within the call
        Settle();
        EXPECT_EQ(Json::Parse(*StoredProgress())["General"]["UserName"].AsString(), name);
    }
}

// The player may go on with another device, and a paused phone gives the game no further frame.
TEST_F(ClientTest, WhoLeavesTheGameUploadsWhatHasChanged) {
    ShownLog log{Channel::ClientServer};
    // Uploads are counted before Settle, so only those sent within OnPause itself count. Settle
    // then lets the answers arrive.
    const auto leave = [&] {
        log.Lines.clear();
        managers->ApplicationBehaviourManager->OnPause();
        const auto uploads = std::ranges::count(Exchanges(log), "POST profile/client");
        Settle();
        return uploads;
    };
    // Each call adds 7, so the amount on the server tells how many of the calls an upload has
    // included.
    const auto earn = [&] { managers->GameValuesManager->All().Add(GameValue::Soft, 7, true); };
    const auto uploaded = [&] {
        return Json::Parse(*StoredProgress())["GameProgress"]["GameValues"]["Soft"].AsInt();
    };
    // Keeps requests to one path unanswered for a long time, so that the steps after it happen
    // while they are under way. Each hold needs a release before the test can go on as usual.
    const auto hold = [&](const char* path) {
        server->GetFaults().Add({.Path = path, .Delay = Duration::Seconds(20)});
        Engine::Http().SetWaiting(false);
    };
    const auto release = [&] {
        server->GetFaults().Clear();
        Engine::Http().SetWaiting(true);
        Settle();
    };
    ASSERT_TRUE(LogIn());
    earn();
    EXPECT_EQ(leave(), 0) << "the player is not in play yet";
    Play();
    EXPECT_EQ(leave(), 0) << "nothing has changed";
    earn();
    EXPECT_EQ(leave(), 1);
    // The 7 earned before play and the 7 earned now.
    EXPECT_EQ(uploaded(), 14);
    EXPECT_EQ(leave(), 0);

    earn();
    // The refused upload must leave the progress marked as changed, so that the next pause sends
    // it again.
    server->GetFaults().Add({.Path = "profile/client", .Status = 500});
    EXPECT_EQ(leave(), 1);
    EXPECT_EQ(leave(), 1) << "the server has not taken it";
    EXPECT_EQ(uploaded(), 21);

    earn();
    hold("inbox/get");
    managers->NetManager->Inbox().Get();
    managers->ApplicationBehaviourManager->OnPause();
    // This comes after the pause has sent its upload, so only the one on quitting can bring the
    // total to 35.
    earn();  // while that is under way
    Engine::Quit();
    Step();  // the last frame
    EXPECT_EQ(uploaded(), 35) << "the upload waits for no other answer";
    release();

    // A scene begins anew on the other device: what was before it has to be uploaded, and nothing later.
    earn();
    hold("profile/client");
    managers->ApplicationBehaviourManager->OnPause();
    // The upload on its way has 42. The scene begins at 49, and what is earned after that makes
    // 56.
    earn();  // while that is under way
    TestScene scene;
    Step();
    earn();
    release();
    // The server has what was there when the scene began, but not the 7 earned within it.
    EXPECT_EQ(uploaded(), 49);
    scene.End();
    Settle();
    // Once the scene has ended, the rest may be uploaded.
    EXPECT_EQ(uploaded(), 56);

    earn();
    server->GetFaults().Add({.Path = "profile/client", .Status = 500});
    // The upload for the start of this scene fails, so the state from before it, 63, is still owed
    // to the server.
    TestScene next;
    Settle();
    earn();
    EXPECT_EQ(leave(), 1);
    EXPECT_EQ(leave(), 0);
    // The pause sends that earlier state, although the player has 70 by now.
    EXPECT_EQ(uploaded(), 63);
    next.End();
    Settle();

    earn();
    server->GetFaults().Add({.Path = "profile/client", .Status = 500});
    Engine::Quit();
    Step();
    // The first try on quitting is refused, and the second must still fit into this one frame.
    EXPECT_EQ(uploaded(), 77) << "it is asked once more";

    earn();
    server->GetFaults().Add({.Path = "auth/internal", .Drop = true});
    ASSERT_TRUE(LogIn());
    // A login that got no answer can't tell whether the server's progress is newer, so nothing may
    // be uploaded over it.
    EXPECT_EQ(leave(), 0) << "another device may have gone on";
}

TEST_F(ClientTest, AnotherDeviceFindsTheProgressAsItWasWhenItWasLinked) {
    TakeShippedSettings("socialLogin");
    ASSERT_TRUE(LogIn());
    Play();
    managers->UserManager->SetPlayerName("Ann");
    // Nothing here asks for an upload, so linking the account must itself bring the name to the
    // server.
    managers->FacebookManager->LogIn();
    Wait(5);
    Reinstall();
    ASSERT_TRUE(LogIn());
    // This is read before Play, so the name comes from the login.
    EXPECT_EQ(managers->UserManager->SyncData().UserName, "Ann");
    EXPECT_TRUE(managers->FacebookManager->IsLinked());
}

// Whether the connection was away from the start on, or is lost later.
TEST_F(ClientTest, WhatWasPlayedWithoutAConnectionIsUploadedAsSoonAsItIsBack) {
    ASSERT_TRUE(LogIn());
    Play();
    // The new server has to listen on the same port, or the client wouldn't find it again.
    const int port = server->Port();
    for (const bool isFromTheStart : {true, false}) {
        SCOPED_TRACE(isFromTheStart);
        const std::string name = isFromTheStart ? "Ann" : "Beth";
        // The game is reopened while the server still runs; the login after it then has to do
        // without one.
        if (isFromTheStart) Reopen();
        server.reset();
        if (isFromTheStart) {
            ASSERT_TRUE(LogIn());
            Play();
        }
        managers->UserManager->SetPlayerName(name);
        // This upload can't succeed. After the server is back, the test doesn't ask again, so the
        // game must do so by itself.
        managers->NetManager->Profile().SendFull();
        Wait(200);
        EXPECT_FALSE(managers->InternetConnectionManager->IsConnected());

        Start(port);
        ShownLog log{Channel::ClientServer};
        Wait(35);
        EXPECT_EQ(Json::Parse(*StoredProgress())["General"]["UserName"].AsString(), name);
        if (isFromTheStart) {
            // The login had no connection and couldn't fetch the letters, so they are fetched now,
            // once.
            EXPECT_EQ(std::ranges::count(Exchanges(log), "POST inbox/get"), 1);
        }
        log.Lines.clear();
        // A long quiet stretch shows that no retry keeps running after the success.
        Wait(700);
        EXPECT_EQ(Exchanges(log), std::vector<std::string>()) << "nothing is left to send";
    }
}

TEST_F(ClientTest, StepsOfAnEventAreSavedAtOnceAndUploadedTogether) {
    ASSERT_TRUE(LogIn());
    Play();
    const auto step = [&](int number) {
        managers->UserManager->SetLastCollectedLevelReward(number);
        static_cast<OneListener<>&>(
            managers->GameEventManager->GameEventTaskDataHandler().OnSaveToServerProgress())
            .Invoke();
        // One frame must be enough for the step to reach the disk, which is read directly on the
        // next lines.
        Step();
        const Json saved =
            Json::Parse(LocalDataManager::LoadData(ConstPath::APPLICATION() + "/Profile/General"));
        EXPECT_EQ(saved["SyncData"]["LastCollectedLevelReward"].AsInt(), number);
    };
    const auto uploaded = [&] {
        return Json::Parse(*StoredProgress())["General"]["LastCollectedLevelReward"].AsInt();
    };
    ShownLog log{Channel::ClientServer};
    // 25 steps, one after each wait, with values from 10 to 34. As long as they keep coming, none
    // may be uploaded.
    for (int i = 10; i < 35; ++i) {
        step(i);
        Wait(1);
    }
    EXPECT_EQ(Exchanges(log), std::vector<std::string>());
    Wait(10);
    EXPECT_EQ(uploaded(), 34);
    // One upload stands for all 25 and carries the last value.
    EXPECT_EQ(std::ranges::count(Exchanges(log), "POST profile/client"), 1);

    step(50);
    // A pause doesn't wait for the steps to end, but uploads at once.
    managers->ApplicationBehaviourManager->OnPause();
    Settle();
    EXPECT_EQ(uploaded(), 50) << "the player may go on with another device";
}

// When the letter is gone, another device must find its gifts in the progress.
TEST_F(ClientTest, ALetterIsDeletedWhenTheServerHasItsGifts) {
    const Guid gift = Guid::New();
    const std::string letters = InboxWithGift(gift);
    // This has to be in place before the login, which fetches the letters.
    server->GetFaults().Add({.Path = "inbox/get", .Body = letters});
    ASSERT_TRUE(LogIn());
    ASSERT_EQ(managers->InboxManager->Remote().Items().size(), 1u) << "a new player has letters, too";
    Play();
    ShownLog log{Channel::ClientServer};
    const auto deletions = [&] { return std::ranges::count(Exchanges(log), "POST inbox/delete"); };
    managers->NetManager->Profile().SendFull();
    Settle();
    EXPECT_EQ(deletions(), 0) << "nobody has taken the gifts yet";
    // The refusal is prepared before the letter is marked, so that the upload that follows meets
    // it. A deletion now would lose the gifts for other devices.
    server->GetFaults().Add({.Path = "profile/client", .Status = 500});
    managers->InboxManager->Remote().MarkAsRemove(gift);
    Settle();
    EXPECT_EQ(deletions(), 0);
    const std::string deleted = Format(R"({{"Items":["{0}"]}})", gift.ToString());
    server->GetFaults().Add({.Path = "inbox/delete", .Body = deleted});
    // Long enough for the game to upload again by itself; only then may the letter be deleted.
    Wait(610);
    EXPECT_EQ(deletions(), 1);
    // A late answer that still lists the letter must not bring it back.
    server->GetFaults().Add({.Path = "inbox/get", .Body = letters});
    managers->NetManager->Inbox().Get();  // its answer was written before
    Settle();
    EXPECT_TRUE(managers->InboxManager->Remote().Items().empty());
}

TEST_F(ClientTest, ALetterIsDeletedWhenTheDiskHasItsGifts) {
    const Guid gift = Guid::New();
    server->GetFaults().Add({.Path = "inbox/get", .Body = InboxWithGift(gift)});
    ASSERT_TRUE(LogIn());
    Play();
    // Puts a state without the gifts on the disk first. The 5 found after the power cut can then
    // only come from a later save.
    managers->StorageManager->SaveToDisk();
    ShownLog log{Channel::ClientServer};
    managers->GameValuesManager->All().Add(GameValue::Soft, 5, true);
    managers->InboxManager->Remote().MarkAsRemove(gift);
    Settle();
    // The power is cut only once the deletion was sent: from then on the server no longer keeps
    // the gifts for the player.
    ASSERT_EQ(std::ranges::count(Exchanges(log), "POST inbox/delete"), 1);
    ReopenAfterPowerCut();
    EXPECT_EQ(Has(GameValue::Soft), 5);
}

// The player leaves the game after taking the gifts, and goes on elsewhere, where the letter is still listed.
TEST_F(ClientTest, AnotherDeviceGivesNoGiftsThatTheProgressHas) {
    const Guid gift = Guid::New();
    const std::string letters = InboxWithGift(gift);
    // The server lists the letter at each login, as if it had never been deleted.
    server->GetFaults().Add({.Path = "inbox/get", .Times = 0, .Body = letters});
    // The first round leaves the letter alone, and the second must find it again on a new device.
    // Only after it is taken there may it be missing.
    for (const bool isTaken : {false, true}) {
        ASSERT_TRUE(LogIn());
        EXPECT_EQ(managers->InboxManager->Remote().Items().size(), 1u);
        Play();
        if (isTaken) managers->InboxManager->Remote().MarkAsRemove(gift);
        Step();
        managers->ApplicationBehaviourManager->OnPause();
        Settle();
        Reinstall();
    }
    ASSERT_TRUE(LogIn());
    // The answer still contains the letter, so it is the downloaded progress that says it was
    // taken.
    EXPECT_TRUE(managers->InboxManager->Remote().Items().empty());
    ShownLog log{Channel::ClientServer};
    Play();
    managers->NetManager->Profile().SendFull();
    Settle();
    EXPECT_GT(std::ranges::count(Exchanges(log), "POST inbox/delete"), 0)
        << "this device deletes the letter that the other one could not";
}

// The disk was damaged before the server had the gifts.
TEST_F(ClientTest, ALetterComesBackWithAProgressThatLacksItsGifts) {
    const Guid gift = Guid::New();
    const std::string letters = InboxWithGift(gift);
    server->GetFaults().Add({.Path = "inbox/get", .Times = 0, .Body = letters});
    ASSERT_TRUE(LogIn());
    Play();
    // With each upload refused, the gifts exist only on this device.
    server->GetFaults().Add({.Path = "profile/client", .Times = 0, .Status = 500});
    managers->GameValuesManager->All().Add(GameValue::Soft, 5, true);
    managers->InboxManager->Remote().MarkAsRemove(gift);
    Settle();
    // The game is closed before its files are touched, so that it can't write over the damage.
    Close();
    WriteFile(folder / "game/Profile/GameValuesData.json", "damaged");
    std::filesystem::remove(folder / "game/Profile/files.copy");
    // This also removes the answer with the letter, which therefore has to be added again.
    server->GetFaults().Clear();
    server->GetFaults().Add({.Path = "inbox/get", .Times = 0, .Body = letters});
    Boot();
    EXPECT_TRUE(managers->UserManager->IsProfileMissing());
    ASSERT_TRUE(LogIn());
    // Nothing that is left knows that the letter was taken, so it must be offered once more, or
    // its gifts would be lost.
    EXPECT_EQ(managers->InboxManager->Remote().Items().size(), 1u);
}

TEST_F(ClientTest, LettersAreReadOneByOneAndTakenOnesStayAway) {
    const Guid gift = Guid::New(), unknown = Guid::New();
    // The first letter is of a type the game doesn't know. It must be dropped without taking the
    // second one with it.
    const std::string letters = Format(
        R"({{"Items":[{{"$type":"Core.Protocol.Dto.HologramInboxItem, Server","Id":"{0}"}},)"
        R"({{"$type":"Core.Protocol.Dto.SupportRewardInboxItem, Server","Id":"{1}","Gifts":[{{"Amount":5}}]}}]}})",
        unknown.ToString(), gift.ToString());
    ASSERT_TRUE(LogIn());
    RemoteInbox& inbox = managers->InboxManager->Remote();
    const auto fetch = [&](const std::string& answer) {
        server->GetFaults().Add({.Path = "inbox/get", .Body = answer});
        managers->NetManager->Inbox().Get();
        Settle();
        return inbox.Items().size();
    };
    EXPECT_EQ(fetch(letters), 1u);
    EXPECT_EQ(inbox.Items().front().Item->Id, gift);
    // The server doesn't hear that the letter was taken, and then answers with something other than letters.
    server->GetFaults().Add({.Path = "inbox/delete", .Times = 2, .Status = 500});
    inbox.MarkAsRemove(gift);
    Settle();
    for (const char* odd :
         {" ", "null", "<html>", R"({"$id":"1"})", R"({"Message":"busy"})", R"({"Items":null})"}) {
        // An answer that isn't a list of letters must not clear the memory of what was taken. The
        // fetch after it would otherwise show the letter again.
        EXPECT_EQ(fetch(odd), 0u);
        EXPECT_EQ(fetch(letters), 0u) << odd;
    }
}

// A server writes an object only once, and later refers to it.
TEST_F(ClientTest, LettersMayShareAGift) {
    ASSERT_TRUE(LogIn());
    // The second letter refers by "$ref" to the gift that the first one defines by "$id", so
    // references have to work from one letter to another.
    const std::string letters = Format(
        R"({{"Items":[{{"$type":"Core.Protocol.Dto.SupportRewardInboxItem, Server","Id":"{0}",)"
        R"("Gifts":[{{"$id":"1","Amount":5}}]}},)"
        R"({{"$type":"Core.Protocol.Dto.SupportRewardInboxItem, Server","Id":"{1}","Gifts":[{{"$ref":"1"}}]}}]}})",
        Guid::New().ToString(), Guid::New().ToString());
    server->GetFaults().Add({.Path = "inbox/get", .Body = letters});
    managers->NetManager->Inbox().Get();
    Settle();
    EXPECT_EQ(managers->InboxManager->Remote().Items().size(), 2u);
}

}  // namespace
}  // namespace game
