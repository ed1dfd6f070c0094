/*
 * Lists the pets in rows of cards and carries out what the player decides for them: activate,
 * follow or rest. The scroll list asks the mediator for rows, GetCellView fills their cards from
 * the player's data and the design settings, and the cards report taps back through listeners.
 * SetFollow, SetRest and OnActivatePet change the pets through the pet handler and don't redraw
 * the cards themselves; ReloadData does so when the handler announces OnPetsStateUpdate. The
 * handler's tick only renews the times of working pets.
 */
#include "windows/pets/WindowPetsHouse.h"

#include <algorithm>
#include <memory>
#include <string>

#include "characters/CharacterNPC.h"
#include "characters/LocationPetHandler.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/Engine.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/objects/MapObjectKinds.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/widgets/AnchoredPanel.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/data/PetWindowsData.h"
#include "windows/data/WindowBankData.h"

namespace game {

static const Windows<PetsHouseWindowMediator> windows;
static const Components<PetsHouseWindowPetCardView, WindowPetsHouseCellView> components;
namespace {

// Text keys end in the enum name in capitals: TITLE_ with a type named Abc gives TITLE_ABC.
std::string Of(std::string_view what, CharacterType pet) {
    return StringExtensions::Localize(std::string(what) + ToUpper(NameOf(pet)), LocalesCategory::UI);
}

}  // namespace

// --- a pet ---

void PetsHouseWindowPetCardView::Bind(Binder& bind) {
    bind("_tooltipPoint", _tooltipPoint)("_petNameText", _petNameText)("_pet", _pet);
    bind("_petAbilityImage", _petAbilityImage)("_interactiveButton", _interactiveButton);
    bind("_followButton", _followButton)("_restButton", _restButton)("_activateButton", _activateButton);
    bind("_activateButtonLabel", _activateButtonLabel);
    bind("_lockHandler", _lockHandler)("_lockText", _lockText)("_progressResourceHandler",
                                                               _progressResourceHandler);
    bind("_progressResourceLabel", _progressResourceLabel)("_progressResourceSlider",
                                                           _progressResourceSlider);
    bind("_progressResourceImage", _progressResourceImage);
    bind("_timerHandler", _timerHandler)("_timerText", _timerText);
    _interactiveButton->CLICK.Add(on<&PetsHouseWindowPetCardView::Tap>(this));
    _followButton->CLICK.Add(on<&PetsHouseWindowPetCardView::Follow>(this));
    _restButton->CLICK.Add(on<&PetsHouseWindowPetCardView::Rest>(this));
    _activateButton->CLICK.Add(on<&PetsHouseWindowPetCardView::Activate>(this));
}

// Counterpart of the Add calls in GetCellView: a card that is hidden lets go of the mediator, and
// a shown one gets its listeners again.
void PetsHouseWindowPetCardView::OnDisable() {
    OnActivate.RemoveAll();
    OnFollow.RemoveAll();
    OnRest.RemoveAll();
    OnTooltip.RemoveAll();
}

void PetsHouseWindowPetCardView::Show(const BaseWindowMediator& window, const Pet& settings,
                                      const PetData& pet) {
    const SpriteResources& sprites = window.ResourcesManager().Sprite();
    // The type comes from the settings and the state from the player's data, with Locked for a
    // state name that isn't known.
    _type = ValueOf<CharacterType>(settings.AssetName).value_or(CharacterType::Character_None);
    _state = ValueOf<PetState>(pet.State).value_or(PetState::Locked);
    _petNameText->SetText(Of("TITLE_", _type));
    _pet->Show(_type, _state);
    _petAbilityImage->SetSprite(sprites.Get(NameOf(settings.BonusAction)));

    const GameValue token = DesignModelExtension::ToGameValue(settings.ShardToUnlock);
    const int owned = window.GameValuesManager().All().Get(token), required = settings.ShardToUnlockAmount;
    // Enough tokens alone don't do: the pet has to be Unlocked too. With 10 required, an Unlocked
    // pet with 4 shows 4/10 and the progress; with 12 it gets the activate button instead, and
    // std::min caps the label at 10/10.
    const bool isFound = _state == PetState::Unlocked && owned >= required;
    _progressResourceImage->SetSprite(sprites.Get(NameOf(token)));
    _progressResourceLabel->SetText(std::to_string(std::min(owned, required)) + "/" +
                                    std::to_string(required));
    _progressResourceSlider->SetRange(0, float(required));
    _progressResourceSlider->SetValue(float(owned));

    _activateButtonLabel->SetText(std::string(LocalizationKeys::UI::BTN_ACTIVATE) + " " +
                                  RichTextIconExtension::GetImageResource(
                                      settings.SpendResource ? settings.SpendResource->AssetName : "") +
                                  std::to_string(settings.SpendResourceAmount));

    // Each state seen here brings up one group: the lock for Locked, progress or the activate
    // button for Unlocked, follow for Rest, rest for Active and the timer for Working. A new state
    // would need its own line, or the card would offer nothing for it.
    _lockHandler->SetActive(_state == PetState::Locked);
    _lockText->Object().SetActive(_state == PetState::Locked);
    _lockText->SetText(Of("TXT_UNLOCK_", _type));
    _progressResourceHandler->SetActive(_state == PetState::Unlocked && !isFound);
    _activateButton->Object().SetActive(isFound);
    _followButton->Object().SetActive(_state == PetState::Rest);
    _restButton->Object().SetActive(_state == PetState::Active);
    _timerHandler->SetActive(_state == PetState::Working);
}

void PetsHouseWindowPetCardView::LinkButtons(UILinkStorageManager& links) const {
    links.Link(UILinkKey::Window_PetsHouse_Activate_Button, _activateButton);
    links.Link(UILinkKey::Window_PetsHouse_Follow_Button, _followButton);
}

void WindowPetsHouseCellView::Bind(Binder& bind) {
    bind("_cardViews", CardViews);
}

void PetsHouseWindowView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_scroller", Scroller)("_row", Row)("_tooltipHandler", Tooltip);
    bind("_tooltipTitle", TooltipTitle)("_tooltipText", TooltipText);
    bind("_backImage", BackImage)("_scrollerBackImage", ScrollerBackImage);
}

