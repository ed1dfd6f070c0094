/*
 * Lays out a ruined village and queues the timed tweens that turn it into a rebuilt one, with
 * people who walk up to do the work. PlayRebuild only sets this up: it hands places and moments to
 * the methods of Village, and the tweens carry them out later. While the film runs, one Follow
 * callback moves the view and sorts the standing things by height, so that people can pass before
 * and behind the houses. That callback also keeps the Village alive after PlayRebuild has
 * returned.
 */
#include "content/film/Rebuild.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Engine.h"
#include "engine/animation/Figure.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"

namespace film {
namespace {

using engine::Ease;
using engine::Engine;
using engine::Tweens;

constexpr Vec2 Everything{3000, 1800};
constexpr float ThingSize = 1.75f;

// The island as the player will find it. Its places are counted in pixels of a plan that is 1400 wide.
Vec2 Plan(float x, float y) {
    // The plan counts y downwards, so it is turned round, and the plan's point (700, 350) becomes
    // the origin. Plan(735, 425) is (35, -75) times 4.23, or about (148, -317).
    return Vec2{x - 700, 350 - y} * (5920.f / 1400);
}

// Three layers lie over one another: the ground, the things that stand on it, and the smoke. What
// goes into _standing must be a direct child of _things, or Sort would order it among the wrong
// siblings.
class Village {
public:
    Village(Stage& stage, SceneObject& scene) : _stage(stage), _island(scene.AddChild("island")) {
        for (int i = 0; i < 4; i++)
            stage.Put(_island, "World/Location_01_Ground_" + std::to_string(i + 1), {}, 2);
        _things = &_island.AddChild("things");
        _air = &_island.AddChild("air");
    }

    // A ruin becomes a scaffold, and that a house.
    void House(const std::string& name, Vec2 at, float when) {
        // All three pictures are in place from the start. With help at 10, Decor_12 turns into a
        // scaffold at 13.8 and into a house at 14.9. The house is added last and so stays in
        // front, since Sort keeps the order of things at equal height.
        const std::string picture = "World/" + name + "_State_";
        SceneObject& ruin = Put(picture + "0", at);
        SceneObject& scaffold = Put(picture + "1", at);
        SceneObject& built = Put(picture + "2", at);
        Vanish(ruin, when, 0.1f);
        Appear(scaffold, when, 0.05f);
        Vanish(scaffold, when + 1.1f, 0.1f);
        Appear(built, when + 1.1f, 0.05f);
        Tweens& tweens = Engine::Tweens();
        tweens.PunchScale(&scaffold, {0.12f, 0.16f}, 0.5f, 6).After(when);
        tweens.PunchScale(&built, {0.14f, 0.2f}, 0.6f, 6).After(when + 1.1f);
        Puff(at, when);
        Puff(at, when + 1.1f);
    }
    void Debris(const std::string& name, Vec2 at, float when) {
        SceneObject& object = Put("World/Debris_" + name + "_State_0", at, 1.5f);
        // InBack lets it swell a little before it shrinks to nothing.
        Engine::Tweens().Scale(&object, 0, 0.3f).After(when).With(Ease::InBack);
    }
    // The size goes into the rectangle, not into the scale, which PopUp needs for itself.
    void Plant(const std::string& name, Vec2 at, float when) { PopUp(Put("World/" + name, at, 1.6f), when); }

    // Tidewick's, drawn up on the sand.
    void Boat(Vec2 at) {
        // The parts hang on one object, so that Sort moves the boat as a whole. The lantern is
        // turned back by the 7 degrees that the boat leans, and so hangs straight.
        SceneObject& boat = _things->AddChild("boat");
        boat.Rectangle()->SetAnchoredPosition(at);
        boat.SetLocalAngle(-7);
        boat.SetLocalScale({0.95f, 0.95f});
        _stage.Put(boat, "Figures/Shadow", {0, -50}, Vec2{640, 110});
        _stage.Put(boat, "Film/BoatBehind", {});
        _stage.Put(boat, "Film/Lantern", {-8, 160}).SetLocalAngle(7);
        _stage.Put(boat, "Film/MainSail", {10, 282});
        _stage.Put(boat, "Film/BoatBefore", {});
        _standing.push_back(&boat);
    }

