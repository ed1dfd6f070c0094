#include <cmath>

#include "engine/animation/Figure.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ToolFolder.h"
#include "engine/scene/Scenes.h"
#include "location/Finger.h"
#include "location/orders/LocationDeliveryHandler.h"
#include "location/walking/WalkingFigure.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/finds/MapObjectRescueWheel.h"
#include "support/TestFolder.h"
#include "ui/tooltips/DebrisTooltip.h"

namespace game {
namespace {

// What designers may write into the templates of things, though the game's own leave it out.
TEST(TemplateValues, ChangeWhatThingsDo) {
    const TestFolder changed;
    std::filesystem::create_directories(changed / "Prefab");
    PlayedGame game;
    game.Play();
    for (const Ref<MapObjectBase>& debris : game.Data().MapDebrisPool().All())
        debris->UpgradeToState(50);
    const auto put = [&](const std::string& type, const Vec3& place, const char* values) -> MapObjectBase& {
        const std::string file = "Prefab/QV_Loc_" + type + ".json";
        std::string text = ReadFile(BUILD_FOLDER "/assets/" + file).value();
        WriteFile(changed / file, text.insert(text.find("\"_type\""), values));
        ToolFolder::Path = changed.Path;
        Engine::Assets().Forget([&](std::string_view asset) { return asset.ends_with(file); });
        MapObjectBase* object = game.Data().CreateAndApplyNewMapObject(type, place, 0, false);
        ToolFolder::Path.clear();
        return *object;
    };

    const MapObjectBase& worker =
        put("OrderBoardWorker_1", {16, 16}, R"("_appearAnimation": "Sad", "_idleAnimation": [["Talk"]], )");
    const Figure& figure = *worker.Object().GetInChildren<Figure>();
    EXPECT_EQ(figure.Playing(), "Sad");
    game.Step(Duration::Seconds(figure.Length("Sad") + 0.1));
    EXPECT_EQ(figure.Playing(), "Talk");

    const Figure& captain =
        *put("DeliveryWorker_1", {12, 16}, R"("_emptyAnimation": "Sad", )").Object().GetInChildren<Figure>();
    game.Locations().Delivery().PostInit();
    game.Locations().Delivery().CompleteDeliveryManual();
    game.Step(Duration::Seconds(captain.Length("Celebrate") + 0.1));
    EXPECT_EQ(captain.Playing(), "Sad") << "the airship is away";

    const MapObjectBase& tree = put("PlantTree_1", {12, 20}, "");
    tree.Object().FindBelow("Top")->Parent()->AddChild("_pivotTooltip").SetLocalPosition({0, 7});
    EXPECT_EQ(tree.GetTooltipPosition(), tree.Object().ToWorld({0, 7}));

    const auto& wheel = dynamic_cast<MapObjectRescueWheel&>(
        put("RescueWheel_5001", {20, 12}, R"("_centerPosition": "_skinNode", "_zoomPercent": 0.6, )"));
    EXPECT_EQ(wheel.GetCenterPosition(), wheel.Object().WorldPosition());
    EXPECT_EQ(wheel.ZoomPercent(), 0.6f);

    auto& stone = dynamic_cast<MapObjectDebris&>(
        put("Debris_Stone_S_1", {16, 20}, R"("_pivotBottomTooltip": "_tooltipPivot", )"));
    Camera::Main()->Object().SetWorldPosition(stone.GetTooltipPosition().XY() -
                                              Vec2{0, Camera::Main()->View().Height * 0.45f});
    stone.ShowHintTooltip();
    const auto* cloud = Engine::Scenes().FindComponent<DebrisTooltipMediator>();
    EXPECT_NEAR(cloud->Object().WorldPosition().Y, cloud->Target()->Y, 0.2f) << "though the HUD is there";

    const MapObjectBase& animal =
        put("Animal_3", {16, 12}, R"("_buildingType": "Building_Craft_8", "_canMoveDiagonally": false, )");
    const MapObjectBase* home =
        game.Data().CreateAndApplyNewMapObject("Building_Craft_8", {24, 12}, 2, false);
    for (int i = 0; i < 20000; ++i) {
        game.Step();
        const Vec3 at = animal.Position();
        ASSERT_LT(std::abs((at.X - std::round(at.X)) * (at.Y - std::round(at.Y))), 0.001f);
    }
    EXPECT_LE((animal.Position() - home->Position()).Length(), 6);
}

TEST(TemplateValues, MayDifferForEachDirection) {
    const BootedGame game;
    const auto source = Template::Read(R"({
        "WalkingFigure": {"_idleAnimation": [["Idle"]], "_idleAnimationDownRight": [["Wave"]]},
        "children": [{"Figure": {"model": "Figures/Character_Borlo"}}]})",
                                       "test");
    auto& walker = *source->Instantiate().Get<WalkingFigure>();
    const auto idle = [&](MovementDirection direction) {
        walker.ChangeDirection(direction);
        walker.PlayIdle();
        return walker.Object().GetInChildren<Figure>()->Playing();
    };
    EXPECT_EQ(idle(MovementDirection::DownRight), "DownRight/DownRight_Wave");
    EXPECT_EQ(idle(MovementDirection::DownLeft), "DownRight/DownRight_Wave") << "the mirror image";
    EXPECT_EQ(idle(MovementDirection::Left), "Right/Right_Idle");
}

}  // namespace
}  // namespace game