// --- the window ---

LocationPetHandler& PetsHouseWindowMediator::Pets() const {
    return LocationManager().PetHandler();
}

void PetsHouseWindowMediator::ShowStart() {
    using This = PetsHouseWindowMediator;
    PetsHouseWindowView& view = Target();
    HideTooltip();
    Subscribe(Pets().OnSecondTickCallback, on<&This::SetTime>(this));
    Subscribe(Pets().OnPetsStateUpdate, on<&This::ReloadData>(this));
    // The tooltip is placed once and doesn't move along with the cards, so a drag or a tap on the
    // background takes it away.
    Subscribe(view.Scroller->BEGIN_DRAG, on<&This::OnBeginDrag>(this));
    Subscribe(view.BackImage->OnImagePointerClick(), on<&This::HideTooltip>(this));
    Subscribe(view.ScrollerBackImage->OnImagePointerClick(), on<&This::HideTooltip>(this));
    view.Scroller->SetSource(this);
}

void PetsHouseWindowMediator::PlayOpenPopupSound() const {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Pet_House_Open);
}

int PetsHouseWindowMediator::GetNumberOfCells(ScrollList&) {
    const size_t cards = Target().Row->CardViews.size();
    // Rounds up, so a last row that isn't full still counts: 7 pets with 3 cards a row give (7 +
    // 2) / 3 = 3 rows, and no pets give 0. The row template needs at least one card, as its count
    // is the divisor.
    return int((Pets().GetAllData().size() + cards - 1) / cards);
}

float PetsHouseWindowMediator::GetCellViewSize(ScrollList&, int) {
    return Target().Row->Object().Rectangle()->Size().Y;
}

Component* PetsHouseWindowMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    using This = PetsHouseWindowMediator;
    auto* row = list.GetCell(Target().Row);
    const std::vector<PetData> pets = Pets().GetAllData();
    const auto& design = DesignModelManager().GameObjectsSettings;
    for (size_t i = 0; i < row->CardViews.size(); ++i) {
        PetsHouseWindowPetCardView& card = *row->CardViews[i];
        // With 3 cards a row, card 1 of row 2 is pet 7, all counted from 0. The card count has to
        // be the same as in GetNumberOfCells, or pets would be left out.
        const size_t index = size_t(dataIndex) * row->CardViews.size() + i;
        // A pet that the configuration doesn't know any more isn't shown.
        const auto settings = index < pets.size() ? design.GetPetSettings(pets[index].Type) : nullptr;
        // Set in both directions, because a row may come back from the list with a card that was
        // hidden before. Slots after the last pet are hidden here as well.
        card.Object().SetActive(settings != nullptr);
        if (!settings) continue;
        card.Show(*this, *settings, pets[index]);
        card.OnActivate.Add(on<&This::OnActivatePet>(this));
        card.OnFollow.Add(on<&This::SetFollow>(this));
        card.OnRest.Add(on<&This::SetRest>(this));
        card.OnTooltip.Add(on<&This::ShowTooltip>(this));
        // The keys aren't distinct per card, so only the first pet's buttons are linked.
        if (index == 0) card.LinkButtons(UILinkStorageManager());
    }
    // Otherwise a working pet's card would wait for the next tick to show the time.
    SetTime();
    return row;
}

