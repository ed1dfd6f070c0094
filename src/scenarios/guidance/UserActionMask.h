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

    // The hole opens after a few frames, when everything has found its place, and goes along with a target
    // that still moves, as the HUD does when it comes back.
    // It shows the whole of a control, however long its text has made that; and what else there is to it.
    void Show(const UserActionMaskDataPackage& data, std::shared_ptr<const Sprite> shape,
              const SceneObject& target, Place place, Tap tap, Area more = {});
    void FadeOut();
    // Whether it catches all touches.
    void SetRaycastTarget(bool blocks) { _background->TakesTouches = blocks; }

    std::vector<Rect> Places() const override;
    void Remind() override;  // the hole closes in

    void Bind(Binder& bind) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    Routine OpenHole(UserActionMaskDataPackage data, Ref<const SceneObject> target, Place place, Area more);
    Vec2 SizeFor(const UserActionMaskDataPackage& data, const SceneObject* target) const;

    Ref<SoftMask> _background;
    Ref<Image> _draggableMaskImage;
    Tap _clickCallback;
    bool _isLeaving = false;
    float _opening = 1;  // of the hole, as a part of its size
    Tween _closing;
};

// Shows the player where to tap. While it blocks the screen, only taps on the target reach the game, each as
// the player's own press and release.
class ShowMaskAction : public ManagersBinder {
public:
    ~ShowMaskAction() override { Hide(); }

    void ShowOn(const UserActionMaskDataPackage& data, const MapObjectBase& object, bool blockScreen);
    void TryShow(const UserActionMaskDataPackage& data, const SceneObject& target,
                 UserActionMaskView::Place place, bool blockScreen, UserActionMaskView::Area more = {});
    void Hide();
    // After the player has done it. The next one comes meanwhile, so that the screen doesn't flash.
    void FadeOut();
    // Only for a moment, around a control that is to be dragged.
    void Flash(const SceneObject& control);

    // What has to be true of a tap on the target besides.
    std::function<bool(const PointerEvent&)> OnClickExtraCondition;

private:
    void OnClick(PointerEvent& event) const;
    bool IsOnTarget(const PointerEvent& event) const;

    Ref<UserActionMaskView> _view;
    Ref<SceneObject> _target;
    UserActionMaskView::Area _bubble;  // of the target, which is a part of it
};

}  // namespace game
