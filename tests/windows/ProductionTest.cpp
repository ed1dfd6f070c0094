// The workshops and their windows, worked with one finger.
#include <cmath>
#include <optional>

#include "core/data/StorageManager.h"
#include "location/Finger.h"
#include "location/player/LocationWorkersHandler.h"
#include "location/view/LocationHideModeHandler.h"
#include "mapobjects/production/MapObjectBuildingTreasure.h"
#include "mapobjects/production/ProductionEnd.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "support/Killer.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/bank/WindowBank.h"
#include "windows/location/WindowUpgradeMapObject.h"
#include "windows/production/WindowCraftBuilding.h"
#include "windows/production/WindowExchange.h"
#include "windows/production/WindowMapObjectProductSpeedUp.h"

namespace game {
namespace {

using enum WindowType;

// Plays through orders, pick-ups, exchanges, skipped waits and treasures in a running game and
// compares stock, workers and windows with what a player should find. The fixture starts a new
// game before a test body runs; a test then restores a building, hands out materials and acts
// through the finger, or calls the building directly where no window matters. Time passes through
// the finger's waits and the game's steps, while Close moves the clock and reloads. Pointers to
// buildings are fetched again through Find after a reload. Many tests end by expecting that no
// complaints were gathered on the way.
class Production : public testing::Test {
protected:
    // The members are initialised before this body runs, so the game and the finger already exist
    // when Begin uses them.
    Production() { Begin(); }

    void Begin() {
        game.PlayAsNew();
        // Purchases in gems have to go through without a question in between:
        // SellsSlotsAndSkipsWaits taps a buy button once and compares the balance straight after.
        Context::Managers()->UserManager->Settings().SetGemsConfirmationEnabled(false);
    }

    // A building of this type that has been restored.
    template <class Kind>
    Kind& Restored(const std::string& type) {
        // The type must be on the map, because the result is used without a test for null. The
        // view is moved only after the upgrade, so a caller can tap the restored building at once.
        MapObjectBase* object = game.Data().TryGet(type);
        object->UpgradeToState(2, {}, true);
        finger.LookAt(*object);
        return dynamic_cast<Kind&>(*object);
    }
    template <class Kind>
    Kind& Find(const std::string& type) {
        // A building of another class throws std::bad_cast here instead of giving a wrong
        // reference. What is returned serves until the next reload; after that the tests ask
        // again.
        return dynamic_cast<Kind&>(*game.Data().TryGet(type));
    }
    void Give(GameValue value, int amount) { Values().Add(value, amount, true); }
    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    int Workers() { return game.Locations().Workers().WorkersCount(GameValue::Workers); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    template <class View>
    View& ViewOf(WindowType type) {
        // This cast is unchecked, unlike the one in Find: View has to be the class that belongs to
        // the window type, and the provider must already have that window.
        return static_cast<View&>(Windows().Provider().TryGet(type)->View());
    }
    // Out of the list and into the next free slot.
    void Order(int product) {
        // Needs the craft window to be open. The drag starts at the product's icon and ends 220
        // units above it, where the slots are. Nothing is returned, since an order may be refused;
        // callers look at the slots or the stock to learn what became of it.
        const Vec2 from =
            Finger::On(ViewOf<WindowCraftBuildingView>(UI_Window_Craft).Products->CellAt(product)->Icon());
        finger.Drag({from, from + Vec2{0, 220}});
    }
    // Closes the game for `seconds`.
    void Close(double seconds) {
        // The clock moves before the reload, so the game finds the time already gone when it loads
        // and has to catch up on it. The other way round, it would load with no time passed.
        game.Clock->Advance(Duration::Seconds(seconds));
        game.Reload();
    }

    // Held in an optional so that a test can throw the whole game away and build another in the
    // same place. The reference below and the finger made from it then go on with the new game,
    // which LosesNothingWhenTheGameIsKilled relies on.
    std::optional<PlayedGame> played{std::in_place};
    PlayedGame& game = *played;
    Finger finger{game};
    Complaints complaints;
};

TEST_F(Production, MakesOneThingAfterTheOtherWhileTheGameIsClosed) {
    // A pointer and not a reference, because it has to be set again after each Close below.
    auto* carpentry = &Restored<MapObjectBuildingCraft>("Building_Craft_1");
    Give(GameValue::Resource_1001, 5);
    finger.Tap(Finger::On(*carpentry));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_Craft);
    Order(0);
    EXPECT_EQ(Workers(), 1);
    Order(0);
    EXPECT_EQ(Workers(), 1) << "the same worker makes both";
    // Planks cost two logs, so two orders leave 5 - 4 = 1. The third order finds both slots taken
    // and must change nothing.
    EXPECT_EQ(Values().Get(GameValue::Resource_1001), 1);
    Order(0);
    EXPECT_EQ(carpentry->ResourcesOnCraft().size(), 2u) << "there were two slots";

