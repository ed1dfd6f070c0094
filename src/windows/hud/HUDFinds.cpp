/*
 * Runs the HUD items for dynamite, gift boxes and treasure bonuses. Each subscribes in OnMediate
 * to the values or location data it shows, and its handlers filter out what concerns other items
 * before they touch the labels. Dynamite also follows the drag of its picture: once the finger
 * leaves the zone, the drag is handed to the placement code, and the picture stays locked until
 * the stick explodes or is cancelled. Gifts compare each new total with the last one to tell a
 * gain from a loss. One bonus class serves both the counted and the timed item.
 */
#include "windows/hud/HUDFinds.h"

#include <algorithm>
#include <memory>

#include "content/LocalizationKeys.h"
#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/input/Input.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/HUDManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/HUDBehavioursHandler.h"
#include "ui/hud/HUDItemConfig.h"
#include "ui/widgets/MovableImage.h"
#include "windows/location/MapObjectPlacing.h"
#include "windows/location/WindowBuildingPlacement.h"

namespace game {

static const Components<MainHUDDynamiteMediator, MainHUDGiftMediator, MainHUDTreasureBonusMediator>
    components;

namespace {

void ShowNote(TooltipManager& tooltips, const Ref<Image>& icon, std::string text) {
    tooltips.Open(TooltipType::UI_Window_Flynote,
                  {.Anchor = UIAnchor::Control(icon->Object()), .Text = std::move(text)});
}

}  // namespace

// --- dynamite ---

void MainHUDDynamiteMediator::Bind(Binder& bind) {
    BaseRecipientListenerHudMediator::Bind(bind);
    bind("_icon", _moveImage)("_buttons", _moveZone)("_countLabel", _countLabel);
    bind("_activeCounterBackground", _activeCounterBackground);
    bind("_emptyCounterBackground", _emptyCounterBackground);
}

std::span<const UILinkKey> MainHUDDynamiteMediator::RecipientLinkKeys() const {
    // The array is static because the returned span merely points at it; a local array would be
    // gone by the time the caller reads it.
    static constexpr UILinkKey Keys[] = {UILinkKey::HUD_Boom_Button};
    return Keys;
}

void MainHUDDynamiteMediator::OnMediate() {
    using This = MainHUDDynamiteMediator;
    BaseRecipientListenerHudMediator::OnMediate();
    LinkControl(UILinkKey::HUD_Dynamit_MovableObject, _moveImage);
    GameValuesManager().All().UIChanged().Add(on<&This::OnDynamiteAmountChanged>(this));
    GameValuesManager().All().OnResourceAdded().Add(on<&This::OnReceived>(this));
    LocationManager().DataHandler().OnDynamiteExplode.Add(on<&This::OnDynamiteExplode>(this));
    // The subscriptions tell of changes, so the stock already held has to be drawn once here.
    Refresh();
}

bool MainHUDDynamiteMediator::HasDynamite() const {
    // The label is fed from GetUI and this test from IsEnough, so the number on display is not
    // what decides between placing a stick and opening the window for more.
    return GameValuesManager().All().IsEnough(GameValue::Dynamite, 1);
}

void MainHUDDynamiteMediator::Refresh() {
    OnDynamiteAmountChanged(GameValue::Dynamite, GameValuesManager().All().GetUI(GameValue::Dynamite));
}

void MainHUDDynamiteMediator::OnDynamiteAmountChanged(GameValue value, int amount) {
    if (value != GameValue::Dynamite) return;
    // A stock of 3 reads "3" on the active background, while 0 or less reads "+" on the empty one.
    // The two conditions are opposites, so exactly one background is on.
    _countLabel->SetText(amount > 0 ? std::to_string(amount) : "+");
    _activeCounterBackground->SetActive(amount > 0);
    _emptyCounterBackground->SetActive(amount <= 0);
}

void MainHUDDynamiteMediator::OnReceived(GameValue value, int) {
    if (value != GameValue::Dynamite) return;
    PlayPunchAnimation();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Item_Received);
}