    // Somebody who walks from place to place, each by a time, and does something there.
    struct Act {
        float When;
        Vec2 Place;
        const char* Does;
        bool LooksLeft = false;
    };
    // Needs at least one act, and the acts in order of time. `When` is the moment of arrival: the
    // walk starts earlier, so the act before must leave time for it. Someone whose first act is at
    // 0 is there from the start, others fade in.
    void Person(const std::string& name, std::vector<Act> acts, std::string_view model = "") {
        SceneObject& person = _stage.Person(*_things, name, "Idle", acts.front().Place, ThingSize, model);
        _standing.push_back(&person);
        Tweens& tweens = Engine::Tweens();
        if (acts.front().When > 0) Appear(person, acts.front().When, 0.2f);
        // The animations used here all face right; a negative scale mirrors them to the left.
        const auto play = [&person](const std::string& animation, bool mirrored) {
            person.SetLocalScale({mirrored ? -ThingSize : ThingSize, ThingSize});
            person.Get<engine::Figure>()->Play(animation, true);
        };
        play(std::string("DownRight/DownRight_") + acts.front().Does, acts.front().LooksLeft);
        for (size_t i = 1; i < acts.size(); i++) {
            const Act &from = acts[i - 1], &to = acts[i];
            if (to.Place != from.Place) {
                // This makes 665 units a second. Borlo's first way is 330 on the plan, about 1395
                // units, and takes 2.1 seconds: to arrive at 11 he leaves at 8.9, just after he
                // has appeared at 8.8.
                constexpr float Speed = 3.8f * 100 * ThingSize;
                const Vec2 way = to.Place - from.Place;
                const float seconds = way.Length() / Speed;
                // A way counts as sideways if it is more than 2.4 times as wide as it is high.
                // Marlen's first one is 300 by 90 on the plan, and 300 is more than 216, so it is
                // walked as "Right", mirrored because it leads left.
                const char* facing = std::abs(way.X) > 2.4f * std::abs(way.Y) ? "Right"
                                     : way.Y > 0                              ? "TopRight"
                                                                              : "DownRight";
                tweens.Delay(&person, to.When - seconds,
                             [=] { play(std::string(facing) + "/" + facing + "_Walk", way.X < 0); });
                tweens.MoveAnchored(&person, to.Place, seconds).After(to.When - seconds).With(Ease::Linear);
            }
            // `to` is a reference into acts, which is gone when this runs, but [=] copies the
            // whole Act. Only the pointer in Does is copied, so its text must last, as a literal
            // does.
            tweens.Delay(&person, to.When,
                         [=] { play(std::string("DownRight/DownRight_") + to.Does, to.LooksLeft); });
        }
    }

    // What stands farther down covers the rest.
    void Sort() {
        // Sorted from the highest to the lowest, so the lowest is made the last sibling at the
        // end. The sort must be stable: the three pictures of a house share one height and could
        // change places otherwise.
        std::ranges::stable_sort(_standing, std::greater(), [](const SceneObject* thing) {
            return thing->Rectangle()->AnchoredPosition().Y;
        });
        for (SceneObject* thing : _standing)
            thing->SetAsLastSibling();
    }
    // Scaling moves a point p of the island to p * zoom, so shifting by -at * zoom brings `at` to
    // the middle.
    void Look(Vec2 at, float zoom) {
        _island.SetLocalScale({zoom, zoom});
        _island.Rectangle()->SetAnchoredPosition(at * -zoom);
    }

private:
    // Enters the thing in _standing as well; put on the stage directly, it would be left out of
    // the sorting.
    SceneObject& Put(const std::string& picture, Vec2 at, float size = ThingSize) {
        return *_standing.emplace_back(&_stage.Put(*_things, picture, at, size));
    }
    void Puff(Vec2 at, float when) {
        Tweens& tweens = Engine::Tweens();
        // The smoke is at its thickest when the pictures are exchanged: it fades in from 0.1
        // seconds before `when` and begins to thin out 0.1 after. Fading and drifting both end at
        // `when` + 0.7, by which time the row has spread from 336 to 660 units.
        for (int i = 0; i < 7; i++) {
            SceneObject& smoke = _stage.Put(*_air, "World/Smoke", at + Vec2{float(i) * 56 - 168, 60}, 1.6f);
            Tint(smoke, {1, 1, 1, 0});
            tweens.Fade(&smoke, 0.95f, 0.08f).After(when - 0.1f);
            tweens.Fade(&smoke, 0, 0.6f).After(when + 0.1f);
            tweens.MoveAnchored(&smoke, at + Vec2{float(i) * 110 - 330, 130 + float(i % 3) * 70}, 0.8f)
                .After(when - 0.1f);
        }
    }

