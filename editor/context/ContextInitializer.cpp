/*
 * Runs a ManagersHub on the UILayerView of its own object from start to destruction; without a
 * start, nothing is disposed.
 */
#include "editor/context/ContextInitializer.h"

#include "editor/context/UILayerManager.h"
#include "engine/scene/Template.h"

namespace editor {

static const Components<ContextInitializer> components;

void ContextInitializer::OnStart() {
    _hub = std::make_unique<ManagersHub>(*Object().Get<UILayerView>());
    _hub->Run();
}

void ContextInitializer::OnDestroy() {
    if (_hub) _hub->Dispose();
}

}  // namespace editor
