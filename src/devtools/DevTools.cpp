/*
 * Registers the cheats window's mediator and the component types of its rows, number fields, F1
 * key and FPS counter.
 */
#include "devtools/DevTools.h"

#include "devtools/cheats/CheatsKey.h"
#include "devtools/cheats/WindowCheats.h"
#include "devtools/console/FPSCounter.h"
#include "engine/scene/Template.h"
#include "windows/RegisterWindow.h"

namespace game {

void RegisterDevTools() {
    RegisterWindow<WindowCheatsMediator>();
    ComponentTypes::Add<CheatRow, CheatsKey, FPSCounter, NumberField>();
}

}  // namespace game
