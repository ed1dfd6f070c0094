#include "location/LocationFixture.h"
#include "location/LocationTreasureBonusHandler.h"
#include "location/LocationWorkersHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"

namespace game {
namespace {

TEST(Holdings, WorkersGoToBuildingsAndComeBack) {
    BootedGame game;
    game.Boot();
    AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
    LocationWorkersHandler& workers = Context::Managers()->LocationManager->Workers();
    const GameValue type = GameValue::Workers;
    const Guid mill = Guid::New(), forge = Guid::New();
    values.Add(type, 2, true);
    values.Add(GameValue::WorkersTotal, 2, true);
    workers.AddAdditionalWorkers(type, 3, Duration::Minutes(1));
    EXPECT_EQ(workers.WorkersCount(type), 5);

    workers.HireWorkers(mill, 4, type);  // two of them are hired ones
    EXPECT_EQ(workers.WorkersCount(type), 1);
    EXPECT_EQ(values.Get(type), 0);
    workers.HireWorkers(forge, 1, type);
    EXPECT_EQ(workers.TotalWorkersCount(), 5);

    game.Step(Duration::Minutes(2));
    EXPECT_EQ(workers.TotalWorkersCount(), 5) << "nobody leaves the work";
    workers.ReleaseWorkers(mill, 1, type);
    workers.ReleaseWorkers(mill, 3, type);
    EXPECT_EQ(values.Get(type), 2);
    EXPECT_EQ(workers.WorkersCount(type), 4);
    game.Step(Duration::Seconds(1));
    EXPECT_EQ(workers.WorkersCount(type), 2);
    EXPECT_EQ(workers.TotalWorkersCount(), 3);

    Context::Dispose();
    game.Boot();
    EXPECT_EQ(Context::Managers()->LocationManager->Workers().TotalWorkersCount(), 3);
}

TEST(Holdings, BonusesComeWithAProfile) {
    PlayedGame game;
    game.Play();
    LocationTreasureBonusHandler& bonuses = game.Locations().TreasureBonus();
    ClientProfile profile;
    profile.LocationTreasureBonusData = std::make_shared<LocationTreasureBonusData>();
    profile.LocationTreasureBonusData->TimerBonus = {{"Bonus_Minute", Engine::Clock().DeviceLocal()}};
    profile.LocationTreasureBonusData->LimitedBonus = {{"Bonus_ThatWas", 2}};
    bonuses.Parse(profile);
    int discount = 0;
    EXPECT_TRUE(bonuses.TryGetActiveBonus(discount));
    EXPECT_FALSE(bonuses.HasActiveCounterBonus()) << "nobody knows what it would do";
    game.Step(Duration::Seconds(61));
    EXPECT_FALSE(bonuses.HasActiveTimerBonus());

    // What costs nothing can be had also by who never had anything.
    int paid = 0;
    EXPECT_TRUE(bonuses.TryDestroyWithBonus(0, GameValue::Resource_3008, "", paid));
    EXPECT_FALSE(bonuses.TryDestroyWithBonus(1, GameValue::Resource_3008, "", paid));
}

TEST(Holdings, ALevelUnlocksThingsAndMoreOfThem) {
    BootedGame game;
    game.Boot();
    const std::string_view model = R"({"GameObjectsSettings": {
        "Decors": [{"AssetName": "Bench", "UnlockLevel": 4}, {"AssetName": "Lamp", "UnlockLevel": 5}],
        "CraftingBuildings": [{"AssetName": "Mill", "Prices": [{"UnlockLevel": 4}, {"UnlockLevel": 6}]},
                              {"AssetName": "Forge", "Prices": [{"UnlockLevel": 6}]}],
        "Animals": [{"AssetName": "Crab", "MarketPrices": [{"UnlockLevel": 1}, {"UnlockLevel": 4}, {"UnlockLevel": 4}]}]}})";
    Context::Managers()->DesignModelManager->Parse(*ReadJson<Link<DesignModel>>(model), "1");
    const auto at = [](int level) {
        std::string text;
        for (const auto& [object, count, isNew] :
             Context::Managers()->LocationManager->MapObjectSettings().GetBuildingsByLevel(level))
            text += Format("{0} {1}{2}, ", object->AssetName, count, isNew ? " new" : "");
        return text;
    };
    EXPECT_EQ(at(4), "Crab 2, Mill 1 new, Bench 1 new, ");
    EXPECT_EQ(at(6), "Mill 1, Forge 1 new, ");
}

}  // namespace
}  // namespace game