// Hiding has reset the picture: nobody listens to its drag any more, and it can be moved.
void MainHUDDynamiteMediator::OnShow() {
    _moveImage->OnImageDrag().Add(on<&MainHUDDynamiteMediator::OnDynamiteDrag>(this));
    // A stick that is still on the map keeps the picture locked, even when the HUD was hidden and
    // shown again in between.
    _moveImage->SetCanMove(!_placed);
}

void MainHUDDynamiteMediator::OnSetInteractable(bool isInteractable) {
    // Both conditions have to hold. Making the HUD interactable again must not free the picture
    // while a stick is placed, or a second one could be dragged out.
    _moveImage->SetCanMove(isInteractable && !_placed);
}

void MainHUDDynamiteMediator::OnClick() {
    if (HasDynamite()) {
        ShowNote(TooltipManager(), _icon, LocalizationKeys::UI::TXT_FLYNOTE_DYNAMITE);
    } else {
        WindowsManager().Open(WindowType::UI_Window_MoreTNT);
    }
}

void MainHUDDynamiteMediator::OnDynamiteDrag(PointerEvent& finger) {
    if (_moveZone->ContainsScreen(finger.Position)) return;
    if (!HasDynamite()) {
        // With no stock the press is ended by hand before the window opens. Both targets are taken
        // from the finger so that it stops driving the picture, and the picture still gets its Up
        // event to finish the press. The exchange empties PressTarget first, so a handler of Up
        // already finds it cleared.
        const Ref<SceneObject> picture = std::exchange(finger.PressTarget, {});
        finger.DragTarget = {};
        if (picture) Input::Execute(picture.Get(), finger, PointerKind::Up);
        WindowsManager().Open(WindowType::UI_Window_MoreTNT);
        return;
    }
    auto data = std::make_shared<WindowBuildingPlacementData>();
    data->OpenType = LocationOpenType::TNTIcon;
    // A cancelled placement needs the same clean-up as an explosion: forget the stick and unlock
    // the picture.
    data->OnCancel = on<&MainHUDDynamiteMediator::OnDynamiteExplode>(this);
    PlaceFromWindow(LocationManager(), "Dynamite_1", finger, data);
    // Read after the call, since the placement data is shared with it. If MapObject is empty then,
    // the picture stays movable.
    _placed = data->MapObject;
    _moveImage->SetCanMove(!_placed);
}

void MainHUDDynamiteMediator::OnDynamiteExplode() {
    _placed = {};
    _moveImage->SetCanMove(true);
}

// --- gifts ---

void MainHUDGiftMediator::Bind(Binder& bind) {
    BaseRecipientListenerHudMediator::Bind(bind);
    bind("_badge", _badge)("_badgeLabel", _badgeLabel);
}

std::span<const UILinkKey> MainHUDGiftMediator::RecipientLinkKeys() const {
    static constexpr UILinkKey Keys[] = {UILinkKey::HUD_Gift_Button};
    return Keys;
}

void MainHUDGiftMediator::OnMediate() {
    BaseRecipientListenerHudMediator::OnMediate();
    // The order matters: GetActiveCount sums over this list, and the total has to be stored before
    // the subscription so that the first change is compared with the current stock and not with 0.
    _giftBoxValues = LocationManager().MapObjectSettings().GetGiftBoxResourceValues();
    _currentGiftItemsCanPlaced = GetActiveCount();
    GameValuesManager().All().Changed().Add(on<&MainHUDGiftMediator::OnGameValueChanged>(this));
    GameValuesManager().All().OnResourceAdded().Add(on<&MainHUDGiftMediator::OnReceived>(this));
    // Gifts already held at the start do not light the badge; it waits for a change or a tap.
    ShowCounter("", false);
}

int MainHUDGiftMediator::GetActiveCount() const {
    int count = 0;
    // Negative amounts count as none, so 2, -1 and 3 give 5 and one value cannot eat into another.
    for (const GameValue gift : _giftBoxValues)
        count += std::max(GameValuesManager().All().Get(gift), 0);
    return count;
}

void MainHUDGiftMediator::ShowCounter(std::string_view text, bool isShown) {
    _badgeLabel->SetText(text);
    _badge->SetActive(isShown);
}

