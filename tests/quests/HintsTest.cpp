// The way to what quests ask for, and what the player gets for them.

#include <gtest/gtest.h>

#include <set>

#include "characters/LocationCharacterHandler.h"
#include "engine/animation/Figure.h"
#include "engine/assets/Assets.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Control.h"
#include "engine/ui/UiRect.h"
#include "location/Finger.h"
#include "location/LocationFixture.h"
#include "location/input/LocationInputHandler.h"
#include "location/loading/LocationConfigHandler.h"
#include "location/player/LocationManagementHandler.h"
#include "location/player/LocationSaveManager.h"
#include "location/zones/LocationZonesCells.h"
#include "location/zones/LocationZonesHandler.h"
#include "location/zones/LocationZonesTriggers.h"
#include "mapobjects/LocationMapObjectSettingsHandler.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/farm/MapObjectFieldBase.h"
#include "quests/QuestManager.h"
#include "quests/QuestProgressDataHandler.h"
#include "quests/hints/LocationFogHintHandler.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "quests/hints/MapReach.h"
#include "quests/records/QuestTaskProgress.h"
#include "scenarios/ScenarioTriggerPredictionContainer.h"
#include "scenarios/TriggersManager.h"
#include "ui/TooltipManager.h"
#include "ui/UILayersManager.h"
#include "ui/UILinkStorageManager.h"
#include "ui/WindowsManager.h"
#include "ui/windows/WindowsProvider.h"
#include "windows/data/WindowMainMapData.h"
#include "windows/market/WindowMarket.h"
#include "windows/quests/WindowQuestCards.h"
#include "windows/quests/WindowQuestDescriptions.h"

namespace game {
namespace {

// Gives each test a game in play and short ways to its managers. The helpers ask the context again
// on each call and keep no pointers. Hints work over time, as the camera moves and windows open,
// so tests give an order, let the game run with Wait and then look at the arrow or the current
// window.
class HintsTest : public testing::Test {
protected:
    HintsTest() { game.Play(); }

    // Steps in slices of 0.05 seconds rather than in one leap, so that whatever takes time goes
    // through its states in between. Wait(4) makes about 80 steps.
    void Wait(double seconds) {
        for (double time = 0; time < seconds; time += 0.05)
            game.Step(Duration::Seconds(0.05));
    }
    // Aims at a place and not at an object: the centre of the control's rectangle becomes a point
    // on the screen, and the input does the rest. Press and release get a step each, so that the
    // game sees one after the other.
    void Tap(const Component& control) {
        const SceneObject& object = control.Object();
        const Vec2 at = Camera::Ui().WorldToScreen(object.ToWorld(object.Rectangle()->Area().Center()));
        Engine::Input().Press(at);
        game.Step();
        Engine::Input().Release(at);
        game.Step();
    }
    const Component& Link(UILinkKey key) {
        const Component* control = Managers().UILinkStorageManager->Get(key);
        // The result is a reference, so a missing control has to throw. The test then fails with
        // this message instead of crashing in Tap.
        if (!control) throw std::runtime_error("the control is not there");
        return *control;
    }

    ManagersContexts& Managers() { return *Context::Managers(); }
    LocationHintHandler& Hint() { return game.Locations().Hint(); }
    // Any tooltip counts, whether it points at a map object or at a button, or is the bubble of
    // the hero. Tests that care about the target ask TooltipHint for it.
    bool IsPointing() { return Managers().TooltipManager->IsTooltipsExist(); }
    WindowsManager& Windows() { return *Managers().WindowsManager; }
    QuestProgressDataHandler& Progress() { return Managers().QuestManager->QuestProgressData(); }

