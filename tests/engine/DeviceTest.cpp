/*
 * Runs an engine on a folder of its own and starts it again to see what the simulated device and
 * the preferences keep between runs. The folder is all that passes from one run to the next, so
 * tests damage or read its files directly. The services belong to the engine, so pointers to them
 * end with a run and have to be fetched again after it. A test has to start the engine itself,
 * because the fixture only prepares the folder.
 */
#include "engine/device/Device.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/device/Language.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Scenes.h"

namespace engine {
namespace {

class DeviceTest : public testing::Test {
protected:
    // Removes what an interrupted run may have left behind, so that each test starts on a new
    // device.
    DeviceTest() { std::filesystem::remove_all(folder); }
    ~DeviceTest() override { std::filesystem::remove_all(folder); }

    // The program's next run on the same device.
    void Restart() {
        // The old engine has to go first. An assignment alone would build the new one while the
        // old one still lives and uses the same folder.
        engine.reset();
        engine = std::make_unique<Engine>(EngineSettings{.DataFolder = folder, .Window = false},
                                          std::make_unique<SteppedClock>());
    }

    // The process id keeps test programs that run side by side out of each other's folders. This
    // member must stay above the next one, which is built from it.
    const std::string folder = testing::TempDir() + "device_test_" + std::to_string(getpid());
    const std::string file = folder + "/preferences.json";
    std::unique_ptr<Engine> engine;
};

TEST_F(DeviceTest, PreferencesKeepTheirTypesAcrossRuns) {
    Restart();
    Preferences* preferences = &Engine::Preferences();
    preferences->SetInt("int", 2);
    // A whole number on purpose: written as a plain 2 it could come back as an int.
    preferences->SetFloat("float", 2);
    preferences->SetFloat("tenth", 0.1f);
    preferences->SetString("text", "line\n\"ж\"");
    preferences->SetString("cut", "a\xd0");  // must not cost the others
    preferences->SetInt("gone", 1);
    preferences->Delete("gone");
    Restart();
    // The old pointer belonged to the engine that has just been destroyed.
    preferences = &Engine::Preferences();
    EXPECT_EQ(preferences->GetInt("int"), 2);
    // Another type doesn't count as a match, so the default comes back instead of a converted 2.
    EXPECT_EQ(preferences->GetFloat("int", 7), 7);
    EXPECT_EQ(preferences->GetFloat("float"), 2);
    EXPECT_EQ(preferences->GetInt("float", 7), 7);
    EXPECT_EQ(preferences->GetFloat("tenth"), 0.1f);
    EXPECT_EQ(preferences->GetString("text"), "line\n\"ж\"");
    // The byte 0xd0 opens a UTF-8 sequence of two bytes, and the second one is missing. A question
    // mark takes its place.
    EXPECT_EQ(preferences->GetString("cut"), "a?");
    EXPECT_FALSE(preferences->Has("gone"));
}

TEST_F(DeviceTest, PreferencesAreOnTheDiskAfterSaveAndAfterTheFrame) {
    Restart();
    Engine::Preferences().SetInt("answer", 1);
    Engine::Preferences().Save();
    EXPECT_NE(ReadFile(file)->find("answer"), std::string::npos);
    struct stat info {};
    ASSERT_EQ(stat(file.c_str(), &info), 0);
    // Only the owner may read and write the file.
    EXPECT_EQ(info.st_mode & 0777, 0600u);

    Engine::Preferences().SetInt("tip", 1);
    // No call to save here: the end of a frame writes the changes as well.
    engine->Step();
    EXPECT_NE(ReadFile(file)->find("tip"), std::string::npos);
}

TEST_F(DeviceTest, DamagedPreferencesComeBackAndTheDeviceKeepsItsId) {
    Restart();
    const std::string id = Engine::Device().UniqueId();
    Engine::Preferences().SetInt("first", 1);
    Engine::Preferences().Save();
    // An empty file, valid JSON without any values, and JSON that breaks off inside a key.
    for (const char* damage : {"", "{}", "{\"ints\": {\"fir"}) {
        // The engine is shut down before the file is overwritten, so that nothing it writes at its
        // end can replace the damage.
        engine.reset();
        WriteFile(file, damage);
        Restart();
        EXPECT_EQ(Engine::Preferences().GetInt("first"), 1) << damage;
    }
    // All files are damaged, so nothing is left of the preferences.
    engine.reset();
    for (const char* name : {"preferences.json", "files.index", "files.copy"})
        WriteFile(folder + "/" + name, "x");
    Restart();
    EXPECT_FALSE(Engine::Preferences().Has("first"));
    // The id must not depend on any of the three damaged files.
    EXPECT_EQ(Engine::Device().UniqueId(), id);
}

TEST_F(DeviceTest, IsTheSamePhoneInEveryRun) {
    Restart();
    Device* device = &Engine::Device();
    EXPECT_EQ(device->Platform, "Android");
    const std::string id = device->UniqueId();
    EXPECT_EQ(id.size(), 32u);
    EXPECT_FALSE(device->ReadKeyStore());
    device->WriteKeyStore({"app", "secret"});
    // Nothing was saved explicitly, so writing to the key store must have put the entry into the
    // folder by itself.
    Restart();
    device = &Engine::Device();
    EXPECT_EQ(device->UniqueId(), id);
    EXPECT_EQ(device->ReadKeyStore()->Text, "secret");
    device->ClearKeyStore();
    EXPECT_FALSE(device->ReadKeyStore());
}

TEST_F(DeviceTest, TellsRealFactsUnlessOthersAreGiven) {
    Restart();
    Device& device = Engine::Device();
    EXPECT_GT(device.MemoryMb, 0);
    EXPECT_GT(device.FreeDiskMb(), 0);
    EXPECT_FALSE(device.LanguageCode.empty());
    device.SetFreeDiskMb(5);
    device.SetClipboard("copied");
    device.Describe(Json::Parse(R"({"model": "M1", "memoryMb": 512, "installedPackages": ["com.chat"]})"));
    // The description names neither the disk nor the clipboard, so the values set before it
    // remain.
    EXPECT_EQ(device.FreeDiskMb(), 5);
    EXPECT_EQ(device.Clipboard(), "copied");
    EXPECT_EQ(device.Model, "M1");
    EXPECT_EQ(device.MemoryMb, 512);
    EXPECT_TRUE(device.HasPackage("com.chat"));
    // The whole name has to match; the beginning of an installed package's name isn't enough.
    EXPECT_FALSE(device.HasPackage("com"));
    EXPECT_EQ(Languages()[size_t(FindLanguage("he"))].Name, "Hebrew");
    EXPECT_EQ(FindLanguage("en"), EnglishLanguage);
    EXPECT_EQ(FindLanguage("xx"), UnknownLanguage);
}

class FocusWitness : public Component {
public:
    // Adds one sign for each change, so the string shows the order as well as the number of
    // changes.
    void OnFocus(bool focus) override { Seen += focus ? '+' : '-'; }
    std::string Seen;
};

TEST_F(DeviceTest, OpeningAnAddressTakesTheFocusAndGivesItBack) {
    Restart();
    const FocusWitness& witness = Engine::Scenes().AddObject("witness").Add<FocusWitness>();
    Engine::Device().OpenAddress("https://example.com/");
    // The call itself changes nothing yet; the focus goes and comes back in the frames that
    // follow.
    EXPECT_EQ(witness.Seen, "");
    engine->Step();
    engine->Step();
    EXPECT_EQ(witness.Seen, "-+");
    // Other schemes, a space in the address and an empty text are turned down, so the list below
    // keeps its single entry.
    for (const char* unsafe :
         {"file:///etc/passwd", "javascript:alert(1)", "https://example.com/ --help", ""})
        Engine::Device().OpenAddress(unsafe);
    EXPECT_EQ(Engine::Device().OpenedAddresses(), std::vector<std::string>{"https://example.com/"});
}

}  // namespace
}  // namespace engine
