// Those who live on the map or come by, and the merchant's window.
#include <map>
#include <optional>
#include <set>

#include "TestScene.h"
#include "core/data/StorageManager.h"
#include "engine/animation/Figure.h"
#include "engine/base/Random.h"
#include "location/Finger.h"
#include "mapobjects/visitors/MapObjectDecorWander.h"
#include "mapobjects/visitors/MapObjectPasserby.h"
#include "mapobjects/visitors/MapObjectTrader.h"
#include "support/Killer.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/visitors/WindowMerchant.h"

namespace game {
namespace {

using enum WindowType;

// Plays a new location and watches its visitors: wanderers and passers-by by their positions, the
// trader through taps on him and on his window. Give supplies goods, Visit opens the trader's
// window and Exchange taps a proposal in it; the tests then compare the player's values with the
// proposals still active. The random numbers are seeded before the game starts, so that its
// beginning draws the same ones in each run.
class Visitors : public testing::Test {
protected:
    Visitors() {
        Random::Shared().Seed(1);
        game.PlayAsNew();
    }

    template <class Kind>
    std::vector<Kind*> All() {
        return game.Data().World().GetAllInChildren<Kind>();
    }
    MapObjectTrader& Trader() { return *All<MapObjectTrader>().at(0); }
    void Give(GameValue value, int amount) { Values().Add(value, amount, true); }
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    WindowMerchantView& View() {
        return static_cast<WindowMerchantView&>(Windows().Provider().TryGet(UI_Window_Merchant)->View());
    }
    // The camera goes to the trader first, since the tap needs his place on the screen. Whether a
    // window opens is left to the caller to check: a trader who has finished opens none.
    void Visit() {
        finger.Wait(1);  // until the last window is gone
        finger.LookAt(Trader());
        finger.Tap(Finger::On(Trader()));
        finger.Wait(1);
    }
    // The number is the row in the scroller, not the Order of the proposal. A row further down has
    // to be scrolled into view first, or there is no cell to tap.
    void Exchange(int proposal) {
        finger.Tap(Finger::On(*View().Scroller->CellAt(proposal)->Object().FindBelow("_exchangeButton")));
    }

