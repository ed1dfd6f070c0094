/*
 * Gives the objects of an isometric world depths that draw the nearer over the farther. An object
 * that is enabled or changed is lifted: it leaves the grid of cells and waits in _lifted until
 * Sort places it. Place looks for a depth between the neighbours before and behind it, and
 * PushBack moves back those that are then too close. _largestShift, the farthest that a depth has
 * strayed from the object's own, sets how far the search for neighbours reaches.
 */
#include "engine/world/IsoWorld.h"

#include <algorithm>
#include <limits>

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// Depths are world z, smaller is nearer. Between two neighbours there is room for the parts of an object,
// which may lie a little before or behind it.
constexpr float DepthOfTile = 64;  // along x or y
constexpr float Gap = 0.1f;
// Tells apart what stands side by side, so that the parts of both don't mix.
constexpr float DepthOfColumn = 2 * Gap;
constexpr float GroundDepth = 20000;  // of what is flat

// Measured along the diagonals x - y and x + y, not along x and y.
constexpr float CellSize = 8;
constexpr float Touch = 0.001f;  // rectangles may overlap by this and still only touch

}  // namespace

// --- objects ---

void IsoObject::Bind(Binder& bind) {
    bind("position", _position)("size", _size)("offset", _offset);
}

void IsoObject::SetPosition(Vec3 position) {
    Change(_position, position);
}

void IsoObject::SetSize(Vec3 size) {
    Change(_size, size);
}

void IsoObject::Change(Vec3& value, Vec3 to) {
    if (value == to) return;
    // Has to come before Settle: Remove finds the cells by _near and _far, which Settle
    // overwrites.
    if (IsActive() && _world) _world->Lift(*this);
    value = to;
    if (IsEnabled()) Settle();
}

void IsoObject::Settle() {
    const Vec3 place = _position + _offset;
    _near = place.XY();
    _far = _near + _size.XY();
    const Vec2 point = IsoWorld::ToPlane(place);
    Object().SetLocalPosition({point.X, point.Y, _depth});
}

void IsoObject::OnEnable() {
    Settle();
    _world = Object().GetInParents<IsoWorld>();
    // Tells Remove that no cell holds it yet, and Sort to place it even when it is out of view.
    _isNew = true;
    if (_world) _world->Lift(*this);
}

void IsoObject::OnDisable() {
    if (_world) _world->Remove(*this);
    _world = nullptr;
}

void IsoObject::OnReparent() {
    // A move within the same world changes nothing about the order, so the object keeps its place.
    if (Ref<IsoWorld>(Object().GetInParents<IsoWorld>()) == _world) return;
    OnDisable();
    OnEnable();
}

bool IsoObject::IsBefore(const IsoObject& other) const {
    const auto clears = [](const IsoObject& a, const IsoObject& b) {
        return a._far.X <= b._near.X + Touch || a._far.Y <= b._near.Y + Touch;
    };
    // From x 0..1 to a neighbour at x 1..2 with the same y, only the first holds, and this one is
    // before. If both hold, neither is before the other. If neither holds, the footprints overlap
    // and height decides: a thing at z 1 is before one that reaches from 0 to 1.
    const bool nearer = clears(*this, other), farther = clears(other, *this);
    if (nearer || farther) return !farther;  // with both they stand side by side
    return _position.Z + Touch >= other._position.Z + other._size.Z;
}

float IsoObject::OwnDepth() const {
    const Vec2 middle = (_near + _far) / 2;
    // A middle of (3, 1) gives 256.4 and one of (1, 3) gives 255.6, though both are equally far
    // along x + y.
    return (middle.X + middle.Y) * DepthOfTile + (middle.X - middle.Y) * DepthOfColumn;
}

void IsoObject::SetDepth(float depth) {
    _depth = depth;
    const Vec3 place = Object().LocalPosition();
    Object().SetLocalPosition({place.X, place.Y, depth});
}

// --- their world ---

void IsoWorld::Lift(IsoObject& object) {
    if (object._lifted != IsoObject::Placed) return;
    // Remove takes _lifted for a place in the queue, so it has to run before the new index is set.
    Remove(object);
    object._lifted = uint32_t(_lifted.size());
    _lifted.push_back(&object);
}

void IsoWorld::Remove(IsoObject& object) {
    if (object._lifted != IsoObject::Placed) {
        // The slot is emptied, not erased, so the indices of the others stay right. Sort skips it.
        _lifted[object._lifted] = nullptr;
        object._lifted = IsoObject::Placed;
        return;
    }
    if (object._isNew || object.IsFlat()) return;
    VisitCells(object, 0, [&](std::vector<IsoObject*>& cell) { std::erase(cell, &object); });
}

