#pragma once

#include <span>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/UiRect.h"

namespace engine {

// Layout places rectangles by rules in place of anchors. A group lines up the active children of its
// object; a child has the size that its rectangle was given, unless a LayoutElement or a ContentFitter
// beside it says otherwise. It runs once a frame, before drawing, for what has changed since; where a
// result is needed at once, UiRect::UpdateLayout gives it.

// What the layout looks at: the base of all components below, and of those that have a content with a
// size of its own (texts, pictures).
class LayoutPart {
public:
    virtual ~LayoutPart() = default;

    // The size of the content along the axis. Heights are asked for when the widths are settled.
    virtual float ContentSize(Axis) const { return 0; }
};

// Distances from the four edges; in templates [left, bottom, right, top].
struct Edges {
    float Left = 0, Bottom = 0, Right = 0, Top = 0;

    float Before(Axis axis) const { return axis == Axis::X ? Left : Bottom; }
    float Total(Axis axis) const { return axis == Axis::X ? Left + Right : Bottom + Top; }
};
void ReadValue(const Json& json, Edges& value);

// What an object asks of the group above it.
class LayoutElement : public Component, public LayoutPart {
public:
    void Bind(Binder& bind) override;

    // An ignored object stays where it is, and the others close up.
    bool IsIgnored() const { return _ignored; }
    void SetIgnored(bool ignored);
    // Its place stays free while it is switched off.
    bool KeepsPlace() const { return _keepsPlace; }

    // The size that the layout gives the object in place of its own; a negative value leaves that side alone.
    Vec2 PreferredSize() const { return _preferred; }
    void SetPreferredSize(Vec2 size);
    // The object gets no smaller than this, but down to it when the group lacks room.
    Vec2 MinSize() const { return _min; }
    // The object's share of the room that is left over.
    Vec2 Flexible() const { return _flexible; }

private:
    template <class T>
    void Set(T& field, T value);

    bool _ignored = false;
    bool _keepsPlace = false;
    Vec2 _preferred{-1, -1}, _min{-1, -1}, _flexible;
};

// Gives its rectangle the size of the content: of the text, the picture or the group beside it.
class ContentFitter : public Component, public LayoutPart {
public:
    void Bind(Binder& bind) override;
    bool Fits(Axis axis) const { return axis == Axis::X ? _width : _height; }

private:
    bool _width = false, _height = false;
};

// The base of what arranges the children of its object.
class LayoutGroup : public Component, public LayoutPart {
public:
    void Bind(Binder& bind) override;

    void SetAlignment(Alignment alignment);

protected:
    friend class LayoutPass;

    // A child in the layout, with what is known about it along the axis that is being laid out.
    struct Item {
        UiRect* Rectangle;
        const LayoutElement* Element;

        float Wanted(Axis axis) const;
        float Min(Axis axis) const;
        float Flexible(Axis axis) const;
        void Place(Axis axis, float start, float size) const;  // from the lower left corner
    };
    std::vector<Item> Items() const;
    virtual void Arrange(Axis axis) = 0;
    void Changed();

    Edges _padding;
    Alignment _alignment;
};

// Children side by side, or one below the other.
class LinearGroup : public LayoutGroup {
public:
    void Bind(Binder& bind) override;
    float ContentSize(Axis axis) const override;

protected:
    explicit LinearGroup(Axis axis) : _axis(axis) {}
    void Arrange(Axis axis) override;

private:
    Axis _axis;
    float _spacing = 0;
    bool _stretch = false;  // children are as thick as the group
};

class HorizontalGroup : public LinearGroup {
public:
    HorizontalGroup() : LinearGroup(Axis::X) {}
};

class VerticalGroup : public LinearGroup {
public:
    VerticalGroup() : LinearGroup(Axis::Y) {}
};

// Cells of one size, row by row from the top left.
class GridGroup : public LayoutGroup {
public:
    void Bind(Binder& bind) override;
    float ContentSize(Axis axis) const override;

protected:
    void Arrange(Axis axis) override;

private:
    int Columns(size_t cells) const;

    Vec2 _cellSize{100, 100};
    Vec2 _spacing;
    int _columns = 0;  // 0: as many as fit
};

}  // namespace engine
