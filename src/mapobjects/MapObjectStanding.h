#pragma once

#include "location/objects/MapObjectHideModeBase.h"

namespace game {

// An object that only stands there. It keeps whatever its kind has saved.
class MapObjectStanding : public MapObjectHideModeBase {
public:
    SavedState GetData() const override { return _data; }

protected:
    void InitData(const SavedState& data) override { _data = data; }

private:
    SavedState _data;
};

}  // namespace game
