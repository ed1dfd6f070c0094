// The order board, the airship and the workers, worked with one finger.
#include <optional>

#include "TestScene.h"
#include "core/data/StorageManager.h"
#include "core/records/Enum.h"
#include "engine/animation/Figure.h"
#include "location/Finger.h"
#include "location/input/LocationInputHandler.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "location/orders/LocationOrderBoardHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationWorkersHandler.h"
#include "mapobjects/services/MapObjectBuildingWorker.h"
#include "mapobjects/services/MapObjectDelivery.h"
#include "mapobjects/services/MapObjectOrderBoard.h"
#include "profile/UserSettingsHandler.h"
#include "profile/notifications/LocalNotifications.h"
#include "support/Killer.h"
#include "ui/TooltipManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/bank/WindowGemsConfirmation.h"
#include "windows/location/WindowUpgradeMapObject.h"
#include "windows/orders/WindowDelivery.h"
#include "windows/orders/WindowOrderBoard.h"
#include "windows/orders/WindowWorkers.h"
#include "windows/production/WindowCraftBuilding.h"

namespace game {
namespace {

using enum WindowType;

// Each test gets a new one of these, with a new game of its own, so no test sees what another has
// spent or built. The helpers below go through the finger and the windows where the player would,
// and straight to the game values where only the stock matters.
class Orders : public testing::Test {
protected:
    // With the gems question switched off, a tap that costs gems pays at once. The tests count on
    // it: skipping the airship's absence costs 5 gems without a second tap. Skipping the wait for
    // an order asks all the same.
    Orders() {
        game.PlayAsNew();
        Context::Managers()->UserManager->Settings().SetGemsConfirmationEnabled(false);
    }

    // Taps through the steps of a building, whatever they cost.
    MapObjectBase& Restore(const std::string& type) {
        // The result is used without a check, so the type must name an object that is already on
        // the map.
        MapObjectBase* object = game.Data().TryGet(type);
        finger.LookAt(*object);
        finger.Wait(0.5);
        // Two steps must bring the building from ruin to finished, as the check after the loop
        // demands. The stock is filled anew in each step, since the first may have used it up.
        // What isn't spent stays with the player, so a test that needs an empty stock has to take
        // it away afterwards.
        for (int step = 0; step < 2; ++step) {
            for (const GameValue value :
                 {GameValue::Resource_1001, GameValue::Resource_1002, GameValue::Resource_3001,
                  GameValue::Resource_3002, GameValue::Resource_3003})
                Give(value, 9);
            finger.Tap(Finger::On(*object));
            EXPECT_EQ(Windows().CurrentType(), UI_Window_UpgradeMapObject);
            finger.Tap(
                Finger::On(*ViewOf<WindowUpgradeMapObjectView>(UI_Window_UpgradeMapObject).CompleteButton));
            // Gives the step time to end, for the next round taps the same building again and
            // expects the upgrade window.
            finger.Wait(4);
        }
        EXPECT_TRUE(object->IsReconstructed());
        return *object;
    }
    // Taps halfway between the foot of the object and the place of its tooltip, which suits people
    // as well as buildings: with the foot at height 2 and the tooltip at 6, the finger lands at 4.
    // The camera has to come to rest first, because the point on the screen is worked out from
    // where it stands.
    void Open(const std::string& type) {
        const MapObjectBase& object = *game.Data().TryGet(type);
        finger.LookAt(object);
        finger.Wait(0.5);
        const Vec2 middle = (object.GetTooltipPosition() + object.Object().WorldPosition()).XY() * 0.5f;
        finger.Tap(Camera::Main()->WorldToScreen(middle));
        finger.Wait(0.5);
    }
    // A negative amount takes away; the test of the ticks uses that to make a stock rise and fall.
    void Give(GameValue value, int amount) { Values().Add(value, amount, true); }
    // Tops up to the amount and takes nothing away: with 5 needed and 3 owned it gives 2, with 7
    // owned it gives 0. Called for several orders in turn it doesn't add them up. If one wants 5
    // and another 3 of the same thing, the player ends with 5, enough for either but not for both.
    void GiveWhatIsMissing(const ResourceAmountModel& amount) {
        Give(amount.Resource, std::max(amount.Amount - Values().Get(amount.Resource), 0));
    }
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    LocationOrderBoardHandler& Board() { return game.Locations().OrderBoard(); }
    LocationDeliveryHandler& Delivery() { return game.Locations().Delivery(); }
    // The cast isn't checked, so the view type must be the one that belongs to the window type.
    // The tests keep the reference while the window closes and opens again.
    template <class View>
    View& ViewOf(WindowType type) {
        return static_cast<View&>(Windows().Provider().TryGet(type)->View());
    }
    // Gives up after 20 rounds without failing by itself; a window that stays open shows in the
    // checks that follow. It returns at once if no window is open.
    void WaitForRewards() {
        for (int i = 0; i < 20 && Windows().CurrentType() != WindowType::None; ++i)
            finger.Wait(1);
    }
    // Both numbers count from zero, and one that is too high throws instead of reading past the
    // end. The stock is filled before the box is tapped, so that loading doesn't lead to the
    // purchase window.
    void Load(int crate, int box) {
        auto& view = ViewOf<WindowDeliveryView>(UI_Window_Delivery);
        const auto crates = view.Orders->Object().GetAllInChildren<WindowDeliveryOrderItem>();
        const auto boxes = crates.at(size_t(crate))->Object().GetAllInChildren<WindowDeliveryBoxItem>();
        GiveWhatIsMissing(boxes.at(size_t(box))->Data().RequiredResource);
        finger.Tap(Finger::On(*boxes.at(size_t(box))));
        const SceneObject& load = view.LoadButton->Object();
        const Rect area = load.Rectangle()->Area();
        // The point is worked out once and used for both touches. The second one therefore lands
        // on the same spot of the screen, whatever the first has changed there.
        const Vec2 edge = Camera::Ui().WorldToScreen(load.ToWorld({area.Center().X, area.Y + 10}));
        finger.Touch(edge, 0.1);
        finger.Tap(edge);  // one too many
    }

