/*
 * Turns a task, a resource, a type or an id into something to look at: a pointer at an object, a
 * window, a note or a trip to another location. UseHint sends each kind of task to its own search.
 * Searches by type build a Source, for which PointAt gathers live objects, PointAtFirst ranks them
 * and the last PointAt leads to one of them. Where nothing fits here, the data of other locations
 * is searched, and GoToAnotherLocation repeats the search on arrival. The three handlers made in
 * OnInitialize must exist before any hint is used.
 */
#include "quests/hints/LocationHintHandler.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <string_view>
#include <utility>

#include "analytics/AnalyticsManager.h"
#include "analytics/AnalyticsTutorialHelper.h"
#include "content/LocalizationKeys.h"
#include "core/actions/ActionManager.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/base/Contains.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/loading/LocationLoadHandler.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/objects/MapObjectKinds.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/MapObjectDebris.h"
#include "net/DesignModelManager.h"
#include "net/design/ResourceSources.h"
#include "quests/BlockedMapObjectHandler.h"
#include "quests/QuestManager.h"
#include "quests/hints/HintLocationLoadAction.h"
#include "quests/hints/LocationCharactersHintHandler.h"
#include "quests/hints/LocationFogHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "quests/hints/MapReach.h"
#include "quests/records/QuestTaskProgress.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "windows/data/WindowBankData.h"
#include "windows/data/WindowMarketData.h"

