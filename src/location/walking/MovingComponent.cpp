/*
 * Carries a figure over the map: a request is checked, turned into a path, reduced to the tiles
 * where the path turns, and walked as one linear tween for each straight piece. An empty path
 * becomes a fade, a jump and a fade back. Callbacks may give a new order while an old one is under
 * way, so each new walk, leap or stop raises _order, and code that has waited compares the value
 * it remembered before it goes on.
 */
#include "location/walking/MovingComponent.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "characters/LocationCharacterHandler.h"
#include "engine/Engine.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"

namespace game {
namespace {

constexpr int MaxWayLength = 13;       // in tiles; a path's length includes the tile where it begins
constexpr float DiagonalTime = 1.33f;  // how much longer a diagonal step takes

Vec3 PositionOn(Vec2Int tile) {
    return {float(tile.X - 1), float(tile.Y - 1)};
}

}  // namespace

// X grows towards the top right and Y towards the top left, so a way of (3, -1) gives Right. A way
// of (0, 0) would come out as DownRight, so MoveToAnimated compares the two ends before it starts
// the first piece.
MovementDirection DirectionOf(Vec2Int way) {
    using enum MovementDirection;
    if (way.X == 0) return way.Y > 0 ? TopLeft : DownRight;
    if (way.Y == 0) return way.X > 0 ? TopRight : DownLeft;
    if (way.X > 0) return way.Y > 0 ? Top : Right;
    return way.Y > 0 ? Left : Down;
}

MovingComponent::MovingComponent(ManagersContexts& context, IsoObject& figure, bool canMoveDiagonally,
                                 float movementSpeed)
    : ManagersBinder(context),
      _isoObject(&figure),
      _canMoveDiagonally(canMoveDiagonally),
      _movementSpeed(movementSpeed) {}

Vec2Int MovingComponent::Tile() const {
    // Undoes PositionOn by cutting off the fraction: between tiles 5 and 6, at position 4.6, the
    // answer is 5.
    const Vec3 position = _isoObject->Position();
    return {int(position.X) + 1, int(position.Y) + 1};
}

// --- where to ---

bool MovingComponent::MoveToTileBase(const Vec3& tile, bool scenario) {
    const Vec2Int target{int(tile.X), int(tile.Y)};
    if (!scenario) {
        const Vec2Int floor{int(std::floor(tile.X)), int(std::floor(tile.Y))};
        if (!LocationManager().Path().CharactersPath().CheckTileIsFreeForCharacterMove(floor) ||
            !LocationManager().Characters().CanMoveCharacter(tile) ||
            !LocationManager().Zones().Cells().IsOpen(target)) {
            return false;
        }
    }
    _isMoving = true;
    const std::vector<Node> path = GetPath(target);
    if (!scenario) OnMovementToTileStarted(tile);
    if (path.empty()) {
        MoveToImmediately(target);
    } else {
        MoveToAnimated(path);
    }
    return true;
}

std::vector<Node> MovingComponent::GetPath(Vec2Int tile) const {
    const Vec2Int way = tile - Tile();
    // Comparing squares spares the path search for far goals: (12, 5) gives 169 and passes, (12,
    // 6) gives 180 and does not.
    if (way.X * way.X + way.Y * way.Y > MaxWayLength * MaxWayLength) return {};
    std::vector<Node> path =
        LocationManager().Path().CharactersPath().GetCharacterPath(Tile(), tile, _canMoveDiagonally);
    if (path.size() > MaxWayLength) path.clear();
    return path;
}

// --- walking ---

void MovingComponent::MoveToAnimated(const std::vector<Node>& path) {
    if (path.empty()) return;
    ++_order;
    _anim.Kill();
    const auto tile = [&](size_t i) { return Vec2Int{path[i].tileX, path[i].tileY}; };
    _corners.clear();
    // A tile is kept where the step after it differs from the step before. (1,1), (2,1), (3,1),
    // (3,2) leaves (3,1) and the goal (3,2), reversed so that the next corner can be popped from
    // the back.
    for (size_t i = 1; i + 1 < path.size(); ++i) {
        if (tile(i + 1) - tile(i) != tile(i) - tile(i - 1)) _corners.push_back(tile(i));
    }
    _corners.push_back(tile(path.size() - 1));
    std::ranges::reverse(_corners);
    _from = tile(0);
    if (path.size() == 1) {  // whoever is between two tiles goes back to this one
        // Tile() rounds down, so the figure may stand past the tile. The piece is then taken to
        // begin one tile further: at position 4.6 for tile 5, _from.X becomes 6 and the way back
        // is -1, not zero.
        const Vec3 past = _isoObject->Position() - PositionOn(_from);
        _from = _from + Vec2Int{past.X > 0, past.Y > 0};
    }
    if (_from != _corners.back()) {
        MoveOn();
    } else if (Arrive(_from)) {
        Finish();
    }
}

void MovingComponent::MoveOn() {
    const Vec2Int to = _corners.back(), way = to - _from;
    // Three diagonal tiles at 0.5 seconds a tile take 1.5 * 1.33, about 2 seconds.
    float time = _movementSpeed * float(std::max(std::abs(way.X), std::abs(way.Y)));
    if (way.X != 0 && way.Y != 0) time *= DiagonalTime;
    OnWalk(DirectionOf(way));
    _anim = Engine::Tweens()
                .To(_isoObject, &IsoObject::Position, &IsoObject::SetPosition, PositionOn(to), time)
                .With(Ease::Linear)
                .OnUpdate(whileAlive(this, [this] { PositionUpdated(); }))
                .OnComplete(whileAlive(this, [this] {
                    _from = _corners.back();
                    _corners.pop_back();
                    if (!Arrive(_from)) return;
                    if (_corners.empty()) {
                        Finish();
                    } else {
                        MoveOn();
                    }
                }));
}

bool MovingComponent::Arrive(Vec2Int tile) {
    const int order = _order;
    // The exact position matters, because a tiny shortfall would make Tile() cut down to the tile
    // before.
    _isoObject->SetPosition(PositionOn(tile));
    PositionUpdated();
    return order == _order;
}

void MovingComponent::PositionUpdated() {
    const Vec3 position = _isoObject->Position();
    if (std::abs(position.X - float(_previousPosition.X)) < 1 &&
        std::abs(position.Y - float(_previousPosition.Y)) < 1) {
        return;
    }
    _previousPosition = {int(position.X), int(position.Y)};
    OnMoved();
}

void MovingComponent::Finish() {
    // Cleared first, since OnMovementFinished may start another move, whose flag would otherwise
    // be lost.
    _isMoving = false;
    OnMovementFinished();
}

// --- leaping ---

void MovingComponent::MoveToImmediately(Vec2Int tile, float fadeTime, float unFadeTime) {
    // Stopping raises _order and clears _isMoving, so the flag is set, and the order copied into
    // the callbacks, after it.
    StopCharacter();
    _isMoving = true;
    // A figure that is sent elsewhere meanwhile comes back into sight all the same.
    Fade(whileAlive(this,
                    [this, tile, unFadeTime, order = _order] {
                        if (order == _order) {
                            _isoObject->SetPosition(PositionOn(tile));
                            OnMoved();
                        }
                        UnFade(whileAlive(this,
                                          [this, order] {
                                              if (order == _order) Finish();
                                          }),
                               unFadeTime);
                    }),
         fadeTime);
}

void MovingComponent::PlaceOn(Vec2Int tile) {
    StopCharacter();
    _isoObject->SetPosition(PositionOn(tile));
}

void MovingComponent::StopCharacter() {
    ++_order;
    _anim.Kill();
    _corners.clear();
    _isMoving = false;
}

}  // namespace game