    Close(13);
    carpentry = &Find<MapObjectBuildingCraft>("Building_Craft_1");
    EXPECT_EQ(carpentry->GetReadyProducts(), std::vector{GameValue::Resource_3001});
    EXPECT_EQ(carpentry->ResourcesOnCraft(), std::vector{GameValue::Resource_3001});
    // The second run has to start at the moment the first one ended, not at the reload. A fresh
    // run has about 9 seconds left, which is over the 7 allowed here; one that began while the
    // game was closed has already used up part of that.
    EXPECT_NEAR(carpentry->GetTimeLeft(), 4, 3) << "counted from when the first one was due";
    EXPECT_TRUE(carpentry->IsInUse());
    EXPECT_FALSE(carpentry->IsCanBeSold());
    Close(60);
    carpentry = &Find<MapObjectBuildingCraft>("Building_Craft_1");
    EXPECT_EQ(Workers(), 2);

    finger.LookAt(*carpentry);
    finger.Tap(Finger::On(*carpentry));
    EXPECT_EQ(carpentry->GetReadyProducts().size(), 1u) << "each tap takes one";
    // Two products were ready and the tap above took one, so this quick touch takes the last and
    // the tap after it meets an empty workshop. That tap must not open the craft window on a
    // player who was merely collecting.
    finger.Touch(Finger::On(*carpentry), 0.1);
    finger.Tap(Finger::On(*carpentry));  // in a hurry
    EXPECT_EQ(Windows().CurrentType(), None);
    // Collected products fly to the stock first and are counted there when they land, hence the
    // wait before the comparison.
    finger.Wait(3);
    EXPECT_EQ(Values().Get(GameValue::Resource_3001), 2);
    EXPECT_FALSE(carpentry->IsInUse());
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Production, IsSeenToWorkAndToRest) {
    auto* mill = &Restored<MapObjectBuildingCraft>("Building_Craft_3");
    // Captures the pointer by reference, so after the reload it reads the sails of the newly found
    // mill.
    const auto angle = [&] { return mill->Object().FindBelow("sails")->LocalAngle(); };
    // Measuring takes 0.3 seconds of game time, which also brings the running order closer to its
    // end.
    const auto isTurning = [&] {
        const float before = angle();
        finger.Wait(0.3);
        return angle() != before;
    };
    // Brings its own ingredients and goes past the window, so neither stock nor dragging can spoil
    // the picture. The assertion leaves only this lambda, not the test.
    const auto order = [&] {
        Give(GameValue::Resource_2001, 2);
        ASSERT_TRUE(mill->TryAddCraft(
            GameValue::Resource_3051, [] {}, [](const auto&) {}, [] {}));
    };
    EXPECT_FALSE(isTurning());
    order();
    EXPECT_TRUE(isTurning());
    // No time passes between the two readings, so even turning sails must show the same angle. A
    // jump would mean that the second order had started the movement over.
    const float before = angle();
    order();
    EXPECT_NEAR(angle(), before, 0.01) << "more work doesn't start it again";

    LocationHideModeHandler& view = game.Locations().HideMode();
    // Two changes hide the buildings and bring them back; the turning has to survive that.
    view.ChangeState();
    view.ChangeState();
    EXPECT_TRUE(isTurning()) << "it was only out of sight";
    Close(5);
    mill = &Find<MapObjectBuildingCraft>("Building_Craft_3");
    EXPECT_TRUE(isTurning());

    finger.Wait(20);
    EXPECT_EQ(mill->GetReadyProducts().size(), 2u);
    EXPECT_FALSE(isTurning());
    // std::remainder measures the distance to the nearest quarter turn on either side: 359.99
    // gives -0.01, where fmod would give 89.99 and fail. A quarter turn counts as rest because it
    // leaves the sails looking the same.
    EXPECT_NEAR(std::remainder(angle(), 90), 0, 0.01) << "it comes to rest as it stands in a finished mill";
    // Two finished products still lie in the mill here, and the order is expected to succeed all
    // the same: what is ready takes up no slot.
    order();
    finger.Wait(0.1);
    EXPECT_NEAR(std::remainder(angle(), 90), 0, 5) << "and goes on from there";
    EXPECT_TRUE(isTurning());
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Production, ExplainsWhatItMakesUntilTheNextTap) {
    finger.Tap(Finger::On(Restored<MapObjectBuildingCraft>("Building_Craft_1")));
    auto& view = ViewOf<WindowCraftBuildingView>(UI_Window_Craft);
    const Vec2 planks = Finger::On(view.Products->CellAt(0)->Icon());
    const auto isExplained = [&] { return view.Bubble->Object().IsActive(); };
    finger.Tap(planks);
    EXPECT_TRUE(isExplained());
    // Reads the label anew at each call, so it shows whether an open bubble follows the stock. The
    // text is what the player has, then what is needed, such as "1/2".
    const auto amount = [&] {
        const auto* row = view.Bubble->Object().GetInChildren<ItemBubbleRow>();
        return row->Object().FindBelow("_amount")->Get<Label>()->Text();
    };
    const int logs = Values().Get(GameValue::Resource_1001);
    EXPECT_EQ(amount(), std::to_string(logs) + "/2");
    // The bubble stays open while the stock grows, so the next check fails if the text is written
    // only on opening.
    Give(GameValue::Resource_1001, 1);  // which was on its way
    EXPECT_EQ(amount(), std::to_string(logs + 1) + "/2");
    finger.Tap(Finger::On(*view.Worker));
    EXPECT_FALSE(isExplained());

    // Held instead of tapped: the bubble then lasts as long as the finger stays down, while after
    // a tap it stays until the next one.
    Engine::Input().Press(planks);
    finger.Wait(1);
    EXPECT_TRUE(isExplained());
    // The bubble has been filled twice by now. Rows left over from the first time would make this
    // two.
    EXPECT_EQ(view.Bubble->Object().GetAllInChildren<ItemBubbleRow>().size(), 1u) << "again only wood";
    Engine::Input().Release(planks);
    finger.Wait(0.1);
    EXPECT_FALSE(isExplained()) << "it was only held";

    // A locked product tells what unlocks it, whether it is held, tapped or dragged.
    const Vec2 rope = Finger::On(view.Products->CellAt(2)->Icon());
    Engine::Input().Press(rope);
    finger.Wait(1);
    EXPECT_TRUE(isExplained());
    Engine::Input().Release(rope);
    finger.Wait(0.6);
    EXPECT_FALSE(isExplained());
    finger.Tap(rope);
    EXPECT_TRUE(isExplained());
    finger.Tap(Finger::On(*view.Worker));
    EXPECT_FALSE(isExplained());
    // The drag ends with the finger lifted, yet the explanation stays, as after a tap and unlike
    // after a hold.
    Order(2);
    EXPECT_TRUE(isExplained());
}

TEST_F(Production, MakesOnlyWhatIsDroppedIntoASlot) {
    auto& carpentry = Restored<MapObjectBuildingCraft>("Building_Craft_1");
    // With a high level and plenty of every resource, an empty slot below can only mean that
    // nothing was dropped, not that the order was refused.
    game.SetLevel(20);
    for (const GameValue value : ValuesOf<GameValue>())
        if (NameOf(value).starts_with("Resource_")) Give(value, 20);
    finger.Tap(Finger::On(carpentry));
    DraggableList& products = *ViewOf<WindowCraftBuildingView>(UI_Window_Craft).Products;
    const Vec2 first = Finger::On(products.CellAt(0)->Icon()),
               second = Finger::On(products.CellAt(1)->Icon());
    const Vec2 slot = first + Vec2{0, 220};
    // Carries the product to the slot in twelve moves with a game step after each, the last
    // exactly on the slot, and leaves the finger down. How the touch ends is up to the caller.
    const auto takeOut = [&] {
        Engine::Input().Press(first);
        for (int i = 1; i <= 12; ++i) {
            Engine::Input().Move(Lerp(first, slot, float(i) / 12));
            game.Step();
        }
        finger.Wait(1);
    };
    takeOut();
    // The touch is broken off above the slot. That is not a drop, although the product hangs in
    // the right place.
    finger.Interrupt();
    EXPECT_TRUE(carpentry.ResourcesOnCraft().empty()) << "nobody has put it there";
    takeOut();
    // A second finger touches another product while the first still holds planks. Its release must
    // neither drop those planks nor order the product beneath it.
    Engine::Input().Press(second, 1);
    finger.Wait(0.1);
    Engine::Input().Release(second, 1);
    finger.Wait(0.5);
    EXPECT_TRUE(carpentry.ResourcesOnCraft().empty()) << "one was only touched, the other is still held";
    Engine::Input().Release(slot);
    finger.Wait(0.5);
    EXPECT_EQ(carpentry.ResourcesOnCraft(), std::vector{GameValue::Resource_3001});
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Production, SellsSlotsAndSkipsWaits) {
    auto& carpentry = Restored<MapObjectBuildingCraft>("Building_Craft_1");
    Give(GameValue::Resource_1001, 4);
    Give(GameValue::Resource_4002, 2);
    finger.Tap(Finger::On(carpentry));
    auto& view = ViewOf<WindowCraftBuildingView>(UI_Window_Craft);
    const Vec2 slot = Finger::On(*view.BuySlotButton);
    // Both fingers are down before either is lifted, so the button gets two presses and two
    // releases for what must be one purchase.
    for (const int thumb : {0, 1})
        Engine::Input().Press(slot, thumb);
    finger.Wait(0.05);
    for (const int thumb : {0, 1})
        Engine::Input().Release(slot, thumb);
    finger.Wait(0.6);
    EXPECT_EQ(carpentry.CurrentCraftSlotAmount(), 3) << "two fingers buy no more than one";
    // A new game has 25 gems: the first slot costs 3, which leaves 22, and the second costs 6,
    // which leaves 16.
    EXPECT_EQ(Values().Get(GameValue::Hard), 22);
    // The button's place is asked for again, not taken from before, since the row has grown by a
    // slot.
    finger.Tap(Finger::On(*view.BuySlotButton));
    EXPECT_EQ(Values().Get(GameValue::Hard), 16) << "the next one costs more";

    Order(0);
    Order(0);
    const Vec2 skip = Finger::On(*view.Slots->Object().GetInChildren<WindowCraftActiveSlot>()->SkipButton);
    // Two touches in quick succession on the same spot. The first ends the running order and the
    // next one moves up; the second touch must not spend another skip on that one.
    finger.Touch(skip, 0.1);
    finger.Touch(skip, 0.6);  // in a hurry, but not for the next one
    EXPECT_EQ(Values().Get(GameValue::Resource_4002), 1);
    EXPECT_EQ(carpentry.ResourcesOnCraft().size(), 1u);
    EXPECT_NEAR(carpentry.GetTimeLeft(), 9, 1) << "the next one begins at once";
    finger.Wait(3);
    EXPECT_EQ(Values().Get(GameValue::Resource_3001), 1) << "it flies out of the open window";
    // The remaining order now stands where the first one was, so the old position still hits its
    // skip button.
    finger.Tap(skip);
    EXPECT_TRUE(carpentry.ResourcesOnCraft().empty());
    EXPECT_EQ(Values().Get(GameValue::Resource_4002), 0) << "the last one has its price, too";

    // Both skips and all four logs are spent. Two more logs allow one order, and skipping it
    // without the means has to lead to the bank.
    Give(GameValue::Resource_1001, 2);
    Order(0);
    finger.Tap(Finger::On(*view.Slots->Object().GetInChildren<WindowCraftActiveSlot>()->SkipButton));
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Bank);
    finger.Wait(1);
    EXPECT_TRUE(game.Locations().Hint().TooltipHint().IsPointing()) << "at the pack that has some";
    const Label& missing = *ViewOf<WindowBankView>(UI_Window_Bank).WantedText;
    EXPECT_NE(missing.Text().find("Ice cube"), std::string::npos) << missing.Text();
    // The wanted pack is on the Soft tab. The pointer has to go when the player turns to Hard and
    // come back with Soft, and a second tap on the same tab must not switch it off.
    for (const auto shown : {WindowBankTabType::Hard, WindowBankTabType::Soft}) {
        for (const Ref<ProductFilterView>& tab : ViewOf<WindowBankView>(UI_Window_Bank).Filters) {
            if (WindowBankTabType(tab->Type()) != shown) continue;
            for (int i = 0; i < 2; ++i)  // the second one changes nothing
                finger.Tap(Finger::On(*tab));
            EXPECT_TRUE(tab->Object().GetInChildren<Toggle>()->IsOn());
        }
        finger.Wait(1);
        EXPECT_EQ(game.Locations().Hint().TooltipHint().IsPointing(), shown == WindowBankTabType::Soft);
    }
    Windows().CloseAll();
    EXPECT_FALSE(game.Locations().Hint().TooltipHint().IsPointing());
    finger.Wait(1);
    // Opened directly this time, with nothing being sought. Text left from the earlier visit would
    // show here.
    Windows().Open(UI_Window_Bank, std::make_shared<WindowBankData>(WindowBankTabType::Soft));
    finger.Wait(1);
    EXPECT_EQ(ViewOf<WindowBankView>(UI_Window_Bank).WantedText->Text(), "") << "nothing is missing now";
    EXPECT_EQ(complaints.Text, "");
}

// The device's clock was a year ahead when it was ordered, and the server has put that right since.
TEST_F(Production, GoesOnWhenAWrongClockIsPutRight) {
    auto* carpentry = &Restored<MapObjectBuildingCraft>("Building_Craft_1");
    Give(GameValue::Resource_1001, 2);
    NetTime& time = Context::Managers()->NetManager->Time();
    // The order is placed under the wrong time on purpose, so its end lies a year too far ahead
    // once the time is put right. Without a correction, the time left would grow by that year.
    time.Parse(time.Utc() + Duration::Days(365));
    finger.Tap(Finger::On(*carpentry));
    Order(0);
    const int left = carpentry->GetTimeLeft();
    time.Parse(time.Utc() - Duration::Days(365));
    EXPECT_EQ(carpentry->GetTimeLeft(), left);
    Close(1);
    carpentry = &Find<MapObjectBuildingCraft>("Building_Craft_1");
    EXPECT_NEAR(carpentry->GetTimeLeft(), left - 1, 1) << "so it is saved";
    // With the second that passed above, left + 1 seconds have gone by, so rounding in the time
    // left can't keep the product from being ready.
    Close(left);
    EXPECT_EQ(Find<MapObjectBuildingCraft>("Building_Craft_1").GetReadyProducts().size(), 1u);
}

TEST_F(Production, TakesNothingForWhatItCannotMake) {
    auto& carpentry = Restored<MapObjectBuildingCraft>("Building_Craft_1");
    finger.Tap(Finger::On(carpentry));
    Order(0);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_CurrencyPurchase) << "what is missing can be bought";
    Engine::Input().Tap(Key::Escape);
    finger.Wait(1);

