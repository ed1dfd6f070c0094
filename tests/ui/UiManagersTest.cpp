// The small services of the user interface.
#include <cmath>

#include "TestScene.h"
#include "UiGame.h"
#include "content/Localization.h"
#include "engine/assets/ToolFolder.h"
#include "engine/device/Device.h"
#include "engine/ui/Graphic.h"
#include "ui/BackButtonManager.h"
#include "ui/BlackoutManager.h"
#include "ui/LockScreenManager.h"
#include "ui/TimeFormatManager.h"
#include "ui/UILayersManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/splash/SplashScreenManager.h"

namespace game {
namespace {

// Counts calls and keeps components in the order they came. A repeated call leaves a second entry,
// so comparing Seen with an exact list also proves that nothing was told twice.
struct Witness : Tracked {
    void Hear() { ++Heard; }
    void See(Component& component) { Seen.push_back(&component); }
    int Heard = 0;
    std::vector<Component*> Seen;
};

TEST(SplashScreen, ShowsATipIfThereIsOne) {
    BootedGame game;
    // The path is static and outlives this test, so it is cleared at the end; otherwise later
    // tests would go on reading from this folder. The tip is written before Boot, so that it is
    // already there when the splash screen looks for it.
    ToolFolder::Path = game.DataFolder;
    WriteFile(game.DataFolder + "/Renovation_tip_03.json", R"({"children": [{"name": "tip"}]})");
    const ManagersContexts& managers = game.Boot();
    managers.SplashScreenManager->ShowSplash(WindowType::UI_Window_LocationTransition);
    EXPECT_TRUE(managers.UILayersManager->GetLayer(UILayer::TOOLTIP).Object().FindBelow("tip"));
    ToolFolder::Path.clear();
}

TEST(TimeFormat, WritesDurations) {
    Engine engine{{.ResourcesFolder = BUILD_FOLDER "/resources", .Window = false}};
    const TimeFormatManager format;
    constexpr double Day = 86400, Week = 7 * Day;
    // Max limits how many units are written, from the largest one that is not zero. 3725 seconds
    // are 1 h 2 min 5 s, and with two units the 5 seconds are dropped: "01:02". Without letters a
    // short time still gets its minutes, as 5 gives "00:05". Fractions are cut off, and negative,
    // NaN or infinite times give "0s" even where digits were asked for.
    struct {
        double Time;
        bool Letters;
        int Max, Min;
        std::string Text;
    } const dynamic[] = {
        {3725, false, 2, 2, "01:02"},
        {5, false, 2, 2, "00:05"},
        {0, false, 2, 2, "00:00"},
        {59, false, 2, 2, "00:59"},
        {610, false, 2, 2, "10:10"},
        {3600, false, 2, 2, "01:00"},
        {90061, false, 3, 2, "01:01:01"},
        {3725, true, 2, 2, "1h\u202F02m"},
        {8 * Day, true, 3, 2, "1w\u202F01d\u202F00h"},
        {12 * Week, true, 1, 1, "12w"},
        {0.9, true, 3, 1, "0s"},
        {-1, true, 2, 2, "0s"},
        {NAN, false, 2, 2, "0s"},
        {INFINITY, false, 2, 2, "0s"},
    };
    for (const auto& [time, letters, max, min, text] : dynamic)
        EXPECT_EQ(format.FormatDynamicTimer(time, letters, max, min), text) << time;

    // 29 days would be 4 weeks and 1 day, but the days are not folded into weeks here.
    EXPECT_EQ(format.FormatLeft(29 * Day + 5 * 3600), "29d\u202F05h") << "nobody counts in weeks";

    EXPECT_EQ(format.Format(3661, true, true, false, false, true, true, true), "1h\u202F01m\u202F01s");
    EXPECT_EQ(format.Format(45, true, true, false, false, false, true, false), "0m");
    EXPECT_EQ(format.Format(3 * Day + 7200, true, true, false, true, true, false, false), "3d\u202F2h");
    // Where days are not wanted their time goes into the hours: 2 days and 61 seconds become 48
    // hours, 1 minute and 1 second.
    EXPECT_EQ(format.Format(2 * Day + 61, true, false, false, false, true, true, true), "48:01:01");
    EXPECT_EQ(format.Format(2 * Week + 5, false, true, true, true, true, true, true), "2w");
    EXPECT_EQ(format.FormatTimerFull(Week + 60), "1w\u202F0d\u202F1m");

    const DateTime date = DateTime::From({2026, 3, 1, 18, 5, 9});
    // The second argument is a number of seconds taken off the date. One day before 1 March 2026
    // is 28 February, and 600 seconds before 18:05:09 is 17:55:09, of which the hours and minutes
    // are shown.
    EXPECT_EQ(TimeFormatManager::DateFormatFrom(date, Day), "28/02/2026");
    EXPECT_EQ(TimeFormatManager::TimeFormatFrom(date, 600), "17:55");
    EXPECT_EQ(TimeFormatManager::DateTimeFormatFrom(date, 0), "18:05:09 01/03/26");

    // An exact 0 is written, but 0.4, which rounds to nothing, gives an empty text, while 0.5
    // rounds up to 1. At most two groups of three digits are split off from the right, so the
    // front of 12345678901 stays whole as 12345.
    const std::pair<double, std::string> numbers[] = {
        {0, "0"},
        {0.4, ""},
        {0.5, "1"},
        {999, "999"},
        {-1, "-1"},
        {1234567, "1\u202F234\u202F567"},
        {1000, "1\u202F000"},
        {12345678901, "12345\u202F678\u202F901"},
    };
    for (const auto& [value, text] : numbers)
        EXPECT_EQ(TimeFormatManager::FormatWithThinSpace(value), text);
}

class UiManagersTest : public UiGame {
protected:
    Witness witness;
};

TEST(BackButton, WorksOnlyWhilePlaying) {
    BootedGame game;
    ManagersContexts& managers = game.Boot();
    Witness witness;
    managers.BackButtonManager->CLICK().Add(on<&Witness::Hear>(&witness));
    // True if one press of the back key reached the witness exactly once. In play the key may also
    // open the exit window, so everything is closed again and the next call begins from the same
    // place.
    const auto hears = [&] {
        witness.Heard = 0;
        Engine::Input().Tap(Key::Escape);
        game.Step();
        managers.WindowsManager->CloseAll();
        return witness.Heard == 1;
    };
    managers.GameStateManager->SetCurrent(GameState::Startup);
    EXPECT_FALSE(hears());
    // The button is switched off before the state changes and yet works afterwards: entering
    // Renovation switches it on again.
    managers.BackButtonManager->SetIsEnable(false);
    managers.GameStateManager->SetCurrent(GameState::Renovation);
    EXPECT_TRUE(hears());

    TestScene scene(ScenarioType::SoftTutorial);
    EXPECT_FALSE(hears());
    // The scene has to end first, so that the silence checked next comes from SetIsEnable and not
    // from the scene.
    scene.End();
    managers.BackButtonManager->SetIsEnable(false);
    EXPECT_FALSE(hears());
}

TEST_F(UiManagersTest, TheScreenStaysLockedUntilEveryLockIsOpen) {
    Engine::Device().SafeArea = {0.2f, 0, 1, 1};  // what is touched lies beside a notch
    Step();
    LockScreenManager& lock = *managers.LockScreenManager;
    // The screen is 1280 pixels wide and the safe area begins at a fifth of it, at 256. The point
    // at 100 therefore lies outside the safe area, and a lock that covered only the area itself
    // would leave it free.
    const auto isFree = [&] { return Engine::Input().RaycastAll({100, 100}).empty(); };
    EXPECT_TRUE(isFree());
    EXPECT_FALSE(lock.IsLocked("map"));
    lock.Lock("map");
    // An object locks under the name of its type, which is why IsLocked is asked for "Witness"
    // below. Each of the two locks has to be opened by its own owner or name.
    lock.Lock(witness);
    EXPECT_FALSE(isFree());
    lock.Unlock("map");
    EXPECT_TRUE(lock.IsLocked("Witness"));
    EXPECT_FALSE(isFree());
    lock.Unlock(witness);
    EXPECT_TRUE(isFree());
}

TEST_F(UiManagersTest, ALinkReachesWhoeverAskedBeforeItWasThere) {
    UILinkStorageManager& links = *managers.UILinkStorageManager;
    constexpr UILinkKey key = UILinkKey::HUD_Map_Button;
    const auto make = [] { return &Engine::Scenes().AddObject("button").Add<TouchArea>(); };

    // Nothing is linked yet, so the request is kept and answered by the first Link with this key.
    links.Get(key, on<&Witness::See>(&witness));
    TouchArea* first = make();
    // A link under None answers nobody, and linking the same component twice does not answer
    // again: the witness has seen it once.
    links.Link(UILinkKey::None, first);
    links.Link(key, first);
    links.Link(key, first);
    EXPECT_EQ(witness.Seen, std::vector<Component*>({first}));

    // Destroying the object is enough to free the key, without a call to Unlink. The next request
    // then waits for a new component instead of getting the dead one.
    first->Object().Destroy();
    EXPECT_FALSE(links.HasKey(key));
    links.Get(key, on<&Witness::See>(&witness));
    TouchArea* second = make();
    links.Link(key, second);
    EXPECT_EQ(witness.Seen, std::vector<Component*>({first, second}));
    EXPECT_EQ(links.Get<TouchArea>(key), second);
    links.Unlink(key);
    EXPECT_FALSE(links.HasKey(key));
}

TEST_F(UiManagersTest, TheBlackoutFadesWithItsPictures) {
    BlackoutManager& blackout = *managers.BlackoutManager;
    // A call before the content is loaded must do no harm, and it is not made up for later: the
    // view is still inactive once loading is done.
    blackout.Show(1, "", "", "");  // there is no content yet
    blackout.AddressablesLoaded([] {});
    const auto* view =
        managers.UILayersManager->GetLayer(UILayer::TOOLTIP).Object().GetInChildren<BlackoutView>(true);
    ASSERT_NE(view, nullptr);
    EXPECT_FALSE(view->IsActive());

    blackout.Show(1, "Ship", "", "some text");
    // The first frame starts the fade and the next lasts longer than its one second, so the alpha
    // has reached exactly 1.
    Step();
    Step(1.1);
    EXPECT_TRUE(view->BackgroundLeft->IsActive() && view->BackgroundLeft->GetSprite() &&
                view->Text->IsActive());
    EXPECT_FALSE(view->BackgroundRight->IsActive());
    EXPECT_EQ(view->Group->Alpha(), 1);
    blackout.Hide(0);
    Step();
    EXPECT_FALSE(view->IsActive());
    // Hiding also lets go of the picture, so the next blackout cannot begin with an old one.
    EXPECT_EQ(view->BackgroundLeft->GetSprite(), nullptr);

    // The dark comes in the same frame even if a tween asks for it, as at the end of the splash screen.
    Engine::Tweens().Delay(view->Group, 0, [&] { blackout.Show(0, "", "", ""); });
    // The loop stops at the first frame in which the view is active, so the alpha is checked in
    // that very frame. One frame more could hide a dark that comes late.
    while (!view->IsActive())
        Step();
    EXPECT_EQ(view->Group->Alpha(), 1);
}

}  // namespace
}  // namespace game
