#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/render/Drawable.h"

namespace engine {

class Camera;
class PictureMemory;

// Registers the components of this folder for templates.
void AddRenderComponents();

// The window, and the drawing of each frame into it: first the world, then the user interface. Works the
// same without a window, except that nothing is drawn then.
class Renderer {
public:
    Renderer();
    ~Renderer();

    Vec2Int ScreenSize() const { return _size; }  // in pixels
    float Dpi() const { return _dpi; }
    // The part of the screen that no notch or rounded corner covers, in pixels from the lower left.
    Rect SafeArea() const;
    // Changes the window, as its user might.
    void Resize(int width, int height);
    // Raised in a frame's first steps, after the window got another size.
    Event<> RESIZED;

    void SetTargetFrameRate(int framesPerSecond) { _frameRate = framesPerSecond; }  // 0: no limit
    // Whether frames wait for the display, where it can tell. On at first.
    void SetVsync(bool on);

    // What the present scene looks like, as rows of RGBA pixels with the top row first.
    std::vector<uint32_t> Capture();
    // The same as a PNG file.
    void Screenshot(const std::string& path);

    // What the cameras draw.
    DrawList& World() { return _world; }
    DrawList& Ui() { return _ui; }
    PictureMemory& Pictures() { return *_pictures; }
    // Whether nothing of what is drawn reaches the screen: it is only found out which pictures are needed
    // soon.
    bool IsLookingAhead() const { return _isLookingAhead; }

private:
    friend class Camera;
    friend class RawInput;

    struct Window;

    void FitWindow();
    void WindowResized();
    void WindowExposed();
    void WindowLostPictures();
    void Paint(bool isExact);
    void LookAhead(bool isHidden);
    void DrawFrame();
    void WaitForNextFrame();

    std::unique_ptr<PictureMemory> _pictures;
    bool _isLookingAhead = false;
    std::unique_ptr<Window> _window;
    Vec2Int _size;
    float _dpi = 96;
    Rect _safeArea;  // as the system tells
    int _frameRate = 60;
    int64_t _nextFrame = 0;  // when it is due, in microseconds

    DrawList _world;
    DrawList _ui;
    std::vector<Camera*> _cameras;  // the active ones, the youngest last
};

}  // namespace engine
