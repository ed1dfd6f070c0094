/*
 * Logs the booted client in against a local server and checks whose progress survives when answers
 * are lost, late or wrong, when the disk fails, or when another device has played. A test queues a
 * fault for a path, the next request there meets it, and then the open window, the game values and
 * the server's stored progress are compared. A new player begins at auth/guest, one known on the
 * device logs in at auth/internal, and progress travels both ways over profile/client. Reopening
 * keeps the device's files, reinstalling removes them, and the server keeps its own through both.
 * Each boot replaces the managers, so listeners have to be added after it.
 */
#include <thread>

#include "core/data/StorageManager.h"
#include "core/device/AppUtils.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/ProfileNetRequests.h"
#include "net/design/DesignModel.h"
#include "support/FailingDisk.h"
#include "tests/net/ClientTest.h"
#include "ui/WindowsManager.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/info/WindowWarningBlock.h"

namespace game {
namespace {

// What can become of an answer.
struct Trouble {
    // Names the case in the trace of a failed check. Two tests also make the device id from it, so
    // that each case has a new player.
    std::string Name;
    // Has no path here; LogInWith sets it on a copy.
    server::Fault Fault;
};
// How a server may say that it has no progress of the player.
const std::vector<Trouble> NothingStored = {
    {"without members", {.Body = R"({"$id":"1"})"}},
    {"without a profile", {.Body = R"({"$id":"1","Profile":null})"}},
    {"with an empty text", {.Body = R"({"$id":"1","Profile":""})"}},
    {"with an empty profile", {.Body = R"({"Profile":"{}"})"}},
    {"with a date",
     {.Body =
          R"({"$id":"1","Profile":"{\"$id\":\"1\",\"ModifiedOn\":\"2026-01-01T00:00:00Z\",\"General\":null}"})"}},
};
// What may come from this path instead of a proper answer.
std::vector<Trouble> Troubles(std::string_view path) {
    // A fault that sets only a body keeps the usual status, so the client has to recognise the
    // wrong content by itself.
    std::vector<Trouble> all = {
        {"lost", {.Drop = true}},
        {"late", {.Delay = Duration::Hours(1)}},
        {"malformed", {.Damage = true}},
        {"empty", {.Body = "{}"}},
        {"of something else", {.Body = R"({"$id":"1","ErrorCode":0,"Message":"busy"})"}},
        {"blank", {.Body = " "}},
        {"null", {.Body = "null"}},
        {"a page to log in", {.Body = "<html><body>Welcome to our hotel!</body></html>"}},
        {"a reference", {.Body = R"({"$ref":"1"})"}},
        {"with a profile that is no text", {.Body = R"({"$id":"1","Profile":false})"}},
        {"with another profile", {.Body = R"({"$id":"1","Profile":"{\"Message\":\"busy\"}"})"}},
        {"no content", {.Status = 204}},
        {"not found", {.Status = 404}},
        {"refused", {.Status = 401}},
        {"error", {.Status = 500}},
        {"redirect", {.Status = 308, .Location = "https://localhost:1/"}},
    };
    // For a request for progress these answers are proper ones: they mean a player with nothing
    // stored, and the login completes. To a login they are as useless as the rest.
    if (path != "profile/client") all.insert(all.end(), NothingStored.begin(), NothingStored.end());
    return all;
}

// Adds logins that meet one trouble, and a configuration with known starting values.
class TroubledTest : public ClientTest {
protected:
    // Whether the login completes, with this trouble at one path.
    bool LogInWith(const Trouble& trouble, const std::string& path) {
        server::Fault fault = trouble.Fault;
        fault.Path = path;
        server->GetFaults().Add(fault);
        // An answer that is not delayed arrives within the steps that LogIn takes, so no care with
        // the time is needed.
        if (fault.Delay == Duration()) return LogIn();
        bool isComplete = false;
        Listener listener{[&] { isComplete = true; }};
        // LogIn listens too, but only for its ten steps. This login may end much later and needs a
        // listener that lasts until then.
        managers->UserManager->OnAuthComplete().Add(on<&Listener::Hear>(&listener));
        // Stays off while one answer is held back. It has to be on again before leaving, or the
        // following logins would run under other conditions.
        Engine::Http().SetWaiting(false);
        // Read before the login starts, so that a request which arrives at once is noticed.
        const int before = server->GetFaults().Count();
        const ShownLog log{Channel::ClientServer};
        const auto unanswered = [&] {
            int count = 0;
            // Requests add one and answers take one away: two requests and one RECEIVE leave 1.
            // Exactly 1 is what the held request alone amounts to.
            for (const std::string& exchange : Exchanges(log))
                count += exchange.starts_with("RECEIVE") ? -1 : 1;
            return count;
        };
        // The result says nothing yet, as the login is still under way.
        LogIn();
        // Time stands still until this request has arrived and all others are answered: an answer that came
        // after the game has given up would tell it that the connection is back.
        while (server->GetFaults().Count() == before || unanswered() > 1) {
            // The server works in real time while the game's clock moves by steps, so the thread
            // gives it a real millisecond and the game a step of no duration.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Step(Duration());
        }
        // The answer stays held back: a login that went on would end the session of the next one.
        for (int i = 0; i < 3000 && unanswered() > 0; ++i)
            Step(Duration::Milliseconds(20));
        // The wait was at most 3000 steps of 20 milliseconds, one minute of game time, against an
        // answer that is an hour late. The login has therefore been decided without that answer.
        Engine::Http().SetWaiting(true);
        Settle();
        return isComplete;
    }
    WindowType Window() { return managers->WindowsManager->CurrentType(); }
    // Does what the button of the error window does.
    bool TryAgain() {
        // The window of the failed attempt would otherwise still be open and be mistaken for one
        // from the new attempt.
        managers->WindowsManager->CloseAll();
        return LogIn();
    }
    void Configure() {
        // Level 1 and Soft 50 are what a new player gets, and the numbers that later checks start
        // from.
        managers->DesignModelManager->Parse(
            *ReadJson<Link<DesignModel>>(R"({"GameObjectsSettings":{"GeneralSettings":{"NewPlayerResources":[
                {"Resource":{"AssetName":"Level"},"Amount":1},{"Resource":{"AssetName":"Soft"},"Amount":50}]}}})"),
            "1");
    }
};

