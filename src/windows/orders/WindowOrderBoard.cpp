/*
 * Runs the order board: a card for each order slot, and for the selected slot a panel with an
 * ordinary order, a film order or the wait for a new one. The index _selected ties the parts
 * together: cards pass their slot to Select, and sending, discarding, skipping and the timer hand
 * that slot to the board handler. When the handler reports a change, the cards are rebuilt and the
 * same slot is selected again, so the panels follow its state. Sending closes the window first and
 * opens it again unless a story scene is running.
 */
#include "windows/orders/WindowOrderBoard.h"

#include <algorithm>
#include <utility>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "content/resources/UICharacterResources.h"
#include "engine/Engine.h"
#include "engine/animation/Figure.h"
#include "engine/base/Console.h"
#include "engine/base/Text.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "profile/AllGameValuesBased.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/AnchoredPanel.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"

namespace game {

static const Windows<WindowOrderBoardMediator> windows;
static const Components<WindowOrderBoardOrderCard, WindowOrderBoardRequiredResourceItem> components;

namespace {

// The lowest level at which an order can be discarded: the button is disabled at level 3 and works
// at level 4.
constexpr int DiscardRequiredLevel = 4;

// Whether the order is paid for by watching a film. Progress from another device may contain such orders.
bool IsFilm(const OrderBoardData& order) {
    return order.Type == NameOf(OrderType::Order_Ads);
}

// Each giver has three lines. What is asked for decides between them, so that an order keeps its own.
std::string LineOf(const OrderBoardData& order) {
    constexpr int Lines = 3;
    // Adds up resource numbers and amounts and takes the remainder by three. A sum of 12 gives 0
    // and the key without a suffix, 13 gives "_2" and 14 gives "_3"; there is no "_1". The numeric
    // values of the resources count, so renumbering them would change the lines of existing
    // orders.
    int line = 0;
    for (const ResourceAmountModel& required : order.RequiredResources)
        line += int(required.Resource) + required.Amount;
    line %= Lines;
    return StringExtensions::Localize(
        "TXT_ORDER_" + ToUpper(order.Character) + (line > 0 ? "_" + std::to_string(line + 1) : ""),
        LocalesCategory::UI);
}

}  // namespace

// --- the cards ---

void WindowOrderBoardOrderCard::Bind(Binder& bind) {
    // ToggleSelect uses the switcher without a check, so the card states the need here.
    bind.Needs<GroupSwitcher>();
    bind("_button", _button)("_cooldownImage", _cooldownImage);
    bind("_checkbox", _checkbox)("_additionalReward", _additionalReward)("_rewards", _rewards);
    bind("_film", _film)("_selectedColor", _selectedColor)("_unselectedColor", _unselectedColor);
    _button->CLICK.Add(on<&WindowOrderBoardOrderCard::Click>(this));
}

void WindowOrderBoardOrderCard::Show(int slot, const OrderBoardData& order, const ManagersGetters& game) {
    _slot = slot;
    _cooldownImage->SetActive(order.IsRemoved);
    _film->SetActive(!order.IsRemoved && IsFilm(order));
    _checkbox->SetActive(order.IsReady);
    _additionalReward->SetActive(!order.IsRemoved && !order.AdditionalDrop.empty());
    // The old rewards are given back before the early return, so that a card reused for a removed
    // order does not keep those of its last one.
    _rewards->ReleaseAllInstances();
    if (order.IsRemoved) return;
    ShowRewards(*_rewards, order.Reward, game.ResourcesManager().Sprite());
}

// Has to come after Show, which replaces the reward labels that are tinted here. UpdateOrders
// keeps this order by showing all cards before it selects one.
void WindowOrderBoardOrderCard::ToggleSelect(bool isSelected) {
    Object().Get<GroupSwitcher>()->Switch(isSelected);
    // The first one is selected before the window is in sight.
    for (Label* amount : _rewards->Object().GetAllInChildren<Label>(true))
        amount->SetTint(isSelected ? _selectedColor : _unselectedColor);
}

// --- what is asked for ---

void WindowOrderBoardRequiredResourceItem::Bind(Binder& bind) {
    bind("_icon", _icon)("_counter", _counter)("_hintButton", _hintButton);
    _hintButton->CLICK.Add(on<&WindowOrderBoardRequiredResourceItem::Hint>(this));
}

void WindowOrderBoardRequiredResourceItem::Show(const ResourceAmountModel& required,
                                                const ManagersGetters& game) {
    // Kept so that the item can later say which resource it stands for, in the hint and in the
    // pop-up.
    _resource = required.Resource;
    const int owned = game.GameValuesManager().All().Get(required.Resource);
    _icon->SetSprite(game.ResourcesManager().Sprite().Get(NameOf(required.Resource)));
    AmountColors().Show(*_counter, owned, required.Amount);
    // The hint is offered only while something is missing: with 3 of 5 the button is there, with 5
    // of 5 it is not.
    _hintButton->Object().SetActive(owned < required.Amount);
}

// --- the window ---

void WindowOrderBoardView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_cards", Cards)("_skinView", SkinViewComponent)("_flynote", Flynote);
    bind("_orderPanel", OrderPanel)("_giver", Giver)("_giverName", GiverName)("_giverLine", GiverLine);
    bind("_required", Required)("_sendButton", SendButton)("_sendFill", SendFill);
    bind("_discardButton", DiscardButton)("_popUp", PopUp)("_popUpLabel", PopUpLabel);
    bind("_popUpDescription", PopUpDescription)("_waitPanel", WaitPanel)("_timer", TimerText);
    bind("_filmPanel", FilmPanel)("_watchButton", WatchButton);
    bind("_skipButton", SkipButton)("_price", SkipCost)("_currencyIcon", SkipIcon);
}

