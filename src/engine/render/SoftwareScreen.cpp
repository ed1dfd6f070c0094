/*
 * Draws frames with the processor into a pixel buffer and copies what changed into the window.
 * Draw sorts the shapes into tiles and sums up each tile's content in a hash; only tiles whose
 * hash differs from the one last drawn are drawn again, side by side on the workers. These lose
 * their Shown flag, by which Present knows what to copy. Expose clears the same flag for all
 * tiles, so Present copies them again without any drawing.
 */
#include <SDL2/SDL.h>

#include <cstring>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/base/Workers.h"
#include "engine/render/Raster.h"
#include "engine/render/Screen.h"

namespace engine {
namespace {

// The result depends on the order of the values, as the picture depends on the order of the
// shapes. The shift brings the well mixed upper half down into the lower one.
uint64_t Mix(uint64_t hash, uint64_t value) {
    hash = (hash ^ value) * 0x9e3779b97f4a7c15;
    return hash ^ hash >> 32;
}

uint64_t HashOf(const Shape& shape) {
    constexpr size_t Words = offsetof(Shape, Count) / 8;  // from Count on there are gaps between the members
    uint64_t words[Words];
    std::memcpy(words, &shape, sizeof words);
    uint64_t hash = shape.Count << 2 | uint32_t(shape.Upright) << 1 | uint32_t(shape.OneTint);
    hash |= uint64_t(shape.LayerAlpha) << 8;
    for (const uint64_t word : words)
        hash = Mix(hash, word);
    return hash;
}

// Cuts the screen into tiles, which the processor's cores draw side by side. A tile in which nothing has
// changed since the last frame is left as it is.
class SoftwareScreen : public Screen {
public:
    explicit SoftwareScreen(SDL_Window* window) : _window(window) {}

    void Draw(const std::vector<Shape>& shapes, Vec2Int size, Color background) override {
        if (size != _size) Resize(size);
        const Premultiplied ground = premultiply(background.WithAlpha(1));
        for (Part& tile : _tiles) {
            tile.Shapes.clear();
            // Starts from the background, so that another color makes the tiles stale that show
            // it.
            tile.Hash = Mix(1, ground);
        }
        for (const Shape& shape : shapes) {
            const uint64_t hash = HashOf(shape);
            // Right and Bottom are exclusive: a shape that ends exactly on a tile's edge doesn't
            // enter the next tile. The bounds must lie within the screen, since row and column
            // index the tiles directly.
            for (int row = shape.Bounds.Top / TileHeight; row * TileHeight < shape.Bounds.Bottom; ++row) {
                for (int column = shape.Bounds.Left / TileWidth; column * TileWidth < shape.Bounds.Right;
                     ++column) {
                    Part& tile = _tiles[size_t(row * _columns + column)];
                    // What lies below a covering shape is dropped from the hash as well, so
                    // changes beneath it, or of the background, don't cause a redraw.
                    if (shape.Hides(tile.Box)) {
                        tile.Shapes.clear();
                        tile.Hash = 1;
                    }
                    // Layers have other numbers in each frame: what counts is where one begins.
                    const bool isNext = !tile.Shapes.empty() && tile.Shapes.back()->Layer == shape.Layer;
                    tile.Shapes.push_back(&shape);
                    tile.Hash = Mix(tile.Hash, hash + uint64_t(isNext));
                }
            }
        }
        _stale.clear();
        for (Part& tile : _tiles) {
            if (tile.Hash != tile.DrawnHash) _stale.push_back(&tile);
        }
        if (_stale.empty()) return;
        // Each job writes only its own tile and that tile's pixels in the buffer.
        Engine::Workers().Share(_stale.size(), [&](size_t job) {
            Part& tile = *_stale[job];
            ScreenTile canvas(tile.Box, &_pixels[size_t(tile.Box.Top * _size.X + tile.Box.Left)], _size.X);
            canvas.Draw(tile.Shapes.size(), [&](size_t i) -> const Shape& { return *tile.Shapes[i]; });
            canvas.Finish(ground);
            tile.DrawnHash = tile.Hash;
            tile.Shown = false;
        });
    }

    void Present() override {
        std::vector<SDL_Rect> areas;
        for (Part& tile : _tiles) {
            if (tile.Shown) continue;
            tile.Shown = true;
            areas.push_back({tile.Box.Left, tile.Box.Top, tile.Box.Right - tile.Box.Left,
                             tile.Box.Bottom - tile.Box.Top});
        }
        // The window's surface is asked for only when there is something to copy.
        SDL_Surface* target = areas.empty() ? nullptr : SDL_GetWindowSurface(_window);
        if (!target) return;
        // Wraps the buffer without copying it; freeing the surface later leaves the pixels alone.
        SDL_Surface* source = SDL_CreateRGBSurfaceWithFormatFrom(_pixels.data(), _size.X, _size.Y, 32,
                                                                 _size.X * 4, SDL_PIXELFORMAT_RGB888);
        for (SDL_Rect& area : areas) {
            // SDL writes the clipped rectangle back into the target's, so it gets a copy and
            // `area` stays whole for the update below.
            SDL_Rect place = area;
            SDL_BlitSurface(source, &area, target, &place);
        }
        SDL_FreeSurface(source);
        SDL_UpdateWindowSurfaceRects(_window, areas.data(), int(areas.size()));
    }

    std::vector<uint32_t> Read() override {
        std::vector<uint32_t> pixels(_pixels.size());
        // Swaps red and blue and makes the pixel opaque: 0xff102030 becomes 0xff302010.
        std::ranges::transform(_pixels, pixels.begin(), [](Premultiplied p) {
            return 0xff000000 | (p & 0xff) << 16 | (p & 0xff00) | (p >> 16 & 0xff);
        });
        return pixels;
    }

    void Expose() override {
        for (Part& tile : _tiles)
            tile.Shown = false;
    }

private:
    static constexpr int TileWidth = ScreenTile::MaxWidth, TileHeight = ScreenTile::MaxHeight;

    struct Part {
        PixelBox Box;
        // Points into the list given to Draw, so it may be followed only during that call.
        std::vector<const Shape*> Shapes;
        uint64_t Hash = 0;
        uint64_t DrawnHash = 0;
        bool Shown = false;
    };

    void Resize(Vec2Int size) {
        _size = size;
        _pixels.assign(size_t(size.X) * size_t(size.Y), 0);
        _tiles.clear();
        _columns = (size.X + TileWidth - 1) / TileWidth;
        const PixelBox all{0, 0, size.X, size.Y};
        // Row by row, as Draw computes the index. Tiles at the right and lower edge are cut to the
        // screen. New tiles have no drawn hash yet, which gets them drawn.
        for (int y = 0; y < size.Y; y += TileHeight) {
            for (int x = 0; x < size.X; x += TileWidth)
                _tiles.push_back({all.Intersection({x, y, x + TileWidth, y + TileHeight}), {}});
        }
    }

    SDL_Window* _window;
    Vec2Int _size;
    std::vector<Premultiplied> _pixels;
    std::vector<Part> _tiles;
    std::vector<Part*> _stale;
    int _columns = 0;
};

}  // namespace

std::unique_ptr<Screen> Screen::Software(SDL_Window* window) {
    return std::make_unique<SoftwareScreen>(window);
}

}  // namespace engine
