#pragma once

#include "core/Game.h"
#include "core/managers/ManagerTable.h"
#include "engine/base/Ref.h"

namespace game {

#define FORWARD(getter, type) class type;
MANAGERS(FORWARD)
#undef FORWARD

class ManagersContexts;

// The base of every service object: managers, handlers, actions, window mediators. Gives each of them
// every manager by name:
//
//     WindowsManager().Open(WindowType::UI_Window_Exit);
//
// Within such a class a manager's plain name is its getter; the type is then `game::WindowsManager`.
class ManagersBinder : public Tracked {
public:
    ManagersBinder() = default;
    explicit ManagersBinder(ManagersContexts& context) : _managersContexts(&context) {}

    void InitializeBinder(ManagersContexts& context) { _managersContexts = &context; }
    bool IsContextInitialized() const { return _managersContexts != nullptr; }
    ManagersContexts& Managers() const { return *_managersContexts; }

#define GETTER(getter, type) game::type& getter() const;
    MANAGERS(GETTER)
#undef GETTER

private:
    ManagersContexts* _managersContexts = nullptr;
};

}  // namespace game
