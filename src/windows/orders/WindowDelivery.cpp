/*
 * Drives the airship window, its pooled crates, boxes and reward groups, and the question asked
 * before an incomplete load leaves. UpdateDelivery is the hub: it runs on opening and whenever the
 * delivery handler reports a change, and shows either the crates to load or the wait for the
 * return. Tapping an unfinished box stores it in _box, which the tooltip, loading, booster and
 * search work from and which CloseTooltip clears. The handler owns the progress; the window reads
 * it again for each redraw and passes the player's actions back.
 */
#include "windows/orders/WindowDelivery.h"

#include <memory>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/utils/RichTextIconExtension.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "location/LocationManager.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/TimeFormatManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/AnchoredPanel.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"

namespace game {

static const Windows<WindowDeliveryMediator, WindowDeliveryConfirmationMediator> windows;
static const Components<WindowDeliveryBoxItem, WindowDeliveryOrderItem, WindowDeliveryRewardGroupItem>
    components;

namespace {

// Shows the rewards. As many as there are full crates are marked as earned, from the first on.
void ShowRewardGroups(ComponentBasePoolFactory& pool, const ManagersGetters& game) {
    const LocationDeliveryHandler& delivery = game.LocationManager().Delivery();
    // Both windows call this on pools that may already be filled, so the old groups go back first.
    // With three groups and two full crates, indexes 0 and 1 are earned and index 2 is not.
    pool.ReleaseAllInstances();
    for (size_t i = 0; i < delivery.Rewards().size(); ++i)
        pool.Get<WindowDeliveryRewardGroupItem>()->Show(delivery.Rewards()[i],
                                                        int(i) < delivery.CompletedProposes(), game);
}

}  // namespace

// --- boxes and crates ---

void WindowDeliveryBoxItem::Bind(Binder& bind) {
    bind("_button", _button)("_icon", _icon)("_counter", _counter)("_checkMark", _checkMark);
    bind("_greenText", _colors.Enough)("_redText", _colors.TooLittle);
    // The button is wired once, when the component is bound. The listener behind OnImageClick is
    // given anew for each use of the box.
    _button->CLICK.Add(on<&WindowDeliveryBoxItem::Click>(this));
}

void WindowDeliveryBoxItem::OnDisable() {
    // Boxes are reused, and UpdateProposes gives a listener to unfinished ones only. One left over
    // from an earlier use would let a finished box open the tooltip.
    OnImageClick.RemoveAll();
}

void WindowDeliveryBoxItem::Show(const DeliveryItemData& item, const ManagersGetters& game) {
    // The box keeps its own copy, which Data returns later. It must be stored before SetCounter,
    // which takes the required amount from it.
    _item = item;
    _icon->SetSprite(game.ResourcesManager().Sprite().Get(NameOf(item.RequiredResource.Resource)));
    // The check mark and the counter exclude each other: a finished box no longer shows an amount.
    _checkMark->SetActive(item.IsComplete);
    _counter->Object().SetActive(!item.IsComplete);
    SetCounter(game.GameValuesManager().All().Get(item.RequiredResource.Resource));
}

// Takes only the owned amount, so that a change of the player's stock can refresh the counter
// without showing the whole box again.
void WindowDeliveryBoxItem::SetCounter(int owned) {
    _colors.Show(*_counter, owned, _item.RequiredResource.Amount);
}

void WindowDeliveryOrderItem::Bind(Binder& bind) {
    bind("_boxes", Boxes)("_openedBox", _openedBox)("_fullBox", _fullBox);
}

void WindowDeliveryOrderItem::SetComplete(bool isComplete) {
    _openedBox->SetActive(!isComplete);
    _fullBox->SetActive(isComplete);
}

void WindowDeliveryRewardGroupItem::Bind(Binder& bind) {
    bind("_rewards", _rewards)("_openedBox", _openedBox)("_fullBox", _fullBox);
    // The red line is optional: a template without it leaves the reference empty, which is why
    // Show checks it and nothing else.
    bind("_canvasGroup", _canvasGroup).Optional("_redLine", _redLine);
}

void WindowDeliveryRewardGroupItem::Show(const std::vector<ResourceAmountModel>& rewards, bool isEarned,
                                         const ManagersGetters& game) {
    constexpr float NotYet = 0.5f;
    _openedBox->SetActive(!isEarned);
    _fullBox->SetActive(isEarned);
    if (_redLine) _redLine->SetActive(!isEarned);
    // A group not yet earned is drawn at half opacity.
    _canvasGroup->SetAlpha(isEarned ? 1 : NotYet);
    ShowRewards(*_rewards, rewards, game.ResourcesManager().Sprite());
}

// --- the window ---

void WindowDeliveryView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_loadPanel", LoadPanel)("_orders", Orders)("_rewardGroups", Rewards)("_leaveTimer", LeaveTimer);
    bind("_deliveryButton", DeliveryButton)("_awayPanel", AwayPanel)("_nextResources", NextResources);
    bind("_returnTimer", ReturnTimer)("_skipButton", SkipButton)("_skipCost", SkipCost);
    bind("_tooltip", Tooltip)("_tooltipContent", TooltipContent);
    bind("_tooltipBackCloseButton", TooltipBackCloseButton)("_resourceImage", ResourceImage);
    bind("_resourceCounter", ResourceCounter)("_tooltipRewards", TooltipRewards);
    bind("_tooltipEnoughColorText", Colors.Enough)("_tooltipNotEnoughColorText", Colors.TooLittle);
    bind("_loadButton", LoadButton)("_searchButton", SearchButton)("_boosterButton", BoosterButton);
    bind("_boosterImage", BoosterImage)("_boosterCounter", BoosterCounter);
}

