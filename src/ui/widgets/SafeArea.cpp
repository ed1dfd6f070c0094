/*
 * Fits panels to the safe part of the screen and converts its pixels to canvas units. Each update
 * compares the renderer's safe area and screen size with the last ones seen; on a change, the new
 * insets go to the virtual SetSafeArea, and then the shared event fires. SafeAreaIgnore inherits
 * this cycle but uses the insets to reach outwards.
 */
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

// What is lost above and below is made up for: the safe part keeps the height that everything is laid out
// for.
float SafeArea::UnitsPerPixel() {
    const Renderer& renderer = Engine::Renderer();
    // On a screen of 1366 x 768 with a safe height of 640 this is max(2, 2.4) = 2.4.
    return std::max(TARGET_WIDTH / float(renderer.ScreenSize().X),
                    TARGET_HEIGHT / renderer.SafeArea().Height);
}

Vec2 SafeArea::ScreenSize() {
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    return Vec2{float(screen.X), float(screen.Y)} * UnitsPerPixel();
}

Vec2 SafeArea::CANVAS_REFFERENCE_RESOLUTION() {
    const Renderer& renderer = Engine::Renderer();
    return {TARGET_WIDTH, TARGET_HEIGHT * float(renderer.ScreenSize().Y) / renderer.SafeArea().Height};
}

Edges SafeArea::Insets() {
    const Vec2Int screen = Engine::Renderer().ScreenSize();
    const Rect area = Engine::Renderer().SafeArea();
    const float scale = UnitsPerPixel();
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
    if (auto* canvas = Object().GetInParents<Canvas>())
        canvas->SetReferenceSize(CANVAS_REFFERENCE_RESOLUTION());
}

void SafeAreaIgnore::SetSafeArea(const Edges& insets) {
    UiRect& rect = *Object().Rectangle();
    const Vec2 low = rect.AnchorMin(), high = rect.AnchorMax();
    // Only a side anchored exactly at 0 or 1 is extended; the others get 0.
    const Edges more{low.X == 0 ? insets.Left : 0, low.Y == 0 ? insets.Bottom : 0,
                     high.X == 1 ? insets.Right : 0, high.Y == 1 ? insets.Top : 0};
    const Vec2 min = rect.OffsetMin(), max = rect.OffsetMax();
    // The last extension is taken back before the new one is applied, so changes don't add up: a
    // left offset of -40 with an old inset of 40 and a new one of 60 becomes -40 + 40 - 60 = -60.
    rect.SetOffsets({min.X + _insets.Left - more.Left, min.Y + _insets.Bottom - more.Bottom},
                    {max.X - _insets.Right + more.Right, max.Y - _insets.Top + more.Top});
    _insets = more;
}

}  // namespace game
