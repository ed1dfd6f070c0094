/*
 * Plays the idle animation in a loop while the trader above it has open proposals, and the closed
 * one when none is left. OnStart chooses between them, and OnTraderUpdated makes the change with a
 * single closing animation in between.
 */
#include "mapobjects/visitors/MapObjectTraderAnimation.h"

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "mapobjects/visitors/MapObjectTrader.h"

namespace game {

static const Components<MapObjectTraderAnimation> components;

void MapObjectTraderAnimation::Bind(Binder& bind) {
    bind("_figure", _figure)("_idleAnimation", _idleAnimation);
    bind("_closeActionAnimation", _closeActionAnimation)("_closedAnimation", _closedAnimation);
}

void MapObjectTraderAnimation::OnStart() {
    _mapObjectTrader = Object().GetInParents<MapObjectTrader>();
    if (!_mapObjectTrader) return;
    _subscriptions.Add(_mapObjectTrader->OnTraderUpdated,
                       on<&MapObjectTraderAnimation::OnTraderUpdated>(this));
    _figure->Play(_mapObjectTrader->IsTraderCompleted() ? _closedAnimation : _idleAnimation, true);
}

void MapObjectTraderAnimation::OnTraderUpdated() {
    // Heard for each closed proposal, but only the last one changes the figure.
    if (!_mapObjectTrader->IsTraderCompleted()) return;
    _figure->Play(_closeActionAnimation, false,
                  whileAlive(this, [this] { _figure->Play(_closedAnimation, true); }));
}

}  // namespace game
