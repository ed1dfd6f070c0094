#include "scenarios/guidance/UserActionDrags.h"

#include <algorithm>
#include <limits>
#include <ranges>
#include <tuple>
#include <utility>
#include <vector>

#include "characters/camera/LocationCameraOptionsHandler.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Control.h"
#include "engine/world/IsoWorld.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/finds/MapObjectDynamite.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "net/DesignModelManager.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "scenarios/guidance/GuidancePoints.h"
#include "ui/UILayers.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/MovableImage.h"

namespace game {

// --- what all drags have in common ---

template <class T>
void GuidedDragOf<T>::Begin() {
    _item.InitializeBinder(this->Managers());
    _item.Watch(this->Data->MovableObject.Key, [](Component*) {});
    _hand.InitializeBinder(this->Managers());
}

template <class T>
MovableImage* GuidedDragOf<T>::Item() const {
    auto* item = dynamic_cast<MovableImage*>(_item.Get());
    return item && IsOnTop(*this, *item) ? item : nullptr;
}

// An item that is still locked can't be dragged.
template <class T>
auto GuidedDragOf<T>::LookForItem() const -> Chance {
    const MovableImage* item = Item();
    const auto* card = dynamic_cast<const MovableImageWithScroller*>(item);
    if (card && card->IsLocked()) return Chance::Never;
    return item ? Chance::Now : Chance::Away;
}

template <class T>
void GuidedDragOf<T>::ShowHand(DragGuide::Way way) {
    this->LeaveOnly(Item()->Object());
    // If the item could be scrolled out of sight, nothing that still takes touches would bring it back.
    if (auto* card = dynamic_cast<MovableImageWithScroller*>(Item())) card->KeepListStill();
    _hand.Start(this->Data->MovableObject.Key, std::move(way));
}

template <class T>
void GuidedDragOf<T>::OnComplete() {
    _item.Stop();
    _subscriptions.Clear();
    GuidedAction::OnComplete();
}

// --- workshops ---

void UserActionCraft::Begin() {
    GuidedDragOf::Begin();
    _subscriptions.Add(LocationManager().DataHandler().OnCraftResourceAdded,
                       on<&UserActionCraft::OnCraftResourceAdded>(this));
}

MapObjectBuildingCraft* UserActionCraft::Workshop() const {
    if (!Trail) return nullptr;
    for (const auto& tap : *Trail | std::views::reverse) {
        if (auto* workshop = dynamic_cast<MapObjectBuildingCraft*>(FindTarget(*this, tap->Target.get())))
            return workshop;
    }
    return nullptr;
}

GuidedAction::Chance UserActionCraft::Look() {
    if (const MapObjectBuildingCraft* workshop = Workshop()) {
        const auto products = LocationManager().MapObjectSettings().GetCraftingResources(workshop->Type());
        if (products.empty() || !workshop->CanCraft(GameValueOf(products.front()->AssetName)))
            return Chance::Never;
    }
    return LookForItem();
}

void UserActionCraft::Show() {
    ShowHand([this](const MovableImage&) {
        std::vector<Vec2> way;
        // The picture of a free slot is hidden, but tells where the slot is.
        if (const Component* slot = UILinkStorageManager().Get(Data->Target.Key))
            way.push_back(GuidancePoints(*this, UILayer::POPUP).Control(*slot));
        return way;
    });
}

// --- buildings ---

void UserActionBuilding::Begin() {
    GuidedDragOf::Begin();
    _subscriptions.Add(WindowsManager().OPEN(), on<&UserActionBuilding::OnPlacing>(this));
    _subscriptions.Add(LocationManager().DataHandler().OnMapObjectApplyOnGrid,
                       on<&UserActionBuilding::OnApplied>(this));
}

GuidedAction::Chance UserActionBuilding::Look() {
    if (LocationManager().Input().State() == LocationInputHandlerState::CreateNewMapObject) {
        KeepInView();
        return Chance::Busy;
    }
    if (!IsOwned() || !IsRoomLeft()) return Chance::Never;
    // The hand leads to a place on the map, so it waits until the camera stands still.
    if (const Camera* camera = Camera::Main(); camera && Engine::Tweens().IsTweening(&camera->Object()))
        return Chance::Later;
    return LookForItem();
}

bool UserActionBuilding::IsOwned() const {
    if (Data->MovableObject.Key != UILinkKey::Window_FeedContainer_MovableObject || !Trail) return true;
    return std::ranges::any_of(*Trail, [&](const auto& tap) {
        const MapObjectBase* home = FindTarget(*this, tap->Target.get());
        const auto settings =
            home ? DesignModelManager().GameObjectsSettings.GetAnimalBuildingSettings(home->Type()) : nullptr;
        return settings && settings->Feed && settings->Feed->Resource &&
               GameValuesManager().All().IsEnough(GameValueOf(settings->Feed->Resource->AssetName), 1);
    });
}

// Without a free tile the player could neither put the thing down nor leave the lesson.
bool UserActionBuilding::IsRoomLeft() const {
    const CharactersPathBuilder& path = LocationManager().Path().CharactersPath();
    return std::ranges::any_of(path.LevelMap().Nodes(), [&](const Node& node) {
        return path.MapObjectOnGridCanPut({float(node.tileX), float(node.tileY)}, {1, 1});
    });
}

// The player may have dropped the thing behind the scene's black bars or under buttons. Then the camera goes
// there, or if that is beyond the map's end, the thing comes back.
void UserActionBuilding::KeepInView() {
    const bool isTouched = !Engine::Input().Touches().empty();
    if (isTouched) _checks = 2;
    const Camera* camera = Camera::Main();
    if (isTouched || _checks == 0 || !camera || Engine::Tweens().IsTweening(&camera->Object())) return;
    --_checks;
    for (MapObjectBase* object : LocationManager().DataHandler().World().GetAllInChildren<MapObjectBase>()) {
        if (object->MapObjectMode() != game::MapObjectMode::New) continue;
        PutRight(*object);
        const Vec2 place = LocationInputHandler::GetTileWorldPosition(object->Position());
        if (_checks > 0) {
            BringIntoView(*this, place);
        } else if (!IsInView(place)) {
            const Vec2Int screen = Engine::Renderer().ScreenSize();
            const Vec2Int cell =
                LocationInputHandler::ScreenToCell({float(screen.X) / 2, float(screen.Y) / 2});
            object->EditMapObjectMove({float(cell.X), float(cell.Y)});
        }
    }
}

void UserActionBuilding::Show() {
    ShowHand([this](const MovableImage& item) { return std::vector{Goal(item)}; });
}

// Across the middle of the screen, to the side where the map is free.
Vec2 UserActionBuilding::Goal(const MovableImage& item) const {
    const Vec2 from = GuidancePoints(*this, UILayer::POPUP).Control(item);
    return RoomNear({from.X, -from.Y / 2});
}

// The free place that is nearest to the point. It has a little more room than a small thing needs, so that
// the player sees that the thing fits.
Vec2 UserActionBuilding::RoomNear(Vec2 point) const {
    const CharactersPathBuilder& path = LocationManager().Path().CharactersPath();
    Vec2 nearest = point;
    float distance = std::numeric_limits<float>::max();
    for (const Node& node : path.LevelMap().Nodes()) {
        const Vec3 tile(float(node.tileX), float(node.tileY));
        const Vec2 place = GuidancePoints(*this, UILayer::POPUP)
                               .World(LocationInputHandler::GetTileWorldPosition(tile + Vec3(0.5f, 0.5f)));
        const float way = (place - point).Length();
        if (way >= distance || !path.MapObjectOnGridCanPut(tile, {2, 2})) continue;
        distance = way;
        nearest = place;
    }
    return nearest;
}

// The last of these windows only asks the player to agree to the price.
bool UserActionBuilding::IsHinderedBy(WindowType type) const {
    return type != WindowType::UI_Window_Market && type != WindowType::UI_Window_BuildingPlacement &&
           type != WindowType::UI_Window_GemsConfirmation;
}

void UserActionBuilding::OnPlacing(WindowType type) {
    if (type == WindowType::UI_Window_BuildingPlacement) LetPlaceOnly(true);
}

void UserActionBuilding::OnApplied(MapObjectBase&) {
    CloseMap(*this);  // before the next act, which may open it again
    Complete();
}

void UserActionBuilding::LetPlaceOnly(bool isPlacing) const {
    if (auto* cancel =
            UILinkStorageManager().Get<engine::Control>(UILinkKey::Window_BuildingPlacement_Cancel_Button))
        cancel->SetInteractable(!isPlacing);
}

void UserActionBuilding::OnComplete() {
    LetPlaceOnly(false);
    GuidedDragOf::OnComplete();
}

// --- dynamite ---

void UserActionDynamite::Begin() {
    UserActionBuilding::Begin();
    GoToStones();
}

// The stones that the scene has shown may be gone. So this looks for the nearest free place with several
// stones around, preferably where no fog lifts in the middle of the lesson.
void UserActionDynamite::GoToStones() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vec2 middle = camera->Object().WorldPosition().XY();
    const CharactersPathBuilder& path = LocationManager().Path().CharactersPath();
    std::tuple best(3, false, 0.f);
    _place = middle;
    for (const Node& node : path.LevelMap().Nodes()) {
        const Vec3 tile(float(node.tileX), float(node.tileY));
        if (!path.MapObjectOnGridCanPut(tile, {1, 1})) continue;
        const std::vector<Guid> stones = StonesAround(tile);
        const Vec2 place = IsoWorld::ToPlane(tile + Vec3{0.5f, 0.5f});
        const int missing = std::max(2 - int(stones.size()), 0);
        const std::tuple rank(missing, LiftsFog(stones), (place - middle).Length());
        if (rank >= best) continue;
        best = rank;
        _place = place;
        if (!stones.empty()) _tile = tile;
    }
    LocationManager().CameraOptions().MoveTo(_place, 0.5f);
}

