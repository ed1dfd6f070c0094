#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/base/Event.h"

namespace game {

class MapObjectBase;

// Hides an object that lies in fog, shows one at its border faintly, and brings both back when all zones that
// they touch are open.
class MapObjectFogController : public Tracked {
public:
    explicit MapObjectFogController(MapObjectBase& object);

private:
    enum class State { None, Visible, InVisible, Fade };

    void Calculate();
    void OpenZone(int zone);
    void Set(State state);

    MapObjectBase& _mapObject;
    std::vector<int> _zones;  // closed ones that it touches
    State _state = State::None;
    Subscriptions _subscriptions;
};

}  // namespace game
