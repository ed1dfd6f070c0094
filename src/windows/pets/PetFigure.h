#pragma once

#include "core/types/CharacterType.h"
#include "engine/animation/Figure.h"
#include "net/records/LocationHoldings.h"

namespace game {

// A pet as the windows show it: what it does tells how it is.
class PetFigure : public Component {
public:
    void Show(CharacterType pet, PetState state);

    void Bind(Binder& bind) override;

private:
    Ref<Figure> _figure;
};

}  // namespace game