    // Optional so that a test can end the game and start another with emplace(). The new one takes
    // the same place in memory, so the reference below and the finger go on working with it. The
    // order of these members matters: the finger is built from the game and must be gone before
    // it.
    std::optional<PlayedGame> played{std::in_place};
    PlayedGame& game = *played;
    Finger finger{game};
    // Tests end by comparing its text with an empty one, so a complaint fails them even when all
    // the other checks hold.
    Complaints complaints;
};

// The stock is filled before the level rises, so the orders that come with the level find
// everything there already. They must be ready from the start, with no later change of the stock
// to wake them. An order that requires nothing is let off.
TEST_F(Orders, AreTickedAtOnceWhenThePlayerHasAll) {
    for (const GameValue value : ValuesOf<GameValue>())
        if (NameOf(value).starts_with("Resource_")) Give(value, 99);
    const size_t before = Board().Orders().size();
    game.SetLevel(20);  // brings more places
    ASSERT_GT(Board().Orders().size(), before);
    for (const OrderBoardData& order : Board().Orders())
        EXPECT_TRUE(order.IsReady || order.RequiredResources.empty());
}

// Follows one order from the missing resource to its successor. The resource goes at the tap, the
// board is back soon after, and the coins arrive last.
TEST_F(Orders, AreSentPaidAndReplaced) {
    Restore("Building_OrderBoard");
    ASSERT_EQ(game.Data().CountOf("OrderBoardWorker_1"), 1);
    const MapObjectBase& worker = *game.Data().TryGet("OrderBoardWorker_1");
    const Vec3 away = worker.Position() - game.Data().TryGet("Building_OrderBoard")->Position();
    EXPECT_LE(away.Length(), 3) << "a log lies in his place; farther away the merchant's bubble hides him";
    const SavedState saved = worker.GetData();
    EXPECT_EQ(saved.value().Find("Data")->value(), R"({"$id":"1"})") << "a record, though an empty one";
    ASSERT_EQ(Board().Orders().size(), 2u);
    // Restoring the board has left some of this resource over. It has to be down to nothing here,
    // or the first tap would send the order instead of offering a purchase.
    Values().Remove(GameValue::Resource_1001, 100);
    Open("Building_OrderBoard");
    ASSERT_EQ(Windows().CurrentType(), UI_Window_OrderBoard);
    auto& view = ViewOf<WindowOrderBoardView>(UI_Window_OrderBoard);
    finger.Tap(Finger::On(*view.SendButton));
    EXPECT_EQ(Windows().CurrentType(), UI_Window_CurrencyPurchase) << "what is missing can be bought";
    Engine::Input().Tap(Key::Escape);
    finger.Wait(1);

    // The order takes 2, so 3 leave exactly 1, which shows that it was paid for once. The tick
    // must be there without any waiting.
    Give(GameValue::Resource_1001, 3);
    EXPECT_TRUE(Board().Orders()[0].IsReady);
    const int coins = Values().Get(GameValue::Soft);
    finger.Tap(Finger::On(*view.SendButton));
    EXPECT_EQ(Values().Get(GameValue::Resource_1001), 1);
    // Long enough for the board to come back, too short for the coins to land; both checks below
    // depend on that.
    finger.Wait(0.6);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_OrderBoard) << "the next one need not wait";
    EXPECT_EQ(Values().Get(GameValue::Soft), coins) << "it is still on its way";
    WaitForRewards();
    EXPECT_EQ(Values().Get(GameValue::Soft), coins + 10);
    EXPECT_EQ(Board().Orders().size(), 2u);
    // The number of places stays the same, so only the number of the order tells that the first
    // place was filled again.
    EXPECT_NE(Board().Orders()[0].Order, 1) << "another one has its place";
    EXPECT_EQ(complaints.Text, "");
}

// The order that ends a quest may begin a story scene.
TEST_F(Orders, KeepTheirBoardClosedDuringAStory) {
    // The scene is built inside the callback, while the order is being completed, and not before.
    // It lasts until the end of the test, so the board has no reason to return.
    struct Story : Tracked {
        void Begin() { Scene.emplace(); }
        std::optional<TestScene> Scene;
    } story;
    Board().OnOrderCompleted.Add(on<&Story::Begin>(&story));
    Restore("Building_OrderBoard");
    Give(GameValue::Resource_1001, 3);
    Open("Building_OrderBoard");
    finger.Tap(Finger::On(*ViewOf<WindowOrderBoardView>(UI_Window_OrderBoard).SendButton));
    // Without this the loop below could pass for the wrong reason, with no order completed and no
    // story begun.
    ASSERT_TRUE(story.Scene);
    // Looks 20 times over 4 seconds. Without a story the board is back within 0.6 seconds, so one
    // that returned would be seen.
    for (int i = 0; i < 20; ++i) {
        finger.Wait(0.2);
        EXPECT_NE(Windows().CurrentType(), UI_Window_OrderBoard);
    }
    EXPECT_EQ(complaints.Text, "");
}

// Throws an order away twice: the first time the wait runs out for free, the second time it is cut
// short for gems.
TEST_F(Orders, CanBeThrownAway) {
    game.SetLevel(4);
    Restore("Building_OrderBoard");
    Open("Building_OrderBoard");
    auto& view = ViewOf<WindowOrderBoardView>(UI_Window_OrderBoard);
    finger.Tap(Finger::On(*view.DiscardButton));
    // The board chooses which order is thrown away, so the test looks for the removed one and
    // remembers its place as an index. The order in that place changes later on.
    const auto removed = std::ranges::find_if(Board().Orders(), &OrderBoardData::IsRemoved);
    ASSERT_NE(removed, Board().Orders().end());
    const int slot = int(removed - Board().Orders().begin());
    EXPECT_TRUE(view.WaitPanel->IsActive());

    // This question is asked even if such questions are switched off. It closes when the wait is over.
    const int gems = Values().Get(GameValue::Hard);
    finger.Tap(Finger::On(*view.SkipButton));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_GemsConfirmation);
    // The wait ends while the question is open. The order must be back, the question gone and no
    // gems spent.
    game.Step(Duration::Minutes(2));
    finger.Wait(2);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_OrderBoard);
    EXPECT_FALSE(Board().Orders()[size_t(slot)].IsRemoved);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems);

    // The same place is emptied again, and now the question is answered. Only this skip is paid
    // for, with 3 gems.
    finger.Tap(Finger::On(*view.DiscardButton));
    finger.Tap(Finger::On(*view.SkipButton));
    finger.Tap(Finger::On(*ViewOf<WindowGemsConfirmationView>(UI_Window_GemsConfirmation).ConfirmButton));
    EXPECT_FALSE(Board().Orders()[size_t(slot)].IsRemoved);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems - 3);
    EXPECT_EQ(complaints.Text, "");
}

