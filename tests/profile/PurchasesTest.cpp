// What is bought for real money: it arrives once, whatever happens to the game, and leaves its traces.
#include <optional>

#include "TestScene.h"
#include "analytics/MarketingStandIn.h"
#include "analytics/MirabeamSdkInitialize.h"
#include "core/data/StorageManager.h"
#include "engine/store/StoreStandIn.h"
#include "location/LocationFixture.h"
#include "net/NetRequests.h"
#include "profile/purchases/AmbercrestSdkIAPHandler.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PackIAPHandler.h"
#include "profile/purchases/PayerStatusManager.h"
#include "profile/purchases/PurchaseJournal.h"
#include "sdk/publisher/purchasing/Purchaser.h"
#include "support/TestFolder.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/bank/WindowBank.h"
#include "windows/offers/WindowBankOfferInfo.h"
#include "windows/offers/WindowPack.h"

namespace game {
namespace {

constexpr const char* Gems = "BankHard_3";  // 20, for $0.99
constexpr int GemsAmount = 20;

// A player with a running game and a store described by JSON. The outcomes say how purchases turn
// out; without any they succeed.
class Shopper {
public:
    explicit Shopper(const std::string& folder = BootedGame::OwnFolder(), Json::Array outcomes = {})
        : Shopper(folder, Json(Json::Object{{"delay", 0.2},
                                            {"outcomes", std::move(outcomes)},
                                            {"products", Json::Object{{"tidewick.gems.20", "0.99"},
                                                                      {"tidewick.pack.starter", "1.99"},
                                                                      {"tidewick.pack.builder", "5.00"}}}})) {
    }
    Shopper(const std::string& folder, const Json& store) : game(folder) {
        // The engine exists once the game member is built, and the store has to know its products
        // before play begins and the game asks for them.
        Engine::Store().Describe(store);
        game.Play();
    }

    // Looked up at each call and not kept, because a restart of the game replaces the managers
    // while the Shopper lives on.
    ManagersContexts& Managers() const { return *Context::Managers(); }
    AmbercrestSdkIAPHandler& Shop() const { return Managers().AmbercrestSdkManager->IAPHandler(); }
    int Gems() const { return Managers().GameValuesManager->All().Get(GameValue::Hard); }
    WindowType Window() const { return Managers().WindowsManager->CurrentType(); }
    // Needs an open window, since what is found for the current type is used without a check.
    SceneObject& View() const {
        return Managers().WindowsManager->Provider().TryGet(Window())->View().Object();
    }
    size_t Unconfirmed() const {
        return static_cast<const StoreStandIn&>(Engine::Store()).Purchases().size();
    }
    void Wait(double seconds) {
        // The number of steps is cut down to a whole one, so waits are given in tenths of a
        // second; anything shorter does nothing.
        for (int i = 0; i < int(seconds * 10); ++i)
            game.Step(Duration::Seconds(0.1));
    }

    PlayedGame game;
};

// Copies of what the game would leave on the disk if it were killed now.
struct Deaths : Tracked {
    explicit Deaths(std::string folder) : Folder(std::move(folder)) {}
    // Runs inside the purchase event itself, so the copy shows the disk at the very moment of
    // payment, before later listeners or steps can save more.
    void OnPaid(const Product&) { Die(); }
    std::string Die() {
        // The name is the number of copies made before, so they lie side by side as 0, 1, 2 and so
        // on.
        Ends.push_back(_kept / std::to_string(Ends.size()));
        CopyFolder(Folder, Ends.back());
        return Ends.back();
    }