TEST_F(TroubledTest, ANewPlayerBeginsHoweverTheFirstAnswersWere) {
    for (const char* path : {"auth/guest", "profile/client"}) {
        for (const Trouble& trouble : Troubles(path)) {
            SCOPED_TRACE(std::string(path) + " " + trouble.Name);
            // Set before the reinstall, so that the game boots as a device the server has not met.
            Engine::Device().SetUniqueId(std::string(path) + trouble.Name);
            Reinstall();
            Configure();
            // Progress can be asked for only once there is an account. A first login makes it, and
            // the reinstalled game then meets the trouble when it asks.
            if (path == std::string_view("profile/client")) {
                ASSERT_TRUE(LogIn());
                Reinstall();  // before anything was played
                Configure();
            }
            EXPECT_FALSE(LogInWith(trouble, path));
            EXPECT_NE(Window(), WindowType::None);
            // The fault is used up by its first request, so this attempt gets proper answers.
            EXPECT_TRUE(TryAgain());
            EXPECT_EQ(Has(GameValue::Level), 1);
            EXPECT_EQ(Has(GameValue::Soft), 50);
            Play();
            // The failed attempt must not leave uploads blocked for a player who has since begun
            // properly.
            EXPECT_TRUE(StoredProgress());
        }
    }
}

