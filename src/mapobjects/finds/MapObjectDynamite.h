#pragma once

#include <vector>

#include "core/events/OneListener.h"
#include "engine/tween/Tweens.h"
#include "location/objects/MapObjectBase.h"
#include "mapobjects/IDynamiteTarget.h"
#include "net/design/MapFeatures.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

// Dynamite clears the debris around it at one blow. The debris use up its power one after the other, from the
// nearest on. Before that a fuse burns for some seconds; if the player leaves the location meanwhile, the
// dynamite goes off at once.
class MapObjectDynamiteBase : public MapObjectBase {
public:
    Listeners<int>& OnSecondTickCallback() { return _onSecondsTickCallback; }  // while the fuse burns
    bool HasTargets() const { return !_dynamiteTargets.empty(); }

    SavedState GetData() const override { return std::nullopt; }

protected:
    void InitData(const SavedState&) override {}
    void PostInit() override;
    void OnDispose() override;

    // Seconds from the flash until the debris goes. In that same moment the dynamite is saved as gone.
    virtual float AnimationExplosionDelay() const = 0;
    virtual void OnStartCountDown() = 0;

    void SelectTargetsAround();
    void UnselectTargets();
    void StartCountDown();
    bool IsActivated() const { return _isActivated; }
    ResourceAmountModel Cost() const;

private:
    const Dynamite& Settings() const;
    void BurnOneSecond();
    void Blow();
    void Explode();
    void BurnDown();

    std::vector<Ref<Component>> _dynamiteTargets;
    bool _isActivated = false;
    int _explosionDelay = 0;  // seconds left
    Tween _tween;
    TooltipRef _countdown;
    OneListener<int> _onSecondsTickCallback;
};

// Dynamite that the player places. It is paid for and begins to burn as soon as it stands. Should the game
// end before it goes off, the player gets it back.
class MapObjectDynamiteMovable : public MapObjectDynamiteBase {
protected:
    void PostInit() override;
    void OnMapObjectMoved() override { SelectTargetsAround(); }
    float AnimationExplosionDelay() const override { return 0.9f; }
    void OnStartCountDown() override;

private:
    void PlaceDynamite(MapObjectBase&);
};

// What is saved of dynamite that was found on the map.
struct MapObjectDynamiteData {
    bool IsPaid = false;  // and burns

    static constexpr auto members() { return fields<&MapObjectDynamiteData::IsPaid>; }
};

// Dynamite that is found on the map. A tap shows what it would clear and what it costs, a second one pays for
// it and lights it. Should the game end before it goes off, the player gets the price back.
class MapObjectDynamiteStatic : public MapObjectDynamiteBase {
public:
    void OnPointerDown(PointerEvent*) override;
    void OnPointerUp(PointerEvent*) override;
    SavedState GetData() const override { return WriteData(_data); }

protected:
    void InitData(const SavedState& data) override { _data = ReadData<MapObjectDynamiteData>(data); }
    void PostInit() override;
    float AnimationExplosionDelay() const override { return 0.8f; }
    void OnStartCountDown() override;

private:
    void SelectDynamite();
    void Confirm();
    void TryStartCountDown();
    void OnDeselect();

    MapObjectDynamiteData _data;
    bool _isSelected = false;
    bool _wasSelected = false;  // when the finger came down
};

}  // namespace game
