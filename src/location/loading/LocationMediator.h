#pragma once

#include <functional>

#include "core/managers/ManagersBinder.h"
#include "core/types/LocationType.h"
#include "location/loading/LocationLayout.h"

namespace game {

class LocationView;

// Puts one location into the scene: its view, the handlers' part of it, then everybody and everything that
// stands there. That takes several frames, so that whatever covers the screen meanwhile keeps moving.
// Destroying the mediator stops it.
class LocationMediator : public ManagersBinder {
public:
    using ManagersBinder::ManagersBinder;

    // False when the location has no view; nothing follows then.
    bool Initialize(LocationType location);
    // `loaded` is called in a later frame, when all that can stand there does.
    void Instantiate(std::function<void()> loaded);

private:
    void InstantiateSome();
    void BringBackLost();

    CharactersData _characters;
    MapObjectsData _objects;
    decltype(_objects.begin()) _next;
    std::function<void()> _loaded;
};

}  // namespace game
