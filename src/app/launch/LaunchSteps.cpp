/*
 * Carries out the launch steps, which share one frame: Do logs the start and calls OnDo, which
 * returns true when the work is done, or false when the step has to wait. A waiting step ends
 * through a delay or callback that calls Complete, or through CompleteOn, which ties it to an
 * event of a manager or view. Follow-up work stands in SuccessCompleteHandler and clean-up in
 * Dispose. The steps that stop an outdated version arrange no ending at all, and so hold the flow.
 */
#include "app/launch/LaunchSteps.h"

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "analytics/MirabeamSdkManager.h"
#include "app/launch/VideoIntroPlayer.h"
#include "content/AddressablesCDNHandler.h"
#include "content/AddressablesManager.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/PrefabResources.h"
#include "core/data/StorageManager.h"
#include "core/device/AppUtils.h"
#include "core/device/PlayerPrefsManager.h"
#include "core/log/Log.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/TypeName.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "engine/scene/Frame.h"
#include "location/LocationManager.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "net/DesignModelManager.h"
#include "net/InternetConnectionManager.h"
#include "net/NetManager.h"
#include "net/NetRequests.h"
#include "net/records/QuestRecords.h"
#include "profile/SupportManager.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "profile/accounts/FacebookManager.h"
#include "profile/accounts/MergeProgressManager.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/CommonInfoWindowData.h"
#include "windows/data/WindowWarningBlockData.h"
#include "windows/system/WindowPrivacyPolicy.h"

