#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "scenarios/records/StageActs.h"

namespace game {

// What lies over a film: subtitles, the dark stripe behind them, and a button to skip it.
class CutscenePlayer : public Component {
public:
    Event<>& OnSkip() { return _skipBtn->CLICK; }

    // The film has begun.
    void Play(const CutsceneDataPackage& data);

    void Bind(Binder& bind) override;

private:
    void ShowSubtitle(const SubtitleData& subtitle);

    Ref<Button> _skipBtn;
    Ref<Label> _subtitle;
    Ref<CanvasGroup> _substrate;
    TweenSequence _subtitleAnimation;
    TweenSequence _substrateAnimation;
};

}  // namespace game