LocationDeliveryHandler& WindowDeliveryMediator::Delivery() const {
    return LocationManager().Delivery();
}

void WindowDeliveryMediator::ShowStart() {
    using This = WindowDeliveryMediator;
    WindowDeliveryView& view = Target();
    // The subscriptions below bring only later changes, so the first state is filled in by hand.
    UpdateDelivery();

    Subscribe(view.DeliveryButton->CLICK, on<&This::Deliver>(this));
    Subscribe(view.SkipButton->CLICK, on<&This::SkipCooldown>(this));
    Subscribe(view.LoadButton->CLICK, on<&This::Load>(this));
    Subscribe(view.BoosterButton->CLICK, on<&This::UseBooster>(this));
    Subscribe(view.SearchButton->CLICK, on<&This::Search>(this));
    Subscribe(view.TooltipBackCloseButton->CLICK, on<&This::CloseTooltip>(this));
    Subscribe(Delivery().OnDeliveryUpdated, on<&This::UpdateDelivery>(this));
    Subscribe(Delivery().OnSecondTickCallback(), on<&This::UpdateTimer>(this));
    Subscribe(Delivery().OnSkipPriceUpdate, on<&This::UpdateSkipAmount>(this));
    Subscribe(GameValuesManager().All().UIChanged(), on<&This::OnValueChanged>(this));
}

void WindowDeliveryMediator::HideStart() {
    CloseTooltip();
    Target().Orders->ReleaseAllInstances();
}

void WindowDeliveryMediator::UpdateDelivery() {
    WindowDeliveryView& view = Target();
    // The redraw below may give the boxes back to the pool and use them for other items. Closing
    // the tooltip first keeps _box from pointing at a box that has changed its meaning.
    CloseTooltip();
    const bool isAway = Delivery().IsOrderOnCooldown();
    view.LoadPanel->SetActive(!isAway);
    view.AwayPanel->SetActive(isAway);
    if (isAway) {
        view.NextResources->ReleaseAllInstances();
        for (const GameValue value : Delivery().NecessaryResourcesType())
            view.NextResources->Get<Image>()->SetSprite(ResourcesManager().Sprite().Get(NameOf(value)));
        UpdateSkipAmount(Delivery().GetSkipCost());
    } else {
        UpdateProposes();
        ShowRewardGroups(*view.Rewards, *this);
    }
    // Sets the time at once, so that a panel just switched on does not show an old value until the
    // next tick.
    UpdateTimer();
}

