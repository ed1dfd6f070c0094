/*
 * Ties a window's template to its mediator. Bind collects the nodes, InitWindow makes the mediator
 * and hands it this view, and OnDestroy tells it that the view is gone. Show reports back through
 * a delayed callback, which Hide or another Show cancels.
 */
#include "ui/windows/BaseWindowView.h"

#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/RegisterWindow.h"

namespace game {
namespace {

// For windows that say all in their template.
class BaseWindow : public WindowMediator<BaseWindowView> {};
const Windows<BaseWindow> windows;

}  // namespace

constexpr std::string_view ShowAnimationName = "Appear";

BaseWindowView::~BaseWindowView() = default;

void BaseWindowView::Bind(Binder& bind) {
    bind("delayedTime", _delayedTime);
    bind.Optional("_closeButton", CloseButton).Optional("_title", Title);
    bind.Optional("_windowCore", WindowCore);
    _windowAnimator = Object().Get<Animator>();
    CanvasGroup = Object().Get<engine::CanvasGroup>();
}

void BaseWindowView::SetTitle(std::string_view title) {
    if (Title) Title->SetText(title);
}

void BaseWindowView::IsVisibleButtonClose(bool visible) {
    if (CloseButton) CloseButton->Object().SetActive(visible);
}

BaseWindowMediator& BaseWindowView::InitWindow(ManagersContexts& context) {
    // A second call would destroy the first mediator without its UnMediate, so this must run once
    // for each view.
    _mediator = CreateMediator();
    _mediator->Mediate(*this, context);
    return *_mediator;
}

void BaseWindowView::Show(const Tween::Callback& shown) {
    // A callback still pending from an earlier showing would report this one as appeared too
    // early.
    _appearing.Kill();
    Object().SetActive(true);
    Object().SetAsLastSibling();
    const bool isAnimated = _windowAnimator && _windowAnimator->HasClip(ShowAnimationName);
    if (!isAnimated && !CanvasGroup) {
        // Runs before Show returns, so the mediator's ShowEnd then comes before its opening sound.
        shown();
        return;
    }
    if (CanvasGroup) CanvasGroup->SetAlpha(1);
    if (isAnimated) _windowAnimator->Play(ShowAnimationName);
    _appearing = Engine::Tweens().Delay(this, _delayedTime, shown).Unscaled();
}

void BaseWindowView::Hide() {
    _appearing.Kill();
    Object().SetActive(false);
}

void BaseWindowView::OnDestroy() {
    // There is no mediator if the view goes before InitWindow was called.
    if (_mediator) _mediator->UnMediate();
}

}  // namespace game
