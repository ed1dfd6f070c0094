/*
 * Registers the mediators of the message, question, help and blocking windows in one call. The
 * cell of the help window's pages has no mediator, so it is added as a plain component type
 * instead.
 */
#include "windows/Windows.h"

#include "engine/scene/Template.h"
#include "windows/RegisterWindow.h"
#include "windows/info/WindowAttention.h"
#include "windows/info/WindowCommonInfo.h"
#include "windows/info/WindowExitConfirmation.h"
#include "windows/info/WindowPageInfo.h"
#include "windows/info/WindowWarningBlock.h"

namespace game {

void RegisterInfoWindows() {
    RegisterWindow<WindowAttentionMediator>();
    RegisterWindow<WindowCommonInfoMediator>();
    RegisterWindow<WindowExitConfirmationMediator>();
    RegisterWindow<WindowPageInfoMediator>();
    RegisterWindow<WindowWarningBlockMediator>();

    // What stands in them, mostly cells of their lists.
    ComponentTypes::Add<WindowPageInfoCell>();
}

}  // namespace game
