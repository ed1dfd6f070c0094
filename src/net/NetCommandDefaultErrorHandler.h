#pragma once

#include <functional>
#include <memory>

#include "core/managers/ManagersBinder.h"
#include "net/NetData.h"

namespace game {

struct WindowData;
enum class WindowType;

// Tells the player that a request has failed: that the connection is lost, or that the server has trouble.
// The session's end (401) is not told, since it restarts the game.
class NetCommandDefaultErrorHandler : public ManagersBinder {
public:
    using Callback = std::function<void()>;
    enum class Opening {
        Forced,  // closes every other window
        Queued   // waits until they have closed
    };

    explicit NetCommandDefaultErrorHandler(const ManagersBinder& game) : ManagersBinder(game) {}

    // Blocks the game until the connection is back, or the message was read, and then calls the callback.
    void ExecuteBlockError(const NetData& data, Callback closed, Opening opening = Opening::Forced) const;
    // Only tells, and the player can go on. `clickAction` is for a button that tries again.
    void ExecuteInfoError(const NetData& data, Callback closed = {}, Callback clickClosed = {},
                          Callback clickAction = {}, Opening opening = Opening::Forced) const;

private:
    void Open(WindowType type, std::shared_ptr<WindowData> data, Opening opening) const;
};

}  // namespace game
