#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/store/Store.h"
#include "sdk/publisher/Ambercrest.h"

namespace engine {
class Button;
class Label;
class ScrollView;
class Toggle;
}  // namespace engine

namespace Ambercrest {

// A screen that tries out the Purchaser: a button for everything that it can do, and a log of what it says.
// Its program is in src/sdk/samples.
class PurchaseSampleRunner : public Component {
public:
    void Bind(Binder& bind) override;
    void OnStart() override;

private:
    void InitPurchasing();

    void OnReady();
    void OnRefused(const std::string& reason);
    void OnProcessed(const Product& product, ProcessingResult& result);
    void OnValidated(const Product& product, ProcessingResult& result);
    void OnFailed(const Product& product, const std::string& reason);
    ProcessingResult Consume(const Product& product, bool consumes);

    template <size_t Number>
    void Buy() {
        Buy(Number);
    }
    void Buy(size_t number);
    void RestorePurchases();
    void ConsumeFirstProduct() { ConsumeProduct(0); }
    void ConsumeLastProduct() { ConsumeProduct(_nonConsumedProducts.size() - 1); }
    void ConsumeProduct(size_t number);
    void CleanCache();
    void ClearLog();
    void Log(const std::string& text);

    std::vector<Product> _nonConsumedProducts;  // paid for, and left for the buttons to confirm

    Ref<Label> _debugText;
    Ref<ScrollView> _log;
    Ref<Button> _goods[6];
    Ref<Button> _restore, _consumeFirst, _consumeLast, _cleanCache, _clearLog;
    Ref<Toggle> _consumeOnPurchase;    // whether a purchase is over as soon as it is delivered,
    Ref<Toggle> _consumeOnValidation;  // or when it is paid for
};

}  // namespace Ambercrest
