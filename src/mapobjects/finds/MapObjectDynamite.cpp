/*
 * Burns a fuse and then deals a limited amount of damage to the targets around. Selecting marks
 * the targets that the power would reach, lighting the fuse blocks them, and the explosion selects
 * afresh before it deals the damage. The two kinds differ in how they are lit and how they give
 * back the price after an interrupted fuse. One tween slot carries first the seconds of the fuse
 * and then the wait for the flash, so killing it stops whichever is pending. The subscriptions
 * first serve placing or deselecting and must be cleared before the countdown adds its own.
 */
#include "mapobjects/finds/MapObjectDynamite.h"

#include <memory>
#include <string>
#include <utility>

#include "analytics/AnalyticsDataHandler.h"
#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "content/audio/SoundController.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectStates.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "quests/BlockedMapObjectHandler.h"
#include "quests/QuestManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/TimerTooltips.h"
#include "windows/data/WindowCurrencyPurchaseData.h"

namespace game {

static const Records<MapObjectDynamiteData> records;
static const Components<MapObjectDynamiteMovable, MapObjectDynamiteStatic> components;

const Dynamite& MapObjectDynamiteBase::Settings() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetDynamiteSettings(Type(), true));
}

ResourceAmountModel MapObjectDynamiteBase::Cost() const {
    return DesignModelExtension::ToModel(Settings().CostResource, Settings().CostResourceAmount);
}

void MapObjectDynamiteBase::PostInit() {
    // Fractions of a second are cut off: a timer of 3.7 seconds burns for 3.
    _explosionDelay = int(Settings().ExplosionTimer.TotalSeconds());
}

void MapObjectDynamiteBase::OnDispose() {
    // The pending step would otherwise call back into an object that is being taken down.
    _tween.Kill();
    TooltipManager().Close(TooltipType::UI_Window_Countdown, _countdown);
    UnselectTargets();
}

// --- what it would clear ---

void MapObjectDynamiteBase::SelectTargetsAround() {
    // Marks from the previous position are taken back first, since this also runs each time the
    // dynamite is moved.
    UnselectTargets();
    int power = Settings().Damage;
    for (MapObjectBase* object :
         DataHandler().GetMapObjectInRadius(Position(), Size(), Settings().ExplosionArea)) {
        if (power <= 0) break;
        auto* target = dynamic_cast<IDynamiteTarget*>(object);
        if (!target || !QuestManager().BlockedMapObjects().IsMapObjectBlocked(object->Id()).empty()) continue;
        target->Select();
        // The last target may need more than is left: with a damage of 5 and strengths of 3, 3 and
        // 2, the power goes from 5 to 2 to -1, so the first two are marked and the third is not.
        power -= target->Strength();
        _dynamiteTargets.emplace_back(object);
    }
}

void MapObjectDynamiteBase::UnselectTargets() {
    // The list is emptied before the first call, so it is already consistent while the targets
    // react. Targets that have gone in the meantime are skipped.
    for (const Ref<Component>& target : std::exchange(_dynamiteTargets, {}))
        if (target) dynamic_cast<IDynamiteTarget&>(*target).Unselect();
}

// --- the fuse ---

void MapObjectDynamiteBase::StartCountDown() {
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_TNT_Booster_Placed);
    // Blocks what is selected at this moment, so callers have to select the targets just before.
    for (const Ref<Component>& target : _dynamiteTargets)
        if (target) dynamic_cast<IDynamiteTarget&>(*target).Block();
    _isActivated = true;
    // Callers clear the subscriptions before they start the countdown; clearing them afterwards
    // would lose this one, and leaving would no longer set the dynamite off.
    _subscriptions.Add(LocationManager().Loader().Leaving(), on<&MapObjectDynamiteBase::BurnDown>(this));
    TimerTooltipData data;
    data.Anchor = *this;
    data.OnSecondTick = &_onSecondsTickCallback;
    _countdown = TooltipManager().Open(TooltipType::UI_Window_Countdown, data);
    // The tooltip is open by now and was given this callback, so it can show the full time before
    // the first second has passed.
    _onSecondsTickCallback.Invoke(_explosionDelay);
    PlayActionAnimation();
    BurnOneSecond();
    OnStartCountDown();
    DataHandler().OnDynamitePlaced.Invoke();
}

