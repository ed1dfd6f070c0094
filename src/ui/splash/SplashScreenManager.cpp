/*
 * Shows one splash window at a time and tells listeners when it has appeared, gone or failed to
 * load. Windows are made on first use and kept in a pool by type. The window reports back through
 * SplashWindowShowed and SplashWindowHided, which also drive the sound.
 */
#include "ui/splash/SplashScreenManager.h"

#include <string>

#include "content/audio/SoundController.h"
#include "core/log/Log.h"
#include "engine/scene/Template.h"
#include "ui/UILayersManager.h"
#include "ui/splash/RenovationSplashWindow.h"

namespace game {

void SplashScreenManager::ShowSplash(WindowType splashName) {
    _active = TryGet(splashName);
    if (_active) {
        _active->Show();
    } else {
        _onSplashFailed.Invoke();
    }
}

BaseWindowMediator* SplashScreenManager::TryGet(WindowType splashName) {
    // The lookup adds an empty entry for a new type. If loading fails it stays empty, so the next
    // call tries again.
    Ref<BaseWindowMediator>& splash = _pool[splashName];
    if (splash) return splash.Get();
    const std::string name(NameOf(splashName));
    if (const auto prefab = Template::Load("GameConfiguration/Windows/Renovation/" + name)) {
        SceneObject& window = prefab->Instantiate(&UILayersManager().GetLayer(UILayer::TOOLTIP).Object());
        if (auto* view = window.Get<RenovationSplashWindowView>()) splash = &view->InitWindow(Managers());
    }
    if (!splash) MVC::Log::Error(Channel::Exceptions, "There is no splash window {0}", name);
    return splash.Get();
}

void SplashScreenManager::HideSplash() {
    if (_active) {
        _active->Close();
    } else {
        // Nothing is there to close, but whoever waits for the end must still hear of it.
        _onSplashHided.Invoke();
    }
}

void SplashScreenManager::SplashWindowShowed() {
    SoundController::OnSplashShow();
    _onSplashShowed.Invoke();
}

void SplashScreenManager::SplashWindowHided() {
    // Cleared before the listeners run, so that a splash shown by one of them stays active.
    _active = nullptr;
    SoundController::OnSplashHide();
    _onSplashHided.Invoke();
}

}  // namespace game
