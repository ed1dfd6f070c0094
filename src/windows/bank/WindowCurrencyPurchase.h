/*
 * Declares the purchase question: a view with bound widgets, a row component for its pool and the
 * mediator that joins them. Each row reports a click on its hint button with its resource type, so
 * one handler in the mediator serves all rows.
 */
#pragma once

#include <memory>

#include "core/types/GameValue.h"
#include "engine/ui/Image.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/WindowCurrencyPurchaseData.h"

namespace game {

// One of the resources that are offered.
class WindowCurrencyPurchaseResourceItem : public Component {
public:
    void Show(const CurrencyPurchaseResource& resource, std::shared_ptr<const Sprite> icon, bool canUseHint);

    OneListener<GameValue> OnUseHintButtonClick;

    void Bind(Binder& bind) override;

private:
    void Click() { OnUseHintButtonClick.Invoke(_type); }

    // Set by Show; until then a click would report None.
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

// Asks the player before resources are bought, such as those that are missing for something.
class WindowCurrencyPurchaseMediator
    : public WindowMediator<WindowCurrencyPurchaseView, WindowCurrencyPurchaseData> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    void Apply();
    void UseHint(GameValue resource);

    // Worked out in ShowStart and read again in Apply, so the sum that is checked is the one the
    // player saw.
    int _totalPrice = 0;
};

}  // namespace game
