/*
 * Fades one dark panel in and out and moves it about the scene as windows open and close. The
 * handler creates the panel inactive on the HUD layer, then follows the chain's events: a
 * darkening window is pushed onto _history and gets the panel under it, and a close takes it off
 * again and moves the panel to the next one left, or fades it out when none is. Taps pass from the
 * view to the handler's own listener unless a scenario is running. OnInitialize has to come before
 * the other handler calls that use _view.
 */
#include "ui/windows/WindowsDarkening.h"

#include "engine/Engine.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/SafeArea.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowTraits.h"
#include "ui/windows/WindowsChain.h"

namespace game {
namespace {

constexpr float FadeTime = 0.25f;
// The divisor is a float, because 178 / 255 in whole numbers would be 0 and leave the panel clear;
// so the alpha is about 0.7.
constexpr Color DarkColor{0, 0, 0, 178 / 255.f};
constexpr Color FadeColor{0, 0, 0, 0};

}  // namespace

void DarkeningPanelView::OnCreate() {
    _image = &Object().Add<Image>();
    _image->SetTint(FadeColor);
    Object().Rectangle()->SetAnchors({0, 0}, {1, 1});
    Object().Rectangle()->SetOffsets({}, {});
    Object().Add<SafeAreaIgnore>();
}

void DarkeningPanelView::Fade(Color color, const Tween::Callback& done) {
    // Stops the earlier fade first. A Hide still running would otherwise fight over the tint, and
    // its callback would switch off a panel that Show has just switched on.
    _tween.Kill();
    _tween = Engine::Tweens().Tint(Ref<Component>(_image), color, FadeTime).OnComplete(done);
}

void DarkeningPanelView::Show() {
    Object().SetActive(true);
    Fade(DarkColor);
}

void DarkeningPanelView::ShowAtOnce(Color color) {
    _tween.Kill();
    Object().SetActive(true);
    _image->SetTint(color);
}

void DarkeningPanelView::Hide() {
    Fade(FadeColor, [this] { Object().SetActive(false); });
}

void DarkeningPanelView::PutUnder(const SceneObject& window) {
    // The parent comes first, since the sibling index counts among the children of that parent.
    Object().SetParent(window.Parent());
    Object().SetSiblingIndex(window.SiblingIndex());
}

void DarkeningPanelView::OnPointerClick(PointerEvent&) {
    if (_interactable) _click.Invoke();
}

void WindowsDarkeningHandler::OnInitialize() {
    SceneObject& panel = UILayersManager().GetLayer(UILayer::HUD).Object().AddChild("DarkeningPanel");
    _view = &panel.Add<DarkeningPanelView>();
    panel.SetActive(false);
    _view->CLICK().Add(on<&WindowsDarkeningHandler::OnClick>(this));

    Subscribe(_chain.OPENED(), on<&WindowsDarkeningHandler::OnWindowOpened>(this));
    Subscribe(_chain.CLOSE(), on<&WindowsDarkeningHandler::OnWindowClosed>(this));
    ScenarioDirector& director = Scenarios().Director();
    Subscribe(director.Ran(), on<&WindowsDarkeningHandler::OnScenarioRan>(this));
    Subscribe(director.Complete(), on<&WindowsDarkeningHandler::OnScenarioComplete>(this));
}

void WindowsDarkeningHandler::Dispose() {
    if (_view) _view->Object().Destroy();
}

// Leaves _history alone, so the next opening or closing still decides where the panel belongs.
void WindowsDarkeningHandler::TakeOver(const BaseWindowMediator& window, Color shade) {
    _view->PutUnder(window.View().Object());
    _view->ShowAtOnce(shade);
}

void WindowsDarkeningHandler::OnWindowOpened(BaseWindowMediator& window) {
    if (!TraitsOf(window.Type()).IsDarkening) return;
    _view->PutUnder(window.View().Object());
    _history.emplace_back(&window);
    _view->Show();
}

void WindowsDarkeningHandler::OnWindowClosed(WindowType type) {
    // A window without darkening was not pushed, so its type normally differs from the last entry
    // and nothing is popped.
    if (!_history.empty() && _history.back() && _history.back()->Type() == type) _history.pop_back();
    // Drops entries whose windows no longer exist, so that the last one can be dereferenced below.
    while (!_history.empty() && !_history.back())
        _history.pop_back();
    if (_history.empty()) {
        _view->Hide();
    } else {
        _view->PutUnder(_history.back()->View().Object());
        _view->Show();
    }
}

}  // namespace game
