// What the player is shown to do, done with a finger.
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Canvas.h"
#include "location/Finger.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "mapobjects/production/MapObjectBuildingExchange.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "scenarios/ScenesFixture.h"
#include "scenarios/guidance/ArrowScenarioHandler.h"
#include "scenarios/guidance/BubblePlace.h"
#include "scenarios/guidance/GuidanceHands.h"
#include "scenarios/guidance/TutorialTooltipScenarioHandler.h"
#include "scenarios/guidance/UserActionMask.h"
#include "ui/UILinkStorageManager.h"
#include "windows/market/WindowMarket.h"

namespace game {
namespace {

// Finger::On gives a point of the screen, so a test first brings its target into view with LookAt,
// then plays the scene and touches. What guides the player is found on the UI layers by its type.
// Whether a tap has really got through is judged by what it causes in the game, such as a window
// or a harvested field, and not only by the end of the scene.
class GuidanceTest : public ScenesTest {
protected:
    // Takes the type without the @ of the scenes. The object must exist, since the result isn't
    // checked.
    MapObjectBase& Object(const char* type) { return *game.Data().TryGet(type); }
    // Returns null when there is nothing of that type on the layer, which is also how a test sees
    // that guidance hasn't appeared.
    template <class T>
    T* OnLayer(UILayer layer) const {
        return managers.UILayersManager->GetLayer(layer).Object().GetInChildren<T>();
    }
    void LookAt(const MapObjectBase& object) {
        finger.LookAt(object);
        finger.Wait(0.3);
    }

