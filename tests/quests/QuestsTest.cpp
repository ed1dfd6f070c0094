#include <gtest/gtest.h>

#include "location/LocationFixture.h"
#include "location/player/LocationManagementHandler.h"
#include "quests/BlockedMapObjectHandler.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/records/QuestTaskProgress.h"
#include "support/Killer.h"

using namespace game;

namespace {

std::string Id(int order) {
    return QuestConfigData::GetQuestId("Location_11", order);
}

template <class Trigger>
std::shared_ptr<QuestTriggerBase> After(auto change) {
    auto trigger = std::make_shared<Trigger>();
    change(*trigger);
    return trigger;
}
std::shared_ptr<QuestTriggerBase> AfterQuest(int order) {
    return After<QuestTriggerQuest>([&](auto& trigger) { trigger.RequiredQuestId = Id(order); });
}
std::shared_ptr<QuestTriggerBase> AfterLevel(int level) {
    return After<QuestTriggerLevelUp>([&](auto& trigger) { trigger.RequiredLevel = level; });
}

template <class Task>
std::shared_ptr<QuestTask> Do(auto change) {
    auto task = std::make_shared<Task>();
    change(*task);
    return task;
}
std::shared_ptr<QuestTask> Collect(int amount) {
    return Do<ResourceCollectTask>([&](auto& task) {
        task.RequiredResourceType = GameValue::Resource_1001;
        task.RequiredResourceAmount = amount;
    });
}

QuestConfigData Quest(int order, std::vector<std::shared_ptr<QuestTriggerBase>> triggers,
                      std::vector<std::shared_ptr<QuestTask>> tasks) {
    for (const auto& trigger : triggers)
        trigger->QuestIDToOpen = Id(order);
    QuestConfigData quest;
    quest.QuestID = Id(order);
    quest.Order = order;
    quest.QuestTriggers = std::move(triggers);
    quest.Tasks = std::move(tasks);
    return quest;
}

// At home, with quests of the test's own.
class QuestsTest : public testing::Test, public Tracked {
protected:
    void SetUp() override { Start(); }
    void Start() {
        current.emplace();
        if (killer.Copies) killer.PutBack(killer.Copies - 1, current->DataFolder);
        current->Play();
        Quests().SetQuestConfiguration({});  // none of the story's
        PlayedGame::SetLevel(1);
        Progress().OnQuestCompleted().Add(on<&QuestsTest::OnCompleted>(this));
    }
    void Set(const std::vector<QuestConfigData>& quests) {
        Quests().SetQuestConfiguration(quests);
        for (int i = 0; i < 10; ++i)  // the other locations are looked through
            current->Step();
    }
    std::string Open() {
        std::string open;
        for (const QuestProgressActiveData& quest : Progress().ActiveQuests())
            open += quest.QuestID.back();
        return open;
    }
    void OnCompleted(const std::string& questId) { completed += questId.back(); }
    void Add(GameValue value, int amount) {
        Context::Managers()->GameValuesManager->All().Add(value, amount, true);
    }

    QuestManager& Quests() { return *Context::Managers()->QuestManager; }
    QuestProgressDataHandler& Progress() { return Quests().QuestProgressData(); }
    MapObjectBase& Any(std::string_view type) { return *current->Data().TryGet(type); }

    std::optional<PlayedGame> current;
    Killer killer;
    std::string completed;
};

}  // namespace

TEST_F(QuestsTest, OpenOneAfterAnotherUntilTheyAreClaimed) {
    Set({Quest(1, {AfterLevel(1)}, {Collect(10)}), Quest(2, {AfterQuest(1), AfterLevel(3)}, {Collect(5)}),
         Quest(3, {AfterQuest(1)}, {Collect(5)})});
    EXPECT_EQ(Open(), "1");
    EXPECT_TRUE(Progress().IsNewQuestAdded());

    Add(GameValue::Resource_1001, 9);
    EXPECT_EQ(completed, "");
    Add(GameValue::Resource_1001, 5);
    EXPECT_EQ(completed, "1");
    EXPECT_EQ(Open(), "31") << "the next one waits for the completion only, not for the claim";
    EXPECT_EQ(Progress().GetProgressDataByIdx(0)->QuestID, Id(1));

    PlayedGame::SetLevel(4);
    EXPECT_EQ(Open(), "231");
    Quests().CompleteQuest(Id(1));
    EXPECT_EQ(Open(), "23");
    Add(GameValue::Resource_1001, 5);
    EXPECT_EQ(completed, "123");

    // A claimed quest never comes back, and nothing is told twice.
    Set({Quest(1, {AfterLevel(1)}, {Collect(10)})});
    EXPECT_EQ(Open(), "23");
    Add(GameValue::Resource_1001, 5);
    EXPECT_EQ(completed, "123");
}

