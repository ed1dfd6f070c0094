#pragma once

#include "location/objects/MapObjectBase.h"

namespace game {

// What is saved of a feeder.
struct MapObjectFeedData {
    int CurrentHealthPoints = 0;  // how often animals have eaten from it

    static constexpr auto members() { return fields<&MapObjectFeedData::CurrentHealthPoints>; }
};

// A portion of feed on the map. All animals that like it eat from it, one for each product that they begin,
// until it is empty and gone.
class MapObjectFeed : public MapObjectBase {
public:
    void UseFeed();

    SavedState GetData() const override { return WriteData(_data); }
    void OnHoldPress() override { OfferMove(); }

protected:
    void InitData(const SavedState& data) override { _data = ReadData<MapObjectFeedData>(data); }

private:
    MapObjectFeedData _data;
};

}  // namespace game
