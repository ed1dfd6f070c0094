/*
 * Owns the managers and takes them through their life in the order they were added. They reach
 * each other through the hub, so it has to be injected everywhere before anything else runs.
 */
#include "editor/context/ManagersHub.h"

#include "editor/context/EditorStateManager.h"
#include "editor/context/EngineBridgeManager.h"
#include "editor/context/HotKeysManager.h"
#include "editor/context/PlatformsBridgeManager.h"
#include "editor/context/ResourceManager.h"
#include "editor/context/UILayerManager.h"
#include "editor/hud/HudManager.h"
#include "editor/location/LocationManager.h"
#include "editor/windows/WindowsManager.h"

namespace editor {

template <class T>
T* ManagersHub::Add() {
    auto manager = std::make_unique<T>();
    T* result = manager.get();
    _managers.push_back(std::move(manager));
    return result;
}

// Members are initialised as the class declares them, so _managers exists before the first Add
// fills it.
ManagersHub::ManagersHub(const UILayerView& layers)
    : _window(Add<WindowsManager>()),
      _hud(Add<HudManager>()),
      _state(Add<EditorStateManager>()),
      _uiLayer(Add<UILayerManager>()),
      _resource(Add<ResourceManager>()),
      _location(Add<LocationManager>()),
      _platformBridge(Add<PlatformsBridgeManager>()),
      _engineBridge(Add<EngineBridgeManager>()),
      _hotKeys(Add<HotKeysManager>()) {
    // Done before Run, so the layers and the scene are known when the first manager initialises.
    _uiLayer->Install(layers);
}

ManagersHub::~ManagersHub() = default;

void ManagersHub::Run() {
    for (const auto& manager : _managers)
        manager->Inject(*this);
    // A pass of its own: the state manager opens a window while initialising, before the resource
    // manager's turn, whose handlers must exist by then.
    for (const auto& manager : _managers)
        manager->BindHandlers();
    for (const auto& manager : _managers)
        manager->Initialize();
    for (const auto& manager : _managers)
        manager->PostInitialize();
}

void ManagersHub::Dispose() {
    for (const auto& manager : _managers)
        manager->Dispose();
}

}  // namespace editor
