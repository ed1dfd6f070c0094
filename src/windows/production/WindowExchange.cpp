/*
 * Runs the window of a building that takes resources until a bar is full and rests during a
 * cooldown. A tap or a held press on an item reaches OnResourceTap, which hands the resource to
 * the building or explains in a tooltip why it cannot. The tap does not move the bar: events of
 * the building drive the bar, the reward effect and the switch between filling and resting.
 * Amounts are read when the items are spawned and then follow the player's values through
 * OnValueChanged. The items are pooled, so OnDisable clears what one use leaves on them.
 */
#include "windows/production/WindowExchange.h"

#include <algorithm>
#include <string>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/StringExtensions.h"
#include "content/Titles.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/input/PointerEvent.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/AnchoredPanel.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/RegisterWindow.h"
#include "windows/info/WindowPageInfo.h"

namespace game {

static const Windows<WindowExchangeMediator> windows;
static const Components<WindowExchangeItem> components;

// --- a resource ---

void WindowExchangeItem::Bind(Binder& bind) {
    Button::Bind(bind);
    bind("_icon", _icon)("_background", _background)("_amount", _amount);
    CLICK.Add(on<&WindowExchangeItem::OnClick>(this));
}

void WindowExchangeItem::Show(GameValue value, std::shared_ptr<const Sprite> picture) {
    _value = value;
    _icon->SetSprite(std::move(picture));
}

void WindowExchangeItem::SetAmount(int amount) {
    constexpr Color Some{1, 1, 1}, None{1, 0.45f, 0.4f};
    _amount->SetText(std::to_string(amount));
    _amount->SetTint(amount > 0 ? Some : None);
    // The switcher is optional, so an item without one shows its state by the tint alone.
    if (auto* marks = _amount->Object().Get<GroupSwitcher>()) marks->Switch(amount > 0);
}

// Press and release both start the repeating afresh. It can begin only when the shrinking, a
// quarter of a second long, is complete; a shorter touch kills that tween on release and stays a
// single click.
void WindowExchangeItem::SetPressed(bool pressed) {
    constexpr float Time = 0.25f, Size = 0.8f;
    constexpr Color Grey{0.5f, 0.5f, 0.5f};
    _isHeld = false;
    _delay = ClickDelay;
    _scaler = 1;
    _background->SetTint(pressed ? Grey : Color());
    _pressing.Kill();
    _pressing = Engine::Tweens().Scale(&Object(), pressed ? Size : 1, Time);
    if (pressed) _pressing.OnComplete([this] { _isHeld = true; });
}

void WindowExchangeItem::OnPointerDown(PointerEvent&) {
    SetPressed(true);
}

void WindowExchangeItem::OnPointerUp(PointerEvent& pointer) {
    // Has to be read before SetPressed puts _scaler back to 1. A press that has repeated already
    // clicked in OnUpdate and must not give one more click on release.
    const bool hasRepeated = _scaler > 1;
    SetPressed(false);
    if (!hasRepeated && !pointer.IsCancelled) CLICK.Invoke();
}

void WindowExchangeItem::OnUpdate() {
    if (!_isHeld) return;
    _delay -= Engine::Frame().Delta();
    if (_delay > 0) return;
    // Each repeat shortens the wait for the next. The first gives ClickDelay / 1.05; at the
    // fifteenth the factor would be about 2.08, so it stops at 2 and the wait stays at half of
    // ClickDelay.
    _scaler = std::clamp(_scaler * 1.05f, 1.f, 2.f);
    _delay = ClickDelay / _scaler;
    CLICK.Invoke();
}

void WindowExchangeItem::OnDisable() {
    // The tween is killed before the scale is reset, or it would go on shrinking the item. The
    // listeners of OnItemClick go too, because SpawnItems adds one each time it takes an item, and
    // a reused item would otherwise report a tap twice.
    _pressing.Kill();
    _isHeld = false;
    _background->SetTint({});
    Object().SetLocalScale({1, 1});
    OnItemClick.RemoveAll();
}

// --- the window ---

void WindowExchangeView::Bind(Binder& bind) {
    BaseWindowView::Bind(bind);
    bind("_items", Items)("_fillSlider", FillSlider)("_cooldownHolder", CooldownHolder);
    bind("_cooldownSlider", CooldownSlider)("_timer", TimerText);
    bind("_rewardImage", RewardImage)("_rewardAmount", RewardAmount);
    bind("_skipButton", SkipButton)("_skipAmount", SkipAmount)("_skipImage", SkipImage);
    bind("_tooltip", Tooltip)("_tooltipTitle", TooltipTitle)("_infoButton", InfoButton);
    bind("_worker", Worker)("_skinView", SkinViewComponent);
}

void WindowExchangeMediator::ShowStart() {
    using This = WindowExchangeMediator;
    // Everything below reads from the building, so without one the window closes at once.
    if (!Data().MapObject) return CloseSelf();
    WindowExchangeView& view = Target();
    MapObjectBuildingExchange& building = Building();
    const SpriteResources& sprites = ResourcesManager().Sprite();
    const ResourceAmountModel reward = building.RewardResource();
    view.SetTitle(TitleOf(building.Type()));
    view.RewardImage->SetSprite(sprites.Get(NameOf(reward.Resource)));
    view.RewardAmount->SetText("x" + std::to_string(reward.Amount));
    const bool canBeSpedUp = building.Booster() != GameValue::None;
    view.SkipButton->Object().SetActive(canBeSpedUp);
    if (canBeSpedUp) view.SkipImage->SetSprite(sprites.Get(NameOf(building.Booster())));
    view.Tooltip->SetActive(false);
    view.Worker->SetSkin(building.CharacterSkin());
    view.SkinViewComponent->Init(building, LocationManager().BuildingSkin(), WindowsManager());
    // UpdateSlider divides by this maximum, so the range has to be set before the first change of
    // the fill value arrives.
    view.FillSlider->SetRange(0, 100);
    view.FillSlider->SetValue(building.ExchangeFillValue());
    view.CooldownSlider->SetRange(0, float(building.TotalCooldownDuration()));
    SpawnItems();
    // Called by hand once to fill the label of the skip button, which otherwise gets its text only
    // when the amount of the booster changes.
    OnValueChanged(building.Booster(), GameValuesManager().All().GetUI(building.Booster()));
    ToggleCooldown(building.IsCooldownTimerActive());
    ShowTime();

    Subscribe(view.SkipButton->CLICK, on<&This::SkipCooldown>(this));
    Subscribe(view.InfoButton->CLICK, on<&This::OpenInfoPopUp>(this));
    Subscribe(building.OnSecondTickCallback(), on<&This::ShowTime>(this));
    Subscribe(LocationManager().Input().OnPointerDeselect, on<&This::CloseSelf>(this));
    Subscribe(building.OnExchangeFillValueChange, on<&This::UpdateSlider>(this));
    Subscribe(building.OnCooldownToggle, on<&This::ToggleCooldown>(this));
    Subscribe(building.OnExchangeFilled, on<&This::OnExchangeComplete>(this));
    Subscribe(GameValuesManager().All().UIChanged(), on<&This::OnValueChanged>(this));
}

void WindowExchangeMediator::HideStart() {
    // The tween writes to the slider and must not go on once the window is hidden.
    _filling.Kill();
    Target().Worker->Rest();
    Target().Items->ReleaseAllInstances();
}

void WindowExchangeMediator::SpawnItems() {
    Target().Items->ReleaseAllInstances();
    WindowExchangeItem* last = nullptr;
    for (const GameValue value : Building().ExchangeableResources()) {
        last = Target().Items->Get<WindowExchangeItem>();
        last->Show(value, ResourcesManager().Sprite().Get(NameOf(value)));
        last->SetAmount(GameValuesManager().All().GetUI(value));
        last->OnItemClick.Add(on<&WindowExchangeMediator::OnResourceTap>(this));
    }
    // Stays null when the building takes no resources, and then there is nothing to link.
    if (last)
        UILinkStorageManager().Link(UILinkKey::Window_Exchange_LastResource_Button,
                                    Ref<WindowExchangeItem>(last));
}

void WindowExchangeMediator::OnValueChanged(GameValue value, int amount) {
    if (value == Building().Booster()) Target().SkipAmount->SetText(std::to_string(amount) + "/1");
    for (auto* item : Target().Items->Object().GetAllInChildren<WindowExchangeItem>()) {
        if (item->Value() == value) item->SetAmount(amount);
    }
}

// --- giving ---

void WindowExchangeMediator::OnResourceTap(GameValue resource) {
    WindowExchangeView& view = Target();
    const bool isResting = Building().IsCooldownTimerActive();
    // Get decides here, while the items display GetUI, so the number on an item is not the one
    // that is tested.
    if (GameValuesManager().All().Get(resource) > 0 && !isResting) {
        view.Tooltip->SetActive(false);
        return Building().TryAddFillAmount(resource);
    }
    // A held item comes here again with each repeat. The sound plays only while the tooltip is
    // closed, so holding does not play it over and over.
    if (!view.Tooltip->IsActive()) SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    for (const auto* item : view.Items->Object().GetAllInChildren<WindowExchangeItem>()) {
        if (item->Value() != resource) continue;
        // The rest takes precedence: during it the tooltip says so even for a resource the player
        // has none of. Otherwise it names the resource that is lacking.
        view.TooltipTitle->SetText(isResting
                                       ? StringExtensions::Localize("TXT_EXCHANGE_RESTS", LocalesCategory::UI)
                                       : TitleOf(NameOf(resource)));
        view.Tooltip->SetActive(true);
        PlaceAbove(*view.Tooltip, item->Object());
    }
}

void WindowExchangeMediator::UpdateSlider(float value) {
    constexpr float WholeTime = 2;
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Exchange_Fill_Progressbar);
    _filling.Kill();
    Slider& slider = *Target().FillSlider;
    // The bar fills at a constant speed, 2 seconds for the whole of it, so going from 40 to 65
    // takes 25 * 2 / 100 = 0.5 seconds. It starts from what the slider shows now, so a new value
    // takes over from a running fill. A lower value gives a time of 0.
    const float time = std::max(value - slider.Value(), 0.f) * WholeTime / slider.Max();
    _filling =
        Engine::Tweens().To(&slider, &Slider::Value, &Slider::SetValue, value, time).With(Ease::Linear);
}

