/*
 * Checks the fog over closed zones: how clouds are laid out, when a zone opens and what is visible
 * or walkable before and after. The first tests call the layout of clouds directly with small cell
 * lists. The others play the real Location_01, compare it with its layout file and clear the
 * groups of objects that act as triggers, while the fixture notes each zone that opens. Removing
 * the last object of a group opens its zone, and a reload must neither forget that nor open a zone
 * too early.
 */
#include "engine/render/SpriteView.h"
#include "engine/world/IsoWorld.h"
#include "engine/world/TileMap.h"
#include "location/LocationFixture.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationSaveDataHandler.h"
#include "location/player/LocationSaveManager.h"
#include "location/view/LocationView.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesFog.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesNumber.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/MapObjectDebris.h"
#include "ui/TooltipManager.h"

namespace game {
namespace {

std::string TextOf(const std::vector<ZoneCloud>& clouds) {
    std::string text;
    for (const ZoneCloud& cloud : clouds)
        text += Format("{0}@{1},{2} ", *cloud.Sprite, cloud.Cell.X, cloud.Cell.Y);
    return text;
}

// Lists the cells column by column: Block(5, 5, 2, 2) gives 5,5 then 5,6 then 6,5 then 6,6. The
// expected texts rely on this order.
std::vector<Vec2Int> Block(int x0, int y0, int width, int height) {
    std::vector<Vec2Int> cells;
    for (int x = x0; x < x0 + width; ++x) {
        for (int y = y0; y < y0 + height; ++y)
            cells.push_back({x, y});
    }
    return cells;
}

TEST(Fog, LaysTheFirstCloudThatFitsOnTheCellsThatAreLeft) {
    const std::vector<FogConfig> shapes = {{{2, 2}, {"large"}}, {{1, 1}, {"small"}}};
    EXPECT_EQ(TextOf(LayClouds(Block(0, 0, 2, 2), shapes)), "large@0,0 ");
    // Each picture comes once, until none is left that fits. Then all begin anew.
    std::vector<Vec2Int> two = Block(0, 0, 2, 2);
    for (const Vec2Int cell : Block(5, 5, 2, 2))
        two.push_back(cell);
    // The large cloud takes the first block and is used up, so the second block starts with a
    // small one. When all begin anew, three cells are left, and the large one fits nowhere.
    EXPECT_EQ(TextOf(LayClouds(two, shapes)), "large@0,0 small@5,5 small@5,6 small@6,5 small@6,6 ");

    // A shape of 1 x 3 lies along x.
    EXPECT_EQ(TextOf(LayClouds(Block(0, 0, 3, 1), {{{1, 3}, {"long"}}, {{1, 1}, {"small"}}})), "long@0,0 ");
    // The cells 1,0 and 0,1 are equally far back, so they keep the order in which they were given.
    // Of 0,0 and 1,1 the first is always served first, whichever order they come in.
    EXPECT_EQ(TextOf(LayClouds({{1, 0}, {0, 1}}, {{{1, 1}, {"a", "b"}}})), "a@1,0 b@0,1 ");
    EXPECT_EQ(TextOf(LayClouds({{0, 1}, {1, 0}}, {{{1, 1}, {"a", "b"}}})), "a@0,1 b@1,0 ");
    EXPECT_EQ(TextOf(LayClouds({{1, 1}, {0, 0}}, {{{1, 1}, {"a", "b"}}})), "a@0,0 b@1,1 ");
    // The one cloud covers four of the nine cells. The other five stay bare, and the search has to
    // end although no shape fits.
    EXPECT_EQ(LayClouds(Block(0, 0, 3, 3), {{{2, 2}, {"large"}}}).size(), 1) << "nothing fits the rest";
    EXPECT_TRUE(LayClouds(Block(0, 0, 3, 3), {}).empty());
}

class LocationZones : public testing::Test, public Tracked {
protected:
    LocationZones() {
        game.Play();
        // Added after Play, so that the list holds only what opens during the test itself.
        Triggers().Open().Add(on<&LocationZones::OnOpen>(this));
    }
    void OnOpen(int zone) { opened.push_back(zone); }

    LocationZonesTriggers& Triggers() { return game.Locations().Zones().Triggers(); }
    const LocationZonesCells& Cells() { return game.Locations().Zones().Cells(); }
    const ZoneData& Zone(int id) { return *layout->zones.Find(id); }
    // A state far beyond the last one makes the object vanish, as if the player had cleared it.
    // The id must belong to an object that still exists.
    void Clear(const Guid& id) { game.Data().TryGet(id)->UpgradeToState(50); }