namespace game {

using Keys = LocalizationKeys::UI;

// Serves both as the pause before a failed connection check is repeated and as the time until the
// slow-connection sign appears.
constexpr float SlowConnectionTime = 5;  // seconds

bool LaunchStep::Do() {
    MVC::Log::Info(Channel::Launch, "Start step: {0}", TypeName(*this));
    return OnDo();
}

void LaunchStep::OnComplete() {
    MVC::Log::Info(Channel::Launch, "Completed step: {0}", TypeName(*this));
}

void LaunchStep::SetTime(LoadingPoint point) const {
    AnalyticsManager().AnalyticsHelper().SetTime(point);
}

bool LaunchStep::OpenWindow(WindowType type, std::shared_ptr<WindowData> data) {
    WindowsManager().Open(type, std::move(data));
    // A window may wait in the queue instead of showing at once, so a filled queue counts as well.
    return WindowsManager().CurrentType() != WindowType::None || WindowsManager().IsQueueExist();
}

bool ShowLaunchSupport::OnDo() {
    _view->FaqClick().Add(on<&game::SupportManager::ShowFaq>(&SupportManager()));
    _view->Show();
    return true;
}

bool ProgressBarExecutor::OnDo() {
    // The update only queues its changes; without Execute they would not reach the view.
    _update(_progressBar);
    _progressBar.Execute();
    return true;
}

bool Wait::OnDo() {
    // Unscaled, so that a changed time scale doesn't stretch or stop the pause.
    Engine::Tweens().Delay(this, _time, [this] { Complete(); }).Unscaled();
    return false;
}

bool MoveToState::OnDo() {
    GameStateManager().SetCurrent(_state);
    return true;
}

bool CheckConnection::OnDo() {
    InternetConnectionManager().Check({.OnSuccess = on<&CheckConnection::OnSuccess>(this),
                                       .OnFailure = on<&CheckConnection::OnFailure>(this)});
    return false;
}

void CheckConnection::OnFailure() {
    // Going on offline takes both a stored configuration and a token; a default Guid means that
    // there is no token. If either is missing, the player has to wait.
    if (DesignModelManager().IsExistModel() && UserManager().AuthToken() != Guid()) {
        Complete();
        return;
    }
    // The window ends the step through this callback, and whileAlive drops the call if the step no
    // longer exists.
    const auto data = std::make_shared<LostConnectionWarningBlockData>(
        Managers(), whileAlive(this, [this] { Complete(); }));
    if (!OpenWindow(WindowType::UI_Window_WarningBlock, data)) {
        // With no window to wait for, the step checks again by itself. OnDo only ever returns
        // false here, so its result can be ignored.
        Engine::Tweens().Delay(this, SlowConnectionTime, [this] { OnDo(); });
    }
}

bool MirabeamABTestStep::OnDo() {
    MirabeamSdkInitializeHandler& sdk = MirabeamSdkManager().InitializeHandler();
    // Asked before subscribing, because a step that waits for an event already past would not end.
    if (sdk.IsInitializedABTest()) return true;
    _hasWaited = true;
    CompleteOn(sdk.OnABTestCompleted());
    return false;
}

void MirabeamABTestStep::SuccessCompleteHandler() {
    // The time point is set only if the step had to wait, not if the result was known at once.
    if (_hasWaited) SetTime(LoadingPoint::MirabeamABTest);
}

bool LoadDesignModel::OnDo() {
    // If this fails, the stored model is used. Without one, the request's own window offers to try again.
    CompleteOn(DesignModelManager().OnLoaded());
    // A failure ends only the countdown to the slow-connection sign. The step itself goes on
    // waiting for OnLoaded.
    DesignModelManager().OnLoadFailed().Add(on<&LoadDesignModel::StopTimer>(this));
    // Sent after the subscriptions, so that even an answer within this call is noticed.
    NetManager().Configs().DesignModel();
    _timer =
        Engine::Tweens().Delay(this, SlowConnectionTime, [this] { _progressBar->SetSlowConnection(true); });
    return false;
}

void LoadDesignModel::SuccessCompleteHandler() {
    SetTime(LoadingPoint::DesignModelLoaded);
}

// Takes back what the step has left outside itself: the timer, the listener at DesignModelManager
// and the sign on the bar. The view is tested first, as it may be gone by then.
void LoadDesignModel::Dispose() {
    StopTimer();
    DesignModelManager().OnLoadFailed().Remove(on<&LoadDesignModel::StopTimer>(this));
    if (_progressBar) _progressBar->SetSlowConnection(false);
}

bool PrivacyPolicy::OnDo() {
    const int accepted = PlayerPrefsManager().PrivacyPolicy().LastPrivacyPolicyVersion();
    const int current =
        DesignModelManager().GameObjectsSettings.Settings()->GeneralSettings.PrivacyPolicyVersion;
    // With version 3 accepted and 4 current, the player is asked again. An equal or higher number
    // ends the step at once and leaves _version at 0.
    if (accepted >= current) {
        MVC::Log::Info(Channel::Info, "[PrivacyPolicyAction] PrivacyPolicyAction IsAccepted");
        return true;
    }
    MVC::Log::Info(Channel::Launch, "[PrivacyPolicyAction] CheckPrivacyPolicy started");
    const bool isNewPlayer = accepted == 0;
    const auto data = std::make_shared<WindowPrivacyPolicyData>(
        isNewPlayer ? Keys::TITLE_AGE_PRIVACY : Keys::TITLE_AGE_PRIVACY_UPDATED,
        isNewPlayer ? Keys::TXT_ACCEPT_INFO_NEW : Keys::TXT_ACCEPT_INFO_UPDATED);
    // If the window can't be opened, nothing was accepted, and the next start asks again.
    if (!OpenWindow(WindowType::UI_Window_PrivacyPolicy, data)) return true;
    SetTime(LoadingPoint::PrivacyPolicyOpen);
    // Set only after the window has opened, since SuccessCompleteHandler takes a value other than
    // 0 as the sign that there is consent to store.
    _version = current;
    // The step doesn't see the answer itself: it takes the closing of the windows as consent. The
    // policy window must therefore close only when the player accepts.
    CompleteOn(WindowsManager().CLOSE_ALL());
    return false;
}

void PrivacyPolicy::SuccessCompleteHandler() {
    if (_version == 0) return;
    SetTime(LoadingPoint::PrivacyPolicyClose);
    PlayerPrefsManager().PrivacyPolicy().SetPrivacyPolicyVersion(_version);
    game::AnalyticsTutorialHelper& tutorial = AnalyticsManager().AnalyticsTutorialHelper();
    if (PlayerPrefsManager().UserOlderThirteen().GetUserOlderThirteen()) {
        tutorial.SendTutorialPrivacyPolicyAcceptWithAgeGate();
    } else {
        tutorial.SendTutorialPrivacyPolicyAcceptWithoutAgeGate();
    }
    MVC::Log::Info(Channel::Launch, "[PrivacyPolicyAction] AcceptPrivacyPolicy");
}

bool AmbercrestSdkIDFAStep::OnDo() {
    // The window is opened only where the handler is available. If it is not, or if the window
    // doesn't exist, the step ends at once and no permission is requested.
    _isExplained = AmbercrestSdkManager().IosTrackingHandler().IsAvailable() &&
                   OpenWindow(WindowType::UI_Window_iOSAppTracking, nullptr);
    if (_isExplained) CompleteOn(WindowsManager().CLOSE_ALL());
    return !_isExplained;
}

void AmbercrestSdkIDFAStep::SuccessCompleteHandler() {
    if (_isExplained) AmbercrestSdkManager().IosTrackingHandler().RequestAuthorizationTracking();
}

bool CheckGameForceUpdate::OnDo() {
    SetTime(LoadingPoint::CheckGameForceUpdate);
    const std::string& version = Engine::Device().ApplicationVersion;
    const bool isValid = DesignModelManager().AppVersionsSettings.IsValid(version);
    Console::Log("=========== Application.version = " + version);
    Console::Log(Format(
        "=========== DesignModelManager.AppVersionsSettings.IsValid(Application.version) = {0}", isValid));
    // After an update of the game, the stored configuration may not know the new version yet.
    const bool isFromBefore = DesignModelManager().ETag().empty() && !NetManager().Configs().IsConfirmed();
    // A version that the rules reject may still pass, but only while the configuration has no ETag
    // and has not been confirmed either. With one of the two, the rejection counts.
    if (isValid || isFromBefore) return true;
    WindowsManager().ForceOpen(WindowType::UI_Window_DownloadNewVersion);
    // Nothing is set up to complete the step, so the flow stays here behind the forced window.
    return false;
}

bool CheckProfileAppVersionForceUpdate::OnDo() {
    // A profile last played with 1.5 stops an app of version 1.4, while 1.5 or 1.6 goes on.
    if (AppUtils::IsAppVersionSmaller(Engine::Device().ApplicationVersion,
                                      UserManager().ProfileAppVersion())) {
        WindowsManager().ForceOpen(WindowType::UI_Window_DownloadNewVersion);
        return false;
    }
    // Reached only by an app that is at least as new as the profile, so the saved version can't go
    // backwards here.
    UserManager().TrySaveProfileAppVersion();
    return true;
}

bool CheckUnfinishedMerge::OnDo() {
    // Without a leftover merge there is nothing to wait for; otherwise the step ends with the
    // merge's own Complete event.
    if (!MergeProgressManager().CheckUnfinishedMerge()) return true;
    CompleteOn(MergeProgressManager().Complete());
    return false;
}

bool AuthorizeUser::OnDo() {
    // Subscribed first, in case the sign-in finishes within the call below.
    CompleteOn(UserManager().OnAuthComplete());
    UserManager().AuthorizeUser();
    return false;
}

bool BundlesLoader::OnDo() {
    // The callbacks report the start of the download, its progress and its end. They change the
    // bar outside a ProgressBarExecutor, so each has to call Execute itself, or its changes would
    // stay queued until the next progress step. whileAlive keeps a late call from reaching a step
    // that is gone.
    AddressablesManager().AddressablesCDN().Initialization(
        whileAlive(this,
                   [this] { _progressBar.SetProgressLabel(Keys::TXT_DOWNLOADING).SetHint().Execute(); }),
        whileAlive(this,
                   [this](int64_t loaded, int64_t total) { _progressBar.SetLoad(loaded, total).Execute(); }),
        whileAlive(this, [this] { Complete(); }));
    return false;
}

bool InitializeLocation::OnDo() {
    CompleteOn(LocationManager().Loader().Initialized());
    return false;
}

void InitializeLocation::SuccessCompleteHandler() {
    SetTime(LoadingPoint::InitializeLocation);
}

bool LoadingCompleteAnalytics::OnDo() {
    AnalyticsManager().AnalyticsHandler().LoadingStage(Engine::Clock().SteadyUtc());
    AnalyticsManager().AnalyticsTutorialHelper().SendStartFlowAnalytics();
    // Comes last, so that both reports above still run with the old first-launch mark.
    PlayerPrefsManager().FirstLaunch().SetFirstLaunch();
    return true;
}

bool PlayIntoVideo::OnDo() {
    if (LocationManager().ScenarioProgress().IsAnyCompleted() || PlayerPrefsManager().IntroVideo().IsSeen())
        return true;
    auto* player =
        ResourcesManager().Prefab().TryGetInstance<VideoIntroPlayer>(PrefabName::QV_UI_IntroPlayer, nullptr);
    // A missing player skips the film instead of holding up the launch.
    if (!player) return true;
    // Both events lead to SuccessCompleteHandler, so a skipped film counts as seen, too.
    CompleteOn(player->OnVideoPlayed());
    CompleteOn(player->OnVideoSkipped());
    player->Play();
    player->ToggleSkipButton(false);
    player->SetVolume(UserManager().Settings().Sound() ? 1 : 0);
    return false;
}

void PlayIntoVideo::SuccessCompleteHandler() {
    PlayerPrefsManager().IntroVideo().SetSeen();
    SoundController::ResumeAll();
}

bool ShowLaunchMenu::OnDo() {
    _view->SetPlayButtonText(Keys::BTN_PLAY);
    _view->SetLoginButtonText(Keys::BTN_PROGRESS_SAVE);
    _view->EnableLoginButton(!FacebookManager().IsLoggedIn() && !UserManager().IsUserCARU());
    CompleteOn(_view->PlayClick());
    CompleteOn(MergeProgressManager().Complete());
    // A login click or a state change doesn't end the step, so these listeners go through
    // _subscriptions instead of CompleteOn. Dispose has to clear them, or they would call into a
    // step that is gone.
    _subscriptions.Add(_view->LoginClick(), on<&ShowLaunchMenu::OnLoginClick>(this));
    // The game may be reset while the menu is open.
    _subscriptions.Add(GameStateManager().START_STATE_CHANGE(),
                       on<&ShowLaunchMenu::OnStartStateChange>(this));
    _view->Show();
    return false;
}

void ShowLaunchMenu::SuccessCompleteHandler() {
    AnalyticsManager().AnalyticsTutorialHelper().SendPlayClickAnalytics();
}

bool AwaitPictures::OnDo() {
    if (!Engine::Workers().IsBusy()) return true;
    // Looks again later instead of blocking the frame. Each call of OnDo either posts the next
    // look and returns false, or returns true; then Complete must be called by hand, because Do
    // has long since returned.
    Engine::Frame().Post(whileAlive(this, [this] {
        if (OnDo()) Complete();
    }));
    return false;
}

void ShowLaunchMenu::OnLoginClick() {
    // No OnFailure is given: a failed check leaves the menu as it is, and the player can tap
    // again.
    InternetConnectionManager().Check(
        {.OnSuccess = on<&ShowLaunchMenu::LogIn>(this), .ShowConnectionLost = true});
    // Without a network the check ends at once, without showing its window.
    if (!Engine::Device().NetworkReachable)
        WindowsManager().Open(WindowType::UI_Window_CommonInfo, LostConnectionInfoWindowData());
}

// The step doesn't wait for the login itself. It ends when a merge completes or the player taps on
// "Play".
void ShowLaunchMenu::LogIn() {
    FacebookManager().LogIn();
}

void ShowLaunchMenu::OnStartStateChange(GameState) {
    // Saves whichever state comes next, so the parameter stays unnamed.
    StorageManager().TrySave();
}

}  // namespace game
