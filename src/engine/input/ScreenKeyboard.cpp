/*
 * Draws a plate in place of a system keyboard and derives the covered height from the device's
 * share of the screen.
 */
#include "engine/input/ScreenKeyboard.h"

#include "engine/Engine.h"
#include "engine/device/Device.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"

namespace engine {

void ScreenKeyboard::Show(bool shown) {
    _isShown = shown;
    if (_plate) _plate->Destroy();
    const float part = Engine::Device().ScreenKeyboard;
    if (!shown || part <= 0) return;
    const std::shared_ptr<const Template> look = Template::Load("System/Keyboard");
    if (!look) return;
    _plate = &look->Instantiate();
    _plate->SurviveSceneLoads();
    _plate->FindChild("plate")->Rectangle()->SetAnchors({0, 0}, {1, part});
}

// Doesn't depend on the plate, so it holds even without the template: a share of 0.5 on 1000
// pixels gives 500.
float ScreenKeyboard::Height() const {
    return _isShown ? Engine::Device().ScreenKeyboard * float(Engine::Renderer().ScreenSize().Y) : 0;
}

}  // namespace engine
