// What comes with every day: gifts, letters, the challenge and reminders.
#include <map>

#include "content/LocalesManager.h"
#include "core/Settings.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/UiRect.h"
#include "location/LocationFixture.h"
#include "location/objects/MapObjectPools.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationResourceTaskHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "net/NetRequests.h"
#include "net/design/DesignModelExtension.h"
#include "net/records/InboxRecords.h"
#include "profile/DailyBonusManager.h"
#include "profile/InboxManager.h"
#include "profile/UserSettingsHandler.h"
#include "profile/notifications/LocalNotificationManager.h"
#include "profile/notifications/LocalNotifications.h"
#include "quests/GameEventManager.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "ui/WindowsManager.h"
#include "ui/widgets/Widgets.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/daily/WindowAdventureChallenge.h"
#include "windows/daily/WindowDailyBonus.h"
#include "windows/daily/WindowDiscord.h"
#include "windows/daily/WindowInbox.h"
#include "windows/hud/HUDButtons.h"

namespace game {
namespace {

using enum WindowType;

// Plays through what the days bring and checks that each gift, letter and prize is paid once and
// comes when it should. The helpers act as the player and the server do: they tap through the
// input, hand over letters as replies and report cleared debris. Time moves in single frames for
// windows and in whole days for gifts. Tests note the balance first, act, wait until all has
// arrived, and then compare. Managers are asked from the global context, so a game must have been
// booted.
class DailyTest : public testing::Test {
protected:
    ManagersContexts& Managers() { return *Context::Managers(); }
    AllGameValuesHandler& Values() { return Managers().GameValuesManager->All(); }
    WindowsManager& Windows() { return *Managers().WindowsManager; }
    // The cast isn't checked, so the class has to be the one that belongs to the type.
    template <class View>
    View& Window(WindowType type) {
        return static_cast<View&>(Windows().Provider().TryGet(type)->View());
    }

