/*
 * Builds a location in two stages. Initialize makes the view and hands it, with the zones, to the
 * handlers that need them. Instantiate then takes the merged characters and objects and spreads
 * their making over frames, with an iterator that remembers where the last frame stopped. When the
 * list is through, lost decorations are brought back, the pets start, and the callback reports the
 * end.
 */
#include "location/loading/LocationMediator.h"

#include <algorithm>
#include <iterator>
#include <utility>
#include <vector>

#include "characters/LocationPetHandler.h"
#include "characters/camera/LocationCameraOptionsHandler.h"
#include "content/AddressablesPath.h"
#include "content/audio/SoundController.h"
#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "location/LocationManager.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/objects/LocationCharacter.h"
#include "location/objects/LocationDataHandler.h"
#include "location/objects/MapObjectBase.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "location/view/LocationUISpecialEffectHandler.h"
#include "location/view/LocationView.h"
#include "location/zones/LocationZonesHandler.h"
#include "net/DesignModelManager.h"
#include "quests/QuestManager.h"
#include "quests/hints/LocationFogHintHandler.h"
#include "quests/hints/LocationHintHandler.h"

namespace game {
namespace {

// The budget for making objects in one frame, 12 ms. At 60 frames per second a frame lasts about
// 16.7 ms, so some 4.7 ms are left for everything else.
constexpr int64_t TimePerFrame = 12'000;  // microseconds

}  // namespace

// Nothing is handed to the handlers until the view has proved complete. A view that fails is
// destroyed, so that no half of a location stays in the scene.
bool LocationMediator::Initialize(LocationType location) {
    const auto source = Template::Load(AddressablesPath::LocationPath(location));
    LocationView* view = source ? source->Instantiate().Get<LocationView>() : nullptr;
    if (!view || !view->IsComplete()) {
        Console::Error("there is no view of " + std::string(NameOf(location)));
        if (view) view->Object().Destroy();
        return false;
    }
    game::LocationManager& manager = LocationManager();
    // Has to come before any object is made, as new objects are put under this view's world.
    manager.DataHandler().SetView(*view);
    // The zones read from the configuration further down are those of the location set here.
    manager.LocationConfig().SetLocation(location);
    manager.Input().Reset();
    manager.CameraOptions().Initialize(*view);
    manager.Zones().SetData(manager.LocationConfig().Zones());
    manager.Path().Initialize(*view);
    manager.SpecialEffect().InitializePrefab();
    manager.Hint().FogHint().SetView(view->FogHintTilemap(), manager.LocationConfig().Zones());
    QuestManager().LoadQuestConfiguration();
    SoundController::PlayMusicLocation(location);
    return true;
}

void LocationMediator::Instantiate(std::function<void()> loaded) {
    _loaded = std::move(loaded);
    _characters = LocationManager().LocationConfig().MergedCharactersData();
    _objects = LocationManager().LocationConfig().MergedMapObjectsData();
    // The iterator points into _objects, so that table must not be changed or replaced until the
    // last object is made.
    _next = _objects.begin();
    Engine::Frame().Post(whileAlive(this, [this] { InstantiateSome(); }));
}

void LocationMediator::InstantiateSome() {
    LocationDataHandler& data = LocationManager().DataHandler();
    const int64_t end = Engine::Clock().Microseconds() + TimePerFrame;
    // The exchange leaves _characters empty, so all characters are made in the first frame and
    // none again in later ones. Their time counts towards the budget but is not limited by it.
    for (const auto& [type, record] : std::exchange(_characters, {})) {
        LocationCharacter* character = data.MakeCharacter(std::string(NameOf(type)));
        if (character)
            guarded("character", [&, &saved = record] { character->Init(saved.Data, saved.Position); });
    }
    // The clock is read before each object, not during its making, so a slow object can overrun
    // the budget. An object that is refused gives null and an error in the console, and the loop
    // goes on with the next.
    for (; _next != _objects.end() && Engine::Clock().Microseconds() <= end; ++_next) {
        const auto& [id, record] = *_next;
        data.MakeMapObject(record.IsPlayerMapObject ? MapObjectMode::Player : MapObjectMode::Original, id,
                           record);
    }
    if (_next == _objects.end()) {
        // Must wait until everything else stands, or a returning decoration could take a cell that
        // a later object needs.
        BringBackLost();
        LocationManager().PetHandler().Initialize();
        _loaded();
    } else {
        Engine::Frame().Post(whileAlive(this, [this] { InstantiateSome(); }));
    }
}

// The story needs a decoration of the layout that can neither be sold nor stored. In older saves it may have
// been. It returns to where it stood, or as near to that as there is room.
void LocationMediator::BringBackLost() {
    constexpr int Near = 12;
    const game::LocationManager& manager = LocationManager();
    const auto isLost = [&](const auto& entry) {
        const auto& [id, saved] = entry;
        // Only destroyed records count whose type is a decoration and whose id belongs to the
        // layout. What the player placed has an id of its own and is left alone.
        if (!saved.IsDestroyed || !ValueOf<MapDecor>(saved.Type) || !manager.LocationConfig().IsDesigned(id))
            return false;
        const auto decor = DesignModelManager().GameObjectsSettings.GetDecorSettings(saved.Type);
        return decor && !decor->Storage && !decor->SellResource;
    };
    // Copied out first, so that making and placing objects can't disturb the walk over the save's
    // own table.
    std::vector<std::pair<Guid, MapObjectItemDataSave>> lost;
    std::ranges::copy_if(manager.LocationSaveData().Data().MapObjects, std::back_inserter(lost), isLost);
    const CharactersPathBuilder& grid = manager.Path().CharactersPath();
    for (const auto& [id, saved] : lost) {
        MapObjectBase* object = manager.DataHandler().MakeMapObject(MapObjectMode::New, id, saved);
        if (!object) continue;
        const bool isSeen = object->IsAnyMapStateExist();  // without any look, a scene has made it vanish
        const Vec2Int home = ToCell(object->Position());
        // Cells come ring by ring from the inside, with home put in front, so the first that fits
        // is on the nearest possible ring. Ring i has 8 * i cells around a single one; 12 rings
        // and home make 625 places to try.
        std::vector<Vec2Int> places = GetCellsAround(home, {1, 1}, Near);
        places.insert(places.begin(), home);
        const auto place = std::ranges::find_if(places, [&](Vec2Int tile) {
            return grid.MapObjectOnGridCanPut({float(tile.X), float(tile.Y)}, object->GridSize());
        });
        if (isSeen && place != places.end()) {
            // Taken out of the storage before it is placed, or the player would have it both there
            // and on the map.
            manager.LocationStorage().TryRemove(saved.Type, id);
            object->EditMapObjectMove({float(place->X), float(place->Y)});
            object->ApplyGameObjectOnGrindWithoutCheckPlace();
        } else {
            object->Object().Destroy();
        }
    }
}

}  // namespace game
