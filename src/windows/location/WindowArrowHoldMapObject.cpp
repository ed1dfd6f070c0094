/*
 * Fills a ring under a held finger and opens the map editor for the object when the ring is full.
 * ShowStart notes the finger's position and the zoom, and each step of the tween compares the
 * present state with them. If the finger has left or the zoom has changed, the window closes and
 * the editor stays shut.
 */
#include "windows/location/WindowArrowHoldMapObject.h"

#include <algorithm>
#include <memory>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/location/WindowEditorMap.h"

namespace game {

static const Windows<WindowArrowHoldMapObjectMediator> windows;

namespace {

constexpr float FillTime = 0.9f;

}  // namespace

void WindowArrowHoldMapObjectView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_arrowHolder", ArrowHolder)("_fill", Fill);
}

void WindowArrowHoldMapObjectMediator::ShowStart() {
    if (const auto touches = Engine::Input().Touches(); !touches.empty()) {
        _heldAt = touches.front().Position;
        // The touch is in screen coordinates, while the ring stands in the world of the UI camera.
        const Vec2 at = Camera::Ui().ScreenToWorld(_heldAt);
        Target().ArrowHolder->SetWorldPosition({at.X, at.Y, 0});
    }
    _zoom = Camera::Main()->OrthographicSize();
    Target().Fill->FillAmount = 0;
    _tween = Engine::Tweens()
                 .Between(this, 0.f, 1.f, FillTime, [this](float amount) { SetFill(amount); })
                 .With(Ease::Linear)
                 .OnComplete(on<&WindowArrowHoldMapObjectMediator::OnFinish>(this));
}

void WindowArrowHoldMapObjectMediator::SetFill(float amount) {
    Target().Fill->FillAmount = amount;
    // The ring goes when the finger does more than tremble, or the map is zoomed: the object wasn't meant.
    const bool isHeld = std::ranges::any_of(Engine::Input().Touches(), [this](const Touch& touch) {
        // One finger that is still down near the starting spot is enough, whatever other touches
        // there are.
        return !touch.IsOver() && Engine::Input().IsOneSpot(touch.Position, _heldAt);
    });
    // An exact comparison will do, because the zoom is compared with a stored copy of itself and
    // not with a computed value.
    if (!isHeld || Camera::Main()->OrthographicSize() != _zoom) CloseSelf();
}

void WindowArrowHoldMapObjectMediator::OnFinish() {
    // SetFill may already have started to close the window, and then the finished tween must not
    // open the editor.
    if (Status() != StatusWindow::Open) return;
    // Copied before CloseSelf, so that the steps after it don't depend on the window's data.
    const Ref<MapObjectBase> object = Data().MapObject;
    CloseSelf();
    // An empty reference closes the ring without opening the editor.
    if (object) {
        WindowsManager().Open(WindowType::UI_Window_EditorMap, std::make_shared<WindowEditorMapData>(object));
    }
}

}  // namespace game
