// The wheel of tasks, from its first spin to its last chest, on a clock that is led.
#include <optional>
#include <set>

#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "core/data/StorageManager.h"
#include "location/Finger.h"
#include "location/orders/LocationDailyTaskHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "net/design/DesignModelExtension.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "quests/GameEventManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "quests/records/QuestTaskProgress.h"
#include "support/Killer.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/bank/WindowGemsConfirmation.h"
#include "windows/events/WindowEventTasks.h"
#include "windows/info/WindowAttention.h"

namespace game {
namespace {

using enum WindowType;

// Runs the wheel event in a played game of its own, mostly through the handler and partly through
// taps on its windows. A test begins the event, spins with the button or SelectSector, does the
// pack's tasks with Work and then looks at chests, gems and windows. The members depend on each
// other in the order of their declaration, from the game down to the settings.
class Voyage : public testing::Test {
protected:
    Voyage() {
        game.SetLevel(4);
        // A day is long for a test.
        settings.Duration = Duration::Minutes(2);
        // Two refills fit into the two minutes, at 50 and at 100 seconds. The test of the closed
        // game counts on that, so change both times together.
        settings.SpinRefillTime = Duration::Seconds(50);
    }

    // Finishing the scenario has to come first, as TryInitEvent refuses before that. Afterwards
    // the intro window is open, so tests that don't need it close all windows next.
    void Begin() {
        game.Locations().ScenarioProgress().OnComplete(LocationType::Location_01, settings.ScenarioId);
        ASSERT_TRUE(Event().TryInitEvent());
        finger.Wait(0.6);
    }
    // Does everything that the pack asks for.
    void Work() {
        // The loop goes over a copy, because the calls below are meant to change the progress that
        // the handler keeps in this list.
        for (const GameEventSectorTaskProgress& task :
             std::vector(Event().SelectedSectorData()->GameEventTaskProgressData)) {
            const GameValue value = DesignModelExtension::ToGameValue(task.TaskData.Resource);
            const int amount = task.TaskData.TaskTargetAmount;
            switch (task.TaskData.Type) {
                case TreasureMapTaskType::Collect:
                    Values().Add(value, amount, true);
                    break;
                case TreasureMapTaskType::Spend:
                    Values().Remove(value, amount, "", "", 1, true, false);
                    break;
                // The callback is raised directly with the workshop as the spender, so no product
                // has to be chosen or waited for.
                case TreasureMapTaskType::SpendToCraft:
                    game.Data().OnResourceSpendCallback.Invoke(*game.Data().TryGet("Building_Craft_1"), value,
                                                               amount);
                    break;
                // One call stands for one order, so a task for 3 orders takes 3 calls.
                case TreasureMapTaskType::OrderBoardTasks:
                    for (int i = 0; i < amount; ++i)
                        game.Locations().OrderBoard().OnOrderCompleted.Invoke();
                    break;
            }
        }
    }

    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    GameEventTaskDataHandler& Event() {
        return Context::Managers()->GameEventManager->GameEventTaskDataHandler();
    }
    // The view can also be reached while the window is closed, as the test of the ship's way does.
    // The cast is unchecked and holds only as long as this window type keeps this view.
    WindowEventTasksView& Window() {
        return static_cast<WindowEventTasksView&>(Windows().Provider().TryGet(UI_Window_EventTasks)->View());
    }
    void Tap(const Component& control) { finger.Tap(Finger::On(control)); }

