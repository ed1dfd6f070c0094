/*
 * Makes an animal stand and stroll around its building while the base class handles production.
 * The end of a walk and the end of a rest both lead to SelectNextAction, which chooses what comes
 * next. Block breaks this cycle, for a ready product, a held press or a scenario, and
 * UnblockCharacter starts it again. Each animal claims a tile through _goal, which the others read
 * in IsTaken so as not to choose the same one.
 */
#include "mapobjects/farm/MapObjectAnimalMovable.h"

#include <algorithm>

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/utils/Randomizer.h"
#include "engine/base/Random.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLayout.h"
#include "location/objects/LocationDataHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/walking/FigureMover.h"
#include "location/walking/WalkingFigure.h"

namespace game {

static const Components<MapObjectAnimalMovable> components;

// Defined here because the header only declares FigureMover, and unique_ptr needs the whole type
// to delete it.
MapObjectAnimalMovable::MapObjectAnimalMovable() = default;
MapObjectAnimalMovable::~MapObjectAnimalMovable() = default;

void MapObjectAnimalMovable::Bind(Binder& bind) {
    MapObjectAnimalBase::Bind(bind);
    bind("_areaSize", _areaSize);
    bind("_canMoveDiagonally", _canMoveDiagonally)("_movementSpeed", _movementSpeed);
}

// Takes off the offset that SetPosition adds, so callers deal in plain tile positions. The two
// must change together.
Vec3 MapObjectAnimalMovable::Position() const {
    return MapObjectAnimalBase::Position() - FigureMover::BeforeTile;
}

void MapObjectAnimalMovable::SetPosition(const Vec3& position) {
    MapObjectAnimalBase::SetPosition(position + FigureMover::BeforeTile);
}

void MapObjectAnimalMovable::PostInitAnimal() {
    _movingComponent = std::make_unique<FigureMover>(Managers(), Object(), _canMoveDiagonally, _movementSpeed,
                                                     [this] { SelectNextAction(); });
    _subscriptions.Add(InputHandler().OnStateChanged, on<&MapObjectAnimalMovable::UnblockCharacter>(this));
    if (WalkingFigure* figure = _movingComponent->Figure())
        figure->ChangeDirection(MovementDirection(Random::Shared().Int(1, 9)));
    // Sets _goal to the tile it stands on, which the check of IsTaken below needs.
    Idle();
    InitPointsToGo();
    if (IsTaken(_goal)) {
        StartWalkAction();
    } else {
        StartIdleAction();
    }
}

void MapObjectAnimalMovable::OnDispose() {
    _standing.Clear();
    _movingComponent.reset();
    MapObjectAnimalBase::OnDispose();
}

// --- standing ---

void MapObjectAnimalMovable::Idle() {
    // Ends a running rest, so that two timers never count at once.
    _standing.Clear();
    _currentAction = AnimalAnimationType::Idle;
    if (!_movingComponent) return;
    _movingComponent->StopCharacter();
    // Gives up the tile it was heading for and claims the one where it stopped.
    _goal = ToCell(Position());
    if (WalkingFigure* figure = _movingComponent->Figure()) figure->PlayIdle();
}

void MapObjectAnimalMovable::Block() {
    Idle();
    // Set after Idle, which would overwrite it. SelectNextAction does nothing in this state, so
    // only a call of Idle from elsewhere ends it.
    _currentAction = AnimalAnimationType::IdleBlocked;
}

void MapObjectAnimalMovable::StartIdleAction() {
    Idle();
    // In seconds: with 12, the twelfth tick chooses the next action.
    _idleTimerTime = Random::Shared().Int(10, 20);
    _standing.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                  on<&MapObjectAnimalMovable::TimerTick>(this));
}

void MapObjectAnimalMovable::TimerTick() {
    if (--_idleTimerTime <= 0) SelectNextAction();
}

