#pragma once

#include "scenarios/guidance/GuidanceHands.h"
#include "scenarios/guidance/GuidedAction.h"

namespace game {

class MapObjectBase;
enum class LocationInputHandlerState;

// What the player is asked to tap or to hold in a scene.

// The player taps an object of the map, a button or a switch, or a cell.
class UserActionClick : public GuidedActionOf<UserActionClickData> {
protected:
    void Begin() override;
    Chance Look() override;
    void Show() override;
    void Hide() override { _target.Hide(); }
    bool IsMasked() const override { return Data->Mask.Enable; }
    bool TakesMap() const override { return !dynamic_cast<const UITargetData*>(Data->Target.get()); }

private:
    TapGuide _target;
};

// The player takes something that is ready from an object of the map.
class UserActionCollectProduct : public GuidedActionOf<UserActionCollectProductData> {
protected:
    void Begin() override;
    Chance Look() override;
    void Show() override;
    void Hide() override { _mask.Hide(); }
    bool IsMasked() const override { return Data->Mask.Enable; }
    void OnComplete() override;

private:
    void OnProductCollected(MapObjectBase& object);

    ShowMaskAction _mask;
    Subscriptions _subscriptions;
    Ref<const MapObjectBase> _mapObject;
    float _waited = 0;  // seconds
};

// The player taps anywhere on the screen.
class UserActionScreenClick : public ScenarioActActionOf<UserActionScreenClickData> {
protected:
    void OnRun() override;
    void OnComplete() override;

private:
    Ref<ScreenBlocker> _panel;
};

// The player holds a building until it can be moved.
class UserActionLongTap : public GuidedActionOf<UserActionLongTapData> {
protected:
    void Begin() override;
    Chance Look() override;
    void Show() override;
    void Hide() override;
    void OnComplete() override;

private:
    void OnStateChanged(LocationInputHandlerState state);
    void OnOpened(WindowType type) const;
    void ShowHand();

    ShowMaskAction _mask;
    Subscriptions _subscriptions;
    Ref<MapObjectBase> _mapObject;
    Ref<TapHandView> _hand;
};

}  // namespace game
