/*
 * Keeps visible components in drawing order and draws them from back to front. An enabled drawable
 * joins the nearest active set above it, or else the world's, and reports its changes there. A
 * list only notes a change; its next sort reads order, depth and bounds anew and merges what has
 * moved into the sorted entries. A sorting group is a set to what lies below it and a single
 * drawable to the set outside, so it passes changes on outwards.
 */
#include "engine/render/Drawable.h"

#include <algorithm>
#include <tuple>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/render/Painter.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void Drawable::Bind(Binder& bind) {
    bind("order", _order);
}

void Drawable::SetOrder(int order) {
    if (_order == order) return;
    _order = order;
    Change();
}

void Drawable::OnEnable() {
    _set = &FindSet();
    _set->Add(*this);
}

void Drawable::OnDisable() {
    if (_set) _set->Remove(*this);
    _set = nullptr;
}

// A drawable whose set stays the same is left alone and keeps its age; one that joins another list
// gets a new sequence number there and counts as its youngest.
void Drawable::OnReparent() {
    DrawSet& set = FindSet();
    if (&set == _set) return;
    _set->Remove(*this);
    _set = &set;
    set.Add(*this);
}

DrawSet& Drawable::FindSet() const {
    // A set does not contain itself.
    const SceneObject* object = Has(Sorts) ? Object().Parent() : &Object();
    for (; object; object = object->Parent()) {
        if (!object->Has(Sorts)) continue;
        for (const auto& component : object->Components()) {
            if (component->Has(Sorts) && component->IsActive()) return dynamic_cast<DrawSet&>(*component);
        }
    }
    return Engine::Renderer().World();
}

Affine Drawable::UnitPlacement() const {
    Affine placement = Object().World();
    if (Object().Rectangle()) {
        placement.X = placement.X * 100;
        placement.Y = placement.Y * 100;
    }
    return placement;
}

// The depths are swapped between the two sides so that the farther one comes first: with equal
// orders, depth 5 sorts before depth 2.
bool DrawList::Entry::operator<(const Entry& other) const {
    return std::tie(Order, other.Depth, Sequence) < std::tie(other.Order, Depth, other.Sequence);
}

void DrawList::Add(Drawable& drawable) {
    drawable._sequence = _nextSequence++;
    drawable._listed = false;
    drawable._change = Drawable::NoChange;
    Change(drawable);
}

void DrawList::Remove(Drawable& drawable) {
    // The slot is emptied but not erased, as the others that wait hold their index into this list.
    if (drawable._change != Drawable::NoChange) _changed[drawable._change] = nullptr;
    // Without a window nothing is drawn, and nobody else would shorten the list.
    while (!_changed.empty() && !_changed.back())
        _changed.pop_back();
    drawable._change = Drawable::NoChange;
    if (drawable._listed) {
        // The entry keeps its keys, so the binary search still works until the next sort erases
        // it.
        Find(drawable).Item = nullptr;
        _hasGaps = true;
    }
    drawable._listed = false;
}

void DrawList::Change(Drawable& drawable) {
    if (drawable._change != Drawable::NoChange) return;
    drawable._change = uint32_t(_changed.size());
    _changed.push_back(&drawable);
}

// Searches by the keys under which the drawable was last listed, as its present order and depth
// may differ. It must be listed; the sequence number makes the match unique.
DrawList::Entry& DrawList::Find(const Drawable& drawable) {
    const Entry key{drawable._listedOrder, drawable._listedDepth, drawable._sequence, nullptr, {}};
    return *std::ranges::lower_bound(_entries, key, std::less());
}

void DrawList::Sort() {
    std::vector<Entry> moved;
    // The list is taken out first, so a change reported during the loop waits for the next sort.
    for (Drawable* drawable : std::exchange(_changed, {})) {
        if (!drawable) continue;
        drawable->_change = Drawable::NoChange;
        const Entry entry{drawable->_order, drawable->Object().WorldPosition().Z, drawable->_sequence,
                          drawable, drawable->Bounds()};
        if (drawable->_listed) {
            Entry& old = Find(*drawable);
            if (old.Order == entry.Order && old.Depth == entry.Depth) {
                old.Bounds = entry.Bounds;
                continue;
            }
            old.Item = nullptr;
            _hasGaps = true;
        }
        drawable->_listed = true;
        drawable->_listedOrder = entry.Order;
        drawable->_listedDepth = entry.Depth;
        moved.push_back(entry);
    }
    if (_hasGaps) std::erase_if(_entries, [](const Entry& entry) { return !entry.Item; });
    _hasGaps = false;
    if (moved.empty()) return;
    // Only the moved ones need sorting: the rest is still in order, and the merge relies on both
    // halves being so.
    std::ranges::sort(moved, std::less());
    const auto middle = _entries.insert(_entries.end(), moved.begin(), moved.end());
    std::ranges::inplace_merge(_entries, middle, std::less());
}

void DrawList::Draw(Painter& painter) {
    Sort();
    const Rect view = painter.View();
    for (const Entry& entry : _entries) {
        // Sort has closed the gaps, so an item is null here only if it was removed while others
        // were drawn.
        if (entry.Item && entry.Bounds.Overlaps(view)) {
            guarded("drawing", [&] { entry.Item->Draw(painter); });
        }
    }
}

Rect DrawList::Bounds() {
    Sort();
    if (_entries.empty()) return {};
    Rect bounds = _entries.front().Bounds;
    for (const Entry& entry : _entries)
        bounds = bounds.Union(entry.Bounds);
    return bounds;
}

void SortingGroup::OnEnable() {
    Drawable::OnEnable();
    Regroup();
}

void SortingGroup::OnDisable() {
    Drawable::OnDisable();
    // The group has left its own set by now, so members that move out cause no more reports to it.
    if (Object().IsActive()) Regroup();
}

void SortingGroup::Regroup() {
    Object().Visit([](const SceneObject& object) {
        for (const auto& component : object.Components()) {
            if (component->Has(Drawn) && component->IsActive())
                static_cast<Drawable&>(*component).OnReparent();
        }
    });
}

void SortingGroup::Add(Drawable& drawable) {
    _members.Add(drawable);
    // The group's bounds may have changed with its members, so the set outside has to read them
    // again.
    Drawable::Change();
}

void SortingGroup::Remove(Drawable& drawable) {
    _members.Remove(drawable);
    Drawable::Change();
}

void SortingGroup::Change(Drawable& drawable) {
    _members.Change(drawable);
    Drawable::Change();
}

}  // namespace engine
