/*
 * Runs the camp's window, where the player sends pets on adventures, collects what they bring and
 * buys more slots. The mediator is the source of two scroll lists and tells them apart by address:
 * one shows the adventures from the camp's settings, the other the slots in _taken. SetView
 * rebuilds _taken from the pet handler whenever the pets' state changes, and a tick each second
 * only rewrites the remaining times. Presses travel from a cell through its listener to the
 * mediator, which asks the pet handler or the camp to act.
 */
#include "windows/pets/WindowAdventureCamp.h"

#include <algorithm>
#include <string>

#include "characters/LocationPetHandler.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"
#include "windows/info/WindowPageInfo.h"

namespace game {

static const Windows<WindowAdventureCampMediator> windows;
static const Components<WindowAdventureCampCardView, WindowAdventureCampTaskView,
                        WindowAdventureCampBuySlotButton>
    components;

// --- adventures ---

void WindowAdventureCampCardView::Bind(Binder& bind) {
    bind("_resourceName", _resourceName)("_resourceImage", _resourceImage)("_mainIconImage", _mainIconImage);
    bind("_inventoryAmountText", _inventoryAmountText)("_startTaskButton", _startTaskButton);
    bind("_timerText", _timerText);
    _startTaskButton->CLICK.Add(on<&WindowAdventureCampCardView::Start>(this));
}

void WindowAdventureCampCardView::Show(const BaseWindowMediator& window, const Adventure& adventure) {
    const SpriteResources& sprites = window.ResourcesManager().Sprite();
    // The reward doubles as the key of the adventure: the card sends it on a press, and StartTask
    // finds the adventure by it.
    _taskType = DesignModelExtension::ToGameValue(adventure.RewardResource);
    const std::string reward(NameOf(_taskType));
    _resourceName->SetText(TitleOf(reward));
    _resourceImage->SetSprite(sprites.Get(reward));
    _mainIconImage->SetSprite(sprites.Get("Building_AdventureCamp_" + reward));
    _inventoryAmountText->SetText(
        LocalizationKeys::UI::TXT_STORAGE(window.GameValuesManager().All().Get(_taskType)));
    _timerText->SetText(window.TimeFormatManager().FormatLeft(adventure.Timer.TotalSeconds()));
}

// --- slots ---

void WindowAdventureCampTaskView::Bind(Binder& bind) {
    bind("_taskHandler", _taskHandler)("_pet", _pet)("_mainImage", _mainImage);
    bind("_timerHandler", _timerHandler)("_timerText", _timerText);
    bind("_resourceHandler", _resourceHandler)("_resourceImage", _resourceImage);
    bind("_collectButton", _collectButton);
    _collectButton->CLICK.Add(on<&WindowAdventureCampTaskView::Collect>(this));
}

void WindowAdventureCampTaskView::Show(const BaseWindowMediator& window, const Slot& slot) {
    // The slot is stored before the early return, so a reused cell that becomes free forgets its
    // former pet and IsAway turns false.
    _slot = slot;
    _taskHandler->SetActive(slot.Task != nullptr);
    // A free slot leaves the widgets below as they were; they should not be seen, because their
    // common parent has just been switched off.
    if (!slot.Task) return;
    const auto reward = window.ResourcesManager().Sprite().Get(NameOf(slot.Task->Reward));
    _resourceImage->SetSprite(reward);
    _mainImage->SetSprite(reward);
    _pet->Show(slot.Pet, PetState::Working);
    // The rest is one of two pictures. While the pet is away, its figure, the timer and the
    // resource it looks for are shown; once it is back, the large image and the collect button
    // replace them.
    _pet->Object().SetActive(!slot.IsCompleted);
    _timerHandler->SetActive(!slot.IsCompleted);
    _resourceHandler->SetActive(!slot.IsCompleted);
    _mainImage->Object().SetActive(slot.IsCompleted);
    _collectButton->Object().SetActive(slot.IsCompleted);
}

void WindowAdventureCampBuySlotButton::Bind(Binder& bind) {
    bind("_button", _button)("_price", _priceText)("_currencyIcon", _priceImage);
    _button->CLICK.Add(on<&WindowAdventureCampBuySlotButton::Buy>(this));
}

void WindowAdventureCampBuySlotButton::Show(const BaseWindowMediator& window,
                                            const ResourceAmountModel& price) {
    _priceText->SetText(std::to_string(price.Amount));
    _priceImage->SetSprite(window.ResourcesManager().Sprite().Get(NameOf(price.Resource)));
}

// --- the window ---

void WindowAdventureCampView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_taskScroller", TaskScroller)("_taskScrollerCellView", TaskScrollerCellView);
    bind("_taskQueueScroller", TaskQueueScroller)("_taskQueueScrollerCellView", TaskQueueScrollerCellView);
    bind("_buySlotCell", BuySlotCell)("_flynote", Flynote)("_infoButton", InfoButton);
}

