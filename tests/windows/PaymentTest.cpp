// How the player pays, and how often: the questions, the bank, and what is missing.
#include "windows/bank/Payment.h"

#include "location/objects/ISpeedUpUser.h"
#include "mapobjects/MapObjectDebris.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/HUDManager.h"
#include "ui/TooltipManager.h"
#include "ui/hud/BaseHUDMediator.h"
#include "windows/PaymentFixture.h"
#include "windows/bank/WindowBank.h"
#include "windows/bank/WindowBankCard.h"
#include "windows/bank/WindowEnergyBank.h"
#include "windows/bank/WindowEnergyBuyConfirmation.h"
#include "windows/bank/WindowEnergyFastBuy.h"
#include "windows/bank/WindowGemsConfirmation.h"
#include "windows/data/MapObjectWindowsData.h"

namespace game {
namespace {

// Counts down from 9 gems.
class Oven : public Tracked, public ISpeedUpUser {
public:
    int GetSkipCost() const override { return Cost; }
    // Falls together with the cost: 9 gems go with 540, 3 gems with 180.
    int GetTimeLeft() const override { return Cost * 60; }
    Listeners<>& OnSecondTickCallback() override { return Tick; }
    Listeners<>& OnProductionComplete() override { return Complete; }

    int Cost = 9;
    // Nothing runs by itself here. A test changes Cost and then invokes Tick, or invokes Complete
    // to end the wait.
    OneListener<> Tick, Complete;
};

// Follows one purse through four attempts at a price of 5: refused with 7 gems, accepted with 7,
// impossible with the 2 that are left, and accepted without a question once questions are switched
// off.
TEST_F(PaymentTest, ThePlayerPaysOnceAndOnlyIfHeAgrees) {
    Set(Hard, 7);
    BaseWindowMediator& window = OpenUpgrade({});
    const auto buy = [&] {
        // ConfirmPayment takes no gems itself; the callback does. If both did, the record would
        // show two charges for one purchase.
        ConfirmPayment(window, {.Amount = 5, .OpenType = LocationOpenType::WindowMarket},
                       [&] { Values().Remove(Hard, 5); });
        Wait();
    };
    AskFirst(true);
    buy();
    EXPECT_EQ(Windows().CurrentType(), UI_Window_GemsConfirmation);
    PressBack();
    EXPECT_EQ(spent, "");
    EXPECT_EQ(Windows().CurrentType(), UI_Window_UpgradeMapObject);

    buy();
    auto& question = ViewOf<WindowGemsConfirmationView>(UI_Window_GemsConfirmation);
    EXPECT_EQ(question.PriceText->Text(), "5");
    // Kept as a point because the question may be gone after the first tap. The second tap then
    // lands on the same spot and must not pay again.
    const Vec2 button = PlaceOf(*question.ConfirmButton);
    Tap(button);
    Tap(button);
    EXPECT_EQ(spent, "5 Hard;");

    // The gems that are left don't suffice: no question, the bank opens at once.
    buy();
    EXPECT_EQ(spent, "5 Hard;");
    Wait();
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Bank);
    Windows().CloseAll();

