/*
 * Runs the life of managers and handlers. An item's handlers are initialised, post-initialised and
 * disposed before its own hook of the same step, so they must be added by the time it initialises.
 */
#include "editor/context/ContextItem.h"

namespace editor {

HandlersHub::~HandlersHub() = default;

void HandlersHub::Initialize(ManagersHub& hub) {
    for (const auto& handler : _handlers)
        handler->Inject(hub);
    for (const auto& handler : _handlers)
        handler->BindHandlers();
    for (const auto& handler : _handlers)
        handler->Initialize();
}

void HandlersHub::PostInitialize() {
    for (const auto& handler : _handlers)
        handler->PostInitialize();
}

void HandlersHub::Dispose() {
    for (const auto& handler : _handlers)
        handler->Dispose();
    _handlers.clear();
}

void ContextItem::Initialize() {
    Handlers.Initialize(Hub());
    OnInitialize();
}

void ContextItem::PostInitialize() {
    Handlers.PostInitialize();
    OnPostInitialize();
}

void ContextItem::Dispose() {
    Handlers.Dispose();
    OnDispose();
    // Dropped last, so the item still listens while its handlers and OnDispose run.
    _subscriptions.Clear();
}

}  // namespace editor