std::vector<Guid> UserActionDynamite::StonesAround(const Vec3& tile) const {
    std::vector<Guid> stones;
    for (const MapObjectBase* object : LocationManager().DataHandler().GetMapObjectInRadius(tile, {1, 1}, 2))
        if (object->Type().starts_with("Debris_Stone")) stones.push_back(object->Id());
    return stones;
}

bool UserActionDynamite::LiftsFog(const std::vector<Guid>& cleared) const {
    return std::ranges::any_of(cleared, [&](const Guid& id) {
        return LocationManager().Zones().Triggers().TryPredictTrigger(id, cleared) >= 0;
    });
}

bool UserActionDynamite::IsOwned() const {
    return GameValuesManager().All().IsEnough(GameValue::Dynamite, 1);
}

Vec2 UserActionDynamite::Goal(const MovableImage&) const {
    return GuidancePoints(*this, UILayer::POPUP).World(_place);
}

// Dynamite comes back if it would clear nothing, or can't lie there.
void UserActionDynamite::PutRight(MapObjectBase& object) {
    const auto* dynamite = dynamic_cast<const MapObjectDynamiteBase*>(&object);
    const bool canLie = LocationManager().Path().CharactersPath().MapObjectOnGridCanPut(object);
    if (dynamite && _tile && !(canLie && dynamite->HasTargets())) object.EditMapObjectMove(*_tile);
}

