#pragma once

#include <map>

#include "core/managers/BaseHandler.h"
#include "ui/WindowType.h"

namespace game {

class BaseWindowMediator;

// Makes each window when it is first opened, from the template that is called by its type, and keeps it.
class WindowsProvider : public BaseHandler {
public:
    // Null when the window has no template; that is an error in the log.
    BaseWindowMediator* TryGet(WindowType type);

private:
    BaseWindowMediator* CreateWindow(WindowType type);

    std::map<WindowType, Ref<BaseWindowMediator>> _cache;
};

}  // namespace game
