/*
 * Runs the whole path of downloadable content: files are written, packed by the real packer,
 * served by a local server and fetched by an engine. The fixture can restart the engine on the
 * same data folder or take the server away, which shows what survives on disk. Calls to the
 * catalogue are answered through callbacks during engine steps, so the helpers step until an
 * answer arrives. A test normally calls Update before it asks for sizes or downloads. An empty
 * error string means success.
 */
#include "engine/assets/Catalogue.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "server/DevServer.h"
#include "support/TestFolder.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

// A small asset type: the extension and Read are what the asset code needs to find and load it.
struct Note {
    static constexpr std::string_view Extension = ".txt";
    static std::shared_ptr<const Note> Read(std::string_view bytes, const std::string&) {
        return std::make_shared<Note>(Note{std::string(bytes)});
    }
    std::string Text;
};

// A device that is switched on and off, and a host with content that the game's own packer has packed.
class CatalogueTest : public testing::Test {
protected:
    // The order counts: the server needs its options, the packer needs the files, and the engine
    // needs both the shipped folder and the server. Tree and Wave together are the 500,000 bytes
    // of Location_Common, while Censure is downloaded under its own label.
    CatalogueTest() {
        Console::SetPrinting(false);
        Write("UI/Button.txt", "ships");
        Write("World/Tree.txt", std::string(300'000, 't'));
        Write("Sound/Wave.txt", std::string(200'000, 'w'));
        Write("Censure/Censure_EN.txt", "kelp");
        server.emplace(options);
        Publish();
        SwitchOn();
    }

    void Write(const std::string& file, std::string_view bytes) { WriteFile(folder / "made/" + file, bytes); }
    void Publish() {
        // The packer reads the first folder and fills the other two, one shipped with the game and
        // one for the server.
        const std::string command = BUILD_FOLDER "/content/content_packer " + (folder / "made") + " " +
                                    (folder / "ships") + " " + (folder / "host") + " > /dev/null";
        ASSERT_EQ(std::system(command.c_str()), 0);
    }
    void SwitchOn() {
        device.emplace(
            EngineSettings{
                .DataFolder = folder / "device", .ResourcesFolder = folder / "ships", .Window = false},
            std::make_unique<SteppedClock>());
        // Without a server there is no certificate to trust and no address to set; Disconnect sets
        // one itself.
        if (!server) return;
        Engine::Http().Trust(server->CertificateFile());
        Engine::Catalogue().SetHost(server->Url() + "content");
    }
    void Restart() {
        // Ends the old engine before the new one opens the same data folder.
        device.reset();
        SwitchOn();
    }
    void Disconnect() {
        device.reset();
        server.reset();
        SwitchOn();
        // No server of the test listens here, so requests fail instead of finding no host set.
        Engine::Catalogue().SetHost("https://127.0.0.1:9");
    }

    // Steps until there is an answer. Nothing answers inside the call.
    template <class Ask>
    std::string Await(Ask ask) {
        std::optional<std::string> answer;
        ask([&](const std::string& error) { answer = error; });
        // Callers may rely on this: an answer given inside the call would arrive before they are
        // ready for it.
        EXPECT_FALSE(answer);
        while (!answer)
            device->Step();
        return *answer;
    }
    // Also works offline: the check then answers that nothing was found, and Initialize uses the
    // catalogue already on disk.
    void Update() {
        bool found = false, answered = false;
        Engine::Catalogue().CheckForUpdate(Duration::Seconds(5),
                                           [&](bool isFound) { found = isFound, answered = true; });
        while (!answered)
            device->Step();
        if (found) {
            EXPECT_EQ(Await([](auto done) { Engine::Catalogue().Update(done); }), "");
        }
        EXPECT_EQ(Await([](auto done) { Engine::Catalogue().Initialize(done); }), "");
    }
    int64_t SizeOf(const std::string& label) {
        // 0 is a real answer, for content that is already here, so waiting is marked by -1.
        int64_t size = -1;
        Engine::Catalogue().GetDownloadSize(label, [&](int64_t bytes, const std::string&) { size = bytes; });
        while (size < 0)
            device->Step();
        return size;
    }
    std::string Download(const std::string& label) {
        return Await([&](auto done) { Engine::Catalogue().Download(label, done); });
    }
    static std::string TextOf(std::string_view key) {
        const auto note = Engine::Assets().Resource<Note>(key);
        // Five letters are enough to tell the versions apart without printing 300,000 of them on
        // failure.
        return note ? note->Text.substr(0, 5) : "none";
    }
    fs::path PackOf(std::string_view name) {
        for (const auto& entry : fs::directory_iterator(folder / "device/Downloads"))
            if (entry.path().filename().string().starts_with(name)) return entry;
        return {};
    }

    TestFolder folder;
    server::ServerOptions options{.DataFolder = folder / "server", .ContentFolder = folder / "host"};
    std::optional<server::DevServer> server;
    std::optional<Engine> device;
};

const std::string Common = "Location_Common";

TEST_F(CatalogueTest, GoesOnWithABrokenDownloadAndThenNeedsNoNetwork) {
    // Slow enough to break off the download while it is under way.
    server->SetSpeed(400'000);
    Update();
    EXPECT_EQ(SizeOf(Common), 500'000);
    // The callback must stay silent even when the engine ends in the middle of the download.
    Engine::Catalogue().Download(Common,
                                 [](const std::string&) { FAIL() << "the download should have broken off"; });
    int64_t seen = 0;
    while (seen < 150'000) {
        device->Step();
        EXPECT_GE(Engine::Catalogue().DownloadedBytes(Common), seen);
        seen = Engine::Catalogue().DownloadedBytes(Common);
    }
    EXPECT_LT(seen, 500'000);
    // A pack that is only partly here gives no assets.
    EXPECT_EQ(TextOf("World/Tree"), "none");

    Restart();
    server->SetSpeed(0);
    Update();
    const int64_t left = SizeOf(Common);
    EXPECT_GT(left, 0);
    // The bytes that arrived before the restart are kept: with 150,000 seen, at most 350,000 are
    // left.
    EXPECT_LE(left, 500'000 - seen);
    EXPECT_EQ(Download(Common), "");
    // Progress counts from the start of this download, not from the first attempt.
    EXPECT_EQ(Engine::Catalogue().DownloadedBytes(Common), left);
    EXPECT_EQ(TextOf("World/Tree"), "ttttt") << "though it was missing when it was first asked for";
    Engine::Catalogue().Keep();

    Disconnect();
    // Read before Update, so kept content is there as soon as the engine starts.
    EXPECT_EQ(TextOf("World/Tree"), "ttttt");
    Update();
    EXPECT_EQ(SizeOf(Common), 0);
    EXPECT_EQ(Download(Common), "");
    // Never downloaded, so this one does need the network.
    EXPECT_TRUE(Download("Censure").starts_with("ConnectionError"));
}

TEST_F(CatalogueTest, RepairsWhatIsDamaged) {
    Update();
    EXPECT_EQ(Download(Common), "");
    const auto damage = [&](auto change) {
        change(PackOf("World"));
        Restart();
        Update();
        // Only the damaged pack is fetched again, and as a whole; the 200,000 bytes of sound stay.
        // A pack cut to 1000 bytes is not continued either.
        EXPECT_EQ(SizeOf(Common), 300'000);
        EXPECT_EQ(Download(Common), "");
        EXPECT_EQ(TextOf("World/Tree"), "ttttt");
    };
    damage([](const fs::path& pack) { fs::remove(pack); });
    damage([](const fs::path& pack) { fs::resize_file(pack, 1000); });
    // The size is right here, so only a check of the content can notice the damage.
    damage([](const fs::path& pack) { WriteFile(pack, std::string(300'000, 'x')); });

    fs::remove(PackOf("World"));
    // The fault hits one answer. The damaged download is reported and not kept, so the second
    // attempt succeeds.
    server->GetFaults().Add({.Path = "", .Damage = true});
    EXPECT_EQ(Download(Common), "the download is damaged");
    EXPECT_EQ(Download(Common), "");
}

TEST_F(CatalogueTest, KeepsTheOldContentUntilTheNewIsComplete) {
    Update();
    EXPECT_EQ(Download(Common), "");
    // Marks this content as the state that GoBack returns to further down.
    Engine::Catalogue().Keep();
    Write("World/Tree.txt", std::string(100'000, 'n'));
    Publish();
    Restart();
    Update();
    EXPECT_EQ(SizeOf(Common), 100'000) << "the sounds are the same";
    server->GetFaults().Add({.Path = "", .Drop = true});
    EXPECT_TRUE(Download(Common).starts_with("ConnectionError"));
    EXPECT_TRUE(Engine::Catalogue().GoBack());
    EXPECT_EQ(TextOf("World/Tree"), "ttttt");
    // There is only one step back; after it nothing older is left.
    EXPECT_FALSE(Engine::Catalogue().GoBack());

    Restart();
    EXPECT_EQ(TextOf("World/Tree"), "ttttt");
    // Going back does not refuse the new content for good: the next update offers it again.
    Update();
    EXPECT_EQ(Download(Common), "");
    EXPECT_EQ(TextOf("World/Tree"), "nnnnn");
    Engine::Catalogue().Keep();

    Disconnect();
    EXPECT_EQ(TextOf("World/Tree"), "nnnnn");
    const auto files = fs::directory_iterator(folder / "device/Downloads");
    // Counted after Keep, since until then the old pack is needed for going back.
    EXPECT_EQ(std::distance(begin(files), end(files)), 3) << "the old pack is gone";
}

TEST_F(CatalogueTest, AnswersEveryRequest) {
    Update();
    EXPECT_EQ(Download("Location_99"), "there is no content Location_99");
    std::vector<int> answers;
    // Two requests for the same content overlap, and both are answered in the order they were
    // made. The number is captured by value because the loop is over before the answers come.
    for (const int i : {1, 2})
        Engine::Catalogue().Download(Common, [&, i](const std::string& error) {
            EXPECT_EQ(error, "");
            answers.push_back(i);
        });
    while (answers.size() < 2)
        device->Step();
    EXPECT_EQ(answers, (std::vector{1, 2}));

    // Clearing removes the files but not the knowledge of them, so the full size has to be
    // downloaded again.
    Engine::Catalogue().ClearCache(Common);
    EXPECT_EQ(TextOf("World/Tree"), "none");
    EXPECT_TRUE(Engine::Assets().Has<Note>("World/Tree")) << "it can be downloaded again";
    EXPECT_EQ(SizeOf(Common), 500'000);

    // With neither a catalogue on disk nor a server, Initialize has nothing to start from and must
    // report it.
    fs::remove_all(folder / "device");
    Disconnect();
    const std::string error = Await([](auto done) { Engine::Catalogue().Initialize(done); });
    EXPECT_TRUE(error.starts_with("ConnectionError")) << error;
}

TEST_F(CatalogueTest, FindsAssetsByTheirKeys) {
    const uint32_t red[] = {0xff0000ff, 0xff0000ff};
    const std::string png = Texture::FromPixels(2, 1, red)->EncodePng();
    // These are PNG bytes under a .webp name; the pixels are compared below.
    Write("UIIcon/Coin.webp", png);
    Write("UIIcon/Coin.sprite", R"({"pivot": [0, 1]})");
    Write("UIIconAtlas/One.webp", png);
    Write("UIIconAtlas/Two.webp", png);
    Write("Prefab/Base.json", R"({"SpriteView": {"sprite": "UIIcon/Coin"}})");
    // Purse has no SpriteView of its own and gets it from its base.
    Write("Prefab/Purse.json", R"({"name": "Purse", "base": "Prefab/Base"})");
    Write("Prefab/Broken.json", "{");
    Publish();
    Update();
    EXPECT_EQ(Download(Common), "");
    EXPECT_EQ(Download("IncludeInBuild"), "");

    Assets& assets = Engine::Assets();
    // The extension in a key need not be that of the file: .png finds the .webp, and .prefab finds
    // the .json.
    EXPECT_TRUE(assets.Has<Sprite>("UIIcon/Coin.png"));
    EXPECT_FALSE(assets.Has<Template>("UIIcon/Coin.png")) << "another type";
    // The file exists on disk, but a key may not lead out of the content by a path.
    EXPECT_FALSE(assets.Has<Note>("../ships/UI/Button"));
    EXPECT_EQ(TextOf("../ships/UI/Button"), "none");
    EXPECT_EQ(TextOf("UI/Button.txt"), "ships");

    const auto coin = assets.Resource<Sprite>("UIIcon/Coin.png");
    SceneObject& purse = assets.Resource<Template>("Prefab/Purse.prefab")->Instantiate();
    // Compares pointers: the prefab and the direct request share one loaded sprite.
    EXPECT_EQ(purse.Get<SpriteView>()->GetSprite(), coin);
    EXPECT_EQ(coin->Pivot, (Vec2{0, 1}));
    EXPECT_EQ(coin->Picture->Pixels()[1], red[1]);

    // The brackets name one picture of a folder, and an unknown name gives null.
    EXPECT_EQ(assets.Resource<Sprite>("UIIconAtlas[Two]")->Name, "Two");
    EXPECT_FALSE(assets.Resource<Sprite>("UIIconAtlas[Three]"));
    EXPECT_EQ(assets.ResourcesIn<Sprite>("UIIconAtlas").size(), 2);
    // A label works like a folder here and finds Tree and Wave.
    EXPECT_EQ(assets.ResourcesIn<Note>(Common).size(), 2);
    EXPECT_FALSE(assets.Resource<Template>("Prefab/Broken"));
}

TEST(BackgroundDecoding, GivesTheSamePictures) {
    const Engine engine({.ResourcesFolder = BUILD_FOLDER "/resources",
                         .DownloadsFolder = BUILD_FOLDER "/hosted/Tidewick/assets",
                         .Window = false});
    const auto icons = Engine::Assets().ResourcesIn<Sprite>("UIIcon");
    // Guards against an empty folder, with which the loop would pass without comparing anything.
    ASSERT_GT(icons.size(), 100);
    for (const auto& icon : icons) {
        const std::string file = "UIIcon/" + icon->Name + ".webp";
        // Decodes the same file directly, as the measure for the picture that came through the
        // assets.
        const auto expected = Texture::Read(*Engine::Assets().ReadFile(file), file);
        ASSERT_EQ(icon->Picture->Pixels(), expected->Pixels()) << file;
    }
}

}  // namespace
}  // namespace engine
