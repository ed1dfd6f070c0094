/*
 * Builds objects from templates and checks which colliders a point hits, in what order, and who
 * hears of it. Points are given in the world and turned into screen positions by the main camera,
 * which the fixture adds before a test body runs. One path asks for the raw list of hits, front
 * first; the other sends a finger through the input and reads what the components wrote into one
 * shared static string. That string outlives each test, so the fixture clears it.
 */
#include "engine/world/Collider.h"

#include "engine/render/SpriteView.h"
#include "engine/scene/Scenes.h"
#include "engine/world/IsoWorld.h"
#include "tests/engine/UiFixture.h"

namespace engine {
namespace {

class Touched : public Component {
public:
    void OnPointerEnter(PointerEvent&) override { Note("enter"); }
    void OnPointerDown(PointerEvent&) override { Note("down"); }
    void OnPointerUp(PointerEvent&) override { Note("up"); }

    // Static, because the templates create the components and the tests keep no pointer to them.
    // All fields therefore write into one string, in the order of the events.
    static inline std::string Heard;

private:
    void Note(const char* what) { Heard += Object().Name() + "." + what + " "; }
};

class ColliderTest : public UiTest {
protected:
    ColliderTest() {
        // Must come before a template names "Touched" as a component.
        ComponentTypes::Add<Touched>("Touched");
        Touched::Heard.clear();
        Engine::Scenes().AddObject("camera").Add<Camera>();
    }

    SceneObject& AddToWorld(std::string_view json) {
        return Named(Template::Read(json, "test")->Instantiate(&world));
    }
    static SceneObject& Named(SceneObject& made) {
        // Cuts the name at its first bracket, so "far(x)" becomes "far". Without a bracket find
        // gives npos and the whole name stays.
        made.SetName(made.Name().substr(0, made.Name().find('(')));
        return made;
    }
    static Vec2 On(Vec2 point) { return Camera::Main()->WorldToScreen(point); }
    static std::string Hits(Vec2 point) {
        std::string names;
        for (const Ref<SceneObject>& hit : Engine::Input().RaycastAll(On(point)))
            names += hit->Name() + " ";
        return names;
    }

    SceneObject& world = Engine::Scenes().AddObject("world").Add<IsoWorld>().Object();
};

TEST_F(ColliderTest, FindsEverythingAtAPointFrontFirst) {
    Named(Make(R"({"name": "sea", "Collider": {"everywhere": true, "order": -100}})"));
    // The diamond reaches 1 to each side and 2 up and down, so it fills only half of its bounding
    // box. A point near a corner of the box still misses it.
    AddToWorld(R"({"name": "far", "IsoObject": {"position": [1, 1]},
                   "Collider": {"points": [[-1, 0], [0, -2], [1, 0], [0, 2]]}})");
    SceneObject& near = AddToWorld(R"({"name": "near", "IsoObject": {"position": [0, 0]}, "children": [
        {"name": "skin", "children": [{"name": "shape", "Collider": {"points": [[0, 0], [2, 0], [2, 2], [0, 2]]}}]}]})");
    Step();
    EXPECT_EQ(Hits({0.3f, 0.8f}), "shape far sea ");
    EXPECT_EQ(Hits({-0.3f, 0.8f}), "far sea ");
    EXPECT_EQ(Hits({-0.9f, 2}), "sea ");  // within its bounds, outside of its shape
    EXPECT_EQ(Hits({-9, 4}), "sea ");

    SceneObject& skin = *near.FindChild("skin");
    // Mirrored, the square covers x from -2 to 0 instead of 0 to 2, so the two points swap their
    // results. The corners now also run the other way round.
    skin.SetLocalScale({-1, 1});
    EXPECT_EQ(Hits({0.3f, 0.8f}), "far sea ");
    EXPECT_EQ(Hits({-0.3f, 0.8f}), "shape far sea ");

    // A group that is added later lifts its objects to its own order, until it is switched off.
    SceneObject& far = *world.FindChild("far");
    SortingGroup& lifted = far.Add<SortingGroup>();
    lifted.SetOrder(5);
    EXPECT_EQ(Hits({-0.3f, 0.8f}), "far shape sea ");
    lifted.SetEnabled(false);
    EXPECT_EQ(Hits({-0.3f, 0.8f}), "shape far sea ");
    skin.SetActive(false);
    EXPECT_EQ(Hits({-0.3f, 0.8f}), "far sea ");
}

TEST_F(ColliderTest, TakesTheShapeOfAPicture) {
    std::vector<uint32_t> pixels(200 * 100, 0x55ffffff);  // a shadow on the left
    for (size_t i = 0; i < pixels.size(); ++i)
        if (i % 200 >= 100 && (i % 200 < 145 || i % 200 > 155)) pixels[i] = 0xffffffff;  // with a gap
    SceneObject& tree = AddToWorld(R"({"name": "tree", "SpriteView": {}, "children": [{"name": "touch"}]})");
    tree.Get<SpriteView>()->SetSprite(std::make_shared<Sprite>(Texture::FromPixels(200, 100, pixels)));
    // This collider has no points of its own and sits on a child, so its shape has to come from
    // the picture of the parent.
    tree.FindChild("touch")->Add<Collider>();
    EXPECT_EQ(Hits({0.5f, 0}), "touch ");
    EXPECT_EQ(Hits({-0.5f, 0}), "");
    tree.SetLocalScale({-1, 1});
    EXPECT_EQ(Hits({-0.5f, 0}), "touch ");
    // The negative scale and the flip cancel out, so the faint half lies on the left again.
    tree.Get<SpriteView>()->SetFlip(true, false);
    EXPECT_EQ(Hits({-0.5f, 0}), "");
    EXPECT_EQ(Hits({0.5f, 0.7f}), "");
}

TEST_F(ColliderTest, AHeldFingerEntersWhatItPassesAndTheUserInterfaceComesFirst) {
    for (const char* x : {"-4", "0", "4"}) {
        AddToWorld(std::string(R"({"name": "field)") + x + R"(", "position": [)" + x + R"(, 0], "Touched": {},
            "children": [{"name": "shape", "Collider": {"points": [[-1, -1], [1, -1], [1, 1], [-1, 1]]}}]})");
    }
    // The squares end 1 from their centres, which leaves gaps of 2 between them. The release over
    // the last field still goes to the first, which took the press.
    Press(On({-4, 0}));
    Move(On({0, 0}));
    Move(On({4, 0}));
    Release(On({4, 0}));
    EXPECT_EQ(std::exchange(Touched::Heard, {}),
              "field-4.enter field-4.down field0.enter field4.enter field-4.up ");

    Make(R"({"Canvas": {}, "children": [{"name": "window", "rect": {"size": [300, 300]}, "Image": {}}]})");
    Press(On({0, 0}));
    Release(On({0, 0}));
    EXPECT_EQ(Touched::Heard, "");
    // The list of hits still holds the shape behind the window; only the pointer events stop at
    // the first hit.
    EXPECT_EQ(Hits({0, 0}), "window shape ");
}

}  // namespace
}  // namespace engine
