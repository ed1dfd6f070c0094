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
    // Without a type the cloud closes. If others have closed it, as on leaving the location, it opens again.
    void Show(MapObjectBase& object, std::optional<CloudInformationType> type);

private:
    TooltipRef _tooltip;
    std::optional<CloudInformationType> _type;  // that is shown
};

}  // namespace game
