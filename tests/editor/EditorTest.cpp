// What the location editor writes: the layout that the game loads, and the changes from which the build makes
// it.
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "EditorScene.h"
#include "content/AddressablesPath.h"
#include "content/map/Changes.h"
#include "content/map/LayoutCheck.h"
#include "content/story/Places.h"
#include "core/records/MessagePack.h"
#include "editor/context/PlatformsBridgeManager.h"
#include "engine/base/Contains.h"
#include "scenarios/records/Scenario.h"

namespace editor {
namespace {

// Works on a copy of the real layout and drawing in the temporary folder, so tests may overwrite
// both. The text in drawn stands for a fresh build: written back to File, it undoes what the
// editor saved there.
class EditorTest : public EditorScene {
protected:
    EditorTest() {
        // The layout has a thing whose type the game doesn't know any more.
        Json layout = Json::Parse(ReadFile(BUILD_FOLDER "/assets/QV_Data_Location_01.json").value());
        // The record has a type and nothing else. No object can be made for it, so it shows
        // whether loading and saving keep what the editor can't display.
        layout["mapObjects"][Lost.ToString()] = Json::Object{{"Type", "Decor_Lost"}};
        drawn = layout.Write();
        WriteFile(File, drawn);
        WriteFile(folder / "Location_01.txt",
                  ReadFile(SOURCE_FOLDER "/content/locations/Location_01.txt").value());
    }
    // The request hands nothing back, so the new object is found as the one that wasn't in the
    // list before. The record must lead to an object, since the result is dereferenced. Register
    // is called directly, as no frame runs in between.
    LocationObject& Spawn(const MapObjectItemDataOriginal& record) {
        LocationObject* made = nullptr;
        const auto before = Items();
        Location().Spawner().SpawnRequest.Invoke(record);
        for (LocationObject* item : Items())
            if (!Contains(before, item)) made = item;
        made->Object().Get<LocationItemMediator>()->Register();
        return *made;
    }
    std::vector<LocationObject*> Items() { return Director().Location()->GetItems<LocationObject>(); }

    const std::string File = folder / "QV_Data_Location_01.json";
    const Guid Lost = Guid::New();
    std::string drawn;
};

TEST_F(EditorTest, KnowsWhereScenesPutCharacters) {
    // One act moves a character, one creates a character, and the last has no action and so adds
    // no point.
    const std::string scene = R"({"Acts": [
        {"Actor": 1, "Data": {"$type": "CharacterDataPackage, Game", "CharacterId": 1,
            "Action": {"$type": "CharacterMovementData, Game", "Position": {"x": 4, "y": 7}}}},
        {"Actor": 1, "Data": {"$type": "CharacterDataPackage, Game", "CharacterId": 2,
            "Action": {"$type": "CharacterCreationData, Game", "Position": {"x": 5.9, "y": 7}}}},
        {"Actor": 1, "Data": {"$type": "CharacterDataPackage, Game", "CharacterId": 2}}
    ]})";
    // Scenes are read in their binary form, so the JSON is packed and put under the path where the
    // game would look for it.
    WriteFile(folder / AddressablesPath::ScenarioBytes(LocationType::Location_01, "Scenario_01_0001"),
              WriteMessagePack(*LocalDataManager::DeserializeWithInterfaces<Scenario>(scene)));
    // Both actions give a point, and a fraction is cut to its tile: 5.9 becomes 5.
    EXPECT_EQ(Location().CharactersScenariosPoints().GetPoints("Location_01"),
              (std::vector<Vec2Int>{{4, 7}, {5, 7}}));
}

