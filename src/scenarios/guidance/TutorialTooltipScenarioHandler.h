#pragma once

#include <string_view>

#include "engine/animation/Figure.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Label.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/guidance/LessonView.h"
#include "scenarios/records/GuidanceActs.h"

namespace game {

// A bubble in which somebody tells the player what to do. In the template "QV_UI_TutorialTooltip".
class TutorialTooltipView : public LessonView {
public:
    // Where it stands unless it would cover something.
    // The anchor is a place on the screen, in fractions.
    void SetPosition(Vec2 anchor, Vec2 offset);
    void SetCharacter(const Figure* character, bool leftSide) const;  // or nobody
    void SetText(std::string_view text) const;  // the bubble gets no wider than that needs
    SceneObject& CharacterParent() const { return *_characterParent; }

    void KeepClear(const ManagersGetters& game);  // moves off what the player has to see now
    void Remind() override;
    Rect Area() const;  // in the world of the user interface

    void Bind(Binder& bind) override;

private:
    Ref<UiRect> _panel;
    Vec2 _anchor, _offset;
    Tween _moving, _growing;
    Ref<SceneObject> _characterParent;
    Ref<SceneObject> _leftArrowHandler;
    Ref<SceneObject> _rightArrowHandler;
    Ref<Label> _label;
    Ref<SceneObject> _characterHandler;
};

// Shows the bubble until all acts that are played with it are done.
class ShowTutorialTooltipAction : public ScenarioActActionOf<TutorialTooltipDataPackage> {
public:
    static Vec2 PositionToAnchorPosition(TutorialTooltipPosition position);

    void OnGroupComplete() override;

protected:
    void OnRun() override;

private:
    void Look();

    Subscriptions _watching;
    Ref<TutorialTooltipView> _view;
    float _time = 0;  // seconds since it was in sight, or looked for its place
};

class TutorialTooltipScenarioHandler : public ScenarioHandlerOf<TutorialTooltipDataPackage> {
protected:
    void OnRunAct(TutorialTooltipDataPackage&, const ScenarioAct& act) override;
};

}  // namespace game
