#include "engine/ui/Graphic.h"

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

// Canvases find what they draw in the tree, so nobody needs to be told about a graphic.
class NoSet : public DrawSet {
public:
    void Add(Drawable&) override {}
    void Remove(Drawable&) override {}
    void Change(Drawable&) override {}
} noSet;

}  // namespace

DrawSet& TouchArea::FindSet() const {
    return noSet;
}

void TouchArea::Bind(Binder& bind) {
    bind("touch", TakesTouches)("drag", TakesDrags);
}

void Graphic::Bind(Binder& bind) {
    TouchArea::Bind(bind);
    bind("color", _tint)("material", Look);
}

Rect TouchArea::Area() const {
    return Object().Rectangle()->Area();
}

Rect TouchArea::Bounds() const {
    return Object().World().Around(Area());
}

void Graphic::Resized() {
    Object().Rectangle()->MarkLayout();
}

}  // namespace engine
