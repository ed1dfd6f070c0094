#pragma once

#include <functional>

#include "core/managers/BaseHandler.h"
#include "location/view/ObjectTint.h"
#include "ui/UIAnchor.h"
#include "ui/tooltips/TooltipRef.h"
#include "ui/tooltips/TooltipType.h"

namespace game {

class MapObjectBase;
struct Scenario;
enum class WindowType;

// Leads the camera to what a hint is about, and points at it until the player does something else. There is
// one arrow at a time.
class LocationTooltipHintHandler : public BaseHandler {
public:
    void MoveToMapObject(MapObjectBase& object);
    void MoveToCell(Vec2Int cell, std::function<void()> completed);

    void ShowResourceTooltip(const MapObjectBase& object);
    void ShowLocationTooltip(Vec2 position);  // of the world
    // At something in the market window, until that closes.
    void ShowHintInMarket(const SceneObject& target);
    // At a control, until whoever asked for it closes it.
    void ShowHintAt(UIAnchor target);

    void CloseHintTooltip();  // and the way through the fog
    bool IsPointing() const { return bool(_hintTooltip); }
    bool IsPointingAtControl() const { return IsPointing() && _isAtControl; }
    const Ref<const MapObjectBase>& Target() const { return _target; }  // null when it is no map object
    // What a tap there is meant for if it hits the arrow itself; null when that can't be tapped.
    const MapObjectBase* FindMeant(Vec2 screen) const;

    void OnInitialize() override;

private:
    void Open(TooltipType type, UIAnchor anchor);
    void CloseTooltip();
    void ClearAll();
    void OnWindowOpened(WindowType type);
    void OnWindowClosed(WindowType type);
    void OnAllWindowsClosed();
    // Closes an arrow on the map, but not the path through the fog, which takes more than one tap.
    void OnMapObjectClick(MapObjectBase&);
    void OnMapObjectUpgrade(MapObjectBase& object);  // what the hint was for is done
    void OnScenarioRan(const Scenario&) { CloseTooltip(); }

    TooltipRef _hintTooltip;
    Ref<const MapObjectBase> _target;
    Ref<const MapObjectBase> _interrupted;  // pointed at again when all windows have closed
    ObjectTint _found;
    TooltipType _tooltipType = TooltipType::UI_Window_HintResource;
    bool _isAtControl = false;
    bool _isInMarket = false;
};

}  // namespace game
