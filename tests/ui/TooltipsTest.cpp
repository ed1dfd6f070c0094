/*
 * Drives the tooltip manager as the game would: it opens tooltips by type with a data struct,
 * steps time, taps on screen points or buttons, and looks at what is shown. Most tests anchor a
 * tooltip either to a fixed place or to a small tracked object that also counts taps. Since closed
 * tooltips are handed out again, several tests check that nothing of an earlier showing, such as
 * its action or its timer, survives into the next one. Positions and fading depend on frames, so a
 * Step usually comes between opening and checking.
 */
#include "UiGame.h"
#include "content/LocalizationKeys.h"
#include "core/types/GameValue.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/TooltipManager.h"
#include "ui/UILayersManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/tooltips/DebrisTooltip.h"
#include "ui/tooltips/ProductReadyTooltip.h"
#include "ui/tooltips/TreasureLockedTooltip.h"

namespace game {
namespace {

using enum TooltipType;

// Something on the location that has tooltips.
struct Thing : Tracked {
    Vec3 GetTooltipPosition() const { return Position; }
    void Count() { ++Taps; }
    Vec3 Position;
    int Taps = 0;
};

class TooltipsTest : public UiGame {
protected:
    // Tests move and measure the view through Camera::Main(), so the scene gets a camera before
    // any of them runs.
    TooltipsTest() { Engine::Scenes().AddObject("Camera").Add<Camera>(); }

    static Vec2 PlaceOf(const TooltipMediator* tooltip) { return tooltip->Object().WorldPosition().XY(); }
    // The node must exist below the tooltip and carry a Label, as neither lookup is checked.
    static std::string TextOf(const TooltipMediator* tooltip, const char* node) {
        return tooltip->Object().FindBelow(node)->Get<Label>()->Text();
    }
    static bool IsShown(const TooltipMediator* tooltip) { return tooltip->Object().IsActive(); }