LocationPetHandler& WindowAdventureCampMediator::Pets() const {
    return LocationManager().PetHandler();
}

void WindowAdventureCampMediator::ShowStart() {
    using This = WindowAdventureCampMediator;
    if (!Data().MapObject) return CloseSelf();
    Target().Flynote->ToggleFlynote(false);
    Subscribe(Target().InfoButton->CLICK, on<&This::ShowInfoPanel>(this));
    Subscribe(Pets().OnPetsStateUpdate, on<&This::SetView>(this));
    Subscribe(Pets().OnSecondTickCallback, on<&This::UpdateTimer>(this));
    // The adventures come from the camp's settings alone, so this list can start before _taken is
    // filled. The slot list gets its source in SetView, after _taken is ready.
    Target().TaskScroller->SetSource(this);
    SetView();
}

void WindowAdventureCampMediator::HideStart() {
    // The lists are emptied before _taken, since the slot cells are made from its entries.
    Target().TaskScroller->Clear();
    Target().TaskQueueScroller->Clear();
    _taken.clear();
}

void WindowAdventureCampMediator::SetView() {
    // A change in the pets' state can call this at any time while the window is open, and the
    // cells below reach the camp through Camp(), which does not check for null.
    if (!Data().MapObject) return CloseSelf();
    _taken.clear();
    const auto typeOf = [](const PetData& pet) {
        // A type name that matches no character becomes Character_None instead of failing.
        return ValueOf<CharacterType>(pet.Type).value_or(CharacterType::Character_None);
    };
    // IsCompleted keeps its default of false here, and these entries come first.
    for (const PetData& pet : Pets().GetPetDataWithActiveTasks())
        _taken.push_back({typeOf(pet), pet.PetTask});
    for (const PetData& pet : Pets().GetPetDataWithUnclaimedResources()) {
        // Each parcel takes an entry of its own, not each pet. One pet away and another with two
        // uncollected parcels make three entries.
        for (const auto& task : pet.CompletedReward)
            _taken.push_back({typeOf(pet), task, true});
    }
    // The adventures are reloaded for their storage amounts, without moving the list under the
    // player's finger.
    Target().TaskScroller->ReloadKeepingPosition();
    // The slot list is given its source anew, so that it asks again for the number of cells and
    // their content.
    Target().TaskQueueScroller->SetSource(this);
}

void WindowAdventureCampMediator::UpdateTimer() {
    // This walks the cells that exist, not _taken. The sale button is of another type and is
    // passed over, and free or completed slots fail IsAway.
    for (auto* slot : Target().TaskQueueScroller->Object().GetAllInChildren<WindowAdventureCampTaskView>()) {
        if (slot->IsAway())
            slot->SetTime(TimeFormatManager().FormatLeft(Pets().GetPetRemainingTime(slot->Pet())));
    }
}

int WindowAdventureCampMediator::GetNumberOfCells(ScrollList& list) {
    if (IsTasks(list)) return int(Camp().Settings().Adventures.size());
    // The larger number is used so that uncollected parcels beyond the slot count still get a
    // cell. With 3 slots, 1 taken and another for sale there are 4 cells: index 0 is taken, 1 is
    // the sale, 2 and 3 are free. With 4 taken there would be 5.
    return std::max(Camp().SlotsCount(), int(_taken.size())) + (Camp().CanBuySlot() ? 1 : 0);
}

float WindowAdventureCampMediator::GetCellViewSize(ScrollList& list, int) {
    // The two patterns are of different classes, so one is cast to give the conditional a common
    // type.
    const Component& cell = IsTasks(list) ? static_cast<Component&>(*Target().TaskScrollerCellView)
                                          : *Target().TaskQueueScrollerCellView;
    return cell.Object().Rectangle()->Size().X;
}