// One visit from the first box to the departure, then a second one with vouchers. Coins come in
// two ways: for each box when it is loaded, and for full crates when the airship leaves.
TEST_F(Orders, FillTheAirship) {
    game.SetLevel(4);
    Restore("Building_DeliveryPlatform");
    EXPECT_EQ(game.Data().CountOf("DeliveryWorker_1"), 1);
    Open("Building_DeliveryPlatform");
    ASSERT_EQ(Windows().CurrentType(), UI_Window_Delivery);
    auto& view = ViewOf<WindowDeliveryView>(UI_Window_Delivery);
    const int coins = Values().Get(GameValue::Soft);
    Load(0, 0);
    EXPECT_GT(Values().Get(GameValue::Soft), coins) << "each box is paid for at once";
    // The first crate holds two boxes, so this one completes it. The third crate gets just one box
    // below and remains unfinished.
    Load(0, 1);
    EXPECT_EQ(Delivery().CompletedProposes(), 1);
    Load(2, 0);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Delivery) << "a tap too many doesn't send it off";
    // The last box hasn't been loaded yet. With it chosen, the counter must follow the stock while
    // the window is open.
    const auto* other = view.Orders->Object().GetAllInChildren<WindowDeliveryBoxItem>().back();
    finger.Tap(Finger::On(*other));
    const std::string counter = view.ResourceCounter->Text();
    Give(other->Data().RequiredResource.Resource, 1);  // which was on its way
    EXPECT_NE(view.ResourceCounter->Text(), counter);
    const int owned = Values().Get(GameValue::Hard);
    // Taken before the first tap, as the purchase window then opens over the button. The second
    // and third tap fall on that window and must not buy anything.
    const Vec2 load = Finger::On(*view.LoadButton);
    for (int tap = 0; tap < 3; ++tap)
        finger.Tap(load);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_CurrencyPurchase);
    EXPECT_EQ(Values().Get(GameValue::Hard), owned) << "whoever goes on tapping has not read the question";
    Windows().Close();

    // Two crates aren't full, so the airship asks before it leaves.
    finger.Tap(Finger::On(*view.DeliveryButton));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_DeliveryConfirmation);
    // Read after the boxes have been paid for, so the 40 coins below are for the full crate alone.
    // The single box in the third crate adds nothing.
    const int before = Values().Get(GameValue::Soft);
    finger.Tap(
        Finger::On(*ViewOf<WindowDeliveryConfirmationView>(UI_Window_DeliveryConfirmation).ApplyButton));
    WaitForRewards();
    EXPECT_EQ(Values().Get(GameValue::Soft), before + 40) << "for one of three crates";
    EXPECT_TRUE(Delivery().IsOrderOnCooldown());

    Open("Building_DeliveryPlatform");
    EXPECT_TRUE(view.AwayPanel->IsActive());
    const int gems = Values().Get(GameValue::Hard);
    // The 5 gems go without a question, since the fixture has switched it off, and the next
    // airship can be loaded at once.
    finger.Tap(Finger::On(*view.SkipButton));
    EXPECT_EQ(Values().Get(GameValue::Hard), gems - 5);
    EXPECT_TRUE(view.LoadPanel->IsActive());

    // Loads the boxes with vouchers, whatever they ask for.
    Give(Delivery().BoosterResourceType(), 20);
    // The last argument chooses vouchers as payment. Every box must accept one, which fills all
    // the crates and lets the airship go without asking.
    for (int crate = 0; crate < 3; ++crate) {
        for (size_t box = 0; box < Delivery().DeliveryProposes()[size_t(crate)].ItemsData.size(); ++box)
            EXPECT_TRUE(Delivery().CompleteOrder(crate, int(box), true));
    }
    EXPECT_FALSE(Delivery().CompleteOrder(0, 0, true)) << "nobody pays for a box twice";
    finger.Tap(Finger::On(*view.DeliveryButton));
    EXPECT_TRUE(Delivery().IsOrderOnCooldown()) << "a full one needs no question";
    WaitForRewards();
    EXPECT_EQ(complaints.Text, "");
}