void WindowExchangeMediator::OnExchangeComplete() {
    const ResourceAmountModel reward = Building().RewardResource();
    FlyingEffectsManager().RewardsEffect().PlayEffect(
        reward.Resource, reward.Amount, {LocationOpenType::WindowExchange, Building().DesignName()},
        UIAnchor::Control(Target().RewardImage->Object()));
}

// --- the rest ---

void WindowExchangeMediator::ToggleCooldown(bool isOn) {
    WindowExchangeView& view = Target();
    // Has to look at CooldownHolder before it is switched below, as its old state tells whether a
    // break was being shown.
    if (!isOn && view.CooldownHolder->IsActive()) view.Tooltip->SetActive(false);  // the break is over
    view.FillSlider->Object().SetActive(!isOn);
    view.CooldownHolder->SetActive(isOn);
    if (isOn) {
        view.Worker->Rest();
    } else {
        view.Worker->Work(Building().CharacterAnimation(),
                          ResourcesManager().Sprite().Get(NameOf(Building().RewardResource().Resource)));
    }
}

void WindowExchangeMediator::ShowTime() {
    const int seconds = std::max(Building().GetTimeLeft(), 0);
    Target().TimerText->SetText(std::string(LocalizationKeys::UI::TXT_EXCHANGE_COOLDOWN) + "  " +
                                TimeFormatManager().FormatLeft(seconds));
    Target().CooldownSlider->SetValue(float(seconds));
}

void WindowExchangeMediator::SkipCooldown() {
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Button_1);
    Target().Tooltip->SetActive(false);
    // Nothing is redrawn here: when the break ends, OnCooldownToggle calls ToggleCooldown, which
    // brings the bar back and sets the worker going.
    Building().TrySkipCooldown();
}

void WindowExchangeMediator::OpenInfoPopUp() {
    OpenWindowAbove(WindowType::UI_Window_Exchange_Info,
                    std::make_shared<WindowPageInfoData>("TXT_EXCHANGE_BUILDING_"));
}

}  // namespace game
