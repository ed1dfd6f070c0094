#pragma once

#include "core/Game.h"
#include "core/managers/ManagerTable.h"
#include "engine/base/Ref.h"

namespace game {

#define FORWARD(getter, type) class type;
MANAGERS(FORWARD)
#undef FORWARD

class ManagersContexts;

// Gives a class every manager by name:
//
//     WindowsManager().Open(WindowType::UI_Window_Exit);
//
// Within such a class a manager's plain name is its getter; the type is then `game::WindowsManager`.
class ManagersGetters {
public:
    void InitializeBinder(ManagersContexts& context) { _managersContexts = &context; }
    bool IsContextInitialized() const { return _managersContexts != nullptr; }
    ManagersContexts& Managers() const { return *_managersContexts; }

#define GETTER(getter, type) game::type& getter() const;
    MANAGERS(GETTER)
#undef GETTER

private:
    ManagersContexts* _managersContexts = nullptr;
};

// The base of every service object: managers, handlers, actions, window mediators.
class ManagersBinder : public Tracked, public ManagersGetters {
public:
    ManagersBinder() = default;
    explicit ManagersBinder(ManagersContexts& context) { InitializeBinder(context); }
};

}  // namespace game
