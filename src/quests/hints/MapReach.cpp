#include "quests/hints/MapReach.h"

#include <algorithm>
#include <array>
#include <vector>

#include "core/records/Table.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UiRect.h"
#include "engine/world/Collider.h"
#include "location/objects/MapObjectBase.h"
#include "ui/TooltipManager.h"
#include "ui/tooltips/TooltipMediator.h"

namespace game {
namespace {

constexpr int Steps = 8;

// Whether a tap on that place of the screen is one for the object. What else is hit goes to `cover`.
bool IsHit(const MapObjectBase& object, Vec2 screen, MapObjectBase*& cover) {
    for (const Ref<SceneObject>& hit : Engine::Input().RaycastAll(screen)) {
        if (hit->Rectangle()) {
            const auto* bubble = hit->GetInParents<TooltipMediator>();
            // The HUD or a window: the object won't lie below it once the camera is there.
            if (!bubble) continue;
            return bubble->Target() == UIAnchor(object).Position();
        }
        const SceneObject* taker = Input::FindHandler(hit.Get(), PointerKind::Down);
        cover = taker ? taker->GetInParents<MapObjectBase>() : nullptr;
        return cover == &object;
    }
    return false;
}

}  // namespace

MapReach ReachOf(const MapObjectBase& object) {
    MapReach reach;
    const std::vector<Collider*> shapes = object.Object().GetAllInChildren<Collider>();
    if (!Camera::Main() || shapes.empty()) return reach;
    Rect bounds = shapes.front()->Bounds();
    for (const Collider* shape : shapes)
        bounds = bounds.Union(shape->Bounds());

    bool isFree[Steps + 2][Steps + 2] = {};  // with a border
    Vec2 seen;                               // the sum of all free places
    int seenCount = 0, count = 0;
    Table<Ref<MapObjectBase>, int> covers;
    const auto placeOf = [&](int x, int y) {
        return bounds.Min() +
               Vec2{bounds.Width * (float(x) - 0.5f) / Steps, bounds.Height * (float(y) - 0.5f) / Steps};
    };
    const auto isOnIt = [&](Vec2 place) {
        return std::ranges::any_of(shapes, [&](const Collider* shape) { return shape->Contains(place); });
    };
    for (int y = 1; y <= Steps; ++y) {
        for (int x = 1; x <= Steps; ++x) {
            if (!isOnIt(placeOf(x, y))) continue;
            ++count;
            MapObjectBase* cover = nullptr;
            isFree[y][x] = IsHit(object, Camera::Main()->WorldToScreen(placeOf(x, y)), cover);
            if (!isFree[y][x]) {
                ++covers[cover];
                continue;
            }
            seen += placeOf(x, y);
            ++seenCount;
        }
    }
    reach.IsInSight = 2 * seenCount >= count && seenCount > 0;
    // The place with the most free ones around it, so that no finger slips off the object; among equals, the
    // nearest to the middle.
    const Vec2 middle = seen / float(std::max(seenCount, 1));
    float best = 0;
    for (int y = 1; y <= Steps; ++y) {
        for (int x = 1; x <= Steps; ++x) {
            if (!isFree[y][x]) continue;
            float room = 1 - (placeOf(x, y) - middle).Length() / (bounds.Size().Length() + 1);
            for (int dy = -1; dy <= 1; ++dy)
                for (int dx = -1; dx <= 1; ++dx)
                    room += isFree[y + dy][x + dx];
            if (room <= best) continue;
            best = room;
            reach.Point = placeOf(x, y);
        }
    }
    const auto most = std::ranges::max_element(covers, {}, [](const auto& entry) { return entry.second; });
    if (most != covers.end()) reach.Cover = most->first;

    MapObjectBase* cover = nullptr;
    const auto tip = object.TooltipManager().TipOver(object);
    // Most players tap a little below the arrow's tip, so that has to be free as well.
    reach.IsTipFree = tip && std::ranges::all_of(std::array{0.f, 0.08f, 0.16f, 0.25f}, [&](float below) {
                          return IsHit(object, Camera::Ui().WorldToScreen(*tip - Vec2{0, below}), cover);
                      });
    return reach;
}

}  // namespace game