    Give(GameValue::Resource_1001, 2);
    // Both workers are sent off on some other job, so logs are at hand but nobody can use them.
    // The order must then take neither the logs nor gems.
    game.Locations().Workers().HireWorkers(Guid::New(), 2, GameValue::Workers);
    Order(0);
    EXPECT_TRUE(carpentry.ResourcesOnCraft().empty()) << "nobody is free";
    EXPECT_EQ(Values().Get(GameValue::Resource_1001), 2);
    EXPECT_EQ(Values().Get(GameValue::Hard), 25);

    const Vec2 planks =
        Finger::On(ViewOf<WindowCraftBuildingView>(UI_Window_Craft).Products->CellAt(0)->Icon());
    // The path goes up to the slot and back to the start before the finger lifts. Passing over a
    // slot is not enough.
    finger.Drag({planks, planks + Vec2{0, 220}, planks});
    EXPECT_TRUE(carpentry.ResourcesOnCraft().empty()) << "put back";
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Production, LosesNothingWhenTheGameIsKilled) {
    auto& carpentry = Restored<MapObjectBuildingCraft>("Building_Craft_1");
    Give(GameValue::Resource_1001, 6);
    // All that the player has, counted in driftwood: planks take two.
    const auto wood = [&] {
        // Looked up at each call, because the loop at the end replaces the game. An order moves
        // value but keeps the sum: after the first one it is 4 + 2 * 1 = 6. Planks in flight count
        // too, or a copy taken during the flight would seem to have lost them.
        const auto& building = Find<MapObjectBuildingCraft>("Building_Craft_1");
        const auto planks = building.ResourcesOnCraft().size() + building.GetReadyProducts().size();
        return Values().Get(GameValue::Resource_1001) +
               2 * (int(planks) + Values().GetWithFlyBuffer(GameValue::Resource_3001));
    };
    const auto crew = [&] {
        // Adds one for a worker who is busy at the workshop, so the sum is 2 whether or not
        // something is being made.
        return Workers() + !Find<MapObjectBuildingCraft>("Building_Craft_1").ResourcesOnCraft().empty();
    };
    // Puts a complete state on disk first, with the logs and the restored workshop in it, so that
    // even the earliest copy has what wood and crew count.
    Context::Managers()->StorageManager->SaveToDisk();
    Killer killer;
    // Strikes at every save from here on. The calls below add five more at moments between saves:
    // during an order, after a product is done and while one is in flight.
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));
    finger.Tap(Finger::On(carpentry));
    Order(0);
    killer.Strike();
    Order(0);
    finger.Wait(12);
    killer.Strike();
    Engine::Input().Tap(Key::Escape);
    finger.Wait(12);
    killer.Strike();
    finger.Tap(Finger::On(carpentry));
    killer.Strike();
    finger.Wait(3);
    killer.Strike();
    EXPECT_EQ(wood(), 6);
    EXPECT_EQ(Values().Get(GameValue::Resource_3001), 2);
    // Five copies come from the direct calls, so at least four must come from saves. Otherwise the
    // loop would hardly test anything.
    EXPECT_GT(killer.Copies, 8);

    for (int i = 0; i < killer.Copies; ++i) {
        // The old game is destroyed before the new one is built. The copy has to be in the folder
        // before Play reads it, and Play is used because PlayAsNew would start without it.
        played.emplace();
        killer.PutBack(i, game.DataFolder);
        game.Play();
        finger.Wait(0.1);
        ASSERT_EQ(wood(), 6) << "after copy " << i << " of " << killer.Copies;
        ASSERT_EQ(crew(), 2) << "after copy " << i << " of " << killer.Copies;
    }
}

