/*
 * Runs the whole game through its states and writes down what the state manager announces, so that
 * tests can compare the order of the steps as text. The fixture loads the start scene, removes the
 * launch view and listens to the manager's events. A restart replaces all managers, so after one
 * the test has to go through AwaitRestart, which waits for the old ones to go and then subscribes
 * to the new. The last test repeats the full circle and compares objects and memory.
 */
#include <malloc.h>

#include "BootedGame.h"
#include "app/launch/LaunchViews.h"
#include "content/LocalesManager.h"
#include "core/data/ConstPath.h"
#include "core/device/PlayerPrefsManager.h"
#include "core/states/GameStateManager.h"
#include "engine/base/Files.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/SDK.h"
#include "ui/HUDManager.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

// The whole game from its start scene on, without the launch screen, whose flow changes the states itself.
class GameStateTest : public testing::Test, public Tracked {
protected:
    // Without a location, which takes its time.
    explicit GameStateTest(const char* downloads = "") : game(BootedGame::OwnFolder(), downloads) {
        Engine::Scenes().Load("Startup", LoadMode::Single);
        AwaitBoot();
    }

    ManagersContexts& Managers() { return *Context::Managers(); }
    GameStateManager& States() { return *Managers().GameStateManager; }

    void AwaitBoot() {
        StepUntil([] { return Engine::Scenes().FindComponent<LaunchView>() != nullptr; });
        // Destroyed as soon as it appears, before its own flow can change a state and mix its
        // steps into the record.
        Engine::Scenes().FindComponent<LaunchView>()->Destroy();
        StepUntil([] { return Context::Managers() != nullptr; });
        GameStateManager& states = States();
        // The state manager is new after each boot, so the listeners are added here and not once
        // in the constructor.
        states.ON_RELOAD().Add(on<&GameStateTest::OnReload>(this));
        states.START_STATE_CHANGE().Add(on<&GameStateTest::OnStart>(this));
        states.ON_TRANSITION().Add(on<&GameStateTest::OnTransition>(this));
        states.TRANSITION_ACTION_IS_REQUIRED().Add(on<&GameStateTest::OnActionIsRequired>(this));
        states.STATE_CHANGED().Add(on<&GameStateTest::OnChanged>(this));
        states.SPLASH_SCREEN_HIDED().Add(on<&GameStateTest::OnSplashHided>(this));
    }
    template <class Condition>
    void StepUntil(Condition&& condition) {
        // The condition is looked at before each step, so one that holds already costs no step.
        // After 1000 steps the wait is given up and the record so far is shown.
        for (int i = 0; i < 1000 && !condition(); ++i)
            game.Step();
        // A fatal assertion returns from this helper alone; the calling test goes on.
        ASSERT_TRUE(condition()) << told;
    }
    void Settle() {
        // A fixed number of steps, without a condition, so that steps nobody expects would show in
        // the record as well.
        for (int i = 0; i < 200; ++i)
            game.Step();
    }
    // Until the next managers are there.
    void AwaitRestart() {
        // The old managers are still there right after a restart is asked for. Waiting for them to
        // go first keeps AwaitBoot from subscribing to those.
        StepUntil([] { return !Context::Managers(); });
        AwaitBoot();
    }

    void Tell(std::string_view what, const GameState& state) {
        told += Format("{0} {1}\n", what, state.Name());
    }
    void OnReload(GameState state) { Tell("reload", state); }
    void OnStart(GameState state) { Tell("start", state); }
    void OnTransition(GameState, GameState to) { Tell("transition", to); }
    void OnActionIsRequired(GameState, GameState to) { Tell("load", to); }
    void OnChanged(GameState state) { Tell("changed", state); }
    void OnSplashHided() { told += "hidden\n"; }

    BootedGame game;
    std::string told;
};

TEST_F(GameStateTest, LeadsFromTheStartIntoPlayAndThroughAReload) {
    // This is the current state already, so nothing is announced.
    States().SetCurrent(GameState::Initialization);
    EXPECT_EQ(told, "");
    States().SetCurrent(GameState::Startup);
    EXPECT_TRUE(States().Transitioning());
    Settle();
    EXPECT_FALSE(States().Transitioning());
    // On the way into STARTUP the loading is asked for after the change; in the reload further
    // down it comes before.
    EXPECT_EQ(told, "start STARTUP\ntransition STARTUP\nchanged STARTUP\nload STARTUP\n");
    EXPECT_TRUE(Engine::Scenes().IsLoaded("Startup"));
    EXPECT_EQ(Engine::Scenes().Active(), "Renovation");

    told.clear();
    States().SetCurrent(GameState::Renovation);
    // Entering play needs no steps in between: all of it is announced within the call.
    EXPECT_EQ(told, "start RENOVATION\ntransition RENOVATION\nhidden\nchanged RENOVATION\n");

    told.clear();
    // Goes into the active scene, so the Ref becomes empty when the reload takes that scene away.
    const Ref<SceneObject> old = &Engine::Scenes().AddObject("part of the old location");
    States().Reload();
    States().Reload();  // takes the first one's place
    Settle();
    // Both reloads announce their start, but the loading, the change and the end of the splash
    // screen come once, for the second.
    EXPECT_EQ(told,
              "reload RENOVATION\nstart RENOVATION\ntransition RENOVATION\n"
              "reload RENOVATION\nstart RENOVATION\ntransition RENOVATION\n"
              "load RENOVATION\nchanged RENOVATION\nhidden\n");
    EXPECT_FALSE(old);
}