    TooltipManager& tooltips = *managers.TooltipManager;
};

TEST_F(TooltipsTest, FollowWhatTheyPointAt) {
    Thing thing;
    thing.Position = {2, 1};
    auto* tooltip = tooltips.Open(UI_Window_NoFeed, {.Anchor = thing});
    auto* hint = tooltips.Open(UI_Window_HintResource, {.Anchor = UIAnchor::Control(tooltip->Object())});
    const Vec2 before = PlaceOf(tooltip);
    // The camera goes one unit right and the thing one unit up, so on screen the tooltip has to
    // shift left and up by the same amount. Hence moved.X is compared with -moved.Y.
    Camera::Main()->Object().SetLocalPosition({1, 0});
    thing.Position = {2, 2};
    Step();
    const Vec2 moved = PlaceOf(tooltip) - before;
    EXPECT_NEAR(moved.X, -moved.Y, 1e-4);
    EXPECT_GT(moved.Y, 0.5f);
    // The hint is anchored to the tooltip, which has itself just moved, so it gets one more frame
    // to catch up.
    Step();
    EXPECT_TRUE(tooltip->Area().Contains(PlaceOf(hint))) << "it points at the other";
    EXPECT_GT(PlaceOf(hint).Y, tooltip->Area().Center().Y);
}

TEST_F(TooltipsTest, AreReusedInTheOrderOfTheirReturn) {
    const TooltipData data{.Anchor = UIAnchor::Location({})};
    auto* a = tooltips.Open(UI_Window_PriceInfo, data);
    auto* b = tooltips.Open(UI_Window_PriceInfo, data);
    EXPECT_NE(a, b);
    tooltips.Close(UI_Window_PriceInfo, a);
    // A second return of the same tooltip must neither close b nor put a in the queue twice. If it
    // did, the opens below would give a and a instead of a and b.
    tooltips.Close(UI_Window_PriceInfo, a);  // its owner may not know that it is closed
    EXPECT_TRUE(IsShown(b));
    tooltips.CloseAllTooltips();
    tooltips.Close(UI_Window_PriceInfo, b);
    EXPECT_FALSE(tooltips.IsTooltipsExist());

    // First returned, first reused: a came back through Close, b later through CloseAllTooltips.
    // With both taken again, the third open has to give another one.
    EXPECT_EQ(tooltips.Open(UI_Window_PriceInfo, data), a);
    EXPECT_EQ(tooltips.Open(UI_Window_PriceInfo, data), b);
    EXPECT_NE(tooltips.Open(UI_Window_PriceInfo, data), a);
}

TEST_F(TooltipsTest, RunTheirActionOncePerTap) {
    Thing thing;
    // The second round is the one that matters: if the action of the first showing stayed
    // attached, its tap would count twice and Taps would be 3 instead of 2.
    for (int i = 0; i < 2; ++i) {
        auto* tooltip =
            tooltips.Open(UI_Window_PriceInfo, {.Anchor = thing, .OnTap = on<&Thing::Count>(&thing)});
        Step();
        Tap(*managers.UILinkStorageManager->Get(UILinkKey::Tooltip_PriceInfo_Button));
        EXPECT_EQ(thing.Taps, i + 1);
        tooltips.Close(UI_Window_PriceInfo, tooltip);
    }
}

TEST_F(TooltipsTest, TakeTapsOnTheirTailUnlessThatPays) {
    Thing thing;
    for (const TooltipType type : {UI_Window_PriceInfo, UI_Window_CloudInformation}) {
        auto* tooltip = tooltips.Open(type, {.Anchor = thing, .OnTap = on<&Thing::Count>(&thing)});
        Step(1);
        // Taps just off the tooltip's own position, which is its tail rather than the middle of
        // its body.
        Tap(Camera::Ui().WorldToScreen(PlaceOf(tooltip)) + Vec2{0, 8});
        // Taps adds up over both rounds, so the order of types matters: 0 after the price tooltip,
        // then 1 after the cloud one, the only one whose action runs from here.
        EXPECT_EQ(thing.Taps, type == UI_Window_CloudInformation);
        tooltips.Close(type, tooltip);
    }
}

TEST_F(TooltipsTest, KeepAHurriedFingerFromWhatLiesBehind) {
    Thing thing;
    SceneObject& behind = managers.UILayersManager->GetLayer(UILayer::LOCATION).Object().AddChild("behind");
    behind.Add<Image>();
    behind.Add<Button>().CLICK.Add(on<&Thing::Count>(&thing));
    behind.Rectangle()->SetSize({2000, 1000});
    // Puts the large button first among its siblings, so that it lies behind the rest of its
    // layer.
    behind.SetAsFirstSibling();
    TooltipMediator* shown[2];
    for (auto*& tooltip : shown) {
        ProductReadyTooltipData data;
        data.Anchor = thing;
        // The loop variable is a reference to an element of shown, so the action sees the pointer
        // that Open stores there on the next line, not the unset value of this moment.
        data.OnTap = [&] { tooltips.Close(UI_Window_ProductReady, tooltip); };
        tooltip = tooltips.Open(UI_Window_ProductReady, data);
    }
    Step();
    const Vec2 at = Camera::Ui().WorldToScreen(shown[0]->Area().Center());
    // Both tooltips share an anchor, so the same point hits one and then the other. No Step comes
    // between the taps, which makes them as quick as they can be.
    Tap(at);
    Tap(at);
    EXPECT_FALSE(tooltips.IsTooltipsExist()) << "the next one may be tapped as fast as one likes";
    // Nothing is left to hit but the button behind, and it must not get this tap. After a second's
    // pause the same tap does reach it.
    Tap(at);
    EXPECT_EQ(thing.Taps, 0);
    Step(1);
    Tap(at);
    EXPECT_EQ(thing.Taps, 1);
}

TEST_F(TooltipsTest, OneNoteFliesAtATime) {
    const auto open = [&](const char* text) {
        return tooltips.Open(UI_Window_Flynote, {.Anchor = UIAnchor::Screen({640, 360}), .Text = text});
    };
    auto* note = open("first");
    ASSERT_TRUE(note);
    EXPECT_FALSE(open("second"));
    EXPECT_EQ(TextOf(note, "_label"), "first");
    // The first note has used up a second when it is closed. The third must start its time anew:
    // it is still there after 2 seconds and gone after 2.2, whereas a timer carried over would
    // have reached 3.
    Step(1);
    tooltips.CloseAllTooltips();  // another location loads

    ASSERT_EQ(open("third"), note);
    Step(2);
    EXPECT_TRUE(IsShown(note));
    Step(0.2);
    EXPECT_FALSE(IsShown(note));
    EXPECT_TRUE(open("fourth"));
}

TEST_F(TooltipsTest, HintsCloseInRealTime) {
    // With game time stopped, only a timer on real time can run out. The hint with a PlayTime of 3
    // is there at 2.9 seconds and gone at 3.1, and the one without a PlayTime stays.
    Engine::Frame().SetTimeScale(0);
    auto* stays = tooltips.Open(UI_Window_HintResource, {.Anchor = UIAnchor::Location({})});
    auto* goes = tooltips.Open(UI_Window_HintResource, {.Anchor = UIAnchor::Location({}), .PlayTime = 3});
    Step(2.9);
    EXPECT_TRUE(IsShown(goes));
    Step(0.2);
    EXPECT_FALSE(IsShown(goes));
    EXPECT_TRUE(IsShown(stays));
}

TEST_F(TooltipsTest, DebrisShowsItsPriceClearOfTheHud) {
    // The -100 is a mark that MoveCamera would overwrite, so finding it unchanged shows that the
    // camera was not asked to move.
    Vec2 center{-100, 0};
    DebrisTooltipData data;
    data.Anchor = UIAnchor::Location({});
    data.PriceValue = 7;
    data.PriceResources = GameValue::Energy;
    data.ReducedPrice = 6;
    data.IsMainTarget = true;
    data.MaxStatesCount = 3;
    data.CurrentStateCount = 1;
    data.MoveCamera = [&](Vec2 to) { center = to; };
    auto* tooltip = tooltips.Open(UI_Window_CloudEnergy, data);
    EXPECT_EQ(TextOf(tooltip, "_label"), "6");
    EXPECT_EQ(TextOf(tooltip, "_defaultPrice"), "7");
    EXPECT_EQ(center.X, -100) << "in full sight, but the camera moves";
    std::string progress;
    // One sign per toggle, so the string checks both their number and their state: 1 of 3 gives
    // "+--".
    for (const Toggle* toggle : tooltip->Object().GetAllInChildren<Toggle>())
        progress += toggle->IsOn() ? '+' : '-';
    EXPECT_EQ(progress, "+--");
    tooltips.Close(UI_Window_CloudEnergy);

    // A tooltip that would lie under the counters slides down, and the camera moves.
    const float top = Camera::Main()->View().Top();
    data.ReducedPrice = 7;
    // The anchor is 1 below the upper edge of the view, too high for the tooltip, and LowPosition
    // at 4 below leaves it space to slide.
    data.Anchor = UIAnchor::Location({0, top - 1});
    data.LowPosition = {0, top - 4};
    tooltip = tooltips.Open(UI_Window_CloudEnergy, data);
    EXPECT_EQ(TextOf(tooltip, "_label"), "7");
    const Rect area = tooltip->Object().World().Around(tooltip->Object().Rectangle()->Area());
    // The tooltip slides until its upper edge is a tenth of the view's height below the top.
    EXPECT_NEAR(area.Top(), top - Camera::Main()->View().Height / 10, 0.01f);
    EXPECT_GT(center.Y, 0);
    tooltips.Close(UI_Window_CloudEnergy);

    // But it never slides below the object's foot.
    data.LowPosition = {0, top - 1.5f};
    tooltip = tooltips.Open(UI_Window_CloudEnergy, data);
    // LowPosition is now only half a unit under the anchor, so it stops the slide early and the
    // tooltip stands exactly there.
    EXPECT_NEAR(PlaceOf(tooltip).Y, top - 1.5f, 0.01f);
}

TEST_F(TooltipsTest, LockedTreasureOpensForItsPrice) {
    Thing thing;
    const auto* tooltip = tooltips.Open(
        UI_Window_TreasureLocked,
        TreasureLockedTooltipData{{thing, on<&Thing::Count>(&thing)}, GameValue::Resource_3001, 1});
    const auto tap = [&] {
        Step();
        Tap(*tooltip->Object().FindBelow("_button")->Get<Button>());
    };
    tap();
    EXPECT_EQ(thing.Taps, 0);
    // Only one note can be shown at a time, so a refused open proves that the tap without the
    // resource brought up a note.
    EXPECT_FALSE(tooltips.Open(UI_Window_Flynote, TooltipData())) << "a note already says what is missing";
    // One unit covers the price, so the same button of the still open tooltip now runs the action.
    managers.GameValuesManager->All().Add(GameValue::Resource_3001, 1, true);
    tap();
    EXPECT_EQ(thing.Taps, 1);
}

}  // namespace
}  // namespace game
