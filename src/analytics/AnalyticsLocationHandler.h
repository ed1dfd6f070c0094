#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/ManagersBinder.h"
#include "core/types/GameValue.h"
#include "net/design/DesignEntity.h"

namespace game {

enum class LocationInputHandlerState;

// Reports what the player does to many fields with one gesture as one event of each kind: what the first of
// them was, and how many there were. The report goes out when the gesture is over.
class AnalyticsLocationHandler : public ManagersBinder {
public:
    using ManagersBinder::ManagersBinder;

    void ProductionStart(std::string_view buildingName, GameValue productName,
                         std::vector<ResourceAmount> requiredResources);
    void ProductionComplete(std::string_view productionSource, GameValue productName);
    void ResourceSpend(GameValue key, int value, std::string_view triggerSourceId,
                       std::string_view triggerId);

private:
    void OnStateChanged(LocationInputHandlerState state);
    void Listen();

    struct Production {
        std::string Source;
        GameValue Product = GameValue::None;
        std::vector<ResourceAmount> RequiredResources;
        int Count = 0;
    };
    struct Spending {
        GameValue Key = GameValue::None;
        std::string TriggerSourceId;
        std::string TriggerId;
        int Sum = 0;
        int Count = 0;
    };

    std::optional<Production> _started;
    std::optional<Production> _completed;
    std::optional<Spending> _spent;
};

}  // namespace game
