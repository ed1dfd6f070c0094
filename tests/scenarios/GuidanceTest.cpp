// What the player is shown to do, done with a finger.
#include "location/Finger.h"
#include "location/player/LocationScenarioProgressHandler.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "scenarios/ScenesFixture.h"
#include "scenarios/guidance/GuidanceHands.h"
#include "scenarios/guidance/UserActionMask.h"
#include "ui/UILinkStorageManager.h"

namespace game {
namespace {

class GuidanceTest : public ScenesTest {
protected:
    MapObjectBase& Object(const char* type) { return *game.Data().TryGet(type); }
    template <class T>
    T* OnLayer(UILayer layer) const {
        return managers.UILayersManager->GetLayer(layer).Object().GetInChildren<T>();
    }
    void LookAt(const MapObjectBase& object) {
        finger.LookAt(object);
        finger.Wait(0.3);
    }

    Finger finger{game};
};

TEST_F(GuidanceTest, LetsOnlyTheRightTapThrough) {
    MapObjectBase& target = Object("Building_Craft_1");
    LookAt(target);
    for (const ScenarioType type : {ScenarioType::Default, ScenarioType::SoftTutorial}) {
        Play(
            R"([[{"Tap": "@Building_Craft_1"}, {"Hint": "A", "By": "Borlo"}, {"Arrow": "@Building_Craft_1"}]])",
            type);
        finger.Wait(0.2);
        ASSERT_TRUE(OnLayer<UserActionMaskView>(UILayer::POPUP));
        finger.Tap({20, 20});
        finger.Tap(Finger::On(target) + Vec2{300, 0});
        EXPECT_TRUE(IsPlaying());
        EXPECT_EQ(managers.WindowsManager->CurrentType(), WindowType::None);
        finger.Tap(Finger::On(target));
        EXPECT_EQ(managers.WindowsManager->CurrentType(), WindowType::UI_Window_UpgradeMapObject);
        managers.WindowsManager->CloseAll();
        ExpectFree();
    }
}

TEST_F(GuidanceTest, LeavesNothingBehindWhenItIsCutShort) {
    LookAt(Object("Building_Craft_1"));
    for (const char* act : {R"({"Tap": "@Building_Craft_1"})", R"({"Tap": true})", R"({"Tap": "18,20"})",
                            R"({"Tap": "Window_Craft_Close_Button"})", R"({"Hold": "@Building_Craft_1"})",
                            R"({"Craft": true})", R"({"Build": true})", R"({"Harvest": ["@Field_1 5,20"]})",
                            R"({"Plant": ["@Field_1 5,20"]})", R"({"Collect": "@Building_Craft_1"})"}) {
        Play("[[" + std::string(act) + R"(, {"Hint": "A", "By": "Borlo"}]])", ScenarioType::SoftTutorial);
        finger.Wait(0.2);
        director.TrySkipScenario();
        SCOPED_TRACE(act);
        ExpectFree();
    }
}

TEST_F(GuidanceTest, LeadsOverTheFields) {
    const auto fields = [&] {
        std::vector<MapObjectBase*> all;
        for (const Ref<MapObjectBase>& field : game.Data().MapFieldPool().All())
            all.push_back(field.Get());
        return all;
    }();
    LookAt(*fields[0]);
    Play(R"([[{"Tap": "@Field_1 5,20"}, {"Hint": "A", "By": "Marlen"}],
             {"Plant": ["@Field_1 5,20", "@Field_1 7,20", "@Field_1 5,18"]}])");
    finger.Wait(0.2);
    finger.Tap(Finger::On(Object("Field_1")));
}

}  // namespace
}  // namespace game
