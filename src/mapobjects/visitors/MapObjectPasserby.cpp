/*
 * Moves an object from one random stop to another in straight lines, without looking for free
 * tiles. GetPath draws the stops and queues the corners, Move tweens to the next one and is called
 * again when it gets there, and an empty queue leads back to GetPath. A scenario stops the tween
 * and fades the figure out; when all are complete, it fades in and a new way starts from where it
 * was stopped.
 */
#include "mapobjects/visitors/MapObjectPasserby.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/base/Random.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/world/IsoWorld.h"
#include "location/loading/LocationLayout.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/walking/FigureMover.h"
#include "location/walking/WalkingFigure.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"

namespace game {

static const Components<MapObjectPasserby> components;
namespace {

constexpr float _TIME_FADE_UNFADE = 0.75f;

}  // namespace

void MapObjectPasserby::Bind(Binder& bind) {
    MapObjectBase::Bind(bind);
    bind("_movementSpeed", _movementSpeed);
}

void MapObjectPasserby::SetPosition(const Vec3& position) {
    _start = position;
    MapObjectBase::SetPosition(position + FigureMover::BeforeTile);
}

void MapObjectPasserby::PostInit() {
    _subscriptions.Add(Scenarios().Director().Ran(), on<&MapObjectPasserby::BlockByScenarioRun>(this));
    _subscriptions.Add(Scenarios().Director().CompleteAll(), on<&MapObjectPasserby::UnBlockByScenario>(this));
    GetPath();
}

void MapObjectPasserby::BlockByScenarioRun(const Scenario&) {
    // A second run before the scenes are over finds it away already and changes nothing.
    if (std::exchange(_isAway, true)) return;
    _anim.Kill();
    if (auto* figure = Object().GetInChildren<WalkingFigure>()) figure->Fade({}, _TIME_FADE_UNFADE);
}

// Also called when a lesson ends, for which the figure never went away.
void MapObjectPasserby::UnBlockByScenario() {
    if (!std::exchange(_isAway, false)) return;
    _anim.Kill();
    auto* figure = Object().GetInChildren<WalkingFigure>();
    if (!figure) return GetPath();
    figure->UnFade(whileAlive(this, [this] { GetPath(); }), _TIME_FADE_UNFADE);
}

Vec2Int MapObjectPasserby::Tile() const {
    return ToCell(MapObjectBase::Position() - FigureMover::BeforeTile);
}

// Makes a way over random tiles of the map. Tiles that lie in one direction are one piece of it.
void MapObjectPasserby::GetPath() {
    constexpr int Stops = 5;
    const PathGrid& map = PathHandler().CharactersPath().LevelMap();
    // The present tile comes first to give the first piece its direction and to keep itself from
    // being drawn. It isn't queued.
    std::vector<Vec2Int> stops{Tile()};
    for (int i = 0; i < Stops; ++i) {
        const Node& node =
            map.At({Random::Shared().Int(0, map.Height()), Random::Shared().Int(0, map.Width())});
        const Vec2Int tile{node.tileX, node.tileY};
        if (!Contains(stops, tile)) stops.push_back(tile);
    }
    _pathQueue.clear();
    for (size_t i = 1; i < stops.size(); ++i) {
        // From (0,0) over (2,0) and (5,0) to (5,3), (2,0) is left out, since the direction stays
        // the same. (5,0) is a corner, and (5,3) stays as the last stop.
        const bool isCorner = i + 1 == stops.size() ||
                              DirectionOf(stops[i + 1] - stops[i]) != DirectionOf(stops[i] - stops[i - 1]);
        if (isCorner) _pathQueue.push_back(stops[i]);
    }
    std::ranges::reverse(_pathQueue);
    Move();
}

void MapObjectPasserby::Move() {
    _anim.Kill();
    if (_pathQueue.empty()) return GetPath();
    const Vec2Int to = _pathQueue.back(), way = to - Tile();
    _pathQueue.pop_back();
    if (auto* figure = Object().GetInChildren<WalkingFigure>()) figure->PlayWalk(DirectionOf(way));
    // The pace is the same in any direction: a way of (3,4) is 5 tiles long and takes 1.5 seconds
    // at 0.3.
    const float time = Vec2{float(way.X), float(way.Y)}.Length() * _movementSpeed;
    _anim = Engine::Tweens()
                .To(Object().Get<IsoObject>(), &IsoObject::Position, &IsoObject::SetPosition,
                    Vec3{float(to.X), float(to.Y)} + FigureMover::BeforeTile, time)
                .With(Ease::Linear)
                .OnComplete(whileAlive(this, [this] { Move(); }));
}

}  // namespace game
