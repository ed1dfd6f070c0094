/*
 * Shows the smoothed time per frame and the frames per second on a label that stays when scenes
 * change.
 */
#include "devtools/console/FPSCounter.h"

#include "engine/Engine.h"
#include "engine/base/Format.h"
#include "engine/scene/Binder.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"

namespace game {

static const Components<FPSCounter> components;

FPSCounter& FPSCounter::Create() {
    SceneObject& object = Template::Load("DevTools/FPS")->Instantiate();
    object.SetName("FPS");
    object.SurviveSceneLoads();
    return *object.Get<FPSCounter>();
}

void FPSCounter::Bind(Binder& bind) {
    bind("_label", _label);
}

void FPSCounter::OnUpdate() {
    // Moves a tenth of the way to the latest frame: from 0.020 with a frame of 0.030 to 0.021,
    // shown as 21.0 ms (48 fps).
    deltaTime += (Engine::Frame().UnscaledDelta() - deltaTime) * 0.1f;
    _label->Object().SetActive(isOn);
    if (isOn) _label->SetText(Format("{0:0.0} ms ({1:0.} fps)", deltaTime * 1000, 1 / deltaTime));
}

}  // namespace game
