/*
 * Opens the exit window on a click of the back key, unless the windows manager is busy or the game
 * is changing its state.
 */
#include "ui/windows/BackButtonWindowHandler.h"

#include "core/log/Log.h"
#include "core/states/GameStateManager.h"
#include "ui/BackButtonManager.h"
#include "ui/WindowsManager.h"

namespace game {

void BackButtonWindowHandler::OnInitialize() {
    Subscribe(BackButtonManager().CLICK(), on<&BackButtonWindowHandler::BackButtonClick>(this));
}

void BackButtonWindowHandler::BackButtonClick() {
    const bool isBusy = WindowsManager().State() == StateWindowManager::Busy;
    // Logged before the check, so that a press that opens nothing leaves a trace too.
    MVC::Log::Info(Channel::Windows, "[BackButtonClick] Windows manager state: {0}",
                   isBusy ? "Busy" : "Free");
    if (!isBusy && !GameStateManager().Transitioning()) WindowsManager().Open(WindowType::UI_Window_Exit);
}

}  // namespace game
