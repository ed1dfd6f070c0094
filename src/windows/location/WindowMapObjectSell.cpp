/*
 * Shows the sale price of a map object in a question and sells the object if the player agrees.
 * Sell closes the window first, then lets the opener finish with the object, and sells it last.
 */
#include "windows/location/WindowMapObjectSell.h"

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/resources/SpriteResources.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/scene/Binder.h"
#include "net/records/Amounts.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/location/MapObjectPlacing.h"

namespace game {

static const Windows<WindowMapObjectSellMediator> windows;

void WindowMapObjectSellView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_sellDescriptionText", SellDescriptionText)("_sellItemImage", SellItemImage);
    bind("_sellButton", SellButton)("_sellButtonLabelText", SellButtonLabelText);
    bind("_discardButton", DiscardButton)("_discardButtonLabelText", DiscardButtonLabelText);
}

void WindowMapObjectSellMediator::ShowStart() {
    const auto price = Data().MapObject ? Data().MapObject->GetSalePrice() : std::nullopt;
    // Covers both a missing object and one without a sale price, so the question never appears
    // without an amount.
    if (!price) return CloseSelf();
    WindowMapObjectSellView& view = Target();
    const std::string amount =
        std::to_string(price->Amount) + RichTextIconExtension::GetImageResource(NameOf(price->Resource));
    view.SellDescriptionText->SetText(
        Format(StringExtensions::Localize(Data().SellObjectDescriptionKey, LocalesCategory::UI), amount));
    view.SetTitle(std::string(LocalizationKeys::UI::TITLE_ATTENTION));
    view.SellButtonLabelText->SetText(std::string(LocalizationKeys::UI::BTN_YES));
    view.DiscardButtonLabelText->SetText(std::string(LocalizationKeys::UI::BTN_NO));
    view.SellItemImage->SetSprite(ResourcesManager().Sprite().Get(Data().SellObjectSpriteKey));
    Subscribe(view.SellButton->CLICK, on<&WindowMapObjectSellMediator::Sell>(this));
    // Refusing calls nothing back, so the opener's edit simply goes on.
    Subscribe(view.DiscardButton->CLICK, on<&WindowMapObjectSellMediator::Close>(this));
}

void WindowMapObjectSellMediator::Sell() {
    PlayPlacingClick();
    CloseThen([](const WindowMapObjectSellData& data) {
        // Must come before the sale: the map editor's callback ends its edit of the object, which
        // has to exist for that.
        if (data.OnMapObjectSell) data.OnMapObjectSell();
        // Checked only now, as the reference may have become null while the window closed or in
        // the callback.
        if (data.MapObject) data.MapObject->SellMapObject();
    });
}

}  // namespace game
