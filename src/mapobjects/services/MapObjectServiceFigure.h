#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "location/walking/WalkingFigure.h"
#include "mapobjects/MapObjectStanding.h"

namespace engine {
class Figure;
}

namespace game {

// Somebody who stands beside a building and acts out what happens there. The player can't move them.
class MapObjectServiceFigure : public MapObjectStanding {
public:
    // Puts a figure at this offset from the building, or as near to that as there is room around the
    // building, unless the location has one already.
    static void PlaceBeside(const MapObjectBase& building, const std::string& type, const Vec3& offset);

    bool IsMovable() const override { return false; }

    void Bind(Binder& bind) override;

protected:
    // Plays an animation. Then the figure stands about, or does what `then` says.
    void PlayOnce(std::string_view animation, std::function<void()> then = {});
    void PlayLoop(std::string_view animation);
    // One of the idle animations after another, as long as there is nothing else to do.
    void StandAbout();
    Figure* GetFigure() const;

    std::string _appearAnimation = "Wave";
    std::string _actionAnimation = "Celebrate";

private:
    std::vector<WalkingFigure::Clip> _idleAnimation{{"Idle", 300}, {"Idle_Look", 200}, {"Wave", 100}};
};

}  // namespace game
