#include "engine/render/Snapshot.h"

#include "engine/render/Raster.h"
#include "engine/render/Sprite.h"

namespace engine {

std::shared_ptr<const Texture> Snapshot(const Rect& area, float pixelsPerUnit, int halved,
                                        const std::function<void(Painter&)>& draw) {
    const Vec2Int size{int(std::lround(area.Width * pixelsPerUnit)),
                       int(std::lround(area.Height * pixelsPerUnit))};
    DrawBuffer drawn;
    drawn.Clear(size);
    drawn.Look(area, {{pixelsPerUnit, 0}, {0, pixelsPerUnit}, area.Min() * -pixelsPerUnit});
    draw(drawn);
    const std::vector<Shape>& shapes = drawn.Shapes();

    auto level = std::make_unique<PixelLevel>();
    level->Width = size.X >> halved;
    level->Height = size.Y >> halved;
    level->Pixels.resize(size_t(level->Width) * size_t(level->Height) + 1);
    // Part by part, each reduced while it is still in the processor's cache.
    constexpr int Stride = ScreenTile::MaxWidth;
    std::vector<Premultiplied> part(Stride * ScreenTile::MaxHeight + 1);
    const PixelBox whole{0, 0, size.X, size.Y};
    for (int top = 0; top < size.Y; top += ScreenTile::MaxHeight) {
        for (int left = 0; left < size.X; left += Stride) {
            const PixelBox box = whole.Intersection({left, top, left + Stride, top + ScreenTile::MaxHeight});
            ScreenTile tile(box, part.data(), Stride);
            for (size_t i = shapes.size(); i-- > 0 && !tile.IsCovered();)
                tile.DrawBehind(shapes[i]);
            int width = box.Right - box.Left, height = box.Bottom - box.Top;
            for (int i = 0; i < halved; ++i) {
                width /= 2;
                height /= 2;
                for (int y = 0; y < height; ++y) {
                    const Premultiplied* upper = &part[size_t(2 * y * Stride)];
                    const Premultiplied* lower = upper + Stride;
                    for (int x = 0; x < width; ++x)
                        part[size_t(y * Stride + x)] =
                            average(upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]);
                }
            }
            for (int y = 0; y < height; ++y) {
                std::copy_n(&part[size_t(y * Stride)], width,
                            &level->Pixels[size_t(((top >> halved) + y) * level->Width + (left >> halved))]);
            }
        }
    }
    level->Changed(0, level->Height);
    return Texture::FromLevel(std::move(level));
}

}  // namespace engine
