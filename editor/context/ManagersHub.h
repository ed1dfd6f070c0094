#pragma once

#include <memory>
#include <vector>

#include "editor/context/EditorNames.h"

namespace editor {

class EditorStateManager;
class EngineBridgeManager;
class HotKeysManager;
class HudManager;
class LocationManager;
class Manager;
class PlatformsBridgeManager;
class ResourceManager;
class UILayerManager;
class UILayerView;
class WindowsManager;

// The nine managers of the editor. The game's own are never started here.
class ManagersHub {
public:
    explicit ManagersHub(const UILayerView& layers);
    ~ManagersHub();

    // Four passes, each over all managers in their order: the hub, their handlers, initialisation,
    // post-initialisation.
    void Run();
    void Dispose();

    WindowsManager& Window() const { return *_window; }
    HudManager& Hud() const { return *_hud; }
    EditorStateManager& State() const { return *_state; }
    UILayerManager& UILayer() const { return *_uiLayer; }
    ResourceManager& Resource() const { return *_resource; }
    LocationManager& Location() const { return *_location; }
    PlatformsBridgeManager& PlatformBridge() const { return *_platformBridge; }
    EngineBridgeManager& EngineBridge() const { return *_engineBridge; }
    HotKeysManager& HotKeys() const { return *_hotKeys; }

private:
    template <class T>
    T* Add();

    std::vector<std::unique_ptr<Manager>> _managers;
    WindowsManager* _window;
    HudManager* _hud;
    EditorStateManager* _state;
    UILayerManager* _uiLayer;
    ResourceManager* _resource;
    LocationManager* _location;
    PlatformsBridgeManager* _platformBridge;
    EngineBridgeManager* _engineBridge;
    HotKeysManager* _hotKeys;
};

}  // namespace editor