void MapObjectAnimalMovable::UnblockCharacter(LocationInputHandlerState state) {
    if (_isBlockedByScenario || !_movingComponent) return;
    Idle();
    if (state == LocationInputHandlerState::EditBuilding ||
        state == LocationInputHandlerState::CreateNewMapObject || state == LocationInputHandlerState::Block) {
        // It stands without a timer until the input state changes again.
        return;
    }
    InitPointsToGo();
    // It may have been stopped on its way, or something was built over it.
    const Vec3 at = Position();
    // Idle has just set _goal to its tile, so a difference means that it stopped between tiles: at
    // X 3.4 the goal is 3, and it walks on to a proper tile.
    if (at.X == float(_goal.X) && at.Y == float(_goal.Y) &&
        PathHandler().CharactersPath().CheckTileIsFreeForCharacterMove(_goal)) {
        SelectNextAction();
    } else {
        StartWalkAction();
    }
}

void MapObjectAnimalMovable::BlockByScenario() {
    _isBlockedByScenario = true;
    Block();
}

void MapObjectAnimalMovable::UnBlockByScenario() {
    // Cleared first, or UnblockCharacter would return at once.
    _isBlockedByScenario = false;
    UnblockCharacter(LocationInputHandlerState::Normal);
}

void MapObjectAnimalMovable::UpdateProduction() {
    MapObjectAnimalBase::UpdateProduction();
    // A walking animal goes on to its goal, where SelectNextAction finds the product and blocks
    // it.
    if (_currentAction != AnimalAnimationType::Walking) Block();
}

void MapObjectAnimalMovable::OnCollectProducts() {
    MapObjectAnimalBase::OnCollectProducts();
    // If more products wait, it gets blocked again.
    if (!IsDestroyed()) UnblockCharacter(LocationInputHandlerState::Normal);
}

// --- walking ---

void MapObjectAnimalMovable::SelectNextAction() {
    if (_currentAction == AnimalAnimationType::IdleBlocked) return;
    if (!GetReadyProducts().empty()) return Block();
    Idle();
    const MapObjectBase* building = AnchoredBuilding();
    // The building has been moved, so the tiles found around it no longer fit.
    if (building && building->Position() != _buildingPosition) InitPointsToGo();
    if (IsTaken(_goal) || Random::Shared().Int(0, 2) == 1) {
        StartWalkAction();
    } else {
        StartIdleAction();
    }
}

void MapObjectAnimalMovable::StartWalkAction() {
    constexpr int MaxTries = 10;
    // Stays empty if there is no building or no free tile; then the animal just rests.
    if (_pointsToGo.empty()) InitPointsToGo();
    const bool canStay = !IsTaken(_goal);
    for (int i = 0; i < MaxTries && !_pointsToGo.empty(); ++i) {
        const Vec2Int tile = Randomizer::GetRandomElement(_pointsToGo);
        // On its own tile it would arrive at once, and choose the next goal before _goal is set.
        if (tile == ToCell(Position()) || IsTaken(tile) || !_movingComponent->Stroll(tile, canStay)) continue;
        // Claimed only once the walk has begun, so a failed try leaves the old claim in place.
        _goal = tile;
        _currentAction = AnimalAnimationType::Walking;
        return;
    }
    StartIdleAction();
}

// Compares goals, not positions, so a tile counts as taken while the other animal is still on its
// way.
bool MapObjectAnimalMovable::IsTaken(Vec2Int tile) const {
    return std::ranges::any_of(DataHandler().MapAnimalPool().All(), [&](const Ref<MapObjectBase>& object) {
        const auto* other = dynamic_cast<const MapObjectAnimalMovable*>(object.Get());
        return other && other != this && other->_goal == tile;
    });
}

void MapObjectAnimalMovable::InitPointsToGo() {
    _pointsToGo.clear();
    const MapObjectBase* building = AnchoredBuilding();
    if (!building) return;
    _buildingPosition = building->Position();
    const Vec2Int from = ToCell(_buildingPosition), size = ToCell(building->Size()), own = ToCell(Position());
    const CharactersPathBuilder& grid = PathHandler().CharactersPath();
    // A building at (10, 10) of size 2 by 3 with an area of 2 gives x from 8 to 13 and y from 8 to
    // 14. The building's own tiles are left out only if the grid says they aren't free.
    for (int x = from.X - _areaSize; x < from.X + size.X + _areaSize; ++x) {
        for (int y = from.Y - _areaSize; y < from.Y + size.Y + _areaSize; ++y) {
            const Vec2Int tile{x, y};
            if (tile != own && grid.CheckTileIsFreeForCharacterMove(tile)) _pointsToGo.push_back(tile);
        }
    }
}

}  // namespace game
