/*
 * Checks how the design configuration is read from JSON, asked for its parts, and kept from one
 * start to the next. The lookup tests put a model into a DesignModelData by hand and lay a
 * settings object over it; the settings refer to that data, so a later change of the model and its
 * revision reaches settings that already exist. Two tests need no sample text: one chooses rows
 * from small tables, the other writes a filled model and reads it back. The last goes through the
 * booted game, where the manager has to find after a restart what was saved before it.
 */
#include <gtest/gtest.h>

#include "core/data/StorageManager.h"
#include "core/device/Defines.h"
#include "core/records/Compare.h"
#include "core/records/Json.h"
#include "core/utils/Randomizer.h"
#include "engine/device/Device.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModelExtension.h"
#include "tests/BootedGame.h"
#include "tests/net/SampleRecords.h"

using namespace game;

namespace {

// The entries stand out of order on purpose: skin 2 before skin 1, day 2 before day 1, level 30
// before level 2. An answer that merely followed the text would fail the checks below. A "$ref"
// leads to the entry with that "$id", so the first Soft is sold for XP.
constexpr const char* Document = R"({
  "GameObjectsSettings": {
    "Resources": [
      {"$id": "1", "Id": "00000000-0000-0000-0000-000000000001", "AssetName": "XP", "Category": 2},
      {"$id": "2", "AssetName": "Soft", "UnlockLevel": 3, "SellResource": {"$ref": "1"}},
      {"$id": "3", "AssetName": "Soft", "DesignName": "a second one"},
      {"$id": "4", "AssetName": "Resource_Skin_Worker_1_101_1"}
    ],
    "AnimalBuildings": [{"AssetName": "Building_Farm_1", "DesignName": "Farm"}],
    "PortalBuildings": [{"AssetName": "Building_Portal_6001", "KeyType": 0}],
    "CommonBuildings": [{"AssetName": "Building_Lighthouse"}],
    "Traders": [{"AssetName": "Trader_1", "Location": "Location_02"}],
    "BuildingSkins": [{"SkinId": 2, "BuildingAssetName": "Building_Farm_1"},
                      {"SkinId": 1, "BuildingAssetName": "Building_Farm_1", "SkinResource": {"$ref": "4"}}],
    "DailyBonuses": [{"Day": 2}, {"Day": 1, "Rewards": [{"Amount": 7}]}],
    "Notifications": [{"Type": 5}],
    "GeneralSettings": {"LevelUps": [{"Level": 1}, {"Level": 30, "RequiredResourceAmount": 9}, {"Level": 2}]},
    "QuestsSettings": {"QuestRewards": [{"QuestId": "q", "TooltipTimer": "00:01:00",
        "Rewards": [{"Order": 2, "Amount": 1}, {"Order": 1, "Amount": 2}, {"Order": 1, "Amount": 3}]}]}
  },
  "AppVersionSettings": {"Versions": [{"Version": "1.2.3", "Platforms": 3}, {"Version": "1.2.4", "Platforms": 2}]},
  "InboxSettings": {
    "ContentUpdateItems": [{"Id": "00000000-0000-0000-0000-00000000000a", "ClientVersion": "0.9", "Platform": 3},
                           {"Id": "00000000-0000-0000-0000-00000000000b", "ClientVersion": "1.0.0", "Platform": 1}],
    "NewsFeedRewards": [{"Id": "00000000-0000-0000-0000-00000000000c", "ClientVersion": "1.0.0", "Platform": 3,
                         "ActivationTime": "2026-01-01T00:00:00Z", "Gifts": [{"Amount": 1}]}],
    "NewsFeedInfos": [{"Id": "00000000-0000-0000-0000-00000000000d", "ClientVersion": "1.0.0", "Platform": 2}]
  }
})";

// The result of reading is used without a check, so the text must be valid. Two calls give two
// separate models.
Link<DesignModel> Model(std::string_view text = Document) {
    return *ReadJson<Link<DesignModel>>(text);
}

}  // namespace