    std::string Folder;
    std::vector<std::string> Ends;

private:
    // Holds all copies, which therefore last as long as this object and must not be used after it.
    TestFolder _kept;
};

TEST(Purchases, ArriveOnceWhereverTheGameIsKilled) {
    // Lives outside the block because its copies are opened after the first player is gone, and is
    // filled later because it needs that player's folder.
    std::optional<Deaths> deaths;
    int before = 0;
    {
        Shopper player;
        player.Wait(2);
        before = player.Gems();
        // Puts the starting amount on the disk, so that each copy has the gems from before the
        // purchase to build on.
        player.Managers().StorageManager->SaveToDisk();
        deaths.emplace(player.game.DataFolder);
        player.Shop().OnPurchaseComplete().Add(on<&Deaths::OnPaid>(&*deaths));
        player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);
        // The first copy is made by the payment event, not by this loop, which only lets time pass
        // until then.
        while (deaths->Ends.empty())
            player.Wait(0.1);
        // The goods are saved, but the store has not heard of it.
        const std::string saved = deaths->Die();
        // Joins the later progress with the store's file from the moment of payment. On the next
        // start the store offers the purchase again, and the game has to notice that it has
        // already handed over the goods.
        std::filesystem::copy_file(deaths->Ends.front() + "/store.json", saved + "/store.json",
                                   std::filesystem::copy_options::overwrite_existing);
        // Eight more copies, 0.4 seconds apart, cover about three seconds in which the goods are
        // handed over and the purchase is confirmed.
        for (int i = 0; i < 8; ++i) {
            player.Wait(0.4);
            deaths->Die();
        }
        player.Wait(5);
        EXPECT_EQ(player.Gems(), before + GemsAmount);
        EXPECT_EQ(player.Unconfirmed(), 0u);
    }
    // Each copy is started as a game of its own. Whether it was taken before or after the goods
    // were saved, it has to end with exactly 20 more gems and nothing left to confirm.
    for (const std::string& end : deaths->Ends) {
        Shopper player(end);
        player.Wait(8);
        EXPECT_EQ(player.Gems(), before + GemsAmount) << end;
        EXPECT_EQ(player.Unconfirmed(), 0u);
    }
}

// The store takes the money and the connection breaks; the next start delivers. So does the end of a scene,
// during which nothing is saved.
TEST(Purchases, WaitUntilTheyCanBeSaved) {
    // "Late" lets the attempt look like a failure to the player, while the store keeps the paid
    // purchase.
    Shopper player(BootedGame::OwnFolder(), Json::Array{"Late"});
    player.Wait(2);
    const int before = player.Gems();
    player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);
    player.Wait(1);
    EXPECT_EQ(player.Window(), WindowType::UI_Window_PurchaseCanceled);
    player.Managers().WindowsManager->CloseAll();
    EXPECT_EQ(player.Unconfirmed(), 1u);

    TestScene scene;
    player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);  // paid for already, says the store
    player.Wait(1);
    // Still unconfirmed on purpose: confirming now would make the store forget a purchase that the
    // game can't save yet, and a crash would lose it.
    EXPECT_EQ(player.Unconfirmed(), 1u);
    scene.End();
    player.Wait(6);
    // Bought twice by taps but paid for once, so the gems arrive once.
    EXPECT_EQ(player.Gems(), before + GemsAmount);
    EXPECT_EQ(player.Unconfirmed(), 0u);
}

// A player who taps on "Buy" finds the store open as soon as it is back.
TEST(Purchases, AStoreThatWasAwayIsAskedAgain) {
    Json settings =
        Json::Object{{"delay", 0.2},
                     {"products", Json::Object{{"tidewick.gems.20", "0.99"}, {"tidewick.gems.110", "4.99"}}},
                     {"unavailable", "PurchasingUnavailable"}};
    Shopper player(BootedGame::OwnFolder(), settings);
    player.Wait(2);
    const int before = player.Gems();
    player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);
    player.Wait(1);
    EXPECT_EQ(player.Window(), WindowType::UI_Window_PurchaseCanceled);
    player.Managers().WindowsManager->CloseAll();

    // Describing the store without this entry brings it back while the game runs; no restart helps
    // here.
    settings.Remove("unavailable");
    Engine::Store().Describe(settings);
    // The store is still being asked when the second tap comes. Only the last choice may be sold;
    // had both gone through, there would be more than 20 new gems.
    player.Shop().OnPurchase("BankHard_4", LocationOpenType::HardIcon);
    player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);  // after all
    player.Wait(7);
    EXPECT_EQ(player.Gems(), before + GemsAmount);
    EXPECT_EQ(player.Shop().LocalizedPrice(Gems), "$0.99");
}

