/*
 * Checks the depths that IsoWorld gives to boxes on an isometric ground. Objects are added under
 * one world and sorted during Step, and a smaller world Z means nearer to the viewer, hence drawn
 * later. Covers works out from positions and sizes alone which of two boxes hides the other, and
 * ExpectRightOrder holds the depths of all pairs against it. Fill supplies repeatable random
 * layouts, while other tests look at moving walkers, overlapping boxes, objects out of sight and
 * placement.
 */
#include "engine/world/IsoWorld.h"

#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "tests/engine/UiFixture.h"

namespace engine {
namespace {

class IsoWorldTest : public UiTest {
protected:
    // Also noted in objects, in the order of adding, which several tests rely on when they pick
    // objects by index.
    IsoObject& Add(Vec3 position, Vec3 size) {
        IsoObject& object = world.Object().AddChild("object").Add<IsoObject>();
        object.SetPosition(position);
        object.SetSize(size);
        objects.push_back(&object);
        return object;
    }

    static float Depth(const IsoObject& object) { return object.Object().WorldPosition().Z; }

    // Whether a must be drawn after b: some line of sight meets both, and a first.
    static bool Covers(const IsoObject& a, const IsoObject& b) {
        const Vec3 p = a.Position(), q = b.Position();
        const Vec3 s = a.Size(), t = b.Size();
        // A line of sight runs along x and y alike, so it keeps its x - y.
        const float from = std::max(p.X - p.Y - s.Y, q.X - q.Y - t.Y);
        // The boxes share the lines between the larger lower end and the smaller upper end. Unit
        // boxes at (0, 0) and (1, 0) span -1 to 1 and 0 to 2, so they share 0 to 1.
        const float to = std::min(p.X + s.X - p.Y, q.X + t.X - q.Y);
        // Boxes that merely touch at an edge share no line; the margin absorbs rounding.
        if (to - from < 0.01f) return false;
        const float column = (from + to) / 2;
        // The x at which the line x = y + column enters a box from the near side. In the example
        // column is 0.5, which gives 0.5 for the first box and 1 for the second, so the first
        // covers the second.
        const auto entry = [&](Vec3 corner) { return std::max(corner.X, corner.Y + column); };
        return entry(p) < entry(q);
    }

    void ExpectRightOrder() {
        for (const IsoObject* a : objects) {
            for (const IsoObject* b : objects) {
                // Pairs are visited both ways round, so one direction is enough here. Boxes that
                // share no line may have any order.
                if (a == b || !Covers(*a, *b)) continue;
                ASSERT_LT(Depth(*a), Depth(*b)) << a->Position().X << "," << a->Position().Y << " and "
                                                << b->Position().X << "," << b->Position().Y;
            }
        }
    }

    // Fills the ground with rectangles that don't overlap; a taken tile is never free again.
    void Fill(int side, Random& random, int longest) {
        std::vector<bool> taken(size_t(side * side));
        for (int i = 0; i < side * side; ++i) {
            const int x = random.Int(0, side), y = random.Int(0, side);
            // The upper bound is exclusive, so a bound of 2 always gives 1. This mixes in many
            // strips one tile deep, which are harder to sort than squares.
            const int w = random.Int(1, longest + 1), h = random.Int(1, random.Int(0, 2) ? 2 : longest + 1);
            // Checked before the tiles are looked up, as a rectangle over the edge would lead to
            // wrong or missing entries.
            bool free = x + w <= side && y + h <= side;
            for (int t = 0; free && t < w * h; ++t)
                free = !taken[size_t(x + t % w + (y + t / w) * side)];
            // No second try for this one, so some of the ground stays empty.
            if (!free) continue;
            for (int t = 0; t < w * h; ++t)
                taken[size_t(x + t % w + (y + t / w) * side)] = true;
            Add({float(x), float(y)}, {float(w), float(h), 1});
        }
    }

