#pragma once

#include <functional>
#include <memory>

#include "core/managers/ManagersBinder.h"
#include "engine/base/Event.h"
#include "scenarios/guidance/UserActionMask.h"
#include "scenarios/records/GuidanceActs.h"

namespace game {

class MapObjectBase;

// Leads the finger to something: to an object of the map, to a button or a switch, or to a cell.
class TapGuide : public ManagersBinder {
public:
    ~TapGuide() override { Hide(); }

    void Aim(std::shared_ptr<const UserActionClickData> tap);
    bool Exists() const;     // controls come and go, and count as existing
    bool IsInReach() const;  // on the screen, and no window is in the way

    // Darkens all but the target until that has been tapped. Other touches get through only while the player
    // is placing something.
    void Show(std::function<void()> tapped);
    bool IsShown() const { return _tapped != nullptr; }
    void Hide();

private:
    Component* Control() const;  // that is aimed at
    void ShowOnMapObject(const MapObjectBase& object);
    void ShowOnCell(Vec2Int cell);
    void ShowOnControl(Component& control);
    void OnMapObjectClick(MapObjectBase& object);
    void OnGridClick(Vec2Int cell);
    void OnToggled(bool) { OnTapped(); }
    void OnTapped();

    std::shared_ptr<const UserActionClickData> _tap;
    Ref<const MapObjectBase> _mapObject;
    Ref<Component> _control;  // that it is shown on
    ShowMaskAction _mask;
    Subscriptions _subscriptions;
    std::function<void()> _tapped;
};

}  // namespace game
