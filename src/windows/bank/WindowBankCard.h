#pragma once

#include <string>

#include "core/events/OneListener.h"
#include "core/types/GameValue.h"
#include "engine/scene/Component.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

class SpriteResources;

// A pack that the player can buy.
struct WindowBankCardData {
    int Id = 0;
    GameValue Type = GameValue::None;
    int Amount = 0;
    GameValue CurrencyType = GameValue::None;  // None: real money
    float Price = 0;
    std::string AssetName;   // of the pack's picture
    std::string AmountText;  // instead of the plain number
};

// Shows one in a list of packs.
class WindowBankCardView : public Component {
public:
    void SetView(const WindowBankCardData& data, const SpriteResources& sprites);

    OneListener<int> BuyClickedAction;  // with the pack's id

    void Bind(Binder& bind) override;

private:
    void BuyClicked() { BuyClickedAction.Invoke(_id); }

    int _id = 0;
    Ref<Image> _icon;
    Ref<Image> _packIcon;
    Ref<Label> _amountText;
    Ref<Button> _buyButton;
    Ref<Label> _currencyText;
    Ref<Image> _currencyIcon;
};

}  // namespace game
