#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/data/ProfileOwner.h"
#include "core/types/CharacterType.h"
#include "net/records/ClientProfile.h"
#include "net/records/LocationHoldings.h"

namespace game {

class CharacterNPC;

// The player's pets: who has been found, who walks along with the hero, who is on an adventure and what they
// have brought back. How the one that walks along behaves is in CharacterStrategyPet.
class LocationPetHandler : public ProfileBlockHandler<&ClientProfile::LocationPetsData> {
public:
    LocationPetHandler() : ProfileBlockHandler("LocationPets") {}

    // Null for one that there is not.
    const PetData* GetPetData(CharacterType type) const { return Find(NameOf(type)); }
    std::vector<PetData> GetAllData() const;  // by their names, here and below
    std::vector<PetData> GetPetDataWithActiveTasks() const;
    std::vector<PetData> GetPetDataWithUnclaimedResources() const;

    // Whether the player has what it costs to wake the pet.
    bool CanBuyPet(CharacterType type) const;
    // Takes what the pet costs, once the player has found it. Does nothing if the player can't pay.
    void BuyPet(CharacterType type);
    void UpdatePetState(CharacterType type, PetState state);

    // --- those that are on the location ---

    // When a location has loaded: lets in the pet that walks along.
    void Initialize();
    void Add(CharacterNPC& pet);
    void Remove(CharacterType type) { _pets.Remove(type); }
    CharacterNPC* TryGet(CharacterType type) const;  // null, and a warning, when it is not there

    // The player spends energy while the pet is with him. True when that made its ability ready once more.
    bool CountEnergy(CharacterType type, int spent, int needed);
    void UpdatePetAbilityCount(CharacterType type, int delta);
    // Debris was cleared for nothing, by a pet.
    void UseDebrisAbility();

    // --- adventures ---

    void StartTask(CharacterType type, GameValue reward, const std::string& adventureCampBuilding);
    void CollectTask(CharacterType type, std::shared_ptr<PetTask> task);
    bool IsTaskCompleted(CharacterType type, const std::shared_ptr<PetTask>& task) const;
    int GetPetRemainingTime(CharacterType type) const;  // in seconds; 0 for one that is at home
    bool IsAnyTaskCompleted() const { return !GetPetDataWithUnclaimedResources().empty(); }
    int GetActiveAndCompletedTasksCount() const;

    OneListener<> OnPetsStateUpdate;
    OneListener<> OnPetsResourceCollected;  // a pet has come back, or what it brought was taken
    OneListener<> OnSecondTickCallback;     // while a pet is away

    void OpenAllPetsByCheats();

    void Parse(const ClientProfile& profile) override;
    void OnInitialize() override;

protected:
    void OnDispose() override;

private:
    PetData* Find(std::string_view type);
    const PetData* Find(std::string_view type) const {
        return const_cast<LocationPetHandler*>(this)->Find(type);
    }
    void AddMissingPets();
    void OnDesignLoaded();
    void OnGameValuesChanged(GameValue value, int amount);
    void TryStartTimer();
    void TimerTick();

    Table<CharacterType, Ref<CharacterNPC>> _pets;
};

}  // namespace game
