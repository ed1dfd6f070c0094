#pragma once

#include "core/Game.h"
#include "engine/scene/Component.h"

namespace game {

class UILayers;

// The first component of the start scene. Builds the game's managers after a short wait, and relays the
// engine's notices to them.
class ApplicationBehaviour : public Component {
public:
    void Bind(Binder& bind) override;

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnFocus(bool focus) override;
    void OnPause(bool pause) override;
    void OnQuit() override;

    const Ref<UILayers>& UiLayers() const { return _uiLayers; }

private:
    Routine Boot();

    Ref<UILayers> _uiLayers;
};

}  // namespace game
