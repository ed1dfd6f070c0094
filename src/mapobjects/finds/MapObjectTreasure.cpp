#include "mapobjects/finds/MapObjectTreasure.h"

#include <algorithm>
#include <cmath>

#include "characters/FlyingEffectsManager.h"
#include "characters/LocationCharacterHandler.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/audio/SoundController.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/StageUpgrade.h"
#include "mapobjects/finds/Opening.h"
#include "ui/TooltipManager.h"

namespace game {

static const Components<MapObjectTreasureAutoTooltip, MapObjectTreasureTooltip, MapObjectTreasureSuper>
    components;

void MapObjectTreasureBase::OnCollectProducts() {
    if (IsDestroyed() || IsUpgrading() || MapObjectMode() == game::MapObjectMode::New) return;
    const LocationMapObjectSettingsHandler& settings = LocationManager().MapObjectSettings();
    const std::vector<ResourceAmountModel> rewards = settings.GetTreasureReward(Type(), CurrentStateId());
    if (rewards.empty()) return;
    ShowOpening(*this);
    if (const auto bonus = settings.GetTreasureBonus(Type(), CurrentStateId()))
        LocationManager().TreasureBonus().AddBonus(bonus);
    FlyingEffectsManager().RewardsEffect().PlayEffects(
        rewards, {LocationOpenType::MapObjectTreasure, DesignName()}, *this);
    for (const ResourceAmountModel& reward : rewards)
        DataHandler().OnResourceCollectedCallback.Invoke(*this, reward.Resource, reward.Amount);
    // After the rewards, whose sounds would take the place of this one.
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Treasure_Open);
    UpgradeToState(CurrentStateId() + 1);
}

// --- with a cloud ---

void MapObjectTreasureTooltipBase::ShowTooltip() {
    if (HasTooltip()) return;
    _tooltip =
        TooltipManager().Open(TooltipType::UI_Tooltip_CloudTreasure,
                              {.Anchor = *this, .OnTap = whileAlive(this, [this] { CollectProducts(); })});
}

void MapObjectTreasureTooltipBase::CloseTooltip() {
    TooltipManager().Close(TooltipType::UI_Tooltip_CloudTreasure, std::exchange(_tooltip, {}));
}

void MapObjectTreasureTooltipBase::OnCollectProducts() {
    CloseTooltip();
    MapObjectTreasureBase::OnCollectProducts();
}

void MapObjectTreasureAutoTooltip::PostInit() {
    if (MapObjectMode() == game::MapObjectMode::New) {
        _subscriptions.Add(DataHandler().OnMapObjectApplyOnGrid,
                           on<&MapObjectTreasureAutoTooltip::OnPlaced>(this));
    } else if (Interactable()) {
        ShowTooltip();
    }
}

void MapObjectTreasureAutoTooltip::OnPlaced(MapObjectBase& object) {
    if (&object == this) ShowTooltip();
}

void MapObjectTreasureTooltip::PostInit() {
    _subscriptions.Add(LocationManager().Characters().OnMainCharacterMovement,
                       on<&MapObjectTreasureTooltip::OnMainCharacterMoved>(this));
}

void MapObjectTreasureTooltip::OnMainCharacterMoved(const Vec3& position) {
    constexpr float Near = 3;
    if (!Interactable()) return;
    const auto isNear = [&](Vec2Int cell) {
        return std::abs(position.X + 1 - float(cell.X)) <= Near &&
               std::abs(position.Y + 1 - float(cell.Y)) <= Near;
    };
    std::ranges::any_of(GetMapObjectCellsFoundationArea(*this), isNear) ? ShowTooltip() : CloseTooltip();
}

void MapObjectTreasureTooltip::OnCollectProducts() {
    _subscriptions.Clear();
    MapObjectTreasureTooltipBase::OnCollectProducts();
}

// --- to be restored first ---

bool MapObjectTreasureSuper::IsTreasureReconstructed() const {
    return CurrentStateId() >= LocationManager().MapObjectSettings().GetTreasureReconstructAmount(Type());
}

void MapObjectTreasureSuper::OnPointerUp(PointerEvent*) {
    if (IsTreasureReconstructed()) return CollectProducts();
    const LocationMapObjectSettingsHandler& settings = LocationManager().MapObjectSettings();
    const auto stageAfter = [&](int state) { return settings.GetTreasureUpgrade(Type(), state); };
    OfferUpgradeStage(*this, stageAfter, settings.GetTreasureReconstructAmount(Type()));
}

}  // namespace game
