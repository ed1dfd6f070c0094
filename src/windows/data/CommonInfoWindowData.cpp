/*
 * Builds the data for the game's standard messages. Each function chooses a title, a text and a
 * button label, and Make puts them into a new CommonInfoWindowData together with the callbacks.
 * Callbacks that aren't given stay empty, so code that runs them has to test them first.
 */
#include "windows/data/CommonInfoWindowData.h"

#include <utility>

#include "content/LocalizationKeys.h"

namespace game {
namespace {

using Callback = CommonInfoCallback;
using Keys = LocalizationKeys::UI;

// The three callbacks have the same type, so the compiler won't notice if they are swapped: window
// closed, click on close, click on the action button.
std::shared_ptr<CommonInfoWindowData> Make(const LocalizationKey& title, const LocalizationKey& description,
                                           const std::string& button, Callback windowClosed = {},
                                           Callback clickClosed = {}, Callback clickAction = {}) {
    auto data = std::make_shared<CommonInfoWindowData>();
    // The key becomes a std::string here, when the data is made, not when the window shows it.
    data->TitleLabel = title;
    data->DescriptionLabel = description;
    data->ActionButtonLabel = button;
    data->OnWindowClosed = std::move(windowClosed);
    data->OnClickClosed = std::move(clickClosed);
    data->OnAction = std::move(clickAction);
    return data;
}

}  // namespace

std::shared_ptr<CommonInfoWindowData> LostConnectionInfoWindowData(Callback windowClosed,
                                                                   Callback clickClosed,
                                                                   Callback clickAction) {
    return Make(Keys::TITLE_NO_CONNECTION, Keys::TXT_NO_CONNECTION_INFO, Keys::BTN_RETRY,
                std::move(windowClosed), std::move(clickClosed), std::move(clickAction));
}

// Chosen only when all three callbacks are passed, as the header gives them no defaults here. With
// none or one, the call goes to the overload below.
std::shared_ptr<CommonInfoWindowData> ServerErrorInfoWindowData(Callback windowClosed, Callback clickClosed,
                                                                Callback clickAction) {
    return Make(Keys::TITLE_WARNING, Keys::TXT_CONNECTION_ERROR_SERVER, Keys::BTN_RETRY,
                std::move(windowClosed), std::move(clickClosed), std::move(clickAction));
}

std::shared_ptr<CommonInfoWindowData> ServerErrorInfoWindowData(Callback windowClosed) {
    return Make(Keys::TITLE_WARNING, Keys::TXT_CONNECTION_ERROR_SERVER, Keys::BTN_CONTINUE,
                std::move(windowClosed));
}

std::shared_ptr<CommonInfoWindowData> SlowConnectionInfoWindowData(Callback windowClosed) {
    return Make(Keys::TITLE_WARNING, Keys::TXT_CONNECTION_SLOW,
                StringExtensions::Localize("BTN_CLOSE", LocalesCategory::UI), std::move(windowClosed));
}

std::shared_ptr<CommonInfoWindowData> PurchaseSuccessInfoWindowData(Callback windowClosed) {
    return Make(Keys::TITLE_SUCCESS, Keys::TXT_SUCCESS, Keys::BTN_CONTINUE, std::move(windowClosed));
}

std::shared_ptr<CommonInfoWindowData> PurchaseSuccessInfoWindowData(
    std::string productId, std::function<void(const std::string&)> closed) {
    // The wrapper owns the product id and the callback, so both last as long as the window's data.
    // OnWindowClosed is thus set even when closed is empty, and the test inside is needed because
    // calling an empty std::function throws.
    return Make(Keys::TITLE_WARNING, Keys::TXT_SUCCESS, Keys::BTN_CONTINUE,
                [productId = std::move(productId), closed = std::move(closed)] {
                    if (closed) closed(productId);
                });
}

// Takes no callbacks, so closing this message triggers nothing further through its data.
std::shared_ptr<CommonInfoWindowData> WindowPurchaseFailInfoData() {
    return Make(Keys::TITLE_PURCHASE_CANCELED, Keys::TXT_PURCHASE_CANCELED, Keys::BTN_CONTINUE);
}

std::shared_ptr<CommonInfoWindowData> WindowPurchaseFailInfoNoInternetData() {
    return Make(Keys::TITLE_PURCHASE_CANCELED_NO_INTERNET, Keys::TXT_PURCHASE_CANCELED_NO_INTERNET,
                Keys::BTN_CONTINUE);
}

}  // namespace game
