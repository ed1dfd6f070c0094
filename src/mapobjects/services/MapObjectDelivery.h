#pragma once

#include <string>

#include "engine/tween/Tweens.h"
#include "mapobjects/InformationCloud.h"
#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/services/MapObjectServiceFigure.h"

namespace game {

class LocationDeliveryHandler;

// The airship's mast. The airship comes when it is restored, and the captain with it.
class MapObjectBuildingDeliveryPlatform : public MapObjectBuilding {
protected:
    void PostInit() override;
    void FogUnFaded() override;
    void CompleteFullReconstruction() override;
    void Use() override;

private:
    void StartDelivery();
};

// The airship itself, a part of the mast's look. It flies away and comes back. While it is here, a tap on it
// is one on the mast.
class DeliveryAirship : public Component {
public:
    void Bind(Binder& bind) override;
    void OnEnable() override;
    void OnDisable() override { _subscriptions.Clear(); }

private:
    void OnDeliveryUpdated();
    void Fly(bool isHere, float seconds);

    Ref<SceneObject> _collider;
    Ref<LocationDeliveryHandler> _delivery;
    bool _isHere = true;
    Vec2 _place;
    Subscriptions _subscriptions;
};

// The captain, who is there as long as the airship is, and shows how far it is loaded. A cloud over him says
// when the player has something for it.
class MapObjectDeliveryWorker : public MapObjectServiceFigure {
public:
    void OnPointerUp(PointerEvent*) override;

    void Bind(Binder& bind) override;

protected:
    void PostInit() override;
    void FogUnFaded() override;
    void OnDispose() override;

private:
    void Start();
    void ShowInformationTooltip(bool isNeedToShow);
    void OnDeliveryUpdated();
    void Appear();
    void Leave();
    void ShowLoad();
    void SetVisible(bool isVisible, float seconds);

    std::string _idleBagAnimation_1 = "Carry";        // with a part of the load
    std::string _idleBagAnimation_2 = "Carry_Happy";  // with all of it
    std::string _emptyAnimation;  // played once when the airship has left, instead of fading out
    bool _isHere = true;
    InformationCloud _cloud;
};

}  // namespace game
