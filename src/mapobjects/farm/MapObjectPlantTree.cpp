/*
 * Lets a tree bear several times, one growing stage after another. The saved stage number picks a
 * configured stage, and from that come the range of looks, the growing time and the amount of
 * product that the base class asks for. A tap on the ripe tree is passed to its plot. The harvest
 * hands out the product, raises the stage number and restarts the clock, or goes past the last
 * look when no stage is left.
 */
#include "mapobjects/farm/MapObjectPlantTree.h"

#include <algorithm>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/audio/SoundController.h"
#include "core/clock/DateHelper.h"
#include "core/records/Define.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectStates.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "net/DesignModelManager.h"
#include "net/design/DesignModelExtension.h"

namespace game {
namespace {

const Records<MapObjectPlantTreeData> records;
const Components<MapObjectPlantTree> components;

}  // namespace

const Tree& MapObjectPlantTree::Settings() const {
    return EntryOrEmpty(DesignModelManager().GameObjectsSettings.GetPlantTreeSettings(Type()));
}

std::vector<TreeGrowStage> MapObjectPlantTree::Stages() const {
    std::vector<TreeGrowStage> stages = Settings().GrowStages;
    std::ranges::stable_sort(stages, {}, &TreeGrowStage::Index);
    return stages;
}

TreeGrowStage MapObjectPlantTree::Stage(int index) const {
    const std::vector<TreeGrowStage> stages = Stages();
    // After the last harvest the number is one past the end, so it is held to the last stage: with
    // two stages, 2 gives the one at position 1. Without any stages a default one is returned.
    return stages.empty() ? TreeGrowStage() : stages[size_t(std::clamp(index, 0, int(stages.size()) - 1))];
}

// If a stage has a single look, only the time tells whether it is over.
bool MapObjectPlantTree::IsPlantGrown() const {
    if (CurrentStateId() < CurrentMaxState()) return false;
    // With the stage indices 2 and 3 the second stage begins and ends at 3, so the state alone
    // would call it ripe right after the first harvest.
    return CurrentMinState() != CurrentMaxState() || (_data.StartTime != DateTime() && GetTimeLeft() <= 0);
}

int MapObjectPlantTree::CurrentMinState() const {
    // A stage begins one look after the previous one ended: with the indices 2 and 5 the first
    // runs from 0 to 2, the second from 3 to 5.
    return _data.GrowIndex <= 0 ? 0 : Stage(_data.GrowIndex - 1).Index + 1;
}

GameValue MapObjectPlantTree::CurrentProduct() const {
    return DesignModelExtension::ToGameValue(Settings().Product);
}

GameValue MapObjectPlantTree::BoosterSkip() const {
    return DesignModelExtension::ToGameValue(Settings().Booster);
}

int MapObjectPlantTree::CurrentProductAmount() const {
    return Stage(_data.GrowIndex).ProductDropAmount;
}

// As high as the tree is by now.
Vec3 MapObjectPlantTree::GetTooltipPosition() const {
    // The node wins over the top edge of the picture; with neither, the base class decides.
    const MapObjectStateBase* look = CurrentMapObjectState();
    if (const SceneObject* pivot = look ? look->Object().FindChild("_pivotTooltip") : nullptr)
        return pivot->WorldPosition();
    const auto* picture = look ? look->Object().Get<SpriteView>() : nullptr;
    if (!picture) return MapObjectPlantBase::GetTooltipPosition();
    return {look->Object().WorldPosition().X, picture->Bounds().Top()};
}

void MapObjectPlantTree::OnRipeTap() {
    if (MapObjectFieldBase* plot = Plot()) plot->CollectProducts();
    if (!IsAnyMapStateExist()) Engine::Input().EndTapSeries();  // a stump stands there now
}

void MapObjectPlantTree::OnCollectProducts() {
    if (!IsPlantGrown() || IsDestroyed()) return;
    Taken();
    DataHandler().OnResourceCollectedCallback.Invoke(*this, CurrentProduct(), CurrentProductAmount());
    FlyingEffectsManager().RewardsEffect().PlayEffect(CurrentProduct(), CurrentProductAmount(),
                                                      {LocationOpenType::MapObjectPlantTree, DesignName()},
                                                      UIAnchor::Location(GetTooltipPosition()));
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Tree_Harvesting);
    // Product amount and ripeness are read through this number, so it may rise only after the
    // harvest has been given out and shown.
    ++_data.GrowIndex;
    _data.StartTime = DateHelper::TimeUtcNow();
    // If the configuration has dropped the later stages, their looks are skipped.
    UpgradeToState(StagesLeft() > 0 ? CurrentStateId() + 1 : GetMaximumDefaultState() + 1);
    if (IsAnyMapStateExist()) Grow();
}

}  // namespace game