void PetsHouseWindowMediator::ReloadData() {
    Target().Scroller->ReloadKeepingPosition();
    Engine::Input().EndTapSeries();  // another button is in the place of the one that was tapped
}

void PetsHouseWindowMediator::SetTime() {
    for (auto* card : Target().Scroller->Object().GetAllInChildren<PetsHouseWindowPetCardView>()) {
        if (card->State() == PetState::Working)
            card->SetTime(TimeFormatManager().FormatLeft(Pets().GetPetRemainingTime(card->Type())));
    }
}

// A locked pet gets the text on how to unlock it, any other the one on its benefit. Text and
// activation come before PlaceAbove, so that it works on the panel as it will be seen.
void PetsHouseWindowMediator::ShowTooltip(PetsHouseWindowPetCardView& card) {
    const bool isLocked = card.State() == PetState::Locked;
    PetsHouseWindowView& view = Target();
    view.TooltipTitle->SetText(Of(isLocked ? "TITLE_" : "TITLE_BENEFIT_", card.Type()));
    view.TooltipText->SetText(Of(isLocked ? "TXT_UNLOCK_" : "TXT_BENEFIT_", card.Type()));
    view.Tooltip->SetActive(true);
    PlaceAbove(*view.Tooltip, card.TooltipPoint());
}

// --- what the player decides ---

void PetsHouseWindowMediator::SetFollow(CharacterType type) {
    HideTooltip();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // Only one pet walks along, so the one that did until now rests.
    for (const PetData& pet : Pets().GetAllData()) {
        const auto other = ValueOf<CharacterType>(pet.Type);
        // SetRest also destroys the other pet's character, which a mere change of state here
        // wouldn't do.
        if (other && *other != type && pet.State == NameOf(PetState::Active)) SetRest(*other);
    }
    // A character that already exists is kept, so that no second one is created for the type.
    if (!Pets().TryGet(type)) LocationManager().DataHandler().CreateNewPet(std::string(NameOf(type)), {});
    Pets().UpdatePetState(type, PetState::Active);
    TellQuests(type);
}

void PetsHouseWindowMediator::SetRest(CharacterType type) {
    HideTooltip();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // A pet without a character only changes its state. The pointer isn't used after Remove.
    if (CharacterNPC* pet = Pets().TryGet(type)) {
        pet->DestroyCharacter();
        Pets().Remove(type);
    }
    Pets().UpdatePetState(type, PetState::Rest);
}

void PetsHouseWindowMediator::OnActivatePet(CharacterType type) {
    HideTooltip();
    // If the purchase isn't possible, the energy bank opens and the method ends before anything is
    // bought or counted.
    if (!Pets().CanBuyPet(type)) {
        SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
        OpenWindowAbove(WindowType::UI_Window_EnergyBank,
                        std::make_shared<WindowEnergyBankData>(LocationOpenType::CharacterStrategyPet));
        return;
    }
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Pet_House_Follow);
    Pets().BuyPet(type);
    TellQuests(type);
    OpenWindowAbove(WindowType::UI_Window_PetHouseCongratulation,
                    std::make_shared<WindowLocationPetHouseCongratulationData>(type));
}

// Quests count things by where they come from: a pet counts as its token, collected from the pet house.
void PetsHouseWindowMediator::TellQuests(CharacterType type) {
    // Called both after a purchase and when a pet starts to follow, so each of them counts 1.
    // Without the building on the map or the pet's settings nothing is reported.
    LocationDataHandler& map = LocationManager().DataHandler();
    MapObjectBase* house = map.TryGet(NameOf(MapBuilding::Building_Pethouse));
    const auto settings = DesignModelManager().GameObjectsSettings.GetPetSettings(NameOf(type));
    if (house && settings)
        map.OnResourceCollectedCallback.Invoke(*house,
                                               DesignModelExtension::ToGameValue(settings->ShardToUnlock), 1);
}

}  // namespace game
