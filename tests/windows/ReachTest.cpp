// What the player sees of a window can be pressed, on any screen: nothing invisible lies over it, and it
// leads somewhere.
#include <optional>

#include "content/viewer/Stage.h"
#include "core/device/Defines.h"
#include "core/records/Enum.h"
#include "engine/assets/Assets.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "windows/PaymentFixture.h"

namespace game {
namespace {

// Opens the game's windows in turn and tests their buttons: whether a tap at the middle reaches
// them, whether a near miss does, and whether pressing them causes complaints. A raycast tells
// what lies on top at a point, and the click handler found from there is compared with the button.
// Windows are closed and the queue emptied between rounds where one must not disturb the next.
// Failures name a control by its path in the scene, without the root, such as "/window/button"; no
// object gives an empty path.
std::string PathOf(const SceneObject* object) {
    std::string path;
    for (; object && object->Parent(); object = object->Parent())
        path = "/" + std::string(object->Name()) + path;
    return path;
}

// Builds on the payment fixture, from which it takes the game, the windows and the means to tap
// and wait.
class ReachTest : public PaymentTest {
protected:
    // The flag is static and outlives the test, so it would change those that run later in the
    // same process.
    ~ReachTest() override { Defines::TIME_CHEAT = false; }  // which a sample turns on

    // What takes a tap on the control instead of it.
    static std::optional<std::string> CoverOf(const SceneObject& control) {
        // Taps at the middle of the control. Compared is the handler of the click, not the object
        // that was hit, because a picture or label on a button may be hit and still pass the click
        // to it. The path returned is that of the object hit.
        const Vec2 at = Camera::Ui().WorldToScreen(control.ToWorld(control.Rectangle()->Area().Center()));
        const auto hits = Engine::Input().RaycastAll(at);
        if (hits.empty()) return "nothing is there";
        const SceneObject* taker = Input::FindHandler(hits.front().Get(), PointerKind::Click);
        if (taker == &control) return std::nullopt;
        return PathOf(hits.front().Get());
    }
    void Check(WindowType type) {
        if (Windows().CurrentType() != type) return;  // there was nothing to show
        const BaseWindowView& view = Windows().Provider().TryGet(type)->View();
        for (const Button* button : view.Object().GetAllInChildren<Button>()) {
            const Vec2 at = PlaceOf(*button);
            const Vec2Int screen = Engine::Renderer().ScreenSize();
            // A button behind everything takes only the taps that nothing else wants.
            const bool isBehind = button->Object().Name().starts_with("_background");
            // Buttons that are switched off or lie outside the screen, as in a long list, can't be
            // pressed and are passed over. The far edges count as outside: on a width of 1280, the
            // last column is 1279.
            if (isBehind || !button->IsInteractable() || at.X < 0 || at.Y < 0 || at.X >= float(screen.X) ||
                at.Y >= float(screen.Y))
                continue;
            if (button->CLICK.IsEmpty()) ADD_FAILURE() << PathOf(&button->Object()) << " does nothing";
            if (const auto cover = CoverOf(button->Object()))
                ADD_FAILURE() << PathOf(&button->Object()) << " lies below " << *cover;
        }
        // Closing comes last, since the buttons above belong to the open window. The count shows
        // the caller that windows really came up, as this method returns quietly if one did not.
        const Ref<Button>& close = view.CloseButton;
        if (!close || !close->IsActive()) return;
        ++closed;
        Tap(*close);
        Wait(1);
        EXPECT_NE(Windows().CurrentType(), type) << "its close button does nothing";
    }

    static std::vector<WindowType> AllWindows() {
        std::vector<WindowType> types;
        // Takes the types that have a template among the assets; a type without one could not be
        // shown.
        for (const WindowType type : ValuesOf<WindowType>()) {
            if (Engine::Assets().Has<Template>("GameConfiguration/Windows/Renovation/" +
                                               std::string(NameOf(type))))
                types.push_back(type);
        }
        return types;
    }
    void Pass(int frames) {
        while (frames-- > 0)
            game.Step();
    }

