/*
 * Changes purses in memory and compares them with the files on the disk. A change goes in through
 * Earn, a frame, a direct save, a pause or a restart of the game writes it, and Saved reads the
 * file back. The fixture boots one game whose managers and storage are shared by the handlers of a
 * test. Further tests make the disk full, damage files or build a second StorageManager to see
 * what is kept.
 */
#include <chrono>
#include <thread>

#include "BootedGame.h"
#include "TestScene.h"
#include "core/data/BaseDataHandler.h"
#include "core/data/BaseDataManager.h"
#include "core/data/ConstPath.h"
#include "core/data/LostProgress.h"
#include "core/data/ProfileOwner.h"
#include "core/data/StorageManager.h"
#include "core/log/HideSecrets.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "core/records/Define.h"
#include "engine/base/Files.h"
#include "support/FullDisk.h"

namespace game {
namespace {

struct Purse {
    int Coins = 0;
    std::string AuthToken;

    static constexpr auto members() {
        return describe(&Purse::Coins, "Coins", &Purse::AuthToken, "AuthToken");
    }
};
const Records<Purse> records;

class PurseHandler : public BaseDataHandler<Purse> {
public:
    explicit PurseHandler(std::string file) : _file(std::move(file)) {}

    // Data is changed in place, so DataUpdated has to report it afterwards. With forceSave the
    // next frame writes the file; without it the change waits for some other save.
    void Earn(int coins, bool forceSave = false) {
        Data().Coins += coins;
        DataUpdated(forceSave);
    }

protected:
    std::string FILE_NAME() const override { return _file; }

private:
    std::string _file;
};

// Makes the loaded _data visible, so that a test can see what the base class made of a damaged
// file.
class PurseManager : public BaseDataManager<Purse> {
public:
    int Coins() const { return _data.Coins; }

protected:
    std::string FILE_NAME() const override { return "Managed"; }
};

class SavedDataTest : public testing::Test {
protected:
    // The members are initialised in the order of their declaration before this body runs, so the
    // game is booted and the purse exists here.
    SavedDataTest() { purse.Initialize(managers); }

    std::string File(const std::string& name) const {
        return ConstPath::APPLICATION() + "/Profile/" + name + ".json";
    }
    // What is on the disk; -1 for nothing.
    int Saved(const std::string& name = "Purse") {
        // Reads the file anew and never looks at the handler, so memory and disk can be told
        // apart. An empty purse gives 0, a missing file -1.
        const auto saved = SavedFile::Load<Purse>(File(name), {});
        return saved ? saved->Coins : -1;
    }

    // Flush carries out the save without a frame, so a test may look at the file on the next line.
    void Save() {
        storage.TrySave();
        storage.Flush();
    }

