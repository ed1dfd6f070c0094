// The small windows of the game, operated by the finger.
#include <string>

#include "core/clock/DateHelper.h"
#include "core/device/PlayerPrefsManager.h"
#include "engine/device/Device.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "ui/UiGame.h"
#include "ui/widgets/Rewards.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/info/WindowCommonInfo.h"
#include "windows/info/WindowConnectionLost.h"
#include "windows/info/WindowPageInfo.h"
#include "windows/info/WindowWarningBlock.h"
#include "windows/orders/WindowDelivery.h"
#include "windows/orders/WindowOrderBoard.h"
#include "windows/rewards/WindowReward.h"
#include "windows/system/WindowPrivacyPolicy.h"
#include "windows/system/WindowRateUs.h"
#include "windows/worldmap/WindowMainMap.h"

namespace game {
namespace {

using enum WindowType;

// Drives windows by taps, the back key and input events, then checks which window is current, what
// was stored and what the views look like. Tests that need an open window go through Open, which
// steps the game until it has appeared and hands back its view. Callbacks given to the window data
// write into one shared string, so a single comparison proves both their order and their number.
// Some tests build a view from a JSON template or take it from the provider, without opening the
// window first.
class GameWindowsTest : public UiGame {
protected:
    // Opens the window and waits until it has appeared.
    template <class View>
    View& Open(WindowType type, std::shared_ptr<WindowData> data) {
        windows.Open(type, std::move(data));
        Step();
        Step(0.6);
        // The cast is unchecked, so View must be the view class of this type. The view comes from
        // the provider and not from the current window, so a caller gets it even while another
        // window is in front.
        return static_cast<View&>(windows.Provider().TryGet(type)->View());
    }
    // True only for the current window; one that waits behind another counts as not open.
    bool IsOpen(WindowType type) { return windows.CurrentType() == type; }

