/*
 * Checks that each change of a location reaches the disk at the end of its frame without rewriting
 * the whole map. The tests change the records in memory, report them to the save manager and step
 * the game. A second handler then reads the same files as the next start would, and its data is
 * compared with that in memory.
 */
#include "BootedGame.h"
#include "core/clock/DateHelper.h"
#include "core/clock/TimeCorrection.h"
#include "core/data/StorageManager.h"
#include "core/records/Compare.h"
#include "core/records/Json.h"
#include "location/player/LocationSaveManager.h"
#include "support/FullDisk.h"

namespace game {
namespace {

constexpr LocationType Home = LocationType::Location_01;

class LocationSaveTest : public testing::Test {
protected:
    std::vector<Guid> AddObjects(int count) {
        std::vector<Guid> ids;
        for (int i = 0; i < count; ++i) {
            ids.push_back(Guid::New());
            Save().MapObjects.Set(ids.back(), {.Type = "Decor_1", .IsPlayerMapObject = true});
            // Changing the record is not enough: each change has to be reported by id, or the next
            // Step wouldn't know what to write.
            saves.SaveMapObject(Home, ids.back());
        }
        return ids;
    }
    LocationDataSave& Save() { return *saves.GetData(Home); }
    // Whether the next start of the game would find the same.
    bool IsKept() {
        LocationSaveHandler next(Home);
        next.Initialize(managers);
        const bool isSame = EqualRecords(next.Data(), Save());
        next.Dispose();
        return isSame;
    }
    std::string File() { return LocalDataManager::LoadData(SavedFile::Path("Profile", "Location_01")); }

    BootedGame game;
    ManagersContexts& managers = game.Boot();
    LocationSaveManager& saves = *managers.LocationSaveManager;
};

TEST_F(LocationSaveTest, AChangeOfALargeMapIsSavedInASmallFile) {
    // Two rounds, so the large file is written for a map that has already been saved once and then
    // grows to 500 objects.
    AddObjects(100);
    game.Step();
    const std::vector<Guid> ids = AddObjects(400);
    game.Step();
    const std::string before = File();
    EXPECT_TRUE(IsKept());

    const DateTime wrong = DateHelper::TimeUtcNow();
    // A date inside a text inside the record, to be corrected at the end. It goes to ids[1]
    // because the loop removes every third object from ids[0] on, and this one stays.
    Save().MapObjects[ids[1]].Data = {{{"Data", "{\"StartTime\":\"" + wrong.ToString() + "\"}"}}};
    saves.SaveMapObject(Home, ids[1]);
    for (size_t i = 0; i < ids.size(); ++i) {
        if (i % 3 == 0) {
            Save().MapObjects.Remove(ids[i]);
        } else {
            Save().MapObjects[ids[i]].StateId = int(i);
        }
        saves.SaveMapObject(Home, ids[i]);
        if (i % 7 == 0) {
            Save().Zones[int(i)].IsOpened = true;
            saves.SaveLocation(Home);
        }
        // Happens at 9, 59, 109 and so on. The write of that frame fails, and a later one has to
        // make up for it.
        if (i % 50 == 9) {
            const FullDisk full;
            game.Step();
        } else {
            game.Step();
            // Reads the files back only when i is a multiple of 20, as doing it each time would be
            // slow. None of these frames has a full disk.
            ASSERT_TRUE(i % 20 || IsKept()) << i;
        }
    }
    EXPECT_EQ(File(), before) << "the large file is left alone";
    EXPECT_TRUE(IsKept());

    TimeCorrection correction(wrong, wrong, wrong - Duration::Days(1));
    managers.StorageManager->CorrectDates(correction);
    game.Step();
    EXPECT_TRUE(IsKept()) << "also when the clock turns out to be a day ahead";
}

TEST_F(LocationSaveTest, AnotherProgressReplacesEverything) {
    AddObjects(300);
    game.Step();
    // One more change after the large save, so both the large file and a small one exist. The old
    // small change must not be laid over the new progress.
    AddObjects(1);
    game.Step();
    LocationDataSave other;
    other.Zones[3].IsOpened = true;
    saves.SaveLocation(Home, other);
    game.Step();
    EXPECT_TRUE(EqualRecords(Save(), other));
    EXPECT_TRUE(IsKept());
    EXPECT_TRUE(EqualRecords(*ReadJson<LocationDataSave>(File()), other)) << "in the form that it always had";
}

}  // namespace
}  // namespace game
