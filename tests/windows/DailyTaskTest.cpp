// The task of the day: who brings it, what counts for it, and its reward.
#include <optional>

#include "core/data/StorageManager.h"
#include "engine/base/Random.h"
#include "engine/world/IsoWorld.h"
#include "location/Finger.h"
#include "location/loading/LocationLayout.h"
#include "location/orders/LocationDailyTaskHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "mapobjects/visitors/DailyTaskVisitor.h"
#include "mapobjects/visitors/MapObjectDailyTask.h"
#include "support/Killer.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/visitors/WindowDailyTask.h"

namespace game {
namespace {

using enum WindowType;

// Follows the task of the day from the neighbour who brings it to its reward. The constructor
// starts a new game with a fixed seed. The tests then raise the level, let time pass through the
// finger, fulfil the task and tap the place where the neighbour stands. Fulfil reports the work by
// the events and values that the task listens to, without playing it. What the game has complained
// about is collected on the side and should be empty at the end.
class DailyTasks : public testing::Test {
protected:
    DailyTasks() {
        // Has to come before the game starts, so that the same tasks are drawn in each run.
        Random::Shared().Seed(1);
        game.PlayAsNew();
    }

    LocationDailyTaskHandler& Handler() { return game.Locations().DailyTask(); }
    MapObjectDailyTask& Place() { return *game.Data().World().GetInChildren<MapObjectDailyTask>(); }
    // Null while no neighbour is there, which the tests use to tell whether he has come or gone.
    // Place, in contrast, must exist.
    DailyTaskVisitor* Visitor() { return Place().Object().GetInChildren<DailyTaskVisitor>(); }
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    // Does all that the task asks for.
    void Fulfil() {
        const auto& design = Context::Managers()->DesignModelManager->GameObjectsSettings;
        // A copy, because the work done in the loop changes the progress in the handler's own
        // task.
        const DailyTaskData task = *Handler().Task();
        for (const DailySubTaskData& part : task.SubTasks) {
            const auto resource = design.GetResourcesSettings(part.ResourceId);
            // Not all parts name a resource. Without one the value is None, which the branch for
            // orders doesn't use.
            const GameValue value = resource ? GameValueOf(resource->AssetName) : GameValue::None;
            if (part.Type == DailyTaskType::OrderBoardTasks) {
                for (int i = 0; i < part.Needed(); ++i)
                    game.Locations().OrderBoard().OnOrderCompleted.Invoke();
            } else if (part.Type == DailyTaskType::SpendToCraft) {
                // The task names an ingredient, but the event reports products. So each product
                // that uses the ingredient is reported 20 times, which has to be enough for the
                // amount asked for.
                for (const Link<Resource>& product : design.GetResourcesSettings()) {
                    const auto uses = [&](const ResourceAmount& each) { return each.Resource == resource; };
                    for (int i = 0; i < 20 && std::ranges::any_of(product->CraftResources, uses); ++i)
                        game.Data().OnCraftResourceAdded.Invoke(GameValueOf(product->AssetName));
                }
            } else {
                Values().Add(value, part.Needed(), true);
                // What was just added is spent again, so the progress counts while the balance
                // stays as it was: 5 more, then 5 less.
                if (part.Type == DailyTaskType::Spend)
                    Values().Remove(value, part.Needed(), "", "", 1, true, false);
            }
        }
    }

    // Optional so that a test can destroy the game and build a new one in the same place. The
    // reference and the finger below are made from it, so it has to be declared before them.
    std::optional<PlayedGame> played{std::in_place};
    PlayedGame& game = *played;
    Finger finger{game};
    Complaints complaints;
};

TEST_F(DailyTasks, AreBroughtByANeighbour) {
    EXPECT_FALSE(Handler().Task()) << "not before level 3";
    game.SetLevel(3);
    ASSERT_TRUE(Handler().Task());
    const CharactersPathBuilder& grid = game.Locations().Path().CharactersPath();
    // Watches the walk for 90 * 0.1 = 9 seconds. Rounds in which he isn't there yet are skipped.
    for (int i = 0; i < 90; ++i) {  // round whatever stands on his way
        finger.Wait(0.1);
        if (!Visitor()) continue;
        const Vec3 at = Place().Object().Get<IsoObject>()->Position() + Vec3{1.5f, 1.5f};
        // His goal is taken up by the place itself and wouldn't count as free, so that cell is
        // allowed as well.
        EXPECT_TRUE(ToCell(at) == ToCell(Place().Position()) ||
                    grid.CheckTileIsFreeForCharacterMove(ToCell(at)))
            << "the neighbour walks through something at " << at.X << ", " << at.Y;
    }
    ASSERT_TRUE(Visitor());
    finger.LookAt(Place());
    finger.Tap(Finger::On(Place()));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_DailyTask);
    finger.Wait(1);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_DailyTask) << "there is no reward yet";
    const auto progress = [&] {
        std::string all;
        const BaseWindowView& view = Windows().Provider().TryGet(UI_Window_DailyTask)->View();
        for (const auto* wish : view.Object().GetAllInChildren<WindowDailyTaskItem>())
            all += wish->Object().FindBelow("_sliderText")->Get<Label>()->Text() + " ";
        return all;
    };
    const std::string before = progress();
    // The window stays open meanwhile: its numbers have to follow what arrives without being
    // opened again.
    for (const GameValue value : {GameValue::Resource_1001, GameValue::Resource_2001})
        Values().Add(value, 1, true);  // which was on its way
    EXPECT_NE(progress(), before);
    Windows().CloseAll();