    // Tests that restart the game call emplace on this. The new game is built in the same storage,
    // so the reference below then means the new one.
    std::optional<PlayedGame> played{std::in_place};
    // The game is started before the reference is bound, since the settings below are reached
    // through the managers of a running game.
    PlayedGame& game = (played->PlayAsNew(), *played);
    Finger finger{game};
    // The design model hands its settings out as const. The cast changes the model's own object,
    // not a copy, so the shorter times reach whoever reads them later.
    TreasureMapEventSettings& settings = const_cast<TreasureMapEventSettings&>(
        *Context::Managers()->DesignModelManager->TreasureMapEventSettings());
};

// The hint leads to the task's building, so that building has to take the resource.
TEST_F(Voyage, AsksForResourcesThatTheBuildingUses) {
    const auto& design = Context::Managers()->DesignModelManager->GameObjectsSettings;
    const auto check = [&](const auto& task) {
        const auto workshop = design.GetCraftingBuildingSettings(task.BuildingAssetName);
        // A failed assertion leaves only this lambda, so the remaining tasks are still checked.
        ASSERT_TRUE(workshop && task.Resource);
        // It is enough that one of the workshop's products has the resource among its ingredients.
        // They are compared by asset name.
        EXPECT_TRUE(std::ranges::any_of(workshop->CraftResourceAnimations,
                                        [&](const auto& made) {
                                            return std::ranges::count(made.Resource->CraftResources,
                                                                      task.Resource->AssetName,
                                                                      [](const ResourceAmount& part) {
                                                                          return part.Resource->AssetName;
                                                                      });
                                        }))
            << task.BuildingAssetName << " takes no " << task.Resource->AssetName;
    };
    int checked = 0;
    for (const auto& level : settings.Levels)
        for (const auto& sector : level.Sectors)
            for (const auto& pack : sector.TaskPacks)
                for (const TreasureMapTask& task : pack.Tasks)
                    if (task.Type == TreasureMapTaskType::SpendToCraft) check(task), ++checked;
    // Without a single crafting task the loops would pass without having checked anything.
    EXPECT_GT(checked, 0);
}

TEST_F(Voyage, GoesFromTheFirstSpinToTheLastChest) {
    EXPECT_FALSE(Event().TryInitEvent()) << "the story isn't so far yet";
    Begin();
    // An event that is running already can't be started a second time.
    EXPECT_FALSE(Event().TryInitEvent());
    ASSERT_EQ(Windows().CurrentType(), UI_Window_EventTasksIntro);
    Tap(*static_cast<WindowEventTasksIntroView&>(
             Windows().Provider().TryGet(UI_Window_EventTasksIntro)->View())
             .GoButton);
    ASSERT_EQ(Windows().CurrentType(), UI_Window_EventTasks);
    // Otherwise the second and third spin would stop at the question about gems, which has a test
    // of its own.
    Context::Managers()->UserManager->Settings().SetGemsConfirmationEnabled(false);

    // Each spin brings a pack that wasn't there yet. The first one is free.
    std::set<int> seen;
    Values().Add(GameValue::Hard, 1000, true);
    const int gems = Values().Get(GameValue::Hard);
    // Work has to finish each pack before the next spin, as a spin away from an unfinished pack
    // opens another question first.
    for (int i = 0; i < 3; ++i) {
        Tap(*Window().SpinButton);
        finger.Wait(2);
        seen.insert(Event().SelectedSectorData()->SectorIndex);
        Work();
        EXPECT_EQ(Event().SelectedSectorData()->GameEventTaskSectorStatus,
                  GameEventTaskSectorStatus::Completed);
    }
    // A set drops duplicates, so 3 entries mean that no sector came twice.
    EXPECT_EQ(seen.size(), 3u);
    // The first spin is free, the second costs 2 and the third 4, so 6 gems are gone.
    EXPECT_EQ(Values().Get(GameValue::Hard), gems - 2 - 4);
    const int score = Event().Progress().TotalScore;
    // The same tasks are done once more on the completed pack, which must leave the score as it
    // is.
    Work();
    EXPECT_EQ(Event().Progress().TotalScore, score) << "a task that is done counts no more";

    // The first chest by hand, and what else was reached when the time is over.
    ASSERT_GE(score, Event().Progress().TreasureMapReward[0].RequiredScore);
    const int coins = Values().Get(GameValue::Soft);
    const auto chest = [&](size_t i) -> const Component& {
        return *Window().RewardItems->Object().GetAllInChildren<WindowEventTasksRewardItem>().at(i);
    };
    // The arrow counts as pointing at a chest when it is shown and stands less than 2 units beside
    // it. The height isn't compared.
    const auto isPointedAt = [&](size_t i) {
        return Window().TooltipArrow->IsActive() &&
               std::abs(Finger::On(*Window().TooltipArrow).X - Finger::On(chest(i)).X) < 2;
    };
    finger.Wait(1);
    EXPECT_TRUE(isPointedAt(0));
    // A finger that goes down on the chest but is interrupted before it is lifted must not open
    // it.
    Engine::Input().Press(Finger::On(chest(0)));
    finger.Wait(0.1);
    finger.Interrupt();
    EXPECT_EQ(Windows().CurrentType(), UI_Window_EventTasks) << "it was not tapped";
    Tap(chest(0));
    finger.Wait(4);
    // With the first chest emptied, the arrow has to move on to the second, which the score has
    // reached too.
    EXPECT_TRUE(isPointedAt(1)) << "the next one";
    EXPECT_EQ(Values().Get(GameValue::Soft), coins + 50);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_EventTasks) << "it comes back";
    // The chest was claimed by the tap, so claiming it again must pay nothing: the coins stay at
    // 50 more than before.
    Event().ClaimReward(0);
    EXPECT_EQ(Values().Get(GameValue::Soft), coins + 50);

