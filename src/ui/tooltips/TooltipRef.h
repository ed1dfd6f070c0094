#pragma once

#include "core/Game.h"
#include "engine/base/Ref.h"

namespace game {

class TooltipMediator;

// A tooltip, for as long as it is shown for whoever has opened it. Tests false as soon as it has closed, even
// if the manager already shows the same object for somebody else.
class TooltipRef {
public:
    TooltipRef() = default;
    TooltipRef(const TooltipMediator* tooltip);

    TooltipMediator* Get() const;
    TooltipMediator* operator->() const { return Get(); }
    explicit operator bool() const { return Get() != nullptr; }

private:
    Ref<TooltipMediator> _tooltip;
    int _showing = 0;
};

}  // namespace game
