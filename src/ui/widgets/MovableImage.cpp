/*
 * Turns pointer events into holds, taps and drags of a picture, and tells listeners about them. In
 * the base class a press starts a timer for the hold, a drag or a release stops it, and the
 * release puts a movable picture back. The list version runs before the base handlers and decides
 * who gets the drag: the ScrollList while `_scrollRect` is set, the picture otherwise. All list
 * pictures share one static reference to the picture that is pressed.
 */
#include "ui/widgets/MovableImage.h"

#include <cmath>
#include <utility>

#include "engine/Engine.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<MovableImage, MovableImageWithScroller> components;

constexpr float PointerDownTweenDuration = 0.1f;
constexpr float PointerDownTweenSize = 1.05f;

void MovableImage::Bind(Binder& bind) {
    bind("holdDelay", _holdDelay);
    _image = &bind.Needs<Image>();
    _layoutElement = Object().Get<LayoutElement>();
}

void MovableImage::OnEnable() {
    _defaultPosition = Object().Rectangle()->AnchoredPosition();
}

void MovableImage::OnDisable() {
    StopHolding();
    StopGrowing();
    ResetObjectToDefault();
    _canMove = true;
    _isHeld = false;
    _pointerDown.RemoveAll();
    _drag.RemoveAll();
    _pointerUp.RemoveAll();
    _beginDrag.RemoveAll();
    _endDrag.RemoveAll();
}

void MovableImage::ResetObjectToDefault() {
    _image->TakesTouches = true;
    Object().Rectangle()->SetAnchoredPosition(_defaultPosition);
    if (_layoutElement) _layoutElement->SetIgnored(false);
}

void MovableImage::OnPointerDown(PointerEvent&) {
    _isHeld = true;
    Engine::Tweens().Scale(&Object(), PointerDownTweenSize, PointerDownTweenDuration);
    if (_canMove) {
        // So that the pointer finds what the picture is held over, and not the picture.
        _image->TakesTouches = false;
        // Read anew at each press, as the picture may have moved since OnEnable; the reset on
        // release returns it here.
        _defaultPosition = Object().Rectangle()->AnchoredPosition();
        if (_layoutElement) _layoutElement->SetIgnored(true);
        _holding = Engine::Tweens().Delay(this, _holdDelay, [this] { Hold(); }).Unscaled();
    }
    _pointerDown.Invoke(*this);
    // A locked picture has no timer, so its hold follows the press within the same call.
    if (!_canMove) Hold();
}

void MovableImage::StopGrowing() {
    Engine::Tweens().Kill(&Object());  // also a punch, which would return to the grown size
    Object().SetLocalScale({1, 1});
}

void MovableImage::Hold() {
    StopHolding();
    _hold.Invoke(!_canMove);
}

void MovableImage::OnBeginDrag(PointerEvent&) {
    StopHolding();
    StopGrowing();
    if (_canMove) _beginDrag.Invoke();
}

void MovableImage::OnDrag(PointerEvent& event) {
    if (!_canMove || !_isHeld) return;
    // A local position is measured in the parent, so the screen point is converted by the parent's
    // rectangle.
    const Vec2 at = Object().Parent()->Rectangle()->FromScreen(event.Position);
    Object().SetLocalPosition({at.X, at.Y, Object().LocalPosition().Z});
    _drag.Invoke(event);
}

void MovableImage::OnEndDrag(PointerEvent&) {
    _endDrag.Invoke();
}

void MovableImage::OnPointerUp(PointerEvent&) {
    // OnDisable clears `_isHeld`, so a release that comes after the picture was hidden reports
    // nothing.
    if (!std::exchange(_isHeld, false)) return;
    StopGrowing();
    _pointerUp.Invoke();
    // The timer still runs only when neither a drag nor the full delay has stopped it, which makes
    // this a short tap.
    if (_holding.IsRunning()) {
        StopHolding();
        _shortTap.Invoke(!_canMove);
    }
    if (_canMove) ResetObjectToDefault();
}

// --- in a list ---