    IsoWorld& world = Engine::Scenes().AddObject("world").Add<IsoWorld>();
    std::vector<IsoObject*> objects;
};

TEST_F(IsoWorldTest, DrawsWhatStandsBehindFirst) {
    for (int seed = 0; seed < 40; ++seed) {
        Random random{uint64_t(seed)};
        // Sides run from 6 to 19 and longest from 1 to 9. Seed 20, for example, gives 6 + 6 = 12
        // and 1 + 2 = 3.
        Fill(6 + seed % 14, random, 1 + seed % 9);
        Step();
        ExpectRightOrder();
        // An object that goes away and comes back finds its right place again.
        for (int round = 0; round < 5; ++round) {
            for (int i = 0; i < 5; ++i) {
                IsoObject& object = *objects[size_t(random.Int(0, int(objects.size())))];
                const Vec3 old = object.Position();
                // Far beyond the largest ground, whose side is 19.
                object.SetPosition({100, 100});
                Step();
                // No step follows here, so the return of this object and the departure of the next
                // are sorted together.
                object.SetPosition(old);
            }
            Step();
            ExpectRightOrder();
        }
        world.Object().DestroyChildren();
        // The pointers lead to the objects just destroyed, so they have to go as well.
        objects.clear();
    }
}

TEST_F(IsoWorldTest, SortsWalkersBetweenBuildings) {
    Random random(5);
    std::vector<IsoObject*> walkers;
    // Buildings with a lane on each side, and walkers in the lanes.
    for (int x = 0; x < 5; ++x) {
        for (int y = 0; y < 5; ++y)
            Add({float(x * 6), float(y * 6)}, {float(random.Int(1, 6)), float(random.Int(1, 6)), 2});
    }
    for (int i = 0; i < 5; ++i) {
        // Buildings are at most 5 long on a grid of 6, which leaves a lane from 5 to 6. A walker
        // fills 5.2 to 5.8 of it and so never overlaps a building.
        walkers.push_back(&Add({float(i * 6) + 5.2f, 0.3f * float(i)}, {0.6f, 0.6f, 1}));
        walkers.push_back(&Add({-1, float(i * 6) + 5.2f}, {0.6f, 0.6f, 1}));
    }
    for (int frame = 0; frame < 150; ++frame) {
        for (size_t i = 0; i < walkers.size(); ++i) {
            // Walkers were added in pairs: even ones go along y, odd ones along x.
            const Vec3 way = i % 2 ? Vec3{0.21f, 0} : Vec3{0, 0.21f};
            // Two walkers that meet at a crossing have no right order; they take turns.
            if (frame % 2 == int(i % 2)) walkers[i]->SetPosition(walkers[i]->Position() + way);
        }
        Step();
        for (const IsoObject* walker : walkers) {
            // The 25 buildings were added first, so this leaves the walkers out.
            for (size_t i = 0; i < 25; ++i) {
                ASSERT_TRUE(!Covers(*walker, *objects[i]) || Depth(*walker) < Depth(*objects[i]));
                ASSERT_TRUE(!Covers(*objects[i], *walker) || Depth(*objects[i]) < Depth(*walker));
            }
        }
    }
}

TEST_F(IsoWorldTest, KeepsTheOrderOfWhatOverlaps) {
    const IsoObject& road = Add({3, 3}, {1, 1, 0});
    IsoObject& walker = Add({3.2f, 3.2f}, {0.5f, 0.5f, 1});
    const IsoObject& onTop = Add({3.3f, 3.3f, 1}, {0.2f, 0.2f, 1});
    const IsoObject& building = Add({4, 3}, {2, 2, 1});
    IsoObject& other = Add({3.2f, 3.2f}, {0.5f, 0.5f, 1});
    Step();
    EXPECT_GT(Depth(road), Depth(building));  // what is flat covers nothing that stands
    EXPECT_LT(Depth(walker), Depth(road));
    EXPECT_LT(Depth(onTop), Depth(walker));
    EXPECT_LT(Depth(walker), Depth(building));

    // Somebody who walks through another changes the order of the two only once.
    int changes = 0;
    bool before = false;
    for (int i = 0; i < 60; ++i) {
        // Runs from y = 2.6 to 3.78 past the walker at 3.2, so the other starts in front and ends
        // behind.
        other.SetPosition({3.2f, 2.6f + 0.02f * float(i)});
        Step();
        const bool now = Depth(other) < Depth(walker);
        // The first round has nothing to compare with.
        changes += i > 0 && now != before;
        before = now;
    }
    EXPECT_EQ(changes, 1);
    EXPECT_FALSE(before);
}

TEST_F(IsoWorldTest, SortsOnlyWhatMovesInSight) {
    Engine::Scenes().AddObject("camera").Add<Camera>().SetOrthographicSize(5);
    Random random(3);
    Fill(10, random, 3);
    IsoObject& unseen = Add({60, 60}, {1, 1, 1});
    IsoObject& walker = Add({-2, 4}, {0.5f, 0.5f, 1});
    Step();
    std::vector<float> depths;
    // Kept in the order of objects, so the last entry is the walker's.
    for (const IsoObject* object : objects)
        depths.push_back(Depth(*object));
    for (int i = 0; i < 50; ++i) {
        walker.SetPosition(walker.Position() + Vec3{0, 0.1f});
        unseen.SetPosition(unseen.Position() + Vec3{0.1f, 0});
        Step();
    }
    EXPECT_NE(Depth(walker), depths.back());
    // Leaves out the walker, but not the unseen object: that one has moved 5 tiles and must still
    // have its old depth.
    for (size_t i = 0; i + 1 < objects.size(); ++i)
        EXPECT_EQ(Depth(*objects[i]), depths[i]);

    // Brings it into sight, where the sorting it was spared has to be made up for.
    unseen.SetPosition({5, -3});
    Step();
    ExpectRightOrder();
}

TEST_F(IsoWorldTest, PlacesObjectsAtTheirNearestCorner) {
    IsoObject& object = Add({2, 1}, {1, 1, 1});
    EXPECT_EQ(object.Object().LocalPosition().XY(), Vec2(0.8f, 1.2f));
    // FromPlane reverses the placement; the tolerance allows for float rounding.
    EXPECT_NEAR(IsoWorld::FromPlane({0.8f, 1.2f}).X, 2, 1e-5);
    EXPECT_NEAR(IsoWorld::FromPlane({0.8f, 1.2f}).Y, 1, 1e-5);

    SceneObject& walker =
        Template::Read(R"({"IsoObject": {"offset": [1, 1], "size": [0.5, 0.5, 1]}})", "walker")
            ->Instantiate(&world.Object());
    // The offset of (1, 1) is added to (1, 0), which gives (2, 1), the place of the first object.
    walker.Get<IsoObject>()->SetPosition({1, 0});
    EXPECT_EQ(walker.LocalPosition().XY(), object.Object().LocalPosition().XY());

    // What lies within another object is placed by that one.
    object.SetEnabled(false);
    object.Object().SetLocalPosition({0, 0, -0.01f});
    // While the component is disabled, this must leave the local position set by hand alone, even
    // after a step.
    object.SetPosition({7, 7});
    Step();
    EXPECT_EQ(object.Object().LocalPosition(), Vec3(0, 0, -0.01f));
}

}  // namespace
}  // namespace engine
