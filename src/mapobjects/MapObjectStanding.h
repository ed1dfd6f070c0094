#pragma once

#include "location/objects/MapObjectHideModeBase.h"

namespace game {

// An object that only stands there.
class MapObjectStanding : public MapObjectHideModeBase {
public:
    SavedState GetData() const override { return EmptyData(); }

protected:
    void InitData(const SavedState&) override {}
};

}  // namespace game
