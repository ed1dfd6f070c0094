/*
 * Takes managers and the handlers they own through three boot passes and disposal. In the second
 * and third pass a manager's own hook runs before those of its handlers; in disposal the handlers
 * go first. The flag _initState is set from the first pass to the end of the third, and Initialize
 * throws outside that span.
 */
#include "core/managers/BaseManager.h"

#include <stdexcept>

#include "core/log/LogExtension.h"
#include "engine/base/TypeName.h"

namespace game {

void BaseHandler::Initialize(ManagersContexts& context) {
    InitializeBinder(context);
    InitializeData();
    OnInitialize();
}

void HandlersHolder::InitHandlers() {
    // Goes by index because a hook may add a handler, which can move the vector's storage; the
    // loop then reaches the new one too.
    for (size_t i = 0; i < _handlers.size(); ++i) {
        _handlers[i]->InitializeBinder(Managers());
        _handlers[i]->InitializeData();
        _handlers[i]->OnInitialize();
    }
}

void HandlersHolder::PostInitHandlers() {
    for (size_t i = 0; i < _handlers.size(); ++i)
        _handlers[i]->OnPostInitialize();
}

void HandlersHolder::ResetHandlers() {
    for (size_t i = 0; i < _handlers.size(); ++i) {
        _handlers[i]->Dispose();
        _handlers[i]->StopListening();
    }
}

void BaseManager::Initialize() {
    if (!_initState) throw std::logic_error("can't invoke method directly");
}

void BaseManager::PreInitializeObject(ManagersContexts& context) {
    InitializeBinder(context);
    _initState = true;
    InitializeData();
    InitializeHandlers();
}

void BaseManager::InitializeObject() {
    LogExtension::Info("[START] Manager init " + TypeName(*this));
    Initialize();
    InitHandlers();
}

void BaseManager::PostInitializeObject() {
    LogExtension::Info("[START] Manager post init " + TypeName(*this));
    OnPostInitialize();
    PostInitHandlers();
    // Listeners run while Initialized() still returns false.
    _initializeListener.Invoke();
    _initState = false;
    _initialized = true;
    LogExtension::Info("[END] Manager post init " + TypeName(*this));
}

void BaseManager::Dispose() {
    ResetHandlers();
    OnDispose();
    StopListening();
}

}  // namespace game