constexpr float HorizontalInputDelta = 5;  // pixels in favour of scrolling
constexpr float ScrollDelay = 0.4f;

Ref<MovableImageWithScroller>& MovableImageWithScroller::Current() {
    static Ref<MovableImageWithScroller> current;
    return current;
}

void MovableImageWithScroller::SetLock(bool locked) {
    if (auto* grayscale = Object().Get<GrayscaleSwitcher>()) grayscale->Switch(locked);
    SetCanMove(!locked);
    // Replaces the "holdDelay" of the template, whether the picture is locked or freed.
    SetHoldDelay(0.5f);
}

void MovableImageWithScroller::OnPointerDown(PointerEvent& event) {
    if (Current() && !IsCurrent()) return;  // another finger has one
    _scrollRect = Object().GetInParents<ScrollList>();
    // From here on a null `_scrollRect` means that any drag belongs to the picture.
    if (_scrollRect && (_isListStill || !_scrollRect->HasMore())) {
        _scrollRect = nullptr;
    } else if (_scrollRect && _scrollRect->IsMoving()) {
        return;  // the list still glides, and the finger only stops it
    }
    Current() = this;
    MovableImage::OnPointerDown(event);
}

void MovableImageWithScroller::OnBeginDrag(PointerEvent& event) {
    StopGrowing();
    if (!_scrollRect) {
        _isDragged = IsCurrent();
        if (_isDragged) MovableImage::OnBeginDrag(event);
        return;
    }
    _scrollRect->OnPotentialDrag(event);
    _scrollRect->OnBeginDrag(event);
    if (!_scrollRect->IsMoving()) {
        // Once this delay has passed, OnDrag keeps scrolling even when the finger turns up or
        // down.
        _scrollDelay = Engine::Tweens().Delay(this, ScrollDelay, [this] { StartScrolling(); }).Unscaled();
    }
}

void MovableImageWithScroller::StartScrolling() {
    _isScrolling = true;
    _scrollingStart.Invoke();
}

void MovableImageWithScroller::OnDrag(PointerEvent& event) {
    _updateItemPosition.Invoke();
    StopHolding();
    if (!_scrollRect) {
        if (_isDragged) MovableImage::OnDrag(event);
        return;
    }
    const Vec2 way = event.Position - event.PressPosition;
    // A way of (10, 14) gives 15 > 14 and scrolls; (10, 15) gives 15 > 15, which fails, and the
    // picture comes out.
    if (_isScrolling || std::abs(way.X) + HorizontalInputDelta > std::abs(way.Y)) {
        _scrollRect->OnDrag(event);
        return;
    }
    // The list has to end its drag before the reference is dropped, since OnPointerUp could no
    // longer tell it.
    _scrollRect->OnEndDrag(event);
    _scrollRect->StopMoving();
    _scrollRect = nullptr;
    _scrollDelay.Kill();
    // With `_scrollRect` null this now takes the first branch and starts dragging the picture,
    // provided that it is the current one.
    OnBeginDrag(event);
}

void MovableImageWithScroller::OnEndDrag(PointerEvent& event) {
    if (std::exchange(_isDragged, false)) MovableImage::OnEndDrag(event);
}

void MovableImageWithScroller::OnPointerUp(PointerEvent& event) {
    _scrollDelay.Kill();
    if (IsCurrent()) {
        MovableImage::OnPointerUp(event);
        Current() = nullptr;
    }
    _isScrolling = false;
    if (const Ref<ScrollList> list = std::exchange(_scrollRect, nullptr)) list->OnEndDrag(event);
}

void MovableImageWithScroller::OnDisable() {
    _scrollDelay.Complete();
    _isScrolling = _isDragged = _isListStill = false;
    // Has to come before the RemoveAll calls below, which would leave nobody to hear it.
    if (_scrollRect) _scrollForceStop.Invoke();
    _scrollRect = nullptr;
    if (IsCurrent()) Current() = nullptr;
    MovableImage::OnDisable();
    _updateItemPosition.RemoveAll();
    _scrollingStart.RemoveAll();
    _scrollForceStop.RemoveAll();
}

}  // namespace game
