#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Math.h"
#include "engine/input/ScreenKeyboard.h"

union SDL_Event;

namespace engine {

enum class Key : uint8_t {
    None,
    Escape,  // the platform's back key
    Enter,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Shift,
    Control,
    Command,
    Space,
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
    F1,
    MiddleMouse,
    Count
};

enum class TouchPhase : uint8_t { Began, Moved, Stationary, Ended, Cancelled };

struct Touch {
    int Finger = 0;  // 0 is also the mouse with its left button held
    TouchPhase Phase = TouchPhase::Began;
    Vec2 Position;  // in pixels from the screen's lower left corner
    Vec2 Delta;     // since the last frame

    bool IsOver() const { return Phase == TouchPhase::Ended || Phase == TouchPhase::Cancelled; }
};

// What was typed, for text fields: a piece of text, or a key with its modifiers. A key that is held
// down comes again and again.
struct Stroke {
    Key Pressed = Key::None;
    std::string Text;
    bool Shift = false;
    bool Control = false;
};

// Something that the device reports. A test's scripted finger makes the same.
struct InputEvent {
    enum class Kind : uint8_t {
        TouchBegan,
        TouchMoved,
        TouchEnded,
        TouchCancelled,
        Hover,  // the mouse moved without a button
        Wheel,
        KeyDown,
        KeyUp,
        Text,
        FocusLost,
        FocusGained,
        Paused,
        Resumed,
        Quit
    };

    Kind What;
    int Finger = 0;
    Vec2 Position;  // of a touch or the mouse; of the wheel how far it was turned
    Key Pressed = Key::None;
    bool Repeated = false;
    std::string Text;
};

// The state of touches, mouse and keys, which changes only in the frame's input step.
class RawInput {
public:
    RawInput();
    ~RawInput();

    // An ended or cancelled touch is among them for one frame.
    std::span<const Touch> Touches() const { return _touches; }
    // Where the mouse or the first touch is, or was last.
    Vec2 PointerPosition() const { return _pointer; }
    // Whether there is a pointer also while nothing is pressed.
    bool HasMouse() const { return _hasMouse; }
    // How far the wheel was turned in this frame; away from the user is positive.
    Vec2 Wheel() const { return _wheel; }

    bool IsHeld(Key key) const { return _keys[size_t(key)].Held; }
    bool WentDown(Key key) const { return _keys[size_t(key)].WentDown; }  // in this frame
    std::span<const Stroke> Strokes() const { return _strokes; }          // of this frame, in their order

    // Whether text is being entered: shows the device's keyboard, if it has one on the screen. Whoever has
    // begun it ends it as well; of two fields the next may begin before the last has ended.
    void SetTextEntry(bool on);
    // How much of the screen that keyboard covers: in pixels, from below.
    float KeyboardHeight() const { return _keyboard->Height(); }
    void SetKeyboard(std::unique_ptr<ScreenKeyboard> keyboard) { _keyboard = std::move(keyboard); }

    // --- events made by code take the same way as the device's, in the next frame ---

    void Push(InputEvent event) { _events.push_back(std::move(event)); }
    void Press(Vec2 at, int finger = 0) { Push({InputEvent::Kind::TouchBegan, finger, at}); }
    void Move(Vec2 to, int finger = 0) { Push({InputEvent::Kind::TouchMoved, finger, to}); }
    void Release(Vec2 at, int finger = 0) { Push({InputEvent::Kind::TouchEnded, finger, at}); }
    void Tap(Key key);
    void Type(std::string_view text);

private:
    struct KeyState {
        bool Held = false;
        bool WentDown = false;
    };

    void Step();
    void ReadDevice();
    void KeepDisplayOn() const;
    void Translate(const SDL_Event& event);
    void TakeOverFromFingers();
    int FingerOf(int64_t device, bool stays);
    void ApplyEvents();
    // False when the event must wait for the next frame: each phase of a touch is seen for one.
    bool Apply(const InputEvent& event);
    bool ApplyTouch(const InputEvent& event);
    void LetGo();

    std::unique_ptr<ScreenKeyboard> _keyboard;
    int _textEntries = 0;
    std::deque<InputEvent> _events;
    std::vector<Touch> _touches;
    std::vector<Stroke> _strokes;
    KeyState _keys[size_t(Key::Count)];
    bool _isShortcut = false;  // the last key; with other than Latin letters it comes as text, too
    Vec2 _pointer;
    bool _hasMouse = false;
    Vec2 _wheel;
    static constexpr int64_t NoFinger = INT64_MIN, Mouse = NoFinger + 1;
    std::vector<int64_t> _fingers;  // the device's names for them
    bool _inBackground = false;
    double _lastUse = 0;  // in the frame's real time
};

}  // namespace engine
