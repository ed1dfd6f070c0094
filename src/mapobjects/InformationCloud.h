#pragma once

#include <optional>

#include "engine/base/Ref.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

class MapObjectBase;
enum class CloudInformationType;

// The cloud over a map object that tells that something can be done there. A tap on it is a tap on the
// object.
class InformationCloud {
public:
    // Nothing closes it. One that was closed by others, as on leaving the location, is opened again.
    void Show(MapObjectBase& object, std::optional<CloudInformationType> type);

private:
    TooltipRef _tooltip;
    std::optional<CloudInformationType> _type;  // that is shown
};

}  // namespace game