TEST_F(EditorTest, SavesWhatTheGameLoads) {
    ASSERT_TRUE(Load("Location_01"));
    EXPECT_FALSE(Director().HasChanges());
    // Counts the lost object too, though it isn't among Items().
    const size_t count = Read(drawn).mapObjects.size();
    const std::vector<LocationObject*> items = Items();
    // The ids are copied now, because items[1] is destroyed below and its pointer must not be used
    // after that.
    const Guid moved = items[0]->Id, removed = items[1]->Id;
    items[0]->MoveTo({3, 4});
    const std::string type = items[1]->Type();
    const int number = Location().Items().GetCount(type);
    items[1]->Object().Destroy();
    EXPECT_EQ(Location().Items().GetCount(type), number - 1);
    const Guid newId = Spawn({.Type = "Decor_2", .Position = {5, 6}, .Flip = true}).Id;
    LocationZonesAdministrator& zones = Location().Zones()->Cells();
    zones.New();
    const int zone = zones.ZoneId();
    // The first argument is the number of the stroke; the same number means the same stroke. Tile
    // 2,1 borders on 1,1 and joins it, while 7,7 lies apart and is left out.
    zones.Edit(1, {1, 1});
    zones.Edit(1, {2, 1});
    zones.Edit(1, {7, 7});  // does not touch it
    // The zone now waits for the moved object, in its first group of triggers.
    Location().Zones()->Triggers().Add(zone, 0, moved);
    EXPECT_TRUE(Director().HasChanges());
    ASSERT_TRUE(Director().Save());
    EXPECT_FALSE(Director().HasChanges());

    const std::string saved = ReadFile(File).value();
    const LocationDataOriginal layout = Read(saved);
    EXPECT_EQ(layout.mapObjects.size(), count);  // one more, one less
    // Objects are written in the order of their types, so the place of an entry doesn't depend on
    // when it was edited.
    EXPECT_TRUE(
        std::ranges::is_sorted(layout.mapObjects, {}, [](const auto& entry) { return entry.second.Type; }));
    EXPECT_EQ(ToCell(layout.mapObjects.Find(moved)->Position), (Vec2Int{3, 4}));
    EXPECT_FALSE(layout.mapObjects.Contains(removed));
    EXPECT_TRUE(layout.mapObjects.Find(newId)->Flip);
    // The record survives although nothing in the scene stands for it.
    EXPECT_EQ(layout.mapObjects.Find(Lost)->Type, "Decor_Lost");
    EXPECT_EQ(layout.zones.Find(zone)->Cells, (std::vector<Vec2Int>{{1, 1}, {2, 1}}));
    EXPECT_EQ(layout.zones.Find(zone)->Triggers, (std::vector<std::vector<Guid>>{{moved}}));

    // The next build makes the same layout of the drawing and the changes.
    Json built = Json::Parse(drawn);
    // The text must match to the byte. Otherwise the next build would give the game something
    // other than what the designer saved.
    map::Changes::Read(folder / "Location_01.changes").Apply(built);
    EXPECT_EQ(built.Write(), saved);
    // And nothing changes when it is saved again, even if the last build was before.
    WriteFile(File, drawn);
    // The file is as it was before the first save, so the edits can only come from the changes
    // beside it.
    ASSERT_TRUE(Load("Location_01"));
    EXPECT_EQ(Location().Items().GetCount(type), number - 1);  // the removed thing doesn't count
    ASSERT_TRUE(Director().Save());
    EXPECT_EQ(ReadFile(File), saved);
}

TEST_F(EditorTest, TellsWhatOthersHaveChangedMeanwhile) {
    ASSERT_TRUE(Load("Location_01"));
    const std::vector<LocationObject*> items = Items();
    // The common starting point. Write() gets it together with the other version and so can tell
    // what the other person changed.
    const LocationDataOriginal before = LayoutFiles::Read("Location_01");
    LocationDataOriginal theirs = before;
    for (const int i : {0, 1})
        theirs.mapObjects.Find(items[i]->Id)->Position = {7, 8};
    LayoutFiles::Write("Location_01", before, theirs);
    // The others moved items 0 and 1. Moving item 2 touches neither, so both edits can stand.
    items[2]->MoveTo({3, 4});
    EXPECT_FALSE(Director().Clash());
    // Now item 1 has been moved on both sides, to different places.
    items[1]->MoveTo({3, 5});
    EXPECT_TRUE(Director().Clash());
    ASSERT_TRUE(Director().Save());
    // After the save the layout on disk is the designer's own, so a further move of the same
    // object is compared with that.
    items[1]->MoveTo({3, 6});
    EXPECT_FALSE(Director().Clash()) << "the designer's own changes are no clash";
}