    Finger finger{game};
};

TEST_F(GuidanceTest, LetsOnlyTheRightTapThrough) {
    MapObjectBase& target = Object("Building_Craft_1");
    LookAt(target);
    // The mask has to hold back taps for both types, although a soft tutorial otherwise leaves the
    // map free. The second round plays in the same game, so the first must have left nothing open.
    for (const ScenarioType type : {ScenarioType::Default, ScenarioType::SoftTutorial}) {
        Play(
            R"([[{"Tap": "@Building_Craft_1"}, {"Hint": "A", "By": "Borlo"}, {"Arrow": "@Building_Craft_1"}]])",
            type);
        finger.Wait(0.2);
        const auto* mask = OnLayer<UserActionMaskView>(UILayer::POPUP);
        ASSERT_TRUE(mask);
        const SceneObject& hole = *mask->Object().FindBelow("_draggableMaskImage");
        // A tap far from the target makes the hole swell. The touch is short so that the swelling
        // is caught midway, and 0.8 seconds later the hole must be back at exactly its own size.
        finger.Touch({20, 20}, 0.1);
        EXPECT_GT(hole.LocalScale().X, 1.2f) << "it draws the eye to itself";
        finger.Wait(0.8);
        EXPECT_FLOAT_EQ(hole.LocalScale().X, 1);
        // 300 pixels beside the target it is dark: the scene goes on and the map must not notice
        // the tap either, so no window opens.
        finger.Tap(Finger::On(target) + Vec2{300, 0});
        EXPECT_TRUE(IsPlaying());
        EXPECT_EQ(managers.WindowsManager->CurrentType(), WindowType::None);
        finger.Tap(Finger::On(target));
        EXPECT_EQ(managers.WindowsManager->CurrentType(), WindowType::UI_Window_UpgradeMapObject);
        managers.WindowsManager->CloseAll();
        ExpectFree();
    }
}

TEST_F(GuidanceTest, TakesTapsWhereItIsLight) {
    LookAt(Object("Building_Craft_1"));
    for (const bool onArrow : {false, true}) {
        Play(
            R"([[{"Tap": "@Debris_Kelp_S_1 9,17"}, {"Arrow": "@Debris_Kelp_S_1 9,17", "Offset": [50, 70]}]])");
        finger.Wait(1);
        const Rect hole = OnLayer<UserActionMaskView>(UILayer::POPUP)->Places().at(0);
        // Offsets of 0.4 of the size from the middle tell a round hole from its rectangle.
        // Straight down, 0.4 is within the radius of 0.5. Down and left together it is about 0.57
        // from the middle, which is outside the circle but still inside the rectangle.
        const Vec2 low{0, hole.Height * 0.4f}, left{hole.Width * 0.4f, 0};
        finger.Tap(Camera::Ui().WorldToScreen(hole.Center() - low - left));
        EXPECT_TRUE(IsPlaying()) << "the corners of a round hole are dark";
        const Vec2 below = Camera::Ui().WorldToScreen(hole.Center() - low);
        // The arrow is drawn over the mask and may cover the target, so a tap on its picture has
        // to count as one on the thing it points at.
        const SceneObject& arrow = *OnLayer<ArrowView>(UILayer::TOOLTIP)->Object().FindBelow("picture");
        finger.Tap(onArrow ? Finger::On(arrow) : below);
        EXPECT_FALSE(IsPlaying()) << (onArrow ? "on the arrow" : "below the kelp");
    }
}

TEST_F(GuidanceTest, ATapInVainLetsAHintGrow) {
    LookAt(Object("Building_Craft_1"));
    Play(R"([[{"Hint": "TXT_LOCATION_01_SCENE_0025_06", "By": "Borlo", "At": "Top"}, {"Tap": "18,12"}]])");
    // Stops at the first frame that has the hint, so that the tap comes while it is still growing.
    // That tap must not leave it stuck at a smaller size.
    for (int frames = 0; frames < 60 && !OnLayer<TutorialTooltipView>(UILayer::TOOLTIP); ++frames)
        game.Step();
    const auto* hint = OnLayer<TutorialTooltipView>(UILayer::TOOLTIP);
    ASSERT_TRUE(hint);
    finger.Tap({5, 300});
    finger.Wait(1);
    EXPECT_EQ(hint->Object().FindBelow("_panel")->LocalScale().X, 1);
}

TEST_F(GuidanceTest, StaysDarkBetweenTwoTaps) {
    LookAt(Object("Building_Craft_1"));
    Play(R"([{"Tap": "18,12"}, {"Tap": "20,12"}])");
    const auto* mask = OnLayer<UserActionMaskView>(UILayer::POPUP);
    // The first check comes before any step, in the very frame in which the scene has started. The
    // mask may become visible only when it knows its place, or the whole screen would be dark with
    // nowhere to tap.
    for (int frame = 0; frame < 5; ++frame, game.Step()) {
        const bool isDark = mask->Object().Get<CanvasGroup>()->Alpha() > 0;
        EXPECT_FALSE(isDark && mask->Places().empty()) << "there is no hole yet";
    }
    finger.Wait(0.6);
    const Vec2 corner = LocationInputHandler::CellToWorld({18, 12});
    // CellToWorld gives the corner of a cell, so the middle lies halfway to the corner of the next
    // cell along both axes.
    const Vec2 middle = (corner + LocationInputHandler::CellToWorld({19, 13})) / 2;
    finger.Touch(Camera::Main()->WorldToScreen(middle), 0);
    const SceneObject& layers = managers.UILayersManager->GeneralCanvas().Object();
    for (int frame = 0; frame < 20; ++frame) {
        // During the change there may be two masks, one fading out and one fading in, and what
        // shines through both is the product. Two at half opacity let 0.25 through, which is dark
        // enough; a single one at half would let 0.5 through and be seen as a flash.
        float light = 1;
        for (const UserActionMaskView* mask : layers.GetAllInChildren<UserActionMaskView>())
            light *= 1 - mask->Object().Get<CanvasGroup>()->Alpha();
        EXPECT_LT(light, 0.4f) << "the screen flashes in frame " << frame;
        game.Step();
    }
}

TEST_F(GuidanceTest, LetsTheTapThroughWithoutDarkness) {
    LookAt(Object("Building_Craft_1"));
    Play(R"([[{"Tap": "@Building_Craft_1", "Mask": false}]])");
    finger.Wait(0.2);
    finger.Tap(Finger::On(Object("Building_Craft_1")));
    EXPECT_EQ(managers.WindowsManager->CurrentType(), WindowType::UI_Window_UpgradeMapObject);
    managers.WindowsManager->CloseAll();
    ExpectFree();
}

TEST_F(GuidanceTest, AsksForAResourceOfTheSwapShop) {
    auto& shop = dynamic_cast<MapObjectBuildingExchange&>(Object("Building_Exchange_1"));
    // The shop needs to be built and the player needs one piece of the resource, or the button
    // would have nothing to swap. The last resource is the one that the link in the scene means.
    shop.UpgradeToState(2, {}, true);
    managers.GameValuesManager->All().Add(shop.ExchangeableResources().back(), 1, true);
    shop.OnPointerUp(nullptr);
    finger.Wait(1);
    Play(R"([{"Tap": "Window_Exchange_LastResource_Button"}])");
    finger.Wait(0.2);
    EXPECT_TRUE(IsPlaying());
    finger.Tap(
        Finger::On(*managers.UILinkStorageManager->Get(UILinkKey::Window_Exchange_LastResource_Button)));
    // Shows that the button itself has received the tap, and not only the scene that was waiting
    // for it.
    EXPECT_GT(shop.ExchangeFillValue(), 0);
    managers.WindowsManager->CloseAll();
    ExpectFree();
}

TEST_F(GuidanceTest, LightsTheTargetBesideANotch) {
    // The safe area now begins a tenth of the width in from the left, so a place reckoned from the
    // safe area and one reckoned from the whole screen no longer agree.
    Engine::Device().SafeArea = {0.1f, 0, 1, 1};
    const MapObjectBase& target = Object("Building_Craft_1");
    LookAt(target);
    Play(R"([[{"Tap": "@Building_Craft_1"}]])");
    finger.Wait(0.2);
    const SceneObject* hole =
        managers.UILayersManager->GetLayer(UILayer::POPUP).Object().FindBelow("_draggableMaskImage");
    ASSERT_TRUE(hole);
    // The hole is seen by the UI camera and the target by that of the map, so they can be compared
    // only in pixels.
    EXPECT_NEAR(Camera::Ui().WorldToScreen(hole->WorldPosition().XY()).X, Finger::On(target).X, 1);

    ManagersGetters getters;
    getters.InitializeBinder(managers);
    const Vec2 size{3, 1}, outside{-100, 0};
    // Asks for a place far off to the left, which forces Find to push the bubble back in. Find
    // returns the middle, so half the size is taken off to get the edge that must stay right of
    // the notch.
    const Vec2 edge = BubblePlace(getters).Find(size, outside, outside) - size / 2;
    EXPECT_GE(Camera::Ui().WorldToScreen(edge).X, Engine::Renderer().SafeArea().X)
        << "the bubble keeps clear of the notch";
}

TEST_F(GuidanceTest, PointsAtWhatItBringsIntoView) {
    LookAt(Object("Building_Craft_1"));
    Play(R"([[{"Tap": "18,12"}, {"Arrow": "18,12"}]])");
    finger.Wait(1);
    // Worked out only after the wait, because the scene moves the camera to the cell and an
    // earlier point would be out of date.
    const Vec2 there = Camera::Main()->WorldToScreen(LocationInputHandler::CellToWorld({18, 12}));
    const auto* arrow = OnLayer<ArrowView>(UILayer::TOOLTIP);
    ASSERT_TRUE(arrow);
    EXPECT_NEAR((Camera::Ui().WorldToScreen(arrow->Object().WorldPosition().XY()) - there).Length(), 0, 1);
}

TEST_F(GuidanceTest, EndsAfterManyTapsInVain) {
    Play(R"([{"Tap": "@Field_1 5,20"}])");
    const MapObjectBase& inFog = Object("Field_1");
    const auto tap = [&](int times) {
        for (int i = 0; i < times; ++i)
            finger.Touch(Finger::On(inFog), 1);
    };
    // The field lies in the fog, so tapping it never does what is asked. After 170 touches the
    // scene still holds on, and by 190 it has given up, so that no player is locked in for ever.
    tap(170);
    EXPECT_TRUE(IsPlaying()) << "children take their time";
    tap(20);
    ExpectFree();

    // Without a mask there is nothing to be freed from, so the same number of touches must not end
    // it.
    Play(R"([{"Tap": "@Field_1 5,20", "Mask": false}])", ScenarioType::SoftTutorial);
    tap(190);
    EXPECT_TRUE(IsPlaying()) << "this one leaves the player free";
}

TEST_F(GuidanceTest, LeavesNothingBehindWhenItIsCutShort) {
    LookAt(Object("Building_Craft_1"));
    for (const char* act : {R"({"Tap": "@Building_Craft_1"})", R"({"Tap": true})", R"({"Tap": "18,20"})",
                            R"({"Tap": "Window_Craft_Close_Button"})", R"({"Hold": "@Building_Craft_1"})",
                            R"({"Craft": true})", R"({"Build": true})", R"({"Harvest": ["@Field_1 5,20"]})",
                            R"({"Plant": ["@Field_1 5,20"]})", R"({"Collect": "@Building_Craft_1"})"}) {
        // Each act is joined by a hint, so there are two things to clear away. It has to be a soft
        // tutorial, as TrySkipScenario leaves a story running. The skip comes after 0.2 seconds,
        // when the guidance has only just begun to appear.
        Play("[[" + std::string(act) + R"(, {"Hint": "A", "By": "Borlo"}]])", ScenarioType::SoftTutorial);
        finger.Wait(0.2);
        director.TrySkipScenario();
        SCOPED_TRACE(act);
        ExpectFree();
    }
}

TEST_F(GuidanceTest, LeadsTheFingerOverTheFields) {
    // The fields lie in the fog at first and couldn't be harvested.
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    finger.Wait(1);
    const auto& fields = game.Data().MapFieldPool().All();
    ASSERT_EQ(fields.size(), 4u);
    LookAt(*fields[0]);
    // Builds the name from where the field stands: one at 5,20 becomes @Field_1 5,20. The quotes
    // around it come from the text of the scene.
    const auto nameOf = [&](size_t i) {
        const Vec3 at = fields[i]->Position();
        return "@Field_1 " + std::to_string(int(at.X)) + "," + std::to_string(int(at.Y));
    };
    Play(R"([[{"Tap": ")" + nameOf(0) + R"("}], [{"Harvest": [")" + nameOf(0) + R"(", ")" + nameOf(1) +
         R"("]}]])");
    finger.Wait(0.2);
    finger.Tap(Finger::On(*fields[0]));
    finger.Wait(1);
    EXPECT_TRUE(OnLayer<DragHandView>(UILayer::POPUP));
    const auto* sickle = managers.UILinkStorageManager->Get(UILinkKey::Window_HarvestReap_MovableObject);
    ASSERT_TRUE(sickle);
    // The finger passes over all four fields, but the scene names only the first two. These must
    // be empty afterwards and the other two still in use.
    std::vector<Vec2> way{Finger::On(*sickle)};
    for (const auto& field : fields)
        way.push_back(Finger::On(*field));
    finger.Drag(way);
    finger.Wait(3);
    for (size_t i = 0; i < fields.size(); ++i)
        EXPECT_EQ(fields[i]->IsInUse(), i > 1) << "the player was asked for two";
    ExpectFree();

    // At this level there is nothing to plant, so the scene must end by itself instead of waiting
    // for a drag that can't be made.
    game.SetLevel(0);
    Play(R"([[{"Plant": [")" + nameOf(0) + R"("]}]])");
    finger.Wait(3);
    managers.WindowsManager->CloseAll();
    finger.Wait(0.5);
    ExpectFree();  // there is no seed for this level
}

