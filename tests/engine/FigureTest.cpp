/*
 * Plays animations on figures and checks them mostly without a screen: a painter that only takes
 * notes stands in for the real one, and the tests read placements, tints and strips from its
 * notes. Playing sets the animation, stepping the engine moves it on, and drawing shows the pose
 * at that moment, so the tests repeat this order. A frame counts as 0.016 seconds when lengths are
 * turned into numbers of steps. Only the test of fading looks at real pixels.
 */
#include "engine/animation/Figure.h"

#include "engine/assets/Assets.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Scenes.h"
#include "tests/engine/UiFixture.h"

namespace engine {
namespace {

// Notes where pictures are drawn.
class Sketch : public Painter {
public:
    struct Drawn {
        const Texture* Picture;
        Affine Placement;
        Color Tint;
    };
    std::vector<Drawn> Pictures;
    std::vector<std::vector<Vertex>> Strips;
    // Holds the alpha of the last layer. It stays 0 if the figure is drawn without one.
    float Alpha = 0;

    void Triangles(const Texture*, std::span<const Vertex> vertices, std::span<const uint16_t>,
                   Material) override {
        // A span doesn't own its vertices, so they are copied to outlast the call.
        Strips.emplace_back(vertices.begin(), vertices.end());
    }
    void Quad(const Texture* texture, const Affine& placement, const Rect&, const Rect&, Color tint,
              Material) override {
        Pictures.push_back({texture, placement, tint});
    }
    void PushClip(const Affine&, const Rect&) override {}
    void PopClip() override {}
    void PushAlpha(float) override {}
    void PopAlpha() override {}
    void PushLayer(float alpha) override { Alpha = alpha; }
    void PopLayer() override {}
    Rect View() const override { return {}; }
    const Affine& Screen() const override { return _screen; }

private:
    Affine _screen;
};

class FigureTest : public UiTest {
protected:
    static Sketch Draw(Figure& figure) {
        Sketch sketch;
        figure.Draw(sketch);
        return sketch;
    }
    static const Texture* Picture(const std::string& key) {
        // Pictures are compared by address, so this relies on the assets handing out the same
        // texture that the figure draws.
        return Engine::Assets().Resource<Sprite>("Figures/" + key)->Picture.get();
    }
    static int IndexOf(const Sketch& sketch, const std::string& key) {
        // Gives the first match in drawing order, or -1 when the picture wasn't drawn.
        for (size_t i = 0; i < sketch.Pictures.size(); ++i)
            if (sketch.Pictures[i].Picture == Picture(key)) return int(i);
        return -1;
    }

