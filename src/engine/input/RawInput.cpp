/*
 * Gathers what SDL reports of fingers, mouse, keys and window, and turns it into the state that
 * the rest of the frame reads. ReadDevice polls SDL, Translate makes queued events with places in
 * screen pixels, and Apply changes touches, keys, strokes and wheel. Tap and Type push events of
 * the same kind, so such input takes the same path as real input. An event that would overwrite a
 * touch's beginning waits in the queue for the next frame, and all behind it wait too, which keeps
 * the order. While the window is minimised, Step doesn't return.
 */
#include "engine/input/RawInput.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Contains.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Frame.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

Key KeyOf(const SDL_Keysym& key) {
    const SDL_Keycode code = key.sym;
    // Needs the letters of Key to follow one another: c is A + 2.
    if (code >= SDLK_a && code <= SDLK_z) return Key(int(Key::A) + code - SDLK_a);
    // A keyboard that types other letters has the shortcuts where the Latin ones would be.
    const bool isOtherLetter = code > 0x7f && !(code & SDLK_SCANCODE_MASK);
    // The physical place decides here: on a Russian keyboard the key at the place of C types a
    // Cyrillic letter, and still gives Key::C. Codes with the scancode mask, such as arrows,
    // aren't characters and go to the switch.
    if (isOtherLetter && key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
        return Key(int(Key::A) + key.scancode - SDL_SCANCODE_A);
    switch (code) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            return Key::Escape;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return Key::Enter;
        case SDLK_TAB:
            return Key::Tab;
        case SDLK_BACKSPACE:
            return Key::Backspace;
        case SDLK_DELETE:
            return Key::Delete;
        case SDLK_LEFT:
            return Key::Left;
        case SDLK_RIGHT:
            return Key::Right;
        case SDLK_UP:
            return Key::Up;
        case SDLK_DOWN:
            return Key::Down;
        case SDLK_HOME:
            return Key::Home;
        case SDLK_END:
            return Key::End;
        case SDLK_PAGEUP:
            return Key::PageUp;
        case SDLK_PAGEDOWN:
            return Key::PageDown;
        case SDLK_LSHIFT:
        case SDLK_RSHIFT:
            return Key::Shift;
        case SDLK_LCTRL:
        case SDLK_RCTRL:
            return Key::Control;
        case SDLK_LGUI:
        case SDLK_RGUI:
            return Key::Command;
        case SDLK_SPACE:
            return Key::Space;
        case SDLK_F1:
            return Key::F1;
        default:
            return Key::None;
    }
}

}  // namespace

RawInput::RawInput() : _keyboard(std::make_unique<ScreenKeyboard>()) {
    Engine::Frame().AddStep(Frame::Phase::Input, [this] { Step(); });
}

RawInput::~RawInput() = default;

void RawInput::SetTextEntry(bool on) {
    // Counts the requests and acts only when the first comes or the last goes. If a second field
    // turns entry on before the first turns it off, the count goes 1, 2, 1 and the keyboard stays.
    // Every on needs its off.
    const bool wasOn = _textEntries > 0;
    _textEntries += on ? 1 : -1;
    if (wasOn == (_textEntries > 0)) return;
    _keyboard->Show(on);
    if (!Engine::Settings().Window) return;
    if (on) {
        SDL_StartTextInput();
    } else {
        SDL_StopTextInput();
    }
}

void RawInput::Tap(Key key) {
    // Both may be applied in one frame: the up clears only Held, so WentDown still shows the tap
    // until the next step.
    Push({.What = Kind::KeyDown, .Pressed = key});
    Push({.What = Kind::KeyUp, .Pressed = key});
}

void RawInput::Type(std::string_view text) {
    Push({.What = Kind::Text, .Text = std::string(text)});
}