// An airship stays 20 minutes and is away for 3, so after 25 the next one has been here for 2. The
// question was about the one before, and answering it now would send off the wrong one.
TEST_F(Orders, CloseTheQuestionWhenTheAirshipHasLeft) {
    game.SetLevel(4);
    Restore("Building_DeliveryPlatform");
    Open("Building_DeliveryPlatform");
    finger.Tap(Finger::On(*ViewOf<WindowDeliveryView>(UI_Window_Delivery).DeliveryButton));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_DeliveryConfirmation);
    game.Step(Duration::Minutes(25));  // it has left, and another one has come
    finger.Wait(1);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Delivery);
}

// The timetable must run on while nobody plays, counted from when things were due and not from
// when the player returns.
TEST_F(Orders, KeepTheTimetableOfTheAirship) {
    game.SetLevel(4);
    Restore("Building_DeliveryPlatform");
    const Duration active = Duration::Minutes(20), away = Duration::Minutes(3);
    const DateTime first = Delivery().Data().DeliveryCreateStartTime;
    game.Clock->SetLocalOffset(Duration::Hours(12));  // nobody is woken up at night
    // Plans the notifications anew at each call, so the count fits the state and the clock of that
    // moment.
    const auto reminds = [&](LocalNotificationType type) {
        return std::ranges::count(PlanLocalNotifications(Delivery()), type, &LocalNotificationData::Type);
    };
    EXPECT_EQ(reminds(LocalNotificationType::DeliverySent), 1);
    // Moves the clock without letting the game run, then loads it again, as if the player had been
    // away for that time. Returns how far the saved start has moved since the first one.
    const auto after = [&](Duration time) {
        game.Clock->Advance(time);
        game.Reload();
        return Delivery().Data().DeliveryCreateStartTime - first;
    };
    // After 21 minutes the start has moved by 20, not 21: it now marks when the airship left.
    // During the absence the same field holds the start of the absence.
    EXPECT_EQ(after(active + Duration::Minutes(1)), active);
    EXPECT_TRUE(Delivery().IsOrderOnCooldown());
    EXPECT_EQ(reminds(LocalNotificationType::DeliverySent), 0);
    EXPECT_EQ(reminds(LocalNotificationType::DeliveryCountdown), 1);
    // Now 24 minutes have passed and the absence ended at 23, but the game hasn't been loaded
    // again and still holds the old state. A reminder for a moment gone by must not be planned.
    game.Clock->Advance(Duration::Minutes(3));
    EXPECT_EQ(reminds(LocalNotificationType::DeliveryCountdown), 0) << "it has come, and nobody was there";
    // Loads again without moving the clock. The new visit starts at 20 + 3 = 23 minutes, although
    // it is noticed at 24.
    EXPECT_EQ(after({}), active + away);
    EXPECT_FALSE(Delivery().IsOrderOnCooldown());
    const int deliveries = Delivery().Data().AnalyticsDeliveryId;
    const Duration year = Duration::Days(365);
    // The start may lag behind a full year by one round of 23 minutes at most. A year holds more
    // than 22,000 such rounds, yet the number of the delivery rises by just one.
    EXPECT_LE(year - active - away, after(year));
    EXPECT_EQ(Delivery().Data().AnalyticsDeliveryId, deliveries + 1) << "those in between are left out";
}

