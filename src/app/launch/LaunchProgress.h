#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "app/launch/LaunchViews.h"

namespace game {

// The tips under the progress bar: each call gives the next one, also across starts.
class LaunchHint {
public:
    static std::string Get();
};

// What the launch steps change at the progress bar. The changes are queued, and Execute shows them in their
// order. Of each kind only the latest value is kept.
class ProgressBar {
public:
    explicit ProgressBar(LaunchProgressBarView& view) : _view(&view) {}

    ProgressBar& Show() { return Queue(Act::Show); }
    ProgressBar& Reset() { return Queue(Act::Reset); }
    ProgressBar& Hide() { return Queue(Act::Hide); }
    ProgressBar& SetProgressLabel(std::string label);
    ProgressBar& SetHint();
    ProgressBar& SetProgress(float progress);
    ProgressBar& SetLoad(int64_t loaded, int64_t total);

    void Execute();

private:
    enum class Act { Show, Progress, Load, Hint, ProgressLabel, Reset, Hide };

    ProgressBar& Queue(Act act) {
        _acts.push_back(act);
        return *this;
    }

    Ref<LaunchProgressBarView> _view;
    std::vector<Act> _acts;
    std::string _label;
    std::string _hint;
    float _progress = 0;
    int64_t _loaded = 0;
    int64_t _total = 0;
};

}  // namespace game