TEST_F(GameStateTest, AChangeThatIsNotPossibleIsAnErrorAndDoesNotHoldTheGame) {
    ShownLog log({Channel::Exceptions});
    States().SetCurrent(GameState::Restart);
    // The refused change has announced its start, so a closing "changed" follows with the state
    // that was kept.
    EXPECT_EQ(told, "start RESTART\nchanged INITIALIZATION\n");
    // Asserted, as the next line reads the first entry.
    ASSERT_EQ(log.Lines.size(), 1);
    EXPECT_TRUE(log.Lines[0].ends_with(
        "Attempted for unhandled state transition. From state : INITIALIZATION. To state : RESTART."));
}

TEST_F(GameStateTest, AResetForgetsTheProgressAndNothingElse) {
    const std::string profile = ConstPath::APPLICATION() + "/Profile/General.json";
    Managers().PlayerPrefsManager->FirstLaunch().SetFirstLaunch();
    Managers().PlayerPrefsManager->PrivacyPolicy().SetPrivacyPolicyVersion(3);
    Managers().PlayerPrefsManager->UserOlderThirteen().SetUserOlderThirteen(false);
    WriteFile(profile, "old");
    WriteFile(ConstPath::APPLICATION() + "/Library/DesignModel.json", "{}");

    States().SetCurrent(GameState::Reset);
    // A second request before the first is carried out must not lead to a second boot, which the
    // count at the end checks.
    States().SetCurrent(GameState::Reset);
    EXPECT_EQ(States().Current(), GameState::Initialization);
    EXPECT_EQ(told, "start RESET\nstart RESET\n");
    AwaitRestart();
    // Holds both when the file is gone and when the new start has written another one.
    EXPECT_NE(ReadFile(profile), "old");
    EXPECT_TRUE(ReadFile(ConstPath::APPLICATION() + "/Library/DesignModel.json"));
    EXPECT_TRUE(Managers().PlayerPrefsManager->FirstLaunch().IsFirstLaunch());
    EXPECT_EQ(Managers().PlayerPrefsManager->PrivacyPolicy().LastPrivacyPolicyVersion(), 3);
    EXPECT_FALSE(Managers().PlayerPrefsManager->UserOlderThirteen().GetUserOlderThirteen());

    int boots = 0;
    for (const Ref<SceneObject>& object : Engine::Scenes().RootObjects())
        boots += object->Name() == "Application";
    EXPECT_EQ(boots, 1);
}

TEST_F(GameStateTest, AJourneyDoesNotHoldUpARestart) {
    for (const GameState& state : {GameState::Restart, GameState::Reset}) {
        States().SetCurrent(GameState::Startup);
        Settle();
        States().SetCurrent(GameState::Renovation);
        // Asked for right after entering play. If the reload that follows held it up, the managers
        // would never go and AwaitRestart would fail after its 1000 steps.
        States().SetCurrent(state);
        States().Reload();  // a last tap begins a journey, as the finger was on a hatch already
        AwaitRestart();
    }
}

size_t UsedMemory() {
    const struct mallinfo2 info = mallinfo2();
    // mallinfo2 is particular to glibc. Its fields are size_t, so the sum does not overflow beyond
    // 2 GB as the int fields of mallinfo would.
    return info.uordblks + info.hblkhd;  // large blocks are counted apart
}

class GameWithLocationTest : public GameStateTest {
protected:
    // With all content there is a location to load and leave, which the tests above do without.
    GameWithLocationTest() : GameStateTest(BootedGame::AllContent) {}
};

TEST_F(GameWithLocationTest, TwoHundredRestartsAndChangesOfLanguageLeaveNothingBehind) {
    // A server that somebody runs here must not answer: the certificates are read then, and stay in memory.
    Ambercrest::Config::Apply(Json::Object{{"hosts", Json::Object{{"registration", ""}}}});
    Ambercrest::SDK::Start();  // before it starts, it keeps all that it is told
    size_t objects = 0, memory = 0;
    for (int i = 0; i < 200; ++i) {
        States().SetCurrent(GameState::Startup);
        // Waits for the exact end of the record, as entering play has to come after the loading
        // was asked for.
        StepUntil([&] { return told.ends_with("load STARTUP\n"); });
        States().SetCurrent(GameState::Renovation);
        ASSERT_NE(Managers().HUDManager->Item(HUDItem::MainHUDEnergy), nullptr);
        // Also keeps the record from growing over the rounds, which would count as used memory.
        told.clear();
        // Alternates between two languages, starting with Russian.
        Managers().LocalesManager->SetLanguage(i % 2 ? "English" : "Russian");
        States().Reload();
        StepUntil([&] { return told.ends_with("hidden\n"); });
        States().SetCurrent(GameState::Restart);
        AwaitRestart();
        // Measured after a restart, at the same point of the round as the final values.
        if (i == 100) {  // the log keeps its last lines, and is full by then
            objects = Engine::Scenes().RootObjects().size();
            memory = UsedMemory();
        }
    }
    EXPECT_EQ(Engine::Scenes().RootObjects().size(), objects);
    // 99 rounds lie between the two measurements, so 20,000 bytes allow about 202 a round. A leak
    // of 203 bytes in each would give 20,097 and fail.
    EXPECT_LE(UsedMemory(), memory + 20'000);
}

}  // namespace
}  // namespace game