// Whoever taps on "Buy" without a network is told so, and isn't asked to pay when it is back.
TEST(Purchases, AStoreThatSaysNothingIsAway) {
    for (const bool isInBackground : {false, true}) {
        // The store needs ten seconds to answer, longer than the six after which the player must
        // have been told that it failed.
        Shopper player(BootedGame::OwnFolder(),
                       Json::Object{{"delay", 10}, {"products", Json::Object{{"tidewick.gems.20", "0.99"}}}});
        const int before = player.Gems();
        player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);
        // One step of an hour stands for a game that was in the background; the player must get
        // the same message afterwards.
        if (isInBackground) player.game.Step(Duration::Hours(1));
        player.Wait(6);
        EXPECT_EQ(player.Window(), WindowType::UI_Window_PurchaseCanceled);
        player.Managers().WindowsManager->CloseAll();
        // By now the store has answered, as the price shows, but the tap that was given up must
        // not turn into a purchase.
        player.Wait(20);
        EXPECT_EQ(player.Shop().LocalizedPrice(Gems), "$0.99");
        EXPECT_EQ(player.Gems(), before);
    }
}

// Trying again must not make a slow store begin anew.
TEST(Purchases, ASlowStoreSellsToWhoeverTriesAgain) {
    Shopper player(BootedGame::OwnFolder(),
                   Json::Object{{"delay", 8}, {"products", Json::Object{{"tidewick.gems.20", "0.99"}}}});
    const int before = player.Gems();
    player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);
    // Two of the store's eight seconds are left at the second tap. If that tap started the store
    // anew, it would need eight again and the attempt would be given up before the answer.
    player.Wait(6);
    player.Managers().WindowsManager->CloseAll();
    player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);
    player.Wait(20);
    EXPECT_EQ(player.Gems(), before + GemsAmount);
}

// Whoever was told to try again, and does so after a restart, isn't asked to pay twice.
TEST(Purchases, ASlowStoreDeliversWhatWasPaidFor) {
    Shopper player(BootedGame::OwnFolder(), Json::Array{"Late"});
    player.Wait(2);
    const int before = player.Gems();
    player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);
    player.Wait(2);
    EXPECT_EQ(player.Unconfirmed(), 1u);
    // The store may not say which purchase it means.
    Ambercrest::Purchaser::OnProductPurchaseFailed().Invoke({.Id = Gems}, "DuplicateTransaction");
    player.Wait(1);

    // The paid purchase stays behind in the store across this restart. The new description has no
    // "Late", and its delay of three seconds makes the tap below come before the store is ready.
    player.game.Restart();
    Engine::Store().Describe(
        Json::Object{{"delay", 3}, {"products", Json::Object{{"tidewick.gems.20", "0.99"}}}});
    player.game.Play();
    player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);
    player.Wait(15);
    // The tap and the waiting purchase come together and must end in one delivery, not two.
    EXPECT_EQ(player.Gems(), before + GemsAmount);
    EXPECT_EQ(player.Unconfirmed(), 0u);
}

