#pragma once

#include "characters/CharacterStrategies.h"
#include "core/records/Link.h"
#include "ui/tooltips/TooltipRef.h"

namespace game {

struct Pet;

// A pet keeps near the hero and wanders about there. While it is there, the energy that the player spends
// brings it nearer to its ability: it finds something, or clears debris for nothing.
class CharacterStrategyPet : public CharacterStrategyCompanion {
public:
    using CharacterStrategyCompanion::CharacterStrategyCompanion;

    void Leave() override;
    void SaveCharacter() override {}  // the player's pets are no part of the location
    void UpdateState(PetState state) override;
    void UseDebrisAbility() override;

protected:
    void Appear() override;
    void Follow(const Vec3& tile) override;

private:
    // What it does by itself, from when it is let loose until it is held back.
    void BlockCharacter();
    void UnblockCharacter();
    void SelectNextAction();
    void TimerTick();

    void UpdateAbilityProgress(int spent);
    void ShowPetAbility();
    void CloseTooltip();
    void CollectProducts();
    Link<Pet> PetSettings() const;
    int ReadyAbilityCount() const;

    PetState _state{};
    int _timer = 0;  // seconds to stand still
    TooltipRef _tooltip;
};

}  // namespace game