    std::string happened;
};

TEST_F(GameWindowsTest, CommonInfoTellsHowItWasClosed) {
    // Clears the record first, so each check below sees only the callbacks of its own opening.
    const auto open = [&]() -> WindowCommonInfoView& {
        happened.clear();
        return Open<WindowCommonInfoView>(
            UI_Window_CommonInfo,
            LostConnectionInfoWindowData([&] { happened += "closed"; }, [&] { happened += "cross "; },
                                         [&] { happened += "action "; }));
    };
    Tap(*open().ActionButton);
    EXPECT_EQ(happened, "action closed");
    Tap(*open().CloseButton);
    EXPECT_EQ(happened, "cross closed");
    // The back key leaves this window alone, while a tap beside it closes it without the callback
    // of the cross.
    open();
    PressBack();
    EXPECT_EQ(happened, "");
    Tap({5, 300});
    EXPECT_EQ(happened, "closed");

    std::string product;
    Tap(*Open<WindowCommonInfoView>(
             UI_Window_CommonInfo,
             PurchaseSuccessInfoWindowData("gems.1", [&](const std::string& id) { product = id; }))
             .ActionButton);
    EXPECT_EQ(product, "gems.1");
}

// The view is built and shown by hand, so the window manager has no type for it. The exit window
// lies open as the current one, and its disappearance is the proof that the button works.
TEST_F(GameWindowsTest, AConnectionLostWindowNeedsNoType) {
    windows.Open(UI_Window_Exit);
    auto& lost = *Make(R"({"base": "Windows/ConnectionLost"})").Get<WindowConnectionLostView>();
    BaseWindowMediator& window = lost.InitWindow(managers);
    window.SetData(nullptr);
    window.Show();
    Step(0.6);
    Tap(*lost.OkButton);
    EXPECT_FALSE(IsOpen(UI_Window_Exit)) << "the button closes what is on top";
}

// Trying again may fail at once, and the same window opens to say so.
TEST_F(GameWindowsTest, CommonInfoStaysWhenItIsOpenedAnew) {
    // Runs inside the tap on the action button and opens the same type again. The closing that
    // follows an action must not take the new content with it.
    const auto retry = [&] { windows.ForceOpen(UI_Window_CommonInfo, ServerErrorInfoWindowData()); };
    auto& view =
        Open<WindowCommonInfoView>(UI_Window_CommonInfo, LostConnectionInfoWindowData({}, {}, retry));
    Tap(*view.ActionButton);
    EXPECT_TRUE(IsOpen(UI_Window_CommonInfo));
    EXPECT_TRUE(view.ActionButton->IsInteractable());
    // The new data was made without a retry, so once the window has appeared again this second tap
    // simply closes it.
    Step(0.6);
    Tap(*view.ActionButton);
    EXPECT_FALSE(IsOpen(UI_Window_CommonInfo));
}

// Answers the check at once with a flag that the test can flip while the window is open.
class Door : public WindowWarningBlockData {
public:
    using WindowWarningBlockData::WindowWarningBlockData;
    void SendActionCallback() override { OnConditionIsSatisfied(IsOpen); }
    bool IsOpen = false;
};

TEST_F(GameWindowsTest, WarningBlockStaysUntilItsCheckHasPassed) {
    const auto door = std::make_shared<Door>(
        "", "", "", [&] { happened += "in"; }, [&] { happened += "no "; });
    auto& view = Open<WindowWarningBlockView>(UI_Window_WarningBlock, door);
    // Three attempts to get past a closed door: two are recorded as refused, and none closes the
    // window or leaves its button disabled.
    Tap(*view.ActionButton);
    PressBack();
    Tap({5, 300});
    EXPECT_EQ(happened, "no no ");
    EXPECT_TRUE(IsOpen(UI_Window_WarningBlock));
    EXPECT_TRUE(view.ActionButton->IsInteractable());
    // The test and the window share this data object, so the open window sees the change without
    // being opened again.
    door->IsOpen = true;
    Tap(*view.ActionButton);
    EXPECT_EQ(happened, "no no in");
    EXPECT_FALSE(IsOpen(UI_Window_WarningBlock));
}

TEST_F(GameWindowsTest, RateUsClosesWhenThePlayerComesBack) {
    auto& view = Open<WindowRateUsView>(
        UI_Window_RateUs, std::make_shared<WindowRateUsData>("https://store.example/game", [&] {
            // Notes how many addresses were open when the callback ran. The "0" expected below
            // means that it ran once, before the store page was opened.
            happened += std::to_string(Engine::Device().OpenedAddresses().size());
        }));
    // Leaving the game and returning before the button was tapped must not count as having rated.
    Engine::Input().Push({InputEvent::Kind::FocusLost});
    Step();
    Engine::Input().Push({InputEvent::Kind::FocusGained});
    Step();
    EXPECT_TRUE(IsOpen(UI_Window_RateUs));
    Tap(*view.RateButton);
    Step();
    Step();
    EXPECT_EQ(happened, "0");
    EXPECT_EQ(Engine::Device().OpenedAddresses().back(), "https://store.example/game");
    EXPECT_FALSE(IsOpen(UI_Window_RateUs));
}

TEST_F(GameWindowsTest, PrivacyPolicyKeepsTheAgeAtOnce) {
    TakeShippedSettings("links");
    auto& view = Open<WindowPrivacyPolicyView>(UI_Window_PrivacyPolicy,
                                               std::make_shared<WindowPrivacyPolicyData>("Hello", "Read"));
    EXPECT_TRUE(view.UserOlderThirteenToggle->IsOn());
    Tap(*view.UserOlderThirteenToggle);
    // Checked before the accept button is touched: the toggle itself stores the answer.
    EXPECT_FALSE(managers.PlayerPrefsManager->UserOlderThirteen().GetUserOlderThirteen());
    Tap(*view.TermOfUseButton);
    EXPECT_NE(Engine::Device().OpenedAddresses().back().find("terms"), std::string::npos);
    Step();
    EXPECT_TRUE(IsOpen(UI_Window_PrivacyPolicy));
    Tap(*view.AcceptButton);
    EXPECT_FALSE(IsOpen(UI_Window_PrivacyPolicy));
}

TEST_F(GameWindowsTest, ADateOfBirthTellsWhetherThePlayerIsOlderThanThirteen) {
    auto& view =
        static_cast<WindowPrivacyPolicyView&>(windows.Provider().TryGet(UI_Window_PrivacyPolicy)->View());
    // The dropdowns are attached to the view before the window opens, so that they are already
    // there when it does.
    const SceneObject& date = Template::Load("Parts/BirthDate")->Instantiate(&view.WindowCore->Object());
    view.BirthMonth = date.FindChild("_birthMonth")->Get<Dropdown>();
    view.BirthYear = date.FindChild("_birthYear")->Get<Dropdown>();
    Open<WindowPrivacyPolicyView>(UI_Window_PrivacyPolicy, std::make_shared<WindowPrivacyPolicyData>());
    const auto isOlder = [&](int month, int yearsAgo) {
        view.BirthMonth->SetValue(month);
        // Option 0 means that nothing is chosen, so the years start at 1: 13 years ago is option
        // 14. Months need no shift, as the calendar counts them from 1.
        view.BirthYear->SetValue(yearsAgo + 1);
        return managers.PlayerPrefsManager->UserOlderThirteen().GetUserOlderThirteen();
    };
    // Say it is June 2024. Someone born in June 2011 may turn 13 only later this month, so the
    // answer is no; someone born in June 2010 is at least 13.
    const int month = DateHelper::TimeUtcNow().Calendar().Month;
    EXPECT_FALSE(isOlder(0, 20)) << "only half of it is known";
    EXPECT_FALSE(isOlder(month, 13)) << "perhaps tomorrow";
    EXPECT_TRUE(isOlder(month, 14));
    // Opening the window again without touching the dropdowns must not wipe the stored answer.
    windows.CloseAll();
    Open<WindowPrivacyPolicyView>(UI_Window_PrivacyPolicy, std::make_shared<WindowPrivacyPolicyData>());
    EXPECT_TRUE(managers.PlayerPrefsManager->UserOlderThirteen().GetUserOlderThirteen()) << "has answered";
}

TEST_F(GameWindowsTest, ClosedIslandsAreGreyOnEveryPageOfTheMap) {
    const auto& map = static_cast<WindowMainMapView&>(windows.Provider().TryGet(UI_Window_MainMap)->View());
    // Each page draws its islands from its own pool, so one page looking right proves nothing
    // about the others.
    for (const auto& page : map.Pages) {
        auto& island = *page->Pool->Get<WindowMainMapLocationItemView>();
        island.SetView(LocationType::Location_04, nullptr, LocationManagementStatus::Closed);
        EXPECT_TRUE(island.Object().FindBelow("_locationIcon")->Get<Image>()->Greyed);
    }
}

TEST_F(GameWindowsTest, ATextOnTheMapMayBelongToSomeStates) {
    const auto& page = *Make(R"({"base": "Parts/MapPage", "active": true,
        "parts": {"plate": {"LocationTextHandlerByStatus": {"status": ["Locked", "Closed"]}}}})")
                            .Get<WindowMainMapPageView>();
    auto& location = *page.Pool->Get<WindowMainMapLocationItemView>();
    // Opened is not in the list of the template, so the plate hides; Closed is, so the same item
    // has to bring it back.
    for (const auto status : {LocationManagementStatus::Opened, LocationManagementStatus::Closed}) {
        location.SetView(LocationType::Location_04, nullptr, status);
        EXPECT_EQ(location.Object().FindBelow("plate")->IsActive(),
                  status == LocationManagementStatus::Closed);
    }
}

TEST_F(GameWindowsTest, ATemplateSaysHowEnoughLooks) {
    SceneObject& crate = Make(R"({
        "WindowDeliveryBoxItem": {"_greenText": "#0000ff", "_redText": "#ffff00"}, "children": [
            {"name": "_button", "Button": {}}, {"name": "_icon", "Image": {}}, {"name": "_checkMark"},
            {"name": "_counter", "Label": {}, "children": [{"name": "_greenLabel"}, {"name": "_redLabel"}],
             "GroupSwitcher": {"_groupActive": "_greenLabel", "_groupDeactive": "_redLabel"}}]})");
    auto& box = *crate.Get<WindowDeliveryBoxItem>();
    // Sets the required amount of 5, against which the counts 4 and 5 are measured below.
    box.Show({.RequiredResource = {0, GameValue::Soft, 5}}, ManagersBinder(managers));
    for (const int owned : {4, 5}) {
        box.SetCounter(owned);
        // The template gives blue for "_greenText" and yellow for "_redText", so these colours
        // show that its values are used and not the names.
        EXPECT_EQ(crate.FindBelow("_counter")->Get<Label>()->Text(),
                  owned == 5 ? "<color=#0000ff>5</color>/5" : "<color=#ffff00>4</color>/5");
        EXPECT_EQ(crate.FindBelow("_greenLabel")->IsActive(), owned == 5);
        EXPECT_EQ(crate.FindBelow("_redLabel")->IsActive(), owned == 4);
    }
}

