#pragma once

#include "core/managers/ManagersBinder.h"
#include "ui/hud/BaseHUDMediator.h"
#include "ui/hud/HUDItemConfig.h"

namespace game {

enum class HUDSignal;

// Decides from moment to moment whether an item of the HUD is shown. The item itself is made when the first
// location loads that it belongs to.
class HUDItemController : public ManagersBinder {
public:
    HUDItemController(const HUDItemConfig& config, ManagersContexts& context);

    const HUDItemConfig& Config() const { return _config; }
    BaseHUDMediator* Mediator() const { return _mediator.Get(); }

private:
    enum class State {
        Initialize,  // there is no item yet
        Lock,        // a location loads
        WaitForAppearance,
        Appearance,  // it comes into the HUD for the first time
        Shown,
        Hidden,
    };

    void OnSignal(HUDSignal signal, HUDItem item);
    State Next(HUDSignal signal, bool isMeant);
    State NextWhileWaiting(HUDSignal signal, bool isMeant);
    void TryAppear();
    void SetState(State state);
    void OnAppearingFinished() { SetState(FitsWindow() ? State::Shown : State::Hidden); }

    bool FitsLocation() const;
    bool FitsWindow() const;
    bool IsCanBeShown() const { return _config.IsCanBeShown(*this); }

    const HUDItemConfig& _config;
    Ref<BaseHUDMediator> _mediator;
    State _state = State::Initialize;
    bool _isHudShowing = false;  // only kept up to date in WaitForAppearance
    bool _isAppearTriggered = false;
};

}  // namespace game