TEST_F(TroubledTest, NobodyIsHeldWhenTheServerHasNoProgress) {
    for (const Trouble& nothing : NothingStored) {
        SCOPED_TRACE(nothing.Name);
        // The server has made the account, and the new player has not heard of it.
        Engine::Device().SetUniqueId(nothing.Name);
        Reinstall();
        Configure();
        // The request reaches the server and only the answer is lost, so the account exists from
        // here on.
        EXPECT_FALSE(LogInWith({"", {.Drop = true}}, "auth/guest"));
        managers->WindowsManager->CloseAll();
        // An account without progress begins a new game. If it were treated as an error, this
        // player could not get in at all.
        EXPECT_TRUE(LogInWith(nothing, "profile/client"));
        EXPECT_EQ(Has(GameValue::Level), 1);

        // Before anything was uploaded, the player starts without a connection.
        Reopen();
        Configure();
        // This time the device has files of its own, so the lost answer does not stop the player.
        EXPECT_TRUE(LogInWith({"", {.Drop = true}}, "auth/internal"));
        managers->UserManager->SetPlayerName("Ann");
        Play();
        ASSERT_FALSE(StoredProgress());
        // When the connection is back, the game hears once more that nothing is stored. That must
        // not replace what was played offline.
        server->GetFaults().Add({.Path = "profile/client", .Body = nothing.Fault.Body});
        // Nobody calls for a login here: within 40 seconds of game time the game has to connect
        // and upload by itself.
        Wait(40);
        EXPECT_EQ(Has(GameValue::Soft), 50);
        // If nothing was stored, the empty object makes the comparison fail, where reading a
        // missing text would throw.
        EXPECT_EQ(Json::Parse(StoredProgress().value_or("{}"))["General"]["UserName"].AsString(), "Ann");
    }
}

TEST_F(TroubledTest, AReturningPlayerWaitsForTheProgressAndNothingTakesItsPlace) {
    Configure();
    ASSERT_TRUE(LogIn());
    managers->UserManager->SetPlayerName("Ann");
    Play();
    const auto stored = StoredProgress();
    // Must hold before going on, since two missing texts would compare equal below and prove
    // nothing.
    ASSERT_TRUE(stored);
    for (const Trouble& trouble : Troubles("profile/client")) {
        SCOPED_TRACE(trouble.Name);
        Reinstall();
        Configure();
        EXPECT_FALSE(LogInWith(trouble, "profile/client"));
        EXPECT_NE(Window(), WindowType::None);
        // The reinstalled device holds nothing of worth. An upload forced now must be held back,
        // or it would replace Ann's progress.
        managers->NetManager->Profile().SendFull();
        Settle();
        EXPECT_EQ(StoredProgress(), stored);

        Reopen();  // without a server there is nothing to play with either
        // Having files is not enough to play offline: they come from a start that did not get the
        // progress, so the player still has to wait.
        server->GetFaults().Add({.Path = "auth/internal", .Drop = true});
        EXPECT_FALSE(LogIn());
        EXPECT_EQ(Window(), WindowType::UI_Window_WarningBlock);
        // Now the server's progress arrives, and with it the name that this device had lost.
        EXPECT_TRUE(TryAgain());
        EXPECT_EQ(managers->UserManager->SyncData().UserName, "Ann");
        EXPECT_EQ(Has(GameValue::Soft), 50);
    }
    // Once the progress has been taken, changes have to reach the server again.
    managers->UserManager->SetPlayerName("Beth");
    Play();
    EXPECT_NE(StoredProgress(), stored) << "uploads go on";
}

// Files may be damaged on a disk that works, or on one that can only be read.
TEST_F(TroubledTest, ADeviceThatHasLostSomethingAsksTheServerFirst) {
    Configure();
    ASSERT_TRUE(LogIn());
    Play();
    const auto stored = StoredProgress();
    for (const bool isReadOnly : {true, false}) {
        SCOPED_TRACE(isReadOnly);
        const std::string file = folder / "game/Profile/GameValuesData.json";
        // The managers end first, so that they cannot write the file anew after it was damaged.
        Context::Dispose();
        // If the file had another name, the next line would only create a stray one, and the test
        // would pass without any damage.
        ASSERT_TRUE(std::filesystem::exists(file));
        WriteFile(file, "damaged");
        // The copy goes as well; with it the game could repair the file and would have lost
        // nothing.
        std::filesystem::remove(folder / "game/Profile/files.copy");
        // Lives until the end of the round, so the disk keeps refusing changes during the boot and
        // both logins.
        std::optional<FailingDisk> disk;
        if (isReadOnly) {
            disk.emplace(folder / "game/Profile", 0, FailingDisk::Fails::ForGood,
                         FailingDisk::Operations::Changing);
        }
        Reopen();
        Configure();
        // An undamaged device would go on after this answer. This one has to wait, since it cannot
        // tell what it has lost.
        server->GetFaults().Add({.Path = "auth/internal", .Status = 500});
        EXPECT_FALSE(LogIn());
        EXPECT_NE(Window(), WindowType::None);
        // What is left on the device is incomplete and must not be uploaded over the stored
        // progress.
        managers->NetManager->Profile().SendFull();
        Settle();
        EXPECT_EQ(StoredProgress(), stored);
        EXPECT_TRUE(TryAgain());
        EXPECT_EQ(Has(GameValue::Soft), 50);
        EXPECT_FALSE(managers->UserManager->IsProfileMissing());
    }
}

