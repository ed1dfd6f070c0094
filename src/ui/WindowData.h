#pragma once

#include "core/Game.h"
#include "engine/base/Ref.h"

namespace game {

class ManagersContexts;

// What the opener of a window hands over to it.
struct WindowData : Tracked {
    // The window is asked for. It may have to wait until others have closed.
    virtual void OnRequest(ManagersContexts&) {}
    // The window was still waiting when the player went elsewhere, and will not open.
    virtual void OnDropped(ManagersContexts&) {}
};

}  // namespace game
