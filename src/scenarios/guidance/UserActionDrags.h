#pragma once

#include <type_traits>
#include <vector>

#include "scenarios/guidance/DragGuide.h"
#include "scenarios/guidance/GuidedAction.h"
#include "scenarios/guidance/LinkedControl.h"

namespace game {

class MapObjectBase;
class MapObjectBuildingCraft;
class MovableImage;
enum class GameValue : int;

// What the player is asked to drag in a scene: a picture out of a window or the HUD.
template <class T>
class GuidedDragOf : public GuidedActionOf<T> {
protected:
    using Chance = GuidedAction::Chance;

    void Begin() override;
    void Hide() override { _hand.Stop(); }
    void OnComplete() override;

    MovableImage* Item() const;  // null when it is out of reach
    Chance LookForItem() const;
    void ShowHand(DragGuide::Way way);

    DragGuide _hand;
    Subscriptions _subscriptions;

private:
    LinkedControl _item;
};

// The player drags the first product of a workshop to a free slot. The scene ends when that can't be made.
class UserActionCraft : public GuidedDragOf<UserActionCraftData> {
protected:
    void Begin() override;
    Chance Look() override;
    void Show() override;
    bool IsHinderedBy(WindowType type) const override { return type != WindowType::UI_Window_Craft; }

private:
    MapObjectBuildingCraft* Workshop() const;  // that was opened in this scene
    void OnCraftResourceAdded(GameValue) { Complete(); }
};

// The player drags something onto the map and puts it down there.
class UserActionBuilding : public GuidedDragOf<UserActionBuildingData> {
protected:
    void Begin() override;
    Chance Look() override;
    void Show() override;
    bool IsHinderedBy(WindowType type) const override;
    void OnComplete() override;

    // Whether the player has one to drag. Without feed or dynamite the same drag would buy some, and no
    // lesson asks for that.
    virtual bool IsOwned() const;
    virtual Vec2 Goal(const MovableImage& item) const;  // where the hand leads
    virtual void PutRight(MapObjectBase&) {}            // what was dropped at a wrong place

private:
    void OnPlacing(WindowType type);
    void OnApplied(MapObjectBase&);
    bool IsRoomLeft() const;
    void LetPlaceOnly(bool isPlacing) const;
    void KeepInView();
    Vec2 RoomNear(Vec2 point) const;  // on the screen, as the points of the hand

    int _checks = 0;  // still to be made of where the thing was dropped
};

// The player drags dynamite from the HUD to where it clears stones.
class UserActionDynamite : public UserActionBuilding {
protected:
    void Begin() override;
    bool IsOwned() const override;
    Vec2 Goal(const MovableImage&) const override;
    void PutRight(MapObjectBase& object) override;

private:
    void GoToStones();
    std::vector<Guid> StonesAround(const Vec3& tile) const;
    bool LiftsFog(const std::vector<Guid>& cleared) const;

    Vec2 _place;                // where the dynamite is to lie
    std::optional<Vec3> _tile;  // the same on the map, if there are stones
};

// The player drags seeds or the sickle over all fields that the scene names. Those where that can't be done,
// such as those that were harvested before the scene began anew, are left out.
template <class Record>
class UserActionFields : public GuidedDragOf<Record> {
protected:
    using typename GuidedDragOf<Record>::Chance;

    void Begin() override;
    Chance Look() override;
    void Show() override;
    bool LeadBack() override;
    bool IsHinderedBy(WindowType type) const override { return type != Window; }

private:
    static constexpr bool IsPlanting = std::is_same_v<Record, UserActionPlantData>;
    static constexpr WindowType Window =
        IsPlanting ? WindowType::UI_Window_PlantContainer : WindowType::UI_Window_HarvestReap;

    MapObjectBase* Find(const Guid& field) const;
    void OnDone(MapObjectBase& field, MapObjectBase&);
    void OnDrag(PointerEvent& event) const;
    std::vector<Vec2> Way() const;

    std::vector<Guid> _targets;  // the fields that are still to be done
};
using UserActionPlant = UserActionFields<UserActionPlantData>;
using UserActionHarvest = UserActionFields<UserActionHarvestData>;

}  // namespace game
