// The order in which windows open and close, on the real templates.
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "TestScene.h"
#include "UiGame.h"
#include "core/actions/ActionManager.h"
#include "engine/ui/Image.h"
#include "ui/TooltipManager.h"
#include "ui/UILayersManager.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WaitOpenWindowAction.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/data/CommonInfoWindowData.h"
#include "windows/info/WindowAttention.h"

namespace game {
namespace {

using enum WindowType;
using Log = std::vector<std::string>;

class WindowsTest : public UiGame, public Tracked {
protected:
    // The base class has booted the game by now, so windows can be listened to. Openings, closings
    // and the end go into one log, which keeps their order among each other.
    WindowsTest() {
        windows.OPEN().Add(on<&WindowsTest::OnOpen>(this));
        windows.CLOSE().Add(on<&WindowsTest::OnClose>(this));
        windows.CLOSE_ALL().Add(on<&WindowsTest::OnCloseAll>(this));
    }

    // The result of TryGet is used without a check, so ask only for windows the provider knows.
    BaseWindowMediator& Get(WindowType type) { return *windows.Provider().TryGet(type); }
    bool IsSeen(WindowType type) { return Get(type).View().Object().IsActive(); }
    // What happened since the last call: "+" a window opened, "-" it closed, "end" all have.
    Log Happened() { return std::exchange(_log, {}); }

    // The names begin with the ten characters of "UI_Window_", which are cut off: "UI_Window_Exit"
    // is logged as "+Exit".
    void OnOpen(WindowType type) { _log.push_back("+" + std::string(NameOf(type).substr(10))); }
    void OnClose(WindowType type) { _log.push_back("-" + std::string(NameOf(type).substr(10))); }
    void OnCloseAll() { _log.emplace_back("end"); }

