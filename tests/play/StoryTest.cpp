// The story, played from the first kelp to the last quest.
#include <unistd.h>

#include <csignal>
#include <iostream>
#include <optional>
#include <utility>

#include "core/data/StorageManager.h"
#include "engine/base/Random.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/MapObjectDebris.h"
#include "net/DesignModelManager.h"
#include "net/design/GameObjectsSettings.h"
#include "play/Newcomer.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/hints/MapReach.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"
#include "support/FailingDisk.h"
#include "support/Killer.h"
#include "support/Seeds.h"

namespace game {
namespace {

// With STORY_TIMES in the environment it tells how long everything takes.
void Report(const std::string& quest, double since, const Newcomer& player) {
    if (!getenv("STORY_TIMES")) return;
    const AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
    // The first figure is the time of this quest alone, the second the time since the start: from
    // 100 to 160 it prints 60 s, at minute 2.
    std::cout << quest << ": " << int(player.Now() - since) << " s, at minute " << int(player.Now() / 60)
              << ", level " << values.Get(GameValue::Level) << ", " << values.Get(GameValue::Soft)
              << " coins";
    for (const auto& [what, seconds] : player.Waits)
        if (seconds > 5) std::cout << ", " << what << " " << int(seconds) << " s";
    // Flushed each time, so that the progress can be followed during a long run.
    std::cout << std::endl;
}

// Counts the events themselves, so a quest that is opened or completed twice shows up even if the
// saved list holds it once.
struct Counter : Tracked {
    void Opened(const std::string& quest) { ++Given[quest]; }
    void Completed(const std::string& quest) { ++Done[quest]; }
    std::map<std::string, int> Given, Done;
};

TEST(Story, CanBePlayedToItsEnd) {
    Random::Shared().Seed(1);
    PlayedGame game;
    Complaints complaints;
    game.Boot();
    QuestProgressDataHandler& progress = Context::Managers()->QuestManager->QuestProgressData();
    Counter counter;
    // Subscribed after Boot, when the quest data is there, and before PlayStory, so that the first
    // quest is counted too.
    progress.OnQuestOpen().Add(on<&Counter::Opened>(&counter));
    progress.OnQuestCompleted().Add(on<&Counter::Completed>(&counter));
    game.PlayStory(true);
    Newcomer player(game);
    // After each quest, before moves on to the time at which it ended, which is where the next one
    // starts.
    for (double before = 0; !player.IsStoryOver(); before = player.Now()) {
        std::string quest;
        ASSERT_NO_THROW(quest = player.DoQuest());
        Report(quest, before, player);
    }
    // Gathered during the whole story and reported together, as none of them stopped it.
    for (const std::string& trouble : player.Troubles)
        ADD_FAILURE() << trouble;
    const std::vector<std::string>& claimed = progress.Data().CompletedQuestIds;
    // The number alone could be right with one quest claimed twice and another left out. The loop
    // below rules that out.
    EXPECT_EQ(claimed.size(), Context::Managers()
                                  ->DesignModelManager->GameObjectsSettings.Settings()
                                  ->QuestsSettings.QuestRewards.size())
        << "each quest has rewards";
    for (const std::string& quest : claimed) {
        EXPECT_EQ(counter.Given[quest], 1) << quest;
        EXPECT_EQ(counter.Done[quest], 1) << quest;
        EXPECT_EQ(std::ranges::count(claimed, quest), 1) << quest;
    }
    // In seconds on the player's clock: the whole story has to fit into two hours.
    EXPECT_LT(player.Now(), 2 * 3600);
    EXPECT_EQ(complaints.Text, "");
}

constexpr LocationType Islands[] = {LocationType::Location_01, LocationType::Location_02,
                                    LocationType::Location_03};

// Brings the player to the location, and removes all fog there.
void ShowAll(PlayedGame& game, Newcomer& player, LocationType location) {
    // The island is unlocked before the trip. The fog comes after it, because that call takes no
    // location and so depends on where the player is.
    game.Locations().Management().UnlockLocation(location);
    player.Travel(location);
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    player.Settle();
}

TEST(Story, HidesNothingFromTheFinger) {
    PlayedGame game;
    game.PlayAsNew();
    Newcomer player(game);
    for (const LocationType location : Islands) {
        ShowAll(game, player, location);
        // Doesn't stop the test, so one run lists what is hidden on all the islands.
        for (const std::string& hidden : player.FindHidden())
            ADD_FAILURE() << NameOf(location) << ": " << hidden;
    }
}

// No debris may stay hidden under a bubble: a quest may need the last stone.
TEST(Story, AllDebrisComesIntoReachWhenTheRestIsCleared) {
    PlayedGame game;
    game.PlayAsNew();
    for (const GameValue value : ValuesOf<GameValue>())  // so that the merchants want to trade
        if (value != GameValue::Level && value != GameValue::XP)
            Context::Managers()->GameValuesManager->All().Add(value, 1000, true);
    Newcomer player(game);
    // Searches anew on each call, because clearing debris changes what can be reached. The list
    // holds Refs, since objects may vanish while it is worked through.
    const auto find = [&] {
        std::vector<Ref<MapObjectDebris>> found;
        for (MapObjectDebris* debris : game.Data().World().GetAllInChildren<MapObjectDebris>())
            if (debris->Interactable() && !debris->IsDestroyed()) found.emplace_back(debris);
        return found;
    };
    for (const LocationType location : Islands) {
        ShowAll(game, player, location);
        // The condition reads the flag and resets it, so another pass follows only if the last one
        // cleared something. If a second stone comes into reach only after the first is gone, pass
        // one clears the first, pass two the second, and pass three finds nothing and ends the
        // loop.
        for (bool isAnyCleared = true; std::exchange(isAnyCleared, false); player.Settle()) {
            for (const Ref<MapObjectDebris>& debris : find()) {
                // Brings the debris into view first, or it would seem out of reach just for being
                // off the screen.
                Finger(game).LookAt(*debris);
                // Not a failure yet: what covers it may be cleared in this pass, and the next one
                // tries again.
                if (!ReachOf(*debris).Point) continue;
                // Exactly the health it has left. Debris with further states stays in the list of
                // the next pass.
                debris->DealDamage(debris->HP());
                isAnyCleared = true;
            }
        }
        // The last pass cleared nothing, so what is found now stays out of reach for good.
        for (const Ref<MapObjectDebris>& debris : find())
            ADD_FAILURE() << NameOf(location) << ": no finger comes to " << debris->Type() << " at "
                          << debris->Position().X << "," << debris->Position().Y;
    }
}

TEST(Story, PaysARewardOnceEvenIfTheGameIsKilled) {
    // An optional, so that emplace can end the old game before it starts the next one.
    std::optional<PlayedGame> game{std::in_place};
    game->PlayAsNew();
    // Asked for anew on each use: every emplace below makes new managers, and a reference kept
    // from the old game would dangle.
    const auto progress = []() -> QuestProgressDataHandler& {
        return Context::Managers()->QuestManager->QuestProgressData();
    };
    const auto coins = [] {
        // Includes coins that are still flying, so the sum doesn't depend on how far the effect
        // has come.
        return Context::Managers()->GameValuesManager->All().GetWithFlyBuffer(GameValue::Soft);
    };
    const std::string quest = progress().ActiveQuests().front().QuestID;
    // Fulfils whatever is asked for without playing it. The update after it makes the quests take
    // notice, so that one can be claimed.
    for (const auto& task : progress().ActiveTasks())
        task->Completed = true;
    progress().UpdateQuestsProgress();
    // Comes before the killer listens, so the completed but unclaimed quest is on the disk and
    // this save adds no copy.
    Context::Managers()->StorageManager->SaveToDisk();
    const int before = coins();
    Killer killer;
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));
    Newcomer(*game).Claim(quest);
    Newcomer(*game).Settle();
    // One more copy at the end, when everything has settled, whether or not a save came last.
    killer.Strike();
    const int reward = coins() - before;
    EXPECT_EQ(reward, 20);
    // Guards the loop below, which would prove little with hardly any copies.
    EXPECT_GT(killer.Copies, 3);
    for (int i = 0; i < killer.Copies; ++i) {
        game.emplace();
        // The files must be in place before Play reads them. The folder is that of the new game.
        killer.PutBack(i, game->DataFolder);
        game->Play();
        Newcomer(*game).Settle();
        const bool isClaimed = std::ranges::count(progress().Data().CompletedQuestIds, quest) > 0;
        // The list of claimed quests and the coins must agree. With 100 coins before, a copy
        // without the claim has to give 100 and one with it 120, so the reward is neither lost nor
        // paid twice.
        ASSERT_EQ(coins(), before + isClaimed * reward) << "after copy " << i << " of " << killer.Copies;
    }
}

