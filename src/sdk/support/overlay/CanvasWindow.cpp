/*
 * Passes button clicks on as events and, at each update, fits the panel into the uncovered part of
 * the screen. The last area and screen size are remembered, so the panel is laid out again only
 * when one of them changes. The header's height is set at once or by a tween, and the body's upper
 * edge follows it.
 */
#include "sdk/support/overlay/CanvasWindow.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"

namespace KelvorinSDK {

using engine::Engine;
using engine::Vec2;

void CanvasWindow::Bind(engine::Binder& bind) {
    Window::Bind(bind);
    bind("_panel", _panel)("_headerContainer", _headerContainer)("_bodyContainer", _bodyContainer)(
        "_serviceWindowsContainer", _serviceWindowsContainer)("_backButton", _backButton)(
        "_quitButton", _quitButton)("_maxWidth", _maxWidth);
    bind("_conformTop", _conformTop)("_conformBottom", _conformBottom);
    bind.Optional("_overlayButton", _overlayButton).Optional("_blackScreen", _blackScreen);
}

void CanvasWindow::OnCreate() {
    _backButton->CLICK.Add(engine::on<&CanvasWindow::OnBackClick>(this));
    _quitButton->CLICK.Add(engine::on<&CanvasWindow::OnQuitClick>(this));
    if (_overlayButton) _overlayButton->CLICK.Add(engine::on<&CanvasWindow::OnOverlayClick>(this));
}

void CanvasWindow::OnUpdate() {
    Fit();
    if (Engine::Input().WentDown(engine::Key::Escape)) OnBackClick();
}

// Within what neither a notch nor the keyboard covers. While a finger is down nothing moves: pressing a
// button ends the typing, and the button must still be there when it is let go.
void CanvasWindow::Fit() {
    if (!Engine::Input().Touches().empty()) return;
    const engine::Vec2Int screen = Engine::Renderer().ScreenSize();
    engine::Rect area = Engine::Renderer().SafeArea();
    const float top = _conformTop ? area.Top() : float(screen.Y);
    // Y counts from the bottom. The larger one wins, they don't add up: a margin of 34 under a
    // keyboard of 300 gives 300.
    area.Y = std::max(_conformBottom ? area.Y : 0, Engine::Input().KeyboardHeight());
    area.Height = top - area.Y;
    if (area == _safeArea && screen == _screen) return;
    _safeArea = area;
    _screen = screen;
    const Vec2 canvas = Object().Rectangle()->Size();
    // Canvas units for one pixel; max avoids a division by zero.
    const float unit = canvas.X / float(std::max(screen.X, 1));
    // Half of what exceeds the maximum, for each side: an area of 2400 units with a maximum of
    // 1560 leaves 420. A narrower area leaves 0.
    const float spare = std::max(0.f, area.Width * unit - _maxWidth) / 2;
    // The second corner is measured from the canvas's upper right one, so it is zero or negative
    // when the area lies inside: 2400 - 2400 - 420 = -420.
    _panel->SetOffsets({area.X * unit + spare, area.Y * unit},
                       {area.Right() * unit - canvas.X - spare, area.Top() * unit - canvas.Y});
}

engine::SceneObject& CanvasWindow::GetParentByWindowType(Container type) const {
    // The type serves as the index, so this order must match the values of Container.
    const engine::Ref<engine::UiRect> containers[] = {_bodyContainer, _headerContainer,
                                                      _serviceWindowsContainer};
    return containers[size_t(type)]->Object();
}

void CanvasWindow::RebuildByHeader(float headerHeight, float seconds) {
    // An earlier tween would go on writing its own heights over the new one.
    _resizing.Kill();
    const float height = _headerContainer->Size().Y;
    if (seconds <= 0) {
        SetHeaderHeight(headerHeight);
    } else {
        _resizing = Engine::Tweens().Between(this, height, headerHeight, seconds,
                                             [this](float value) { SetHeaderHeight(value); });
    }
}

void CanvasWindow::SetHeaderHeight(float height) {
    _headerContainer->SetSize(engine::Axis::Y, height);
    const Vec2 lower = _bodyContainer->OffsetMin(), upper = _bodyContainer->OffsetMax();
    // Only the upper edge moves: a header of 120 puts it at -120.
    _bodyContainer->SetOffsets(lower, {upper.X, -height});
}

}  // namespace KelvorinSDK