// A player who knows the sickle takes it while its card still grows.
TEST_F(GuidanceTest, FollowsAQuickFingerOverTheFields) {
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    finger.Wait(1);
    const MapObjectBase& field = Object("Field_1");
    LookAt(field);
    const Vec3 at = field.Position();
    const std::string name = Format("\"@Field_1 {0},{1}\"", int(at.X), int(at.Y));
    Play(R"([[{"Tap": )" + name + R"(}], [{"Harvest": [)" + name + "]}]]");
    finger.Wait(0.2);
    // The short touch opens the card and the drag follows without a wait. The sickle is looked up
    // in between, where it stands at that moment.
    finger.Touch(Finger::On(field), 0.15);
    const auto* sickle = managers.UILinkStorageManager->Get(UILinkKey::Window_HarvestReap_MovableObject);
    ASSERT_TRUE(sickle);
    finger.Drag({Finger::On(*sickle), Finger::On(field)});
    EXPECT_FALSE(field.IsInUse());
    finger.Wait(3);
    ExpectFree();
}

// Fingers slip, and some take hold of the hand.
TEST_F(GuidanceTest, TakesADragFromBesideTheThingOrFromTheHand) {
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    finger.Wait(1);
    const auto& fields = game.Data().MapFieldPool().All();
    LookAt(*fields[0]);
    for (const bool isOnHand : {false, true}) {
        // The flag also picks the field, 0 and then 1, because the first one is empty after its
        // round and couldn't be harvested again.
        MapObjectBase& field = *fields[isOnHand];
        // Opens the card with the sickle before the scene starts, as a tap would, so the scene
        // finds it already there.
        field.OnPointerUp(nullptr);
        const Vec3 at = field.Position();
        Play(Format(R"([{"Harvest": ["@Field_1 {0},{1}"]}])", int(at.X), int(at.Y)));
        finger.Wait(0.5);
        const Vec2 sickle =
            Finger::On(*managers.UILinkStorageManager->Get(UILinkKey::Window_HarvestReap_MovableObject));
        // Marks the reach of the sickle: a drag from 90 pixels beside it takes nothing, while one
        // from 60 pixels below still does. The field in use after the first drag is what the
        // second one needs.
        finger.Drag({sickle - Vec2{90, 0}, Finger::On(field)});
        EXPECT_TRUE(field.IsInUse()) << "nobody could mean the sickle";
        // Looked up after the failed drag, which must not have taken the hand away.
        const SceneObject& hand = *OnLayer<DragHandView>(UILayer::POPUP)->Object().FindBelow("finger");
        finger.Drag({isOnHand ? Finger::On(hand) : sickle - Vec2{60, 0}, Finger::On(field)});
        EXPECT_FALSE(field.IsInUse()) << (isOnHand ? "from the hand" : "from beside the sickle");
        finger.Wait(3);
    }
    ExpectFree();
}