// The store may list the receipt until the program ends, while the player logs in to another progress.
TEST(Purchases, AreNotGivenToTheNextProgressAsWell) {
    Shopper player;
    player.Wait(1);
    player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);
    player.Wait(6);
    const int gems = player.Gems();
    PurchaseJournal& journal = player.Managers().AmbercrestSdkManager->PurchaseJournal();
    ClientProfile uploaded, other;
    // Give writes the journal into the profile as for an upload, and OnUploaded then tells the
    // journal that this part has arrived at the server.
    journal.Give(uploaded);
    journal.OnUploaded(*uploaded.PurchaseJournalData);
    for (const Product& product : Engine::Store().Products()) {
        if (product.Id != Gems) continue;
        // Puts the confirmed purchase back on the product with its own transaction number, as a
        // store does that goes on listing it. The cast is needed because the store only hands out
        // constant products.
        const_cast<Product&>(product).TransactionId = uploaded.PurchaseJournalData->Transactions.at(0);
        const_cast<Product&>(product).Receipt = "{}";
    }
    // An empty journal is that of another progress, which knows nothing of the purchase. The game
    // itself has to remember that it was handed over.
    other.PurchaseJournalData = std::make_shared<PurchaseJournalData>();
    journal.Parse(other);
    TestScene scene;  // after which the game looks for purchases that wait
    player.Wait(1);
    scene.End();
    player.Wait(6);
    EXPECT_EQ(player.Gems(), gems);
    // The store may have missed the confirmation, and tells the next who wants to buy the same.
    for (const Product& product : std::vector(Engine::Store().Products())) {
        // The loop runs over a copy of the products, so the store's list may change while the
        // failure is dealt with.
        if (product.Id == Gems)
            Ambercrest::Purchaser::OnProductPurchaseFailed().Invoke(product, "DuplicateTransaction");
    }
    player.Wait(6);
    EXPECT_EQ(player.Gems(), gems);
    // The duplicate is known to be delivered, so the player is told that the purchase failed and
    // gets nothing for it.
    EXPECT_EQ(player.Window(), WindowType::UI_Window_PurchaseCanceled);
}

TEST(Purchases, WhatIsNotForSaleIsNotConfirmed) {
    Shopper player;
    player.Wait(1);
    Product unknown{.Id = "Gone", .TransactionId = "1"};
    // Starts as Complete, so the handler has to set Pending itself for the check to hold.
    ProcessingResult result = ProcessingResult::Complete;
    Ambercrest::Purchaser::OnPurchasingValidationSuccess().Invoke(unknown, result);
    EXPECT_EQ(result, ProcessingResult::Pending);
    // If the journal had noted the transaction, a later delivery would be taken for a duplicate
    // and dropped.
    EXPECT_FALSE(player.Managers().AmbercrestSdkManager->PurchaseJournal().Contains("1"))
        << "the purchase is still owed";
    player.Wait(1);
    EXPECT_EQ(player.Window(), WindowType::None);
}

// The store may leave out the transactions, and even the receipts.
TEST(Purchases, AreToldApartByTheirReceipts) {
    Shopper player;
    player.Wait(1);
    const int before = player.Gems();
    const auto deliver = [&](const char* receipt) {
        ProcessingResult result{};
        Ambercrest::Purchaser::OnPurchasingValidationSuccess().Invoke({.Id = Gems, .Receipt = receipt},
                                                                      result);
        player.Wait(6);
    };
    // {1} and the first {2} count, the second {2} is a duplicate. Each empty receipt counts,
    // because the one before was already confirmed: four deliveries, 80 gems.
    for (const char* receipt : {"{1}", "{2}", "{2}", "", ""})
        deliver(receipt);
    EXPECT_EQ(player.Gems(), before + 4 * GemsAmount);
    TestScene scene;  // during which nothing can be handed over
    player.Wait(1);
    deliver("");
    // Here the first delivery is still unconfirmed, so an equal one is taken for the same
    // purchase. That makes the fifth entry in the journal, and not a sixth.
    deliver("");  // the same once more, as it wasn't confirmed
    scene.End();
    player.Wait(6);
    EXPECT_EQ(player.Gems(), before + 5 * GemsAmount);
    EXPECT_EQ(player.Managers().AmbercrestSdkManager->PurchaseJournal().Data().Transactions.size(), 5u);
}

