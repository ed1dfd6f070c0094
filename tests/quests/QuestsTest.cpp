/*
 * Plays a game with quests made by the tests and checks when they open, count, complete and are
 * claimed. Start builds the game without the story's quests and at level 1, Set hands over a
 * configuration, and the tests then change the world through map objects, values and locations.
 * Open and completed show the outcome as strings of the last digits of the quest ids, so the
 * tests' own quests have orders of one digit. Calling Set again stands for an update or a restart,
 * since the progress made so far is kept unless a test empties it.
 */
#include <gtest/gtest.h>

#include "characters/LocationPetHandler.h"
#include "content/AddressablesPath.h"
#include "core/clock/DateHelper.h"
#include "engine/assets/Assets.h"
#include "location/LocationFixture.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationSaveManager.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "quests/BlockedMapObjectHandler.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/records/QuestTaskProgress.h"
#include "scenarios/Onlooker.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenarioTriggersContainer.h"
#include "scenarios/ScenariosManager.h"
#include "scenarios/TriggersManager.h"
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

// Makes a whole quest. The triggers are shared pointers, so the loop writes into the caller's
// objects too, and it has to run before the vector is moved away. A trigger object therefore
// belongs to one quest at a time.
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
    // Begins a game, or a second one in place of the first as after a restart. emplace destroys
    // the old game, so OnCompleted has to be subscribed anew each time.
    void Start() {
        current.emplace();
        // The last copy that the killer made goes into the data folder before Play. While Copies
        // is zero the folder stays as it is.
        if (killer.Copies) killer.PutBack(killer.Copies - 1, current->DataFolder);
        current->Play();
        Quests().SetQuestConfiguration({});  // none of the story's
        PlayedGame::SetLevel(1);
        Progress().OnQuestCompleted().Add(on<&QuestsTest::OnCompleted>(this));
    }
    // Can be called again with the same or other quests. Progress is kept, so quests that are open
    // stay open and claimed ones stay claimed.
    void Set(const std::vector<QuestConfigData>& quests) {
        Quests().SetQuestConfiguration(quests);
        for (int i = 0; i < 10; ++i)  // the other locations are looked through
            current->Step();
    }
    // One digit for each open quest, in the order of the list: 31 means that quest 3 stands before
    // quest 1.
    std::string Open() {
        std::string open;
        for (const QuestProgressActiveData& quest : Progress().ActiveQuests())
            open += quest.QuestID.back();
        return open;
    }
    // Adds a digit when a quest completes, so the string shows the order and would show a
    // completion told twice. Start doesn't clear it.
    void OnCompleted(const std::string& questId) { completed += questId.back(); }
    void Add(GameValue value, int amount) {
        Context::Managers()->GameValuesManager->All().Add(value, amount, true);
    }

    QuestManager& Quests() { return *Context::Managers()->QuestManager; }
    QuestProgressDataHandler& Progress() { return Quests().QuestProgressData(); }
    // Closes a location whose time is over. The player hasn't got the reward for that yet.
    void Close(LocationType location) {
        LocationManagementHandler& places = current->Locations().Management();
        places.UnlockLocation(location);
        // Three days since the start are enough for the closing to be over when PrepareLoad looks
        // at the entry. So the entry has to be written before that call.
        places.Data().ManagementData[NameOf(location)] = {
            .Status = LocationManagementStatus::ProcessOfClosing,
            .StartTime = DateHelper::TimeUtcNow() - Duration::Days(3)};
        places.PrepareLoad();
        EXPECT_TRUE(places.IsClosed(location));
    }
    // Looks in the location's layout file and not in the running game, so it also works for a
    // location that isn't loaded. If the type is missing, the test fails but goes on with a
    // default Guid.
    static Guid ThingOf(LocationType location, std::string_view type) {
        for (const auto& [id, object] : LocationConfigHandler::LoadLocationFile(location)->mapObjects)
            if (object.Type == type) return id;
        ADD_FAILURE() << "there is no " << type;
        return {};
    }
    // The count of the quest's first task, or -1 if the quest isn't open. That task must be one
    // that counts, or the cast throws.
    int Claimed(int order) {
        for (const QuestProgressActiveData& quest : Progress().ActiveQuests())
            if (quest.QuestID == Id(order))
                return dynamic_cast<ITaskWithProgress&>(*quest.Tasks()[0]).ClaimedProgressCount();
        return -1;
    }
    // An object of the type has to exist in the running game, as the result is dereferenced at
    // once.
    MapObjectBase& Any(std::string_view type) { return *current->Data().TryGet(type); }

    std::optional<PlayedGame> current;
    Killer killer;
    std::string completed;
};

}  // namespace