// The disk is full while the player goes on. If the server has got everything, its progress comes back at the
// next start. If not, the player goes on with what is on the disk, even offline.
TEST_F(TroubledTest, ProgressThatOnlyTheServerHasComesBack) {
    Configure();
    ASSERT_TRUE(LogIn());
    Play();
    // Puts Soft 50 on the disk while that still works; it is the value to fall back on.
    managers->StorageManager->SaveToDisk();
    // The full disk is a local of this function and the managers end inside it, so a save at
    // closing fails too.
    const auto playOnAFullDisk = [&](bool isQuitting = false) {
        const FailingDisk full(folder / "game/Profile", 0, FailingDisk::Fails::ForGood,
                               FailingDisk::Operations::Filling);
        managers->GameValuesManager->All().Add(GameValue::Soft, 7, true);
        if (isQuitting) {
            Engine::Quit();
            // On quitting there is one frame left, and the upload has to get away in it.
            Step();  // the last frame
        } else {
            managers->NetManager->Profile().SendFull();
            Settle();
        }
        EXPECT_TRUE(managers->StorageManager->IsFailing());
        Context::Dispose();
    };
    for (const server::Fault& fault :
         {server::Fault{.Status = 500}, {.Drop = true}, {.Body = "<html>"}, {.Status = 204}}) {
        SCOPED_TRACE(fault.Body + std::to_string(fault.Status));
        // The upload is not confirmed, so the game may not rely on the server having the new
        // value.
        server->GetFaults().Add(
            {.Path = "profile/client", .Status = fault.Status, .Body = fault.Body, .Drop = fault.Drop});
        playOnAFullDisk();
        Reopen();
        Configure();
        // The next start has no connection. The player gets in with the 50 from the disk, and the
        // login with a connection after it keeps them.
        server->GetFaults().Add({.Path = "auth/internal", .Drop = true});
        EXPECT_TRUE(LogIn());
        EXPECT_EQ(Window(), WindowType::None);
        EXPECT_EQ(Has(GameValue::Soft), 50);
        EXPECT_TRUE(LogIn());
        EXPECT_EQ(Has(GameValue::Soft), 50);
    }
    for (const bool isQuitting : {false, true}) {
        playOnAFullDisk(isQuitting);
        Reopen();
        Configure();
        EXPECT_TRUE(LogIn());
        // The upload of 50 + 7 = 57 was confirmed, so the server's value replaces the older one on
        // the disk. The second round adds 7 more, this time while quitting, and gives 64.
        EXPECT_EQ(Has(GameValue::Soft), isQuitting ? 64 : 57);
        Play();
    }
}

// The disk has room for what is saved, but not for its copy, which is all that a dead battery leaves.
TEST_F(TroubledTest, UploadedProgressOutlivesADeadBattery) {
    Configure();
    ASSERT_TRUE(LogIn());
    Play();
    managers->StorageManager->SaveToDisk();
    {
        // Just the copy cannot be written; the file beside it still takes the new value.
        const FailingDisk full(folder / "game/Profile/files.copy", 0, FailingDisk::Fails::ForGood,
                               FailingDisk::Operations::Filling);
        managers->GameValuesManager->All().Add(GameValue::Soft, 7, true);
        // A save counts as failed when its copy is missing, even though the file itself holds 57.
        EXPECT_FALSE(managers->StorageManager->SaveToDisk());
        managers->NetManager->Profile().SendFull();
        Settle();
        // One more start and end while the copy is still old: reading 57 from the file must not
        // make the game forget that the copy lags behind.
        Reopen();
        Close();
    }
    // Now the copy with 50 is what remains on the device, and the uploaded 57 has to win over it.
    ReopenAfterPowerCut();
    Configure();
    EXPECT_TRUE(LogIn());
    EXPECT_EQ(Has(GameValue::Soft), 57);
}

