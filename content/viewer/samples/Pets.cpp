/*
 * Brings the pets into a mixed state and makes the data of the pet windows from it. Three of the
 * four samples go through Camp, which finds the camp building and, if no task is counted yet, sets
 * up the pets; the congratulation sample needs only a pet type.
 */
#include "characters/LocationPetHandler.h"
#include "content/viewer/Stage.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "windows/data/PetWindowsData.h"

namespace game {

using enum WindowType;

// Snorb has come back from one adventure, Puddle is on another, and Pip's tokens are still to be found.
static MapObjectBuildingAdventureCamp* Camp(ManagersContexts& game) {
    LocationPetHandler& pets = game.LocationManager->PetHandler();
    auto* camp = dynamic_cast<MapObjectBuildingAdventureCamp*>(
        game.LocationManager->DataHandler().TryGet("Building_AdventureCamp"));
    // Several samples call Camp in the same game. With a task already active or completed the
    // setup is skipped, so that neither the resource nor the reward is added a second time.
    if (pets.GetActiveAndCompletedTasksCount() == 0) {
        game.GameValuesManager->All().Add(GameValue::Resource_5003, 3, true);
        pets.StartTask(CharacterType::Pet_2, GameValue::Resource_1005, "Building_AdventureCamp");
        pets.UpdatePetState(CharacterType::Pet_1, PetState::Rest);
        // The finished adventure is written straight into the saved pet data, where the type is
        // kept as text, so the pet is found by "Pet_1" and not by the enum value.
        for (PetData& pet : pets.Data().PetsData) {
            if (pet.Type == "Pet_1")
                pet.CompletedReward.push_back(std::make_shared<PetTask>(
                    PetTask{{}, GameValue::Resource_1004, "Building_AdventureCamp"}));
        }
    }
    return camp;
}

static const Samples samples{
    {UI_Window_PetsHouse,
     [](ManagersContexts& game) {
         // Called for its effect on the pets only; the building is dropped and the window gets no
         // data.
         Camp(game);
         return nullptr;
     }},
    {UI_Window_PetHouseCongratulation,
     [](auto&) { return std::make_shared<WindowLocationPetHouseCongratulationData>(CharacterType::Pet_2); }},
    {UI_Window_AdventureCamp,
     [](ManagersContexts& game) { return std::make_shared<WindowAdventureCampData>(Camp(game)); }},
    {UI_Window_AdventureCampSelectPet,
     [](ManagersContexts& game) {
         // Index 1 is the second adventure, so the camp's settings must list at least two. The
         // camp itself must exist here, because the pointer is dereferenced at once.
         return std::make_shared<WindowAdventureCampSelectPetData>(Camp(game)->Settings().Adventures[1],
                                                                   nullptr);
     }},
};

}  // namespace game