TEST_F(GuidanceTest, WaitsForNoWindowThatOnlyATapOnTheMapCloses) {
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    finger.Wait(1);
    LookAt(Object("Field_1"));
    finger.Tap(Finger::On(Object("Field_1")));
    ASSERT_EQ(managers.WindowsManager->CurrentType(), WindowType::UI_Window_HarvestReap);
    // The card of the sickle stays until the map is tapped, and a scene that waited for it could
    // block that very tap. So AwaitClosed has to end with the card still open.
    Play(R"([{"AwaitClosed": true}])");
    finger.Wait(1);
    ExpectFree();
}

TEST_F(GuidanceTest, FollowsFieldsThatThePlayerHasMovedApart) {
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    finger.Wait(1);
    const auto& all = game.Data().MapFieldPool().All();
    MapObjectBase* fields[] = {all.at(0).Get(), all.at(1).Get()};
    // The names are put together before the second field is moved. A scene knows a field by the
    // cell it stood on at first and must find it at its new place too.
    std::string names;
    for (const MapObjectBase* field : fields) {
        const Vec3 at = field->Position();
        names += Format("{0}\"@Field_1 {1},{2}\"", names.empty() ? "" : ", ", int(at.X), int(at.Y));
    }
    fields[1]->EditMapObject();
    fields[1]->EditMapObjectMove({26, 6});
    fields[1]->ApplyGameObjectOnGrindWithoutCheckPlace();
    LookAt(*fields[0]);
    fields[0]->OnPointerUp(nullptr);
    Play(R"([{"Harvest": [)" + names + "]}]");
    for (const MapObjectBase* field : fields) {
        // The fields are now too far apart for one drag, so the scene has to bring each into view
        // in turn. The wait gives it time for that, and sickle and field are then looked up again
        // because both may have moved on the screen.
        finger.Wait(2);
        const auto* sickle = managers.UILinkStorageManager->Get(UILinkKey::Window_HarvestReap_MovableObject);
        ASSERT_TRUE(sickle);
        const Vec2 there = Finger::On(*field);
        EXPECT_TRUE(there.X > 0 && there.X < 1280) << "no finger leaves the screen";
        finger.Drag({Finger::On(*sickle), there});
    }
    finger.Wait(3);
    ExpectFree();
}

