/*
 * Turns orders for a character into animations of its figure, and keeps the two callbacks of a
 * piece of work until they are due. PlayAction stores them; the event "Action" releases the first,
 * and the end of the animation releases whatever is left. The scenario methods finish pending work
 * before they start their own animation, so an interrupted job still reports back.
 */
#include "characters/CharacterAnimation.h"

#include <utility>

#include "characters/CharacterNPC.h"
#include "content/audio/SoundController.h"
#include "engine/animation/Figure.h"
#include "engine/base/Console.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/objects/MapObjectBase.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"

namespace game {

static const Components<CharacterAnimation> components;

namespace {

// The workers stand behind the object or at one of its side corners, and elsewhere only if there is no room.
// They never turn their backs to the player.
MovementDirection DirectionTo(const MapObjectBase& object, Vec2Int tile) {
    // For an object at (4, 4) of size 2 by 2, end is (6, 6). Tile (4, 6) gives DownRight and (6,
    // 4) gives DownLeft; the side corners (3, 6) and (6, 3) give Right and Left.
    const Vec3 corner = object.Position(), end = corner + object.Size();
    const auto x = float(tile.X), y = float(tile.Y);
    if (x >= corner.X && x <= end.X - 1) {
        return y >= corner.Y ? MovementDirection::DownRight : MovementDirection::Left;
    }
    if (y >= corner.Y && y <= end.Y - 1) {
        return x >= corner.X ? MovementDirection::DownLeft : MovementDirection::Right;
    }
    return y < corner.Y ? MovementDirection::Left : MovementDirection::Right;
}

}  // namespace

void CharacterAnimation::OnCreate() {
    WalkingFigure::OnCreate();
    if (GetFigure()) GetFigure()->EVENT.Add(on<&CharacterAnimation::OnEvent>(this));
}

void CharacterAnimation::SetSkin(const std::string& skin) {
    if (GetFigure()) GetFigure()->SetSkin(skin);
}

// --- work ---

void CharacterAnimation::PlayAction(const MapObjectBase& object, Vec2Int tile, Callback onAction,
                                    Callback ended) {
    ChangeDirection(DirectionTo(object, tile));
    _onAction = std::move(onAction);
    const std::string name =
        object.LocationManager().MapObjectSettings().GetCharacterActionAnimationName(object);
    _endWork = std::move(ended);
    // Both callbacks are stored by now, so if the animation can't be played, EndWork in the other
    // branch still delivers them, and the character doesn't wait for an end that never comes.
    if (Play(name, whileAlive(this, [this] { EndWork(); }))) {
        SoundController::PlayRemoveDebrisSound(Object().GetInParents<CharacterNPC>()->Type(), name);
    } else {
        Console::Error(Object().Name() + " can't do \"" + name + "\"");
        EndWork();
    }
}

void CharacterAnimation::OnEvent(const std::string& name) {
    if (name == "Action") Act();
}

void CharacterAnimation::Act() {
    // The field is emptied before the call. A second "Action" or the later EndWork then finds
    // nothing to do, and a callback that starts new work doesn't have its own entry wiped.
    if (const Callback onAction = std::exchange(_onAction, nullptr)) onAction();
}

// The work gets done even if the animation has no event "Action", or another animation has replaced it.
void CharacterAnimation::EndWork() {
    Act();
    if (const Callback ended = std::exchange(_endWork, nullptr)) ended();
}

// --- scenarios ---

void CharacterAnimation::Rotate(MovementDirection direction) {
    // This comes first because the end of the work makes the figure idle and may give it a new
    // order, which would otherwise replace the pose set below.
    EndWork();
    ChangeDirection(direction);
    PlayIdle();
}

void CharacterAnimation::PlayAnimation(const std::string& name, MovementDirection direction, Callback ended) {
    EndWork();
    ChangeDirection(direction);
    const Callback finish = whileAlive(this, [this, ended = std::move(ended)] {
        PlayIdle();
        if (ended) ended();
    });
    // If the animation can't start, finish runs at once, so the caller that waits for `ended` goes
    // on.
    if (!GetFigure() || !GetFigure()->Play(name, false, finish)) finish();
}

void CharacterAnimation::PlayLoopAnimation(const std::string& name, MovementDirection direction) {
    EndWork();
    ChangeDirection(direction);
    if (GetFigure()) GetFigure()->Play(name, true);
}

}  // namespace game
