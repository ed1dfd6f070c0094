#include "app/GameComponents.h"

#include "app/launch/LaunchViews.h"
#include "core/managers/ApplicationBehaviour.h"
#include "engine/scene/Template.h"
#include "ui/UILayers.h"
#include "ui/widgets/LocalizedText.h"
#include "ui/widgets/SafeArea.h"
#include "ui/widgets/WindowTooltipDescriptionItem.h"
#include "windows/Windows.h"
#include "windows/game/WindowPageInfo.h"

namespace game {

void RegisterComponents() {
    ComponentTypes::Add<ApplicationBehaviour>("ApplicationBehaviour");
    ComponentTypes::Add<LaunchMenuView>("LaunchMenuView");
    ComponentTypes::Add<LaunchProgressBarView>("LaunchProgressBarView");
    ComponentTypes::Add<LaunchSupportView>("LaunchSupportView");
    ComponentTypes::Add<LaunchView>("LaunchView");
    ComponentTypes::Add<LocalizedText>("LocalizedText");
    ComponentTypes::Add<SafeArea>("SafeArea");
    ComponentTypes::Add<SafeAreaIgnore>("SafeAreaIgnore");
    ComponentTypes::Add<UILayers>("UILayers");
    ComponentTypes::Add<WindowPageInfoCell>("WindowPageInfoCell");
    ComponentTypes::Add<WindowTooltipDescriptionItem>("WindowTooltipDescriptionItem");
    RegisterWindows();
}

}  // namespace game
