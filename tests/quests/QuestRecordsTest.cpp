/*
 * Checks how quest tasks, their progress and the quest configuration survive reading and writing.
 * Small helpers build tasks, which are compared for identity, wrapped in progress records and sent
 * through LocalDataManager as text and back. The last two tests feed JSON text straight to
 * QuestConfigurations::Read and look at which quests come out and with what values. No game is
 * started, and the tests share nothing but constants and helpers.
 */
#include <gtest/gtest.h>

#include "core/data/LocalDataManager.h"
#include "core/records/Define.h"
#include "quests/records/QuestConfigData.h"
#include "quests/records/QuestTaskProgress.h"

using namespace game;

namespace {

const Guid A = *Guid::Parse("00000000-0000-0000-0000-00000000000a");
const Guid B = *Guid::Parse("00000000-0000-0000-0000-00000000000b");
const Guid C = *Guid::Parse("00000000-0000-0000-0000-00000000000c");

template <class Task>
std::shared_ptr<QuestTask> Make(auto change) {
    auto task = std::make_shared<Task>();
    change(*task);
    return task;
}

std::shared_ptr<QuestTask> Remove(std::vector<Guid> ids) {
    return Make<MapObjectRemoveTask>([&](auto& task) { task.Ids = ids; });
}

// An empty source, the default, leaves IsSpecificSourceNeeded off, so the flag and SourceType
// can't disagree.
std::shared_ptr<QuestTask> Collect(int amount, std::string source = {}) {
    return Make<ResourceCollectTask>([&](auto& task) {
        task.RequiredResourceType = GameValue::Resource_1001;
        task.RequiredResourceAmount = amount;
        task.IsSpecificSourceNeeded = !source.empty();
        task.SourceType = source;
    });
}

}  // namespace

TEST(QuestRecords, ATaskIsFoundAgainThoughItsNumbersHaveChanged) {
    // One shared id is enough: {A, B} and {B, C} have B in common, while {A} and {C} have nothing.
    EXPECT_EQ(*Remove({A, B}), *Remove({B, C}));
    EXPECT_FALSE(*Remove({A}) == *Remove({C}));
    // The amount doesn't belong to a task's identity, but the source does.
    EXPECT_EQ(*Collect(10), *Collect(20));
    EXPECT_FALSE(*Collect(10) == *Collect(10, "Debris_1"));
    // The same resource in another class of task makes no match.
    const auto craft =
        Make<CraftPlaceTask>([](auto& task) { task.RequiredResourceType = GameValue::Resource_1001; });
    EXPECT_FALSE(*craft == *Collect(10));
    const auto orders = [](int count) {
        return Make<SendOrderTask>([&](auto& task) { task.RequiredOrderCount = count; });
    };
    EXPECT_EQ(*orders(1), *orders(7));
}

