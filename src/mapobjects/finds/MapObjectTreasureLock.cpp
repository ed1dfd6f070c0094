#include "mapobjects/finds/MapObjectTreasureLock.h"

#include <string>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/audio/SoundController.h"
#include "core/records/Define.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectTouchController.h"
#include "location/player/LocationTreasureLockHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/finds/Opening.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TooltipManager.h"
#include "ui/tooltips/TreasureLockedTooltip.h"

namespace game {
namespace {

struct MapObjectTreasureLockData {
    static constexpr auto members() { return fields<>; }
};

const Records<MapObjectTreasureLockFieldData, MapObjectTreasureLockData> records;
const Components<MapObjectTreasureLockField, MapObjectTreasureLock> components;

}  // namespace

// --- the place ---

void MapObjectTreasureLockField::Bind(Binder& bind) {
    MapObjectBase::Bind(bind);
    bind("_contentTransform", _contentTransform);
}

void MapObjectTreasureLockField::PostInit() {
    _skinNode->SetActive(false);
    if (_data.ContentGuid.IsEmpty()) return;
    SetContent(DataHandler().CreateContentMapObject(_data.ContentGuid, Position(), *_contentTransform));
    if (!_content) SaveProgress();
}

void MapObjectTreasureLockField::SetContent(MapObjectBase* content) {
    _content = content;
    _data.ContentGuid = content ? content->Id() : Guid();
}

void MapObjectTreasureLockField::GenerateTreasureLock() {
    const Vec3 tile(float(int(Position().X)), float(int(Position().Y)), float(int(Position().Z)));
    SetContent(DataHandler().CreateNewContentMapObject(
        DesignModelManager().GameObjectsSettings.GetRandomTypeTreasureLock(), tile, *_contentTransform));
    SaveProgress();
}

void MapObjectTreasureLockField::OnPointerDown(PointerEvent* pointer) {
    if (_content) _content->OnPointerDown(pointer);
}

void MapObjectTreasureLockField::OnPointerUp(PointerEvent* pointer) {
    if (_content) _content->OnPointerUp(pointer);
}

void MapObjectTreasureLockField::OnCollectProducts() {
    const Ref<MapObjectBase> content = _content;
    if (!content) return;
    LocationManager().TreasureLock().TreasureLockCollectedSuccessful();
    content->CollectProducts();
    SetContent(nullptr);
    SaveProgress();
}

// --- the treasure ---

SavedState MapObjectTreasureLock::GetData() const {
    return WriteData(MapObjectTreasureLockData());
}

ResourceAmountModel MapObjectTreasureLock::TreasureLockPrice() const {
    return LocationManager().MapObjectSettings().GetTreasureLockPrice(Type());
}

void MapObjectTreasureLock::PostInit() {
    if (auto* touch = Object().Get<MapObjectTouchController>()) touch->SetPassesOn();
    _subscriptions.Add(InputHandler().OnPointerDeselect, on<&MapObjectTreasureLock::CloseTooltip>(this));
}

// The tap has already closed the tooltip. If it was open before, it stays closed.
void MapObjectTreasureLock::OnPointerUp(PointerEvent*) {
    if (!std::exchange(_wasOpen, false) && !IsDestroyed()) ShowTooltip();
}

void MapObjectTreasureLock::ShowTooltip() {
    const ResourceAmountModel price = TreasureLockPrice();
    TreasureLockedTooltipData data;
    data.Anchor = *this;
    data.OnTap = whileAlive(this, [this] { TryCompleteTreasure(); });
    data.PriceResources = price.Resource;
    data.RequiredResourceAmount = price.Amount;
    _tooltip = TooltipManager().Open(TooltipType::UI_Window_TreasureLocked, data);
}

void MapObjectTreasureLock::CloseTooltip() {
    TooltipManager().Close(TooltipType::UI_Window_TreasureLocked, std::exchange(_tooltip, {}));
}

void MapObjectTreasureLock::TryCompleteTreasure() {
    const ResourceAmountModel price = TreasureLockPrice();
    AllGameValuesHandler& values = GameValuesManager().All();
    auto* field = Object().GetInParents<MapObjectTreasureLockField>();
    if (!field || IsDestroyed() || !values.IsEnough(price.Resource, price.Amount)) return;
    values.Remove(price.Resource, price.Amount);
    field->CollectProducts();
    CloseTooltip();
}

void MapObjectTreasureLock::OnCollectProducts() {
    ShowOpening(*this);
    // If the treasure has a state in which it stands open, that lasts until all rewards have arrived.
    FlyingEffectsManager().RewardsEffect().PlayEffects(
        LocationManager().MapObjectSettings().GetTreasureLockReward(Type()),
        {LocationOpenType::MapObjectTreasureLock, DesignName()}, *this, whileAlive(this, [this] {
            if (!IsDestroyed()) UpgradeToState(CurrentStateId() + 1);
        }));
    // After the rewards, whose sounds would take the place of this one.
    SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Treasure_Open);
    UpgradeToState(CurrentStateId() + 1);
}

}  // namespace game
