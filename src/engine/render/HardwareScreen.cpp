/*
 * Draws a frame's shapes through SDL's accelerated renderer, in as few calls as their order
 * allows. Draw gathers the triangles of neighbouring shapes, and Flush sends them when the
 * picture, the clip or the layer changes. For a layer, BeginLayer turns the drawing to a texture,
 * and EndLayer copies that faded onto the screen. Upload keeps a texture with each picture and
 * fills it again only when the picture's stamp differs. The result waits in the back buffer for
 * Read or Present.
 */
#include <SDL2/SDL.h>

#include <algorithm>
#include <array>
#include <span>
#include <stdexcept>
#include <string_view>

#include "engine/render/Screen.h"

namespace engine {
namespace {

struct Closer {
    void operator()(SDL_Renderer* renderer) const { SDL_DestroyRenderer(renderer); }
};

// OpenGL without a graphics card behind it is slower than our own way to draw.
bool IsEmulated() {
    using GetString = const unsigned char* (*)(unsigned name);
    constexpr unsigned RendererName = 0x1F01;
    // SDL may have chosen a renderer that isn't OpenGL. Then there is no context to ask, and it
    // counts as a real card.
    const auto getString = SDL_GL_GetCurrentContext()
                               ? reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"))
                               : nullptr;
    const auto* name = getString ? reinterpret_cast<const char*>(getString(RendererName)) : nullptr;
    if (!name) return false;
    constexpr std::array<std::string_view, 3> Emulations = {"llvmpipe", "softpipe", "Software Rasterizer"};
    return std::ranges::any_of(Emulations, [&](std::string_view emulation) {
        return std::string_view(name).find(emulation) != std::string_view::npos;
    });
}

class HardwareScreen : public Screen {
public:
    // The number starts at 1 and is not used twice in a run, so a picture can tell which screen
    // its texture belongs to.
    explicit HardwareScreen(std::shared_ptr<SDL_Renderer> renderer) : _renderer(std::move(renderer)) {
        static uint64_t screens = 0;
        _number = ++screens;
        // Colours are premultiplied: the new one is added whole to what its alpha leaves of the
        // old. Red 0x80800000 over white keeps 255 in red and leaves 127 in green and blue. A
        // colour with alpha 0 simply adds light.
        _over = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                           SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                           SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    }

    void Draw(const std::vector<Shape>& shapes, Vec2Int size, Color background) override {
        _size = size;
        const Premultiplied ground = premultiply(background);
        SDL_RenderSetClipRect(_renderer.get(), nullptr);
        SDL_SetRenderDrawColor(_renderer.get(), ground >> 16 & 0xff, ground >> 8 & 0xff, ground & 0xff, 255);
        SDL_RenderClear(_renderer.get());
        // Triangles without a texture blend as the renderer says, those with one as the texture
        // says. So the mode is set here and again for each texture.
        SDL_SetRenderDrawBlendMode(_renderer.get(), _over);
        PixelBox clip{0, 0, size.X, size.Y};
        const PixelLevel* picture = nullptr;
        uint32_t layer = 0;
        for (size_t next = 0; next < shapes.size(); ++next) {
            const Shape& shape = shapes[next];
            // One call takes all neighbours with the same picture and clip.
            if (shape.Picture != picture || shape.Clip != clip || shape.Layer != layer) {
                // This comes before anything else changes: the gathered triangles belong to the
                // old picture and clip, and their positions are relative to the old layer.
                Flush(picture, clip);
                picture = shape.Picture;
                clip = shape.Clip;
            }
            if (shape.Layer != layer) {
                EndLayer();
                layer = shape.Layer;
                if (layer) BeginLayer(std::span(shapes).subspan(next));
            }
            // Indices count from the start of the whole batch, not of the shape.
            const int first = int(_vertices.size());
            const Vec2 scale = picture ? Vec2{1 / float(picture->Width), 1 / float(picture->Height)} : Vec2();
            for (uint32_t i = 0; i < shape.Count; ++i) {
                const Shape::Corner& corner = shape.Corners[i];
                // Colours are premultiplied, so fading scales all four parts and not just the
                // alpha.
                const auto part = [&](int shift) {
                    return Uint8((corner.Tint >> shift & 0xff) * _fade / 255);
                };
                // Within a layer, positions count from the corner of its box; elsewhere the target
                // is empty and takes nothing off.
                _vertices.push_back(
                    {{corner.Position.X - float(_target.Left), corner.Position.Y - float(_target.Top)},
                     {part(16), part(8), part(0), part(24)},
                     {corner.Texel.X * scale.X, corner.Texel.Y * scale.Y}});
            }
            // A fan around the first corner, which needs a convex shape with its corners in order.
            // Four corners from index 8 on give 8, 9, 10 and 8, 10, 11.
            for (uint32_t i = 2; i < shape.Count; ++i)
                _indices.insert(_indices.end(), {first, first + int(i) - 1, first + int(i)});
        }
        Flush(picture, clip);
        EndLayer();
    }