TEST(DesignModel, FindsWhatIsAskedFor) {
    DesignModelData data;
    const GameObjectsDesignModelSettings settings(data);
    // Without a model the lookups answer null or an empty text and do not fail.
    EXPECT_FALSE(settings.GetResourcesSettings("Soft"));
    EXPECT_FALSE(settings.GetLevelSettings(1));
    EXPECT_EQ(settings.GetRandomTypeTreasureLock(), "");
    data.Model = Model();
    // The settings have already been asked while there was no model, so the revision has to rise
    // together with the change, as it does again at the end of this test.
    ++data.Revision;

    const auto& resources = settings.GetResourcesSettings();
    EXPECT_EQ(settings.GetResourcesSettings("Soft"), resources[1]);  // the first of that name
    EXPECT_EQ(settings.GetResourcesSettings(*Guid::Parse("00000000-0000-0000-0000-000000000001")),
              resources[0]);
    EXPECT_EQ(settings.GetResourceByUnlockLevel(3), (std::vector{resources[1]}));

    // One lookup covers several sections: the farm is an animal building, the portal a portal
    // building and the lighthouse a common one. The portal's written KeyType of 0 reads as Build,
    // while the lighthouse has none and gets Repair, so a missing member is not the same as zero.
    EXPECT_EQ(settings.GetCommonBuildingsSettings("Building_Farm_1", true)->DesignName, "Farm");
    EXPECT_EQ(settings.GetCommonBuildingsSettings("Building_Portal_6001", true)->KeyType,
              BuildingKeyType::Build);
    EXPECT_EQ(settings.GetCommonBuildingsSettings("Building_Lighthouse", true)->KeyType,
              BuildingKeyType::Repair);
    EXPECT_EQ(settings.DesignName("Building_Farm_1"), "Farm");
    // An unknown asset is shown under its own name.
    EXPECT_EQ(settings.DesignName("Nothing"), "Nothing");
    // The name alone is not enough for a trader; the location has to match too.
    EXPECT_TRUE(settings.GetTraderSettings("Trader_1", LocationType::Location_02, true));
    EXPECT_FALSE(settings.GetTraderSettings("Trader_1", LocationType::Location_01, false));

    EXPECT_EQ(settings.GetLevelSettings(2)->Level, 2);
    // A level above the table gets the highest entry, here 45 gets that of 30, although 30 is not
    // the last in the text.
    EXPECT_EQ(settings.GetLevelSettings(45)->Level, 30);
    // The document has no resource tasks, and still the answer is an object with a blank location,
    // not null.
    EXPECT_EQ(settings.GetResourceTaskSettings("Location_01")->Location, "");
    EXPECT_EQ(settings.GetQuestTooltipTimer("q"), Duration::Minutes(1));
    // Minus one second stands for a quest without a timer, so callers have to tell it from a real
    // duration.
    EXPECT_EQ(settings.GetQuestTooltipTimer("other"), Duration::Seconds(-1));

    // Skins come sorted by SkinId. The list of their resources follows the same order: skin 1 has
    // a resource, skin 2 has none and gives None.
    EXPECT_EQ(settings.GetBuildingSkins("Building_Farm_1")[0]->SkinId, 1);
    EXPECT_EQ(settings.GetBuildingSkinsResources(),
              (std::vector{GameValue::Resource_Skin_Worker_1_101_1, GameValue::None}));
    EXPECT_EQ(settings.GetBuildingSkinByResources(GameValue::Resource_Skin_Worker_1_101_1)->SkinId, 1);
    // The icon is the asset name of the skin's resource. Skin 9 does not exist and gives an empty
    // text.
    EXPECT_EQ(settings.GetBuildingSkinIcon("Building_Farm_1", 1), "Resource_Skin_Worker_1_101_1");
    EXPECT_EQ(settings.GetBuildingSkinIcon("Building_Farm_1", 9), "");

    // What was handed out stays when the configuration is replaced, and the next answer is new.
    const Link<Resource> kept = settings.GetResourcesSettings("Soft");
    // The new model has neither XP nor a reference to it, so the old entry can reach XP only if it
    // keeps its own part of the old model alive.
    data.Model =
        Model(R"({"GameObjectsSettings": {"Resources": [{"AssetName": "Soft", "UnlockLevel": 8}]}})");
    ++data.Revision;
    EXPECT_EQ(kept->SellResource->AssetName, "XP");
    EXPECT_EQ(settings.GetResourcesSettings("Soft")->UnlockLevel, 8);
}