    // Counts in frames of about 16 milliseconds and drops the rest: one second is 1 / 0.016 =
    // 62.5, so 62 frames.
    void Wait(PlayedGame& game, float seconds) {
        for (int i = 0; i < int(seconds / 0.016f); ++i)
            game.Step();
    }
    void WaitFor(PlayedGame& game, WindowType window) {
        for (int i = 0; i < 1000 && Windows().CurrentType() != window; ++i)
            game.Step();
        // Being fatal, this only leaves the helper when the window hasn't come. The test that
        // called it goes on.
        ASSERT_EQ(Windows().CurrentType(), window);
        Wait(game, 1);  // it appears
    }
    // Taps the middle of the component through the real input, so whatever covers it would get the
    // tap instead. Press and release each need a frame to be noticed. The place is worked out
    // once, before the press.
    void Tap(PlayedGame& game, const Component& component) {
        const SceneObject& object = component.Object();
        const Vec2 at = Camera::Ui().WorldToScreen(object.ToWorld(object.Rectangle()->Area().Center()));
        Engine::Input().Press(at);
        game.Step();
        Engine::Input().Release(at);
        game.Step();
    }
    // Sends the letter from the server, as the newest one, and opens it.
    WindowInboxView& Read(PlayedGame& game, const std::shared_ptr<SupportInboxItemBase>& letter) {
        // A new id keeps the letter from being taken for a known one, and a date of tomorrow puts
        // it first in the list, where it is tapped below. Whatever the caller has set for these
        // two is replaced.
        letter->Id = Guid::New();
        letter->CreatedOn = game.Clock->SteadyUtc() + Duration::Days(1);
        Managers().NetManager->Inbox().Items().Give({{letter}});
        Windows().Open(UI_Window_Inbox);
        WaitFor(game, UI_Window_Inbox);
        auto& view = Window<WindowInboxView>(UI_Window_Inbox);
        const auto* first = view.PreviewPool->Object().GetInChildren<InboxPreviewItemView>();
        Tap(game, *first->Object().GetInChildren<Button>());
        Wait(game, 2);
        return view;
    }
    // Clears as much debris as a task of the challenge asks for.
    void Finish(PlayedGame& game, const ResourceTaskProposal& task) {
        const std::string& debris = task.RequiredDebris.front()->AssetName;
        // Cuts the name at the first underscore from the eighth character on, so that any variant
        // of the material will do: "Debris_Wood_2" would become "Debris_Wood". Without such an
        // underscore the whole name is kept. The view points into the task's own string.
        const std::string_view material = std::string_view(debris).substr(0, debris.find('_', 7));
        for (MapObjectBase* object : game.Data().World().GetAllInChildren<MapObjectBase>()) {
            if (!object->Type().starts_with(material)) continue;
            // Reports the same object again and again without removing it, so one piece on the map
            // is enough for any amount.
            for (int i = 0; i < task.RequiredDebrisAmount; ++i)  // as if there were that many
                game.Data().OnMapObjectRemoved.Invoke(*object);
            return;
        }
        FAIL() << "there is no " << material << " to clear";
    }
    // Closes every window that comes, and tells which they were.
    std::string CloseAll(PlayedGame& game) {
        std::string seen;
        // Goes on while a window is open or queued, because between two of them none is in front.
        // A window that takes longer than a round to close is written down once, since last still
        // names it.
        for (WindowType last = None; Windows().CurrentType() != None || Windows().IsQueueExist();) {
            const WindowType type = Windows().CurrentType();
            // Drops the 10 characters of "UI_Window_", so the text reads "DailyBonus Rewards ".
            if (type != last && type != None) seen += std::string(NameOf(type).substr(10)) + " ";
            last = type;
            Wait(game, 1);
            // The rewards window is left to close by itself, so that its rewards are seen to
            // arrive.
            if (type != UI_Window_Rewards) Windows().Close(type);
        }
        Wait(game, 3);  // all has arrived
        return seen;
    }
};

TEST_F(DailyTest, EachDayBringsItsGiftOnce) {
    PlayedGame game;
    Complaints complaints;
    game.Play();
    Wait(game, 2);
    EXPECT_EQ(Windows().CurrentType(), None);  // a new player's first gift comes tomorrow

    const auto giftBoxes = [&] {
        return Values().Get(GameValueOf("Resource_GB_6001")) + Values().Get(GameValueOf("Resource_GB_6003"));
    };
    // Noted once before the week; the sums after the loop are the whole of seven days.
    const int soft = Values().Get(GameValue::Soft), hard = Values().Get(GameValue::Hard),
              dynamite = Values().Get(GameValue::Dynamite);
    for (int day = 1; day <= 7; ++day) {
        game.Step(Duration::Days(1));
        WaitFor(game, UI_Window_DailyBonus);
        // These two days add a gift box and a further pair of windows, which makes the 2 boxes
        // counted at the end. Day 5 gives "DailyBonus Rewards DailyBonusCongratulations Rewards ".
        const bool hasGiftBox = day == 5 || day == 7;
        std::string expected = "DailyBonus Rewards ";
        // After a tap the rewards come first and the daily window returns behind them. When the
        // window is closed instead, the gift is claimed all the same, and the order is the other
        // way round.
        if (day % 2 == 0) {  // on these days the player taps the box
            auto& view = Window<WindowDailyBonusView>(UI_Window_DailyBonus);
            Tap(game, *view.Object().GetAllInChildren<WindowDailyBonusBoxItem>()[size_t(day) - 1]);
            WaitFor(game, UI_Window_Rewards);
            expected = "Rewards DailyBonus ";
        }
        if (hasGiftBox) expected += "DailyBonusCongratulations Rewards ";
        EXPECT_EQ(CloseAll(game), expected) << day;
        EXPECT_FALSE(Managers().DailyBonusManager->IsGiftCanClaim());
        EXPECT_EQ(Managers().DailyBonusManager->CurrentDailyRewardOrder(), day);
    }
    EXPECT_EQ(Values().Get(GameValue::Soft), soft + 150);
    EXPECT_EQ(Values().Get(GameValue::Hard), hard + 13);
    EXPECT_EQ(Values().Get(GameValue::Dynamite), dynamite + 3);
    EXPECT_EQ(giftBoxes(), 2);

    // The eighth day begins again with the first box, so the order is 1 and not 8.
    game.Step(Duration::Days(1));  // the next round
    WaitFor(game, UI_Window_DailyBonus);
    Tap(game, *Window<WindowDailyBonusView>(UI_Window_DailyBonus)
                   .Object()
                   .GetAllInChildren<WindowDailyBonusBoxItem>()[0]);
    EXPECT_EQ(CloseAll(game), "Rewards DailyBonus ") << "the first box can be tapped again";
    EXPECT_EQ(Managers().DailyBonusManager->CurrentDailyRewardOrder(), 1);
    EXPECT_EQ(complaints.Text, "");
}

TEST_F(DailyTest, AWindowLeftOpenHasTheNextGift) {
    PlayedGame game;
    game.Play();
    Wait(game, 2);
    for (int day = 1; day <= 3; ++day) {
        game.Step(Duration::Days(1));
        WaitFor(game, UI_Window_DailyBonus);
        Tap(game, *Window<WindowDailyBonusView>(UI_Window_DailyBonus)
                       .Object()
                       .GetAllInChildren<WindowDailyBonusBoxItem>()[size_t(day) - 1]);
        // The daily window is not closed in this loop: it comes back after the rewards and stays
        // open over the next day. It then has to offer the new box without being queued a second
        // time.
        WaitFor(game, UI_Window_Rewards);
        WaitFor(game, UI_Window_DailyBonus);
        EXPECT_EQ(Managers().DailyBonusManager->CurrentDailyRewardOrder(), day);
    }
    EXPECT_EQ(CloseAll(game), "DailyBonus ") << "it is there once";
}

TEST_F(DailyTest, AClaimedGiftIsKeptWhenTheGameIsKilled) {
    const GameValue giftBox = GameValueOf("Resource_GB_6001");
    PlayedGame game;
    game.Play();
    // Puts the player at the fourth day, so that the next gift is the fifth, which has both coins
    // and a gift box.
    Managers().DailyBonusManager->SetDailyBonusByCheats(4, 0);
    const int soft = Values().Get(GameValue::Soft);
    game.Step(Duration::Days(1));
    WaitFor(game, UI_Window_DailyBonus);
    Windows().Close();
    // Only one frame lies between claiming and the restart, so no window has had time to hand
    // anything over. The gift must already be saved.
    game.Step();
    game.Restart();
    game.Play();
    for (int i = 0; i < 10; ++i)
        game.Step();
    EXPECT_EQ(Managers().DailyBonusManager->CurrentDailyRewardOrder(), 5);
    EXPECT_EQ(Values().Get(GameValue::Soft), soft + 100);
    EXPECT_EQ(Values().Get(giftBox), 1);
}

TEST_F(DailyTest, LettersGiveTheirGiftsOnce) {
    PlayedGame game;
    game.PlayAsNew();
    const Guid id = Guid::New();
    const auto letter = std::make_shared<SupportRewardInboxItem>();
    letter->Id = id;
    letter->CreatedOn = game.Clock->SteadyUtc() + Duration::Days(1);  // the newest
    letter->Title = "TITLE_SUPPORT_REWARDS";
    letter->Image = letter->PreviewImage = "Gift";
    letter->Gifts = {
        {Managers().DesignModelManager->GameObjectsSettings.GetResourcesSettings("Soft")->Id, 30},
        {Guid::New(), 5}};  // nobody knows yet what that is
    // Sends the same shared letter each time, so a change made to it here is seen by the inbox as
    // well.
    const auto receive = [&] { Managers().NetManager->Inbox().Items().Give({{letter}}); };
    receive();
    InboxManager& inbox = *Managers().InboxManager;
    EXPECT_EQ(inbox.Remote().NewItemsCount(), 1);
    // The letters of the configuration are counted apart, so that the one from the server can be
    // told from them.
    const int others = inbox.Local().NewItemsCount(), soft = Values().Get(GameValue::Soft);
    EXPECT_GT(others, 0);

    Windows().Open(UI_Window_Inbox);
    WaitFor(game, UI_Window_Inbox);
    auto& view = Window<WindowInboxView>(UI_Window_Inbox);
    const auto rows = view.PreviewPool->Object().GetAllInChildren<InboxPreviewItemView>();
    ASSERT_EQ(int(rows.size()), others + 1);
    // Opening the letter marks it as read, so only the local ones still count as new. As one of
    // its gifts is unknown, there is no button to take them, and the letter must not be lost.
    Tap(game, *rows.front()->Object().GetInChildren<Button>());
    EXPECT_EQ(inbox.NewItemsCount(), others);
    EXPECT_FALSE(view.Letter->ActionButton->Object().IsActive());
    EXPECT_EQ(inbox.Remote().Items().size(), 1u) << "the letter waits";

    // Now all the gifts are known, as they would be after an update, and the button has to appear.
    letter->Gifts.pop_back();
    Windows().Provider().TryGet(UI_Window_Inbox)->Close();
    Wait(game, 1);
    Windows().Open(UI_Window_Inbox);
    WaitFor(game, UI_Window_Inbox);
    // Having been read, the letter has moved from the first row to the last.
    Tap(game, *view.PreviewPool->Object()
                   .GetAllInChildren<InboxPreviewItemView>()
                   .back()
                   ->Object()
                   .GetInChildren<Button>());
    Tap(game, *view.Letter->ActionButton);
    EXPECT_EQ(Windows().CurrentType(), UI_Window_Rewards);
    // The letter comes back from the server although it was taken. It must neither return to the
    // list nor pay again: 30 coins in all.
    receive();  // the server has not heard yet that it was taken
    WaitFor(game, UI_Window_Inbox);
    Wait(game, 2);
    EXPECT_EQ(Values().Get(GameValue::Soft), soft + 30);
    EXPECT_EQ(int(view.PreviewPool->Object().GetAllInChildren<InboxPreviewItemView>().size()), others);
    EXPECT_TRUE(inbox.Remote().Items().empty());
}

TEST_F(DailyTest, DeletedLettersStayAwayWhateverTheConfigurationSays) {
    BootedGame game;
    const std::string all = ReadFile(BUILD_FOLDER "/design.json").value();
    // Starts anew on the same saved data with the given configuration. The clock of the server is
    // set before the configuration is parsed. The inbox that is returned belongs to this start and
    // mustn't be used after the next one.
    const auto start = [&](std::string_view design) -> LocalInbox& {
        Context::Dispose();
        game.Boot();
        Managers().NetManager->Time().Parse(game.Clock->SteadyUtc());
        Managers().DesignModelManager->Parse(
            *ReadJson<Link<DesignModel>>(server::FillDates(std::string(design), game.Clock->SteadyUtc())),
            "");
        return Managers().InboxManager->Local();
    };
    LocalInbox& inbox = start(all);
    ASSERT_FALSE(inbox.Items().empty());
    for (const InboxItemData& letter : inbox.Items())
        inbox.MarkAsRemove(letter.Item->Id);
    // A frame before the next start gives the marks time to be saved.
    game.Step();
    // An empty configuration has no letters, but the marks of the deleted ones have to outlast it.
    // Otherwise the letters would return with the full one, and their gifts with them.
    EXPECT_TRUE(start("{}").Items().empty());
    game.Step();
    EXPECT_TRUE(start(all).Items().empty()) << "their gifts were taken";
}

TEST_F(DailyTest, ALetterThatComesWhileThePlayerIsOnTheMapShows) {
    PlayedGame game;
    game.Boot();
    BootedGame::LogIn();
    game.Locations().ScenarioProgress().OnComplete(LocationType::Location_01, 6);  // the mail has a button
    game.Configure();
    LocalInbox& inbox = Managers().InboxManager->Local();
    // With the letters of the configuration read, the sign on the button is off, so it can only be
    // the new letter that turns it on.
    for (const InboxItemData& letter : inbox.Items())
        inbox.MarkAsRead(letter.Item->Id);
    game.Play();
    const SceneObject& button = Engine::Scenes().FindComponent<MainHUDSettingsMediator>()->Object();
    EXPECT_FALSE(button.FindBelow("_notification")->IsActive());
    const auto letter = std::make_shared<SupportRewardInboxItem>();
    letter->Id = Guid::New();
    letter->Gifts.emplace_back();
    Managers().NetManager->Inbox().Items().Give({{letter}});
    // No window is opened in between; the button on the map has to notice by itself.
    game.Step(Duration::Seconds(1));
    EXPECT_TRUE(button.FindBelow("_notification")->IsActive());
}

TEST_F(DailyTest, LettersComeAsSoonAsTheConfigurationHasThem) {
    PlayedGame game;
    game.Play();
    const auto letters = [&] { return Managers().InboxManager->Local().Items().size(); };
    const size_t before = letters();
    // The game is newer now, but the configuration still names the old version, so the letter for
    // the update must wait.
    Engine::Device().ApplicationVersion = "1.1.0";
    Managers().UserManager->TrySaveProfileAppVersion();
    EXPECT_EQ(letters(), before) << "the configuration is that of the version before";
    const std::string design = ReplaceAll(ReadFile(BUILD_FOLDER "/design.json").value(),
                                          R"("ClientVersion":"1.0.0")", R"("ClientVersion":"1.1.0")");
    // A day later the configuration for the new version arrives while the game runs, and its
    // letter has to appear without a restart.
    game.Step(Duration::Days(1));
    Managers().DesignModelManager->Parse(
        *ReadJson<Link<DesignModel>>(server::FillDates(design, game.Clock->SteadyUtc())), "tomorrow's");
    EXPECT_EQ(letters(), before + 1) << "the gift for the update";
}

TEST_F(DailyTest, ALetterThatNeverExpiresStaysWhenItWasRead) {
    PlayedGame game;
    game.PlayAsNew();
    const auto letter = std::make_shared<SupportInfoInboxItem>();
    letter->DeleteCondition = DeleteCondition::ByExpiration;
    // The letter goes when its date has passed, and this date is never reached. So reading must
    // not remove it, and there is no time to count down.
    letter->ExpirationDate = DateTime::Max();
    const WindowInboxView& view = Read(game, letter);
    EXPECT_TRUE(view.Letter->IsActive());
    EXPECT_FALSE(view.Letter->Timer->IsActive());
    EXPECT_EQ(Managers().InboxManager->Remote().Items().size(), 1u);
}

TEST_F(DailyTest, ALetterThatComesDuringATapIsNotOpenedByIt) {
    PlayedGame game;
    game.PlayAsNew();
    Windows().Open(UI_Window_Inbox);
    WaitFor(game, UI_Window_Inbox);
    const auto& view = Window<WindowInboxView>(UI_Window_Inbox);
    const SceneObject& button = view.PreviewPool->Object().GetInChildren<Button>()->Object();
    // The place of the first row is taken before the letter comes. The new letter is the newest
    // and moves in there between press and release, so the finger is lifted over a row that it
    // never pressed.
    const Vec2 at = Camera::Ui().WorldToScreen(button.ToWorld(button.Rectangle()->Area().Center()));
    Engine::Input().Press(at);
    game.Step();
    const auto letter = std::make_shared<SupportInfoInboxItem>();
    letter->Id = Guid::New();
    letter->CreatedOn = game.Clock->SteadyUtc() + Duration::Days(1);
    letter->ExpirationDate = DateTime::Max();
    Managers().NetManager->Inbox().Items().Give({{letter}});
    game.Step();
    Engine::Input().Release(at);
    game.Step();
    EXPECT_TRUE(view.Previews->IsActive());
    EXPECT_EQ(Managers().InboxManager->Remote().NewItemsCount(), 1);
}

TEST_F(DailyTest, AKindOfLettersMayHaveItsOwnView) {
    PlayedGame game;
    game.PlayAsNew();
    auto& inbox = Window<WindowInboxView>(UI_Window_Inbox);
    // Adds a second view named after the kind of letter, next to the general one. It is made
    // before any letter is opened, as the choice falls on opening. The search includes parts that
    // are switched off.
    inbox.Letters.emplace_back(
        Template::Read(R"({"children": [{"name": "SupportInfo", "base": "Parts/Letter"}]})", "letters")
            ->Instantiate(&inbox.WindowCore->Object())
            .GetInChildren<InboxItemView>(true));
    const auto letter = std::make_shared<SupportInfoInboxItem>();
    letter->ExpirationDate = DateTime::Max();
    Read(game, letter);
    EXPECT_TRUE(inbox.Letters[1]->IsActive() && !inbox.Letters[0]->IsActive());
    Tap(game, *inbox.Letters[1]->BackButton);
    EXPECT_TRUE(inbox.Previews->IsActive());
}

TEST_F(DailyTest, ALongLetterIsReadToItsEnd) {
    PlayedGame game;
    game.PlayAsNew();
    const auto letter = std::make_shared<SupportRewardInboxItem>();
    letter->Title = "TITLE_SUPPORT_REWARDS";
    letter->Image = letter->PreviewImage = "Gift";
    // Twelve sentences are more than the paper can hold, so that there is something to scroll.
    for (int i = 0; i < 12; ++i)
        letter->Body += "The gulls have taken the mail again, and we have written it anew. ";
    letter->Gifts = {
        {Managers().DesignModelManager->GameObjectsSettings.GetResourcesSettings("Soft")->Id, 30}};
    const WindowInboxView& view = Read(game, letter);
    // Gives the lower and upper edge of a part in world units, where 100 units of the interface
    // make one. Y grows upwards, so a part lies above another if its first value is at least the
    // other's second.
    const auto area = [](const Component& part) {
        const UiRect& rectangle = *part.Object().Rectangle();
        const Vec2 corner = part.Object().ToWorld({0, rectangle.Area().Y});
        return std::pair(corner.Y, corner.Y + rectangle.Size().Y / 100);
    };
    // Nothing covers the text, and all of it can be brought into view.
    EXPECT_GE(area(*view.Letter->TextScroll).first, area(*view.Letter->RewardsPool).second);
    EXPECT_GT(view.Letter->TextScroll->Hidden().Bottom, 0);
    // A position of 0 is the lower end of the text. Its last line must then stand above the lower
    // edge of the scroll view, with 0.01 left for rounding.
    view.Letter->TextScroll->SetNormalizedPosition({0, 0});
    EXPECT_GE(area(*view.Letter->Description).first, area(*view.Letter->TextScroll).first - 0.01f);
}

TEST_F(DailyTest, ManyLettersWithManyGiftsKeepTheirPlace) {
    PlayedGame game;
    game.PlayAsNew();
    GetInboxResponse mail;
    for (int i = 0; i < 6; ++i) {
        const auto letter = std::make_shared<SupportRewardInboxItem>();
        letter->Id = Guid::New();
        // All six share a date later than the present, so they stand above the letters that are
        // already there.
        letter->CreatedOn = game.Clock->SteadyUtc() + Duration::Days(1);
        for (const char* gift : {"Soft", "Hard", "Energy", "Dynamite", "Resource_1001", "Resource_1003",
                                 "Resource_2001", "Resource_4003"})
            letter->Gifts.push_back(
                {Managers().DesignModelManager->GameObjectsSettings.GetResourcesSettings(gift)->Id, 3});
        mail.Items.push_back(letter);
    }
    Managers().NetManager->Inbox().Items().Give(mail);
    // The first visit leaves the list at its lower end. The second has to begin at the top again,
    // and its window stays open for the checks below.
    for (int visit = 0; visit < 2; ++visit) {
        Windows().Open(UI_Window_Inbox);
        WaitFor(game, UI_Window_Inbox);
        ScrollView& list = *Window<WindowInboxView>(UI_Window_Inbox).PreviewScroll;
        EXPECT_EQ(list.NormalizedPosition().Y, 1) << "the new letters are in sight";
        list.SetNormalizedPosition({0, 0});
        if (visit == 0) Windows().Close();
        Wait(game, 1);
    }
    auto& view = Window<WindowInboxView>(UI_Window_Inbox);
    // Back to the top, so that the first row is in sight and can be hit by the tap.
    view.PreviewScroll->SetNormalizedPosition({0, 1});
    Tap(game,
        *view.PreviewPool->Object().GetInChildren<InboxPreviewItemView>()->Object().GetInChildren<Button>());
    Wait(game, 1);
    const auto gifts = view.Letter->RewardsPool->Object().GetAllInChildren<RewardResourceItem>();
    ASSERT_EQ(gifts.size(), 8u);
    const auto leftOf = [](const Component& part) {
        return part.Object().ToWorld({part.Object().Rectangle()->Area().X, 0}).X;
    };
    // Eight gifts are a wide row. If it grew to the left beyond the text by a whole unit or more,
    // it would hang over the paper.
    EXPECT_GT(leftOf(*gifts.front()), leftOf(*view.Letter->TextScroll) - 1) << "they stay on the paper";
}

TEST_F(DailyTest, TheChallengeCountsDebrisAndPaysOnce) {
    PlayedGame game;
    game.Play();
    LocationResourceTaskHandler& challenge = game.Locations().ResourceTask();
    EXPECT_FALSE(challenge.IsAnyTaskReadyToCollect());
    const auto tasks = challenge.TasksData();
    Finish(game, tasks[0]);
    EXPECT_EQ(challenge.ProgressAmount(0), tasks[0].RequiredDebrisAmount);
    EXPECT_TRUE(challenge.IsAnyTaskReadyToCollect());
    // The first call takes the reward and the second finds nothing. The grand prize is refused as
    // long as other tasks are open.
    EXPECT_EQ(challenge.TakeTaskReward(0).size(), 1u);
    EXPECT_TRUE(challenge.TakeTaskReward(0).empty());
    EXPECT_TRUE(challenge.TakeSpecialReward().empty());
    for (size_t task = 1; task < tasks.size(); ++task)
        Finish(game, tasks[task]);
    EXPECT_EQ(challenge.TakeSpecialReward().size(), 2u);
    EXPECT_TRUE(challenge.TakeSpecialReward().empty());

    // What was not taken when the location closed is owed, but no more than was earned.
    const auto owed = [&](int cleared) {
        ResourceTaskData data;
        data.ResourcesTasks->Set(0, {.Amount = cleared});
        data.ResourcesTasks->Set(1, {.Amount = 100, .IsRewardCollected = true});
        challenge.Data().ResourceTasksData.Set("Location_02", data);
        const auto rewards = challenge.TakeRewardsOfClosed(LocationType::Location_02);
        EXPECT_TRUE(challenge.TakeRewardsOfClosed(LocationType::Location_02).empty());
        return rewards.empty() ? 0 : rewards.front().Amount;
    };
    EXPECT_EQ(owed(5), 0);
    // 6 pieces are where the first task is done; with 5, neither it nor the grand prize is earned.
    // The second task counts towards the grand prize but isn't paid again.
    EXPECT_EQ(owed(6), 15);  // of gems: those of the task and those of the grand prize
}

TEST_F(DailyTest, TheChallengeIsPlayedToItsGrandPrize) {
    PlayedGame game;
    game.Play();
    const LocationResourceTaskHandler& challenge = game.Locations().ResourceTask();
    const std::vector<ResourceTaskProposal> tasks = challenge.TasksData();
    // Adds the rewards of the tasks to the grand prize, one entry for each resource, so that the
    // balance can be compared in one go.
    auto prizes = DesignModelExtension::ToModel(challenge.ResourceTaskSettings()->SpecialProposals);
    for (const ResourceTaskProposal& task : tasks)
        Combine(prizes, DesignModelExtension::ToModel(task.RewardResource, task.RewardResourceAmount));
    Windows().Open(UI_Window_Adventure_Challenge);
    WaitFor(game, UI_Window_Adventure_Challenge);
    const auto& view = Window<WindowAdventureChallengeView>(UI_Window_Adventure_Challenge);
    // The tasks are finished at the end of each round. So the first round finds nothing to take,
    // the second pays all prizes once, and the third pays nothing although the debris was reported
    // again.
    for (const int times : {0, 1, 0}) {  // before all is done, then, and afterwards
        std::vector<int> due, got;
        for (const ResourceAmountModel& prize : prizes)
            due.push_back(Values().Get(prize.Resource) + times * prize.Amount);
        // Runs one step further than there are tasks; the last step taps the grand prize.
        for (size_t i = 0; i <= tasks.size(); ++i) {
            const Component& reward =
                i < tasks.size() ? *view.Scroller->CellAt(int(i))->Object().GetInChildren<ChallengeReward>()
                                 : *view.SpecialRewardUnclaimed;
            Tap(game, reward);
            Tap(game, reward);  // in a hurry
            Wait(game, 4);
            EXPECT_EQ(Windows().CurrentType(), UI_Window_Adventure_Challenge) << "it comes back";
        }
        for (const ResourceAmountModel& prize : prizes)
            got.push_back(Values().Get(prize.Resource));
        EXPECT_EQ(got, due);
        for (const ResourceTaskProposal& task : tasks)
            Finish(game, task);
    }
}

TEST_F(DailyTest, TheCommunityWelcomesThePlayerOnce) {
    PlayedGame game;
    game.Play();
    const int hard = Values().Get(GameValue::Hard);
    // The second visit must bring no window and no gems, so both compare with the same balance: 10
    // more than at the start.
    for (int visit = 0; visit < 2; ++visit) {
        Windows().Open(UI_Window_Discord);
        WaitFor(game, UI_Window_Discord);
        Tap(game, *Window<WindowDiscordView>(UI_Window_Discord).JoinButton);
        game.Step();
        game.Step();  // the player is back
        EXPECT_EQ(CloseAll(game), visit == 0 ? "DelayedReward Rewards " : "");
        EXPECT_EQ(Values().Get(GameValue::Hard), hard + 10);
    }
}

TEST_F(DailyTest, TheLogTellsWhichReminderHasOpenedTheGame) {
    PlayedGame game;
    ShownLog log{Channel::Notifications};
    // Has to be set before the boot, which is when it is read and logged. It is cleared
    // afterwards, as the settings are shared and would reach the tests that follow.
    Settings::Set("notifications/standIn/opened", "Production");
    game.Boot();
    Settings::Set("notifications", {});
    EXPECT_EQ(log.Lines, std::vector<std::string>{"Opened by the reminder Production"});
}

TEST_F(DailyTest, RemindersNeverComeByNight) {
    PlayedGame game;
    game.Play();
    Managers().LocalesManager->SetLanguage("English");
    const LocalNotificationManager& reminders = *Managers().LocalNotificationManager;
    PlayedGame::SetLevel(5);
    Values().Add(GameValue::EnergyMax, 100, true);
    Values().Add(GameValue::Energy, 10, true);  // full in 45 minutes
    // Sends the game to the background, which plans the reminders, and reads them as day and time
    // by their name. Coming back has to cancel them all, so each call starts from an empty plan.
    const auto leave = [&] {
        Engine::Input().Push({InputEvent::Kind::FocusLost});
        game.Step();
        std::map<std::string, std::string> planned;
        for (const ScheduledNotification& each : reminders.Service().Scheduled())
            planned[each.Data] = FormatDate(each.Time, "dd HH:mm");
        Engine::Input().Push({InputEvent::Kind::FocusGained});
        game.Step();
        EXPECT_TRUE(reminders.Service().Scheduled().empty());
        return planned;
    };
    EXPECT_EQ(leave().count("Production"), 0u) << "nothing grows yet";
    // The player is reminded when the slowest plant is ripe.
    game.Locations().ScenarioProgress().OnComplete(LocationType::Location_01, 1);
    // Begins at zero and keeps the longest of the three growing times, since one reminder stands
    // for all the fields.
    Duration longest;
    const auto fields = game.Data().MapFieldPool().All();
    for (size_t i = 0; i < 3; ++i) {
        const std::string plant = "Plant_" + std::to_string(i + 5);
        dynamic_cast<MapObjectFieldBase&>(*fields[i]).CreateContent(plant);
        const auto& catalogue = Managers().DesignModelManager->GameObjectsSettings;
        longest = std::max(longest, catalogue.GetPlantSettings(plant)->ProduceTime);
    }
    // Only the local time is moved. The game's clock stands near midnight on the first, so an
    // offset of 12 hours makes it noon, and 45 minutes later is still day.
    game.Clock->SetLocalOffset(Duration::Hours(12));
    const DateTime now = Engine::Clock().DeviceLocal();
    auto planned = leave();
    EXPECT_EQ(planned["EnergyRecovery"], FormatDate(now + Duration::Minutes(45), "dd HH:mm"));
    EXPECT_EQ(planned["Production"], FormatDate(now + longest, "dd HH:mm"));
    // At 21:30 the energy would be full at 22:15, which is night, so its reminder moves to 9 in
    // the morning of the next day.
    game.Clock->SetLocalOffset(Duration::Hours(21.5));
    planned = leave();
    EXPECT_EQ(planned["EnergyRecovery"], "02 09:00");
    EXPECT_EQ(planned["GameAbsence"], "03 21:30");
    // At 3 in the morning, 03:45 is night as well, but the next morning is that of the same day.
    game.Clock->SetLocalOffset(Duration::Hours(3));
    EXPECT_EQ(leave()["EnergyRecovery"], "01 09:00");
    // Reminders of an end come before it. The race ends at noon, 12 hours from now.
    Managers().GameEventManager->GameEventTopScoreHandler().TryInitEvent();
    // The race ends at 12:00 plus the offset. With 0 the reminder comes at 10:59. With 12 and 19
    // it would fall into the night, and as it must not come after the end, it moves back to 21:00.
    // With 21 that moment has already come, and there is none.
    const auto reminder = [&](double offset) {
        game.Clock->SetLocalOffset(Duration::Hours(offset));
        return leave()["LeaderboardEventEnd"];
    };
    EXPECT_EQ(reminder(0), "01 10:59");
    EXPECT_EQ(reminder(12), "01 21:00");
    EXPECT_EQ(reminder(19), "01 21:00");
    EXPECT_EQ(reminder(21), "") << "he would have been awake an hour ago";
    // The player is to hear of an island's end an hour and a half before.
    game.Clock->SetLocalOffset(Duration::Hours(12));
    game.Locations().Management().Data().ManagementData.Set(
        "Location_02",
        {.Status = LocationManagementStatus::ProcessOfClosing, .StartTime = game.Clock->SteadyUtc()});
    using enum LocalNotificationType;
    const auto& catalogue = Managers().DesignModelManager->GameObjectsSettings;
    // The setting is changed in place to 90 minutes, so the text has to name the hours with a
    // fraction, 1.5, and not a rounded number.
    const_cast<LocalNotification&>(*catalogue.GetLocalNotificationsSettings(LocationClose, true).front())
        .Time = Duration::Minutes(90);
    const auto plan = PlanLocalNotifications(game.Locations());
    const auto closing = std::ranges::find(plan, LocationClose, &LocalNotificationData::Type);
    // Fatal, because the lines after it read the reminder that was found.
    ASSERT_NE(closing, plan.end());
    EXPECT_TRUE(closing->Description.ends_with(" 1.5")) << closing->Description;
    // The player's own choice comes before the plan: the energy still isn't full, but its reminder
    // is left out.
    Managers().UserManager->Settings().SetNotificationsEnergyEnabled(false);
    EXPECT_EQ(leave().count("EnergyRecovery"), 0u);
}

}  // namespace
}  // namespace game