void MapObjectDynamiteBase::BurnOneSecond() {
    const auto next = [this] {
        // Only a fuse that was set to 0 from the start gets here with nothing left. One of 3
        // seconds reports 2, 1 and 0, a second apart, and blows together with the 0.
        if (_explosionDelay == 0) return Blow();
        SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_TNT_Countdown);
        _onSecondsTickCallback.Invoke(--_explosionDelay);
        _explosionDelay > 0 ? BurnOneSecond() : Blow();
    };
    _tween = Engine::Tweens().Delay(this, _explosionDelay > 0 ? 1.f : 0.f, next).Unscaled();
}

void MapObjectDynamiteBase::Blow() {
    SoundController::PlaySound(SoundsLocationName::QV_Sound_Loc_Dynamite_Blow);
    TooltipManager().Close(TooltipType::UI_Window_Countdown, _countdown);
    // In the view in which buildings make room no transition is shown, so the dynamite is gone at once.
    UpgradeToState(CurrentStateId() + 1);
    if (IsDestroyed()) return Explode();
    // The damage waits for the flash. The dynamite still listens for the player leaving during
    // this time, so BurnDown can cut the wait short.
    _tween = Engine::Tweens().Delay(this, AnimationExplosionDelay(), [this] { Explode(); }).Unscaled();
    // The ground shakes, unless something leads the camera.
    const Camera* camera = Camera::Main();
    if (camera && !Engine::Tweens().IsTweening(&camera->Object()))
        Engine::Tweens().Shake(&camera->Object(), 0.5f, 0.12f, 20).Unscaled();
}

// The player leaves and may never come back, so the fuse burns down at once.
void MapObjectDynamiteBase::BurnDown() {
    // Without this a pending second or the wait in Blow could still run and explode a second time.
    _tween.Kill();
    // If Blow has already begun the change of state, another step would go one state too far.
    if (!IsUpgrading() && !IsDestroyed()) UpgradeToState(CurrentStateId() + 1, {}, true);
    Explode();
}

void MapObjectDynamiteBase::Explode() {
    // From here on, leaving the location must not set it off again.
    _subscriptions.Clear();
    SoundController::StopSound(SoundsUISfxName::QV_Sound_UI_Sfx_TNT_Countdown);
    SelectTargetsAround();  // debris that was cleared meanwhile leaves its share of the power to others
    int power = Settings().Damage;
    for (const Ref<Component>& target : _dynamiteTargets) {
        if (power <= 0) break;
        // Each target is offered what the earlier ones left over: if the first returns 3 out of 5,
        // the next is dealt 2. A target that vanished costs nothing.
        if (target) power -= dynamic_cast<IDynamiteTarget&>(*target).DealDamage(power);
    }
    UnselectTargets();
    // A transition that is still running is finished now, before the listeners hear of the
    // explosion.
    if (IsUpgrading()) Engine::Tweens().Complete(CurrentMapObjectState());
    DataHandler().OnDynamiteExplode.Invoke();
}

// --- placed by the player ---

void MapObjectDynamiteMovable::PostInit() {
    MapObjectDynamiteBase::PostInit();
    // A new one only shows its targets and waits until it is put down. One that is loaded already
    // stood and was paid for, but its fuse did not finish, so it goes on to the next state and the
    // price is returned.
    if (MapObjectMode() == game::MapObjectMode::New) {
        _subscriptions.Add(DataHandler().OnMapObjectApplyOnGrid,
                           on<&MapObjectDynamiteMovable::PlaceDynamite>(this));
        SelectTargetsAround();
        return;
    }
    UpgradeToState(CurrentStateId() + 1, {}, true);
    GameValuesManager().All().Add(Cost().Resource, Cost().Amount, true);
}

void MapObjectDynamiteMovable::PlaceDynamite(MapObjectBase& placed) {
    // The event reports whichever object was put down, not just this one.
    if (&placed != this) return;
    _subscriptions.Clear();
    SelectTargetsAround();
    StartCountDown();
}

void MapObjectDynamiteMovable::OnStartCountDown() {
    const AnalyticsDataHandler& names = AnalyticsManager().AnalyticsDataHandler();
    GameValuesManager().All().Remove(Cost().Resource, Cost().Amount, names.Scene(), names.QuestID(), 1, true,
                                     true);
    AnalyticsManager().AnalyticsHandler().TNTBoosterSpend(Cost().Amount);
}

