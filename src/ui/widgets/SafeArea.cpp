#include "ui/widgets/SafeArea.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<SafeArea, SafeAreaIgnore> components;

Event<>& SafeArea::OnSafeAreaChanged() {
    static Event<> changed;
    return changed;
}

Vec2 SafeArea::ScreenSize() {
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    const float scale = std::max(TARGET_WIDTH / float(screen.X), TARGET_HEIGHT / float(screen.Y));
    return Vec2{float(screen.X), float(screen.Y)} * scale;
}

Edges SafeArea::Insets() {
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    const Rect area = Engine::Renderer().SafeArea();
    const float scale = SCREEN_WIDTH() / float(screen.X);
    return {area.X * scale, area.Y * scale, (float(screen.X) - area.Right()) * scale,
            (float(screen.Y) - area.Top()) * scale};
}

void SafeArea::OnUpdate() {
    const Rect area = Engine::Renderer().SafeArea();
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    if (area == _lastSafeArea && screen == _lastScreenSize) return;
    _lastSafeArea = area;
    _lastScreenSize = screen;
    SetSafeArea(Insets());
    OnSafeAreaChanged().Invoke();
}

void SafeArea::SetSafeArea(const Edges& insets) {
    Object().Rectangle()->SetOffsets({insets.Left, insets.Bottom}, {-insets.Right, -insets.Top});
    // What is lost above and below is made up for: the panel keeps the height that everything is laid out
    // for.
    if (auto* canvas = Object().GetInParents<Canvas>()) {
        canvas->SetReferenceSize({TARGET_WIDTH, TARGET_HEIGHT + insets.Bottom + insets.Top});
    }
}

void SafeAreaIgnore::SetSafeArea(const Edges& insets) {
    Object().Rectangle()->SetOffsets({-insets.Left, -insets.Bottom}, {insets.Right, insets.Top});
}

}  // namespace game
