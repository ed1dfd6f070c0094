/*
 * Checks how progress is kept on disk. A record becomes JSON text, which production encrypts and
 * pre-production leaves plain, and is written under the given name with ".json" added. On the way
 * back the caller's function judges the decrypted text, and a file it can't use is set aside. The
 * fixture supplies the shipped settings, from which the cipher is made, and a temporary folder
 * that is removed after each test. Resets and binary resources are checked on the same folder.
 */
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

#include "core/Settings.h"
#include "core/data/ConstPath.h"
#include "core/data/CryptoHelper.h"
#include "core/data/FileSystem.h"
#include "core/data/LocalDataManager.h"
#include "core/data/ProgressReset.h"
#include "core/device/Defines.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/base/KeptFolder.h"
#include "support/ShippedSettings.h"

using namespace game;
namespace fs = std::filesystem;

namespace {

struct SavedCounter {
    // A Count of zero and an empty Filler stay out of the JSON, so files written by Save(1) hold
    // nothing but the mark and the count.
    int Count = 0;
    std::string Filler;

    static constexpr auto members() {
        return describe(&SavedCounter::Count, "Count", &SavedCounter::Filler, "Filler");
    }
};
// Nothing reads this object; it is here for what its construction does with the record type.
const Records<SavedCounter> records;

class LocalData : public testing::Test {
protected:
    // The process id keeps apart test runs that go on at the same time. Tests of one process share
    // the path, so each must leave it empty.
    std::string folder = fs::temp_directory_path() / ("local-data-" + std::to_string(getpid()));
    std::string file = folder + "/Profile/General";

    void SetUp() override {
        fs::create_directories(folder);
        TakeShippedSettings("saves");
        KeptFolder::Load(folder + "/Profile");
    }
    void TearDown() override {
        // The build flags are global, so the next test would otherwise inherit the build that this
        // one chose.
        Build(true, false);
        fs::remove_all(folder);
    }

    static void Build(bool production, bool preProduction) {
        Defines::PRODUCTION = production;
        Defines::PREDPROD = preProduction;
    }

    void Save(int count, size_t size = 0) {
        const SavedCounter counter{count, std::string(size, 'x')};
        LocalDataManager::SaveData(file, LocalDataManager::Serialize(counter), true);
    }
    // 0 when nothing could be read.
    int Load() {
        // As 0 stands for failure, the tests save other counts.
        int count = 0;
        // The returned bool is the verdict on the text: without a record it is false, which tells
        // the manager that the file is damaged.
        LocalDataManager::LoadData(file, [&](const std::string& text) {
            const auto counter = LocalDataManager::Deserialize<SavedCounter>(text);
            if (counter) count = counter->Count;
            return counter.has_value();
        });
        return count;
    }
};

}  // namespace

TEST(SaveCipher, KeepsItsFormat) {
    TakeShippedSettings("saves");
    const SaveCipher cipher = SaveCipher::FromSettings();
    // Saves on players' devices depend on these exact texts. Both plain texts, of 2 and 11 bytes,
    // are padded to one block of 16 bytes, which makes 24 characters of Base64.
    const std::pair<const char*, const char*> values[] = {
        {"{}", "FsXTIlMo1FBFMzr8hAs9Uw=="},
        {R"({"$id":"1"})", "y8RoqAwammIjE1R6qd8Tug=="},
    };
    for (const auto& [plain, secret] : values) {
        EXPECT_EQ(CryptoHelper::Encrypt(plain, cipher), secret);
        EXPECT_EQ(CryptoHelper::Decrypt(" " + std::string(secret) + "\n", cipher), plain);
    }
    SaveCipher other = cipher;
    other.PassPhrase = "OTHER";
    // A wrong pass phrase may give nothing or garbage, so the test only asks that the original
    // text doesn't appear.
    EXPECT_NE(CryptoHelper::Decrypt(values[1].second, other), values[1].first);
    EXPECT_EQ(CryptoHelper::Decrypt("abcd", cipher), std::nullopt);  // no whole block

    // Without a pass phrase no cipher can be made at all, so the error shows before anything is
    // written.
    Settings::Set("saves/passPhrase", Json());
    EXPECT_THROW(SaveCipher::FromSettings(), std::runtime_error);
}

TEST(SaveCipher, TellsEncryptedTextFromPlainText) {
    // Only the shape counts: Base64 characters, a length divisible by four once outer white space
    // is gone, and at most two "=" at the end. So the plain word "abcd" passes, and so does the
    // empty text, while JSON fails at its first brace.
    const std::pair<const char*, bool> cases[] = {{"abc", false},     {"abcd", true},  {"ab=c", false},
                                                  {"QQ==", true},     {"Q===", false}, {" QQ==\n", true},
                                                  {"{\"a\"}", false}, {"", true},      {"ab d", false}};
    for (const auto& [text, encrypted] : cases)
        EXPECT_EQ(CryptoHelper::IsEncrypted(text), encrypted) << text;
}