TEST(Purchases, ShowThePricesOfTheStore) {
    Shopper player;
    EXPECT_EQ(player.Shop().LocalizedPrice("PromoPack_1"), "");
    // Before the store has answered there is no price to show, while the full price falls back to
    // a rounder figure without it.
    EXPECT_EQ(player.Shop().GetOfferFullPrice("PromoPack_1"), "6$");
    player.Wait(1);
    EXPECT_EQ(player.Shop().LocalizedPrice("PromoPack_1"), "$5.00");
    EXPECT_EQ(player.Shop().LocalizedPriceCurrencyCode("PromoPack_1"), "$");
    EXPECT_EQ(player.Shop().GetOfferFullPrice("PromoPack_1"), "5.99 $");
    // A price as written in other countries, with a decimal comma and a no-break space before the
    // sign. The sign must be found behind the number too.
    player.Shop().Data().LocalizePriceData.Set("PromoPack_1", {"5,00\u00a0€", 5});
    EXPECT_EQ(player.Shop().GetOfferFullPrice("PromoPack_1"), "5.99 €");
    EXPECT_EQ(player.Shop().GetOfferFullPrice("nothing"), "");
    EXPECT_EQ(player.Shop().LocalizedPrice("BankHard_7"), "");  // which the store does not know

    player.Managers().WindowsManager->CloseAll();
    player.Managers().WindowsManager->Open(
        WindowType::UI_Window_Bank,
        std::make_shared<WindowBankData>(WindowBankTabType::Hard, LocationOpenType::HardIcon));
    player.Wait(1);
    std::string prices;
    // Collects the prices of all cards into one text, so the check doesn't depend on their order,
    // and a failure prints them all.
    for (const auto* card : player.View().GetAllInChildren<WindowBankOfferView>())
        prices += card->Object().FindBelow("_price")->Get<Label>()->Text() + " ";
    EXPECT_NE(prices.find("$0.99"), std::string::npos) << prices;
}

TEST(Purchases, CountForThePlayersStatus) {
    Shopper player;
    player.Wait(1);
    PayerStatusManager& status = *player.Managers().PayerStatusManager;
    player.Shop().OnPurchase(Gems, LocationOpenType::HardIcon);
    player.Wait(1);
    EXPECT_FLOAT_EQ(status.Data().AVGCheck, 0.99f);
    status.SetData({});
    // The first payment is the average itself. After that the old average counts 0.45 and the new
    // price 0.55: 4.99 and 9.99 give 2.2455 + 5.4945 = 7.74, and with 0.99 it becomes 3.483 +
    // 0.5445 = 4.0275.
    const std::pair<float, float> payments[] = {{4.99f, 4.99f}, {9.99f, 7.74f}, {0.99f, 4.0275f}};
    for (const auto& [price, average] : payments) {
        status.OnPurchaseComplete(price);
        EXPECT_NEAR(status.Data().AVGCheck, average, 0.001);
    }
    EXPECT_EQ(status.Data().PaymentsCount, 3);
    EXPECT_FLOAT_EQ(status.Data().MaxPayAmount, 9.99f);
}

// --- packs ---

class Packs : public testing::Test {
protected:
    explicit Packs(Json::Array outcomes = {}) : player(BootedGame::OwnFolder(), std::move(outcomes)) {
        // Gives the store time to answer, so that the packs have prices when a test begins.
        player.Wait(1);
    }

    // Takes the way of a marketing message, through the service the game listens to, instead of
    // calling the pack handlers directly.
    static void Send(const std::string& name, const Json& values) {
        static_cast<MarketingStandIn&>(MirabeamSdkInitialize::Instance().Service()).Send(name, values);
    }
    static void SendStarter(int seconds) {
        Send("PromoStarterPack",
             Json::Object{{"StarterPackAssetName", "StarterPack_1"}, {"StarterPackDuration", seconds}});
    }
    static void SendPromo(const char* name, int seconds, int cooldown = 0, int hour = 0) {
        Send("PromoPackOffer", Json::Object{{"PromoPackAssetName", name},
                                            {"PromoPackDuration", seconds},
                                            {"PromoPackScheduleHour", hour},
                                            {"PromoPackCooldown", cooldown}});
    }

    Shopper player;
    // Both references are taken from the player's managers, so player must be declared first, and
    // a test that restarts the game can't go on using them.
    StarterPackIAPHandler& starter = player.Managers().AmbercrestSdkManager->StarterPackIAPHandler();
    PromoPackIAPHandler& promo = player.Managers().AmbercrestSdkManager->PromoPackIAPHandler();
};