// --- found on the map ---

void MapObjectDynamiteStatic::PostInit() {
    MapObjectDynamiteBase::PostInit();
    // The mark is taken away and saved together with the refund, so the next start does not pay it
    // out again.
    if (!std::exchange(_data.IsPaid, false)) return;
    GameValuesManager().All().Add(Cost().Resource, Cost().Amount, true);
    SaveProgress();
}

// The tap deselects whatever was selected, even this dynamite, so its state is remembered before.
void MapObjectDynamiteStatic::OnPointerDown(PointerEvent*) {
    _wasSelected = _isSelected;
}

void MapObjectDynamiteStatic::OnPointerUp(PointerEvent*) {
    if (IsActivated()) return;
    std::exchange(_wasSelected, false) ? Confirm() : SelectDynamite();
}

void MapObjectDynamiteStatic::SelectDynamite() {
    _isSelected = true;
    TooltipManager().Open(TooltipType::UI_Window_PriceInfo,
                          {.Anchor = *this,
                           .OnTap = whileAlive(this,
                                               [this] {
                                                   // Plays a whole tap on the dynamite. It is still
                                                   // selected here, so the press remembers that and the
                                                   // release counts as the second tap, which leads to
                                                   // Confirm.
                                                   OnPointerDown(nullptr);
                                                   if (InputHandler().TapAbove()) OnPointerUp(nullptr);
                                               }),
                           .Icon = std::string(NameOf(Cost().Resource)),
                           .Text = std::to_string(Cost().Amount)});
    SelectTargetsAround();
    _subscriptions.Add(InputHandler().OnPointerDeselect, on<&MapObjectDynamiteStatic::OnDeselect>(this));
}

void MapObjectDynamiteStatic::Confirm() {
    const ResourceAmountModel cost = Cost();
    const bool isEnough = GameValuesManager().All().IsEnough(cost.Resource, cost.Amount);
    // Lights it without asking if it is free, or if the player can pay and has confirmation
    // switched off. Somebody who is short of dynamite is sent to the window for more; the
    // remaining cases go through the purchase window, which lights it from its callback.
    if (cost.Amount == 0 || (isEnough && !UserManager().Settings().GemsConfirmation()))
        return TryStartCountDown();
    if (!isEnough && cost.Resource == GameValue::Dynamite) {
        WindowsManager().Open(WindowType::UI_Window_MoreTNT);
        return;
    }
    WindowsManager().Open(
        WindowType::UI_Window_CurrencyPurchase,
        std::make_shared<WindowCurrencyPurchaseData>(
            std::vector<CurrencyPurchaseResource>{{.Type = GameValue::Dynamite,
                                                   .Count = 1,
                                                   .BuyResource = cost.Resource,
                                                   .TotalPrice = cost.Amount}},
            LocationOpenType::MapObjectDynamiteStatic, whileAlive(this, [this] { TryStartCountDown(); })));
}

void MapObjectDynamiteStatic::TryStartCountDown() {
    // The purchase window may answer late, when the fuse is already burning; a second start would
    // charge twice.
    if (IsActivated()) return;
    _subscriptions.Clear();  // a later deselection must not let go of the targets
    // Deselecting while the window was open has let go of the targets, so they are looked for
    // again.
    SelectTargetsAround();
    StartCountDown();
}

void MapObjectDynamiteStatic::OnDeselect() {
    _isSelected = false;
    _subscriptions.Clear();
    TooltipManager().Close(TooltipType::UI_Window_PriceInfo);
    UnselectTargets();
}

void MapObjectDynamiteStatic::OnStartCountDown() {
    const ResourceAmountModel cost = Cost();
    // PostInit returns the price if it finds this mark after a restart.
    _data.IsPaid = true;
    SaveProgress();
    GameValuesManager().All().Remove(cost.Resource, cost.Amount, AnalyticsEventsConstant::PM_TNT_LOCATION,
                                     AnalyticsManager().AnalyticsDataHandler().Scene(), 1, true, true);
    AnalyticsManager().AnalyticsHandler().TNTLocationSpend(cost.Amount);
}

}  // namespace game