    Figure& hero = *Make(R"({"Figure": {"model": "Figures/Character_Tidewick"}})").Get<Figure>();
    std::string heard;
};

TEST_F(FigureTest, ReportsOnlyAnimationsThatReachTheirEnd) {
    const auto note = [this](const char* what) { return [this, what] { heard += what; }; };
    ASSERT_TRUE(hero.Play("Right/Right_Walk", false, note("walk ")));
    Step(10);
    ASSERT_TRUE(hero.Play("Right/Right_Idle", false, note("idle ")));
    // The division rounds down, so a few more frames make sure that the end is passed. The walk
    // was replaced after 10 frames and must never report.
    Step(int(hero.Length("Idle") / 0.016f) + 3);
    EXPECT_EQ(std::exchange(heard, {}), "idle ");

    ASSERT_TRUE(hero.Play("Walk", true, note("loop ")));
    Step(200);
    EXPECT_EQ(heard, "");

    // An animation may be started again from its own end, for ever.
    int rounds = 0;
    // The function hands itself on as its own callback, so it has to be a named std::function that
    // is captured by reference.
    std::function<void()> idle = [&] {
        ++rounds;
        hero.Play("Down/Down_Walk", false, idle);
    };
    idle();
    Step(120);
    // The first round is the call by hand; the ends after 38, 76 and 114 frames start three more
    // within the 120.
    EXPECT_EQ(rounds, 4);  // one takes 38 frames
    // Another animation ends the chain while the local variables that it captures still exist.
    hero.Play("Walk");
    Step(100);
}

TEST_F(FigureTest, MissingAnimationsAndSkinsChangeNothing) {
    hero.Play("Walk", true);
    // In turn: no name, an unknown clip, a direction without a clip, a direction with an unknown
    // one, an unknown direction, a missing prefix and a lone slash. A full name carries its
    // direction twice, as in "Right/Right_Walk".
    for (const char* name : {"", "Fly", "Right/Right_", "Right/Right_Fly", "Up/Up_Walk", "Right/Walk", "/"}) {
        EXPECT_FALSE(hero.HasAnimation(name));
        EXPECT_FALSE(hero.Play(name));
        EXPECT_EQ(hero.Length(name), 0);
    }
    EXPECT_EQ(hero.Playing(), "Walk");
    EXPECT_FALSE(hero.SetSkin("Gala"));
    EXPECT_EQ(hero.Skin(), "Normal");

    // A figure without a model must survive playing, drawing and stepping.
    Figure& nobody = Engine::Scenes().AddObject("nobody").Add<Figure>();
    EXPECT_FALSE(nobody.Play("Idle"));
    Draw(nobody);
    Step();
}

TEST_F(FigureTest, RaisesEventsOnceInEachPass) {
    struct Listener : Tracked {
        std::string* Heard;
        Figure* Worker;
        void Note(const std::string& event) {
            *Heard += event + " ";
            // The pointer is cleared before the call, so the listener interferes only once.
            if (event == "Action" && Worker) std::exchange(Worker, nullptr)->Play("Idle");
        }
    } listener;
    listener.Heard = &heard;
    listener.Worker = nullptr;
    hero.EVENT.Add(on<&Listener::Note>(&listener));
    hero.Play("Right/Right_Work_Trees", true);
    const int frames = int(hero.Length("Work_Trees") / 0.016f);
    Step(2 * frames);
    EXPECT_EQ(std::exchange(heard, {}), "Hit Hit Action Hit Hit Action ");

    // When the figure turns, a loop goes on where it was.
    hero.Play("Work_Trees");
    for (const char* turn : {"Down/Down_Work_Trees", "Right/Right_Work_Trees"}) {
        hero.Play(turn, true);
        // Half a pass in each direction makes one pass in all, and so one set of events. Starting
        // afresh at the turn would never get through a whole pass.
        Step(frames / 2);
    }
    EXPECT_EQ(std::exchange(heard, {}), "Hit Hit Action ");

    // If the listener starts something else at an event, the old animation sends no more events.
    listener.Worker = &hero;
    hero.Play("Work_Trees", false, [this] { heard += "done "; });
    Step(2 * frames);
    // The idle animation began at "Action", so the work never reached its end and "done" is
    // missing.
    EXPECT_EQ(heard, "Hit Hit Action ");
}

// Each direction has steps of its own. A figure that turns goes on at the same point of a step.
TEST_F(FigureTest, KeepsItsStepWhenItTurns) {
    Figure& ahead = *Make(R"({"Figure": {"model": "Figures/Character_Tidewick"}})").Get<Figure>();
    // This figure walks down for all 30 frames. The other one turns to the same walk after 20, so
    // both should show the same pose at the end.
    ahead.Play("Down/Down_Walk", true);
    hero.Play("Right/Right_Walk", true);
    Step(20);
    hero.Play("Down/Down_Walk", true);
    Step(10);
    const Sketch turned = Draw(hero), straight = Draw(ahead);
    // Checked first, because the loop uses one index for both lists.
    ASSERT_EQ(turned.Pictures.size(), straight.Pictures.size());
    for (size_t i = 0; i < turned.Pictures.size(); ++i) {
        const Vec2 apart = turned.Pictures[i].Placement.Apply({}) - straight.Pictures[i].Placement.Apply({});
        EXPECT_LT(apart.Length(), 0.001f) << i;
    }
}

TEST_F(FigureTest, NoFootHidesBehindTheOther) {
    for (const std::string facing : {"Down", "DownRight", "Right", "TopRight", "Top"}) {
        hero.Play(facing + "/" + facing + "_Idle", true);
        Step(10);
        std::vector<float> feet;
        // The loop binds to a member of the temporary sketch, which keeps the whole sketch alive
        // until the loop ends.
        for (const Sketch::Drawn& drawn : Draw(hero).Pictures)
            if (drawn.Picture == Picture("Tidewick/Foot_" + facing))
                feet.push_back(drawn.Placement.Apply({}).X);
        ASSERT_EQ(feet.size(), 2u) << facing;
        EXPECT_GT(std::abs(feet[0] - feet[1]), 0.08f) << facing;
    }
}

TEST_F(FigureTest, StrikesWithTheSameSideOfATool) {
    for (const auto& [clip, tool] : {std::pair("Right/Right_Work_Trees", "Tools/Axe"),
                                     {"DownRight/DownRight_Work_Soft", "Tools/Sickle"}}) {
        hero.Play(clip, true);
        for (float time = 0; time < hero.Length(clip); time += 0.016f) {
            Step();
            const Sketch sketch = Draw(hero);
            const int index = IndexOf(sketch, tool);
            ASSERT_GE(index, 0);
            const Affine& at = sketch.Pictures[size_t(index)].Placement;
            // The determinant of the two axes: (1, 0) and (0, 1) give 1, while a mirrored x axis
            // (-1, 0) gives -1. Rotation doesn't change its sign, so the tool may swing freely.
            EXPECT_GT(at.X.X * at.Y.Y - at.X.Y * at.Y.X, 0) << clip << " " << time;  // no mirror image
        }
    }
}

TEST_F(FigureTest, LooksInAllDirections) {
    hero.Play("Down/Down_Idle");
    Sketch down = Draw(hero);
    EXPECT_GE(IndexOf(down, "Tidewick/Head_Down"), 0);
    EXPECT_EQ(down.Strips.size(), 4u);  // arms and legs
    hero.Play("Right/Right_Idle");
    EXPECT_GE(IndexOf(Draw(hero), "Tidewick/Head_Right"), 0);

    // Turned beyond a drawn direction it shows the mirror image of another.
    hero.Play("Down/Down_Idle_Look");
    Step(105);
    const Sketch looking = Draw(hero);
    const int head = IndexOf(looking, "Tidewick/Head_DownRight");
    ASSERT_GE(head, 0);
    // A negative x axis means that the picture is drawn mirrored.
    EXPECT_LT(looking.Pictures[size_t(head)].Placement.X.X, 0);

    // From behind, a laughing head is the usual one, and hands held out are covered by the body.
    hero.Play("Top/Top_Celebrate");
    Step(10);  // until its head has turned
    EXPECT_GE(IndexOf(Draw(hero), "Tidewick/Head_Top"), 0);
    hero.Play("Right/Right_Work_Hard");
    EXPECT_GE(IndexOf(Draw(hero), "Tools/Hammer"), 0);
    // The sketch from the idle pose has no hammer, so the tool shows only in the work that needs
    // it.
    EXPECT_EQ(IndexOf(down, "Tools/Hammer"), -1);
}

TEST_F(FigureTest, BendsArmsWithoutCreases) {
    Figure& worker =
        *Make(R"({"Figure": {"model": "Figures/BuildingWorker", "animation": "Work_1"}})").Get<Figure>();
    for (float time = 0; time < worker.Length("Work_1"); time += 0.016f) {
        Step();
        for (const std::vector<Vertex>& strip : Draw(worker).Strips) {
            // Written as a sum, since size() - 2 would wrap round for a strip with fewer than two
            // vertices.
            for (size_t i = 0; i + 2 < strip.size(); ++i) {
                const Vec2 a = strip[i + 1].Position - strip[i].Position,
                           b = strip[i + 2].Position - strip[i].Position;
                // In a strip every second triangle runs the other way round, so the sign is turned
                // for the even ones. A fold in the arm would flip a triangle and give a negative
                // value; triangles without an area are allowed.
                EXPECT_GE((a.X * b.Y - a.Y * b.X) * (i % 2 ? 1 : -1), 0) << time;
            }
        }
    }
}

// The arms once stood one behind the other for a moment when the jellyfish turned.
TEST_F(FigureTest, JellyfishHasFourArmsInEveryTurn) {
    Figure& jellyfish = *Make(R"({"Figure": {"model": "Figures/Animal_1"}})").Get<Figure>();
    const auto swim = [&](std::string_view facing, const char* animation, int frames) {
        const std::string direction(facing);
        ASSERT_TRUE(jellyfish.Play(direction + "/" + direction + "_" + animation, true));
        for (int frame = 0; frame < frames; ++frame) {
            std::vector<float> roots;
            for (const std::vector<Vertex>& arm : Draw(jellyfish).Strips)
                roots.push_back((arm[0].Position.X + arm[1].Position.X) / 2);
            ASSERT_EQ(roots.size(), 4);
            // The drawing order may differ from the order on the screen. Once sorted, only
            // neighbours need comparing.
            std::ranges::sort(roots);
            for (size_t i = 1; i < roots.size(); ++i)
                ASSERT_GT(roots[i] - roots[i - 1], 0.06f) << direction << " " << animation << frame;
            Step();
        }
    };
    for (const std::string_view from : FigureModel::Facings) {
        for (const std::string_view to : FigureModel::Facings) {
            // Twenty frames let the figure settle in its first direction. The next three moves
            // last only 3 frames each, so each new turn begins soon after the one before.
            swim(from, "Idle", 20);
            swim(to, "Walk", 3);
            swim(from, "Walk", 3);  // turns back at once
            swim(to, "Idle", 3);
        }
    }
}

TEST_F(FigureTest, WearsSkinsAndColours) {
    Figure& villager =
        *Make(
             R"({"Figure": {"model": "Figures/Villager", "skin": "Captain", "animation": "Down/Down_Idle"}})")
             .Get<Figure>();
    EXPECT_EQ(villager.Playing(), "Down/Down_Idle");
    EXPECT_GE(IndexOf(Draw(villager), "Captain/Body_Down"), 0);
    ASSERT_TRUE(villager.SetSkin("Gardener"));
    villager.SetTint({1, 1, 1, 0.5f});
    const Sketch changed = Draw(villager);  // in the same frame
    EXPECT_EQ(IndexOf(changed, "Captain/Body_Down"), -1);
    EXPECT_GE(IndexOf(changed, "Gardener/Body_Down"), 0);
    // The transparency goes to the layer as a whole, while each picture in it stays opaque.
    // Otherwise overlapping parts would show through one another.
    EXPECT_EQ(changed.Alpha, 0.5f);
    for (const Sketch::Drawn& picture : changed.Pictures)
        EXPECT_EQ(picture.Tint.A, 1);
    villager.SetTint({1, 1, 1, 0});
    // A figure that can't be seen isn't drawn at all.
    EXPECT_TRUE(Draw(villager).Pictures.empty());
}

TEST_F(FigureTest, FadesAsOnePicture) {
    Camera& camera = Engine::Scenes().AddObject("camera").Add<Camera>();
    camera.Background = {0.2f, 0.5f, 0.8f, 1};
    const auto capture = [&](float alpha) {
        // Replaces only the alpha and keeps the colour of the case.
        hero.SetTint(hero.GetTint().WithAlpha(alpha));
        return Engine::Renderer().Capture();
    };
    struct {
        Color Tint;
        float Height, Mirrored;
    } const cases[] = {{{1, 1, 1, 1}, 1, 1}, {{0.5f, 0.5f, 0.5f, 1}, 0.3f, -1}, {{1, 1, 1, 1}, 4, -1}};
    for (const auto& [tint, height, mirrored] : cases) {
        camera.SetOrthographicSize(height);
        hero.Object().SetLocalScale({mirrored, 1});
        hero.SetTint(tint);
        const std::vector<uint32_t> ground = capture(0), whole = capture(1), half = capture(0.5f);
        // Without this, a figure that isn't visible would pass the comparison below.
        EXPECT_NE(ground, whole);
        int farthest = 0;
        for (size_t i = 0; i < half.size(); ++i) {
            // Three colour channels; the alpha in the top byte is left out.
            for (const int shift : {0, 8, 16}) {
                const auto part = [&](uint32_t pixel) { return int(pixel >> shift & 0xff); };
                // Measures how far a channel is from halfway between ground and figure. With a
                // ground of 100 and a figure of 200, one layer gives 150 and a distance of 0. Two
                // overlapping parts, each half transparent, would give 175 and a distance of 25.
                farthest =
                    std::max(farthest, std::abs(2 * part(half[i]) - part(ground[i]) - part(whole[i])) / 2);
            }
        }
        EXPECT_LE(farthest, 2) << "its parts show through one another";
    }
}

TEST_F(FigureTest, IsAsLargeOnACanvasAsInTheWorld) {
    SceneObject& canvas = Make(R"({"Canvas": {}, "children": [
        {"name": "worker", "Figure": {"model": "Figures/Character_Tidewick"}}]})");
    const Rect inWorld = hero.Bounds();
    const Rect onCanvas = canvas.FindChild("worker")->Get<Figure>()->Bounds();
    EXPECT_NEAR(inWorld.Height, onCanvas.Height, 0.01f);
}

TEST_F(FigureTest, EveryModelOfTheContentCanBeRead) {
    // Goes through the folder instead of a list of names, so a new model is tested without a
    // change here.
    for (const auto& model : Engine::Assets().ResourcesIn<FigureModel>("Figures")) {
        ASSERT_TRUE(model);
        for (const FigureModel::Skin& skin : model->Skins)
            EXPECT_EQ(skin.Looks.size(), model->Parts.size()) << skin.Name;
        // An unknown animation has a length of 0, so a clip of that length couldn't be told from a
        // missing one.
        for (const FigureModel::Clip& clip : model->Clips)
            EXPECT_GT(clip.Length, 0) << clip.Name;
    }
}

}  // namespace
}  // namespace engine
