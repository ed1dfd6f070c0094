/*
 * Shows items in a scrolling row of cells whose icons can be dragged out, and tells its owner by
 * events what the finger does. The cell listens to its icon and passes on to the list, which
 * remembers the one cell that is held, whether the finger is outside the move zone, and where the
 * list stood when pressed. Letting go, a release from outside or the disabling of the cell ends
 * the hold, and the icon returns to its cell. Swipes and buttons both end in JumpTo, which keeps
 * _current within the items.
 */
#include "ui/widgets/DraggableList.h"

#include <algorithm>
#include <utility>

#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<DraggableList, DraggableListCell> components;

// --- a cell ---

void DraggableListCell::Bind(Binder& bind) {
    bind("_icon", _icon).Optional("_name", _name);
    // Read while the icon is still at home; Return puts it back at this index.
    _iconPlace = _icon->Object().SiblingIndex();
}

void DraggableListCell::Show(DraggableList& list, int index) {
    _list = &list;
    _index = index;
    const DraggableList::Item& item = list._items[size_t(index)];
    _icon->GetImage().SetSprite(item.Picture);
    if (_name) _name->SetText(item.Name);
    _icon->SetLock(item.IsLocked);
    _icon->SetHoldDelay(list._holdDelay);
    using This = DraggableListCell;
    _icon->OnImagePointerDown().Add(on<&This::OnPressed>(this));
    _icon->OnImageBeginDrag().Add(on<&This::OnIconTaken>(this));
    _icon->OnImageDrag().Add(on<&This::OnIconMoved>(this));
    _icon->OnImagePointerUp().Add(on<&This::OnReleased>(this));
    _icon->OnImageHold().Add(on<&This::OnHeld>(this));
    _icon->OnImageShortTap().Add(on<&This::OnHeld>(this));
    _icon->OnScrollingStart().Add(on<&This::OnScrolling>(this));
    _icon->OnUpdateItemPosition().Add(on<&This::OnFingerMoved>(this));
}

void DraggableListCell::OnPressed(MovableImage&) {
    if (_list) _list->Press(*this);
}

// The icon leaves its cell, so that it floats over the window.
void DraggableListCell::OnIconTaken() {
    if (!_list) return;
    // The icon becomes a sibling of the move zone. Keeping its world placement stops it from
    // jumping as the parent changes.
    _icon->Object().SetParent(_list->_moveZone->Object().Parent(), Keep::World);
    _list->OnLifted.Invoke(_index);
}

void DraggableListCell::OnIconMoved(PointerEvent& event) {
    if (_list) _list->Drag(*this, event);
}

// A locked icon counts as held as soon as it is touched, but the finger may be about to scroll. So it is
// asked about when the finger has rested on it, or else when it is let go.
void DraggableListCell::OnHeld(bool isLocked) {
    if (!_list) return;
    if (!isLocked) return _list->OnAsked.Invoke(_index, false);
    _hasAsked = false;
    _lockedHold.Kill();  // of another finger
    const auto ask = [this] {
        // Set even if the test below fails: once the finger has rested this long, letting go
        // doesn't ask any more.
        _hasAsked = true;
        // Tested when the time is up, as the finger may have scrolled the list or let go since.
        if (_list && _list->IsLockedOneAsked(*this)) _list->OnAsked.Invoke(_index, true);
    };
    constexpr float Rest = 0.5f;  // seconds; a slow tap is shorter
    _lockedHold = Engine::Tweens().Delay(this, Rest, ask).Unscaled();
}

void DraggableListCell::OnReleased() {
    _lockedHold.Kill();
    // Must be worked out before LetGo, which empties _held and so would make the test fail. A
    // locked icon let go after 0.2 seconds is asked about here; one that was asked about at 0.5
    // seconds is not asked about again.
    const bool isAsked = _list && _list->IsLockedOneAsked(*this) && !_hasAsked;
    if (_list) _list->LetGo(*this);
    Return();
    // Comes last, so that the handler finds the icon back in its cell and nothing held.
    if (isAsked && _list) _list->OnAsked.Invoke(_index, true);
}

// A cell that leaves the list leaves the finger, too: it may be used again for another item.
void DraggableListCell::OnDisable() {
    if (_list) _list->TakeFromFinger(*this);
}

void DraggableListCell::OnScrolling() {
    if (_list) _list->OnScrolling.Invoke();
}

void DraggableListCell::Return() {
    // An icon that is at home is left alone, so a second Return after a release from outside
    // changes nothing.
    if (!_icon || _icon->Object().Parent() == &Object()) return;
    _icon->Object().SetParent(&Object());
    _icon->Object().SetSiblingIndex(_iconPlace);
    _icon->Object().SetLocalScale({1, 1});
    _icon->ResetObjectToDefault();
}

// --- the list ---

void DraggableList::Bind(Binder& bind) {
    bind("_scroller", _scroller)("_cell", _cell)("_moveZone", _moveZone);
    bind.Optional("_background", _background);
    bind.Optional("_nextButton", _nextButton).Optional("_previousButton", _previousButton);
    bind("maxVisible", _maxVisible)("margin", _margin)("minWidth", _minWidth)("holdDelay", _holdDelay);
    _scroller->BEGIN_DRAG.Add(on<&DraggableList::OnBeginSwipe>(this));
    _scroller->END_DRAG.Add(on<&DraggableList::OnEndSwipe>(this));
    if (_nextButton) _nextButton->CLICK.Add(on<&DraggableList::Next>(this));
    if (_previousButton) _previousButton->CLICK.Add(on<&DraggableList::Previous>(this));
}

