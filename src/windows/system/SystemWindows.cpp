/*
 * Registers the mediators of four system windows, and the component type for the two panels in the
 * merge window, in one explicit call; a new window of this group needs its line here too.
 */
#include "windows/Windows.h"

#include "engine/scene/Template.h"
#include "windows/RegisterWindow.h"
#include "windows/system/WindowDownloadNewVersion.h"
#include "windows/system/WindowMergeProgress.h"
#include "windows/system/WindowPrivacyPolicy.h"
#include "windows/system/WindowRateUs.h"

namespace game {

void RegisterSystemWindows() {
    RegisterWindow<DownloadNewVersionWindowMediator>();
    RegisterWindow<MergeProgressMediator>();
    RegisterWindow<WindowPrivacyPolicyMediator>();
    RegisterWindow<WindowRateUsMediator>();

    // What stands in them, mostly cells of their lists.
    ComponentTypes::Add<ProgressItemView>();
}

}  // namespace game
