/*
 * Fills and runs a dialog that shows a question and a price and waits for a yes. ShowStart draws
 * everything from Data() and subscribes to the button; for a wait it also follows the
 * ISpeedUpUser, whose ticks refresh the price and whose completion closes the window. Nothing is
 * charged here: a confirm hands over to ApplyCallback through CloseThen, and a close without one
 * runs CancelCallback from HideStart, with _isApplied telling the two apart.
 */
#include "windows/bank/WindowGemsConfirmation.h"

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "location/objects/ISpeedUpUser.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowGemsConfirmationMediator> windows;

void WindowGemsConfirmationView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_infoText", InfoText)("_confirmButton", ConfirmButton);
    bind("_priceText", PriceText)("_priceResourceImage", PriceResourceImage)("_mainIcons", MainIcons);
}

// Null for a fixed price.
ISpeedUpUser* WindowGemsConfirmationMediator::SpeedUpUser() const {
    if (Data().Type != GemsConfirmationType::SkipWait) return nullptr;
    return dynamic_cast<ISpeedUpUser*>(Data().SpeedUpUser.Get());
}

void WindowGemsConfirmationMediator::ShowStart() {
    _isApplied = false;
    WindowGemsConfirmationView& view = Target();
    UILinkStorageManager().Link(UILinkKey::Window_GemsConfirmation_Confirm_Button, view.ConfirmButton);
    view.SetTitle(std::string(LocalizationKeys::UI::TITLE_ATTENTION));
    view.InfoText->SetText(Data().Question);
    view.PriceResourceImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(Data().Currency)));
    // Icons are matched to types by position, so MainIcons must keep the order of
    // GemsConfirmationType: for GemsSpend, value 1, only the second icon stays on.
    for (size_t i = 0; i < view.MainIcons.size(); ++i)
        view.MainIcons[i]->Object().SetActive(GemsConfirmationType(i) == Data().Type);
    if (Data().MainIcon) view.MainIcons.at(size_t(Data().Type))->SetSprite(Data().MainIcon);

    UpdateSkipCost();
    Subscribe(view.ConfirmButton->CLICK, on<&WindowGemsConfirmationMediator::ConfirmClick>(this));
    if (ISpeedUpUser* user = SpeedUpUser()) {
        Subscribe(user->OnSecondTickCallback(), on<&WindowGemsConfirmationMediator::UpdateSkipCost>(this));
        Subscribe(user->OnProductionComplete(),
                  on<&WindowGemsConfirmationMediator::OnProductionComplete>(this));
    }
}

void WindowGemsConfirmationMediator::UpdateSkipCost() {
    // A wait costs what its owner asks at this moment; with no owner the text shows Data().Price.
    const ISpeedUpUser* user = SpeedUpUser();
    Target().PriceText->SetText(std::to_string(user ? user->GetSkipCost() : Data().Price));
}

void WindowGemsConfirmationMediator::ConfirmClick() {
    // Set before the close, because HideStart reads the flag and would otherwise run
    // CancelCallback after a yes.
    _isApplied = true;
    CloseThen([](const WindowGemsConfirmationData& data) {
        if (data.ApplyCallback) data.ApplyCallback();
    });
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialGemConfirmAnalytics();
}

void WindowGemsConfirmationMediator::HideStart() {
    // Also reached when the wait ends by itself, since OnProductionComplete closes without setting
    // _isApplied.
    const auto cancel = Data().CancelCallback;
    if (!_isApplied && cancel) cancel();
}

}  // namespace game