TEST_F(QuestsTest, OpenOneAfterAnotherUntilTheyAreClaimed) {
    // Quest 3 needs quest 1 alone, quest 2 needs level 3 as well, so the two open at different
    // moments.
    Set({Quest(1, {AfterLevel(1)}, {Collect(10)}), Quest(2, {AfterQuest(1), AfterLevel(3)}, {Collect(5)}),
         Quest(3, {AfterQuest(1)}, {Collect(5)})});
    EXPECT_EQ(Open(), "1");
    EXPECT_TRUE(Progress().IsNewQuestAdded());

    Add(GameValue::Resource_1001, 9);
    EXPECT_EQ(completed, "");
    // 9 and 5 make 14, past the 10 that are wanted; quest 1 completes and opens quest 3 in the
    // same call.
    Add(GameValue::Resource_1001, 5);
    EXPECT_EQ(completed, "1");
    EXPECT_EQ(Open(), "31") << "the next one waits for the completion only, not for the claim";
    // Index 0 gives the completed quest 1, although the list of active quests has quest 3 in
    // front.
    EXPECT_EQ(Progress().GetProgressDataByIdx(0)->QuestID, Id(1));

    PlayedGame::SetLevel(4);
    EXPECT_EQ(Open(), "231");
    Quests().CompleteQuest(Id(1));
    EXPECT_EQ(Open(), "23");
    // The same five units count in full for both open quests.
    Add(GameValue::Resource_1001, 5);
    EXPECT_EQ(completed, "123");

    // A claimed quest never comes back, and nothing is told twice.
    Set({Quest(1, {AfterLevel(1)}, {Collect(10)})});
    // Quests 2 and 3 stay open although the new configuration doesn't contain them.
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
    // The answer is the id of the quest that holds the object back, and an empty string once it is
    // free.
    EXPECT_EQ(Quests().BlockedMapObjects().IsMapObjectBlocked(id), Id(1));
    EXPECT_EQ(Quests().GetQuestNotActiveSTaskSpriteName(Id(1), id), "Stone");
    PlayedGame::SetLevel(2);
    EXPECT_EQ(Quests().BlockedMapObjects().IsMapObjectBlocked(id), "");
    EXPECT_EQ(Open(), "1");

    // Going to state 99 clears the stone altogether; the other tests remove debris in the same
    // way.
    current->Data().TryGet(id)->UpgradeToState(99, {}, true);
    current->Step();
    EXPECT_EQ(completed, "1");
    // The removal both completes quest 1 and triggers quest 2, which waits for the same id.
    EXPECT_EQ(Open(), "21");
}

TEST_F(QuestsTest, LeaveASharedObjectToTheOpenQuest) {
    MapObjectBase& fountain = Any("Decor_1");
    const auto restore = [&](int stage) {
        return Do<SceneMapObjectReconstructTask>([&](auto& task) {
            task.IsAllReconstructionsNeeded = true;
            task.ReconstructConfigurations = {{fountain.Id(), stage}};
        });
    };
    // Quest 2 is closed until level 9 but stands first, so a search that stops at the first quest
    // with the fountain would wrongly block it.
    const std::vector quests{Quest(2, {AfterLevel(9)}, {restore(2)}),
                             Quest(1, {AfterLevel(1)}, {restore(1)})};
    // The second round sets the same quests while quest 1 is already open, as happens at a load.
    for (int load = 0; load < 2; ++load) {
        Set(quests);
        EXPECT_EQ(Open(), "1");
        EXPECT_EQ(Quests().BlockedMapObjects().IsMapObjectBlocked(fountain.Id()), "") << "load " << load;
    }
    fountain.UpgradeToState(1, {}, true);
    current->Step();
    // With quest 1 completed, no open quest needs the fountain, and quest 2 holds it until it
    // opens itself.
    EXPECT_EQ(Quests().BlockedMapObjects().IsMapObjectBlocked(fountain.Id()), Id(2));
}

