/*
 * Runs the answer to a blocking message: each kind of data checks its own condition and reports to
 * OnConditionIsSatisfied, which calls the opener's callbacks first and then tells the window. A
 * failed check leaves everything in place for another try, while a met condition uses up the
 * success callback. The functions at the end build plain messages whose button counts as success
 * without a check.
 */
#include "windows/data/WindowWarningBlockData.h"

#include <utility>

#include "content/DeviceStorageManager.h"
#include "content/LocalizationKeys.h"
#include "net/InternetConnectionManager.h"

namespace game {

using Callback = WindowWarningBlockData::Callback;
using Keys = LocalizationKeys::UI;

WindowWarningBlockData::WindowWarningBlockData(std::string title, std::string description, std::string button,
                                               Callback success, Callback fail)
    : TitleLabel(std::move(title)),
      DescriptionLabel(std::move(description)),
      ActionButtonLabel(std::move(button)),
      _success(std::move(success)),
      _fail(std::move(fail)) {}

void WindowWarningBlockData::OnConditionIsSatisfied(bool isSatisfied) {
    const Ref<WindowWarningBlockData> self = this;  // the callbacks may close the window, which destroys this
    if (isSatisfied) {
        // Once the condition is met, a late negative answer can no longer reach the opener.
        _fail = {};
        // Taken out before the call, so a second positive answer, such as a restored connection
        // just after a pressed button, doesn't run it again. The local copy also keeps the
        // function alive if the call destroys this object.
        if (const Callback success = std::exchange(_success, {})) success();
        if (!self) return;
        _onFailAction.RemoveAll();
        _onSuccessAction.InvokeOnce();
    } else {
        // Called through a copy for the same reason, but the member stays set: three failed tries
        // call it three times.
        if (const Callback fail = _fail) fail();
        if (self) _onFailAction.Invoke();
    }
}

LostConnectionWarningBlockData::LostConnectionWarningBlockData(ManagersContexts& context, Callback success,
                                                               Callback fail)
    : WindowWarningBlockData(Keys::TITLE_NO_CONNECTION, Keys::TXT_NO_CONNECTION_INFO, Keys::BTN_RETRY,
                             std::move(success), std::move(fail)),
      _managers(context) {}

Listeners<>* LostConnectionWarningBlockData::SatisfiedBy() {
    return &_managers.InternetConnectionManager().ConnectionRestored();
}

void LostConnectionWarningBlockData::Look() {
    // Only success is handled, so a background look that finds no connection passes silently and
    // doesn't call the opener's fail callback.
    _managers.InternetConnectionManager().Check(
        {.OnSuccess = on<&LostConnectionWarningBlockData::OnConnected>(this), .CloseLoadingWindow = false});
}

void LostConnectionWarningBlockData::SendActionCallback() {
    // The player asked for this check, so a failure is reported as well.
    _managers.InternetConnectionManager().Check(
        {.OnSuccess = on<&LostConnectionWarningBlockData::OnConnected>(this),
         .OnFailure = on<&LostConnectionWarningBlockData::OnNotConnected>(this)});
}

NotEnoughMemoryWarningBlockData::NotEnoughMemoryWarningBlockData(ManagersContexts& context, int64_t memory,
                                                                 Callback success, Callback fail)
    : WindowWarningBlockData(Keys::TITLE_ATTENTION, Keys::TXT_NOT_ENOUGH_STORAGE, Keys::BTN_OK,
                             std::move(success), std::move(fail)),
      _managers(context),
      _memory(memory) {}

void NotEnoughMemoryWarningBlockData::SendActionCallback() {
    // Answered before this returns, so the window may already be gone afterwards.
    OnConditionIsSatisfied(_managers.DeviceStorageManager().EnoughStorageSize(_memory));
}

std::shared_ptr<WindowWarningBlockData> ServerErrorWarningBlockData(const std::string& message,
                                                                    Callback success) {
    // Nothing is tested when the button is pressed, so trying again is up to the success callback.
    return std::make_shared<WindowWarningBlockData>(
        Keys::TXT_BUNDLE_ERROR, std::string(Keys::TXT_BUNDLE_SERVER_ERROR) + "\n\n" + message,
        Keys::BTN_RETRY, std::move(success));
}

std::shared_ptr<WindowWarningBlockData> BundleLoadingWarningBlockData(Callback success) {
    return std::make_shared<WindowWarningBlockData>(Keys::TITLE_WARNING, Keys::TXT_BUNDLE_ERROR,
                                                    Keys::BTN_RETRY, std::move(success));
}

std::shared_ptr<WindowWarningBlockData> WrongDeviceTimeWarningBlockData(Callback success) {
    return std::make_shared<WindowWarningBlockData>(Keys::TITLE_WARNING, Keys::TXT_DATE_ERROR,
                                                    Keys::BTN_RETRY, std::move(success));
}

}  // namespace game