void RawInput::Step() {
    // A touch that ended stayed in the list for one frame, so that others could see its end. It
    // has to go before the events are applied, or a new touch with the same number couldn't begin.
    std::erase_if(_touches, [](const Touch& touch) { return touch.IsOver(); });
    for (Touch& touch : _touches) {
        touch.Phase = TouchPhase::Stationary;
        touch.Delta = {};
    }
    for (KeyState& key : _keys)
        key.WentDown = false;
    _strokes.clear();
    _wheel = {};

    // Without a window only pushed events arrive.
    if (Engine::Settings().Window) ReadDevice();
    ApplyEvents();
    // Must come before the wait below, or the display would be kept on while the game is
    // minimised.
    KeepDisplayOn();
    // There are no frames in the background: the game waits here.
    while (_inBackground && SDL_WaitEvent(nullptr)) {
        // Waiting with null leaves the event in SDL's queue, so it is read here like any other.
        ReadDevice();
        ApplyEvents();
    }
}

// SDL alone would do so for as long as the game is open, also when it is minimised or was laid aside.
void RawInput::KeepDisplayOn() const {
    constexpr double LaidAside = 300;  // seconds; players who watch a scene or download touch nothing either
    // With the last use at 1000 seconds, the display may go dark from 1300 on.
    if (!_inBackground && Engine::Frame().RealTime() - _lastUse < LaidAside) {
        SDL_DisableScreenSaver();
    } else {
        SDL_EnableScreenSaver();
    }
}

void RawInput::ApplyEvents() {
    // A finger that is held still counts as use, although it brings no events.
    if (!_events.empty() || !_touches.empty()) _lastUse = Engine::Frame().RealTime();
    // In the background a touch would wait for the next frame in vain, and all after it as well.
    while (!_events.empty() && (Apply(_events.front()) || _inBackground))
        _events.pop_front();
}

void RawInput::ReadDevice() {
    Renderer& renderer = Engine::Renderer();
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        // The renderer hears of a window event before Translate asks it for the screen size.
        if (event.type == SDL_WINDOWEVENT) {
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) renderer.WindowResized();
            if (event.window.event == SDL_WINDOWEVENT_EXPOSED) renderer.WindowExposed();
        }
        if (event.type == SDL_RENDER_DEVICE_RESET) renderer.WindowLostPictures();
        Translate(event);
    }
}