    // This is the whole duration of the event, so it is over however much of it the steps above
    // have used.
    finger.Wait(120);
    EXPECT_TRUE(Event().IsEventStateComplete());
    EXPECT_EQ(Event().CompletedEventsCount(), 1);
    // The list and the balances are read while the rewards are still unclaimed. Once the windows
    // are closed they are paid out, and there would be nothing left to compare with.
    const auto rest = Event().GetUnclaimedReward();
    std::vector<int> before;
    for (const ResourceAmountModel& reward : rest)
        before.push_back(Values().Get(reward.Resource));
    Windows().CloseAll();
    finger.Wait(5);
    // Each entry is compared with its own amount alone, so this also expects that no resource is
    // listed twice.
    for (size_t i = 0; i < rest.size(); ++i)
        EXPECT_EQ(Values().Get(rest[i].Resource), before[i] + rest[i].Amount);
    // Paying the rest is what takes the event from complete to none.
    EXPECT_TRUE(Event().IsEventStateNone());
    EXPECT_FALSE(Event().TryInitEvent()) << "the next one is tomorrow";
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);

    // Begin starts a run even now, when TryInitEvent has just refused. The reset must then leave
    // neither a state nor a timer behind.
    Event().Begin();
    Event().OnEventReset();
    EXPECT_TRUE(Event().IsEventStateNone());
    EXPECT_FALSE(Event().IsTimerActivated());
}

TEST_F(Voyage, TheTemplateMayDrawTheWayOfTheShip) {
    Begin();
    Windows().CloseAll();
    const SceneObject& ship = *Window().Ship;
    // Each template is one stop, and its children are the points on the way to it. The last stop
    // has two, so the ship must go over 0, 90 to reach 300, 0.
    for (const char* stop :
         {R"({"children": [{"position": [-300, 0]}]})", R"({"children": [{"position": [-200, 0]}]})",
          R"({"children": [{"position": [0, 90]}, {"position": [300, 0]}]})"})
        Template::Read(stop, "stop")->Instantiate(&*Window().ShipPathList);
    // The score is put exactly on the first chest's threshold before the window opens, so that
    // there is a piece of the way to show.
    auto& run = Event().Data().GameEventTasksProgressData;
    run.LastRewardUserSeen = 0;
    run.TotalScore = run.TreasureMapReward[0].RequiredScore;
    Event().OpenEventWindow();
    // Nothing has been waited for yet: the ship is at the end of the second stop from the start
    // and doesn't jump there later.
    EXPECT_EQ(ship.LocalPosition(), Vec2(-200, 0));
    float highest = 0;
    // Thirty looks, 0.1 seconds apart, follow the ship for 3 seconds. The top may fall between two
    // looks, hence the tolerance of 5. On a straight line the height would stay at 0.
    for (int i = 0; i < 30; ++i) {
        finger.Wait(0.1);
        highest = std::max(highest, ship.LocalPosition().Y);
    }
    EXPECT_NEAR(highest, 90, 5);
    EXPECT_EQ(ship.LocalPosition(), Vec2(300, 0));
}

