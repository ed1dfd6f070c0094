/*
 * Writes the client's records as JSON, reads them back, and compares the outcome with literal text
 * or with the record it came from. The fixture runs an engine on a clock the tests hold, since
 * some records take times from it. A record held through its base type finds its class by the
 * "$type" in the text, among the kinds registered for that base, so tests that read such records
 * pass the Typed rules. Where a whole text is expected, the order of members and the numbering of
 * "$id" count too.
 */
#include <gtest/gtest.h>

#include "core/records/Compare.h"
#include "core/records/Define.h"
#include "core/records/Json.h"
#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "net/records/ClientProfile.h"
#include "net/records/GameEventRecords.h"
#include "net/records/InboxRecords.h"
#include "net/records/LocationHoldings.h"
#include "net/records/LocationProgress.h"
#include "net/records/Messages.h"
#include "net/records/PlayerRecords.h"
#include "net/records/QuestRecords.h"
#include "tests/net/SampleRecords.h"

using namespace game;

namespace {

struct CountTask : QuestTask {
    game::TaskType TaskType() const override { return TaskType::DebrisRemove; }
    int Needed = 0;
    static constexpr auto members() { return describe(base<QuestTask>(), fields<&CountTask::Needed>); }
};
// Complete from 10 on, so a test picks the outcome through Count alone: 10 is complete, 3 is not,
// and a progress read without a Count stays at 0 and is not.
struct CountProgress : QuestTaskProgress {
    bool CompleteCondition() const override { return Count >= 10; }
    int Count = 0;
    static constexpr auto members() {
        return describe(base<QuestTaskProgress>(), fields<&CountProgress::Count>);
    }
};
// The prefix and the class name together make the name that texts use: "Test.CountProgress, x"
// further down finds CountProgress, whatever follows the comma.
const Kinds<QuestTask, CountTask> tasks("Test");
const Kinds<QuestTaskProgress, CountProgress> progresses("Test");

// Adds "$type" to records held through a base type. The "$id" numbers do not depend on it; they
// are written under the default rules as well.
constexpr JsonRules Typed{.TypeNames = true};

class Profiles : public testing::Test {
protected:
    // The engine owns the clock through the unique_ptr below, and this pointer only lets tests
    // reach it, so it must not be deleted here. It has to be declared before _engine, because
    // members are initialised in that order and the engine's initialiser uses it.
    SteppedClock* _clock = new SteppedClock;
    Engine _engine{{.DataFolder = BUILD_FOLDER "/test-data",
                    .ResourcesFolder = BUILD_FOLDER "/resources",
                    .Window = false},
                   std::unique_ptr<Clock>(_clock)};
};

std::shared_ptr<QuestTaskProgress> Progress(int count, bool exclude) {
    auto progress = std::make_shared<CountProgress>();
    progress->Count = count;
    progress->Exclude = exclude;
    return progress;
}

}  // namespace

// Goes there and back twice: the records must be equal, and writing the one that was read must
// give the same text again.
TEST_F(Profiles, AreReadAsTheyWereWritten) {
    const ClientProfile profile = SampleOf<ClientProfile>();
    const std::string json = WriteJson(profile, Typed);
    const auto read = ReadJson<ClientProfile>(json, Typed);
    ASSERT_TRUE(read);
    EXPECT_TRUE(EqualRecords(profile, *read));
    EXPECT_EQ(WriteJson(*read, Typed), json);
    // An untouched profile leaves out nearly all of its members, but LocationData is written even
    // when empty, as an object with nothing but its "$id".
    EXPECT_EQ(WriteJson(ClientProfile(), Typed), R"({"$id":"1","LocationData":{"$id":"2"}})");
}

// The location and the resource task data hold the same ResourcesTasks object. The writer gives it
// in full where it meets it first, as "$id" 5, and puts "$ref" 5 in the second place.
TEST_F(Profiles, WriteTheTasksOfALocationOnlyOnce) {
    ClientProfile profile;
    auto location = std::make_shared<LocationDataSave>();
    profile.LocationsResourceTaskData = std::make_shared<LocationsResourceTaskData>();
    profile.LocationsResourceTaskData->ResourceTasksData["Location_01"].ResourcesTasks =
        location->ResourcesTasks;
    // Set after the link was copied above, yet expected under LocationsResourceTaskData: both
    // holders see the change because there is one object, not two equal ones.
    location->ResourcesTasks->Set(0, {{"Debris_Stone_S_1"}, 3});
    profile.LocationData.Set("Location_01", location);

    const std::string json = WriteJson(profile, Typed);
    EXPECT_EQ(
        json,
        R"({"$id":"1","LocationsResourceTaskData":{"$id":"2","ResourceTasksData":{"$id":"3","Location_01":)"
        R"({"$id":"4","ResourcesTasks":{"$id":"5","0":{"$id":"6","Type":["Debris_Stone_S_1"],"Amount":3}}}}},)"
        R"("LocationData":{"$id":"7","Location_01":{"$id":"8","MapObjects":{"$id":"9"},"Characters":)"
        R"({"$id":"10"},"Zones":{"$id":"11"},"ResourcesTasks":{"$ref":"5"}}}})");
    const ClientProfile read = *ReadJson<ClientProfile>(json, Typed);
    // Compares the links, not the contents: the reader has to turn the "$ref" back into the very
    // same object, or a later change through one holder would be lost to the other.
    EXPECT_EQ((*read.LocationData.Find("Location_01"))->ResourcesTasks,
              read.LocationsResourceTaskData->ResourceTasksData.Find("Location_01")->ResourcesTasks);
}

