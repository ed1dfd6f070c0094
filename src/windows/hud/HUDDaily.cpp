/*
 * Connects two HUD buttons to their windows and drives their marks. The challenge button redraws
 * itself from the location's resource tasks whenever their data is updated, while the community
 * button changes its badge on a tap.
 */
#include "windows/hud/HUDDaily.h"

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/player/LocationResourceTaskHandler.h"
#include "ui/WindowsManager.h"

namespace game {

static const Components<MainHUDAdventureChallengeMediator, MainHUDDiscordMediator> components;

void MainHUDAdventureChallengeMediator::Bind(Binder& bind) {
    BaseHUDMediator::Bind(bind);
    bind("_readyIndicator", _readyIndicator);
}

void MainHUDAdventureChallengeMediator::OnMediate() {
    LocationManager().ResourceTask().OnDataUpdated().Add(
        on<&MainHUDAdventureChallengeMediator::Refresh>(this));
}

void MainHUDAdventureChallengeMediator::Refresh() {
    const LocationResourceTaskHandler& tasks = LocationManager().ResourceTask();
    // The two settings are judged apart: with no common proposals the buttons are switched off,
    // yet a task that is ready to collect still lights the indicator.
    ToggleButtons(!tasks.ResourceTaskSettings()->CommonProposals.empty());
    _readyIndicator->SetActive(tasks.IsAnyTaskReadyToCollect());
}

void MainHUDAdventureChallengeMediator::OnClick() {
    WindowsManager().Open(WindowType::UI_Window_Adventure_Challenge);
}

void MainHUDDiscordMediator::Bind(Binder& bind) {
    BaseHUDMediator::Bind(bind);
    bind("_badge", _badge);
}

void MainHUDDiscordMediator::OnClick() {
    WindowsManager().Open(WindowType::UI_Window_Discord);
    _badge->SetActive(false);
}

}  // namespace game
