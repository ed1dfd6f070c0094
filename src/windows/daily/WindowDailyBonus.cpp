/*
 * Shows the daily rewards as boxes and hands out the one that is due, then announces a gift box if
 * the claim brought one. A tap or the closing of the window leads to TryClaimReward, whose
 * callback passes through Claimed to a reward window. A gift box is held in _giftBox until
 * HideStart opens the congratulations window with it, and that window gives it out when it closes
 * in turn. The call to CheckDailyBonus is put off to the end of whichever path was taken.
 */
#include "windows/daily/WindowDailyBonus.h"

#include <utility>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/GameValuesBufferDataHandler.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "core/managers/ManagersContexts.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/DailyBonusManager.h"
#include "profile/RateUsManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/rewards/WindowReward.h"

namespace game {

static const Windows<WindowDailyBonusCongratulationsMediator, WindowDailyBonusMediator> windows;
static const Components<WindowDailyBonusBoxItem> components;

using Keys = LocalizationKeys::UI;

namespace {

// The day travels in the source as text, and an omitted taken is passed on as an empty function.
std::shared_ptr<WindowRewardData> RewardOf(int day, std::vector<ResourceAmountModel> rewards,
                                           std::function<void()> taken = {}) {
    return std::make_shared<WindowRewardData>(
        std::move(rewards), RewardSource{LocationOpenType::LocationDailyBonus, std::to_string(day)},
        std::move(taken));
}

}  // namespace

// --- a box ---

void WindowDailyBonusBoxItem::Bind(Binder& bind) {
    bind("_button", _button)("_checkMark", _checkMark);
    bind("_unavailableIndicator", _unavailableIndicator)("_selectedIndicator", _selectedIndicator);
    bind("_unavailableSkinFirst", _unavailableSkinFirst)("_unavailableSkinSecond", _unavailableSkinSecond);
    bind("_selectedBox", _selectedBox)("_completedBox", _completedBox);
    bind("_completedIndicator", _completedIndicator)("_orderText", _orderText);
    bind("_orderUnavailableText", _orderUnavailableText);
    bind("_timerHolder", _timerHolder)("_timerText", _timerText);
    _button->CLICK.Add(on<&WindowDailyBonusBoxItem::OnClick>(this));
}

void WindowDailyBonusBoxItem::OnDisable() {
    // Boxes are pooled and only the due day's box gets a listener, so one left behind would let a
    // reused box claim for another day.
    _onButtonClick.RemoveAll();
}

void WindowDailyBonusBoxItem::SetDay(int day, DailyBonusItemType type) {
    const std::string text = std::string(Keys::TXT_DAY) + " " + std::to_string(day);
    _orderText->SetText(text);
    _orderUnavailableText->SetText(text);
    // A reused box may still show the timer from ShowTimer, so the day label is put back here.
    _orderUnavailableText->Object().SetActive(true);
    _timerHolder->SetActive(false);
    // Even days wear the first skin and odd ones the second, and the other pictures copy its
    // sprite: day 4 takes it from _unavailableSkinFirst.
    _unavailableSkinFirst->SetActive(day % 2 == 0);
    _unavailableSkinSecond->SetActive(day % 2 != 0);
    SetBox((day % 2 == 0 ? _unavailableSkinFirst : _unavailableSkinSecond)->Get<Image>()->GetSprite());
    SetType(type);
}

void WindowDailyBonusBoxItem::SetGift(const std::shared_ptr<const Sprite>& gift) {
    // Both skins get the gift, so it shows whichever one SetDay has turned on.
    for (const Ref<SceneObject>& skin : {_unavailableSkinFirst, _unavailableSkinSecond})
        skin->Get<Image>()->SetSprite(gift);
    SetBox(gift);
}

void WindowDailyBonusBoxItem::SetBox(const std::shared_ptr<const Sprite>& box) {
    _selectedBox->SetSprite(box);
    _completedBox->SetSprite(box);
}

void WindowDailyBonusBoxItem::SetType(DailyBonusItemType type) {
    // Just one of the three indicators is on. The check mark goes with Completed, and _orderText
    // is hidden for Unavailable, which has a label of its own.
    _checkMark->SetActive(type == DailyBonusItemType::Completed);
    _completedIndicator->SetActive(type == DailyBonusItemType::Completed);
    _selectedIndicator->SetActive(type == DailyBonusItemType::Active);
    _unavailableIndicator->SetActive(type == DailyBonusItemType::Unavailable);
    _orderText->Object().SetActive(type != DailyBonusItemType::Unavailable);
}

void WindowDailyBonusBoxItem::ShowTimer() {
    _timerHolder->SetActive(true);
    _orderUnavailableText->Object().SetActive(false);
}

// --- the days ---

void WindowDailyBonusView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_defaultBoxPoolFactory", DefaultBoxPoolFactory)("_specialBoxPoolFactory", SpecialBoxPoolFactory);
    bind("_tooltipHandler", TooltipHandler);
}