// The board is inactive when the card is selected, and the tint must be applied all the same.
TEST_F(GameWindowsTest, TheOrderThatIsChosenAtFirstLooksChosen) {
    SceneObject& board = Make(R"({"base": "GameConfiguration/Windows/Renovation/UI_Window_OrderBoard",
        "active": false, "parts": {"card": {"WindowOrderBoardOrderCard": {"_selectedColor": "#ff0000"}}}})");
    SceneObject& card = *board.FindBelow("card");
    card.Get<WindowOrderBoardOrderCard>()->ToggleSelect(true);
    EXPECT_EQ(card.FindBelow("_rewards")->GetInChildren<Label>(true)->GetTint(), (Color{1, 0, 0}));
}

TEST_F(GameWindowsTest, PageInfoTurnsItsPages) {
    auto& view = Open<WindowPageInfoView>(UI_Window_LandExpansion_Info,
                                          std::make_shared<WindowPageInfoData>("TXT_INFO_EXPANSION_"));
    // Gives the turn time to finish, then returns the number of the page whose toggle is on,
    // counted from 1, or 0 if none is.
    const auto page = [&] {
        Step(0.3);
        Step();
        for (int i = 0; i < 4; ++i) {
            if (view.Toggles[size_t(i)]->IsOn()) return i + 1;
        }
        return 0;
    };
    // Press, moves and release each get a step of their own, so the game sees a drag in progress
    // rather than one jump.
    const auto drag = [&](float by) {
        Engine::Input().Press({640, 360});
        Step();
        Engine::Input().Move({640 + by / 2, 360});
        Step();
        Engine::Input().Move({640 + by, 360});
        Step();
        Engine::Input().Release({640 + by, 360});
        Step();
    };
    Tap(*view.LeftSwipeButton);
    EXPECT_EQ(page(), 1);
    Tap(*view.RightSwipeButton);
    Tap(*view.RightSwipeButton);  // while the page is still turning
    EXPECT_EQ(page(), 2);
    // The limit lies between these two drags: 99 to the left springs back to page 2, 101 goes on
    // to page 3.
    drag(-99);
    EXPECT_EQ(page(), 2);
    drag(-101);
    EXPECT_EQ(page(), 3);
    EXPECT_NE(view.Scroller->CellAt(2), nullptr);
    Tap(*view.RightSwipeButton);
    // Called only for the time it takes; without it the next tap would come during the turn and be
    // ignored, proving nothing about the last page.
    page();
    Tap(*view.RightSwipeButton);
    EXPECT_EQ(page(), 4);
    // Even a long drag turns back just one page.
    drag(300);
    EXPECT_EQ(page(), 3);
}

