/*
 * Keeps the HUD counters for currencies, energy, exploration points and the player's level in step
 * with the profile. OnMediate ties link keys to controls and adds the listeners: some rewrite the
 * numbers and bars, while those on OnValueAdded answer a gain. RecipientLinkKeys names the links
 * for which a counter is the recipient. One currency class serves both soft and hard currency, and
 * picks its differences from a table by its configured item. The bars set their range before their
 * value, as the maximum can change as well.
 */
#include "windows/hud/HUDCounters.h"

#include <algorithm>

#include "content/LocalizationKeys.h"
#include "content/ResourcesManager.h"
#include "content/audio/SoundController.h"
#include "content/resources/SpriteResources.h"
#include "engine/Engine.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/player/LocationExplorationPointsHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "ui/WindowsManager.h"
#include "ui/hud/HUDItemConfig.h"
#include "windows/data/WindowBankData.h"

namespace game {

static const Components<MainHUDAvatarMediator, MainHUDCurrencyMediator, MainHUDEnergyMediator,
                        MainHUDExplorationPointsMediator>
    components;

// --- currencies ---

struct MainHUDCurrencyMediator::Currency {
    HUDItem Item;
    // Pointer to the accessor of the currency's value, so the same code can listen to either
    // currency.
    AllGameValuesBased& (GameValuesManager::*Value)() const;
    UILinkKey Icon;
    SoundsUIName Sound;
    WindowBankTabType Tab;
    LocationOpenType OpenType;
};

const MainHUDCurrencyMediator::Currency& MainHUDCurrencyMediator::Kind() const {
    // Static, because callers keep references and even a span into the table after Kind has
    // returned.
    static constexpr Currency Currencies[] = {
        {HUDItem::MainHUDSoftCurrency, &game::GameValuesManager::Soft, UILinkKey::HUD_Soft_Currency_Icon,
         SoundsUIName::QV_Sound_UI_Receive_Soft, WindowBankTabType::Soft, LocationOpenType::SoftIcon},
        {HUDItem::MainHUDHardCurrency, &game::GameValuesManager::Hard, UILinkKey::HUD_Hard_Currency_Icon,
         SoundsUIName::QV_Sound_UI_Receive_Hard, WindowBankTabType::Hard, LocationOpenType::HardIcon},
    };
    // The comparison serves as the index: false is 0, the soft currency, and true is 1, the hard
    // one. The order of the rows therefore matters, and any item other than the hard currency gets
    // the first row.
    return Currencies[Config().Item == HUDItem::MainHUDHardCurrency];
}

void MainHUDCurrencyMediator::Bind(Binder& bind) {
    BaseRecipientListenerHudMediator::Bind(bind);
    bind("_label", _label);
}

std::span<const UILinkKey> MainHUDCurrencyMediator::RecipientLinkKeys() const {
    // A span of one key, pointing straight into the static table. It would dangle if Kind returned
    // a copy.
    return {&Kind().Icon, 1};
}

void MainHUDCurrencyMediator::OnMediate() {
    BaseRecipientListenerHudMediator::OnMediate();
    LinkControl(Kind().Icon, _icon);
    // The inner parentheses are needed, because a call binds tighter than the .* operator.
    AllGameValuesBased& value = (GameValuesManager().*Kind().Value)();
    value.UIChanged().Add(on<&MainHUDCurrencyMediator::OnUIChanged>(this));
    value.OnValueAdded().Add(on<&MainHUDCurrencyMediator::OnReceived>(this));
}

void MainHUDCurrencyMediator::OnUIChanged(int value) {
    _label->SetText(std::to_string(value));
}

void MainHUDCurrencyMediator::OnReceived(int) {
    PlayPunchAnimation();
    SoundController::PlaySound(Kind().Sound);
}

void MainHUDCurrencyMediator::OnClick() {
    // Closed first, so that a bank already open on another tab is opened again on the tab of this
    // currency.
    WindowsManager().Close(WindowType::UI_Window_Bank);
    WindowsManager().Open(WindowType::UI_Window_Bank,
                          std::make_shared<WindowBankData>(Kind().Tab, Kind().OpenType));
}

// --- energy ---

void MainHUDEnergyMediator::Bind(Binder& bind) {
    BaseRecipientListenerHudMediator::Bind(bind);
    bind("_valueText", _valueText)("_slider", _slider)("_energyFastBuyButton", _energyFastBuyButton);
}

std::span<const UILinkKey> MainHUDEnergyMediator::RecipientLinkKeys() const {
    // Static, since the returned span merely points at the array.
    static constexpr UILinkKey Keys[] = {UILinkKey::HUD_Energy_Icon};
    return Keys;
}

void MainHUDEnergyMediator::OnMediate() {
    BaseRecipientListenerHudMediator::OnMediate();
    // Both panel keys lead to this whole counter, while the icon has a key of its own.
    LinkControl(UILinkKey::HUD_Resources_Panel, this);
    LinkControl(UILinkKey::HUD_Energy_Panel, this);
    LinkControl(UILinkKey::HUD_Energy_Icon, _icon);
    // The maximum is a game value of its own, so the listeners on energy below would miss a change
    // of it.
    GameValuesManager().All().Changed().Add(on<&MainHUDEnergyMediator::OnValueChanged>(this));
    AllGameValuesBased& energy = GameValuesManager().Energy();
    energy.UIChanged().Add(on<&MainHUDEnergyMediator::OnUIChanged>(this));
    energy.OnValueAdded().Add(on<&MainHUDEnergyMediator::OnReceived>(this));
    _energyFastBuyButton->CLICK.Add(on<&MainHUDEnergyMediator::TryShowFastBuy>(this));
}

int MainHUDEnergyMediator::EnergyMax() const {
    return GameValuesManager().All().Get(GameValue::EnergyMax);
}

void MainHUDEnergyMediator::OnUIChanged(int value) {
    const int max = EnergyMax();
    // Remembered so that a new maximum can be drawn later without a new energy value.
    _shown = value;
    _slider->SetRange(0, float(max));
    // The maximum appears just while energy is below it: 30 of 50 reads 30/50, but 50 or 60 of 50
    // reads as the bare number.
    _valueText->SetText(value < max ? Format("{0}/{1}", value, max) : std::to_string(value));
    _slider->SetValue(float(value));
}

// A new level may raise the maximum.
void MainHUDEnergyMediator::OnValueChanged(GameValue type, int) {
    // Other game values arrive here too and are ignored. Drawing _shown again changes the maximum
    // but leaves the energy number as the player last saw it.
    if (type == GameValue::EnergyMax) OnUIChanged(_shown);
}

void MainHUDEnergyMediator::OnReceived(int) {
    PlayPunchAnimation();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Receive_Energy);
}

