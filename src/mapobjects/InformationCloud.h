#pragma once

#include <optional>

#include "engine/base/Ref.h"

namespace game {

class MapObjectBase;
class TooltipMediator;
enum class CloudInformationType;

// The cloud over a map object that tells that something can be done there. A tap on it is a tap on the
// object.
class InformationCloud {
public:
    // Nothing closes it.
    void Show(MapObjectBase& object, std::optional<CloudInformationType> type);

private:
    Ref<TooltipMediator> _tooltip;
    std::optional<CloudInformationType> _type;  // that is shown
};

}  // namespace game
