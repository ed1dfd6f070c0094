#pragma once

#include "core/managers/BaseHandler.h"

namespace game {

struct Scenario;

// Switches the location between its normal view and the one in which buildings and decorations make room. A
// story scene is always played in the normal one.
class LocationHideModeHandler : public BaseHandler {
public:
    bool IsDefaultMode() const { return _isDefaultMode; }
    Listeners<bool>& OnViewChanged() { return _onViewChanged; }

    void ChangeState() { SetMode(!_isDefaultMode); }
    // A location always begins in its normal view.
    void Reset() { SetMode(true); }

    void OnInitialize() override;

private:
    void ScenarioStarted(const Scenario&) {
        if (!_isDefaultMode) Reset();
    }
    void SetMode(bool isDefault);

    bool _isDefaultMode = true;
    OneListener<bool> _onViewChanged;
};

}  // namespace game