void MainHUDEnergyMediator::OnClick() {
    WindowsManager().Open(WindowType::UI_Window_EnergyBank,
                          std::make_shared<WindowEnergyBankData>(LocationOpenType::EnergyIcon));
}

void MainHUDEnergyMediator::OnSetInteractable(bool isInteractable) {
    ToggleButtons(isInteractable);
    // The fast buy button is a separate button of this counter, so it is switched together with
    // the others.
    _energyFastBuyButton->SetInteractable(isInteractable);
}

void MainHUDEnergyMediator::TryShowFastBuy() {
    if (!IsShown()) return;
    // Compares the stored energy and not the number on show. With a maximum of 50, the offer opens
    // at 49 and stays away at 50 or more.
    if (GameValuesManager().Energy().Value() >= EnergyMax()) return;
    // The second stage is closed, so that the offer begins again at the first.
    WindowsManager().Close(WindowType::UI_Window_EnergyFastBuy_SecondStage);
    WindowsManager().Open(WindowType::UI_Window_EnergyFastBuy_FirstStage);
}

// --- exploration points ---

void MainHUDExplorationPointsMediator::Bind(Binder& bind) {
    BaseRecipientListenerHudMediator::Bind(bind);
    bind("_label", _label)("_checkMark", _checkMark);
}

std::span<const UILinkKey> MainHUDExplorationPointsMediator::RecipientLinkKeys() const {
    static constexpr UILinkKey Keys[] = {UILinkKey::HUD_ExplorationPoints};
    return Keys;
}

void MainHUDExplorationPointsMediator::OnMediate() {
    BaseRecipientListenerHudMediator::OnMediate();
    LinkControl(UILinkKey::HUD_ExplorationPoints, _icon);
    AllGameValuesBased& points = GameValuesManager().ExplorationPoints();
    points.Changed().Add(on<&MainHUDExplorationPointsMediator::OnChanged>(this));
    points.OnValueAdded().Add(on<&MainHUDExplorationPointsMediator::OnReceived>(this));
    LocationExplorationPointsHandler& milestones = LocationManager().ExplorationPoints();
    // Claiming or unlocking a milestone can change whether all are completed, so both events
    // redraw the check mark.
    milestones.OnPointClaimed().Add(on<&MainHUDExplorationPointsMediator::Refresh>(this));
    milestones.OnPointUnlocked().Add(on<&MainHUDExplorationPointsMediator::Refresh>(this));
}

