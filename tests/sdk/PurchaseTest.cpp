/*
 * Plays a game's purchases through Purchaser against a simulated store and checks what the game
 * hears, which events are tracked and what is kept for later. The fixture describes the store's
 * prices, delay and outcomes; then Shop adds its handlers and initializes Purchaser, and stepping
 * the clock lets the delayed answers arrive. What Shop hears gathers in one list, which TakeHeard
 * empties between checks. Two tests reach below Purchaser: one gives a second store the data of
 * the first, the other works on the purchase cache itself.
 */
#include <optional>

#include "engine/base/Console.h"
#include "engine/device/Preferences.h"
#include "sdk/PublisherFixture.h"
#include "sdk/publisher/purchasing/EncryptedPlayerPrefs.h"
#include "sdk/publisher/purchasing/PurchaseEvents.h"
#include "sdk/publisher/purchasing/Purchaser.h"

namespace Ambercrest {
namespace {

using Names = std::vector<std::string>;

// A game that sells a chest and, once only, a map. It hands over what was paid for and confirms that.
struct Shop : Tracked {
    // The handlers are added before Initialize, so that a purchase which is still waiting finds
    // somebody who listens.
    void Open() {
        Purchaser::OnProductPurchaseFailed().Add(on<&Shop::OnFailed>(this));
        Purchaser::OnPurchasingValidationSuccess().Add(on<&Shop::OnPaid>(this));
        Purchaser::Initialize({{ProductType::Consumable, "chest", "", "tidewick.chest"},
                               {ProductType::NonConsumable, "map", "", "tidewick.map"},
                               {ProductType::Consumable, "gift", "", "tidewick.prereg.gift"}});
    }
    // Purchaser stays initialized. A purchase can therefore be paid for while nobody listens, and
    // a later Open meets a running store.
    void Close() {
        Purchaser::OnProductPurchaseFailed().Remove(on<&Shop::OnFailed>(this));
        Purchaser::OnPurchasingValidationSuccess().Remove(on<&Shop::OnPaid>(this));
    }
    // Reasons share one list with the ids of delivered products, so a test sees the order of
    // failures and deliveries together.
    void OnFailed(const Product&, const std::string& reason) { Heard.push_back(reason); }
    // The result is Pending even after a confirmation, so it is ConfirmPendingPurchase alone that
    // ends a purchase here.
    void OnPaid(const Product& product, ProcessingResult& result) {
        Heard.push_back(product.Id);
        if (Confirms) Purchaser::ConfirmPendingPurchase(product);
        result = ProcessingResult::Pending;
    }

    Names TakeHeard() { return std::exchange(Heard, {}); }

    Names Heard;
    // If false, a paid purchase stays open in the store: buying it again fails, and the next store
    // delivers it anew.
    bool Confirms = true;
};

class PurchaseTest : public PublisherTest {
protected:
    PurchaseTest() { Describe({}); }

    // The outcomes are used up one by one, a purchase each; after the last of them purchases
    // succeed. A refusal such as "PurchasingUnavailable" comes back through
    // OnPurchasingInitializeFailed.
    void Describe(Json::Array outcomes, const char* refusal = "") {
        Engine::Store().Describe(Json::Object{{"delay", 0.5},
                                              {"unavailable", refusal},
                                              {"outcomes", std::move(outcomes)},
                                              {"products", Json::Object{{"tidewick.chest", "4.99"},
                                                                        {"tidewick.map", "1.50"},
                                                                        {"tidewick.prereg.gift", "0.00"}}}});
    }
    // One second is longer than the store's delay of 0.5, so the outcome has been told when this
    // returns.
    void Buy(const char* product) {
        Purchaser::PurchaseProduct(product);
        StepFor(Duration::Seconds(1));
    }

