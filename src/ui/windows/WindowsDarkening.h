#pragma once

#include <vector>

#include "core/managers/BaseHandler.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "ui/WindowType.h"

namespace engine {
class Image;
}

namespace game {

class BaseWindowMediator;
class WindowsChain;
struct Scenario;

// The dark panel over everything that a window covers. A tap on it is a tap beside the window.
class DarkeningPanelView : public Component {
public:
    Listeners<>& CLICK() { return _click; }

    void Show();
    void ShowAtOnce(Color color);
    void Hide();
    // Puts the panel right behind the window.
    void PutUnder(const SceneObject& window);
    // The panel catches touches in any case.
    void SetInteractable(bool interactable) { _interactable = interactable; }

    void OnCreate() override;
    void OnPointerClick(PointerEvent& event) override;

private:
    void Fade(Color color, const Tween::Callback& done = nullptr);

    Ref<Image> _image;
    Tween _tween;
    bool _interactable = true;
    OneListener<> _click;
};

// Keeps the panel under the uppermost of the windows that want it.
class WindowsDarkeningHandler : public BaseHandler {
public:
    explicit WindowsDarkeningHandler(WindowsChain& chain) : _chain(chain) {}

    Listeners<>& CLICK() { return _click; }
    // For a window that has darkened the game with a shade of its own and closes now: puts the panel in the
    // place of that shade, in the same colour, and it fades from there.
    void TakeOver(const BaseWindowMediator& window, Color shade);

    void OnInitialize() override;
    void Dispose() override;

private:
    void OnWindowOpened(BaseWindowMediator& window);
    void OnWindowClosed(WindowType type);
    // While a scenario keeps the player waiting, taps beside a window do nothing.
    void OnScenarioRan(const Scenario&) { _view->SetInteractable(false); }
    void OnScenarioComplete(const Scenario&) { _view->SetInteractable(true); }
    void OnClick() { _click.Invoke(); }

    WindowsChain& _chain;
    Ref<DarkeningPanelView> _view;
    std::vector<Ref<BaseWindowMediator>> _history;  // the windows that lie on the panel, the top one last
    OneListener<> _click;
};

}  // namespace game
