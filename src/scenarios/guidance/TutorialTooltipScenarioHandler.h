#pragma once

#include <string_view>

#include "engine/animation/Figure.h"
#include "engine/ui/Label.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/records/GuidanceActs.h"

namespace game {

// A bubble in which somebody tells the player what to do. In the template "QV_UI_TutorialTooltip".
class TutorialTooltipView : public Component {
public:
    // The anchor is a place on the screen, in fractions.
    void SetPosition(Vec2 anchor, Vec2 offset) const;
    void SetCharacter(const Figure* character, bool leftSide) const;  // or nobody
    void SetText(std::string_view text) const { _label->SetText(text); }
    SceneObject& CharacterParent() const { return *_characterParent; }

    void Bind(Binder& bind) override;

private:
    Ref<UiRect> _panel;
    Ref<SceneObject> _characterParent;
    Ref<SceneObject> _leftArrowHandler;
    Ref<SceneObject> _rightArrowHandler;
    Ref<Label> _label;
    Ref<SceneObject> _characterHandler;
};

// Stays while the acts go on that are played with it.
class ShowTutorialTooltipAction : public ScenarioActActionOf<TutorialTooltipDataPackage> {
public:
    static Vec2 PositionToAnchorPosition(TutorialTooltipPosition position);

    void OnGroupComplete() override;

protected:
    void OnRun() override;

private:
    Ref<TutorialTooltipView> _view;
};

class TutorialTooltipScenarioHandler : public ScenarioHandlerOf<TutorialTooltipDataPackage> {
protected:
    void OnRunAct(TutorialTooltipDataPackage&, const ScenarioAct& act) override;
};

}  // namespace game