TEST_F(Voyage, AsksBeforeASpinIsPaid) {
    Begin();
    Windows().CloseAll();
    Event().SelectSector();  // for nothing
    // The pack is finished first, so that the next spin asks about the gems and not about giving
    // up the tasks.
    Work();
    Values().Add(GameValue::Hard, 100, true);
    const int gems = Values().Get(GameValue::Hard);
    Event().OpenEventWindow();
    finger.Wait(1);
    Tap(*Window().SpinButton);
    ASSERT_EQ(Windows().CurrentType(), UI_Window_GemsConfirmation);
    const auto& question = static_cast<WindowGemsConfirmationView&>(
        Windows().Provider().TryGet(UI_Window_GemsConfirmation)->View());
    EXPECT_NE(question.InfoText->Text(), "");
    // The question alone costs nothing. The 2 gems go when it is confirmed.
    EXPECT_EQ(Values().Get(GameValue::Hard), gems);
    Tap(*question.ConfirmButton);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems - 2);
}

// The task of the day does the same. Spending has no way to show, as it can be done anywhere.
TEST_F(Voyage, ShowsTheWayToWhateverItAsksFor) {
    Begin();
    Windows().CloseAll();
    Event().SelectSector();
    const auto wood =
        Context::Managers()->DesignModelManager->GameObjectsSettings.GetResourcesSettings("Resource_1001");
    LocationTooltipHintHandler& arrow = game.Locations().Hint().TooltipHint();
    // Each name is looked up in both enums, so it has to exist for the wheel and for the task of
    // the day.
    for (const std::string_view kind : {"Collect", "Spend", "SpendToCraft", "OrderBoardTasks"}) {
        // The task is written into every sector, so it doesn't matter which one the spin has
        // selected.
        for (GameEventTaskSectorData& sector : Event().Data().GameEventTasksProgressData.AllSectorsData)
            sector.GameEventTaskProgressData = {{.TaskData = {.Type = *ValueOf<TreasureMapTaskType>(kind),
                                                              .Resource = wood,
                                                              .TaskTargetAmount = 9,
                                                              .BuildingAssetName = "Building_Craft_1"}}};
        game.Locations().DailyTask().Data().DailyTaskData.SubTasks = {
            {.Type = *ValueOf<DailyTaskType>(kind),
             .ResourceId = wood->Id,
             .ResourceAmount = 9,
             .BuildingAssetName = "Building_Craft_1"}};
        // Four kinds in two windows make eight rounds, each with a fresh look at the arrow.
        for (const auto& [window, button] :
             {std::pair{UI_Window_EventTasks, "_hintButton"}, {UI_Window_DailyTask, "_searchButton"}}) {
            Windows().Open(window);
            finger.Wait(1);
            ASSERT_EQ(Windows().CurrentType(), window);
            // An arrow left from the round before would make this one pass without having pointed
            // at anything.
            arrow.CloseHintTooltip();
            const auto buttons =
                Windows().Provider().TryGet(window)->View().Object().GetAllInChildren<Button>();
            const auto search =
                std::ranges::find(buttons, button, [](const Button* each) { return each->Object().Name(); });
            ASSERT_NE(search, buttons.end());
            Tap(**search);
            finger.Wait(3);
            // For Spend no arrow may appear, yet the window closes there as well.
            EXPECT_EQ(arrow.IsPointing(), kind != "Spend") << kind << " " << NameOf(window);
            EXPECT_EQ(Windows().CurrentType(), WindowType::None);
        }
    }
}

