/*
 * Lays out the launch as child actions, added in order by Do, and removes the launch screen when
 * they are done. Changes of the progress bar are actions too, so they take their turn between the
 * real steps. The bar fills twice: first through connection, configuration and sign-in, then,
 * after a reset, while the location gets ready. These steps share the one _progressBar member by
 * reference, so the flow has to outlive them.
 */
#include "app/launch/LaunchFlow.h"

#include "analytics/AnalyticsHelper.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "app/launch/LaunchSteps.h"
#include "content/LocalizationKeys.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/input/Input.h"
#include "engine/scene/Frame.h"

namespace game {

bool LaunchFlow::Do() {
    using Keys = LocalizationKeys::UI;
    // Update is a plain function pointer, so the lambdas given to progress can't capture anything.
    const auto progress = [this](ProgressBarExecutor::Update update) {
        Then<ProgressBarExecutor>(_progressBar, update);
    };

    AnalyticsManager().AnalyticsTutorialHelper().SendPreLoadingScreenShowed();
    AnalyticsManager().AnalyticsHelper().SetTime(LoadingPoint::Start);
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialLoadingStartAnalytics();

    Then<ShowLaunchSupport>(_view->Support());
    progress([](ProgressBar& bar) {
        bar.Show().SetProgressLabel(Keys::TXT_LOADING).SetHint().SetProgress(0.15f);
    });
    Then<CheckConnection>();
    Then<MirabeamABTestStep>();
    // This step gets the view itself, because the slow-connection sign is not among the changes
    // that ProgressBar can queue.
    Then<LoadDesignModel>(_view->ProgressBar());
    progress([](ProgressBar& bar) { bar.SetProgress(0.5f); });
    // The current policy version and the rules for valid app versions are read from the design
    // model, so this step and CheckGameForceUpdate must stay behind LoadDesignModel.
    Then<PrivacyPolicy>();
    Then<AmbercrestSdkIDFAStep>();
    Then<CheckGameForceUpdate>();
    progress([](ProgressBar& bar) { bar.SetProgress(0.7f); });
    Then<AuthorizeUser>();
    progress([](ProgressBar& bar) { bar.SetProgress(0.9f); });
    Then<CheckProfileAppVersionForceUpdate>();
    Then<CheckUnfinishedMerge>();
    progress([](ProgressBar& bar) { bar.SetProgress(1); });
    Then<Wait>(0.5f);
    Then<BundlesLoader>(_progressBar);
    Then<Wait>(0.5f);

    progress([](ProgressBar& bar) { bar.Reset().SetProgressLabel(Keys::TXT_INITIALIZATION).SetHint(); });
    Then<Wait>(0.25f);
    Then<MoveToState>(GameState::Startup);
    progress([](ProgressBar& bar) { bar.SetProgress(0.35f); });
    Then<InitializeLocation>();
    progress([](ProgressBar& bar) { bar.SetProgress(1); });
    Then<Wait>(0.5f);
    progress([](ProgressBar& bar) { bar.Hide(); });

    Then<LoadingCompleteAnalytics>();
    Then<PlayIntoVideo>();
    Then<ShowLaunchMenu>(_view->Menu());
    Then<MoveToState>(GameState::Renovation);
    Then<AwaitPictures>();
    return true;
}

void LaunchFlow::OnComplete() {
    _view->Destroy();
    Engine::Input().EndTapSeries();  // the map lies below the button
    // The launch screen is destroyed at the end of this frame. Then its large pictures can go, too.
    Engine::Frame().Post([] { Engine::Assets().ReleaseUnused(); });
}

}  // namespace game