namespace game {
namespace {

constexpr LocationType Home = LocationType::Location_01;

// Adds the asset names of the entries for which `gives` is true.
template <class Entry, class Predicate>
void Add(std::vector<std::string>& types, const DesignLookup<Entry>& entries, Predicate gives) {
    for (const Link<Entry>& entry : entries()) {
        if (gives(*entry)) types.push_back(entry->AssetName);
    }
}

// Treasure is logged whether it is found or not, debris only when there is none, and other types
// not at all.
void LogFinding(const std::string& type, bool isFound) {
    if (ValueOf<MapTreasure>(type)) MVC::Log::Info(Channel::Info, "FindMapTreasure {0}", isFound);
    if (ValueOf<MapDebris>(type) && !isFound)
        MVC::Log::Info(Channel::Info, "FindDebris {0} 0 debrises found", type);
}

// The task, if it is of this kind.
template <class Task>
const Task* As(const QuestTaskProgress& task) {
    // Null for a task of another kind or without a configuration, which is what the chain of
    // conditions in UseHint relies on. The configuration stays owned by the task.
    return dynamic_cast<const Task*>(task.QuestConfiguration.get());
}

}  // namespace

// Defined here because deleting the handlers held by unique_ptr needs their complete types.
LocationHintHandler::LocationHintHandler() = default;
LocationHintHandler::~LocationHintHandler() = default;

void LocationHintHandler::OnInitialize() {
    _fogHint = std::make_unique<LocationFogHintHandler>();
    _fogHint->Initialize(Managers());
    _tooltipHint = std::make_unique<LocationTooltipHintHandler>();
    _tooltipHint->Initialize(Managers());
    _characterHint = std::make_unique<LocationCharactersHintHandler>();
    _characterHint->Initialize(Managers());
    Subscribe(LocationManager().Loader().PreLoad(), on<&LocationHintHandler::OnPreLoad>(this));
}

// Takes the handlers down in the reverse order of OnInitialize. The pointers are empty afterwards,
// so no hint may be asked for until they are made again.
void LocationHintHandler::Dispose() {
    _characterHint.reset();
    _tooltipHint.reset();
    _fogHint.reset();
}

// --- tasks ---

void LocationHintHandler::UseHint(const QuestTaskProgress& task) {
    // The old arrow goes even when none of the branches below takes the task.
    _tooltipHint->CloseHintTooltip();
    if (const auto* debris = As<DebrisRemoveTask>(task)) return FindDebris(*debris);
    if (const auto* removing = As<MapObjectRemoveTask>(task)) return FindMapObjectByGuid(removing->Ids);
    if (const auto* place = As<MapObjectPlaceTask>(task)) return FindMapObjectToPlace(place->MapObjectKey);
    // Here the configuration tells the kind, but the progress object itself is cast. The cast is
    // to a reference and throws if the two do not belong together.
    if (As<PlacedMapObjectReconstructTask>(task))
        return FindPlaced(dynamic_cast<const PlacedMapObjectReconstructTaskWithProgress&>(task));
    if (const auto* scene = As<SceneMapObjectReconstructTask>(task)) return FindUnrestored(*scene);
    if (const auto* evolution = As<EvolutionBuildingReconstructTask>(task)) return FindRuin(*evolution);
    if (const auto* fog = As<OpenFogTask>(task)) return FindFog(fog->RequiredFogId, fog->LocationType);
    if (const auto* trip = As<LocationSwitchTask>(task)) return GoToAnotherLocation(trip->TargetLocation);
    if (As<SendOrderTask>(task))
        return FindMapObjectByType(std::string(NameOf(MapBuilding::Building_OrderBoard)));
    if (const auto* resource = As<ResourceSourceTask>(task)) return FindSource(*resource);
    if (const auto* craft = As<CraftPlaceTask>(task)) FindResource(craft->RequiredResourceType);
}

// The first type is the one that the task's card shows. Larger pieces of it look alike.
void LocationHintHandler::FindDebris(const DebrisRemoveTask& task) {
    Types types;
    for (const MapDebris type : task.RequiredTypes)
        types.emplace_back(NameOf(type));
    // PointAt reads the first kind without asking, so an empty list must not get that far.
    if (!types.empty())
        PointAt({.Kinds = std::move(types), .IsNearest = true, .IsFirstBest = true}, GameValue::None);
}

// Only the object that was placed for this task counts, not others of its type.
void LocationHintHandler::FindPlaced(const PlacedMapObjectReconstructTaskWithProgress& task) {
    const Guid& id = task.PlacedObjectGuid;
    // An empty id means that nothing has been placed for the task yet, and a gone one that it was
    // removed again. Either way there is something to place.
    if (id.IsEmpty() || LocationManager().LocationConfig().FateOf(id).IsGone)
        return FindMapObjectToPlace(task.Config()->MapObjectKey);
    FindMapObjectByGuid({id});
}

void LocationHintHandler::FindUnrestored(const SceneMapObjectReconstructTask& task) {
    std::vector<Guid> left;
    for (const SceneMapObjectReconstructConfiguration& object : task.ReconstructConfigurations) {
        const MapObjectFate fate = LocationManager().LocationConfig().FateOf(object.ObjectId);
        // With a required stage of 3, an object at stage 2 is listed and one at stage 3 is not. If
        // nothing is left, the search by id ends with the note that there is none.
        if (!fate.IsGone && fate.Stage < object.RequiredStage) left.push_back(object.ObjectId);
    }
    FindMapObjectByGuid(left);
}

// Once the ruin that the task names is gone, others that turn into the same building count.
void LocationHintHandler::FindRuin(const EvolutionBuildingReconstructTask& task) {
    const Guid& id = task.EvolutionBuildingId;
    Types others = LocationManager().MapObjectSettings().RuinsOf(task.MapObjectKey);
    // The ruin is sought by its id as long as it exists, and also when no other type could take
    // its place.
    if (others.empty() || !LocationManager().LocationConfig().FateOf(id).IsGone)
        return FindMapObjectByGuid({id});
    PointAt({.Kinds = std::move(others), .IsNearest = true}, GameValue::None);
}

void LocationHintHandler::FindSource(const ResourceSourceTask& task) {
    // A specific source is sought by its own type. Otherwise only collecting has something to
    // show, and other tasks of this kind end without a hint.
    if (task.IsSpecificSourceNeeded) {
        FindMapObjectByType(task.SourceType);
    } else if (task.TaskType() == TaskType::ResourceCollect) {
        FindResource(task.RequiredResourceType);
    }
}

void LocationHintHandler::UseHint(const TreasureMapTask& task) {
    _tooltipHint->CloseHintTooltip();
    switch (task.Type) {
        case TreasureMapTaskType::Collect:
            if (task.Resource) FindResource(GameValueOf(task.Resource->AssetName));
            break;
        case TreasureMapTaskType::Spend:
            // Spending has no single object to point at, so a note is all there is.
            ShowNote(LocalizationKeys::UI::TXT_FLYNOTE_EVENT_TASKS_SPEND);
            break;
        case TreasureMapTaskType::SpendToCraft:
            FindMapObjectByType(task.BuildingAssetName);
            break;
        case TreasureMapTaskType::OrderBoardTasks:
            FindOrders();
            break;
    }
}

// --- resources ---

LocationHintHandler::Source LocationHintHandler::ToFind(const ResourceSource& source) const {
    const bool isFound = source.From == ResourceSource::Debris || source.From == ResourceSource::Leftover ||
                         source.From == ResourceSource::Treasure;
    // What lies about, and pets, are chosen by distance from the camera, the rest by how ready
    // they are. Animals are sought at home and then in the market, not in the other locations.
    return {.Kinds = source.Types,
            .IsNearest = isFound || source.From == ResourceSource::Pet,
            .IsAtHome = source.From == ResourceSource::Animal};
}

LocationHintHandler::Objects LocationHintHandler::LiveObjectsOf(const Types& types) const {
    return LocationManager().DataHandler().LiveObjectsOf(types);
}

bool LocationHintHandler::FindResource(GameValue resource) {
    if (TryFindResource(resource)) return true;
    ShowAbsent();
    return false;
}

// Takes the first usable source in the order of the list. True means that a source was followed,
// not that an object was found: PointAt may still travel, open the market or show the note.
bool LocationHintHandler::TryFindResource(GameValue resource) {
    AnalyticsManager().AnalyticsTutorialHelper().SendTutorialHintDebrisAnalytics(resource);
    _tooltipHint->CloseHintTooltip();
    // The list is searched for a pet up front, because the debris entry that pets may replace can
    // come before them.
    const std::vector<ResourceSource> sources =
        SourcesOf(*DesignModelManager().GameObjectsSettings.Settings(), NameOf(resource));
    const auto pets = std::ranges::find(sources, ResourceSource::Pet, &ResourceSource::From);
    for (const ResourceSource& source : sources) {
        // When all debris that gives the resource is cleared away, only pets still find it.
        const bool isLeftToPets = source.From == ResourceSource::Debris && pets != sources.end() &&
                                  LiveObjectsOf(source.Types).empty() && !LookElsewhere(source.Types);
        // Pets replace debris only if none is left here or in the other active locations. That
        // condition includes that there is a pet source, so `pets` can be read.
        const Source found = ToFind(isLeftToPets ? *pets : source);
        // Leftovers that are not here are passed over for the next source, while other sources are
        // followed even if they have nothing here.
        if (source.From == ResourceSource::Leftover && LiveObjectsOf(found.Kinds).empty()) continue;
        PointAt(found, resource);
        return true;
    }
    return false;
}

void LocationHintHandler::SpeedUpHint(GameValue resource, LocationOpenType source) {
    // At home the search is not even tried, so the bank opens at once and a hint on show stays as
    // it is.
    if (LocationManager().Loader().LoadedLocation() != Home && TryFindResource(resource)) return;
    WindowsManager().Open(WindowType::UI_Window_Bank,
                          std::make_shared<WindowBankData>(WindowBankTabType::Soft, source, resource));
}

// --- types of map objects ---

// The fields and plots where it grows, or the homes of the animals that eat it.
LocationHintHandler::Types LocationHintHandler::PlacesOf(const std::string& type) const {
    // Plants, trees and feed are links that can be empty, so each is tested before its name is
    // read.
    const auto isIt = [&](const auto& entry) { return entry && entry->AssetName == type; };
    const GameObjectsDesignModelSettings& settings = DesignModelManager().GameObjectsSettings;
    Types places;
    Add(places, settings.GetFieldSettings,
        [&](const Field& field) { return std::ranges::any_of(field.Plants, isIt); });
    Add(places, settings.GetFieldTreeSettings,
        [&](const Plot& plot) { return std::ranges::any_of(plot.Trees, isIt); });
    Add(places, settings.GetAnimalBuildingSettings,
        [&](const AnimalBuilding& home) { return isIt(home.Feed); });
    // An empty list tells the callers that the type neither grows nor feeds anything, so they look
    // for the object itself.
    return places;
}

void LocationHintHandler::FindMapObjectByType(const std::string& type) {
    MVC::Log::Info(Channel::Info, "FindMapObjectByType {0}", type);
    // Returns before the old arrow is closed: an empty type changes nothing.
    if (type.empty()) return;
    _tooltipHint->CloseHintTooltip();
    if (const Types places = PlacesOf(type); !places.empty())
        return PointAt({.Kinds = places}, GameValue::None);
    // Objects are chosen by distance, while the fields and homes above are chosen by whether they
    // are free.
    PointAt({.Kinds = {type}, .IsNearest = true}, GameValue::None);
}

// `Kinds` must not be empty, as its first entry is read. The other entries are alternatives of
// equal worth unless `IsFirstBest` is set.
void LocationHintHandler::PointAt(const Source& source, GameValue resource) {
    // The ruins are included, so a building that has not been restored yet is found as its ruin.
    const Objects objects = LiveObjectsOf(WithEvolutions(source.Kinds));
    LogFinding(source.Kinds.front(), !objects.empty());
    if (!objects.empty()) {
        // Animals are hidden until their home is restored, so the hint leads to that.
        if (std::ranges::none_of(objects, [](const auto* object) { return object->Object().IsActive(); })) {
            const auto animal =
                DesignModelManager().GameObjectsSettings.GetAnimalSettings(objects.front()->Type());
            // Goes by way of the feed, because PlacesOf turns its name into the homes that take
            // it.
            if (animal && animal->Feed) return FindMapObjectByType(animal->Feed->AssetName);
        }
        if (source.IsNearest) return PointAtNearest(objects, source.IsFirstBest ? source.Kinds.front() : "");
        // First where the resource is ready, then where it can be made.
        return PointAtFirst(objects, [&](const MapObjectBase& object) {
            // False sorts before true, hence the negations. An object with the product ready comes
            // first, then a restored one that is idle, then those in use or still in ruins.
            const bool isFree = object.IsReconstructed() && !object.IsInUse();
            return std::pair(!Contains(object.GetReadyProducts(), resource), !isFree);
        });
    }
    if (!source.IsAtHome) return FindElsewhere(source.Kinds);
    if (LocationManager().Loader().LoadedLocation() != Home) {
        // After the trip the same search runs again, and as the loaded location is then home, it
        // does not travel a second time.
        GoToAnotherLocation(Home, whileAlive(this, [this, source, resource] { PointAt(source, resource); }));
        return;
    }
    // The kinds are tried in their order, and the first one that is stored or sold opens the
    // window.
    for (const std::string& type : source.Kinds)
        if (FindInMarket(type)) return;
    ShowAbsent();
}

// --- objects ---

void LocationHintHandler::PointAtNearest(const Objects& objects, std::string_view best) {
    const Camera* camera = Camera::Main();
    // Without a camera there is no place to measure from, and nothing is pointed at.
    if (!camera) return;
    const Vec2 from = camera->Object().WorldPosition().XY();
    PointAtFirst(objects, [&](const MapObjectBase& object) {
        const Vec2 to = LocationInputHandler::GetTileWorldPosition(object.Position());
        // The material outranks the distance: a piece like `best` at distance 9 comes before
        // another one at distance 2.
        return std::pair(!IsSameMaterial(object.Type(), best), (to - from).Length());
    });
}

// Points at the object of the lowest rank that is well in sight, else at one that a tap can reach. Objects in
// fog, and those that are kept for a quest, come last.
template <class Rank>
void LocationHintHandler::PointAtFirst(Objects objects, Rank rank) {
    if (objects.empty()) return;
    const auto isBlocked = [&](const MapObjectBase& object) {
        return _fogHint->IsInFog(object) ||
               !QuestManager().BlockedMapObjects().IsMapObjectBlocked(object.Id()).empty();
    };
    // Being blocked is compared before the rank, so even the nearest blocked object stands behind
    // all free ones. Objects of equal rank keep their order.
    std::ranges::stable_sort(objects, {}, [&](const MapObjectBase* object) {
        return std::pair(isBlocked(*object), rank(*object));
    });
    // If A is out of reach, B can be tapped but is out of sight, and C is in sight, C is chosen.
    // Without C it is B, and with A alone the last line falls back on A.
    MapObjectBase* reached = nullptr;
    for (MapObjectBase* object : objects) {
        const bool isLast = isBlocked(*object);
        const MapReach reach = isLast ? MapReach{} : ReachOf(*object);
        if (reach.IsInSight) return PointAt(*object);
        if (!reached && (isLast || reach.Point)) reached = object;
        // All that follow in the sorted list are blocked as well. The first blocked object is
        // taken only if no free one could be reached.
        if (isLast) break;
    }
    PointAt(reached ? *reached : *objects.front());
}

// If debris or fog covers the object, the hint leads first to what has to be cleared away.
void LocationHintHandler::PointAt(MapObjectBase& object) {
    const bool isInFog = _fogHint->IsInFog(object);
    const MapReach reach = isInFog ? MapReach() : ReachOf(object);
    // Only debris counts as something to clear away. Under any other cover the hint points at the
    // object itself.
    const bool isBuried = !reach.Point && dynamic_cast<const MapObjectDebris*>(reach.Cover.Get());
    if (isInFog) {
        _fogHint->FindFog(object);
    } else {
        _tooltipHint->MoveToMapObject(isBuried ? *reach.Cover : object);
    }
    // IsGuiding is asked after FindFog, which keeps a goal only if something has to be cleared to
    // reach the object. Without one the note would make no sense.
    if (isBuried || (isInFog && _fogHint->IsGuiding()))
        ShowNote(LocalizationKeys::UI::TXT_FLYNOTE_DEBRIS_UNLOCK);
}

// The first that is still to be restored, else the first that there is.
void LocationHintHandler::FindMapObjectByGuid(const std::vector<Guid>& ids) {
    // If A is restored, B is missing and C is not restored, C is chosen; if C were restored as
    // well, it would be A.
    MapObjectBase* chosen = nullptr;
    for (const Guid& id : ids) {
        MapObjectBase* object = LocationManager().DataHandler().TryGet(id);
        if (!object) continue;
        if (!chosen) chosen = object;
        if (object->IsReconstructed()) continue;
        chosen = object;
        break;
    }
    if (chosen) return PointAt(*chosen);

    for (const Guid& id : ids) {
        for (const LocationType location : LocationManager().Management().GetActiveLocations()) {
            // The live objects here have been searched above, so only the data of other locations
            // is left to look at.
            if (location == LocationManager().Loader().LoadedLocation()) continue;
            for (const auto& [type, objects] : ObjectsOf(location)) {
                if (!objects.Contains(id)) continue;
                // The callback has its own copy of the id, since `ids` may be gone by the time the
                // other location has loaded. There only this one is sought.
                return GoToAnotherLocation(location,
                                           whileAlive(this, [this, id] { FindMapObjectByGuid({id}); }));
            }
        }
    }
    ShowAbsent();
}

// --- when the story is over ---

bool LocationHintHandler::FindUnfinishedHere() {
    // Ruins come first, then fog that can be lifted, and loose debris last.
    Objects ruins, debris;
    for (MapObjectBase* object : LocationManager().DataHandler().World().GetAllInChildren<MapObjectBase>())
        if (object->Interactable() && object->IsUnfinished())
            (dynamic_cast<MapObjectDebris*>(object) ? debris : ruins).push_back(object);
    if (!ruins.empty()) {
        PointAtNearest(ruins);
    } else if (!_fogHint->FindAnyFog() && !debris.empty()) {
        PointAtNearest(debris);
    } else {
        // Reached either because FindAnyFog has begun to guide or because nothing is left, and the
        // goal tells the two apart.
        return _fogHint->IsGuiding();
    }
    return true;
}

void LocationHintHandler::FindUnfinished() {
    _tooltipHint->CloseHintTooltip();
    if (FindUnfinishedHere()) return;
    for (const LocationType location : LocationManager().Management().GetActiveLocations()) {
        if (location == LocationManager().Loader().LoadedLocation()) continue;
        const auto isUnfinished = [&](const auto& entry) {
            // The other location is not loaded, so each entry is read into an object just to ask
            // it. Entries that give no object are passed over.
            const auto object = MapObjectBase::Read(Managers(), entry.first, entry.second);
            return object && object->IsUnfinished();
        };
        const bool isAnyLeft = std::ranges::any_of(ObjectsOf(location), [&](const auto& objects) {
            return std::ranges::any_of(objects.second, isUnfinished);
        });
        // On arrival only that location is searched, so the player is not sent on to a third one
        // if nothing turns up there.
        if (isAnyLeft)
            return GoToAnotherLocation(location, whileAlive(this, [this] { FindUnfinishedHere(); }));
    }
    // With nothing unfinished anywhere, orders are what is left to do.
    FindOrders();
}

void LocationHintHandler::FindOrders() {
    GoToAnotherLocation(Home, whileAlive(this, [this] {
                            FindMapObjectByType(std::string(NameOf(MapBuilding::Building_OrderBoard)));
                        }));
}

// --- where there is none ---

std::optional<std::pair<LocationType, std::string>> LocationHintHandler::LookElsewhere(const Types& types) {
    // Locations go before types: if the first location has only the second type and the next one
    // has the first, the second type in the first location is returned.
    for (const LocationType location : LocationManager().Management().GetActiveLocations()) {
        if (location == LocationManager().Loader().LoadedLocation()) continue;
        for (const std::string& type : types)
            if (const MapObjectsData* found = ObjectsOf(location).Find(type); found && !found->empty())
                return std::pair(location, type);
    }
    return std::nullopt;
}

void LocationHintHandler::FindElsewhere(Types types) {
    // Copied before the list is moved away. Storage and market are asked for this type only, not
    // for the ruins or the other kinds.
    const std::string first = types.front();
    if (const auto found = LookElsewhere(WithEvolutions(std::move(types))))
        return GoToAnotherLocation(
            found->first, whileAlive(this, [this, type = found->second] { FindMapObjectByType(type); }));
    const bool isStored = LocationManager().LocationStorage().GetAmountByType(first) > 0;
    // An object that is neither stored nor sold cannot be placed, so there is no point in a trip
    // home.
    if (!isStored && !LocationManager().MapObjectSettings().GetMarketMapObjectTypes().Contains(first))
        return ShowAbsent();
    FindMapObjectToPlace(first);
}

void LocationHintHandler::ShowAbsent() {
    // A hint that finds nothing is announced as used all the same.
    _hintUsed.Invoke();
    ShowNote(LocalizationKeys::UI::TXT_FLYNOTE_IS_ABSENT);
}

// Crops and feed lead to the fields and homes that take them, all else to the storage or the market.
void LocationHintHandler::FindMapObjectToPlace(const std::string& type) {
    if (const Types places = PlacesOf(type); !places.empty())
        return PointAt({.Kinds = places}, GameValue::None);
    // FindInMarket works only at home. If the player is there already, the callback runs at once.
    GoToAnotherLocation(Home, whileAlive(this, [this, type] {
                            if (!FindInMarket(type)) ShowAbsent();
                        }));
}

bool LocationHintHandler::FindInMarket(const std::string& type) {
    // False here means the wrong place, and below that the type is neither stored nor sold; the
    // callers take both as not found.
    if (LocationManager().Loader().LoadedLocation() != Home) return false;
    const LocationMapObjectSettingsHandler& settings = LocationManager().MapObjectSettings();
    const Table<std::string, int> tabs = settings.GetMarketMapObjectTypes();
    const bool isStored = LocationManager().LocationStorage().GetAmountByType(type) > 0;
    if (!isStored && !tabs.Contains(type)) return false;
    // What the player already has goes before what is on sale. The market tab can be read without
    // a check, as a type that is not stored has passed the test for `tabs` above.
    const int tab = isStored ? settings.GetStorageTabId() : *tabs.Find(type);
    const auto items = settings.GetMarketSettingsTab(tab);
    const auto item = std::ranges::find(items, type, &StoreItemSettings::Type);
    // The third item of the tab gives 2. With -1, when the tab does not list the type, the window
    // still opens on that tab.
    const int index = item != items.end() ? int(item - items.begin()) : -1;
    WindowsManager().Open(WindowType::UI_Window_Market, std::make_shared<WindowMarketData>(tab, index));
    return true;
}

void LocationHintHandler::ShowNote(std::string text) {
    const Vec2Int size = Engine::Renderer().ScreenSize();
    // The middle of the screen in pixels: 1920 by 1080 gives (960, 540).
    const Vec2 center{float(size.X) / 2, float(size.Y) / 2};
    TooltipManager().Open(TooltipType::UI_Window_Flynote,
                          {.Anchor = UIAnchor::Screen(center), .Text = std::move(text)});
}

// --- other locations ---

void LocationHintHandler::FindFog(int zone, LocationType location) {
    // The search waits for the arrival, because the fog handler knows only the zones it was given
    // for the loaded location.
    GoToAnotherLocation(location, whileAlive(this, [this, zone] { _fogHint->FindFog(zone); }));
}

// At the location already, the callback runs before this returns. Otherwise it belongs to the
// action and runs only if the player arrives, so callers cannot count on it. It may be empty.
void LocationHintHandler::GoToAnotherLocation(LocationType location, std::function<void()> callback) {
    if (location != LocationManager().Loader().LoadedLocation()) {
        ActionManager().AddAction(std::make_shared<HintLocationLoadAction>(location, std::move(callback)));
    } else if (callback) {
        callback();
    }
}

// Adds the ruins that turn into buildings of these types.
LocationHintHandler::Types LocationHintHandler::WithEvolutions(Types types) const {
    // The count is taken before the list grows, so the added ruins are not looked up in turn. An
    // index is used because growing the list would invalidate iterators. The given types stay in
    // front.
    for (size_t i = 0, count = types.size(); i < count; ++i)
        std::ranges::move(LocationManager().MapObjectSettings().RuinsOf(types[i]), std::back_inserter(types));
    return types;
}

// The merged data of a location is built on the first request and then reused, as the searches
// above ask for it repeatedly. The result refers into `_locations` and should not be kept.
const Table<std::string, MapObjectsData>& LocationHintHandler::ObjectsOf(LocationType location) {
    if (!_locations.Contains(location))
        _locations.Set(location, LocationManager().LocationConfig().MergedMapObjectsDataHint(location));
    return *_locations.Find(location);
}

}  // namespace game
