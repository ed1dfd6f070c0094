#pragma once

#include "engine/render/Drawable.h"
#include "engine/render/Painter.h"
#include "engine/scene/Tinted.h"
#include "engine/ui/Layout.h"

namespace engine {

// What a pointer can hit in the user interface: the rectangle of its object. By itself it is not seen.
class TouchArea : public Drawable {
public:
    // Transparent areas take touches, too.
    bool TakesTouches = true;
    bool TakesDrags = true;  // else a drag that begins here moves the list around it, or what lies behind
    // A point in the object's own space.
    virtual bool Contains(Vec2 point) const { return Area().Contains(point); }

    void Bind(Binder& bind) override;  // "touch", "drag"
    void Draw(Painter&) override {}
    Rect Bounds() const override;

protected:
    Rect Area() const;

private:
    DrawSet& FindSet() const override;
};

// The base of pictures and texts, which fill the rectangle of their object.
class Graphic : public TouchArea, public LayoutPart, public Tinted {
public:
    Color GetTint() const override { return _tint; }
    void SetTint(Color tint) override { _tint = tint; }
    void SetAlpha(float alpha) { SetTint(GetTint().WithAlpha(alpha)); }

    Material Look = Material::Normal;
    // Drawn grey whatever its look, by a control that can't be used.
    bool Greyed = false;

    void Bind(Binder& bind) override;  // "color", "material"

protected:
    Material DrawnLook() const { return Greyed ? Material::Grey : Look; }
    // To be called when the content has got another size.
    void Resized();

private:
    Color _tint;
};

}  // namespace engine
