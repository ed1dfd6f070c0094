/*
 * Works out where a rectangle lies and how large it is from its anchors, pivot and size delta and
 * from the parent's area. Whatever changes one of these ends in Place, which moves the object,
 * stores the size and passes a changed area down to the children. The anchored position is not
 * stored: it is the object's local position less _reference, so the two have to be kept in step.
 * Resize also records the size that was asked for, which the layout can come back to.
 */
#include "engine/ui/UiRect.h"

#include <array>
#include <string_view>

#include "engine/base/Console.h"
#include "engine/render/Camera.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// With Min equal to Max the rectangle hangs on a point and its size delta is its size; where they
// differ it grows with the parent.
struct NamedAnchor {
    std::string_view Name;
    Vec2 Min, Max;
};

constexpr std::array NamedAnchors = {
    NamedAnchor{"center", {0.5f, 0.5f}, {0.5f, 0.5f}}, NamedAnchor{"top", {0.5f, 1}, {0.5f, 1}},
    NamedAnchor{"bottom", {0.5f, 0}, {0.5f, 0}},       NamedAnchor{"left", {0, 0.5f}, {0, 0.5f}},
    NamedAnchor{"right", {1, 0.5f}, {1, 0.5f}},        NamedAnchor{"top-left", {0, 1}, {0, 1}},
    NamedAnchor{"top-right", {1, 1}, {1, 1}},          NamedAnchor{"bottom-left", {0, 0}, {0, 0}},
    NamedAnchor{"bottom-right", {1, 0}, {1, 0}},       NamedAnchor{"stretch", {0, 0}, {1, 1}},
    NamedAnchor{"stretch-top", {0, 1}, {1, 1}},        NamedAnchor{"stretch-bottom", {0, 0}, {1, 0}},
    NamedAnchor{"stretch-left", {0, 0}, {0, 1}},       NamedAnchor{"stretch-right", {1, 0}, {1, 1}},
    NamedAnchor{"stretch-x", {0, 0.5f}, {1, 0.5f}},    NamedAnchor{"stretch-y", {0.5f, 0}, {0.5f, 1}},
};

// An unknown name is logged and gives null, upon which the callers leave their values as they
// were.
const NamedAnchor* FindAnchor(const std::string& name) {
    const auto found = std::ranges::find(NamedAnchors, name, &NamedAnchor::Name);
    if (found != NamedAnchors.end()) return found;
    Console::Error("There is no anchor " + name);
    return nullptr;
}

}  // namespace

void ReadValue(const Json& json, Alignment& value) {
    if (const NamedAnchor* anchor = FindAnchor(json.AsString())) {
        // The middle of the two anchors, so a stretching name works as well: "stretch-top" has (0,
        // 1) and (1, 1), which gives (0.5, 1).
        value = {(anchor->Min.X + anchor->Max.X) / 2, (anchor->Min.Y + anchor->Max.Y) / 2};
    }
}

Vec2 UiRect::FromScreen(Vec2 screen) const {
    return Object().ToLocal(Camera::Ui().ScreenToWorld(screen));
}

void UiRect::Read(const Json& json) {
    const Json& anchor = json["anchor"];
    if (anchor.IsString()) {
        if (const NamedAnchor* found = FindAnchor(anchor.AsString())) {
            _anchorMin = found->Min;
            _anchorMax = found->Max;
        }
    } else if (anchor.IsArray()) {
        // The Rect only carries four numbers here: its Width and Height hold the upper anchor, not
        // a size.
        Rect corners;
        ReadValue(anchor, corners);
        _anchorMin = {corners.X, corners.Y};
        _anchorMax = {corners.Width, corners.Height};
    }
    ReadValue(json["pivot"], _pivot);
    ReadValue(json["size"], _sizeDelta);
    Vec2 position;
    ReadValue(json["at"], position);
    // Offsets win over "size" and "at". Right and top count inwards, hence the minus signs: [20,
    // 20, 20, 20] gives min (20, 20), max (-20, -20) and a size delta of (-40, -40). Stretched in
    // a parent of 400 by 300 that makes 360 by 260.
    if (const Json* given = json.Find("offsets")) {
        Rect offsets;
        ReadValue(*given, offsets);
        const Vec2 min = {offsets.X, offsets.Y};
        const Vec2 max = {-offsets.Width, -offsets.Height};
        _sizeDelta = max - min;
        position = min + _pivot * _sizeDelta;
    }
    Place(position);
    _givenSize = _size;
}

