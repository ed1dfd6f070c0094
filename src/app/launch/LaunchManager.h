#pragma once

#include "core/managers/BaseManager.h"

namespace game {

// Leads from the icon to the start menu and into play: runs the launch flow on the launch screen, once for
// each boot.
class LaunchManager : public BaseManager {
public:
    void OnPostInitialize() override;

    // The player plays, and the launch screen is gone.
    Listeners<>& Complete() { return _complete; }

private:
    void OnFlowComplete() { _complete.Invoke(); }

    OneListener<> _complete;
};

}  // namespace game
