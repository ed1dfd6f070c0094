/*
 * Reads in each late update how far the content reaches past each edge, and sets the opacity of
 * that edge's shadow from it.
 */
#include "ui/widgets/ScrollShadowHandler.h"

#include <algorithm>

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<ScrollShadowHandler> components;

namespace {

// The shadow has its full strength when at least its own size is hidden.
void Shade(const Ref<Image>& shadow, Axis axis, float hidden) {
    // With 30 units hidden and a shadow 120 long on that axis, the alpha is 0.25; from 120 on it
    // stays at 1.
    if (shadow) shadow->SetAlpha(std::min(hidden / along(axis, shadow->Object().Rectangle()->Size()), 1.f));
}

}  // namespace

void ScrollShadowHandler::Bind(Binder& bind) {
    bind("_scroll", _scroll);
    bind.Optional("_topShadow", _topShadow).Optional("_bottomShadow", _bottomShadow);
    bind.Optional("_leftShadow", _leftShadow).Optional("_rightShadow", _rightShadow);
}

void ScrollShadowHandler::OnLateUpdate() {
    const Edges hidden = _areShown ? _scroll->Hidden() : Edges();
    Shade(_topShadow, Axis::Y, hidden.Top);
    Shade(_bottomShadow, Axis::Y, hidden.Bottom);
    Shade(_leftShadow, Axis::X, hidden.Left);
    Shade(_rightShadow, Axis::X, hidden.Right);
}

}  // namespace game
