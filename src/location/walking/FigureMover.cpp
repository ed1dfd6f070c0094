#include "location/walking/FigureMover.h"

#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/world/IsoWorld.h"
#include "location/walking/WalkingFigure.h"

namespace game {
namespace {

constexpr float FadeTime = 0.5f;

}  // namespace

FigureMover::FigureMover(ManagersContexts& context, SceneObject& walker, bool canMoveDiagonally,
                         float movementSpeed, std::function<void()> finished)
    : MovingComponent(context, *walker.Get<IsoObject>(), canMoveDiagonally, movementSpeed),
      _walker(&walker),
      _finished(std::move(finished)) {}

WalkingFigure* FigureMover::Figure() const {
    return _walker ? _walker->GetInChildren<WalkingFigure>() : nullptr;
}

void FigureMover::OnWalk(MovementDirection direction) {
    if (WalkingFigure* figure = Figure()) figure->PlayWalk(direction);
}

void FigureMover::Fade(const std::function<void()>& done, float) {
    WalkingFigure* figure = Figure();
    figure ? figure->Fade(done, FadeTime) : done();
}

void FigureMover::UnFade(const std::function<void()>& done, float) {
    WalkingFigure* figure = Figure();
    figure ? figure->UnFade(done, FadeTime) : done();
}

}  // namespace game
