#pragma once

#include "core/records/Enum.h"

namespace game {

// Who speaks to the player: in dialogues, hints and quests. The names are those of the speakers' figures;
// quests and scenarios say the numbers.
enum class UICharacterType : int {
    None = 0,
    QV_UI_Character_Tidewick,
    QV_UI_Character_Borlo,
    QV_UI_Character_Pinchley,
    QV_UI_Character_Rilla,
    QV_UI_Character_Marlen,
    QV_UI_Character_Zeppo,
    QV_UI_Character_Coralie,
    QV_UI_Character_Mayor,
    QV_UI_Character_Pellora,
    QV_UI_Character_Oshvar,
    QV_UI_Character_Quessan,
    QV_UI_Character_Vexa,
    QV_UI_Character_Tobble,
    QV_UI_Character_Cucumber,
    QV_UI_Character_Trader_1,
};

}  // namespace game
