#pragma once

#include "core/Game.h"
#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollArea.h"

namespace game {

// Shades the edges of a scrolling list beyond which there is more. Stands on an object around the list; each
// of "_topShadow", "_bottomShadow", "_leftShadow" and "_rightShadow" may be missing.
class ScrollShadowHandler : public Component {
public:
    void ShowShadows() { _areShown = true; }
    void HideShadows() { _areShown = false; }

    void Bind(Binder& bind) override;
    void OnLateUpdate() override;

private:
    Ref<ScrollArea> _scroll;
    Ref<Image> _topShadow, _bottomShadow, _leftShadow, _rightShadow;
    bool _areShown = true;
};

}  // namespace game