    // A test can replace the game with emplace, which ends the old one and builds the next in the
    // same storage. That is why the reference below still leads to the current game.
    std::optional<PlayedGame> played{std::in_place};
    PlayedGame& game = *played;
    Finger finger{game};
    Complaints complaints;
};

TEST_F(Visitors, NeverStandStillForEver) {
    // Places are cut to whole units, so a creature that merely trembles on the spot gathers hardly
    // any.
    std::map<const MapObjectBase*, std::set<std::pair<int, int>>> places;
    const auto look = [&](const MapObjectBase& object) {
        const Vec3 place = object.Object().WorldPosition();
        places[&object].emplace(int(place.X), int(place.Y));
    };
    // Each round watches one minute, 240 steps of 250 ms, and then skips 23 hours in a single
    // step, so thirty different stretches of time are seen.
    for (int day = 0; day < 30; ++day) {
        for (int i = 0; i < 240; ++i) {
            game.Step(Duration::Milliseconds(250));
            for (const auto* object : All<MapObjectDecorWander>()) {
                look(*object);
                // A wanderer may stray less than 5 units from the position that would be saved for
                // it.
                ASSERT_LT((object->Position() - object->PositionForSave()).Length(), 5) << "it lives there";
            }
            for (const auto* object : All<MapObjectPasserby>())
                look(*object);
        }
        game.Step(Duration::Hours(23));
    }
    EXPECT_GE(places.size(), 3u);
    for (const auto& [object, visited] : places)
        EXPECT_GT(visited.size(), 5u) << object->Type();
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Visitors, StandStillDuringAStory) {
    const auto& pelican = *All<MapObjectPasserby>().at(0);
    TestScene scene;
    // The place is taken once the scene runs, and must be exactly the same two seconds later.
    const Vec3 place = pelican.Object().WorldPosition();
    finger.Wait(2);
    EXPECT_EQ(pelican.Object().WorldPosition(), place);
    scene.End();
    finger.Wait(2);
    EXPECT_NE(pelican.Object().WorldPosition(), place);
    // This scene begins and ends within the statement. Unlike a story, it must leave the bird
    // fully opaque.
    TestScene(ScenarioType::SoftTutorial).End();
    game.Step();
    EXPECT_EQ(pelican.Object().GetInChildren<Figure>()->GetTint().A, 1) << "a lesson is no story";
}

TEST_F(Visitors, TradeUntilTheyHaveNothingLeft) {
    Visit();
    ASSERT_EQ(Windows().CurrentType(), UI_Window_Merchant);
    // LastDataIndex counts from zero, hence the one added here and below.
    const int proposals = View().Scroller->LastDataIndex() + 1;
    EXPECT_FALSE(View().Scroller->CellAt(0)->Object().FindBelow("_exchangeButton")->IsActive());
    // Completing a proposal directly, past the missing button, must fail too while the goods are
    // lacking.
    Trader().CompleteTraderProposal(1);
    EXPECT_EQ(Trader().GetActiveProposal().size(), size_t(proposals)) << "the player has nothing to give";

    // Sixteen minutes outlast one of the timed proposals, and the open window has to drop its row
    // by itself.
    finger.Wait(16 * 60);
    EXPECT_EQ(View().Scroller->LastDataIndex() + 1, proposals - 1) << "one has run out before his eyes";
    Windows().CloseAll();

    const int gems = Values().Get(GameValue::Hard);
    // The front proposal is the one in row 0. It is read anew in each round, because a finished
    // one leaves the list, and the player receives exactly what it asks.
    while (!Trader().IsTraderCompleted()) {
        const TraderProposal proposal = Trader().GetActiveProposal().front();
        Give(GameValueOf(proposal.RequiredResource->AssetName), proposal.RequiredResourceAmount);
        // No window is open in the first round, as all were closed above. In later rounds the
        // window should have returned after the reward, and the assertion would stop the test if
        // it were another one.
        if (Windows().CurrentType() == WindowType::None) Visit();
        ASSERT_EQ(Windows().CurrentType(), UI_Window_Merchant) << proposal.Order;
        Windows().CloseAll();
        Visit();
        Exchange(0);
        finger.Wait(6);  // the reward arrives, and the window is there again
    }
    finger.Wait(6);
    // At least ten more, since the exchanges themselves may also have paid in gems.
    EXPECT_GE(Values().Get(GameValue::Hard), gems + 10) << "his parting gift";
    Visit();
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    EXPECT_EQ(complaints.Text, "");
}

// The window comes back while the rewards still fly. Later the player would be tapping on the map already.
TEST_F(Visitors, ShowTheirGoodsAgainWhileTheRewardFlies) {
    // Three of these are the price of the first proposal, which pays 40 coins.
    Give(GameValue::Resource_3001, 3);
    Visit();
    const int coins = Values().Get(GameValue::Soft);
    Exchange(0);
    ASSERT_EQ(Windows().CurrentType(), UI_Window_Rewards);
    finger.Wait(0.5);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Merchant);
    // Coins are added on arrival, so the sum is still the old one half a second after the exchange
    // and 40 higher three seconds later.
    EXPECT_EQ(Values().Get(GameValue::Soft), coins) << "it is on its way";
    finger.Wait(3);
    EXPECT_EQ(Values().Get(GameValue::Soft), coins + 40);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Merchant);

    Give(GameValue::Resource_3007, 2);
    const int last = View().Scroller->LastDataIndex();
    View().Scroller->JumpToDataIndex(last);
    Exchange(last);
    finger.Wait(0.5);
    EXPECT_GT(View().Scroller->ScrollPosition(), 0) << "nor does he have to look for his place again";
}

