/*
 * Fills the window for a building's next stage and keeps its price list up to date. ShowStart
 * writes the parts that stay as they are while the window is open, then FillNecessaryResources
 * makes a row for each required resource. That method runs again whenever the game values report a
 * change, so the rows and the complete button follow what the player owns. A row only remembers
 * its resource and passes taps on through its listeners; the mediator then looks for the resource,
 * buys it or completes the stage.
 */
#include "windows/location/WindowUpgradeMapObject.h"

#include <algorithm>
#include <string>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "ui/UILinkStorageManager.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/bank/Payment.h"

namespace game {

static const Windows<WindowUpgradeMapObjectMediator> windows;
static const Components<WindowUpgradeRequirementItem> components;

namespace {

// A key type without a case of its own gets the build text, so a new one needs a case here if it
// is to read differently.
std::string ButtonText(BuildingKeyType key) {
    switch (key) {
        case BuildingKeyType::Repair:
            return LocalizationKeys::UI::BTN_REPAIR;
        case BuildingKeyType::LetsGo:
            return LocalizationKeys::UI::BTN_LETS_GO;
        default:
            return LocalizationKeys::UI::BTN_BUILD;
    }
}

}  // namespace

void WindowUpgradeMapObjectView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_completeButton", CompleteButton)("_buttonLabel", ButtonLabel)("_buildingIcon", BuildingIcon);
    bind("_upgradeStateText", UpgradeStateText)("_reward", Reward)("_rewardLabelText", RewardLabelText);
    bind("_rewardCount", RewardCount)("_rewardIcon", RewardIcon);
    bind("_upgradeRequirementItemPool", UpgradeRequirementItemPool);
    bind("_later", Later)("_laterPool", LaterPool);
}

void WindowUpgradeRequirementItem::Bind(Binder& bind) {
    bind("_itemButton", _itemButton)("_resourceImage", _resourceImage)("_resourceTitle", _resourceTitle);
    bind("_requirementsCounterText", _requirementsCounterText)("_progressBar", _progressResourceSlider);
    bind("_enoughIcon", _enoughIcon)("_hintButtonWithBuyButton", _hintButtonWithBuyButton);
    bind("_resourceBuyButton", _resourceBuyButton)("_costText", _costText);
    bind("_buyResourceImage", _buyResourceImage);
    bind("_hintButtonWithoutBuyButton", _hintButtonWithoutBuyButton);
    // The row and both hint buttons do the same thing. The listeners need the buttons bound above,
    // so this has to come after the bind calls.
    for (const Ref<Button>& button : {_itemButton, _hintButtonWithBuyButton, _hintButtonWithoutBuyButton})
        button->CLICK.Add(on<&WindowUpgradeRequirementItem::Find>(this));
    _resourceBuyButton->CLICK.Add(on<&WindowUpgradeRequirementItem::Buy>(this));
}

// A pooled row may have shown another resource before, so the icon and the buttons are switched
// explicitly both ways, never just turned on.
void WindowUpgradeRequirementItem::Show(const ResourceAmountModel& required, int owned,
                                        const CurrencyPurchaseResource& price,
                                        const SpriteResources& sprites) {
    _resource = required.Resource;
    _resourceImage->SetSprite(sprites.Get(NameOf(_resource)));
    _resourceTitle->SetText(TitleOf(NameOf(_resource)));
    // The counter stops at the goal: 3 owned of 5 reads 3/5, and 8 owned of 5 reads 5/5.
    _requirementsCounterText->SetText(std::to_string(std::min(owned, required.Amount)) + "/" +
                                      std::to_string(required.Amount));
    // Dividing by at least 1 keeps a required amount of 0 from putting infinity or NaN on the bar.
    _progressResourceSlider->SetValue(float(owned) / float(std::max(required.Amount, 1)));

    _isMissing = owned < required.Amount;
    // There are three cases. With enough owned, only the icon shows; with some missing and a price
    // above 0, a hint button and the buy button show; with some missing and no price, just the
    // other hint button.
    const bool canBuy = _isMissing && price.TotalPrice > 0;
    _enoughIcon->SetActive(!_isMissing);
    _hintButtonWithBuyButton->Object().SetActive(canBuy);
    _resourceBuyButton->Object().SetActive(canBuy);
    _hintButtonWithoutBuyButton->Object().SetActive(_isMissing && !canBuy);
    if (!canBuy) return;
    _costText->SetText(std::to_string(price.TotalPrice));
    _buyResourceImage->SetSprite(sprites.Get(NameOf(price.BuyResource)));
}