    // True only if it was asked for and could be had; turning it off returns false as well.
    bool SetVsync(bool on) override { return SDL_RenderSetVSync(_renderer.get(), on) == 0 && on; }
    bool IsCard() const override { return true; }
    void Present() override { SDL_RenderPresent(_renderer.get()); }

    // To be called after Draw and before Present, since SDL doesn't keep the back buffer's content
    // once it was shown. The alpha is set to full in every pixel.
    std::vector<uint32_t> Read() override {
        std::vector<uint32_t> pixels(size_t(_size.X) * size_t(_size.Y));
        SDL_RenderReadPixels(_renderer.get(), nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), _size.X * 4);
        for (uint32_t& pixel : pixels)
            pixel |= 0xff000000;
        return pixels;
    }

private:
    void Flush(const PixelLevel* picture, const PixelBox& clip) {
        if (_indices.empty()) return;
        // Clips are given in screen pixels, but a layer's texture begins at its box: a left edge
        // of 120 in a box from 100 on becomes 20.
        const SDL_Rect area{clip.Left - _target.Left, clip.Top - _target.Top, clip.Right - clip.Left,
                            clip.Bottom - clip.Top};
        SDL_RenderSetClipRect(_renderer.get(), &area);
        SDL_RenderGeometry(_renderer.get(), picture ? Upload(*picture) : nullptr, _vertices.data(),
                           int(_vertices.size()), _indices.data(), int(_indices.size()));
        _vertices.clear();
        _indices.clear();
    }

