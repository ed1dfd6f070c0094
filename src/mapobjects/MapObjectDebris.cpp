/*
 * Clears debris state by state against payment. One tap selects the debris and shows its price and
 * the neighbours', the next sends a character, and RemoveDebris settles the payment on arrival.
 * FullDamage then moves on to the next state, while NotFullDamage records a part payment. From
 * sending to settling the terms are held in _deal, with a promise on the free removal or bonus
 * they use, so each way out has to pass through EndDeal. Dynamite comes in through DealDamage and
 * shares the two damage methods, but without any payment.
 */
#include "mapobjects/MapObjectDebris.h"

#include <algorithm>

#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/LocationCharacterHandler.h"
#include "characters/LocationPetHandler.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/audio/SoundController.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "quests/BlockedMapObjectHandler.h"
#include "quests/QuestManager.h"
#include "quests/hints/LocationHintHandler.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/DebrisTooltip.h"
#include "windows/data/MapObjectWindowsData.h"
#include "windows/data/WindowBankData.h"

namespace game {

static const Components<MapObjectDebris> components;

namespace {

const Records<MapObjectDebrisData> records;

constexpr float FastBuyOpenDelay = 2;

}  // namespace

void MapObjectDebris::Bind(Binder& bind) {
    MapObjectBase::Bind(bind);
    // Without this pivot OpenTooltip takes the position of the object itself.
    bind.Optional("_pivotBottomTooltip", _pivotBottomTooltip);
}

void MapObjectDebris::InitData(const SavedState& data) {
    _data = ReadData<MapObjectDebrisData>(data);
}

// While a state is being cleared it is saved as fully paid: if the game ends now, PostInit clears it.
SavedState MapObjectDebris::GetData() const {
    // Only the copy is changed. FullDamage has already reset _data by the time the state is being
    // cleared.
    MapObjectDebrisData data = _data;
    if (IsUpgrading()) data.Damage = Requirement().Amount;
    return WriteData(data);
}

void MapObjectDebris::PostInit() {
    // Some damage must have been saved: a state that costs nothing has no HP left either, and
    // would otherwise clear itself on loading. The data is reset first, so that the next state
    // starts unpaid.
    if (_data.Damage > 0 && HP() <= 0) {
        _data = {};
        UpgradeToState(CurrentStateId() + 1, {}, true);
    }
}

void MapObjectDebris::OnDispose() {
    _fastBuyOpenDelay.Kill();
    _choice.Clear();
    _predictions.Clear();
    // The character may still be on the way, and the promise must not outlive the debris.
    EndDeal();
}

// --- what it costs ---

ResourceAmountModel MapObjectDebris::Requirement() const {
    return LocationManager().MapObjectSettings().GetDebrisRemoveRequirements(Type(), CurrentStateId());
}

std::string MapObjectDebris::DebrisTypeName() const {
    const Link<Debris> settings = DesignModelManager().GameObjectsSettings.GetDebrisSettings(Type(), true);
    return settings ? settings->DesignName : Type();
}

int MapObjectDebris::StatesAmount() const {
    return LocationManager().MapObjectSettings().GetDebrisStateAmount(Type());
}

int MapObjectDebris::Owned() const {
    return GameValuesManager().All().Get(Requirement().Resource);
}

// An agreed deal comes first, then a free removal, then a bonus. If 15 was agreed and dynamite has
// left only 8 HP, the price is 8. HasBonus is set only when the bonus really lowers the price.
MapObjectDebris::Deal MapObjectDebris::CurrentDeal() const {
    if (_deal) {
        Deal deal = *_deal;
        deal.Price = std::min(deal.Price, HP());  // dynamite may have helped
        return deal;
    }
    if (GameValuesManager().All().Get(GameValue::RemoveDebris) > 0) return {.IsFree = true};
    const int price = LocationManager().TreasureBonus().Reduced(HP());
    return {.Price = price, .HasBonus = price < HP()};
}

void MapObjectDebris::Agree() {
    // Terms already agreed stay, and their promise isn't made twice.
    if (_deal) return;
    _deal = CurrentDeal();
    // If the cloud said 15 thanks to a bonus and the price is back at 20, the player still pays
    // 15, and no bonus is promised.
    _deal->Price = std::min(_deal->Price, _toldPrice);  // a bonus may have run out since
    if (_deal->IsFree) GameValuesManager().All().Promise(GameValue::RemoveDebris, 1);
    if (_deal->HasBonus) LocationManager().TreasureBonus().Promise(1);
}

void MapObjectDebris::EndDeal() {
    // Emptying _deal first makes a second call harmless, which matters because RemoveDebris and
    // FullDamage both end the deal. Each -1 undoes the 1 promised in Agree.
    const std::optional<Deal> deal = std::exchange(_deal, {});
    if (deal && deal->IsFree) GameValuesManager().All().Promise(GameValue::RemoveDebris, -1);
    if (deal && deal->HasBonus) LocationManager().TreasureBonus().Promise(-1);
}

std::string MapObjectDebris::BlockingQuest() const {
    return QuestManager().BlockedMapObjects().IsMapObjectBlocked(Id());
}

// --- the player's choice ---

void MapObjectDebris::OnPointerUp(PointerEvent*) {
    TooltipManager().Close(TooltipType::UI_Window_CloudEnergy);
    if (IsUpgrading() || IsDestroyed()) return;
    // The flag is used up by this tap. The comparison relies on the order of DebrisState and lets
    // None pass, so debris deselected between press and release still counts as chosen.
    const bool isSelected = std::exchange(_wasSelected, false) && _state <= DebrisState::Selected;
    // Only an empty purse stops the player. With 3 of 10 in hand the character goes, and the 3
    // count as a part payment.
    if (isSelected && CurrentDeal().Price > 0 && Owned() <= 0) {
        if (const GameValue resource = Requirement().Resource; resource != GameValue::Energy) {
            InputHandler().PointerDeselect();
            LocationManager().Hint().FindResource(resource);
            return;
        }
        WindowsManager().Open(
            WindowType::UI_Window_EnergyBank,
            std::make_shared<WindowEnergyBankData>(LocationOpenType::MapObjectDebrisNoMoreEnergy));
    } else if (isSelected) {
        SetInDestroyProgress();
    } else if (_state == DebrisState::None) {
        if (const std::string quest = BlockingQuest(); !quest.empty()) {
            WindowsManager().Open(WindowType::UI_Window_Inaccessible,
                                  std::make_shared<WindowInaccessibleData>(quest, Id()));
            return;
        }
        // Has to come before OpenTooltip: deselecting closes the cloud and resets whatever debris
        // is selected, which would undo the new selection.
        InputHandler().PointerDeselect();
        OpenTooltip(true);
        SelectDebrisAround(false);
    }
    SoundController::PlayTapDebrisSound(
        LocationManager().MapObjectSettings().GetCharacterActionAnimationName(*this));
}

// The neighbours' clouds may hang over the selected debris. A tap there is meant for what is behind them.
void MapObjectDebris::TapTooltip() {
    // Stays with this debris unless a selected one is found under the finger.
    MapObjectDebris* meant = this;
    const Vec2 finger = Engine::Input().PointerPosition();
    const auto consider = [&](MapObjectDebris* debris) {
        if (debris && debris->_state == DebrisState::Selected) meant = debris;
    };
    for (const Ref<SceneObject>& hit : Engine::Input().RaycastAll(finger))
        consider(hit->GetInParents<MapObjectDebris>());
    consider(dynamic_cast<MapObjectDebris*>(InputHandler().TakeSlippedAway(finger)));
    // Replays the press on the debris that was meant, as OnPointerUp depends on what came before
    // it. The release follows only if the input handler takes it for a tap.
    meant->OnPointerDown(nullptr);
    if (InputHandler().TapAbove()) meant->OnPointerUp(nullptr);
}

// Without isSelected it only shows the price: the state stays as it is, and no subscription or
// timer is started.
void MapObjectDebris::OpenTooltip(bool isSelected) {
    if (isSelected) SetSelected();
    const ResourceAmountModel requirement = Requirement();
    const Deal deal = CurrentDeal();
    // Kept for Agree, which never charges more than the cloud has shown.
    _toldPrice = deal.Price;
    DebrisTooltipData data;
    data.Anchor = *this;
    data.OnTap = whileAlive(this, [this] { TapTooltip(); });
    // The full price goes next to the one to be paid, for example 20 and 15 with a bonus. Without
    // a discount both are the same.
    data.PriceValue = deal.IsFree ? 0 : HP();
    data.PriceResources = requirement.Resource;
    data.ReducedPrice = deal.Price;
    data.LowPosition = (_pivotBottomTooltip ? *_pivotBottomTooltip : Object()).WorldPosition();
    data.IsMainTarget = isSelected;
    data.MaxStatesCount = StatesAmount();
    data.CurrentStateCount = CurrentStateId();
    data.MoveCamera = whileAlive(this, [this](Vec2 center) {
        constexpr float time = 0.3f;
        LocationManager().CameraOptions().MoveTo(center, time);
    });
    TooltipManager().Open(TooltipType::UI_Window_CloudEnergy, data);
}

// Shows what the neighbours cost, so that the player can go on with them.
void MapObjectDebris::SelectDebrisAround(bool selectFirst) {
    for (MapObjectBase* object : DataHandler().GetMapObjectInRadius(Position(), Size(), 1)) {
        auto* debris = dynamic_cast<MapObjectDebris*>(object);
        // Left out are neighbours that can't be used, are being cleared, have a character on the
        // way or are blocked by a quest.
        if (!debris || debris == this || !debris->Interactable() || debris->IsUpgrading() ||
            debris->_state == DebrisState::InDestroyProgress || !debris->BlockingQuest().empty()) {
            continue;
        }
        // With selectFirst, the first neighbour that passes becomes the selected one and the
        // others only show their prices.
        debris->OpenTooltip(std::exchange(selectFirst, false));
    }
}

// Undoes what the selection and the sending have set up, except for the deal, which EndDeal has to
// close.
void MapObjectDebris::SetNone() {
    _state = DebrisState::None;
    _fastBuyOpenDelay.Kill();
    _choice.Clear();
    _tint.Clear();
}

void MapObjectDebris::SetSelected() {
    _state = DebrisState::Selected;
    // Cleared before subscribing, so that selecting the same debris again doesn't double the
    // reactions.
    _choice.Clear();
    _choice.Add(InputHandler().OnPointerDeselect, on<&MapObjectDebris::OnPointerDeselect>(this));
    _choice.Add(Scenarios().Director().Ran(), on<&MapObjectDebris::OnScenarioRan>(this));
    _choice.Add(WindowsManager().OPEN(), on<&MapObjectDebris::OnWindowOpened>(this));
    _fastBuyOpenDelay.Kill();
    // Whoever can't pay in full gets an offer after a pause. The timer starts for any resource,
    // but OpenFastBuy acts only on energy.
    if (Owned() < CurrentDeal().Price) {
        _fastBuyOpenDelay =
            Engine::Tweens().Delay(this, FastBuyOpenDelay, [this] { OpenFastBuy(); }).Unscaled();
    }
    _tint.Pulsate(Object());
}

void MapObjectDebris::SetInDestroyProgress() {
    _state = DebrisState::InDestroyProgress;
    _sentFrom = Engine::Input().PointerPosition();
    // The terms are fixed now and not on arrival, because bonuses can change while the character
    // walks.
    Agree();
    // From here on deselecting no longer resets this debris, so the player can go on to a
    // neighbour while the character is on the way. Only an opening window is still listened to.
    _choice.Clear();
    _choice.Add(WindowsManager().OPEN(), on<&MapObjectDebris::OnWindowOpened>(this));
    _fastBuyOpenDelay.Kill();
    _tint.Fade(Object());
    SelectDebrisAround(true);
    Engine::Input().EndTapSeries();  // the neighbours' clouds have come up, and the camera may move
    // The first callback does the work, the second gives the deal up without payment. Both are
    // guarded because the debris may be gone before either is called.
    LocationManager().Characters().MoveToMapObject(
        {this, whileAlive(this, [this] { RemoveDebris(); }), whileAlive(this, [this] {
             EndDeal();
             SetNone();
         })});
}

void MapObjectDebris::OnPointerDeselect() {
    TooltipManager().Close(TooltipType::UI_Window_CloudEnergy);
    SetNone();
}

void MapObjectDebris::OpenFastBuy() {
    _predictions.Clear();  // it is offered once
    if (Requirement().Resource != GameValue::Energy) return;
    WindowsManager().Open(
        WindowType::UI_Window_EnergyFastBuy_SecondStage,
        std::make_shared<WindowEnergyFastBuySecondStageData>(CurrentDeal().Price - Owned()));
}

// --- the work ---

void MapObjectDebris::RemoveDebris() {
    _tint.Clear();
    // Two workers may have been sent, since opening a window lets the player choose the debris anew.
    if (IsDestroyed() || IsUpgrading()) return;
    AllGameValuesHandler& values = GameValuesManager().All();
    // Read before EndDeal, which empties _deal. The promise is taken back before the payment, so
    // that the same unit isn't both promised and spent.
    const Deal deal = CurrentDeal();
    EndDeal();
    if (deal.IsFree) {
        FullDamage();
        values.Remove(GameValue::RemoveDebris, 1);
        LocationManager().PetHandler().UseDebrisAbility();
        return;
    }
    const GameValue resource = Requirement().Resource;
    int paid = 0;
    // Reports whether the payment covers the price, and fills in how much was really paid.
    const bool isEnough = LocationManager().TreasureBonus().TryDestroyWithBonus(HP(), deal.Price, resource,
                                                                                DebrisTypeName(), paid);
    // Other debris can't be paid for now. Under a window none is selected, and deselecting could close the
    // window.
    if (values.Get(resource) == 0) {
        if (!InputHandler().IsUnderWindow()) InputHandler().PointerDeselect();
        LocationManager().Characters().ClearQueue();
    }
    if (isEnough) {
        FullDamage(paid);
    } else {
        SetNone();
        // Nothing was paid, so there is no damage to record and nothing to offer.
        if (paid == 0) return;
        // With 20 HP, a price of 15 and 6 paid, the damage is 20 - (15 - 6) = 11. That leaves 9
        // HP, exactly the unpaid part of the reduced price.
        NotFullDamage(HP() - (deal.Price - paid), paid);  // the discount holds for both parts
        // The offer waits for a scenario that is about to begin.
        _predictions.Clear();
        if (TriggersManager().Predictions().IsActive()) {
            _predictions.Add(TriggersManager().Predictions().Deactivate,
                             on<&MapObjectDebris::OpenFastBuy>(this));
            return;
        }
        OpenFastBuy();
    }
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialDebrisAnalytics();
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialTaskManagerDebrisAnalytics();
}

void MapObjectDebris::FullDamage(std::optional<int> energy) {
    // Worked out before _data is reset and the state moves on, since it depends on both.
    // GiveRewards also has to run before the change, as it reads the requirement of the current
    // state.
    const std::vector<ResourceAmountModel> rewards =
        LocationManager().MapObjectSettings().GetDebrisFullReward(Type(), CurrentStateId(),
                                                                  _data.CollectedRewardValue);
    GiveRewards(rewards, energy);
    _data = {};
    // Needed when dynamite finishes the debris while a character is on the way. After RemoveDebris
    // the deal is already closed and this does nothing.
    EndDeal();
    // Ends the tap series if the pointer is still where the character was sent from, so that
    // further quick taps don't count as part of it. Must precede SetNone, which resets the state
    // tested here.
    if (_state == DebrisState::InDestroyProgress &&
        Engine::Input().IsOneSpot(Engine::Input().PointerPosition(), _sentFrom))
        Engine::Input().EndTapSeries();
    SetNone();
    UpgradeToState(CurrentStateId() + 1);
    // GetData now writes the state as fully paid, so PostInit finishes the step if the game ends
    // during the change.
    if (IsUpgrading()) SaveProgress();
}

void MapObjectDebris::NotFullDamage(int damage, std::optional<int> energy) {
    const ResourceAmountModel reward =
        LocationManager().MapObjectSettings().GetDebrisRewardDamage(Type(), CurrentStateId(), damage);
    _data.Damage += damage;
    // Remembered so that the full reward at the end gives only what is still due.
    _data.CollectedRewardValue += reward.Amount;
    // A reward of 0 is left out, so that it causes neither an effect nor a callback.
    GiveRewards(reward.Amount > 0 ? std::vector{reward} : std::vector<ResourceAmountModel>(), energy);
    SaveProgress();
}

// Without a value in energy nothing counts as spent, as with dynamite or a free removal. The
// amount is in whatever resource the debris costs; only real energy goes to the energy analytics.
void MapObjectDebris::GiveRewards(const std::vector<ResourceAmountModel>& rewards,
                                  std::optional<int> energy) {
    if (!rewards.empty()) {
        FlyingEffectsManager().RewardsEffect().PlayEffects(
            rewards, {LocationOpenType::MapObjectDebris, DesignName()}, *this);
    }
    for (const ResourceAmountModel& reward : rewards)
        DataHandler().OnResourceCollectedCallback.Invoke(*this, reward.Resource, reward.Amount);
    if (energy) DataHandler().OnResourceSpendCallback.Invoke(*this, Requirement().Resource, *energy);
    if (energy && Requirement().Resource == GameValue::Energy) {
        AnalyticsManager().AnalyticsHandler().EnergySpend(
            *energy, rewards, AnalyticsEventsConstant::PM_DEBRIS, DebrisTypeName());
    }
}

// --- dynamite ---

void MapObjectDebris::Block() {
    // In this state OnPointerUp neither selects the debris nor sends anyone, and holding it opens
    // no window.
    _state = DebrisState::Destroyed;
}

int MapObjectDebris::DealDamage(int damage) {
    if (IsDestroyed() || IsUpgrading() || damage <= 0) return 0;
    if (_state == DebrisState::Selected) OnPointerDeselect();  // the cloud still shows the old price
    // Computed before the damage is dealt, because both branches change the HP. Damage of 10 on 4
    // HP takes 4, so the caller learns how much was really used.
    const int taken = std::min(damage, HP());
    if (damage < HP()) {
        NotFullDamage(damage);
    } else {
        FullDamage();
    }
    return taken;
}

// --- other touches ---

void MapObjectDebris::OnHoldPress() {
    // Debris that is selected or being worked on doesn't open its information.
    if (_state == DebrisState::None)
        WindowsManager().Open(WindowType::UI_Window_InfoHoldDebris,
                              std::make_shared<WindowDebrisInfoMapObjectData>(this));
}

}  // namespace game