// The editor is killed at any moment of a save: the layout is the old one or the new one, never a mixture.
TEST_F(EditorTest, LosesNothingWhenItIsKilledWhileItSaves) {
    ASSERT_TRUE(Load("Location_01"));
    // The unsaved object is made once, in the parent. Each child inherits it through fork() and
    // saves the same work; its presence in the file tells the new layout from the old.
    const Guid id = Spawn({.Type = "Decor_2", .Position = {5, 6}}).Id;
    const size_t count = Read(drawn).mapObjects.size();
    int before = 0, after = 0;
    for (int moment = 0; moment < 40; ++moment) {
        // Each round starts from the old state, with no changes and the drawn layout, or a
        // finished save would hide what the next one does.
        std::filesystem::remove(folder / "Location_01.changes");
        WriteFile(File, drawn);
        const pid_t child = fork();
        if (child == 0) {
            Director().Save();
            // Leaves without running destructors, so the child doesn't tear down the fixture that
            // the parent still uses.
            _exit(0);
        }
        if (moment < 39) {  // the last one lives to the end, however slow the machine is
            // The kill comes 0.7 milliseconds later each round, from 0 up to 38 * 700 = 26600
            // microseconds, to catch the save at different stages.
            usleep(useconds_t(moment * 700));
            kill(child, SIGKILL);
        }
        // Waits until the child is really gone, so nothing writes to the files while they are
        // read, and no dead process is left behind.
        waitpid(child, nullptr, 0);

        const LocationDataOriginal layout = Read(ReadFile(File).value());
        // The bool adds 0 or 1: the old layout has count objects, the new one count + 1. Any other
        // number is a mixture.
        ASSERT_EQ(layout.mapObjects.size(), count + layout.mapObjects.Contains(id)) << "at moment " << moment;
        ++(layout.mapObjects.Contains(id) ? after : before);
        // The changes are written first, so the next build has at least as much.
        Json built = Json::Parse(drawn);
        map::Changes::Read(folder / "Location_01.changes").Apply(built);
        const bool isBuilt = Read(built.Write()).mapObjects.Contains(id);
        // The new object may be in the changes and not yet in the layout, but not the other way
        // round, or the next build would drop it.
        ASSERT_TRUE(isBuilt || !layout.mapObjects.Contains(id)) << "at moment " << moment;
    }
    // Both outcomes must have occurred. If all kills fell on one side of the write, the rounds
    // would prove nothing.
    EXPECT_GT(before, 0);
    EXPECT_GT(after, 0);
}

TEST_F(EditorTest, ShowsWhatTheQuestsNeed) {
    ASSERT_TRUE(Load("Location_01"));
    // Asks whether at least one object of the type is named by a quest. The answer is also false
    // when the location has none of that type.
    const auto isInQuest = [&](std::string_view type) {
        return std::ranges::any_of(Items(), [&](const LocationObject* item) {
            return item->Type() == type && Location().QuestItems().Contains(item->Id);
        });
    };
    EXPECT_TRUE(isInQuest("Building_Craft_1"));
    EXPECT_FALSE(isInQuest("Lavender"));
}

TEST_F(EditorTest, SaysWhatItCantDo) {
    std::string errors;
    // The listener adds to a local string, so stop() has to be called before the string goes out
    // of scope.
    const auto stop = Console::Listen([&](const ConsoleMessage& message) {
        if (message.Type == MessageType::Error) errors += message.Text + '\n';
    });
    // With all windows closed first, the one found open below must have been opened by the failed
    // load.
    Hub().Window().CloseAll();
    Director().Load("Location_99");
    EXPECT_EQ(errors, "Location prefab Location_99 not exist\n");
    EXPECT_TRUE(Hub().Window().IsSameWindowOpened(EditorWindowName::LoadLocation))
        << "another one can be chosen";
    EXPECT_FALSE(Director().Save());
    errors.clear();
    // This only starts the load. No frame runs before the save, so the location is certainly still
    // loading.
    Director().Load("Location_01");
    EXPECT_FALSE(Director().Save());  // half of it would be lost
    ASSERT_TRUE(Load("Location_01"));
    // The errors have been collected since the clear above, so they hold both the refused save and
    // the lost object met while loading.
    EXPECT_NE(errors.find("the location is still loading"), errors.npos);
    EXPECT_NE(errors.find("Prefab Decor_Lost not exist"), errors.npos);
    // A save builds on the layout that is on disk; without that file it has to fail and say so.
    std::filesystem::remove(File);
    errors.clear();
    EXPECT_FALSE(Director().Save());
    EXPECT_NE(errors.find("the layout can't be saved"), errors.npos);
    stop();
}

