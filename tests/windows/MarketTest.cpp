// The market, the player's goods and the museum, with one finger.
#include <optional>

#include "content/ResourcesManager.h"
#include "content/resources/SpriteResources.h"
#include "core/data/StorageManager.h"
#include "engine/render/SpriteView.h"
#include "location/Finger.h"
#include "location/objects/MapObjectStates.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "location/player/LocationMarketNotificationHandler.h"
#include "location/player/LocationStorageHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/MapObjectBuildingCollection.h"
#include "mapobjects/MapObjectDebris.h"
#include "profile/UserManager.h"
#include "profile/UserSettingsHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "support/Killer.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/bank/WindowMoreTNT.h"
#include "windows/location/WindowBuildingPlacement.h"
#include "windows/location/WindowEditorMap.h"
#include "windows/location/WindowMapObjectSell.h"
#include "windows/market/WindowCollections.h"
#include "windows/market/WindowInventory.h"
#include "windows/market/WindowMarket.h"

namespace game {
namespace {

using enum WindowType;

constexpr const char* Bench = "Decor_2";
// Tab numbers, as the market's settings, the window's data and its list of filters take them.
constexpr int DecorTab = 4, StorageTab = 6;

// A new player's game, cleared of debris and without questions about gems, and one finger to
// operate it. The tests go through the windows as a player would: drag a card onto the map, tap a
// price, confirm or give up. They then compare money, goods and objects.
class Market : public testing::Test {
protected:
    Market() { Begin(); }

    void Begin() {
        game.PlayAsNew();
        // Purchases for gems would otherwise stop at a question, and the taps that follow would
        // land in the wrong window.
        Context::Managers()->UserManager->Settings().SetGemsConfirmationEnabled(false);
        // To have room.
        for (const Ref<MapObjectBase>& debris : game.Data().MapDebrisPool().All())
            debris->UpgradeToState(50);
    }