TEST_F(GuidanceTest, ShowsHowSomethingIsHeld) {
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    finger.Wait(1);
    const MapObjectBase& field = Object("Field_1");
    LookAt(field);
    const Vec3 at = field.Position();
    Play(R"([[{"Hold": "@Field_1 )" + std::to_string(int(at.X)) + "," + std::to_string(int(at.Y)) +
         R"("}]])");
    finger.Wait(0.2);
    EXPECT_TRUE(OnLayer<TapHandView>(UILayer::POPUP));
    // A short tap would normally open the card of the field. Here it must neither do that nor
    // count as the hold.
    finger.Tap(Finger::On(field));
    EXPECT_EQ(managers.WindowsManager->CurrentType(), WindowType::None) << "a tap is not what is asked for";
    EXPECT_TRUE(IsPlaying());
    // Held by hand for 1.6 seconds, long enough for the map to start editing the field. That the
    // editor opens shows that the mask lets a long press through to the object.
    Engine::Input().Press(Finger::On(field));
    finger.Wait(1.6);
    Engine::Input().Release(Finger::On(field));
    finger.Wait(0.5);
    EXPECT_EQ(managers.WindowsManager->CurrentType(), WindowType::UI_Window_EditorMap);
    managers.WindowsManager->CloseAll();
    finger.Wait(0.5);
    ExpectFree();
}