    Fulfil();
    EXPECT_TRUE(Handler().Task()->IsComplete);
    // Noted after the work, since fulfilling the task may itself change the balance.
    const int gems = Values().Get(GameValue::Hard);
    Place().OnPointerUp(nullptr);
    finger.Wait(6);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems + 2);
    finger.Wait(4);
    EXPECT_FALSE(Visitor()) << "gone home";
    // With the neighbour gone, a tap on his place must not open anything.
    Place().OnPointerUp(nullptr);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_EQ(complaints.Text, "");
}

// A month of days, each with somebody who waits for something that can be done.
TEST_F(DailyTasks, ComeEveryDay) {
    for (int day = 0; day < 30; ++day) {
        // Rises by one every four days, from 3 on the first day to 3 + 29 / 4 = 10 on the last, so
        // that tasks of several levels are tried.
        game.SetLevel(3 + day / 4);
        finger.Wait(20);
        const DailyTaskData* task = Handler().Task();
        ASSERT_TRUE(task) << day;
        ASSERT_FALSE(task->IsComplete) << day;
        ASSERT_FALSE(task->SubTasks.empty()) << day;
        ASSERT_TRUE(Visitor()) << day;
        // On some days the player does nothing, and on some he leaves the reward for the next.
        if (day % 3 != 0) Fulfil();
        // The days take turns: nothing is done, then the task is done and paid, then it is done
        // and its reward left. Here the gift of the day is closed first, so that the place can be
        // tapped. It also brings what was left two days earlier.
        if (day % 3 == 1) {
            for (int i = 0; i < 20 && Windows().CurrentType() != WindowType::None; ++i) {
                Windows().CloseAll();  // the gift of the day
                finger.Wait(1);
            }
            Place().OnPointerUp(nullptr);
            finger.Wait(6);
            EXPECT_TRUE(Handler().Task()->IsRewardCollected) << day;
            EXPECT_TRUE(Handler().GetDelayedRewards().empty()) << "what was left has come with the gift";
        }
        // A round plays at most 46 seconds besides the 24 hours. Over 30 rounds that adds up to 23
        // minutes, so each round falls on a new day.
        game.Step(Duration::Hours(24));
    }
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(DailyTasks, CanBeDoneWhileTheLastNeighbourLeaves) {
    game.SetLevel(3);
    finger.Wait(20);
    // Announces a task by another neighbour, which sends the present one home. The reward is then
    // collected while he is still walking.
    Handler().OnTaskReady.Invoke("Somebody else");  // of the next day
    finger.Wait(6);
    ASSERT_TRUE(Visitor()) << "on his way home";
    Handler().CollectReward();
    finger.Wait(20);
    EXPECT_FALSE(Visitor());
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(DailyTasks, PayOnce) {
    game.SetLevel(3);
    finger.Wait(1);
    Fulfil();
    // The finished task is on disk before the gems are noted, so that even the earliest copy has a
    // reward to give.
    Context::Managers()->StorageManager->SaveToDisk();
    const int gems = Values().Get(GameValue::Hard);
    Killer killer;
    // Copies are taken at each save as well as every half second below, to catch the moments
    // between two saves that belong together.
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));
    Place().OnPointerUp(nullptr);
    for (int i = 0; i < 8; ++i) {
        killer.Strike();
        finger.Wait(0.5);
    }
    for (int i = 0; i < killer.Copies; ++i) {
        played.emplace();
        // The copy goes back after the new game was made and before it plays, since playing is
        // what reads the folder.
        killer.PutBack(i, game.DataFolder);
        game.Play();
        finger.Wait(0.1);
        // Reward and mark must be saved together. A copy has either the mark and 2 more gems or
        // neither; anything else would pay twice or not at all.
        ASSERT_EQ(Values().Get(GameValue::Hard), gems + (Handler().Task()->IsRewardCollected ? 2 : 0))
            << "copy " << i << " of " << killer.Copies;
    }
}

}  // namespace
}  // namespace game