    Stage& _stage;
    SceneObject& _island;
    SceneObject* _things;
    SceneObject* _air;
    // Not owned, and reordered by each Sort.
    std::vector<SceneObject*> _standing;
};

}  // namespace

SceneObject& PlayRebuild(Stage& stage, float morning, float help, float end) {
    Tweens& tweens = Engine::Tweens();
    SceneObject& scene = stage.Scene(morning, end);
    // Shared because the callback of Follow below holds a copy; a local Village would be gone by
    // the time it is called.
    const auto village = std::make_shared<Village>(stage, scene);

    // Decor_11 to 14 are cottages, 17 is the lighthouse, 5 a well, 4 a parasol.
    village->Plant("Palm_1", Plan(800, 130), help + 7.2f);
    village->Plant("Tree_2", Plan(690, 170), help + 4.6f);
    village->Debris("Kelp_M_1", Plan(860, 205), help + 2.2f);
    village->Plant("TreeBlossom", Plan(860, 215), help + 4.9f);
    village->Plant("Tree_1", Plan(470, 245), help + 5.2f);
    village->Plant("Palm_2", Plan(1080, 230), help + 7.4f);
    village->House("Decor_12", Plan(555, 325), help + 3.8f);
    village->House("Decor_14", Plan(932, 259), help + 5.2f);
    village->Debris("Stone_M_1", Plan(660, 300), help + 1.6f);
    village->Debris("Coral_M_1", Plan(950, 300), help + 2.6f);
    village->House("Decor_13", Plan(1000, 462), help + 4.7f);
    village->Plant("Tree_3", Plan(440, 275), help + 5.4f);
    village->Debris("Kelp_M_1", Plan(430, 300), help + 1.8f);
    village->House("Decor_17", Plan(462, 378), help + 5.9f);
    village->Debris("Stone_M_1", Plan(860, 395), help + 2);
    village->House("Decor_11", Plan(645, 425), help + 2.4f);
    village->Plant("Roses", Plan(545, 436), help + 6.2f);
    village->Plant("Tulips", Plan(700, 425), help + 6.4f);
    village->Plant("Decor_5_State_0", Plan(860, 420), help + 6);
    village->Plant("TreeBlossom", Plan(400, 452), help + 5.8f);
    village->Debris("Stone_M_1", Plan(545, 500), help + 2.4f);
    village->Plant("Palm_2", Plan(560, 545), help + 6.8f);
    village->Plant("Decor_4_State_0", Plan(700, 560), help + 7);

    // Tidewick comes up from the shore and finds nobody; then they all come.
    village->Boat(Plan(838, 552));
    village->Person("Tidewick",
                    {{0, Plan(752, 585), "Idle"},
                     {help - 1.5f, Plan(735, 455), "Sad"},
                     {help + 0.6f, Plan(735, 455), "Wave"},
                     {help + 1.7f, Plan(735, 455), "Celebrate"},
                     {help + 2.8f, Plan(690, 450), "Work_Hard", true},
                     {end - 2.4f, Plan(735, 455), "Celebrate"}},
                    "Film/Helmsman");
    // Acts and building times belong together. Marlen works beside Decor_13 from help + 4.3,
    // shortly before its ruin changes at help + 4.7, so moving one means moving the other.
    village->Person("Marlen", {{help - 1, Plan(1090, 350), "Idle"},
                               {help + 1.2f, Plan(790, 440), "Wave", true},
                               {help + 4.3f, Plan(940, 478), "Work_Soft"},
                               {end - 2.2f, Plan(790, 440), "Celebrate", true}});
    village->Person("Borlo", {{help - 1.2f, Plan(350, 470), "Idle"},
                              {help + 1, Plan(680, 470), "Wave"},
                              {help + 2.6f, Plan(600, 442), "Work_Hard"},
                              {end - 2, Plan(680, 470), "Celebrate"}});
    village->Person("Rilla", {{help - 0.9f, Plan(1060, 535), "Idle"},
                              {help + 1.6f, Plan(770, 480), "Wave", true},
                              {help + 3.6f, Plan(825, 440), "Work_Soft"},
                              {end - 2.1f, Plan(770, 480), "Celebrate", true}});
    // The short stop at (612, 488) leads round the cottage at (645, 425); the straight way to the
    // next place would run almost through it.
    village->Person("Zeppo", {{help - 0.6f, Plan(730, 170), "Idle"},
                              {help + 1.4f, Plan(718, 428), "Wave"},
                              {help + 3.4f, Plan(612, 488), "Idle"},
                              {help + 4.4f, Plan(508, 392), "Work_Hard", true},
                              {end - 1.9f, Plan(712, 485), "Celebrate"}});

    Follow(scene, 0, end, [=](float time) {
        // The view closes in on the square first and draws back 0.4 seconds after it has got
        // there. It sets out half a second before the scene is shown, so it is already moving by
        // then.
        const float in = Smooth(morning - 0.5f, help + 1.2f, time),
                    out = Smooth(help + 1.6f, help + 6.4f, time);
        const Vec2 square = Plan(735, 425), middle = Plan(722, 358);
        village->Look(Lerp(Lerp(Plan(700, 372), square, in), middle, out),
                      engine::Lerp(engine::Lerp(0.62f, 1.22f, in), 0.76f, out));
        // Needed at each step, as people change their height while they walk.
        village->Sort();
    });

    // The light of the first morning; later the sun is up.
    SceneObject& dawn = stage.Area(scene, {0.2f, 0.22f, 0.5f, 0.42f}, {}, Everything);
    // This is over at 10, before the fade below starts at 11.5. Both change the alpha, so they
    // must not overlap.
    tweens.Tint(&dawn, {1, 0.7f, 0.38f, 0.22f}, 3).After(morning + 0.8f);
    tweens.Fade(&dawn, 0, 2).After(help + 1.5f);
    // The night ends in mist, which drifts apart.
    SceneObject& veil = stage.Area(scene, {0.42f, 0.48f, 0.64f, 1}, {}, Everything);
    Vanish(veil, morning + 0.5f, 1.2f);
    for (int i = 0; i < 8; ++i) {
        // As 5 and 8 share no divisor, i * 5 % 8 takes each value from 0 to 7 once: 0, 5, 2, 7 and
        // so on. The strips thus get a row and a column each without forming a slope.
        const Vec2 at{float(i * 5 % 8) * 380 - 1330, 640 - float(i) * 175};
        SceneObject& mist =
            stage.Put(scene, "Film/Mist", at, Vec2{2300 + 60 * float(i), 420 + 20 * float(i)});
        Tint(mist, {0.82f, 0.85f, 0.95f, 0.6f});
        tweens.MoveAnchoredX(&mist, at.X + (at.X < 0 ? -700.f : 700.f), 5)
            .After(morning)
            .With(Ease::InOutSine);
        // The last strip is gone at 10.14, while the drift goes on until 11.2, so no mist is seen
        // to stop.
        Vanish(mist, morning + 0.9f + 0.12f * float(i), 2.2f);
    }
    // The caller can lay more over the scene, as PlayIntro does with its clouds.
    return scene;
}

}  // namespace film
