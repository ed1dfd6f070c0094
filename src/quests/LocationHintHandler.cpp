/*
 * Shows the player where a resource can be got. FindResource works out from the design settings
 * which kinds of map objects give it, picks one on the current map, and moves the camera there. A
 * tooltip then opens at the object and stays until a scenario, a click on an object, most windows
 * or a loading location closes it. SpeedUpHint uses the same search for boosters and turns to the
 * bank when that doesn't help.
 */
#include "quests/LocationHintHandler.h"

#include <algorithm>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
#include "content/LocalizationKeys.h"
#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/player/LocationManagementHandler.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"
#include "net/DesignModelManager.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowBankData.h"

namespace game {
namespace {

// A target 30 units away takes three seconds.
constexpr float CameraMovementSpeed = 0.1f;  // seconds for a unit of the world

using Types = std::vector<std::string>;

bool Contains(const auto& range, const auto& value) {
    return std::ranges::find(range, value) != std::ranges::end(range);
}

// The asset names of the entries that `gives` takes.
template <class Entry, class Predicate>
void Add(Types& types, const DesignLookup<Entry>& entries, Predicate gives) {
    for (const Link<Entry>& entry : entries()) {
        if (gives(*entry)) types.push_back(entry->AssetName);
    }
}

// Keeps the pool's order and skips empty references. PointAtFirst falls back on the first object
// of this list.
std::vector<MapObjectBase*> ObjectsOf(const MapObjectPoolBase& pool, const Types& types) {
    std::vector<MapObjectBase*> found;
    for (const Ref<MapObjectBase>& object : pool.All()) {
        if (object && Contains(types, object->Type())) found.push_back(object.Get());
    }
    return found;
}

}  // namespace

void LocationHintHandler::OnInitialize() {
    _subscriptions.Add(Scenarios().Director().Ran(), on<&LocationHintHandler::CloseHintTooltip>(this));
    _subscriptions.Add(WindowsManager().OPEN(), on<&LocationHintHandler::OnWindowOpened>(this));
    _subscriptions.Add(LocationManager().Input().PointerMapObjectClick,
                       on<&LocationHintHandler::OnMapObjectClick>(this));
    _subscriptions.Add(LocationManager().Loader().PreLoad(),
                       on<&LocationHintHandler::CloseHintTooltip>(this));
}

bool LocationHintHandler::FindResource(GameValue resource) {
    CloseHintTooltip();
    const GameObjectsDesignModelSettings& settings = DesignModelManager().GameObjectsSettings;
    const LocationDataHandler& map = LocationManager().DataHandler();
    // Links may be empty, and an entry without a product must not match.
    const auto isIt = [name = NameOf(resource)](const Link<Resource>& link) {
        return link && link->AssetName == name;
    };
    const auto areIn = [&](const std::vector<ResourceAmount>& amounts) {
        return std::ranges::any_of(amounts, isIt, &ResourceAmount::Resource);
    };
    const auto product = [&](const auto& entry) { return isIt(entry.Product); };

    // What can be done at once comes first.
    struct Source {
        const MapObjectPoolBase& Pool;
        bool IsNearest;
        Types Kinds = {};
    };
    Source debris{map.MapDebrisPool(), true};
    Add(debris.Kinds, settings.GetDebrisSettings, [&](const Debris& entry) {
        // Only the drop of the state with the highest order counts. Debris without states gives
        // max_element nothing to find, hence the check against the end.
        const auto last = std::ranges::max_element(entry.States, {}, &DebrisState::Order);
        return last != entry.States.end() && isIt(last->GuaranteedDrop);
    });
    Source animals{map.MapAnimalPool(), false};
    Add(animals.Kinds, settings.GetAnimalSettings, product);
    Source buildings{map.MapBuildingPool(), false};
    Add(buildings.Kinds, settings.GetCraftingBuildingSettings, [&](const CraftingBuilding& entry) {
        return std::ranges::any_of(entry.CraftResourceAnimations, isIt,
                                   &CraftBuildingResourceAnimation::Resource);
    });
    Add(buildings.Kinds, settings.GetExchangeBuildingSettings,
        [&](const ExchangeBuilding& entry) { return isIt(entry.ResourceDrop); });
    Add(buildings.Kinds, settings.GetTreasureBuildingSettings, product);
    // Has to come after the other buildings, because it looks for the building's name among the
    // kinds found so far. Names that this pass adds count for its later entries too.
    Add(buildings.Kinds, settings.GetEvolutionBuildingSettings,
        [&](const EvolutionBuilding& entry) { return Contains(buildings.Kinds, entry.BuildingAssetName); });
    Source fields{map.MapFieldPool(), false};
    Add(fields.Kinds, settings.GetFieldSettings, [&](const Field& entry) {
        return std::ranges::any_of(entry.Plants, [&](const auto& plant) { return isIt(plant->Product); });
    });
    Source plots{map.MapFieldTreePool(), false};
    Add(plots.Kinds, settings.GetFieldTreeSettings, [&](const Plot& entry) {
        return std::ranges::any_of(entry.Trees, [&](const auto& tree) { return isIt(tree->Product); });
    });
    Source wheels{map.MapRescueWheelPool(), false};
    Add(wheels.Kinds, settings.GetRescueWheelSettings,
        [&](const RescueWheel& entry) { return areIn(entry.Rewards); });
    Source treasures{map.MapTreasurePool(), true};
    Add(treasures.Kinds, settings.GetTreasureSettings, [&](const Treasure& entry) {
        return std::ranges::any_of(entry.States, [&](const TreasureState& state) {
            return std::ranges::any_of(state.ResourceDrop, areIn, &ResourceDropChance::Resources);
        });
    });

    // The first source with a matching kind decides, even if no such object is on the map. A
    // resource from both debris and fields leads to debris, or to the message that it is absent,
    // but never to a field.
    for (const Source* source : {&debris, &animals, &buildings, &fields, &plots, &wheels, &treasures}) {
        if (source->Kinds.empty()) continue;
        const Objects objects = ObjectsOf(source->Pool, source->Kinds);
        if (objects.empty()) {
            ShowAbsent();
        } else if (source->IsNearest) {
            PointAtNearest(objects);
        } else {
            PointAtFirst(objects, resource);
        }
        // True means that the settings know a source, not that an object was found.
        return true;
    }
    // No source gives the resource, so the hint leads to the adventure camp. If the map has none,
    // the list is empty and the camera stays where it is.
    PointAtNearest(
        ObjectsOf(map.MapBuildingPool(), {std::string(NameOf(MapBuilding::Building_AdventureCamp))}));
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialHintDebrisAnalytics(resource);
    return false;
}

void LocationHintHandler::SpeedUpHint(GameValue booster, LocationOpenType openType) {
    const bool isHome = LocationManager().Management().CurrentLocationType() == LocationType::Location_01;
    // In the home location the search is skipped and the bank opens at once. Elsewhere it opens
    // only when no source is known.
    if (!isHome && FindResource(booster)) return;
    WindowsManager().Open(WindowType::UI_Window_Bank,
                          std::make_shared<WindowBankData>(WindowBankTabType::Soft, openType));
}

// To the camera. What lies in fog comes last.
void LocationHintHandler::PointAtNearest(const Objects& objects) {
    const Camera* camera = Camera::Main();
    if (!camera || objects.empty()) return;
    const Vec3 from = camera->Object().WorldPosition();
    const auto distance = [&](const MapObjectBase* object) {
        const Vec3 position = object->Position();
        const Vec2 at = LocationInputHandler::GetTileWorldPosition(position);
        const bool isOpen = LocationManager().Zones().Cells().IsOpen({int(position.X), int(position.Y)});
        // Pairs compare their first part first, and false sorts before true. An open tile 40 units
        // away therefore beats one in fog at 5 units.
        return std::pair(!isOpen, (at - Vec2(from.X, from.Y)).Length());
    };
    MoveToMapObject(**std::ranges::min_element(objects, {}, distance));
}

// Prefers an object that has the resource ready to collect, wherever it stands. The list must not
// be empty, which FindResource checks before the call.
void LocationHintHandler::PointAtFirst(const Objects& objects, GameValue resource) {
    const auto ready = std::ranges::find_if(
        objects, [&](const MapObjectBase* object) { return Contains(object->GetReadyProducts(), resource); });
    MoveToMapObject(ready != objects.end() ? **ready : *objects.front());
}

void LocationHintHandler::MoveToMapObject(MapObjectBase& object) {
    const Vec2 foot = LocationInputHandler::GetTileWorldPosition(object.Position());
    const Vec3 top = object.GetTooltipPosition();
    // Halfway between the object's foot and its tooltip, so that both are in view: heights of 2
    // and 6 give 4.
    const Vec2 target = (foot + Vec2(top.X, top.Y)) / 2;
    const Vec3 from = Camera::Main()->Object().WorldPosition();
    const float time = (target - Vec2(from.X, from.Y)).Length() * CameraMovementSpeed;
    LocationManager().CameraOptions().MoveTo(target, time,
                                             whileAlive(this, [this, object = Ref<MapObjectBase>(&object)] {
                                                 // The object may disappear while the camera is on
                                                 // its way, so it is held by a Ref that is tested
                                                 // before use.
                                                 if (object) ShowResourceTooltip(*object);
                                             }));
}

void LocationHintHandler::ShowResourceTooltip(const MapObjectBase& object) {
    // A window may have opened during the camera's movement, and the tooltip must not appear
    // together with it.
    if (WindowsManager().CurrentType() != WindowType::None) return;
    // Only one handle is kept, so an earlier tooltip has to be closed before the new one replaces
    // it.
    CloseHintTooltip();
    _hintTooltip = TooltipManager().Open(TooltipType::UI_Window_HintResource, {.Anchor = object});
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialHintDebrisAnalytics(object.Type());
}

void LocationHintHandler::ShowAbsent() {
    // There is no object to attach the message to, so it is anchored to the middle of the screen,
    // at 960 by 540 on a screen of 1920 by 1080.
    const Vec2Int size = Engine::Renderer().ScreenSize();
    const Vec2 center{float(size.X) / 2, float(size.Y) / 2};
    TooltipManager().Open(
        TooltipType::UI_Window_Flynote,
        {.Anchor = UIAnchor::Screen(center), .Text = LocalizationKeys::UI::TXT_FLYNOTE_IS_ABSENT});
}

void LocationHintHandler::CloseHintTooltip() {
    TooltipManager().Close(TooltipType::UI_Window_HintResource, _hintTooltip);
    // Forgets the handle, so that a later call doesn't refer to a tooltip that was already closed.
    _hintTooltip = {};
}

void LocationHintHandler::OnWindowOpened(WindowType type) {
    // The market and the main map leave an open hint in place.
    if (type != WindowType::UI_Window_Market && type != WindowType::UI_Window_MainMap) CloseHintTooltip();
}

}  // namespace game
