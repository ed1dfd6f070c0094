#pragma once

#include <functional>
#include <string>
#include <vector>

#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/production/Producer.h"
#include "net/design/Buildings.h"
#include "net/records/Amounts.h"

namespace game {

// What is saved of a building that swaps.
struct MapObjectBuildingExchangeData : MapObjectBuildingData {
    float ExchangeFillValue = 0;  // of 100
    DateTime StartTime;           // of the last rest

    static constexpr auto members() {
        return describe(base<MapObjectBuildingData>(),
                        fields<&MapObjectBuildingExchangeData::ExchangeFillValue,
                               &MapObjectBuildingExchangeData::StartTime>);
    }
};

// Takes what the player has too much of, one by one. Each fills a scale by its worth; when that is full, the
// building gives something rare and rests for a while.
class MapObjectBuildingExchange : public MapObjectBuildingBase, public Producer {
public:
    // --- for its window, which gives the player the reward ---

    OneListener<bool> OnCooldownToggle;  // whether it rests now
    OneListener<float> OnExchangeFillValueChange;
    OneListener<> OnExchangeFilled;

    float ExchangeFillValue() const { return _data.ExchangeFillValue; }
    bool IsCooldownTimerActive() const { return GetTimeLeft() > 0; }
    int TotalCooldownDuration() const { return int(Settings().Cooldown.TotalSeconds()); }
    const std::string& CharacterSkin() const { return Settings().CharacterSkin; }
    const std::string& CharacterAnimation() const { return Settings().CharacterAnimation; }
    GameValue Booster() const;  // one of them shortens the rest
    ResourceAmountModel RewardResource() const;
    std::vector<GameValue> ExchangeableResources() const;  // the least worth first

    // Takes one. It asks neither whether the player has it nor whether the building rests.
    void TryAddFillAmount(GameValue resource);
    void TrySkipCooldown();

    int GetSkipCost() const override { return 1; }
    DateTime WorkEnd() const override { return {}; }  // it rests, and makes nothing meanwhile
    int GetTimeLeft() const override;                 // of the rest

    // --- as a map object ---

    int SerialNumber() const override { return _data.SerialNumber; }
    SavedState GetData() const override { return WriteData(_data); }
    void OnPointerUp(PointerEvent*) override;

protected:
    void InitData(const SavedState& data) override;
    void PostInit() override;
    void OnCollectProducts() override;
    void OnDispose() override;

private:
    const ExchangeBuilding& Settings() const;
    void UpdateCooldownTimer(DateTime start);
    void OnSecondTick();
    void UpdatePlayAnimation() override;

    MapObjectBuildingExchangeData _data;
};

}  // namespace game
