/*
 * Checks what a player holds in the locations: workers, bonuses, stored objects, exploration
 * points, unlocked buildings and skins. The tests boot or play a whole game, change values through
 * the managers and then step a clock by hand, so that minutes of waiting take no real time. Server
 * time has to be set before timed things begin; PlayedGame does this in Play, while a test with a
 * BootedGame does it itself where it matters. Several tests also send data through a profile, a
 * restart or a change of location to see that it survives.
 */
#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "core/clock/DateHelper.h"
#include "location/LocationFixture.h"
#include "location/objects/MapObjectStates.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "location/player/LocationExplorationPointsHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "net/NetManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"

namespace game {
namespace {

TEST(Holdings, WorkersGoToBuildingsAndComeBack) {
    BootedGame game;
    game.Boot();
    Context::Managers()->NetManager->Time().Parse(game.Clock->SteadyUtc());  // as after a login
    AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
    LocationWorkersHandler& workers = Context::Managers()->LocationManager->Workers();
    const GameValue type = GameValue::Workers;
    const Guid mill = Guid::New(), forge = Guid::New();
    values.Add(type, 2, true);
    values.Add(GameValue::WorkersTotal, 2, true);
    // These three are hired for a minute and are counted apart from the two in the game values,
    // hence 5 together.
    workers.AddAdditionalWorkers(type, 3, Duration::Minutes(1));
    EXPECT_EQ(workers.WorkersCount(type), 5);

    // The player's own workers go first: 4 take both of them and 2 of the 3 hired ones, which
    // leaves 0 in the values and 1 to hire out.
    workers.HireWorkers(mill, 4, type);  // two of them are hired ones
    EXPECT_EQ(workers.WorkersCount(type), 1);
    EXPECT_EQ(values.Get(type), 0);
    workers.HireWorkers(forge, 1, type);
    EXPECT_EQ(workers.TotalWorkersCount(), 5);

    // The hired minute is over by now, but all three hired workers are busy, and busy ones stay in
    // the total.
    game.Step(Duration::Minutes(2));
    EXPECT_EQ(workers.TotalWorkersCount(), 5) << "nobody leaves the work";
    workers.ReleaseWorkers(mill, 1, type);
    workers.ReleaseWorkers(mill, 3, type);
    // The mill gives back 2 own and 2 hired workers. The hired ones are past their time but still
    // count until the next step, so 4 are free for a moment.
    EXPECT_EQ(values.Get(type), 2);
    EXPECT_EQ(workers.WorkersCount(type), 4);
    // This step sends the two idle hired workers away. The total of 3 is the 2 own ones and the
    // hired one who is still at the forge.
    game.Step(Duration::Seconds(1));
    EXPECT_EQ(workers.WorkersCount(type), 2);
    EXPECT_EQ(workers.TotalWorkersCount(), 3);

    // The managers are built anew here, so the references from above must not be used any more.
    // The total has to come back from what was saved, with the busy worker at the forge.
    Context::Dispose();
    game.Boot();
    EXPECT_EQ(Context::Managers()->LocationManager->Workers().TotalWorkersCount(), 3);
}

TEST(Holdings, WorkersComeBackFromWorkshopsElsewhere) {
    PlayedGame game;
    game.PlayAsNew();
    // The crafts below begin while the server time is a day ahead; it is set right only after the
    // player has left the location.
    Context::Managers()->NetManager->Time().Parse(game.Clock->SteadyUtc() + Duration::Days(1));  // wrong
    const LocationWorkersHandler& workers = game.Locations().Workers();
    const int all = workers.WorkersCount(GameValue::Workers);
    Context::Managers()->GameValuesManager->All().Add(GameValue::Resource_1001, 4, true);
    game.Data().TryGet("Building_Craft_1")->UpgradeToState(2, {}, true);
    // Looks the building up on each call, because the location is loaded again before the last
    // use.
    const auto workshop = [&] {
        return dynamic_cast<MapObjectBuildingCraft*>(game.Data().TryGet("Building_Craft_1"));
    };
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(workshop()->TryAddCraft(
            GameValue::Resource_3001, [] {}, [](const auto&) {}, [] {}));
    EXPECT_LT(workers.WorkersCount(GameValue::Workers), all);

    game.Locations().Management().UnlockLocation(LocationType::Location_02);
    game.Load([&] { game.Locations().Loader().LoadLocation(LocationType::Location_02); });
    Context::Managers()->NetManager->Time().Parse(game.Clock->SteadyUtc());
    // Two crafts were queued. After 12 seconds some work is left, and after 24 all workers must be
    // free, although the workshop's location isn't the loaded one.
    game.Step(Duration::Seconds(12));
    EXPECT_LT(workers.WorkersCount(GameValue::Workers), all) << "a worker is still busy with the rest";
    game.Step(Duration::Seconds(12));
    EXPECT_EQ(workers.WorkersCount(GameValue::Workers), all);

    // Coming back must not release the workers a second time, and both products must be waiting.
    game.Load([&] { game.Locations().Loader().LoadLocation(LocationType::Location_01); });
    EXPECT_EQ(workers.WorkersCount(GameValue::Workers), all);
    EXPECT_EQ(workshop()->GetReadyProducts().size(), 2u);
}

TEST(Holdings, BonusesComeWithAProfile) {
    PlayedGame game;
    // Puts local time nine hours away from UTC, so that mixing up the two would move the start of
    // the timed bonus by hours.
    game.Clock->SetLocalOffset(Duration::Hours(9));
    game.Play();
    LocationTreasureBonusHandler& bonuses = game.Locations().TreasureBonus();
    ClientProfile profile;
    profile.LocationTreasureBonusData = std::make_shared<LocationTreasureBonusData>();
    profile.LocationTreasureBonusData->TimerBonus = {{"Bonus_Minute", Engine::Clock().DeviceLocal()}};
    profile.LocationTreasureBonusData->LimitedBonus = {{"Bonus_ThatWas", 2}};
    const JsonRules rules{.TypeNames = true};
    // The profile passes through JSON first, so the bonuses are read from what a written profile
    // really contains.
    bonuses.Parse(*ReadJson<ClientProfile>(WriteJson(profile, rules), rules));
    game.Step(Duration::Seconds(50));
    int discount = 0;
    EXPECT_TRUE(bonuses.TryGetActiveBonus(discount));
    EXPECT_FALSE(bonuses.HasActiveCounterBonus()) << "a bonus that the configuration lacks doesn't count";
    // 50 + 11 = 61 seconds after its start, the bonus has run out.
    game.Step(Duration::Seconds(11));
    EXPECT_FALSE(bonuses.HasActiveTimerBonus());

    // A price of 0 can be paid with a resource that the player never had.
    int paid = 0;
    EXPECT_TRUE(bonuses.TryDestroyWithBonus(0, 0, GameValue::Resource_3008, "", paid));
    EXPECT_FALSE(bonuses.TryDestroyWithBonus(1, 1, GameValue::Resource_3008, "", paid));
}

TEST(Holdings, AnEmptyListInAProfileHoldsNothing) {
    BootedGame game;
    game.Boot();
    LocationStorageHandler& storage = Context::Managers()->LocationManager->LocationStorage();
    // The type has an entry, but the list in it is empty, so code that takes the first element
    // without looking would fail here.
    storage.Data().StorageData["Decor_2"] = {};
    EXPECT_EQ(storage.GetDataByType("Decor_2").Type, "Decor_2");
    EXPECT_EQ(storage.GetAmountByType("Decor_2"), 0);
}

TEST(Holdings, NewPointsAreToldOfWhileNothingCanBeClaimed) {
    PlayedGame game;
    game.PlayAsNew();
    LocationExplorationPointsHandler& points = game.Locations().ExplorationPoints();
    Ear ear;
    points.OnPointUnlocked().Add(on<&Ear::Hear>(&ear));
    AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
    // Stops one short of the first milestone: if that were at 10, this adds 9 and the next call
    // adds 1. The first gain is told; the second reaches the milestone, so there is something to
    // claim and the count of calls stays at 1.
    values.Add(GameValue::ExplorationPoints, points.Milestones().at(0)->Points - 1, true);
    EXPECT_EQ(ear.Heard, 1);
    values.Add(GameValue::ExplorationPoints, 1, true);
    EXPECT_EQ(ear.Heard, 1);
}

TEST(Holdings, ALevelUnlocksThingsAndMoreOfThem) {
    BootedGame game;
    game.Boot();
    // An object is new at the level of its lowest UnlockLevel, and each price with the asked level
    // counts as one more. The Crab has 1, 4, 4: at level 4 that makes two more, but not new. The
    // Mill is new at 4 and gets one more at 6. The Lamp, at 5, shows up in neither list.
    const std::string_view model = R"({"GameObjectsSettings": {
        "Decors": [{"AssetName": "Bench", "UnlockLevel": 4}, {"AssetName": "Lamp", "UnlockLevel": 5}],
        "CraftingBuildings": [{"AssetName": "Mill", "Prices": [{"UnlockLevel": 4}, {"UnlockLevel": 6}]},
                              {"AssetName": "Forge", "Prices": [{"UnlockLevel": 6}]}],
        "Animals": [{"AssetName": "Crab", "MarketPrices": [{"UnlockLevel": 1}, {"UnlockLevel": 4}, {"UnlockLevel": 4}]}],
        "MarketSettings": {"Tabs": [{"Decors": [{"AssetName": "Bench"}, {"AssetName": "Lamp"}],
            "CraftingBuildings": [{"AssetName": "Mill"}, {"AssetName": "Forge"}], "Animals": [{"AssetName": "Crab"}]}]}}})";
    Context::Managers()->DesignModelManager->Parse(*ReadJson<Link<DesignModel>>(model), "1");
    const auto at = [](int level) {
        std::string text;
        for (const auto& [type, count, isNew] :
             Context::Managers()->LocationManager->MapObjectSettings().GetBuildingsByLevel(level))
            text += Format("{0} {1}{2}, ", type, count, isNew ? " new" : "");
        return text;
    };
    // The order is part of the check: it goes by name, not by the order of the groups in the
    // model.
    EXPECT_EQ(at(4), "Bench 1 new, Crab 2, Mill 1 new, ");
    EXPECT_EQ(at(6), "Forge 1 new, Mill 1, ");
}

