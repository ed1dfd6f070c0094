/*
 * Chooses where a bubble covers the least. The constructor records what is on the screen as
 * rectangles with a worth, and Find tries a grid of places and takes the one with the lowest Cost.
 * The record is a snapshot: once things have moved, a new BubblePlace is needed.
 */
#include "scenarios/guidance/BubblePlace.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/animation/Figure.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "scenarios/guidance/LessonView.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/MovableImage.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowsProvider.h"

namespace game {
namespace {

// What it costs to cover a thing entirely. Distance weighs far less: a whole screen width from the
// wish costs 1, while merely touching something worth 5 costs at least 1.5.
constexpr float PointedAt = 100, Read = 10, Pressed = 5, Seen = 5;

Rect AreaOf(const Component& component) {
    const SceneObject& object = component.Object();
    return object.World().Around(object.Rectangle()->Area());
}

}  // namespace

BubblePlace::BubblePlace(const ManagersGetters& game) {
    constexpr float Margin = 0.1f;
    const Rect clear = Engine::Renderer().SafeArea();
    _screen = Rect::Between(Camera::Ui().ScreenToWorld(clear.Min()) + Vec2{Margin, Margin},
                            Camera::Ui().ScreenToWorld(clear.Min() + clear.Size()) - Vec2{Margin, Margin});
    const UILayersManager& layers = game.UILayersManager();
    for (const UILayer layer : {UILayer::POPUP, UILayer::TOOLTIP}) {
        for (const LessonView* view : layers.GetLayer(layer).Object().GetAllInChildren<LessonView>())
            for (const Rect& place : view->Places())
                Add(place, PointedAt);
    }
    // Only the front window counts, or the HUD if no window is open. What lies beneath a window
    // may be covered freely.
    const WindowType window = game.WindowsManager().CurrentType();
    const SceneObject& front = window == WindowType::None
                                   ? layers.GetLayer(UILayer::HUD).Object()
                                   : game.WindowsManager().Provider().TryGet(window)->View().Object();
    for (const Label* text : front.GetAllInChildren<Label>())
        if (!text->Text().empty()) Add(text->Bounds(), Read);
    for (const auto* control : front.GetAllInChildren<engine::Control>())
        Add(AreaOf(*control), Pressed);
    for (const auto* figure : front.GetAllInChildren<Figure>())
        Add(figure->Bounds(), Seen);
    for (const auto* image : front.GetAllInChildren<MovableImage>())
        Add(AreaOf(*image), Pressed);
}

void BubblePlace::Add(const Rect& place, float worth) {
    constexpr float Largest = 0.3f;  // of the screen; what is larger is a background
    const Vec2 size = place.Size();
    // Empty places are dropped also because Cost divides by their area.
    if (size.X <= 0 || size.Y <= 0 || !place.Overlaps(_screen)) return;
    // On a screen of 10 by 6 the limit is 18: a thing of 5 by 3 counts, one of 5 by 4 doesn't.
    if (size.X * size.Y < Largest * _screen.Width * _screen.Height) _sights.push_back({place, worth});
}

float BubblePlace::Cost(Vec2 middle, Vec2 size, Vec2 wish) const {
    constexpr float Touched = 0.3f;  // of a thing's worth is lost as soon as its edge is covered
    const Rect bubble = Rect::Between(middle - size / 2, middle + size / 2);
    float cost = (middle - wish).Length() / _screen.Width;
    for (const Sight& sight : _sights) {
        if (!sight.Place.Overlaps(bubble)) continue;
        const Vec2 covered = sight.Place.Intersection(bubble).Size();
        const float part = covered.X * covered.Y / (sight.Place.Width * sight.Place.Height);
        // A label worth 10 with a quarter of it covered costs 10 * (0.3 + 0.7 * 0.25) = 4.75.
        // Barely touched it costs about 3, fully covered 10.
        cost += sight.Worth * (Touched + (1 - Touched) * part);
    }
    return cost;
}

Vec2 BubblePlace::Find(Vec2 size, Vec2 wish, Vec2 now) const {
    constexpr int Steps = 24;
    constexpr float Clearly = 2;
    // The range for the middle that keeps the whole bubble on the screen. The bubble must fit on
    // the screen, since std::clamp needs a lower bound that isn't above the upper one.
    const Vec2 low = _screen.Min() + size / 2, room = _screen.Size() - size;
    const auto within = [&](Vec2 middle) {
        return Vec2{std::clamp(middle.X, low.X, low.X + room.X), std::clamp(middle.Y, low.Y, low.Y + room.Y)};
    };
    // The wish, moved onto the screen if need be, is the first candidate.
    Vec2 best = within(wish);
    float least = Cost(best, size, wish);
    // Both ends are included, which makes 25 by 25 places, from edge to edge.
    for (int x = 0; x <= Steps; ++x) {
        for (int y = 0; y <= Steps; ++y) {
            const Vec2 middle = low + room * Vec2{float(x), float(y)} / Steps;
            const float cost = Cost(middle, size, wish);
            // At equal cost the earlier candidate stays, so the wish wins a tie.
            if (cost >= least) continue;
            best = middle;
            least = cost;
        }
    }
    const bool isOnScreen = within(now) == now;
    // Keeps the bubble from jumping about for small gains. If the best place costs 2.5, a bubble
    // that now costs 4 stays, as 4 is within 4.5, and one that costs 5 moves.
    return isOnScreen && Cost(now, size, wish) <= least + Clearly ? now : best;
}

}  // namespace game
