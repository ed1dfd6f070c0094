#pragma once

#include "core/managers/BaseHandler.h"
#include "ui/tooltips/TooltipMediator.h"

namespace game {

class MapObjectBase;
enum class GameValue : int;
enum class LocationOpenType;
enum class WindowType;

// Shows the player where to go on: the camera moves to the place, and an arrow points at it until the player
// does something else.
class LocationHintHandler : public BaseHandler {
public:
    // To what gives the resource. False when nothing in the game does.
    bool FindResource(GameValue resource);

    // To what hastens a work, or to the bank. At home it can always be bought.
    void SpeedUpHint(GameValue booster, LocationOpenType openType);

    void CloseHintTooltip();

    void OnInitialize() override;
    void Dispose() override { _subscriptions.Clear(); }

private:
    using Objects = std::vector<MapObjectBase*>;

    void PointAtNearest(const Objects& objects);
    // One that has the resource ready, if there is such a one.
    void PointAtFirst(const Objects& objects, GameValue resource);
    void MoveToMapObject(MapObjectBase& object);
    void ShowResourceTooltip(const MapObjectBase& object);
    void ShowAbsent();

    void OnWindowOpened(WindowType type);
    void OnMapObjectClick(MapObjectBase&) { CloseHintTooltip(); }

    Ref<TooltipMediator> _hintTooltip;
    Subscriptions _subscriptions;
};

}  // namespace game
