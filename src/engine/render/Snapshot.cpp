/*
 * Draws a part of the world into memory and makes a texture of it. The caller's function fills a
 * DrawBuffer with shapes; the workers then rasterize these part by part, halve each part and copy
 * it into one shared PixelLevel, which the texture takes over.
 */
#include "engine/render/Snapshot.h"

#include <array>

#include "engine/Engine.h"
#include "engine/base/Workers.h"
#include "engine/render/Raster.h"
#include "engine/render/Sprite.h"

namespace engine {

std::shared_ptr<const Texture> Snapshot(const Rect& area, float pixelsPerUnit, int halved,
                                        const std::function<void(Painter&)>& draw) {
    const Vec2Int size{int(std::lround(area.Width * pixelsPerUnit)),
                       int(std::lround(area.Height * pixelsPerUnit))};
    DrawBuffer drawn;
    drawn.Clear(size);
    // Scales units to pixels and moves the area's Min to the origin.
    drawn.Look(area, {{pixelsPerUnit, 0}, {0, pixelsPerUnit}, area.Min() * -pixelsPerUnit});
    draw(drawn);
    drawn.Decode();
    const std::vector<Shape>& shapes = drawn.Shapes();

    auto level = std::make_unique<PixelLevel>();
    level->Width = size.X >> halved;
    level->Height = size.Y >> halved;
    // One pixel more than the picture has; PixelLevel::Changed and Texture::Pixels leave it out.
    level->Pixels.resize(size_t(level->Width) * size_t(level->Height) + 1);
    // Part by part, each reduced while it is still in the processor's cache.
    constexpr int PartWidth = ScreenTile::MaxWidth, PartHeight = ScreenTile::MaxHeight;
    const int columns = (size.X + PartWidth - 1) / PartWidth, rows = (size.Y + PartHeight - 1) / PartHeight;
    Engine::Workers().Share(size_t(columns * rows), [&](size_t job) {
        // Jobs count row by row: with 3 columns, job 4 is column 1 of row 1.
        const int left = int(job) % columns * PartWidth, top = int(job) / columns * PartHeight;
        const PixelBox box =
            PixelBox{0, 0, size.X, size.Y}.Intersection({left, top, left + PartWidth, top + PartHeight});
        std::array<Premultiplied, PartWidth * PartHeight + 1> part;
        ScreenTile tile(box, part.data(), PartWidth);
        tile.Draw(shapes.size(), [&](size_t i) -> const Shape& { return shapes[i]; });
        int width = box.Right - box.Left, height = box.Bottom - box.Top;
        for (int i = 0; i < halved; ++i) {
            width /= 2;
            height /= 2;
            for (int y = 0; y < height; ++y) {
                // Reduced in place, with the row distance still PartWidth. Going down and to the
                // right, a pixel is overwritten only after it was read.
                const Premultiplied* upper = &part[size_t(2 * y * PartWidth)];
                const Premultiplied* lower = upper + PartWidth;
                for (int x = 0; x < width; ++x) {
                    part[size_t(y * PartWidth + x)] =
                        average(upper[2 * x], upper[2 * x + 1], lower[2 * x], lower[2 * x + 1]);
                }
            }
        }
        // Each job fills a rectangle of its own in the level, so the cores need no lock.
        for (int y = 0; y < height; ++y) {
            std::copy_n(&part[size_t(y * PartWidth)], width,
                        &level->Pixels[size_t(((top >> halved) + y) * level->Width + (left >> halved))]);
        }
    });
    // Needs all pixels in place, as it looks through them for transparent edges and opacity.
    level->Changed(0, level->Height);
    return Texture::FromLevel(std::move(level));
}

}  // namespace engine