TEST(Holdings, TheMarketSellsWhatANewLevelPromises) {
    PlayedGame game;
    game.PlayAsNew();
    const LocationMapObjectSettingsHandler& settings = game.Locations().MapObjectSettings();
    size_t promises = 0;
    for (int level = 2; level < 12; ++level) {
        game.SetLevel(level);
        std::vector<StoreItemSettings> market;
        // A promise doesn't say which tab sells the object, so all six tabs are searched as one
        // list.
        for (int tab = 0; tab < 6; ++tab)
            std::ranges::copy(settings.GetMarketSettingsTab(tab), std::back_inserter(market));
        for (const auto& [type, count, isNew] : settings.GetBuildingsByLevel(level)) {
            ++promises;
            const auto item = std::ranges::find(market, type, &StoreItemSettings::Type);
            // Has to be an ASSERT, since the item is dereferenced right after.
            ASSERT_NE(item, market.end()) << type;
            if (!item->RequiredBuilding.empty()) continue;  // its home comes with it
            EXPECT_EQ(item->StoreItemStatus, StoreItemStatus::Available) << level << type;
            EXPECT_GE(item->CountToPlace, count) << level << type;
        }
    }
    // Keeps the test from passing when the levels promise nothing and the inner loop never runs.
    EXPECT_GT(promises, 20);
}

