#pragma once

#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/guidance/GuidanceHands.h"
#include "scenarios/guidance/LinkedControl.h"
#include "scenarios/guidance/ScreenBlocker.h"
#include "scenarios/guidance/UserActionMask.h"
#include "scenarios/records/GuidanceActs.h"

namespace game {

class MapObjectBase;
enum class LocationInputHandlerState;

// What the player is asked to do in a scene: here, to tap something. A scene goes on when the game itself
// tells that it has happened; the player's own taps and drags do it, and nothing is done in their place.
// However an action ends, nothing of it stays on the screen.

// A tap on an object of the map, on a button or a switch, or on a cell.
class UserActionClick : public ScenarioActActionOf<UserActionClickData> {
protected:
    void OnRun() override;
    void OnComplete() override;

private:
    void RunOnMapObject(const MapObjectBase& object);
    void RunOnCell(Vec2Int cell);
    void OnControlChanged(Component* control);
    void OnMapObjectClick(MapObjectBase& object);
    void OnGridClick(Vec2Int cell);
    void OnToggled(bool) { Complete(); }

    ShowMaskAction _mask;
    LinkedControl _control;
    Subscriptions _subscriptions;
    bool _isOnMap = false;
    Ref<const MapObjectBase> _mapObject;
    Vec2Int _cell;
};

// Something that is ready is taken from an object of the map.
class UserActionCollectProduct : public ScenarioActActionOf<UserActionCollectProductData> {
protected:
    void OnRun() override;
    void OnComplete() override;

private:
    void OnProductCollected(MapObjectBase& object);
    void Look();

    ShowMaskAction _mask;
    Subscriptions _subscriptions;
    Ref<const MapObjectBase> _mapObject;
    bool _isShown = false;
};

class UserActionScreenClick : public ScenarioActActionOf<UserActionScreenClickData> {
protected:
    void OnRun() override;
    void OnComplete() override;

private:
    Ref<ScreenBlocker> _panel;
};

// Holds a building until it can be moved.
class UserActionLongTap : public ScenarioActActionOf<UserActionLongTapData> {
protected:
    void OnRun() override;
    void OnComplete() override;

private:
    void OnStateChanged(LocationInputHandlerState state);
    void OnWindowOpened(WindowType type) const;
    void ShowHand();

    ShowMaskAction _mask;
    Subscriptions _subscriptions;
    Ref<MapObjectBase> _mapObject;
    Ref<ScreenBlocker> _blocker;
    Ref<TapHandView> _hand;
};

}  // namespace game
