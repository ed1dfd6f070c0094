#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/data/BaseDataHandler.h"
#include "core/records/Record.h"
#include "core/states/GameState.h"
#include "core/types/LocationOpenType.h"
#include "engine/store/Store.h"
#include "engine/tween/Tweens.h"

namespace game {

class PurchaseJournal;

// What the store has said last about a price.
struct AmbercrestSdkIAPPriceData {
    std::string LocalizedPriceString;  // as the player reads it, "$4.99"
    double LocalizedPrice = 0;

    static constexpr auto members() {
        return fields<&AmbercrestSdkIAPPriceData::LocalizedPriceString,
                      &AmbercrestSdkIAPPriceData::LocalizedPrice>;
    }
};

struct AmbercrestSdkIAPData {
    Table<std::string, AmbercrestSdkIAPPriceData> LocalizePriceData;  // by the offers' asset names

    static constexpr auto members() { return fields<&AmbercrestSdkIAPData::LocalizePriceData>; }
};

// Sells the offers of the configuration for real money:
//
//     AmbercrestSdkManager().IAPHandler().OnPurchase(offer->AssetName, LocationOpenType::HardIcon);
//
// Whoever has paid gets the goods, once, whatever happens to the game in between: they are saved together
// with the purchase's entry in the journal, and only then is the purchase confirmed to the store. What is not
// confirmed is delivered again. What was confirmed and is missing in the progress is given again: the
// server's may have taken the place of one that was never uploaded.
class AmbercrestSdkIAPHandler : public BaseDataHandler<AmbercrestSdkIAPData> {
public:
    explicit AmbercrestSdkIAPHandler(PurchaseJournal& journal) : _journal(journal) {}

    // The store asks the player; the rest follows in later frames.
    void OnPurchase(const std::string& referenceName, LocationOpenType openType);

    // --- prices, as of the last time that the store was there ---

    std::string LocalizedPrice(std::string_view productId) const;  // empty when it never was
    std::string LocalizedPriceCurrencyCode(std::string_view productId) const;
    // What the goods of a special offer would cost without it.
    std::string GetOfferFullPrice(std::string_view assetName) const;
    Listeners<>& OnPriceUpdated() { return _onPriceUpdated; }

    // --- purchases ---

    Listeners<const Product&>& OnPurchaseComplete() { return _onPurchaseComplete; }
    Listeners<>& OnPurchasePostComplete() { return _onPurchasePostComplete; }  // the player has the goods
    Listeners<const std::string&>& OnPurchaseFailed() { return _onPurchaseFailed; }  // with the reason

    void OnInitialize() override;

protected:
    std::string FILE_NAME() const override { return "IAP_PRICE"; }
    std::string FOLDER_NAME() const override { return "Library"; }

private:
    void OnLoaded();
    void InitializeIAP();
    void OnPurchasingInitializeSuccess();
    void OnPurchasingInitializeFailed(const std::string& reason);
    void StopAwaiting(const std::string& reason);

    void OnProductPurchaseSuccess(const Product& product, ProcessingResult& result);
    void OnPaid(const Product& product, ProcessingResult& result);
    void OnProductPurchaseFailed(const Product& product, const std::string& reason);

    bool CanHandOver() const;
    void HandOverWaiting();
    void OnStateChanged(GameState) { HandOverWaiting(); }
    void HandOver(const Product& product);
    bool Give(const Product& product, const std::string& id);  // as the journal names the purchase
    bool OpenProduct(const std::string& productId);
    void ShowPurchaseFailed(const std::string& reason);

    PurchaseJournal& _journal;
    std::vector<Product> _unlisted;  // delivered without a receipt, before the goods could be handed over
    LocationOpenType _locationOpenType = LocationOpenType::RestorePurchase;  // who asked last
    std::string _awaitedProduct;  // to be bought as soon as the store is ready
    double _awaitedUntil = 0;     // in the frame's real time; then the player is told that it doesn't answer
    Tween _patience;
    Subscriptions _store;

    OneListener<> _onPriceUpdated;
    OneListener<const Product&> _onPurchaseComplete;
    OneListener<> _onPurchasePostComplete;
    OneListener<const std::string&> _onPurchaseFailed;
};

}  // namespace game
