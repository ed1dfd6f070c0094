/*
 * Carries what three pet windows need to open: the camp, an adventure with the callback for the
 * chosen pet, or just a pet's type. Each constructor demands these values, so the data can't be
 * created without them.
 */
#pragma once

#include <functional>
#include <utility>

#include "core/types/CharacterType.h"
#include "mapobjects/pets/MapObjectBuildingAdventureCamp.h"
#include "ui/WindowData.h"

namespace game {

// UI_Window_AdventureCamp
struct WindowAdventureCampData : WindowData {
    explicit WindowAdventureCampData(Ref<MapObjectBuildingAdventureCamp> camp) : MapObject(camp) {}
    Ref<MapObjectBuildingAdventureCamp> MapObject;
};

// UI_Window_AdventureCampSelectPet
struct WindowAdventureCampSelectPetData : WindowData {
    using SelectAction = std::function<void(CharacterType, const Adventure&)>;
    // Keeps its own copy of the adventure, so the caller's may change while the player is
    // choosing.
    WindowAdventureCampSelectPetData(Adventure task, SelectAction onSelect)
        : Task(std::move(task)), OnSelectAction(std::move(onSelect)) {}
    Adventure Task;
    SelectAction OnSelectAction;  // the pet sets out; its energy is paid
};

// UI_Window_PetHouseCongratulation
struct WindowLocationPetHouseCongratulationData : WindowData {
    explicit WindowLocationPetHouseCongratulationData(CharacterType petType) : PetType(petType) {}
    CharacterType PetType;
};

}  // namespace game
