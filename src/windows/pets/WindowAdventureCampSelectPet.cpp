/*
 * Lets the player pick one resting pet and send it on an adventure at the price of energy.
 * ShowStart fills in the task, preselects the first resting pet and makes the mediator the source
 * of the scroll list, which gets its cards from GetCellView. A card reports a click with its type
 * and state to OnSelectPet, which moves the selection or explains the refusal. StartTask checks
 * the selection and the energy, pays, hands the pet to OnSelectAction and closes. Meanwhile the
 * pet handler's tick refreshes the times, and its state update reloads the cards.
 */
#include "windows/pets/WindowAdventureCampSelectPet.h"

#include <algorithm>
#include <memory>
#include <string>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "characters/LocationPetHandler.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/data/WindowBankData.h"
#include "windows/info/WindowPageInfo.h"

namespace game {

static const Windows<WindowAdventureCampSelectPetMediator> windows;
static const Components<WindowAdventureCampSelectPetCardView> components;

// --- a pet ---

void WindowAdventureCampSelectPetCardView::Bind(Binder& bind) {
    // UpdateSelections uses the switcher without a null check, so the card can't do without it.
    bind.Needs<GroupSwitcher>();
    bind("_pet", _pet)("_followTextHandler", _followTextHandler)("_followText", _followText);
    bind("_petNameText", _petNameText)("_startTaskButton", _startTaskButton);
    bind("_selectedTextColor", _selectedTextColor)("_unselectedTextColor", _unselectedTextColor);
    // Despite its name, this button only chooses the pet. The click stays attached from here on,
    // while SelectPetAction behind it is filled in GetCellView and emptied in OnDisable.
    _startTaskButton->CLICK.Add(on<&WindowAdventureCampSelectPetCardView::SelectPet>(this));
}

void WindowAdventureCampSelectPetCardView::Show(const PetData& pet) {
    // A type name that isn't known becomes Character_None, and an unknown state becomes Locked,
    // which OnSelectPet refuses.
    _petType = ValueOf<CharacterType>(pet.Type).value_or(CharacterType::Character_None);
    _petState = ValueOf<PetState>(pet.State).value_or(PetState::Locked);
    const bool isStranger = _petState == PetState::Unlocked;  // whoever was not invited yet
    // Only the figure is drawn as locked; _petState keeps Unlocked, and OnSelectPet answers both
    // with the same note.
    _pet->Show(_petType, isStranger ? PetState::Locked : _petState);
    _petNameText->SetText(TitleOf(pet.Type, LocalesCategory::UI));
    _followTextHandler->SetActive(_petState == PetState::Active || _petState == PetState::Working);
    // For a working pet, TrySetTime replaces this with the time that is left.
    _followText->SetText(std::string(LocalizationKeys::UI::TXT_FOLLOWING));
}

void WindowAdventureCampSelectPetCardView::UpdateSelections(CharacterType selected) {
    const bool isSelected = selected == _petType;
    Object().Get<GroupSwitcher>()->Switch(isSelected);
    _petNameText->SetTint(isSelected ? _selectedTextColor : _unselectedTextColor);
}

void WindowAdventureCampSelectPetCardView::SelectPet() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    SelectPetAction.Invoke(_petType, _petState);
}

void WindowAdventureCampSelectPetView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_startTaskButtonGrayscaleSwitcher", StartTaskButtonGrayscaleSwitcher);
    bind("_startTaskButton", StartTaskButton)("_rewardIconImage", RewardIconImage);
    bind("_rewardCountText", RewardCountText)("_timerText", TimerText)("_dispatchText", DispatchText);
    bind("_listScroller", ListScroller)("_listCellView", ListCellView);
    bind("_flynote", Flynote)("_infoButton", InfoButton);
}

// --- the window ---

LocationPetHandler& WindowAdventureCampSelectPetMediator::Pets() const {
    return LocationManager().PetHandler();
}

// Reads the handler's present data instead of the state a card remembers. A type without data
// counts as not resting.
bool WindowAdventureCampSelectPetMediator::IsResting(CharacterType type) const {
    const PetData* pet = Pets().GetPetData(type);
    return pet && pet->State == NameOf(PetState::Rest);
}

void WindowAdventureCampSelectPetMediator::ShowStart() {
    using This = WindowAdventureCampSelectPetMediator;
    const Adventure& task = Data().Task;
    WindowAdventureCampSelectPetView& view = Target();
    view.Flynote->ToggleFlynote(false);
    view.TimerText->SetText(TimeFormatManager().FormatLeft(task.Timer.TotalSeconds()));
    view.RewardIconImage->SetSprite(
        ResourcesManager().Sprite().Get(NameOf(DesignModelExtension::ToGameValue(task.RewardResource))));
    view.RewardCountText->SetText(std::to_string(task.RewardResourceAmount));
    const std::string cost = task.RequiredResource ? task.RequiredResource->AssetName : "";
    view.DispatchText->SetText(std::string(LocalizationKeys::UI::BTN_DISPATCH) +
                               RichTextIconExtension::GetImageResource(cost) +
                               std::to_string(task.RequiredResourceAmount));

    // With none chosen, the loop takes the first resting pet and skips all later ones: for Active,
    // Rest, Rest it is the second. A resting pet with an unknown type leaves Character_None, so
    // the search goes on.
    _selectedPet = CharacterType::Character_None;
    for (const PetData& pet : Pets().GetAllData()) {
        if (_selectedPet != CharacterType::Character_None || pet.State != NameOf(PetState::Rest)) continue;
        _selectedPet = ValueOf<CharacterType>(pet.Type).value_or(CharacterType::Character_None);
    }
    // Comes after the choice of the pet, because GetCellView marks the cards by _selectedPet.
    view.ListScroller->SetSource(this);
    UpdatePets();

    Subscribe(view.StartTaskButton->CLICK, on<&This::StartTask>(this));
    Subscribe(view.InfoButton->CLICK, on<&This::ShowInfoWindow>(this));
    Subscribe(Pets().OnSecondTickCallback, on<&This::TrySetTime>(this));
    Subscribe(Pets().OnPetsStateUpdate, on<&This::UpdatePets>(this));
}