    AskFirst(false);
    // Exactly the price, so a balance equal to the amount has to be enough.
    Set(Hard, 5);
    // The result is not needed: buy still holds the mediator from the first opening, and this
    // relies on the provider handing out the same one for this window type.
    OpenUpgrade({});
    buy();
    EXPECT_EQ(spent, "5 Hard;5 Hard;");
}

// The balance has to be checked again when the player agrees. 5 gems are enough for the question
// to appear, but by the time he confirms there are 4, so the callback must not run.
TEST_F(PaymentTest, NothingIsBoughtWithGemsThatWereSpentMeanwhile) {
    AskFirst(true);
    Set(Hard, 5);
    bool isBought = false;
    ConfirmPayment(OpenUpgrade({}), {.Amount = 5}, [&] { isBought = true; });
    Wait();
    Set(Hard, 4);
    Tap(*ViewOf<WindowGemsConfirmationView>(UI_Window_GemsConfirmation).ConfirmButton);
    EXPECT_FALSE(isBought);
}

// With a SpeedUpUser the price comes from that object instead of a fixed amount, and it has to be
// followed while the question is open.
TEST_F(PaymentTest, TheEndOfAWaitCostsLessAndLess) {
    AskFirst(true);
    Set(Hard, 9);
    Oven oven;
    int skips = 0;
    const auto skip = [&] {
        // The callback only counts and leaves the gems alone, so the 3 gems of the first round are
        // still there for the second.
        ConfirmPayment(OpenUpgrade({}), {.SpeedUpUser = &oven}, [&] { ++skips; });
        Wait();
    };
    skip();
    oven.Cost = 3;
    // The cost must change before the tick, since the tick is what makes the question read it
    // again.
    oven.Tick.Invoke();
    auto& question = ViewOf<WindowGemsConfirmationView>(UI_Window_GemsConfirmation);
    EXPECT_EQ(question.PriceText->Text(), "3");
    // Too little for the 9 at which the question was opened, but enough for the 3 it shows now.
    // Confirming has to go by the current price.
    Set(Hard, 3);
    Tap(*question.ConfirmButton);
    EXPECT_EQ(skips, 1);

    skip();
    // When the wait ends by itself there is nothing left to sell: the question closes and the
    // callback does not run.
    oven.Complete.Invoke();
    EXPECT_EQ(Windows().CurrentType(), UI_Window_UpgradeMapObject);
    EXPECT_EQ(skips, 1);
}

// Covers what is put on offer, how the total is made up, and that the callback runs once the goods
// have arrived.
TEST_F(PaymentTest, WhatIsMissingCanBeBoughtTogether) {
    BaseWindowMediator& window = OpenUpgrade({});
    Set(Driftwood, 1);
    int bought = 0;
    const auto offer = [&](std::vector<ResourceAmountModel> amounts) {
        return BuyMissing(window, amounts, LocationOpenType::LocationOrderBoard, [&] { ++bought; });
    };
    // False means there is nothing to offer, so no shop is expected. Here the only missing thing
    // can't be bought; in the next line the one Driftwood asked for is already owned.
    EXPECT_FALSE(offer({{.Resource = Gift, .Amount = 2}}));
    EXPECT_FALSE(offer({{.Resource = Driftwood, .Amount = 1}}));

    const std::vector<ResourceAmountModel> order{{.Resource = Driftwood, .Amount = 4},
                                                 {.Resource = Gift, .Amount = 2},
                                                 {.Resource = Silk, .Amount = 1}};
    // The order lacks 3 Driftwood at 1 gem and 1 Silk at 2 gems, so 3 + 2 = 5. The gift is missing
    // as well but can't be bought, which leaves two rows in the shop.
    Set(Hard, 5);
    ASSERT_TRUE(offer(order));
    Wait();
    auto& shop = ViewOf<WindowCurrencyPurchaseView>(UI_Window_CurrencyPurchase);
    EXPECT_EQ(shop.ResourceItemPool->CountInstances(), 2u);
    EXPECT_EQ(shop.TotalPriceText->Text(), "5");
    Tap(*shop.ApplyButton);
    EXPECT_EQ(spent, "5 Hard;");
    EXPECT_EQ(bought, 1);
    EXPECT_EQ(Values().Get(Driftwood), 4);
    EXPECT_EQ(Values().Get(Silk), 1);
    EXPECT_EQ(Values().Get(Gift), 0);

    // What costs coins can't be paid with gems.
    const DesignModelManager& design = *Managers().DesignModelManager;
    auto& silk = const_cast<Resource&>(*design.GameObjectsSettings.GetResourcesSettings("Resource_2051"));
    {
        // The price resource is replaced while the document is held open by this scope. The change
        // outlasts the scope, as the lower total below shows.
        const LinkedDocument::Opened open(*design.GameObjectsSettings.Settings().Document());
        silk.PriceResource = design.GameObjectsSettings.GetResourcesSettings("Soft");
    }
    Set(Driftwood, 0);
    Set(Silk, 0);
    ASSERT_TRUE(offer(order));
    Wait();
    // Silk has dropped out, and all 4 Driftwood are missing now: 4 times 1 gem. The purse is empty
    // by this time, so the shop opens whether or not the player can pay; gems matter when he
    // applies.
    EXPECT_EQ(shop.TotalPriceText->Text(), "4");
    PressBack();

    // Without the gems all windows make way for the bank.
    ASSERT_TRUE(offer(order));
    Wait();
    Tap(*shop.ApplyButton);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Bank);
    EXPECT_EQ(bought, 1);
    EXPECT_EQ(spent, "5 Hard;");
}