void RawInput::Translate(const SDL_Event& event) {
    const Vec2Int size = Engine::Renderer().ScreenSize();
    // The window may count in larger units than pixels.
    const auto place = [&](Uint32 window, int x, int y) {
        // If the window is gone, the units stay equal to the pixels and the scale is 1.
        Vec2Int units = size;
        if (SDL_Window* handle = SDL_GetWindowFromID(window)) SDL_GetWindowSize(handle, &units.X, &units.Y);
        // Takes the middle of the unit, and turns y round because SDL counts from the top. In a
        // window of 800 by 600 units on 1600 by 1200 pixels, (100, 50) becomes (201, 1099).
        return Vec2{(float(x) + 0.5f) * float(size.X) / float(units.X),
                    float(size.Y) - (float(y) + 0.5f) * float(size.Y) / float(units.Y)};
    };
    const auto finger = [&](Kind kind) {
        const SDL_TouchFingerEvent& touch = event.tfinger;
        // SDL gives fingers as fractions of the window: (0.25, 0.25) of 1600 by 1200 is (400,
        // 900). The end of a touch also frees its number.
        const Vec2 at{touch.x * float(size.X), (1 - touch.y) * float(size.Y)};
        Push({.What = kind, .Finger = FingerOf(touch.fingerId, kind != Kind::TouchEnded), .Position = at});
    };
    switch (event.type) {
        case SDL_QUIT:
            // Ends the wait in Step, so that a minimised game can quit.
            _inBackground = false;
            return Push({.What = Kind::Quit});
        case SDL_WINDOWEVENT:
            switch (event.window.event) {
                case SDL_WINDOWEVENT_FOCUS_LOST:
                    return Push({.What = Kind::FocusLost});
                case SDL_WINDOWEVENT_FOCUS_GAINED:
                    return Push({.What = Kind::FocusGained});
                case SDL_WINDOWEVENT_MINIMIZED:
                    _inBackground = true;
                    return Push({.What = Kind::Paused});
                case SDL_WINDOWEVENT_RESTORED:
                    // A window is also restored from being maximised; only a return from the
                    // background resumes the game.
                    if (!std::exchange(_inBackground, false)) return;
                    return Push({.What = Kind::Resumed});
            }
            return;
        case SDL_MOUSEMOTION:
            // SDL makes mouse events out of touches as well. Their finger events come separately,
            // so these would count twice.
            if (event.motion.which == SDL_TOUCH_MOUSEID) return;
            return Push({.What = event.motion.state & SDL_BUTTON_LMASK ? Kind::TouchMoved : Kind::Hover,
                         .Position = place(event.motion.windowID, event.motion.x, event.motion.y)});
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP: {
            if (event.button.which == SDL_TOUCH_MOUSEID) return;
            const bool down = event.type == SDL_MOUSEBUTTONDOWN;
            if (event.button.button == SDL_BUTTON_LEFT) {
                // Has to come before FingerOf: with the list emptied, the mouse gets number 0.
                if (down) TakeOverFromFingers();
                Push({.What = down ? Kind::TouchBegan : Kind::TouchEnded,
                      .Finger = FingerOf(Mouse, down),
                      .Position = place(event.button.windowID, event.button.x, event.button.y)});
            } else if (event.button.button == SDL_BUTTON_MIDDLE || event.button.button == SDL_BUTTON_RIGHT) {
                Push({.What = down ? Kind::KeyDown : Kind::KeyUp, .Pressed = Key::MiddleMouse});
            }
            return;
        }
        case SDL_MOUSEWHEEL:
            return Push({.What = Kind::Wheel, .Position = {event.wheel.preciseX, event.wheel.preciseY}});
        case SDL_FINGERDOWN:
            return finger(Kind::TouchBegan);
        case SDL_FINGERMOTION:
            return finger(Kind::TouchMoved);
        case SDL_FINGERUP:
            return finger(Kind::TouchEnded);
        case SDL_KEYDOWN:
        case SDL_KEYUP: {
            const Key key = KeyOf(event.key.keysym);
            const bool down = event.type == SDL_KEYDOWN;
            const int held = event.key.keysym.mod;
            // The codes of SDL's modifier keys lie side by side, from left Control to right GUI.
            // Pressing Control alone is thus no shortcut.
            const bool isModifier = event.key.keysym.sym >= SDLK_LCTRL && event.key.keysym.sym <= SDLK_RGUI;
            // With Alt it may be the key for a third character.
            _isShortcut = down && !isModifier && held & KMOD_CTRL && !(held & KMOD_ALT);
            return Push({.What = down ? Kind::KeyDown : Kind::KeyUp,
                         .Pressed = key,
                         .Repeated = event.key.repeat != 0});
        }
        case SDL_TEXTINPUT:
            // The text comes after the key that typed it, so the flag still tells of that key:
            // Ctrl+V doesn't type a v.
            if (!_isShortcut) Type(event.text.text);
            return;
    }
}

// The mouse takes over: while it is held, the end of a touch may not be reported.
void RawInput::TakeOverFromFingers() {
    // The touches are cancelled, not ended, so they don't become taps.
    for (const Touch& touch : _touches)
        Push({.What = Kind::TouchCancelled, .Finger = touch.Finger, .Position = touch.Position});
    _fingers.clear();
}

// The numbers of fingers begin at 0 and are used again.
int RawInput::FingerOf(int64_t device, bool stays) {
    auto found = std::ranges::find(_fingers, device);
    // Looks for the device's own place, then a free one, then adds one. If fingers 0 and 1 are
    // down and 0 is lifted, the next finger becomes 0 while the other stays 1.
    if (found == _fingers.end()) found = std::ranges::find(_fingers, NoFinger);
    if (found == _fingers.end()) found = _fingers.insert(found, NoFinger);
    *found = stays ? device : NoFinger;
    return int(found - _fingers.begin());
}

