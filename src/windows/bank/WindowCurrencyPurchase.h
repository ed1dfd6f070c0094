#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "core/types/GameValue.h"
#include "core/types/LocationOpenType.h"
#include "engine/ui/Image.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

// So much of a resource, for a price.
struct CurrencyPurchaseResource {
    GameValue Type = GameValue::None;
    int Count = 0;
    GameValue BuyResource = GameValue::None;
    int TotalPrice = 0;     // of all of it
    std::string AssetName;  // of its picture, when that is not the resource's own
};

// For UI_Window_CurrencyPurchase. Who lacks resources for something opens it through BuyMissing
// (windows/bank/Payment.h). Everything is paid with what the first resource costs.
struct WindowCurrencyPurchaseData : WindowData {
    explicit WindowCurrencyPurchaseData(std::vector<CurrencyPurchaseResource> resourcesToBuy = {},
                                        LocationOpenType openType = LocationOpenType::None,
                                        std::function<void()> onApply = {}, bool isHintCanBeUsed = false)
        : ResourcesToBuy(std::move(resourcesToBuy)),
          OpenType(openType),
          OnApplyAction(std::move(onApply)),
          IsHintCanBeUsed(isHintCanBeUsed) {}

    std::vector<CurrencyPurchaseResource> ResourcesToBuy;
    LocationOpenType OpenType;             // for the bank, when the player has too little
    std::function<void()> OnApplyAction;   // pays and grants; the player has enough for it
    std::function<void()> OnCancelAction;  // at every end, also before OnApplyAction
    bool IsHintCanBeUsed;                  // each resource can be looked for instead
};

// One of the resources.
class WindowCurrencyPurchaseResourceItem : public Component {
public:
    void Show(const CurrencyPurchaseResource& resource, std::shared_ptr<const Sprite> icon, bool canUseHint);

    OneListener<GameValue> OnUseHintButtonClick;

    void Bind(Binder& bind) override;

private:
    void Click() { OnUseHintButtonClick.Invoke(_type); }

    GameValue _type = GameValue::None;
    Ref<Image> _icon;
    Ref<Label> _countText;
    Ref<Button> _useHintButton;
};

class WindowCurrencyPurchaseView : public BaseWindowView {
public:
    Ref<Label> TotalPriceText;
    Ref<Image> PriceIcon;
    Ref<Label> Description;
    Ref<Button> ApplyButton;
    Ref<ComponentBasePoolFactory> ResourceItemPool;

    void Bind(Binder& bind) override;
};

// Offers what the player lacks for what it costs.
class WindowCurrencyPurchaseMediator
    : public WindowMediator<WindowCurrencyPurchaseView, WindowCurrencyPurchaseData> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    void Apply();
    void UseHint(GameValue resource);

    int _totalPrice = 0;
};

}  // namespace game
