#pragma once

#include "core/Game.h"
#include "engine/base/Ref.h"

namespace game {

class TooltipMediator;

// A tooltip for as long as it is shown for who has opened it. It tests false once that has closed, whoever
// did it, though the manager may show the same one for somebody else by then.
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
