/*
 * Numbers the characters and pets, and lists the spans in which those numbers lie.
 */
#pragma once

#include "core/records/Enum.h"

namespace game {

// Who walks about the locations. Saved files and assets use the names.
enum class CharacterType : int {
    // A name without a number counts on from the one before: Character_Borlo is 2,
    // Character_Coralie 12. A name put into the middle of a run shifts the rest of that run.
    Character_None = 0,
    Character_Tidewick,
    Character_Borlo,
    Character_Pinchley,
    Character_Rilla,
    Character_Marlen,
    Character_Zeppo,
    Character_GlowSpotter_1,
    Character_GlowSpotter_2,
    Character_GlowSpotter_3,
    Character_GlowSpotter_4,
    Character_GlowSpotter_5,
    Character_Coralie,

    Character_StingerKing = 50,
    Character_Cucumber,

    Character_Mayor = 61,
    Character_RowdyFinBoy,
    Character_RowdyFinMate_1,
    Character_RowdyFinMate_2,

    Character_Pellora = 71,
    Character_Oshvar,
    Character_Quessan,

    Character_Paddlepom = 81,
    Character_VeverudArero_1,
    Character_VeverudArero_2,
    Character_MrsBrindle,

    Character_Vexa = 91,

    Character_Tobble = 101,
    Character_Knight_1,
    Character_Knight_2,
    Character_Queen,
    Character_KnightHelmetSpeaker,
    Character_King,

    Character_Blacksmith = 111,
    Character_KingPinchley,
    Character_Quillby,
    Character_AnchovyVillager,
    Character_MadameWrennet,

    Pet_1 = 1001,
    Pet_2,
    Pet_3,
};
constexpr auto enumRanges(CharacterType) {
    // The first span ends with Character_MadameWrennet at 115 and also covers numbers without a
    // name, such as 13 to 49. A character past 115 or a fourth pet needs a wider span.
    return std::to_array<EnumRange>({{0, 115}, {1001, 1003}});
}

}  // namespace game
