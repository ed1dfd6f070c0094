#pragma once

#include "core/Game.h"
#include "engine/scene/Component.h"
#include "ui/UIAnchor.h"

namespace game {

// Keeps a part of a window at something on the map, while that or the camera moves. Near the edge of the
// screen it stays in sight.
class AnchoredPanel : public Component {
public:
    void Follow(const UIAnchor& anchor);

    void OnLateUpdate() override { Place(); }
    LateOrder GetLateOrder() const override { return LateOrder::FollowsWorld; }

private:
    void Place();

    UIAnchor _anchor;
};

// Puts a panel over a control, with its pivot at the middle of the control's upper edge, and no further to
// the side than the panel's parent reaches.
void PlaceAbove(SceneObject& panel, const SceneObject& control);
// The same at the middle of the right edge. The panel stays within its parent.
void PlaceBeside(SceneObject& panel, const SceneObject& control);

}  // namespace game
