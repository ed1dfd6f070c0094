#pragma once

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"

namespace game {

class RenovationSplashWindowView : public BaseWindowView {
public:
    void Bind(Binder& bind) override;

    float DelayedShowTime = 0;  // seconds in which it fades in
    float TimeToLive = 0;       // seconds that it stays at least
    Ref<Label> LoadingLabel;
    Ref<Label> DotsLabel;
    Ref<SceneObject> TipPanel;
};

// A splash screen. It fades in, and stays for a while even when nothing takes long. It shows a tip if the
// content has any: templates that are called Renovation_tip_00 to Renovation_tip_07.
class RenovationSplashWindowMediator : public WindowMediator<RenovationSplashWindowView> {
public:
    // Closes the splash screen as soon as it has been seen long enough.
    void Close() override;

private:
    void ShowStart() override;
    void ShowEnd() override;
    void HideEnd() override;
    void ShowTip();
    void AdvanceDots();

    Tween _timeToLive;
    Tween _dotsTimer;
    size_t _dots = 0;
    bool _canClose = false;
};

}  // namespace game
