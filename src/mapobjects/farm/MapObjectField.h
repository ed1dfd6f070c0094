#pragma once

#include "mapobjects/farm/MapObjectFieldBase.h"

namespace game {

// What is saved of a field.
struct MapObjectFieldData {
    Guid ContentGuid;

    static constexpr auto members() { return fields<&MapObjectFieldData::ContentGuid>; }
};

// A field for crops. A finger with seed or a sickle goes over as many of them as it likes.
class MapObjectField : public MapObjectFieldBase {
public:
    SavedState GetData() const override { return WriteData(_data); }
    void OnHarvest() override { CollectProducts(); }

protected:
    Guid ContentGuid() const override { return _data.ContentGuid; }
    void SetContentGuid(const Guid& id) override { _data.ContentGuid = id; }
    std::string CurrentPlantType() const override;
    void SetCurrentPlantType(const std::string& type) const override;
    std::string CurrentPlantResourceName() const override;
    ResourceAmountModel Price(const std::string& plantType) const override;
    std::vector<PlantData> AvailablePlants() const override;

    void InitData(const SavedState& data) override { _data = ReadData<MapObjectFieldData>(data); }
    void FogUnFaded() override;
    void OnCollectProducts() override;

private:
    MapObjectFieldData _data;
};

}  // namespace game
