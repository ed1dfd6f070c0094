#include "app/GameComponents.h"

#include "app/launch/LaunchViews.h"
#include "core/managers/ApplicationBehaviour.h"
#include "engine/scene/Template.h"
#include "ui/UILayers.h"

namespace game {

void RegisterComponents() {
    ComponentTypes::Add<ApplicationBehaviour>("ApplicationBehaviour");
    ComponentTypes::Add<LaunchMenuView>("LaunchMenuView");
    ComponentTypes::Add<LaunchProgressBarView>("LaunchProgressBarView");
    ComponentTypes::Add<LaunchSupportView>("LaunchSupportView");
    ComponentTypes::Add<LaunchView>("LaunchView");
    ComponentTypes::Add<UILayers>("UILayers");
}

}  // namespace game
