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
    bind("_closeDefaultClip", _closeDefaultClip)("_closeScrollClip", _closeScrollClip);
}

void FaqHeaderWindow::OnCreate() {
    _ticketsButton->CLICK.Add(on<&FaqHeaderWindow::OnTicketsClick>(this));
    _clearButton->CLICK.Add(on<&FaqHeaderWindow::ClearSearch>(this));
    _searcher->VALUE_CHANGED.Add(on<&FaqHeaderWindow::OnSearch>(this));
    const auto* animator = Object().Get<engine::Animator>();
    if (animator && !_closeDefaultClip) _closeDefaultClip = animator->GetClip("CloseWindow");
}

void FaqHeaderWindow::Open() {
    // The last page may have made it small.
    if (auto* animator = Object().Get<engine::Animator>()) {
        animator->Rewind("ScrollStart");
        if (_closeScrollClip) animator->SetClip("CloseWindow", _closeDefaultClip);
    }
    Window::Open();
    _searcher->SetTextSilently("");
    _clearButton->Object().SetActive(false);
    _isScrollState = _isBackButtonActive = false;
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
        if (_closeScrollClip)
            animator->SetClip("CloseWindow", isScrollState ? _closeScrollClip : _closeDefaultClip);
        animator->Play(isScrollState ? "ScrollStart" : "ScrollFinish");
    }
}

bool FaqHeaderWindow::ClearSearch() {
    if (_searcher->Text().empty()) return false;
    _searcher->SetText("");
    return true;
}

void FaqHeaderWindow::OnSearch(const std::string& text) {
    const bool isOn = !text.empty();
    if (std::exchange(_isBackButtonActive, isOn) != isOn) {
        _clearButton->Object().SetActive(isOn);
        if (auto* animator = _searcher->Object().Get<engine::Animator>())
            animator->Play(isOn ? "BackButtonOn" : "BackButtonOff");
    }
    SearcherTextChangeEvent.Invoke(text);
}

}  // namespace KelvorinSDK
