/*
 * Checks how the player's amounts are added, capped, announced, shown and saved, and how time
 * turns into energy and experience into levels. The fixture boots a game, gives it the server's
 * time and keeps pointers to its managers; tests change amounts through them and listen with the
 * fixture itself, which notes what it hears. Booting again within a test plays a restart on the
 * same saved data. Refills and level-ups need the configuration, so a test that is about them
 * calls Configure, and again after each restart.
 */
#include "profile/GameValuesManager.h"

#include "BootedGame.h"
#include "core/records/Json.h"
#include "net/DesignModelManager.h"
#include "net/NetManager.h"
#include "net/design/DesignModel.h"
#include "profile/AllGameValuesBased.h"
#include "profile/OneGameValue.h"
#include "profile/UserLocationHandler.h"
#include "profile/UserManager.h"

namespace game {
namespace {

class GameValuesTest : public testing::Test, public Tracked {
public:
    GameValuesTest() { Boot(); }

    // The old managers must be gone before the new ones are made. Both pointers are taken anew, as
    // the former ones lead to what Dispose has removed.
    void Boot() {
        Context::Dispose();
        managers = &game.Boot();
        Context::Managers()->NetManager->Time().Parse(game.Clock->SteadyUtc());  // as after a login
        values = &managers->GameValuesManager->All();
    }
    // The configuration arrives: a unit of energy every 300 seconds, and the given experience for each level
    // from the third on.
    void Configure(std::vector<int> experience = {}) {
        std::string levels;
        // {100, 120} becomes level 3 with 100 and level 4 with 120, with a comma before each entry
        // but the first; an empty list leaves LevelUps empty.
        for (size_t i = 0; i < experience.size(); ++i)
            levels += Format(R"({0}{{"Level": {1}, "RequiredResourceAmount": {2}}})", i ? "," : "", i + 3,
                             experience[i]);
        const std::string model =
            R"({"GameObjectsSettings": {"GeneralSettings": {"EnergyRefillTime": "00:05:00", "LevelUps": [)" +
            levels + "]}}}";
        managers->DesignModelManager->Parse(*ReadJson<Link<DesignModel>>(model), "1");
    }
    // Adds to what is there and doesn't replace it; true lets the shown amount follow at once.
    void Set(GameValue key, int value) { values->Add(key, value, true); }

    // These four write into one string, so a single comparison checks the order of the events as
    // well as their numbers.
    void OnChanged(GameValue, int value) { told += Format("changed {0}, ", value); }
    void OnRemoved(GameValue, int amount) { told += Format("removed {0}, ", amount); }
    void OnUI(GameValue, int value) { told += Format("shown {0}, ", value); }
    void OnSpent(const GameValueSpending& spending) { told += Format("spent {0}", spending.Amount); }
    void OnLevel(int level) { levels.push_back(level); }