TEST_F(Profiles, HaveTheirDefaultsWhereSomethingIsMissing) {
    // A member missing from the text keeps the value its record starts with, here minus one second
    // and not zero.
    EXPECT_EQ(ReadJson<StarterPackIAPData>("{}")->Duration, Duration::Seconds(-1));
    EXPECT_EQ(WriteJson(PaymentStatus()), R"({"$id":"1"})");
    EXPECT_EQ(WriteJson(GuestAuthData{{"device"}}), R"({"$id":"1","DeviceId":"device"})");
    EXPECT_FALSE(
        ReadJson<RegisterResult>(R"({"AuthToken":"0f8fad5b-d9cb-469f-a165-70867728950e"})")->ConflictProfile);
    // The default reaches records inside arrays too: the member gives just a name and gets the
    // latest date there is.
    EXPECT_EQ(ReadJson<TopScoreGetLeaderboardResult>(R"({"Members":[{"Name":"a"}]})")
                  ->Members[0]
                  .LastUpdate.ToString(),
              "9999-12-31T23:59:59.9999999");

    const LocationManagementData management;
    EXPECT_EQ(
        WriteJson(management),
        R"({"$id":"1","CurrentLocation":"Location_01","LastOpenedLocationId":1,"ManagementData":{"$id":"2",)"
        R"("Location_01":{"$id":"3","CurrentSubLocation":"Location_None","Status":2}}})");
    // The record starts with Location_01 in its map, and the text names Location_02 and
    // Location_01. Two entries must come out, so the one found in both is not doubled, and
    // Location_01, given without a Status, reads as Locked.
    const auto read = ReadJson<LocationManagementData>(
        R"({"ManagementData":{"Location_02":{"Status":1},"Location_01":{"CurrentSubLocation":"x"}}})");
    EXPECT_EQ(read->ManagementData.Find("Location_01")->Status, LocationManagementStatus::Locked);
    EXPECT_EQ(read->ManagementData.size(), 2u);

    // The default is the time of construction, taken from the engine's clock. The comparison is
    // exact because that clock gives the same moment to both calls.
    EXPECT_EQ(DailyTaskData().StartTime, _clock->DeviceUtc());
}

// Zeros are left out, so the position 3, 0, 0 becomes just X. An empty optional inside Data is
// different: its key is kept and written as null, since the key itself is part of the content.
TEST_F(Profiles, WriteMapObjectsInTheirShortestForm) {
    LocationDataSave save;
    const Guid id = *Guid::Parse("0f8fad5b-d9cb-469f-a165-70867728950e");
    save.MapObjects.Set(id, {.Type = "Field_1", .Position = {3, 0, 0}, .Data = {{{"Data", std::nullopt}}}});
    save.Zones.Set(7, {true});
    const std::string json = WriteJson(save);
    EXPECT_EQ(
        json,
        R"({"$id":"1","MapObjects":{"$id":"2","0f8fad5b-d9cb-469f-a165-70867728950e":{"$id":"3","Type":"Field_1",)"
        R"("Position":{"$id":"4","X":3.0},"Data":{"$id":"5","Data":null}}},"Characters":{"$id":"6"},)"
        R"("Zones":{"$id":"7","7":{"$id":"8","IsOpened":true}},"ResourcesTasks":{"$id":"9"}})");
    EXPECT_TRUE(EqualRecords(*ReadJson<LocationDataSave>(json), save));
}

