/*
 * Shows one pet as active with a text about its activation, and closes when the player applies.
 */
#include "windows/pets/WindowPetHouseCongratulation.h"

#include <string>

#include "content/StringExtensions.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/RegisterWindow.h"

namespace game {

static const Windows<WindowLocationPetHouseCongratulationMediator> windows;

void WindowLocationPetHouseCongratulationView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_informationText", InformationText)("_applyButton", ApplyButton)("_pet", Pet);
}

void WindowLocationPetHouseCongratulationMediator::ShowStart() {
    // The key comes from the enum name in capitals: a type named Abc would give
    // TXT_ABC_ACTIVATION_INFO.
    const std::string text = "TXT_" + ToUpper(NameOf(Data().PetType)) + "_ACTIVATION_INFO";
    Target().InformationText->SetText(StringExtensions::Localize(text, LocalesCategory::UI));
    // The state is fixed here and isn't read from the pet's data.
    Target().Pet->Show(Data().PetType, PetState::Active);
    Subscribe(Target().ApplyButton->CLICK, on<&WindowLocationPetHouseCongratulationMediator::Close>(this));
    UILinkStorageManager().Link(UILinkKey::Window_PetHouseCongratulation_Apply_Button, Target().ApplyButton);
}

}  // namespace game
