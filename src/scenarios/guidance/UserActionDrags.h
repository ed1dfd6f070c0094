#pragma once

#include <type_traits>
#include <vector>

#include "engine/ui/ScrollList.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/guidance/DragGuide.h"
#include "scenarios/guidance/ScreenBlocker.h"
#include "scenarios/records/GuidanceActs.h"

namespace game {

class MapObjectBase;
enum class GameValue : int;
enum class LocationInputHandlerState;

// What the player is asked to drag in a scene. See UserActionTaps.h.

// From the list of a workshop to its slots.
class UserActionCraft : public ScenarioActActionOf<UserActionCraftData> {
protected:
    void OnRun() override;
    void OnComplete() override;

private:
    void OnCraftResourceAdded(GameValue) { Complete(); }
    void OnWindowOpened(WindowType type);

    DragGuide _hand;
    Subscriptions _subscriptions;
};

// Out of the market, and onto the map.
class UserActionBuilding : public ScenarioActActionOf<UserActionBuildingData> {
protected:
    void OnRun() override;
    void OnComplete() override;

private:
    void OnItem(const MovableImage* item);
    void OnWindowOpened(WindowType type);
    void OnApplied(MapObjectBase&) { Complete(); }
    void Unlock();

    DragGuide _hand;
    Ref<ScreenBlocker> _locker;
    Ref<ScrollList> _list;
    Subscriptions _subscriptions;
};

// Seeds or the sickle, over fields that are all to be done. Fields where that can't be done, such as those
// that were harvested before the scene began anew, are left out.
template <class Record>
class UserActionFields : public ScenarioActActionOf<Record> {
protected:
    void OnRun() override;
    void OnComplete() override;

private:
    static constexpr bool IsPlanting = std::is_same_v<Record, UserActionPlantData>;

    MapObjectBase* Find(const Guid& field) const;
    void OnDone(MapObjectBase& field, MapObjectBase&);
    void OnStateChanged(LocationInputHandlerState state);
    void OnWindowsClosed();
    void OnDrag(PointerEvent& event) const;
    std::vector<Vec2> Way() const;

    DragGuide _hand;
    Ref<ScreenBlocker> _blocker;
    Subscriptions _subscriptions;
    std::vector<Guid> _targets;  // the fields that are still to be done
};
using UserActionPlant = UserActionFields<UserActionPlantData>;
using UserActionHarvest = UserActionFields<UserActionHarvestData>;

}  // namespace game
