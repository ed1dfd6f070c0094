#pragma once

#include <optional>

#include "mapobjects/MapObjectBuilding.h"
#include "net/design/Buildings.h"

namespace game {

// What is saved of an adventure camp.
struct AdventureCampData : MapObjectBuildingData {
    int SlotsCount = 0;

    static constexpr auto members() {
        return describe(base<MapObjectBuildingData>(), fields<&AdventureCampData::SlotsCount>);
    }
};

// From here the player sends pets on adventures: as many at the same time as the camp has slots. A cloud
// tells when one is back. The adventures themselves are led by the LocationPetHandler.
class MapObjectBuildingAdventureCamp : public MapObjectBuildingBase {
public:
    // --- for its window ---

    const AdventureCampBuilding& Settings() const;
    int SlotsCount() const { return _data.SlotsCount; }
    // A slot is free when what its pet has brought was taken.
    bool IsSlotAvailable() const;
    std::optional<ResourceAmountModel> SlotPrice() const;  // of one more; nothing when there are all
    bool CanBuySlot() const { return SlotPrice().has_value(); }
    bool BuySlot();  // false when the player can't pay

    // --- as a map object ---

    int SerialNumber() const override { return _data.SerialNumber; }
    SavedState GetData() const override { return WriteData(_data); }
    void OnPointerUp(PointerEvent*) override;

protected:
    void InitData(const SavedState& data) override;
    void PostInit() override { Listen(); }
    void FogUnFaded() override;
    void CompleteFullReconstruction() override;
    void OnDispose() override;

private:
    void Listen();
    void UpdateReadyCloud();

    AdventureCampData _data;
    InformationCloud _readyCloud;
};

}  // namespace game
