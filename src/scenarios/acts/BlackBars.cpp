/*
 * Slides one bar in from above and one from below, and out again. The holder makes the view when
 * Show finds none and passes the calls on. The view keeps one tween sequence and destroys its own
 * object at the end of Hide, so the next Show makes a new one.
 */
#include "scenarios/acts/BlackBars.h"

#include <utility>

#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "ui/UILayers.h"

namespace game {

static const Components<BlackBarsView> components;

void BlackBarsView::Bind(Binder& bind) {
    bind("_topBar", _topBar)("_botBar", _botBar);
}

void BlackBarsView::Show(float duration, Callback done) {
    // Not Complete: finishing a running Hide would destroy the view that is about to be shown.
    _sequence.Kill();
    Slide(0, 0, duration, std::move(done));
}

void BlackBarsView::Hide(float duration, Callback done) {
    // Completing the old sequence runs its callback, and that of an earlier Hide destroys this
    // view. The reference tells, and then only `done` is left to call.
    const Ref<BlackBarsView> self = this;
    _sequence.Complete();
    if (!self) return done ? done() : void();
    // With bars 100 high, the top one goes to 100 and the bottom one to -100; shown, both rest at
    // 0.
    Slide(_topBar->Rectangle()->Area().Height, -_botBar->Rectangle()->Area().Height, duration,
          [this, done = std::move(done)] {
              const Callback last = done;  // `done` is destroyed together with the view
              Object().Destroy();
              if (last) last();
          });
}

void BlackBarsView::Slide(float top, float bottom, float duration, Callback done) {
    Tweens& tweens = Engine::Tweens();
    _sequence = tweens.Sequence(this);
    _sequence.Append(tweens.MoveAnchoredY(_topBar, top, duration).With(Ease::Linear))
        .Join(tweens.MoveAnchoredY(_botBar, bottom, duration).With(Ease::Linear));
    if (done) _sequence.OnComplete(std::move(done));
    // Comes after the callback is set, so that with a duration of 0, as in the holder's
    // destructor, it runs within this call.
    if (duration <= 0) _sequence.Complete();
}

void BlackBarsHolder::Show(float duration, BlackBarsView::Callback done) {
    if (!_view) {
        _view = ResourcesManager().Prefab().TryGetInstance<BlackBarsView>(PrefabName::QV_UI_BlackBars,
                                                                          UILayer::TOOLTIP);
    }
    if (_view) return _view->Show(duration, std::move(done));
    if (done) done();
}

void BlackBarsHolder::Hide(float duration, BlackBarsView::Callback done) {
    if (_view) return _view->Hide(duration, std::move(done));
    if (done) done();
}

}  // namespace game