    Log _log;
};

TEST_F(WindowsTest, WindowsOpenOneAfterAnother) {
    windows.Open(UI_Window_Exit);
    windows.Open(UI_Window_RateUs);
    windows.Open(UI_Window_Attention);
    EXPECT_EQ(Happened(), Log({"+Exit"}));
    // Attention is only waiting in the queue. Closing it neither touches the window in front nor
    // takes it out of the queue, for it still opens last.
    windows.Close(UI_Window_Attention);
    EXPECT_EQ(windows.CurrentType(), UI_Window_Exit);
    windows.Close();
    windows.Close();
    EXPECT_EQ(Happened(), Log({"-Exit", "+RateUs", "-RateUs", "+Attention"}));

    windows.Open(UI_Window_RateUs);
    // ForceOpen closes the current window and goes ahead of the queue; RateUs keeps its place and
    // comes after Exit.
    windows.ForceOpen(UI_Window_Exit);
    EXPECT_EQ(Happened(), Log({"-Attention", "+Exit"}));
    // CloseAll ends the windows that are open, not the queue, so RateUs comes next and no end is
    // told yet.
    windows.CloseAll();
    EXPECT_EQ(Happened(), Log({"-Exit", "+RateUs"}));
    // Exit is not open, so there is nothing to stop at and the closing goes on to the end. With
    // nothing left, the later calls tell nothing, not even another "end".
    windows.CloseTo(UI_Window_Exit);
    EXPECT_EQ(Happened(), Log({"-RateUs", "end"}));
    windows.CloseAll();
    windows.Close();
    EXPECT_EQ(Happened(), Log());
}

TEST_F(WindowsTest, AWindowOpensAboveAnotherOrInItsPlace) {
    windows.Open(UI_Window_Exit);
    Get(UI_Window_Exit).OpenWindowAbove(UI_Window_RateUs);
    EXPECT_TRUE(IsSeen(UI_Window_Exit) && IsSeen(UI_Window_RateUs));
    // OpenWindow hides just the window it is called on. Exit, which lies below that one, stays in
    // sight.
    Get(UI_Window_RateUs).OpenWindow(UI_Window_Attention);
    EXPECT_TRUE(IsSeen(UI_Window_Exit) && !IsSeen(UI_Window_RateUs) && IsSeen(UI_Window_Attention));
    EXPECT_EQ(Happened(), Log({"+Exit", "+RateUs", "-RateUs", "+Attention"}));

    windows.Close();  // the one that made room shows again, the one below was shown all the time
    windows.Close();
    EXPECT_EQ(Happened(), Log({"-Attention", "+RateUs", "-RateUs"}));
    Get(UI_Window_Exit).OpenWindow(UI_Window_RateUs);
    Get(UI_Window_RateUs).OpenWindow(UI_Window_Attention);
    Happened();
    // Closes RateUs and what was opened from it. RateUs was already hidden, so only Attention is
    // told as closed, and then Exit shows again.
    windows.CloseFrom(UI_Window_RateUs);
    EXPECT_EQ(Happened(), Log({"-Attention", "+Exit"}));
    Get(UI_Window_Exit).OpenWindow(UI_Window_RateUs);
    windows.CloseAll();
    // The first two entries are from opening RateUs in the place of Exit. Exit is not shown again
    // on the way while all are closed.
    EXPECT_EQ(Happened(), Log({"-Exit", "+RateUs", "-RateUs", "end"}));
}

TEST_F(WindowsTest, AnActionWaitsForOneOfSeveralWindows) {
    struct Ear : Tracked {
        void Hear(bool) { ++Heard; }
        int Heard = 0;
    } ear;
    const auto wait = [&] {
        auto action =
            std::make_shared<WaitOpenWindowAction>(std::vector{UI_Window_Exit, UI_Window_Attention});
        // The listener is added before the action is handed over, because the action completes
        // within AddAction if one of its windows is already open, as in the second wait.
        action->COMPLETE().Add(on<&Ear::Hear>(&ear));
        managers.ActionManager->AddAction(action);
    };
    wait();
    windows.Open(UI_Window_RateUs);
    EXPECT_EQ(ear.Heard, 0);
    // One of the two windows is enough, and it also counts when it opens above another instead of
    // from the queue.
    Get(UI_Window_RateUs).OpenWindowAbove(UI_Window_Exit);
    EXPECT_EQ(ear.Heard, 1);
    wait();
    EXPECT_EQ(ear.Heard, 2) << "it is open";
}

TEST_F(WindowsTest, AWindowThatCannotOpenHoldsNobodyUp) {
    // No window has this number, so it stands for a type that cannot be opened.
    constexpr auto Unknown = WindowType(1000);
    windows.Open(Unknown);
    EXPECT_TRUE(managers.TooltipManager->IsTooltipsExist());  // "Coming soon"
    windows.Open(UI_Window_WarningBlock);                     // needs data
    EXPECT_EQ(Happened(), Log());
    // Nothing was told within the calls themselves. The end comes with the following frames and
    // only once for both failures, so whoever waits for it is not left waiting.
    Step();
    Step();
    EXPECT_EQ(Happened(), Log({"end"}));

    windows.Open(UI_Window_Exit);
    windows.Open(Unknown);
    windows.Open(UI_Window_RateUs);
    // The failing entry is next in the queue; it is passed over, and RateUs opens without a
    // further call.
    windows.Close();
    Step();
    EXPECT_EQ(Happened(), Log({"+Exit", "-Exit", "+RateUs"}));

    // If the new window cannot open, the one that should make room for it has to stay.
    Get(UI_Window_RateUs).OpenWindow(Unknown);
    EXPECT_TRUE(IsSeen(UI_Window_RateUs));
}

TEST_F(WindowsTest, TheBackKeyAndATapBesideItCloseAWindow) {
    // With no window open the back key brings up Exit; with one open it closes the topmost.
    PressBack();
    EXPECT_EQ(Happened(), Log({"+Exit"}));
    Get(UI_Window_Exit).OpenWindowAbove(UI_Window_RateUs);
    PressBack();
    EXPECT_EQ(Happened(), Log({"+RateUs", "-RateUs"}));

    Get(UI_Window_Exit).OpenWindowAbove(UI_Window_RateUs);
    Step();
    const Vec2 beside = {10, 300};
    Tap(beside);  // meant for what was there before
    EXPECT_EQ(Happened(), Log({"+RateUs"}));
    // Half a second after the opening a tap outside is accepted, whereas the one right after it
    // was ignored.
    Step(0.5);
    Tap(beside);
    EXPECT_EQ(Happened(), Log({"-RateUs"}));
    // While a scene runs, neither a tap nor the back key closes the window. Exit is still open
    // afterwards and goes with the first tap.
    TestScene scene;
    Tap(beside);
    PressBack();
    EXPECT_EQ(Happened(), Log());
    scene.End();
    Step(0.5);
    Tap(beside);
    EXPECT_EQ(Happened(), Log({"-Exit", "end"}));
}

TEST_F(WindowsTest, TheDarkPanelLiesUnderTheTopWindow) {
    // Gives the name of the sibling just before the window, which is drawn directly beneath it, or
    // an empty text if the window is the first.
    const auto below = [&](WindowType type) -> std::string {
        const SceneObject& window = Get(type).View().Object();
        const size_t index = window.SiblingIndex();
        return index > 0 ? window.Parent()->Children()[index - 1]->Name() : "";
    };
    windows.Open(UI_Window_Exit);
    EXPECT_EQ(below(UI_Window_Exit), "DarkeningPanel");
    Get(UI_Window_Exit).OpenWindowAbove(UI_Window_CommonInfo);  // on another canvas
    EXPECT_EQ(below(UI_Window_CommonInfo), "DarkeningPanel");
    Step(0.3);
    // CommonInfo had drawn the panel over to its own canvas, so closing it has to bring the panel
    // back under Exit.
    windows.Close();
    EXPECT_EQ(below(UI_Window_Exit), "DarkeningPanel");
    SceneObject& panel = *Get(UI_Window_Exit).View().Object().Parent()->FindChild("DarkeningPanel");
    Step();
    EXPECT_NEAR(panel.Get<Image>()->GetTint().A, 0.7f, 0.01f);

    windows.Close();
    // The panel fades out: after 0.1 seconds it is still active, and after 0.3 and one more frame
    // it is gone.
    Step(0.1);
    EXPECT_TRUE(panel.IsActive());
    Step(0.2);
    Step();
    EXPECT_FALSE(panel.IsActive());
}

// A window is one object for all its openings: the next in the queue may take it over within Close.
TEST_F(WindowsTest, EachOpeningHasItsOwnCallbacks) {
    std::vector<int> applied;
    // The number is captured by value, since the callback runs long after this call has returned.
    // The list is captured by reference, so both callbacks write to the same one.
    const auto ask = [&](int i) {
        return std::make_shared<WindowAttentionData>("", "", "", [&applied, i] { applied.push_back(i); });
    };
    windows.Open(UI_Window_Attention, ask(1));
    windows.Open(UI_Window_Attention, ask(2));
    auto& view = static_cast<WindowAttentionView&>(Get(UI_Window_Attention).View());
    Step(0.5);
    // This tap closes the first opening, and the second takes over the same view while the tap is
    // still being handled. Only the first callback may run; the second belongs to the next tap.
    Tap(*view.ApplyButton);
    EXPECT_EQ(applied, std::vector({1}));
    Step(0.5);
    Tap(*view.ApplyButton);
    EXPECT_EQ(applied, std::vector({1, 2}));
    EXPECT_EQ(windows.State(), StateWindowManager::Free);
}

TEST_F(WindowsTest, WhatOpensWhileOthersCloseComesAfterThem) {
    // Makes data whose callback opens another window while CommonInfo is closing.
    const auto opens = [&](WindowType next) {
        return ServerErrorInfoWindowData([this, next] { windows.Open(next); });
    };
    windows.Open(UI_Window_Exit);
    Get(UI_Window_Exit).OpenWindowAbove(UI_Window_CommonInfo, opens(UI_Window_RateUs));
    Happened();
    windows.CloseAll();
    // RateUs is asked for while CloseAll still has Exit to close, so it waits until both are gone.
    // No end is told, because a window follows.
    EXPECT_EQ(Happened(), Log({"-CommonInfo", "-Exit", "+RateUs"}));

    windows.ForceOpen(UI_Window_CommonInfo, opens(UI_Window_Attention));
    // Closing CommonInfo asks for Attention, but the forced window keeps its precedence and
    // Attention opens after it.
    windows.ForceOpen(UI_Window_Exit);
    EXPECT_EQ(windows.CurrentType(), UI_Window_Exit);
    windows.Close();
    EXPECT_EQ(windows.CurrentType(), UI_Window_Attention);
    windows.Close();

    // The same window again, from within its own closing.
    windows.Open(UI_Window_CommonInfo, ServerErrorInfoWindowData([this] {
                     // The request comes while the same window is still closing. If that closing
                     // went on after the new opening, it would hide the window again, so it is
                     // checked below that the window is seen.
                     windows.ForceOpen(UI_Window_CommonInfo, LostConnectionInfoWindowData());
                 }));
    windows.Close();
    EXPECT_EQ(windows.CurrentType(), UI_Window_CommonInfo);
    EXPECT_TRUE(IsSeen(UI_Window_CommonInfo));
}

TEST_F(WindowsTest, AFailureWithinAWindowDoesNotBlockTheOthers) {
    struct Faulty : Tracked {
        void Fail() { throw std::runtime_error("broken"); }
    } faulty;
    BaseWindowMediator& exit = Get(UI_Window_Exit);
    // The handler throws while the window is being shown. The window is then closed and the
    // manager is free again, so the next one can open.
    exit.ON_SHOW_START().Add(on<&Faulty::Fail>(&faulty));
    windows.Open(UI_Window_Exit);
    EXPECT_EQ(windows.State(), StateWindowManager::Free);
    // Whoever opened the window begins only now to wait for its end, which is told in the next frame.
    EXPECT_EQ(Happened(), Log({"-Exit"}));
    Step();
    EXPECT_EQ(Happened(), Log({"end"}));
    // Without this the handler would also break the openings below, which are about a failure
    // while hiding.
    exit.ON_SHOW_START().RemoveAll();

    // A failure here must stop neither the hiding of Exit nor the opening of RateUs, which is next
    // in the queue.
    exit.ON_HIDE_START().Add(on<&Faulty::Fail>(&faulty));
    windows.Open(UI_Window_Exit);
    windows.Open(UI_Window_RateUs);
    windows.Close();
    EXPECT_FALSE(IsSeen(UI_Window_Exit));
    EXPECT_TRUE(IsSeen(UI_Window_RateUs));
    windows.Close();
    EXPECT_EQ(windows.State(), StateWindowManager::Free);
}

TEST_F(WindowsTest, TellsOnceThatAWindowHasOpened) {
    int ended = 0;
    struct Counter : Tracked {
        explicit Counter(int& count) : Count(count) {}
        void Up() { ++Count; }
        int& Count;
    } counter(ended);
    Get(UI_Window_Exit).ON_SHOW_END().Add(on<&Counter::Up>(&counter));
    windows.Open(UI_Window_Exit);
    // Opening takes longer than 0.3 seconds, so closing now cuts it short and its end must not be
    // told, not even later.
    Step(0.3);
    windows.Close();
    Step(0.3);
    EXPECT_EQ(ended, 0);
    windows.Open(UI_Window_Exit);
    // The count starts anew with the second opening: still 0 after 0.3 seconds and 1 after 0.6.
    // Something left from the first opening would show as a count too early or as a second one.
    Step(0.3);
    EXPECT_EQ(ended, 0);
    Step(0.3);
    EXPECT_EQ(ended, 1);
}

}  // namespace
}  // namespace game