TEST_F(Packs, TheStarterPackRunsFromItsFirstShow) {
    SendStarter(60);
    // Longer than the 60 seconds of the pack, which is still there because its time hasn't begun.
    player.Wait(100);
    EXPECT_TRUE(starter.IsNeedShowWindow());
    EXPECT_FALSE(starter.IsHUDButtonActive());
    player.Managers().WindowsManager->Open(WindowType::UI_Window_StarterPack);
    player.Wait(30);
    EXPECT_EQ(player.Window(), WindowType::UI_Window_StarterPack);
    EXPECT_TRUE(starter.IsHUDButtonActive());
    EXPECT_NEAR(starter.MinTimeToUpdate(), 30, 2);
    SendStarter(1000);  // one at a time
    // With the 30 seconds before that makes 62 since the window opened. The second message would
    // have kept the pack alive for 1000, so its end shows that the message was ignored.
    player.Wait(32);
    EXPECT_FALSE(starter.IsPackExist());
    EXPECT_EQ(player.Window(), WindowType::None);
}

TEST_F(Packs, TheStarterPackIsShownAtTheFirstStartOnAnotherPhone) {
    ClientProfile elsewhere;
    // Has a name and a duration but no start, as for a pack that was not shown yet on the other
    // phone.
    elsewhere.StarterPackIAPData = std::make_shared<StarterPackIAPData>(
        StarterPackIAPData{.AssetName = "StarterPack_1", .Duration = Duration::Hours(1)});
    starter.Parse(elsewhere);
    EXPECT_TRUE(starter.IsNeedShowWindow());
}

TEST_F(Packs, ABoughtPackIsGone) {
    SendStarter(60);
    const int before = player.Gems();
    // Starts the pack's time without its window; the purchase has to end the pack well before the
    // 60 seconds are over.
    starter.StartPack();
    starter.Purchase("StarterPack_1", LocationOpenType::StarterPackIcon);
    player.Wait(8);
    EXPECT_FALSE(starter.IsPackExist());
    EXPECT_EQ(player.Gems(), before + 100);
}

class LatePacks : public Packs {
protected:
    LatePacks() : Packs({"Late"}) {}
};

// The payment seems to fail, and the store remembers it at the next attempt.
TEST_F(LatePacks, APackThatIsHandedOverLaterIsGoneToo) {
    SendStarter(600);
    starter.StartPack();
    starter.Purchase("StarterPack_1", LocationOpenType::StarterPackIcon);
    player.Wait(2);
    // A failed payment must leave the pack in place, or the player could not try again.
    EXPECT_TRUE(starter.IsPackExist());
    player.Managers().WindowsManager->CloseAll();
    const int before = player.Gems();
    starter.Purchase("StarterPack_1", LocationOpenType::StarterPackIcon);
    player.Wait(8);
    EXPECT_EQ(player.Gems(), before + 100);
    EXPECT_FALSE(starter.IsPackExist());
    // Two attempts but one payment, so the player's status may count only one.
    EXPECT_EQ(player.Managers().PayerStatusManager->Data().PaymentsCount, 1);
    EXPECT_EQ(player.Unconfirmed(), 0u);
}

TEST_F(Packs, TheWindowSellsWhatItShows) {
    SendPromo("PromoPack_1", 86400);
    // The pack sent last is the current one, so the window opens with StarterPack_1 for $1.99
    // although PromoPack_1 runs as well.
    SendPromo("StarterPack_1", 86400);
    player.Managers().WindowsManager->CloseAll();
    player.Wait(1);
    player.Managers().WindowsManager->Open(WindowType::UI_Window_PromoPack);
    player.Wait(1);
    ASSERT_EQ(player.Window(), WindowType::UI_Window_PromoPack);
    SendPromo("PromoPack_1", 86400);  // it is the next to be shown
    player.Wait(1);
    // This reference is used again after the info window has come and gone, which works because
    // the pack's window stays open beneath it.
    const auto& pack = *player.View().GetInChildren<WindowPackChildView>();
    EXPECT_EQ(pack.DiscountPrice->Text(), "$1.99");
    pack.InfoButton->CLICK.Invoke();
    player.Wait(1);
    EXPECT_EQ(player.View().GetInChildren<WindowBankOfferInfoView>()->Price->Text(), "$1.99");
    player.Managers().WindowsManager->Close();
    player.Wait(1);
    pack.BuyButton->CLICK.Invoke();
    player.Wait(8);
    // The purchase has to remove the pack that was on view, not the one that has become current
    // meanwhile.
    EXPECT_FALSE(promo.Data().PromoPack.Contains("StarterPack_1"));
    EXPECT_TRUE(promo.Data().PromoPack.Contains("PromoPack_1"));
}

