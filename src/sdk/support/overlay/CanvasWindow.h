#pragma once

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/ui/Control.h"
#include "engine/ui/UiRect.h"
#include "sdk/support/overlay/Window.h"

namespace KelvorinSDK {

// Lies over the whole game and holds all other windows: the header on top, the body below it, and over both
// what comes for a moment. Its panel fills a phone that is held upright, and stands in the middle of a wide
// screen. A keyboard on the screen pushes it together: what can be reached without one can be reached with
// it.
class CanvasWindow : public Window {
public:
    engine::Event<> QuitButtonClickEvent;
    engine::Event<> BackButtonClickEvent;     // the button on the canvas, or the key of the device
    engine::Event<> OverlayButtonClickEvent;  // beside the panel

    engine::SceneObject& GetParentByWindowType(Container type) const;
    void UpdateOverlayButtonVisibility(bool isVisible) {
        if (_overlayButton) _overlayButton->Object().SetActive(isVisible);
    }
    void UpdateBlackScreenVisibility(bool isVisible) {
        if (_blackScreen) _blackScreen->SetActive(isVisible);
    }
    // Gives the header its height, and the body the rest.
    void RebuildByHeader(float headerHeight, float seconds = 0);

    // "_maxWidth": of the panel; "_conformTop", "_conformBottom": false if it may lie under a notch there.
    // A template can do without "_overlayButton" and "_blackScreen".
    void Bind(engine::Binder& bind) override;
    void OnCreate() override;
    void OnUpdate() override;

private:
    void OnQuitClick() { QuitButtonClickEvent.Invoke(); }
    void OnBackClick() { BackButtonClickEvent.Invoke(); }
    void OnOverlayClick() { OverlayButtonClickEvent.Invoke(); }
    void SetHeaderHeight(float height);
    void Fit();

    engine::Ref<engine::UiRect> _panel, _headerContainer, _bodyContainer, _serviceWindowsContainer;
    engine::Ref<engine::Button> _backButton, _quitButton, _overlayButton;
    engine::Ref<engine::SceneObject> _blackScreen;
    float _maxWidth = 1560;
    bool _conformTop = true, _conformBottom = true;
    engine::Rect _safeArea;
    engine::Vec2Int _screen;
    engine::Tween _resizing;
};

}  // namespace KelvorinSDK
