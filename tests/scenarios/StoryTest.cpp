// All scenes of the story, played by a finger that does what the screen tells it.
#include <filesystem>

#include "location/Finger.h"
#include "mapobjects/production/MapObjectBuildingCraft.h"
#include "scenarios/ScenarioLoader.h"
#include "scenarios/ScenesFixture.h"
#include "scenarios/guidance/GuidanceHands.h"
#include "scenarios/guidance/UserActionMask.h"
#include "ui/UILinkStorageManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/dialogue/WindowDialogue.h"

namespace game {
namespace {

class StoryTest : public ScenesTest {
protected:
    template <class T>
    T* Shown() const {
        return managers.UILayersManager->GetLayer(UILayer::POPUP).Object().GetInChildren<T>();
    }
    const Component* Control(UILinkKey key) const {
        const Component* control = managers.UILinkStorageManager->Get(key);
        return control && control->IsActive() ? control : nullptr;
    }

    // What somebody does who only looks at the screen.
    void Act() {
        if (managers.WindowsManager->CurrentType() == WindowType::UI_Window_Dialogue) {
            auto& view = static_cast<WindowDialogueView&>(
                managers.WindowsManager->Provider().TryGet(WindowType::UI_Window_Dialogue)->View());
            finger.Tap(Finger::On(skips ? static_cast<Component&>(*view.SkipButton) : *view.NextArea));
        } else if (const auto* mask = Shown<UserActionMaskView>()) {
            finger.Wait(0.1);
            finger.Tap(Finger::On(*mask->Object().FindBelow("_draggableMaskImage")));
        } else if (Shown<DragHandView>()) {
            Drag();
        } else {
            finger.Wait(0.5);
        }
    }
    void Drag() {
        using enum UILinkKey;
        std::vector<Vec2> way;
        if (const Component* product = Control(Window_Craft_MovableObject)) {
            way = {Finger::On(*product),
                   Finger::On(*managers.UILinkStorageManager->Get(Window_Craft_CraftSlot))};
        } else {
            const Component* tool = Control(Window_HarvestReap_MovableObject);
            if (!tool) tool = Control(Window_PlantContainer_MovableObject);
            if (!tool) return finger.Wait(0.5);
            way = {Finger::On(*tool), Finger::On(*tool) + Vec2{0, 120}};
            for (const Ref<MapObjectBase>& field : game.Data().MapFieldPool().All())
                way.push_back(Finger::On(*field));
        }
        finger.Drag(way);
    }

    void PlayScene(LocationType location, int id) {
        SCOPED_TRACE(Scenario::FileName(location, id));
        director.Run(location, id);
        EXPECT_TRUE(IsPlaying());
        for (int i = 0; i < 200 && IsPlaying(); ++i)
            Act();
        if (IsPlaying()) ADD_FAILURE() << "it ended at " << log.Lines.back();
        finger.Wait(3);  // until what was earned has arrived
        managers.WindowsManager->CloseAll();
        ExpectFree();
    }

    ShownLog log{Channel::Scenario};
    Finger finger{game};
    bool skips = false;
};

TEST_F(StoryTest, IsPlayedByWhoeverLooksAtTheScreen) {
    using enum LocationType;
    AllGameValuesHandler& values = managers.GameValuesManager->All();
    PlayedGame::LogIn();  // gives what everybody begins with
    for (const bool quickly : {false, true}) {
        skips = quickly;
        PlayScene(Location_01, 1);
        if (quickly) break;
        PlayScene(Location_01, 6);
        EXPECT_EQ(values.Get(GameValue::Resource_2001), 8);
    }
    game.Data().TryGet("Building_Craft_1")->UpgradeToState(2, {}, true);
    values.Add(GameValue::Resource_1001, 4, true);
    for (const bool quickly : {false, true}) {
        skips = quickly;
        PlayScene(Location_01, 2);
        for (const int id : {102, 103, 3, 25, 4, 5, 7, 8})
            PlayScene(Location_01, id);
        for (const int id : {1, 2})
            PlayScene(Location_02, id);
        PlayScene(Location_03, 1);
    }
}

}  // namespace
}  // namespace game
