/*
 * Places a component in the editor's scene and passes its updates on as an event, which
 * HotKeysManager uses.
 */
#include "editor/context/EngineBridgeManager.h"

#include "editor/context/ManagersHub.h"
#include "editor/context/UILayerManager.h"

namespace editor {

void EngineBridgeManager::OnInitialize() {
    EngineBridgeView& view = Hub().UILayer().Scene().AddChild("EngineBridge").Add<EngineBridgeView>();
    view.Updated.Add(on<&EngineBridgeManager::OnUpdate>(this));
}

}  // namespace editor
