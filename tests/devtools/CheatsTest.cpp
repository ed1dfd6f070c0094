// What developers give themselves in the cheats window, by its real buttons.
#include "devtools/cheats/WindowCheats.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Frame.h"
#include "engine/ui/UiRect.h"
#include "location/LocationFixture.h"
#include "location/player/LocationManagementHandler.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"

namespace game {
namespace {

// Starts each test in a played game with the cheats window open. Amounts are set in the fields
// directly, while buttons are pressed through the input at their place on the screen.
class CheatsTest : public testing::Test {
protected:
    CheatsTest() {
        game.Play();
        Open();
    }
    // The time scale belongs to the engine and not to this game, so a test that changed it would
    // speed up those that follow.
    ~CheatsTest() override { Engine::Frame().SetTimeScale(1); }

    void Open() {
        Context::Managers()->WindowsManager->Open(WindowType::UI_Window_CheatsPanel);
        // Gives the window time to open before a test looks for its buttons.
        for (int i = 0; i < 60; ++i)
            game.Step();
    }
    // Needs the window to be open, since the result of TryGet is used unchecked.
    WindowCheatsView& View() {
        WindowsProvider& provider = Context::Managers()->WindowsManager->Provider();
        return static_cast<WindowCheatsView&>(provider.TryGet(WindowType::UI_Window_CheatsPanel)->View());
    }
    // Without a name the row itself is the button. The centre of the target is turned into a point
    // on the screen, so the press takes the same way as a player's. Press and release get a frame
    // each.
    void Press(const Component& row, std::string_view button = {}) {
        const SceneObject& target = button.empty() ? row.Object() : *row.Object().FindBelow(button);
        const Vec2 at = Camera::Ui().WorldToScreen(target.ToWorld(target.Rectangle()->Area().Center()));
        Engine::Input().Press(at);
        game.Step();
        Engine::Input().Release(at);
        game.Step();
    }
    static void Enter(const Component& row, int amount) {
        row.Object().FindBelow("_amount")->Get<NumberField>()->SetValue(amount);
    }
    static int Has(GameValue value) { return Context::Managers()->GameValuesManager->All().Get(value); }

    PlayedGame game;
};

TEST_F(CheatsTest, GiveAndTakeResourcesAndLevels) {
    const Ref<CheatRow> gems =
        *std::ranges::find(View().Values, "Hard", [](const auto& row) { return row->Value(); });
    const int before = Has(GameValue::Hard);
    // Twice 40 added and once 40 removed leaves 40 more than before.
    Enter(*gems, 40);
    Press(*gems, "_add");
    Press(*gems, "_add");
    Press(*gems, "_remove");
    EXPECT_EQ(Has(GameValue::Hard), before + 40);

    // The level is set, not added to: it goes down from 12 to 3, and a second 3 changes nothing.
    for (const int level : {12, 3, 3}) {
        Enter(*View().Level, level);
        Press(*View().Level, "_add");
        EXPECT_EQ(Has(GameValue::Level), level);
    }

    // The first two are spellings of one resource and together bring it to 200; the last names no
    // resource and must be ignored.
    for (const char* type : {"Resource_3001", "3001", "nothing"}) {
        View().ResourceType->SetText(type);
        Press(*View().Resource, "_add");
    }
    EXPECT_EQ(Has(GameValue::Resource_3001), 200);

    Press(*View().Collection, "_add");
    const auto& collections =
        Context::Managers()->DesignModelManager->GameObjectsSettings.Settings()->Collections;
    for (const Link<Resource>& resource : collections.front()->Resources)
        EXPECT_EQ(Has(GameValueOf(resource->AssetName)), 1) << resource->AssetName;

    const Ref<CheatRow> experience =
        *std::ranges::find(View().Values, "XP", [](const auto& row) { return row->Value(); });
    // The largest amount the field can hold must still raise the level, and not overflow on the
    // way.
    Enter(*experience, std::numeric_limits<int>::max());
    Press(*experience, "_add");
    EXPECT_GT(Has(GameValue::Level), 100);
}

TEST_F(CheatsTest, SetTheTimeScaleAndOpenIslandsAndFog) {
    View().TimeScale->SetValue(10);
    EXPECT_EQ(Engine::Frame().TimeScale(), 10);

    LocationManagementHandler& locations = game.Locations().Management();
    // The choices count from 0, so 1 stands for Location_02.
    View().Locations->SetValue(1);
    Press(*View().OpenLocation);
    EXPECT_TRUE(locations.OpenLocation(LocationType::Location_02));

    // Looks for a cell still under fog before the button is pressed. If there were none, the last
    // check would prove nothing, so (-1, -1) stops the test.
    const Vec2Int hidden = [&] {
        for (int x = 0; x < 100; ++x)
            for (int y = 0; y < 100; ++y)
                if (!game.Locations().Zones().Cells().IsOpen({x, y})) return Vec2Int{x, y};
        return Vec2Int{-1, -1};
    }();
    ASSERT_NE(hidden, (Vec2Int{-1, -1}));
    Press(*View().OpenFog);
    EXPECT_TRUE(game.Locations().Zones().Cells().IsOpen(hidden));
}

}  // namespace
}  // namespace game
