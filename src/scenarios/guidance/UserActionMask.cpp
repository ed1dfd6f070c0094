#include "scenarios/guidance/UserActionMask.h"

#include <algorithm>
#include <utility>

#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "ui/TooltipManager.h"
#include "ui/UILayers.h"
#include "ui/UILayersManager.h"

namespace game {

static const Components<UserActionMaskView> components;

void UserActionMaskView::Bind(Binder& bind) {
    bind("_background", _background)("_draggableMaskImage", _draggableMaskImage);
}

void UserActionMaskView::OnPointerClick(PointerEvent& event) {
    // A copy, since the tap may end the act, and FadeOut then clears the callback.
    if (const Tap callback = _clickCallback) callback(event);
}

void UserActionMaskView::Show(const UserActionMaskDataPackage& data, std::shared_ptr<const Sprite> shape,
                              const SceneObject& target, Place place, Tap tap, Area more) {
    _target = &target;
    _clickCallback = std::move(tap);
    _draggableMaskImage->SetSprite(std::move(shape));
    _background->HasHole = false;
    // The screen gets dark only once there is a hole. The template starts "AppearLater" by itself: that is
    // for older programs, which start no animation.
    if (auto* animator = Object().Get<Animator>()) animator->Rewind();
    StartRoutine(OpenHole(data, std::move(place), std::move(more)));
}

Vec2 UserActionMaskView::SizeFor(const UserActionMaskDataPackage& data) const {
    constexpr float Margin = 45;
    const Vec2 size{float(data.Size.X), float(data.Size.Y)};
    if (!_target || !_target->Rectangle()) return size;
    const Vec2 whole =
        (Object().World().Inverse() * _target->World()).Around(_target->Rectangle()->Area()).Size();
    return {std::max(size.X, whole.X + 2 * Margin), std::max(size.Y, whole.Y + 2 * Margin)};
}

Routine UserActionMaskView::OpenHole(UserActionMaskDataPackage data, Place place, Area more) {
    constexpr float Margin = 60;
    for (int i = 0; i < 3; ++i)
        co_await EndOfFrame();
    if (_isLeaving) co_return;
    _background->HasHole = true;
    if (auto* animator = Object().Get<Animator>()) animator->Play("Appear");
    constexpr Image::Mode Modes[] = {Image::Mode::Simple, Image::Mode::Sliced, Image::Mode::Tiled};
    _draggableMaskImage->DrawMode = Modes[size_t(data.BorderMode)];
    SceneObject& hole = _draggableMaskImage->Object();
    if (data.SizeMode == MaskSizeMode::Native) _draggableMaskImage->SetNativeSize();
    hole.SetLocalAngle(data.Rotation);
    while (!_isLeaving) {
        const auto point = place();
        if (!point) break;
        // The mask covers a notch, too, so its middle is elsewhere than the layer's.
        const Vec2 at = *point + data.Offset - Object().LocalPosition().XY();
        if (data.SizeMode == MaskSizeMode::Custom)
            hole.Rectangle()->SetSizeDelta(SizeFor(data));  // a window may still grow
        hole.SetLocalScale(data.Scale * _opening);
        hole.SetLocalPosition(at);
        if (const Rect other = more ? Object().World().Inverse().Around(more()) : Rect(); other.Width > 0) {
            const Vec2 whole = hole.Rectangle()->Size(), half = whole * data.Scale / 2;
            const Rect usual = Rect::Between(at - half, at + half);
            const Rect all = usual.Union({other.X, other.Y, other.Width, other.Height + Margin});
            hole.SetLocalPosition(all.Center());
            hole.SetLocalScale(Vec2{all.Width / whole.X, all.Height / whole.Y} * _opening);
        }
        co_await EndOfFrame();
    }
}

// A button goes with its window. The hole then closes in the same frame, while the mask still fades.
void UserActionMaskView::OnLateUpdate() {
    if (_isLeaving && !(_target && _target->IsActive())) _background->HasHole = false;
}

void UserActionMaskView::FadeOut() {
    constexpr float Time = 0.25f;
    _isLeaving = true;
    _clickCallback = nullptr;
    SetRaycastTarget(false);
    if (auto* animator = Object().Get<Animator>()) animator->Stop();
    Engine::Tweens()
        .Fade(&Object(), 0, Time)
        .With(Ease::InSine)
        .OnComplete([view = Ref<UserActionMaskView>(this)] { view->Object().Destroy(); });
}

std::vector<Rect> UserActionMaskView::Places() const {
    if (!_background->HasHole || _isLeaving) return {};
    const SceneObject& hole = _draggableMaskImage->Object();
    const Rect open = hole.World().Around(hole.Rectangle()->Area());
    const Vec2 size = open.Size() / _opening;  // a hole that closes in is larger, but moves no bubble
    return {Rect::Between(open.Center() - size / 2, open.Center() + size / 2)};
}

void UserActionMaskView::Remind() {
    constexpr float Widest = 3, Time = 0.7f;
    _closing.Kill();
    _closing = Engine::Tweens().Between(this, Widest, 1, Time, [this](float opening) { _opening = opening; });
    _closing.With(Ease::InOutSine);
}

void ShowMaskAction::Flash(const SceneObject& control) {
    constexpr float Time = 1.2f;
    if (_view) return;  // the mask that is there already would blink
    const UserActionMaskDataPackage mask{.Enable = true,
                                         .Image = "Hole_Box",
                                         .BorderMode = MaskBorderMode::Sliced,
                                         .SizeMode = MaskSizeMode::Custom};
    TryShow(
        mask, control,
        [this, target = Ref<const SceneObject>(&control)]() -> std::optional<Vec2> {
            if (!target) return std::nullopt;
            return GuidancePoints(*this, UILayer::POPUP).Control(*target->Rectangle());
        },
        false);
    if (!_view) return;
    _view->Object().SetAsFirstSibling();  // behind the hand
    Engine::Tweens().Delay(_view, Time, [view = _view] { view->Object().Destroy(); });
}

void ShowMaskAction::TryShow(const UserActionMaskDataPackage& data, const SceneObject& target,
                             UserActionMaskView::Place place, bool blockScreen,
                             UserActionMaskView::Area more) {
    Hide();
    if (!data.Enable) return;
    _target = &target;
    _view = ResourcesManager().Prefab().TryGetInstance<UserActionMaskView>(PrefabName::QV_UI_UserActionMask,
                                                                           UILayer::POPUP);
    if (!_view) return;
    _view->Show(data, ResourcesManager().Sprite().TryGet(data.Image), target, std::move(place),
                whileAlive(this, [this](PointerEvent& event) { OnClick(event); }), std::move(more));
    _view->SetRaycastTarget(blockScreen);
}

void ShowMaskAction::ShowOn(const UserActionMaskDataPackage& data, const MapObjectBase& object,
                            bool blockScreen) {
    TryShow(
        data, object.Object(),
        [this, target = Ref<const MapObjectBase>(&object)] {
            return target ? std::optional(GuidancePoints(*this, UILayer::POPUP).Body(*target)) : std::nullopt;
        },
        blockScreen,
        [this, target = Ref<const MapObjectBase>(&object)] {
            const auto bubble = target ? TooltipManager().AreaOver(*target) : std::nullopt;
            if (!bubble || bubble->Width == 0) return Rect();
            // Down to the middle of the object, so that there is no gap between them.
            const Vec2 body = UILayersManager()
                                  .GetLayer(UILayer::POPUP)
                                  .Object()
                                  .ToWorld(GuidancePoints(*this, UILayer::POPUP).Body(*target));
            return bubble->Union({body.X, body.Y});
        });
}

void ShowMaskAction::Hide() {
    if (_view) _view->Object().Destroy();
}

void ShowMaskAction::FadeOut() {
    const Ref<UserActionMaskView> view = std::exchange(_view, {});
    if (!view) return;
    // A tapped building may open a window, which then comes in front of the darkness and its hole.
    if (_target && !_target->Rectangle()) UILayersManager().GetLayer(UILayer::HUD).Add(*view);
    view->FadeOut();
}

bool ShowMaskAction::IsOnTarget(const PointerEvent& event) const {
    return _target && (IsUnder(event, *_target) || IsLit(Camera::Ui().ScreenToWorld(event.Position)));
}

// In the hole, which also shows a bubble over the target, on the arrow, or just below them.
bool ShowMaskAction::IsLit(Vec2 point) const {
    constexpr float Reach = 0.45f;  // of the size: the corners of a hole are dark, and so is its rim
    constexpr float Below = 0.4f;   // most thumbs come down a little low
    for (const LessonView* view : UILayersManager().GeneralCanvas().Object().GetAllInChildren<LessonView>()) {
        for (const Rect& place : view->Places()) {
            const Vec2 way = point - place.Center() + Vec2{0, Below / 2};
            if (Vec2{way.X / place.Width, way.Y / (place.Height + Below)}.Length() < Reach) return true;
        }
    }
    return false;
}

void ShowMaskAction::OnClick(PointerEvent& event) const {
    const Ref<SceneObject> target = _target;
    if (!IsOnTarget(event) || (OnClickExtraCondition && !OnClickExtraCondition(event))) {
        if (_view) LessonView::RemindAll(_view->Object());
        return;
    }
    for (const PointerKind kind : {PointerKind::Down, PointerKind::Up, PointerKind::Click})
        if (target) Input::Execute(target.Get(), event, kind);
}

}  // namespace game
