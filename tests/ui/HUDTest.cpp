/*
 * Boots a game and checks the items of its HUD: when they are seen, where they stand, what they
 * tell and what a tap on them does. Most tests first give the player values and progress, then
 * call Play, which takes the game through its start, and then open windows, run scenes or let
 * rewards fly. Nothing moves by itself: Step advances the game, and a check right after a call,
 * without a Step, demands that the effect is immediate. Tests that need a full configuration call
 * game.Configure first and game.Play in place of the fixture's Play.
 */
#include "TestScene.h"
#include "UiGame.h"
#include "characters/FlyingEffectsManager.h"
#include "characters/effects/RewardsEffectHandler.h"
#include "core/Settings.h"
#include "core/clock/DateHelper.h"
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "location/LocationFixture.h"
#include "location/LocationManager.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "location/player/LocationTreasureBonusHandler.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "profile/purchases/AmbercrestSdkManager.h"
#include "profile/purchases/PackIAPHandler.h"
#include "quests/GameEventManager.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/events/GameEventTaskDataHandler.h"
#include "quests/events/GameEventTopScoreHandler.h"
#include "quests/records/QuestConfigData.h"
#include "quests/records/QuestTasks.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/TriggersManager.h"
#include "ui/HUDManager.h"
#include "ui/hud/BaseHUDMediator.h"
#include "ui/hud/HUDBehavioursHandler.h"
#include "ui/hud/HUDItemConfig.h"
#include "ui/windows/BaseWindowMediator.h"
#include "ui/windows/BaseWindowView.h"
#include "ui/windows/WindowsProvider.h"