    Shop shop;
};

// All that a purchase tells the game and the publisher, in its order.
TEST_F(PurchaseTest, ReportsEachPurchaseOnce) {
    SDK::Start();
    SDK::Properties().GameIsTestflight.Set(true);
    shop.Open();
    // The store hasn't started yet. The purchase waits for it and goes through during the two
    // seconds below.
    Purchaser::PurchaseProduct("chest", "offer", true, EconomyChange({"Currency", "Gems", 20}));
    Purchaser::PurchaseProduct("map");  // one at a time
    EXPECT_FALSE(Purchaser::IsReady());
    EXPECT_TRUE(Purchaser::AllProducts().empty());
    events.TakeNames();

    StepFor(Duration::Seconds(2));
    EXPECT_TRUE(Purchaser::IsReady());
    ASSERT_EQ(Purchaser::AllProducts().size(), 3u);
    EXPECT_EQ(Purchaser::AllProducts()[0].PriceText, "$4.99");
    EXPECT_EQ(shop.TakeHeard(), Names{"chest"});
    // The session begins in the same span of time but is no part of a purchase, so it is taken out
    // before the order is compared.
    std::erase(events.Names, "session_start");
    EXPECT_EQ(events.TakeNames(),
              (Names{"service_did_init", "iap_transaction_will_start", "iap_transaction_did_process",
                     "iap_transaction_did_succeed", "iap_did_consume"}));
    // Counted from the end: iap_did_consume comes last, and the success just before it.
    const Json& success = events.Properties[events.Properties.size() - 2];
    EXPECT_EQ(success["PriceSku"], "tidewick.chest");
    EXPECT_EQ(success["OfferSku"], "offer");
    EXPECT_EQ(success["Price"], 4.99);
    EXPECT_EQ(success["Featured"], true);
    EXPECT_EQ(success["IsTest"], true);
    // "Gems" went in and "gems" comes out: names of items are kept in small letters.
    EXPECT_EQ(EconomyChange::Read(success["EconomyChange"]).ItemChanges()[0].Name, "gems");
    // One chest at 4.99 and no map at 1.50, since the second request was turned down.
    EXPECT_EQ(SDK::Properties().UserTotalSpend.Get(), 4.99);
    EXPECT_EQ(SDK::Properties().UserTotalPurchases.Get(), 1);

    // The one outcome goes to the chest. "nothing" was not among the products given to Initialize,
    // so it fails for its own reason, and the gift finds the list used up and succeeds.
    Describe({"UserCancelled"});
    Buy("chest");
    Buy("nothing");
    EXPECT_EQ(shop.TakeHeard(), (Names{"UserCancelled", "ProductUnavailable"}));
    events.TakeNames();
    Buy("gift");
    EXPECT_EQ(events.TakeNames()[2], "iap_gift_transaction_did_succeed");
    EXPECT_EQ(SDK::Properties().UserTotalPurchases.Get(), 1);  // gifts don't count
}

TEST_F(PurchaseTest, WhatCanBeBoughtOnceIsRestored) {
    SDK::Start();
    shop.Open();
    Buy("map");
    events.TakeNames();
    // The game is told of the map a second time, but the events speak of a restoration instead of
    // a transaction.
    Buy("map");
    EXPECT_EQ(shop.TakeHeard(), (Names{"map", "map"}));
    EXPECT_EQ(events.TakeNames(), (Names{"iap_transaction_will_start", "iap_restoration_did_process",
                                         "iap_restoration_did_succeed", "iap_did_consume"}));
    SDK::Track(IapRestorationProcessWillStart());
    EXPECT_EQ(events.TakeNames(), Names{"iap_restoration_process_will_start"});
    // Optional, to tell an answer of false from no answer. The answer comes within the call, as no
    // step follows.
    std::optional<bool> restored;
    Purchaser::RestorePurchases([&](bool all) { restored = all; });
    EXPECT_EQ(restored, false);
}

// If the store refuses to start, waiting purchases are given up. The store can be asked again, also for other
// products.
TEST_F(PurchaseTest, TheStoreIsAskedAgainWhenItWasAwayOrIsToSellMore) {
    Describe({}, "PurchasingUnavailable");
    struct : Tracked {
        // Readiness during the callback would add a "?" to the reason and fail the comparison
        // below.
        void OnRefused(const std::string& reason) { Reason = reason + (Purchaser::IsReady() ? "?" : ""); }
        std::string Reason;
    } game;
    Purchaser::OnPurchasingInitializeFailed().Add(on<&decltype(game)::OnRefused>(&game));
    shop.Open();
    Buy("chest");
    EXPECT_EQ(game.Reason, "PurchasingUnavailable");
    Describe({});
    shop.Close();
    shop.Open();
    StepFor(Duration::Seconds(1));
    // The chest that was asked for while the store was away is neither delivered now nor reported
    // to OnFailed.
    EXPECT_EQ(shop.Heard, Names());
    Buy("chest");
    EXPECT_EQ(shop.TakeHeard(), Names{"chest"});

    events.TakeNames();
    shop.Close();
    shop.Open();
    StepFor(Duration::Seconds(1));
    EXPECT_EQ(events.TakeNames(), Names()) << "it sells all that already";
    // Another id for a store product that is sold already: the game hears "new", the id it gave
    // last.
    Purchaser::Initialize({{ProductType::Consumable, "new", "", "tidewick.chest"}});
    Buy("new");
    EXPECT_EQ(shop.TakeHeard(), Names{"new"});
}

// While the game boots anew nobody is there to hand over what was paid for.
TEST_F(PurchaseTest, PurchaseWaitsForTheGameToListenAgain) {
    shop.Open();
    StepFor(Duration::Seconds(1));
    Purchaser::PurchaseProduct("chest");
    // Closed before the store has answered, so the payment finds no handler and stays in the store
    // unconfirmed.
    shop.Close();
    StepFor(Duration::Seconds(2));
    const auto& store = static_cast<StoreStandIn&>(Engine::Store());
    EXPECT_EQ(store.Purchases().size(), 1u);
    Shop next;
    next.Open();
    EXPECT_EQ(next.Heard, Names());
    // Open itself delivers nothing. The waiting purchase comes with the next frame, and confirming
    // it empties the store.
    Step();
    EXPECT_EQ(next.Heard, Names{"chest"});
    EXPECT_TRUE(store.Purchases().empty());
}

// A store with the data of the last one, as the next start of the program finds it.
TEST_F(PurchaseTest, DeliversAgainUntilConfirmed) {
    shop.Confirms = false;
    // "Late" reports the map as failed for the reason "Unknown" although it was paid for. That is
    // why the next store delivers it along with the chest.
    Describe({"Late", "Success"});
    shop.Open();
    Buy("map");
    Buy("chest");
    EXPECT_EQ(shop.TakeHeard(), (Names{"Unknown", "chest"}));
    // The first chest is still unconfirmed, and a second one can't be bought until it is.
    Buy("chest");
    EXPECT_EQ(shop.TakeHeard(), Names{"DuplicateTransaction"});

    struct NextStart : StoreListener {
        void OnInitialized() override {}
        void OnInitializeFailed(const std::string&) override {}
        ProcessingResult ProcessPurchase(const Product& product) override {
            Delivered.push_back(product.Id);
            return Answer;
        }
        void OnPurchaseFailed(const Product&, const std::string&) override {}
        Names Delivered;
        ProcessingResult Answer = ProcessingResult::Complete;
    };
    // In the first round Complete ends both purchases, so the second round has nothing left to
    // deliver.
    for (const Names& expected : {Names{"map", "chest"}, Names{}}) {
        StoreStandIn store;
        store.Describe(
            Json::Object{{"products", Json::Object{{"tidewick.chest", "4.99"}, {"tidewick.map", "1.50"}}}});
        NextStart game;
        store.Initialize(game, {{"chest", ProductType::Consumable, {{"GooglePlay", "tidewick.chest"}}},
                                {"map", ProductType::NonConsumable, {{"GooglePlay", "tidewick.map"}}}});
        StepFor(Duration::Seconds(1));
        EXPECT_EQ(game.Delivered, expected);
        // The map can be bought once only, so its receipt stays in both rounds, also after the
        // purchase was completed.
        EXPECT_TRUE(store.Products()[1].HasReceipt());
    }
}

TEST_F(PurchaseTest, CacheKeepsTheLastTen) {
    // The number becomes the transaction id by which a record is found, and the offer shows which
    // record it is.
    const auto cache = [](int number, const char* offer) {
        const Product product{.StoreId = "sku", .Price = "1.00", .TransactionId = std::to_string(number)};
        PurchaseCacheManager::CachePurchase(product, offer, false, false, {});
    };
    for (int i = 1; i <= 11; ++i)
        cache(i, "first");
    const auto offer = [](int number) {
        return PurchaseCacheManager::GetTransactionInfo(std::to_string(number)).OfferSku;
    };
    // Ten records fit, so the eleventh pushed out number 1. An unknown id gives an empty record.
    EXPECT_EQ(offer(1), "");
    EXPECT_EQ(offer(2), "first");
    cache(11, "second");  // the first record stays, but room is made in any case
    EXPECT_EQ(offer(2), "");
    EXPECT_EQ(offer(11), "first");

    PurchaseCacheManager::UpdateRestorationState("11");
    EXPECT_TRUE(PurchaseCacheManager::GetTransactionInfo("11").Restored);

    // A cache that was changed by hand counts for nothing.
    const std::string text = Engine::Preferences().GetString(PurchaseCacheManager::CacheKey);
    Engine::Preferences().SetString(PurchaseCacheManager::CacheKey, text + " ");
    // HasKey tells that something is stored, not that it can be read: the added space makes the
    // lookup below come back empty.
    EXPECT_TRUE(EncryptedPlayerPrefs::HasKey(PurchaseCacheManager::CacheKey));
    EXPECT_EQ(offer(11), "");
    EncryptedPlayerPrefs::DeleteKey(PurchaseCacheManager::CacheKey);
    // Deleting the key takes the entry stored beside it along.
    EXPECT_FALSE(Engine::Preferences().Has("PurchaseCache_used_key"));
}

}  // namespace
}  // namespace Ambercrest
