#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/DrawBuffer.h"

struct SDL_Window;

namespace engine {

// Brings the shapes of a frame into the window.
class Screen {
public:
    virtual ~Screen() = default;

    virtual void Draw(const std::vector<Shape>& shapes, Vec2Int size, Color background) = 0;
    // Shows what was drawn; may wait for the display.
    virtual void Present() = 0;
    // What was drawn, and not shown yet, as rows of RGBA pixels.
    virtual std::vector<uint32_t> Read() = 0;
    // Whether Present waits for the display to have shown the last frame; false when it can't.
    virtual bool SetVsync(bool) { return false; }
    // Called when the window has lost what it showed.
    virtual void Expose() {}
    // Whether a graphics card draws, which keeps pictures of its own.
    virtual bool IsCard() const { return false; }

    // Draws with the graphics card. Null when there is none, unless one that is only emulated will do.
    static std::unique_ptr<Screen> Hardware(SDL_Window* window, bool evenEmulated);
    // Draws with the processor's cores.
    static std::unique_ptr<Screen> Software(SDL_Window* window);
};

}  // namespace engine