void WindowDeliveryMediator::UpdateProposes() {
    Target().Orders->ReleaseAllInstances();
    const std::vector<DeliveryOrderData>& proposes = Delivery().DeliveryProposes();
    for (size_t i = 0; i < proposes.size(); ++i) {
        auto* order = Target().Orders->Get<WindowDeliveryOrderItem>();
        order->SetComplete(proposes[i].IsComplete());
        // A crate from the pool may still hold the boxes of its last use, so they are given back
        // before new ones are added.
        order->Boxes->ReleaseAllInstances();
        for (size_t k = 0; k < proposes[i].ItemsData.size(); ++k) {
            auto* box = order->Boxes->Get<WindowDeliveryBoxItem>();
            // These two indexes are what CompletePropose later passes to the handler. The second
            // box of the first crate gets Propose 0 and Item 1, so both must follow the order of
            // the handler's lists.
            box->Propose = int(i);
            box->Item = int(k);
            box->Show(proposes[i].ItemsData[k], *this);
            // A finished box gets no listener, so tapping it does nothing.
            if (!box->Data().IsComplete)
                box->OnImageClick.Add(on<&WindowDeliveryMediator::OpenTooltip>(this));
        }
    }
}

// Refreshes counters in place instead of rebuilding the crates, which would close an open tooltip.
// The amount passed in is ignored and the total is read from the player's values.
void WindowDeliveryMediator::OnValueChanged(GameValue value, int) {
    for (auto* box : Target().Orders->Object().GetAllInChildren<WindowDeliveryBoxItem>()) {
        if (box->Data().RequiredResource.Resource == value)
            box->SetCounter(GameValuesManager().All().Get(value));
    }
    // The tooltip is refreshed whatever value has changed, because it shows the booster count
    // beside the required resource.
    if (_box) ShowOwned();
}

void WindowDeliveryMediator::UpdateTimer() {
    // A time that has run out may come as a negative number; -2 is shown as 0. Both labels are
    // set, whichever panel is visible.
    const int left = std::max(Delivery().GetTimeLeft(), 0);
    const std::string time = TimeFormatManager().FormatLeft(left);
    Target().LeaveTimer->SetText(std::string(LocalizationKeys::UI::TXT_TIME_REMAINING) + "  " + time);
    Target().ReturnTimer->SetText(time);
}

// The price is an argument because it comes from two sides: UpdateDelivery asks the handler for
// it, and the handler's price event brings it along.
void WindowDeliveryMediator::UpdateSkipAmount(int skipPrice) {
    const std::string price = RichTextIconExtension::GetImageResource(NameOf(Delivery().SkipResourceType())) +
                              " " + std::to_string(skipPrice);
    Target().SkipCost->SetText(LocalizationKeys::UI::BTN_SPEED_UP(price));
}

// --- a box ---

void WindowDeliveryMediator::OpenTooltip(WindowDeliveryBoxItem& box) {
    WindowDeliveryView& view = Target();
    // Must be set before ShowOwned, which reads the required resource through _box without a
    // check.
    _box = &box;
    const ResourceAmountModel& required = box.Data().RequiredResource;
    ShowRewards(*view.TooltipRewards, Delivery().RewardOf(required), ResourcesManager().Sprite());
    view.ResourceImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(required.Resource)));
    ShowOwned();
    view.Tooltip->SetActive(true);
    PlaceBeside(view.TooltipContent->Object(), box.Object());
}

// Needs an open tooltip: OpenTooltip sets _box just before the call, and OnValueChanged checks it.
void WindowDeliveryMediator::ShowOwned() {
    const WindowDeliveryView& view = Target();
    const ResourceAmountModel& required = _box->Data().RequiredResource;
    const GameValue booster = Delivery().BoosterResourceType();
    const int boosters = GameValuesManager().All().Get(booster);
    view.Colors.Show(*view.ResourceCounter, GameValuesManager().All().Get(required.Resource),
                     required.Amount);
    // Without boosters the button disappears and its image is left as it was. With three boosters
    // the label reads "1/3".
    view.BoosterButton->Object().SetActive(boosters > 0);
    if (boosters > 0) view.BoosterImage->SetSprite(ResourcesManager().Sprite().Get(NameOf(booster)));
    view.BoosterCounter->SetText("1/" + std::to_string(boosters));
}

