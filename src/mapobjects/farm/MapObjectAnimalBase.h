#pragma once

#include <string>
#include <vector>

#include "mapobjects/production/Producer.h"
#include "net/design/Farming.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

class MapObjectFeed;
enum class TooltipType;

// What is saved of an animal.
struct MapObjectAnimalData {
    DateTime StartTime;       // of the product that is being made, or will be
    int ProductionCount = 0;  // made in all its life
    int ReadyProducts = 0;    // and not collected yet
    bool InProgress = false;  // has eaten for the next one

    static constexpr auto members() {
        using T = MapObjectAnimalData;
        return fields<&T::StartTime, &T::ProductionCount, &T::ReadyProducts, &T::InProgress>;
    }
};

// An animal. It eats from the feeders that it likes and makes one product after the other, as many as it can
// carry; without feed it says so. When it has made all of its life's, it leaves a present and swims away. It
// belongs to the building that its feed belongs to, or to the one that its template names. If it has lived
// there since before the player came, it waits out of sight until that building is restored.
class MapObjectAnimalBase : public MapObjectBase, public Producer {
public:
    int GetSkipCost() const override;
    DateTime WorkEnd() const override;
    int GetTimeLeft() const override;  // until the next product; negative when that is overdue

    const MapObjectAnimalData& AnimalData() const { return _data; }
    // A product is made, and the next one begun.
    Listeners<>& OnAnimalDataUpdated() { return _onAnimalDataUpdated; }

    SavedState GetData() const override { return WriteData(_data); }
    std::vector<GameValue> GetReadyProducts() const override;
    bool IsInUse() const override { return _data.ReadyProducts > 0; }
    bool IsCanBeSold() const override { return !IsInUse() && MapObjectBase::IsCanBeSold(); }
    bool HasReach() const override { return true; }
    void OnPointerUp(PointerEvent*) override;
    void OnHoldPress() override;

    void Bind(Binder& bind) override;

protected:
    // --- for the kinds ---

    virtual void PostInitAnimal() {}   // the animal is on the map
    virtual void OnHoldPostPress() {}  // the player may move it now
    virtual void UpdateProduction();   // a product is made

    void InitData(const SavedState& data) override;
    void PostInit() override;
    void SetFogController() override;
    void OnCollectProducts() override;
    void OnDispose() override;

    MapObjectBase* AnchoredBuilding() const;

private:
    const Animal& Settings() const;
    GameValue ProductType() const;
    std::string FeedType() const;
    MapObjectFeed* FindFeed() const;

    void TryStartAnimal();
    void OnMapObjectApplyOnGrid(MapObjectBase& object);
    void OnMapObjectUpgrade(MapObjectBase& object);
    void TryStartTimer();
    void FinishIfPastCapacity();
    void TimerTick();
    void Stop();
    void SpeedUpProduction();
    void ShowTooltip(bool isNoFeed);
    void CloseTooltip();

    std::string _buildingType;
    MapObjectAnimalData _data;
    OneListener<> _onAnimalDataUpdated;
    bool _isStarted = false;
    TooltipRef _tooltip;
    TooltipType _tooltipType{};
};

// An animal that stays where it was put.
class MapObjectAnimalStatic : public MapObjectAnimalBase {};

}  // namespace game
