/*
 * Alternates between standing and walking at random. Standing counts down on the one-second tick,
 * walking ends in the mover's callback, and both lead to SelectNextAction, which draws what comes
 * next. Targets come from _pointsToGo, a list of free tiles around the starting place that is
 * emptied when the object becomes visible and filled again when a walk can't begin.
 */
#include "mapobjects/visitors/MapObjectDecorWander.h"

#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/utils/Randomizer.h"
#include "engine/base/Random.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/loading/LocationLayout.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/walking/FigureMover.h"
#include "location/walking/WalkingFigure.h"
#include "net/DesignModelManager.h"

namespace game {

static const Components<MapObjectDecorWander> components;

MapObjectDecorWander::MapObjectDecorWander() = default;
MapObjectDecorWander::~MapObjectDecorWander() = default;

void MapObjectDecorWander::Bind(Binder& bind) {
    MapObjectBase::Bind(bind);
    bind("_canMoveDiagonally", _canMoveDiagonally)("_movementSpeed", _movementSpeed);
}

Vec3 MapObjectDecorWander::Position() const {
    return MapObjectBase::Position() - FigureMover::BeforeTile;
}

void MapObjectDecorWander::SetPosition(const Vec3& position) {
    MapObjectBase::SetPosition(position + FigureMover::BeforeTile);
}

void MapObjectDecorWander::PostInit() {
    // Taken before anything moves, since saving and the search for tiles both use this and not
    // where the animal has got to.
    _startPosition = Position();
    _movingComponent = std::make_unique<FigureMover>(Managers(), Object(), _canMoveDiagonally, _movementSpeed,
                                                     [this] { SelectNextAction(); });
    if (WalkingFigure* figure = _movingComponent->Figure())
        figure->ChangeDirection(MovementDirection(Random::Shared().Int(1, 9)));
    StartIdleAction();
}

void MapObjectDecorWander::OnDispose() {
    _standing.Clear();
    _movingComponent.reset();
}

void MapObjectDecorWander::UpdateFogShowMode(bool visible) {
    if (!visible) return;
    _pointsToGo.clear();  // to be found anew
    if (auto* figure = Object().GetInChildren<WalkingFigure>()) figure->UnFade({}, 0.5f);
}

void MapObjectDecorWander::SelectNextAction() {
    // Also stops the tick before a walk, or the countdown would go on and choose another action on
    // the way.
    _standing.Clear();
    if (Random::Shared().Int(0, 2) == 1) {
        StartWalkAction();
    } else {
        StartIdleAction();
    }
}

void MapObjectDecorWander::StartIdleAction() {
    _idleTimerTime = Random::Shared().Int(0, 10);
    if (WalkingFigure* figure = _movingComponent->Figure()) figure->PlayIdle();
    _standing.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                  on<&MapObjectDecorWander::TimerTick>(this));
}

void MapObjectDecorWander::TimerTick() {
    // Drawn 3, it ends on the third tick. Drawn 0 or 1, it ends on the first.
    if (--_idleTimerTime <= 0) SelectNextAction();
}

void MapObjectDecorWander::StartWalkAction() {
    if (!_pointsToGo.empty() && _movingComponent->Stroll(Randomizer::GetRandomElement(_pointsToGo))) return;
    // The tiles may be out of reach or taken by now, so they are looked for anew.
    InitPointsToGo();
    // The new list isn't used at once: the animal stands first, and the next draw of a walk takes
    // a tile from it.
    StartIdleAction();
}

void MapObjectDecorWander::InitPointsToGo() {
    _pointsToGo.clear();
    const auto settings = DesignModelManager().GameObjectsSettings.GetDecorWanderSettings(Type());
    const int radius = settings ? settings->MoveRadius : 0;
    const Vec2Int from = ToCell(_startPosition);
    // The upper ends are left out: radius 2 around 10 gives 8 to 11. Without settings the radius
    // is 0, the list stays empty and the animal only stands.
    for (int x = from.X - radius; x < from.X + radius; ++x) {
        for (int y = from.Y - radius; y < from.Y + radius; ++y) {
            if (PathHandler().CharactersPath().CheckTileIsFreeForCharacterMove({x, y}))
                _pointsToGo.push_back({x, y});
        }
    }
}

}  // namespace game