namespace game {
namespace {

using enum HUDItem;

class HUDTest : public testing::Test {
protected:
    // Before the first location loads, this looks as if the player had had the value for long.
    void Give(GameValue value, int amount) { Values().Add(value, amount, true); }
    // Brings the player so far that every item except the way home has a reason to be shown. The
    // numbers are long on purpose, as HasRoomOnEveryScreen checks that they fit: energy, for
    // example, reads 149/150. The map hands the values over in the order of the enum, not in the
    // order written here.
    void GiveEverything() {
        for (const auto& [value, amount] : std::map<GameValue, int>{{GameValue::Level, 25},
                                                                    {GameValue::Soft, 9'999'999},
                                                                    {GameValue::Hard, 999'999},
                                                                    {GameValue::EnergyMax, 150},
                                                                    {GameValue::Energy, 149},
                                                                    {GameValue::Dynamite, 999},
                                                                    {GameValue::ExplorationPoints, 99'999}})
            Give(value, amount);
        // The same number as the level, so no reward for a level is left to collect.
        managers.UserManager->SetLastCollectedLevelReward(25);
        LocationScenarioProgressHandler& scenarios = managers.LocationManager->ScenarioProgress();
        // Items wait for scenes like these. ItemsComeWithTheStory shows that scene 6 brings the
        // tasks.
        for (const int scene : {3, 6, 25})
            scenarios.OnComplete(LocationType::Location_01, scene);
        scenarios.OnComplete(LocationType::Location_02, 1);
        scenarios.OnComplete(LocationType::Location_None, 0);  // what this empty configuration asks for
        // One bonus that runs for a time and one with 99 uses, so both kinds of bonus item are
        // there.
        managers.LocationManager->TreasureBonus().Data() = {{{.Id = "Bonus_Minute"}}, {{"Bonus_Uses", 99}}};
        // The first of these brings the market and the second the map, as
        // ItemsComeWithQuestsWhateverWasOpenBefore checks.
        Quests().CompletedQuestIds = {"Location_01_quest_0004", "Location_01_quest_0011",
                                      "Location_06_1_quest_0022"};
        // The offers begin now and last 20 days of game time, far longer than a test steps.
        const DateTime now = DateHelper::TimeUtcNow();
        managers.AmbercrestSdkManager->StarterPackIAPHandler().SetData(
            {"StarterPack_1", now, Duration::Days(20)});
        managers.AmbercrestSdkManager->PromoPackIAPHandler().SetData(
            {.PromoPack = {{"PromoPack_1", {now, Duration::Days(20)}}}, .CurrentAssetName = "PromoPack_1"});
        managers.GameEventManager->GameEventTaskDataHandler().SetData(
            {.GameEventTasksProgressData = {.StartTime = now}, .State = GameEventTaskState::Active});
    }
    void Play() {
        // The states have to come in this order, each with a second of game time for what it
        // starts.
        for (const GameState state : {GameState::Startup, GameState::Renovation}) {
            managers.GameStateManager->SetCurrent(state);
            Step(1);
        }
        // A race begins in play: this configuration has none, and would forget one that was under way.
        managers.GameEventManager->GameEventTopScoreHandler().Data().State = TopScoreEventState::Active;
        // The race has become active after the items were last checked, so they are checked again,
        // and its item is asked for by name.
        hud.Behaviours().CheckAppearance();
        hud.Behaviours().Show(MainHUDTopScore);
        Step(0.1);
    }

    // Moves on in frames of 0.05 seconds, so 1 second is 20 frames. A time that is no multiple of
    // this is rounded up. The small limit absorbs rounding errors, which could otherwise add a
    // frame.
    void Step(double seconds) {
        for (double left = seconds; left > 1e-6; left -= 0.05)
            game.Step(Duration::Seconds(0.05));
    }
    // The item must exist already, and so must an object of that name below it.
    void Tap(HUDItem item, const char* button = "_buttons") {
        Tap(*hud.Item(item)->Object().FindBelow(button));
    }
    // Taps the place on the screen where the middle of the object is, so whatever lies on top
    // there gets the tap. Press and release are a frame apart, and the frame after the release
    // lets the tap take effect. A tap takes 0.1 seconds in all.
    void Tap(const SceneObject& object) {
        const Vec2 at = Camera::Ui().WorldToScreen(object.ToWorld(object.Rectangle()->Area().Center()));
        Engine::Input().Press(at);
        Step(0.05);
        Engine::Input().Release(at);
        Step(0.05);
    }

    AllGameValuesHandler& Values() { return managers.GameValuesManager->All(); }
    QuestProgressData& Quests() { return managers.QuestManager->QuestProgressData().Data(); }
    // An item that the HUD hasn't created yet counts as not shown.
    bool IsShown(HUDItem item) const { return hud.Item(item) && hud.Item(item)->Object().IsActive(); }
    std::string TextOf(HUDItem item, const char* label) const {
        return hud.Item(item)->Object().FindBelow(label)->Get<Label>()->Text();
    }

    // The order of these members matters: booting the game yields the managers, and they yield the
    // HUD.
    PlayedGame game;
    ManagersContexts& managers = game.Boot();
    HUDManager& hud = *managers.HUDManager;
};

TEST_F(HUDTest, CountersStandStillWhenAWindowHidesTheMenu) {
    GiveEverything();
    Play();
    const auto place = [&] { return hud.Item(MainHUDHardCurrency)->Object().WorldPosition(); };
    const Vec3 before = place();
    EXPECT_TRUE(IsShown(MainHUDSettings));
    // The market hides the settings but keeps the counter, which must not move into the room that
    // this leaves.
    managers.WindowsManager->Open(WindowType::UI_Window_Market);
    Step(0.1);
    EXPECT_FALSE(IsShown(MainHUDSettings));
    EXPECT_EQ(place(), before);
}

TEST_F(HUDTest, CountersWaitForRewardsThatAreFlying) {
    Give(GameValue::EnergyMax, 30);
    Give(GameValue::Energy, 29);
    Give(GameValue::Soft, 5);
    Play();
    EXPECT_EQ(TextOf(MainHUDSoftCurrency, "_label"), "5");
    // The player owns 12 at once, but false keeps the counter at 5. UpdateUIValue then adds what
    // has arrived: 3 make it 8, with 4 still on their way.
    Values().Add(GameValue::Soft, 7, false);
    EXPECT_EQ(TextOf(MainHUDSoftCurrency, "_label"), "5");
    Values().UpdateUIValue(GameValue::Soft, 3);
    EXPECT_EQ(TextOf(MainHUDSoftCurrency, "_label"), "8");

    // Energy is shown with its limit only while it is below that.
    for (const char* text : {"29/30", "30", "31"}) {
        EXPECT_EQ(TextOf(MainHUDEnergy, "_valueText"), text);
        Give(GameValue::Energy, 1);
    }
    // The loop has added 1 after each of its three checks, so the energy is 32. A limit of 35 is
    // above that again and comes back into the text.
    Give(GameValue::EnergyMax, 5);
    EXPECT_EQ(TextOf(MainHUDEnergy, "_valueText"), "32/35");
}

TEST_F(HUDTest, HidesBehindAWindowUntilARewardFliesToIt) {
    GiveEverything();
    Play();
    const Vec3 place = hud.Item(MainHUDSoftCurrency)->Object().WorldPosition();
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    Step(0.1);
    for (const HUDItemConfig& config : HUDItems()) {
        // Behind this window exactly the items set to HUDOver::Nothing stay.
        EXPECT_EQ(IsShown(config.Item), config.Windows == HUDOver::Nothing) << NameOf(config.Item);
        if (!hud.Item(config.Item)) continue;
        for (const Graphic* graphic : hud.Item(config.Item)->Object().GetAllInChildren<Graphic>(true))
            EXPECT_FALSE(graphic->Greyed) << NameOf(config.Item);
    }

    // Even now a counter is shown while a reward flies to it.
    managers.FlyingEffectsManager->RewardsEffect().PlayEffect(GameValue::Soft, 1, {},
                                                              UIAnchor::Screen({640, 360}));
    EXPECT_TRUE(IsShown(MainHUDSoftCurrency));
    EXPECT_FALSE(IsShown(MainHUDHardCurrency));
    // The counter has half a second to move in, and must end up where it stands in play.
    Step(0.5);
    EXPECT_EQ(hud.Item(MainHUDSoftCurrency)->Object().WorldPosition(), place);
    managers.WindowsManager->Open(WindowType::UI_Window_RateUs);
    Tap(MainHUDSoftCurrency);  // a tap on it leads nowhere
    // Long enough for the reward to land and for the counter to leave again.
    Step(6);
    EXPECT_FALSE(IsShown(MainHUDSoftCurrency));

    managers.WindowsManager->CloseAll();
    // The way home is missing because the player is at home; LeadsHomeAtOnceOrByTheMap uses it in
    // another location.
    for (const HUDItemConfig& config : HUDItems())
        EXPECT_EQ(IsShown(config.Item), config.Item != MainHUDHome) << NameOf(config.Item);

    // To be seen and to take taps are separate questions: in the market the counter shows the
    // coins but can't be tapped, while over the rewards it can.
    const HUDItemConfig& spending = hud.Item(MainHUDSoftCurrency)->Config();
    EXPECT_TRUE(spending.ShouldBeShown(WindowType::UI_Window_Market));
    EXPECT_FALSE(spending.ShouldBeInteractable(WindowType::UI_Window_Market));
    EXPECT_TRUE(spending.ShouldBeInteractable(WindowType::UI_Window_Rewards));
}

TEST_F(HUDTest, TheTargetOfARewardStaysUntilItLands) {
    Play();
    const Vec2 place = hud.Item(MainHUDInventory)->Object().WorldPosition().XY();
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    Step(0.1);
    RewardsEffectHandler& rewards = managers.FlyingEffectsManager->RewardsEffect();
    // The coins start half a second before the resource, so they should arrive while it is still
    // flying. Their landing must not take the storage away from it.
    rewards.PlayEffect(GameValue::Soft, 1, {}, UIAnchor::Screen({640, 360}));
    Step(0.5);
    bool hasLanded = false;
    rewards.PlayEffect(GameValue::Resource_3001, 1, {}, UIAnchor::Screen({640, 360}),
                       [&] { hasLanded = true; });
    // Gives up after 10 seconds of game time, so that a reward that never lands fails the test and
    // doesn't hang it.
    for (int i = 0; i < 200 && !hasLanded; ++i) {
        ASSERT_TRUE(IsShown(MainHUDInventory)) << "another reward has arrived elsewhere";
        ASSERT_LT((hud.Item(MainHUDInventory)->Object().WorldPosition().XY() - place).Length(), 0.01f);
        Step(0.05);
    }
    EXPECT_TRUE(hasLanded);
    // No further step is allowed: the storage leaves in the frame in which the reward lands.
    EXPECT_FALSE(IsShown(MainHUDInventory));
}

TEST_F(HUDTest, RewardsFlyToWhereThePlayerKnowsTheStorage) {
    game.Configure();
    GiveEverything();
    game.Play();
    const auto place = [&] { return hud.Item(MainHUDInventory)->Object().WorldPosition().XY(); };
    for (const LocationType location : {LocationType::Location_01, LocationType::Location_02}) {
        managers.LocationManager->Management().UnlockLocation(location);
        managers.LocationManager->Management().OpenLocation(location);
        // The position is taken anew after each reload, since the storage may stand elsewhere in
        // another location.
        game.Reload();
        Step(1);
        const Vec2 known = place();
        managers.WindowsManager->Open(WindowType::UI_Window_Exit);
        Step(0.1);
        managers.FlyingEffectsManager->RewardsEffect().PlayEffect(GameValue::Resource_3001, 1, {},
                                                                  UIAnchor::Screen({640, 360}));
        // Checked before any step: the reward gets its target when it starts, so the storage must
        // be in its place from the first moment.
        EXPECT_LT((place() - known).Length(), 0.01f) << NameOf(location);
        managers.WindowsManager->CloseAll();
        // Lets the reward land, so that the next location begins with nothing in the air.
        Step(6);
    }
}

TEST_F(HUDTest, AWindowMovesNothingThatARewardFliesTo) {
    GiveEverything();
    Play();
    const auto place = [&](HUDItem item) { return hud.Item(item)->Object().WorldPosition().XY(); };
    const Vec2 coins = place(MainHUDSoftCurrency), storage = place(MainHUDInventory);
    for (const GameValue value : {GameValue::Soft, GameValue::Resource_3001})
        managers.FlyingEffectsManager->RewardsEffect().PlayEffect(value, 1, {}, UIAnchor::Screen({640, 360}));
    // Here the window opens when the rewards are already on their way, the other way round than in
    // the tests above.
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    Step(0.1);
    EXPECT_LT((place(MainHUDSoftCurrency) - coins).Length(), 0.01f);
    EXPECT_LT((place(MainHUDInventory) - storage).Length(), 0.01f);
}

TEST_F(HUDTest, RewardsFlyToWhereThereIsRoom) {
    Play();
    // The area in world coordinates, so that items with different parents can be compared.
    const auto areaOf = [&](HUDItem item) {
        const SceneObject& object = hud.Item(item)->Object();
        return object.World().Around(object.Rectangle()->Area());
    };
    // The counter of exploration points isn't in the HUD yet: it shows only while some fly to it. It must
    // never cover another item, even if a window was open when it first came.
    for (const WindowType window :
         {WindowType::UI_Window_Exit, WindowType::None, WindowType::UI_Window_Market}) {
        // The order of the windows matters: the counter comes for the first time over a window,
        // and the later rounds have to place the same counter well without one and over another.
        if (window != WindowType::None) managers.WindowsManager->Open(window);
        Step(0.5);
        // All four fly at the same time, so their counters need room next to each other.
        for (const GameValue value :
             {GameValue::ExplorationPoints, GameValue::Energy, GameValue::Dynamite, GameValue::Resource_3001})
            managers.FlyingEffectsManager->RewardsEffect().PlayEffect(value, 1, {},
                                                                      UIAnchor::Screen({640, 360}));
        Step(0.1);
        ASSERT_TRUE(IsShown(MainHUDExplorationPoints));
        EXPECT_FALSE(areaOf(MainHUDExplorationPoints).Overlaps(areaOf(MainHUDEnergy))) << NameOf(window);
        ASSERT_TRUE(IsShown(MainHUDDynamite));
        EXPECT_FALSE(areaOf(MainHUDDynamite).Overlaps(areaOf(MainHUDInventory))) << NameOf(window);
        // Until the rewards have landed and their counters are gone, so that the next window
        // starts afresh.
        Step(6);
        managers.WindowsManager->CloseAll();
        Step(0.5);
    }
}

TEST_F(HUDTest, ScenariosDecideWhatIsSeen) {
    // A reference to the game's own data: emptying it further down ends the bonus in the running
    // game.
    auto& bonuses = managers.LocationManager->TreasureBonus().Data();
    bonuses.TimerBonus = {{.Id = "Bonus_Minute"}};
    Play();
    EXPECT_TRUE(IsShown(MainHUDTreasureBonusTime));
    // A predicted scenario hides the HUD at once. It comes back some frames after the prediction
    // ends.
    managers.TriggersManager->Predictions().SetActive(true);
    EXPECT_FALSE(IsShown(MainHUDEnergy));
    managers.TriggersManager->Predictions().SetActive(false);
    for (int i = 0; i < 20; ++i)
        game.Step();  // until the black bars are gone
    EXPECT_TRUE(IsShown(MainHUDEnergy));

    // The scene begins here and lasts until End. It hides the items, but may show single ones by
    // name, and those stay alone.
    TestScene scene;
    EXPECT_FALSE(IsShown(MainHUDEnergy));
    hud.Behaviours().Show(MainHUDEnergy);
    EXPECT_TRUE(IsShown(MainHUDEnergy));
    EXPECT_FALSE(IsShown(MainHUDInventory));
    hud.Behaviours().Hide(MainHUDEnergy);
    EXPECT_FALSE(IsShown(MainHUDEnergy));
    // Closing a window normally brings the items back. During a scene it must not undo what the
    // scene has hidden.
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    Step(0.1);
    managers.WindowsManager->CloseAll();
    EXPECT_FALSE(IsShown(MainHUDEnergy));
    bonuses = {};
    // Without a name this shows whatever has a reason to be seen, even in the scene. The bonus was
    // emptied just before, so it stays away.
    hud.Behaviours().Show();
    EXPECT_TRUE(IsShown(MainHUDInventory));
    EXPECT_FALSE(IsShown(MainHUDTreasureBonusTime)) << "it is over";
    scene.End();
    EXPECT_TRUE(IsShown(MainHUDEnergy));
    EXPECT_TRUE(IsShown(MainHUDInventory));
}

TEST_F(HUDTest, ItemsComeWithTheStory) {
    Play();
    EXPECT_FALSE(IsShown(MainHUDTasks));
    managers.LocationManager->ScenarioProgress().OnComplete(LocationType::Location_01, 6);
    // The progress alone changes nothing on the screen yet.
    EXPECT_FALSE(IsShown(MainHUDTasks));
    // New items come when the window that has told the story closes, unless a story scene follows at once.
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    Step(0.1);
    managers.WindowsManager->CloseAll();
    // The scene starts before the next frame, so the closed window has no chance to bring the
    // item. That is put off until the scene ends.
    TestScene next;
    Step(0.1);
    EXPECT_FALSE(IsShown(MainHUDTasks));
    next.End();
    Step(0.05);
    ASSERT_TRUE(IsShown(MainHUDTasks));

    // The item flies in, and can't be used before it is there.
    const SceneObject& tasks = hud.Item(MainHUDTasks)->Object();
    // The flight starts at the origin of the world and ends at the lower left, which is checked
    // below.
    EXPECT_LT(tasks.WorldPosition().XY().Length(), 0.01f);
    // A tap that reaches the button clears this flag, so the flag tells whether the tap has
    // worked.
    Quests().IsNewQuestAdded = true;
    Tap(MainHUDTasks);
    EXPECT_TRUE(Quests().IsNewQuestAdded);
    // Enough for the flight to end; from then on the button takes taps.
    Step(2.1);
    EXPECT_LT(tasks.WorldPosition().X, -10);
    EXPECT_LT(tasks.WorldPosition().Y, -5);
    // The flag was set directly in the data, so the badge needs a check of the items to appear.
    hud.Behaviours().CheckAppearance();
    EXPECT_TRUE(tasks.FindBelow("_newQuestBadge")->IsActive());
    Tap(MainHUDTasks);
    EXPECT_FALSE(Quests().IsNewQuestAdded);
    EXPECT_FALSE(tasks.FindBelow("_newQuestBadge")->IsActive());
}

TEST_F(HUDTest, ItemsComeAtTheEndOfAScene) {
    Play();
    TestScene scene(ScenarioType::Default, 6);
    Step(0.1);
    EXPECT_FALSE(IsShown(MainHUDSettings));
    scene.End();
    // One frame after the scene is enough. The end of a scene brings new items just as a closing
    // window does.
    Step(0.05);
    EXPECT_TRUE(IsShown(MainHUDSettings)) << "no window follows";
}

TEST_F(HUDTest, SparksFlyWhereANewItemStands) {
    Play();
    // The offer is set after Play, so its item is new and makes an entrance instead of being there
    // from the start.
    managers.AmbercrestSdkManager->PromoPackIAPHandler().SetData(
        {.PromoPack = {{"Pack", {DateHelper::TimeUtcNow(), Duration::Days(1)}}}, .CurrentAssetName = "Pack"});
    hud.Behaviours().CheckAppearance();
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    Step(0.1);
    managers.WindowsManager->CloseAll();
    Step(0.1);
    const SceneObject& pack = hud.Item(MainHUDPromoPack)->Object();
    // Sparks that were left at another place would have bounds without the item's position.
    EXPECT_TRUE(pack.GetInChildren<Particles>()->Bounds().Contains(pack.WorldPosition().XY()));
}

TEST_F(HUDTest, ItemsComeWithQuestsWhateverWasOpenBefore) {
    Play();
    // Closing a window is the moment when new items come. Doing it while the quest is still open
    // shows that the market waits for the quest and not just for a window.
    const auto readOneWindow = [&] {
        managers.WindowsManager->Open(WindowType::UI_Window_Exit);
        Step(0.1);
        managers.WindowsManager->CloseAll();
        Step(0.1);
    };
    QuestProgressDataHandler& progress = managers.QuestManager->QuestProgressData();
    // A quest counts as soon as it is done, before its reward is taken.
    QuestConfigData done;
    done.QuestID = "Location_01_quest_0004";
    done.Tasks.push_back(std::make_shared<OpenFogTask>());
    progress.OpenQuest({done});
    // The quest is open but not done, so a window that closes brings nothing.
    readOneWindow();
    EXPECT_FALSE(IsShown(MainHUDMarket));
    progress.TrySetQuestCompleted(done);
    progress.UpdateQuestsProgress();
    managers.WindowsManager->Open(WindowType::UI_Window_Exit);
    Step(0.1);
    // The second window waits behind the first. Closing the first lets it come, so the market is
    // held back until that one is closed too.
    managers.WindowsManager->Open(WindowType::UI_Window_RateUs);
    managers.WindowsManager->CloseAll();
    EXPECT_FALSE(IsShown(MainHUDMarket)) << "the next window has followed";
    managers.WindowsManager->CloseAll();
    Step(0.05);
    EXPECT_TRUE(IsShown(MainHUDMarket));
    // The scene interrupts the flight of the new item. It is hidden like the others, but isn't
    // lost: it is back as soon as the scene ends.
    TestScene scene;
    Step(0.1);
    EXPECT_FALSE(IsShown(MainHUDMarket)) << "it flies on in a scene";
    scene.End();
    EXPECT_TRUE(IsShown(MainHUDMarket));

    QuestConfigData open;
    open.QuestID = "Location_01_quest_0011";
    EXPECT_FALSE(IsShown(MainHUDMap));
    // This item needs its quest to be open, not done, and comes in the next frame without a
    // window.
    progress.OpenQuest({open});  // on the map, where no window follows
    Step(0.05);
    EXPECT_TRUE(IsShown(MainHUDMap));
}

TEST_F(HUDTest, AnOfferThatIsOverBeforeItWasSeenStaysAway) {
    Play();
    PromoPackIAPHandler& offers = managers.AmbercrestSdkManager->PromoPackIAPHandler();
    // The round without an end shows that the same steps do bring the item. It has to be the
    // second one, since the item is on the screen afterwards.
    for (const bool isOver : {true, false}) {
        offers.SetData({.PromoPack = {{"Pack", {DateHelper::TimeUtcNow(), Duration::Days(1)}}},
                        .CurrentAssetName = "Pack"});
        hud.Behaviours().CheckAppearance();
        // The item has been found due but waits for a window to close, and by then its offer is
        // gone.
        if (isOver) offers.SetData({});
        managers.WindowsManager->Open(WindowType::UI_Window_Exit);
        Step(0.1);
        managers.WindowsManager->CloseAll();
        Step(0.1);
        EXPECT_NE(IsShown(MainHUDPromoPack), isOver);
    }
}

TEST_F(HUDTest, ABonusNeverTellsAnOldNumberOfUses) {
    GiveEverything();
    Play();
    Tap(MainHUDTreasureBonusCount);
    const SceneObject& tooltip =
        *hud.Item(MainHUDTreasureBonusCount)->Object().FindBelow("_containerTooltip");
    EXPECT_TRUE(tooltip.IsActive());
    int paid = 0;
    // Takes one of the 99 uses. The label changes at once, and the tooltip closes, as its text
    // would still tell the old number.
    managers.LocationManager->TreasureBonus().TryDestroyWithBonus(2, 1, GameValue::Energy, "", paid);
    EXPECT_EQ(TextOf(MainHUDTreasureBonusCount, "_label"), "98");
    EXPECT_FALSE(tooltip.IsActive());
    Tap(MainHUDTreasureBonusCount);
    EXPECT_TRUE(tooltip.IsActive()) << "with the new number";
}

TEST_F(HUDTest, TheSettingsPanelOpensFullyAfterHurriedTaps) {
    GiveEverything();
    Play();
    const SceneObject& panel = *hud.Item(MainHUDSettings)->Object().FindBelow("_dropdown");
    const float closed = panel.LocalPosition().X;
    // A tap takes 0.1 seconds and the panel needs longer to move. Five is odd, so the panel has to
    // end open, however often it turned round on the way.
    for (int i = 0; i < 5; ++i)  // quicker than it moves
        Tap(MainHUDSettings);
    Step(0.3);
    // Open means moved to the left by exactly its own width. Movements that were cut short must
    // not add up to another distance.
    EXPECT_NEAR(panel.LocalPosition().X, closed - panel.Rectangle()->Size().X, 0.1f);
    Tap(MainHUDSettings);
    Step(0.3);
    EXPECT_NEAR(panel.LocalPosition().X, closed, 0.1f);
}

TEST_F(HUDTest, TheClosedSettingsPanelTakesNoTaps) {
    GiveEverything();
    Play();
    const SceneObject& panel = *hud.Item(MainHUDSettings)->Object().FindBelow("_dropdown");
    const Rect opening = panel.Parent()->World().Around(panel.Parent()->Rectangle()->Area());
    // Goes up along the right edge of the opening, just inside it. The closed panel waits on that
    // side, so this is where a part that sticks out would be hit.
    for (float y = opening.Y; y < opening.Top(); y += 0.1f) {
        const Vec2 atEdge = Camera::Ui().WorldToScreen({opening.Right() - 0.05f, y});
        // Looks at everything under the point, not just at what is on top, so a panel covered by
        // another object is found too.
        for (const Ref<SceneObject>& hit : Engine::Input().RaycastAll(atEdge))
            EXPECT_FALSE(hit->IsChildOf(panel)) << hit->Name();
    }
}

TEST_F(HUDTest, EachButtonOpensItsWindow) {
    using enum WindowType;
    // The rows depend on their order: the first one for the settings opens the panel, and the two
    // after it tap buttons inside the panel. Where no button is named, the usual one is tapped.
    const struct {
        HUDItem Item;
        WindowType Opens;
        const char* Button = "_buttons";
    } buttons[] = {
        {MainHUDAvatar, UI_Window_Profile},
        {MainHUDExplorationPoints, UI_Window_ExplorationPoints},
        {MainHUDEnergy, UI_Window_EnergyBank},
        {MainHUDEnergy, UI_Window_EnergyFastBuy_FirstStage, "_energyFastBuyButton"},
        {MainHUDSoftCurrency, UI_Window_Bank},
        {MainHUDHardCurrency, UI_Window_Bank},
        {MainHUDSettings, None},  // but the panel with these
        {MainHUDSettings, UI_Window_Settings, "_openSettingsButton"},
        {MainHUDSettings, UI_Window_Inbox, "_openInboxButton"},
        {MainHUDDiscord, UI_Window_Discord},
        {MainHUDStarterPack, UI_Window_StarterPack},
        {MainHUDPromoPack, UI_Window_PromoPack},
        {MainHUDTopScore, UI_Window_TopScore_DeliveryTime},
        {MainHUDGameEventTasks, UI_Window_EventTasks},
        {MainHUDMarket, UI_Window_Market},
        {MainHUDTasks, UI_Window_QuestCards},
        {MainHUDAdventureChallenge, UI_Window_Adventure_Challenge},
        {MainHUDInventory, UI_Window_Inventory},
        {MainHUDDynamite, UI_Window_MoreTNT},
        {MainHUDGift, UI_Window_GiftBox},
        {MainHUDMap, UI_Window_MainMap},
    };
    game.Configure();
    GiveEverything();
    // Takes back the 999 that GiveEverything has given. With none left, the tap offers more.
    Give(GameValue::Dynamite, -999);  // one that is there is dragged out
    Give(GameValue::Resource_GB_6001, 1);
    game.Play();
    for (const auto& [item, window, button] : buttons) {
        ASSERT_TRUE(IsShown(item)) << NameOf(item);
        Tap(item, button);
        Step(0.5);
        // Names are compared instead of values, so that a failure says which window has opened.
        EXPECT_EQ(NameOf(managers.WindowsManager->CurrentType()), NameOf(window)) << NameOf(item);
        managers.WindowsManager->CloseAll();
        // The items need this time to return before the next one is tapped.
        Step(0.5);
    }
}

TEST_F(HUDTest, ChildrenAreNotAskedToJoinTheCommunity) {
    // Set before Play, so that the first check of the items already follows the rule.
    Settings::Set("childRules", true);
    GiveEverything();
    Play();
    EXPECT_FALSE(IsShown(MainHUDDiscord));
    Settings::Set("childRules", false);
    // Checks at once, so that the item doesn't have to wait until a window closes.
    hud.Behaviours().CheckAppearanceNow();
    Step(0.1);
    EXPECT_TRUE(IsShown(MainHUDDiscord));
}

TEST_F(HUDTest, LeadsHomeAtOnceOrByTheMap) {
    game.Configure();
    GiveEverything();
    game.Play();
    game.Locations().Management().UnlockLocation(LocationType::Location_02);
    for (const bool isByMap : {false, true}) {
        LocationLoadHandler& loader = game.Locations().Loader();
        game.Load([&] { loader.LoadLocation(LocationType::Location_02); });
        Step(1);
        // Away from home there is no market, which also shows that the other location has really
        // been reached.
        EXPECT_FALSE(IsShown(MainHUDMarket));
        game.Load([&] {
            if (!isByMap) return Tap(MainHUDHome);
            Tap(MainHUDMap);
            // The map has to be open before its button can be looked up.
            Step(1);
            Tap(*managers.WindowsManager->Provider()
                     .TryGet(WindowType::UI_Window_MainMap)
                     ->View()
                     .Object()
                     .FindBelow("_returnButton"));
        });
        // Both ways have to end in the first location. The second round then sets out from there
        // again.
        EXPECT_EQ(loader.LoadedLocation(), LocationType::Location_01);
    }
}

TEST_F(HUDTest, HasRoomOnEveryScreen) {
    GiveEverything();
    Play();
    for (const Vec2Int size : {Vec2Int{1024, 768}, {1280, 720}, {1680, 720}}) {
        Engine::Renderer().Resize(size.X, size.Y);
        // The safe area leaves 80 pixels free at the left, 20 at the right and 20 at the bottom:
        // at a width of 1280 it goes from 80 to 1260. The device wants these as fractions of the
        // screen, so 80 becomes 0.0625.
        const Rect safe{80, 20, float(size.X) - 100, float(size.Y) - 20};
        Engine::Device().SafeArea = {safe.X / float(size.X), safe.Y / float(size.Y),
                                     safe.Width / float(size.X), safe.Height / float(size.Y)};
        Step(0.1);
        std::vector<std::pair<HUDItem, Rect>> areas;
        for (const HUDItemConfig& config : HUDItems()) {
            if (!IsShown(config.Item)) continue;
            const SceneObject& object = hud.Item(config.Item)->Object();
            const Rect area =
                Camera::Ui().ToScreen().Around(object.World().Around(object.Rectangle()->Area()));
            // The union with a rectangle inside the safe area is the safe area itself, so equality
            // means that nothing sticks out.
            EXPECT_EQ(area.Union(safe), safe)
                << NameOf(config.Item) << " leaves the safe area at width " << size.X;
            // Compares with the items before this one, so each pair is checked once.
            for (const auto& [other, place] : areas)
                EXPECT_FALSE(area.Overlaps(place))
                    << NameOf(config.Item) << " covers " << NameOf(other) << " at width " << size.X;
            areas.emplace_back(config.Item, area);
            // The text as it is laid out must not be wider than its label; 1 is left for rounding.
            for (Label* label : object.GetAllInChildren<Label>())
                EXPECT_LE(label->Layout().Bounds().Width, label->Object().Rectangle()->Size().X + 1)
                    << label->Text();
        }
        // Every item but the way home must have been measured. Otherwise a hidden one would be
        // skipped above without notice.
        EXPECT_EQ(areas.size(), HUDItems().size() - 1);
    }
}

}  // namespace
}  // namespace game