TEST_F(Orders, TheCaptainFliesWithHisAirship) {
    game.SetLevel(4);
    Restore("Building_DeliveryPlatform");
    finger.Wait(3);
    // He is faded out and in again, not taken off the map, so the same figure can be watched
    // throughout: an alpha of 1 is there, 0 is gone.
    const Figure& captain = *game.Data().TryGet("DeliveryWorker_1")->Object().GetInChildren<Figure>();
    EXPECT_EQ(captain.GetTint().A, 1);
    // Up to 21 minutes in steps of a second, one more than the airship stays. The loop stops as
    // soon as it has left, so that the fading can be seen from its beginning.
    for (int i = 0; i < 21 * 60 && !Delivery().IsOrderOnCooldown(); ++i)
        game.Step(Duration::Seconds(1));
    ASSERT_TRUE(Delivery().IsOrderOnCooldown()) << "nobody has sent it";
    finger.Wait(5);
    EXPECT_EQ(captain.GetTint().A, 0);
    // Four minutes are enough for an absence of three.
    for (int i = 0; i < 4 * 60 && Delivery().IsOrderOnCooldown(); ++i)
        game.Step(Duration::Seconds(1));
    finger.Wait(2);
    EXPECT_EQ(captain.GetTint().A, 1);
    Open("DeliveryWorker_1");
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Delivery);
}

TEST_F(Orders, TheAirshipTakesTapsWhileItIsHere) {
    game.SetLevel(4);
    const SceneObject& airship =
        Restore("Building_DeliveryPlatform").Object().GetInChildren<DeliveryAirship>()->Object();
    // Finds the balloon anew at each call, from a point in the airship's own coordinates, and
    // brings the camera there first. It closes what the tap has opened, so that the next call
    // starts with an empty screen.
    const auto tapBalloon = [&] {
        const Vec2 balloon = airship.ToWorld(Vec2{-0.75f, 0});  // beside the mast
        Camera::Main()->Object().SetWorldPosition(balloon);
        finger.Wait(5);
        finger.Tap(Camera::Main()->WorldToScreen(balloon));
        const WindowType opened = Windows().CurrentType();
        Windows().CloseAll();
        return opened;
    };
    EXPECT_EQ(tapBalloon(), UI_Window_Delivery);
    // Waits for the departure first, then for the return. The limit of 21 minutes covers the
    // longer of the two.
    for (const bool isAway : {true, false}) {
        for (int i = 0; i < 21 * 60 && Delivery().IsOrderOnCooldown() != isAway; ++i)
            game.Step(Duration::Seconds(1));
        finger.Wait(3);
        // Compares two truths: the window must open when the airship is here and must stay shut
        // when it is away.
        EXPECT_EQ(tapBalloon() == UI_Window_Delivery, !isAway);
    }
}

