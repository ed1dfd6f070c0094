#pragma once

#include "engine/base/Ref.h"

namespace engine {

class SceneObject;

// The keyboard that a device without keys shows on its screen while text is entered. This one stands in for
// it: a plate that covers as much as Device::ScreenKeyboard says, while the real keys do the typing. Where
// the system tells how large its own keyboard is, a class derived from this one asks it, and is handed to
// Input::SetKeyboard.
class ScreenKeyboard {
public:
    virtual ~ScreenKeyboard() = default;

    virtual void Show(bool shown);
    // How much of the screen it covers at the moment: in pixels, from below.
    virtual float Height() const;

private:
    Ref<SceneObject> _plate;
    bool _isShown = false;
};

}  // namespace engine
