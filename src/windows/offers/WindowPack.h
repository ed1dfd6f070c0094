#pragma once

#include <string>

#include "core/types/LocationOpenType.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/offers/WindowBankOffer.h"

namespace game {

class PackOffer;

// For UI_Window_StarterPack and UI_Window_PromoPack.
struct WindowPackData : WindowData {
    explicit WindowPackData(LocationOpenType openType = LocationOpenType::None) : OpenType(openType) {}

    LocationOpenType OpenType;
};

// What is seen of an offer. Each may look different: the configuration names the template.
class WindowPackChildView : public Component {
public:
    Ref<Button> BuyButton;
    Ref<Button> CloseButton;
    Ref<Button> InfoButton;
    Ref<ComponentBasePoolFactory> ItemPoolFactory;
    Ref<Image> MainItemIcon;
    Ref<Label> MainItemLabel;
    Ref<Label> BasePrice;  // without the offer
    Ref<Label> DiscountPrice;
    Ref<Label> SaleLabel;
    Ref<Label> TimerText;
    Ref<Label> Title;

    void Bind(Binder& bind) override;
};

class WindowPackView : public BaseWindowView {
public:
    Ref<SceneObject> ParentTransform;  // of the offer

    void Bind(Binder& bind) override;
};

// Shows an offer that comes once and for a while. It closes when that is over.
class WindowPackMediator : public WindowMediator<WindowPackView, WindowPackData> {
public:
    void ShowStart() override;
    void HideStart() override;

private:
    PackOffer& Pack() const;
    void InitPack();
    void InitPrice();
    void UpdateTimer();
    WindowBankOfferData CreateOfferData() const;
    void TryBuy();
    void OpenInfoWindow();

    Link<SpecialOffer> _settings;
    std::string _packTemplate;
    Ref<WindowPackChildView> _packView;
};

}  // namespace game
