/*
 * Plays typical actions at home, such as clearing, planting, building and buying, and compares the
 * analytics events they cause as text. The fixture logs in, waits for the back office and sets the
 * main balances to zero, so that the expected amounts can be exact. A test prepares its state,
 * calls Told to drop the events of that preparation, acts, waits for workers or windows, and calls
 * Told again. The events are read from the record of the analytics sink, before any library format
 * is applied.
 */
#include "analytics/AnalyticsManager.h"
#include "characters/CharactersFixture.h"
#include "engine/ui/Control.h"
#include "location/input/LocationInputHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/location/WindowUpgradeMapObject.h"
#include "windows/quests/WindowQuestDescriptions.h"
#include "windows/rewards/WindowReward.h"

namespace game {
namespace {

// Plays the game at home and reads everything that analytics hear of it.
class PlayEventsTest : public CharactersTest {
protected:
    PlayEventsTest() {
        game.LogIn();
        Wait(1);  // until the back office has started
        for (const GameValue value :
             {GameValue::Energy, GameValue::Soft, GameValue::Hard, GameValue::Resource_4003})
            Set(value, 0);
        // Drops the events of login and of setting the balances, so that a test starts with an
        // empty text.
        Told();
    }

    void Set(GameValue value, int amount) {
        AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
        // Values can be changed by an amount but are wanted as a total, so the difference is
        // added: from 30 to 100 adds 70, from 30 to 0 adds -30.
        values.Add(value, amount - values.Get(value), true);
    }
    // The events since the last call, a line for each, with what it alone tells. What many events tell, and
    // what is empty, is left out.
    std::string Told() {
        // The names are looked up with a space on both sides, so the list has to begin and end
        // with one. That way a key such as ProductBalance or Balance does not match a part of
        // GemBalance.
        constexpr std::string_view common =
            " CDN BundleVer DesignModelID ABGroup Level LevelId Experience SecondaryLevelId EpisodeID "
            "Scene QuestID MaxPayment UserCost GemBalance CoinsBalance TNTboosterBalance TotalWorkers ";
        std::string text;
        const std::vector<AnalyticsEvent>& record = Context::Managers()->AnalyticsManager->Sink().Record();
        for (; _read < record.size(); ++_read) {
            text += record[_read].Name;
            for (const auto& [key, value] : record[_read].Parameters) {
                // Write would put quotes around a text, so texts are taken as they are.
                const std::string shown = value.IsString() ? value.AsString() : value.Write();
                // Zeros are dropped along with empty values. A balance that is missing from an
                // expected line may therefore be 0.
                if (common.find(" " + key + " ") == common.npos && shown != "Empty" && shown != "0")
                    text += " " + key + "=" + shown;
            }
            text += '\n';
        }
        return text;
    }

private:
    size_t _read = 0;
};

TEST_F(PlayEventsTest, ReportsClearedDebris) {
    Set(GameValue::Energy, 100);
    MapObjectBase* log = game.Data().CreateAndApplyNewMapObject("Debris_GooSeaLog_M_1", {17, 12}, 0, false);
    // Creating the object and setting the energy may have left events that are not part of the
    // test.
    Told();
    for (int tap = 0; tap < 2; ++tap) {
        PointerEvent pointer;
        log->OnPointerDown(&pointer);
        log->OnPointerUp(&pointer);
    }
    EXPECT_EQ(Told(), "") << "no worker has arrived yet";
    // Long enough for a worker to walk there and finish.
    Wait(10);
    // The two events see the energy at different moments: 100 - 3 = 97 is the balance after the
    // spending, while EnergyBalance still tells the 100 from before.
    EXPECT_EQ(Told(),
              "EventsProductMovement ProductType=Energy ProductAmount=3 ProductBalance=97 Action=Spend "
              "TriggerId=Slimylog TriggerSourceId=Debris\n"
              "EnergySpend TriggerSourceId=Debris TriggerId=Slimylog EnergyBalance=100 EnergySpend=3 "
              "Drop_1=Driftwood Drop_2=Experience DropBalance_1=3 DropBalance_2=3\n"
              "Tutorial TutorialID=13\n");
}

TEST_F(PlayEventsTest, ReportsDebrisThatIsClearedInTwoParts) {
    MapObjectBase* log = game.Data().CreateAndApplyNewMapObject("Debris_GooSeaLog_M_1", {17, 12}, 0, false);
    std::vector<int> spent;
    // The log costs 3. With 2 the first round can pay just a part, and the second has plenty for
    // the remaining 1.
    for (const int energy : {2, 100}) {
        Set(GameValue::Energy, energy);
        Told();
        for (int tap = 0; tap < 2; ++tap) {
            PointerEvent pointer;
            log->OnPointerDown(&pointer);
            log->OnPointerUp(&pointer);
        }
        Wait(10);
        // A window left open by the first round must not be there for the second round's taps.
        Context::Managers()->WindowsManager->CloseAll();
        // The space and the equals sign tell the parameter from the event of the same name.
        const std::string told = Told(), key = " EnergySpend=";
        const size_t at = told.find(key);
        // Stops before the arithmetic below. With npos, adding the key's 13 characters would wrap
        // around to 12 and read from an unrelated place.
        ASSERT_NE(at, told.npos) << told;
        // stoi stops at the first character that is no digit, so the rest of the line does not
        // matter.
        spent.push_back(std::stoi(told.substr(at + key.size())));
    }
    EXPECT_EQ(spent, (std::vector{2, 1}));
}

TEST_F(PlayEventsTest, ReportsASownField) {
    Set(GameValue::Soft, 10);
    MapObjectBase* field = game.Data().CreateAndApplyNewMapObject("Field_1", {17, 12}, 0, false);
    LocationInputHandler& input = game.Locations().Input();
    // Planting uses the plant chosen here, so it is set first. Events call Plant_2 Corn.
    input.CurrentPlantType = ToMapObjectType<MapPlant>("Plant_2");
    Told();
    field->OnPlanting();
    // Work on fields is gathered and sent as a sum when the input returns to Normal; without this
    // call nothing would be reported.
    input.OnStateChanged.Invoke(LocationInputHandlerState::Normal);
    EXPECT_EQ(Told(),
              "ProductionStart BuildingName=Field ProductName=Corn ProductsAmount=1 Resource_1=Coins "
              "ResourceBalance_1=8 WorkersAvaliable=2\n"
              "EventsProductMovement ProductType=Coins ProductAmount=2 ProductBalance=8 Action=Spend "
              "TriggerId=Corn TriggerSourceId=Seeds\n"
              "CoinsSpend TriggerSourceId=Seeds TriggerId=Corn PurchaseAmount=1 PurchasePrice=2\n");
}

TEST_F(PlayEventsTest, ReportsARestoredHouse) {
    game.SetLevel(50);
    Set(GameValue::Hard, 100);
    // With the confirmation switched off, a purchase goes through at the click, without another
    // window to answer.
    Context::Managers()->UserManager->Settings().SetGemsConfirmationEnabled(false);
    MapObjectBase* house = game.Data().TryGet("Building_Craft_1");
    Told();
    while (!house->IsReconstructed()) {
        // Remembered before the tap, as it selects the resources of this stage and is compared
        // with the state afterwards.
        const int state = house->CurrentStateId();
        house->OnPointerUp(nullptr);
        Wait(1);
        // Buys the resources of the stage one by one. The click event carries the resource as its
        // argument, so the first item of the window can serve for all of them.
        for (const ResourceAmountModel& missing :
             game.Locations().MapObjectSettings().GetBuildingUpgrade(house->Type(), 0, state).Resources) {
            const auto* window = Context::Managers()->WindowsManager->Provider().TryGet(
                WindowType::UI_Window_UpgradeMapObject);
            window->View()
                .Object()
                .GetAllInChildren<WindowUpgradeRequirementItem>()
                .front()
                ->OnBuyClick.Invoke(missing.Resource);
        }
        Context::Managers()
            ->UILinkStorageManager->Get<Button>(UILinkKey::Window_UpgradeMapObject_Build_Button)
            ->CLICK.Invoke();
        Wait(5);
        // Each round has to finish one stage. If it does not, the test ends here instead of
        // repeating the loop for ever.
        ASSERT_EQ(house->CurrentStateId(), state + 1);
    }
    // Three purchases at 3 gems each take the balance from 100 to 97, 94 and 91: one for the first
    // stage, two for the second.
    EXPECT_EQ(Told(),
              "EventsProductMovement ProductType=Gems ProductAmount=3 ProductBalance=97 Action=Spend "
              "TriggerId=Driftwood_3 TriggerSourceId=FastBuyProducts\n"
              "GemsSpend TriggerSourceId=FastBuyProducts TriggerId=Driftwood_3 PurchasePrice=3\n"
              "RenovationBuilding BuildingName=Carpentry Stage=1 Product_1=Driftwood ExpReward=5\n"
              "EventsProductMovement ProductType=Gems ProductAmount=3 ProductBalance=94 Action=Spend "
              "TriggerId=Driftwood_3 TriggerSourceId=FastBuyProducts\n"
              "GemsSpend TriggerSourceId=FastBuyProducts TriggerId=Driftwood_3 PurchasePrice=3\n"
              "EventsProductMovement ProductType=Gems ProductAmount=3 ProductBalance=91 Action=Spend "
              "TriggerId=Beachstone_3 TriggerSourceId=FastBuyProducts\n"
              "GemsSpend TriggerSourceId=FastBuyProducts TriggerId=Beachstone_3 PurchasePrice=3\n"
              "RenovationBuilding BuildingName=Carpentry Stage=2 Product_1=Driftwood Product_2=Beachstone "
              "ProductBalance_1=4\n");
}

TEST_F(PlayEventsTest, ReportsWhatIsBoughtForAQuest) {
    Set(GameValue::Hard, 100);
    Context::Managers()->UserManager->Settings().SetGemsConfirmationEnabled(false);
    // The player has one of the four that the quest wants.
    Context::Managers()->GameValuesManager->All().Add(GameValue::Resource_2001, 1, true);
    WindowsManager& windows = *Context::Managers()->WindowsManager;
    windows.Open(WindowType::UI_Window_QuestDescriptions, std::make_shared<WindowQuestsData>());
    Wait(2);
    const auto& view = windows.Provider().TryGet(WindowType::UI_Window_QuestDescriptions)->View();
    auto* task = view.Object().GetInChildren<WindowQuestDescriptionsTaskItem>();
    ASSERT_NE(task, nullptr);
    Told();
    task->Object().FindBelow("_buyButton")->Get<Button>()->CLICK.Invoke();
    // The id ends in the four that the quest wants, although the player holds one already. The
    // space after it keeps a longer number from matching; price and balance are not compared.
    EXPECT_NE(Told().find("GemsSpend TriggerSourceId=FastBuyProducts TriggerId=Wheat_4 "), std::string::npos);
}

TEST_F(PlayEventsTest, ReportsANewLevel) {
    game.SetLevel(1);
    Told();
    // Raises the experience to exactly what level 1 requires, which is enough for the next level.
    Set(GameValue::XP, Context::Managers()
                           ->DesignModelManager->GameObjectsSettings.GetLevelSettings(1)
                           ->RequiredResourceAmount);
    EXPECT_EQ(Told(), "LevelUp\n");
    Wait(2);
    // The level is reported at once, but its rewards follow when the windows are closed.
    Context::Managers()->WindowsManager->CloseAll();
    Wait(1);
    // The balances equal the amounts because the fixture started them at zero. TriggerId is the
    // level that was reached.
    EXPECT_EQ(Told(),
              "EventsProductMovement ProductType=Energy ProductAmount=15 ProductBalance=15 Action=Rewarded "
              "TriggerId=2 TriggerSourceId=LevelUp\n"
              "EventsProductMovement ProductType=Coins ProductAmount=30 ProductBalance=30 Action=Rewarded "
              "TriggerId=2 TriggerSourceId=LevelUp\n"
              "EventsProductMovement ProductType=Gems ProductAmount=1 ProductBalance=1 Action=Rewarded "
              "TriggerId=2 TriggerSourceId=LevelUp\n"
              "RewardCollect Gems=1 Coins=30 Energy=15 TriggerSourceId=LevelUp TriggerId=2\n");
}

TEST_F(PlayEventsTest, ReportsAClaimedReward) {
    Told();
    Context::Managers()->WindowsManager->Open(
        WindowType::UI_Window_Rewards,
        std::make_shared<WindowRewardData>(
            std::vector<ResourceAmountModel>{{0, GameValue::Soft, 20}, {1, GameValue::Resource_1001, 3}},
            RewardSource{LocationOpenType::WindowQuestCards, "quest 7"}));
    Wait(5);
    EXPECT_EQ(Told(),
              "EventsProductMovement ProductType=Coins ProductAmount=20 ProductBalance=20 Action=Rewarded "
              "TriggerId=quest7 TriggerSourceId=Quest\n"
              "RewardCollect Coins=20 TriggerSourceId=Quest TriggerId=quest 7\n");
}

TEST_F(PlayEventsTest, ReportsWhatStandsAtHome) {
    // Loading the home reports what stands there. Kinds with a count of zero are left out by Told.
    game.Reload();
    EXPECT_EQ(Told(), "ReefHollowBalance JelyfishBalance=2 FieldsBalance=4\n");
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    EXPECT_EQ(Told(), "Tutorial TutorialID=53\n");
}

}  // namespace
}  // namespace game
