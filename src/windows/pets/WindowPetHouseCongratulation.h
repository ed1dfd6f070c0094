/*
 * Declares a small window whose view holds the text, the button and the figure, and whose mediator
 * fills them from the pet type in its data when the window is shown.
 */
#pragma once

#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/PetWindowsData.h"
#include "windows/pets/PetFigure.h"

namespace game {

class WindowLocationPetHouseCongratulationView : public BaseWindowView {
public:
    Ref<Label> InformationText;
    Ref<Button> ApplyButton;
    Ref<PetFigure> Pet;

    void Bind(Binder& bind) override;
};

// Tells the player that a pet has moved in.
class WindowLocationPetHouseCongratulationMediator
    : public WindowMediator<WindowLocationPetHouseCongratulationView,
                            WindowLocationPetHouseCongratulationData> {
public:
    void ShowStart() override;
};

}  // namespace game
