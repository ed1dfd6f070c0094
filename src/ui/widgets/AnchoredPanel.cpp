/*
 * Places panels at a point given in world space: a map anchor that is followed on late updates, or
 * an edge of a control, once per call. The point is turned into the space of the panel's parent
 * and then moved until the panel fits in there.
 */
#include "ui/widgets/AnchoredPanel.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<AnchoredPanel> components;
namespace {

// The place nearest to `at` where the panel fits into its parent: in width, and with `isHigh` also in height.
Vec2 Within(const UiRect& panel, Vec2 at, bool isHigh) {
    // Both areas are measured from their own pivots. With a parent from -500 to 500 and a panel
    // from -100 to 100, the pivot may lie between -400 and 400, so 450 becomes 400.
    const Rect room = panel.Object().Parent()->Rectangle()->Area(), area = panel.Area();
    const auto fit = [](float place, float before, float after, float low, float high) {
        low += before;
        high -= after;
        // A panel larger than its parent has no such range, and std::clamp must not get a low
        // above its high. The place then stays as asked.
        return low < high ? std::clamp(place, low, high) : place;
    };
    at.X = fit(at.X, -area.X, area.Right(), room.X, room.Right());
    if (isHigh) at.Y = fit(at.Y, -area.Y, area.Top(), room.Y, room.Top());
    return at;
}

}  // namespace

void AnchoredPanel::Follow(const UIAnchor& anchor) {
    _anchor = anchor;
    Place();
}

void AnchoredPanel::Place() {
    const auto position = _anchor.Position();
    // Without a position the panel stays where it was last.
    if (!position) return;
    const Vec2 at = Object().Parent()->ToLocal(*position);
    const Vec2 place = Within(*Object().Rectangle(), at, true);
    Object().SetLocalPosition({place.X, place.Y, Object().LocalPosition().Z});
}

void PlaceBeside(SceneObject& panel, const SceneObject& control) {
    const Rect area = control.Rectangle()->Area();
    const Vec2 side = control.ToWorld(Vec2{area.Right(), area.Center().Y});
    const Vec2 place = Within(*panel.Rectangle(), panel.Parent()->ToLocal(side), true);
    panel.SetLocalPosition({place.X, place.Y, panel.LocalPosition().Z});
}

void PlaceAbove(SceneObject& panel, const SceneObject& control) {
    const Rect area = control.Rectangle()->Area();
    const Vec2 top = control.ToWorld(Vec2{area.Center().X, area.Top()});
    // Height is left free here, so the panel may reach beyond the top of its parent.
    const Vec2 place = Within(*panel.Rectangle(), panel.Parent()->ToLocal(top), false);
    panel.SetLocalPosition({place.X, place.Y, panel.LocalPosition().Z});
}

}  // namespace game
