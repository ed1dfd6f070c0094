/*
 * Fades a loading screen in, with a random tip and running dots, and keeps it up for a minimum
 * time. ShowStart starts the timers, and ShowEnd and HideEnd report to the splash manager, which
 * passes the news on. Hiding needs both Close and the end of the minimum time, and whichever comes
 * second calls Hide.
 */
#include "ui/splash/RenovationSplashWindow.h"

#include <vector>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/resources/PrefabResources.h"
#include "core/utils/Randomizer.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "ui/splash/SplashScreenManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<RenovationSplashWindowMediator> windows;

void RenovationSplashWindowView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("delayedShowTime", DelayedShowTime)("timeToLive", TimeToLive);
    bind("_loadingLabel", LoadingLabel)("_dotsLabel", DotsLabel)("_tipPanel", TipPanel);
}

void RenovationSplashWindowMediator::ShowStart() {
    RenovationSplashWindowView& view = Target();
    Tweens& tweens = Engine::Tweens();
    tweens.Between(&view, 0.f, 1, view.DelayedShowTime, [&view](float alpha) {
        if (view.CanvasGroup) view.CanvasGroup->SetAlpha(alpha);
    });
    view.LoadingLabel->SetText(std::string(LocalizationKeys::UI::TXT_LOADING));
    ShowTip();
    AdvanceDots();
    // Unscaled, so the dots keep moving when game time is slowed or stopped.
    _dotsTimer = tweens.Delay(&view, 0.5f, [this] { AdvanceDots(); }).Unscaled().Repeat(-1);

    // The same window can be shown again, so a Close from the last time must not count.
    _canClose = false;
    _timeToLive = tweens.Delay(&view, view.TimeToLive, [this] {
        if (_canClose) Hide();
    });
    _timeToLive.Unscaled();
}

void RenovationSplashWindowMediator::ShowTip() {
    // Removes the tip of an earlier showing; with no tips to choose from, the panel stays empty.
    Target().TipPanel->DestroyChildren();
    std::vector<PrefabName> tips;
    for (const PrefabName name : ValuesOf<PrefabName>())
        if (NameOf(name).starts_with("Renovation_tip_") &&
            AddressablesManager().Loader().AddressableGameObjectExists(NameOf(name)))
            tips.push_back(name);
    if (tips.empty()) return;
    const auto tip = ResourcesManager().Prefab().Get(Randomizer::GetRandomElement(tips));
    if (tip) tip->Instantiate(Target().TipPanel.Get());
}

void RenovationSplashWindowMediator::AdvanceDots() {
    // _dots runs 0, 1, 2 and back to 0, which gives one, two and three dots, then one again.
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
    // The dots repeat without end, so they have to be stopped here.
    _dotsTimer.Kill();
    SplashScreenManager().SplashWindowHided();
}

}  // namespace game
