// The window in which the player chooses the look of a building, and the button that leads there.
#include "engine/scene/Template.h"
#include "location/LocationFixture.h"
#include "location/objects/MapObjectStates.h"
#include "location/player/LocationBuildingSkinHandler.h"
#include "location/view/LocationHideModeHandler.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/location/SkinViewComponent.h"
#include "windows/location/WindowReskinBuilding.h"

namespace game {
namespace {

// Plays a location with one worker building raised to its highest default state, and works the
// reskin window for it by invoking clicks on cells and buttons. Open passes the house to the
// window, Choose tries a look on, Apply confirms it, and Look reads from the building's current
// state what it wears now. Choose and Apply reach the window through View, so the tests call Open
// first.
class ReskinWindow : public testing::Test {
protected:
    static constexpr int Bunting = 101, Lanterns = 102;  // for a minute, and for good

    ReskinWindow() {
        game.Play();
        MakeSkinsLastAMinute("Building_Worker_1");
        house = game.Data().TryGet("Building_Worker_1");
        house->UpgradeToState(house->GetMaximumDefaultState(), {}, true);
        for (const GameValue resource : Skins().SkinResourceList())
            Context::Managers()->GameValuesManager->All().Add(resource, 1, true);
    }
    // Game time runs in frames of 50 ms, so Wait(2) makes about 40 steps, and timers and
    // animations pass through the moments in between.
    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.05)
            game.Step(Duration::Milliseconds(50));
    }
    void Open() {
        Windows().Open(WindowType::UI_Window_ReskinBuilding,
                       std::make_shared<WindowReskinBuildingData>(house));
        Wait(2);
    }
    // Cells count from zero: 0 is the building's own look, 1 gives State_101 and 2 gives
    // State_102.
    void Choose(int index) {
        View().Scroller->CellAt(index)->Object().Get<Button>()->CLICK.Invoke();
        game.Step();
    }
    void Apply() {
        View().ApplyButton->CLICK.Invoke();
        Wait(3);
    }

    LocationBuildingSkinHandler& Skins() { return game.Locations().BuildingSkin(); }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    WindowReskinBuildingView& View() {
        return static_cast<WindowReskinBuildingView&>(
            Windows().Provider().TryGet(WindowType::UI_Window_ReskinBuilding)->View());
    }
    std::string Look() { return house->CurrentMapObjectState()->StateName(); }

    PlayedGame game;
    MapObjectBase* house = nullptr;
};

TEST_F(ReskinWindow, KeepsOnlyWhatIsApplied) {
    Open();
    EXPECT_EQ(View().Scroller->LastDataIndex(), 3) << "its own look, two skins, and more to come";
    // The label for the look in use is kept as a yardstick, so the test depends on no wording.
    const std::string inUse = View().ApplyButtonText->Text();
    Choose(2);
    EXPECT_EQ(Look(), "State_102");
    EXPECT_NE(View().ApplyButtonText->Text(), inUse);
    // Closed without Apply, the window must take the tried look off again.
    Windows().CloseAll();
    EXPECT_EQ(Look(), "State_2");

    Open();
    Choose(1);
    Apply();
    EXPECT_EQ(Look(), "State_101");
    EXPECT_EQ(Windows().CurrentType(), WindowType::None);

    // The time of the worn skin runs out while the player tries on another.
    Open();
    EXPECT_EQ(View().ApplyButtonText->Text(), inUse);
    Choose(2);
    // Sixty seconds outlast the worn skin. It leaves the list, so the last index falls from 3 to
    // 2, and the trial of State_102 ends in the default State_2.
    Wait(60);
    EXPECT_EQ(View().Scroller->LastDataIndex(), 2);
    EXPECT_EQ(Look(), "State_2");
    EXPECT_EQ(View().ApplyButtonText->Text(), inUse);
}

TEST_F(ReskinWindow, ShowsABuildingThatWasHidden) {
    const auto isSeen = [this] { return house->CurrentMapObjectState()->Object().IsActive(); };
    // Hide mode takes the house out of sight. The window has to show it while open and hide it
    // again on closing, without leaving the mode.
    game.Locations().HideMode().ChangeState();
    EXPECT_FALSE(isSeen());
    Open();
    EXPECT_TRUE(isSeen());
    Windows().CloseAll();
    EXPECT_FALSE(isSeen());
}

TEST_F(ReskinWindow, IsOpenedByAButtonForBuildingsWithSkins) {
    auto& button =
        *Template::Read(R"({"name": "window", "rect": {}, "SkinViewComponent": {}, "children": [
        {"name": "_skinButton", "rect": {}, "Button": {}}, {"name": "_newSkinNotification", "rect": {}}]})",
                        "test")
             ->Instantiate(&Context::Managers()->UILayersManager->GetLayer(UILayer::WINDOWS).Object())
             .Get<SkinViewComponent>();
    const auto isShown = [&](const char* name) { return button.Object().FindBelow(name)->IsActive(); };
    button.Init(*house, Skins(), Windows());
    EXPECT_TRUE(isShown("_skinButton") && isShown("_newSkinNotification"));
    button.Object().FindBelow("_skinButton")->Get<Button>()->CLICK.Invoke();
    Wait(1);
    EXPECT_EQ(Windows().CurrentType(), WindowType::UI_Window_ReskinBuilding);

    // The same component is bound again, now to a building without skins, and must hide the button
    // it showed before.
    button.Init(*game.Data().TryGet("Building_OrderBoard"), Skins(), Windows());
    EXPECT_FALSE(isShown("_skinButton"));
}

}  // namespace
}  // namespace game
