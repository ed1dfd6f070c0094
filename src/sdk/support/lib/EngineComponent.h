#pragma once

#include "engine/base/Event.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace KelvorinSDK {

// Tells the library's users what happens around the game. It is made when somebody first asks for it, and
// outlives all scenes.
//
//     KelvorinIdEngineComponent::Instance().ApplicationFocusEvent.Add(on<&Clock::OnFocus>(this));
class KelvorinIdEngineComponent : public engine::Component {
public:
    static KelvorinIdEngineComponent& Instance();

    engine::Event<bool> ApplicationFocusEvent;  // gained or lost

    // The keyboard on the screen has come or gone.
    engine::Event<> KeyboardVisibilityChangedEvent;
    bool IsKeyboardVisible() const { return _isKeyboardVisible; }

    engine::Event<> ScreenSizeChanged;

    void OnCreate() override;
    void OnFocus(bool focused) override { ApplicationFocusEvent.Invoke(focused); }
    void OnUpdate() override;

private:
    bool _isKeyboardVisible = false;
    engine::Vec2Int _screen;
};

}  // namespace KelvorinSDK
