// A finger does what a designer does, from the choice of a location to the game that shows the work.
#include <set>

#include "EditorScene.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Label.h"
#include "location/LocationFixture.h"

namespace editor {
namespace {

class DesignersWork : public EditorScene {
protected:
    void Wait(int frames = 4) {
        for (int i = 0; i < frames; ++i) {
            clock->Advance(Duration::Milliseconds(16));
            engine.Step();
        }
    }
    void Hover(Vec2 at) {
        Engine::Input().Push({.What = InputEvent::Kind::Hover, .Position = at});
        Wait();
    }
    void Tap(Vec2 at) {
        Hover(at);
        Engine::Input().Press(at);
        Wait(2);
        Engine::Input().Release(at);
        Wait();
    }
    static Vec2 PlaceOf(const SceneObject& control) {
        return Camera::Ui().WorldToScreen(control.ToWorld(control.Rectangle()->Area().Center()));
    }
    // Taps on what shows this text, or else has this name.
    void Tap(std::string_view text) {
        for (const Label* label : Hub().UILayer().Scene().GetAllInChildren<Label>())
            if (label->Text() == text) return Tap(PlaceOf(label->Object()));
        const SceneObject* object = nullptr;
        Hub().UILayer().Scene().Visit([&](const SceneObject& child) {
            if (child.Name() == text && child.IsActive()) object = &child;
        });
        ASSERT_TRUE(object) << text;
        Tap(PlaceOf(*object));
    }
    void Press(Key key) {
        Engine::Input().Tap(key);
        Wait();
    }