TEST_F(Voyage, SellsOnlySpinsThatBringOtherTasks) {
    Begin();
    Windows().CloseAll();
    Event().SelectSector();
    // Adds just what is missing to 100, so that the checks below can name the balance itself.
    Values().Add(GameValue::Hard, 100 - Values().Get(GameValue::Hard), true);
    auto& sectors = Event().Data().GameEventTasksProgressData.AllSectorsData;
    const auto finishAllBut = [&](size_t count) {
        for (GameEventTaskSectorData& sector : sectors) {
            if (sector.IsSelected) continue;
            // The count goes down only while it is above zero, so it can't wrap around. With 1,
            // the first sector that isn't selected stays locked and the others are completed; with
            // 0, none is left.
            const bool isLeft = count > 0 && count--;
            sector.GameEventTaskSectorStatus =
                isLeft ? GameEventTaskSectorStatus::Locked : GameEventTaskSectorStatus::Completed;
        }
        // The window is opened again after the change, so that its button is set up from the new
        // states.
        Windows().CloseAll();
        Event().OpenEventWindow();
        finger.Wait(1);
    };
    finishAllBut(1);
    const int before = Event().SelectedSectorData()->SectorIndex;
    Tap(*Window().SpinButton);
    // The selected pack is still unfinished, so the spin first asks whether its tasks may be given
    // up.
    ASSERT_EQ(Windows().CurrentType(), UI_Window_EventTasks_RefreshTask);
    Tap(*static_cast<WindowAttentionView&>(
             Windows().Provider().TryGet(UI_Window_EventTasks_RefreshTask)->View())
             .ApplyButton);
    finger.Wait(2);
    EXPECT_NE(Event().SelectedSectorData()->SectorIndex, before);
    // Applying this question is enough to pay, without a second one about gems: 100 less 2 is 98.
    EXPECT_EQ(Values().Get(GameValue::Hard), 98);

    finishAllBut(0);
    EXPECT_FALSE(Window().SpinButton->Object().IsActive());
    // With no other pack left, a spin asked for past the hidden button is refused with -1 and
    // takes no gems.
    EXPECT_EQ(Event().SelectSector(), -1);
    EXPECT_EQ(Values().Get(GameValue::Hard), 98);
}

TEST_F(Voyage, PrizesAreNewToThePlayer) {
    std::set<GameValue> prizes;
    for (int i = 0; i < 3; ++i) {
        // Each Begin fills the chests anew, and what the player owns by then decides which prizes
        // may go in.
        Event().Begin();
        const size_t before = prizes.size();
        for (const GameEventTasksReward& chest : Event().Progress().TreasureMapReward) {
            for (const ResourceAmountModel& reward : chest.Reward) {
                // Only these two count as prizes here. Other resources may come again in every
                // run.
                if (reward.Resource != GameValue::Resource_Avatar_4 &&
                    reward.Resource != GameValueOf("Resource_Skin_Worker_1_102_1"))
                    continue;
                // The insertion fails when a prize is offered that an earlier chest had already,
                // which the player owns by now.
                EXPECT_TRUE(prizes.insert(reward.Resource).second) << NameOf(reward.Resource);
                Values().Add(reward.Resource, 1, true);  // a present from elsewhere
            }
        }
        // The comparison adds 1 in the first two runs and 0 in the third, so the set grows to 1,
        // then 2, and stays there.
        EXPECT_EQ(prizes.size(), before + (i < 2)) << "only two prizes are ever new";
    }
}

