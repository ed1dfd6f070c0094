/*
 * Gives each kind of amount its number and finds the value that belongs to a name. The numbers lie
 * in blocks: general counters from 0, worker skins from 101, then resources, boxes and avatars
 * from 1001 up. enumRanges lists the spans that hold these blocks, so a value added beyond the end
 * of a span has to be entered there as well. GameValueOf leaves the search to ValueOf and falls
 * back to None.
 */
#pragma once

#include "core/records/Enum.h"

namespace game {

// Everything that a player can have an amount of: currencies, counters, resources, skins and avatars. The
// names are those of the resources in the configuration and of their icons.
// clang-format off
enum class GameValue : int {
    // Counted from None at 0: Soft is 1, Level is 6, and the lines below carry on to
    // ResourceUnique at 13. A name put in between shifts those after it, up to the next explicit
    // number.
    None, Soft, Hard, Energy, XP, ExplorationPoints, Level,
    Workers, WorkersTotal,
    Dynamite,
    EnergyMax,
    RemoveDebris,  // removals of debris that cost nothing
    Land,          // land expansions done
    ResourceUnique,

    // Here the number in the name is not the value. Counting on from 101 makes
    // Resource_Skin_Worker_1_102_1 103 and Resource_Skin_Worker_1_105_2 110.
    Resource_Skin_Worker_1_101_1 = 101, Resource_Skin_Worker_1_101_2,
    Resource_Skin_Worker_1_102_1, Resource_Skin_Worker_1_102_2,
    Resource_Skin_Worker_1_103_1, Resource_Skin_Worker_1_103_2,
    Resource_Skin_Worker_1_104_1, Resource_Skin_Worker_1_104_2,
    Resource_Skin_Worker_1_105_1, Resource_Skin_Worker_1_105_2,

