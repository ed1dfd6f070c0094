#include "location/orders/RequestRules.h"

#include <map>
#include <set>

#include "characters/LocationPetHandler.h"
#include "core/records/Json.h"
#include "location/LocationFixture.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/Choices.h"
#include "net/design/DesignModel.h"

namespace game {
namespace {

struct Entry {
    int Level = 0;
    int Order = 0;
};

TEST(RequestRules, FindTheEntryForALevel) {
    const std::vector<Entry> entries{{1, 0}, {10, 1}, {5, 2}, {10, 3}};
    EXPECT_EQ(EntryForLevel(entries, 5)->Order, 2);
    EXPECT_EQ(EntryForLevel(entries, 10)->Order, 1) << "the first entry of that level";
    EXPECT_EQ(EntryForLevel(entries, 7)->Order, 3) << "otherwise the last entry of the highest level";
    EXPECT_EQ(EntryForLevel(std::vector<Entry>(), 1), nullptr);
}

TEST(RequestRules, UseEachPresetOfALevelOnce) {
    const std::vector<Entry> presets{{3, 2}, {4, 7}, {3, 1}};
    int levelOrder = 0, used = 5;
    std::vector<int> orders;
    while (const Entry* preset = NextPreset(presets, 3, levelOrder, used))
        orders.push_back(preset->Order);
    EXPECT_EQ(orders, (std::vector{1, 2}));
    EXPECT_EQ(used, 2);
    EXPECT_EQ(NextPreset(presets, 4, levelOrder, used)->Order, 7) << "each level begins anew";
}

TEST(OrdersForFilms, AreDueAndPayAsConfigured) {
    PlayedGame game;
    ManagersContexts& managers = game.Boot();
    managers.DesignModelManager->Parse(*ReadJson<Link<DesignModel>>(
                                           R"({"GameObjectsSettings": {"OrderBoardSettings": {
                                               "GenerationVideoAds": [
                                                   {"Level": 1, "MinTasks": 2, "MaxTasks": 4,
                                                    "RewardResource": {"AssetName": "Hard"},
                                                    "RewardResourceAmount": 3}]}}})"),
                                       "1");
    const LocationOrderBoardHandler& board = managers.LocationManager->OrderBoard();
    std::set<int> drawn;
    for (int i = 0; i < 100; ++i)
        drawn.insert(board.AmountCompleteOrdersForAds());
    EXPECT_EQ(drawn, (std::set{2, 3, 4}));
    EXPECT_EQ(board.RewardsAds().Resource, GameValue::Hard);
    EXPECT_EQ(board.RewardsAds().Amount, 3);
}

class Requests : public testing::Test {
protected:
    Requests() { game.PlayAsNew(); }

    // What is asked for in many draws.
    std::set<GameValue> Drawn(int level) {
        game.SetLevel(level);
        const auto settings = Context::Managers()->DesignModelManager->GameObjectsSettings.Settings();
        std::set<GameValue> all;
        for (int i = 0; i < 300; ++i) {
            std::set<GameValue> request;
            for (const ResourceAmountModel& amount :
                 DrawRequest(settings->OrderBoardSettings.GenerationAmountOfTasks,
                             settings->OrderBoardSettings.GenerationCohorts, Supplies(*Board()))) {
                EXPECT_GT(amount.Amount, 0);
                EXPECT_TRUE(request.insert(amount.Resource).second) << "asked for twice";
            }
            EXPECT_FALSE(request.empty());
            all.merge(request);
        }
        return all;
    }
    const LocationOrderBoardHandler* Board() { return &game.Locations().OrderBoard(); }
    void Restore(const char* type) { game.Data().TryGet(type)->UpgradeToState(2, {}, true); }

    PlayedGame game;
    Complaints complaints;
};

TEST_F(Requests, AskForNothingThatThePlayerCannotMake) {
    using enum GameValue;
    EXPECT_EQ(Drawn(2), (std::set{Resource_1001, Resource_1002, Resource_2001, Resource_2002}));
    Restore("Building_Craft_2");
    EXPECT_FALSE(Drawn(2).contains(Resource_3005)) << "bread takes flour";
    Restore("Building_Craft_3");
    const auto withMill = Drawn(2);
    EXPECT_TRUE(withMill.contains(Resource_3005));
    EXPECT_TRUE(withMill.contains(Resource_3051));
    EXPECT_FALSE(Drawn(4).contains(Resource_2031)) << "the jellyfish have no home";
    Restore("Building_Farm_1");
    EXPECT_TRUE(Drawn(4).contains(Resource_2031));
    const auto cherries = [&] { return Supplies(*Board()).Take(Resource_2023, 1); };
    game.SetLevel(8);
    EXPECT_FALSE(cherries()) << "the tree takes more exploration points";
    Context::Managers()->GameValuesManager->All().Add(ExplorationPoints, 20, true);
    EXPECT_TRUE(cherries());
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Requests, AskForNoMoreThanThePlayerCanGet) {
    Restore("Building_Craft_1");
    Supplies supplies(*Board());
    EXPECT_TRUE(Supplies(supplies).Take(GameValue::Resource_3001, 20));
    EXPECT_FALSE(Supplies(supplies).Take(GameValue::Resource_3001, 5000)) << "there is not that much kelp";
    EXPECT_TRUE(Supplies(supplies).Take(GameValue::Resource_2001, 5000)) << "wheat grows again";
    EXPECT_FALSE(Supplies(supplies).Take(GameValue::Resource_1003, 5000)) << "bamboo doesn't grow again";
    Restore("Building_AdventureCamp");
    EXPECT_FALSE(Supplies(supplies).Take(GameValue::Resource_1003, 5000))
        << "there is no pet that could fetch more";
    game.Locations().PetHandler().UpdatePetState(CharacterType::Pet_1, PetState::Rest);
    EXPECT_TRUE(Supplies(supplies).Take(GameValue::Resource_1003, 5000));
    EXPECT_TRUE(Supplies(supplies).Take(GameValue::Soft, 5000)) << "coins can be earned";
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Requests, PayForEachThingOnItsOwn) {
    std::vector<ResourceAmountModel> rewards;
    const DesignModelManager& design = *Context::Managers()->DesignModelManager;
    AddRewards(rewards, {.Resource = GameValue::Resource_3002, .Amount = 3}, 0.5f, design);  // 9 Soft, 2 XP
    AddRewards(rewards, {.Resource = GameValue::Resource_2001, .Amount = 1}, 0.5f, design);  // 3 Soft, 1 XP
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0].Resource, GameValue::Soft);
    EXPECT_EQ(rewards[0].Amount, 13 + 1) << "each part is rounded down";
    EXPECT_EQ(rewards[1].Amount, 3);
}

TEST_F(Requests, PayNothingWhenNothingIsAskedFor) {
    game.SetLevel(6);
    for (const auto& goods :
         Context::Managers()->DesignModelManager->GameObjectsSettings.GetResourcesSettings())
        const_cast<Resource&>(*goods).GenerationRewards.clear();
    LocationDeliveryHandler& airship = game.Locations().Delivery();
    airship.PostInit();
    EXPECT_TRUE(airship.NecessaryResourcesType().empty());
    EXPECT_EQ(airship.CompletedProposes(), 0);
}

}  // namespace
}  // namespace game
