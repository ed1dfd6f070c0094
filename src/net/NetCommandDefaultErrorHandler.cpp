/*
 * Picks the window for a failed request by its status and hands it the caller's callbacks. Both
 * Execute methods treat a lost connection apart from trouble of the server, and both end in Open,
 * which forces the window or queues it. Where a 401 gets no window, the callbacks are dropped
 * without being called.
 */
#include "net/NetCommandDefaultErrorHandler.h"

#include "core/states/GameStateManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/CommonInfoWindowData.h"
#include "windows/data/WindowWarningBlockData.h"

namespace game {

void NetCommandDefaultErrorHandler::ExecuteBlockError(const NetData& data, Callback closed,
                                                      Opening opening) const {
    if (data.IsConnectionLost()) {
        Open(WindowType::UI_Window_WarningBlock,
             std::make_shared<LostConnectionWarningBlockData>(Managers(), std::move(closed)), opening);
        return;
    }
    // The end of a session restarts the game, which needs no window. But a game that is still loading does
    // not restart: without the window it would wait for ever.
    const GameState& state = GameStateManager().Current();
    // So a 401 during Renovation returns without calling closed, while in a state other than these
    // two it gets the server error window, and closed goes with it.
    if (data.Status == StatusCode::UNAUTHORIZED && state.Is({GameState::Renovation, GameState::Restart})) {
        return;
    }
    Open(WindowType::UI_Window_CommonInfo, ServerErrorInfoWindowData(std::move(closed), {}, {}), opening);
}

void NetCommandDefaultErrorHandler::ExecuteInfoError(const NetData& data, Callback closed,
                                                     Callback clickClosed, Callback clickAction,
                                                     Opening opening) const {
    // Unlike in ExecuteBlockError, the game's state does not matter here: nothing is blocked, so
    // nothing can hang.
    if (data.Status == StatusCode::UNAUTHORIZED) return;
    // Without an action, a server error window gets closed alone and clickClosed is dropped. The
    // window for a lost connection is given all three, empty or not.
    const bool canRetry = clickAction != nullptr;
    Open(WindowType::UI_Window_CommonInfo,
         data.IsConnectionLost()
             ? LostConnectionInfoWindowData(std::move(closed), std::move(clickClosed), std::move(clickAction))
         : canRetry
             ? ServerErrorInfoWindowData(std::move(closed), std::move(clickClosed), std::move(clickAction))
             : ServerErrorInfoWindowData(std::move(closed)),
         opening);
}

void NetCommandDefaultErrorHandler::Open(WindowType type, std::shared_ptr<WindowData> data,
                                         Opening opening) const {
    if (opening == Opening::Forced) {
        WindowsManager().ForceOpen(type, std::move(data));
    } else {
        WindowsManager().Open(type, std::move(data));
    }
}

}  // namespace game
