#pragma once

#include "core/Game.h"
#include "engine/animation/Figure.h"

namespace game {

class MapObjectTrader;

// The merchant at his stall: waits for customers, and takes a nap when he has sold everything.
class MapObjectTraderAnimation : public Component {
public:
    void Bind(Binder& bind) override;
    void OnStart() override;

private:
    void OnTraderUpdated();

    Ref<MapObjectTrader> _mapObjectTrader;
    Ref<Figure> _figure;
    std::string _idleAnimation = "Idle";
    std::string _closeActionAnimation = "Wave";
    std::string _closedAnimation = "Nap";
    Subscriptions _subscriptions;
};

}  // namespace game
