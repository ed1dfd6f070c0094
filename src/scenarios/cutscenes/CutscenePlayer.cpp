/*
 * Shows the subtitles of a film and the stripe behind them at their times. Play sets up one delay
 * for each, counted from the call, so it has to be called when the film begins. Both kinds end up
 * in Show, but each has its own animation: a new subtitle cuts off the previous subtitle and
 * leaves the stripe alone.
 */
#include "scenarios/cutscenes/CutscenePlayer.h"

#include "content/StringExtensions.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<CutscenePlayer> components;

namespace {

// Shows the target for `duration` seconds, with a fade if there is time for one. An earlier showing ends.
void Show(TweenSequence& animation, Ref<Component> target, float duration) {
    constexpr float fadeTime = 0.5f;
    const float fade = duration > fadeTime ? fadeTime : 0;
    Tweens& tweens = Engine::Tweens();
    // Brings the earlier showing to its end before its sequence is replaced, so that two don't
    // fade the same target at once.
    animation.Complete();
    animation = tweens.Sequence(target);
    // A duration of 2 gives 0.5 of fading in, 1 of rest and 0.5 of fading out. A duration of 0.3
    // has no fades and rests for all of it.
    animation.Append(tweens.Fade(target, 1, fade))
        .Interval(std::max(duration - 2 * fade, 0.f))
        .Append(tweens.Fade(target, 0, fade));
}

}  // namespace

void CutscenePlayer::Bind(Binder& bind) {
    bind("_skipBtn", _skipBtn)("_subtitle", _subtitle)("_substrate", _substrate);
}

void CutscenePlayer::Play(const CutsceneDataPackage& data) {
    Tweens& tweens = Engine::Tweens();
    // The subtitle is captured by value, as the delay may fire when `data` is gone.
    for (const SubtitleData& subtitle : data.Subtitles)
        tweens.Delay(this, subtitle.StartTime, [this, subtitle] { ShowSubtitle(subtitle); });
    for (const SubstrateData& substrate : data.Substrates) {
        tweens.Delay(this, substrate.StartTime,
                     [this, time = substrate.Duration()] { Show(_substrateAnimation, _substrate, time); });
    }
}

void CutscenePlayer::ShowSubtitle(const SubtitleData& subtitle) {
    _subtitle->SetText(StringExtensions::Localize(subtitle.Text, LocalesCategory::Subtitles));
    Show(_subtitleAnimation, _subtitle, subtitle.Duration());
}

}  // namespace game
