#pragma once

#include <functional>
#include <memory>
#include <string>

#include "ui/WindowData.h"

namespace game {

// A message with one button, for UI_Window_CommonInfo and UI_Window_PurchaseCanceled. The callbacks are
// optional.
struct CommonInfoWindowData : WindowData {
    using Callback = std::function<void()>;

    std::string TitleLabel;
    std::string DescriptionLabel;
    std::string ActionButtonLabel;
    Callback OnWindowClosed;  // however it was closed, after the other two
    Callback OnClickClosed;
    Callback OnAction;
};

using CommonInfoCallback = CommonInfoWindowData::Callback;

// --- what the game has to tell ---

std::shared_ptr<CommonInfoWindowData> LostConnectionInfoWindowData(CommonInfoCallback windowClosed = {},
                                                                   CommonInfoCallback clickClosed = {},
                                                                   CommonInfoCallback clickAction = {});
// Offers to try again.
std::shared_ptr<CommonInfoWindowData> ServerErrorInfoWindowData(CommonInfoCallback windowClosed,
                                                                CommonInfoCallback clickClosed,
                                                                CommonInfoCallback clickAction);
// Doesn't offer to try again.
std::shared_ptr<CommonInfoWindowData> ServerErrorInfoWindowData(CommonInfoCallback windowClosed = {});
std::shared_ptr<CommonInfoWindowData> SlowConnectionInfoWindowData(CommonInfoCallback windowClosed = {});
std::shared_ptr<CommonInfoWindowData> PurchaseSuccessInfoWindowData(CommonInfoCallback windowClosed = {});
std::shared_ptr<CommonInfoWindowData> PurchaseSuccessInfoWindowData(
    std::string productId, std::function<void(const std::string& productId)> closed);
std::shared_ptr<CommonInfoWindowData> WindowPurchaseFailInfoData();  // the player has changed their mind
std::shared_ptr<CommonInfoWindowData> WindowPurchaseFailInfoNoInternetData();

}  // namespace game