TEST_F(EditorTest, SaysWhatTheBuildWouldRefuse) {
    Json plain = Json::Parse(drawn);
    // Without the lost object the layout has no faults, so those found later come from the edits
    // below.
    plain["mapObjects"].Remove(Lost.ToString());
    WriteFile(File, plain.Write());
    EXPECT_EQ(LayoutFiles::Faults("Location_01"), std::vector<std::string>());
    ASSERT_TRUE(Load("Location_01"));

    // The object that zone 4 waits for. It is destroyed below, which leaves the zone waiting for
    // nothing on the map.
    const Guid trigger = Location().Zones()->Triggers().Get(4).at(0).at(0);
    const auto isDecor = [](const LocationObject* item) { return item->Type().starts_with("Decor_"); };
    const auto items = Items();
    const std::string decor = (*std::ranges::find_if(items, isDecor))->Type();
    const auto isUsed = [&] { return Hub().PlatformBridge().Platform().IsUsedOn("Location_01", decor); };
    EXPECT_TRUE(isUsed());
    // Items() returns a list of its own, so objects can be destroyed while the loop runs.
    for (LocationObject* item : Items())
        if (item->Id == trigger || item->Type() == decor || item->Type() == "Building_Craft_1")
            item->Object().Destroy();
    LocationZonesAdministrator& zones = Location().Zones()->Cells();
    zones.New();
    const int zone = zones.ZoneId();
    // The new zone gets a tile but no trigger, so nothing could ever open it.
    zones.Edit(1, {1, 1});
    Location().Zones()->Data()[3].Cells.clear();  // for which a quest waits
    std::string errors;
    const auto stop = Console::Listen([&](const ConsoleMessage& message) {
        if (message.Type == MessageType::Error) errors += message.Text + '\n';
    });
    // Faults are reported but don't stop the save; only the build refuses them.
    EXPECT_TRUE(Director().Save()) << "no work is lost";
    EXPECT_NE(errors.find("zone 4 waits for LandExpansion_1 at 32,10, which isn't on the map"), errors.npos)
        << errors;
    EXPECT_FALSE(isUsed());
    const auto faults = LayoutFiles::Faults("Location_01");
    EXPECT_TRUE(std::ranges::any_of(faults, [&](const std::string& fault) {
        return fault.starts_with("zone " + std::to_string(zone) + " can never");
    }));
    // Exactly one: a fault is listed once and not repeated.
    EXPECT_EQ(std::ranges::count(faults,
                                 "Location_01/quests.json names Building_Craft_1: "
                                 "there is no Building_Craft_1 in Location_01"),
              1);
    EXPECT_EQ(std::ranges::count(faults,
                                 "Location_01/quests.json names Location_01/zone 3: "
                                 "there is no zone 3 in Location_01"),
              1);

    // A file that two people have changed is named.
    std::filesystem::create_directories(folder / "story/Location_01");
    // A line left by an unfinished merge isn't JSON, so the quests can't be read. The fault must
    // begin with the name of the file.
    WriteFile(folder / "story/Location_01/quests.json", "<<<<<<< HEAD");
    const std::vector<std::string> broken = Places(LAYOUTS_FOLDER).FaultsOf(folder / "story", "Location_01");
    ASSERT_EQ(broken.size(), 1u);
    EXPECT_TRUE(broken[0].starts_with("Location_01/quests.json: ")) << broken[0];
    // The marker is in the second line, and the error points to it with ":2:". The save reads the
    // changes on disk first and fails rather than overwrite what it can't understand.
    WriteFile(folder / "Location_01.changes", "zones 1 gone\n<<<<<<< HEAD\nzones 2 gone\n");
    errors.clear();
    EXPECT_FALSE(Director().Save());
    EXPECT_NE(errors.find("Location_01.changes:2: \"<<<<<<< HEAD\""), errors.npos) << errors;
    stop();
}

