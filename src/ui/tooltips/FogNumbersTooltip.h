#pragma once

#include <utility>
#include <vector>

#include "ui/tooltips/TooltipMediator.h"

namespace game {

class ComponentBasePoolFactory;

// For UI_Window_FogNumbers.
struct FogNumbersTooltipData : TooltipData {
    std::vector<std::pair<int, Vec3>> Zones;  // their ids, and where on the location each is written
};

// Writes the numbers of the closed zones over them.
class FogNumbersTooltipMediator : public TooltipMediatorOf<FogNumbersTooltipData> {
public:
    void Bind(Binder& bind) override;

protected:
    void ShowStart() override;
    void HideStart() override;
    void SetPosition() override;

private:
    Ref<ComponentBasePoolFactory> _itemsFactory;
    std::vector<Ref<Label>> _items;  // one for each zone
};

}  // namespace game
