/*
 * Turns drawing functions into the pictures of map objects. Add makes one picture for each state
 * through Standing, which works out size and pivot from tiles and height, and then one icon
 * through IconOf. AddRound and AddBoxed wrap a simpler function with shadow and ink and hand it to
 * Add. Nothing is drawn here yet: the functions are stored in the pictures and run when those are
 * drawn, so they capture by value.
 */
#include "content/art/World.h"

#include <algorithm>
#include <cmath>

namespace art {

namespace {

Picture IconOf(const Picture& object, const std::string& name) {
    return {.Key = "UIIcon/QV_UI_Icon_" + name, .Size = {192, 192}, .Draw = [object](Canvas& c) {
                Canvas whole(object.Size, object.Fineness);
                whole.LeaveOutShadows();
                object.Draw(whole);
                const Rect drawn = whole.Drawn();
                // The longer side of what was really drawn becomes 176, which leaves 8 free at
                // both ends of the 192. Something 352 wide and 200 high is halved.
                const float scale = 176 / std::max(drawn.Width, drawn.Height);
                const Vec2 corner = Vec2{96, 96} - drawn.Center() * scale;
                c.Draw(whole, {corner.X, corner.Y, object.Size.X * scale, object.Size.Y * scale});
            }};
}

}  // namespace

Picture Standing(const std::string& name, Vec2 tiles, float height, std::function<void(const Iso&)> draw) {
    const float left = 36, right = 44, below = 26;
    const Vec2 size{std::ceil((tiles.X + tiles.Y) * TileWidth / 2 + left + right),
                    std::ceil((tiles.X + tiles.Y) * TileHeight / 2 + height * Storey + below)};
    // The lower corner of the diamond, counted from the top left; the tiles along Y lie to its
    // left. The pivot below counts its height from the bottom instead.
    const Vec2 corner{tiles.Y * TileWidth / 2 + left, size.Y - below};
    return {.Key = "World/" + name,
            .Size = size,
            .Draw = [=](Canvas& c) { draw(Iso(c, corner)); },
            .Pivot = {corner.X / size.X, below / size.Y},
            .Tiles = tiles,
            .Height = height};
}

void Add(std::vector<Picture>& all, const MapObject& object) {
    for (int state = 0; state < object.States; state++) {
        all.push_back(Standing(object.Type + "_State_" + std::to_string(state), object.Tiles, object.Height,
                               [draw = object.Draw, state](const Iso& iso) { draw(iso, state); }));
        all.back().IsAfloat = object.IsAfloat;
    }
    // With 3 states and no IconState this is 2. An IconState of 3 reaches `draw` here alone, as
    // the loop stops before it.
    const int shown = object.IconState < 0 ? object.States - 1 : object.IconState;
    all.push_back(IconOf(Standing(object.Type, object.Tiles, object.Height,
                                  [draw = object.Draw, shown](const Iso& iso) { draw(iso, shown); }),
                         object.Type));
}

void AddRound(std::vector<Picture>& all, std::string type, float tiles, float height, int states,
              float shadow, std::function<void(Canvas&, Vec2 middle, int state)> draw) {
    Add(all, {std::move(type),
              {tiles, tiles},
              height,
              states,
              [=](const Iso& iso, int state) {
                  Canvas& c = iso.Picture();
                  const Vec2 m = iso.At(tiles / 2, tiles / 2);
                  // Cast outside the group, so that the shadow gets no ink.
                  c.CastShadow(Oval(m + Vec2{14 * shadow, 12}, {62 * shadow, 27 * shadow}));
                  c.Group(WorldInk, [&] { draw(c, m, state); });
              },
              0});
}

void AddBoxed(std::vector<Picture>& all, std::string type, Vec2 tiles, float height, float shadow,
              std::function<void(const Iso&)> draw) {
    Add(all, {std::move(type), tiles, height, 1, [=](const Iso& iso, int) {
                  // The shadow keeps 0.2 of a tile away from the edges. Without one, the finish is
                  // the flat one too.
                  if (shadow > 0) iso.Shadow({0.2f, 0.2f, tiles.X - 0.4f, tiles.Y - 0.4f}, shadow);
                  iso.Picture().Group(shadow > 0 ? WorldInk : WorldFlat, [&] { draw(iso); });
              }});
}

}  // namespace art
