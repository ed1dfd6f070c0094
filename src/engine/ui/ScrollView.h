#pragma once

#include "engine/ui/ScrollArea.h"

namespace engine {

// A window onto a larger rectangle, the node "content", which can be dragged about under it. Put a Mask
// beside it. For long lists see ScrollList.
class ScrollView : public ScrollArea {
public:
    ScrollView() { Vertical = true; }

    UiRect* Content() const { return _content.Get(); }
    void SetContent(UiRect* content) { _content = content; }
    // The content's parent.
    UiRect* Viewport() const;

    // From 0 to 1: x from left to right, y from the bottom (0) to the top (1).
    Vec2 NormalizedPosition();
    void SetNormalizedPosition(Vec2 position);

    // Moves as little as it takes to bring something of the content into view; its upper edge if it is
    // too high for that.
    void Reveal(const UiRect& part);

    Event<Vec2> SCROLLED;  // with the normalized position

    void Bind(Binder& bind) override;  // "horizontal", "vertical", "content"

protected:
    double Position(Axis axis) override;
    double LastPosition(Axis axis) override;
    void MoveTo(Axis axis, double position) override;

private:
    Ref<UiRect> _content;
};

}  // namespace engine