TEST_F(TroubledTest, AProgressOfANewerVersionIsLeftAlone) {
    Configure();
    ASSERT_TRUE(LogIn());
    Play();
    const std::string path =
        folder / "server/progress/" + managers->UserManager->UserId().ToString() + ".json";
    Json progress = Json::Parse(*StoredProgress());
    // A version far above the client's own, together with a quest type it does not know. Reading
    // this and writing it back would lose the quest.
    progress["General"]["ActualProfileAppVersion"] = "99.0";
    progress["General"]["UserName"] = "Ann";
    progress["QuestProgressData"]["ActiveQuestData"] = Json::Array{Json::Object{{"$type", "Some.New.Quest"}}};
    WriteFile(path, progress.Write());
    const auto stored = StoredProgress();
    Reinstall();
    Configure();
    EXPECT_FALSE(LogIn());
    EXPECT_EQ(Window(), WindowType::UI_Window_DownloadNewVersion);
    // Nothing of the newer progress is taken over, not even the name.
    EXPECT_NE(managers->UserManager->SyncData().UserName, "Ann");
    // Even an upload forced now must leave the newer progress as it is.
    managers->NetManager->Profile().SendFull();
    Settle();
    EXPECT_EQ(StoredProgress(), stored);
}

TEST_F(TroubledTest, WhoHasPlayedHereGoesOnWhateverTheLoginAnswers) {
    Configure();
    ASSERT_TRUE(LogIn());
    // Covers a refusal and the wrong bodies as well as a lost connection: for a player with
    // progress on the device none of them is a reason to stop.
    for (const Trouble& trouble : Troubles("auth/internal")) {
        SCOPED_TRACE(trouble.Name);
        Reopen();
        // Added after the boot, as it listens to the managers of this round. An unwanted restart
        // would show up in its list.
        StateChanges changes(*managers);
        EXPECT_TRUE(LogInWith(trouble, "auth/internal"));
        EXPECT_TRUE(changes.States.empty());
        EXPECT_EQ(Window(), WindowType::None);
        EXPECT_EQ(Has(GameValue::Soft), 50);
    }
}

TEST_F(ClientTest, ALoginWithATokenNeedNotBringTheTokenBack) {
    ASSERT_TRUE(LogIn());
    Reopen();
    // The doubled braces are those of the JSON, the numbered ones are filled in. The answer has no
    // login token, and it names this very device as the last used, so it is not taken for a change
    // of device.
    server->GetFaults().Add(
        {.Path = "auth/internal",
         .Body = Format(R"({{"ServerTime":"{0}","SessionToken":"{1}",)"
                        R"("LastUsedDeviceId":"{2}"}})",
                        Engine::Clock().SteadyUtc().ToString(), Guid::New(), AppUtils::GetUniqueDeviceID())});
    EXPECT_TRUE(LogIn());
    EXPECT_TRUE(managers->NetManager->IsAuthorized());
}

