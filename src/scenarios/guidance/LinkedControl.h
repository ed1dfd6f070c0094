#pragma once

#include <functional>

#include "core/managers/ManagersBinder.h"
#include "engine/scene/Component.h"
#include "ui/UILinkKey.h"

namespace game {

// Watches for a control of the user interface, which comes and goes with its window.
class LinkedControl : public ManagersBinder {
public:
    ~LinkedControl() override { Stop(); }

    // Calls it when the control is on the screen, and with null when it no longer is.
    void Watch(UILinkKey key, std::function<void(Component*)> changed);
    void Stop();

    Component* Get() const { return _control.Get(); }

private:
    void Look();

    UILinkKey _key = UILinkKey::None;
    std::function<void(Component*)> _changed;
    Ref<Component> _control;
};

}  // namespace game
