/*
 * Fills a price cloud for debris and keeps it clear of the HUD. ShowStart sets prices, look and
 * progress; SetPosition places the cloud within the free area, or closes it when a position is
 * lost. After the main target's cloud has appeared, ShowEnd may ask for a camera move that brings
 * cloud and debris into view.
 */
#include "ui/tooltips/DebrisTooltip.h"

#include "core/types/GameValue.h"
#include "engine/render/Camera.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiRect.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/SafeArea.h"

namespace game {

static const Components<DebrisTooltipMediator> components;

namespace {

// What the HUD, a tenth of the screen at each edge, leaves free; in the world of the user interface.
Rect FreeArea() {
    const Rect view = Camera::Ui().View();
    const Edges insets = SafeArea::Insets();
    // Insets are in screen units. With a view 10 high and a screen height of 1000, an inset of 50
    // becomes 0.5, and the HUD's tenth adds 1.
    const float unit = view.Height / SafeArea::SCREEN_HEIGHT();
    const Vec2 hud = view.Size() * 0.1f;
    return Rect::Between(view.Min() + Vec2{insets.Left, insets.Bottom} * unit + hud,
                         view.Min() + view.Size() - Vec2{insets.Right, insets.Top} * unit - hud);
}

}  // namespace

void DebrisTooltipMediator::Bind(Binder& bind) {
    TooltipMediator::Bind(bind);
    bind("_defaultPrice", _defaultPrice)("_bonusHandler", _bonusHandler);
    bind("_destroyProgressContainer", _destroyProgressContainer);
    // The same name is bound twice: once as the object to switch on and off, once as the pool that
    // fills it.
    bind("_destroyProgressContainer", _destroyProgressItemPool);
    _canvasGroup = &bind.Needs<CanvasGroup>();
}

void DebrisTooltipMediator::ShowStart() {
    const DebrisTooltipData& data = Data();
    _bonusHandler->SetActive(data.ReducedPrice < data.PriceValue);
    _defaultPrice->SetText(std::to_string(data.PriceValue));
    _label->SetText(std::to_string(data.ReducedPrice));
    SetIcon(NameOf(data.PriceResources));

    SetScale(data.IsMainTarget ? 1 : 0.75f);
    _canvasGroup->SetAlpha(data.IsMainTarget ? 1 : 0.6f);
    if (data.IsMainTarget) {
        // Siblings are drawn in order, so the chosen cloud lies over its neighbours and the others
        // go beneath.
        Object().SetAsLastSibling();
    } else {
        Object().SetAsFirstSibling();
    }

    const bool hasProgress = data.MaxStatesCount > 1;
    _destroyProgressContainer->SetActive(hasProgress);
    // One toggle per state, the first CurrentStateCount of them on: 3 states with 1 done give on,
    // off, off.
    for (int i = 0; hasProgress && i < data.MaxStatesCount; ++i)
        _destroyProgressItemPool->Get<Toggle>()->SetOnSilently(i < data.CurrentStateCount);
}

void DebrisTooltipMediator::ShowEnd() {
    if (Data().IsMainTarget && Data().MoveCamera) CheckCameraPosition();
}

void DebrisTooltipMediator::HideStart() {
    _destroyProgressItemPool->ReleaseAllInstances();
}

Vec2 DebrisTooltipMediator::Size() const {
    return Object().World().Around(Object().Rectangle()->Area()).Size();
}

void DebrisTooltipMediator::SetPosition() {
    const auto top = Data().Anchor.Position();
    const auto low = UIAnchor::FromLocation(Data().LowPosition);
    if (!top || !low) return CloseSelf();
    const float highest = FreeArea().Top() - Size().Y;
    if (top->Y <= highest) {
        Object().SetWorldPosition(*top);
    } else {
        // If the free area ends at 9 and the cloud is 2 high, highest is 7. An anchor at 8 is
        // lowered to 7, unless the foot is above that, say at 7.5: then the cloud goes to the
        // foot.
        Object().SetWorldPosition(highest < low->Y ? *low : Vec2{top->X, highest});
    }
}

void DebrisTooltipMediator::CheckCameraPosition() const {
    const auto top = Data().Anchor.Position();
    const auto low = UIAnchor::FromLocation(Data().LowPosition);
    if (!top || !low) return;

    const Rect view = Camera::Ui().View(), free = FreeArea();
    const Vec2 size = Size();
    // Built from the anchor, not from where SetPosition has put the cloud, so the camera makes
    // room for its proper place.
    const Rect cloud{top->X - size.X / 2, top->Y, size.X, size.Y};
    Vec2 offset;
    if (cloud.Top() > free.Top()) offset.Y += free.Top() - cloud.Top();
    // The foot and the sides count once they leave the view, but are then brought to the edge of
    // the free area, inside the HUD's margin.
    if (low->Y < view.Y) offset.Y += free.Y - low->Y;
    if (cloud.X < view.X) offset.X += free.X - cloud.X;
    if (cloud.Right() > view.Right()) offset.X += free.Right() - cloud.Right();
    if (offset.Length() < 1e-5f) return;
    const Vec2 moved{offset.X / view.Width, offset.Y / view.Height};
    // The offset says how the picture should shift, so the camera goes the other way. To lower it
    // by 1 in a view 10 high, the new centre is at 0.6 of the height.
    Data().MoveCamera(Camera::Main()->ViewportToWorld(Vec2{0.5f, 0.5f} - moved));
}

}  // namespace game
