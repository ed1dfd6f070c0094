#pragma once

#include <functional>

#include "core/types/CharacterType.h"
#include "engine/base/Math.h"
#include "scenarios/acts/BaseScenarioHandler.h"
#include "scenarios/records/MapActs.h"

namespace game {

// Passes on what scenarios want of the location's camera, which listens to these events.
class CameraScenarioHandler : public ScenarioHandlerOf<CameraDataPackage> {
public:
    using Completion = const std::function<void()>&;

    OneListener<Vec2, float, Completion> Move;   // the point of the world, and the seconds that it takes
    OneListener<float, float, Completion> Zoom;  // the size in percent of that at the start, and the seconds
    OneListener<CharacterType> Follow;
    OneListener<> Unfollow;
    OneListener<> Free;     // the player may lead the camera
    OneListener<> FreeEnd;  // the scenario takes it back

private:
    void OnRunAct(CameraDataPackage& data, const ScenarioAct& act) override;
};

}  // namespace game