    // From here on a plain resource carries its value in its name, and the counting must keep the
    // two in step: Resource_1016 is the sixteenth name of its run and so gets 1016.
    Resource_1001 = 1001, Resource_1002, Resource_1003, Resource_1004, Resource_1005, Resource_1006,
    Resource_1007, Resource_1008, Resource_1009, Resource_1010, Resource_1011, Resource_1012,
    Resource_1013, Resource_1014, Resource_1015, Resource_1016,
    Resource_2001 = 2001, Resource_2002, Resource_2003, Resource_2004, Resource_2005, Resource_2006,
    Resource_2007, Resource_2008, Resource_2009, Resource_2010, Resource_2011,
    Resource_2021 = 2021, Resource_2022, Resource_2023,
    Resource_2031 = 2031, Resource_2032, Resource_2033,
    Resource_2051 = 2051,
    Resource_3001 = 3001, Resource_3002, Resource_3003, Resource_3004, Resource_3005, Resource_3006,
    Resource_3007, Resource_3008,
    // An explicit number is needed wherever the numbering skips. Without it Resource_3010 would
    // follow Resource_3008 as 3009.
    Resource_3010 = 3010, Resource_3011, Resource_3012,
    Resource_3051 = 3051, Resource_3052, Resource_3053, Resource_3054,
    Resource_3061 = 3061, Resource_3062, Resource_3063, Resource_3064, Resource_3065,
    Resource_3071 = 3071, Resource_3072, Resource_3073,
    Resource_3081 = 3081, Resource_3082, Resource_3083,
    Resource_3091 = 3091, Resource_3092, Resource_3093, Resource_3094,
    Resource_3101 = 3101, Resource_3102, Resource_3103,
    Resource_3111 = 3111, Resource_3112, Resource_3113,
    Resource_3121 = 3121, Resource_3122, Resource_3123,
    Resource_3131 = 3131, Resource_3132, Resource_3133, Resource_3134,
    Resource_3141 = 3141, Resource_3142, Resource_3143, Resource_3144,
    Resource_3151 = 3151, Resource_3152, Resource_3153, Resource_3154, Resource_3155, Resource_3156,
    Resource_3161 = 3161, Resource_3162, Resource_3163,
    Resource_3171 = 3171, Resource_3172, Resource_3173, Resource_3174, Resource_3175, Resource_3176,
    Resource_3181 = 3181, Resource_3182, Resource_3183,
    Resource_4001 = 4001, Resource_4002, Resource_4003, Resource_4004, Resource_4005, Resource_4006,
    Resource_4011 = 4011, Resource_4012, Resource_4013, Resource_4014, Resource_4015,
    Resource_4021 = 4021, Resource_4022, Resource_4023, Resource_4024, Resource_4025,
    Resource_4031 = 4031, Resource_4032, Resource_4033, Resource_4034, Resource_4035,
    Resource_4041 = 4041, Resource_4042, Resource_4043, Resource_4044, Resource_4045,
    Resource_4051 = 4051, Resource_4052, Resource_4053, Resource_4054, Resource_4055,
    Resource_4061 = 4061, Resource_4062, Resource_4063, Resource_4064, Resource_4065,
    Resource_4071 = 4071, Resource_4072, Resource_4073, Resource_4074, Resource_4075,
    Resource_4081 = 4081, Resource_4082, Resource_4083, Resource_4084, Resource_4085,
    Resource_4101 = 4101, Resource_4102, Resource_4103, Resource_4104, Resource_4105, Resource_4106,
    Resource_4107, Resource_4108, Resource_4109, Resource_4110, Resource_4111, Resource_4112,
    Resource_4151 = 4151, Resource_4152, Resource_4153, Resource_4154, Resource_4155, Resource_4156,
    Resource_4157, Resource_4158,
    Resource_4161 = 4161, Resource_4162, Resource_4163, Resource_4164,
    Resource_4171 = 4171, Resource_4172,
    Resource_4181 = 4181,
    // 4182 and 4183 have no name, though the span up to 4184 covers them.
    Resource_4184 = 4184,
    Resource_5001 = 5001, Resource_5002, Resource_5003,
    Resource_5011 = 5011, Resource_5012,
    Resource_20001 = 20001, Resource_20002, Resource_20003, Resource_20004, Resource_20005,
    Resource_30001 = 30001, Resource_30002, Resource_30003, Resource_30004,
    Resource_40001 = 40001, Resource_40002, Resource_40003, Resource_40004, Resource_40005,
    Resource_50001 = 50001,
    Resource_60001 = 60001, Resource_60002, Resource_60003, Resource_60004, Resource_60005,
    Resource_70001 = 70001, Resource_70002, Resource_70003,
    Resource_70005 = 70005,
    Resource_70006 = 70006,
    Resource_80001 = 80001, Resource_80002, Resource_80003, Resource_80004, Resource_80005, Resource_80006,
    Resource_80007, Resource_80008, Resource_80009, Resource_80010, Resource_80011, Resource_80012,
    Resource_80013, Resource_80014, Resource_80015, Resource_80016, Resource_80017, Resource_80018,
    Resource_80019, Resource_80020, Resource_80021, Resource_80022, Resource_80023, Resource_80024,
    Resource_80025, Resource_80026, Resource_80027, Resource_80028, Resource_80029, Resource_80030,
    Resource_80031, Resource_80032, Resource_80033, Resource_80034, Resource_80035,

    // Boxes that hold something for the map.
    Resource_GB_6001 = 6001, Resource_GB_6002, Resource_GB_6003, Resource_GB_6006 = 6006,

    // The value is 7000 plus the number in the name, so Resource_Avatar_5 is 7005. This block can
    // stand after 80035 because its first number is explicit.
    Resource_Avatar_1 = 7001, Resource_Avatar_2, Resource_Avatar_3, Resource_Avatar_4, Resource_Avatar_5,
};
// clang-format on

constexpr auto enumRanges(GameValue) {
    // Both ends belong to a span: {50001, 50001} holds just Resource_50001. Spans may run over
    // gaps, as {0, 110} does over 14 to 100, so a number inside one need not have a name. Together
    // they take in 629 numbers, where a single span from 0 to 80035 would take in 80036. A
    // Resource_80036 would need the last span widened.
    return std::to_array<EnumRange>({{0, 110},
                                     {1001, 1016},
                                     {2001, 2051},
                                     {3001, 3183},
                                     {4001, 4184},
                                     {5001, 5012},
                                     {6001, 6006},
                                     {7001, 7005},
                                     {20001, 20005},
                                     {30001, 30004},
                                     {40001, 40005},
                                     {50001, 50001},
                                     {60001, 60005},
                                     {70001, 70006},
                                     {80001, 80035}});
}

// None when no value has this name.
inline GameValue GameValueOf(std::string_view name) {
    // An unknown name and the name None give the same answer. A caller that must tell them apart
    // has to ask ValueOf, whose result is empty for an unknown name.
    return ValueOf<GameValue>(name).value_or(GameValue::None);
}

}  // namespace game