TEST_F(Packs, DisappearAtOnceWhenMarketingTakesThemBack) {
    SendPromo("PromoPack_1", 86400);
    player.Managers().WindowsManager->CloseAll();
    player.Wait(1);
    player.Managers().WindowsManager->Open(WindowType::UI_Window_PromoPack);
    player.Wait(1);
    ASSERT_EQ(player.Window(), WindowType::UI_Window_PromoPack);
    // A negative duration withdraws the pack. There is no step before the checks, so pack and
    // window must go within this very call.
    SendPromo("PromoPack_1", -999);
    EXPECT_FALSE(promo.IsPackExist());
    EXPECT_EQ(player.Window(), WindowType::None);
}

TEST_F(Packs, DisappearWhenTheConfigurationDropsThem) {
    SendPromo("PromoPack_1", 86400);
    EXPECT_TRUE(promo.IsHUDButtonActive());
    ClientProfile elsewhere;
    promo.Give(elsewhere);
    // Renames the offer in the configuration in place, so the running PromoPack_1 no longer has
    // settings. The profile was filled before and still names the old pack.
    const_cast<std::string&>(promo.GetCurrentOfferSettings()->AssetName) = "PromoPack_2";
    player.Managers().DesignModelManager->ParseError();
    EXPECT_FALSE(promo.IsHUDButtonActive()) << "the pack has changed, so its button would open nothing";
    promo.Parse(elsewhere);
    EXPECT_TRUE(promo.IsHUDButtonActive()) << "the server may have a newer one";
    // Once the configuration is confirmed as current, a pack it doesn't know can't belong to a
    // newer one and is dropped.
    player.Managers().NetManager->Configs().Confirm();
    promo.Parse(elsewhere);
    EXPECT_FALSE(promo.IsHUDButtonActive()) << "also when it comes from another device";
}

TEST_F(Packs, PromoPacksFollowTheirSchedule) {
    const int day = 86400;
    // Neither an hour of 24 nor, in the next line, a duration of 0 may start a pack.
    SendPromo("PromoPack_1", day, 0, 24);  // no hour of the day
    SendPromo("PromoPack_1", 0);
    EXPECT_FALSE(promo.IsPackExist());
    SendPromo("PromoPack_1", day, 100);
    SendPromo("StarterPack_1", day);  // too soon after the other
    EXPECT_EQ(promo.Data().PromoPack.size(), 1u);
    // One second more than the cooldown of 100, after which the other pack is accepted.
    player.Wait(101);
    SendPromo("StarterPack_1", day);
    EXPECT_EQ(promo.Data().CurrentAssetName, "StarterPack_1");
    EXPECT_EQ(promo.Data().PromoPack.size(), 2u);
    SendPromo("PromoPack_1", 2 * day);  // is shown again, but runs on as before
    EXPECT_EQ(promo.Data().CurrentAssetName, "PromoPack_1");
    // Two days were sent, but the pack must keep the end it got from the first message, at most a
    // day away.
    EXPECT_LE(promo.TimeToUpdate("PromoPack_1"), day);
    player.game.Step(Duration::Days(1));
    player.Wait(2);
    EXPECT_FALSE(promo.IsPackExist());

    // A name without settings must neither open a window nor leave a pack behind.
    SendPromo("Nothing", day);
    EXPECT_FALSE(promo.IsNeedShowWindow());
    EXPECT_FALSE(promo.IsPackExist());
    SendPromo("PromoPack_1", day);
    SendPromo("PromoPack_1", -999);
    EXPECT_FALSE(promo.IsPackExist());
}

}  // namespace
}  // namespace game