    BootedGame game;
    ManagersContexts* managers = nullptr;
    AllGameValuesHandler* values = nullptr;
    std::string told;
    std::vector<int> levels;
};

TEST_F(GameValuesTest, KeepBothTheRealAndTheShownAmount) {
    EXPECT_EQ(values->Get(GameValue::Soft), 0);
    // Asked through all values, a kind the player has not had yet isn't enough even for 0; the
    // single value simply compares 0 with 0.
    EXPECT_FALSE(values->IsEnough(GameValue::Soft, 0));
    EXPECT_TRUE(managers->GameValuesManager->Soft().IsEnough(0));

    values->Add(GameValue::Soft, 5, false);
    EXPECT_EQ(values->GetUI(GameValue::Soft), 0);
    values->UpdateUIValue(GameValue::Soft, 3);
    EXPECT_EQ(values->GetUI(GameValue::Soft), 3);
    // 3 and 3 would be 6, but the shown amount stops at the real 5; below, -9 stops at 0.
    values->UpdateUIValue(GameValue::Soft, 3);
    EXPECT_EQ(values->GetUI(GameValue::Soft), 5);
    values->UpdateUIValue(GameValue::Soft, -9);
    EXPECT_EQ(values->GetUI(GameValue::Soft), 0);

    values->Changed().Add(on<&GameValuesTest::OnChanged>(this));
    values->OnResourceRemoved().Add(on<&GameValuesTest::OnRemoved>(this));
    values->UIChanged().Add(on<&GameValuesTest::OnUI>(this));
    values->OnSpent().Add(on<&GameValuesTest::OnSpent>(this));
    // Only 5 are there: the amount stops at 0, while the removal and the spending report the 7
    // that were asked for.
    managers->GameValuesManager->Soft().Remove(7, "", "", 1, true);
    EXPECT_EQ(told, "changed 0, removed 7, shown 0, spent 7");

    Set(GameValue::Hard, 2'000'000'000);
    // The sum of 4,000,000,000 doesn't fit into an int and must stop at the largest one instead of
    // wrapping to a negative amount.
    Set(GameValue::Hard, 2'000'000'000);
    EXPECT_EQ(values->Get(GameValue::Hard), 2'147'483'647);
    Boot();
    EXPECT_EQ(values->GetUI(GameValue::Hard), 2'147'483'647);
    EXPECT_TRUE(values->IsEnough(GameValue::Soft, 0));  // the player has had some

    ClientProfile profile;
    // A profile without any values counts as a player who has nothing, so the old amount must not
    // survive.
    managers->GameValuesManager->Parse(profile);
    EXPECT_EQ(values->Get(GameValue::Hard), 0);
}

TEST(OneGameValueTest, IsToldAndSavedWithEachChange) {
    DataHolder<PaymentStatus> status;
    int saves = 0;
    OneGameValue payments(
        status, [&] { ++saves; }, &PaymentStatus::PaymentsCount);
    // Set before anybody listens: the first 2 in both lists below is the current value, told on
    // subscribing. Showing is separate from changing, so the 3 is skipped there, and only the two
    // changes are saved.
    status.SetData({.PaymentsCount = 2});
    struct : Tracked {
        void Hear(int value) { Values.push_back(value); }
        std::vector<int> Values;
    } real, shown;
    payments.Changed().Add(on<&decltype(real)::Hear>(&real));
    payments.UIChanged().Add(on<&decltype(shown)::Hear>(&shown));
    payments.Change(3);
    payments.Change(4);
    payments.UpdateUIValue();
    EXPECT_EQ(real.Values, (std::vector{2, 3, 4}));
    EXPECT_EQ(shown.Values, (std::vector{2, 4}));
    EXPECT_EQ(saves, 2);
    EXPECT_EQ(status.Data().PaymentsCount, 4);
}

TEST_F(GameValuesTest, EnergyComesBackOnceAlsoWhileTheGameIsClosed) {
    Set(GameValue::EnergyMax, 30);
    Set(GameValue::Energy, 10);
    Configure();
    const auto energy = [&] { return values->Get(GameValue::Energy); };
    EXPECT_EQ(energy(), 30);  // the player was away for ages

    values->Remove(GameValue::Energy, 20, "", "", 0, true, false);
    Boot();  // the game was killed
    Configure();
    EXPECT_EQ(energy(), 10);
    EXPECT_EQ(managers->UserManager->UserLocationHandler().GetRefillTime(), 300);
    game.Step(Duration::Seconds(299));
    EXPECT_EQ(energy(), 10);
    game.Step(Duration::Seconds(1));
    EXPECT_EQ(energy(), 11);
    // With 300 seconds for a unit, 650 give two and leave 50 over. The 1000 seconds with the game
    // closed make 1050 of it, hence three more units and 16.
    game.Step(Duration::Seconds(650));
    EXPECT_EQ(energy(), 13);

    game.Clock->Advance(Duration::Seconds(1000));
    Boot();
    Configure();
    EXPECT_EQ(energy(), 16);
    Boot();
    Configure();
    EXPECT_EQ(energy(), 16);
    game.Step(Duration::Days(30));
    EXPECT_EQ(energy(), 30);
}

TEST_F(GameValuesTest, EnergyComesBackAsSoonAsThereIsRoomForIt) {
    Configure();
    Set(GameValue::Energy, 10);
    Set(GameValue::EnergyMax, 10);
    game.Step(Duration::Seconds(301));
    EXPECT_EQ(values->Get(GameValue::Energy), 10);
    // The limit is now 12. After 602 seconds in all only one unit has come, so the time spent at
    // the limit isn't paid out in full.
    Set(GameValue::EnergyMax, 2);
    game.Step(Duration::Seconds(301));
    EXPECT_EQ(values->Get(GameValue::Energy), 11);
}

TEST_F(GameValuesTest, ExperienceRaisesTheLevelAsFarAsItGoes) {
    Set(GameValue::Level, 3);
    Set(GameValue::XP, 250);  // waits for the configuration
    managers->GameValuesManager->Level().Changed().Add(on<&GameValuesTest::OnLevel>(this));
    // 250 less 100 is 150 at level 4, less 120 is 30 at level 5, where 500 are needed. The leading
    // 3 is told on subscribing. Later 1030 pays for 500 twice and leaves 30 at level 7.
    Configure({100, 120, 500});
    EXPECT_EQ(levels, (std::vector{3, 4, 5}));
    EXPECT_EQ(values->Get(GameValue::XP), 30);
    Set(GameValue::XP, 1000);  // the last level's requirement holds for those beyond
    EXPECT_EQ(values->Get(GameValue::Level), 7);

    // A requirement of 0 would be met at each level again without end, so it must not raise the
    // level at all.
    Configure({0});
    Set(GameValue::XP, 1);
    EXPECT_EQ(values->Get(GameValue::Level), 7);
}

}  // namespace
}  // namespace game