// Doesn't touch _selectedPet even if that pet no longer rests, which is why StartTask asks
// IsResting once more.
void WindowAdventureCampSelectPetMediator::UpdatePets() {
    const std::vector<PetData> pets = Pets().GetAllData();
    const bool isAnyFree = std::ranges::count(pets, NameOf(PetState::Rest), &PetData::State) > 0;
    Target().StartTaskButtonGrayscaleSwitcher->Switch(!isAnyFree);
    Target().ListScroller->ReloadKeepingPosition();
}

int WindowAdventureCampSelectPetMediator::GetNumberOfCells(ScrollList&) {
    return int(Pets().GetAllData().size());
}

float WindowAdventureCampSelectPetMediator::GetCellViewSize(ScrollList&, int) {
    return Target().ListCellView->Object().Rectangle()->Size().X;
}

// Show has to precede UpdateSelections, which compares the selection with the type that Show
// stores. The listener is added each time because the card drops it in OnDisable.
Component* WindowAdventureCampSelectPetMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    auto* card = list.GetCell(Target().ListCellView);
    card->Show(Pets().GetAllData()[size_t(dataIndex)]);
    card->UpdateSelections(_selectedPet);
    card->SelectPetAction.Add(on<&WindowAdventureCampSelectPetMediator::OnSelectPet>(this));
    TrySetTime();
    return card;
}

// Reaches just the cards that exist below the scroller, not every pet in the data. As auto makes
// it a template, it can be used only where this body is visible.
void WindowAdventureCampSelectPetMediator::ForEachCard(auto function) {
    for (auto* card :
         Target().ListScroller->Object().GetAllInChildren<WindowAdventureCampSelectPetCardView>())
        function(*card);
}

void WindowAdventureCampSelectPetMediator::TrySetTime() {
    ForEachCard([this](WindowAdventureCampSelectPetCardView& card) {
        if (card.State() == PetState::Working)
            card.SetTime(TimeFormatManager().FormatLeft(Pets().GetPetRemainingTime(card.PetType())));
    });
}

// --- what the player does ---

void WindowAdventureCampSelectPetMediator::Note(const LocalizationKey& text) {
    Target().Flynote->OpenFlynote(std::string(text));
}

// The three refusals leave the earlier choice as it was. After them only Rest is left; Locked and
// Unlocked share the last note.
void WindowAdventureCampSelectPetMediator::OnSelectPet(CharacterType pet, PetState state) {
    using Texts = LocalizationKeys::UI;
    if (state == PetState::Working) return Note(Texts::TXT_FLYNOTE_DISPATCH_INACTIVE);
    if (state == PetState::Active) return Note(Texts::TXT_FLYNOTE_PET_FOLLOWING);
    if (state != PetState::Rest) return Note(Texts::TXT_FLYNOTE_PET_LOCKED);
    _selectedPet = pet;
    ForEachCard([&](WindowAdventureCampSelectPetCardView& card) { card.UpdateSelections(pet); });
}

void WindowAdventureCampSelectPetMediator::StartTask() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    if (!IsResting(_selectedPet)) return Note(LocalizationKeys::UI::TXT_FLYNOTE_NO_PET_ACTIVE);
    const int cost = Data().Task.RequiredResourceAmount;
    // Without enough energy the bank opens above and the method ends: nothing is paid, and this
    // window isn't closed.
    if (!GameValuesManager().Energy().IsEnough(cost)) {
        return OpenWindowAbove(
            WindowType::UI_Window_EnergyBank,
            std::make_shared<WindowEnergyBankData>(LocationOpenType::WindowAdventureCampSelect));
    }
    const std::string reward = AnalyticsManager().AnalyticsDataHandler().GetResourceName(
        DesignModelExtension::ToGameValue(Data().Task.RewardResource));
    GameValuesManager().Energy().Remove(cost, AnalyticsEventsConstant::PM_ADVENTURE_CAMP, reward, 1, true);
    // The callback is optional. It gets the pet after the energy is taken and before Close, since
    // the task still comes from Data().
    if (Data().OnSelectAction) Data().OnSelectAction(_selectedPet, Data().Task);
    AnalyticsManager().AnalyticsHandler().EnergySpend(cost, {}, AnalyticsEventsConstant::PM_ADVENTURE_CAMP,
                                                      reward);
    Close();
}

void WindowAdventureCampSelectPetMediator::ShowInfoWindow() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    OpenWindowAbove(WindowType::UI_Window_AdventureCampInfo,
                    std::make_shared<WindowPageInfoData>("TXT_ADVENTURE_CAMP_INFO_"));
}

}  // namespace game