TEST_F(Profiles, LocalTimesKeepTheirMoment) {
    // Five and a half hours, so that the minutes of the offset are tested as well: it must be
    // written as +05:30. The quote in the search makes sure the offset ends the string.
    _clock->SetLocalOffset(Duration::Hours(5.5));
    LocationTreasureBonusData bonuses;
    bonuses.TimerBonus.push_back({"Bonus_1", _clock->DeviceLocal()});
    const std::string json = WriteJson(bonuses);
    EXPECT_NE(json.find("+05:30\""), std::string::npos) << json;
    // Local time and UTC differ by the offset on the page but name one moment, and that moment is
    // what has to survive.
    EXPECT_EQ(ReadJson<LocationTreasureBonusData>(json)->TimerBonus[0].StartTime, _clock->DeviceUtc());
}

TEST_F(Profiles, DerivedMembersAreWrittenAndWorkedOutAgain) {
    LocationDeliveryData delivery;
    // One proposal with one item that is already complete, so both levels are written with
    // "IsComplete":true, the item's first and then the proposal's.
    delivery.DeliveryProposes = {{{{{1, GameValue::Soft, 5}, true}}}};
    const std::string json = WriteJson(delivery);
    EXPECT_NE(json.find(R"("IsComplete":true}],"IsComplete":true}],)"), std::string::npos) << json;
    LocationDeliveryData read = *ReadJson<LocationDeliveryData>(json);
    // Only the item is changed. The delivery answers false at once, so it works its answer out
    // from the items and does not keep the one it was read with.
    read.DeliveryProposes[0].ItemsData[0].IsComplete = false;
    EXPECT_FALSE(read.IsComplete());

    QuestProgressActiveData quest;
    // Tasks() drops the excluded second entry and keeps the order of the others. The quest is
    // still open because the third stands at 3 of 10; once that is excluded too, only the finished
    // first one counts.
    quest.AllTasks = {Progress(10, false), Progress(0, true), Progress(3, false)};
    EXPECT_EQ(quest.Tasks(), (std::vector{quest.AllTasks[0], quest.AllTasks[2]}));
    EXPECT_FALSE(quest.IsCompleted());
    quest.AllTasks[2]->Exclude = true;
    EXPECT_TRUE(quest.IsCompleted());
    // The text claims the quest is completed, but its only task has no Count and so stands at 0.
    // The claim is ignored and the task decides.
    const auto back = ReadJson<QuestProgressData>(
        R"({"ActiveQuestData":[{"IsCompleted":true,"Tasks":[{"$type":"Test.CountProgress, x"}]}]})", Typed);
    EXPECT_FALSE(back->ActiveQuestData[0].IsCompleted());
}