TEST_F(Visitors, ShowNewGoodsFromTheTop) {
    // The trader's design data is changed in place, before the first visit, so that all his
    // proposals can run out together.
    auto& goods = const_cast<game::Trader&>(
                      *Context::Managers()->DesignModelManager->GameObjectsSettings.GetTraderSettings(
                          Trader().Type(), LocationType::Location_01, true))
                      .Proposals;
    for (TraderProposal& proposal : goods) {
        proposal.Type = TraderProposalType::Temporary;
        proposal.Timer = Duration::Minutes(1);
    }
    Give(GameValue::Resource_3007, 2);
    Visit();
    const int last = View().Scroller->LastDataIndex();
    View().Scroller->JumpToDataIndex(last);
    Exchange(last);
    ASSERT_EQ(Windows().CurrentType(), UI_Window_Rewards);
    // The minute passes in one step while the rewards window covers the goods, which ends the
    // remaining proposals at once.
    game.Step(Duration::Minutes(1));
    finger.Wait(8);
    ASSERT_TRUE(Trader().IsTraderCompleted()) << "his time was up while the reward was shown";

    for (TraderProposal& proposal : goods) {
        proposal.Type = TraderProposalType::Common;
        // Proposals are known by their Order, so the shift from, say, 1 to 101 makes them new ones
        // rather than those already finished.
        proposal.Order += 100;
    }
    Visit();
    ASSERT_EQ(Windows().CurrentType(), UI_Window_Merchant);
    // The list was left scrolled to its end, and that place must not be carried over to new goods.
    EXPECT_EQ(View().Scroller->ScrollPosition(), 0);
}

TEST_F(Visitors, LeaveAGiftAlsoWhenTheirTimeIsUp) {
    Visit();
    Windows().CloseAll();
    for (const TraderProposal& proposal : Trader().GetActiveProposal()) {
        // The timed proposals are left open on purpose: they keep the trader from finishing until
        // the clock moves on.
        if (proposal.Type == TraderProposalType::Temporary) continue;
        Give(GameValueOf(proposal.RequiredResource->AssetName), proposal.RequiredResourceAmount);
        Trader().CompleteTraderProposal(proposal.Order);
        finger.Wait(5);
        Windows().CloseAll();
    }
    ASSERT_FALSE(Trader().IsTraderCompleted());
    finger.Wait(5);
    // Counts gems still in flight too, so the result does not hang on when they land.
    const auto gems = [&] { return Values().GetWithFlyBuffer(GameValue::Hard); };
    const int before = gems();
    game.Clock->Advance(Duration::Days(1));
    game.Reload();
    // The first start after the day away brings the gift of ten. The second must find the same
    // sum, or the gift would be paid at every start.
    for (int i = 0; i < 2; ++i) {
        for (int seconds = 0; seconds < 8; ++seconds) {
            finger.Wait(1);
            // The new day may bring up the daily bonus at any moment, so it is looked for each
            // second and closed.
            if (Windows().CurrentType() == UI_Window_DailyBonus) Windows().Close();
        }
        EXPECT_TRUE(Trader().IsTraderCompleted());
        EXPECT_EQ(gems(), before + 10);
        game.Reload();
    }
}

TEST_F(Visitors, TradeOnceHoweverTheGameEnds) {
    Give(GameValue::Resource_3001, 3);
    // Saved before the trade, so that the three goods are already on disk in whatever copy is put
    // back later.
    Context::Managers()->StorageManager->SaveToDisk();
    const int coins = Values().Get(GameValue::Soft);
    const int first = Trader().GetActiveProposal().front().Order;
    Visit();
    Killer killer;
    // A copy is made whenever the game saves, and every half second after the exchange besides, so
    // the game is cut off at many points of the trade.
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));
    Exchange(0);
    for (int i = 0; i < 8; ++i) {
        killer.Strike();
        finger.Wait(0.5);
    }
    for (int i = 0; i < killer.Copies; ++i) {
        played.emplace();
        // The files are put back between building the game and playing it, so that Play starts
        // from the copy.
        killer.PutBack(i, game.DataFolder);
        game.Play();
        finger.Wait(0.1);
        // A changed front proposal means the trade was saved. Then the goods must be gone and 40
        // coins added; otherwise there are still three goods and the old coins. A mixture of the
        // two would mean something lost or paid twice.
        const bool isTraded = Trader().GetActiveProposal().front().Order != first;
        ASSERT_EQ(Values().Get(GameValue::Resource_3001), isTraded ? 0 : 3) << "copy " << i;
        ASSERT_EQ(Values().Get(GameValue::Soft), coins + (isTraded ? 40 : 0)) << "copy " << i;
    }
}

}  // namespace
}  // namespace game