// This quest ends in a scene, and what it asks for can be bought. All other quests are done.
TEST(Story, PaysAQuestOnceEvenIfTheGameIsKilledInItsLastScene) {
    const std::string quest = "Location_01_quest_0020";
    constexpr int Scene = 7;
    const auto values = []() -> AllGameValuesHandler& {
        return Context::Managers()->GameValuesManager->All();
    };
    const auto progress = []() -> QuestProgressDataHandler& {
        return Context::Managers()->QuestManager->QuestProgressData();
    };
    // The first holds the single state that everything starts from, the second one state for each
    // moment of the purchase and the scene.
    Killer before, during;
    {
        // This game only prepares the files. It ends with the block, before the next one is made.
        PlayedGame game;
        game.PlayAsNew();
        game.SetLevel(20);
        values().Add(GameValue::Hard, 100, true);
        // With no active quest and all others listed as completed, the tested one is the only
        // quest that can open.
        progress().Data().ActiveQuestData.clear();
        for (const QuestReward& other : Context::Managers()
                                            ->DesignModelManager->GameObjectsSettings.Settings()
                                            ->QuestsSettings.QuestRewards)
            if (other.QuestId != quest) progress().Data().CompletedQuestIds.push_back(other.QuestId);
        // Marks every other scene as seen, so that none of them starts in between and gets into
        // the copies.
        for (int scene = 1; scene < 200; ++scene)
            if (scene != Scene)
                game.Locations().ScenarioProgress().OnComplete(LocationType::Location_01, scene);
        Context::Managers()->StorageManager->SaveToDisk();
        before.Strike();
    }
    std::optional<PlayedGame> game{std::in_place};
    before.PutBack(0, game->DataFolder);
    // False goes on from the files that were put back, where true would begin the story.
    game->PlayStory(false);
    Newcomer(*game).Settle();
    ASSERT_FALSE(progress().IsQuestCompleted(quest));
    const int gems = values().Get(GameValue::Hard);

    WindowsManager& windows = *Context::Managers()->WindowsManager;
    Finger finger(*game);
    // Presses the first active button of that name in the window. If there is none the test fails
    // here, and not later with a puzzling sum.
    const auto buy = [&](WindowType window) {
        finger.Wait(1);
        for (const Button* button :
             windows.Provider().TryGet(window)->View().Object().GetAllInChildren<Button>())
            if (button->Object().Name() == "_buyButton" && button->IsActive())
                return finger.Touch(Finger::On(*button), 0.1);
        ADD_FAILURE() << "nothing is for sale in " << NameOf(window);
    };
    windows.Open(WindowType::UI_Window_QuestDescriptions);
    buy(WindowType::UI_Window_QuestDescriptions);
    // Subscribed between the two purchases: the first only leads to the window that takes the
    // gems, so the copies begin around the payment.
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&during));
    buy(WindowType::UI_Window_CurrencyPurchase);
    // Taken from the balance and not written down as a number, so the test survives a change of
    // the price.
    const int price = gems - values().Get(GameValue::Hard);
    EXPECT_GT(price, 0);
    const ScenarioDirector& director = Context::Managers()->Scenarios->Director();
    // Without a running scene the loop below would end at once and check nothing of it.
    ASSERT_TRUE(director.IsAnyActiveScenarioExist());
    // Strikes before every act of the onlooker, so that the copies cover the scene from its start
    // to its end, and once more after it.
    for (Onlooker onlooker(*game, finger); director.IsAnyActiveScenarioExist(); onlooker.Act())
        during.Strike();
    during.Strike();
    EXPECT_GT(during.Copies, 10);
    for (int i = 0; i < during.Copies; ++i) {
        SCOPED_TRACE(Format("after copy {0} of {1}", i, during.Copies));
        game.emplace();
        during.PutBack(i, game->DataFolder);
        game->PlayStory(false);
        Newcomer(*game).Settle();
        const bool isPaid = values().Get(GameValue::Hard) == gems - price;
        // Only the first copy may date from before the payment. In all later ones the gems must be
        // gone.
        EXPECT_TRUE(isPaid || (i == 0 && values().Get(GameValue::Hard) == gems));
        // Payment, quest and scene stand or fall together: a copy with the gems gone but the quest
        // open would be a loss, the reverse a gift.
        EXPECT_EQ(progress().IsQuestCompleted(quest), isPaid);
        EXPECT_EQ(game->Locations().ScenarioProgress().IsCompleted(LocationType::Location_01, Scene), isPaid)
            << "it begins again";
        // Each copy starts a whole game, so the first one that fails ends the test.
        if (testing::Test::HasFailure()) return;
    }
}