TEST(DesignModel, SaysWhatItDidNotFind) {
    DesignModelData data;
    data.Model = Model();
    // Made after the model is in place and not asked before, so the revision need not rise here.
    const GameObjectsDesignModelSettings settings(data);
    std::vector<std::string> errors;
    // The listener writes into a local vector; it is ended by stop() before the messages are
    // compared.
    const auto stop = Console::Listen([&](const ConsoleMessage& message) { errors.push_back(message.Text); });
    settings.GetAnimalSettings("a", true);
    // With false as the last argument a missing entry is passed over in silence.
    settings.GetAnimalSettings("b", false);
    settings.GetEvolutionBuildingSettings("c", true);
    settings.GetCommonBuildingsSettings("d", true);
    settings.GetMovableAndSellableMapObject("e");
    settings.GetLocalNotificationsSettings(LocalNotificationType::GameAbsence, true);
    settings.GetLocalNotificationsSettings(LocalNotificationType::Production, true);
    settings.GetTraderSettings("f", LocationType::Location_01, true);
    // An unknown quest gets three substitute rewards. Looking for them asks for Energy, which the
    // document lacks, and that leaves the last of the expected messages.
    const auto rewards = settings.GetQuestRewards("unknown");
    stop();
    const std::string start = "==== GameObjectsDesignModelSettings not found setting for : ";
    // Five of the nine calls leave a message. Nothing is expected for "c", although it was asked
    // with true, nor for "e".
    EXPECT_EQ(errors,
              (std::vector{start + "a", start + "d", start + "Production", start + "f", start + "Energy"}));

    const std::vector<ResourceAmountModel> models = DesignModelExtension::ToModel(rewards);
    ASSERT_EQ(models.size(), 3u);
    EXPECT_EQ(models[0].Resource, GameValue::XP);
    EXPECT_EQ(models[2].Resource, GameValue::None);  // is not in the catalogue
    // Rewards are sorted by Order, and equals keep their places: amounts 1, 2, 3 with orders 2, 1,
    // 1 come out as 2, 3, 1.
    const auto ordered = settings.GetQuestRewards("q");
    EXPECT_EQ(ordered[0].Amount, 2);
    EXPECT_EQ(ordered[1].Amount, 3);
    EXPECT_EQ(ordered[2].Amount, 1);
}

