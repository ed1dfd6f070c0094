/*
 * Plants things in a plot, restores them on loading and passes touches on to them. A planting
 * finger arrives at OnPlanting, which checks that the plot is free and offers the chosen plant;
 * CreateContent() then settles the price, and the overload with a type makes the object. Content
 * changes go through SetContent, which doesn't save, so code that changes what is stored calls
 * SaveProgress afterwards. The derived kinds supply the prices, the list of plants and the place
 * where the id is stored.
 */
#include "mapobjects/farm/MapObjectFieldBase.h"

#include <algorithm>
#include <memory>

#include "analytics/AnalyticsEventsConstant.h"
#include "analytics/AnalyticsLocationHandler.h"
#include "analytics/AnalyticsManager.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "content/audio/SoundController.h"
#include "engine/render/Camera.h"
#include "engine/scene/Binder.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/objects/LocationDataHandler.h"
#include "mapobjects/farm/MapObjectPlantBase.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/FarmWindowsData.h"
#include "windows/data/WindowBankData.h"

namespace game {
namespace {

OneListener<> plantFailed;

// Cuts off the fractions towards zero, so 4.7 becomes 4 and -0.5 becomes 0.
Vec3 WholeTile(Vec3 position) {
    return {float(int(position.X)), float(int(position.Y)), float(int(position.Z))};
}

}  // namespace

Listeners<>& MapObjectFieldBase::OnMapObjectPlantFailed() {
    return plantFailed;
}

void MapObjectFieldBase::Bind(Binder& bind) {
    MapObjectBase::Bind(bind);
    bind("_contentTransform", _contentTransform);
}

void MapObjectFieldBase::PostInit() {
    if (!ContentGuid().IsEmpty()) {
        MapObjectBase* content =
            DataHandler().CreateContentMapObject(ContentGuid(), Position(), *_contentTransform);
        // A tree's stump whose removal was paid for before the game ended is gone as soon as it is made.
        SetContent(content && !content->IsDestroyed() ? content : nullptr);
        // SetContent has cleared the id by now. Saving that keeps the next start from looking for
        // the same lost content, and makes the plot free for planting.
        if (!_content) SaveProgress();
    }
    OnContentCreatedSuccessful();
}

// Keeps the pointer, the saved id and the height in step. IsInUse goes by the id and the touches
// go by the pointer, so setting just one of them would give a plot that is taken but can't be
// tapped as such, or the reverse.
void MapObjectFieldBase::SetContent(MapObjectBase* content) {
    _content = content;
    SetContentGuid(content ? content->Id() : Guid());
    UpdateHeight();
}

// The plot is as high as what grows on it, to be drawn among the things around. An empty one is flat ground.
void MapObjectFieldBase::UpdateHeight() {
    auto& place = *Object().Get<IsoObject>();
    const Vec3 size = place.Size();
    const float height = _content ? _content->Size().Z : 0;
    if (size.Z != height) place.SetSize({size.X, size.Y, height});
}

void MapObjectFieldBase::SetPosition(const Vec3& position) {
    MapObjectBase::SetPosition(position);
    // The content has an isometric place of its own, which has to be moved along with the plot's.
    if (_content) _content->Object().Get<IsoObject>()->SetPosition(position);
}

void MapObjectFieldBase::OnUpdateLeftRightContentComplete() {
    _contentTransform->SetLocalScale({Flip() ? -1.f : 1.f, 1});
}

// --- planting ---

// The finger goes over plots of all types, and not everything grows on each.
void MapObjectFieldBase::OnPlanting() {
    if (IsInUse()) return;
    if (std::ranges::count(AvailablePlants(), CurrentPlantType(), &PlantData::AssetName) > 0) CreateContent();
}

void MapObjectFieldBase::CreateContent() {
    // The type is read once, so that the price and the plant made for it belong together.
    const std::string type = CurrentPlantType();
    const ResourceAmountModel price = Price(type);
    if (price.Amount <= 0) return CreateContent(type);
    AllGameValuesHandler& values = GameValuesManager().All();
    if (!values.IsEnough(price.Resource, price.Amount)) {
        // Listeners hear of the failure before the bank opens on the tab for the missing resource.
        // Nothing has been taken or planted at this point.
        plantFailed.Invoke();
        WindowsManager().Open(
            WindowType::UI_Window_Bank,
            std::make_shared<WindowBankData>(TabFor(price.Resource), LocationOpenType::MapObjectField));
        return;
    }
    const std::string name = CurrentPlantResourceName();
    values.Remove(price.Resource, price.Amount, AnalyticsEventsConstant::PM_SEEDS, name, 1, true, false);
    AnalyticsManager().AnalyticsLocationHandler().ResourceSpend(price.Resource, price.Amount,
                                                                AnalyticsEventsConstant::PM_SEEDS, name);
    CreateContent(type);
}

void MapObjectFieldBase::CreateContent(const std::string& plantType) {
    MapObjectBase* content =
        DataHandler().CreateNewContentMapObject(plantType, WholeTile(Position()), *_contentTransform);
    if (!content) return;
    SetContent(content);
    DataHandler().OnPlantCreated.Invoke(*this, *content);
    // Effects, sound and the analytics of the start belong to what the player is planting. A plant
    // of another type, such as one put into a field by the game itself, appears without them, and
    // so does content that is no plant.
    if (auto* plant = dynamic_cast<MapObjectPlantBase*>(content); plant && plantType == CurrentPlantType()) {
        RewardsEffectHandler& effects = FlyingEffectsManager().RewardsEffect();
        const ResourceAmountModel price = Price(plantType);
        const auto above = [this](float height) {
            return UIAnchor::Location(GetTooltipPosition() + Vec3(0, height));
        };
        if (price.Amount > 0)
            effects.PlayPiece(price.Resource, price.Amount, LocationOpenType::MapObjectField, *this,
                              above(1));
        effects.PlayPiece(plant->CurrentProduct(), price.Amount, LocationOpenType::MapObjectFieldDrop,
                          above(1.5f), above(1.5f));
        SoundController::PlaySound(SoundsUISfxName::QV_Sound_UI_Sfx_Planting);
        const auto seeds =
            DesignModelManager().GameObjectsSettings.GetResourcesSettings(NameOf(price.Resource));
        ResourceAmount paid;
        paid.Resource = seeds;
        paid.Amount = price.Amount;
        AnalyticsManager().AnalyticsLocationHandler().ProductionStart(DesignName(), plant->CurrentProduct(),
                                                                      {paid});
    }
    SaveProgress();
    // Comes after SetContent, so an override already finds the new content and its id in place.
    OnContentCreatedSuccessful();
}

// --- touches ---

void MapObjectFieldBase::OnPointerDown(PointerEvent* pointer) {
    if (_content) _content->OnPointerDown(pointer);
}

void MapObjectFieldBase::OnPointerUp(PointerEvent* pointer) {
    // The content decides what a tap on it means; the planting window is for a plot without any.
    if (_content) return _content->OnPointerUp(pointer);
    WindowsManager().Open(WindowType::UI_Window_PlantContainer,
                          std::make_shared<WindowPlantingContainerData>(
                              AvailablePlants(), whileAlive(this, [this](const std::string& type) {
                                  // Choosing in the window just stores the type. The planting
                                  // itself follows when the finger reaches a plot and OnPlanting
                                  // is called.
                                  SetCurrentPlantType(type);
                              })));
    StandAboveWindow();
}

// Moves the plot up on the screen: the planting window covers the lower edge.
void MapObjectFieldBase::StandAboveWindow() const {
    constexpr float Edge = 0.3f, Time = 0.3f;  // in screens, in seconds
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const float foot = camera->WorldToViewport(Object().WorldPosition().XY()).Y;
    // The new centre lies below the old one by as much as the foot is short of the edge. With the
    // foot at 0.1 the centre goes to 0.5 + 0.1 - 0.3 = 0.3, so the view sinks by 0.2 and the plot
    // rises to 0.3 on the screen.
    if (foot < Edge)
        LocationManager().CameraOptions().MoveTo(camera->ViewportToWorld({0.5f, 0.5f + foot - Edge}), Time);
}

std::vector<GameValue> MapObjectFieldBase::GetReadyProducts() const {
    const auto* plant = dynamic_cast<const MapObjectPlantBase*>(_content.Get());
    // Content that is no plant, such as a stump, gives no products, just like an empty plot or an
    // unripe plant.
    if (!plant || !plant->IsPlantGrown()) return {};
    return {plant->CurrentProduct()};
}

void MapObjectFieldBase::SendProductionCompleteAnalytics(GameValue product) const {
    AnalyticsManager().AnalyticsLocationHandler().ProductionComplete(DesignName(), product);
}

}  // namespace game