LocationOrderBoardHandler& WindowOrderBoardMediator::Board() const {
    return LocationManager().OrderBoard();
}

// Returns null for -1, for an index past the end and for an empty board, so callers need no range
// check of their own. The pointer leads into the list behind Orders, so ask again after the orders
// change instead of keeping it.
const OrderBoardData* WindowOrderBoardMediator::Selected() const {
    const auto& orders = Board().Orders();
    return _selected >= 0 && _selected < int(orders.size()) ? &orders[size_t(_selected)] : nullptr;
}

void WindowOrderBoardMediator::ShowStart() {
    using This = WindowOrderBoardMediator;
    WindowOrderBoardView& view = Target();
    view.Flynote->ToggleFlynote(false);
    view.SkipIcon->SetSprite(ResourcesManager().Sprite().Get(NameOf(Board().OrderBoardSkipValue())));
    if (Data().MapObject)
        view.SkinViewComponent->Init(*Data().MapObject, LocationManager().BuildingSkin(), WindowsManager());
    // A selection that is still valid is kept. Otherwise the first ready order is taken: if slots
    // 0 and 1 are not ready and slot 2 is, the result is 2. With none ready it is slot 0, which on
    // an empty board still selects nothing.
    if (!Selected()) {
        const auto ready = std::ranges::find_if(Board().Orders(), &OrderBoardData::IsReady);
        _selected = ready != Board().Orders().end() ? int(ready - Board().Orders().begin()) : 0;
    }
    UpdateOrders();

    Subscribe(Board().OnOrderUpdated, on<&This::UpdateOrders>(this));
    Subscribe(Board().OnSecondTickCallback, on<&This::ShowTime>(this));
    Subscribe(view.SendButton->CLICK, on<&This::TryComplete>(this));
    Subscribe(view.DiscardButton->CLICK, on<&This::Discard>(this));
    Subscribe(view.SkipButton->CLICK, on<&This::Skip>(this));
    Subscribe(view.WatchButton->CLICK, on<&This::WatchAd>(this));
    UILinkStorageManager().Link(UILinkKey::Window_OrderBoard_Send_Button, view.SendButton);
}

void WindowOrderBoardMediator::HideStart() {
    Target().Cards->ReleaseAllInstances();
    Target().Required->ReleaseAllInstances();
}