Component* WindowAdventureCampMediator::GetCellView(ScrollList& list, int dataIndex, int) {
    if (!IsTasks(list)) return GetSlotView(list, dataIndex);
    auto* card = list.GetCell(Target().TaskScrollerCellView);
    card->Show(*this, Camp().Settings().Adventures[size_t(dataIndex)]);
    card->StartTaskAction.Add(on<&WindowAdventureCampMediator::StartTask>(this));
    return card;
}

// First the slots that are taken, then the one for sale, then the free ones.
Component* WindowAdventureCampMediator::GetSlotView(ScrollList& list, int index) {
    const auto price = Camp().SlotPrice();
    // The sale stands directly behind the taken entries, at the index equal to their number.
    if (price && size_t(index) == _taken.size()) {
        auto* sale = list.GetCell(Target().BuySlotCell);
        sale->Show(*this, *price);
        sale->OnBuy.Add(on<&WindowAdventureCampMediator::BuySlot>(this));
        return sale;
    }
    auto* slot = list.GetCell(Target().TaskQueueScrollerCellView);
    // An index past the taken entries gives an empty Slot, which shows as free. The sale in
    // between shifts nothing that matters, because free slots are all alike.
    slot->Show(*this, size_t(index) < _taken.size() ? _taken[size_t(index)] : Slot());
    slot->OnButtonCollectClick.Add(on<&WindowAdventureCampMediator::OnCollectClick>(this));
    // Show does not touch the timer text, so without this a new or reused cell would wait for the
    // next tick to show its time.
    UpdateTimer();
    return slot;
}

// --- what the player does ---

void WindowAdventureCampMediator::StartTask(GameValue taskType) {
    if (!Camp().IsSlotAvailable()) {
        // A pet that is back takes a slot until the player has collected what it found.
        using Texts = LocalizationKeys::UI;
        // With a pet still out, the message is the one about dispatch; otherwise only uncollected
        // parcels can explain the lack of room, and the other text is used.
        const bool isAnyAway = !Pets().GetPetDataWithActiveTasks().empty();
        Target().Flynote->OpenFlynote(
            std::string(isAnyAway ? Texts::TXT_FLYNOTE_DISPATCH_INACTIVE : Texts::TXT_FLYNOTE_NO_EMPTY_SLOT));
        return;
    }
    const auto& adventures = Camp().Settings().Adventures;
    // The card passes only the reward, so the adventure is looked up by it. If two brought the
    // same resource, the first would be taken.
    const auto adventure = std::ranges::find_if(adventures, [&](const Adventure& each) {
        return DesignModelExtension::ToGameValue(each.RewardResource) == taskType;
    });
    if (adventure == adventures.end()) return;
    // The camp's type is read now, so that the choice of a pet, made later in another window, does
    // not have to reach the camp through this one's data.
    const auto send = [this, taskType, camp = Camp().Type()](CharacterType pet, const Adventure&) {
        Pets().StartTask(pet, taskType, camp);
    };
    OpenWindowAbove(WindowType::UI_Window_AdventureCampSelectPet,
                    std::make_shared<WindowAdventureCampSelectPetData>(*adventure, whileAlive(this, send)));
}

void WindowAdventureCampMediator::OnCollectClick(CharacterType pet, std::shared_ptr<PetTask> task) {
    // When the last parcel is collected, the slot for sale moves up to where the finger is.
    if (!_taken.empty() && _taken.back().Task == task) Engine::Input().GiveTimeToRead();
    Pets().CollectTask(pet, task);
}

void WindowAdventureCampMediator::BuySlot() {
    // The price is asked for again at the press, not taken from the button. It is empty both when
    // the camp is gone and when no slot is for sale.
    const auto price = Data().MapObject ? Camp().SlotPrice() : std::nullopt;
    if (!price) return;
    ConfirmPayment(*this,
                   {.Amount = price->Amount,
                    .Currency = price->Resource,
                    .Question = StringExtensions::Localize("TXT_BUY_CAMP_SLOT", LocalesCategory::UI),
                    .OpenType = LocationOpenType::WindowAdventureCampSelect},
                   whileAlive(&Camp(), [this] {
                       // The slots are rebuilt only if the camp reports success, as the cell count
                       // and the next price depend on it.
                       if (Camp().BuySlot()) SetView();
                   }));
}

void WindowAdventureCampMediator::ShowInfoPanel() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    OpenWindowAbove(WindowType::UI_Window_AdventureCampInfo,
                    std::make_shared<WindowPageInfoData>("TXT_ADVENTURE_CAMP_INFO_"));
}

}  // namespace game