void WindowDailyBonusMediator::ShowStart() {
    _isClaimed = false;
    CreateDailyItems();
    Target().TooltipHandler->SetTitle(std::string(Keys::TITLE_DR_GIFT_BOX));
    Target().TooltipHandler->SetDescription(std::string(Keys::TXT_DR_GIFT_BOX));
    Subscribe(DailyBonusManager().OnSecondTickCallback(), on<&WindowDailyBonusMediator::OnSecondTick>(this));
}

void WindowDailyBonusMediator::CreateDailyItems() {
    constexpr int Special = 5;
    Target().DefaultBoxPoolFactory->ReleaseAllInstances();
    Target().SpecialBoxPoolFactory->ReleaseAllInstances();
    // The boxes have just gone back to their pools, so the old one must not be used. This stays
    // null when the due day is the last.
    _nextItem = nullptr;
    const int days = DesignModelManager().DailyBonusSettings.DaysCount();
    for (int day = 1; day <= days; ++day) {
        // With 7 days, days 5 and 7 come from the special pool and the others from the default
        // one.
        ComponentBasePoolFactory& pool = day % Special == 0 || day == days ? *Target().SpecialBoxPoolFactory
                                                                           : *Target().DefaultBoxPoolFactory;
        auto* box = pool.Get<WindowDailyBonusBoxItem>(size_t(day - 1));
        const DailyBonusItemType type = GetItemType(day);
        box->SetDay(day, type);
        if (const auto& gift = DesignModelManager().DailyBonusSettings.GetDaySettings(day)->FinalReward)
            box->SetGift(ResourcesManager().Sprite().Get(gift->AssetName));
        if (type == DailyBonusItemType::Active)
            box->OnButtonClick().Add(on<&WindowDailyBonusMediator::OnItemButtonPress>(this));
        // Days up to the current order are completed: at 3, day 4 is due and day 5 is the next,
        // the one to carry the countdown.
        if (day == DailyBonusManager().CurrentDailyRewardOrder() + 2) _nextItem = box;
    }
}

DailyBonusItemType WindowDailyBonusMediator::GetItemType(int day) const {
    const int next = DailyBonusManager().CurrentDailyRewardOrder() + 1;
    if (day == next) return DailyBonusItemType::Active;
    return day < next ? DailyBonusItemType::Completed : DailyBonusItemType::Unavailable;
}

void WindowDailyBonusMediator::OnItemButtonPress(WindowDailyBonusBoxItem* box) {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    DailyBonusManager().TryClaimReward(
        [this, box](std::vector<ResourceAmountModel> rewards, const Link<Resource>& giftBox) {
            _isClaimed = true;
            const auto reward = Claimed(std::move(rewards), giftBox);
            reward->Box = UIAnchor::Control(box->Picture());
            OpenWindowAbove(WindowType::UI_Window_Rewards, reward);
        });
    box->SetType(DailyBonusItemType::Completed);
    if (_nextItem) _nextItem->ShowTimer();
}

