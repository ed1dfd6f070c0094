#pragma once

#include "app/launch/LaunchProgress.h"
#include "core/actions/ActionBase.h"
#include "core/states/GameState.h"

namespace game {

struct WindowData;
enum class LoadingPoint;
enum class WindowType;

// A step of the launch flow. It succeeds sooner or later, or it keeps the game where it is: there is no way
// on for a version that is too old, say.
class LaunchStep : public ActionBase {
protected:
    // For the report of how long the start took.
    void SetTime(LoadingPoint point) const;

    // True when the step is done at once.
    virtual bool OnDo() = 0;

    // False when the window does not exist, so that nobody waits for it. The log tells of it.
    bool OpenWindow(WindowType type, std::shared_ptr<WindowData> data);

private:
    bool Do() final;
    void OnComplete() final;
};

// Offers help from the first moment on, also to a player whose game does not get any further.
class ShowLaunchSupport : public LaunchStep {
public:
    explicit ShowLaunchSupport(LaunchSupportView& view) : _view(&view) {}

private:
    bool OnDo() override;

    Ref<LaunchSupportView> _view;
};

// Changes what the progress bar shows.
class ProgressBarExecutor : public LaunchStep {
public:
    using Update = void (*)(ProgressBar&);
    ProgressBarExecutor(ProgressBar& progressBar, Update update)
        : _progressBar(progressBar), _update(update) {}

private:
    bool OnDo() override;

    ProgressBar& _progressBar;
    Update _update;
};

class Wait : public LaunchStep {
public:
    explicit Wait(float seconds) : _time(seconds) {}

private:
    bool OnDo() override;

    float _time;
};

class MoveToState : public LaunchStep {
public:
    explicit MoveToState(GameState state) : _state(state) {}

private:
    bool OnDo() override;

    GameState _state;
};

// Waits for a connection. Only a player who has played before can go on without one.
class CheckConnection : public LaunchStep {
    bool OnDo() override;
    void OnFailure();
    void OnSuccess() { Complete(); }
};

// Waits until the player's test group is known, which decides about the configuration.
class MirabeamABTestStep : public LaunchStep {
    bool OnDo() override;
    void SuccessCompleteHandler() override;

    bool _hasWaited = false;
};

// Downloads the configuration, and tells the player when that takes long.
class LoadDesignModel : public LaunchStep {
public:
    explicit LoadDesignModel(LaunchProgressBarView& progressBar) : _progressBar(&progressBar) {}

private:
    bool OnDo() override;
    void SuccessCompleteHandler() override;
    void Dispose() override;
    void StopTimer() { _timer.Kill(); }

    Ref<LaunchProgressBarView> _progressBar;
    Tween _timer;
};

// Asks for the player's consent when there is a version of the policy that they have not seen.
class PrivacyPolicy : public LaunchStep {
    bool OnDo() override;
    void SuccessCompleteHandler() override;

    int _version = 0;  // what is being asked for, or 0
};

// Where the system asks for the permission to follow the player, the game first explains why.
class AmbercrestSdkIDFAStep : public LaunchStep {
    bool OnDo() override;
    void SuccessCompleteHandler() override;

    bool _isExplained = false;
};

// Both stop a version of the game that is too old: for the configuration, or for the progress, which a newer
// one has played.
class CheckGameForceUpdate : public LaunchStep {
    bool OnDo() override;
};
class CheckProfileAppVersionForceUpdate : public LaunchStep {
    bool OnDo() override;
};

class AuthorizeUser : public LaunchStep {
    bool OnDo() override;
};

// Asks again which of two progresses to keep, if the player has left the game instead of choosing.
class CheckUnfinishedMerge : public LaunchStep {
    bool OnDo() override;
};

// Downloads what the game shows and plays.
class BundlesLoader : public LaunchStep {
public:
    explicit BundlesLoader(ProgressBar& progressBar) : _progressBar(progressBar) {}

private:
    bool OnDo() override;

    ProgressBar& _progressBar;
};

// Waits for the location, which loads behind the launch screen.
class InitializeLocation : public LaunchStep {
    bool OnDo() override;
    void SuccessCompleteHandler() override;
};

// Reports how the start went.
class LoadingCompleteAnalytics : public LaunchStep {
    bool OnDo() override;
};

// Plays the opening film to players who have seen neither it nor any scene yet.
class PlayIntoVideo : public LaunchStep {
    bool OnDo() override;
    void SuccessCompleteHandler() override;
};

// Waits until the player taps on "Play", or has linked the progress to an account.
class ShowLaunchMenu : public LaunchStep {
public:
    explicit ShowLaunchMenu(LaunchMenuView& view) : _view(&view) {}

private:
    bool OnDo() override;
    void Dispose() override { _subscriptions.Clear(); }
    void SuccessCompleteHandler() override;
    void OnLoginClick();
    void LogIn();
    void OnStartStateChange(GameState);

    Ref<LaunchMenuView> _view;
    Subscriptions _subscriptions;
};

// Keeps the launch screen until the pictures of the map are there: without them the first frame would take
// long.
class AwaitPictures : public LaunchStep {
    bool OnDo() override;
};

}  // namespace game