void WindowDeliveryMediator::CloseTooltip() {
    Target().Tooltip->SetActive(false);
    _box = {};
}

// Tries to fill the chosen box, from the player's stock or with a booster. A plain load that the
// handler turns down goes on to the offer to buy what is missing, and if that returns false, the
// window closes and a hint leads to the resource. A booster ends here whether it worked or not.
void WindowDeliveryMediator::CompletePropose(bool isBooster) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // CloseTooltip clears _box, so the box is held here for the steps that follow.
    const Ref<WindowDeliveryBoxItem> box = _box;
    CloseTooltip();
    Engine::Input().EndTapSeries();  // the button that sends the airship off may lie under the finger now
    if (!box || Delivery().CompleteOrder(box->Propose, box->Item, isBooster) || isBooster) return;
    // Copied before Close, because hiding the window gives the crates back to the pool and the box
    // may change with them.
    const ResourceAmountModel required = box->Data().RequiredResource;
    if (BuyMissing(*this, std::vector{required}, LocationOpenType::WindowDelivery)) return;
    Close();
    LocationManager().Hint().FindResource(required.Resource);
}

void WindowDeliveryMediator::Search() {
    if (!_box) return;
    // Read before Close, because hiding the window closes the tooltip and with it clears _box.
    const GameValue resource = _box->Data().RequiredResource.Resource;
    Close();
    LocationManager().Hint().FindResource(resource);
}

// --- sending it off ---

void WindowDeliveryMediator::Deliver() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    CloseTooltip();
    // A full load leaves at once. Otherwise the question opens above this window, and only its
    // confirmation leads to the same call.
    if (Delivery().IsAllProposalsCompleted()) return Delivery().CompleteDeliveryManual();
    OpenWindowAbove(WindowType::UI_Window_DeliveryConfirmation,
                    std::make_shared<WindowDeliveryConfirmationData>(
                        whileAlive(&Delivery(), [this] { Delivery().CompleteDeliveryManual(); })));
}

void WindowDeliveryMediator::SkipCooldown() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // Cost and currency are read at the moment of the tap. The wait itself is skipped only in the
    // callback handed to ConfirmPayment, not here.
    ConfirmPayment(*this,
                   {.Amount = Delivery().GetSkipCost(),
                    .Currency = Delivery().SkipResourceType(),
                    .SpeedUpUser = Ref<Tracked>(&Delivery()),
                    .OpenType = LocationOpenType::WindowDelivery,
                    .StaysOpen = true},
                   [this] { Delivery().SkipCooldown(); });
}

// --- the question ---

void WindowDeliveryConfirmationView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_rewardGroups", Rewards)("_applyButton", ApplyButton)("_cancelButton", CancelButton);
}

void WindowDeliveryConfirmationMediator::ShowStart() {
    // Uses the same marking as the delivery window. With one of three crates full, the first group
    // is solid and the other two are faded, which shows what leaving now would give up.
    ShowRewardGroups(*Target().Rewards, *this);
    Subscribe(Target().ApplyButton->CLICK, on<&WindowDeliveryConfirmationMediator::Apply>(this));
    Subscribe(Target().CancelButton->CLICK, on<&WindowDeliveryConfirmationMediator::Close>(this));
    // The airship has left by itself, so there is nothing to ask any more.
    Subscribe(LocationManager().Delivery().OnDeliveryUpdated,
              on<&WindowDeliveryConfirmationMediator::CloseSelf>(this));
}

void WindowDeliveryConfirmationMediator::Apply() {
    // The action takes the window's data as an argument and captures nothing, so it does not
    // depend on this mediator when it runs. An empty OnApply just closes the window.
    CloseThen([](const WindowDeliveryConfirmationData& data) {
        if (data.OnApply) data.OnApply();
    });
}

}  // namespace game
