#include "ui/tooltips/TooltipKinds.h"

#include "core/records/Define.h"
#include "engine/scene/Template.h"
#include "ui/tooltips/DebrisTooltip.h"
#include "ui/tooltips/FogNumbersTooltip.h"
#include "ui/tooltips/ProductReadyTooltip.h"
#include "ui/tooltips/TimerTooltips.h"
#include "ui/tooltips/TooltipType.h"
#include "ui/tooltips/TreasureLockedTooltip.h"

namespace game {
namespace {

const Records<TooltipType, CloudInformationType> records;

}  // namespace

void RegisterTooltips() {
    // For kinds that need no more than an icon, a text and a button.
    ComponentTypes::Add<TooltipMediatorOf<TooltipData>>("TooltipMediator");
    ComponentTypes::Add<DebrisTooltipMediator, FogNumbersTooltipMediator, ProductReadyTooltipMediator,
                        TimeSpeedUpTooltipMediator, TimerTooltipMediator, TreasureLockedTooltipMediator>();
}

}  // namespace game
