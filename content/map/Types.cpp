#include "content/map/Types.h"

#include <algorithm>

namespace map {
namespace {

constexpr Type Craft[] = {{"Building_Craft_1", 3, 3, 2.5f}, {"Building_Craft_2", 3, 3, 2.5f}};
constexpr Type Exchange[] = {{"Building_Exchange_1", 3, 3, 2.2f}};
constexpr Type Collection[] = {{"Building_Collection_1", 4, 3, 2.6f}};
constexpr Type Worker[] = {{"Building_Worker_1", 3, 2, 2}};
constexpr Type Evolution[] = {{"Building_EvolutionCraft_1", 3, 3, 2.5f},
                              {"Building_EvolutionWorker_1", 3, 2, 2}};
constexpr Type Farms[] = {
    {"Building_Farm_1", 3, 3, 1.7f}, {"Building_Farm_2", 3, 3, 1.7f}, {"Building_Farm_3", 3, 3, 1.7f}};
constexpr Type OrderBoard[] = {{"Building_OrderBoard", 1, 2, 1.6f}};
constexpr Type Delivery[] = {{"Building_DeliveryPlatform", 3, 3, 2.2f}};
constexpr Type Camp[] = {{"Building_AdventureCamp", 3, 3, 0.7f}};
constexpr Type PetHouse[] = {{"Building_Pethouse", 2, 2, 1.9f}};
constexpr Type TreasureBuildings[] = {{"Building_Treasure_2001", 3, 3, 1.8f}};
constexpr Type Portals[] = {{"Building_Portal_6001", 2, 2, 0.5f}};

constexpr Type Debris[] = {{"Debris_Stone_S_1", 1, 1, 0.5f},    {"Debris_Stone_M_1", 1, 1, 0.8f},
                           {"Debris_Stone_XL_1", 2, 2, 1.4f},   {"Debris_Bamboo_S_1", 1, 1, 1.6f},
                           {"Debris_Bamboo_M_1", 2, 2, 1.4f},   {"Debris_Coral_S_1", 1, 1, 0.7f},
                           {"Debris_Coral_M_1", 2, 2, 0.9f},    {"Debris_GooSeaLog_M_1", 2, 2, 0.6f},
                           {"Debris_Kelp_S_1", 1, 1, 1.1f},     {"Debris_Kelp_M_1", 2, 2, 1.1f},
                           {"Debris_WiltKelp_S_1", 1, 1, 1.1f}, {"Debris_WiltKelp_M_1", 2, 2, 1.1f},
                           {"Debris_PlantTree_1", 2, 2, 1.1f}};

constexpr Type Decor[] = {
    {"Decor_1", 2, 2, 0.9f},  {"Decor_2", 1, 1, 0.6f},   {"Decor_3", 1, 1, 0.8f},   {"Decor_4", 1, 1, 1.5f},
    {"Decor_5", 1, 1, 1.5f},  {"Decor_6", 1, 1, 1},      {"Decor_7", 1, 1, 0.6f},   {"Decor_8", 1, 1, 1.2f},
    {"Decor_9", 1, 1, 0.6f},  {"Decor_10", 1, 1, 0.6f},  {"Decor_11", 2, 2, 1.9f},  {"Decor_12", 2, 2, 1.9f},
    {"Decor_13", 2, 2, 1.9f}, {"Decor_14", 2, 2, 1.9f},  {"Decor_15", 3, 3, 2.6f},  {"Decor_16", 3, 3, 2.2f},
    {"Decor_17", 2, 2, 4.2f}, {"Decor_101", 1, 1, 1.6f}, {"Decor_2001", 1, 2, 1.6f}};
constexpr Type Walls[] = {{"DecorWall_6001", 1, 1, 0.6f}, {"DecorWall_6002", 1, 1, 0.6f}};
constexpr Type Roads[] = {{"DecorRoad_1"}, {"DecorRoad_2"}, {"DecorRoad_3"}, {"DecorRoad_4"}};
constexpr Type Bridges[] = {{"DecorBridge_2001", 4, 2, 0.6f}};

constexpr Type Treasures[] = {
    {"Treasure_1", 1, 1, 1.1f}, {"Treasure_DR_1", 1, 1, 1.1f}, {"Treasure_1001", 1, 1, 0.7f}};
constexpr Type SuperTreasures[] = {{"Treasure_Super_3001", 1, 1, 1.3f}};
constexpr Type TreasureTimes[] = {{"TreasureTime_1", 1, 1, 1.1f}};
constexpr Type LockFields[] = {{"TreasureLockField_1", 1, 1, 1.1f}};
constexpr Type Dynamites[] = {{"Dynamite_1", 1, 1, 0.9f}};
constexpr Type StaticDynamites[] = {{"Dynamite_2", 1, 1, 1.1f}};
constexpr Type Wheels[] = {{"RescueWheel_5001", 2, 2, 1.8f}};
constexpr Type LandExpansions[] = {{"LandExpansion_1", 1, 1, 1}};
constexpr Type Traders[] = {{"Trader_1", 2, 2, 1.7f}};

constexpr Type Fields[] = {{"Field_1", 2, 2}};
constexpr Type Plots[] = {{"FieldTree_1", 2, 2}};
constexpr Type Crops[] = {{"Plant_1", 2, 2, 0.6f}, {"Plant_2", 2, 2, 0.6f}, {"Plant_3", 2, 2, 0.6f},
                          {"Plant_4", 2, 2, 0.6f}, {"Plant_5", 2, 2, 0.6f}, {"Plant_6", 2, 2, 0.6f},
                          {"Plant_7", 2, 2, 0.6f}, {"Plant_8", 2, 2, 0.6f}};
constexpr Type FruitTrees[] = {
    {"PlantTree_1", 2, 2, 1.5f}, {"PlantTree_2", 2, 2, 1.5f}, {"PlantTree_3", 2, 2, 1.5f}};
constexpr Type Feeders[] = {{"Feed_1", 1, 1, 0.4f}, {"Feed_2", 1, 1, 0.4f}, {"Feed_3", 1, 1, 0.4f}};
constexpr Type Animals[] = {{"Animal_1", 1, 1, 0.9f, "Animal_1"},
                            {"Animal_2", 1, 1, 0.7f, "Animal_2"},
                            {"Animal_3", 1, 1, 1, "Animal_3"}};

constexpr Type Locks[] = {{"TreasureLock_1", 1, 1, 1.1f}};
constexpr Type Wanderers[] = {{"DecorWander_7001", 1, 1, 0.5f}};
constexpr Type Passersby[] = {{"Passerby_1", 1, 1, 1.2f, "Villager", "Gardener"}};
constexpr Type Visitors[] = {{"DailyTask_1", 1, 1, 1.2f, "Villager", "Captain"},
                             {"DailyTask_2", 1, 1, 1.2f, "Villager", "Gardener"}};
constexpr Type OrderWorkers[] = {{"OrderBoardWorker_1", 1, 1, 1.2f, "Villager", "Normal"}};
constexpr Type DeliveryWorkers[] = {{"DeliveryWorker_1", 1, 1, 1.2f, "Villager", "Captain"}};

constexpr Type People[] = {{"Character_Tidewick", 1, 1, 1.2f},
                           {"Character_Borlo", 1, 1, 1.2f},
                           {"Character_Rilla", 1, 1, 1.2f},
                           {"Character_Marlen", 1, 1, 1.2f},
                           {"Character_Zeppo", 1, 1, 1.2f}};

constexpr Type Scenery[] = {
    {"Tree_1", 1, 1, 1.75f},     {"Tree_2", 1, 1, 1.75f},      {"Tree_3", 1, 1, 1.75f},
    {"TreeAutumn", 1, 1, 1.75f}, {"TreeBlossom", 1, 1, 1.75f}, {"Pine_1", 1, 1, 2},
    {"Pine_2", 1, 1, 2},         {"Palm_1", 1, 1, 2.1f},       {"Palm_2", 1, 1, 2.1f},
    {"Bush_1", 1, 1, 0.5f},      {"Bush_2", 1, 1, 0.5f},       {"Bush_3", 1, 1, 0.5f},
    {"Daisies", 1, 1, 0.5f},     {"Roses", 1, 1, 0.5f},        {"Tulips", 1, 1, 0.5f},
    {"Lavender", 1, 1, 0.5f},    {"Mushrooms_1", 1, 1, 0.5f},  {"Mushrooms_2", 1, 1, 0.5f},
    {"Fern", 1, 1, 0.6f},        {"Stump", 1, 1, 0.5f},        {"DeadTree_1", 1, 1, 2},
    {"DeadTree_2", 1, 1, 2},     {"Crystals_1", 1, 1, 1},      {"Crystals_2", 1, 1, 1},
    {"Column", 1, 1, 1.9f},      {"Crates", 1, 1, 0.8f}};
constexpr Type Afloat[] = {{"Boat_1", 1, 1, 1.9f},    {"Boat_2", 1, 1, 0.6f},    {"Buoy", 1, 1, 0.8f},
                           {"SeaRock_1", 1, 1, 0.7f}, {"SeaRock_2", 1, 1, 0.7f}, {"Lilies", 1, 1, 0.3f},
                           {"Reeds", 1, 1, 1}};

constexpr Kind All[] = {{"MapObjectBuildingCraft", Craft},
                        {"MapObjectBuildingExchange", Exchange},
                        {"MapObjectBuildingCollection", Collection},
                        {"MapObjectBuildingWorker", Worker},
                        {"MapObjectBuildingEvolution", Evolution},
                        {"MapObjectBuildingFarm", Farms},
                        {"MapObjectBuildingOrderBoard", OrderBoard},
                        {"MapObjectBuildingDeliveryPlatform", Delivery},
                        {"MapObjectBuildingAdventureCamp", Camp},
                        {"MapObjectBuildingPetHouse", PetHouse},
                        {"MapObjectBuildingTreasure", TreasureBuildings},
                        {"MapObjectBuildingPortal", Portals},
                        {"MapObjectDebris", Debris},
                        {"MapObjectDecor", Decor},
                        {"MapObjectDecorWall", Walls},
                        {"MapObjectDecorRoad", Roads},
                        {"MapObjectDecorBridge", Bridges, true},
                        {"MapObjectTreasureAutoTooltip", Treasures},
                        {"MapObjectTreasureSuper", SuperTreasures},
                        {"MapObjectTreasureTime", TreasureTimes},
                        {"MapObjectTreasureLockField", LockFields},
                        {"MapObjectDynamiteMovable", Dynamites},
                        {"MapObjectDynamiteStatic", StaticDynamites},
                        {"MapObjectRescueWheel", Wheels},
                        {"MapObjectLandExpansion", LandExpansions},
                        {"MapObjectTrader", Traders},
                        {"MapObjectField", Fields},
                        {"MapObjectFieldTree", Plots},
                        {"MapObjectPlant", Crops},
                        {"MapObjectPlantTree", FruitTrees},
                        {"MapObjectFeed", Feeders},
                        {"MapObjectAnimalStatic", Animals},
                        {"MapObjectTreasureLock", Locks},
                        {"MapObjectDecorWander", Wanderers},
                        {"MapObjectPasserby", Passersby},
                        {"MapObjectDailyTask", Visitors},
                        {"MapObjectOrderBoardWorker", OrderWorkers},
                        {"MapObjectDeliveryWorker", DeliveryWorkers},
                        {Character, People},
                        {"", Scenery},
                        {"", Afloat, true}};

constexpr Effect AllEffects[] = {{"Building_Craft_1", "ChimneySmoke", {2.02f, 1.02f, 2.25f}},
                                 {"Building_Craft_2", "ChimneySmoke", {0.97f, 1.92f, 2.3f}},
                                 {"Building_AdventureCamp", "CampFire", {1.1f, 0.75f, 0.3f}},
                                 {"Decor_1", "FountainSpray", {1, 1, 1.17f}},
                                 {"Decor_11", "ChimneySmoke", {0.74f, 1.37f, 1.92f}},
                                 {"Decor_12", "ChimneySmoke", {0.74f, 1.37f, 1.92f}},
                                 {"Decor_13", "ChimneySmoke", {1.42f, 0.67f, 2}},
                                 {"Decor_14", "ChimneySmoke", {0.74f, 1.37f, 1.92f}}};

}  // namespace

std::span<const Effect> Effects() {
    return AllEffects;
}

std::span<const Kind> Kinds() {
    return All;
}

Found FindType(std::string_view name) {
    for (const Kind& kind : All) {
        const auto type = std::ranges::find(kind.Types, name, &Type::Name);
        if (type != kind.Types.end()) return {&kind, &*type};
    }
    return {};
}

}  // namespace map