std::shared_ptr<WindowRewardData> WindowDailyBonusMediator::Claimed(std::vector<ResourceAmountModel> rewards,
                                                                    const Link<Resource>& giftBox) {
    const int day = DailyBonusManager().CurrentDailyRewardOrder();
    if (giftBox) {
        _giftBox = std::make_shared<WindowDailyBonusCongratulationsData>(
            DesignModelExtension::ToModel(giftBox, 1), day);
        // The gift box is made pending at once, though its window opens only after this one
        // closes; OnRequest ignores a repeat.
        _giftBox->OnRequest(Managers());
    }
    const auto onTaken = [this, day, hasGiftBox = bool(giftBox)] {
        // With a gift box the congratulations window makes the rating check later, so here it is
        // enough to close. Without one, a window that is still open leaves the check to its
        // HideStart, and it is made here only once the window is no longer open.
        if (hasGiftBox) return CloseSoon();
        if (Status() != StatusWindow::Open) RateUsManager().CheckDailyBonus(day);
    };
    return RewardOf(day, std::move(rewards), whileAlive(this, onTaken));
}

// Closes after a second, since the gift box is announced only when this window has gone.
void WindowDailyBonusMediator::CloseSoon() {
    if (Status() == StatusWindow::Open)
        _closing = Engine::Tweens().Delay(this, 1, on<&WindowDailyBonusMediator::CloseSelf>(this)).Unscaled();
}

void WindowDailyBonusMediator::OnSecondTick(int seconds) {
    if (DailyBonusManager().IsGiftCanClaim()) return CreateDailyItems();  // the next day has come
    if (_nextItem) _nextItem->SetTimerText(TimeFormatManager().FormatLeft(seconds));
}

void WindowDailyBonusMediator::HideStart() {
    // The player may close the window before the second is up, and the delay must not then close
    // it again.
    _closing.Kill();
    Target().DefaultBoxPoolFactory->ReleaseAllInstances();
    Target().SpecialBoxPoolFactory->ReleaseAllInstances();
    // Collects a gift that was not tapped. The test of _giftBox below sees what this claim brought
    // only if the callback has run by then.
    DailyBonusManager().TryClaimReward(
        [this](std::vector<ResourceAmountModel> rewards, const Link<Resource>& giftBox) {
            WindowsManager().Open(WindowType::UI_Window_Rewards, Claimed(std::move(rewards), giftBox));
        });
    if (_giftBox) {
        // The exchange empties the field, so the same gift box is not announced twice.
        WindowsManager().Open(WindowType::UI_Window_DailyBonusCongratulations,
                              std::exchange(_giftBox, nullptr));
    } else if (_isClaimed) {
        // A tap without a gift box ends here; the claim just above does not set _isClaimed and has
        // its check in Claimed.
        RateUsManager().CheckDailyBonus(DailyBonusManager().CurrentDailyRewardOrder());
    }
}

// --- the gift box ---

void WindowDailyBonusCongratulationsData::OnRequest(ManagersContexts& managers) {
    // The exchange returns the old flag: false on the first call, which adds the pending entry,
    // and true from then on, which adds nothing.
    if (!std::exchange(_isPending, true))
        managers.FlyingEffectsManager->BufferData().AddPending({&Resource, 1});
}

void WindowDailyBonusCongratulationsData::OnDropped(ManagersContexts& managers) {
    // Settles the pending entry by crediting it, where the window's HideStart removes it instead.
    managers.FlyingEffectsManager->BufferData().CreditPending({&Resource, 1});
}

void WindowDailyBonusCongratulationsView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_button", ConfirmButton)("_picture", Picture);
}

void WindowDailyBonusCongratulationsMediator::ShowStart() {
    Target().Picture->SetSprite(ResourcesManager().Sprite().Get(NameOf(Data().Resource.Resource)));
    Subscribe(Target().ConfirmButton->CLICK, on<&WindowDailyBonusCongratulationsMediator::Close>(this));
}

void WindowDailyBonusCongratulationsMediator::HideStart() {
    // The pending entry is withdrawn before the reward window is handed the same resource, so the
    // gift box does not stand in both places.
    FlyingEffectsManager().BufferData().RemovePending({&Data().Resource, 1});
    const auto onTaken = [this, day = Data().DayId] { RateUsManager().CheckDailyBonus(day); };
    WindowsManager().Open(WindowType::UI_Window_Rewards,
                          RewardOf(Data().DayId, {Data().Resource}, whileAlive(this, onTaken)));
}

}  // namespace game
