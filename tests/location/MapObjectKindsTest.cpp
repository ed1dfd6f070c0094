/*
 * Checks that map object types convert between enumeration values and asset names in both
 * directions, and that a name which fits no kind is turned down. Five tables are then walked with
 * one shared set of names, so a name may not recur even in another table.
 */
#include "location/objects/MapObjectKinds.h"

#include <gtest/gtest.h>

#include <set>
#include <string>

namespace game {
namespace {

TEST(MapObjectKinds, HaveTheTypesThatAssetsAreNamedAfter) {
    EXPECT_EQ(NameOf(MapBuilding::Building_Pethouse), "Building_Pethouse");
    EXPECT_EQ(NameOf(MapBuilding::Building_OrderBoard), "Building_OrderBoard");
    EXPECT_EQ(NameOf(MapLandExpansion::LandExpansion_1), "LandExpansion_1");
    EXPECT_EQ(ToMapObjectType<MapDebris>("Debris_Kelp_L_2"), MapDebris(31));
    EXPECT_EQ(ToMapObjectType<MapDebris>("Debris_GooSeaLog_M_1"), MapDebris(60));
    // The value can't be worked out from the number in a name: Treasure_Super_8001 is 8051, and
    // the wall with value 8000 is called DecorWall_8009.
    EXPECT_EQ(ToMapObjectType<MapTreasure>("Treasure_Super_8001"), MapTreasure(8051));
    EXPECT_EQ(ToMapObjectType<MapRescueWheel>("RescueWheel_5001"), MapRescueWheel(1));
    EXPECT_EQ(NameOf(MapDecorWall(8000)), "DecorWall_8009");
    EXPECT_EQ(NameOf(MapDecorWall(8009)), "");

    EXPECT_EQ(ToMapObjectType<MapBuilding>("building_craft_1"), MapBuilding::Building_None);
    EXPECT_TRUE(IsMapObjectType("Passerby_1"));
    for (const char* none : {"", "Tree", "Building_None", "Debris_", "../Debris_Stone_S_1"})
        EXPECT_FALSE(IsMapObjectType(none)) << none;
    EXPECT_TRUE(IsMapObjectType("Tree_1")) << "a kind without an enumeration";
}

TEST(MapObjectKinds, GiveEachTypeOneNameAndOneValue) {
    std::set<std::string_view> names;
    const auto check = [&](const EnumNames& types) {
        // Starts below zero so that a first value of 0 passes; from there the values must rise,
        // which rules out doubles too.
        int64_t last = -1;
        for (const EnumNames::Entry& type : types.All()) {
            EXPECT_GT(type.Value, last) << type.Name;
            EXPECT_TRUE(names.insert(type.Name).second) << type.Name;
            last = type.Value;
        }
    };
    check(enumNames<MapBuilding>());
    check(enumNames<MapDebris>());
    check(enumNames<MapTreasure>());
    check(enumNames<MapDecor>());
    check(enumNames<MapDecorWall>());
}

}  // namespace
}  // namespace game