TEST_F(ClientTest, ANewPlayerWaitsUntilTheServerAnswers) {
    server->GetFaults().Add({.Path = "auth/guest", .Status = 401});
    // A refusal and a server error show the same window; the lost connection further down shows
    // another.
    EXPECT_FALSE(LogIn());
    ASSERT_EQ(managers->WindowsManager->CurrentType(), WindowType::UI_Window_CommonInfo);
    // Closing the window starts the next login, so the fault has to be queued before it is closed.
    server->GetFaults().Add({.Path = "auth/guest", .Status = 500});
    managers->WindowsManager->Close();
    Settle();
    ASSERT_EQ(managers->WindowsManager->CurrentType(), WindowType::UI_Window_CommonInfo);
    server->GetFaults().Add({.Path = "auth/guest", .Drop = true});
    managers->WindowsManager->Close();
    Settle();

    // Now the connection is lost: the button waits for it.
    ASSERT_EQ(managers->WindowsManager->CurrentType(), WindowType::UI_Window_WarningBlock);
    // A cast to a reference throws if the window has another view, so the test stops here and does
    // not click on nothing.
    auto& block = dynamic_cast<WindowWarningBlockView&>(
        managers->WindowsManager->Provider().TryGet(WindowType::UI_Window_WarningBlock)->View());
    Engine::Device().NetworkReachable = false;
    // Without a network the button leaves the window open, so the same view can be clicked again
    // afterwards.
    block.ActionButton->CLICK.Invoke();
    EXPECT_EQ(managers->WindowsManager->CurrentType(), WindowType::UI_Window_WarningBlock);
    Engine::Device().NetworkReachable = true;
    block.ActionButton->CLICK.Invoke();
    Settle();
    EXPECT_EQ(managers->WindowsManager->CurrentType(), WindowType::None);
    EXPECT_TRUE(managers->NetManager->IsAuthorized());
}

TEST_F(ClientTest, TheGameStartsOverWhenAnotherDeviceHasPlayed) {
    ASSERT_TRUE(LogIn());
    Reopen();
    StateChanges changes(*managers);
    // Done after the reopening, so that the device had logged in normally before and now finds
    // itself replaced.
    server->PretendOtherDevice();
    EXPECT_FALSE(LogIn());
    // The whole list is compared: one request for a restart, and no other state before or after
    // it.
    EXPECT_EQ(changes.States, std::vector{GameState::Reset});
    EXPECT_FALSE(managers->NetManager->IsAuthorized());
}

// The old device keeps its progress for some seconds more. Nothing in that time may make the server take it
// for the newest.
TEST_F(ClientTest, WhoeverHasLostThePlayerToAnotherDeviceUploadsNothingMore) {
    ASSERT_TRUE(LogIn());
    Play();
    const auto stored = StoredProgress();
    // Worked out while the player is logged in, so the file can be read at the end without asking
    // the managers for the id.
    const std::string path =
        folder / "server/progress/" + managers->UserManager->UserId().ToString() + ".json";
    ASSERT_TRUE(stored);
    server->PretendOtherDevice();
    managers->UserManager->AuthorizeUser();
    // The steps have no duration: the restart has begun, but its delay does not run out, and what
    // follows happens within it.
    while (!managers->GameStateManager->Transitioning())
        Step(Duration());
    // Gives the old device something new to upload. The login after it must not make the server
    // accept this device again.
    managers->UserManager->SetPlayerName("Late");
    managers->UserManager->AuthorizeUser();
    Step(Duration());
    Step(Duration());
    managers->NetManager->Profile().SendFull();
    Step(Duration());
    Step(Duration());
    // Compared inside the check, so a failure does not print two whole progresses.
    EXPECT_TRUE(ReadFile(path) == stored);
}

TEST_F(ClientTest, AProgressThatComesTwiceIsTakenOnce) {
    ASSERT_TRUE(LogIn());
    Play();
    managers->UserManager->SetPlayerName("Ann");
    // Asks for the progress a second time. Taking it again would put the server's state over what
    // the player has done since the first.
    managers->NetManager->Profile().GetFull();
    Settle();
    EXPECT_EQ(managers->UserManager->SyncData().UserName, "Ann");
}

