#pragma once

#include "engine/ui/Label.h"
#include "net/records/GameEventRecords.h"
#include "ui/hud/BaseHUDMediator.h"

namespace game {

// The button of the voyage, with the time that is left, and a mark when there is a free spin or a finished
// task.
class MainHUDGameEventTaskMediator : public BaseHUDMediator {
public:
    void Refresh() override;
    void Bind(Binder& bind) override;

protected:
    void OnMediate() override;
    void OnShow() override { Refresh(); }
    void OnClick() override;

private:
    void UpdateHudElement(GameEventTaskState state);
    void OnSecondTick();
    void OnTaskCompleted();

    bool _isTaskCompleted = false;  // since the last tap
    Ref<SceneObject> _timerHandler;
    Ref<Label> _timerText;
    Ref<SceneObject> _indicatorHandler;
};

}  // namespace game