// The price of a restoration is taken at its end. A workshop can't spend it before.
TEST_F(Production, SpendsNothingThatARestorationNeeds) {
    auto& carpentry = Restored<MapObjectBuildingCraft>("Building_Craft_1");
    MapObjectBase* board = game.Data().TryGet("Building_OrderBoard");
    Give(GameValue::Resource_1001, 3);
    finger.LookAt(*board);
    finger.Wait(1);
    finger.Tap(Finger::On(*board));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_UpgradeMapObject);
    const Vec2 build =
        Finger::On(*ViewOf<WindowUpgradeMapObjectView>(UI_Window_UpgradeMapObject).CompleteButton);
    // Pressed and released with single steps, so that the test gets to look while the restoration
    // is still running.
    Engine::Input().Press(build);
    game.Step();
    Engine::Input().Release(build);
    game.Step();
    ASSERT_TRUE(board->IsUpgrading());
    EXPECT_FALSE(carpentry.TryAddCraft(
        GameValue::Resource_3001, [] {}, [](const auto&) {}, [] {}));
    // The board needs two of the three logs. They already count as gone while it is being built,
    // and the one left is too few for planks. The same number after the end shows that they were
    // not taken twice.
    EXPECT_EQ(Values().Get(GameValue::Resource_1001), 1);
    finger.Wait(4);
    EXPECT_EQ(board->CurrentStateId(), 1);
    EXPECT_EQ(Values().Get(GameValue::Resource_1001), 1);
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Production, SwapsUntilTheScaleIsFull) {
    auto& shop = Restored<MapObjectBuildingExchange>("Building_Exchange_1");
    Give(GameValue::Resource_1004, 20);  // worth 8 of the 100 each
    finger.Tap(Finger::On(shop));
    ASSERT_EQ(Windows().CurrentType(), UI_Window_Exchange);
    auto& view = ViewOf<WindowExchangeView>(UI_Window_Exchange);
    const auto items = view.Items->Object().GetAllInChildren<WindowExchangeItem>();
    // The last argument asks each item for its value, so the search compares resources and not
    // items. The result is checked before it is used.
    const auto coral = std::ranges::find(items, GameValue::Resource_1004, &WindowExchangeItem::Value);
    ASSERT_NE(coral, items.end());
    const Vec2 at = Finger::On(**coral);
    finger.Tap(at);
    EXPECT_EQ(Values().Get(GameValue::Resource_1004), 19);
    // A press that is broken off after one step must not swap anything; otherwise an interruption
    // would cost a coral.
    Engine::Input().Press(at);
    game.Step();
    finger.Interrupt();
    EXPECT_EQ(Values().Get(GameValue::Resource_1004), 19);
    // Held down, it goes on until the building rests.
    Engine::Input().Press(at);
    finger.Wait(4);
    Engine::Input().Release(at);
    finger.Wait(3);
    // The tap took one and holding takes twelve more: 13 * 8 = 104. The scale fills at 100, the 4
    // above it stay for the next round, and the 7 corals left are untouched because the building
    // rests.
    EXPECT_EQ(Values().Get(GameValue::Resource_1004), 7);
    EXPECT_FLOAT_EQ(shop.ExchangeFillValue(), 4) << "what was too much stays";
    EXPECT_EQ(Values().Get(GameValue::Resource_2051), 2);
    EXPECT_TRUE(shop.IsCooldownTimerActive());

    Give(GameValue::Resource_4002, 1);
    finger.Tap(Finger::On(*view.SkipButton));
    EXPECT_EQ(Values().Get(GameValue::Resource_4002), 0);
    // One skip shortens the rest but doesn't end it. The 30 seconds waited below cover what
    // remains.
    EXPECT_LE(shop.GetTimeLeft(), 27) << "less than half of the minute is left";
    finger.Wait(30);
    EXPECT_FALSE(shop.IsCooldownTimerActive());
    finger.Tap({640, 700});
    EXPECT_EQ(Windows().CurrentType(), WindowType::None) << "a tap beside it closes it";
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Production, EmptiesATreasureBitByBit) {
    auto* galleon = &Restored<MapObjectBuildingTreasure>("Building_Treasure_2001");
    game.Reload();  // one that has stood there since the year 1
    galleon = &Find<MapObjectBuildingTreasure>("Building_Treasure_2001");
    finger.LookAt(*galleon);
    finger.Wait(1);
    const int coins = Values().Get(GameValue::Soft);
    // Three products are waiting and each tap takes one, worth 10 coins.
    for (int i = 0; i < 3; ++i)
        finger.Tap(Finger::On(*galleon));
    EXPECT_EQ(Values().Get(GameValue::Soft), coins + 30);
    EXPECT_TRUE(galleon->GetReadyProducts().empty());
    EXPECT_EQ(TimeUntilProductionEnds(game.Locations(), LocationType::Location_01), Duration())
        << "whoever leaves now is not called back a minute later";

    game.Reload();  // which doesn't stop the work
    galleon = &Find<MapObjectBuildingTreasure>("Building_Treasure_2001");
    finger.LookAt(*galleon);
    finger.Wait(1);
    finger.Tap(Finger::On(*galleon));
    EXPECT_EQ(Windows().CurrentType(), UI_Window_MapObjectProductSpeedUp);
    finger.Wait(21);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None) << "it closes when the wait is over";
    // Ten hours in a single step are far more than the galleon needs to fill up. It has to stop at
    // three products, which the 30 further coins below confirm.
    game.Step(Duration::Hours(10));
    game.Step(Duration::Seconds(1));
    EXPECT_EQ(galleon->GetTimeLeft(), -1) << "nothing is in the making";
    for (int i = 0; i < 3; ++i)
        galleon->CollectProducts();
    EXPECT_EQ(Values().Get(GameValue::Soft), coins + 60) << "it was at work all night";

    // When the galleon is used up, it leaves an anchor.
    for (int i = 0; i < 40 && game.Data().TryGet("Building_Treasure_2001"); ++i) {
        galleon->CollectProducts();
        game.Step(Duration::Seconds(21));
    }
    finger.Wait(0.1);
    EXPECT_EQ(Values().Get(GameValue::Soft), coins + 200);
    EXPECT_TRUE(game.Data().TryGet("Decor_8"));
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Production, OffersToSpeedUpOnlyWhatHasABooster) {
    const auto& design = Context::Managers()->DesignModelManager->GameObjectsSettings;
    const LinkedDocument::Opened open(*design.Settings().Document());
    const auto take = [](const Link<Resource>& booster) { const_cast<Link<Resource>&>(booster) = {}; };
    // The boosters go before a window is opened, so the views meet the changed settings from the
    // start.
    take(design.GetResourcesSettings("Resource_3001")->Booster);
    take(design.GetExchangeBuildingSettings("Building_Exchange_1")->Booster);
    take(design.GetTreasureBuildingSettings("Building_Treasure_2001")->Booster);

    Give(GameValue::Resource_1001, 4);
    finger.Tap(Finger::On(Restored<MapObjectBuildingCraft>("Building_Craft_1")));
    Order(0);
    const auto* slot = ViewOf<WindowCraftBuildingView>(UI_Window_Craft)
                           .Slots->Object()
                           .GetInChildren<WindowCraftActiveSlot>();
    EXPECT_FALSE(slot->SkipButton->Object().IsActive());
    Windows().CloseAll();

    finger.Tap(Finger::On(Restored<MapObjectBuildingExchange>("Building_Exchange_1")));
    EXPECT_FALSE(ViewOf<WindowExchangeView>(UI_Window_Exchange).SkipButton->Object().IsActive());
    Windows().CloseAll();

    auto& galleon = Restored<MapObjectBuildingTreasure>("Building_Treasure_2001");
    // Called directly, since the finger has no part in what is checked here: the window comes up,
    // but without its skip button.
    galleon.OnPointerUp(nullptr);
    finger.Wait(0.5);
    EXPECT_FALSE(ViewOf<WindowMapObjectProductSpeedUpView>(UI_Window_MapObjectProductSpeedUp)
                     .SkipButton->Object()
                     .IsActive());
    EXPECT_EQ(complaints.Text, "");
}

