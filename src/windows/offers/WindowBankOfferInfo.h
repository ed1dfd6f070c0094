#pragma once

#include <functional>
#include <vector>

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/offers/WindowBankOffer.h"

namespace game {

// For UI_Window_BankOfferInfo.
struct WindowBankOfferInfoData : WindowData {
    WindowBankOfferData OfferData;
    std::function<void(const WindowBankOfferData&)> OnTryBy;  // as the button of the offer itself does
};

// One thing that the offer holds, with a line about it.
class WindowBankOfferInfoItem : public Component {
public:
    void Show(const ResourceAmountModel& reward, const SpriteResources& sprites);

    void Bind(Binder& bind) override;

private:
    Ref<Image> _icon;
    Ref<Label> _amount;
    Ref<Label> _info;
};

class WindowBankOfferInfoView : public BaseWindowView {
public:
    Ref<Button> ButtonBy;
    Ref<Label> Price;
    Ref<Image> CurrencyIcon;
    Ref<WindowBankOfferInfoItem> MainItem;
    std::vector<Ref<WindowBankOfferInfoItem>> AdditionalItems;

    void Bind(Binder& bind) override;
};

// Explains what is in an offer.
class WindowBankOfferInfoMediator : public WindowMediator<WindowBankOfferInfoView, WindowBankOfferInfoData> {
public:
    void ShowStart() override;

private:
    void TryBy();
};

}  // namespace game