// Gives each test a played game and a worker house at its highest default state, State_2, which is
// what the house falls back to when it loses a skin.
class Skins : public testing::Test {
protected:
    static constexpr const char* House = "Building_Worker_1";
    static constexpr int Bunting = 101, Lanterns = 102;  // for a minute, and for good

    Skins() {
        game.Play();
        skins = &game.Locations().BuildingSkin();
        // Must come after Play, which parses the design model whose skins are changed here.
        MakeSkinsLastAMinute(House);
        house = game.Data().TryGet(House);
        house->UpgradeToState(house->GetMaximumDefaultState(), {}, true);
    }
    void Grant(int skin, int amount = 1) {
        // The list of resources starts with skin 101, so 101 is at index 0 and 102 at index 1.
        const GameValue resource = skins->SkinResourceList().at(size_t(skin - Bunting));
        AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
        values.Add(resource, amount, true);
        EXPECT_EQ(values.Get(resource), 0) << "it never stays in stock";
    }
    // Goes second by second instead of in one jump, so the game gets a frame for each second that
    // passes.
    void Wait(int seconds) {
        for (int i = 0; i < seconds; ++i)
            game.Step(Duration::Seconds(1));
    }

    PlayedGame game;
    MapObjectBase* house = nullptr;
    LocationBuildingSkinHandler* skins = nullptr;
};

