/*
 * Declares the cards, rows and window with which the player manages the pets. A card knows only
 * its type, its state and its widgets; it turns clicks into listener calls and leaves the
 * decisions to the mediator. The mediator supplies the rows as the list's source and stores
 * nothing about the pets itself: it asks the pet handler each time.
 */
#pragma once

#include <string_view>
#include <vector>

#include "core/types/CharacterType.h"
#include "core/types/GameValue.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollList.h"
#include "engine/ui/Slider.h"
#include "net/records/LocationHoldings.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "windows/pets/PetFigure.h"

namespace game {

class LocationPetHandler;
struct Pet;

// A pet, with what the player can do for it.
class PetsHouseWindowPetCardView : public Component {
public:
    // These carry just the type, because the mediator works on the pet's data and not on the card.
    OneListener<CharacterType> OnActivate, OnFollow, OnRest;
    // Passes the card itself, since the tooltip needs its type, its state and the point to stand
    // at.
    OneListener<PetsHouseWindowPetCardView&> OnTooltip;

    CharacterType Type() const { return _type; }
    PetState State() const { return _state; }
    const SceneObject& TooltipPoint() const { return *_tooltipPoint; }

    void Show(const BaseWindowMediator& window, const Pet& settings, const PetData& pet);
    // Meant for Working pets: Show hides the timer in the other states.
    void SetTime(std::string_view time) { _timerText->SetText(time); }  // until it is back
    void LinkButtons(UILinkStorageManager& links) const;

    void Bind(Binder& bind) override;
    void OnDisable() override;

private:
    void Activate() { OnActivate.Invoke(_type); }
    void Follow() { OnFollow.Invoke(_type); }
    void Rest() { OnRest.Invoke(_type); }
    void Tap() { OnTooltip.Invoke(*this); }

    // Type and state are copies from the last Show and don't follow the data until the next
    // reload.
    CharacterType _type = CharacterType::Character_None;
    PetState _state = PetState::Locked;
    Ref<SceneObject> _tooltipPoint;
    Ref<Label> _petNameText;
    Ref<PetFigure> _pet;
    Ref<Image> _petAbilityImage;
    Ref<Button> _interactiveButton;
    Ref<Button> _followButton;
    Ref<Button> _restButton;
    Ref<Button> _activateButton;
    Ref<Label> _activateButtonLabel;
    Ref<SceneObject> _lockHandler;
    Ref<Label> _lockText;                       // how to make friends
    Ref<SceneObject> _progressResourceHandler;  // of the tokens that are still to be found
    Ref<Label> _progressResourceLabel;
    Ref<Slider> _progressResourceSlider;
    Ref<Image> _progressResourceImage;
    Ref<SceneObject> _timerHandler;
    Ref<Label> _timerText;
};

// A row of the window.
class WindowPetsHouseCellView : public Component {
public:
    // Its size sets how many pets a row takes, and the number of rows is computed from it, so it
    // mustn't be empty.
    std::vector<Ref<PetsHouseWindowPetCardView>> CardViews;

    void Bind(Binder& bind) override;
};

class PetsHouseWindowView : public BaseWindowView {
public:
    Ref<ScrollList> Scroller;
    // Template of the rows; its height and card count apply to all of them.
    Ref<WindowPetsHouseCellView> Row;
    Ref<SceneObject> Tooltip;
    Ref<Label> TooltipTitle;
    Ref<Label> TooltipText;
    Ref<ClickableImage> BackImage;  // a tap beside the cards
    Ref<ClickableImage> ScrollerBackImage;

    void Bind(Binder& bind) override;
};

// Shows all pets that there are. The player invites those who were found, and chooses who comes along.
class PetsHouseWindowMediator : public WindowMediator<PetsHouseWindowView>, public ScrollListSource {
public:
    void ShowStart() override;
    void PlayOpenPopupSound() const override;

    int GetNumberOfCells(ScrollList& list) override;
    float GetCellViewSize(ScrollList& list, int dataIndex) override;
    Component* GetCellView(ScrollList& list, int dataIndex, int cellIndex) override;

private:
    LocationPetHandler& Pets() const;
    void ReloadData();
    void SetTime();

    void OnActivatePet(CharacterType type);
    void SetFollow(CharacterType type);
    // Also used by SetFollow for the pet that has to make way.
    void SetRest(CharacterType type);
    void TellQuests(CharacterType type);
    void ShowTooltip(PetsHouseWindowPetCardView& card);
    void HideTooltip() { Target().Tooltip->SetActive(false); }
    void OnBeginDrag(PointerEvent&) { HideTooltip(); }
};

}  // namespace game