// False means that the event must wait for the next frame; only touches ask for that.
bool RawInput::Apply(const InputEvent& event) {
    switch (event.What) {
        case Kind::TouchBegan:
        case Kind::TouchMoved:
        case Kind::TouchEnded:
        case Kind::TouchCancelled:
            return ApplyTouch(event);
        case Kind::Hover:
            // While the first finger is down, the pointer is there, however the mouse trembles.
            if (!Contains(_touches, 0, &Touch::Finger)) _pointer = event.Position;
            _hasMouse = true;
            break;
        case Kind::Wheel:
            // Several turns in one frame add up.
            _wheel += event.Position;
            break;
        case Kind::KeyDown: {
            KeyState& key = _keys[size_t(event.Pressed)];
            // A key that repeats while it is held adds strokes, as for deleting text, but doesn't
            // go down again.
            key.WentDown |= !event.Repeated;
            key.Held = true;
            if (event.Pressed != Key::None && event.Pressed != Key::MiddleMouse) {
                _strokes.push_back({event.Pressed, {}, IsHeld(Key::Shift), IsHeld(Key::Control)});
            }
            break;
        }
        case Kind::KeyUp:
            _keys[size_t(event.Pressed)].Held = false;
            break;
        case Kind::Text:
            _strokes.push_back({Key::None, event.Text, false, false});
            break;
        case Kind::FocusLost:
            LetGo();
            Engine::Frame().NotifyFocus(false);
            break;
        case Kind::FocusGained:
            Engine::Frame().NotifyFocus(true);
            break;
        case Kind::Paused:
            LetGo();
            Engine::Frame().NotifyPause(true);
            Engine::Sounds().Pause();
            break;
        case Kind::Resumed:
            // The reverse of the order in Paused: the sounds run again before the listeners hear
            // of the return.
            Engine::Sounds().Resume();
            Engine::Frame().NotifyPause(false);
            break;
        case Kind::Quit:
            Engine::Quit();
            break;
    }
    return true;
}

// Ends all touches and keys when the player leaves: what is let go of elsewhere is never reported.
void RawInput::LetGo() {
    // Cancelled touches stay in the list until the next step, so that the presses they began can
    // be brought to an end. A late report of their end is then ignored.
    for (Touch& touch : _touches)
        if (!touch.IsOver()) touch.Phase = TouchPhase::Cancelled;
    for (KeyState& key : _keys)
        key.Held = false;
}

bool RawInput::ApplyTouch(const InputEvent& event) {
    if (event.Finger == 0) _pointer = event.Position;
    const auto touch = std::ranges::find(_touches, event.Finger, &Touch::Finger);
    const bool known = touch != _touches.end();
    if (event.What == Kind::TouchBegan) {
        // A touch with this number is still listed, so the new one waits. The next step removes
        // the old one, and then the event succeeds.
        if (!known) {
            _touches.push_back({event.Finger, TouchPhase::Began, event.Position, {}});
        } else if (touch->Phase != TouchPhase::Ended) {
            touch->Phase = TouchPhase::Cancelled;  // its end was never reported
        }
        return !known;
    }
    if (!known || touch->IsOver()) return true;
    // Keeps the beginning visible for a whole frame. If down and up arrive together, the first
    // frame sees Began and the next one Ended.
    if (touch->Phase == TouchPhase::Began) return false;
    touch->Phase = event.What == Kind::TouchMoved   ? TouchPhase::Moved
                   : event.What == Kind::TouchEnded ? TouchPhase::Ended
                                                    : TouchPhase::Cancelled;
    // Adds up, since several moves may come in a frame: 3 and then 4 pixels give 7. The place
    // where the touch ends counts too.
    touch->Delta += event.Position - touch->Position;
    touch->Position = event.Position;
    return true;
}

}  // namespace engine
