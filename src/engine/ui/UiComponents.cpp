/*
 * Hooks the user interface up to the engine: it adds one layout step to the frame and ties
 * component classes to the names that templates use for them. No component is created here, and
 * the engine's Frame has to exist before the call.
 */
#include "engine/ui/UiComponents.h"

#include "engine/Engine.h"
#include "engine/device/SystemAlert.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/SoftMask.h"
#include "engine/ui/Toggle.h"
#include "engine/video/VideoPlayer.h"

namespace engine {

void SetUpUi() {
    // The function is handed over, not called: it runs when a frame comes to its layout phase, and
    // this single step serves all canvases.
    Engine::Frame().AddStep(Frame::Phase::Layout, Canvas::UpdateAllLayouts);

    // Templates go by the string, not by the class. A class can be renamed freely, but a changed
    // string breaks the templates that use it.
    ComponentTypes::Add<Canvas>("Canvas");
    ComponentTypes::Add<CanvasGroup>("CanvasGroup");
    ComponentTypes::Add<Mask>("Mask");
    ComponentTypes::Add<TouchArea>("TouchArea");
    ComponentTypes::Add<Image>("Image");
    ComponentTypes::Add<Label>("Label");
    ComponentTypes::Add<SoftMask>("SoftMask");

    ComponentTypes::Add<LayoutElement>("LayoutElement");
    ComponentTypes::Add<ContentFitter>("ContentFitter");
    ComponentTypes::Add<HorizontalGroup>("HorizontalGroup");
    ComponentTypes::Add<VerticalGroup>("VerticalGroup");
    ComponentTypes::Add<GridGroup>("GridGroup");

    ComponentTypes::Add<Button>("Button");
    ComponentTypes::Add<Toggle>("Toggle");
    ComponentTypes::Add<ToggleGroup>("ToggleGroup");
    ComponentTypes::Add<Slider>("Slider");
    ComponentTypes::Add<InputField>("InputField");
    ComponentTypes::Add<Dropdown>("Dropdown");
    ComponentTypes::Add<ScrollView>("ScrollView");
    ComponentTypes::Add<ScrollList>("ScrollList");
    ComponentTypes::Add<VideoPlayer>("VideoPlayer");
    ComponentTypes::Add<SystemAlert>("SystemAlert");
}

}  // namespace engine
