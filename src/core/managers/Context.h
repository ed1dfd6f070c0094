#pragma once

#include "core/Game.h"
#include "core/events/OneListener.h"

namespace engine {
class SceneObject;
}

namespace game {

class ApplicationBehaviour;
class ManagersContexts;

// The root of the running game: makes the managers at each boot and passes the application's notices on
// to them. While there is no managers context a notice does nothing.
class Context {
public:
    static void CreateContext(SceneObject& bootObject);
    static void Start();
    static void Update();
    static void OnApplicationFocus(bool focus);
    static void OnApplicationPause(bool pause);
    static void OnApplicationQuit();
    // Ends the managers. Their memory stays until the next boot is done, since it is some action or
    // window of theirs that asked for the restart.
    static void Dispose();

    // Called at the end of every boot, also after a restart.
    static Listeners<>& OnContextInit();
    static ApplicationBehaviour* Behavior();
    static ManagersContexts* Managers();
    static bool IsInit();
};

}  // namespace game
