#include "ui/splash/RenovationSplashWindow.h"

#include "content/LocalizationKeys.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "ui/splash/SplashScreenManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<RenovationSplashWindowMediator> windows;

void RenovationSplashWindowView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("delayedShowTime", DelayedShowTime)("timeToLive", TimeToLive);
    bind("_loadingLabel", LoadingLabel)("_dotsLabel", DotsLabel);
}

void RenovationSplashWindowMediator::ShowStart() {
    RenovationSplashWindowView& view = Target();
    Tweens& tweens = Engine::Tweens();
    tweens.Between(&view, 0.f, 1, view.DelayedShowTime, [&view](float alpha) {
        if (view.CanvasGroup) view.CanvasGroup->SetAlpha(alpha);
    });
    view.LoadingLabel->SetText(std::string(LocalizationKeys::UI::TXT_LOADING));
    AdvanceDots();
    _dotsTimer = tweens.Delay(&view, 0.5f, [this] { AdvanceDots(); }).Unscaled().Repeat(-1);

    _canClose = false;
    _timeToLive = tweens.Delay(&view, view.TimeToLive, [this] {
        if (_canClose) Hide();
    });
    _timeToLive.Unscaled();
}

void RenovationSplashWindowMediator::AdvanceDots() {
    Target().DotsLabel->SetText(std::string_view("...").substr(0, _dots + 1));
    _dots = (_dots + 1) % 3;
}

void RenovationSplashWindowMediator::ShowEnd() {
    SplashScreenManager().SplashWindowShowed();
}

void RenovationSplashWindowMediator::Close() {
    _canClose = true;
    if (!_timeToLive.IsRunning()) Hide();
}

void RenovationSplashWindowMediator::HideEnd() {
    _dotsTimer.Kill();
    SplashScreenManager().SplashWindowHided();
}

}  // namespace game
