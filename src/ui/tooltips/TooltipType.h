#pragma once

#include "core/records/Enum.h"

namespace game {

// The kinds of tooltips. The name of each is that of its template, in "GameConfiguration/Tooltips".
enum class TooltipType {
    UI_Window_CloudEnergy,  // what it costs to clear debris
    UI_Window_Flynote,      // a short notice that rises and is gone
    UI_Window_ProductReady,
    UI_Tooltip_CloudTreasure,
    UI_Window_NoFeed,
    UI_Window_PriceInfo,
    UI_Window_Countdown,         // of dynamite
    UI_Window_CloudInformation,  // something can be done here; its icon is a CloudInformationType
    UI_Window_HintResource,      // an arrow that points at something
    UI_Window_HintPosition,
    UI_Window_TimeSpeedUp,  // the time that was skipped
    UI_Window_TreasureTimer,
    UI_Window_TreasureLocked,
    UI_Window_Speacher,
    UI_Window_CharacterHintTooltip,
    UI_Window_FogNumbers,  // the numbers of the closed zones
};

enum class CloudInformationType { Tooltip_CheckMark, Tooltip_Build, Tooltip_Ready };

}  // namespace game
