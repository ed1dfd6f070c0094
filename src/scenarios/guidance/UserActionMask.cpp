#include "scenarios/guidance/UserActionMask.h"

#include <utility>

#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "content/resources/SpriteResources.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/objects/MapObjectBase.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "ui/UILayers.h"

namespace game {

static const Components<UserActionMaskView> components;

void UserActionMaskView::Bind(Binder& bind) {
    bind("_background", _background)("_draggableMaskImage", _draggableMaskImage);
}

void UserActionMaskView::OnPointerClick(PointerEvent& event) {
    // The tap may be the last thing that the mask was there for.
    if (const Tap callback = _clickCallback) callback(event);
}

void UserActionMaskView::Show(const UserActionMaskDataPackage& data, std::shared_ptr<const Sprite> shape,
                              Place place, Tap tap) {
    _clickCallback = std::move(tap);
    _draggableMaskImage->SetSprite(std::move(shape));
    _background->HasHole = false;
    StartRoutine(OpenHole(data, std::move(place)));
}

Routine UserActionMaskView::OpenHole(UserActionMaskDataPackage data, Place place) {
    for (int i = 0; i < 3; ++i)
        co_await EndOfFrame();
    _background->HasHole = true;
    constexpr Image::Mode Modes[] = {Image::Mode::Simple, Image::Mode::Sliced, Image::Mode::Tiled};
    _draggableMaskImage->DrawMode = Modes[size_t(data.BorderMode)];
    SceneObject& hole = _draggableMaskImage->Object();
    if (data.SizeMode == MaskSizeMode::Custom) {
        hole.Rectangle()->SetSizeDelta({float(data.Size.X), float(data.Size.Y)});
    } else {
        _draggableMaskImage->SetNativeSize();
    }
    hole.SetLocalAngle(data.Rotation);
    hole.SetLocalScale(data.Scale);
    while (const auto at = place()) {
        hole.SetLocalPosition(*at + data.Offset);
        co_await EndOfFrame();
    }
}

void ShowMaskAction::TryShow(const UserActionMaskDataPackage& data, const SceneObject& target,
                             UserActionMaskView::Place place, bool blockScreen) {
    Hide();
    if (!data.Enable) return;
    _target = &target;
    _view = ResourcesManager().Prefab().TryGetInstance<UserActionMaskView>(PrefabName::QV_UI_UserActionMask,
                                                                           UILayer::POPUP);
    if (!_view) return;
    _view->Show(data, ResourcesManager().Sprite().TryGet(data.Image), std::move(place),
                whileAlive(this, [this](PointerEvent& event) { OnClick(event); }));
    _view->SetRaycastTarget(blockScreen);
}

void ShowMaskAction::ShowOn(const UserActionMaskDataPackage& data, const MapObjectBase& object,
                            bool blockScreen) {
    TryShow(
        data, object.Object(),
        [this, target = Ref<const MapObjectBase>(&object)] {
            return target ? std::optional(GuidancePoints(*this, UILayer::POPUP).Body(*target)) : std::nullopt;
        },
        blockScreen);
}

void ShowMaskAction::Hide() {
    if (_view) _view->Object().Destroy();
}

void ShowMaskAction::OnClick(PointerEvent& event) const {
    const Ref<SceneObject> target = _target;
    if (!target || !IsUnder(event, *target)) return;
    if (OnClickExtraCondition && !OnClickExtraCondition(event)) return;
    for (const PointerKind kind : {PointerKind::Down, PointerKind::Up, PointerKind::Click})
        if (target) Input::Execute(target.Get(), event, kind);
}

}  // namespace game