    PlayedGame game;
};

}  // namespace

TEST_F(HintsTest, LeadToWhateverTheStoryAsksForAtHome) {
    const auto quests = Engine::Assets().Resource<QuestConfigurations>("QV_Quest_Location_01");
    ASSERT_TRUE(quests);
    for (const QuestConfigData& quest : quests->Quests) {
        for (const std::shared_ptr<QuestTask>& task : quest.Tasks) {
            // Takes away what the previous task left, so that an old arrow can't pass for the
            // answer to this one.
            Managers().TooltipManager->CloseAllTooltips();
            Hint().UseHint(*MakeTaskProgress(task));
            Wait(6);
            // Tasks differ in where they lead, so an arrow and an open window both count. A
            // failure doesn't end the loop, and the message tells which quest and task it was.
            EXPECT_TRUE(IsPointing() || Windows().CurrentType() != WindowType::None)
                << quest.QuestID << " task " << task->Order;
            Windows().CloseAll();
            Wait(0.5);
        }
    }
}

// A tap where the arrow points has to hit what is meant, with or without a bubble, even if it is half hidden.
TEST_F(HintsTest, PointWhereATapReachesWhatTheyMean) {
    PlayedGame::SetLevel(12);
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    Wait(2);
    int checked = 0;
    const auto all = game.Data().World().GetAllInChildren<MapObjectBase>();
    // The objects are copied into Refs because the game runs on inside the loop. A plain pointer
    // would dangle if one of them went away, while a Ref can be checked first.
    for (const Ref<MapObjectBase>& object : std::vector<Ref<MapObjectBase>>(all.begin(), all.end())) {
        if (!object || !object->Interactable() || !object->IsUnfinished()) continue;
        // Puts the camera halfway between the origin of the world and the place of the tooltip:
        // for a tooltip at (20, 10) it looks at (10, 5). So the objects are not all checked in the
        // middle of the screen, but also towards its edges.
        Camera::Main()->Object().SetWorldPosition(
            (object->GetTooltipPosition() + object->Object().WorldPosition()).XY() * 0.5f);
        Wait(0.1);
        const MapReach reach = ReachOf(*object);
        if (!reach.Point) continue;  // the hint leads to what covers it
        Hint().TooltipHint().ShowResourceTooltip(*object);
        Wait(0.05);
        const auto& layer = Managers().UILayersManager->GetLayer(UILayer::TOOLTIP).Object();
        const auto* arrow = layer.GetInChildren<TooltipMediator>();
        ASSERT_TRUE(arrow);
        // The root of the arrow marks its tip. The picture below it moves on its own, which is why
        // the two are compared further down.
        const Vec2 tip = Camera::Ui().WorldToScreen(arrow->Object().WorldPosition().XY());
        if (!reach.IsTipFree) {
            Wait(0.3);
            // Y grows upwards on the screen. The picture may rise above the tip while it nods, but
            // not sink below it when only the tip's own place is free.
            const Vec3 nodding = arrow->Object().FindBelow("picture")->WorldPosition();
            EXPECT_GE(Camera::Ui().WorldToScreen(nodding.XY()).Y, tip.Y)
                << object->Type() << ": it dips into what hides the rest";
        }
        Hint().TooltipHint().CloseHintTooltip();
        // Most fingers come down a little below the tip.
        for (int below = reach.IsTipFree ? 11 : 0; below >= 0; --below) {
            // With a free tip this runs 12 times, from 11 pixels below the tip up to the tip
            // itself. Otherwise only the tip is checked, since what hides the rest of the object
            // begins below it.
            const auto hits = Engine::Input().RaycastAll(tip - Vec2{0, float(below)});
            ASSERT_FALSE(hits.empty()) << object->Type();
            const auto* bubble = hits.front()->GetInParents<TooltipMediator>();
            // The topmost hit decides. If it is part of a bubble, the bubble has to belong to this
            // object, which the position of its target tells. If it is part of the map, it has to
            // be the object itself.
            const bool isMeant = bubble ? bubble->Target() == UIAnchor(*object).Position()
                                        : hits.front()->GetInParents<MapObjectBase>() == object.Get();
            EXPECT_TRUE(isMeant) << object->Type() << " at " << object->Position().X << ","
                                 << object->Position().Y << ", " << below << " pixels below the tip";
        }
        ++checked;
    }
    // The loop skips much, so without this the test would also pass if it had skipped everything.
    EXPECT_GT(checked, 100);
}

TEST_F(HintsTest, TakeTapsOnTheirArrow) {
    Hint().TooltipHint().MoveToMapObject(*game.Data().TryGet("Building_Craft_2"));
    Wait(4);
    const auto& layer = Managers().UILayersManager->GetLayer(UILayer::TOOLTIP).Object();
    const auto* arrow = layer.FindBelow("picture")->Get<Image>();
    const MapObjectBase* behind =
        Engine::Input().RaycastAll(Finger::On(*arrow)).front()->GetInParents<MapObjectBase>();
    // The topmost thing under the middle of the arrow is not part of the target. So if the window
    // opens after the tap, it is because of the arrow and not because the tap hit the building.
    EXPECT_NE(behind, Hint().TooltipHint().Target().Get());
    Tap(*arrow);
    Wait(0.5);
    EXPECT_EQ(Windows().CurrentType(), WindowType::UI_Window_UpgradeMapObject);
}

// The price of what the arrow points at comes up in the arrow's place.
TEST_F(HintsTest, LetNoHurriedFingerPay) {
    auto& values = Managers().GameValuesManager->All();
    values.Add(GameValue::Energy, 10, true);
    const auto& layer = Managers().UILayersManager->GetLayer(UILayer::TOOLTIP).Object();
    Finger finger{game};
    for (const float lower : {0.f, 35.f}) {  // the second tap may also hit the kelp itself
        // Undoes the selection of the previous round, so that both rounds start alike.
        game.Locations().Input().PointerDeselect();
        Hint().TooltipHint().MoveToMapObject(*game.Data().TryGet("Debris_Kelp_S_1"));
        Wait(4);
        // The first tap goes 20 pixels above the middle of the arrow. The second one goes to the
        // same place in the first round, and in the second round 35 pixels lower, which is 15
        // below the middle.
        const Vec2 upperHalf = Finger::On(*layer.FindBelow("picture")) + Vec2{0, 20};
        finger.Touch(upperHalf, 0.2);
        finger.Touch(upperHalf - Vec2{0, lower}, 0);
        Wait(12);  // the hero would have to walk there first
        // Energy is what clearing the kelp would cost, so any payment would leave less than the 10
        // given above.
        EXPECT_EQ(values.Get(GameValue::Energy), 10);
    }
}

TEST_F(HintsTest, LeadToWhatIsStillToBeRestored) {
    const auto task = std::make_shared<SceneMapObjectReconstructTask>();
    task->IsAllReconstructionsNeeded = true;
    for (const char* type : {"Building_Craft_1", "Building_Craft_2"})
        task->ReconstructConfigurations.push_back({game.Data().TryGet(type)->Id(), 1});
    // The task asks for state 1 of both buildings, and the first one now has it. Since all
    // reconstructions are needed, the hint must pass over the first and go to the second.
    game.Data().TryGet("Building_Craft_1")->UpgradeToState(1, {}, true);
    Hint().UseHint(*MakeTaskProgress(task));
    Wait(4);
    ASSERT_TRUE(Hint().TooltipHint().Target());
    EXPECT_EQ(Hint().TooltipHint().Target()->Type(), "Building_Craft_2");
}

TEST_F(HintsTest, LeadToAPlotWhereNothingGrowsYet) {
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    const auto plots = game.Data().LiveObjectsOf({"FieldTree_1"});
    ASSERT_GT(plots.size(), 1u);
    // Only the first plot is planted. The task wants two plants, so it isn't fulfilled yet, and
    // the hint has to skip this plot for the next free one. The cast to a reference throws if the
    // object is no field.
    dynamic_cast<MapObjectFieldBase&>(*plots[0]).CreateContent("PlantTree_1");
    const auto task = std::make_shared<MapObjectPlaceTask>();
    task->MapObjectKey = "PlantTree_1";
    task->RequiredCount = 2;
    Hint().UseHint(*MakeTaskProgress(task));
    Wait(4);
    EXPECT_EQ(Hint().TooltipHint().Target().Get(), plots[1]);
}

TEST_F(HintsTest, LightUpAnimalsAsTheyDoBuildings) {
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    Hint().FindResource(GameValue::Resource_2031);
    Wait(4);
    ASSERT_TRUE(Hint().TooltipHint().Target());
    EXPECT_EQ(Hint().TooltipHint().Target()->Type(), "Building_Farm_1") << "nobody lives there yet";
    // Now somebody can live there: the farm is raised first and its animal after it. The rest of
    // the test is about the light on the animal and points at it directly, without a search for
    // the resource.
    game.Data().TryGet("Building_Farm_1")->UpgradeToState(2, {}, true);
    game.Data().TryGet("Animal_1")->UpgradeToState(1);
    Wait(1);
    const MapObjectBase* animal = game.Data().TryGet("Animal_1");
    ASSERT_TRUE(animal);
    Hint().TooltipHint().ShowResourceTooltip(*animal);
    Wait(0.5);
    const auto* figure = animal->Object().GetInChildren<Figure>();
    ASSERT_TRUE(figure);
    // The figure is lit as long as the tooltip points at it. Half a second after the tooltip
    // closes, the light has to be back at exactly 0, or the animal would stay marked.
    EXPECT_GT(figure->Light, 0);
    Hint().TooltipHint().CloseHintTooltip();
    Wait(0.5);
    EXPECT_EQ(figure->Light, 0);
}

// When all debris is cleared away, pets bring what it gave, but the moor has no camp for them.
TEST_F(HintsTest, LeadToACampElsewhere) {
    using enum LocationType;
    for (const LocationType location : {Location_01, Location_02, Location_03}) {
        // The game starts on the first island, so only the other two have to be unlocked and
        // loaded. The loop ends on the third, and that is where the hints are asked for below.
        if (location != Location_01) {
            game.Locations().Management().UnlockLocation(location);
            game.Load([&] { game.Locations().Loader().LoadLocation(location); });
        }
        for (const Ref<MapObjectBase>& debris : game.Data().MapDebrisPool().All())
            debris->SellMapObject();
        Wait(0.5);
    }
    for (const GameValue material : {GameValue::Resource_1005, GameValue::Resource_1006}) {
        // Starts the second material without the windows and arrows of the first, which would
        // otherwise make the last check pass by themselves.
        Windows().CloseAll();
        Managers().TooltipManager->CloseAllTooltips();
        Wait(1);
        EXPECT_TRUE(Hint().FindResource(material));
        Wait(4);
        EXPECT_TRUE(Hint().TooltipHint().IsPointing() || Windows().CurrentType() != WindowType::None);
    }
}

TEST_F(HintsTest, LeadToWhateverDebrisIsLeft) {
    // Clears the island at home, so that only the other one can have debris for the task. An entry
    // may be empty by the time its turn comes, hence the check of the Ref.
    for (const Ref<MapObjectBase>& debris : game.Data().MapDebrisPool().All())
        if (debris) debris->UpgradeToState(99, {}, true);
    Wait(0.5);
    game.Locations().Management().UnlockLocation(LocationType::Location_02);
    const auto task = std::make_shared<DebrisRemoveTask>();
    for (const char* type : {"Debris_PlantTree_1", "Debris_Bamboo_S_1"})  // the other island has the second
        task->RequiredTypes.push_back(ValueOf<MapDebris>(type).value());
    // The hint is asked for once, at home. It has to outlast the map window and the loading of the
    // other island, where the arrow is expected without a second request.
    Hint().UseHint(*MakeTaskProgress(task));
    Windows().Open(WindowType::UI_Window_MainMap);
    Wait(2);
    // The tap on the island starts the loading, so it is passed to Load as the action to carry
    // out.
    game.Load([&] { Tap(Link(WindowMainMapData::LinkKeyOf(LocationType::Location_02))); });
    Wait(6);
    ASSERT_TRUE(Hint().TooltipHint().Target());
}

// Wilted kelp counts as well, and lies nearer, but looks like dry grass. Thick kelp looks like kelp.
TEST_F(HintsTest, LeadToTheDebrisThatTheTaskShows) {
    game.Locations().Management().UnlockLocation(LocationType::Location_02);
    game.Load([&] { game.Locations().Loader().LoadLocation(LocationType::Location_02); });
    const auto task = std::make_shared<DebrisRemoveTask>();
    for (const char* type : {"Debris_Kelp_S_1", "Debris_Kelp_M_1", "Debris_WiltKelp_S_1"})
        task->RequiredTypes.push_back(ValueOf<MapDebris>(type).value());
    using Case = std::pair<const char*, const char*>;  // what lies nearest, and what is pointed at
    for (const auto& [near, shown] :
         {Case{"Debris_WiltKelp_S_1", "Debris_Kelp_S_1"}, Case{"Debris_Kelp_M_1", "Debris_Kelp_M_1"}}) {
        // The camera goes to the first thing of the pair, so that this is the nearest when the
        // hint is asked for. At the wilted kelp the arrow must still choose another type, although
        // the task accepts the wilted one. At the thick kelp it must stay with what is near.
        const Vec3 place = game.Data().LiveObjectsOf({near}).front()->Object().WorldPosition();
        Camera::Main()->Object().SetWorldPosition(place.XY());
        Hint().UseHint(*MakeTaskProgress(task));
        Wait(3);
        ASSERT_TRUE(Hint().TooltipHint().Target());
        EXPECT_EQ(Hint().TooltipHint().Target()->Type(), shown);
    }
}

// Whoever clears what the arrow points at finds all debris of a kind, even in fog and behind other things.
TEST_F(HintsTest, LeadToTheLastOfAnyDebris) {
    using enum LocationType;
    int cleared = 0;
    for (const LocationType location : {Location_01, Location_02, Location_03}) {
        game.Locations().Management().UnlockLocation(location);
        std::set<std::string> types;
        // The types come from the configuration of the location, so debris of a new type is
        // covered without a change here. The set gives each type one round, however many objects
        // have it.
        for (const auto& [id, object] : LocationConfigHandler::LoadLocationFile(location)->mapObjects)
            if (ValueOf<MapDebris>(object.Type)) types.insert(object.Type);
        for (const std::string& type : types) {
            SCOPED_TRACE(Format("{0} on {1}", type, NameOf(location)));
            // Forgets what the round before has cleared and opened, so that each type starts on an
            // untouched island with its fog. This has to come before the loading, which would
            // otherwise bring the old state back.
            LocationDataSave& save = *Managers().LocationSaveManager->GetData(location);
            save.MapObjects.Clear();
            save.Zones.Clear();
            game.Load([&] { game.Locations().Loader().LoadLocation(location); });
            const auto task = std::make_shared<DebrisRemoveTask>();
            task->RequiredTypes = {ValueOf<MapDebris>(type).value()};
            // One turn deals with one target, which need not be of the wanted type: fog or other
            // things may be in the way first. The loop ends when no object of the type is left,
            // and the count includes the things in between.
            for (; game.Data().CountOf(type) > 0; ++cleared) {
                Hint().UseHint(*MakeTaskProgress(task));
                // Waits up to about 10 seconds, but goes on as soon as the arrow has a target.
                // With this many targets a fixed wait would take far longer.
                for (int i = 0; i < 100 && !Hint().TooltipHint().Target(); ++i)
                    Wait(0.1);
                ASSERT_TRUE(Hint().TooltipHint().Target());
                ASSERT_TRUE(Hint().TooltipHint().Target()->Interactable());
                // The arrow hands out its target as const, so the object is looked up again by its
                // id to be changed.
                MapObjectBase& next = *game.Data().TryGet(Hint().TooltipHint().Target()->Id());
                // Debris goes in one leap. Anything else rises by a single state, and then the
                // hint is asked again, so that the test does no more than the arrow has asked for.
                next.UpgradeToState(ValueOf<MapDebris>(next.Type()) ? 99 : next.CurrentStateId() + 1, {},
                                    true);
                Wait(0.1);
            }
        }
    }
    // Makes sure that the loops above had work to do. Without debris in the files they would pass
    // without a check.
    EXPECT_GT(cleared, 200);
}

TEST_F(HintsTest, LeadToTheStorage) {
    PlayedGame::SetLevel(1);
    Wait(1);
    // With every field in storage, nothing on the map can serve the two tasks of the first level.
    // Both hints have to lead to the place where the stored fields can be taken out.
    for (const Ref<MapObjectBase>& field : game.Data().MapFieldPool().All())
        field->PutToStorageMapObject();
    Wait(0.5);
    ASSERT_EQ(Progress().ActiveTasks().size(), 2);
    for (const auto& task : Progress().ActiveTasks()) {
        Hint().UseHint(*task);
        Wait(2);
        ASSERT_EQ(Windows().CurrentType(), WindowType::UI_Window_Market);
        const BaseWindowView& market = Windows().Provider().TryGet(WindowType::UI_Window_Market)->View();
        // Takes the first card in the window. The storage has a single entry, as checked below, so
        // the card and the entry belong together.
        const auto* card = market.Object().GetInChildren<WindowMarketCard>();
        ASSERT_TRUE(card) << "it opens with what is stored";
        EXPECT_TRUE(IsPointing());
        const std::vector<StoreItemSettings> stored =
            game.Locations().MapObjectSettings().GetMarketSettingsTab(
                game.Locations().MapObjectSettings().GetStorageTabId());
        ASSERT_EQ(stored.size(), 1);
        const auto texts = card->Object().GetAllInChildren<Label>();
        // Some label on the card has to end with the stored number. The space before it matters:
        // with 3 in storage a text that ends in " 3" fits, while one that ends in " 13" does not.
        EXPECT_TRUE(std::ranges::any_of(texts, [&](const Label* label) {
            return label->Text().ends_with(" " + std::to_string(stored[0].CountToPlace));
        }));
        Windows().CloseAll();
        Wait(1);
    }
}

// A building of that type that stood there before doesn't count.
TEST_F(HintsTest, LeadToTheBuildingThatCounts) {
    const auto task = std::make_shared<PlacedMapObjectReconstructTask>();
    task->MapObjectKey = "Building_Craft_5";
    task->RequiredStage = 2;
    const auto progress = MakeTaskProgress(task);
    Hint().UseHint(*progress);
    Wait(4);
    // Nothing has been placed for this task yet, so the hint leads to where the building can be
    // bought.
    EXPECT_EQ(Windows().CurrentType(), WindowType::UI_Window_Market);
    Windows().CloseAll();
    Wait(1);
    const MapObjectBase* bought =
        game.Data().CreateAndApplyNewMapObject("Building_Craft_5", {17, 12}, 0, false);
    // Ties the task to the one building that was just created. The same progress is used for the
    // second hint, which now has to find the building by this id and not merely by its type.
    dynamic_cast<PlacedMapObjectReconstructTaskWithProgress&>(*progress).PlacedObjectGuid = bought->Id();
    Hint().UseHint(*progress);
    Wait(4);
    EXPECT_EQ(Hint().TooltipHint().Target().Get(), bought);
}

TEST_F(HintsTest, AllRewardsOfAQuestFitTheirRow) {
    PlayedGame::SetLevel(1);
    Wait(1);
    Windows().Open(WindowType::UI_Window_QuestDescriptions, std::make_shared<WindowQuestsData>());
    Wait(1);
    const SceneObject& window =
        Windows().Provider().TryGet(WindowType::UI_Window_QuestDescriptions)->View().Object();
    auto& page = *window.GetInChildren<WindowQuestDescriptionsItem>();
    for (const size_t count : {1u, 4u, 5u, 6u}) {
        // Fills the same page again with more rewards each time. The number of cells is checked
        // below, so none may be missing and none left over from the filling before.
        page.SetData(*Windows().Provider().TryGet(WindowType::UI_Window_QuestDescriptions),
                     *Progress().GetProgressDataByIdx(0),
                     std::vector(count, ResourceAmountModel{0, GameValue::Soft, 500}));
        Wait(0.1);
        const auto cells = page.Object().GetAllInChildren<RewardResourceItem>();
        ASSERT_EQ(cells.size(), count);
        // Gives the horizontal place of an edge in the world, where side 0 is the left edge and
        // side 1 the right. An area that starts at -50 and is 100 wide gives -50 and 50 before the
        // conversion. World coordinates make cells and row comparable, whatever their parents are.
        const auto edge = [](const SceneObject& object, float side) {
            const Rect area = object.Rectangle()->Area();
            return object.ToWorld(Vec2{area.X + side * area.Width, 0}).X;
        };
        const SceneObject& row = *cells.front()->Object().Parent();
        // The first and the last cell are enough, because the others lie between them. The 0.01
        // allows for rounding.
        EXPECT_GE(edge(cells.front()->Object(), 0), edge(row, 0) - 0.01f) << count;
        EXPECT_LE(edge(cells.back()->Object(), 1), edge(row, 1) + 0.01f) << count;
    }
}

TEST_F(HintsTest, QuestsStayInSightWhenTheyAreDone) {
    PlayedGame::SetLevel(1);
    Wait(1);
    // With its first quest completed, the story goes on with two quests at once. The test needs
    // two, so that their order can change.
    Progress().TrySetQuestCompleted(
        *Engine::Assets().Resource<QuestConfigurations>("QV_Quest_Location_01")->Quests.begin());
    Progress().UpdateQuestsProgress();
    Wait(1);
    ASSERT_EQ(Progress().GetProgressDataAmount(), 2);
    for (const WindowType type :
         {WindowType::UI_Window_QuestCards, WindowType::UI_Window_QuestDescriptions}) {
        SCOPED_TRACE(NameOf(type));
        // Read anew in each round, because the round before has turned the order of the quests
        // around.
        const std::string second = Progress().GetProgressDataByIdx(1)->QuestID;
        // Opens the window at index 1, the second quest. The window writes back into this object
        // which quest it shows, so the test can follow it here.
        const auto data = std::make_shared<WindowQuestsData>(1);
        Windows().Open(type, data);
        Wait(1);
        EXPECT_EQ(data->QuestId, second);
        const auto& window = static_cast<const QuestListView&>(Windows().Provider().TryGet(type)->View());
        const Vec2 middle = Finger::On(*window.Scroller);
        // A drag to the right draws the previous quest in, and a drag to the left the next one.
        // After both, the second quest is on show again, which the rest of the round relies on.
        Finger(game).Drag({middle, middle + Vec2(150, 0)});
        EXPECT_EQ(data->Index, 0) << "the finger has drawn the first one in";
        Finger(game).Drag({middle, middle - Vec2(150, 0)});
        EXPECT_EQ(data->Index, 1);
        // For example, missing things are bought in a window above this one.
        Windows().Provider().TryGet(type)->OpenWindowAbove(WindowType::UI_Window_Exit);
        Wait(1);
        // Swaps the two quests, so that the one on show moves from index 1 to index 0. A window
        // that remembered only the index would now show the other quest.
        std::ranges::rotate(Progress().Data().ActiveQuestData, Progress().Data().ActiveQuestData.begin() + 1);
        for (const auto& quest : Progress().ActiveQuests())
            for (const auto& task : quest.Tasks())
                task->Completed = quest.QuestID == second;
        // The list is updated while the quest window is covered. Once the window above is closed,
        // the quest window has to find its quest by id: the QuestId stays the same and the Index
        // becomes 0.
        Progress().UpdateQuestsProgress();
        Windows().Close();
        Wait(1);
        EXPECT_EQ(Progress().GetProgressDataByIdx(0)->QuestID, second);
        EXPECT_EQ(data->QuestId, second);
        EXPECT_EQ(data->Index, 0);
        // Only the view of the cards has this title, so the cast is valid for this type alone.
        if (type == WindowType::UI_Window_QuestCards) {
            const auto& cards =
                static_cast<const WindowQuestCardsView&>(Windows().Provider().TryGet(type)->View());
            EXPECT_EQ(cards.QuestName->Text(), QuestText("TITLE_", second));
        }
        Windows().CloseAll();
        Wait(1);
    }
}

TEST_F(HintsTest, LeadOnUntilTheFogIsGone) {
    LocationZonesHandler& zones = game.Locations().Zones();
    const LocationTooltipHintHandler& arrow = Hint().TooltipHint();
    constexpr int Zone = 7;
    int pointedAt = 0;
    // A single cell tells whether the zone is still closed. The loop below runs until this cell
    // opens.
    const auto isClosed = [&] { return !zones.Cells().IsOpen({10, 30}); };
    ASSERT_TRUE(isClosed());
    // This is the only request. After each piece of debris the arrow has to find the next one by
    // itself.
    Hint().FindFog(Zone, LocationType::Location_01);
    for (; isClosed() && pointedAt < 10; ++pointedAt) {
        // Gives the arrow up to 10 seconds, 20 times half a second, to reach its next target.
        for (int i = 0; i < 20 && !arrow.Target(); ++i)
            Wait(0.5);
        // The cast gives null both for a missing target and for one that is no debris, so one
        // check covers both. The const has to go because the test damages the debris below.
        auto* debris = dynamic_cast<MapObjectDebris*>(const_cast<MapObjectBase*>(arrow.Target().Get()));
        ASSERT_TRUE(debris) << "the arrow finds no debris after " << pointedAt;
        // The debris must be one of the things that this zone waits for, not just any debris
        // nearby.
        EXPECT_TRUE(zones.Triggers().CheckTrigger(Zone, debris->Id()));
        // A window comes in between.
        Windows().Open(WindowType::UI_Window_Exit);
        Wait(1);
        EXPECT_FALSE(arrow.Target());
        Windows().CloseAll();
        Wait(1.5);
        // The arrow was gone while the window was open. It has to come back to the same debris,
        // not start over with another.
        EXPECT_EQ(arrow.Target().Get(), debris);
        // Damage equal to all its remaining health clears the debris at once, however much it had.
        debris->DealDamage(debris->HP());
        Wait(2);
    }
    EXPECT_FALSE(isClosed());
    // With a single piece of debris the test wouldn't show that the arrow leads on. The upper
    // limit of 10 in the loop keeps it from running forever if the fog doesn't open.
    EXPECT_GT(pointedAt, 1);
    Wait(5);
    EXPECT_FALSE(arrow.IsPointing());
}

TEST_F(HintsTest, LeadOnWhenAllQuestsAreDone) {
    Hint().FindUnfinished();
    Wait(0.1);
    Windows().Open(WindowType::UI_Window_Exit);  // while the camera is still on its way, as a new level does
    Wait(6);
    Windows().CloseAll();
    Wait(1);
    // Kept to compare with later. The window opened before the arrow was there, and the hint has
    // to arrive all the same once the window is closed.
    const Ref<const MapObjectBase> ruin = Hint().TooltipHint().Target();
    ASSERT_TRUE(ruin);
    EXPECT_FALSE(ruin->IsReconstructed());
    // The same must hold for different windows: each takes the arrow away while it is open, and
    // each gives back the same ruin when it closes.
    for (const WindowType window : {WindowType::UI_Window_MainMap, WindowType::UI_Window_Exit}) {
        Windows().Open(window);
        Wait(1);
        EXPECT_FALSE(Hint().TooltipHint().Target()) << "no arrow points over a window";
        Windows().CloseAll();
        Wait(1);
        EXPECT_EQ(Hint().TooltipHint().Target(), ruin);
    }
}

TEST_F(HintsTest, FindWhatIsLeftWhereverItIs) {
    // Asks for the next unfinished thing and tells in a word where the hint leads. The fog comes
    // first, because on the way to fog the arrow points at debris too and would be taken for a
    // hint to debris. Without a target on the map, the arrow may still point at a control.
    const auto found = [&]() -> std::string {
        Hint().FindUnfinished();
        Wait(3);
        const LocationTooltipHintHandler& arrow = Hint().TooltipHint();
        if (Hint().FogHint().IsGuiding()) return "fog";
        if (!arrow.Target()) return arrow.IsPointingAtControl() ? "the way" : "nothing";
        return dynamic_cast<const MapObjectDebris*>(arrow.Target().Get()) ? "debris" : "a ruin";
    };
    // Finishes either all debris or everything else that is unfinished. The things are gathered
    // first, since the changes would disturb a walk through the live objects. Each one then rises
    // state by state until it is finished or gone, which works for any number of states.
    const auto finish = [&](bool isDebris) {
        std::vector<Ref<MapObjectBase>> things;
        for (MapObjectBase* thing : game.Data().World().GetAllInChildren<MapObjectBase>())
            if (thing->IsUnfinished() && bool(dynamic_cast<MapObjectDebris*>(thing)) == isDebris)
                things.emplace_back(thing);
        for (const Ref<MapObjectBase>& thing : things)
            while (thing && !thing->IsDestroyed() && thing->IsUnfinished())
                thing->UpgradeToState(thing->CurrentStateId() + 1, {}, true);
        Wait(1);
    };
    // From here on the order of the search shows: ruins come before fog, fog before debris, then
    // the orders on the board, and last another island.
    EXPECT_EQ(found(), "a ruin");
    finish(false);
    EXPECT_EQ(found(), "fog");
    game.Locations().Zones().Triggers().OpenAllFogFromCheats();
    Wait(1);
    EXPECT_EQ(found(), "debris");
    finish(true);
    // Called for the hint alone. The word it returns is no help here, because the board is no
    // debris and would be called a ruin.
    found();
    ASSERT_TRUE(Hint().TooltipHint().Target()) << "the board always has orders left";
    EXPECT_EQ(Hint().TooltipHint().Target()->Type(), "Building_OrderBoard");
    game.Locations().Management().UnlockLocation(LocationType::Location_02);
    EXPECT_EQ(found(), "the way") << "to another island";
}

TEST_F(HintsTest, GuideThePlayerToAnotherLocationByTheMap) {
    game.Locations().Management().UnlockLocation(LocationType::Location_02);
    bool isThere = false;
    // The callback must wait for the arrival. It is checked right after the request, when it must
    // not have run, and again after the loading.
    Hint().GoToAnotherLocation(LocationType::Location_02, [&] { isThere = true; });
    EXPECT_FALSE(isThere);
    game.Locations().Input().PointerMapObjectClick.Invoke(*game.Data().TryGet("Building_Craft_1"));
    EXPECT_TRUE(IsPointing()) << "a tap on the map doesn't take the arrow away";
    Context::Managers()->TriggersManager->Predictions().SetActive(true);
    EXPECT_FALSE(IsPointing()) << "the map button is hidden before a scene";
    // The button is back, and the hint was not asked for again. It has to go on by itself and
    // point inside the map window as well.
    Context::Managers()->TriggersManager->Predictions().SetActive(false);
    Wait(1);
    Windows().Open(WindowType::UI_Window_MainMap);
    Wait(2);
    EXPECT_EQ(Windows().CurrentType(), WindowType::UI_Window_MainMap);
    EXPECT_TRUE(IsPointing());
    game.Load([&] { Tap(Link(WindowMainMapData::LinkKeyOf(LocationType::Location_02))); });
    EXPECT_EQ(game.Locations().Loader().LoadedLocation(), LocationType::Location_02);
    EXPECT_TRUE(isThere);

    game.Locations().Management().UnlockLocation(LocationType::Location_03);
    Windows().Open(WindowType::UI_Window_MainMap);
    Wait(2);
    // There is no Load around this tap, because it must not start a loading. Another window comes
    // up and asks first.
    Tap(Link(WindowMainMapData::LinkKeyOf(LocationType::Location_03)));
    Wait(1);
    EXPECT_EQ(Windows().CurrentType(), WindowType::UI_Window_MainMap_NewJourney)
        << "the next journey would close this island";
}

TEST_F(HintsTest, QuestsCloseByATapBesideTheirWindow) {
    PlayedGame::SetLevel(1);
    Wait(1);
    for (const WindowType type :
         {WindowType::UI_Window_QuestCards, WindowType::UI_Window_QuestDescriptions}) {
        Windows().Open(type, std::make_shared<WindowQuestsData>());
        Wait(1);
        const BaseWindowView& view = Windows().Provider().TryGet(type)->View();
        // The places for the taps are measured from the corner of this rectangle, so they follow
        // the window if it is laid out in another way.
        const Rect core = view.WindowCore->Area();
        // The Tap of the fixture hits the middle of a control. Here the place is free, given in
        // the coordinates of the window's core and turned into a point on the screen.
        const auto tap = [&](Vec2 place) {
            const Vec2 at = Camera::Ui().WorldToScreen(view.WindowCore->Object().ToWorld(place));
            Engine::Input().Press(at);
            game.Step();
            Engine::Input().Release(at);
            Wait(1);
        };
        // This place is 110 units inside the left edge, so the window stays open. The next one is
        // 60 units outside the same edge, and that tap closes it.
        tap(core.Min() + Vec2{110, 300});  // beside what it shows
        EXPECT_EQ(Windows().CurrentType(), type);
        tap(core.Min() + Vec2{-60, 300});
        EXPECT_EQ(Windows().CurrentType(), WindowType::None);
    }
}

TEST_F(HintsTest, AQuestIsClaimedOnceAndPaysOnce) {
    PlayedGame::SetLevel(1);
    Wait(1);
    ASSERT_EQ(Progress().GetProgressDataAmount(), 1);
    const std::string id = Progress().ActiveQuests().front().QuestID;
    // The quest has two tasks at this level, and it can only be claimed when both are done.
    Progress().ActiveTasks()[0]->Completed = Progress().ActiveTasks()[1]->Completed = true;
    Progress().UpdateQuestsProgress();
    AllGameValuesHandler& values = Managers().GameValuesManager->All();
    const int coins = values.Get(GameValue::Soft);

    Windows().Open(WindowType::UI_Window_QuestCards);
    Wait(1);
    Tap(Link(UILinkKey::Window_QuestCards_CompleteQuest_Button));
    // The quest counts as completed right after the tap, before any reward has been shown. So a
    // second claim finds it completed already.
    EXPECT_EQ(Progress().Data().CompletedQuestIds, std::vector{id});
    Wait(10);
    // Ten seconds leave time for a second payment to arrive too. The sum must be exactly 20
    // higher, while a double payment would make it 40.
    EXPECT_EQ(values.Get(GameValue::Soft), coins + 20);
    EXPECT_EQ(Windows().CurrentType(), WindowType::UI_Window_QuestCards) << "it shows the next ones";
    EXPECT_EQ(Progress().GetProgressDataAmount(), 1);
}

TEST_F(HintsTest, AQuestLeadsToItsPageAndBackAndIsClaimedThere) {
    PlayedGame::SetLevel(1);
    Wait(1);
    Windows().Open(WindowType::UI_Window_QuestCards);
    Wait(1);
    // The view is fetched before its window has been opened. The same reference then serves for
    // both visits to the page.
    const auto& page = static_cast<WindowQuestDescriptionsView&>(
        Windows().Provider().TryGet(WindowType::UI_Window_QuestDescriptions)->View());
    const auto open = [&] {
        Tap(Link(UILinkKey::Window_QuestCards_OpenCard_Button));
        Wait(1);
        return Windows().CurrentType() == WindowType::UI_Window_QuestDescriptions;
    };
    // Without this page the next tap would have no button to hit, so the test ends here if the
    // window didn't open.
    ASSERT_TRUE(open());
    Tap(*page.ReturnButton);
    Wait(1);
    EXPECT_EQ(Windows().CurrentType(), WindowType::UI_Window_QuestCards);
    ASSERT_TRUE(open());

    for (const auto& task : Progress().ActiveTasks())
        task->Completed = true;
    Progress().UpdateQuestsProgress();
    Wait(1);
    const int coins = Managers().GameValuesManager->All().Get(GameValue::Soft);
    // The button is looked up by its name within the first cell of the scroller, which is the page
    // of the only active quest.
    const Component& claim = *page.Scroller->CellAt(0)->Object().FindBelow("_completeButton")->Get<Button>();
    Tap(claim);
    Tap(claim);  // in a hurry
    Wait(10);
    // Two taps must give one completed quest and one payment. The second tap comes only a step
    // after the first, without time for a window to close.
    EXPECT_EQ(Progress().Data().CompletedQuestIds.size(), 1u);
    EXPECT_EQ(Managers().GameValuesManager->All().Get(GameValue::Soft), coins + 20);
    EXPECT_EQ(Windows().CurrentType(), WindowType::UI_Window_QuestDescriptions) << "it shows the next ones";
}

// A second window of quests may wait behind the one in which the quest is claimed.
TEST_F(HintsTest, AClaimedQuestIsNotOfferedAgain) {
    PlayedGame::SetLevel(1);
    Wait(1);
    // Marks all active tasks as done. UpdateQuestsProgress has to follow, as it makes the quests
    // take notice of the changed tasks.
    const auto complete = [&] {
        for (const auto& task : Progress().ActiveTasks())
            task->Completed = true;
        Progress().UpdateQuestsProgress();
    };
    const auto open = [&] { Windows().Open(WindowType::UI_Window_QuestCards); };
    const auto claim = [&] { Tap(Link(UILinkKey::Window_QuestCards_CompleteQuest_Button)); };
    const auto claimed = [&] { return Progress().Data().CompletedQuestIds.size(); };
    complete();
    open();
    Wait(1);
    claim();
    ASSERT_EQ(claimed(), 1u);
    Wait(0.2);
    ASSERT_EQ(Windows().CurrentType(), WindowType::UI_Window_Rewards);
    // Closes the window of the rewards early. The quest window has to be in front again while the
    // reward is still on its way.
    Engine::Input().Tap(Key::Escape);
    Wait(0.1);
    EXPECT_EQ(Windows().CurrentType(), WindowType::UI_Window_QuestCards) << "while the reward is flying";
    Wait(10);
    ASSERT_EQ(Windows().CurrentType(), WindowType::UI_Window_QuestCards);
    // One more press closes the quest window. If claiming had opened another one instead of using
    // the first, it would now come to light.
    Engine::Input().Tap(Key::Escape);
    Wait(1);
    EXPECT_EQ(Windows().CurrentType(), WindowType::None) << "there was a second window";

    complete();
    // The id is noted before the claim, because afterwards another quest may stand at index 0.
    const std::string id = Progress().GetProgressDataByIdx(0)->QuestID;
    // Opened twice on purpose, so that one window waits behind the other with the same quest in
    // it.
    open();
    open();
    Wait(1);
    claim();
    Wait(1);
    EXPECT_EQ(claimed(), 2u);
    // The claimed quest must be gone from the progress data, not just from the window in which it
    // was claimed.
    for (int i = 0; i < Progress().GetProgressDataAmount(); ++i)
        EXPECT_NE(Progress().GetProgressDataByIdx(i)->QuestID, id);
    // The quest window that is left must not offer the claim again: its button has to be inactive.
    EXPECT_FALSE(Link(UILinkKey::Window_QuestCards_CompleteQuest_Button).IsActive());
}

TEST_F(HintsTest, TheHeroOffersHelpWhenAQuestWaits) {
    PlayedGame::SetLevel(1);
    Wait(1);
    Managers().TooltipManager->CloseAllTooltips();
    // The offer has to come between 28 and 32 seconds after the last tooltip was closed. The first
    // reading is kept and checked after the second wait.
    Wait(28);
    const bool before = IsPointing();
    Wait(4);
    EXPECT_FALSE(before);
    ASSERT_TRUE(IsPointing());

    // A double tap is for the bubble, not for what the camera then brings under the finger.
    const auto& layer = Managers().UILayersManager->GetLayer(UILayer::LOCATION).Object();
    const auto* bubble = layer.GetInChildren<TooltipMediator>()->Object().GetInChildren<Button>();
    ASSERT_TRUE(bubble);
    // The place on the screen is stored before the tap, because the bubble may be gone afterwards.
    // All later taps go to this same point.
    const Vec2 at = Finger::On(*bubble);
    Tap(*bubble);
    SceneObject& camera = Camera::Main()->Object();
    // The tap has set the camera moving. That move has to stop, or it would carry the camera away
    // from the place set below.
    Engine::Tweens().Kill(&camera);
    const MapObjectBase& workshop = *game.Data().TryGet("Building_Craft_1");
    // The way from the tapped place to the workshop, measured in the world. Moving the camera by
    // it brings the workshop exactly under the finger, so the next tap at the same point would hit
    // it.
    const Vec2 way = Camera::Main()->ScreenToWorld(Finger::On(workshop)) - Camera::Main()->ScreenToWorld(at);
    camera.SetWorldPosition(camera.WorldPosition().XY() + way);
    // The hurried tap has to come first: it must open nothing. The second one, at least 1.5
    // seconds later, must open a window, which proves that the workshop really lies under the
    // finger.
    for (const bool isHurried : {true, false}) {
        if (!isHurried) Wait(1.5);
        Engine::Input().Press(at);
        game.Step();
        Engine::Input().Release(at);
        Wait(0.5);
        EXPECT_EQ(Windows().CurrentType() == WindowType::None, isHurried);
    }
}

}  // namespace game