    PlayedGame game;
    // Kept as a member because Zone returns references into it.
    std::shared_ptr<const LocationDataOriginal> layout =
        LocationConfigHandler::LoadLocationFile(LocationType::Location_01);
    std::vector<int> opened;
};

TEST_F(LocationZones, AreCoveredFromBackToFront) {
    const auto clouds = game.Data().World().FindChild("ZoneFog_7")->Children();
    EXPECT_LT(clouds.front()->WorldPosition().Z, clouds.back()->WorldPosition().Z)
        << "the nearest is drawn over the farthest";
}

TEST_F(LocationZones, OpenWhenAGroupIsCleared) {
    const Vec2Int place = Zone(7).Cells.front();
    const std::vector<Guid> group = Zone(7).Triggers.front();
    // This reference turns false once the object is destroyed, which is how the end of the clouds
    // is noticed below.
    const Ref<SceneObject> clouds = game.Data().World().FindChild("ZoneFog_7");
    ASSERT_TRUE(clouds);
    EXPECT_EQ(Cells().GetZone(place), 7);
    const CharactersPathBuilder& grid = game.Locations().Path().CharactersPath();
    size_t blocked = 0;
    for (const Vec2Int cell : Zone(7).Cells)
        blocked += !grid.CheckTileIsFreeForCharacterMove(cell);
    EXPECT_EQ(blocked, Zone(7).Cells.size());

    // The second argument lists objects to be taken as gone already. For the first object alone
    // the answer is -1, as the others still stand. With all the others listed, its removal would
    // open zone 7.
    EXPECT_EQ(Triggers().TryPredictTrigger(group[0], {}), -1);
    EXPECT_EQ(Triggers().TryPredictTrigger(group[0], {group.begin() + 1, group.end()}), 7);
    // Clears all but the last object, and nothing may open until that one goes too.
    for (size_t i = 0; i + 1 < group.size(); ++i)
        Clear(group[i]);
    EXPECT_TRUE(opened.empty());
    Clear(group.back());
    EXPECT_EQ(opened, std::vector{7});
    EXPECT_TRUE(Cells().IsOpen(place));
    size_t free = 0;
    for (const Vec2Int cell : Zone(7).Cells)
        free += grid.CheckTileIsFreeForCharacterMove(cell);
    // Not all cells become free, since other objects may still stand on them. It is enough that
    // many do.
    EXPECT_GT(free, 50);

    // The clouds take some time to disappear, although the zone counts as open at once.
    for (int i = 0; i < 60; ++i)
        game.Step();
    EXPECT_FALSE(clouds);
    game.Reload();
    EXPECT_TRUE(Cells().IsOpen(place));
    EXPECT_FALSE(Cells().IsOpen(Zone(2).Cells.front()));
}

TEST_F(LocationZones, AreHiddenByCloudsThatLeaveTheirNeighboursFree) {
    // Asks the pictures themselves instead of the cells they were laid on, because a cloud's
    // picture may reach beyond its cells.
    const auto isCloudAt = [&](Vec2 tile) {
        for (const auto& object : game.Data().World().Children()) {
            if (!object->Name().starts_with("Zone")) continue;
            for (const auto& cloud : object->Children()) {
                const SpriteView& view = *cloud->Get<SpriteView>();
                const bool isWisp = view.GetTint().A < 1;  // the land is seen through it
                if (!isWisp && view.IsSolidAt(IsoWorld::ToPlane({tile.X, tile.Y}))) return true;
            }
        }
        return false;
    };
    // How many tiles of open land lie under clouds: things there would seem to stand on clouds.
    const auto coveredLand = [&] {
        const TileMap& path = game.Data().View()->TileMapPath();
        const CellArea& land = path.CellBounds();
        int covered = 0;
        for (int x = land.Min.X; x < land.Max().X; ++x) {
            for (int y = land.Min.Y; y < land.Max().Y; ++y) {
                // Looks at the middle of the tile, so that a cloud which only touches its edge
                // doesn't count. Tiles without a path are no land and are left out.
                if (path.HasTile({x, y}) && Cells().IsOpen({x, y}) &&
                    isCloudAt({float(x) + 0.5f, float(y) + 0.5f}))
                    ++covered;
            }
        }
        return covered;
    };
    constexpr int Few = 2;  // in a corner between two zones it may happen
    for (const auto& [id, zone] : layout->zones) {
        for (const Vec2Int cell : zone.Cells) {
            // The points lie slightly inside the corners, so they clearly belong to this cell. For
            // cell 4,7 one of them is 4.95, 7.05, while 5, 7 would already be its neighbour.
            for (const Vec2 corner : {Vec2{0.05f, 0.05f}, {0.95f, 0.05f}, {0.05f, 0.95f}, {0.95f, 0.95f}})
                EXPECT_TRUE(isCloudAt(Vec2{float(cell.X), float(cell.Y)} + corner))
                    << cell.X << ' ' << cell.Y;
        }
    }
    EXPECT_LE(coveredLand(), Few);

    // With zone 2 open, its cells count as land, so clouds of the zones around it that reach over
    // its edge are now counted too.
    for (const Guid& id : Zone(2).Triggers.front())
        Clear(id);
    EXPECT_EQ(opened, std::vector{2});
    for (int i = 0; i < 60; ++i)
        game.Step();
    EXPECT_LE(coveredLand(), Few) << "the clouds of its neighbours have stayed over it";
}

TEST_F(LocationZones, ShowTheirNumbersOnDemand) {
    const auto shown = [&] { return Context::Managers()->TooltipManager->IsTooltipsExist(); };
    LocationZonesNumber& numbers = game.Locations().Zones().ZonesNumber();
    numbers.ToggleZoneNumbers(true);
    EXPECT_TRUE(shown());
    numbers.ToggleZoneNumbers(false);
    EXPECT_FALSE(shown());
    numbers.ToggleZoneNumbers(true);
    // Reloaded while the numbers are shown: the tooltips must go with the old scene, and the
    // switch must fall back to off.
    game.Reload();
    EXPECT_FALSE(shown());
    EXPECT_FALSE(numbers.IsActive());
}

TEST_F(LocationZones, ShowWhatStandsInThemWhenTheyOpen) {
    // Things wholly in fog have no picture yet, as nobody can see them.
    const auto hidden = [&](const MapObjectBase& object) { return !object.CurrentMapObjectState(); };
    int inside = 0, faded = 0;
    for (const auto& [id, designed] : layout->mapObjects) {
        const MapObjectBase& object = *game.Data().TryGet(id);
        const bool isInFog = Cells().GetZone(ToCell(designed.Position)) == 3;
        if (isInFog && hidden(object)) ++inside;
        // Has a picture but can't be touched: such objects are partly in fog, and there must be
        // some of them for the test to mean anything.
        if (!hidden(object) && !object.Interactable()) ++faded;
        EXPECT_FALSE(hidden(object) && Cells().IsOpen(ToCell(designed.Position))) << designed.Type;
    }
    EXPECT_GT(inside, 10);
    EXPECT_GT(faded, 0);

    Triggers().OpenAllFogFromCheats();
    // Each zone is announced once, in ascending order. The numbers have a gap because the layout
    // has no zones 5 and 6.
    EXPECT_EQ(opened, (std::vector{1, 2, 3, 4, 7}));
    for (const auto& [id, designed] : layout->mapObjects) {
        EXPECT_FALSE(hidden(*game.Data().TryGet(id)));
        EXPECT_TRUE(game.Data().TryGet(id)->Interactable());
    }
}

// One of them was paid for, but the game was killed before it was gone.
TEST_F(LocationZones, StayClosedWhileTheRestIsStillToLoad) {
    LocationDataSave& save = *Context::Managers()->LocationSaveManager->GetData(LocationType::Location_01);
    int checked = 0;
    for (const auto& [zone, data] : layout->zones) {
        for (const std::vector<Guid>& group : data.Triggers) {
            // Where a single object makes up the group, its removal opens the zone rightly, so
            // only larger groups can show the mistake.
            if (group.size() < 2) continue;
            for (const Guid& id : group) {
                auto* debris = dynamic_cast<MapObjectDebris*>(game.Data().TryGet(id));
                // Only debris within reach could have been paid for. The cast also leaves out
                // triggers of other kinds.
                if (!debris || !debris->Interactable()) continue;
                // Drops the record of the former round, so that just one object of the location is
                // affected at a time.
                save.MapObjects.Clear();
                MapObjectItemDataSave paid{
                    .Type = debris->Type(),
                    .StateId = game.Locations().MapObjectSettings().GetDebrisStateAmount(debris->Type()) - 1,
                    .Position = ToModel(layout->mapObjects.Find(id)->Position)};
                paid.Data.emplace().Set("Data",
                                        LocalDataManager::Serialize(MapObjectDebrisData{.Damage = 1000}));
                save.MapObjects.Set(id, paid);
                game.Reload();
                EXPECT_FALSE(game.Data().TryGet(id));
                // In a group of A and B with A paid for, A may vanish while B has not been made
                // yet. That B is absent at that moment must not count as cleared.
                EXPECT_TRUE(opened.empty()) << zone;
                ++checked;
            }
        }
    }
    // Makes sure that the conditions above didn't skip everything.
    EXPECT_GT(checked, 1);
}

// The game was killed between the last removal and the opening.
TEST_F(LocationZones, OpenAtTheNextLoadWhatShouldHaveOpened) {
    // Marks the whole group as destroyed without telling the game, so no trigger fires before the
    // reload. The load itself has to find that nothing of the group is left.
    for (const Guid& id : Zone(2).Triggers.front()) {
        MapObjectItemDataSave& saved =
            Context::Managers()->LocationSaveManager->GetData(LocationType::Location_01)->MapObjects[id];
        saved = {.Type = layout->mapObjects.Find(id)->Type, .IsDestroyed = true};
    }
    game.Reload();
    EXPECT_EQ(opened, std::vector{2});
    // The late opening must also be written to the save, or it would be announced anew at each
    // load.
    EXPECT_TRUE(game.Locations().LocationSaveData().IsZoneOpened(LocationType::Location_01, 2));
}

}  // namespace
}  // namespace game
