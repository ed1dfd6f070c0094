#include "content/art/World.h"

#include <algorithm>
#include <cmath>

namespace art {

namespace {

Picture IconOf(const Picture& object, const std::string& name) {
    return {.Key = "UIIcon/QV_UI_Icon_" + name, .Size = {192, 192}, .Draw = [object](Canvas& c) {
                Canvas whole(object.Size, object.Fineness);
                object.Draw(whole);
                const Rect drawn = whole.Drawn();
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
    const Vec2 corner{tiles.Y * TileWidth / 2 + left, size.Y - below};
    return {.Key = "World/" + name,
            .Size = size,
            .Draw = [=](Canvas& c) { draw(Iso(c, corner)); },
            .Pivot = {corner.X / size.X, below / size.Y}};
}

void Add(std::vector<Picture>& all, const MapObject& object) {
    const size_t first = all.size();
    for (int state = 0; state < object.States; state++)
        all.push_back(Standing(object.Type + "_State_" + std::to_string(state), object.Tiles, object.Height,
                               [draw = object.Draw, state](const Iso& iso) { draw(iso, state); }));
    const int shown = object.IconState < 0 ? object.States - 1 : object.IconState;
    all.push_back(IconOf(all[first + size_t(shown)], object.Type));
}

}  // namespace art
