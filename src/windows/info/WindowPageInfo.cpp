/*
 * Shows help pages in a scroll list that asks this mediator for its cells. The number of cells in
 * the view is the number of pages, and a page gets its text when the list asks for it. Arrows and
 * drags both end in JumpToDataIndex, which keeps the index, the scroller and the toggles in step.
 */
#include "windows/info/WindowPageInfo.h"

#include <algorithm>
#include <cmath>

#include "content/StringExtensions.h"
#include "content/audio/SoundController.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowPageInfoMediator> windows;
static const Components<WindowPageInfoCell> components;

constexpr float TimeSnap = 0.2f;      // seconds
constexpr float DragThreshold = 100;  // pixels that turn a page

void WindowPageInfoCell::Bind(Binder& bind) {
    bind("_description", Description);
}

void WindowPageInfoView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_cells", Cells)("_toggles", Toggles)("_scroller", Scroller);
    bind("_leftSwipeButton", LeftSwipeButton)("_rightSwipeButton", RightSwipeButton);
}

void WindowPageInfoMediator::OnMediate() {
    // With three cells and five toggles, toggles 0 to 2 are shown and 3 and 4 are hidden.
    for (size_t i = 0; i < Target().Toggles.size(); ++i)
        Target().Toggles[i]->Object().SetActive(i < Target().Cells.size());
}

void WindowPageInfoMediator::ShowStart() {
    // A window that is shown again starts from its first page.
    _currentIndex = 0;
    if (!Data().Title.empty()) Target().SetTitle(Data().Title);

    ScrollList& scroller = *Target().Scroller;
    Subscribe(scroller.END_DRAG, on<&WindowPageInfoMediator::OnEndDrag>(this));
    Subscribe(Target().LeftSwipeButton->CLICK, on<&WindowPageInfoMediator::LeftSwipeClick>(this));
    Subscribe(Target().RightSwipeButton->CLICK, on<&WindowPageInfoMediator::RightSwipeClick>(this));
    scroller.SetSource(this);
    UpdateToggles();
}

int WindowPageInfoMediator::GetNumberOfCells(ScrollList&) {
    return int(Target().Cells.size());
}

float WindowPageInfoMediator::GetCellViewSize(ScrollList& list, int) {
    // A page is as wide as the list, so one page fills it.
    return list.Object().Rectangle()->Size().X;
}

Component* WindowPageInfoMediator::GetCellView(ScrollList& list, int, int cellIndex) {
    WindowPageInfoCell* cell = list.GetCell(Target().Cells[size_t(cellIndex)]);
    // Cell 0 with the key "TXT_DT_" gets the text of "TXT_DT_1".
    cell->Description->SetText(StringExtensions::Localize(
        Data().LocalizationKey + std::to_string(cellIndex + 1), LocalesCategory::UI));
    return cell;
}

void WindowPageInfoMediator::Turn(int pages) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // A press during a movement still makes its sound but turns no page.
    if (!Target().Scroller->IsMoving()) JumpToDataIndex(_currentIndex + pages);
}

void WindowPageInfoMediator::OnEndDrag(PointerEvent& event) {
    const float moved = event.Position.X - event.PressPosition.X;
    // Dragging left by 150 pixels gives -150 and turns to the next page, and 150 to the right goes
    // back one. At 99 pixels the result is 0, and the list returns to the page it was on.
    const int pages = std::abs(moved) < DragThreshold ? 0 : moved < 0 ? 1 : -1;
    JumpToDataIndex(_currentIndex + pages);
}

void WindowPageInfoMediator::JumpToDataIndex(int index) {
    // On the last of three pages, index 3 becomes 2, so turning further stays on that page.
    _currentIndex = std::clamp(index, 0, LastIndex());
    // Ends what is left of the drag's movement before the jump starts its own.
    Target().Scroller->StopMoving();
    Target().Scroller->JumpToDataIndex(_currentIndex, TimeSnap);
    UpdateToggles();
}

void WindowPageInfoMediator::UpdateToggles() {
    // A view may have fewer toggles than pages; a page without one changes none.
    if (size_t(_currentIndex) < Target().Toggles.size()) Target().Toggles[size_t(_currentIndex)]->SetOn(true);
}

}  // namespace game
