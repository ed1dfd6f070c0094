/*
 * Hands out one window for each type, building it on the first request and finding it in _cache
 * afterwards. CreateWindow puts the template's instance on the layer that the type's traits name,
 * lets the view make the mediator, and returns the window inactive, so showing it is left to the
 * caller.
 */
#include "ui/windows/WindowsProvider.h"

#include <string>

#include "core/log/Log.h"
#include "engine/scene/Template.h"
#include "ui/UILayersManager.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowTraits.h"

namespace game {

BaseWindowMediator* WindowsProvider::TryGet(WindowType type) {
    // A failed creation leaves the entry empty, so the next request tries again.
    Ref<BaseWindowMediator>& window = _cache[type];
    if (!window) window = CreateWindow(type);
    return window.Get();
}

BaseWindowMediator* WindowsProvider::CreateWindow(WindowType type) {
    const std::string name(NameOf(type));
    const auto prefab = Template::Load("GameConfiguration/Windows/Renovation/" + name);
    if (!prefab) {
        MVC::Log::Error(Channel::Exceptions, "[WindowsProvider] [Load Prefab] windowType:{0} not exist",
                        name);
        return nullptr;
    }
    SceneObject& window = prefab->Instantiate(&UILayersManager().GetLayer(TraitsOf(type).Layer).Object());
    auto* view = window.Get<BaseWindowView>();
    if (!view) {
        MVC::Log::Error(Channel::Exceptions, window, "[WindowsProvider] {0} has no view", name);
        // The instance is already in the scene by now and would stay there without its mediator.
        window.Destroy();
        return nullptr;
    }
    BaseWindowMediator& mediator = view->InitWindow(Managers());
    mediator.SetType(type);
    window.SetActive(false);
    return &mediator;
}

}  // namespace game