void WindowUpgradeRequirementItem::Find() {
    // The row can still be tapped when nothing is missing, and such a tap does nothing.
    if (_isMissing) OnFindClick.Invoke(_resource);
}

void WindowUpgradeMapObjectMediator::ShowStart() {
    const WindowUpgradeMapObjectData& data = Data();
    WindowUpgradeMapObjectView& view = Target();
    view.SetTitle(TitleOf(data.MapObjectType));
    view.BuildingIcon->SetSprite(ResourcesManager().Sprite().Get(data.MapObjectType));
    // The state is counted from 0 but shown from 1: state 0 with a maximum of 3 reads 1/3.
    view.UpgradeStateText->SetText(LocalizationKeys::UI::TXT_BUILDING_STAGE(
        std::to_string(data.CurrentStateId + 1) + "/" + std::to_string(data.MaxStateId)));
    view.ButtonLabel->SetText(ButtonText(data.Stage.KeyType));
    view.RewardLabelText->SetText(std::string(LocalizationKeys::UI::TXT_REWARD));
    const ResourceAmountModel& reward = data.Stage.Reward;
    // A reward of 0 hides the whole block, so its count and icon are left unset.
    view.Reward->SetActive(reward.Amount > 0);
    if (reward.Amount > 0) {
        view.RewardCount->SetText("x" + std::to_string(reward.Amount));
        view.RewardIcon->SetSprite(ResourcesManager().Sprite().Get(NameOf(reward.Resource)));
    }

    view.Later->SetActive(!data.Later.empty());
    ShowRewards(*view.LaterPool, data.Later, ResourcesManager().Sprite());

    UILinkStorageManager().Link(UILinkKey::Window_UpgradeMapObject_Build_Button, view.CompleteButton);
    Subscribe(view.CompleteButton->CLICK, on<&WindowUpgradeMapObjectMediator::CompleteClick>(this));
    Subscribe(GameValuesManager().All().UIChanged(),
              on<&WindowUpgradeMapObjectMediator::OnGameValuesChanged>(this));
    FillNecessaryResources();
}

// Gives all rows back to the pool and takes new ones instead of matching old rows to resources.
// Without the release, each change of a game value would add another full set.
void WindowUpgradeMapObjectMediator::FillNecessaryResources() {
    const AllGameValuesHandler& values = GameValuesManager().All();
    ComponentBasePoolFactory& rows = *Target().UpgradeRequirementItemPool;
    rows.ReleaseAllInstances();
    // Starting from true means that a stage that requires nothing can be completed at once.
    bool isAllThere = true;
    for (const ResourceAmountModel& required : Data().Stage.Resources) {
        const int owned = values.Get(required.Resource);
        isAllThere = isAllThere && owned >= required.Amount;
        auto* row = rows.Get<WindowUpgradeRequirementItem>();
        // The price is asked for the shortage alone: 3 owned of 5 asks for 2. With enough owned
        // the amount is 0 or less, and Show then ignores the price.
        row->Show(required, owned, PriceOf(DesignModelManager(), required.Resource, required.Amount - owned),
                  ResourcesManager().Sprite());
        row->OnFindClick.Add(on<&WindowUpgradeMapObjectMediator::FindMissingResource>(this));
        row->OnBuyClick.Add(on<&WindowUpgradeMapObjectMediator::BuyResource>(this));
    }
    Target().CompleteButton->Object().SetActive(isAllThere);
}

void WindowUpgradeMapObjectMediator::FindMissingResource(GameValue resource) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    // The lambda holds the resource by reference, so it has to run before this method returns.
    CloseAfter([&](const auto&) { LocationManager().Hint().FindResource(resource); });
}

void WindowUpgradeMapObjectMediator::BuyResource(GameValue resource) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    const auto& required = Data().Stage.Resources;
    // The resource comes from a row made from this same list, so the search finds it. Passing a
    // range of one entry keeps the purchase to the tapped resource; that entry holds the full
    // required amount, not the shortage.
    const auto wanted = std::ranges::find(required, resource, &ResourceAmountModel::Resource);
    BuyMissing(*this, {wanted, 1}, LocationOpenType::WindowUpgradeMapObject, {}, Confirmation::IfWanted);
}

// The button that leads here is shown only while every requirement is met, so the amounts are not
// compared again.
void WindowUpgradeMapObjectMediator::CompleteClick() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    CloseAfter([](const WindowUpgradeMapObjectData& data) {
        // The callback may be empty, and calling an empty one would throw if it is a standard
        // function.
        if (data.UpgradeCallback) data.UpgradeCallback();
    });
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialShellDinerRepair();
}

}  // namespace game
