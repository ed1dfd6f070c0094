#include "profile/purchases/AmbercrestSdkIAPHandler.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/MirabeamSdkManager.h"
#include "core/data/StorageManager.h"
#include "core/device/Defines.h"
#include "core/log/Log.h"
#include "core/records/Define.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Contains.h"
#include "engine/base/Crypto.h"
#include "engine/base/Format.h"
#include "engine/base/Guid.h"
#include "engine/base/Text.h"
#include "engine/render/Font.h"
#include "engine/scene/Frame.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/purchases/PurchaseJournal.h"
#include "profile/purchases/StoreOffers.h"
#include "sdk/publisher/purchasing/Purchaser.h"
#include "ui/WindowsManager.h"
#include "windows/data/CommonInfoWindowData.h"
#include "windows/data/WindowRewardData.h"

namespace game {

using Ambercrest::Purchaser;

static const Records<AmbercrestSdkIAPPriceData, AmbercrestSdkIAPData> records;

namespace {

// What this run of the program has confirmed. The store may list the receipts until it ends, and then they
// are no sign of a purchase that waits.
struct ConfirmedPurchases : Tracked {
    std::vector<std::string> Transactions;
};

// Tells the purchase from all others, also if the store leaves out the transaction. Empty if there is no
// receipt either: then each delivery counts as a new purchase.
std::string IdOf(const Product& product) {
    if (!product.TransactionId.empty() || !product.HasReceipt()) return product.TransactionId;
    return ToHex(Md5(product.Receipt));
}

bool WasConfirmed(const Product& product) {
    return Contains(Engine::Resident<ConfirmedPurchases>().Transactions, IdOf(product));
}

// Whether it was paid for, and the store may still deliver it.
bool IsWaiting(const Product& product) {
    return product.Type == ProductType::Consumable && product.HasReceipt() && !WasConfirmed(product);
}

// As the store writes it, unless the game's fonts lack some of that: "￥120" is then told as "120 JPY".
std::string ReadablePrice(const Product& product) {
    const auto font = Engine::Assets().Resource<Font>("Fonts/Title");
    return font && font->Has(product.PriceText) ? product.PriceText : product.Price + ' ' + product.Currency;
}

}  // namespace

void AmbercrestSdkIAPHandler::OnInitialize() {
    Subscribe(_onPurchaseFailed, on<&AmbercrestSdkIAPHandler::ShowPurchaseFailed>(this));
    if (Defines::ENGINE_EDITOR) return;
    // Each configuration may bring new products.
    Subscribe(DesignModelManager().SERVER_DATA_CHANGED(), on<&AmbercrestSdkIAPHandler::OnLoaded>(this));
    Subscribe(GameStateManager().STATE_CHANGED(), on<&AmbercrestSdkIAPHandler::OnStateChanged>(this));
    Subscribe(StorageManager().SavePostCompleteScenarios(),
              on<&AmbercrestSdkIAPHandler::HandOverWaiting>(this));
}

// --- the store ---

void AmbercrestSdkIAPHandler::OnLoaded() {
    MVC::Log::Info(Channel::Purchasing, "=== OnPurchase OnLoaded ");
    InitializeIAP();
}

void AmbercrestSdkIAPHandler::InitializeIAP() {
    using This = AmbercrestSdkIAPHandler;
    std::vector<Ambercrest::CrossPlatformProduct> products;
    for (const StoreOffer& offer : StoreOffers(DesignModelManager())) {
        products.push_back({.ReferenceName = offer.AssetName,
                            .IosId = offer.ProductKeyApple,
                            .AndroidId = offer.ProductKeyGoogle,
                            .AmazonId = offer.ProductKeyGoogle});
    }
    _store.Clear();
    _store.Add(Purchaser::OnPurchasingInitializeSuccess(), on<&This::OnPurchasingInitializeSuccess>(this));
    _store.Add(Purchaser::OnPurchasingInitializeFailed(), on<&This::OnPurchasingInitializeFailed>(this));
    Purchaser::Initialize(products);
    _store.Add(Purchaser::OnProductPurchaseSuccess(), on<&This::OnProductPurchaseSuccess>(this));
    _store.Add(Purchaser::OnProductPurchaseFailed(), on<&This::OnProductPurchaseFailed>(this));
    _store.Add(Purchaser::OnPurchasingValidationSuccess(), on<&This::OnPaid>(this));
}

void AmbercrestSdkIAPHandler::OnPurchasingInitializeSuccess() {
    MVC::Log::Info(Channel::Purchasing, "=== OnPurchasingInitializeSuccess ");
    for (const StoreOffer& offer : StoreOffers(DesignModelManager())) {
        const auto& products = Purchaser::AllProducts();
        const auto product = std::ranges::find(products, offer.AssetName, &Product::Id);
        Data().LocalizePriceData.Set(
            offer.AssetName, product == products.end()
                                 ? AmbercrestSdkIAPPriceData()
                                 : AmbercrestSdkIAPPriceData{ReadablePrice(*product), product->PriceValue()});
    }
    DataUpdated(true);
    _onPriceUpdated.Invoke();
    // A game that comes back from the background may hear this long after the tap, which is then forgotten.
    if (_awaitedProduct.empty() || Engine::Frame().RealTime() >= _awaitedUntil) return;
    const std::string awaited = std::exchange(_awaitedProduct, {});
    // What was paid for before comes now by itself, and isn't to be paid for again.
    const auto isOwed = [&](const Product& product) {
        return product.Id == awaited && IsWaiting(product) && !_journal.Contains(IdOf(product));
    };
    if (std::ranges::none_of(Purchaser::AllProducts(), isOwed)) Purchaser::PurchaseProduct(awaited);
}

void AmbercrestSdkIAPHandler::OnPurchasingInitializeFailed(const std::string& reason) {
    MVC::Log::Info(Channel::Purchasing, "=== OnPurchasingInitializeFailed : {0}", reason);
    StopAwaiting(reason);
}

void AmbercrestSdkIAPHandler::StopAwaiting(const std::string& reason) {
    if (!std::exchange(_awaitedProduct, {}).empty()) _onPurchaseFailed.Invoke(reason);
}

// --- prices ---

std::string AmbercrestSdkIAPHandler::LocalizedPrice(std::string_view productId) const {
    const AmbercrestSdkIAPPriceData* price = Data().LocalizePriceData.Find(productId);
    return price ? price->LocalizedPriceString : "";
}

// What is left of the price without its number: "$", "₽".
std::string AmbercrestSdkIAPHandler::LocalizedPriceCurrencyCode(std::string_view productId) const {
    constexpr std::string_view Digits = "0123456789";
    std::string text = LocalizedPrice(productId);
    const size_t first = text.find_first_of(Digits), last = text.find_last_of(Digits);
    if (first != std::string::npos) text.erase(first, last - first + 1);
    return std::string(Trim(text));
}

std::string AmbercrestSdkIAPHandler::GetOfferFullPrice(std::string_view assetName) const {
    const auto& offers = DesignModelManager().GameObjectsSettings.Settings()->SpecialOffers;
    const auto found =
        std::ranges::find(offers, assetName, [](const auto& offer) { return offer->AssetName; });
    if (found == offers.end()) return "";
    const SpecialOffer& offer = **found;
    const AmbercrestSdkIAPPriceData* price = Data().LocalizePriceData.Find(assetName);
    if (!price || price->LocalizedPriceString.empty() || offer.BasicPrice <= 0)
        return Format("{0}$", offer.FullPrice);
    // In the player's currency, and as shops like to write it.
    const float full = offer.FullPrice * float(price->LocalizedPrice) / offer.BasicPrice;
    return Format("{0:0.00} {1}", std::trunc(full) - 0.01, LocalizedPriceCurrencyCode(assetName));
}

// --- buying ---

void AmbercrestSdkIAPHandler::OnPurchase(const std::string& referenceName, LocationOpenType openType) {
    _locationOpenType = openType;
    MVC::Log::Info(Channel::Purchasing, "=== OnPurchase referenceName : {0}", referenceName);
    if (Defines::WINDOWS) {
        OpenProduct(referenceName);  // there is no store
    } else if (Purchaser::IsReady()) {
        Purchaser::PurchaseProduct(referenceName);
        MVC::Log::Info(Channel::Purchasing, "=== PurchaseProduct : ");
    } else {
        MVC::Log::Info(Channel::Purchasing, "=== OnPurchase _storeController is null ");
        // The store was away, and may be back. Until it answers, the player may choose something else.
        _awaitedProduct = referenceName;
        InitializeIAP();
        // Without a network a store may say nothing at all.
        constexpr float Patience = 5;
        _awaitedUntil = Engine::Frame().RealTime() + Patience;
        _patience.Kill();
        _patience = Engine::Tweens().Delay(this, Patience, [this] { StopAwaiting("Unknown"); }).Unscaled();
    }
}

void AmbercrestSdkIAPHandler::OnProductPurchaseSuccess(const Product&, ProcessingResult& result) {
    MVC::Log::Info(Channel::Purchasing, "=== OnProductPurchaseSuccess : ");
    result = ProcessingResult::Pending;
}

void AmbercrestSdkIAPHandler::OnPaid(const Product& product, ProcessingResult& result) {
    result = ProcessingResult::Pending;
    // Without a receipt, the store's list doesn't tell later that the product was paid for. The store may
    // deliver a purchase twice until then, but doesn't sell the product again before it is confirmed.
    if (!CanHandOver() && !product.HasReceipt() && !Contains(_unlisted, product.Id, &Product::Id))
        _unlisted.push_back(product);
    HandOver(product);
}

void AmbercrestSdkIAPHandler::OnProductPurchaseFailed(const Product& product, const std::string& reason) {
    // The product was paid for earlier, and the purchase was never confirmed. A store that doesn't say which
    // purchase that is delivers it at the next start.
    if (reason == "DuplicateTransaction" && !IdOf(product).empty()) {
        const bool wasGiven = WasConfirmed(product) || _journal.Contains(IdOf(product));
        HandOver(product);
        if (!wasGiven) return;
        // The player wanted to buy more of it, and is told to try again.
    }
    _onPurchaseFailed.Invoke(reason);
    MVC::Log::Info(Channel::Purchasing, "=== Purchase failed with reason : {0}", reason);
}

// --- handing over ---

// Early in the launch the player's progress may still be replaced by that of the server, and during a story
// scene nothing is saved.
bool AmbercrestSdkIAPHandler::CanHandOver() const {
    const GameState& state = GameStateManager().Current();
    if (UserManager().IsProfileMissing()) return false;
    return (state == GameState::Startup || state == GameState::Renovation) && StorageManager().CanSave();
}

void AmbercrestSdkIAPHandler::HandOverWaiting() {
    if (!CanHandOver()) return;
    for (const GivenPurchase& purchase : _journal.Lost())
        Give({.Id = purchase.Product, .TransactionId = purchase.Transaction}, purchase.Transaction);
    for (const Product& product : std::exchange(_unlisted, {}))
        HandOver(product);
    for (const Product& product : std::vector(Purchaser::AllProducts())) {
        if (IsWaiting(product)) HandOver(product);
    }
}

void AmbercrestSdkIAPHandler::HandOver(const Product& product) {
    // The store may have missed the confirmation.
    if (WasConfirmed(product)) return Purchaser::ConfirmPendingPurchase(product);
    if (!CanHandOver()) return;
    const std::string id = IdOf(product).empty() ? Guid::New().ToString() : IdOf(product);
    const bool isNew = !_journal.Contains(id);
    if (isNew && !Give(product, id)) return;
    _journal.Add(id, product.Id);
    // If the disk is full, the purchase stays unconfirmed. The next start finds it in the store again, and
    // the journal knows whether it was given.
    if (StorageManager().SaveToDisk()) {
        Engine::Resident<ConfirmedPurchases>().Transactions.push_back(id);
        Purchaser::ConfirmPendingPurchase(product);
    }
    if (!isNew) return;

    game::AnalyticsHandler& analytics = AnalyticsManager().AnalyticsHandler();
    analytics.Purchases(product, _locationOpenType);
    analytics.EventsPurchase(product);
    MirabeamSdkManager().TrackHandler().TrackPurchase(product.PriceValue(), product.Currency);
}

bool AmbercrestSdkIAPHandler::Give(const Product& product, const std::string& id) {
    if (!OpenProduct(product.Id)) return false;
    _journal.Add(id, product.Id);
    _onPurchaseComplete.Invoke(product);
    return true;
}

// Gives the player what the product holds. False when the configuration doesn't know the product: the
// purchase then stays unconfirmed, and is given when a configuration knows it.
bool AmbercrestSdkIAPHandler::OpenProduct(const std::string& productId) {
    std::vector<ResourceAmountModel> rewards;
    for (const StoreOffer& offer : StoreOffers(DesignModelManager())) {
        if (offer.AssetName == productId)
            rewards.insert(rewards.end(), offer.Rewards.begin(), offer.Rewards.end());
    }
    if (rewards.empty()) {
        MVC::Log::Error(Channel::Purchasing, "=== Nothing is sold as {0}", productId);
        return false;
    }
    for (size_t i = 0; i < rewards.size(); ++i)
        rewards[i].Order = int(i);

    const RewardSource source{_locationOpenType, productId, ProductMovementAction::Transaction};
    if (GameStateManager().Current() == GameState::Renovation) {
        WindowsManager().Open(WindowType::UI_Window_Rewards,
                              std::make_shared<WindowRewardData>(rewards, source, whileAlive(this, [this] {
                                                                     _onPurchasePostComplete.Invoke();
                                                                 })));
        return true;
    }
    for (const ResourceAmountModel& reward : rewards)
        GameValuesManager().All().Add(reward.Resource, reward.Amount, true);
    AnalyticsManager().AnalyticsHandler().SendRewardAnalytics(rewards, source.OpenType, source.TriggerId,
                                                              source.Action);
    return true;
}

void AmbercrestSdkIAPHandler::ShowPurchaseFailed(const std::string& reason) {
    WindowsManager().CloseAll();
    WindowsManager().Open(
        WindowType::UI_Window_PurchaseCanceled,
        reason == "UserCancelled" ? WindowPurchaseFailInfoData() : WindowPurchaseFailInfoNoInternetData());
}

}  // namespace game
