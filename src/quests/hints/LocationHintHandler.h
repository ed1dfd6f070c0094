#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "core/types/GameValue.h"
#include "core/types/LocationType.h"
#include "location/loading/LocationLayout.h"

namespace game {

class HintLocationLoadAction;
class LocationCharactersHintHandler;
class LocationFogHintHandler;
class LocationTooltipHintHandler;
class MapObjectBase;
struct DebrisRemoveTask;
struct EvolutionBuildingReconstructTask;
struct PlacedMapObjectReconstructTaskWithProgress;
struct QuestTaskProgress;
struct ResourceSource;
struct ResourceSourceTask;
struct SceneMapObjectReconstructTask;
struct TreasureMapTask;
enum class LocationOpenType;

// Shows the player where to go on. It finds what a task or a lacking resource needs: on the map, where the
// camera goes and an arrow points, under the fog, in another location, where the player is led by arrows, or
// in the market.
class LocationHintHandler : public BaseHandler {
public:
    LocationHintHandler();
    ~LocationHintHandler() override;

    void UseHint(const QuestTaskProgress& task);
    void UseHint(const TreasureMapTask& task);
    // Leads to what gives the resource. False when nothing in the game does.
    bool FindResource(GameValue resource);
    void FindMapObjectByType(const std::string& type);
    // The player lacks the resource that cuts a wait short: shows where to find it, or opens the bank.
    void SpeedUpHint(GameValue resource, LocationOpenType source);
    void FindFog(int zone, LocationType location);
    // When all quests are done: a ruin, a closed zone or debris on any island, else the order board.
    void FindUnfinished();
    // Leads the player to the location, and calls back when he has come there.
    void GoToAnotherLocation(LocationType location, std::function<void()> callback = {});

    Listeners<>& HintUsed() { return _hintUsed; }  // a hint has found nothing to lead to
    // A page of the world map shows these locations.
    Listeners<const std::vector<LocationType>&>& MainMapOpened() { return _mainMapOpened; }
    void MainMapChapterOpened(const std::vector<LocationType>& page) { _mainMapOpened.Invoke(page); }

    LocationFogHintHandler& FogHint() const { return *_fogHint; }
    LocationTooltipHintHandler& TooltipHint() const { return *_tooltipHint; }

    void OnInitialize() override;
    void Dispose() override;

private:
    using Types = std::vector<std::string>;
    using Objects = std::vector<MapObjectBase*>;

    // Types of map objects to lead to, and how to choose among the objects.
    struct Source {
        Types Kinds = {};
        bool IsNearest = false;    // else the first that has the resource ready
        bool IsAtHome = false;     // only home has them
        bool IsFirstBest = false;  // the first kind, of any size, before all others
    };
    Source ToFind(const ResourceSource& source) const;
    Objects LiveObjectsOf(const Types& types) const;
    bool TryFindResource(GameValue resource);
    Types PlacesOf(const std::string& type) const;

    void PointAt(const Source& source, GameValue resource);
    void PointAtNearest(const Objects& objects, std::string_view best = {});  // to the camera
    template <class Rank>
    void PointAtFirst(Objects objects, Rank rank);
    void PointAt(MapObjectBase& object);

    void FindDebris(const DebrisRemoveTask& task);
    void FindPlaced(const PlacedMapObjectReconstructTaskWithProgress& task);
    void FindUnrestored(const SceneMapObjectReconstructTask& task);
    void FindRuin(const EvolutionBuildingReconstructTask& task);
    void FindSource(const ResourceSourceTask& task);

    void FindMapObjectByGuid(const std::vector<Guid>& ids);
    void FindMapObjectToPlace(const std::string& type);
    bool FindUnfinishedHere();
    void FindOrders();
    // Another location where one of these types stands, and which type that is.
    std::optional<std::pair<LocationType, std::string>> LookElsewhere(const Types& types);
    void FindElsewhere(Types types);
    bool FindInMarket(const std::string& type);
    void ShowAbsent();
    void ShowNote(std::string text);

    Types WithEvolutions(Types types) const;
    const Table<std::string, MapObjectsData>& ObjectsOf(LocationType location);
    void OnPreLoad() { _locations.Clear(); }

    std::unique_ptr<LocationFogHintHandler> _fogHint;
    std::unique_ptr<LocationTooltipHintHandler> _tooltipHint;
    std::unique_ptr<LocationCharactersHintHandler> _characterHint;
    // What stands on the other locations. They change only while the player is there.
    Table<LocationType, Table<std::string, MapObjectsData>> _locations;

    OneListener<> _hintUsed;
    OneListener<const std::vector<LocationType>&> _mainMapOpened;
};

}  // namespace game