// Files copied from a phone are old once a tablet has gone on with them, even if they are copied again.
TEST_F(ClientTest, FilesOfAnotherDeviceBringNoOldProgressBack) {
    ASSERT_TRUE(LogIn());
    Play();
    Close();
    const auto profile = folder / "game/Profile", copied = folder / "copied";
    // The game is closed, so the files are at rest. A plain copy takes the files directly in the
    // folder and does not enter folders below it.
    std::filesystem::copy(profile, copied);
    Engine::Device().SetUniqueId("tablet");
    for (const char* name : {"Ann", "Beth"}) {
        // A plain copy fails on files that exist, so the folder is emptied first.
        std::filesystem::remove_all(profile);
        std::filesystem::copy(copied, profile);
        Boot();
        StateChanges changes(*managers);
        // The tablet holds the phone's files, and the server sends it into a restart where it
        // might have gone on with them.
        EXPECT_FALSE(LogIn());
        EXPECT_EQ(changes.States, std::vector{GameState::Reset}) << name;
        // A tablet without files takes the progress from the server and plays on, which makes the
        // copied files older still for the second round.
        Reinstall();
        ASSERT_TRUE(LogIn());
        managers->UserManager->SetPlayerName(name);
        Play();
        Close();
    }
    Boot();
}

// The server tells only once that another device has gone on, and the phone does not hear it.
TEST_F(ClientTest, AnotherDevicesProgressOutlivesALostAnswer) {
    ASSERT_TRUE(LogIn());
    Play();
    // Nobody else has played: the progress of this device counts, even if it came from the server.
    for (const bool isTaken : {false, true}) {
        // The second round repeats the check with a progress that was downloaded, not made on this
        // device.
        if (isTaken) {
            Reinstall();
            ASSERT_TRUE(LogIn());
        }
        Reopen();
        managers->UserManager->SetPlayerName("Ann");
        server->GetFaults().Add({.Path = "auth/internal", .Drop = true});
        EXPECT_TRUE(LogIn());
        // The first login lost its answer and went on offline. This one is heard, and finds no
        // other device to give way to.
        EXPECT_TRUE(LogIn());
        EXPECT_EQ(managers->UserManager->SyncData().UserName, "Ann");
        // A restart would have changed the state, so staying in it shows that none was asked for.
        EXPECT_EQ(managers->GameStateManager->Current(), GameState::Initialization);
    }
    Play();
    managers->StorageManager->SaveToDisk();
    Reopen();

    // Plays the other device with bare requests, so that the phone's own game stays as it was and
    // learns nothing of it.
    const auto asTablet = [&](const char* path, const Json& body, const std::string& session) {
        return Ask({.Url = server->Url() + "api/" + path,
                    .Method = "POST",
                    .Headers = {{"Authorization", "Bearer " + session}},
                    .Body = body.Write()})
            .Body;
    };
    const Json login = Json::Parse(asTablet(
        "auth/internal",
        Json::Object{{"DeviceId", "tablet"}, {"AuthToken", managers->UserManager->AuthToken().ToString()}},
        ""));
    Json progress = Json::Parse(*StoredProgress());
    // A new holder marks the progress as continued elsewhere; the new name makes it easy to tell
    // from the phone's.
    progress["Holder"] = Guid::New().ToString();
    progress["General"]["UserName"] = "Beth";
    asTablet("profile/client", Json::Object{{"Profile", progress.Write()}}, login["SessionToken"].AsString());
    const auto stored = StoredProgress();
    // Makes sure that the tablet's upload was accepted, since the checks below compare with it.
    ASSERT_EQ(Json::Parse(*stored)["General"]["UserName"].AsString(), "Beth");

    // First the answer to the login is lost, then the one about the progress. In both rounds the
    // phone goes on without having heard of the tablet.
    for (const char* lost : {"auth/internal", "profile/client"}) {
        server->GetFaults().Add({.Path = lost, .Drop = true});
        EXPECT_TRUE(LogIn());
        ReopenAfterPowerCut();
        // After the power cut the phone has only what was flushed. That must still be enough to
        // keep it from uploading over the tablet's progress.
        managers->NetManager->Profile().SendFull();
        Settle();
        EXPECT_TRUE(StoredProgress() == stored) << lost;
    }
    // Added after the last boot, when the answers are no longer lost: now the phone hears of the
    // tablet and starts over.
    StateChanges changes(*managers);
    managers->UserManager->AuthorizeUser();
    Settle();
    EXPECT_EQ(changes.States, std::vector{GameState::Reset});
}

}  // namespace
}  // namespace game
