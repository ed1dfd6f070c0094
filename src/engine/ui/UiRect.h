#pragma once

#include <string_view>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {

class Json;

enum class Axis : uint8_t { X, Y };

inline float& along(Axis axis, Vec2& v) {
    return axis == Axis::X ? v.X : v.Y;
}
inline float along(Axis axis, const Vec2& v) {
    return axis == Axis::X ? v.X : v.Y;
}

// The rectangle of an object in the user interface, in canvas units. Its edges hang on two anchors,
// given as fractions of the parent's rectangle; the object's position is that of its pivot. In a
// template:
//
//     "rect": {"anchor": "stretch", "offsets": [20, 20, 20, 20]}      left, bottom, right, top
//     "rect": {"anchor": "top", "at": [0, -40], "size": [300, 80], "pivot": [0.5, 1]}
//
// An anchor is a name (center, top, bottom, left, right, top-left, ..., stretch, stretch-top,
// stretch-bottom, stretch-left, stretch-right, stretch-x, stretch-y) or [min x, min y, max x, max y].
class UiRect final : public Component {
public:
    void Read(const Json& json);
    void CopyFrom(const UiRect& other);

    // In the object's own space, where its pivot is the origin.
    Rect Area() const { return {-_pivot.X * _size.X, -_pivot.Y * _size.Y, _size.X, _size.Y}; }
    Vec2 Size() const { return _size; }
    // A point of the screen, in pixels, in the object's own space; and whether it lies in the rectangle.
    Vec2 FromScreen(Vec2 screen) const;
    bool ContainsScreen(Vec2 screen) const { return Area().Contains(FromScreen(screen)); }

    Vec2 AnchorMin() const { return _anchorMin; }
    Vec2 AnchorMax() const { return _anchorMax; }
    Vec2 Pivot() const { return _pivot; }
    Vec2 SizeDelta() const { return _sizeDelta; }  // how much larger it is than the room between the anchors
    Vec2 AnchoredPosition() const;                 // of the pivot, from its place between the anchors
    Vec2 OffsetMin() const;                        // of the lower left corner from the lower anchor
    Vec2 OffsetMax() const;                        // of the upper right corner from the upper anchor

    void SetAnchors(Vec2 min, Vec2 max);
    void SetPivot(Vec2 pivot);
    void SetSizeDelta(Vec2 size);
    void SetAnchoredPosition(Vec2 position);
    void SetOffsetMin(Vec2 offset);
    void SetOffsets(Vec2 min, Vec2 max) { Resize(max - min, min + _pivot * (max - min)); }
    // Gives the rectangle this size, whatever its anchors are.
    void SetSize(Vec2 size);
    void SetSize(Axis axis, float size);

    // --- layout; see Layout.h for what takes part in it ---

    // To be called when something that the layout depends on has changed: it is done anew before the frame is
    // drawn. Changes of the tree and of rectangles are noticed without this call.
    void MarkLayout();
    // Lays out the rectangle and all below it now, also while it is inactive. Costs next to nothing when
    // nothing has changed.
    void UpdateLayout();

private:
    friend class LayoutGroup;
    friend class LayoutPass;
    friend class SceneObject;

    void ParentChanged() { Place(AnchoredPosition()); }
    void Place(Vec2 anchoredPosition);
    void Resize(Vec2 sizeDelta, Vec2 anchoredPosition);

    Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f};
    Vec2 _pivot{0.5f, 0.5f};
    Vec2 _sizeDelta;
    Vec2 _size;
    Vec2 _placedPivot;
    Vec2 _reference;  // the pivot's place between the anchors, in the parent's space

    // The layout replaces the size that the rectangle was given, but comes back to it.
    Vec2 _givenSize;
    Vec2 _wantedSize;  // what the layout found last
    enum : uint8_t { Clean = 0, Below = 1, Here = 2 };
    uint8_t _layout = Here;  // an active rectangle with a change has the mark Below on all above it
};

// A place within a rectangle as fractions from its lower left corner, by its name in templates
// ("top-left", "center", ...).
struct Alignment : Vec2 {
    constexpr Alignment(float x = 0.5f, float y = 0.5f) : Vec2{x, y} {}
};
void ReadValue(const Json& json, Alignment& value);

}  // namespace engine
