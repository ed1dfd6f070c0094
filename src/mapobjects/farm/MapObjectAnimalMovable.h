#pragma once

#include <memory>
#include <vector>

#include "mapobjects/farm/MapObjectAnimalBase.h"

namespace game {

class FigureMover;
enum class LocationInputHandlerState;

// An animal that lives around its building: it stands for a while, or goes to some free tile near it. When it
// has something for the player it stops at the end of its way, and it stands still while the map is being
// changed. Nobody has to go round it.
//
// Its IsoObject has the offset of a walker.
class MapObjectAnimalMovable : public MapObjectAnimalBase {
public:
    MapObjectAnimalMovable();
    ~MapObjectAnimalMovable() override;

    Vec3 Position() const override;
    Vec3 GridSize() const override { return {1, 1, 1}; }
    bool IsNeedDeleteTileInPath() const override { return false; }
    void BlockByScenario() override;
    void UnBlockByScenario() override;

    void Bind(Binder& bind) override;

protected:
    void SetPosition(const Vec3& position) override;
    void PostInitAnimal() override;
    void OnHoldPostPress() override { Block(); }
    void UpdateProduction() override;
    void OnCollectProducts() override;
    void OnDispose() override;

private:
    enum class AnimalAnimationType { None, Idle, Walking, IdleBlocked };

    void Idle();
    void Block();
    void UnblockCharacter(LocationInputHandlerState state);
    void SelectNextAction();
    void StartIdleAction();
    void StartWalkAction();
    void TimerTick();
    void InitPointsToGo();
    bool IsTaken(Vec2Int tile) const;  // by another animal, or soon

    int _areaSize = 2;  // in tiles around the building
    bool _canMoveDiagonally = true;
    float _movementSpeed = 0.9f;
    std::unique_ptr<FigureMover> _movingComponent;
    AnimalAnimationType _currentAction = AnimalAnimationType::None;
    bool _isBlockedByScenario = false;
    std::vector<Vec2Int> _pointsToGo;
    Vec2Int _goal;           // where it stands or goes
    Vec3 _buildingPosition;  // for which _pointsToGo were found
    int _idleTimerTime = 0;  // seconds
    Subscriptions _standing;
};

}  // namespace game
