#include "sdk/support/windows/FaqHeaderWindow.h"

#include <utility>

#include "engine/scene/Binder.h"

namespace KelvorinSDK {

using engine::on;

void FaqHeaderWindow::Bind(engine::Binder& bind) {
    Window::Bind(bind);
    bind("_title", _title)("_categoryTitle", _categoryTitle)("_messagesUnread", _messagesUnread)(
        "_messagesUnreadCount", _messagesUnreadCount)("_ticketsButton", _ticketsButton)(
        "_searcher", _searcher)("_clearButton", _clearButton)("_height", _height)("_scrollHeight",
                                                                                  _scrollHeight);
}

void FaqHeaderWindow::OnCreate() {
    _ticketsButton->CLICK.Add(on<&FaqHeaderWindow::OnTicketsClick>(this));
    _clearButton->CLICK.Add(on<&FaqHeaderWindow::ClearSearch>(this));
    _searcher->VALUE_CHANGED.Add(on<&FaqHeaderWindow::OnSearch>(this));
}

void FaqHeaderWindow::Open() {
    // The last page may have made it small.
    if (auto* animator = Object().Get<engine::Animator>()) animator->Rewind("ScrollStart");
    Window::Open();
    _searcher->SetTextSilently("");
    _clearButton->Object().SetActive(false);
    _isScrollState = false;
}

void FaqHeaderWindow::SetData(const std::string& title, const std::string& categoryTitle, int ticketsCount) {
    _title->SetText(title);
    _categoryTitle->SetText(categoryTitle);
    _messagesUnread->SetActive(ticketsCount > 0);
    _messagesUnreadCount->SetText(std::to_string(ticketsCount));
}

void FaqHeaderWindow::SwitchAnimationState(bool isScrollState) {
    if (std::exchange(_isScrollState, isScrollState) == isScrollState) return;
    if (auto* animator = Object().Get<engine::Animator>()) {
        animator->Play(isScrollState ? "ScrollStart" : "ScrollFinish");
    }
}

bool FaqHeaderWindow::ClearSearch() {
    if (_searcher->Text().empty()) return false;
    _searcher->SetText("");
    return true;
}

void FaqHeaderWindow::OnSearch(const std::string& text) {
    _clearButton->Object().SetActive(!text.empty());
    SearcherTextChangeEvent.Invoke(text);
}

}  // namespace KelvorinSDK
