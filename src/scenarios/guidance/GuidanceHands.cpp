/*
 * Animates the hands that show a tap or a drag, and tells which places they cover. Showing hides
 * first, waits three frames unseen, then raises the alpha and lets the kind of hand begin. A drag
 * hand loops by calling Repeat from the end of its own tween sequence. Hiding therefore has to end
 * both the waiting routine and the tweens that belong to this hand.
 */
#include "scenarios/guidance/GuidanceHands.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace game {

static const Components<DragHandView, TapHandView> components;

void GuidanceHand::Bind(Binder& bind) {
    bind("_hand", _hand);
    _group = &bind.Needs<CanvasGroup>();
}

void GuidanceHand::Hide() {
    StopRoutines();
    Engine::Tweens().Kill(this);
    _group->SetAlpha(0);
}

// Also the way from one point to the next.
std::vector<Rect> GuidanceHand::Places() const {
    constexpr float Size = 200;
    std::vector<Rect> places;
    for (size_t i = 0; i < _points.size(); ++i) {
        const Vec2 from = _points[i == 0 ? 0 : i - 1];
        // The first point is its own start, so its length is 0 and it gets one square. A next
        // point 500 away gives int(2.5) = 2 steps, with squares half-way and at the end.
        const int steps = std::max(int((_points[i] - from).Length() / Size), 1);
        for (int step = 1; step <= steps; ++step)
            places.push_back(Around(Object(), Lerp(from, _points[i], float(step) / float(steps)), Size));
    }
    return places;
}

void GuidanceHand::Remind() {
    constexpr float Growth = 0.5f, Time = 0.4f;
    // Finishes a growth that still runs, so that the new one doesn't start from a half-grown hand.
    _growing.Complete();
    _growing = Engine::Tweens().PunchScale(_hand, {Growth, Growth}, Time, 1, 0);
}

void GuidanceHand::ShowWith(std::function<void()> begin) {
    Hide();
    StartRoutine(WaitAndShow(std::move(begin)));
}

Routine GuidanceHand::WaitAndShow(std::function<void()> begin) {
    for (int i = 0; i < 3; ++i)
        co_await EndOfFrame();
    _group->SetAlpha(1);
    begin();
}

void DragHandView::Show(Place from, Way targets) {
    ShowWith([this, from = std::move(from), targets = std::move(targets)] { Repeat(from, targets); });
}

void DragHandView::Repeat(Place from, Way targets) {
    std::vector<Vec2> points = targets();
    _points = points;
    // The start goes in front here, where IsAt measures from; `points` keeps just the targets for
    // the tween.
    _points.insert(_points.begin(), from());
    const bool isOne = points.size() == 1;
    // One target takes 1.5 seconds, three take (3 + 1) * 0.5 = 2.
    const float time = isOne ? 1.5f : float(points.size() + 1) * 0.5f;
    Tweens& tweens = Engine::Tweens();
    tweens.Sequence(this)
        .Append(tweens.MoveLocal(_hand, _points[0], 0))
        .Interval(0.35f)
        .Append(tweens.MoveLocalAlong(_hand, std::move(points), time, Tweens::Path::Linear)
                    .With(isOne ? Ease::Linear : Ease::OutQuad))
        .Interval(0.15f)
        .OnComplete([this, from = std::move(from), targets = std::move(targets)] { Repeat(from, targets); });
}

void DragHandView::SetIcon(const Component& item) {
    if (_icon) _icon->Destroy();
    _icon = &Template::Copy(item.Object(), _hand.Get());
    _icon->SetAsFirstSibling();
    _icon->Rectangle()->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    _icon->Rectangle()->SetAnchoredPosition({});
}

bool DragHandView::IsAt(Vec2 screen) const {
    constexpr float Reach = 150;
    if (_points.empty()) return false;
    // A touch (90, 120) away from the start is exactly 150 off and no longer near enough; then the
    // finger's rectangle decides.
    return (Object().Rectangle()->FromScreen(screen) - _points[0]).Length() < Reach ||
           _hand->FindBelow("finger")->Rectangle()->ContainsScreen(screen);
}

void TapHandView::Show(Place position) {
    ShowWith([this, position = std::move(position)] {
        _points = {position()};
        _hand->SetLocalPosition(_points[0]);
    });
}

}  // namespace game