TEST_F(QuestsTest, OpenWithTheFogThatTheyWaitFor) {
    constexpr int Zone = 7;
    Set({Quest(1, {After<QuestTriggerOpenFog>([](auto& trigger) {
                   trigger.LocationType = LocationType::Location_01;
                   trigger.RequiredFogId = Zone;
               })},
               {Collect(1)})});
    EXPECT_EQ(Open(), "");
    const auto layout = LocationConfigHandler::LoadLocationFile(LocationType::Location_01);
    // The first trigger of the zone lists the objects that must be gone; clearing each of them
    // lifts the fog, and that opens the quest.
    for (const Guid& id : layout->zones.Find(Zone)->Triggers.front())
        current->Data().TryGet(id)->UpgradeToState(99, {}, true);
    EXPECT_EQ(Open(), "1");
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
    // Two upgrades of one building against two buildings wanted: counting upgrades would give 2
    // and complete the quest, though the second ruin is untouched.
    for (int state = 1; state <= 2; ++state) {
        first.UpgradeToState(state, {}, true);
    }
    EXPECT_EQ(first.CurrentStateId(), 2);
    EXPECT_EQ(completed, "");
}

TEST_F(QuestsTest, CountAnOldBuildingWhenNoOtherCanBeBought) {
    PlayedGame::SetLevel(10);
    Set({Quest(1, {AfterLevel(1)}, {Do<PlacedMapObjectReconstructTask>([](auto& task) {
                   task.MapObjectKey = "Building_Craft_5";
                   task.RequiredStage = 2;
               })})});
    // The building was there before the quest and is still below stage 2, so it neither completes
    // the task now nor is shut out from it later.
    EXPECT_EQ(completed, "");
    Any("Building_Craft_5").UpgradeToState(2, {}, true);
    EXPECT_EQ(completed, "1");
}

TEST_F(QuestsTest, KnowTheirBuildingAlsoOnAnotherIsland) {
    PlayedGame::SetLevel(10);
    Set({Quest(1, {AfterLevel(1)}, {Do<PlacedMapObjectReconstructTask>([](auto& task) {
                   task.MapObjectKey = "Building_Craft_5";
                   task.RequiredStage = 2;
               })})});
    // Taken before the journey, as the building belongs to the island that is left. The task must
    // still name it afterwards.
    const Guid id = Any("Building_Craft_5").Id();
    current->Locations().Management().UnlockLocation(LocationType::Location_02);
    current->Load([&] { current->Locations().Loader().LoadLocation(LocationType::Location_02); });
    const auto& task = *Progress().ActiveTasks()[0];
    EXPECT_EQ(dynamic_cast<const PlacedMapObjectReconstructTaskWithProgress&>(task).PlacedObjectGuid, id);
}

TEST_F(QuestsTest, CountARuinThatBecomesAnotherBuilding) {
    PlayedGame::SetLevel(10);
    MapObjectBase& ruin = Any("Building_EvolutionWorker_1");
    Set({Quest(1, {AfterLevel(1)}, {Do<EvolutionBuildingReconstructTask>([&](auto& task) {
                   task.MapObjectKey = "Building_Worker_1";
                   task.EvolutionBuildingId = ruin.Id();
                   task.RequiredCount = 1;
               })})});
    EXPECT_EQ(completed, "");
    // Copied, because the callback runs as part of the upgrade, when the ruin may no longer be
    // asked for its position.
    const Vec3 place = ruin.Position();
    ruin.UpgradeToState(
        1,
        [&](auto&&...) { current->Data().CreateAndApplyNewMapObject("Building_Worker_1", place, 2, false); },
        true);
    EXPECT_EQ(completed, "1");
}

TEST_F(QuestsTest, CountEveryRuinWhenSeveralAreToBecomeABuilding) {
    PlayedGame::SetLevel(10);
    MapObjectBase& named = Any("Building_EvolutionWorker_1");
    MapObjectBase& other =
        *current->Data().CreateAndApplyNewMapObject(named.Type(), named.Position() + Vec3(5, 0), 0, false);
    const auto evolve = [](int count, const Guid& id) {
        return Do<EvolutionBuildingReconstructTask>([&](auto& task) {
            task.MapObjectKey = "Building_Worker_1";
            task.EvolutionBuildingId = id;
            task.RequiredCount = count;
        });
    };
    // Quest 1 wants one new building and names no ruin; quest 2 wants two and names the first
    // ruin. The first restoration therefore completes quest 1 and brings quest 2 to 1 of 2, and
    // the other ruin counts although its id isn't the named one.
    Set({Quest(1, {AfterLevel(1)}, {evolve(1, {})}), Quest(2, {AfterLevel(1)}, {evolve(2, named.Id())})});
    const auto restore = [&](MapObjectBase& ruin) {
        const auto become = [&, place = ruin.Position()](auto&&...) {
            current->Data().CreateAndApplyNewMapObject("Building_Worker_1", place, 2, false);
        };
        ruin.UpgradeToState(1, become, true);
    };
    EXPECT_EQ(completed, "");
    restore(named);
    EXPECT_EQ(completed, "1");
    restore(other);
    EXPECT_EQ(completed, "12");
}