// Zone 3 opens when two stones are gone. A player who has cleared one away must be able to clear the other.
TEST_F(EditorTest, AZoneWaitsOnlyForWhatCanBeClearedAway) {
    const map::LocationText drawing = map::ReadLocation(folder / "Location_01.txt");
    const Json sound = Json::Parse(ReadFile(BUILD_FOLDER "/assets/QV_Data_Location_01.json").value());
    // The first object in the first group of triggers of zone 3. Each case below puts something
    // else in its place.
    const std::string stone = sound["zones"]["3"]["Triggers"].Items().at(0).Items().at(0).AsString();
    const std::string unknown = Guid::New().ToString();
    // An empty Fault means that the layout is accepted. A missing object is named by type and tile
    // if the drawing has it, and by its bare id if not.
    const struct {
        std::string Id, Type, Fault;  // in the place of the stone; without a type there is nothing
    } cases[] = {
        {stone, "Debris_Kelp_S_1", ""},
        {stone, "Treasure_1", ""},
        {stone, "Dynamite_2", ""},
        {stone, "", "zone 3 waits for Debris_Stone_M_1 at 31,15, which isn't on the map"},
        {unknown, "", "zone 3 waits for " + unknown + ", which isn't on the map"},
        {stone, "DecorRoad_1", "zone 3 waits for DecorRoad_1 at 31,15, which can't be cleared away"},
        {stone, "TreasureLockField_1",
         "zone 3 waits for TreasureLockField_1 at 31,15, which can't be cleared away"},
    };
    for (const auto& [id, type, fault] : cases) {
        // Each case changes a fresh copy, so faults don't add up from one to the next.
        Json layout = sound;
        layout["zones"]["3"]["Triggers"].Items()[0].Items()[0] = id;
        layout["mapObjects"][stone]["Type"] = type;
        // The line above gives even this case a type, so the whole object is taken out again here.
        if (type.empty()) layout["mapObjects"].Remove(stone);
        EXPECT_EQ(map::FaultsOf(drawing, layout),
                  fault.empty() ? std::vector<std::string>() : std::vector{fault})
            << type;
    }
    Json layout = sound;
    // Zone 3 also gets a tile of zone 2, and no tile may belong to both.
    layout["zones"]["3"]["Cells"].Items().push_back(sound["zones"]["2"]["Cells"].Items().front());
    EXPECT_EQ(map::FaultsOf(drawing, layout), std::vector<std::string>{"zone 3 lies over a part of zone 2"});

    layout = sound;
    // Tile 17,14 is where a character stands, so the fog of zone 3 would now lie over a person.
    layout["zones"]["3"]["Cells"].Items().push_back(Json::Parse(R"({"x": 17, "y": 14})"));
    EXPECT_EQ(map::FaultsOf(drawing, layout),
              std::vector<std::string>{
                  "Character_Tidewick at 17,14 stands in the fog of zone 3, which doesn't hide "
                  "people: move one of them"});
}

// Something was moved in the editor, and later in the drawing.
TEST_F(EditorTest, WhatWasMovedTwiceDoesNotStandThereTwice) {
    const map::LocationText drawing = map::ReadLocation(folder / "Location_01.txt");
    const Json layout = Json::Parse(ReadFile(BUILD_FOLDER "/assets/QV_Data_Location_01.json").value());
    const auto decor = std::ranges::find_if(
        drawing.Things, [](const map::Thing& thing) { return thing.Type.starts_with("Decor_"); });
    ASSERT_NE(decor, drawing.Things.end());
    // Records the thing as a change under the given id, then asks which changed things the drawing
    // no longer accounts for. Only the type and the id go into the change; the tile counts through
    // IdOf().
    const auto strays = [&](const map::Thing& thing, const std::string& id) {
        map::Changes changes;
        changes.Set("mapObjects", id, Json(Json::Object{{"Type", thing.Type}}).Write());
        return map::StraysOf("Location_01", drawing, changes.ThingsBeside(layout));
    };
    EXPECT_TRUE(strays(*decor, map::IdOf("Location_01", *decor)).empty());
    EXPECT_TRUE(strays(*decor, Guid::New().ToString()).empty()) << "a new thing is no stray";
    // The same thing as it was before the drawing moved it. Its id depends on the tile, so the one
    // made for 2,3 matches nothing in the drawing, and the change is left over.
    map::Thing before = *decor;
    before.Cell = {2, 3};
    const auto found = strays(before, map::IdOf("Location_01", before));
    ASSERT_EQ(found.size(), 1u);
    EXPECT_NE(found[0].find("2,3"), found[0].npos);
}

