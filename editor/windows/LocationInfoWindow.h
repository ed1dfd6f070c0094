#pragma once

#include "editor/ui/Mediator.h"
#include "engine/ui/Label.h"

namespace editor {

class LocationInfoWindowView : public WindowView {
public:
    Ref<Label> ZonesCount, PathCellsCount, DebrisCount, TreasuresCount;

    void Bind(Binder& bind) override;
};

// Counts the zones, path cells, debris and treasures of the location.
class LocationInfoWindowMediator : public WindowMediator<LocationInfoWindowView> {
protected:
    void OnShow() override;
};

}  // namespace editor
