#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/events/OneListener.h"
#include "engine/ui/ScrollList.h"
#include "ui/widgets/CellSwipe.h"
#include "ui/widgets/MovableImage.h"

namespace game {

class DraggableList;

// A cell of a DraggableList, with the picture that can be taken out of it, and perhaps its "_name".
class DraggableListCell : public Component {
public:
    MovableImageWithScroller& Icon() const { return *_icon; }
    int Index() const { return _index; }

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    friend class DraggableList;

    void Show(DraggableList& list, int index);
    void Return();
    void OnPressed(MovableImage&);
    void OnIconTaken();
    void OnIconMoved(PointerEvent& event);
    void OnFingerMoved() { _lockedHold.Kill(); }
    void OnHeld(bool isLocked);
    void OnReleased();
    void OnScrolling();

    Ref<MovableImageWithScroller> _icon;
    Ref<Label> _name;
    Ref<DraggableList> _list;
    int _index = 0;
    size_t _iconPlace = 0;  // among the parts of the cell, some of which lie over it
    Tween _lockedHold;      // until a finger that rests on a locked icon asks about it
    bool _hasAsked = false;
};

// A row of things that the finger can take out of a window: to a slot in it, or onto the map. A finger that
// moves sideways scrolls the row, if that has more to show, to rest on a whole cell; any other move takes a
// thing along. The thing counts as taken out as soon as it has left the "_moveZone", and returns to its place
// when it is let go.
//
//     "DraggableList": {"_moveZone": "_windowCore", "maxVisible": 6, "margin": 80}
//
// with the nodes "_scroller", a horizontal ScrollList, and "_cell", a DraggableListCell with its "_icon".
// With a "_background", that and the "_moveZone" get as wide as the cells, up to `maxVisible` of them.
// "_nextButton" and "_previousButton" turn three cells at a time.
class DraggableList : public Component, public ScrollListSource {
public:
    struct Item {
        std::shared_ptr<const Sprite> Picture;
        bool IsLocked = false;  // can be asked about, but not taken
        std::string Name = {};
    };

    // Shows these, from the first one on.
    void Show(std::vector<Item> items);
    // What the finger holds; null when it holds nothing.
    DraggableListCell* Held() const { return _held.Get(); }
    bool IsTakenOut() const { return _isOutside; }  // or was when it was let go
    // Has the finger let go.
    void Release();
    // The cell of an item in sight; null for the others.
    DraggableListCell* CellAt(int index) { return static_cast<DraggableListCell*>(_scroller->CellAt(index)); }

    // The int is the item's index.
    OneListener<int, DraggableListCell&> OnCellShown;  // to fill what else there is in the cell
    OneListener<int> OnPressed;
    OneListener<int> OnLifted;                   // out of its cell, to go along with the finger
    OneListener<int, PointerEvent&> OnTakenOut;  // of the move zone; `event` can be handed on to a new object
    OneListener<int> OnTakenBack;                // into it, without being let go
    OneListener<int> OnReleased;                 // still there where the finger left it
    OneListener<int, bool> OnAsked;  // held or tapped, or locked and dragged; whether it is locked
    OneListener<> OnScrolling;       // time to close whatever hangs over an item

    int GetNumberOfCells(ScrollList&) override { return int(_items.size()); }
    float GetCellViewSize(ScrollList&, int) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

    void Bind(Binder& bind) override;

private:
    friend class DraggableListCell;

    void Press(DraggableListCell& cell);
    void Drag(DraggableListCell& cell, PointerEvent& event);
    void LetGo(DraggableListCell& cell);
    void TakeFromFinger(DraggableListCell& cell);
    bool IsLockedOneAsked(const DraggableListCell& cell) const;

    void UpdateWidth();
    void OnBeginSwipe(PointerEvent&);
    void OnEndSwipe(PointerEvent&);
    void Next() { Turn(3); }
    void Previous() { Turn(-3); }
    void Turn(int cells);
    void JumpTo(int index);
    void UpdateButtons();

    std::vector<Item> _items;
    Ref<ScrollList> _scroller;
    Ref<DraggableListCell> _cell;
    Ref<UiRect> _moveZone;
    Ref<UiRect> _background;
    Ref<Button> _nextButton;
    Ref<Button> _previousButton;
    int _maxVisible = 5;
    float _margin = 0;        // of the background around its cells
    float _minWidth = 0;      // of the background
    float _holdDelay = 0.5f;  // seconds until a held item counts as asked about

    int _current = 0;  // the first cell
    CellSwipe _swipe;
    Ref<DraggableListCell> _held;
    bool _isOutside = false;
    Ref<PointerEvent> _finger;  // the one that has taken the item out
    double _pressedAt = 0;      // how far it was scrolled then
};

}  // namespace game