void UiRect::CopyFrom(const UiRect& other) {
    _anchorMin = other._anchorMin;
    _anchorMax = other._anchorMax;
    _pivot = other._pivot;
    _sizeDelta = other._sizeDelta;
    Place(other.AnchoredPosition());
    // Taken from the other and not from _size, which may be a size that the layout gave.
    _givenSize = other._givenSize;
}

Vec2 UiRect::AnchoredPosition() const {
    return Object().LocalPosition().XY() - _reference;
}
Vec2 UiRect::OffsetMin() const {
    return AnchoredPosition() - _pivot * _sizeDelta;
}
Vec2 UiRect::OffsetMax() const {
    return AnchoredPosition() + (Vec2{1, 1} - _pivot) * _sizeDelta;
}

void UiRect::SetAnchors(Vec2 min, Vec2 max) {
    // Measured from the old _reference and applied to the new one: the number stays, while the
    // object moves along with its anchors.
    const Vec2 position = AnchoredPosition();
    _anchorMin = min;
    _anchorMax = max;
    Place(position);
}

void UiRect::SetPivot(Vec2 pivot) {
    const Vec2 position = AnchoredPosition();
    _pivot = pivot;
    Place(position);
}

void UiRect::SetSizeDelta(Vec2 size) {
    Resize(size, AnchoredPosition());
}

void UiRect::SetAnchoredPosition(Vec2 position) {
    Place(position);
}

void UiRect::SetOffsetMin(Vec2 offset) {
    // The upper right corner stays where it is. With offsets of 20 and -20, a new lower offset of
    // 50 gives a size delta of -70; at pivot 0.5 the position becomes 15, and 15 - 35 is -20
    // again.
    const Vec2 size = OffsetMax() - offset;
    Resize(size, offset + _pivot * size);
}

void UiRect::SetSize(Vec2 size) {
    // The size is the room between the anchors plus the delta, so the difference goes into the
    // delta: 360 wide with a delta of -40, set to 300, gets -100.
    SetSizeDelta(_sizeDelta + size - _size);
}

void UiRect::SetSize(Axis axis, float size) {
    Vec2 both = _size;
    along(axis, both) = size;
    SetSize(both);
}

void UiRect::Resize(Vec2 sizeDelta, Vec2 anchoredPosition) {
    const Vec2 before = _sizeDelta;
    _sizeDelta = sizeDelta;
    Place(anchoredPosition);
    // Only a side that changes was given a new size: the other may have its size from the layout.
    if (_sizeDelta.X != before.X) _givenSize.X = _size.X;
    if (_sizeDelta.Y != before.Y) _givenSize.Y = _size.Y;
}

void UiRect::Place(Vec2 anchoredPosition) {
    const UiRect* parent = Object()._parent ? Object()._parent->_rectangle : nullptr;
    const Rect area = parent ? parent->Area() : Rect();
    // For a parent of 400 by 300 with its pivot in the middle, the area starts at (-200, -150),
    // and the anchor "top" lands at (0, 150).
    const Vec2 min = area.Min() + area.Size() * _anchorMin;
    const Vec2 max = area.Min() + area.Size() * _anchorMax;
    _reference = min + (max - min) * _pivot;
    const Vec2 depthless = _reference + anchoredPosition;
    Object().SetLocalPosition({depthless.X, depthless.Y, Object().LocalPosition().Z});

    // The area may change with the pivot alone, and the children hang on the area.
    const Vec2 size = max - min + _sizeDelta;
    // The setters have already overwritten _pivot, so the change shows only against the pivot of
    // the last placing.
    const bool moved = size != _size || _pivot != _placedPivot;
    if (size != _size) MarkLayout();
    _size = size;
    _placedPivot = _pivot;
    // Children live in this object's space and follow a mere move by themselves. Stopping here
    // keeps such a move from running through the whole tree.
    if (!moved) return;
    for (const auto& child : Object().Children()) {
        if (child->_rectangle) child->_rectangle->ParentChanged();
    }
}

}  // namespace engine