    // In the middle of a tile.
    static Vec2 On(Vec2Int cell) {
        return Camera::Main()->WorldToScreen(IsoWorld::ToPlane({float(cell.X) + 0.5f, float(cell.Y) + 0.5f}));
    }
    // Tiles on land that no panel covers, with some room between them.
    std::vector<Vec2Int> FreePlaces() {
        std::set<Vec2Int> taken;
        for (const LocationItem* item : Director().Location()->GetItems<LocationItem>())
            for (int x = 0; x < item->Size().X; ++x)
                for (int y = 0; y < item->Size().Y; ++y)
                    taken.insert(item->Cell() + Vec2Int{x, y});
        const TileMap& path = Director().Location()->View().TileMapPath();
        const Vec2Int screen = Engine::Renderer().ScreenSize();
        std::vector<Vec2Int> places;
        for (int x = 0; x < 60; ++x)
            for (int y = 0; y < 60; ++y) {
                const Vec2 at = On({x, y});
                const bool isSeen = at.X > 0.05f * float(screen.X) && at.X < 0.65f * float(screen.X) &&
                                    at.Y > 0.25f * float(screen.Y) && at.Y < 0.75f * float(screen.Y);
                if (!isSeen || taken.contains({x, y}) || !path.HasTile({x, y})) continue;
                places.push_back({x, y});
                for (int i = 0; i < 9; ++i)
                    taken.insert({x + i / 3 - 1, y + i % 3 - 1});
            }
        return places;
    }
    // Where nothing else covers it.
    static Vec2 On(const LocationItem& item) {
        const Vec2 from = On(item.Cell());
        for (int x = -60; x <= 60; x += 6) {
            for (int y = -20; y <= 100; y += 6) {
                const Vec2 at = from + Vec2{float(x), float(y)};
                const auto hits = Engine::Input().RaycastAll(at);
                if (!hits.empty() && hits[0]->GetInParents<LocationItem>() == &item) return at;
            }
        }
        ADD_FAILURE() << item.Type() << " is out of sight";
        return from;
    }
    int CountOf(const std::string& type) { return Location().Items().GetCount(type); }
};

TEST_F(DesignersWork, CanBeDoneWithoutTouchingAFile) {
    const std::string file = "QV_Data_Location_01.json", type = "Decor_2";
    WriteFile(folder / "Location_01.txt",
              ReadFile(SOURCE_FOLDER "/content/locations/Location_01.txt").value());
    WriteFile(folder / file, ReadFile(BUILD_FOLDER "/assets/" + file).value());
    Tap("Location_01");
    Tap("Load");
    for (int frame = 0; frame < 1000 && Hub().State().Current() == EditorState::Load; ++frame)
        Wait(1);
    ASSERT_EQ(Hub().State().Current(), EditorState::Navigate);

    // Puts down ten things in a row: the type is found by its name, and a second tap lets go of each.
    Tap("Place");
    Tap("nameFilter");
    Engine::Input().Type("DECOR_2");
    Wait();
    Tap(type);
    const int before = CountOf(type);
    const std::vector<Vec2Int> places = FreePlaces();
    ASSERT_GT(places.size(), 16u);
    for (size_t i = 0; i < 10; ++i) {
        Tap(On(places[i]));
        EXPECT_EQ(Hub().State().Current(), EditorState::Lock);
        Tap(On(places[i]));
        EXPECT_EQ(CountOf(type), before + int(i) + 1);
    }
    // Nothing fits where something stands.
    Tap(On(places[0]));
    Tap(On(places[0]));
    Tap("Apply");
    EXPECT_EQ(CountOf(type), before + 10);
    Press(Key::Escape);
    EXPECT_EQ(Hub().State().Current(), EditorState::Spawn);

    // One of the ten is turned and moved.
    LocationObject* moved = nullptr;
    for (LocationObject* item : Director().Location()->GetItems<LocationObject>())
        if (item->ItemId != Guid() && item->Cell() == places[9]) moved = item;
    ASSERT_TRUE(moved);
    const Guid id = moved->Id;
    Tap("Edit");
    Tap(On(*moved));
    Tap(On(*moved));  // a double click takes hold of it as well
    Tap("Turn");
    Tap(On(places[12]));
    Tap("Apply");
    EXPECT_EQ(moved->Cell(), places[12]);

    // Control and D, pressed and let go within one frame, bring another one like it.
    Tap(On(*moved));
    Engine::Input().Push({.What = InputEvent::Kind::KeyDown, .Pressed = Key::Control});
    Engine::Input().Tap(Key::D);
    Engine::Input().Push({.What = InputEvent::Kind::KeyUp, .Pressed = Key::Control});
    Wait();
    EXPECT_EQ(Hub().State().Current(), EditorState::Spawn);
    EXPECT_TRUE(Location().Spawner().Selected().Flip);
    Tap("Edit");

    // A person moves as well.
    LocationCharacter& person = *Director().Location()->GetItems<LocationCharacter>()[0];
    Tap(On(person));
    Tap(On(places[14]));
    Tap(On(places[14]));
    EXPECT_EQ(Hub().State().Current(), EditorState::Edit);
    EXPECT_EQ(person.Cell(), places[14]);

    // A zone of three tiles is painted with a quick hand, and opens when the thing that was moved is gone.
    Tap("Zones");
    Tap("New");
    const int zone = Location().Zones()->ZoneId();
    const auto isInZone = [&](Vec2Int cell) { return Location().Zones()->Cells().GetZoneId(cell) != 0; };
    const Vec2Int first = *std::ranges::find_if(places, [&](Vec2Int cell) {
        return !isInZone(cell) && !isInZone(cell + Vec2Int{2, 0});
    });
    Engine::Input().Press(On(first));
    Wait(1);
    Engine::Input().Move(On(first + Vec2Int{2, 0}));
    Wait(1);
    Engine::Input().Release(On(first + Vec2Int{2, 0}));
    Wait();
    EXPECT_EQ(Location().Zones()->Data().Find(zone)->Cells.size(), 3u);
    Tap("Triggers");
    Tap("New group");
    Tap(On(*moved));
    EXPECT_EQ(Location().Zones()->Triggers().Get(zone), (std::vector<std::vector<Guid>>{{id}}));
    Tap("focus");
    Tap("fog");
    for (const char* tool : {"navigate", "select", "triggers"}) {
        Tap(tool);
        const SceneObject* fog =
            Director().Location()->View().IsoWorld().FindChild("ZoneFog_" + std::to_string(zone));
        EXPECT_TRUE(fog && fog->IsActive()) << tool;
    }

    Press(Key::Escape);
    Tap("What there is on it");
    Tap("close");
    EXPECT_TRUE(Director().HasChanges());
    Press(Key::Escape);
    Tap("Save");
    EXPECT_FALSE(Director().HasChanges());
    const Vec2Int at = places[12];
    ToolFolder::Path = folder.Path;
    engineOwner.reset();

    // The game shows it.
    PlayedGame game;
    game.Play();
    const MapObjectBase* shown = game.Data().TryGet(id);
    ASSERT_TRUE(shown);
    EXPECT_EQ(ToCell(shown->Position()), at);
    EXPECT_TRUE(shown->Flip());
}

}  // namespace
}  // namespace editor