// The tick shows that an order can be sent, whatever other signs come and go beside it.
TEST_F(Orders, TicksStayOverTheBoard) {
    game.SetLevel(20);
    const MapObjectBase& board = Restore("Building_OrderBoard");
    finger.Wait(1);
    // A sign with no width isn't shown, so the width tells whether anything hangs over the board.
    const auto isTicked = [&] { return Context::Managers()->TooltipManager->AreaOver(board)->Width > 0; };
    const auto give = [&] {
        for (const OrderBoardData& order : Board().Orders())
            for (const ResourceAmountModel& required : order.RequiredResources)
                GiveWhatIsMissing(required);
        finger.Wait(0.2);
    };
    give();
    ASSERT_TRUE(isTicked());
    // Ruins change their signs with what the player has.
    for (int i = 0; i < 3; ++i) {
        // The ruins stand in a row at 9, 12 and 15, so that none covers another.
        MapObjectBase* ruin =
            game.Data().CreateAndApplyNewMapObject("Building_Craft_3", {13, float(9 + 3 * i)}, 0, false);
        finger.Wait(0.1);
        EXPECT_GT(Context::Managers()->TooltipManager->AreaOver(*ruin)->Width, 0) << "it says what it needs";
        // Adds 50 and takes them away again. The ruin's sign changes with the stock, which ends as
        // it was.
        for (const int amount : {50, -50}) {
            Give(GameValue::Resource_3001, amount);
            finger.Wait(0.1);
        }
        // The ruin is built up and needs its sign no more. Removing that one must leave the tick
        // over the board alone.
        ruin->UpgradeToState(2, {}, true);
        give();
        EXPECT_TRUE(isTicked()) << i;
    }
    // The notes on the board are ticked as well, whatever was saved with them.
    for (OrderBoardData& order : Board().Data().OrderData)
        order.IsReady = false;
    // The ticks were cleared in the saved data just before, so they can only come back if loading
    // works them out again from the stock.
    game.Reload();
    EXPECT_TRUE(game.Data()
                    .TryGet("Building_OrderBoard")
                    ->Object()
                    .GetInChildren<OrderBoardItem>()
                    ->Object()
                    .FindBelow("_checkmark")
                    ->IsActive());
}

// What hangs over the map is for a player who is free to go there.
TEST_F(Orders, SignsOverBuildingsHideWhileTheMapIsBusy) {
    using enum LocationInputHandlerState;
    game.SetLevel(20);
    const MapObjectBase& board = Restore("Building_OrderBoard");
    const MapObjectBase& ruin =
        *game.Data().CreateAndApplyNewMapObject("Building_Craft_3", {13, 9}, 0, false);
    for (const OrderBoardData& order : Board().Orders())
        for (const ResourceAmountModel& required : order.RequiredResources)
            GiveWhatIsMissing(required);
    finger.Wait(0.2);
    // One character for the board and one for the ruin, in this order: "+-" would mean that only
    // the board shows its sign.
    const auto seen = [&] {
        std::string result;
        for (const MapObjectBase* object : {&board, &ruin})
            result += Context::Managers()->TooltipManager->AreaOver(*object)->Width > 0 ? '+' : '-';
        return result;
    };
    LocationInputHandler& input = game.Locations().Input();
    for (const LocationInputHandlerState state : {Block, EditBuilding, Planting}) {
        EXPECT_EQ(seen(), "++");
        input.SetState(state, game.Data().TryGet("Decor_2"));
        // Checked without waiting, so the signs must go the moment the state changes. On the way
        // back they are given 0.1 seconds.
        EXPECT_EQ(seen(), "--") << NameOf(state);
        // Nor does a tap reach what isn't seen.
        finger.LookAt(board);
        finger.Wait(0.5);
        // Aims a little above the tooltip's position, where the sign would be, and not at the
        // building itself.
        finger.Tap(Camera::Main()->WorldToScreen(board.GetTooltipPosition().XY() + Vec2{0, 0.3f}));
        EXPECT_EQ(Windows().CurrentType(), WindowType::None) << NameOf(state);
        input.SetState(Normal);
        finger.Wait(0.1);
    }
    // The loop looks for the signs at the start of each round, so the return from the last state
    // is checked here.
    EXPECT_EQ(seen(), "++");
}