TEST_F(QuestsTest, GoOnAfterARestartWithNewerTasks) {
    Set({Quest(1, {AfterLevel(1)},
               {Collect(10), Do<SendOrderTask>([](auto& task) { task.RequiredOrderCount = 1; })})});
    Add(GameValue::Resource_1001, 6);
    current->Step();
    killer.Strike();
    Start();
    // Now 20 are wanted and no order, by somebody whom the game knows.
    QuestConfigData newer = Quest(1, {AfterLevel(1)}, {Collect(20)});
    newer.QuestGiver = UICharacterType::QV_UI_Character_Borlo;
    Set({newer});
    const auto& quests = Progress().ActiveQuests();
    const auto quest = std::ranges::find(quests, Id(1), &QuestProgressActiveData::QuestID);
    ASSERT_NE(quest, quests.end());
    EXPECT_EQ(quest->QuestGiver, "QV_UI_Character_Borlo");
    ASSERT_EQ(quest->Tasks().size(), 1u);
    EXPECT_EQ(dynamic_cast<ITaskWithProgress&>(*quest->Tasks()[0]).ClaimedProgressCount(), 6);
    Add(GameValue::Resource_1001, 14);
    EXPECT_EQ(completed, "1");
}

TEST_F(QuestsTest, CountForEachTaskOnItsOwn) {
    const auto clear = [](std::vector<MapDebris> types, int count) {
        return Do<DebrisRemoveTask>([&](auto& task) {
            task.RequiredTypes = types;
            task.RequiredCount = count;
        });
    };
    const MapDebris small = ValueOf<MapDebris>("Debris_Stone_S_1").value(),
                    large = ValueOf<MapDebris>("Debris_Stone_M_1").value();
    // The small stone fits only the first task, which then stands at 1 of 2. The large one fits
    // both, bringing them to 2 of 2 and 1 of 1, so the quest completes with it.
    const std::vector quests{Quest(1, {AfterLevel(1)}, {clear({small, large}, 2), clear({large}, 1)})};
    Set(quests);
    Any("Debris_Stone_S_1").UpgradeToState(99, {}, true);
    // Setting the quests again must not count the first stone a second time.
    Set(quests);  // as at each start
    EXPECT_EQ(completed, "");
    EXPECT_EQ(Claimed(1), 1);
    Any("Debris_Stone_M_1").UpgradeToState(99, {}, true);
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

// An update may add the journey to a quest that is open already, or claimed.
TEST_F(QuestsTest, UnlockTheLocationThatAnUpdateLeadsTo) {
    using enum LocationType;
    const auto visit = [](LocationType target) {
        return Do<LocationSwitchTask>([&](auto& task) { task.TargetLocation = target; });
    };
    Set({Quest(1, {AfterLevel(1)}, {Collect(1)}), Quest(2, {AfterLevel(1)}, {Collect(5)})});
    Add(GameValue::Resource_1001, 1);
    Quests().CompleteQuest(Id(1));
    // Quest 1 is claimed, quest 2 is open with 1 of 5, and quest 3 still waits for level 9. So
    // Location_02 and Location_03 are unlocked, but Location_04 isn't.
    Set({Quest(1, {AfterLevel(1)}, {visit(Location_02)}),
         Quest(2, {AfterLevel(1)}, {Collect(5), visit(Location_03)}),
         Quest(3, {AfterLevel(9)}, {visit(Location_04)})});
    const LocationManagementHandler& places = current->Locations().Management();
    EXPECT_FALSE(places.IsLocked(Location_02));
    EXPECT_FALSE(places.IsLocked(Location_03));
    EXPECT_TRUE(places.IsLocked(Location_04));
}

// An update may put scenes between a quest that was claimed and the next one.
TEST_F(QuestsTest, OpenEvenIfAnUpdateAddsScenesBeforeThem) {
    using enum LocationType;
    Set({Quest(1, {AfterLevel(1)}, {Collect(1)})});
    Add(GameValue::Resource_1001, 1);
    Quests().CompleteQuest(Id(1));

    const auto afterQuest = [](int scene, int quest) {
        auto trigger = std::make_shared<QuestScenarioTrigger>();
        trigger->LocationId = Location_01;
        trigger->ScenarioId = scene;
        trigger->Id = Id(quest);
        trigger->Condition = QuestTriggerCondition::Complete;
        return trigger;
    };
    // Scene 8 follows when scene 7 is complete: ScenarioId is what starts and Scenario what is
    // waited for.
    auto second = std::make_shared<ScenarioCompleteScenarioTrigger>();
    second->LocationId = second->Location = Location_01;
    second->ScenarioId = 8;
    second->Scenario = 7;
    // The chain is quest 1, scene 7, scene 8, quest 2, scene 25, quest 3. Quest 1 was claimed
    // before these triggers were set, so its completion has to be looked up and not waited for.
    Context::Managers()->TriggersManager->Scenario().SetData(
        {{{TriggerTarget::Quest, {afterQuest(7, 1), afterQuest(25, 2)}},
          {TriggerTarget::ScenarioComplete, {second}}}});
    const auto afterScene = [](int scene) {
        return After<QuestTriggerScenario>([&](auto& trigger) {
            trigger.Location = Location_01;
            trigger.RequiredScenarioID = scene;
        });
    };
    const std::vector quests{Quest(2, {afterScene(8)}, {Collect(5)}),
                             Quest(3, {afterScene(25)}, {Collect(5)})};
    Set(quests);
    Finger finger(*current);
    Onlooker onlooker(*current, finger);
    // Plays on until quest 2 opens, with 500 acts as the limit, so a scene that never starts fails
    // the test instead of hanging it.
    for (int i = 0; i < 500 && Open() != "2"; ++i)
        onlooker.Act();
    EXPECT_EQ(Open(), "2");
    for (int i = 0; i < 10; ++i)
        onlooker.Act();
    // Nothing may begin again: scenes 7 and 8 were played, and scene 25 needs quest 2 to be
    // completed, which is only open.
    Set(quests);
    EXPECT_FALSE(Context::Managers()->Scenarios->Director().IsAnyActiveScenarioExist())
        << "two were played, and the cue of the third is still to come";
}

TEST_F(QuestsTest, NeverAskForWhatWasDoneBefore) {
    using enum LocationType;
    PlayedGame::SetLevel(10);
    const auto remove = [&](std::string_view type) {
        MapObjectBase& object = Any(type);
        // The id is read before the upgrade, since the object is gone after it; restore below can
        // read it afterwards.
        const Guid id = object.Id();
        object.UpgradeToState(99, {}, true);
        current->Step();
        return id;
    };
    const auto restore = [&](std::string_view type) {
        MapObjectBase& object = Any(type);
        object.UpgradeToState(2, {}, true);
        return object.Id();
    };
    const auto restored = [](const Guid& id) {
        return Do<SceneMapObjectReconstructTask>([&](auto& task) {
            task.IsAllReconstructionsNeeded = true;
            task.ReconstructConfigurations = {{id, 2}};
        });
    };
    const auto fog = [](LocationType location, int zone) {
        return Do<OpenFogTask>([&](auto& task) {
            task.LocationType = location;
            task.RequiredFogId = zone;
        });
    };
    const auto from = [](std::string_view building, GameValue resource) {
        return Do<ResourceCollectTask>([&](auto& task) {
            task.RequiredResourceType = resource;
            task.RequiredResourceAmount = 1;
            task.IsSpecificSourceNeeded = true;
            task.SourceType = building;
        });
    };
    const auto placed = [](int stage) {
        return Do<PlacedMapObjectReconstructTask>([&](auto& task) {
            task.MapObjectKey = "Building_Craft_5";
            task.RequiredStage = stage;
        });
    };

    const Guid stone = remove("Debris_Stone_S_1"), kitchen = restore("Building_Craft_2");
    current->Locations().Zones().Triggers().OpenAllFogFromCheats();
    current->Locations().PetHandler().UpdatePetState(CharacterType::Pet_1, PetState::Rest);
    MapObjectBase* press = current->Data().CreateNewMapObject("Building_Craft_5", {17, 12}, 0, false);
    press->ApplyGameObjectOnGrindWithoutCheckPlace();
    press->UpgradeToState(2, {}, true);
    current->Data().RemoveMapObject(Any("Building_AdventureCamp"));
    const Guid camp = ThingOf(Location_02, "Building_AdventureCamp"),
               kelp = ThingOf(Location_02, "Debris_Kelp_S_1");
    Close(Location_02);

    // The first five were done at home by the lines above, the other five can't be done any more
    // because Location_02 is closed. Each must complete as soon as its quest opens.
    const std::pair<const char*, std::shared_ptr<QuestTask>> cases[] = {
        {"a stone was cleared", Do<MapObjectRemoveTask>([&](auto& task) { task.Ids = {stone}; })},
        {"a building was restored", restored(kitchen)},
        {"the fog has lifted", fog(Location_01, 2)},
        {"Snorb is a friend", from("Building_Pethouse", GameValue::Resource_5001)},
        {"another one was placed and restored", placed(2)},
        {"debris lies on a closed island", Do<MapObjectRemoveTask>([&](auto& task) { task.Ids = {kelp}; })},
        {"a ruin stands on a closed island", restored(camp)},
        {"the fog of a closed island", fog(Location_02, 1)},
        {"the way to a closed island",
         Do<LocationSwitchTask>([](auto& task) { task.TargetLocation = Location_02; })},
        {"from a building of a closed island", from("Building_AdventureCamp", GameValue::Resource_1006)},
    };
    for (const auto& [what, task] : cases) {
        completed.clear();
        // Forgets the quest of the round before. It had the same id, and its progress would
        // otherwise be carried into this round.
        Progress().Data() = {};
        Set({Quest(1, {AfterLevel(1)}, {task})});
        EXPECT_EQ(completed, "1") << what;
    }
    // Nor do quests wait for what can't happen any more.
    const std::vector<std::shared_ptr<QuestTriggerBase>> missed{
        After<QuestTriggerQuest>([](auto& trigger) { trigger.RequiredQuestId = "Location_02_quest_0099"; }),
        After<QuestTriggerOpenFog>([](auto& trigger) { trigger.LocationType = Location_02; }),
        After<QuestTriggerScenario>([](auto& trigger) { trigger.Location = Location_02; })};
    Progress().Data() = {};
    // All three triggers point to the closed Location_02 and count as met. Collecting 9 keeps the
    // quest from completing as well.
    Set({Quest(1, missed, {Collect(9)})});
    EXPECT_EQ(Open(), "1");

    restore("Building_Worker_1");  // the cabin is to become another one
    const auto evolved = Do<EvolutionBuildingReconstructTask>([&](auto& task) {
        task.MapObjectKey = "Building_Worker_1";
        task.EvolutionBuildingId = Any("Building_EvolutionWorker_1").Id();
        task.RequiredCount = 1;
    });
    const auto felled = Do<DebrisRemoveTask>([](auto& task) {  // no tree has withered yet
        task.RequiredTypes = {ValueOf<MapDebris>("Debris_PlantTree_1").value()};
        task.RequiredCount = 2;
    });
    // The counterpart of the cases: each of these can still be done. The placed building, for one,
    // stands at stage 2 while 3 is asked for, and Location_03 isn't closed.
    const std::shared_ptr<QuestTask> open[] = {restored(Any("Building_Craft_1").Id()),
                                               placed(3),
                                               fog(Location_03, 1),
                                               from("Building_DeliveryPlatform", GameValue::Soft),
                                               evolved,
                                               felled};
    for (const auto& task : open) {
        completed.clear();
        Progress().Data() = {};
        Set({Quest(1, {AfterLevel(1)}, {task})});
        EXPECT_EQ(completed, "") << NameOf(task->TaskType()) << " is still to be done";
    }
}

TEST_F(QuestsTest, AskForNoMoreDebrisThanIsLeft) {
    constexpr const char* Type = "Debris_Kelp_M_1";
    LocationManagementHandler& places = current->Locations().Management();
    places.UnlockLocation(LocationType::Location_02);
    const auto clear = [&] {
        Any(Type).UpgradeToState(99, {}, true);
        current->Step();
    };
    // Leaves two pieces at home. Location_02 is unlocked above, so its debris counts as within
    // reach and a demand for 4 can stand.
    while (current->Data().CountOf(Type) > 2)
        clear();
    const auto quests = [&](int count) {
        return std::vector{Quest(1, {AfterLevel(1)}, {Do<DebrisRemoveTask>([&](auto& task) {
                                     task.RequiredTypes = {ValueOf<MapDebris>(Type).value()};
                                     task.RequiredCount = count;
                                 })})};
    };
    Set(quests(4));
    EXPECT_EQ(Claimed(1), 0) << "there is more on the other island";
    clear();
    EXPECT_EQ(Claimed(1), 1);
    Close(LocationType::Location_02);
    current->Step(Duration::Seconds(1));
    current->Step(Duration::Seconds(1));
    // One was cleared and one is left, since the other island is closed. As 4 can't be reached any
    // more, the count is raised to 4 - 1 = 3, so that the last piece still completes the task.
    EXPECT_EQ(Claimed(1), 3);
    EXPECT_EQ(completed, "");
    clear();
    EXPECT_EQ(completed, "1");

    // A quest that opens when no debris is left is done at once.
    completed.clear();
    Progress().Data() = {};
    Set(quests(4));
    EXPECT_EQ(completed, "1");
}

TEST_F(QuestsTest, CountWhatDebrisGives) {
    auto& stone = dynamic_cast<MapObjectDebris&>(Any("Debris_Stone_S_1"));
    Set({Quest(1, {AfterLevel(1)}, {Do<ResourceCollectTask>([&](auto& task) {
                   task.RequiredResourceType = GameValue::Resource_1002;
                   task.RequiredResourceAmount = 1;
                   task.IsSpecificSourceNeeded = true;
                   task.SourceType = stone.Type();
               })})});
    EXPECT_EQ(completed, "");
    // Damage equal to the stone's health fells it in one blow, and what it drops is counted with
    // the stone's type as the source.
    stone.DealDamage(stone.HP());
    EXPECT_EQ(completed, "1");
}

TEST_F(QuestsTest, CountWhatOrdersAdventuresAndFieldsGive) {
    const auto from = [](const char* building, GameValue resource) {
        return Do<ResourceCollectTask>([&](auto& task) {
            task.RequiredResourceType = resource;
            task.RequiredResourceAmount = 1;
            task.IsSpecificSourceNeeded = true;
            task.SourceType = building;
        });
    };
    Set({Quest(1, {AfterLevel(1)}, {from("Building_OrderBoard", GameValue::Soft)}),
         Quest(2, {AfterLevel(1)}, {from("Building_AdventureCamp", GameValue::Resource_1004)}),
         Quest(3, {AfterLevel(1)}, {from("Plant_1", GameValue::Resource_2001)})});
    LocationOrderBoardHandler& board = current->Locations().OrderBoard();
    for (const ResourceAmountModel& wanted : board.Orders().front().RequiredResources)
        Add(wanted.Resource, wanted.Amount);
    board.Complete(0);
    EXPECT_EQ(completed, "1");

    LocationPetHandler& pets = current->Locations().PetHandler();
    pets.UpdatePetState(CharacterType::Pet_1, PetState::Rest);
    pets.StartTask(CharacterType::Pet_1, GameValue::Resource_1004, "Building_AdventureCamp");
    for (int i = 0; i < 30; ++i)
        current->Step(Duration::Seconds(1));
    // at(0) throws if the thirty seconds weren't enough to bring a reward.
    pets.CollectTask(CharacterType::Pet_1, pets.GetPetData(CharacterType::Pet_1)->CompletedReward.at(0));
    EXPECT_EQ(completed, "12");

    auto& field = dynamic_cast<MapObjectFieldBase&>(*current->Data().MapFieldPool().All().front());
    field.CreateContent("Plant_1");
    for (int i = 0; i < 20; ++i)
        current->Step(Duration::Seconds(1));
    // The source is the plant, Plant_1, and not the field on which it grew.
    field.CollectProducts();
    EXPECT_EQ(completed, "123");
}

TEST_F(QuestsTest, EndWithTheLastDebrisThatGivesWhatTheyWant) {
    constexpr const char* Type = "Debris_Kelp_M_1";
    Set({Quest(1, {AfterLevel(1)}, {Do<ResourceCollectTask>([&](auto& task) {
                   task.RequiredResourceType = GameValue::Resource_1002;
                   task.RequiredResourceAmount = 1000;
                   task.IsSpecificSourceNeeded = true;
                   task.SourceType = Type;
               })})});
    // 1000 are out of reach, so only running out of debris can complete the quest. It must stay
    // open while one piece is left. Location_02 is still locked here, and its debris doesn't keep
    // the quest waiting.
    while (current->Data().CountOf(Type) > 0) {
        EXPECT_EQ(completed, "");
        Any(Type).UpgradeToState(99, {}, true);
        current->Step();
    }
    EXPECT_EQ(completed, "1");
}

TEST_F(QuestsTest, EndWithTheLastTreasure) {
    Set({Quest(1, {AfterLevel(1)}, {Do<ResourceCollectTask>([](auto& task) {
                   task.RequiredResourceType = GameValue::Soft;
                   task.RequiredResourceAmount = 1000;
                   task.IsSpecificSourceNeeded = true;
                   task.SourceType = "Treasure_1001";
               })})});
    while (current->Data().CountOf("Treasure_1001") > 0) {
        EXPECT_EQ(completed, "");
        Any("Treasure_1001").CollectProducts();
        current->Step(Duration::Seconds(1));
    }
    EXPECT_EQ(completed, "1");
}

TEST_F(QuestsTest, StayDoneUntilTheyAreClaimed) {
    Set({Quest(1, {AfterLevel(1)}, {Collect(5)})});
    Add(GameValue::Resource_1001, 5);
    EXPECT_EQ(completed, "1");
    // Now 15 more and an order would be missing, yet what was completed before isn't taken back.
    Set({Quest(1, {AfterLevel(1)},
               {Collect(20), Do<SendOrderTask>([](auto& task) { task.RequiredOrderCount = 1; })})});
    EXPECT_TRUE(Progress().ActiveQuests().front().IsCompleted());
}

// Whoever has cleared everything ahead of the story comes to its end.
TEST_F(QuestsTest, CanBeFinishedAfterEverythingWasCleared) {
    using enum LocationType;
    PlayedGame::SetLevel(10);
    std::vector<QuestConfigData> story;
    for (const LocationType location : {Location_01, Location_02, Location_03}) {
        current->Locations().Management().UnlockLocation(location);
        const auto quests =
            Engine::Assets().Resource<QuestConfigurations>(AddressablesPath::Quests(location));
        story.insert(story.end(), quests->Quests.begin(), quests->Quests.end());
        LocationDataSave& save = *Context::Managers()->LocationSaveManager->GetData(location);
        // Marks each piece of debris in the saves as destroyed, in all three locations. This goes
        // past the running game, so Reload follows to make it read the saves.
        for (const auto& [id, object] : LocationConfigHandler::LoadLocationFile(location)->mapObjects)
            if (ValueOf<MapDebris>(object.Type))
                save.MapObjects.Set(id, {.Type = object.Type, .IsDestroyed = true});
    }
    current->Reload();
    Set(story);
    const auto isDebris = [](const auto& task) {
        return task->QuestConfiguration->TaskType() == TaskType::DebrisRemove;
    };
    int cleared = 0;
    // One quest is claimed per round, so the size of the story is enough rounds. The loop stops
    // early if no quest is open, and the count of completed quests below would show that.
    for (size_t i = 0; i < story.size() && Progress().GetProgressDataAmount() > 0; ++i) {
        // A copy, because CompleteQuest takes the quest off the list.
        const QuestProgressActiveData quest = Progress().ActiveQuests().front();
        for (const auto& task : quest.Tasks()) {
            // Tasks about debris must be complete by themselves, as there is none left. The others
            // are marked by hand, for they aren't what is tested.
            EXPECT_TRUE(!isDebris(task) || task->IsCompleted()) << quest.QuestID;
            cleared += isDebris(task);
            task->Completed |= !isDebris(task);
        }
        Progress().UpdateQuestsProgress();
        Quests().CompleteQuest(quest.QuestID);
    }
    EXPECT_EQ(Progress().Data().CompletedQuestIds.size(), story.size());
    // Makes sure that enough debris tasks were met for the check in the loop to mean something.
    EXPECT_GE(cleared, 7);
}