// A locked chest can only be opened on its plot, but the editor offers both.
TEST_F(EditorTest, ALockedChestIsRefusedWithoutItsPlot) {
    const map::LocationText drawing = map::ReadLocation(folder / "Location_01.txt");
    Json layout = Json::Parse(ReadFile(BUILD_FOLDER "/assets/QV_Data_Location_01.json").value());
    auto& things = layout["mapObjects"].Members();
    const auto plot = std::ranges::find_if(
        things, [](const auto& thing) { return thing.second["Type"].AsString() == "TreasureLockField_1"; });
    ASSERT_NE(plot, things.end());
    // The layout is accepted as it is, so the single fault below comes from the change of type.
    EXPECT_EQ(map::FaultsOf(drawing, layout), std::vector<std::string>());
    plot->second["Type"] = "TreasureLock_1";
    const std::vector<std::string> faults = map::FaultsOf(drawing, layout);
    ASSERT_EQ(faults.size(), 1u);
    EXPECT_TRUE(faults[0].ends_with("place a TreasureLockField instead")) << faults[0];
}

TEST_F(EditorTest, APersonNeedsAFreeTileAndIsPlacedOnce) {
    ASSERT_TRUE(Load("Location_01"));
    const auto people = [&] { return Director().Location()->GetItems<LocationCharacter>(); };
    const size_t count = people().size();
    ASSERT_GT(count, 0u);
    // A Ref turns false when its object is destroyed, which is how the test sees that the old
    // person has gone. The type and tile are copied because they are needed after that.
    const Ref<LocationCharacter> person = people()[0];
    const std::string type = person->Type();
    const Vec2Int cell = person->Cell();

    // Tries to place the same person again: over the one who is there, in the sea, and on a palm.
    Hub().State().Load(EditorState::Spawn);
    Location().Spawner().SetSelected({.Type = type});
    LocationTilemapInput& map = Director().Input().Tilemap();
    map.PointerEnter.Invoke(cell);
    // The first click chooses a tile and the second would put the person down. The state stays at
    // Lock for each of the three, so nothing was placed.
    for (const Vec2Int taken : {cell, Vec2Int{1, 1}, Vec2Int{18, 1}}) {
        map.Click.Invoke(taken);
        map.Click.Invoke(taken);
        EXPECT_EQ(Hub().State().Current(), EditorState::Lock) << taken.X;
    }
    const Vec2Int free{20, 1};
    map.Click.Invoke(free);
    map.Click.Invoke(free);
    EXPECT_EQ(Hub().State().Current(), EditorState::Spawn);
    EXPECT_FALSE(person);  // moved
    Hub().State().Load(EditorState::Navigate);
    // The number is the same as before: the person was moved to the new tile, not added a second
    // time.
    EXPECT_EQ(people().size(), count);
    ASSERT_TRUE(Director().Save());
    // The game shows a walker one tile beyond its position.
    const LocationDataOriginal layout = Read(ReadFile(File).value());
    // Put on 20,1 and saved as 19,0, one less in both directions.
    EXPECT_EQ(ToCell(layout.characters.Find(*ValueOf<CharacterType>(type))->Position), (Vec2Int{19, 0}));
}

// At home only the hero can do the first work. A scene may bring him to islands that are drawn without him.
TEST_F(EditorTest, ReportsAMissingHeroAtHomeAndWhereHeIsDrawn) {
    const std::string hero = "Character_Tidewick";
    const map::LocationText drawn = map::ReadLocation(folder / "Location_01.txt");
    // Two drawings, with and without the hero, are checked against a layout that lacks him in both
    // cases.
    map::LocationText bare = drawn;
    std::erase_if(bare.Things, [&](const map::Thing& thing) { return thing.Type == hero; });
    Json layout = Json::Parse(ReadFile(BUILD_FOLDER "/assets/QV_Data_Location_01.json").value());
    layout["characters"].Remove(hero);
    EXPECT_EQ(map::FaultsOf(drawn, layout).size(), 1u);
    EXPECT_EQ(map::FaultsOf(bare, layout).size(), 1u);
    // Away from home the drawing decides: one with the hero in it still gives a fault, one without
    // him gives none.
    layout["LocationType"] = "Location_02";
    EXPECT_EQ(map::FaultsOf(drawn, layout).size(), 1u);
    EXPECT_EQ(map::FaultsOf(bare, layout), std::vector<std::string>());
}