    BootedGame game;
    ManagersContexts& managers = game.Boot();
    StorageManager& storage = *managers.StorageManager;
    PurseHandler purse{"Purse"};
};

TEST_F(SavedDataTest, WritesWhatHasChanged) {
    Save();
    EXPECT_EQ(Saved(), -1);
    purse.Earn(1);
    game.Step();
    EXPECT_EQ(Saved(), -1) << "changes wait until the game saves";
    Save();
    EXPECT_EQ(Saved(), 1);

    // With the file gone, a needless write would show: unchanged data must not bring it back.
    std::filesystem::remove(File("Purse"));
    Save();
    EXPECT_FALSE(std::filesystem::exists(File("Purse")));
    purse.Earn(1, true);
    game.Step();
    EXPECT_EQ(Saved(), 2);

    PurseHandler next("Purse");
    next.Initialize(managers);
    EXPECT_EQ(next.Data().Coins, 2);
    // The disposed handler still counts to 3 in its memory, but the file has to stay at 2.
    next.Dispose();
    next.Earn(1, true);
    game.Step();
    EXPECT_EQ(Saved(), 2);
}

TEST_F(SavedDataTest, WaitsWhileAScenarioBlocks) {
    purse.Earn(1, true);
    EXPECT_EQ(Saved(), -1);
    TestScene scene;
    game.Step();
    EXPECT_EQ(Saved(), 1) << "saved just before the scene";

    // Asked for during the scene, this save is held back, even when the game quits: memory has 2,
    // the file 1.
    purse.Earn(1, true);
    game.Step();
    managers.ApplicationBehaviourManager->OnQuit();
    EXPECT_EQ(Saved(), 1);

    Ear uploader;
    storage.SavePostCompleteScenarios().Add(on<&Ear::Hear>(&uploader));
    scene.End();
    game.Step();
    EXPECT_EQ(Saved(), 2) << "before the progress goes to the server";
    EXPECT_EQ(uploader.Heard, 1);

    // A soft tutorial does not hold saves back, so the third coin is written while it runs.
    TestScene tutorial(ScenarioType::SoftTutorial);
    purse.Earn(1, true);
    game.Step();
    EXPECT_EQ(Saved(), 3);
}

// As when something is bought: the payment asks for a save, and the goods come later in the same frame.
TEST_F(SavedDataTest, AFrameIsSavedOnceAndAsAWhole) {
    PurseHandler price("Price");
    price.Initialize(managers);
    Ear disk;
    // Counts the saves themselves, not the files: two forced changes and an unforced one in
    // another handler must give a single save.
    storage.Save().Add(on<&Ear::Hear>(&disk));
    price.Earn(1, true);
    price.Earn(1, true);
    purse.Earn(1);
    game.Step();
    EXPECT_EQ(Saved("Price"), 2);
    EXPECT_EQ(Saved(), 1);
    EXPECT_EQ(disk.Heard, 1);

    // Neither this coin nor the next gets a frame. The pause writes the first though nobody forced
    // it, and Dispose writes the second.
    price.Earn(1);
    managers.ApplicationBehaviourManager->OnPause();
    EXPECT_EQ(Saved("Price"), 3);
    price.Earn(1, true);
    Context::Dispose();
    EXPECT_EQ(Saved("Price"), 4);
}

TEST_F(SavedDataTest, AFullDiskLosesNothingAndIsToldOnce) {
    PurseHandler from("From"), to("To");
    from.Initialize(managers);
    to.Initialize(managers);
    // The disk starts with 7 coins in one file and no second file, the state it must still show
    // after the failed saves.
    from.Earn(7);
    Save();
    Ear player;
    storage.SaveFailed().Add(on<&Ear::Hear>(&player));
    {
        const FullDisk full;
        // One coin moves per second. Memory ends at 0 and 7 while the disk keeps 7 and nothing, so
        // no coin is lost or doubled on either side. The player hears of the first failure and not
        // of the six after it.
        for (int coin = 0; coin < 7; ++coin) {
            from.Earn(-1, true);  // throws no exception into the game
            to.Earn(1);
            game.Step(Duration::Seconds(1));
        }
        EXPECT_EQ(Saved("From"), 7);
        EXPECT_EQ(Saved("To"), -1);
        EXPECT_EQ(player.Heard, 1);
        EXPECT_TRUE(storage.IsFailing());
    }
    // Nothing is earned here: the storage must try the failed save again by itself once there is
    // room.
    game.Step(Duration::Seconds(1));
    game.Step();
    EXPECT_EQ(Saved("From"), 0);
    EXPECT_EQ(Saved("To"), 7);
    EXPECT_FALSE(storage.IsFailing());
}

// After a power cut the files go back to what had reached the disk.
TEST_F(SavedDataTest, AChangeReachesTheDiskSomeSecondsLater) {
    for (int coins = 1; coins <= 2; ++coins) {
        purse.Earn(1, true);
        // Five stepped seconds let the copying begin. The loop after it polls for at most 2000
        // times 5 ms, or 10 seconds of real time.
        for (int i = 0; i < 5; ++i)
            game.Step(Duration::Seconds(1));
        // The disk takes its own time, whatever the stepped clock says.
        for (int i = 0; i < 2000 && !LocalDataManager::IsCopied(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        EXPECT_TRUE(LocalDataManager::IsCopied());
    }
    // The third coin is in the file but gets no time to be copied, so the damaged file below comes
    // back with 2 coins, not 3.
    purse.Earn(1, true);
    storage.Flush();
    EXPECT_EQ(Saved(), 3);
    WriteFile(File("Purse"), "{}");
    const StorageManager next;
    EXPECT_EQ(Saved(), 2);
    EXPECT_FALSE(LostProgress::Exists()) << "what the server has is no newer";
}

TEST_F(SavedDataTest, NothingComesBackAfterAReset) {
    purse.Earn(1);
    // From here on neither a save nor the disposal may write the coin that is still in memory.
    storage.Close();
    Save();
    Context::Dispose();
    EXPECT_EQ(Saved(), -1);
}

// Both parts have the same type, so an owner can find its own only by the member pointer it is
// given.
struct Profile {
    std::shared_ptr<Purse> First, Second;
};

class SecondPurse : public ProfileOwner<BaseDataHandler, &Profile::Second> {
    std::string FILE_NAME() const override { return "Second"; }
};

TEST_F(SavedDataTest, OwnersReadAndWriteTheirPartOfTheProfile) {
    SecondPurse owner;
    owner.Initialize(managers);
    owner.Parse({nullptr, std::make_shared<Purse>(Purse{7})});
    Save();
    EXPECT_EQ(Saved("Second"), 7);
    Profile upload;
    owner.Give(upload);
    EXPECT_EQ(upload.Second->Coins, 7);
    EXPECT_EQ(upload.First, nullptr);
    // A profile without this part resets the owner to an empty purse, and that counts as a change
    // to be saved.
    owner.Parse({});
    EXPECT_EQ(owner.Data().Coins, 0);
    EXPECT_TRUE(owner.IsDataUpdated());
}

TEST_F(SavedDataTest, BeginsAnewWhenItsFileIsDamaged) {
    ShownLog log({Channel::LocalData});
    // The text breaks off inside the token. Coins was readable before that point, yet the manager
    // must start from 0 and not from half a file.
    LocalDataManager::SaveData(File("Managed"), R"({"Coins":5,"AuthToken":"1234)", false);
    PurseManager manager;
    manager.PreInitializeObject(managers);
    EXPECT_EQ(manager.Coins(), 0);
    // Joined into one text, the lines can be searched without knowing their order, and a failure
    // prints them all.
    std::string all;
    for (const std::string& line : log.Lines)
        all += line + "\n";
    EXPECT_NE(all.find(R"(Load Data: Managed: {"Coins":5,"AuthToken":***)"), std::string::npos) << all;
    EXPECT_NE(all.find("Deserialize Data Error: Managed: "), std::string::npos) << all;
    EXPECT_EQ(all.find("1234"), std::string::npos) << all;
    EXPECT_TRUE(LostProgress::Exists()) << "until the server was asked";
    {
        const FullDisk full;
        // Settling must last only if it gets saved. The full disk prevents that, so the next
        // StorageManager has to find the lost progress again.
        LostProgress::Settle();
        purse.Earn(1);
        Save();
    }
    const StorageManager next;
    EXPECT_TRUE(LostProgress::Exists()) << "what was settled has never been saved";
}

TEST(HideSecrets, FindsThemAlsoInDamagedText) {
    // A secret is known by its key, and its value is replaced up to its end: past an escaped
    // quote, up to the escaped quote of nested JSON, over a whole array, or to the end of a text
    // that breaks off. The word "token" inside a value stays.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"UserId":"7","SessionToken" : "a\"b","X":1})", R"({"UserId":"7","SessionToken" : ***,"X":1})"},
        {R"(uthToken":"abc","text":"a token of love"})", R"(uthToken":***,"text":"a token of love"})"},
        {R"({"Data":"{\"token\":\"abc\",\"b\":1}"})", R"({"Data":"{\"token\":***,\"b\":1}"})"},
        {R"({"token":123})", R"({"token":***})"},
        {R"({"tokens":["a",{"b":"c"}],"X":1})", R"({"tokens":***,"X":1})"},
        {R"({"password":"ab)", R"({"password":***)"},
    };
    for (const auto& [text, shown] : cases)
        EXPECT_EQ(HideSecrets(text), shown);
}

}  // namespace
}  // namespace game