TEST_F(LocalData, OnlyProductionEncryptsFilesButPreProductionReadsThem) {
    Save(1);
    EXPECT_TRUE(CryptoHelper::IsEncrypted(*ReadFile(file + ".json")));
    EXPECT_EQ(Load(), 1);
    struct stat info {};
    ASSERT_EQ(stat((file + ".json").c_str(), &info), 0);
    EXPECT_EQ(info.st_mode & 0777, 0600u);  // others have no business here

    Build(false, true);  // reads what production wrote, writes plain text
    // Without a function to judge it, the decrypted text itself is returned.
    EXPECT_EQ(LocalDataManager::LoadData(file), R"({"$id":"1","Count":1})");
    Save(2);
    EXPECT_EQ(*ReadFile(file + ".json"), R"({"$id":"1","Count":2})");
    Build(true, false);
    // Production accepts the plain text that the other build left behind.
    EXPECT_EQ(Load(), 2);

    // Saving an empty text must not wipe the progress that is already there.
    LocalDataManager::SaveData(file, "", true);
    EXPECT_EQ(Load(), 2);
    LocalDataManager::DeleteFile(file);
    EXPECT_EQ(Load(), 0);
    EXPECT_EQ(LocalDataManager::LoadData(file), "");

    // The folder a.json.d doesn't exist yet, so saving has to make it.
    LocalDataManager::SaveData(folder + "/a.json.d/x", "{}", true);  // the extension may stand anywhere
    EXPECT_TRUE(fs::exists(folder + "/a.json.d/x"));
}

TEST_F(LocalData, DamagedFilesAreSetAside) {
    SaveCipher foreign = SaveCipher::FromSettings();
    foreign.PassPhrase = "OTHER";
    const std::string other = CryptoHelper::Encrypt("{}", foreign);
    // In turn: an empty file, one that was cut off, a wrong type, zero bytes, and a text encrypted
    // with another pass phrase. The zero bytes need their length, as the string would otherwise
    // end at the first of them.
    for (const std::string& damage : {std::string(), std::string("{\"Count\":"),
                                      std::string("{\"Count\":\"x\"}"), std::string("\0\0\0", 3), other}) {
        // With the folder gone, a ".bad" file found below can only stem from this round's damage.
        fs::remove_all(folder + "/Profile");
        WriteFile(file + ".json", damage);
        KeptFolder::Load(folder + "/Profile");  // as it is after the next start
        EXPECT_EQ(Load(), 0) << damage;
        // The damaged bytes are kept as they were, and the name is free for the next save.
        EXPECT_EQ(ReadFile(file + ".json.bad"), damage);
        Save(3);
        EXPECT_EQ(Load(), 3);
    }
    Save(4);
    WriteFile(file + ".json", "{}");  // while the game runs, and there is no copy yet
    EXPECT_EQ(Load(), 0);
    EXPECT_TRUE(fs::exists(file + ".json.bad"));
}

TEST_F(LocalData, ResetDeletesTheProgressOnly) {
    const Engine engine{{.DataFolder = folder, .Window = false}};
    for (const char* name :
         {"Profile/a.json", "Profile/a.json.bak", "Profile/inner/b", "Facebook/c", "Library/d"})
        WriteFile(ConstPath::APPLICATION() + "/" + name, "x");
    // This reset takes the files that lie directly in Profile, copies included, but neither its
    // inner folders nor Facebook.
    ProgressReset::ClearLocalFilesWithoutFB();
    EXPECT_FALSE(fs::exists(folder + "/Profile/a.json") || fs::exists(folder + "/Profile/a.json.bak"));
    EXPECT_TRUE(fs::exists(folder + "/Profile/inner/b") && fs::exists(folder + "/Facebook/c"));
    bool finished = false;
    // The function refers to a local variable and is expected to have run by the time the call
    // returns. The full reset takes Facebook too, yet spares Library.
    ProgressReset::ClearLocalFiles([&] { finished = true; });
    EXPECT_TRUE(finished);
    EXPECT_FALSE(fs::exists(folder + "/Facebook/c"));
    EXPECT_TRUE(fs::exists(folder + "/Library/d"));
}

TEST_F(LocalData, DamagedBinaryResourcesGiveNoRecord) {
    const Engine engine{{.DataFolder = folder, .ResourcesFolder = folder, .Window = false}};
    WriteFile(folder + "/good.bytes", WriteMessagePack(SavedCounter{7, "x"}));
    // The byte "x" is the whole number 120 in MessagePack, where a record has to be an array. The
    // caller can't tell a damaged resource from a missing one: both give no record.
    WriteFile(folder + "/bad.bytes", "x");
    EXPECT_EQ(FileSystem<SavedCounter>::Load("good")->Count, 7);
    EXPECT_FALSE(FileSystem<SavedCounter>::Load("bad"));
    EXPECT_FALSE(FileSystem<SavedCounter>::Load("missing"));
}