    int closed = 0;
};

TEST_F(ReachTest, EveryButtonCanBePressed) {
    std::vector<WindowType> types = AllWindows();
    // Stands at the front because index 0 is the one opened by force, before ShowWindow has run
    // for another window.
    types.insert(types.begin(), UI_Window_QuestCards);  // as at the end of the story, without quests
    for (size_t i = 0; i < types.size(); ++i) {
        // The shapes are 16:9, 20:9 and 4:3. The size is set and a step made before the window
        // opens, so it is laid out for that screen.
        for (const Vec2Int size : {Vec2Int{1280, 720}, {1600, 720}, {1024, 768}}) {
            SCOPED_TRACE(std::string(NameOf(types[i])) + " on " + std::to_string(size.X) + "x" +
                         std::to_string(size.Y));
            Engine::Renderer().Resize(size.X, size.Y);
            game.Step();
            i > 0 ? ShowWindow(Managers(), types[i]) : Windows().ForceOpen(types[i]);
            Pass(80);
            Check(types[i]);
            Windows().CloseAll();
            // A window still queued would otherwise come up in place of the next one.
            Windows().ClearQueue();
        }
    }
    // With three screens, more than 50 windows have to come up and be closed on average. Without
    // this, the test would pass even if none appeared.
    EXPECT_GT(closed, 150);
}

// A thumb comes down a millimetre or two below what it means.
TEST_F(ReachTest, SmallButtonsTakeAThumbThatMissesThem) {
    int small = 0;
    for (const WindowType type : {UI_Window_Inventory, UI_Window_Bank, UI_Window_TreasureTime,
                                  UI_Window_FeedObjectContainer, UI_Window_QuestDescriptions}) {
        ShowWindow(Managers(), type);
        Pass(80);
        for (const Button* button : ViewOf<BaseWindowView>(type).Object().GetAllInChildren<Button>()) {
            const Vec2 size = button->Object().Rectangle()->Size();
            if (size.X > 130 || size.Y > 130) continue;
            // The point lies 33 below the middle. Where a unit is a pixel, a button 50 high ends
            // 25 below it, so the point is 8 past the visible edge and the button has to take it
            // all the same.
            const auto hits = Engine::Input().RaycastAll(PlaceOf(*button) - Vec2{0, 33});
            ASSERT_FALSE(hits.empty());
            EXPECT_EQ(Input::FindHandler(hits.front().Get(), PointerKind::Click), &button->Object())
                << NameOf(type) << PathOf(&button->Object());
            ++small;
        }
    }
    EXPECT_GT(small, 8);
}

TEST_F(ReachTest, NoButtonCausesAnError) {
    TakeShippedSettings("links");
    Complaints complaints;
    for (const WindowType type : AllWindows()) {
        if (type == UI_Window_DownloadLocation || type == UI_Window_RateUs)
            continue;  // they lead out of the game
        // A tap may close or change the window, so it is opened afresh for each button. The count
        // starts at 1 to get into the loop and is then set from the open window; the break covers
        // one with fewer buttons than before.
        for (size_t i = 0, count = 1; i < count; ++i) {
            Windows().CloseAll();
            Windows().ClearQueue();
            ShowWindow(Managers(), type);
            Pass(80);
            if (Windows().CurrentType() != type) continue;  // there is nothing to show any more
            const auto buttons =
                Windows().Provider().TryGet(type)->View().Object().GetAllInChildren<Button>();
            count = buttons.size();
            if (i >= count) break;
            // Written down before the tap, after which the button may be gone. Complaints from the
            // opening are dropped, so what is reported belongs to the tap and the 100 frames after
            // it.
            const std::string path = PathOf(&buttons[i]->Object());
            complaints.Text.clear();
            Tap(*buttons[i]);
            Pass(100);
            EXPECT_EQ(complaints.Text, "") << NameOf(type) << " after a tap on " << path;
        }
    }
}

}  // namespace
}  // namespace game
