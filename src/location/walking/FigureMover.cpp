/*
 * Joins the movement of MovingComponent to the figure that is seen, starting its walk, its
 * animation and its fading. The figure is looked up below the walker each time, so these methods
 * also work when there is none.
 */
#include "location/walking/FigureMover.h"

#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/walking/WalkingFigure.h"

namespace game {
namespace {

constexpr float FadeTime = 0.5f;

}  // namespace

// The walker must have an IsoObject, as it is dereferenced here.
FigureMover::FigureMover(ManagersContexts& context, SceneObject& walker, bool canMoveDiagonally,
                         float movementSpeed, std::function<void()> finished)
    : MovingComponent(context, *walker.Get<IsoObject>(), canMoveDiagonally, movementSpeed),
      _walker(&walker),
      _finished(std::move(finished)) {}

WalkingFigure* FigureMover::Figure() const {
    return _walker ? _walker->GetInChildren<WalkingFigure>() : nullptr;
}

bool FigureMover::Stroll(Vec2Int tile, bool canStay) {
    // Staying is a choice only on a tile where characters may stand. From any other tile the move
    // is made even if GetPath would find no way.
    canStay = canStay && LocationManager().Path().CharactersPath().CheckTileIsFreeForCharacterMove(Tile());
    if (canStay && GetPath(tile).empty()) return false;
    return MoveToTileBase({float(tile.X), float(tile.Y)}, false);
}

void FigureMover::Walk(const std::vector<Node>& path) {
    _isMoving = true;
    MoveToAnimated(path);
}

void FigureMover::OnWalk(MovementDirection direction) {
    if (WalkingFigure* figure = Figure()) figure->PlayWalk(direction);
}

void FigureMover::Fade(const std::function<void()>& done, float) {
    WalkingFigure* figure = Figure();
    // Without a figure `done` is called at once, so what waits for it still goes on. The time
    // passed in is ignored for FadeTime.
    figure ? figure->Fade(done, FadeTime) : done();
}

void FigureMover::UnFade(const std::function<void()>& done, float) {
    WalkingFigure* figure = Figure();
    figure ? figure->UnFade(done, FadeTime) : done();
}

}  // namespace game
