#pragma once

#include "mapobjects/InformationCloud.h"
#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/services/MapObjectServiceFigure.h"
#include "ui/widgets/ComponentBasePoolFactory.h"

namespace game {

class LocationOrderBoardHandler;

// The order board. While some order can be sent, a cloud over it says so. Once the board is restored,
// somebody stands beside it who takes the orders away.
class MapObjectBuildingOrderBoard : public MapObjectBuilding {
protected:
    void PostInit() override;
    void CompleteFullReconstruction() override;
    void Use() override;
    void OnDispose() override;

private:
    void ToggleCloudInformation(bool isOrderReady);

    InformationCloud _cloud;
    bool _isOrderReady = false;
};

// An order on the board, as it is seen on the map.
class OrderBoardItem : public Component {
public:
    void Show(size_t slot, bool isReady);

    void Bind(Binder& bind) override;

private:
    Ref<SceneObject> _checkmark;
};

// All orders on the board, in rows of three: a part of the board's look. "_column" and "_row" lead from one
// to the next.
class OrderBoardCards : public Component {
public:
    void Bind(Binder& bind) override;
    void OnEnable() override;
    void OnDisable() override { _subscriptions.Clear(); }

private:
    void UpdateOrderList();

    Ref<LocationOrderBoardHandler> _orders;
    Vec2 _column;
    Vec2 _row;
    Subscriptions _subscriptions;
};

// Somebody who stands beside the order board and celebrates each order that is sent.
class MapObjectOrderBoardWorker : public MapObjectServiceFigure {
public:
    void OnPointerUp(PointerEvent*) override {}

protected:
    void PostInit() override;

private:
    void OnOrderCompleted();
};

}  // namespace game
