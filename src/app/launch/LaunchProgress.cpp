/*
 * Feeds the launch progress bar and picks its tips. The setters store a value and queue an act,
 * and Execute replays the queue on the view, so nothing shows until it is called. LaunchHint
 * remembers the last tip in the preferences.
 */
#include "app/launch/LaunchProgress.h"

#include "content/StringExtensions.h"
#include "engine/Engine.h"
#include "engine/device/Preferences.h"

namespace game {

std::string LaunchHint::Get() {
    constexpr std::string_view LastUsedTipKey = "REGISTRATION_LAST_USED_TIP_KEY";
    constexpr int Tips = 35;

    Preferences& preferences = Engine::Preferences();
    const int last = preferences.GetInt(LastUsedTipKey, -1);
    // Wraps round, and also catches a missing or impossible number: 5 gives 6, while 34, 40 and
    // the default -1 give 0.
    const int next = last >= 0 && last + 1 < Tips ? last + 1 : 0;
    preferences.SetInt(LastUsedTipKey, next);
    preferences.Save();
    // The keys count from 1, so index 0 reads TXT_PRELOADER_HINT_1 and index 34 reads
    // TXT_PRELOADER_HINT_35.
    return StringExtensions::Localize("TXT_PRELOADER_HINT_" + std::to_string(next + 1), LocalesCategory::UI);
}

ProgressBar& ProgressBar::SetProgressLabel(std::string label) {
    _label = std::move(label);
    return Queue(Act::ProgressLabel);
}

ProgressBar& ProgressBar::SetHint() {
    // The tip is picked when it is queued, so each call uses one up even if Execute never follows.
    _hint = LaunchHint::Get();
    return Queue(Act::Hint);
}

ProgressBar& ProgressBar::SetProgress(float progress) {
    _progress = progress;
    return Queue(Act::Progress);
}

ProgressBar& ProgressBar::SetLoad(int64_t loaded, int64_t total) {
    _loaded = loaded;
    _total = total;
    return Queue(Act::Load);
}

void ProgressBar::Execute() {
    // The queue is emptied before the replay, so no act is shown again by the next Execute. Values
    // are read only now: SetProgress(0.2) and SetProgress(0.5) before one Execute set 0.5 twice.
    for (const Act act : std::exchange(_acts, {})) {
        // Once the view is gone, the remaining acts are dropped.
        if (!_view) return;
        switch (act) {
            case Act::Show:
                _view->Show();
                break;
            case Act::Progress:
                _view->SetProgress(_progress);
                break;
            case Act::Load:
                _view->SetProgress(_loaded, _total);
                break;
            case Act::Hint:
                _view->SetHint(_hint);
                break;
            case Act::ProgressLabel:
                _view->SetProgressLabel(_label);
                break;
            case Act::Reset:
                _view->ResetProgress();
                break;
            case Act::Hide:
                _view->Hide();
                break;
        }
    }
}

}  // namespace game
