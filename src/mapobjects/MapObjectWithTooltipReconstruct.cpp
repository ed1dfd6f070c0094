/*
 * Decides which cloud, if any, hangs over an object that is still to be restored. Game values,
 * state changes, fading fog and placing all lead to UpdateCloud, which works the answer out anew.
 * The subscriptions in _changes also serve as the switch: while there are none, no cloud is shown.
 */
#include "mapobjects/MapObjectWithTooltipReconstruct.h"

#include <algorithm>

#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "location/view/LocationHideModeHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesBased.h"
#include "profile/GameValuesManager.h"
#include "ui/tooltips/TooltipType.h"

namespace game {

void MapObjectWithTooltipReconstruct::InitTooltipReconstruct() {
    const auto settings = DesignModelManager().GameObjectsSettings.GetMovableAndSellableMapObject(Type());
    // Returning before anything is subscribed leaves _changes empty, which keeps the cloud away
    // later too.
    if (IsReconstructed() || (settings && settings->HideTooltip)) return;
    using This = MapObjectWithTooltipReconstruct;
    _changes.Add(GameValuesManager().All().Changed(), on<&This::OnGameValueChanged>(this));
    if (MapObjectMode() == game::MapObjectMode::New)
        _changes.Add(DataHandler().OnNewMapObjectApplyOnGrid, on<&This::OnNewMapObject>(this));
    UpdateCloud();
}

std::optional<CloudInformationType> MapObjectWithTooltipReconstruct::WantedCloud() const {
    if (MapObjectMode() == game::MapObjectMode::New || IsDestroyed() || IsReconstructed() || IsUpgrading() ||
        !Interactable() || GameValuesManager().Level().Value() < GetCurrentLevelUnlock()) {
        return std::nullopt;
    }
    const UpgradeStage stage = GetUpgradeStage();
    // A stage without resources counts as affordable, since all_of is true for an empty list.
    const bool isEnough = std::ranges::all_of(stage.Resources, [&](const ResourceAmountModel& price) {
        return GameValuesManager().All().IsEnough(price.Resource, price.Amount);
    });
    return isEnough ? CloudInformationType::Tooltip_CheckMark : CloudInformationType::Tooltip_Build;
}

void MapObjectWithTooltipReconstruct::UpdateCloud() {
    _cloud.Show(*this, _changes.IsEmpty() ? std::nullopt : WantedCloud());
}

void MapObjectWithTooltipReconstruct::CompleteFullReconstruction() {
    // This must come before UpdateCloud: the empty subscriptions are what makes it take the cloud
    // away.
    _changes.Clear();
    UpdateCloud();
}

void MapObjectWithTooltipReconstruct::OnDispose() {
    _changes.Clear();
    UpdateCloud();
}

}  // namespace game