void IsoWorld::Sort() {
    if (_lifted.empty()) return;
    const Camera* camera = Camera::Main();
    const Rect view = camera ? camera->View() : Rect();
    // The queue is taken out first, because the loop fills a new one with the objects that go on
    // waiting.
    for (IsoObject* object : std::exchange(_lifted, {})) {
        if (!object) continue;
        // Out of view it keeps its old depth and stays out of the cells, so it costs no sorting
        // until it is seen.
        if (!object->_isNew && camera && !Sees(*object, view)) {
            object->_lifted = uint32_t(_lifted.size());
            _lifted.push_back(object);
        } else {
            object->_lifted = IsoObject::Placed;
            object->_isNew = false;
            Place(*object);
        }
    }
}

bool IsoWorld::Sees(const IsoObject& object, const Rect& view) const {
    constexpr float Margin = 2;  // pictures are larger than what they show
    const Vec2 left = ToPlane({object._near.X, object._far.Y}),
               right = ToPlane({object._far.X, object._near.Y});
    const Vec2 bottom = ToPlane(object._near), top = ToPlane({object._far.X, object._far.Y, object._size.Z});
    const Rect area = Rect::Between({left.X - Margin, bottom.Y - Margin}, {right.X + Margin, top.Y + Margin});
    return Object().World().Around(area).Overlaps(view);
}

void IsoWorld::Place(IsoObject& object) {
    const float own = object.OwnDepth();
    if (object.IsFlat()) return object.SetDepth(GroundDepth + own);

    float depth, behind;
    while (true) {
        float before = std::numeric_limits<float>::lowest();
        behind = std::numeric_limits<float>::max();
        VisitNeighbours(object, [&](const IsoObject& other) {
            if (other.IsBefore(object)) before = std::max(before, other._depth);
            if (object.IsBefore(other)) behind = std::min(behind, other._depth);
        });
        // What is in front wins. With an own depth of 256 and a neighbour before it at 260, the
        // result is 260.1; if one behind is at 258, that one has to be pushed. Without neighbours
        // the own depth remains.
        depth = std::max(before + Gap, std::min(own, behind - Gap));
        const float shift = std::abs(depth - own) / DepthOfTile;
        if (shift <= _largestShift) break;
        _largestShift = shift;  // its neighbourhood is larger than was thought
    }
    VisitCells(object, 0, [&](std::vector<IsoObject*>& cell) { cell.push_back(&object); });
    object.SetDepth(depth);
    if (behind < depth + Gap) PushBack(object);
}

// Makes room behind an object that its neighbours left none for.
void IsoWorld::PushBack(IsoObject& object) {
    // Walls that run through one another have no right order, and would push for ever.
    constexpr size_t Enough = 10000;
    std::vector<IsoObject*> pushing{&object};
    // The list grows while it is walked, hence the index. Each object that was pushed is then
    // checked against those behind it in turn.
    for (size_t i = 0; i < pushing.size() && pushing.size() < Enough; ++i) {
        const IsoObject& front = *pushing[i];
        VisitNeighbours(front, [&](IsoObject& other) {
            if (other._depth >= front._depth + Gap || !front.IsBefore(other)) return;
            other.SetDepth(front._depth + Gap);
            // Without this, later searches could miss an object that was pushed far from its own
            // depth.
            _largestShift = std::max(_largestShift, std::abs(other._depth - other.OwnDepth()) / DepthOfTile);
            pushing.push_back(&other);
        });
    }
}

template <class Function>
void IsoWorld::VisitCells(const IsoObject& object, float reach, Function function) {
    // Rounds down below zero too: -1 belongs to cell -1, where a plain cast would give 0.
    const auto cell = [](float place) { return int32_t(std::floor(place / CellSize)); };
    const Vec2 near = object._near, far = object._far;
    for (int32_t column = cell(near.X - far.Y); column <= cell(far.X - near.Y); ++column) {
        // A large object lies in several cells, so a function may meet it repeatedly and has to
        // bear that. The casts to uint32_t keep a negative row from spilling into the column's
        // half of the key.
        for (int32_t row = cell(near.X + near.Y - reach); row <= cell(far.X + far.Y + reach); ++row)
            function(_cells[uint64_t(uint32_t(column)) << 32 | uint32_t(row)]);
    }
}

template <class Function>
void IsoWorld::VisitNeighbours(const IsoObject& object, Function function) {
    // Both objects may have strayed by the largest shift, hence twice. Objects are stored without
    // reach, so the cells stay valid when the shift grows.
    VisitCells(object, 2 * _largestShift, [&](const std::vector<IsoObject*>& cell) {
        for (IsoObject* other : cell)
            if (other != &object) function(*other);
    });
}

}  // namespace engine
