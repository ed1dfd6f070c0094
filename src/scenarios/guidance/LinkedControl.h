#pragma once

#include <functional>

#include "core/managers/ManagersBinder.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "ui/UILinkKey.h"

namespace game {

// Watches for a control of the user interface, which comes and goes with its window.
class LinkedControl : public ManagersBinder {
public:
    ~LinkedControl() override { Stop(); }

    // Calls `changed` with the control once it rests on the screen, and with null when it has gone.
    void Watch(UILinkKey key, std::function<void(Component*)> changed);
    void Stop();

    Component* Get() const { return _control.Get(); }

private:
    void Look();
    bool IsAtRest(const Component& control);

    UILinkKey _key = UILinkKey::None;
    std::function<void(Component*)> _changed;
    Ref<Component> _control;
    Affine _place;    // of the control that is still coming
    int _frames = 0;  // since it came
    int _atRest = 0;  // frames in which it has not moved
};

}  // namespace game
