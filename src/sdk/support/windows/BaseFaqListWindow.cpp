#include "sdk/support/windows/BaseFaqListWindow.h"

#include <algorithm>
#include <utility>

#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "sdk/support/SupportConstants.h"
#include "sdk/support/lib/Localization.h"

namespace KelvorinSDK {

using engine::on;

void BaseFaqListWindow::Bind(engine::Binder& bind) {
    BaseSupportListWindow::Bind(bind);
    bind("_searchScrollView", _searchScrollView)("_searchButtonPrefab", _searchRows.Prefab)(
        "_askQuestionPanel", _askQuestionPanel)("_askQuestionButton", _askQuestionButton)(
        "_resultPanel", _resultPanel)("_resulText", _resulText)("_minimalZone", _minimalZone)("_maximalZone",
                                                                                              _maximalZone);
}

void BaseFaqListWindow::OnCreate() {
    _askQuestionButton->CLICK.Add(on<&BaseFaqListWindow::AskQuestion>(this));
    for (const auto& view : {_scrollView, _searchScrollView}) {
        view->SCROLLED.Add(on<&BaseFaqListWindow::OnScrolled>(this));
    }
}

void BaseFaqListWindow::Open() {
    // The list may have been closed while it was scrolled, and still look as "ScrollStart" has left it.
    auto* animator = Object().Get<engine::Animator>();
    if (std::exchange(_isMinimizeState, false) && animator) animator->Rewind("ScrollStart");
    Window::Open();
    SearchText("");
}

void BaseFaqListWindow::SetQuestionIds(const std::vector<SupportButtonData>& questions) {
    _searchRows.CreateList(questions, [this](SupportItem& row, const SupportButtonData& question) {
        row.SetData(question, [this](const std::string& id) { SearchElementSelectEvent.Invoke(id); });
    });
}

void BaseFaqListWindow::SearchText(const std::string& text) {
    // A phone's keyboard adds a blank to each word that it suggests.
    const std::string_view words = std::string_view(text).substr(0, text.find_last_not_of(' ') + 1);
    int count = 0;
    for (size_t i = 0; i < _searchRows.Used; ++i)
        count += _searchRows.Pool[i]->SetActiveByText(words);
    const bool isSearching = !words.empty();
    _askQuestionPanel->SetActive(isSearching && count == 0);
    _resultPanel->SetActive(isSearching);
    _resulText->SetText(engine::Format(
        "{0} {1}", count, Localization::GetText("Support.Coincidences", SupportConstants::SUPPORT_SHEET)));
    _searchScrollView->Object().SetActive(isSearching);
    _scrollView->Object().SetActive(!isSearching);
    _searchScrollView->SetNormalizedPosition({0, 1});
}

// Between the two zones everything stays as it is, so that the header does not flutter.
void BaseFaqListWindow::OnScrolled(engine::Vec2) {
    engine::ScrollView& view = _searchScrollView->IsActive() ? *_searchScrollView : *_scrollView;
    const float above = view.Hidden().Top;
    const bool shrinks = _isMinimizeState ? above >= _minimalZone : above > _maximalZone;
    // Where little is hidden, the room that the header makes would show it all and bring the header back.
    const float hidden = view.Content()->Size().Y - view.Viewport()->Size().Y;
    if (shrinks == _isMinimizeState || (shrinks && hidden < 2 * _maximalZone)) return;
    _isMinimizeState = shrinks;
    const std::string_view clip = shrinks ? "ScrollStart" : "ScrollFinish";
    auto* animator = Object().Get<engine::Animator>();
    if (animator && animator->HasClip(clip)) animator->GoOnWith(clip);
    ScrollChangeStateEvent.Invoke(shrinks);
}

void FaqListWindow::Bind(engine::Binder& bind) {
    BaseFaqListWindow::Bind(bind);
    bind("_supportButtonPrefab", _rows.Prefab);
}

void FaqListWindow::SetButtons(const std::vector<SupportButtonData>& buttons) {
    _rows.CreateList(buttons, [this](SupportItem& row, const SupportButtonData& button) {
        row.SetData(button, [this](const std::string& id) { ElementSelectEvent.Invoke(id); });
    });
    ScrollToTop();
}

}  // namespace KelvorinSDK