TEST(DesignModel, SmallSections) {
    const Engine engine({.DataFolder = BUILD_FOLDER "/test-data", .Window = false},
                        std::make_unique<SteppedClock>());
    DesignModelData data;
    EXPECT_FALSE(AppVersionsDesignModelSettings(data).IsValid("1.2.3"));
    data.Model = Model();
    const AppVersionsDesignModelSettings versions(data);
    EXPECT_TRUE(versions.IsValid("1.2.3"));
    // Versions are compared whole, so a longer one with the same beginning does not pass.
    EXPECT_FALSE(versions.IsValid("1.2.30"));
    EXPECT_FALSE(versions.IsValid("1.2.4"));  // for another platform
    // The flag is global. It has to be set back, or the inbox checks below and later tests in this
    // process would run as another platform.
    Defines::IOS = true;
    EXPECT_TRUE(versions.IsValid("1.2.4"));
    Defines::IOS = false;

    const DailyBonusDesignModelSettings bonuses(data);
    EXPECT_EQ(bonuses.DaysCount(), 2);
    // Days are found by their number, not their place: day 1 is the second entry. A day outside
    // the table throws, unlike the lookups above that answer null.
    EXPECT_EQ(bonuses.GetDaySettings(1)->Rewards[0].Amount, 7);
    EXPECT_THROW(bonuses.GetDaySettings(3), std::logic_error);

    const InboxDesignModelSettings inbox(data);
    std::string ids;
    for (const Guid& id : inbox.AllIds())
        ids += id.ToString().back();
    EXPECT_EQ(ids, "abdc");  // updates, infos, rewards
    InboxContentUpdateInfo update;
    std::vector<InboxNewsFeedReward> rewards;
    std::vector<InboxNewsFeedInfo> infos;
    // Of the updates for 0.9 and 1.0.0 the second is chosen.
    EXPECT_TRUE(inbox.TryGet(update));
    EXPECT_EQ(update.Id.ToString().back(), 'b');
    // The one info in the document has platform 2, and the IOS flag is off again.
    EXPECT_FALSE(inbox.TryGet(infos));
    ASSERT_TRUE(inbox.TryGet(rewards));
    const DateTime start = rewards[0].ActivationTime;
    // The activation time itself already counts as active; one unit of Duration earlier does not.
    EXPECT_TRUE(rewards[0].IsActive(start));
    EXPECT_FALSE(rewards[0].IsActive(start - Duration{1}));
    EXPECT_FALSE(update.IsActive(start));  // has no gifts
    // Get looks through the different kinds of items and answers with their common type, or with
    // null for an id that none of them has.
    EXPECT_EQ(inbox.Get(rewards[0].Id)->Type(), InboxItemType::NewsFeedReward);
    EXPECT_EQ(inbox.Get(Guid()), nullptr);

    InboxNewsFeedInfo info;
    // The expiration date matters here only with ByExpiration, and then the item has ended at that
    // very moment: the limit itself is excluded.
    info.ExpirationDate = start;
    info.DeleteCondition = DeleteCondition::Auto;
    EXPECT_TRUE(info.IsActive(start));
    info.DeleteCondition = DeleteCondition::ByExpiration;
    EXPECT_FALSE(info.IsActive(start));
    EXPECT_TRUE(info.IsActive(start - Duration{1}));
}

TEST(DesignModel, ChoosesFromTables) {
    struct Row {
        int Level = 0, Number = 0, Weight = 0;
    };
    const std::vector<Row> rows = {{1, 1, 3}, {10, 2, 1}, {5, 3, 0}, {10, 4, 0}};
    // A row with exactly this level wins, wherever it stands.
    EXPECT_EQ(EntryForLevel(rows, 5), &rows[2]);
    EXPECT_EQ(EntryForLevel(rows, 7), &rows[3]);  // the highest, and the last of equals
    EXPECT_EQ(EntryForNext(rows, 0), &rows[0]);
    // The number 7 lies beyond the four rows, so the last one is given again.
    EXPECT_EQ(EntryForNext(rows, 7), &rows[3]);
    EXPECT_EQ(EntryForNext(std::vector<Row>(), 0), nullptr);

    std::vector<int> drawn(4);
    // The answer points into the table, so its distance from the start is the row's index.
    for (int i = 0; i < 100; ++i)
        ++drawn[size_t(Randomizer::GetWeightedElement(rows, &Row::Weight) - rows.data())];
    // Weights of 3 and 1 are expected to give the first row in all 100 draws, not shares of three
    // to one. The large weights below do come out in proportion.
    EXPECT_EQ(drawn, (std::vector{100, 0, 0, 0}));
    const std::vector<Row> fair = {{1, 1, 1000}, {1, 1, 0}, {1, 1, 3000}};
    drawn.assign(3, 0);
    for (int i = 0; i < 4000; ++i)
        ++drawn[size_t(Randomizer::GetWeightedElement(fair, &Row::Weight) - fair.data())];
    // A weight of 1000 out of 4000 should give about 1000 of 4000 draws. The standard deviation is
    // near 27, so a tolerance of 200 leaves chance failures practically out of the question.
    EXPECT_NEAR(drawn[0], 1000, 200);
    EXPECT_EQ(drawn[1], 0);
    EXPECT_EQ(Randomizer::GetWeightedElement(std::vector<Row>(), &Row::Weight), nullptr);
}