// Plays on from what the last life has left on the disk, until the game is killed. That happens at one of the
// changes of its files: whatever it does between two of them dies with it, so they stand for any moment.
// Which quests were claimed is written down beside the game.
void LiveAndDie(const std::string& folder, int seed, int number) {
    // Gives each life its own seed, as there are fewer than 100 in a story: seed 3 and life 7 make
    // 307.
    Random::Shared().Seed(uint64_t(seed * 100 + number));
    PlayedGame game(folder);
    // Each life begins three hours later than the one before, so life 4 starts 12 hours on.
    game.Clock->Advance(Duration::Hours(3 * number));
    game.PlayStory(number == 0);
    const std::string file = folder + "/claimed";
    // Refers to the living list, so text() tells the state at the time of each call.
    const std::vector<std::string>& claimed =
        Context::Managers()->QuestManager->QuestProgressData().Data().CompletedQuestIds;
    const auto text = [&] {
        std::string all;
        for (const std::string& quest : claimed)
            all += quest + '\n';
        return all;
    };
    // Only the beginning must match. A kill between the save of a claim and the note below leaves
    // the save one quest ahead, which is right, but a noted quest must not be missing. In the
    // first life there is no note, and the empty text fits.
    if (!text().starts_with(ReadFile(file).value_or(""))) {
        std::cerr << "It was\n" << ReadFile(file).value_or("") << "and is\n" << text();
        // Returning is how a life fails: the caller accepts only a kill or an exit with 0.
        return;
    }
    constexpr int MostChanges = 4000;  // in a life; the story takes some 20,000
    // Set up after the game has loaded and been compared, so only changes from here on bring the
    // kill nearer.
    const FailingDisk disk(folder, Random::Shared().Int(0, MostChanges), FailingDisk::Fails::Deadly,
                           FailingDisk::Operations::Changing);
    Newcomer player(game);
    try {
        while (!player.IsStoryOver()) {
            player.DoQuest();
            // Written after the quest is done, so the note can lag behind the save but doesn't run
            // ahead of it.
            WriteFile(file, text());
        }
    } catch (const std::exception& error) {
        std::cerr << error.what();
        return;
    }
    // Whatever is printed here comes before "The end" and breaks the pattern that the caller
    // expects, which fails the test.
    for (const std::string& quest : claimed) {
        if (std::ranges::count(claimed, quest) > 1) std::cerr << quest << " was claimed twice";
    }
    for (const std::string& trouble : player.Troubles)
        std::cerr << trouble;
    std::cerr << "The end";
    // Leaves the process at once, without destructors, so that nothing more is printed or saved.
    _exit(0);
}

