#pragma once

#include <functional>
#include <vector>

#include "core/managers/ManagersBinder.h"
#include "engine/base/Math.h"
#include "engine/tween/Tweens.h"
#include "location/paths/PathGrid.h"

namespace engine {
class IsoObject;
}

namespace game {

// The way that a figure walks or looks. Saved files and templates have the values.
enum class MovementDirection { Top = 1, TopRight, Right, DownRight, Down, DownLeft, Left, TopLeft };
// The direction of a way that is given in tiles.
MovementDirection DirectionOf(Vec2Int way);

// Walks one figure over the location's path grid. A way that is too long, or none at all, becomes a leap. The
// characters derive from it, and so does whoever else wanders about the map; they are told what to show in
// the operations that are marked for that.
//
// A figure on a tile has the position of the tile before it in x and in y.
class MovingComponent : public ManagersBinder {
public:
    // The speed is the time for one tile, in seconds.
    MovingComponent(ManagersContexts& context, IsoObject& figure, bool canMoveDiagonally,
                    float movementSpeed);
    ~MovingComponent() override { StopCharacter(); }

    // False, and nothing happens, when somebody stands on the tile or nobody can. A scenario may send figures
    // anywhere.
    bool MoveToTileBase(const Vec3& tile, bool scenario);
    void MoveToImmediately(Vec2Int tile, float fadeTime = 0, float unFadeTime = 0);
    // Stops without a call of OnMovementFinished.
    void StopCharacter();

    // The way to the tile; none when there is none that the figure would walk.
    std::vector<Node> GetPath(Vec2Int tile) const;
    Vec2Int Tile() const;
    Vec2Int Goal() const { return _corners.empty() ? Tile() : _corners.front(); }  // or where it stands
    bool IsMoving() const { return _isMoving; }

protected:
    // --- for those who derive ---

    virtual void OnWalk(MovementDirection) {}  // along the next straight piece of the way
    virtual void OnMovementToTileStarted(const Vec3& /*tile*/) {}
    virtual void OnMoved() {}  // about once a tile
    virtual void OnMovementFinished() {}
    // Called before and after a leap. Each must call `done` at its end.
    virtual void Fade(const std::function<void()>& done, float /*time*/) { done(); }
    virtual void UnFade(const std::function<void()>& done, float /*time*/) { done(); }

    void MoveToAnimated(const std::vector<Node>& path);
    // Puts the figure there at once, without a call of these operations.
    void PlaceOn(Vec2Int tile);

    Ref<IsoObject> _isoObject;
    bool _isMoving = false;

private:
    void MoveOn();
    // False when a listener has stopped the figure or sent it elsewhere meanwhile.
    bool Arrive(Vec2Int tile);
    void PositionUpdated();
    void Finish();

    bool _canMoveDiagonally;
    float _movementSpeed;
    std::vector<Vec2Int> _corners;  // of the way that is left, the last one first
    Vec2Int _from;                  // where the present piece began
    int _order = 0;                 // how often it was told where to go, or to stop
    Tween _anim;
    Vec2Int _previousPosition;
};

}  // namespace game