TEST(DesignModel, ComesBackWhole) {
    const Link<DesignModel> model = SampleOf<Link<DesignModel>>();
    for (const JsonRules& rules : {JsonRules(), JsonRules{.TypeNames = true}}) {
        const std::string json = WriteJson(model, rules);
        // A sample that was nearly empty would compare equal without proving anything, hence the
        // least size. Reading has to use the same rules as writing.
        EXPECT_GT(json.size(), 50'000u);
        const auto read = ReadJson<Link<DesignModel>>(json, rules);
        EXPECT_TRUE(EqualRecords(model, *read));
    }
}

namespace {

// Counts the loads it hears of, and can subscribe again from within the call.
struct LoadedCounter : Tracked {
    explicit LoadedCounter(DesignModelManager& manager) : Manager(manager) {}
    void OnLoaded() {
        ++Calls;
        // A subscription lasts for one load: without this line the second load would not be
        // counted.
        if (ComesBack) Manager.OnLoaded().Add(on<&LoadedCounter::OnLoaded>(this));
    }

    DesignModelManager& Manager;
    int Calls = 0;
    bool ComesBack = false;
};

}  // namespace

TEST(DesignModel, IsKeptForTheNextStart) {
    BootedGame game;
    {
        DesignModelManager& manager = *game.Boot().DesignModelManager;
        EXPECT_FALSE(manager.IsExistModel());
        // Without a model the settings are still an object, with empty lists, so callers need no
        // check for null.
        EXPECT_TRUE(manager.GameObjectsSettings.Settings()->Resources.empty());
        EXPECT_THROW(manager.Parse({}, "tag"), std::runtime_error);

        LoadedCounter once(manager), again(manager);
        again.ComesBack = true;
        manager.OnLoaded().Add(on<&LoadedCounter::OnLoaded>(&once));
        manager.OnLoaded().Add(on<&LoadedCounter::OnLoaded>(&again));
        manager.Parse(Model(), "\"tag\"");
        // The listeners are told here as well, which is why the second counter reaches 2. The
        // model and its tag stay, as the next start shows.
        manager.ParseError();  // nothing new
        EXPECT_EQ(once.Calls, 1);
        EXPECT_EQ(again.Calls, 2);
        // Saved before the managers end, so that the next boot has a model to read.
        Context::Managers()->StorageManager->TrySave();
        Context::Dispose();
    }
    game.Step();
    DesignModelManager& manager = *game.Boot().DesignModelManager;
    // The quotes belong to the tag and have to come back unchanged.
    EXPECT_EQ(manager.ETag(), "\"tag\"");
    EXPECT_EQ(manager.GameObjectsSettings.GetResourcesSettings("Soft")->SellResource->AssetName, "XP");
    // A zero that means something.
    EXPECT_EQ(manager.GameObjectsSettings.GetPortalBuildingSettings("Building_Portal_6001")->KeyType,
              BuildingKeyType::Build);

    // An update may know more of what the server has sent.
    Context::Dispose();
    // With another version the stored model still serves, but its tag is dropped. Without a tag a
    // request cannot be answered with "not modified", so the configuration comes anew.
    Engine::Device().ApplicationVersion += ".1";
    game.Step();
    DesignModelManager& updated = *game.Boot().DesignModelManager;
    EXPECT_TRUE(updated.IsExistModel());
    EXPECT_EQ(updated.ETag(), "");
}