    AllGameValuesHandler& Values() { return Context::Managers()->GameValuesManager->All(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    LocationMapObjectSettingsHandler& Settings() { return game.Locations().MapObjectSettings(); }
    template <class View>
    View& ViewOf(WindowType type) {
        // The type and the view must belong together and the window must exist, as neither is
        // checked.
        return static_cast<View&>(Windows().Provider().TryGet(type)->View());
    }
    WindowMarketView& Shop() { return ViewOf<WindowMarketView>(UI_Window_Market); }
    void Open(WindowType type, std::shared_ptr<WindowData> data = nullptr) {
        Windows().Open(type, std::move(data));
        // The wait lets the window come up, so the positions of its controls can be taken at once.
        finger.Wait(0.6);
    }
    void Tap(const Component& control) { finger.Tap(Finger::On(control)); }

    // Asks the settings anew each time, so the result fits the level and the objects of this
    // moment. It is a copy: after a change of level it has to be fetched again.
    StoreItemSettings Item(const std::string& type) {
        for (const StoreItemSettings& item :
             Settings().GetMarketSettingsTab(*Settings().GetMarketMapObjectTypes().Find(type)))
            if (item.Type == type) return item;
        throw std::logic_error("the market has no " + type);
    }
    // A free tile, with room for some more beside it.
    Vec3 Room() {
        CharactersPathBuilder& grid = game.Locations().Path().CharactersPath();
        // Begins at index 400, which is row 10 of 40 tiles each, and leaves the first rows out.
        for (int i = 400; i < 1600; ++i) {
            const Vec3 at{float(i % 40), float(i / 40)};
            if (grid.MapObjectOnGridCanPut(at, {4, 4, 1})) return at;
        }
        ADD_FAILURE() << "there is no room";
        return {};
    }
    // Drags a thing of this type out of the window and onto the tile.
    void DragOut(int tab, const std::string& type, Vec3 tile) {
        // The camera goes there first, so that the tile is on the screen when the card is dropped.
        Camera::Main()->Object().SetWorldPosition(IsoWorld::ToPlane(tile));
        Open(UI_Window_Market, std::make_shared<WindowMarketData>(tab));
        auto items = Settings().GetMarketSettingsTab(tab);
        // The window shows its cards in this order. Without the same sort, the index found below
        // would belong to another card.
        SortForMarket(items);
        const auto place = std::ranges::find(items, type, &StoreItemSettings::Type) - items.begin();
        // The card must be among those that the list has at the moment, so the type has to come
        // early in its tab.
        const Vec2 card = Finger::On(Shop().Cards->CellAt(int(place))->Icon());
        const Vec2 end = Camera::Main()->WorldToScreen(IsoWorld::ToPlane(tile + Vec3(0.5f, 0.5f)));
        // First straight down to near the lower edge, which takes the thing out of the window, and
        // then to the middle of the tile.
        finger.Drag({card, {card.X, 40}, end});
        // A failure here ends only this function. The test goes on, so further failures after this
        // one are mere consequences.
        ASSERT_EQ(Windows().CurrentType(), UI_Window_BuildingPlacement);
    }
    void Place() { Tap(*ViewOf<WindowBuildingPlacementView>(UI_Window_BuildingPlacement).ApplyButton); }
    void GiveUp() { Tap(*ViewOf<WindowBuildingPlacementView>(UI_Window_BuildingPlacement).CancelButton); }
    void Edit(MapObjectBase& object) {
        Open(UI_Window_EditorMap, std::make_shared<WindowEditorMapData>(&object));
    }

    std::optional<PlayedGame> played{std::in_place};
    // Stays valid over played.emplace(), since the optional builds the new game in the same place.
    // The finger, which is bound to it, then operates the new game as well.
    PlayedGame& game = *played;
    Finger finger{game};
};

TEST_F(Market, SellsBenchesThatAreDraggedOutOfIt) {
    const Vec3 home = Room();
    Values().Add(GameValue::Soft, 1000, true);
    const int price = Item(Bench).Price.Amount, standing = game.Data().CountOf(Bench);
    // What the player has, whatever form it has. A sale brings less than the price.
    const auto benches = [&] {
        return game.Data().CountOf(Bench) + game.Locations().LocationStorage().GetAmountByType(Bench);
    };
    // Counts each bench at its full price, so buying, storing and placing again leave the sum as
    // it is.
    const auto wealth = [&] { return Values().Get(GameValue::Soft) + benches() * price; };
    const int before = wealth();
    Killer killer;
    // The 1000 coins must be on the disk before the killer listens, or the first copy would lack
    // them.
    Context::Managers()->StorageManager->SaveToDisk();
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));

    DragOut(DecorTab, Bench, home);
    // After each purchase the window offers the next bench, so one drag is enough for three.
    // GiveUp then drops the fourth, which is not paid for.
    for (int i = 0; i < 3; ++i)
        Place();
    GiveUp();
    EXPECT_EQ(game.Data().CountOf(Bench), standing + 3);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);

    // The first of the three stands on the tile that it was dropped on.
    MapObjectBase* bench = game.Locations().Path().CharactersPath().GetMapObjectByTilePosition(ToCell(home));
    ASSERT_TRUE(bench);
    Edit(*bench);
    Tap(*ViewOf<WindowEditorMapView>(UI_Window_EditorMap).StorageButton);
    EXPECT_EQ(game.Data().CountOf(Bench), standing + 2);
    // The bench is in the storage now; this copy must have it there and not on the map as well.
    killer.Strike();
    DragOut(StorageTab, Bench, home);
    Place();
    EXPECT_EQ(game.Data().CountOf(Bench), standing + 3);
    EXPECT_EQ(wealth(), before);
    killer.Strike();