void WindowOrderBoardMediator::UpdateOrders() {
    Target().Cards->ReleaseAllInstances();
    _cards.clear();
    const std::vector<OrderBoardData>& orders = Board().Orders();
    for (size_t i = 0; i < orders.size(); ++i) {
        auto* card = Target().Cards->Get<WindowOrderBoardOrderCard>();
        card->Show(int(i), orders[i], *this);
        card->OnClick.Add(on<&WindowOrderBoardMediator::Select>(this));
        // Cards are added in slot order, so the index in _cards equals the slot. Select relies on
        // this to find the card to highlight.
        _cards.emplace_back(card);
    }
    // Fresh cards have no highlight yet, and the order in the slot may have changed, so the
    // selection is applied again even though the index is the same.
    Select(_selected);
}

void WindowOrderBoardMediator::Select(int slot) {
    _selected = slot;
    WindowOrderBoardView& view = Target();
    for (size_t i = 0; i < _cards.size(); ++i)
        _cards[i]->ToggleSelect(int(i) == slot);

    const OrderBoardData* order = Selected();
    // The three conditions exclude each other, so at most one panel is visible. Removal is checked
    // before the film, so a removed film order shows the wait, and without an order all three are
    // hidden.
    view.OrderPanel->SetActive(order && !order->IsRemoved && !IsFilm(*order));
    view.FilmPanel->SetActive(order && !order->IsRemoved && IsFilm(*order));
    view.WaitPanel->SetActive(order && order->IsRemoved);
    if (!order) return;
    if (order->IsRemoved) {
        // Fills in the time and price at once instead of leaving old ones until the next tick.
        ShowTime();
    } else {
        _onProductionComplete.Invoke();  // closes the question whether to pay for the wait
        if (!IsFilm(*order)) ShowOrder(*order);
    }
}

void WindowOrderBoardMediator::ShowOrder(const OrderBoardData& order) {
    WindowOrderBoardView& view = Target();
    ShowGiver(order.Character);
    view.GiverLine->SetText(LineOf(order));
    // The pop-up may still belong to a resource of the order shown before.
    view.PopUp->SetActive(false);
    view.DiscardButton->SetInteractable(GameValuesManager().Level().Value() >= DiscardRequiredLevel);
    view.Required->ReleaseAllInstances();
    for (const ResourceAmountModel& required : order.RequiredResources) {
        auto* item = view.Required->Get<WindowOrderBoardRequiredResourceItem>();
        item->Show(required, *this);
        item->OnHintClicked.Add(on<&WindowOrderBoardMediator::FindResource>(this));
        item->OnPressed.Add(on<&WindowOrderBoardMediator::OnResourcePressed>(this));
        // Only the first item's button is linked. The comparison of addresses works because the
        // loop variable is a reference into the same vector; with a copy it would never match.
        if (&required == &order.RequiredResources.front())
            UILinkStorageManager().Link(UILinkKey::Window_OrderBoard_ResourceHint_Button,
                                        Ref<Button>(&item->HintButton()));
    }
}

void WindowOrderBoardMediator::ShowGiver(const std::string& character) {
    WindowOrderBoardView& view = Target();
    view.GiverName->SetText(TitleOf(character, LocalesCategory::UI));
    // Stores the new giver and compares the old one in a single step. If the giver is the same,
    // the figure stays and its animation is not restarted.
    if (std::exchange(_giver, character) == character) return;
    view.Giver->DestroyChildren();
    // There may be no figure for this character, and then the place stays empty. If the first
    // animation cannot be played, the plain default is tried.
    Figure* figure = ResourcesManager().UICharacter().TryGetInstance("QV_UI_" + character, view.Giver.Get());
    if (figure && !figure->Play("Quest_Default", true)) figure->Play("Default", true);
}

