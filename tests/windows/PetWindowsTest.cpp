// The pet house and the adventure camp, worked with one finger.
#include "analytics/AnalyticsManager.h"
#include "characters/CharacterNPC.h"
#include "characters/LocationCharacterHandler.h"
#include "characters/LocationPetHandler.h"
#include "content/LocalizationKeys.h"
#include "engine/ui/Label.h"
#include "location/Finger.h"
#include "mapobjects/pets/MapObjectBuildingAdventureCamp.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/bank/WindowEnergyBank.h"
#include "windows/bank/WindowGemsConfirmation.h"
#include "windows/pets/WindowAdventureCamp.h"
#include "windows/pets/WindowAdventureCampSelectPet.h"
#include "windows/pets/WindowPetHouseCongratulation.h"
#include "windows/pets/WindowPetsHouse.h"

namespace game {
namespace {

using enum WindowType;
constexpr auto Snorb = CharacterType::Pet_1, Puddle = CharacterType::Pet_2;

// A new game worked through its buildings and windows. Tests set up pets directly where the way
// there is not the point, then press real buttons and read the pet's state back as a word such as
// "Rest" or "Working".
class PetWindows : public testing::Test {
protected:
    PetWindows() {
        game.PlayAsNew();
        // Enough that energy does not get in the way unless a test takes it away.
        Give(GameValue::Energy, 100);
    }

    template <class Kind = MapObjectBase>
    Kind& Open(const std::string& type) {
        MapObjectBase* object = game.Data().TryGet(type);
        // A building that is still a ruin is brought to state 2 first, so that a tap on it opens
        // its window. On later visits this is skipped.
        if (!object->IsReconstructed()) object->UpgradeToState(2, {}, true);
        object->OnPointerUp(nullptr);
        finger.Wait(1);
        // Casting to a reference throws if the building is of another kind, so a wrong type ends
        // the test here.
        return dynamic_cast<Kind&>(*object);
    }
    template <class View>
    View& ViewOf(WindowType type) {
        return static_cast<View&>(Windows().Provider().TryGet(type)->View());
    }
    // The button of that name on a card of that list.
    void Press(ScrollList& list, int card, const char* button) {
        // Cards of the pet house are counted among the card views found in the list; other lists
        // have none and are asked for the cell by index.
        const auto cards = list.Object().GetAllInChildren<PetsHouseWindowPetCardView>();
        const SceneObject& cell = cards.empty() ? list.CellAt(card)->Object() : cards[size_t(card)]->Object();
        const SceneObject* node = cell.FindBelow(button);
        // A hidden button counts as missing. The assertion leaves only this helper, so the calling
        // test goes on after the failure.
        ASSERT_TRUE(node && node->IsActive()) << button;
        finger.Tap(Finger::On(*node));
        finger.Wait(0.5);
    }
    void Give(GameValue value, int amount) { Values().Add(value, amount, true); }
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    LocationPetHandler& Pets() { return game.Locations().PetHandler(); }
    std::string StateOf(CharacterType pet) { return Pets().GetPetData(pet)->State; }