// --- fields ---

template <class Record>
MapObjectBase* UserActionFields<Record>::Find(const Guid& field) const {
    return this->LocationManager().DataHandler().TryGet(field);
}

template <class Record>
void UserActionFields<Record>::Begin() {
    GuidedDragOf<Record>::Begin();
    for (const LocationIdTargetData& target : this->Data->Targets) {
        const MapObjectBase* field = Find(target.Id);
        if (field && (IsPlanting ? !field->IsInUse() : !field->GetReadyProducts().empty()))
            _targets.push_back(target.Id);
    }
    LocationDataHandler& data = this->LocationManager().DataHandler();
    this->_subscriptions.Add(IsPlanting ? data.OnPlantCreated : data.OnFieldCollectContent,
                             on<&UserActionFields::OnDone>(this));
    this->_hand.OnDrag = [this](PointerEvent& event) { OnDrag(event); };
}

// The act isn't over before the finger has let go of the seeds or the sickle.
template <class Record>
auto UserActionFields<Record>::Look() -> Chance {
    const LocationInputHandlerState state = this->LocationManager().Input().State();
    if (state == LocationInputHandlerState::Planting || state == LocationInputHandlerState::Harvest)
        return Chance::Now;
    std::erase_if(_targets, [&](const Guid& id) { return !Find(id); });
    return _targets.empty() ? Chance::Done : this->LookForItem();
}

// The player may have moved the fields far apart, and can't move the map now.
template <class Record>
void UserActionFields<Record>::Show() {
    if (!this->Item()) return;
    const auto isSeen = [&](const Guid& id) {
        const MapObjectBase* field = Find(id);
        return !field || IsInView(field->Object().WorldPosition().XY());
    };
    if (!_targets.empty() && std::ranges::none_of(_targets, isSeen))
        BringIntoView(*this, Find(_targets.front())->Object().WorldPosition().XY());
    this->ShowHand([this](const MovableImage&) { return Way(); });
}

// Opens the seeds or the sickle again, as a tap on the next field does.
template <class Record>
bool UserActionFields<Record>::LeadBack() {
    Find(_targets.front())->OnPointerUp(nullptr);
    return true;
}

template <class Record>
std::vector<Vec2> UserActionFields<Record>::Way() const {
    std::vector<Vec2> way;
    for (const Guid& id : _targets)
        if (const MapObjectBase* field = Find(id))
            way.push_back(GuidancePoints(*this, UILayer::POPUP).Ground(*field));
    return way;
}

// The blocker keeps the finger from the fields, so each field is told here when the finger passes it.
template <class Record>
void UserActionFields<Record>::OnDrag(PointerEvent& event) const {
    for (const Ref<SceneObject>& hit : Engine::Input().RaycastAll(event.Position)) {
        for (const Guid& id : _targets) {
            MapObjectBase* field = Find(id);
            if (!field || !hit || !hit->IsChildOf(field->Object())) continue;
            Input::Execute(&field->Object(), event, PointerKind::Enter);
            return;
        }
    }
}

template <class Record>
void UserActionFields<Record>::OnDone(MapObjectBase& field, MapObjectBase&) {
    if (std::erase(_targets, field.Id()) > 0) this->GetOn();
}

template class UserActionFields<UserActionPlantData>;
template class UserActionFields<UserActionHarvestData>;

}  // namespace game