void WindowOrderBoardMediator::OnResourcePressed(WindowOrderBoardRequiredResourceItem& item, bool isPressed) {
    WindowOrderBoardView& view = Target();
    // Called for both press and release, so the pop-up stays only as long as the resource is held.
    view.PopUp->SetActive(isPressed);
    if (!isPressed) return;
    const std::string_view name = NameOf(item.Resource());
    view.PopUpLabel->SetText(TitleOf(name));
    view.PopUpDescription->SetText(DescriptionOf(name));
    PlaceAbove(*view.PopUp, item.Object());
}

// --- sending ---

void WindowOrderBoardMediator::TryComplete() {
    // While the last sending is still running, another order is refused with a short notice. The
    // animation started below serves as the lock, so its length decides how long the player has to
    // wait.
    if (_sending.IsRunning()) {
        Target().Flynote->OpenFlynote(std::string(LocalizationKeys::UI::TXT_FLYNOTE_ORDER_DELAY));
        return;
    }
    if (!Selected() || Selected()->IsRemoved) return;
    // Despite its name, the call returns the list of what is missing, and an empty list means that
    // the order can be sent. If BuyMissing returns false, the player is led to the first missing
    // resource instead.
    const auto missing = Board().IsResourceEnoughForComplete(_selected);
    if (!missing.empty()) {
        if (!BuyMissing(*this, missing, LocationOpenType::LocationOrderBoard)) {
            SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
            FindResource(missing.front().Resource);
        }
        return;
    }
    const int slot = std::exchange(_selected, -1);  // next time the window selects an order that is ready
    // Copied before Close, so that the reopened window gets the same data as this one.
    const auto next = std::make_shared<WindowOrderBoardData>(Data());
    Close();
    Slider* fill = Target().SendFill.Get();
    fill->SetValue(0);
    _sending =
        Engine::Tweens()
            .To(fill, &Slider::Value, &Slider::SetValue, 1.f, float(Board().SendOutTimer().TotalSeconds()))
            .OnComplete([fill = Ref<Slider>(fill)] { fill->SetValue(0); });
    // Uses the saved slot, because _selected is already -1 here.
    Board().Complete(slot);
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Order_Board);
    // This window opens again after the rewards, unless a story scene has begun.
    if (!Scenarios().Director().Processing()) WindowsManager().Open(WindowType::UI_Window_OrderBoard, next);
}

void WindowOrderBoardMediator::FindResource(GameValue resource) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    WindowsManager().CloseAll();
    LocationManager().Hint().FindResource(resource);
}

// --- other orders ---

void WindowOrderBoardMediator::Discard() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // Nothing is redrawn here. The cards and panels change when OnOrderUpdated arrives from the
    // handler.
    Board().Remove(_selected);
}

// There are no films to be watched, so the player gets the new order for nothing.
void WindowOrderBoardMediator::WatchAd() {
    Console::Log("WATCH AD");
    Discard();
}

int WindowOrderBoardMediator::GetSkipCost() const {
    return Board().SkipPrice(_selected);
}

int WindowOrderBoardMediator::GetTimeLeft() const {
    return Board().TimeLeft(_selected);
}

// Runs on every tick of the board, whichever panel is visible. The tick is passed on first, so
// that listeners of this mediator can follow the same countdown.
void WindowOrderBoardMediator::ShowTime() {
    _onSecondTickCallback.Invoke();
    Target().TimerText->SetText(TimeFormatManager().FormatLeft(GetTimeLeft()));
    Target().SkipCost->SetText(std::to_string(GetSkipCost()));
}

void WindowOrderBoardMediator::Skip() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    const GameValue currency = Board().OrderBoardSkipValue();
    // The mediator passes itself as SpeedUpUser, which links the question to the wait shown here;
    // Select ends it through _onProductionComplete once the slot has an order again. The price is
    // read now, but the slot only when the callback runs.
    ConfirmPayment(*this,
                   {.Amount = GetSkipCost(),
                    .Currency = currency,
                    .SpeedUpUser = Ref<Tracked>(this),
                    .AlwaysAsks = true,
                    .OpenType = LocationOpenType::LocationOrderBoard,
                    .StaysOpen = true},
                   [this] { Board().Skip(_selected); });
}

}  // namespace game