// As a server keeps it: one task of each kind, begun.
TEST_F(Profiles, OpenQuestsAreReadByTheNamesOfTheirTasks) {
    // The order of the rows matters: the task in row n must have the TaskType n, so
    // ResourceCollectTask is 1 and EvolutionBuildingReconstructTask is 12. A new row belongs at
    // the place of its number.
    const struct {
        std::string_view Task, Asks, Progress, State;
    } cases[] = {
        {"ResourceCollectTask", R"("RequiredResourceType":1,"RequiredResourceAmount":3,"SourceType":"a")",
         "ResourceCollectTaskWithProgressProgress", R"("ClaimedProgressCount":3)"},
        {"ResourceSpendTask", R"("RequiredResourceAmount":3,"IsSpecificSourceNeeded":true)",
         "ResourceSpendTaskWithProgressProgress", R"("ClaimedProgressCount":3)"},
        {"MapObjectRemoveTask", R"("Ids":["0f8fad5b-d9cb-469f-a165-70867728950e"])",
         "MapObjectRemoveTaskWithProgress", R"("RemovedObjectIds":["0f8fad5b-d9cb-469f-a165-70867728950e"])"},
        {"MapObjectPlaceTask", R"("MapObjectKey":"Decor_1","RequiredCount":2)", "MapObjectPlaceTaskProgress",
         R"("ClaimedProgressCount":2)"},
        {"PlacedMapObjectReconstructTask", R"("MapObjectKey":"Decor_1","RequiredStage":2)",
         "PlacedMapObjectReconstructTaskWithProgress",
         R"("ClaimedProgressCount":2,"PlacedObjectGuid":"0f8fad5b-d9cb-469f-a165-70867728950e")"},
        {"SceneMapObjectReconstructTask",
         R"("IsAllReconstructionsNeeded":true,"ReconstructConfigurations":[{"RequiredStage":1}])",
         "SceneMapObjectReconstructTaskWithProgress", R"("ClaimedProgressCount":1)"},
        {"CraftPlaceTask", R"("RequiredResourceType":2001,"RequiredResourceAmount":1)",
         "CraftPlaceTaskWithProgressProgress", R"("ClaimedProgressCount":1)"},
        {"OpenFogTask", R"("RequiredFogId":4,"LocationType":2)", "OpenFogTaskProgress",
         R"("IsAreaOpened":true)"},
        {"SendOrderTask", R"("RequiredOrderCount":3)", "SendOrderTaskProgress",
         R"("ClaimedProgressCount":5)"},
        {"DebrisRemoveTask", R"("RequiredTypes":[1,2],"RequiredCount":3)", "DebrisRemoveTaskProgress",
         R"("ClaimedProgressCount":4)"},
        {"LocationSwitchTask", R"("TargetLocation":2)", "LocationSwitchTaskProgress", R"("IsVisited":true)"},
        {"EvolutionBuildingReconstructTask", R"("RequiredCount":1,"MapObjectKey":"Building_Craft_1")",
         "EvolutionBuildingReconstructTaskProgress", R"("ClaimedProgressCount":1)"},
    };
    int type = 0;
    for (const auto& [task, asks, progress, state] : cases) {
        // Doubled braces stand for single ones in the result. The text passed in follows the
        // configuration directly, so it must bring its own comma, or be empty for a task that is
        // not begun.
        const auto write = [&](std::string_view counted) {
            return engine::Format(
                R"({{"QuestProgressData":{{"ActiveQuestData":[{{"Tasks":[{{"$type":"Kelvorin.Location.Quests.{0}, Game",)"
                R"("QuestConfiguration":{{"$type":"Kelvorin.Location.Quests.{1}, Game",{2}}}{3}}}]}}]}}}})",
                progress, task, asks, counted);
        };
        const auto read = ReadJson<ClientProfile>(write("," + std::string(state)), Typed);
        const auto& done = read->QuestProgressData->ActiveQuestData[0].AllTasks[0];
        EXPECT_EQ(int(done->QuestConfiguration->TaskType()), ++type) << task;
        // Each State is enough for what its Asks demand, and may be more: 5 orders where 3 are
        // required still complete the task.
        EXPECT_TRUE(done->IsCompleted()) << task;
        const std::string json = WriteJson(*read, Typed);
        EXPECT_NE(json.find(state), std::string::npos) << json;
        // Cut at the first bracket, because records inside an array gain an "$id" when written and
        // would no longer match. Without a bracket, find gives npos and the whole text is searched
        // for.
        EXPECT_NE(json.find(asks.substr(0, asks.find('['))), std::string::npos) << json;
        // The same task without its state must be open, which proves that the state read above
        // completed it.
        EXPECT_FALSE(ReadJson<ClientProfile>(write(""), Typed)
                         ->QuestProgressData->ActiveQuestData[0]
                         .AllTasks[0]
                         ->IsCompleted())
            << task;
    }
}

TEST_F(Profiles, LettersOfTheServerSayWhatTheyAre) {
    // What follows the comma in "$type" is not needed to find the class: it is read as Server here
    // and written differently below.
    const auto response = ReadJson<GetInboxResponse>(
        R"({"Items":[{"$type":"Core.Protocol.Dto.SupportRewardInboxItem, Server","Title":"Sorry","Gifts":[{"Amount":5}]},)"
        R"({"$type":"Core.Protocol.Dto.SupportInfoInboxItem, Server","ExpirationDate":"2026-01-01T00:00:00Z"}]})",
        Typed);
    const ServerInboxItem& reward = *response->Items[0];
    const ServerInboxItem& info = *response->Items[1];
    EXPECT_EQ(reward.Type(), InboxItemType::SupportReward);
    // The letter with a gift is active, while a newly made one with nothing in it is not.
    EXPECT_TRUE(reward.IsActive({}));
    EXPECT_FALSE(SupportRewardInboxItem().IsActive({}));
    const DateTime end = *DateTime::Parse("2026-01-01T00:00:00Z");
    // The expiration date itself still counts as active; the smallest step of Duration after it
    // does not.
    EXPECT_TRUE(info.IsActive(end));
    EXPECT_FALSE(info.IsActive(end + Duration{1}));
    // The reward's Type was not in the text that was read: it comes from the class. The other
    // letter is written without one.
    EXPECT_EQ(
        WriteJson(*response, Typed),
        R"({"$id":"1","Items":[{"$id":"2","$type":"Core.Protocol.Dto.SupportRewardInboxItem, Tidewick",)"
        R"("Title":"Sorry","Type":1,"Gifts":[{"$id":"3","Amount":5}]},)"
        R"({"$id":"4","$type":"Core.Protocol.Dto.SupportInfoInboxItem, Tidewick",)"
        R"("ExpirationDate":"2026-01-01T00:00:00Z"}]})");
    // Without a "$type" there is no telling which class to make, so the reader throws and does not
    // hand back a half-known letter.
    EXPECT_THROW(ReadJson<GetInboxResponse>(R"({"Items":[{"Title":"Who am I?"}]})", Typed), JsonError);
}
