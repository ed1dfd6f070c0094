#pragma once

#include <string>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/base/Event.h"
#include "engine/scene/Component.h"
#include "sdk/support/lib/Promise.h"

namespace KelvorinSDK {

// A part of the overlay that comes and goes as a whole. It moves in and out with the clips "OpenWindow" and
// "CloseWindow" of the animator beside it, if there is one; on a screen that is higher than wide those whose
// names end in "Portrait" go before them, and "Idle" follows once it is open.
class Window : public engine::Component {
public:
    enum class Container { Body, Header, Service };

    engine::Event<> OpenEvent;  // each time that it opens

    virtual void Open();
    // Goes out of sight once its animation has ended.
    void Close();
    void ForceClose();  // at once

    bool IsOpen() const { return _isOpen; }
    // Resolved when it has fully come into sight, and when it is out of sight again. Whatever takes it away
    // resolves both: nobody waits in vain.
    const Promise<>& GetOpenAnimationPromise() const { return _openAnimationPromise; }
    const Promise<>& GetDisablePromise() const { return _disablePromise; }

    Container WindowType() const { return _windowType; }

    void Bind(engine::Binder& bind) override;  // "_windowType": "body", "header" or "service"
    void OnDisable() override;

private:
    // False when there is no such clip.
    bool Play(std::string_view clip);
    void OnAnimationEnded(const std::string& clip);

    Container _windowType = Container::Body;
    bool _isOpen = false;
    std::string _playing;
    Promise<> _openAnimationPromise, _disablePromise;
};

}  // namespace KelvorinSDK
