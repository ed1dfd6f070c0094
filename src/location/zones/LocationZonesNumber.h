#pragma once

#include <utility>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "engine/base/Math.h"
#include "engine/base/Ref.h"
#include "location/loading/LocationLayout.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

// Writes the numbers of the closed zones over them, for developers.
class LocationZonesNumber : public BaseHandler {
public:
    void SetData(const ZonesData& zones);

    // Shows the numbers, or hides them when they are shown, whatever is asked for.
    void ToggleZoneNumbers(bool isShow);
    bool IsActive() const { return _isActive; }  // as was last asked for

    void Dispose() override { _data.clear(); }

private:
    std::vector<std::pair<int, Vec3>> _data;
    TooltipRef _tooltipMediator;
    bool _isActive = false;
};

}  // namespace game
