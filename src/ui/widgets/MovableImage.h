#pragma once

#include "core/events/OneListener.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollList.h"
#include "ui/widgets/Widgets.h"

namespace game {

// A picture that the finger can take along, out of a window or the HUD, to do something on the map. It grows
// a little when it is touched. When it is let go, it is back in its place.
class MovableImage : public Component {
public:
    Listeners<MovableImage&>& OnImagePointerDown() { return _pointerDown; }
    Listeners<PointerEvent&>& OnImageDrag() { return _drag; }
    Listeners<>& OnImagePointerUp() { return _pointerUp; }
    Listeners<>& OnImageBeginDrag() { return _beginDrag; }
    Listeners<>& OnImageEndDrag() { return _endDrag; }
    // Both tell whether the picture is locked in its place. A locked one counts as held at once.
    Listeners<bool>& OnImageHold() { return _hold; }
    Listeners<bool>& OnImageShortTap() { return _shortTap; }  // released before it counted as held

    Image& GetImage() const { return *_image; }
    void SetCanMove(bool canMove) { _canMove = canMove; }
    void SetHoldDelay(float seconds) { _holdDelay = seconds; }
    void ResetObjectToDefault();

    // "holdDelay" in seconds
    void Bind(Binder& bind) override;
    void OnEnable() override;
    // Back in place, free to move, and without listeners but those for holds and taps.
    void OnDisable() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

protected:
    bool CanMove() const { return _canMove; }
    void StopHolding() { _holding.Kill(); }
    void StopGrowing();

private:
    void Hold();

    Ref<Image> _image;
    Ref<LayoutElement> _layoutElement;
    bool _canMove = true;
    bool _isHeld = false;  // no longer once it was hidden, though the finger may still be down
    float _holdDelay = 0.5f;
    Vec2 _defaultPosition;
    Tween _holding;

    OneListener<MovableImage&> _pointerDown;
    OneListener<PointerEvent&> _drag;
    OneListener<> _pointerUp;
    OneListener<> _beginDrag;
    OneListener<> _endDrag;
    OneListener<bool> _hold;
    OneListener<bool> _shortTap;
};

// A picture in a horizontal list. A finger that moves sideways scrolls the list, if that has more to show;
// any other move takes the picture out. Only one picture can be held at a time.
class MovableImageWithScroller : public MovableImage {
public:
    Listeners<>& OnUpdateItemPosition() { return _updateItemPosition; }  // with each move of the finger
    Listeners<>& OnScrollingStart() { return _scrollingStart; }    // the list has been dragged for a while
    Listeners<>& OnScrollForceStop() { return _scrollForceStop; }  // the picture was hidden under the finger

    // Until the picture is hidden, any move takes it out of the list.
    void KeepListStill() { _isListStill = true; }
    bool IsLocked() const { return !CanMove(); }
    // A locked one is grey, where the template has a "GrayscaleSwitcher" beside it.
    void SetLock(bool locked);

    void OnDisable() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    bool IsCurrent() const { return Current() == Ref<MovableImageWithScroller>(this); }
    static Ref<MovableImageWithScroller>& Current();
    void StartScrolling();

    Ref<ScrollList> _scrollRect;  // while the drag belongs to it
    bool _isListStill = false;
    bool _isScrolling = false;
    bool _isDragged = false;  // out of the list
    Tween _scrollDelay;

    OneListener<> _updateItemPosition;
    OneListener<> _scrollingStart;
    OneListener<> _scrollForceStop;
};

}  // namespace game
