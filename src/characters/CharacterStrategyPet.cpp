/*
 * Keeps a pet wandering near the hero and turns the energy that the player spends into a bonus.
 * UnblockCharacter starts both halves once the state is Active and a hero is found, and
 * BlockCharacter takes their subscriptions away again, so the two have to stay paired. Spent
 * energy runs through UpdateAbilityProgress to a tooltip, and a tap on that leads to
 * CollectProducts and the flying rewards. The number of ready abilities is kept by the location's
 * pet handler and read anew whenever it is needed.
 */
#include "characters/CharacterStrategyPet.h"

#include <utility>
#include <vector>

#include "characters/CharacterNPC.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/LocationPetHandler.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "engine/base/Random.h"
#include "location/LocationManager.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TooltipManager.h"
#include "ui/tooltips/ProductReadyTooltip.h"

namespace game {
namespace {

// Everything that the pet can find.
std::vector<ResourceAmountModel> DropsOf(const Pet& pet) {
    std::vector<ResourceAmountModel> drops;
    for (const ResourceDropChance& drop : pet.ResourceDrop) {
        for (const ResourceAmount& each : drop.Resources) {
            const GameValue value = DesignModelExtension::ToGameValue(each.Resource);
            // The first field is a running index over the whole list, not within one drop: drops
            // with 2 and 1 resources give 0, 1 and 2.
            drops.push_back({int(drops.size()), value, each.Amount});
        }
    }
    return drops;
}

}  // namespace

Link<Pet> CharacterStrategyPet::PetSettings() const {
    return DesignModelManager().GameObjectsSettings.GetPetSettings(NameOf(_character.Type()), true);
}

int CharacterStrategyPet::ReadyAbilityCount() const {
    const PetData* data = LocationManager().PetHandler().GetPetData(_character.Type());
    return data ? data->ReadyAbilityCount : 0;
}

// --- its life ---

void CharacterStrategyPet::Appear() {
    CharacterStrategyCompanion::Appear();
    UnblockCharacter();
    // An ability that got ready earlier and was not collected is offered again when the pet comes
    // into sight.
    if (ReadyAbilityCount() > 0) ShowPetAbility();
}

void CharacterStrategyPet::Leave() {
    CharacterStrategyCompanion::Leave();
    BlockCharacter();
    // At Rest neither Follow nor UnblockCharacter does anything, until UpdateState makes the pet
    // Active again.
    _state = PetState::Rest;
    CloseTooltip();
}

void CharacterStrategyPet::UpdateState(PetState state) {
    if (state == _state && _character.IsActive()) return;  // else the sound of its steps might never end
    // Blocking first, whatever the old state was, keeps UnblockCharacter from subscribing on top
    // of what is already there.
    BlockCharacter();
    _state = state;
    if (_character.IsActive()) UnblockCharacter();
}

void CharacterStrategyPet::BlockCharacter() {
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(
        on<&CharacterStrategyPet::TimerTick>(this));
    GameValuesManager().Energy().OnValueRemoved().Remove(
        on<&CharacterStrategyPet::UpdateAbilityProgress>(this));
}

void CharacterStrategyPet::UnblockCharacter() {
    // The hero has to be found before _mainCharacter is used below. Without one the pet is not
    // placed, and energy does not count for it.
    if (_state != PetState::Active || !FindMainCharacter()) return;
    const Vec3 tile = ChooseTileNear(_mainCharacter->Position());
    PlaceOn({int(tile.X), int(tile.Y)});
    SelectNextAction();
    GameValuesManager().Energy().OnValueRemoved().Add(on<&CharacterStrategyPet::UpdateAbilityProgress>(this));
}

// --- what it does ---

void CharacterStrategyPet::Follow(const Vec3& tile) {
    if (_state == PetState::Active) MoveToTile(ChooseTileNear(tile), false);
}

// After a walk it waits for the hero to go on.
void CharacterStrategyPet::SelectNextAction() {
    constexpr int LongestRest = 10;
    if (Random::Shared().Int(0, 2) == 0) {
        if (_mainCharacter) MoveToTile(ChooseTileNear(_mainCharacter->Position()), false);
        return;
    }
    _timer = Random::Shared().Int(0, LongestRest);
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Add(on<&CharacterStrategyPet::TimerTick>(this));
}

void CharacterStrategyPet::TimerTick() {
    // A rest of 3 ends at the third tick (2, 1, 0), while 0 and 1 both end at the first one.
    if (--_timer > 0) return;
    // Has to come before SelectNextAction, which may add the same listener for the next rest; the
    // other way round that new one would be removed.
    GlobalTimersManagers().TimerManager().ONE_SECOND_TICK().Remove(
        on<&CharacterStrategyPet::TimerTick>(this));
    SelectNextAction();
}

// --- its ability ---

// The ability gets ready once, however much energy is spent at a time; the rest counts towards the next time.
void CharacterStrategyPet::UpdateAbilityProgress(int spent) {
    const auto settings = PetSettings();
    if (spent <= 0 || !settings) return;
    if (!LocationManager().PetHandler().CountEnergy(_character.Type(), spent, settings->SpendResourceAmount))
        return;
    // A free clearing is credited here at once, while products wait for the tap in
    // CollectProducts.
    if (settings->BonusAction == BonusActionType::RemoveDebris)
        GameValuesManager().All().Add(GameValue::RemoveDebris, 1, true);
    ShowPetAbility();
}

void CharacterStrategyPet::ShowPetAbility() {
    const auto settings = PetSettings();
    if (!settings) return;
    std::vector<GameValue> products;
    if (settings->BonusAction == BonusActionType::RemoveDebris) {
        products = {GameValue::RemoveDebris};
    } else {
        for (const ResourceAmountModel& drop : DropsOf(*settings))
            products.push_back(drop.Resource);
    }
    // There is room for one reference in _tooltip, so the old tooltip is closed before its
    // reference is overwritten.
    CloseTooltip();
    _tooltip = TooltipManager().Open(
        TooltipType::UI_Window_ProductReady,
        ProductReadyTooltipData{
            {.Anchor = _character, .OnTap = whileAlive(this, [this] { CollectProducts(); })}, products});
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Pet_Bonus_Drop);
}