// The airship has left without the player, and the game ends at any moment while he gets his reward.
TEST_F(Orders, PayOnceForAnAirshipThatLeftByItself) {
    game.SetLevel(4);
    Restore("Building_DeliveryPlatform");
    for (const DeliveryItemData& item : Delivery().DeliveryProposes()[0].ItemsData)
        GiveWhatIsMissing(item.RequiredResource);
    // Both boxes of the first crate are paid for with resources. One full crate is what makes a
    // reward due when the airship leaves after 20 minutes.
    Delivery().CompleteOrder(0, 0, false);
    Delivery().CompleteOrder(0, 1, false);
    game.Step(Duration::Minutes(21));
    // Counts the coins in the fly buffer too, so the sum doesn't depend on how far they have
    // flown.
    const auto coins = [&] { return Values().GetWithFlyBuffer(GameValue::Soft); };
    const int before = coins();
    // The phone's clock may be wrong.
    ServerTimeData& time = Context::Managers()->NetManager->Time().Data();
    time.IsConfirmed = false;
    // While the time isn't confirmed the reward is held back but not lost: the delivery still
    // counts as completed afterwards.
    EXPECT_FALSE(Delivery().TryShowDelayedReward());
    time.IsConfirmed = true;
    EXPECT_TRUE(Delivery().IsDeliveryCompleted());

    // Saved before the killer listens, so the disk already holds the loaded crate and the unpaid
    // reward when the first copy is made.
    Context::Managers()->StorageManager->SaveToDisk();
    Killer killer;
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));
    Open("Building_DeliveryPlatform");
    ASSERT_EQ(Windows().CurrentType(), UI_Window_DelayedReward);
    // The claim is used up when the window opens, before the player closes it. From here on the
    // reward must survive in some other form, or a game that ended now would lose it.
    EXPECT_FALSE(Delivery().IsDeliveryCompleted());
    // Strikes by hand as well, once with the window open and once after the rewards, so that these
    // moments count even if nothing is saved then.
    killer.Strike();
    Engine::Input().Tap(Key::Escape);
    WaitForRewards();
    killer.Strike();
    EXPECT_EQ(coins(), before + 40);
    for (int i = 1; i < killer.Copies; ++i) {
        // The old game ends here and a new one takes its place. The copy has to be put back before
        // Play() so that the game starts from it.
        played.emplace();
        killer.PutBack(i, game.DataFolder);
        game.Play();
        finger.Wait(0.1);
        // The answer is ignored on purpose: some copies still owe the reward and others have it
        // already. Either way the sum must come to 40 more, neither 0 nor 80.
        Delivery().TryShowDelayedReward();
        WaitForRewards();
        ASSERT_EQ(coins(), before + 40) << "after copy " << i << " of " << killer.Copies;
    }
}

