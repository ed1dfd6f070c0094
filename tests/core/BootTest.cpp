/*
 * Boots and ends the whole game, step by step, and checks what can be seen from outside: the log,
 * the saved files, the calls to listeners and the memory in use. An early quit must leave no
 * profile, while a late one tells its listeners before it saves. Initializing a manager belongs to
 * the boot alone.
 */
#include <malloc.h>

#include "BootedGame.h"
#include "core/data/StorageManager.h"
#include "core/log/LogExtension.h"
#include "core/managers/ApplicationBehaviourManager.h"
#include "quests/GameEventManager.h"

namespace game {
namespace {

TEST(Boot, RunsThreePassesOverTheManagersInTheirOrder) {
    BootedGame game;
    ShownLog log({Channel::LoadingImprovements});
    game.Boot();

    std::vector<std::string> expected = {"ApplicationBehaviour Awake", "CreateContext", "Managers create"};
// MANAGERS expands the macro once for each manager, so the expected lines follow its list. All are
// initialized before the first one is post-initialized.
#define LINE(getter, type) expected.push_back("[START] Manager init " #type);
    MANAGERS(LINE)
#undef LINE
#define LINES(getter, type)                                 \
    expected.push_back("[START] Manager post init " #type); \
    expected.push_back("[END] Manager post init " #type);
    MANAGERS(LINES)
#undef LINES
    expected.push_back("Managers finish initialize");

    // The time differs from run to run: "0.12 : CreateContext" is cut to "CreateContext".
    for (std::string& line : log.Lines) {
        const size_t prefix = line.find(" : ");  // the seconds
        ASSERT_NE(prefix, std::string::npos) << line;
        line.erase(0, prefix + 3);
    }
    EXPECT_EQ(log.Lines, expected);
}

TEST(Boot, QuittingDuringItSavesNothing) {
    BootedGame game;
    game.AddBootObject();
    // Stops partway through the boot, when there are no managers yet.
    game.Step(Duration::Milliseconds(400));
    Engine::Quit();
    EXPECT_FALSE(game.Engine->Step());
    EXPECT_EQ(Context::Managers(), nullptr);
    EXPECT_FALSE(std::filesystem::exists(game.DataFolder + "/Profile"));
}

TEST(Boot, QuittingAfterItTellsEverybodyThenSaves) {
    BootedGame game;
    ManagersContexts& managers = game.Boot();
    struct : Ear {
        Ear* Save;
        void Quit() {
            // Saving has to come after QUIT, so that what listeners change is still saved.
            EXPECT_EQ(Save->Heard, 0);
            Hear();
        }
    } quit;
    struct : Tracked {
        void Fail() { throw std::runtime_error("a listener failed"); }
    } failing;
    // Added first, so that its exception comes before the other listener and the saving, neither
    // of which it may prevent.
    managers.ApplicationBehaviourManager->QUIT().Add(on<&decltype(failing)::Fail>(&failing));
    Ear save;
    quit.Save = &save;
    managers.StorageManager->Save().Add(on<&Ear::Hear>(&save));
    managers.ApplicationBehaviourManager->QUIT().Add(on<&decltype(quit)::Quit>(&quit));
    Engine::Quit();
    game.Engine->Step();
    EXPECT_EQ(quit.Heard, 1);
    EXPECT_EQ(save.Heard, 1);
}

TEST(Boot, TwoHundredRestartsLeaveNothingBehind) {
    BootedGame game;
    size_t before = 0;
    for (int i = 0; i < 200; ++i) {
        ManagersContexts& managers = game.Boot();
        EXPECT_TRUE(managers.GameEventManager->Initialized());
        Context::Dispose();
        EXPECT_FALSE(Context::IsInit());
        for (const Ref<SceneObject>& object : Engine::Scenes().RootObjects())
            object->Destroy();
        game.Step();
        // Measured in the 21st round, when what is set up only once is already there. The 179
        // rounds after it may add 20'000 bytes together, about 111 each.
        if (i == 20) before = mallinfo2().uordblks;
    }
    // A few bytes are left of each start: the log keeps the error that there is no launch canvas.
    EXPECT_LE(mallinfo2().uordblks, before + 20'000);
}

TEST(Boot, InitializeIsRefusedOutsideTheBoot) {
    BootedGame game;
    EXPECT_THROW(game.Boot().StorageManager->Initialize(), std::logic_error);
}

}  // namespace
}  // namespace game
