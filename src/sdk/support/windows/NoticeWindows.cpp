/*
 * Opens a window in front of its siblings and closes it by its button; the two windows built on
 * that add a failure text or a strip of pictures. Each Bind calls its base first, so derived
 * windows also get the close button, which OnCreate needs.
 */
#include "sdk/support/windows/NoticeWindows.h"

#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/KelvorinDebug.h"
#include "sdk/support/lib/Localization.h"

namespace KelvorinSDK {

void ClosableWindow::Bind(engine::Binder& bind) {
    Window::Bind(bind);
    bind("_closeButton", _closeButton);
}

void ClosableWindow::OnCreate() {
    _closeButton->CLICK.Add(engine::on<&Window::Close>(static_cast<Window*>(this)));
}

void ClosableWindow::Open() {
    Window::Open();
    Object().SetAsLastSibling();
}

void NotificationWindow::Bind(engine::Binder& bind) {
    ClosableWindow::Bind(bind);
    bind("_text", _text);
}

void NotificationWindow::SetData(int64_t code, const std::string& message) {
    const auto getText = [](std::string_view key) {
        return Localization::GetText(key, SupportConstants::SUPPORT_SHEET);
    };
    std::string text = message;
    if (code == 0) {
        const bool isTimeout = message.find("Request timeout") != message.npos;
        text = getText(isTimeout ? "Support.TicketForm.RequestTimeout" : "Support.TicketForm.NoInternet");
    } else if ((code >= 400 && code <= 599) || text.empty()) {
        // 404 becomes "[404] " and the 4xx text, whatever the message said. An empty message with
        // a code outside 400 to 599 gets the 5xx text.
        const bool isRefused = code >= 400 && code < 500;
        const std::string kind = getText(isRefused ? "Support.TicketForm.4xx" : "Support.TicketForm.5xx");
        text = engine::Format("[{0}] {1}", code, kind);
    }
    // The log gets the chosen text too; -1 is left out of it as a number.
    KelvorinDebug::LogError(SupportConstants::LOG_TYPE,
                            code == -1 ? text : engine::Format("Error {0}: {1}", code, text));
    _text->SetText(text);
}

void ImageWindow::Bind(engine::Binder& bind) {
    ClosableWindow::Bind(bind);
    bind("_imagesScrollHelper", _imagesScrollHelper);
}

}  // namespace KelvorinSDK
