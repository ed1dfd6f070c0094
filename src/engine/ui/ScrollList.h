#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/ScrollArea.h"

namespace engine {

class ScrollList;

// What a ScrollList shows. Usually the mediator of the window that the list is in.
class ScrollListSource {
public:
    virtual ~ScrollListSource() = default;

    virtual int GetNumberOfCells(ScrollList& list) = 0;
    // The height of the cell in a vertical list, its width in a horizontal one.
    virtual float GetCellViewSize(ScrollList& list, int dataIndex) = 0;
    // A view filled for the index: list.GetCell(template), or one from a pool of the source's own. Null
    // leaves the place empty.
    virtual Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) = 0;
    // Takes back a view that came from the source's own pool.
    virtual void ReleaseCellView(ScrollList&, Component&) {}
};

// A list that makes views only for the cells in sight and uses them again as it scrolls, so it opens and
// moves as fast with ten thousand cells as with ten. Put a Mask beside it.
//
// The cells become children of the node "content", or of the list's own object without one, in the order of
// their indices. Each is as thick as the list allows. A cell that leaves is switched off first, so its
// disable hook can let go of its listeners, and is filled anew when it comes back.
class ScrollList : public ScrollArea {
public:
    ScrollList();

    // Shows the source's cells from the start, for as long as the source lives. Until the list has a size,
    // while its window is still being set up, it waits; reloads and jumps that come meanwhile are done
    // together then.
    template <class T>
    void SetSource(T* source) {
        SetSource(source, source->GetHandle());
    }

    // Asks the source for everything in sight again. The visible cells are there when the call returns.
    void Reload(double normalizedPosition = 0);
    void ReloadKeepingPosition();
    // Takes away all cells, until the next reload.
    void Clear();

    // A view for the source to fill: one that has left the list, or a new copy of the template, which is a
    // component of a live object (best an inactive one within the window).
    template <class T>
    T* GetCell(const Ref<T>& cellTemplate) {
        SceneObject* cell = cellTemplate ? MakeCell(cellTemplate->Object()) : nullptr;
        return cell ? cell->Get<T>() : nullptr;
    }
    // The view that stands for the index now, or null.
    Component* CellAt(int dataIndex);
    int LastDataIndex();  // -1: the list is empty

    // --- position, in canvas units from the first cell ---

    double ScrollPosition() const { return _position; }
    void SetScrollPosition(double position);
    double NormalizedPosition();  // 0 to 1

    // Where a jump comes to rest: the point `OfCell` of the cell lies on the point `OfList` of the list. Both
    // are fractions from the start. 0 and 0 put the cell where the first one is in an unmoved list.
    struct Spot {
        float OfList = 0;
        float OfCell = 0;
        bool WithSpacing = true;  // counts the gap behind the cell as part of it
    };
    // Scrolls to a cell within `seconds`. With 0 it jumps there, and `done` is called within the call,
    // unless the list has no size yet.
    void JumpToDataIndex(int dataIndex, float seconds = 0, Ease ease = Ease::InOutSine,
                         std::function<void()> done = nullptr);
    void JumpToDataIndex(int dataIndex, Spot spot, float seconds = 0, Ease ease = Ease::InOutSine,
                         std::function<void()> done = nullptr);
    bool IsTweening() const { return _jump.IsRunning(); }
    bool IsMoving() const override { return IsTweening() || ScrollArea::IsMoving(); }
    void StopMoving() override;

    Event<double> SCROLLED;  // with the position
    // A view came into the list and was filled (true), or has left it and is switched off (false).
    Event<Component&, bool> CELL_VISIBILITY_CHANGED;

    const Edges& Padding() const { return _padding; }
    void SetPadding(const Edges& padding);
    float Spacing() const { return _spacing; }

    // "direction": "vertical" or "horizontal", "drag": false (only code scrolls), "spacing", "padding",
    // "content"
    void Bind(Binder& bind) override;
    void OnLateUpdate() override;

protected:
    double Position(Axis axis) override { return axis == _axis ? _position : 0; }
    double LastPosition(Axis axis) override;
    void MoveTo(Axis axis, double position) override;

private:
    struct Cell {
        int Index;
        Ref<Component> View;  // none where the source gave none
    };
    struct Jump {
        int Index;
        Spot Where;
        float Seconds;
        Ease How;
        std::function<void()> Done;
    };

    void SetSource(ScrollListSource* source, Handle owner);
    ScrollListSource* Source() const { return Tracked::Find(_sourceOwner) ? _source : nullptr; }
    SceneObject* MakeCell(const SceneObject& cellTemplate);
    SceneObject& Content() const { return _content ? *_content : Object(); }

    // Does what waits for the list to have a size. False while it has none.
    bool Settle();
    float ViewSize() const { return along(_axis, Area().Size()); }
    double StartOf(int index);
    double Length();  // of all cells with the gaps between them
    // Asks for sizes until the cells reach this far, or to the end of a list that is short anyway.
    void Measure(double until);

    void ShowCells();
    void Show(int index);
    void Place(const Cell& cell);
    void Release(const Cell& cell);
    std::vector<Cell>::iterator FindCell(int index);

    Axis _axis = Axis::Y;
    float _spacing = 0;
    Edges _padding;
    Ref<SceneObject> _content;

    ScrollListSource* _source = nullptr;
    Handle _sourceOwner;

    std::optional<double> _reload;  // to this normalized position; negative: to where it is
    std::optional<Jump> _waitingJump;
    Tween _jump;

    int _count = 0;
    // Where each cell begins, counted from the padding, as far as the source was asked for sizes; the last
    // number is where the next one will.
    std::vector<double> _starts{0};
    double _position = 0;
    Vec2 _shownSize;  // of the list, when the cells were placed last

    std::vector<Cell> _cells;  // in sight, by their index
    bool _showing = false;
    // Views of the list's own: those out of use, by their template, and the template of each.
    std::unordered_map<Ref<SceneObject>, std::deque<Ref<SceneObject>>> _idle;
    std::unordered_map<Ref<SceneObject>, Ref<SceneObject>> _templates;
};

}  // namespace engine