    PlayedGame game;
    // Built from game, which therefore has to be declared first.
    Finger finger{game};
    Complaints complaints;
};

// Follows a pet from invitation to companion and checks the rule that one pet at a time walks
// along, while a pet at work is left alone.
TEST_F(PetWindows, InvitePetsAndTakeThemAlong) {
    Give(GameValue::Resource_5001, 3);
    Open("Building_Pethouse");
    ASSERT_EQ(Windows().CurrentType(), UI_Window_PetsHouse);
    ScrollList& cards = *ViewOf<PetsHouseWindowView>(UI_Window_PetsHouse).Scroller;
    EXPECT_FALSE(cards.Object().FindBelow("_activateButton")->IsActive()) << "3 tokens of 5";
    Give(GameValue::Resource_5001, 2);
    // The open window needs a frame to notice the fifth token and show the button.
    game.Step();
    Press(cards, 0, "_activateButton");
    EXPECT_EQ(StateOf(Snorb), "Rest");
    EXPECT_EQ(Windows().CurrentType(), UI_Window_PetHouseCongratulation);
    finger.Tap(Finger::On(
        *ViewOf<WindowLocationPetHouseCongratulationView>(UI_Window_PetHouseCongratulation).ApplyButton));
    finger.Wait(1);

    // Both touches go to this one point. The first makes the pet follow, and the second must not
    // send him straight home again.
    const Vec2 follow = Finger::On(*cards.CellAt(0)->Object().FindBelow("_followButton"));
    finger.Touch(follow, 0.1);
    finger.Touch(follow, 0.6);  // the button that sends him home is there then
    ASSERT_TRUE(Pets().TryGet(Snorb));
    // Another one takes his place. Whoever is on an adventure stays there.
    Pets().UpdatePetState(Puddle, PetState::Rest);
    game.Step();
    Press(cards, 1, "_followButton");
    // Choosing Puddle sends Snorb back to rest by itself; nobody pressed his own rest button.
    EXPECT_EQ(StateOf(Snorb), "Rest");
    EXPECT_EQ(StateOf(Puddle), "Active");
    Press(cards, 1, "_restButton");
    // Puddle is sent home and then to work. When Snorb follows again, Puddle has to keep working
    // instead of being put to rest like a replaced companion.
    Pets().StartTask(Puddle, GameValue::Resource_1004, "Building_AdventureCamp");
    game.Step();
    Press(cards, 0, "_followButton");
    EXPECT_EQ(StateOf(Puddle), "Working");
    EXPECT_TRUE(Pets().TryGet(Snorb)->IsActive());
    EXPECT_EQ(complaints.Text, "");
}

// Runs one adventure from choosing the pet to collecting the reward, and buys a second slot on the
// way. Hasty repeated touches must neither buy nor collect twice.
TEST_F(PetWindows, SendPetsOnAdventuresAndCollect) {
    Pets().UpdatePetState(Snorb, PetState::Rest);
    Pets().UpdatePetState(Puddle, PetState::Active);
    auto& camp = Open<MapObjectBuildingAdventureCamp>("Building_AdventureCamp");
    ASSERT_EQ(Windows().CurrentType(), UI_Window_AdventureCamp);
    auto& view = ViewOf<WindowAdventureCampView>(UI_Window_AdventureCamp);
    // The last index is 1, so there are two entries.
    EXPECT_EQ(view.TaskQueueScroller->LastDataIndex(), 1) << "a free slot, and one for sale";

    Press(*view.TaskScroller, 0, "_startTaskButton");
    ASSERT_EQ(Windows().CurrentType(), UI_Window_AdventureCampSelectPet);
    auto& choice = ViewOf<WindowAdventureCampSelectPetView>(UI_Window_AdventureCampSelectPet);
    // Reads the label anew at each call, since the second refusal replaces the text of the first.
    const auto said = [&] { return choice.Flynote->Object().GetInChildren<Label>()->Text(); };
    Press(*choice.ListScroller, 1, "_startTaskButton");
    EXPECT_EQ(said(), std::string(LocalizationKeys::UI::TXT_FLYNOTE_PET_FOLLOWING));
    Press(*choice.ListScroller, 2, "_startTaskButton");
    EXPECT_EQ(said(), std::string(LocalizationKeys::UI::TXT_FLYNOTE_PET_LOCKED)) << "the last tap counts";
    const int energy = Values().Get(GameValue::Energy);
    // Neither refused pet was taken over. Snorb was selected from the start, and he is the one who
    // leaves.
    finger.Tap(Finger::On(*choice.StartTaskButton));
    EXPECT_EQ(Values().Get(GameValue::Energy), energy - 3);
    EXPECT_EQ(StateOf(Snorb), "Working");
    // The camp begins with a single slot, and Snorb's adventure fills it.
    EXPECT_FALSE(camp.IsSlotAvailable());

    finger.Wait(1);
    Press(*view.TaskScroller, 1, "_startTaskButton");
    EXPECT_EQ(Windows().CurrentType(), UI_Window_AdventureCamp) << "no slot is free";
    Give(GameValue::Hard, 30);
    // Later checks compare with this figure, so they don't depend on what a new player already
    // owns.
    const int gems = Values().Get(GameValue::Hard);
    Press(*view.TaskQueueScroller, 1, "_button");
    ASSERT_EQ(Windows().CurrentType(), UI_Window_GemsConfirmation);
    EXPECT_NE(ViewOf<WindowGemsConfirmationView>(UI_Window_GemsConfirmation).InfoText->Text(), "");
    Engine::Input().Tap(Key::Escape);
    finger.Wait(1);
    // Leaving the question must not add the slot.
    EXPECT_EQ(camp.SlotsCount(), 1);
    Context::Managers()->UserManager->Settings().SetGemsConfirmationEnabled(false);
    // The second touch hits the offer that moves up. The 30 gems given would pay for both, 5 + 15
    // = 20, so it is not a lack of gems that stops it.
    const Vec2 slot = Finger::On(*view.TaskQueueScroller->CellAt(1)->Object().FindBelow("_button"));
    finger.Touch(slot, 0.1);
    finger.Touch(slot, 0.6);  // the next one comes to the same place, for 15
    EXPECT_EQ(camp.SlotsCount(), 2);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems - 5);

