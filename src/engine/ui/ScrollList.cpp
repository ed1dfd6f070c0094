/*
 * Lays out the cells of a source along one axis and keeps views only for those in the visible
 * part. Reloads and jumps are noted and carried out by Settle once the list has a size and no
 * cells are being filled, at once or in a later OnLateUpdate. Scrolling goes through MoveTo into
 * ShowCells, which measures as far as needed, releases the cells that left and fetches newcomers.
 * Both _cells and _starts follow the order of the indices, on which the searches rely.
 */
#include "engine/ui/ScrollList.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

namespace engine {

// A list of up to this many cells asks for all sizes at once, so that its length is exact. A longer one
// estimates the sizes that it has not asked for yet by those that it has.
constexpr int ShortList = 500;

ScrollList::ScrollList() {
    Vertical = true;
}

void ScrollList::Bind(Binder& bind) {
    ScrollArea::Bind(bind);
    bool drag = Horizontal || Vertical;
    bind("direction", _axis, {"horizontal", "vertical"})("drag", drag);
    bind("spacing", _spacing)("padding", _padding).Optional("content", _content);
    Horizontal = drag && _axis == Axis::X;
    Vertical = drag && _axis == Axis::Y;
}

// Clears while the old source is still set, so that Release can hand its views back to it. Clear
// also drops a waiting reload, so the new one is noted last, for the next Settle.
void ScrollList::SetSource(ScrollListSource* source, Handle owner) {
    if (_source) Clear();
    _source = source;
    _sourceOwner = owner;
    _reload = 0;
}

void ScrollList::Reload(double normalizedPosition) {
    StopMoving();
    _reload = normalizedPosition;
    Settle();
}

void ScrollList::ReloadKeepingPosition() {
    // A reload that already waits keeps its own target, be it the start or the end.
    if (!_reload) _reload = -1;
    Settle();
}

bool ScrollList::Settle() {
    // Nothing may be rebuilt under the running loops of ShowCells, so what is asked for meanwhile
    // stays noted.
    if (_showing) return false;
    Object().Rectangle()->UpdateLayout();
    if (ViewSize() <= 0) return false;
    if (_reload) {
        // Taken out before it is carried out, since the calls below can note a new one. A target
        // of 0.5 with a last position of 800 gives 400; a negative one keeps the old position,
        // held within the new length.
        const double position = *std::exchange(_reload, std::nullopt);
        for (const Cell& cell : std::exchange(_cells, {}))
            Release(cell);
        ScrollListSource* source = Source();
        _starts = {0};
        _count = source ? std::max(0, source->GetNumberOfCells(*this)) : 0;
        const double last = LastPosition(_axis);
        _position = position < 0 ? std::clamp(_position, 0.0, last) : std::min(position, 1.0) * last;
        ShowCells();
    }
    if (_waitingJump) {
        // The jump comes back into Settle, so it must no longer be waiting then.
        Jump jump = *std::exchange(_waitingJump, std::nullopt);
        JumpToDataIndex(jump.Index, jump.Where, jump.Seconds, jump.How, std::move(jump.Done));
    }
    return true;
}

void ScrollList::Clear() {
    StopMoving();
    _reload.reset();
    _waitingJump.reset();
    _count = 0;
    _starts = {0};
    _position = 0;
    for (const Cell& cell : std::exchange(_cells, {}))
        Release(cell);
}

// --- sizes ---

void ScrollList::Measure(double until) {
    ScrollListSource* source = Source();
    // The last entry of _starts is where the next unmeasured cell begins. Sizes of 100 and 50 with
    // a spacing of 10 give 0, 110, 170.
    while (source && int(_starts.size()) <= _count && (_starts.back() <= until || _count <= ShortList)) {
        const int index = int(_starts.size()) - 1;
        _starts.push_back(_starts.back() + double(source->GetCellViewSize(*this, index)) + double(_spacing));
    }
}

double ScrollList::StartOf(int index) {
    // Each pass measures at least one more cell. StartOf(_count) is the end of the last cell with
    // its gap; without a source the last known start has to do.
    while (int(_starts.size()) <= std::min(index + 1, _count) && Source())
        Measure(_starts.back());
    return _starts[std::min(size_t(index), _starts.size() - 1)];
}

double ScrollList::Length() {
    if (_count == 0) return 0;
    Measure(_position + 2 * double(ViewSize()));
    const auto known = double(_starts.size() - 1);
    // The average of the known cells stands for the rest: if 20 cells take 2200, 1000 cells take
    // 110000, less the gap behind the last. Once all are known it is exact.
    return _starts.back() / std::max(known, 1.0) * _count - double(_spacing);
}

double ScrollList::LastPosition(Axis axis) {
    if (axis != _axis) return 0;
    return std::max(0.0, Length() + double(_padding.Total(axis)) - double(ViewSize()));
}

int ScrollList::LastDataIndex() {
    Settle();
    return _count - 1;
}

void ScrollList::SetPadding(const Edges& padding) {
    _padding = padding;
    // Differs from the size of any list that passes Settle, so OnLateUpdate places the cells
    // again.
    _shownSize = {};
}

// --- cells ---

std::vector<ScrollList::Cell>::iterator ScrollList::FindCell(int index) {
    return std::ranges::lower_bound(_cells, index, {}, &Cell::Index);
}

Component* ScrollList::CellAt(int dataIndex) {
    Settle();
    const auto cell = FindCell(dataIndex);
    return cell != _cells.end() && cell->Index == dataIndex ? cell->View.Get() : nullptr;
}

// The source fills cells in here, and may ask anything of the list meanwhile; a reload then waits.
void ScrollList::ShowCells() {
    if (_showing) return;
    // The source may have another number of cells by now, and not have said so.
    if (ScrollListSource* source = Source(); source && source->GetNumberOfCells(*this) != _count) {
        // The starts belong to the old count, so nothing is placed by them; the next Settle
        // reloads and keeps the position.
        _reload = -1;
        return;
    }
    _showing = true;
    _shownSize = Area().Size();
    const double from = _position - double(_axis == Axis::X ? _padding.Left : _padding.Top);
    const double to = from + double(ViewSize());
    Measure(to);
    const auto begin = _starts.begin();
    // The final entry is left out, as no known cell begins there. With cells at 0, 110 and 220 and
    // a visible part from 150 to 300, first is 1 and end is 3.
    const auto known = begin + std::min(ptrdiff_t(_count), ptrdiff_t(_starts.size()) - 1);
    // The cell before the first that begins behind the edge reaches over it, or its gap does.
    const int first = std::max(0, int(std::upper_bound(begin, known, from) - begin) - 1);
    const int end = int(std::lower_bound(begin, known, to) - begin);

    // Taken out of _cells before Release calls the source and listeners, and released before
    // newcomers are fetched, so that their views can be used again at once.
    std::vector<Cell> leaving;
    std::erase_if(_cells, [&](const Cell& cell) {
        const bool leaves = cell.Index < first || cell.Index >= end;
        if (leaves) leaving.push_back(cell);
        return leaves;
    });
    for (const Cell& cell : leaving)
        Release(cell);
    for (const Cell& cell : _cells)
        Place(cell);

    // From the middle outwards, so that each newcomer is the first or the last of the children.
    const int middle = _cells.empty() ? first : _cells.front().Index;
    // If 5 to 8 stayed and 3 to 10 are wanted, this adds 4 and 3, and the next loop 9 and 10. A
    // reload noted meanwhile ends both, as it replaces the cells anyway.
    for (int index = middle - 1; index >= first && !_reload; --index)
        Show(index);
    for (int index = middle; index < end && !_reload; ++index)
        Show(index);
    _showing = false;
}

void ScrollList::Show(int index) {
    const auto present = FindCell(index);
    if (present != _cells.end() && present->Index == index) return;
    Component* view = nullptr;
    guarded("list cell", [&] { view = Source() ? Source()->GetCellView(*this, index, index) : nullptr; });
    // Recorded even without a view, so that the source is not asked again on each move. The place
    // is searched anew, since the source may have changed _cells.
    const Cell cell{index, view};
    const auto place = _cells.insert(FindCell(index), cell);
    if (!cell.View) return;
    const bool isFirst = place == _cells.begin() && _cells.size() > 1;
    SceneObject& object = view->Object();
    if (object.Parent() != &Content()) object.SetParent(&Content());
    if (isFirst) {
        object.SetAsFirstSibling();
    } else {
        object.SetAsLastSibling();
    }
    Place(cell);
    object.SetActive(true);
    CELL_VISIBILITY_CHANGED.Invoke(*view, true);
}

// Stretches the cell across the list and fixes it along the axis. Offsets from the top are
// negative: with a top padding of 10, a start of 110, a position of 50 and a size of 100 the cell
// reaches from -70 down to -170.
void ScrollList::Place(const Cell& cell) {
    if (!cell.View) return;
    UiRect& rect = *cell.View->Object().Rectangle();
    const double start = StartOf(cell.Index);
    const auto size = float(StartOf(cell.Index + 1) - start - double(_spacing));
    // Subtracted as doubles, so that far down a long list the small difference keeps its precision
    // in a float.
    const auto at = float(start - _position);
    if (_axis == Axis::X) {
        const float left = _padding.Left + at;
        rect.SetAnchors({0, 0}, {0, 1});
        rect.SetOffsets({left, _padding.Bottom}, {left + size, -_padding.Top});
    } else {
        const float top = -_padding.Top - at;
        rect.SetAnchors({0, 1}, {1, 1});
        rect.SetOffsets({_padding.Left, top - size}, {-_padding.Right, top});
    }
}

SceneObject* ScrollList::MakeCell(const SceneObject& cellTemplate) {
    const Ref<SceneObject> key(&cellTemplate);
    auto& idle = _idle[key];
    SceneObject* cell = nullptr;
    // Skips idle views that were destroyed meanwhile, whose references are empty.
    while (!cell && !idle.empty()) {
        cell = idle.front().Get();
        idle.pop_front();
    }
    if (!cell) {
        cell = &Template::Copy(cellTemplate, &Content());
        // By this entry Release knows the view as the list's own and finds the queue it returns
        // to.
        _templates.emplace(cell, key);
    }
    cell->SetActive(true);
    return cell;
}

void ScrollList::Release(const Cell& cell) {
    if (!cell.View) return;
    Component& view = *cell.View;
    const Ref<SceneObject> object(&view.Object());
    const auto made = _templates.find(object);
    if (made != _templates.end()) {
        object->SetActive(false);
        _idle[made->second].push_back(object);
    } else if (ScrollListSource* source = Source()) {
        guarded("list cell", [&] { source->ReleaseCellView(*this, view); });
    } else {
        object->SetActive(false);
    }
    if (cell.View) CELL_VISIBILITY_CHANGED.Invoke(view, false);
}

// --- movement ---

void ScrollList::OnLateUpdate() {
    if (!Settle()) return;
    if (_shownSize != Area().Size()) {
        _starts = {0};  // the cells' sizes may depend on the list's
        MoveTo(_axis, std::clamp(_position, 0.0, LastPosition(_axis)));
        ShowCells();
    }
    // A running jump sets the position itself, so the base must not move the content as well.
    if (!IsTweening()) ScrollArea::OnLateUpdate();
}

// Does not limit the position; callers that must stay within the ends clamp it first.
void ScrollList::MoveTo(Axis axis, double position) {
    if (axis != _axis || position == _position) return;
    _position = position;
    ShowCells();
    SCROLLED.Invoke(position);
}

void ScrollList::SetScrollPosition(double position) {
    if (!Settle()) return;
    StopMoving();
    MoveTo(_axis, std::clamp(position, 0.0, LastPosition(_axis)));
}

double ScrollList::NormalizedPosition() {
    Settle();
    const double last = LastPosition(_axis);
    return last > 0 ? std::clamp(_position / last, 0.0, 1.0) : 0;
}

void ScrollList::StopMoving() {
    ScrollArea::StopMoving();
    _jump.Kill();
}

void ScrollList::JumpToDataIndex(int dataIndex, float seconds, Ease ease, std::function<void()> done) {
    JumpToDataIndex(dataIndex, Spot(), seconds, ease, std::move(done));
}

void ScrollList::JumpToDataIndex(int dataIndex, Spot spot, float seconds, Ease ease,
                                 std::function<void()> done) {
    if (!Settle()) {
        // Only the latest jump waits; it replaces an earlier one.
        _waitingJump = Jump{dataIndex, spot, seconds, ease, std::move(done)};
        return;
    }
    StopMoving();
    dataIndex = std::clamp(dataIndex, 0, std::max(0, _count - 1));
    const double start = StartOf(dataIndex);
    const double size = StartOf(dataIndex + 1) - start - (spot.WithSpacing ? 0 : double(_spacing));
    const double room = double(ViewSize()) - double(_padding.Total(_axis));
    // Starts count from behind the padding, so the room leaves it out. A cell at 1100 with a size
    // of 100, centred in a room of 500, needs 1100 + 50 - 250 = 900.
    const double wanted = start + size * double(spot.OfCell) - room * double(spot.OfList);
    const double from = _position;
    const double to = std::clamp(wanted, 0.0, LastPosition(_axis));
    if (seconds <= 0) {
        MoveTo(_axis, to);
        if (done) done();
        return;
    }
    const auto move = [this, from, to](float progress) {
        MoveTo(_axis, from + (to - from) * double(progress));
    };
    _jump = Engine::Tweens().Between(this, 0.f, 1.f, seconds, move).With(ease);
    if (done) _jump.OnComplete(std::move(done));
}

}  // namespace engine
