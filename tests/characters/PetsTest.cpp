/*
 * Drives pets through the location's pet handler: unlocking by token, buying, following the hero,
 * gaining abilities from spent energy, and timed tasks. The tests change game values, let the game
 * run with Step or Wait, and then read the result from the pet data and the values. Take creates a
 * pet and makes it active, which the tests of walking and abilities need before anything else.
 * Three tests also reload the game halfway, and ask the handler for the pet again afterwards
 * instead of keeping the old object.
 */
#include "analytics/AnalyticsManager.h"
#include "characters/CharactersFixture.h"
#include "characters/LocationPetHandler.h"
#include "core/clock/DateHelper.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TooltipManager.h"
#include "ui/UILayersManager.h"

namespace game {
namespace {

// In these tests the first pet brings Soft when its tooltip is tapped, and the second one earns
// free removals of debris.
constexpr auto Finder = CharacterType::Pet_1, Digger = CharacterType::Pet_2;
constexpr const char* Camp = "Building_AdventureCamp";

class PetsTest : public CharactersTest {
protected:
    LocationPetHandler& Pets() { return game.Locations().PetHandler(); }
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    void Spend(int energy) { Values().Remove(GameValue::Energy, energy, "", "", 1, true, false); }
    std::string StateOf(CharacterType pet) { return Pets().GetPetData(pet)->State; }
    // In the pet house: it comes along from now on.
    CharacterNPC& Take(CharacterType pet) {
        game.Data().CreateNewPet(std::string(NameOf(pet)), {});
        Pets().UpdatePetState(pet, PetState::Active);
        return *Pets().TryGet(pet);
    }
    float DistanceToHero(const CharacterNPC& pet) {
        return (pet.Position() - Get(CharacterType::Character_Tidewick).Position()).Length();
    }
};

TEST_F(PetsTest, AreUnlockedByTheirTokens) {
    EXPECT_EQ(Pets().GetAllData().size(), 3u);
    EXPECT_EQ(StateOf(Finder), "Locked");
    Values().Add(GameValue::Resource_5001, 1, true);
    EXPECT_EQ(StateOf(Finder), "Unlocked");
    EXPECT_EQ(StateOf(Digger), "Locked");

    Values().Add(GameValue::Energy, 50, true);
    const int energy = Values().Get(GameValue::Energy);
    Pets().BuyPet(Finder);
    EXPECT_EQ(StateOf(Finder), "Rest");
    // The price is 20. Comparing with the amount read just before the purchase keeps the check
    // independent of what the profile starts with.
    EXPECT_EQ(Values().Get(GameValue::Energy), energy - 20);
    // The purchase has to be the newest entry of the record, so nothing that records an event may
    // come between BuyPet and this line.
    const AnalyticsEvent& spent = Context::Managers()->AnalyticsManager->Sink().Record().back();
    EXPECT_EQ(*spent.Find("TriggerSourceId"), AnalyticsValue("Pets"));
    EXPECT_EQ(*spent.Find("TriggerId"), AnalyticsValue("Snorb"));

    // A profile from a time without pets.
    Pets().Parse({});
    // Finder was at "Rest" a moment ago, so parsing an empty profile replaces the earlier state.
    EXPECT_EQ(StateOf(Finder), "Locked");

    // A new pet, from a server that sends its configuration without a tag.
    Context::Managers()->DesignModelManager->Parse(
        *ReadJson<Link<DesignModel>>(R"({"GameObjectsSettings": {"Pets": [{"AssetName": "Pet_4"}]}})"), "");
    EXPECT_EQ(Pets().GetAllData().back().Type, "Pet_4");
}

TEST_F(PetsTest, KeepNearTheHero) {
    Take(Finder);
    // The goals are 7 and 3 tiles apart, about 7.6 in a straight line. A pet that stayed at the
    // first goal would miss the limit of 7 at the second.
    for (const Vec2Int goal : {Vec2Int{21, 17}, Vec2Int{14, 14}}) {
        Tap(goal);
        Wait(6);
        EXPECT_LT(DistanceToHero(*Pets().TryGet(Finder)), 7);
    }
    game.Reload();
    CharacterNPC& again = *Pets().TryGet(Finder);
    EXPECT_TRUE(again.IsActive());
    EXPECT_LT(DistanceToHero(again), 7);

    Pets().UpdatePetState(Finder, PetState::Rest);
    Wait(3);  // it ends its walk
    const Vec3 place = again.Position();
    Tap({21, 17});
    Wait(6);
    EXPECT_EQ(again.Position(), place);
}

TEST_F(PetsTest, FindSomethingForTheEnergyThatIsSpent) {
    Values().Add(GameValue::Energy, 200, true);
    Take(Finder);
    const auto ready = [&] { return Pets().GetPetData(Finder)->ReadyAbilityCount; };
    Spend(19);
    EXPECT_EQ(ready(), 0);
    Values().Add(GameValue::Energy, 30, true);
    Spend(61);  // 80 in all are four, but each time energy is spent brings one
    EXPECT_EQ(ready(), 1);
    EXPECT_TRUE(Context::Managers()->TooltipManager->IsTooltipsExist());
    // The surplus isn't lost: of the 80 only one ability's worth was used, so a single further
    // energy is enough to bring the next one.
    Spend(1);
    EXPECT_EQ(ready(), 2);

    const int soft = Values().Get(GameValue::Soft);
    game.Step();
    // Input takes screen positions, so the point a little above the tooltip's anchor goes through
    // the world camera. The frame between Press and Release lets the game see both.
    const Vec2 tooltip =
        Camera::Main()->WorldToScreen(Pets().TryGet(Finder)->GetTooltipPosition().XY() + Vec2{0, 0.4f});
    Engine::Input().Press(tooltip);
    game.Step();
    Engine::Input().Release(tooltip);
    Wait(5);
    EXPECT_EQ(ready(), 0);
    // One tap uses up both abilities, and Soft grows by 30 in all.
    EXPECT_EQ(Values().Get(GameValue::Soft), soft + 10 + 2 * 10);

    ClientProfile elsewhere;
    elsewhere.GameProgress = std::make_shared<GameProgress>(GameProgress{{{GameValue::Energy, 500}}});
    Context::Managers()->GameValuesManager->Parse(elsewhere);
    game.Reload();
    EXPECT_EQ(ready(), 0) << "nobody has spent what came with another device's progress";
}

TEST_F(PetsTest, ClearDebrisForFree) {
    Values().Add(GameValue::Energy, 200, true);
    Take(Digger);
    Spend(20);
    EXPECT_EQ(Values().Get(GameValue::RemoveDebris), 1);
    Spend(20);
    EXPECT_EQ(Pets().GetPetData(Digger)->ReadyAbilityCount, 2);
    const TooltipManager& tooltips = *Context::Managers()->TooltipManager;
    // The area is dereferenced even when nothing is offered; an empty offer shows as a width of 0.
    const auto offer = [&] { return *tooltips.AreaOver(*Pets().TryGet(Digger)); };
    const auto note = [] {
        const auto& layer = Context::Managers()->UILayersManager->GetLayer(UILayer::TOOLTIP).Object();
        return layer.GetInChildren<TooltipMediator>();
    };
    game.Step();
    EXPECT_FALSE(note());
    // This bubble is measured in the UI camera's space, unlike the tooltip above, which is found
    // through the world camera.
    const Vec2 bubble = Camera::Ui().WorldToScreen(offer().Center());
    Engine::Input().Press(bubble);
    game.Step();
    Engine::Input().Release(bubble);
    game.Step();
    EXPECT_TRUE(note()) << "a tap on the offer explains it";
    Pets().UseDebrisAbility();
    EXPECT_GT(offer().Width, 0) << "another free removal is left";
    Pets().UseDebrisAbility();
    EXPECT_EQ(Pets().GetPetData(Digger)->ReadyAbilityCount, 0);
    EXPECT_EQ(offer().Width, 0);
    Spend(20);
    EXPECT_EQ(Pets().GetPetData(Digger)->ReadyAbilityCount, 1);
    // Another one comes along by now, and has found something, too.
    Pets().UpdatePetState(Digger, PetState::Rest);
    Take(Finder);
    Spend(20);
    EXPECT_EQ(Pets().GetPetData(Finder)->ReadyAbilityCount, 1);
    // The removal is taken from Digger although it rests by now: it goes from 1 to 0, while Finder
    // keeps its own ability.
    Pets().UseDebrisAbility();
    EXPECT_EQ(Pets().GetPetData(Digger)->ReadyAbilityCount, 0);
    EXPECT_EQ(Pets().GetPetData(Finder)->ReadyAbilityCount, 1);

    Values().Add(GameValue::Energy, 20, true);
    // 15 before the reload and 5 after it make the 20 for one ability, so the progress has to be
    // stored along with the pet.
    Spend(15);
    game.Reload();
    Spend(5);
    EXPECT_EQ(Pets().GetPetData(Finder)->ReadyAbilityCount, 2)
        << "energy spent before the reload counts, too";
}

TEST_F(PetsTest, ComeBackFromAdventuresWithWhatTheyWereSentFor) {
    Pets().StartTask(Finder, GameValue::Resource_1004, Camp);  // 20 seconds
    Pets().StartTask(Digger, GameValue::Resource_1005, Camp);  // 45
    EXPECT_EQ(StateOf(Finder), "Working");
    EXPECT_EQ(Pets().GetPetRemainingTime(Finder), 20);
    // 22 seconds are enough for the task of 20, but not for the one of 45.
    Wait(22);
    EXPECT_EQ(StateOf(Finder), "Rest");
    EXPECT_EQ(StateOf(Digger), "Working");
    EXPECT_EQ(Pets().GetActiveAndCompletedTasksCount(), 2);

    // This is a copy, so the same task can be handed in twice below, whatever collecting does to
    // the list. The reward of 3 must be paid once.
    const auto task = Pets().GetPetData(Finder)->CompletedReward.at(0);
    const int owned = Values().Get(GameValue::Resource_1004);
    Pets().CollectTask(Finder, task);
    Pets().CollectTask(Finder, task);
    EXPECT_EQ(Values().Get(GameValue::Resource_1004), owned + 3);

    // 22 and 25 seconds make 47, past the 45 of Digger's task. The remaining time then stays at 0
    // and doesn't turn negative.
    Wait(25);
    EXPECT_TRUE(Pets().IsAnyTaskCompleted());
    EXPECT_EQ(Pets().GetPetRemainingTime(Digger), 0);
}

}  // namespace
}  // namespace game
