#pragma once

#include <functional>

#include "location/walking/MovingComponent.h"

namespace engine {
class SceneObject;
}

namespace game {

class WalkingFigure;

// Moves a map object that lives on its own, such as an animal, and shows its way by the figure below it.
class FigureMover : public MovingComponent {
public:
    // A figure has the position of the tile before its own, in x and in y.
    static constexpr Vec3 BeforeTile{-1, -1, 0};

    // `finished` is called whenever it has come where it was sent.
    FigureMover(ManagersContexts& context, SceneObject& walker, bool canMoveDiagonally, float movementSpeed,
                std::function<void()> finished);

    WalkingFigure* Figure() const;  // null while the object is hidden
    // Walks to a tile. When there is no way to it, the object stays where it is and the result is false; with
    // `canStay` false, or when something was built where it stands, it leaps to the tile instead.
    bool Stroll(Vec2Int tile, bool canStay = true);
    void Walk(const std::vector<Node>& path);

protected:
    void OnWalk(MovementDirection direction) override;
    void OnMovementFinished() override { _finished(); }
    void Fade(const std::function<void()>& done, float time) override;
    void UnFade(const std::function<void()>& done, float time) override;

private:
    Ref<SceneObject> _walker;
    std::function<void()> _finished;
};

}  // namespace game