void MainHUDExplorationPointsMediator::Refresh() {
    // Reads the stored points instead of taking an argument, so events that carry no number can
    // use this method too.
    _label->SetText(std::to_string(GameValuesManager().ExplorationPoints().Value()));
    _checkMark->SetActive(LocationManager().ExplorationPoints().IsAllCompleted());
}

void MainHUDExplorationPointsMediator::OnReceived(int) {
    PlayPunchAnimation();
    SoundController::PlaySound(SoundsUIName::QV_Sound_UI_Receive_ExplorationPoints);
}

void MainHUDExplorationPointsMediator::OnClick() {
    WindowsManager().Open(WindowType::UI_Window_ExplorationPoints);
}

// --- avatar and level ---

void MainHUDAvatarMediator::Bind(Binder& bind) {
    BaseRecipientListenerHudMediator::Bind(bind);
    bind("_avatarIcon", _avatarIcon)("_level", _level)("_progressSlider", _progressSlider);
    bind("_experienceButton", _experienceButton);
    bind("_containerTooltip", _containerTooltip)("_tooltipLabel", _tooltipLabel);
}

std::span<const UILinkKey> MainHUDAvatarMediator::RecipientLinkKeys() const {
    // This counter answers for two keys, experience and avatar, and OnMediate ties them to two
    // different icons.
    static constexpr UILinkKey Keys[] = {UILinkKey::HUD_XP_Icon, UILinkKey::HUD_Avatar_Icon};
    return Keys;
}

void MainHUDAvatarMediator::OnMediate() {
    BaseRecipientListenerHudMediator::OnMediate();
    LinkControl(UILinkKey::HUD_Avatar_Panel, this);
    LinkControl(UILinkKey::HUD_Avatar_Icon, _avatarIcon);
    LinkControl(UILinkKey::HUD_XP_Icon, _icon);
    GameValuesManager().Level().UIChanged().Add(on<&MainHUDAvatarMediator::OnLevelChange>(this));
    GameValuesManager().Xp().UIChanged().Add(on<&MainHUDAvatarMediator::OnExperienceChange>(this));
    GameValuesManager().Xp().OnValueAdded().Add(on<&MainHUDAvatarMediator::OnReceived>(this));
    UserManager().OnAvatarChanged().Add(on<&MainHUDAvatarMediator::UpdateAvatar>(this));
    // Called once by hand, so that the picture does not wait for the next change of avatar.
    UpdateAvatar();
    _experienceButton->CLICK.Add(on<&MainHUDAvatarMediator::OnTooltipClicked>(this));
    // Has to stay below the listener for the level, as the label is written by OnLevelChange.
    GameValuesManager().Level().UpdateUIValue();
    _containerTooltip->SetActive(false);
}

int MainHUDAvatarMediator::RequiredExperience() const {
    const Link<GameLevelUp> level =
        DesignModelManager().GameObjectsSettings.GetLevelSettings(GameValuesManager().Level().Value());
    // A level without settings asks for 0, so the bar gets an empty range and the tooltip reports
    // nothing missing.
    return level ? level->RequiredResourceAmount : 0;
}

void MainHUDAvatarMediator::OnLevelChange(int level) {
    _level->SetText(std::to_string(level));
}

void MainHUDAvatarMediator::Refresh() {
    _progressSlider->SetRange(0, float(RequiredExperience()));
    _progressSlider->SetValue(float(GameValuesManager().Xp().Value()));
}

void MainHUDAvatarMediator::UpdateAvatar() {
    const GameValue avatar = UserManager().AvatarId();
    // Without a chosen avatar the picture already in place is kept.
    if (avatar != GameValue::None) _avatarIcon->SetSprite(ResourcesManager().Sprite().Get(NameOf(avatar)));
}

void MainHUDAvatarMediator::OnClick() {
    WindowsManager().Open(WindowType::UI_Window_Profile);
}

void MainHUDAvatarMediator::OnTooltipClicked() {
    // With 500 required and 320 earned, 180 are missing; with 520 earned the difference of -20 is
    // raised to 0.
    const int missing = std::max(RequiredExperience() - GameValuesManager().Xp().Value(), 0);
    _tooltipLabel->SetText(LocalizationKeys::UI::TXT_EARN_XP(missing));
    _containerTooltip->SetActive(true);
    // Restarts the countdown: after clicks at 0 and 0.6 seconds the tooltip hides at 1.6, where
    // the first delay would have hidden it at 1.
    _hidingTooltip.Kill();
    // Unscaled, so the delay does not stretch when game time is slowed.
    _hidingTooltip =
        Engine::Tweens().Delay(this, 1, [this] { _containerTooltip->SetActive(false); }).Unscaled();
}

}  // namespace game
