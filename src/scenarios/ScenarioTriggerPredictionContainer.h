#pragma once

#include <utility>

#include "core/events/OneListener.h"
#include "core/managers/ManagersBinder.h"

namespace game {

// Tells when the player's orders will start a scenario, before it starts, and when they no longer will.
class ScenarioTriggerPredictionContainer : public ManagersBinder {
public:
    bool IsActive() const { return _isActive; }
    void SetActive(bool isActive) {
        if (std::exchange(_isActive, isActive) != isActive) (isActive ? Activate : Deactivate).Invoke();
    }

    OneListener<> Activate;
    OneListener<> Deactivate;

private:
    bool _isActive = false;
};

}  // namespace game
