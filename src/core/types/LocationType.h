#pragma once

#include "core/records/Enum.h"

namespace game {

// The places of the game. Their names stand in saved files and in the names of their assets, so even the
// misspelled one stays as it is.
enum class LocationType : int {
    Location_None = 0,

    Location_01 = 1,  // home
    Location_02,
    Location_03,
    Location_04,
    Location_05,
    Location_06,
    Location_07,
    Location_08,
    Location_09,
    Location_10,
    Location_11,

    SubLoction_LowerBorder = 500,  // not a place: the sub-locations lie between the two borders
    Location_06_1,
    Location_07_1,
    Location_08_1,
    Location_08_2,
    Location_09_1,
    Location_09_2,
    Location_09_3,
    Location_09_4,
    Location_10_1,
    Location_10_2,

    Event_Location_LowerBorder = 1000,
};

}  // namespace game