// Buys the missing material from inside the upgrade window, first without gems and then with them,
// and finishes the upgrade without leaving that window.
TEST_F(PaymentTest, ARestorationCanBeFinishedWithWhatIsBought) {
    AskFirst(false);
    OpenUpgrade({{.Resource = Driftwood, .Amount = 3}});
    // 3 Driftwood cost 3 gems and there are none, so the button leads to the bank.
    Tap(Row<Button>("_resourceBuyButton"));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_Bank);
    EXPECT_TRUE(ViewOf<WindowBankView>(UI_Window_Bank).Filters.front()->Object().FindBelow("on")->IsActive())
        << "gems are missing, not coins";
    Windows().CloseAll();

    Set(Hard, 10);
    OpenUpgrade({{.Resource = Driftwood, .Amount = 3}});
    auto& view = ViewOf<WindowUpgradeMapObjectView>(UI_Window_UpgradeMapObject);
    EXPECT_FALSE(view.CompleteButton->Object().IsActive());
    Tap(Row<Button>("_resourceBuyButton"));
    EXPECT_EQ(spent, "3 Hard;");
    // The open window has to notice the purchase: with 3 of 3 the row's buy button goes and the
    // complete button comes, without reopening.
    EXPECT_TRUE(view.CompleteButton->Object().IsActive());
    EXPECT_FALSE(Row<Button>("_resourceBuyButton").Object().IsActive());
    Tap(*view.CompleteButton);
    EXPECT_EQ(upgrades, 1);
    // Completing closes the window as well as calling back.
    EXPECT_EQ(Windows().State(), StateWindowManager::Free);

    // What can't be bought can be looked for.
    OpenUpgrade({{.Resource = Gift, .Amount = 3}});
    EXPECT_FALSE(Row<Button>("_resourceBuyButton").Object().IsActive());
    Tap(Row<Button>("_hintButtonWithoutBuyButton"));
    // The window has to get out of the way, since the thing is looked for on the location behind
    // it.
    EXPECT_EQ(Windows().State(), StateWindowManager::Free);
}

// A hint shows a tooltip on the location, and any window that opens takes it away. For a value
// with no place to point at, the search reports false.
TEST_F(PaymentTest, AHintPointsAtWhatIsMissing) {
    EXPECT_TRUE(Managers().LocationManager->Hint().FindResource(Driftwood));
    Wait(3);
    EXPECT_TRUE(Managers().TooltipManager->IsTooltipsExist());
    OpenUpgrade({});
    EXPECT_FALSE(Managers().TooltipManager->IsTooltipsExist());
    EXPECT_FALSE(Managers().LocationManager->Hint().FindResource(GameValue::Level));
}

TEST_F(PaymentTest, PacksOfEnergyArriveOnce) {
    Set(Hard, 100);
    Set(Energy, 5);
    const auto open = [&](int pack = 0) -> WindowBankCardView& {
        Windows().Open(UI_Window_EnergyBank, std::make_shared<WindowEnergyBankData>());
        Wait();
        // The cast is unchecked and relies on the cells of this list being bank cards. Pack counts
        // from 0.
        return static_cast<WindowBankCardView&>(
            *ViewOf<WindowEnergyBankView>(UI_Window_EnergyBank).Scroller->CellAt(pack));
    };
    AskFirst(true);
    // Taken before the first tap, which brings up the question. The two taps after it fall on
    // whatever the question shows at that spot.
    const Vec2 place = PlaceOf(*open(1).Object().FindBelow("_buyButton")->Get<Button>());
    for (int tap = 0; tap < 3; ++tap)
        Tap(place);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_EnergyBuyConfirm);
    PressBack();
    EXPECT_EQ(spent, "") << "whoever goes on tapping has not read the question";
    // The first press closed the question, this one closes the energy bank.
    PressBack();

    AskFirst(false);
    Set(Hard, 10);
    Tap(*open().Object().FindBelow("_buyButton")->Get<Button>());
    EXPECT_EQ(spent, "8 Hard;");
    // Ten seconds in short steps give a second delivery time to show up: 5 + 20 has to stay at 25.
    for (int i = 0; i < 100; ++i)
        game.Step(Duration::Seconds(0.1));
    EXPECT_EQ(Values().Get(Energy), 25);

    // 2 gems are left of 10, too few for another pack at 8, so the bank opens and nothing is
    // charged.
    Tap(*open().Object().FindBelow("_buyButton")->Get<Button>());
    EXPECT_EQ(spent, "8 Hard;");
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Bank);
}

