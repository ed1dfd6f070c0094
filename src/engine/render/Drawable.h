#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

class Drawable;
class Painter;

// Takes in drawables and decides on their order. A drawable belongs to the nearest one above it in the
// tree (a canvas, a sorting group), or else to the world.
class DrawSet {
public:
    virtual ~DrawSet() = default;

    virtual void Add(Drawable& drawable) = 0;
    virtual void Remove(Drawable& drawable) = 0;
    // The drawable was moved, or has another size or order. May be called often before the next frame.
    virtual void Change(Drawable& drawable) = 0;
};

// The base of all components that can be seen.
class Drawable : public Component {
public:
    virtual void Draw(Painter& painter) = 0;
    // What it may cover, in the world. While that is out of the camera's view it is not drawn.
    virtual Rect Bounds() const = 0;

    // Higher orders cover lower ones. Within an order what is farther (a larger world z) is covered by
    // what is nearer, and an older drawable by a younger one.
    int Order() const { return _order; }
    void SetOrder(int order);

    void Bind(Binder& bind) override;  // "order"
    void OnEnable() override;
    void OnDisable() override;
    void OnMove() override { Change(); }
    void OnReparent() override;

protected:
    // To be called when the bounds have changed by anything but the object's placement.
    void Change() {
        if (_set) _set->Change(*this);
    }
    virtual DrawSet& FindSet() const;
    // The object's place for what is measured in units of the world: on a canvas a hundred of its own are
    // one.
    Affine UnitPlacement() const;

private:
    friend class DrawList;

    DrawSet* _set = nullptr;
    int _order = 0;
    // Where the list that sorts it has put it.
    float _listedDepth = 0;
    int _listedOrder = 0;
    uint32_t _sequence = 0;
    bool _listed = false;
    static constexpr uint32_t NoChange = UINT32_MAX;
    uint32_t _change = NoChange;  // its place among the list's changes
};

// Drawables sorted by order, depth and age. What stands still keeps its place: a frame costs a look at
// each bounding rectangle, and a new search for the place of what has moved.
class DrawList : public DrawSet {
public:
    void Add(Drawable& drawable) override;
    void Remove(Drawable& drawable) override;
    void Change(Drawable& drawable) override;

    // Puts what has changed in its place. Whatever is asked of the list does it first.
    void Sort();
    void Draw(Painter& painter);
    // Calls the function for each, the front-most first.
    template <class Function>
    void VisitFromFront(Function function) {
        Sort();
        for (size_t i = _entries.size(); i-- > 0;)
            if (_entries[i].Item) function(*_entries[i].Item);
    }
    // The same for those whose bounds hold the point.
    template <class Function>
    void VisitAt(Vec2 point, Function function) {
        Sort();
        for (size_t i = _entries.size(); i-- > 0;)
            if (_entries[i].Bounds.Contains(point) && _entries[i].Item) function(*_entries[i].Item);
    }
    Rect Bounds();  // around all of them
    bool IsEmpty() const { return _entries.empty() && _changed.empty(); }

private:
    struct Entry {
        int Order;
        float Depth;
        uint32_t Sequence;
        Drawable* Item;  // null for one that has left its place
        Rect Bounds;

        bool operator<(const Entry& other) const;
    };

    Entry& Find(const Drawable& drawable);

    std::vector<Entry> _entries;
    std::vector<Drawable*> _changed;
    uint32_t _nextSequence = 0;
    bool _hasGaps = false;
};

// Makes everything below its object one thing to those outside: sorted as a whole by the group's order
// and its object's depth, so nothing else comes between its parts.
class SortingGroup : public Drawable, public DrawSet {
public:
    void Draw(Painter& painter) override { _members.Draw(painter); }
    Rect Bounds() const override { return _members.Bounds(); }
    DrawList& Members() { return _members; }

    void OnEnable() override;
    void OnDisable() override;

    void Add(Drawable& drawable) override;
    void Remove(Drawable& drawable) override;
    void Change(Drawable& drawable) override;

private:
    // Moves what is below the object to the set that it belongs to, now that the group has come or gone.
    void Regroup();

    mutable DrawList _members;
};

}  // namespace engine
