/*
 * Puts a pooled label with its id over each zone. ShowStart makes the labels, SetPosition places
 * them, and HideStart gives them back.
 */
#include "ui/tooltips/FogNumbersTooltip.h"

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "ui/widgets/ComponentBasePoolFactory.h"

namespace game {

static const Components<FogNumbersTooltipMediator> components;

void FogNumbersTooltipMediator::Bind(Binder& bind) {
    TooltipMediator::Bind(bind);
    bind("_itemsFactory", _itemsFactory);
}

void FogNumbersTooltipMediator::ShowStart() {
    for (const auto& [id, position] : Data().Zones) {
        Label* item = _itemsFactory->Get<Label>();
        item->Object().SetName("ZoneNumber_" + std::to_string(id));
        item->SetText(std::to_string(id));
        _items.emplace_back(item);
    }
}

void FogNumbersTooltipMediator::HideStart() {
    _itemsFactory->ReleaseAllInstances();
    // The labels belong to the pool again, so the references must go too.
    _items.clear();
}

void FogNumbersTooltipMediator::SetPosition() {
    for (size_t i = 0; i < _items.size(); ++i) {
        // Label and zone share an index, so Zones must keep its order and length while shown. A
        // label without a position stays where it was.
        const auto position = UIAnchor::FromLocation(Data().Zones[i].second);
        if (position) _items[i]->Object().SetWorldPosition(*position);
    }
}

}  // namespace game
