/*
 * Takes a building from ruin to restored one stage at a time, then lets it wear skins. A single
 * state number serves both: below the number of configured upgrades it is a stage of the
 * restoration, from there on the building counts as reconstructed. The terms are looked up by type
 * and serial number, so the number has to be known before a stage or an unlock level is asked for.
 * A limited skin is watched through a subscription, and the building falls back to its normal look
 * when the skin's data is gone.
 */
#include "mapobjects/MapObjectBuilding.h"

#include "analytics/AnalyticsHandler.h"
#include "analytics/AnalyticsManager.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteView.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectStates.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "mapobjects/StageUpgrade.h"
#include "net/DesignModelManager.h"

namespace game {
namespace {

const Records<MapObjectBuildingData> records;

}  // namespace

// --- restoring ---

// A building of the layout is numbered anew at each load until it is saved, so stored ones must not count.
int MapObjectBuildingBase::GenerateSerialNumber() const {
    const LocationMapObjectSettingsHandler& settings = LocationManager().MapObjectSettings();
    return IsPlayerMapObject() ? settings.OwnedAmount(Type()) : settings.BuildingAmount(Type());
}

int MapObjectBuildingBase::MaxBuildingUpgradableState() const {
    const auto terms =
        LocationManager().MapObjectSettings().GetBuildingPriceBySerialNumber(Type(), SerialNumber());
    // With three upgrades, states 0 to 2 are stages and 3 is the restored one. Without terms the
    // result is 0, so such a building counts as reconstructed from the start.
    return terms ? int(terms->Upgrades.size()) : 0;
}

bool MapObjectBuildingBase::IsReconstructed() const {
    // Not an equality, because a skin is worn as a state too, with an id above LastNormalState.
    return CurrentStateId() >= MaxBuildingUpgradableState();
}

UpgradeStage MapObjectBuildingBase::GetUpgradeStage() const {
    return LocationManager().MapObjectSettings().GetBuildingUpgrade(Type(), SerialNumber(), CurrentStateId());
}

int MapObjectBuildingBase::GetCurrentLevelUnlock() const {
    const auto terms =
        LocationManager().MapObjectSettings().GetBuildingPriceBySerialNumber(Type(), SerialNumber());
    return terms ? terms->UnlockLevel : 0;
}

void MapObjectBuildingBase::ShowUpgradeWindow() {
    const UpgradeStage stage = GetUpgradeStage();
    if (stage.Window == BuildingUpgradeType::ProgressBar) {
        Console::Error("====== Not found Upgrade window  BuildingUpgradeType.ProgressBar = ");
        return;
    }
    // Takes the state as a parameter instead of reading the current one. The key type is changed
    // on a local copy, so the configured terms stay as they are.
    const auto stageAfter = [this](int state) {
        UpgradeStage next =
            LocationManager().MapObjectSettings().GetBuildingUpgrade(Type(), SerialNumber(), state);
        if (IsPlayerMapObject()) next.KeyType = BuildingKeyType::Build;  // nobody buys what needs repair
        return next;
    };
    // The stage is copied into the callback, which reads the state afresh: what is reported is the
    // price of the stage that was offered, with the state the building has when the callback runs.
    // A reward in anything but XP is reported as 0 experience.
    OfferUpgradeStage(*this, stageAfter, MaxBuildingUpgradableState(), [this, stage] {
        if (IsReconstructed()) CompleteFullReconstruction();
        const int experience = stage.Reward.Resource == GameValue::XP ? stage.Reward.Amount : 0;
        AnalyticsManager().AnalyticsHandler().RenovationBuilding(DesignName(), CurrentStateId(),
                                                                 stage.Resources, experience);
    });
}

// Nobody buys a ruin: what is bought begins as an empty site, also in the transition from there.
void MapObjectBuildingBase::OnUpdateLeftRightContentComplete() {
    if (!IsPlayerMapObject() || CurrentStateId() != 0 || !CurrentMapObjectState()) return;
    // The sprite is found by the type's name: "Barn" would need "World/Barn_State_Bought". Without
    // one, the ruin's sprite stays.
    const auto site = Engine::Assets().Resource<Sprite>("World/" + Type() + "_State_Bought");
    auto* ruin = CurrentMapObjectState()->Object().GetInChildren<SpriteView>();
    if (site && ruin) ruin->SetSprite(site);
}

// --- skins ---

bool MapObjectBuildingBase::IsCanEditCustomSkin() const {
    return IsReconstructed() && !DesignModelManager().GameObjectsSettings.GetBuildingSkins(Type()).empty();
}

void MapObjectBuildingBase::UpgradeCustomSkin(int skinId, const UpgradeCallback& callback) {
    // Picking the look that is already worn changes no state, but the caller still gets its
    // callback, with the same id twice.
    if (skinId != CurrentStateId()) {
        UpgradeToState(skinId, callback);
    } else if (callback) {
        callback(Id(), skinId, skinId);
    }
    CheckLimitedSkin(skinId);
}

void MapObjectBuildingBase::SetStateFromDataBase() {
    const int state = CurrentStateId();
    // The skin may have gone since the state was saved. The early return then skips both the
    // base's work on the old state and the watch on the skin.
    if (state > LastNormalState && !LocationManager().BuildingSkin().GetSkinData(Type(), state)) {
        SetMaximumNormalState();
        return;
    }
    MapObjectWithTooltipReconstruct::SetStateFromDataBase();
    CheckLimitedSkin(state);
}

void MapObjectBuildingBase::CheckLimitedSkin(int skinId) {
    // Dropping the old subscription first keeps it to one at most. Only a limited skin is watched;
    // for other ids _limitedSkin is set but nothing reads it.
    _skin.Clear();
    const SkinData* skin = LocationManager().BuildingSkin().GetSkinData(Type(), skinId);
    if (skin && skin->Type == BuildingSkinType::Limited)
        _skin.Add(LocationManager().BuildingSkin().OnSkinDataUpdated(),
                  on<&MapObjectBuildingBase::OnSkinDataUpdated>(this));
    _limitedSkin = skinId;
}

void MapObjectBuildingBase::OnSkinDataUpdated() {
    // The event doesn't say which skin has changed, so an update that leaves this one's data in
    // place is ignored.
    if (LocationManager().BuildingSkin().GetSkinData(Type(), _limitedSkin)) return;
    _skin.Clear();
    SetMaximumNormalState();
}

void MapObjectBuildingBase::OnDispose() {
    // The subscription calls back into this object, so it has to go along with it.
    _skin.Clear();
    MapObjectWithTooltipReconstruct::OnDispose();
}

// --- a building that saves nothing of its own ---

void MapObjectBuilding::OnPointerUp(PointerEvent*) {
    if (IsReconstructed()) {
        Use();
    } else {
        ShowUpgradeWindow();
    }
}

}  // namespace game
