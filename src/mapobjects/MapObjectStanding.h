#pragma once

#include "location/objects/MapObjectHideModeBase.h"

namespace game {

// Tells who taps something that is of no use yet that it will be.
void ShowComingSoon(const MapObjectBase& object);

// An object that only stands there. It keeps whatever its kind has saved.
class MapObjectStanding : public MapObjectHideModeBase {
public:
    SavedState GetData() const override { return _data; }

protected:
    void InitData(const SavedState& data) override { _data = data; }

private:
    SavedState _data;
};

// One that the player expects something of.
class MapObjectComing : public MapObjectStanding {
public:
    void OnPointerUp(PointerEvent*) override { ShowComingSoon(*this); }
};

}  // namespace game
