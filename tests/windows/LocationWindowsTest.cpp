// The windows of map objects, operated by the finger in a location.
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiRect.h"
#include "location/LocationFixture.h"
#include "location/LocationSaveDataHandler.h"
#include "location/paths/CharactersPathBuilder.h"
#include "location/paths/LocationPathHandler.h"
#include "mapobjects/MapObjectWindowsData.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/location/WindowEditorMap.h"

namespace game {
namespace {

class LocationWindows : public testing::Test {
protected:
    LocationWindows() {
        game.Play();
        for (const Ref<MapObjectBase>& debris : game.Data().MapDebrisPool().All())
            debris->UpgradeToState(50);
        home = FindPlace({});
        object = game.Data().CreateAndApplyNewMapObject("Decor_2001", home, 0, false);
        away = FindPlace(home + Vec3(4, 0));
    }
    CharactersPathBuilder& Grid() { return game.Locations().Path().CharactersPath(); }
    Vec3 FindPlace(Vec3 from) {
        for (int i = int(from.Y) * 40 + int(from.X); i < 1600; ++i) {
            const Vec3 at{float(i % 40), float(i / 40)};
            if (Grid().MapObjectOnGridCanPut(at, {3, 3, 1})) return at;
        }
        ADD_FAILURE() << "there is no room";
        return {};
    }
    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.016)
            game.Step();
    }
    // Holds the object for so long after the ring has appeared.
    void Hold(double seconds) {
        Engine::Input().Press({200, 200});
        game.Step();
        Windows().Open(WindowType::UI_Window_ArrowHoldMapObject,
                       std::make_shared<WindowArrowHoldMapObjectData>(object));
        Wait(seconds);
        Engine::Input().Release({200, 200});
        Wait(1);
    }
    void Tap(const Component& control) {
        const SceneObject& target = control.Object();
        const Vec2 at = Camera::Ui().WorldToScreen(target.ToWorld(target.Rectangle()->Area().Center()));
        Engine::Input().Press(at);
        game.Step();
        Engine::Input().Release(at);
        Wait(0.5);
    }
    WindowsManager& Windows() { return *Context::Managers()->WindowsManager; }
    bool IsEditing() { return Windows().CurrentType() == WindowType::UI_Window_EditorMap; }
    WindowEditorMapView& Editor() {
        return static_cast<WindowEditorMapView&>(
            Windows().Provider().TryGet(WindowType::UI_Window_EditorMap)->View());
    }

    PlayedGame game;
    Vec3 home, away;
    MapObjectBase* object = nullptr;
};

TEST_F(LocationWindows, AnObjectThatIsHeldCanBeMoved) {
    Hold(0.7);
    EXPECT_FALSE(IsEditing());

    Hold(1.2);
    ASSERT_TRUE(IsEditing());
    object->EditMapObjectMove(away);
    Tap(*Editor().CancelButton);
    EXPECT_FALSE(IsEditing());
    EXPECT_EQ(object->Position(), home);

    Hold(1.2);
    ASSERT_TRUE(IsEditing());
    object->EditMapObjectMove({0, 0});
    Tap(*Editor().ApplyButton);
    EXPECT_TRUE(IsEditing()) << "there is no room for it";
    object->EditMapObjectMove(away);
    Tap(*Editor().RotateButton);
    Tap(*Editor().ApplyButton);
    EXPECT_FALSE(IsEditing());

    const Guid id = object->Id();
    game.Reload();
    EXPECT_EQ(game.Data().TryGet(id)->Position(), away);
    EXPECT_TRUE(game.Data().TryGet(id)->Flip());
}

}  // namespace
}  // namespace game