// The smallest pack is 20 for 8 gems.
TEST_F(PaymentTest, EnergyIsRefilledAtTheRateOfTheSmallestPack) {
    // 40 - 33 = 7 are missing, and 7 * 8 / 20 = 2.8 is rounded up to 3 gems.
    Set(GameValue::EnergyMax, 40);
    Set(Energy, 33);
    Set(Hard, 4);
    AskFirst(true);
    // Fetched before the window is opened and used again for each later opening.
    auto& first = ViewOf<WindowEnergyFastBuyFirstStageView>(UI_Window_EnergyFastBuy_FirstStage);
    Windows().Open(UI_Window_EnergyFastBuy_FirstStage);
    Wait();
    EXPECT_EQ(first.RefillButtonPriceLabel->Text(), "3");

    // The counters stay in sight beside it, except for as long as another window lies above.
    const SceneObject& counter = Context::Managers()->HUDManager->Item(HUDItem::MainHUDEnergy)->Object();
    EXPECT_TRUE(counter.IsActive());
    Windows().Provider().TryGet(Windows().CurrentType())->OpenWindowAbove(UI_Window_Exit);
    EXPECT_FALSE(counter.IsActive());
    Windows().Close();
    EXPECT_TRUE(counter.IsActive());
    Wait();

    Tap(*first.RefillButton);
    ASSERT_EQ(Windows().CurrentType(), UI_Window_EnergyBuyConfirm);
    Tap(*ViewOf<WindowEnergyBuyConfirmationView>(UI_Window_EnergyBuyConfirm).BuyButton);
    EXPECT_EQ(spent, "3 Hard;");
    EXPECT_EQ(Values().Get(Energy), 40);

    // Energy that comes back while the player is being asked is not sold.
    Set(Energy, 0);
    // An empty bar needs 40 * 8 / 20 = 16 gems, exactly what the player has.
    Set(Hard, 16);
    spent.clear();
    Windows().Open(UI_Window_EnergyFastBuy_FirstStage);
    Wait();
    Tap(*first.RefillButton);
    const auto& question = ViewOf<WindowEnergyBuyConfirmationView>(UI_Window_EnergyBuyConfirm);
    EXPECT_EQ(question.BuyPriceText->Text(), "16");
    // Only 2 are missing now, so the open question must drop to 2 * 8 / 20 = 0.8, rounded up to 1
    // gem.
    Set(Energy, 38);
    EXPECT_EQ(question.EnergyCountText->Text(), "x2");
    Tap(*question.BuyButton);
    EXPECT_EQ(spent, "1 Hard;");
    EXPECT_EQ(Values().Get(Energy), 40);

    // Energy that comes in another way ends the offer.
    Windows().Open(UI_Window_EnergyFastBuy_SecondStage,
                   std::make_shared<WindowEnergyFastBuySecondStageData>(5));
    Wait();
    auto& second = ViewOf<WindowEnergyFastBuySecondStageView>(UI_Window_EnergyFastBuy_SecondStage);
    EXPECT_EQ(second.BuyResourcePriceText->Text(), "2");
    // 43 of 45 leaves 2 to buy for 1 gem. At 45 the goal is reached and the window closes unpaid.
    Set(Energy, 43);
    EXPECT_EQ(second.RequiredResourceCount->Text(), "+2");
    EXPECT_EQ(second.BuyResourcePriceText->Text(), "1");
    Set(Energy, 45);
    EXPECT_EQ(Windows().State(), StateWindowManager::Free);
    EXPECT_EQ(spent, "1 Hard;");

    // The pack, and what is missing for some debris.
    AskFirst(false);
    Set(Energy, 0);
    // Just enough for both purchases: the pack at 8 and then 5 energy at 2.
    Set(Hard, 10);
    Windows().Open(UI_Window_EnergyFastBuy_FirstStage);
    Wait();
    Tap(*first.BuyResourceButton);
    EXPECT_EQ(Values().Get(Energy), 20);
    Windows().Open(UI_Window_EnergyFastBuy_SecondStage,
                   std::make_shared<WindowEnergyFastBuySecondStageData>(5));
    Wait();
    Tap(*second.BuyButton);
    EXPECT_EQ(Values().Get(Energy), 25);
    EXPECT_EQ(spent, "1 Hard;8 Hard;2 Hard;");
}

TEST_F(PaymentTest, HeldDebrisTellsWhatItIsUntilTheFingerIsLifted) {
    auto* debris = dynamic_cast<MapObjectDebris*>(game.Data().MapDebrisPool().All().front().Get());
    // The finger must be down before the window opens, because the window lives only as long as
    // the touch. It survives the wait below and closes within one step of the release.
    Engine::Input().Press({600, 400});
    game.Step();
    Windows().Open(UI_Window_InfoHoldDebris, std::make_shared<WindowDebrisInfoMapObjectData>(debris));
    Wait();
    EXPECT_EQ(Windows().CurrentType(), UI_Window_InfoHoldDebris);
    Engine::Input().Release({600, 400});
    game.Step();
    EXPECT_EQ(Windows().State(), StateWindowManager::Free);
}

}  // namespace
}  // namespace game
