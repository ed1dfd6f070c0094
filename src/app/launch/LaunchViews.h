#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

// The bar at the foot of the launch screen, with what is going on and a tip for the player.
class LaunchProgressBarView : public Component {
public:
    void Bind(Binder& bind) override;

    void Show();
    void Hide() { _panel->SetActive(false); }
    void ResetProgress();
    // Runs to the part from 0 to 1, with the percentage behind the text.
    void SetProgress(float progress);
    // Jumps to the part that is loaded, with the sizes in bytes behind the text.
    void SetProgress(int64_t loadedSize, int64_t totalSize);
    void SetProgressLabel(std::string_view label) { _loadingText = label; }  // seen with the next progress
    void SetHint(std::string_view tip) { _hintLabel->SetText(tip); }
    void SetSlowConnection(bool active) { _slowConnectionIcon->SetActive(active); }

private:
    void SetProgressBar(float progress, float duration, bool showsPercentage);
    std::string BytesToString(int64_t bytes) const;

    Ref<SceneObject> _panel;
    Ref<Label> _progressLabel;
    Ref<Slider> _progressBar;
    Ref<Label> _hintLabel;
    Ref<SceneObject> _slowConnectionIcon;
    Tween _tween;
    std::array<std::string, 4> _sizes;
    std::string _loadingText;
};

// The start menu.
class LaunchMenuView : public Component {
public:
    void Bind(Binder& bind) override;

    Event<>& PlayClick() { return _playButton->CLICK; }
    Event<>& LoginClick() { return _loginButton->CLICK; }
    void SetPlayButtonText(const std::string& text) { _playButtonLabel->SetText(text); }
    void SetLoginButtonText(const std::string& text) { _loginButtonLabel->SetText(text); }
    void EnableLoginButton(bool enabled) { _loginButton->Object().SetActive(enabled); }
    void Show() { _panel->SetActive(true); }
    void Hide() { _panel->SetActive(false); }

private:
    Ref<SceneObject> _panel;
    Ref<Button> _playButton;
    Ref<Label> _playButtonLabel;
    Ref<Button> _loginButton;
    Ref<Label> _loginButtonLabel;
};

// The way to the answers to common questions, for a player whose game does not start.
class LaunchSupportView : public Component {
public:
    void Bind(Binder& bind) override;

    Event<>& FaqClick() { return _faqButton->CLICK; }
    void Show() { _panel->SetActive(true); }

private:
    Ref<SceneObject> _panel;
    Ref<Button> _faqButton;
};

// The launch screen: covers the location while it loads, and goes when the game begins.
class LaunchView : public Component {
public:
    void Bind(Binder& bind) override;

    void Initialize();
    void Destroy() { Object().Root().Destroy(); }

    LaunchProgressBarView& ProgressBar() const { return *_progressBar; }
    LaunchSupportView& Support() const { return *_support; }
    LaunchMenuView& Menu() const { return *_menu; }

private:
    Ref<LaunchProgressBarView> _progressBar;
    Ref<LaunchSupportView> _support;
    Ref<LaunchMenuView> _menu;
};

}  // namespace game