// However the window is left, the player gets everything once, and the opener hears of it once.
TEST_F(GameWindowsTest, RewardsArePaidOnce) {
    const auto balance = [&] { return managers.GameValuesManager->All().Get(GameValue::Soft); };
    const auto open = [&](bool isWaitTap) -> WindowRewardView& {
        happened.clear();
        auto data = std::make_shared<WindowRewardData>(
            std::vector<ResourceAmountModel>{{0, GameValue::Soft, 30}, {0, GameValue::XP, 2}},
            RewardSource{LocationOpenType::WindowQuestCards}, [&] { happened += "claimed"; }, isWaitTap);
        return Open<WindowRewardView>(UI_Window_Rewards, data);
    };
    const auto wait = [&](double seconds) {
        for (; seconds > 0; seconds -= 0.05)
            Step(0.05);
    };
    int expected = balance();
    // Waits before it looks, so that a second payment arriving late would be caught. The expected
    // balance grows by 30 with each call, so this must be called exactly once per opening; a
    // callback run twice would leave "claimedclaimed".
    const auto expectPaid = [&](const char* how) {
        wait(5);
        EXPECT_EQ(balance(), expected += 30) << how;
        EXPECT_EQ(happened, "claimed") << how;
        EXPECT_FALSE(IsOpen(UI_Window_Rewards)) << how;
    };
    open(false);
    expectPaid("by itself");
    auto& view = open(true);
    // With isWaitTap set, three seconds pass and nothing is paid until the player acts.
    wait(3);
    EXPECT_EQ(balance(), expected);
    Tap(*view.ClaimButton);
    Tap(*view.ClaimButton);
    expectPaid("two taps");
    open(true);
    PressBack();
    expectPaid("back key");
    open(true);
    // The other window pushes the rewards aside before they are claimed, and must itself stay in
    // front for the whole wait.
    windows.ForceOpen(UI_Window_Exit);
    wait(5);
    EXPECT_TRUE(IsOpen(UI_Window_Exit));
    windows.CloseAll();
    expectPaid("another window");

    // The exit window is already open, so the rewards wait in the queue and are dropped from it
    // unseen. They must be paid nevertheless.
    windows.Open(UI_Window_Exit);
    open(true);
    windows.ClearQueue();  // the player travels
    windows.CloseAll();
    expectPaid("it never opened");

    // Without rewards there is nothing to show: the callback runs within the call to Open, before
    // any step, and no window appears.
    happened.clear();
    windows.Open(UI_Window_Rewards,
                 std::make_shared<WindowRewardData>(std::vector<ResourceAmountModel>(), RewardSource(),
                                                    [&] { happened += "empty"; }));
    EXPECT_EQ(happened, "empty");
    EXPECT_FALSE(IsOpen(UI_Window_Rewards));
}

// Many rewards are drawn smaller, and stay so when they have popped up.
TEST_F(GameWindowsTest, ManyRewardsAreAllSeen) {
    const std::vector<ResourceAmountModel> rewards(12, {0, GameValue::Soft, 1});
    auto data = std::make_shared<WindowRewardData>(rewards, RewardSource(), nullptr, true);
    const auto& view = Open<WindowRewardView>(UI_Window_Rewards, data);
    const auto items = view.RewardItemsPool->Object().GetAllInChildren<RewardResourceItem>();
    const Rect screen = Camera::Ui().View();
    // Stops the test here if items are missing, since the loop below would pass on an empty list.
    ASSERT_EQ(items.size(), rewards.size());
    for (const RewardResourceItem* item : items) {
        // Takes the bounds of the item in world space, so the scale of its parents counts. Only
        // the left and right edges are compared with the screen.
        const Rect area = item->Object().World().Around(item->Object().Rectangle()->Area());
        EXPECT_TRUE(area.X > screen.X && area.Right() < screen.Right());
    }
}

}  // namespace
}  // namespace game
