#include "engine/render/Renderer.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <array>
#include <stdexcept>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawBuffer.h"
#include "engine/render/PictureMemory.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteView.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"

#ifdef __SANITIZE_ADDRESS__
// SDL talks to the desktop through D-Bus, and never shuts that down.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libdbus-1";
}
#endif

namespace engine {

void AddRenderComponents() {
    ComponentTypes::Add<Camera>("Camera");
    ComponentTypes::Add<SortingGroup>("SortingGroup");
    ComponentTypes::Add<SpriteView>("SpriteView");
}

struct Renderer::Window {
    SDL_Window* Handle = nullptr;  // null when the frames are only looked at by Capture
    std::unique_ptr<engine::Screen> Screen;
    bool Vsync = false;
    DrawBuffer World, Ui, Ahead;

    ~Window() {
        Screen.reset();
        if (!Handle) return;
        SDL_DestroyWindow(Handle);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    void Open(const EngineSettings& settings) {
        // Else the mouse seems to be pressed while a finger is down.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
            throw std::runtime_error(std::string("there is no screen to draw on: ") + SDL_GetError());
        }
        // Without a screen SDL draws for nobody. Only SDL_VIDEODRIVER may ask for that.
        const char* asked = SDL_GetHint(SDL_HINT_VIDEODRIVER);
        if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen") && (!asked || !*asked)) {
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
            throw std::runtime_error("no screen was found");
        }
        Make(settings.Title.c_str(), {settings.Width, settings.Height});
        OpenScreen();
    }

    void Make(const char* title, Vec2Int size) {
        Handle = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.X, size.Y,
                                  SDL_WINDOW_RESIZABLE);
        if (Handle) return;
        const std::string reason = SDL_GetError();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error("the window can't be opened: " + reason);
    }

    void OpenScreen() {
        Screen.reset();
        // SDL_RENDER_DRIVER=software asks for drawing without the graphics card.
        const char* hint = SDL_GetHint(SDL_HINT_RENDER_DRIVER);
        const std::string_view driver = hint ? hint : "";
        if (driver != "software") Screen = Screen::Hardware(Handle, !driver.empty());
        if (Screen) return;
        // A window that a graphics context was tried on can't be drawn to directly any more.
        // On Wayland SDL has no direct way, and uses OpenGL by itself.
        const bool isWayland = SDL_GetCurrentVideoDriver() == std::string_view("wayland");
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, isWayland ? "1" : "0");
        const std::string title = SDL_GetWindowTitle(Handle);
        Vec2Int size;
        SDL_GetWindowSize(Handle, &size.X, &size.Y);
        SDL_DestroyWindow(Handle);
        Make(title.c_str(), size);
        Screen = Screen::Software(Handle);
    }
};

Renderer::Renderer() : _pictures(std::make_unique<PictureMemory>()) {
    const EngineSettings& settings = Engine::Settings();
    _size = {settings.Width, settings.Height};
    Engine::Frame().AddStep(Frame::Phase::Draw, [this] { DrawFrame(); });
    if (!settings.Window) return;
    _window = std::make_unique<Window>();
    _window->Open(settings);
    SDL_GetWindowSizeInPixels(_window->Handle, &_size.X, &_size.Y);
    FitWindow();
    SetVsync(true);
    const int display = SDL_GetWindowDisplayIndex(_window->Handle);
    if (SDL_GetDisplayDPI(display, &_dpi, nullptr, nullptr) != 0) _dpi = 96;
}

Renderer::~Renderer() = default;

Rect Renderer::SafeArea() const {
    const Vec2 size{float(_size.X), float(_size.Y)};
    const Rect& part = Engine::Device().SafeArea;
    if (part.Width > 0) return {part.X * size.X, part.Y * size.Y, part.Width * size.X, part.Height * size.Y};
    return _safeArea.Width > 0 ? _safeArea : Rect{0, 0, size.X, size.Y};
}

void Renderer::Resize(int width, int height) {
    if (_window && _window->Handle) {
        SDL_SetWindowSize(_window->Handle, width, height);
    } else {
        _size = {width, height};
        Engine::Frame().Post([this] { RESIZED.Invoke(); });
    }
}

void Renderer::SetVsync(bool on) {
    if (_window) _window->Vsync = _window->Screen->SetVsync(on);
}

// A window that fills the display lies under what the system keeps for itself there.
void Renderer::FitWindow() {
    _safeArea = {};
    SDL_Rect window, display, usable;
    SDL_GetWindowPosition(_window->Handle, &window.x, &window.y);
    SDL_GetWindowSize(_window->Handle, &window.w, &window.h);
    const int index = SDL_GetWindowDisplayIndex(_window->Handle);
    if (SDL_GetDisplayBounds(index, &display) != 0 || SDL_GetDisplayUsableBounds(index, &usable) != 0) return;
    if (!SDL_RectEquals(&window, &display)) return;
    const float scale = float(_size.X) / float(window.w);
    _safeArea = {float(usable.x - display.x) * scale,
                 float(display.y + display.h - usable.y - usable.h) * scale, float(usable.w) * scale,
                 float(usable.h) * scale};
}