// Stands outside the fixture and sets up its own game, so the gems question keeps its usual
// setting here.
TEST(Services, ARuinBecomesAHouseAndAHatchLeadsToItsIsland) {
    PlayedGame game;
    Finger finger(game);
    Complaints complaints;
    game.PlayAsNew();
    game.SetLevel(6);
    AllGameValuesHandler& values = Context::Managers()->GameValuesManager->All();
    // The island's own buildings still lie in fog.
    const auto restore = [&](const char* type, Vec3 place, int steps) {
        // The reference turns false when the building is gone, which is how the test below sees
        // that the ruin was replaced. Within the loop the building must still exist at each step.
        const Ref<MapObjectBase> building = game.Data().CreateAndApplyNewMapObject(type, place, 0, false);
        for (int i = 0; i < steps; ++i) {
            for (const GameValue value : {GameValue::Resource_3001, GameValue::Resource_1005})
                values.Add(value, 9, true);
            // Calls the building directly, so the camera needn't look at it.
            building->OnPointerUp(nullptr);
            finger.Wait(0.6);
            WindowsProvider& windows = Context::Managers()->WindowsManager->Provider();
            finger.Tap(Finger::On(
                *static_cast<WindowUpgradeMapObjectView&>(windows.TryGet(UI_Window_UpgradeMapObject)->View())
                     .CompleteButton));
            finger.Wait(4);
        }
        return building;
    };
    const int houses = game.Data().CountOf("Building_Worker_1");
    EXPECT_FALSE(restore("Building_EvolutionWorker_1", {14, 10}, 1));
    EXPECT_EQ(game.Data().CountOf("Building_Worker_1"), houses + 1) << "a ruin becomes a house";

    const auto hatch = restore("Building_Portal_6001", {14, 14}, 1);
    hatch->OnPointerUp(nullptr);
    finger.Wait(0.5);
    EXPECT_EQ(game.Locations().Loader().LoadedLocation(), LocationType::Location_01) << "it is still locked";
    LocationManagementHandler& places = game.Locations().Management();
    places.UnlockLocation(LocationType::Location_02);
    // Writes the status straight into the saved data, so that one hatch can be tried both closed
    // and opened.
    const auto setStatus = [&](LocationManagementStatus status) {
        places.Data().ManagementData[NameOf(LocationType::Location_02)].Status = status;
    };
    setStatus(LocationManagementStatus::Closed);
    hatch->OnPointerUp(nullptr);
    finger.Wait(0.5);
    EXPECT_FALSE(game.States().Transitioning()) << "nobody travels to a closed island";
    // The player is told why nothing happens: a tooltip appears where the journey would have
    // begun.
    EXPECT_TRUE(Context::Managers()->TooltipManager->IsTooltipsExist());
    setStatus(LocationManagementStatus::Opened);
    game.Load([&] { hatch->OnPointerUp(nullptr); });
    EXPECT_EQ(game.Locations().Loader().LoadedLocation(), LocationType::Location_02);
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Orders, WorkersCanBeHiredForGems) {
    game.SetLevel(3);
    Restore("Building_Worker_1");
    EXPECT_EQ(Values().Get(GameValue::Workers), 3);
    EXPECT_EQ(Values().Get(GameValue::WorkersTotal), 3);
    Open("Building_Worker_1");
    EXPECT_EQ(Windows().CurrentType(), UI_Window_WorkersBuilding);
    Windows().CloseAll();

    const auto& packs = Context::Managers()->DesignModelManager->GameObjectsSettings.Settings()->WorkersShop;
    // The settings are constant for those who read them, hence the cast. It must happen before the
    // shop opens, as the label of the fourth pack is checked against these 10 days.
    const_cast<WorkersShopItem&>(*packs[3]).ActivePeriod = Duration::Days(10);
    Windows().Open(UI_Window_WorkerShop, std::make_shared<WindowWorkerShopData>(
                                             GameValue::Workers, game.Data().TryGet("Building_Craft_1")));
    finger.Wait(1);
    auto& view = ViewOf<WindowWorkerShopView>(UI_Window_WorkerShop);
    const auto cells = view.Scroller->Object().GetAllInChildren<WindowWorkerShopCell>();
    ASSERT_EQ(cells.size(), 4u);
    EXPECT_EQ(cells[3]->Object().FindBelow("_workersDuration")->Get<Label>()->Text(), "10d");
    const int gems = Values().Get(GameValue::Hard);
    // The second pack brings 2 workers to the 3 already there and costs 15 gems. The shop closes
    // after the purchase.
    finger.Tap(Finger::On(*cells[1]->Object().GetInChildren<Button>()));
    EXPECT_EQ(game.Locations().Workers().WorkersCount(GameValue::Workers), 5);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems - 15);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    // Outlasts the hired pair's time, so only the player's own 3 remain.
    game.Step(Duration::Minutes(31));
    finger.Wait(2);
    EXPECT_EQ(game.Locations().Workers().WorkersCount(GameValue::Workers), 3) << "their time is over";

    Restore("Building_Craft_1");
    // With no worker free, the button in the building leads to the shop.
    Values().Remove(GameValue::Workers, 3);
    Open("Building_Craft_1");
    const Vec2 more = Finger::On(*ViewOf<WindowCraftBuildingView>(UI_Window_Craft).WorkersButton);
    finger.Tap(more);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_WorkerShop);
    // The same spot again, now with the shop open over it. Packs are sold without a question here,
    // so a hasty second tap would cost gems if one lay under the finger.
    finger.Tap(more);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems - 15) << "nobody asks, so no pack may lie there";
    EXPECT_EQ(complaints.Text, "");
}

}  // namespace
}  // namespace game
