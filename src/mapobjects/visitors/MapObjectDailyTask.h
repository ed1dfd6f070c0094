#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/tween/Tweens.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/PathGrid.h"
#include "mapobjects/InformationCloud.h"

namespace game {

class DailyTaskVisitor;
class FigureMover;
class LocationDailyTaskHandler;

// The place where a neighbour waits with the task of the day. He comes when there is one, and leaves when its
// reward was taken. The object itself goes along; its place on the map is where he waits.
//
// Its IsoObject has the offset of a walker.
class MapObjectDailyTask : public MapObjectBase {
public:
    MapObjectDailyTask();
    ~MapObjectDailyTask() override;

    Vec3 Position() const override { return _dailyTaskCharacterPoint; }
    Vec3 GetTooltipPosition() const override;
    SavedState GetData() const override { return EmptyData(); }

    bool HasReach() const override { return true; }
    void OnPointerUp(PointerEvent*) override;
    void OnCantMoveObjectTooltip() override { TellCantMove(); }

protected:
    void SetPosition(const Vec3& position) override;
    void InitData(const SavedState&) override {}
    void PostInit() override;
    void OnDispose() override;

private:
    LocationDailyTaskHandler& Task() const;
    void WaitForTask(int level);
    void SpawnDailyCharacter(const std::string& character);
    void InitializeCharacter();
    void HideCharacter();
    void MoveAndHide();
    void LetNextCome();
    std::vector<Node> WayHome() const;
    void OnArrived();
    void UpdateTooltip();

    Vec3 _dailyTaskCharacterPoint;
    std::string _character;  // who is on the way here, here or on the way home; empty: nobody
    std::string _next;       // comes after that one
    bool _isLeaving = false;
    bool _isOnWayHome = false;
    Ref<DailyTaskVisitor> _visitor;
    InformationCloud _cloud;
    Tween _waiting;
    std::unique_ptr<FigureMover> _mover;
};

}  // namespace game