TEST_F(GuidanceTest, AllowsMovingAnObjectBeforeItIsConfirmed) {
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    finger.Wait(1);
    MapObjectBase& field = Object("Field_1");
    LookAt(field);
    Engine::Input().Press(Finger::On(field));
    finger.Wait(1.6);
    Engine::Input().Release(Finger::On(field));
    ASSERT_EQ(managers.WindowsManager->CurrentType(), WindowType::UI_Window_EditorMap);
    // The scene asks only for the button, but the player is in the middle of placing the field. If
    // everything else were blocked, a field on a bad spot could never be confirmed.
    Play(R"([{"Tap": "Window_EditorMap_Apply_Button"}])", ScenarioType::SoftTutorial);
    finger.Wait(0.5);
    ASSERT_EQ(managers.WindowsManager->CurrentType(), WindowType::UI_Window_EditorMap);
    const Vec3 before = field.Position();
    finger.Drag({Finger::On(field), Finger::On(field) + Vec2{300, 0}});
    EXPECT_NE(field.Position(), before) << "it can still be moved";
    // Back to where it stood, since that place is sure to be free and the button can confirm it.
    field.EditMapObjectMove(before);
    finger.Tap(Finger::On(*managers.UILinkStorageManager->Get(UILinkKey::Window_EditorMap_Apply_Button)));
    finger.Wait(0.5);
    ExpectFree();
}

TEST_F(GuidanceTest, ShowsHowSomethingIsBuilt) {
    constexpr int DecorTab = 4;
    const auto openMarket = [&] {
        managers.WindowsManager->Open(WindowType::UI_Window_Market,
                                      std::make_shared<WindowMarketData>(DecorTab));
        finger.Wait(0.6);
    };
    // At the starting level nothing on this tab can be had, so the scene must let go once the
    // market is closed.
    openMarket();
    Play(R"([[{"Build": true}]])");
    finger.Wait(1);
    managers.WindowsManager->CloseAll();
    finger.Wait(0.5);
    ExpectFree();  // it can't be had at this level

    // The second attempt needs everything that the first lacked: free ground, a high enough level
    // and the means to pay.
    for (const Ref<MapObjectBase>& debris : game.Data().MapDebrisPool().All())
        debris->UpgradeToState(50);  // to have room
    game.SetLevel(50);
    managers.GameValuesManager->All().Add(GameValue::Soft, 1000, true);
    LookAt(Object("Building_Craft_1"));
    openMarket();
    Play(R"([[{"Build": true}]])");
    finger.Wait(1);
    EXPECT_TRUE(OnLayer<DragHandView>(UILayer::POPUP));
    // Gives null when the control isn't there, which the end of the test relies on.
    const auto button = [&](UILinkKey key) {
        return managers.UILinkStorageManager->Get<engine::Control>(key);
    };
    // While the scene asks for a drag, the button that closes the market is dead, so the player
    // can't leave the card behind.
    finger.Tap(Finger::On(*button(UILinkKey::Window_BuildingStore_Close_Button1)));
    ASSERT_EQ(managers.WindowsManager->CurrentType(), WindowType::UI_Window_Market);

    const Vec2 card =
        Finger::On(*managers.UILinkStorageManager->Get(UILinkKey::Window_BuildingStore_MovableObject));
    // A finger that moves sideways first must not scroll the card away.
    finger.Drag({card, {0, card.Y}, Finger::On(Object("Building_Craft_1")) + Vec2{0, 250}});
    ASSERT_EQ(managers.WindowsManager->CurrentType(), WindowType::UI_Window_BuildingPlacement);
    // Cancelling is blocked in the same way: the window for placing stays until the tick is
    // tapped.
    finger.Tap(Finger::On(*button(UILinkKey::Window_BuildingPlacement_Cancel_Button)));
    ASSERT_EQ(managers.WindowsManager->CurrentType(), WindowType::UI_Window_BuildingPlacement);
    // A tap 50 pixels below the tick is near enough to end the scene, even if it misses the
    // button.
    finger.Tap(Finger::On(*button(UILinkKey::Window_BuildingPlacement_Apply_Button)) - Vec2{0, 50});
    EXPECT_FALSE(IsPlaying()) << "a tap just below the tick is lost";
    // If that tap didn't confirm the building, the window is still open and can now be cancelled,
    // as the scene no longer blocks it. If it did, the button is gone.
    if (auto* cancel = button(UILinkKey::Window_BuildingPlacement_Cancel_Button))
        finger.Tap(Finger::On(*cancel));
    EXPECT_EQ(managers.WindowsManager->CurrentType(), WindowType::None);
    ExpectFree();
}

}  // namespace
}  // namespace game
