#pragma once

#include <memory>
#include <vector>

#include "location/objects/MapObjectBase.h"

namespace game {

class FigureMover;

// A small animal that lives on the map: it stands for a while or goes to some free tile near it, and wants
// nothing. After each load it is where the location has put it.
//
// Its IsoObject has the offset of a walker.
class MapObjectDecorWander : public MapObjectBase {
public:
    MapObjectDecorWander();
    ~MapObjectDecorWander() override;

    Vec3 Position() const override;
    Vec3 PositionForSave() const override { return _startPosition; }
    bool IsNeedDeleteTileInPath() const override { return false; }
    SavedState GetData() const override { return EmptyData(); }

    void Bind(Binder& bind) override;

protected:
    void SetPosition(const Vec3& position) override;
    void InitData(const SavedState&) override {}
    void PostInit() override;
    void OnDispose() override;
    void UpdateFogShowMode(bool visible) override;

private:
    void SelectNextAction();
    void StartIdleAction();
    void StartWalkAction();
    void TimerTick();
    void InitPointsToGo();

    bool _canMoveDiagonally = true;
    float _movementSpeed = 0.8f;
    std::unique_ptr<FigureMover> _movingComponent;
    Vec3 _startPosition;
    std::vector<Vec2Int> _pointsToGo;
    int _idleTimerTime = 0;  // seconds
    Subscriptions _standing;
};

}  // namespace game