void DraggableList::Show(std::vector<Item> items) {
    // The items must be in place before Reload, because the cells read them by index.
    _items = std::move(items);
    _current = 0;
    UpdateWidth();
    _scroller->SetSource(this);
    _scroller->Reload();
    UpdateButtons();
}

void DraggableList::UpdateWidth() {
    if (!_background) return;
    // Counts at least one cell, so an empty list keeps a width. With 3 items of 100, spacing 10
    // and margin 40 the width is 360; a minimum of 500 then gives an inset of 70 on both sides.
    const int visible = std::clamp(int(_items.size()), 1, _maxVisible);
    const float cell = _cell->Object().Rectangle()->Size().X;
    const float width = float(visible) * cell + float(visible - 1) * _scroller->Spacing() + _margin;
    _background->SetSize(Axis::X, std::max(width, _minWidth));
    _moveZone->SetSize(Axis::X, _background->Size().X);
    if (_minWidth > 0) {  // a few cells stand in the middle of the background
        const float inset = std::max(_minWidth - width, 0.f) / 2;
        _scroller->SetPadding({inset, 0, inset, 0});
    }
    _background->UpdateLayout();
}

float DraggableList::GetCellViewSize(ScrollList&, int) {
    return _cell->Object().Rectangle()->Size().X;
}

Component* DraggableList::GetCellView(ScrollList& list, int dataIndex, int) {
    auto* cell = list.GetCell(_cell);
    if (!cell) return nullptr;
    cell->Show(*this, dataIndex);
    OnCellShown.Invoke(dataIndex, *cell);
    return cell;
}

// --- the finger ---

void DraggableList::Press(DraggableListCell& cell) {
    _held = &cell;
    _isOutside = false;
    // Compared exactly later on: a list that has moved at all since then was scrolled, and its
    // locked item is not asked about.
    _pressedAt = _scroller->ScrollPosition();
    OnPressed.Invoke(cell.Index());
}

void DraggableList::Drag(DraggableListCell& cell, PointerEvent& event) {
    const bool isOutside = !_moveZone->ContainsScreen(event.Position);
    // Events are sent just when the finger crosses the edge of the zone, not for each move, and
    // not for a cell other than the held one.
    if (isOutside == _isOutside || _held.Get() != &cell) return;
    _isOutside = isOutside;
    // LetGo reads from this whether the touch was cancelled.
    _finger = &event;
    if (isOutside) {
        OnTakenOut.Invoke(cell.Index(), event);
    } else {
        OnTakenBack.Invoke(cell.Index());
    }
}

// Whether a locked item was tapped or dragged, and not to scroll the list.
bool DraggableList::IsLockedOneAsked(const DraggableListCell& cell) const {
    return _held.Get() == &cell && _items[size_t(cell.Index())].IsLocked &&
           _scroller->ScrollPosition() == _pressedAt;
}

// When the system ends the touch, the item was not put down: it counts as taken back.
void DraggableList::LetGo(DraggableListCell& cell) {
    if (_held.Get() != &cell) return;
    // Emptied before the events, so a handler that calls Release or disables the cell doesn't end
    // the same hold again.
    _held = {};
    // A normal release outside sends no OnTakenBack. OnReleased after OnTakenOut thus means that
    // the item was put down there.
    if (_isOutside && _finger && _finger->IsCancelled) {
        _isOutside = false;
        OnTakenBack.Invoke(cell.Index());
    }
    OnReleased.Invoke(cell.Index());
}

void DraggableList::Release() {
    // A copy, as LetGo empties _held and the cell is still needed for Return.
    const Ref<DraggableListCell> held = _held;
    if (!held) return;
    LetGo(*held);
    held->Return();
}

void DraggableList::TakeFromFinger(DraggableListCell& cell) {
    if (_held.Get() != &cell) return;
    _held = {};
    cell.Return();
    // Unlike LetGo this sends no OnReleased. An item that was outside is reported as taken back,
    // and the flag is cleared before the handler runs.
    if (std::exchange(_isOutside, false)) OnTakenBack.Invoke(cell.Index());
}

// --- scrolling ---

void DraggableList::OnBeginSwipe(PointerEvent&) {
    OnScrolling.Invoke();
    _swipe.Begin(*_scroller);
}

void DraggableList::OnEndSwipe(PointerEvent&) {
    // The cells are equally wide, so index 0 stands for all of them. A swipe that hasn't moved the
    // list gives 0 and no jump.
    if (const int cells = _swipe.End(*_scroller, GetCellViewSize(*_scroller, 0))) JumpTo(_current + cells);
}

void DraggableList::Turn(int cells) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    JumpTo(_current + cells);
}

void DraggableList::JumpTo(int index) {
    constexpr float Time = 0.2f;
    // The index is that of the first visible cell. With 10 items and 4 visible it ends at 6; with
    // 3 items the limit would be -1 and is raised to 0. It is set before the movement, so another
    // turn meanwhile counts on from the goal.
    _current = std::clamp(index, 0, std::max(int(_items.size()) - _maxVisible, 0));
    OnScrolling.Invoke();
    _scroller->JumpToDataIndex(_current, Time, Ease::InOutSine,
                               whileAlive(this, [this] { UpdateButtons(); }));
}

void DraggableList::UpdateButtons() {
    // Zero or less when everything fits, which hides both buttons. With 10 items and 4 visible,
    // the next button goes at 6.
    const int last = int(_items.size()) - _maxVisible;
    if (_nextButton) _nextButton->Object().SetActive(_current < last);
    if (_previousButton) _previousButton->Object().SetActive(_current > 0 && last > 0);
}

}  // namespace game