    // The bench that came from the storage may be a new object, so it is looked up once more.
    bench = game.Locations().Path().CharactersPath().GetMapObjectByTilePosition(ToCell(home));
    const int sale = bench->GetSalePrice()->Amount, coins = Values().Get(GameValue::Soft);
    Edit(*bench);
    Tap(*ViewOf<WindowEditorMapView>(UI_Window_EditorMap).SellButton);
    Tap(*ViewOf<WindowMapObjectSellView>(UI_Window_MapObjectSell).SellButton);
    // The wait gives the coins time to arrive before they are counted.
    finger.Wait(3);
    EXPECT_EQ(benches(), standing + 2);
    EXPECT_EQ(Values().Get(GameValue::Soft), coins + sale);

    EXPECT_GE(killer.Copies, 8);
    for (int i = 0; i < killer.Copies; ++i) {
        played.emplace();
        killer.PutBack(i, game.DataFolder);
        game.Play();
        // A copy from before the sale has lost nothing. One from after it lacks the difference
        // between price and sale. Any other amount means that a bench or its money was lost or
        // doubled.
        const int lost = before - wealth();
        EXPECT_TRUE(lost == 0 || lost == price - sale) << lost << " after copy " << i;
    }
}

TEST_F(Market, SellsNoRuins) {
    // Compares the sprite that is shown, since the states' numbers alone wouldn't tell what the
    // player sees.
    const auto picture = [](const MapObjectBase& shop) {
        return shop.CurrentMapObjectState()->Object().GetInChildren<SpriteView>()->GetSprite();
    };
    const MapObjectBase& found = *game.Data().TryGet("Building_Craft_1");
    const MapObjectBase& bought =
        *game.Data().CreateAndApplyNewMapObject("Building_Craft_1", Room(), 0, false);
    // The one on the map starts as a ruin in state 0, so a bought one has to look different.
    ASSERT_EQ(found.CurrentStateId(), 0);
    EXPECT_NE(picture(bought), picture(found));
}

TEST_F(Market, PlacesAStoredThingByATap) {
    // Counted before the bench is made, so the one placed from the storage is the one more
    // expected below.
    const int standing = game.Data().CountOf(Bench);
    game.Data().CreateAndApplyNewMapObject(Bench, Room(), 0, false)->PutToStorageMapObject();
    Open(UI_Window_Market, std::make_shared<WindowMarketData>(StorageTab));
    Tap(*Shop().Cards->CellAt(0)->Object().FindBelow("_priceHandler")->Get<Control>());
    ASSERT_EQ(Windows().CurrentType(), UI_Window_BuildingPlacement);
    Place();
    EXPECT_EQ(game.Data().CountOf(Bench), standing + 1);
    EXPECT_EQ(game.Locations().LocationStorage().GetAmountByType(Bench), 0);
}

// The button that confirms comes up where the price of a workshop was.
TEST_F(Market, SellsNothingByASecondTapOnAPrice) {
    game.SetLevel(50);
    Values().Add(GameValue::Soft, 5000, true);
    Values().Add(GameValue::ExplorationPoints, 500, true);
    // Brings free ground into view, so a workshop chosen by a tap has a place to go.
    Camera::Main()->Object().SetWorldPosition(IsoWorld::ToPlane(Room()));
    const int coins = Values().Get(GameValue::Soft);
    // `held` is how long each tap lasts and `pause` how long the finger is off the screen after
    // it. The coins are checked once both taps are over.
    const auto tapTwice = [&](double held, double pause) {
        Open(UI_Window_Market);
        // A bit right of the price's middle, which is the spot where the confirming button
        // appears.
        const Vec2 price =
            Finger::On(*Shop().Cards->CellAt(2)->Object().FindBelow("_priceHandler")) + Vec2{40, 0};
        for (int tap = 0; tap < 2; ++tap) {
            Engine::Input().Press(price);
            finger.Wait(held);
            Engine::Input().Release(price);
            finger.Wait(pause);
        }
        EXPECT_EQ(Values().Get(GameValue::Soft), coins);
        return price;
    };
    // Slow taps: the second press comes 0.3 seconds after the first release and lasts 0.4.
    tapTwice(0.4, 0.3);
    GiveUp();
    // Quick taps: the second comes 0.45 seconds after the first and is still too early. With the
    // pause after it and the 0.1 below, the third comes 0.55 seconds later and counts.
    const Vec2 price = tapTwice(0.05, 0.45);
    finger.Wait(0.1);
    finger.Tap(price);
    EXPECT_LT(Values().Get(GameValue::Soft), coins)
        << "by now the player has seen the button, so the tap counts";
}

TEST_F(Market, PutsNothingBehindAHouseThatIsBoughtByATap) {
    const Vec3 home = Room();
    game.Data().CreateAndApplyNewMapObject("Decor_16", home, 0, false);  // three tiles wide
    // Points the camera at the ground right beside the house, where a bench could easily end up
    // hidden.
    Camera::Main()->Object().SetWorldPosition(IsoWorld::ToPlane(home + Vec3(3.5f, 3.5f)));
    Values().Add(GameValue::Soft, 1000, true);
    // The benches from before, kept to tell the new one from them.
    const MapObjects standing = game.Data().MapDecorPool().Get(ToMapObjectType<MapDecor>(Bench));
    Open(UI_Window_Market, std::make_shared<WindowMarketData>(DecorTab));
    // The first card of this tab has to be the bench, as the search below looks for new benches
    // only.
    Tap(*Shop().Cards->CellAt(0)->Object().FindBelow("_priceHandler")->Get<Control>());
    Place();
    GiveUp();
    finger.Wait(1);
    for (const Ref<MapObjectBase>& bench : game.Data().MapDecorPool().Get(ToMapObjectType<MapDecor>(Bench))) {
        // Empty references belong to objects that are gone and are passed over, as are the benches
        // that stood there before.
        if (!bench || std::ranges::count(standing, bench)) continue;
        const Vec3 middle = bench->Position() + Vec3(bench->GridSize().X / 2, bench->GridSize().Y / 2);
        const Vec2 place = IsoWorld::ToPlane(middle);
        // The camera has moved to the new bench, so its middle is in the middle of the view.
        EXPECT_LT((Camera::Main()->Object().WorldPosition().XY() - place).Length(), 0.1f);
        const auto hits = Engine::Input().RaycastAll(Camera::Main()->WorldToScreen(place));
        ASSERT_FALSE(hits.empty());
        // The topmost thing under that point must be the bench itself. If the house covered it,
        // the house would be hit first.
        EXPECT_EQ(hits.front()->GetInParents<MapObjectBase>(), bench.Get());
        return;
    }
    ADD_FAILURE() << "there is no new bench";
}

TEST_F(Market, TakesBackWhatIsHeldWhenAnotherFingerTurnsThePage) {
    // Made first, so that it collects what is logged during the whole test.
    const Complaints complaints;
    game.SetLevel(20);
    Open(UI_Window_Market, std::make_shared<WindowMarketData>(DecorTab));
    auto items = Settings().GetMarketSettingsTab(DecorTab);
    SortForMarket(items);
    // The finger holds the last thing for sale in this tab while another tab with fewer things is opened.
    const auto isForSale = [](const auto& item) {
        return item.StoreItemStatus == StoreItemStatus::Available;
    };
    // What is for sale comes first after the sort, so the last such card has the index count - 1.
    const int last = int(std::ranges::count_if(items, isForSale)) - 1;
    // Only if the other tab is shorter does the held card's cell vanish when the page is turned.
    ASSERT_GT(last, int(Settings().GetMarketSettingsTab(StorageTab).size()));
    // The list has cells only for what is in view, so it has to scroll there before CellAt can
    // find the card.
    Shop().Cards->Object().GetInChildren<ScrollList>()->JumpToDataIndex(last, 0);
    game.Step();
    const Vec2 card = Finger::On(Shop().Cards->CellAt(last)->Icon());
    // Moves the finger in twelve parts with a step after each, without pressing or releasing it.
    const auto move = [&](Vec2 from, Vec2 to) {
        for (int i = 1; i <= 12; ++i) {
            Engine::Input().Move(Lerp(from, to, float(i) / 12));
            game.Step();
        }
    };
    Engine::Input().Press(card);
    move(card, card + Vec2{0, 40});
    ASSERT_TRUE(Shop().Cards->Held());
    // Finds the filter by its type and not by its place in the row.
    const auto tab =
        std::ranges::find(Shop().Filters, StorageTab, [](const auto& each) { return each->Type(); });
    // The second finger has the index 1; the first one stays down all the while.
    Engine::Input().Press(Finger::On(**tab), 1);
    game.Step();
    Engine::Input().Release(Finger::On(**tab), 1);
    finger.Wait(0.5);
    ASSERT_FALSE(Shop().Cards->CellAt(last));
    // Down to the lower edge, where a held thing would leave the window. As its card is gone, the
    // market has to stay open.
    move(card + Vec2{0, 40}, {card.X, 20});
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Market);
    Engine::Input().Release({card.X, 20});
    finger.Wait(0.5);
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(Market, ExplainsALockedThingAlsoWhenTwoFingersHoldIt) {
    game.SetLevel(1);
    Open(UI_Window_Market);
    ASSERT_TRUE(Shop().Cards->CellAt(0)->Icon().IsLocked());
    const Vec2 field = Finger::On(Shop().Cards->CellAt(0)->Icon());
    Engine::Input().Press(field);
    finger.Wait(0.2);
    // The second finger lands on the same card while the first one is down and must not interrupt
    // the hold.
    Engine::Input().Press(field + Vec2{20, 0}, 1);
    finger.Wait(1);
    EXPECT_TRUE(Shop().Cards->CellAt(0)->Object().Get<WindowMarketCard>()->IsDescriptionShown());
}

// The thing's number and description lie over its picture.
TEST_F(Market, PutsAPictureBackBelowWhatLiesOverIt) {
    Open(UI_Window_Market, std::make_shared<WindowMarketData>(DecorTab));
    const MovableImage& picture = Shop().Cards->CellAt(0)->Icon();
    // The place among the siblings decides what is drawn over what, so coming back to the right
    // parent isn't enough.
    const size_t place = picture.Object().SiblingIndex();
    const Vec2 card = Finger::On(picture);
    // Up by 40 pixels, which is enough to be held, and back to where it began.
    finger.Drag({card, card + Vec2{0, 40}, card});
    EXPECT_EQ(picture.Object().Parent(), &Shop().Cards->CellAt(0)->Object());
    EXPECT_EQ(picture.Object().SiblingIndex(), place);
}

TEST_F(Market, OffersWhatThePlayerHasReached) {
    const int fields = game.Data().CountOf("Field_1");
    // The expectations below are built on four fields: level 1 allows 3, so the field is locked,
    // and at level 2 there is room for one more.
    ASSERT_EQ(fields, 4);
    game.SetLevel(1);
    StoreItemSettings field = Item("Field_1");
    EXPECT_EQ(field.StoreItemStatus, StoreItemStatus::Locked);
    EXPECT_EQ(field.CurrentMaxAmount, 3);
    EXPECT_EQ(field.NextOpeningLevel, 2);
    game.SetLevel(2);
    field = Item("Field_1");
    EXPECT_EQ(field.StoreItemStatus, StoreItemStatus::Available);
    EXPECT_EQ(field.CountToPlace, 1);
    EXPECT_EQ(field.Price.Amount, 25) << "the price of the fifth field";
    EXPECT_EQ(field.PreviousOpeningLevel, 2);

    EXPECT_EQ(Item("Decor_7").StoreItemStatus, StoreItemStatus::Locked);
    EXPECT_EQ(Item("Decor_2").CurrentMaxAmount, StoreItemSettings::Unlimited);

    // The second plot waits for exploration points, not for a level.
    game.SetLevel(4);
    const int plots = game.Data().CountOf("FieldTree_1");
    EXPECT_EQ(Item("FieldTree_1").CurrentMaxAmount, 1);
    Values().Add(GameValue::ExplorationPoints, 5, true);
    EXPECT_EQ(Item("FieldTree_1").CurrentMaxAmount, 2);
    // The number depends on the plots that already stand. With two or more of them nothing is left
    // to place, and it must not become negative.
    EXPECT_EQ(Item("FieldTree_1").CountToPlace, std::max(2 - plots, 0));
    // An animal needs its home.
    game.SetLevel(6);
    EXPECT_EQ(Item("Animal_2").RequiredBuilding, "Building_Farm_2");
    game.SetLevel(50);
    Values().Add(GameValue::ExplorationPoints, 500, true);
    // The item is read anew each round, as each field placed lowers the count. They all go onto
    // the same tile, since only their number matters.
    while (Item("Field_1").CountToPlace > 0)
        game.Data().CreateAndApplyNewMapObject("Field_1", {2, 2}, 0, false);
    EXPECT_EQ(Item("Field_1").StoreItemStatus, StoreItemStatus::Installed);
}

TEST_F(Market, MarksWhatIsNewUntilThePlayerHasSeenIt) {
    LocationMarketNotificationHandler& news = game.Locations().LocationMarketNotification();
    game.SetLevel(2);
    EXPECT_EQ(news.GetObjectsTypeFromTab(0).front(), "Field_1");
    // Both numbers are taken before the market opens, because opening a tab marks its things as
    // seen.
    const int all = news.GetAllNotificationCount(), decor = int(news.GetObjectsTypeFromTab(DecorTab).size());
    EXPECT_GT(decor, 1);
    Open(UI_Window_Market, std::make_shared<WindowMarketData>(DecorTab));
    // Opening the market at a tab counts as seeing all of it, so exactly that tab's share is gone.
    EXPECT_EQ(news.GetAllNotificationCount(), all - decor);
    Tap(*Shop().Filters[0]);
    EXPECT_EQ(news.GetObjectsTypeFromTab(0), std::vector<std::string>());
    EXPECT_FALSE(Shop().Filters[DecorTab]->Object().FindBelow("_notificationHandler")->IsActive());
}

TEST_F(Market, OpensAtTheThingThatAHintMeans) {
    game.SetLevel(3);
    game.Locations().Hint().FindResource(GameValue::Resource_2033);
    finger.Wait(1);
    ASSERT_EQ(Windows().CurrentType(), UI_Window_Market);
    // The hint asks for a good, and the first card has to show the animal that belongs to it.
    EXPECT_EQ(Shop().Cards->CellAt(0)->Icon().GetImage().GetSprite(),
              Context::Managers()->ResourcesManager->Sprite().Get("Animal_3"));
}

TEST_F(Market, GoodsAreSoldFromTheInventory) {
    Values().Add(GameValue::Resource_1001, 10, true);
    Values().Add(GameValue::Resource_1002, 4, true);
    const int coins = Values().Get(GameValue::Soft);
    Killer killer;
    // The goods are saved before the killer listens, so each copy already holds the 10 and the 4.
    Context::Managers()->StorageManager->SaveToDisk();
    Context::Managers()->StorageManager->Save().Add(on<&Killer::Strike>(&killer));
    Open(UI_Window_Inventory);
    auto& view = ViewOf<WindowInventoryView>(UI_Window_Inventory);
    // Half of the ten pieces is chosen at first.
    EXPECT_EQ(view.ItemSellPanel->CountToSell(), 5);
    const auto& cards = static_cast<WindowInventoryCellView&>(*view.Scroller->CellAt(0)).CardsViews;
    // The driftwood comes last, so it is the one selected for the sales below.
    for (const auto& [card, name] : {std::pair{1, "Beach stone"}, {0, "Driftwood"}}) {
        Tap(*cards[size_t(card)]->Object().GetInChildren<Button>());
        EXPECT_EQ(view.NameText->Text(), name);
    }
    for (const auto& [button, count] : {std::pair{"_plusButton", 6}, {"_minusButton", 5}}) {
        Tap(*view.ItemSellPanel->Object().FindBelow(button)->Get<Button>());
        EXPECT_EQ(view.ItemSellPanel->CountToSell(), count);
    }
    const Ref<Button> sell = view.ItemSellPanel->Object().FindBelow("_sellButton")->Get<Button>();
    // A short touch sells five. The tap right after it must be ignored, or fewer than five would
    // be left.
    finger.Touch(Finger::On(*sell), 0.1);
    Tap(*sell);  // too soon to be meant
    EXPECT_EQ(Values().Get(GameValue::Resource_1001), 5);
    EXPECT_EQ(view.ItemSellPanel->CountToSell(), 2);
    finger.Wait(3);
    // A piece brings one coin, so five more have arrived.
    EXPECT_EQ(Values().Get(GameValue::Soft), coins + 5);
    for (int i = 0; i < 5; ++i)
        finger.Touch(Finger::On(*sell), 0.45);  // once too often
    // The five pieces are used up before the last touch. That one must not sell from the stones,
    // which have just moved into their place.
    EXPECT_EQ(Values().Get(GameValue::Resource_1001), 0);
    EXPECT_EQ(Values().Get(GameValue::Resource_1002), 4);
    EXPECT_EQ(view.NameText->Text(), "Beach stone") << "the next one is selected";
    EXPECT_EQ(view.ItemSellPanel->CountToSell(), 1);
    finger.Wait(0.1);  // he has seen it
    // One stone at a time, until the fourth empties the inventory and the panel disappears.
    for (int i = 0; i < 4; ++i)
        Tap(*sell);
    EXPECT_FALSE(view.InfoPanel->IsActive());
    Values().Add(GameValue::Soft, 1, true);  // with nothing selected

    EXPECT_GE(killer.Copies, 6);
    // Each piece of wood brings a coin, and so does each stone.
    for (int i = 0; i < killer.Copies - 1; ++i) {
        played.emplace();
        killer.PutBack(i, game.DataFolder);
        game.Play();
        EXPECT_EQ(Values().Get(GameValue::Soft) + Values().Get(GameValue::Resource_1001) +
                      Values().Get(GameValue::Resource_1002),
                  coins + 14)
            << "after copy " << i;
    }
}

TEST_F(Market, TheWheelOverAWindowLeavesTheMapAlone) {
    // The hover puts the pointer in the middle of the screen; in the wheel event, Position carries
    // the turn. Returns the height of the view after it.
    const auto turn = [&] {
        Engine::Input().Push({.What = InputEvent::Kind::Hover, .Position = {640, 360}});
        Engine::Input().Push({.What = InputEvent::Kind::Wheel, .Position = {0, -1}});
        finger.Wait(0.1);
        return Camera::Main()->OrthographicSize();
    };
    const float before = Camera::Main()->OrthographicSize();
    Windows().Open(UI_Window_Inventory);
    finger.Wait(1);
    EXPECT_EQ(turn(), before);
    Windows().CloseAll();
    finger.Wait(1);
    // Without a window, the same turn zooms out, so the first check didn't pass merely because the
    // wheel does nothing.
    EXPECT_GT(turn(), before);
}

TEST_F(Market, ACompleteCollectionIsSwapped) {
    auto* museum = dynamic_cast<MapObjectBuildingCollection*>(game.Data().TryGet("Building_Collection_1"));
    ASSERT_TRUE(museum);
    museum->UpgradeToState(2, {}, true);
    const int gems = Values().Get(GameValue::Hard);
    // Two of each shell make two complete sets, for the two swaps below.
    for (const GameValue shell :
         {GameValue::Resource_4101, GameValue::Resource_4102, GameValue::Resource_4103})
        Values().Add(shell, 2, true);
    finger.Wait(1);
    // If the museum can be reached, the game itself announces the complete set, and its button
    // leads to the collections. Otherwise the window has to be opened here.
    if (museum->Interactable()) {
        ASSERT_EQ(Windows().CurrentType(), UI_Window_CollectionComplete);
        Tap(*ViewOf<WindowCollectionCompleteView>(UI_Window_CollectionComplete).ApplyButton);
    } else {
        Open(UI_Window_Collections, std::make_shared<WindowCollectionsData>(museum));
    }
    ASSERT_EQ(Windows().CurrentType(), UI_Window_Collections);
    // Looks the button up each time, as the list may fill its cells anew after a swap.
    const auto button = [&](int row) -> Button& {
        return *ViewOf<WindowCollectionsView>(UI_Window_Collections)
                    .Scroller->CellAt(row)
                    ->Object()
                    .FindBelow("_exchangeButton")
                    ->Get<Button>();
    };
    EXPECT_FALSE(button(1).Object().IsActive());
    Tap(button(0));
    finger.Wait(4);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems + 5);
    // A swap takes one of each shell and pays 5 gems.
    EXPECT_EQ(Values().Get(GameValue::Resource_4102), 1);
    EXPECT_TRUE(button(0).Object().IsActive()) << "there is a second set";
    Tap(button(0));
    finger.Wait(4);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems + 10);
    EXPECT_FALSE(button(0).Object().IsActive());

    // The player is told each time that a collection gets complete, even if it was complete before.
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    for (int i = 0; i < 2; ++i) {
        Windows().CloseAll();
        finger.Wait(1);
        for (const GameValue shell :
             {GameValue::Resource_4101, GameValue::Resource_4102, GameValue::Resource_4103})
            Values().Add(shell, 1, true);
        finger.Wait(1);
        EXPECT_EQ(Windows().CurrentType(), UI_Window_CollectionComplete);
        // Takes one kind away so that the set is incomplete again. In the next round the new
        // shells complete it once more, though the two other kinds were there already.
        Values().Remove(GameValue::Resource_4102, 1, "", "", 1, true, false);
    }

    Windows().CloseAll();
    finger.Wait(1);
    const int shells = Values().Get(GameValue::Resource_4101);
    // Called directly, this pays the reward of the first collection without taking any shells.
    museum->ApplyCollectionWithRewardWindow(0);
    finger.Wait(4);
    EXPECT_EQ(Values().Get(GameValue::Hard), gems + 15) << "a present";
    EXPECT_EQ(Values().Get(GameValue::Resource_4101), shells);
}

TEST_F(Market, DynamiteIsSoldForGems) {
    const int gems = Values().Get(GameValue::Hard), sticks = Values().Get(GameValue::Dynamite);
    Open(UI_Window_MoreTNT);
    auto& view = ViewOf<WindowMoreTNTView>(UI_Window_MoreTNT);
    Tap(*view.Scroller->CellAt(1)->Object().FindBelow("_buyButton")->Get<Button>());
    finger.Wait(4);
    // The second offer costs 12 gems and brings 5 sticks.
    EXPECT_EQ(Values().Get(GameValue::Hard), gems - 12);
    EXPECT_EQ(Values().Get(GameValue::Dynamite), sticks + 5);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    // Leaves no gems at all, so even the first offer must not bring any dynamite.
    Values().Remove(GameValue::Hard, 1000, "", "", 1, true, false);
    Open(UI_Window_MoreTNT);
    Tap(*view.Scroller->CellAt(0)->Object().FindBelow("_buyButton")->Get<Button>());
    EXPECT_EQ(Values().Get(GameValue::Dynamite), sticks + 5);
}

}  // namespace
}  // namespace game