TEST_F(Skins, TimedOnesBeginWhenTheyArePutOn) {
    // Three at once still make one new skin with a single minute, as the 30 seconds left after 30
    // worn show further down.
    Grant(Bunting, 3);
    EXPECT_EQ(skins->AmountNewSkin(*house), 1);
    // Longer than the skin's minute: had its time begun with the grant, it would be gone before it
    // is put on.
    Wait(100);
    skins->PreviewSkin(*house, Bunting);
    EXPECT_EQ(skins->AmountNewSkin(*house), 0);
    // A preview is undone by the reset, whereas the same call after UpgradeToSkin leaves the skin
    // on.
    skins->ResetSkin(*house);
    EXPECT_EQ(house->CurrentMapObjectState()->StateName(), "State_2");

    skins->UpgradeToSkin(*house, Bunting);
    skins->ResetSkin(*house);  // as the window does that closes then
    Wait(30);
    EXPECT_EQ(house->CurrentMapObjectState()->StateName(), "State_101");
    skins->UpgradeToSkiDefault(*house);
    skins->UpgradeToSkin(*house, Bunting);
    EXPECT_EQ(skins->TimeToUpdate(House, Bunting), 30) << "putting it on again does not turn back the clock";
    // A grant for a skin that is already running adds its minute to the rest: 30 + 60 = 90.
    Grant(Bunting);
    EXPECT_EQ(skins->TimeToUpdate(House, Bunting), 90);

    // 88 of the 90 seconds leave the skin in place; 5 more make 93, after which it is gone from
    // the data and from the house.
    Wait(88);
    EXPECT_TRUE(skins->IsSkinExistInData(House, Bunting));
    Wait(5);
    EXPECT_FALSE(skins->IsSkinExistInData(House, Bunting));
    EXPECT_EQ(house->CurrentMapObjectState()->StateName(), "State_2");
}

TEST_F(Skins, PermanentOnesStay) {
    const DateTime now = DateHelper::TimeUtcNow();
    ClientProfile profile;
    profile.LocationBuildingSkinData = std::make_shared<LocationBuildingSkinData>();
    // A reference into the profile, used again at the end of the test. Changes to it reach the
    // handler only through another Parse.
    auto& owned = profile.LocationBuildingSkinData->BuildingSkinSettings[House].SkinData;
    owned.Set(Lanterns, {.StartTime = now, .Duration = Duration::Seconds(20)});
    owned.Set(Bunting, {.StartTime = now, .Duration = Duration::Seconds(10)});
    owned.Set(103, {.StartTime = now, .Duration = Duration::Seconds(10)});
    skins->Parse(profile);
    EXPECT_EQ(skins->GetBuildingSkinStates(House), (std::vector{Bunting, Lanterns, 103}));
    // After 11 seconds the two skins of 10 seconds are over, and only the one of 20 is left.
    Wait(11);
    EXPECT_EQ(skins->GetBuildingSkinStates(House), std::vector{Lanterns});

    // The grant turns the timed skin into an unlimited one, and a second grant doesn't change that
    // back. The wait of 30 seconds then goes well past the 20 it had at first.
    Grant(Lanterns);
    EXPECT_EQ(skins->GetSkinData(House, Lanterns)->Type, BuildingSkinType::Unlimited);
    Grant(Lanterns);
    Wait(30);
    EXPECT_TRUE(skins->IsSkinExistInData(House, Lanterns));

    // Once the player has a skin for good, getting it for a while is worth nothing.
    const auto& rewards = Context::Managers()->FlyingEffectsManager->BufferData();
    const GameValue bunting = skins->SkinResourceList().front();
    Grant(Bunting);
    // Having the skin for a minute doesn't count as owning it; only the unlimited type parsed
    // below does.
    EXPECT_FALSE(rewards.IsOwnedForGood(bunting));
    owned.Set(Bunting, {.Type = BuildingSkinType::Unlimited});
    skins->Parse(profile);
    EXPECT_TRUE(rewards.IsOwnedForGood(bunting));
}

TEST_F(Skins, TimedOnesRunOutInTheStorageToo) {
    Grant(Bunting);
    skins->UpgradeToSkin(*house, Bunting);
    Wait(5);
    const Vec3 place = house->Position();
    house->PutToStorageMapObject();
    // 5 seconds worn and 60 in the storage make 65, more than the skin's minute.
    Wait(60);
    // The object is created anew from the storage, so the test goes on with the returned pointer
    // and leaves the old one alone.
    MapObjectBase* placed = game.Data().CreateNewMapObjectFromStorage(House, place);
    ASSERT_TRUE(placed);
    placed->ApplyGameObjectOnGrind();
    Wait(5);
    EXPECT_EQ(placed->CurrentMapObjectState()->StateName(), "State_2");
}

}  // namespace
}  // namespace game