    // Long enough for the adventure to end. The pet is free again at once, but his reward waits in
    // the queue until it is collected.
    finger.Wait(20);
    EXPECT_EQ(StateOf(Snorb), "Rest");
    const int coral = Values().Get(GameValue::Resource_1004);
    // The first touch collects 3. The others land on a slot for sale, and with questions switched
    // off a purchase would go through unasked, hence the check on the gems.
    const Vec2 parcel = Finger::On(*view.TaskQueueScroller->CellAt(0)->Object().FindBelow("_collectButton"));
    for (int tap = 0; tap < 3; ++tap)
        finger.Touch(parcel, 0.45);  // a slot is for sale there then
    EXPECT_EQ(Values().Get(GameValue::Resource_1004), coral + 3);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems - 5);
    EXPECT_EQ(Pets().GetActiveAndCompletedTasksCount(), 0);
    game.Reload();
    // The building is looked up again after the reload instead of using the earlier reference. The
    // bought slot has to be there still.
    EXPECT_EQ(dynamic_cast<MapObjectBuildingAdventureCamp*>(game.Data().TryGet("Building_AdventureCamp"))
                  ->SlotsCount(),
              2);
    EXPECT_EQ(complaints.Text, "");
}

// Sends one pet out thirty times, going through the adventures in turn, and checks each time that
// he is back and that the reward is paid exactly once.
TEST_F(PetWindows, PetsAlwaysReturnFromAdventures) {
    Pets().UpdatePetState(Snorb, PetState::Rest);
    const std::string camp = "Building_AdventureCamp";
    const auto& design = Context::Managers()->DesignModelManager->GameObjectsSettings;
    // Copied before the loop, so the list itself does not hang on the settings while the game is
    // reloaded.
    const std::vector<Adventure> adventures = design.GetAdventureCampBuildingSettings(camp)->Adventures;
    for (int day = 0; day < 30; ++day) {
        const Adventure& adventure = adventures[size_t(day) % adventures.size()];
        const GameValue reward = GameValueOf(adventure.RewardResource->AssetName);
        const int owned = Values().Get(reward);
        Pets().StartTask(Snorb, reward, camp);
        // On days 0, 3, 6 and so on the game is reloaded with the adventure under way, so a task
        // has to survive that as well.
        if (day % 3 == 0) game.Reload();
        // The whole day passes in a single step; the short wait after it gives the pet time to
        // come back.
        game.Step(Duration::Hours(24));
        finger.Wait(1.1);
        // Stops at the first bad day, since the steps after it need a pet at rest.
        ASSERT_EQ(StateOf(Snorb), "Rest") << day;
        // The stored reward names the task to collect. Without one, at(0) throws and the test
        // fails.
        Pets().CollectTask(Snorb, Pets().GetPetData(Snorb)->CompletedReward.at(0));
        ASSERT_EQ(Values().Get(reward), owned + adventure.RewardResourceAmount) << day;
    }
}

TEST_F(PetWindows, SellEnergyToPlayersWhoHaveTooLittle) {
    Pets().UpdatePetState(Snorb, PetState::Rest);
    // Leaves 2 energy, one less than the 3 that the first adventure costs.
    Values().Remove(GameValue::Energy, Values().Get(GameValue::Energy) - 2, "", "", 1, true, false);
    Open("Building_AdventureCamp");
    Press(*ViewOf<WindowAdventureCampView>(UI_Window_AdventureCamp).TaskScroller, 0, "_startTaskButton");
    // No pet is picked, as Snorb is selected already. The start is refused, the energy bank opens
    // instead and he stays at rest.
    finger.Tap(Finger::On(
        *ViewOf<WindowAdventureCampSelectPetView>(UI_Window_AdventureCampSelectPet).StartTaskButton));
    EXPECT_EQ(Windows().CurrentType(), UI_Window_EnergyBank);
    EXPECT_EQ(StateOf(Snorb), "Rest");

    // Inviting a pet costs energy, too.
    Windows().CloseAll();
    finger.Wait(1);
    Pets().UpdatePetState(Puddle, PetState::Unlocked);
    const auto settings =
        Context::Managers()->DesignModelManager->GameObjectsSettings.GetPetSettings(NameOf(Puddle));
    // With all the tokens in hand, the 2 energy left are the one thing that stands in the way of
    // the invitation.
    Give(GameValueOf(settings->ShardToUnlock->AssetName), settings->ShardToUnlockAmount);
    Open("Building_Pethouse");
    Press(*ViewOf<PetsHouseWindowView>(UI_Window_PetsHouse).Scroller, 1, "_activateButton");
    EXPECT_EQ(Windows().CurrentType(), UI_Window_EnergyBank);
    EXPECT_EQ(StateOf(Puddle), "Unlocked");
    Give(GameValue::Hard, 100);
    Context::Managers()->UserManager->Settings().SetGemsConfirmationEnabled(false);
    const auto& bank = ViewOf<WindowEnergyBankView>(UI_Window_EnergyBank);
    finger.Tap(Finger::On(*bank.Scroller->CellAt(0)->Object().FindBelow("_buyButton")));
    finger.Wait(3);
    // The last event recorded must be the arrival of the energy. It has to name the pet windows as
    // its source, because the bank was opened from there.
    const AnalyticsEvent& bought = Context::Managers()->AnalyticsManager->Sink().Record().back();
    EXPECT_EQ(bought.Name, "RewardCollect");
    EXPECT_EQ(*bought.Find("TriggerSourceId"), AnalyticsValue("Pets"));
}

}  // namespace
}  // namespace game
