/*
 * Draws a pet according to its state, with a tint and a looping animation.
 */
#include "windows/pets/PetFigure.h"

#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<PetFigure> components;

void PetFigure::Bind(Binder& bind) {
    bind("_figure", _figure);
}

void PetFigure::Show(CharacterType pet, PetState state) {
    constexpr Color InSight{}, Away{1, 1, 1, 0.7f}, Unknown{1, 1, 1, 0.45f};
    _figure->SetSkin(NameOf(pet));
    _figure->SetTint(state == PetState::Locked ? Unknown : state == PetState::Working ? Away : InSight);
    // Locked has no animation of its own: it idles like every state besides Active and Working,
    // and only its fainter tint sets it apart.
    _figure->Play(state == PetState::Active    ? "Happy"
                  : state == PetState::Working ? "Right/Right_Walk"
                                               : "Down/Down_Idle",
                  true);
}

}  // namespace game
