/*
 * Drives the widgets of the launch screen: a progress bar with its text, a start menu, a support
 * panel and the view that holds the three. Both ways of reporting progress, as a fraction or as
 * byte counts, end in one tween that moves the bar. Show has to come before byte counts are
 * reported, because it fills in the unit names they are written with.
 */
#include "app/launch/LaunchViews.h"

#include "content/LocalizationKeys.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<LaunchMenuView, LaunchProgressBarView, LaunchSupportView, LaunchView> components;

void LaunchProgressBarView::Bind(Binder& bind) {
    bind("_panel", _panel)("_progressLabel", _progressLabel)("_progressBar", _progressBar);
    bind("_hintLabel", _hintLabel)("_slowConnectionIcon", _slowConnectionIcon);
}

void LaunchProgressBarView::Show() {
    using Keys = LocalizationKeys::UI;
    _sizes = {Keys::TXT_B, Keys::TXT_KB, Keys::TXT_MB, Keys::TXT_GB};
    ResetProgress();
    SetSlowConnection(false);
    _panel->SetActive(true);
}

void LaunchProgressBarView::ResetProgress() {
    SetProgressBar(0, 0, true);
}
void LaunchProgressBarView::SetProgress(float progress) {
    SetProgressBar(progress, 0.5f, true);
}

void LaunchProgressBarView::SetProgress(int64_t loadedSize, int64_t totalSize) {
    _progressLabel->SetText(
        Format("{0} ({1}/{2})", _loadingText, BytesToString(loadedSize), BytesToString(totalSize)));
    // The division is done in double, as large byte counts would lose digits in float. A total of
    // 0 leaves the bar at 0.
    SetProgressBar(totalSize > 0 ? float(double(loadedSize) / double(totalSize)) : 0, 0, false);
}

void LaunchProgressBarView::SetProgressBar(float progress, float duration, bool showsPercentage) {
    // Without this, an earlier tween could go on writing to the same bar and label.
    _tween.Kill();
    const auto update = [this, showsPercentage](float value) {
        _progressBar->SetValue(value);
        // Skipped for byte counts, whose text is already in the label and would be overwritten.
        if (showsPercentage) _progressLabel->SetText(Format("{0} {1:N0}%", _loadingText, value * 100));
    };
    _tween = Engine::Tweens().Between(this, _progressBar->Value(), progress, duration, update);
    _tween.With(Ease::OutSine);
}

std::string LaunchProgressBarView::BytesToString(int64_t bytes) const {
    if (bytes < 1) return "0" + _sizes[0];
    size_t unit = 0;
    double value = double(bytes);
    // 1536 bytes become 1.5 with unit 1. The last unit takes whatever is left, so 2048 GB stay
    // 2048.
    for (; value >= 1024 && unit + 1 < _sizes.size(); value /= 1024)
        ++unit;
    return Format("{0:0.##} {1}", value, _sizes[unit]);
}

void LaunchMenuView::Bind(Binder& bind) {
    bind("_panel", _panel)("_playButton", _playButton)("_playButtonLabel", _playButtonLabel);
    bind("_loginButton", _loginButton)("_loginButtonLabel", _loginButtonLabel);
}

void LaunchSupportView::Bind(Binder& bind) {
    bind("_panel", _panel)("_faqButton", _faqButton);
}

void LaunchView::Bind(Binder& bind) {
    bind("_progressBar", _progressBar)("_support", _support)("_menu", _menu);
}

void LaunchView::Initialize() {
    _progressBar->Hide();
    _menu->Hide();
}

}  // namespace game
