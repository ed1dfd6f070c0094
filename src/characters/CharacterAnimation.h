#pragma once

#include "location/walking/WalkingFigure.h"

namespace game {

class MapObjectBase;

// Shows a character, and plays its animations: standing, walking, working, and what scenarios ask for.
class CharacterAnimation : public WalkingFigure {
public:
    CharacterAnimation() { _direction = MovementDirection::DownRight; }

    // Turns from its tile to the object and works on it. `onAction` is called when the work has its effect,
    // which the animation tells by its event "Action", and `ended` when it is over.
    void PlayAction(const MapObjectBase& object, Vec2Int tile, Callback onAction, Callback ended);

    // Stands and looks in this direction.
    void Rotate(MovementDirection direction);
    // Plays the animation with exactly this name, once or until something else is asked for.
    void PlayAnimation(const std::string& name, MovementDirection direction, Callback ended);
    void PlayLoopAnimation(const std::string& name, MovementDirection direction);

    void SetSkin(const std::string& skin);

    void OnCreate() override;

private:
    void OnEvent(const std::string& name);
    void Act();
    void EndWork();

    Callback _onAction;
    Callback _endWork;
};

}  // namespace game