// Without a worth in the configuration the purse is only a picture.
TEST_F(Voyage, ChestsHoldNoPurseThatIsEmpty) {
    const Link<Resource> purse =
        Context::Managers()->DesignModelManager->GameObjectsSettings.GetResourcesSettings("ResourceUnique");
    const auto hasPurse = [&] {
        Event().Begin();
        return Event().Progress().TreasureMapReward.back().Reward.front().Resource ==
               GameValue::ResourceUnique;
    };
    // With no unique prizes left, the last chest falls back on the purse. Its worth is taken away
    // next, and then it must not appear either.
    settings.UniqueRewards.clear();
    EXPECT_TRUE(hasPurse());
    const_cast<Resource&>(*purse).InstantResourceSwap = {};
    EXPECT_FALSE(hasPurse());
}

TEST_F(Voyage, PaysCoinsForAPrizeThatIsOwnedAlready) {
    Begin();
    Windows().CloseAll();
    auto& run = Event().Data().GameEventTasksProgressData;
    for (const GameValue prize :
         {GameValue::Resource_Avatar_4, GameValueOf("Resource_Skin_Worker_1_102_1")}) {
        // One new chest replaces the whole list, so chest 0 can be claimed again in the second
        // round.
        run.TreasureMapReward = {{.Reward = {{.Resource = prize, .Amount = 1}}}};
        // The prize is given before the claim, so the chest holds something that is owned already.
        Values().Add(prize, 1, true);
        const int avatars = Values().Get(GameValue::Resource_Avatar_4), coins = Values().Get(GameValue::Soft);
        Event().ClaimReward(0);
        finger.Wait(4);
        // The prize is swapped for 250 coins, and the number of avatars must stay as it was.
        EXPECT_EQ(Values().Get(GameValue::Soft), coins + 250) << NameOf(prize);
        EXPECT_EQ(Values().Get(GameValue::Resource_Avatar_4), avatars);
        Windows().CloseAll();
        finger.Wait(1);
    }
}

TEST_F(Voyage, GoesOnWhileTheGameIsClosed) {
    Begin();
    Event().SelectSector();
    EXPECT_EQ(Event().FreeSpinsCount(), 0);
    // The clock moves on before the reload, so the game finds the 55 seconds gone when it loads.
    // One refill of 50 seconds fits into them.
    game.Clock->Advance(Duration::Seconds(55));
    game.Reload();
    finger.Wait(1.1);
    EXPECT_EQ(Event().FreeSpinsCount(), 1);
    game.Clock->Advance(Duration::Minutes(10));
    game.Reload();
    finger.Wait(1.1);
    EXPECT_TRUE(Event().IsEventStateComplete());
    EXPECT_FALSE(Event().IsTimerActivated());
    // Refills at 50 and 100 seconds count. The next would be due at 150, after the end at 120,
    // however long the game stays closed.
    EXPECT_EQ(Event().FreeSpinsCount(), 2) << "no free spin comes after the end";
}

TEST_F(Voyage, AChestIsEmptiedOnceWheneverTheGameIsKilled) {
    Begin();
    Windows().CloseAll();
    // Spins until the score reaches the first chest. Gems are added in every round, since the
    // spins after the first have to be paid.
    while (Event().GetCompletedRewardsCount() == 0) {
        Values().Add(GameValue::Hard, 100, true);
        Event().SelectSector();
        Work();
    }
    // The coins, and those that are still in the chest.
    const auto wealth = [&] {
        // Coins in the purse and coins in an unclaimed chest are added up, so a claim moves them
        // without changing the sum. Too low means lost coins, too high means coins paid twice. The
        // first reward of this chest has to be coins.
        const GameEventTasksReward& chest = Event().Progress().TreasureMapReward.front();
        return Values().Get(GameValue::Soft) + (chest.IsClaimed ? 0 : chest.Reward.front().Amount);
    };
    Killer killer;
    // The state before the claim is on disk before the killer starts, so its copies begin from a
    // known point.
    Context::Managers()->StorageManager->SaveToDisk();
    const int before = wealth();
    // The killer strikes whenever the storage saves, and the loop below adds strikes in between,
    // 3.6 seconds long, while the reward is on its way.
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));
    Event().ClaimReward(0);
    for (int i = 0; i < 6; ++i) {
        finger.Wait(0.6);
        killer.Strike();
    }
    EXPECT_EQ(wealth(), before);
    for (int i = 0; i < killer.Copies; ++i) {
        // The order matters: the old game goes first, then the copy is put into the data folder,
        // and only then does the new game load it.
        played.emplace();
        killer.PutBack(i, game.DataFolder);
        game.Play();
        finger.Wait(0.5);
        EXPECT_EQ(wealth(), before) << "after copy " << i;
    }
}

