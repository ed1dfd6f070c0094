/*
 * Splits the dialog into a card, a view and a mediator. The view only holds references that Bind
 * fills in; the mediator keeps the choice, serves as the list's source and listens to the cards. A
 * card keeps the type and state from its last Show and hands both over on a click.
 */
#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/data/PetWindowsData.h"
#include "windows/pets/PetFigure.h"

namespace game {

class LocalizationKey;
class LocationPetHandler;

// A pet. The player can choose it for the adventure if it rests. A GroupSwitcher beside it marks the chosen
// one.
class WindowAdventureCampSelectPetCardView : public Component {
public:
    // The state goes along so that the listener can choose its answer without asking for the data
    // again.
    OneListener<CharacterType, PetState> SelectPetAction;

    CharacterType PetType() const { return _petType; }
    PetState State() const { return _petState; }

    void Show(const PetData& pet);
    void UpdateSelections(CharacterType selected);
    // Overwrites the text that Show put into the same label; the mediator calls it just for
    // working pets.
    void SetTime(std::string_view time) { _followText->SetText(time); }  // until it is back

    void Bind(Binder& bind) override;
    // GetCellView attaches the listener anew, so a card that goes out of use doesn't keep calling
    // the mediator.
    void OnDisable() override { SelectPetAction.RemoveAll(); }

private:
    void SelectPet();

    CharacterType _petType = CharacterType::Character_None;
    PetState _petState = PetState::Locked;
    Ref<PetFigure> _pet;
    Ref<SceneObject> _followTextHandler;
    Ref<Label> _followText;
    Ref<Label> _petNameText;
    Ref<Button> _startTaskButton;
    Color _selectedTextColor;
    Color _unselectedTextColor;
};

class WindowAdventureCampSelectPetView : public BaseWindowView {
public:
    Ref<GrayscaleSwitcher> StartTaskButtonGrayscaleSwitcher;
    Ref<Button> StartTaskButton;
    Ref<Image> RewardIconImage;
    Ref<Label> RewardCountText;
    Ref<Label> TimerText;
    Ref<Label> DispatchText;
    Ref<ScrollList> ListScroller;
    Ref<WindowAdventureCampSelectPetCardView> ListCellView;
    // The type is qualified because the member of the same name hides it inside the class.
    Ref<game::Flynote> Flynote;
    Ref<Button> InfoButton;

    void Bind(Binder& bind) override;
};

// Asks who shall go on an adventure, and takes the energy for it.
class WindowAdventureCampSelectPetMediator
    : public WindowMediator<WindowAdventureCampSelectPetView, WindowAdventureCampSelectPetData>,
      public ScrollListSource {
public:
    void ShowStart() override;
    void HideStart() override { Target().ListScroller->Clear(); }

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    LocationPetHandler& Pets() const;
    bool IsResting(CharacterType pet) const;
    void ForEachCard(auto function);

    void UpdatePets();
    void TrySetTime();
    void OnSelectPet(CharacterType pet, PetState state);
    void StartTask();
    void ShowInfoWindow();
    void Note(const LocalizationKey& text);

    // Character_None as long as no resting pet was found or chosen.
    CharacterType _selectedPet = CharacterType::Character_None;
};

}  // namespace game
