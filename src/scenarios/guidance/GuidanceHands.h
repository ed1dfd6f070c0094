#pragma once

#include <functional>
#include <vector>

#include "engine/tween/Tweens.h"
#include "engine/ui/Canvas.h"
#include "scenarios/guidance/LessonView.h"

namespace game {

// A hand that shows the player a gesture. In the templates "QV_UI_DragHand" and "QV_UI_TapHand".
class GuidanceHand : public LessonView {
public:
    using Place = std::function<Vec2()>;
    using Way = std::function<std::vector<Vec2>()>;

    std::vector<Rect> Places() const override;

    void Hide();
    void Remind() override;  // it grows for a moment

    void Bind(Binder& bind) override;

protected:
    // Calls `begin` after a few frames, when everything has found its place, and shows the hand.
    void ShowWith(std::function<void()> begin);

    Ref<SceneObject> _hand;
    std::vector<Vec2> _points;  // that it points at

private:
    Routine WaitAndShow(std::function<void()> begin);

    Ref<CanvasGroup> _group;
    Tween _growing;
};

// A hand that takes something and drags it along, again and again.
class DragHandView : public GuidanceHand {
public:
    // Drags to one target at an even pace, or over several. `from` and `targets` are called for each drag.
    void Show(Place from, Way targets);
    void SetIcon(const Component& item);  // what it drags, as it looks now
    bool IsAt(Vec2 screen) const;         // on it, or about where its way begins

private:
    void Repeat(Place from, Way targets);

    Ref<SceneObject> _icon;
};

// A hand that taps. How it moves is in its template.
class TapHandView : public GuidanceHand {
public:
    void Show(Place position);
};

}  // namespace game
