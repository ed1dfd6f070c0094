#include "mapobjects/finds/MapObjectTreasureTime.h"

#include <memory>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/audio/SoundController.h"
#include "core/clock/DateHelper.h"
#include "core/clock/GlobalTimersManagers.h"
#include "core/clock/TimerManager.h"
#include "core/records/Define.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/finds/Opening.h"
#include "mapobjects/production/Producer.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/tooltips/TimerTooltips.h"
#include "windows/data/FindsWindowsData.h"

namespace game {
namespace {

const Records<MapObjectTreasureTimeData> records;
const Components<MapObjectTreasureTime> components;

}  // namespace

Duration MapObjectTreasureTime::TreasureTimeActiveTime() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetTreasureTimeSettings(Type(), true))
        .ActiveTime;
}

ResourceAmountModel MapObjectTreasureTime::TreasureTimePrice() const {
    return LocationManager().MapObjectSettings().GetTreasureTimePrice(Type());
}

int MapObjectTreasureTime::TimeLeft() const {
    return DateHelper::SecondsLeft(_data.StartTime + TreasureTimeActiveTime());
}

bool MapObjectTreasureTime::IsOver() const {
    return IsDestroyed() || CurrentStateId() > 0 || (HasTimer() && TimeLeft() < 0);
}

// --- the clock ---

void MapObjectTreasureTime::PostInit() {
    if (HasTimer()) StartClock();
}

void MapObjectTreasureTime::FogUnFaded() {
    if (HasTimer()) return;
    _data.StartTime = DateHelper::TimeUtcNow();
    SaveProgress();
    StartClock();
}

void MapObjectTreasureTime::StartClock() {
    _subscriptions.Add(GlobalTimersManagers().TimerManager().ONE_SECOND_TICK(),
                       on<&MapObjectTreasureTime::OnSecondsTick>(this));
    ToggleTimerTooltip(true);
    OnSecondsTick();
}

void MapObjectTreasureTime::OnSecondsTick() {
    const int left = TimeLeft();
    // Without the server's time nobody knows for certain that it is over.
    if (left < 0 && DateHelper::IsConfirmed()) {
        _subscriptions.Clear();
        ToggleTimerTooltip(false);
        UpgradeToState(CurrentStateId() + 1);
    }
    _onSecondsTickCallback.Invoke(left);
}

void MapObjectTreasureTime::ToggleTimerTooltip(bool shown) {
    if (!shown) {
        TooltipManager().Close(TooltipType::UI_Window_TreasureTimer, std::exchange(_tooltip, {}));
        return;
    }
    if (_tooltip || !HasTimer() || IsOver()) return;
    TimerTooltipData data;
    data.Anchor = *this;
    data.OnSecondTick = &_onSecondsTickCallback;
    data.ActiveTime = int(TreasureTimeActiveTime().TotalSeconds());
    _tooltip = TooltipManager().Open(TooltipType::UI_Window_TreasureTimer, data);
    _onSecondsTickCallback.Invoke(TimeLeft());
}

// --- the player ---

void MapObjectTreasureTime::OnPointerUp(PointerEvent*) {
    if (IsOver()) return;
    WindowsManager().Open(WindowType::UI_Window_TreasureTime, std::make_shared<WindowTreasureTimeData>(this));
}

bool MapObjectTreasureTime::IsEnoughResourcesForPurchase() const {
    const ResourceAmountModel price = TreasureTimePrice();
    return GameValuesManager().All().IsEnough(price.Resource, price.Amount);
}

void MapObjectTreasureTime::PurchaseTreasureTime() {
    if (IsOver() || !IsEnoughResourcesForPurchase()) return;
    const ResourceAmountModel price = TreasureTimePrice();
    GameValuesManager().All().Remove(price.Resource, price.Amount);
    CollectProducts();
}

void MapObjectTreasureTime::OnCollectProducts() {
    _subscriptions.Clear();
    ToggleTimerTooltip(false);
    ShowOpening(*this);
    // If the treasure has a state in which it stands open, that lasts until all rewards have arrived.
    FlyingEffectsManager().RewardsEffect().PlayEffects(
        LocationManager().MapObjectSettings().GetTreasureTimeReward(Type()),
        {LocationOpenType::MapObjectTreasureTime, DesignName()}, *this, whileAlive(this, [this] {
            if (!IsDestroyed()) UpgradeToState(CurrentStateId() + 1);
        }));
    // After the rewards, whose sounds would take the place of this one.
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Treasure_Open);
    UpgradeToState(CurrentStateId() + 1);
}

}  // namespace game