TEST_F(QuestsTest, KeepObjectsForThemselvesUntilTheyOpen) {
    const MapObjectBase& stone = Any("Debris_Stone_S_1");
    const Guid id = stone.Id();
    Set({Quest(1, {AfterLevel(2)}, {Do<MapObjectRemoveTask>([&](auto& task) {
                   task.Ids = {id};
                   task.SpriteName = "Stone";
               })}),
         Quest(2, {After<QuestTriggerRemoveMapObject>([&](auto& trigger) { trigger.ObjectID = id; })},
               {Collect(1)})});
    EXPECT_EQ(Quests().BlockedMapObjects().IsMapObjectBlocked(id), Id(1));
    EXPECT_EQ(Quests().GetQuestNotActiveSTaskSpriteName(Id(1), id), "Stone");
    PlayedGame::SetLevel(2);
    EXPECT_EQ(Quests().BlockedMapObjects().IsMapObjectBlocked(id), "");
    EXPECT_EQ(Open(), "1");

    current->Data().TryGet(id)->UpgradeToState(99, {}, true);
    current->Step();
    EXPECT_EQ(completed, "1");
    EXPECT_EQ(Open(), "21");
}

TEST_F(QuestsTest, CountTheSameBuildingOnce) {
    std::vector<SceneMapObjectReconstructConfiguration> ruins;
    for (const char* type : {"Building_Craft_1", "Building_Craft_2"})
        ruins.push_back({Any(type).Id(), 1});
    Set({Quest(1, {AfterLevel(1)}, {Do<SceneMapObjectReconstructTask>([&](auto& task) {
                   task.IsAllReconstructionsNeeded = true;
                   task.ReconstructConfigurations = ruins;
               })})});
    MapObjectBase& first = Any("Building_Craft_1");
    for (int state = 1; state <= 2; ++state) {
        first.UpgradeToState(state, {}, true);
    }
    EXPECT_EQ(first.CurrentStateId(), 2);
    EXPECT_EQ(completed, "");
}

TEST_F(QuestsTest, GoOnAfterARestartWithNewerTasks) {
    Set({Quest(1, {AfterLevel(1)},
               {Collect(10), Do<SendOrderTask>([](auto& task) { task.RequiredOrderCount = 1; })})});
    Add(GameValue::Resource_1001, 6);
    current->Step();
    killer.Strike();
    Start();
    // Now 20 are wanted and no order.
    Set({Quest(1, {AfterLevel(1)}, {Collect(20)})});
    const auto& quests = Progress().ActiveQuests();
    const auto quest = std::ranges::find(quests, Id(1), &QuestProgressActiveData::QuestID);
    ASSERT_NE(quest, quests.end());
    ASSERT_EQ(quest->Tasks().size(), 1u);
    EXPECT_EQ(dynamic_cast<ITaskWithProgress&>(*quest->Tasks()[0]).ClaimedProgressCount(), 6);
    Add(GameValue::Resource_1001, 14);
    EXPECT_EQ(completed, "1");
}

TEST_F(QuestsTest, UnlockTheLocationThatTheyLeadTo) {
    LocationManagementHandler& places = current->Locations().Management();
    EXPECT_TRUE(places.IsLocked(LocationType::Location_02));
    Set({Quest(1, {AfterLevel(1)}, {Do<LocationSwitchTask>([](auto& task) {
                   task.TargetLocation = LocationType::Location_02;
               })})});
    EXPECT_FALSE(places.IsLocked(LocationType::Location_02));
    current->Load([&] { current->Locations().Loader().LoadLocation(LocationType::Location_02); });
    EXPECT_EQ(completed, "1");
}
