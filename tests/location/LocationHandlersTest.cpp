/*
 * Tests how the player's save is combined with a location's designed layout and how a
 * half-finished scenario survives the end of the game. The first test calls the merge functions on
 * hand-made records, so it needs no running game. The second asks a played game for the objects of
 * its active locations, an answer that comes at once or some frames later through a callback. The
 * last carries a started scenario into a new game, once through the saved folder and once through
 * a profile, and listens to what the load reports.
 */
#include "location/LocationFixture.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "support/TestFolder.h"

namespace game {
namespace {

using enum LocationType;

TEST(LocationMerge, LaysThePlayersChangesOverTheLayout) {
    const Guid untouched = Guid::New(), changed = Guid::New(), gone = Guid::New();
    const Guid placed = Guid::New(), content = Guid::New(), sold = Guid::New();
    LocationDataOriginal layout;
    // The three designed records are identical, so a difference after the merge can only have come
    // from the save.
    for (const Guid& id : {changed, gone, untouched})
        layout.mapObjects.Set(id, {.Type = "designed", .StateId = 1, .Position = {2, 3}});
    layout.characters.Set(CharacterType::Character_Borlo, {.Position = {1, 1}});
    layout.characters.Set(CharacterType::Character_Rilla, {.Position = {1, 1}});
    for (const int zone : {1, 2, 3})
        layout.zones.Set(zone, {});

    LocationDataSave save;
    // The save names the objects in another order than the layout, and two of its records, the
    // content and the sold one, belong to nothing designed. Neither of those may show up in the
    // result.
    save.MapObjects = {{placed, {.Type = "placed", .IsPlayerMapObject = true}},
                       {content, {.Type = "content", .IsContent = true}},
                       {sold, {.Type = "sold", .IsDestroyed = true}},
                       {gone, {.Type = "designed", .IsDestroyed = true}},
                       {changed, {.Type = "designed", .StateId = 5, .Flip = true}}};
    save.Characters = {{"Character_Borlo", {.Type = "Character_Borlo", .IsDestroyed = true}},
                       {"Character_Zeppo", {.Type = "Character_Zeppo", .Position = {7, 0, 0}}}};
    save.Zones = {{1, {.IsOpened = true}}, {2, {.IsOpened = false}}};

    std::vector<Guid> order;
    const MapObjectsData merged = MergeMapObjects(save.MapObjects, layout);
    for (const auto& [id, object] : merged)
        order.push_back(id);
    // Designed objects keep the layout's order and those of the player follow: changed, gone,
    // untouched loses its middle entry, then placed is appended.
    EXPECT_EQ(order, (std::vector{changed, untouched, placed}));
    EXPECT_EQ(merged.Find(changed)->StateId, 5);
    EXPECT_EQ(merged.Find(untouched)->StateId, 1);
    EXPECT_EQ(merged.Find(untouched)->Position.Y, 3);

    const CharactersData characters = MergeCharacters(save, layout);
    EXPECT_EQ(characters.size(), 2);
    EXPECT_TRUE(characters.Contains(CharacterType::Character_Rilla));
    EXPECT_EQ(characters.Find(CharacterType::Character_Zeppo)->Position, Vec3(7, 0));
    const ZonesData zones = MergeZones(save, layout);
    // Only an opened zone drops out. Zone 2 has a record that says it is not opened and zone 3 has
    // no record, and both count as closed.
    EXPECT_TRUE(!zones.Contains(1) && zones.Contains(2) && zones.Contains(3));
}

TEST(LocationMerge, FindsTheObjectsOfAllActiveLocations) {
    PlayedGame game;
    game.Play();
    LocationConfigHandler& config = game.Locations().LocationConfig();
    const size_t home = config.MergedMapObjectsData().size();
    std::vector<size_t> answers;
    const auto ask = [&] {
        config.MergedMapObjectsDataForQuest(
            [&](const MapObjectsData& all) { answers.push_back(all.size()); });
    };
    ask();
    EXPECT_EQ(answers, std::vector{home}) << "there is nothing to load";

    game.Locations().Management().UnlockLocation(Location_02);
    game.Locations().Management().UnlockLocation(Location_11);  // has no content
    ask();
    // A repeated request replaces the waiting one, so three calls to ask leave two answers: the
    // immediate one from before the unlocking and a single late one.
    ask();  // takes the place of the one before
    for (int i = 0; i < 10; ++i)
        game.Step();
    ASSERT_EQ(answers.size(), 2);
    EXPECT_GT(answers[1], home + 50);

    const auto byType = config.MergedMapObjectsDataHint(Location_02);
    EXPECT_GT(byType.Find("Debris_Kelp_S_1")->size(), 3);
}

TEST(LocationScenarios, RunAgainWhenTheGameEndedInTheMiddle) {
    struct Ear : Tracked {
        std::string Told;
        void Run(LocationType location, int id) { Told += Format("{0} {1}", NameOf(location), id); }
    } ear;
    // The same run is expected to be told again if its location is open, and to stay silent if the
    // location was closed in the meantime.
    for (const auto& [status, told] : {std::tuple{LocationManagementStatus::Opened, "Location_02 7"},
                                       {LocationManagementStatus::Closed, ""}}) {
        const std::string folder = BootedGame::OwnFolder() + "-scenario";
        ClientProfile profile;
        {
            PlayedGame game(folder);
            game.Play();
            game.Locations().Management().Data().ManagementData.Set("Location_02", {.Status = status});
            game.Locations().Management().DataUpdated(true);
            game.Locations().ScenarioProgress().OnRan(Location_02, 7);
            EXPECT_TRUE(game.Locations().ScenarioProgress().IsScenarioActive(Location_02, 7));
            game.Step();  // what a frame has saved is kept from its end on
            // Copied while the game still runs, so that nothing written during its shutdown can
            // get into the copy. It stands for a game that ended right after this frame.
            CopyFolder(folder, folder + "-kept");
            game.Locations().Management().Give(profile);
            game.Locations().ScenarioProgress().Give(profile);
        }
        // The first round continues from the copied files. The second has a folder of its own and
        // knows the scenario only from the profile.
        for (const bool isOtherDevice : {false, true}) {
            PlayedGame game(folder + (isOtherDevice ? "-other" : "-kept"));
            game.Boot();
            if (isOtherDevice) {
                game.Locations().Management().Parse(profile);
                game.Locations().ScenarioProgress().Parse(profile);
            }
            ear.Told.clear();
            // The listener has to be added between Boot and Load, as the unfinished run is
            // reported during the load.
            game.Locations().ScenarioProgress().UncompletedRun().Add(on<&Ear::Run>(&ear));
            game.Load([&] { game.States().SetCurrent(GameState::Startup); });
            EXPECT_EQ(ear.Told, told);
            game.Locations().ScenarioProgress().OnComplete(Location_02, 7);
            EXPECT_FALSE(game.Locations().ScenarioProgress().IsScenarioActive(Location_02, 7));
            EXPECT_TRUE(game.Locations().ScenarioProgress().IsCompleted(Location_02, 7));
        }
    }
}

}  // namespace
}  // namespace game
