#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "core/managers/ManagersBinder.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/SoftMask.h"
#include "scenarios/guidance/LessonView.h"
#include "scenarios/records/GuidanceActs.h"

namespace game {

class MapObjectBase;

// Darkens the screen but for a hole. In the template of masks, "QV_UI_UserActionMask".
class UserActionMaskView : public LessonView {
public:
    using Place = std::function<std::optional<Vec2>()>;  // none when the target is gone
    using Area = std::function<Rect()>;                  // in the world of the user interface
    using Tap = std::function<void(PointerEvent&)>;

    // The hole opens after a few frames, when everything has found its place, and follows a target that still
    // moves, as the HUD does when it comes back. It shows the whole of a control, however long its text is,
    // and the area `more`.
    void Show(const UserActionMaskDataPackage& data, std::shared_ptr<const Sprite> shape,
              const SceneObject& target, Place place, Tap tap, Area more = {});
    void FadeOut();
    // Whether it catches all touches.
    void SetRaycastTarget(bool blocks) { _background->TakesTouches = blocks; }

    std::vector<Rect> Places() const override;
    void Remind() override;  // the hole closes in

    void Bind(Binder& bind) override;
    void OnLateUpdate() override;
    void OnPointerClick(PointerEvent& event) override;

private:
    Routine OpenHole(UserActionMaskDataPackage data, Place place, Area more);
    Vec2 SizeFor(const UserActionMaskDataPackage& data) const;

    Ref<SoftMask> _background;
    Ref<Image> _draggableMaskImage;
    Ref<const SceneObject> _target;
    Tap _clickCallback;
    bool _isLeaving = false;
    float _opening = 1;  // of the hole, as a part of its size
    Tween _closing;
};

// Shows the player where to tap. While it blocks the screen, only taps on the target reach the game, each as
// the player's own press and release. Fingers slip, and some tap the arrow, so a tap counts wherever it is
// light.
class ShowMaskAction : public ManagersBinder {
public:
    ~ShowMaskAction() override { Hide(); }

    void ShowOn(const UserActionMaskDataPackage& data, const MapObjectBase& object, bool blockScreen);
    void TryShow(const UserActionMaskDataPackage& data, const SceneObject& target,
                 UserActionMaskView::Place place, bool blockScreen, UserActionMaskView::Area more = {});
    void Hide();
    // For when the player has done what was asked. The mask fades while the next one comes, so that the
    // screen doesn't flash.
    void FadeOut();
    // Shows the mask only for a moment, around a control that is to be dragged.
    void Flash(const SceneObject& control);

    // A further condition for taps on the target.
    std::function<bool(const PointerEvent&)> OnClickExtraCondition;

private:
    void OnClick(PointerEvent& event) const;
    bool IsOnTarget(const PointerEvent& event) const;
    bool IsLit(Vec2 point) const;

    Ref<UserActionMaskView> _view;
    Ref<SceneObject> _target;
};

}  // namespace game
