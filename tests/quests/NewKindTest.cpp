// A kind of building that the game has never heard of: its class, its looks and its entry in the
// configuration are all that there is of it.

#include <algorithm>
#include <string>

#include "core/clock/DateHelper.h"
#include "core/records/Define.h"
#include "engine/assets/ToolFolder.h"
#include "engine/base/Text.h"
#include "location/Finger.h"
#include "mapobjects/MapObjectBuilding.h"
#include "mapobjects/MapObjectDebris.h"
#include "mapobjects/production/Producer.h"
#include "mapobjects/production/ProductionEnd.h"
#include "net/design/ResourceSources.h"
#include "profile/notifications/LocalNotifications.h"
#include "quests/hints/LocationHintHandler.h"
#include "quests/hints/LocationTooltipHintHandler.h"
#include "ui/WindowsManager.h"

namespace game {
namespace {

// The saved state of the test kind. members() names the base fields and then StartTime, the one
// value that this kind adds; a field left out of that list would not be described.
struct TestKindData : MapObjectBuildingData {
    DateTime StartTime;

    static constexpr auto members() {
        return describe(base<MapObjectBuildingData>(), fields<&TestKindData::StartTime>);
    }
};
const Records<TestKindData> records;

constexpr Duration Time = Duration::Minutes(50);

}  // namespace

class MapObjectTestKind : public MapObjectBuildingBase, public Producer {
public:
    // Starts the work from the present moment, also if it is running already. It saves after the
    // field is set, so that the new start is what gets saved.
    void Begin() {
        _data.StartTime = DateHelper::TimeUtcNow();
        SaveProgress();
    }

    // A default StartTime means that nothing was begun, and it is handed on as it is; adding 50
    // minutes to it would look like a real end. Begun at 10:00, the work ends at 10:50.
    DateTime WorkEnd() const override {
        return _data.StartTime == DateTime() ? DateTime() : _data.StartTime + Time;
    }
    int GetSkipCost() const override { return 1; }
    int GetTimeLeft() const override { return DateHelper::SecondsLeft(WorkEnd()); }
    int SerialNumber() const override { return _data.SerialNumber; }
    SavedState GetData() const override { return WriteData(_data); }

protected:
    // The counterpart of GetData: both go through TestKindData, so a start that was saved is there
    // again after loading.
    void InitData(const SavedState& data) override { _data = ReadData<TestKindData>(data); }

private:
    TestKindData _data;
};

namespace {

const Components<MapObjectTestKind> components;

// The new kind has the looks and the configuration of the sunken galleon, but makes another product.
class NewKind : public testing::Test {
protected:
    static constexpr const char* Type = "TestKind_1";

    NewKind() {
        // The path is set before the game plays. It is static and would outlast the fixture, which
        // is why the destructor clears it.
        ToolFolder::Path = looks.Path;
        const std::string like = "Building_Treasure_2001";
        // Copies a file's text with the class and the type exchanged. The quotes belong to the
        // search, so a longer name that merely begins with the type is left alone. With an empty
        // target nothing is written and only the text is returned, as for design.json.
        const auto lend = [&](const std::string& from, const std::string& to) {
            std::string text = ReadFile(from).value();
            text = ReplaceAll(text, "\"MapObjectBuildingTreasure\"", "\"MapObjectTestKind\"");
            text = ReplaceAll(text, '"' + like + '"', '"' + std::string(Type) + '"');
            if (!to.empty()) WriteFile(looks / to, text);
            return text;
        };
        std::filesystem::create_directories(looks / "Prefab");
        for (const char* state : {"", "_State_0", "_State_1", "_State_2", "_State_0_1", "_State_1_2"})
            lend(BUILD_FOLDER "/assets/Prefab/QV_Loc_" + like + state + ".json",
                 std::string("Prefab/QV_Loc_") + Type + state + ".json");
        game.Play();
        const Link<DesignModel> design = *ReadJson<Link<DesignModel>>(
            server::FillDates(lend(BUILD_FOLDER "/design.json", ""), game.Clock->SteadyUtc()));
        const auto& settings = design->GameObjectsSettings;
        // Looks for a resource without sources that is also a GameValue. With no other source,
        // FindResource can lead only to the market or to the new building. The design has to hold
        // such a resource, as the result is dereferenced below.
        const auto unused = std::ranges::find_if(settings.Resources, [&](const Link<Resource>& resource) {
            return SourcesOf(settings, resource->AssetName).empty() &&
                   ValueOf<GameValue>(resource->AssetName);
        });
        {
            const LinkedDocument::Opened open(*design.Document());
            const_cast<TreasureBuilding&>(*settings.TreasureBuildings.front()).Product = *unused;
        }
        product = GameValueOf((*unused)->AssetName);
        Context::Managers()->DesignModelManager->Parse(design, "new kind");
        game.SetLevel(20);
        finger.Wait(1);
    }
    ~NewKind() override { ToolFolder::Path.clear(); }

    LocationHintHandler& Hint() { return game.Locations().Hint(); }
    WindowType Window() { return Context::Managers()->WindowsManager->CurrentType(); }

    TestFolder looks;
    PlayedGame game;
    Finger finger{game};
    GameValue product = GameValue::None;
};

TEST_F(NewKind, IsKnownToRemindersHintsAndTheMarket) {
    Context::Managers()->WindowsManager->CloseAll();
    Hint().FindResource(product);
    finger.Wait(3);
    EXPECT_EQ(Window(), WindowType::UI_Window_Market) << "there is none yet";
    Context::Managers()->WindowsManager->CloseAll();

    // Finishes whatever else is unfinished, debris apart, so that the new building is the one
    // thing FindUnfinished can point at.
    for (MapObjectBase* other : game.Data().World().GetAllInChildren<MapObjectBase>())
        if (other->IsUnfinished() && !dynamic_cast<MapObjectDebris*>(other))
            other->UpgradeToState(other->GetMaximumDefaultState(), {}, true);
    auto* thing =
        dynamic_cast<MapObjectTestKind*>(game.Data().CreateAndApplyNewMapObject(Type, {14, 10}, 0, false));
    ASSERT_TRUE(thing);
    finger.LookAt(*thing);
    Hint().FindUnfinished();
    finger.Wait(4);
    EXPECT_EQ(Hint().TooltipHint().Target().Get(), thing) << "it is to be restored";
    // State 2 ends the restoration; from here on the building is found as a source of the product
    // and no longer as a ruin.
    thing->UpgradeToState(2, {}, true);
    EXPECT_FALSE(thing->IsUnfinished());
    Hint().FindResource(product);
    finger.Wait(4);
    EXPECT_EQ(Hint().TooltipHint().Target().Get(), thing);

    thing->Begin();
    const auto left = [] {
        return TimeUntilProductionEnds(*Context::Managers()->LocationManager, LocationType::Location_01);
    };
    EXPECT_NEAR(left().TotalSeconds() / 60, 50, 1);
    game.Clock->SetLocalOffset(Duration::Hours(12));  // nobody is woken up at night
    const auto planned = PlanLocalNotifications(*Context::Managers()->LocationManager);
    // The count is used as a truth value: one notification about production is enough.
    EXPECT_TRUE(std::ranges::count(planned, LocalNotificationType::Production, &LocalNotificationData::Type));
}

}  // namespace
}  // namespace game
