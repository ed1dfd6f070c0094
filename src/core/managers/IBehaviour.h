#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// A manager with an on/off switch.
class IBehaviour : public BaseManager {
public:
    virtual bool Enabled() const { return _enabled; }
    virtual void SetEnabled(bool enabled) { _enabled = enabled; }

private:
    bool _enabled = true;
};

}  // namespace game
