#pragma once

#include "mapobjects/farm/MapObjectFieldBase.h"

namespace game {

// What is saved of a tree plot.
struct MapObjectFieldTreeData {
    Guid PlantGuid;  // of the tree, or of what is left of it

    static constexpr auto members() { return fields<&MapObjectFieldTreeData::PlantGuid>; }
};

// A plot for one tree. When that has borne for the last time it withers, and has to be cleared away before
// the next one is planted.
class MapObjectFieldTree : public MapObjectFieldBase {
public:
    SavedState GetData() const override { return WriteData(_data); }
    bool HasReach() const override { return true; }

protected:
    Guid ContentGuid() const override { return _data.PlantGuid; }
    void SetContentGuid(const Guid& id) override { _data.PlantGuid = id; }
    std::string CurrentPlantType() const override;
    void SetCurrentPlantType(const std::string& type) const override;
    std::string CurrentPlantResourceName() const override;
    ResourceAmountModel Price(const std::string& plantType) const override;
    std::vector<PlantData> AvailablePlants() const override;
    void OnContentCreatedSuccessful() override;

    void InitData(const SavedState& data) override { _data = ReadData<MapObjectFieldTreeData>(data); }
    void OnCollectProducts() override;

private:
    void OnMapObjectRemoved(MapObjectBase& object);

    MapObjectFieldTreeData _data;
};

}  // namespace game