// The galleon has produced three times when a new limit allows no more, while the game is closed or in play.
TEST_F(Production, ATreasurePastALoweredCapacityLeavesItsDecoration) {
    const std::string type = "Building_Treasure_2001";
    const Vec3 place = game.Data().TryGet(type)->Position();
    DesignModelManager& design = *Context::Managers()->DesignModelManager;
    // The settings and the manager are fetched once and used after every reload in the loop, so
    // the test depends on both outliving a reload.
    auto& settings =
        const_cast<TreasureBuilding&>(*design.GameObjectsSettings.GetTreasureBuildingSettings(type));
    const struct {
        int Capacity, Waiting;
        bool IsReloaded;
    } cases[] = {{2, 0, true}, {3, 0, true}, {2, 0, false}, {2, 2, true}, {3, 1, false}};
    for (const auto& [capacity, waiting, isReloaded] : cases) {
        SCOPED_TRACE(testing::Message() << capacity << ' ' << waiting << ' ' << isReloaded);
        settings.ProductCapacity = 4;
        // Later lookups go by this id, because a reload leaves no use for the old pointer and the
        // type alone would not tell which galleon is meant.
        const Guid id = game.Data().CreateAndApplyNewMapObject(type, place, 2, false)->Id();
        for (int i = waiting; i < 3; ++i)
            game.Data().TryGet(id)->CollectProducts();
        game.Reload();
        EXPECT_EQ(game.Data().TryGet(id)->GetReadyProducts().empty(), waiting == 0)
            << "nothing is lost below the capacity";

        settings.ProductCapacity = capacity;
        isReloaded ? game.Reload() : design.ParseError();  // which tells of the stored one
        const int coins = Values().Get(GameValue::Soft), anchors = game.Data().CountOf("Decor_8");
        // Even when nothing is waiting, one more tap is needed to finish the galleon, and it still
        // pays 10 coins.
        const int left = std::max(waiting, 1);
        for (int i = 0; i < left; ++i)
            game.Data().TryGet(id)->OnPointerUp(nullptr);
        finger.Wait(1);
        EXPECT_FALSE(game.Data().TryGet(id));
        EXPECT_EQ(game.Data().CountOf("Decor_8"), anchors + 1);
        EXPECT_EQ(Values().Get(GameValue::Soft), coins + 10 * left);
        Windows().CloseAll();
    }
    EXPECT_EQ(complaints.Text, "");
}

}  // namespace
}  // namespace game