void MainHUDGiftMediator::OnGameValueChanged(GameValue value, int) {
    if (!Contains(_giftBoxValues, value)) return;
    const int count = GetActiveCount();
    // Stores the new total and keeps the old one for the comparison. From 2 to 3 the badge shows
    // "!", from 3 to 2 it shows "2", and from 1 to 0 it is hidden. An unchanged total leaves the
    // badge as it was.
    const int before = std::exchange(_currentGiftItemsCanPlaced, count);
    if (count == before) return;
    ShowCounter(count > before ? "!" : std::to_string(count), count > 0);
    if (count > before) HUDManager().Behaviours().CheckAppearanceNow();
}

void MainHUDGiftMediator::OnReceived(GameValue value, int) {
    if (!Contains(_giftBoxValues, value)) return;
    PlayPunchAnimation();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Item_Received);
}

void MainHUDGiftMediator::OnClick() {
    const int count = _currentGiftItemsCanPlaced;
    if (count == 0) {
        ShowNote(TooltipManager(), _icon, LocalizationKeys::UI::TXT_FLYNOTE_GIFT_BOX_EMPTY);
        return;
    }
    // A tap replaces the "!" with the number, and a single gift needs none: 3 shows "3", 1 hides
    // the badge.
    ShowCounter(std::to_string(count), count > 1);
    WindowsManager().Open(WindowType::UI_Window_GiftBox);
}

// --- bonuses from treasures ---

void MainHUDTreasureBonusMediator::Bind(Binder& bind) {
    BaseHUDMediator::Bind(bind);
    bind("_label", _label)("_containerTooltip", _containerTooltip)("_tooltipLabel", _tooltipLabel);
}

bool MainHUDTreasureBonusMediator::IsForAWhile() const {
    // The configured item decides which kind this instance is, and with it the event, the label
    // and the tooltip text.
    return Config().Item == HUDItem::MainHUDTreasureBonusTime;
}

void MainHUDTreasureBonusMediator::OnMediate() {
    using This = MainHUDTreasureBonusMediator;
    LocationTreasureBonusHandler& bonus = LocationManager().TreasureBonus();
    if (IsForAWhile()) {
        bonus.OnTimerUpdated().Add(on<&This::OnTimerChange>(this));
    } else {
        bonus.OnBonusUpdated().Add(on<&This::OnBonusUpdated>(this));
    }
    _containerTooltip->SetActive(false);
}

void MainHUDTreasureBonusMediator::Refresh() {
    // The timed kind gets its label and its hiding from OnTimerChange, which is handed the time
    // left.
    if (IsForAWhile()) return;
    const LocationTreasureBonusHandler& bonus = LocationManager().TreasureBonus();
    _label->SetText(std::to_string(bonus.GetLimitedBonusCount()));
    if (IsShown() && !bonus.HasActiveCounterBonus()) Hide();
}

void MainHUDTreasureBonusMediator::OnBonusUpdated() {
    _hidingTooltip.Complete();  // the number of uses left that it tells is no longer true
    Refresh();
}

void MainHUDTreasureBonusMediator::OnTimerChange(int timeLeft) {
    // Time that has run below zero is shown as zero.
    _label->SetText(TimeFormatManager().FormatLeft(std::max(timeLeft, 0)));
    if (IsShown() && !LocationManager().TreasureBonus().HasActiveTimerBonus()) Hide();
}

void MainHUDTreasureBonusMediator::OnClick() {
    // Taps are ignored while the tooltip is up, so they neither restart its delay nor rewrite its
    // text.
    if (_hidingTooltip.IsRunning()) return;
    const LocationTreasureBonusHandler& bonus = LocationManager().TreasureBonus();
    // Starts at 0 so that the text has a defined number to show if no active bonus is found.
    int discount = 0;
    bonus.TryGetActiveBonus(discount);
    _tooltipLabel->SetText(
        IsForAWhile() ? LocalizationKeys::UI::TXT_BONUS_LIMITED_TIME(discount)
                      : LocalizationKeys::UI::TXT_BONUS_LIMITED_USES(discount, bonus.GetLimitedBonusCount()));
    _containerTooltip->SetActive(true);
    _hidingTooltip =
        Engine::Tweens().Delay(this, 2, [this] { _containerTooltip->SetActive(false); }).Unscaled();
}

}  // namespace game