TEST_F(EditorTest, WhatIsMovedFromTheShoreCanBePutBackThere) {
    ASSERT_TRUE(Load("Location_01"));
    const Vec2Int shore{30, 11}, elsewhere{20, 1};
    const auto items = Items();
    // Picks the object that stands on the shore tile, by comparing the tile of each item.
    const auto bamboo = std::ranges::find(items, shore, &LocationObject::Cell);
    ASSERT_NE(bamboo, items.end());
    Hub().State().Load(EditorState::Edit);
    (*bamboo)->Object().Get<LocationItemInput>()->Click.Invoke(**bamboo);
    // The first click carries the object away and the second carries it back. The third, on the
    // same tile, puts it down. The state is checked before each click, so only the last may end
    // Lock.
    for (const Vec2Int cell : {elsewhere, shore, shore}) {
        EXPECT_EQ(Hub().State().Current(), EditorState::Lock);
        Director().Input().Tilemap().Click.Invoke(cell);
    }
    EXPECT_EQ(Hub().State().Current(), EditorState::Edit);
}

TEST_F(EditorTest, APanelGetsDataAndMayFade) {
    // Hiding takes a second here: the view reports its end from a delayed call and not at once.
    struct Fading : HudView {
        void OnStartHide() override {
            Engine::Tweens().Delay(this, 1, [this] { OnHideEnd(); });
        }
    };
    struct Tide : HudData {};
    // Makes Data() accessible to the test.
    struct Panel : HudMediator<Fading, Tide> {
        using HudMediator::Data;
    } panel;
    SceneObject& view = Hub().UILayer().Get(UILayer::HUD)->AddChild("panel");
    panel.Initialize(view.Add<Fading>(), Hub());
    panel.SetData(std::make_shared<Tide>());
    EXPECT_TRUE(panel.Data());
    // In the first round the panel is shown again during the fade, and the delayed end must not
    // hide it. In the second nothing interrupts, and the view goes away.
    for (const bool isShownAgain : {true, false}) {
        panel.Show();
        panel.Hide();
        if (isShownAgain) panel.Show();
        // Still active in both rounds, since the clock hasn't moved and the fade can't have ended.
        EXPECT_TRUE(view.IsActive());
        // Two seconds are more than the delay of one, so the next step is certain to reach the end
        // of the fade.
        clock->Advance(Duration::Seconds(2));
        engine.Step();
        EXPECT_EQ(view.IsActive(), isShownAgain);
    }
}

TEST_F(EditorTest, AZoneIsPaintedInStrokes) {
    ASSERT_TRUE(Load("Location_01"));
    LocationZonesAdministrator& zones = Location().Zones()->Cells();
    // A tile that already belongs to zone 2; no stroke for the new zone may change it.
    const Vec2Int other = Location().Zones()->Data().Find(2)->Cells.front();
    zones.New();
    const int zone = zones.ZoneId();
    zones.Edit(1, other);  // a stroke that begins in another zone does nothing
    // Still stroke 1, so it is ignored as well, though the tile is free: the first tile decides
    // for the whole stroke.
    zones.Edit(1, {1, 1});
    EXPECT_EQ(zones.GetZoneId({1, 1}), 0);
    EXPECT_EQ(zones.GetZoneId(other), 2);
    zones.Edit(2, {1, 1});
    // A separate stroke that starts on a free tile adds to the zone, next to the tile painted
    // before.
    zones.Edit(3, {2, 1});
    zones.Edit(4, {1, 1});  // one that begins in the zone erases
    // The erasing stroke goes on over zone 2 but takes tiles only from the zone being edited.
    zones.Edit(4, other);
    EXPECT_EQ(zones.GetZoneId({1, 1}), 0);
    EXPECT_EQ(zones.GetZoneId({2, 1}), zone);
    EXPECT_EQ(zones.GetZoneId(other), 2);
}

}  // namespace
}  // namespace editor
