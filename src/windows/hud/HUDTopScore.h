#pragma once

#include "engine/ui/Label.h"
#include "ui/hud/BaseHUDMediator.h"

namespace game {

// The button of the race for places, with the time that is left. It stays until the player has seen how the
// race has ended.
class MainHUDTopScoreMediator : public BaseHUDMediator {
public:
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnShow() override { Update(); }
    void OnClick() override;

private:
    void Update();
    void UpdateTimer();

    Ref<Label> _timer;
    Ref<SceneObject> _hintArrow;
};

}  // namespace game