    // What follows is drawn into a picture of its own, just large enough for the layer's shapes.
    void BeginLayer(std::span<const Shape> shapes) {
        // A layer's shapes must follow one another. The search stops at the first with another
        // number, and if the same number came back later, it would begin a new layer.
        PixelBox box = shapes.front().Bounds;
        for (size_t i = 1; i < shapes.size() && shapes[i].Layer == shapes.front().Layer; ++i)
            box = box.Union(shapes[i].Bounds);
        const int width = box.Right - box.Left, height = box.Bottom - box.Top;
        if (width > _layerSize.X || height > _layerSize.Y) {
            constexpr int Step = 128;  // a figure that comes nearer doesn't need a new one each frame
            // Rounded up to whole steps, and neither side ever shrinks: a width of 300 asks for
            // (300 + 127) / 128 * 128 = 384.
            _layerSize = {std::max(_layerSize.X, (width + Step - 1) / Step * Step),
                          std::max(_layerSize.Y, (height + Step - 1) / Step * Step)};
            if (_layer) SDL_DestroyTexture(_layer);
            _layer = SDL_CreateTexture(_renderer.get(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET,
                                       _layerSize.X, _layerSize.Y);
            if (_layer) SDL_SetTextureBlendMode(_layer, _over);
        }
        const uint8_t alpha = shapes.front().LayerAlpha;
        if (!_layer || SDL_SetRenderTarget(_renderer.get(), _layer) != 0) {
            _fade = alpha;  // without a layer each shape fades by itself
            return;
        }
        // The layer's pixels are premultiplied, so its colours must fade along with its alpha.
        // With 128, opaque white becomes 128 in all four parts.
        SDL_SetTextureColorMod(_layer, alpha, alpha, alpha);
        SDL_SetTextureAlphaMod(_layer, alpha);
        // The texture still holds the layer before this one, so it is emptied to fully
        // transparent.
        SDL_SetRenderDrawColor(_renderer.get(), 0, 0, 0, 0);
        SDL_RenderClear(_renderer.get());
        _target = box;
    }

    void EndLayer() {
        // Reset before the early return, because a layer that could not be had leaves the target
        // empty but the fade set.
        _fade = 255;
        if (_target.IsEmpty()) return;
        const int width = _target.Right - _target.Left, height = _target.Bottom - _target.Top;
        const SDL_Rect from{0, 0, width, height}, to{_target.Left, _target.Top, width, height};
        SDL_SetRenderTarget(_renderer.get(), nullptr);
        // The clip of shapes drawn earlier would cut the copy. The layer's own shapes were clipped
        // already when they were drawn into it.
        SDL_RenderSetClipRect(_renderer.get(), nullptr);
        SDL_RenderCopy(_renderer.get(), _layer, &from, &to);
        _target = {};
    }

    SDL_Texture* Upload(const PixelLevel& picture) {
        // A picture may outlive the screen that it was first drawn on.
        if (picture.UploadedBy != _number) picture.Uploaded = nullptr;
        auto* texture = static_cast<SDL_Texture*>(picture.Uploaded.get());
        // This must return before the pixels are touched: PictureMemory frees them once a picture
        // is uploaded.
        if (texture && picture.UploadedStamp == picture.Stamp) return texture;
        if (!texture) {
            texture = SDL_CreateTexture(_renderer.get(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                        picture.Width, picture.Height);
            if (!texture) return nullptr;
            SDL_SetTextureBlendMode(texture, _over);
            SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
            // SDL destroys a renderer's textures together with it, so the deleter acts only while
            // the renderer lives. It holds a weak pointer, so that a picture doesn't keep a closed
            // screen's renderer alive.
            picture.Uploaded =
                std::shared_ptr<void>(texture, [renderer = std::weak_ptr(_renderer)](void* uploaded) {
                    if (!renderer.expired()) SDL_DestroyTexture(static_cast<SDL_Texture*>(uploaded));
                });
        }
        SDL_UpdateTexture(texture, nullptr, picture.Pixels.data(), picture.Width * 4);
        picture.UploadedStamp = picture.Stamp;
        picture.UploadedBy = _number;
        return texture;
    }

    // Shared so that the deleters of uploaded textures can see whether it still exists.
    std::shared_ptr<SDL_Renderer> _renderer;
    uint64_t _number;
    SDL_BlendMode _over;
    Vec2Int _size;
    // The batch that waits for Flush; both lists are emptied together, as the indices point into
    // the vertices.
    std::vector<SDL_Vertex> _vertices;
    std::vector<int> _indices;
    SDL_Texture* _layer = nullptr;  // ends with the renderer
    Vec2Int _layerSize;
    PixelBox _target;      // the part of the screen that is being drawn into the layer; empty outside of one
    uint32_t _fade = 255;  // of shapes that can have no layer
};

}  // namespace

std::unique_ptr<Screen> Screen::Hardware(SDL_Window* window, bool evenEmulated) {
    std::shared_ptr<SDL_Renderer> renderer(SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED),
                                           Closer());
    // The order matters: the question about emulation needs the OpenGL context that creating the
    // renderer has made current.
    if (!renderer || (IsEmulated() && !evenEmulated)) return nullptr;
    return std::make_unique<HardwareScreen>(std::move(renderer));
}

}  // namespace engine
