/*
 * Boots a whole game for each test and asks its resource managers for sprites, prefabs, cutscenes
 * and saved pictures, by key or by path. Requests to the loader are queued, and their callbacks
 * run in the next step of the game, so those tests compare what has arrived before and after a
 * step. Other tests cover what is logged for missing things, which names the picture store
 * accepts, and how free disk space is judged.
 */
#include "content/ResourcesManager.h"

#include <gtest/gtest.h>

#include "BootedGame.h"
#include "content/AddressablesLoaderHandler.h"
#include "content/AddressablesManager.h"
#include "content/AddressablesPath.h"
#include "content/DeviceStorageManager.h"
#include "content/resources/EngineCutsceneResources.h"
#include "content/resources/MemorySpriteResources.h"
#include "content/resources/PrefabResources.h"
#include "content/resources/SpriteResources.h"
#include "engine/audio/AudioClip.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"

namespace game {
namespace {

using Lines = std::vector<std::string>;

class ResourcesTest : public testing::Test {
protected:
    // The order of these members matters, as they are initialised from top to bottom: the game
    // must exist before it boots, and the two references below are taken from the managers that
    // the boot returns.
    BootedGame game;
    ManagersContexts& managers = game.Boot();
    ResourcesManager& resources = *managers.ResourcesManager;
    AddressablesLoaderHandler& loader = managers.AddressablesManager->Loader();
};

TEST_F(ResourcesTest, AreFoundByTheirKeys) {
    EXPECT_EQ(AddressablesPath::LocationPath(LocationType::Location_06_1), "QV_Location_06_1");
    EXPECT_EQ(AddressablesPath::LocationData(LocationType::Location_03), "QV_Data_Location_03");
    EXPECT_EQ(AddressablesPath::StateName("Tree_1", "State_2"), "Prefab/QV_Loc_Tree_1_State_2.prefab");
    EXPECT_EQ(AddressablesPath::CensureLabel("EN"), "Censure/Censure_EN.txt");

    EXPECT_EQ(resources.Sprite().Get("Soft")->Name, "QV_UI_Icon_Soft");
    EXPECT_TRUE(resources.Sprite().GetSpriteFromTextureQuestBackground("QV_UI_Icon_QuestBackground_9"));
    EXPECT_TRUE(resources.Sprite().GetSpriteFromTextureMail("Gift"));
    // The path belongs to a picture, so asking for it as an AudioClip must fail: existence depends
    // on the type as well as on the path.
    EXPECT_FALSE(loader.AddressableResourceExists<AudioClip>(AddressablesPath::SpriteUIPath("Soft")));
}

TEST_F(ResourcesTest, ArriveOnceAndInTheOrderOfTheRequests) {
    Lines answers;
    const auto answer = [&](const std::shared_ptr<const Sprite>& sprite) {
        answers.push_back(sprite ? sprite->Name : "none");
    };
    // This name stands for several sprites, so one request calls back once for each of them. That
    // is why three requests give five answers below.
    loader.LoadAssetAsync<Sprite>("UIIconAtlasMail", answer);
    loader.LoadAssetAsync<Sprite>("Nothing", answer);
    loader.LoadAssetAsync<Sprite>(AddressablesPath::SpriteUIPath("Soft"), answer);
    // No callback may run inside the request itself, even for an asset that doesn't exist.
    EXPECT_EQ(answers, Lines());
    game.Step();
    EXPECT_EQ(answers,
              (Lines{"QV_UI_Icon_Gift", "QV_UI_Icon_News", "QV_UI_Icon_Update", "none", "QV_UI_Icon_Soft"}));

    // A template that ships, as the content has none of its own that is sure to stay.
    SceneObject& parent = Engine::Scenes().AddObject("parent");
    std::vector<SceneObject*> instances;
    const auto keep = [&](SceneObject* instance) { instances.push_back(instance); };
    loader.InstantiatePrefabAsync<SceneObject>("Parts/Button", &parent, keep);
    loader.InstantiatePrefabAsync<SceneObject>("Parts/Nothing", &parent, keep);
    game.Step();
    // A prefab that isn't found still calls back, with null, so a caller who waits for an answer
    // gets one.
    ASSERT_EQ(instances.size(), 2);
    EXPECT_EQ(instances[0]->Parent(), &parent);
    EXPECT_EQ(instances[1], nullptr);
    loader.InstantiatePrefabAsync<SceneObject>("Parts/Button", &parent, keep);
    // The parent goes between the request and the step that would serve it, so no instance may be
    // handed out.
    parent.Destroy();
    game.Step();
    EXPECT_EQ(instances.back(), nullptr);
}

TEST_F(ResourcesTest, TellWhatIsMissing) {
    ShownLog log({Channel::Warning});
    // TryGet keeps quiet about a missing sprite, while Get below returns null as well but leaves a
    // warning.
    EXPECT_FALSE(resources.Sprite().TryGet("Nothing"));
    EXPECT_EQ(log.Lines, Lines());
    EXPECT_FALSE(resources.Sprite().Get("Nothing"));
    EXPECT_FALSE(resources.Prefab().TryGetInstance<SceneObject>(PrefabName::None, nullptr));
    int answers = 0;
    // A found scene would add 100 and a null adds 1, so a total of 1 means a single call with
    // null. No step follows, so the answer has to come during the call.
    resources.EngineCutscene().Get("Storm", [&](const auto& scene) { answers += scene ? 100 : 1; });
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(log.Lines, (Lines{"=== Addressable not found = UIIcon/QV_UI_Icon_Nothing.png",
                                "AddressablesManager Prefab Prefab/None.prefab not exist",
                                "EngineCutsceneResources not contains Storm"}));
}

TEST_F(ResourcesTest, KeepPicturesOnTheDevice) {
    MemorySpriteResources& kept = resources.MemorySprite();
    // Two different colours in a row of two, so that reading back the second pixel also shows that
    // the order was kept.
    const uint32_t pixels[] = {0xff102030, 0xff405060};
    const auto picture = Texture::FromPixels(2, 1, pixels);
    kept.Save("me", *picture);
    kept.Save("Soft", *picture);
    EXPECT_TRUE(kept.IsExist("me"));
    EXPECT_EQ(kept.Get("me")->Picture->Pixels()[1], pixels[1]);
    EXPECT_EQ(kept.Get("me"), kept.Load("me"));
    EXPECT_EQ(kept.Get("Soft"), resources.Sprite().Get("Soft"))
        << "an icon of that name comes before a saved picture";
    EXPECT_FALSE(kept.Get("you"));

    // Written past Save, straight into the store's folder, to get bytes there that are no PNG.
    WriteFile(MemorySpriteResources::LocalSpritesPath() + "torn", "no picture");
    EXPECT_TRUE(kept.Load("torn")) << "even a damaged file gives a picture";
    // Names that climb out of the store's folder are refused for writing and for reading. The file
    // "in" is a real picture at the place "../in" leads to, so it's the name that is turned down
    // and not a missing or damaged file.
    kept.Save("../out", *picture);
    WriteFile(game.DataFolder + "/in", picture->EncodePng());
    EXPECT_FALSE(std::filesystem::exists(game.DataFolder + "/out"));
    EXPECT_FALSE(kept.IsExist("../in"));
    EXPECT_FALSE(kept.Load("../in"));
}

TEST_F(ResourcesTest, NeedFreeSpaceOnTheDevice) {
    const DeviceStorageManager& storage = *managers.DeviceStorageManager;
    // 500 MB are 500 * 1024 * 1024 = 524,288,000 bytes. A size must stay below the free space, so
    // one byte less fits and the exact number doesn't.
    Engine::Device().SetFreeDiskMb(500);
    EXPECT_TRUE(storage.EnoughStorageSize(524'287'999));
    EXPECT_FALSE(storage.EnoughStorageSize(524'288'000));
    Engine::Device().SetFreeDiskMb(100);
    EXPECT_FALSE(storage.EnoughStorageMinSize());
}

}  // namespace
}  // namespace game