void Renderer::WindowResized() {
    Vec2Int size;
    SDL_GetWindowSizeInPixels(_window->Handle, &size.X, &size.Y);
    if (size == _size || size.X < 1 || size.Y < 1) return;
    _size = size;
    FitWindow();
    RESIZED.Invoke();
}

void Renderer::WindowExposed() {
    _window->Screen->Expose();
}

void Renderer::WindowLostPictures() {
    _pictures->ForgetUploaded();
    _window->OpenScreen();
    SetVsync(_window->Vsync);
    Paint(true);  // else the next frames would show what is in sight piece by piece
}

void Renderer::Paint(bool isExact) {
    if (!_ui.IsEmpty()) Camera::Ui();
    std::vector<Camera*> cameras = _cameras;
    std::ranges::stable_sort(
        cameras, {}, [](const Camera* camera) { return std::pair(camera->Draws(), camera->Order()); });
    const auto draw = [&](Camera::Subject subject, DrawList& list, DrawBuffer& painter) {
        for (const Camera* camera : cameras) {
            if (camera->Draws() != subject) continue;
            painter.Look(camera->View(), camera->ToScreen());
            list.Draw(painter);
        }
    };
    // What is in front comes first: the world behind a launch screen costs nothing.
    DrawBuffer &world = _window->World, &ui = _window->Ui;
    const bool isForCard = _window->Screen->IsCard();
    world.Clear(_size, isExact);
    ui.Clear(_size, isExact);
    draw(Camera::Subject::Ui, _ui, ui);
    ui.Decode(isForCard);
    const bool isHidden = ui.HidesAll();
    if (!isHidden) draw(Camera::Subject::World, _world, world);
    world.Decode(isForCard);
    if (!isExact) LookAhead(isHidden);
    world.Append(ui);
    const Color background = cameras.empty() ? Color{0, 0, 0, 1} : cameras.front()->Background;
    _window->Screen->Draw(world.Shapes(), _size, background);
}

// Has decoded in the background what the camera may see next: each frame looks at another place beside the
// view, and while that is hidden at what will come to light.
void Renderer::LookAhead(bool isHidden) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    constexpr std::array<Vec2, 8> Places = {{{0.5f, 0},
                                             {-0.5f, 0},
                                             {0, 0.5f},
                                             {0, -0.5f},
                                             {0.5f, 0.5f},
                                             {-0.5f, -0.5f},
                                             {0.5f, -0.5f},
                                             {-0.5f, 0.5f}}};
    const Vec2 place = isHidden ? Vec2() : Places[size_t(Engine::Frame().Count()) % Places.size()];
    Rect view = camera->View();
    Affine toScreen = camera->ToScreen();
    const Vec2 shift = place * view.Size();
    view.X += shift.X;
    view.Y += shift.Y;
    toScreen.Origin = toScreen.Origin - toScreen.Direction(shift);
    DrawBuffer& ahead = _window->Ahead;
    ahead.Clear(_size, false);
    ahead.Look(view, toScreen);
    _isLookingAhead = !isHidden;
    _world.Draw(ahead);
    _isLookingAhead = false;
    ahead.Prepare();
}

void Renderer::DrawFrame() {
    if (!_window || !_window->Handle) return;
    // On a stepped clock every run is to be the same. And the launch screen, for which nothing could be
    // prepared, would come piece by piece.
    Paint(Engine::Clock().IsStepped() || Engine::Frame().Count() == 1);
    _window->Screen->Present();
    _pictures->Tidy();
    WaitForNextFrame();
}

void Renderer::WaitForNextFrame() {
    if (_frameRate <= 0) return;
    int64_t length = 1'000'000 / _frameRate, lead = 0;
    SDL_DisplayMode mode{};
    if (_window->Vsync && SDL_GetWindowDisplayMode(_window->Handle, &mode) == 0 && mode.refresh_rate > 0 &&
        mode.refresh_rate <= _frameRate + 1) {
        // The display has set the pace already, unless its driver only says so. It may be a little faster
        // than it says, and take a frame in advance. The window's mode is that for full screen, so the
        // present one is asked for.
        SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(_window->Handle), &mode);
        lead = 1'000'000 / std::max(_frameRate, mode.refresh_rate);
        length = lead * 9 / 10;
    }
    const Clock& clock = Engine::Clock();
    const int64_t now = clock.Microseconds();
    if (now + lead < _nextFrame) clock.Wait(_nextFrame - lead - now);
    _nextFrame = std::max(now, _nextFrame) + length;
}

std::vector<uint32_t> Renderer::Capture() {
    if (!_window) {
        _window = std::make_unique<Window>();
        _window->Screen = Screen::Software(nullptr);
    }
    Paint(true);
    return _window->Screen->Read();
}

void Renderer::Screenshot(const std::string& path) {
    const std::vector<uint32_t> pixels = Capture();
    WriteFile(path, Texture::FromPixels(_size.X, _size.Y, pixels)->EncodePng());
}

}  // namespace engine