void CharacterStrategyPet::CloseTooltip() {
    // The member is already empty when Close runs. Callers don't check whether a tooltip is open,
    // so Close may be given an empty reference.
    TooltipManager().Close(TooltipType::UI_Window_ProductReady, std::exchange(_tooltip, nullptr));
}

void CharacterStrategyPet::CollectProducts() {
    const auto settings = PetSettings();
    if (!settings) return;
    // This bonus was credited when it got ready, so a tap just explains it; the tooltip and the
    // ready count stay as they are.
    if (settings->BonusAction == BonusActionType::RemoveDebris) {
        TooltipManager().Open(TooltipType::UI_Window_Flynote,
                              {.Anchor = _character, .Text = DescriptionOf(NameOf(GameValue::RemoveDebris))});
        return;
    }
    // The player gets all drops once, and the first one once more for each time that the ability was ready.
    std::vector<ResourceAmountModel> rewards = DropsOf(*settings);
    const int ready = ReadyAbilityCount();
    CloseTooltip();
    if (rewards.empty() || ready == 0) return;
    // With drops of 5 and 2 and the ability ready 3 times, the list becomes 5, 2 and another 15 of
    // the first resource, 20 of that in all.
    rewards.push_back({0, rewards.front().Resource, rewards.front().Amount * ready});
    LocationManager().PetHandler().UpdatePetAbilityCount(_character.Type(), -ready);
    FlyingEffectsManager().RewardsEffect().PlayEffects(
        rewards, {LocationOpenType::CharacterStrategyPet, settings->DesignName}, _character);
}

void CharacterStrategyPet::UseDebrisAbility() {
    // While further uses are ready, the tooltip stays open.
    if (ReadyAbilityCount() == 0) CloseTooltip();
}

}  // namespace game