TEST(QuestRecords, ProgressOfEveryKindComesBackFromTheFile) {
    // Each task stands beside the type name that its progress must carry in the file. The order
    // counts, since the entries 0 and 2 are cast to their progress classes below.
    const std::pair<std::shared_ptr<QuestTask>, const char*> tasks[] = {
        {Collect(5), "ResourceCollectTaskWithProgressProgress"},
        {std::make_shared<ResourceSpendTask>(), "ResourceSpendTaskWithProgressProgress"},
        {Remove({A, B}), "MapObjectRemoveTaskWithProgress"},
        {std::make_shared<MapObjectPlaceTask>(), "MapObjectPlaceTaskProgress"},
        {std::make_shared<PlacedMapObjectReconstructTask>(), "PlacedMapObjectReconstructTaskWithProgress"},
        {std::make_shared<SceneMapObjectReconstructTask>(), "SceneMapObjectReconstructTaskWithProgress"},
        {std::make_shared<CraftPlaceTask>(), "CraftPlaceTaskWithProgressProgress"},
        {std::make_shared<OpenFogTask>(), "OpenFogTaskProgress"},
        {std::make_shared<SendOrderTask>(), "SendOrderTaskProgress"},
        {std::make_shared<DebrisRemoveTask>(), "DebrisRemoveTaskProgress"},
        {std::make_shared<LocationSwitchTask>(), "LocationSwitchTaskProgress"},
        {std::make_shared<EvolutionBuildingReconstructTask>(), "EvolutionBuildingReconstructTaskProgress"},
    };
    QuestProgressData saved;
    saved.ActiveQuestData.resize(1);
    for (const auto& [task, name] : tasks)
        saved.ActiveQuestData[0].AllTasks.push_back(MakeTaskProgress(task));
    auto& collected =
        dynamic_cast<ResourceCollectTaskWithProgressProgress&>(*saved.ActiveQuestData[0].AllTasks[0]);
    // 8 is cut to the 5 that the task requires, which also makes it a completed one after reading.
    collected.SetClaimedProgressCount(8);
    EXPECT_EQ(collected.ClaimedProgressCount(), 5) << "it counts no further than it has to";
    // B is one of the two wanted ids, so the count comes back as 1 and the task stays incomplete.
    dynamic_cast<MapObjectRemoveTaskWithProgress&>(*saved.ActiveQuestData[0].AllTasks[2]).RemovedObjectIds = {
        B};

    const std::string text = LocalDataManager::SerializeWithInterfaces(saved);
    const auto back = LocalDataManager::DeserializeWithInterfaces<QuestProgressData>(text);
    const auto& read = back->ActiveQuestData[0].AllTasks;
    ASSERT_EQ(read.size(), std::size(tasks));
    for (size_t i = 0; i < read.size(); ++i) {
        EXPECT_NE(text.find(std::string("Kelvorin.Location.Quests.") + tasks[i].second), std::string::npos);
        EXPECT_EQ(read[i]->QuestConfiguration->TaskType(), tasks[i].first->TaskType());
    }
    EXPECT_TRUE(read[0]->IsCompleted());
    EXPECT_FALSE(read[2]->IsCompleted());
    EXPECT_EQ(dynamic_cast<ITaskWithProgress&>(*read[2]).ClaimedProgressCount(), 1);
}

TEST(QuestRecords, QuestsAreReadAsTheirWritersMadeThem) {
    const auto read = QuestConfigurations::Read(
        R"([{"$id":"1","QuestID":"Location_01_quest_0002","Order":2,"QuestGiver":1,
             "QuestTriggers":[{"$type":"Kelvorin.Location.Quests.QuestTriggerLevelUp, Any","RequiredLevel":3}],
             "Tasks":[{"$type":"Kelvorin.Location.Quests.OpenFogTask, Any","RequiredFogId":4,"LocationType":1,
                       "TaskType":8,"SpriteName":"Fog"}]}])",
        "");
    ASSERT_EQ(read->Quests.size(), 1u);
    const QuestConfigData& quest = read->Quests[0];
    // The order is filled up to four digits, 2 giving 0002, and a longer one such as 12345 is kept
    // whole.
    EXPECT_EQ(quest.QuestID, QuestConfigData::GetQuestId("Location_01", 2));
    EXPECT_EQ(QuestConfigData::GetQuestId("Location_01", 12345), "Location_01_quest_12345");
    EXPECT_EQ(quest.QuestGiver, UICharacterType::QV_UI_Character_Tidewick);
    EXPECT_EQ(dynamic_cast<QuestTriggerLevelUp&>(*quest.QuestTriggers[0]).RequiredLevel, 3);
    EXPECT_EQ(dynamic_cast<OpenFogTask&>(*quest.Tasks[0]).LocationType, LocationType::Location_01);
}

TEST(QuestRecords, AnOlderVersionHasTheQuestsThatItCanRead) {
    // The first three quests each hold one thing unknown here: a task type, a trigger type and a
    // resource number. Each such quest is dropped as a whole, and the reading goes on to the
    // fourth.
    const auto read = QuestConfigurations::Read(
        R"([{"QuestID": "new", "Tasks": [{"$type": "TaskOfALaterVersion"}]},
            {"QuestID": "newer", "QuestTriggers": [{"$type": "TriggerOfALaterVersion"}]},
            {"QuestID": "newest", "Tasks": [{"$type": "ResourceCollectTask", "RequiredResourceType": 99999}]},
            {"QuestID": "old", "Tasks": [{"$type": "ResourceCollectTask", "RequiredResourceType": 1001}]}])",
        "");
    ASSERT_EQ(read->Quests.size(), 1);
    EXPECT_EQ(read->Quests[0].QuestID, "old");
}