// With STORY_SEEDS=200 in the environment it plays that many stories, with STORY_SEEDS=200-200 only the last.
TEST(Story, GoesOnWhenTheGameIsKilledAtAnyMoment) {
    const std::string folder = BootedGame::OwnFolder() + "-story";  // other runs have theirs
    bool isOver = false;
    // Runs in the parent process. The life itself is a child and couldn't set isOver there, so the
    // end of the story is read from its exit status.
    const auto diesOrEnds = [&](int status) {
        isOver = WIFEXITED(status) && WEXITSTATUS(status) == 0;
        return isOver || testing::KilledBySignal(SIGKILL)(status);
    };
    const auto [from, to] = SeedsToTry("STORY_SEEDS", 1);
    for (int seed = from; seed <= to; ++seed) {
        SCOPED_TRACE(Format("STORY_SEEDS={0}-{0} repeats it", seed));
        // Each seed begins a new story. Between the lives of one seed the folder stays, since it
        // is all that they hand on.
        std::filesystem::remove_all(folder);
        isOver = false;
        // A killed life prints nothing and the last one "The end", which is all that the pattern
        // allows. If the kills come after 2000 changes on average, a story of 20,000 takes about
        // ten lives, far below the limit of 100.
        for (int life = 0; life < 100 && !isOver; ++life)
            ASSERT_EXIT(LiveAndDie(folder, seed, life), diesOrEnds, "^(The end)?$") << "in life " << life;
        EXPECT_TRUE(isOver);
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace game
