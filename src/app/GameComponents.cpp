/*
 * Registers the component types that templates can create, group by group. Launch views,
 * characters, widgets and flying effects are added directly, while HUD items, tooltips, windows,
 * map objects and developer tools come in through functions of their own. All of it runs in one
 * pass from RegisterComponents and keeps no state here.
 */
#include "app/GameComponents.h"

#include "app/launch/LaunchViews.h"
#include "app/launch/VideoIntroPlayer.h"
#include "characters/CharacterAnimation.h"
#include "characters/CharacterNPC.h"
#include "characters/effects/FlyingEffectItem.h"
#include "core/managers/ApplicationBehaviour.h"
#include "devtools/DevTools.h"
#include "engine/scene/Template.h"
#include "location/view/LocationUISpecialEffectHandler.h"
#include "mapobjects/MapObjects.h"
#include "ui/BlackoutManager.h"
#include "ui/UILayers.h"
#include "ui/tooltips/TooltipKinds.h"
#include "ui/widgets/ComponentBasePoolFactory.h"
#include "ui/widgets/LocalizedText.h"
#include "ui/widgets/MovableImage.h"
#include "ui/widgets/SafeArea.h"
#include "ui/widgets/ScrollShadowHandler.h"
#include "ui/widgets/WindowTooltipDescriptionItem.h"
#include "windows/Windows.h"
#include "windows/hud/HUDItems.h"

namespace game {

void RegisterComponents() {
    // The types are template arguments, so a class that is renamed or removed stops the build here
    // instead of failing when a template is loaded. That is also why the headers of all these
    // components are included.
    ComponentTypes::Add<ApplicationBehaviour, BlackoutView, LocationUISpecialEffectView, UILayers>();
    ComponentTypes::Add<CharacterAnimation, CharacterNPC>();
    ComponentTypes::Add<LaunchMenuView, LaunchProgressBarView, LaunchSupportView, LaunchView,
                        VideoIntroPlayer>();
    ComponentTypes::Add<ClickableImage, ComponentBasePoolFactory, Flynote, GrayscaleSwitcher, LocalizedText,
                        MovableImage, MovableImageWithScroller, ProductFilterView, RewardResourceItem,
                        SafeArea, SafeAreaIgnore, ScrollShadowHandler, WindowTooltipDescriptionItem>();
    ComponentTypes::Add<FlyingEffectItem, FlyingEffectParticle>();
    RegisterHUDItems();
    RegisterTooltips();
    RegisterWindows();
    RegisterMapObjects();
    RegisterDevTools();
}

}  // namespace game