// What the player has harvested counts for all that asks for it, also when the game ends before it arrives.
TEST_F(Voyage, CountsAHarvestThatWasStillFlying) {
    constexpr GameValue Wheat = GameValue::Resource_2001;
    const auto race = []() -> GameEventTopScoreHandler& {
        return Context::Managers()->GameEventManager->GameEventTopScoreHandler();
    };
    // Reads the wheel, the task of the day, the last active quest and the race, in this order.
    // Everything is looked up at each call, because the test replaces the game in between.
    const auto counted = [&] {
        const auto& quest = Context::Managers()->QuestManager->QuestProgressData().ActiveQuests().back();
        return std::vector{
            Event().SelectedSectorData()->GameEventTaskProgressData[0].ClaimedProgress,
            played->Locations().DailyTask().Data().DailyTaskData.SubTasks[0].CompletedResourceAmount,
            dynamic_cast<const ITaskWithProgress&>(*quest.Tasks()[0]).ClaimedProgressCount(),
            race().Data().PlayerScore};
    };
    Begin();
    Windows().CloseAll();
    race().TryInitEvent();
    finger.Wait(1);
    Event().SelectSector();
    const auto resource =
        Context::Managers()->DesignModelManager->GameObjectsSettings.GetResourcesSettings(NameOf(Wheat));
    // The task asks for 9 and the harvest brings 3, so nothing is completed and the count stays
    // readable.
    for (GameEventTaskSectorData& sector : Event().Data().GameEventTasksProgressData.AllSectorsData) {
        sector.GameEventTaskProgressData = {
            {.TaskData = {
                 .Type = TreasureMapTaskType::Collect, .Resource = resource, .TaskTargetAmount = 9}}};
    }
    DailyTaskData& wishes = played->Locations().DailyTask().Data().DailyTaskData;
    wishes.SubTasks = {{.Type = DailyTaskType::Collect, .ResourceId = resource->Id, .ResourceAmount = 9}};
    // The tasks were written straight into the data, so both handlers are told of the change.
    Event().DataUpdated(true);
    played->Locations().DailyTask().DataUpdated(true);
    ASSERT_EQ(counted(), (std::vector{0, 0, 0, 0}));

    const ResourceAmountModel harvest[] = {{0, Wheat, 3}};
    Context::Managers()->FlyingEffectsManager->RewardsEffect().PlayEffects(
        harvest, {LocationOpenType::MapObjectDebris}, {});
    // After 0.02 seconds the harvest is still in the air, and that is the moment the copy keeps.
    finger.Wait(0.02);
    Killer killer;
    killer.Strike();
    finger.Wait(4);
    // What the undisturbed game has counted in the end is the measure for the one that was cut
    // off.
    const std::vector arrived = counted();
    EXPECT_EQ(arrived, (std::vector{3, 3, 3, 3}));

    played.emplace();
    killer.PutBack(0, game.DataFolder);
    game.Play();
    finger.Wait(0.5);
    // Exactly 3: the harvest is neither lost with the flight nor given a second time on loading.
    EXPECT_EQ(Values().Get(Wheat), 3);
    EXPECT_EQ(counted(), arrived);
}

}  // namespace
}  // namespace game
