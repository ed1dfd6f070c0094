/*
 * Builds the tables that link the names of types to their numbers, and answers questions about
 * such names. A table starts as short series of numbers, which Types expands into full names and
 * sorts by value. The macros wrap this in one function per kind, and the name lookups go through
 * those functions. Values must agree with the enumerators in the header.
 */
#include "location/objects/MapObjectKinds.h"

#include <algorithm>
#include <deque>
#include <string>

namespace game {
namespace {

// Numbered types: {1, 8, 3, "Worker_"} is Worker_1 to Worker_8 with the values 3 to 10.
struct Series {
    int First;
    int Last = First;
    // Without it a type's value is its own number, so {8001} has the value 8001, while {5001,
    // 5001, 1} gives number 5001 the value 1.
    int FirstValue = First;
    std::string_view Name = {};
};

class Types {
public:
    Types(std::string_view kind, std::initializer_list<Series> all) : _word(kind.substr(3)) {  // after "Map"
        // The value 0 is what ToMapObjectType returns for an unknown name, so no real type may use
        // it.
        Add("None", 0);
        for (const Series& series : all) {
            // In {1, 40, 11, "Craft_"} the number 5 becomes "Building_Craft_5" with the value 11 +
            // 5 - 1 = 15.
            for (int i = series.First; i <= series.Last; ++i)
                Add(std::string(series.Name) + std::to_string(i), series.FirstValue + i - series.First);
        }
    }
    Types& Add(const std::string& name, int value) {
        // A deque doesn't move its elements when it grows at the end, so references to earlier
        // names stay valid. A vector of strings would break them.
        static std::deque<std::string> texts;  // the tables only refer to them
        _entries.push_back({value, texts.emplace_back(_word + "_" + name)});
        return *this;
    }
    // Debris of one material comes in sizes: "Debris_Kelp_S_2", "Debris_Kelp_M_2"...
    Types& AddSizes(std::string_view material, int variant, int sizes, int firstValue) {
        // There are names for five sizes, so a larger count would read past the array. Material
        // "Coral", variant 1, 3 sizes and first value 10 give "Debris_Coral_S_1" = 10, M = 11 and
        // L = 12.
        constexpr std::string_view names[] = {"S", "M", "L", "XL", "XXL"};
        for (int i = 0; i < sizes; ++i)
            Add(std::string(material) + "_" + std::string(names[i]) + "_" + std::to_string(variant),
                firstValue + i);
        return *this;
    }

    operator EnumNames() {
        // Entries are not added in order of value: "Building_OrderBoard" has the value 2 but comes
        // after the series.
        std::ranges::sort(_entries, {}, &EnumNames::Entry::Value);
        return EnumNames(_entries);
    }

private:
    std::string _word;
    std::vector<EnumNames::Entry> _entries;
};

bool IsLatinLetter(char c) {
    return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

Types AddDebris(Types types) {
    types.AddSizes("Stone", 1, 5, 1).AddSizes("Kelp", 1, 3, 7).AddSizes("Coral", 1, 3, 10);
    types.AddSizes("Bamboo", 1, 3, 13).AddSizes("Stone", 2, 5, 16).AddSizes("Coral", 2, 3, 21);
    types.AddSizes("Bamboo", 2, 3, 24).AddSizes("Kelp", 2, 3, 29).AddSizes("Stone", 3, 5, 32);
    types.AddSizes("Stone", 4, 4, 37).AddSizes("Coral", 3, 3, 41).AddSizes("Coral", 4, 3, 44);
    types.AddSizes("Bamboo", 3, 3, 47).AddSizes("Bamboo", 4, 3, 50).AddSizes("Kelp", 3, 3, 53);
    types.AddSizes("Kelp", 4, 3, 56).AddSizes("GooSeaLog", 1, 3, 59).AddSizes("GooSeaLog", 2, 3, 62);
    types.AddSizes("WiltKelp", 1, 3, 65);
    // The values go on after "WiltKelp", which ends at 67. 14 materials with 5 variants of 3 sizes
    // take 210 values, 68 to 277, and "PlantTree_4" follows at 278. A material put in the middle
    // of the list would shift the values of all that come after it.
    int value = 68;
    for (const std::string_view material : {"Shell", "Driftwood", "Reed", "Moss", "Root", "Net", "Wreck",
                                            "Rubble", "Clay", "Ice", "Crystal", "Mushroom", "Thorn", "Ash"}) {
        for (int variant = 1; variant <= 5; ++variant, value += 3)
            types.AddSizes(material, variant, 3, value);
    }
    return types;
}

}  // namespace

// The table is built at the first call and then kept, so it doesn't depend on the order in which
// static objects of other files are set up.
#define NAMES(kind, types)                    \
    template <>                               \
    const EnumNames& enumNames<kind>() {      \
        static const EnumNames names = types; \
        return names;                         \
    }
// The variable arguments let the braced series pass through with their commas, and #kind supplies
// the name from which the constructor cuts "Map".
#define TYPES(kind, ...) NAMES(kind, Types(#kind, {__VA_ARGS__}))

// Most kinds have spare types for new content. If it needs one that is missing, the build names this file.
// clang-format off
NAMES(MapBuilding, Types("MapBuilding", {{1, 8, 3, "Worker_"}, {1, 40, 11, "Craft_"}, {1, 5, 51, "Exchange_"},
                                         {1, 1, 61, "Collection_"}, {1, 99, 101, "Farm_"},
                                         {1, 5, 201, "EvolutionCraft_"}, {1, 3, 211, "EvolutionWorker_"},
                                         {2001, 2003, 2001, "Treasure_"}, {6001, 6001, 6001, "Portal_"},
                                         {7001, 7001, 7001, "Portal_"}, {8001, 8002, 8001, "Portal_"},
                                         {9001, 9001, 9001, "Portal_"}})
                       .Add("DeliveryPlatform", 1).Add("OrderBoard", 2)
                       .Add("AdventureCamp", 301).Add("Pethouse", 302))
TYPES(MapAnimal, {1, 99}, {8001})
TYPES(MapFeed, {1, 99}, {8001})
NAMES(MapDebris, AddDebris(Types("MapDebris", {{1, 1, 6, "PlantTree_"}, {2, 3, 27, "PlantTree_"},
                                               {4, 4, 278, "PlantTree_"}})))
TYPES(MapTreasure, {1, 99}, {1, 1, 901, "DR_"}, {1001, 1003}, {1011, 1013}, {2001, 2007}, {3001, 3004},
      {4001, 4006}, {5001, 5003}, {6001, 6003}, {7001, 7004}, {8001, 8005}, {3001, 3002, 3051, "Super_"},
      {4001, 4002, 4051, "Super_"}, {8001, 8001, 8051, "Super_"})
TYPES(MapTreasureTime, {1})
TYPES(MapTreasureLockField, {1})
TYPES(MapTreasureLock, {1})
TYPES(MapDecor, {1, 999}, {1002, 1006}, {1601}, {2001, 2005}, {2101, 2102},
      {3001, 3004}, {3101, 3102}, {3201, 3203}, {3301, 3307}, {3401, 3407}, {3501}, {3601, 3602}, {4001, 4003},
      {4101, 4108}, {4201, 4203}, {4301, 4320}, {4401, 4402}, {5001, 5011}, {5101, 5103}, {5201, 5202},
      {5301, 5308}, {5401, 5405}, {6002, 6004}, {6006, 6018}, {7004, 7006}, {7008, 7010}, {7101, 7104},
      {7106, 7107}, {7109, 7110}, {7114}, {7118, 7119}, {7132}, {7136}, {7156}, {7158, 7160}, {7172}, {7801},
      {8001, 8033}, {8101, 8103}, {8201, 8230}, {8401})
TYPES(MapDecorRoad, {1, 99})
TYPES(MapDecorBridge, {1, 99}, {2001}, {7001}, {8001, 8007})
TYPES(MapDecorWander, {1, 99}, {7001})
TYPES(MapField, {1, 99}, {8001})
TYPES(MapPlant, {1, 99}, {8001})
TYPES(MapFieldTree, {1, 99})
TYPES(MapPlantTree, {1, 99})
TYPES(MapDynamite, {1, 99})
TYPES(MapRescueWheel, {5001, 5001, 1}, {7001}, {8001})
TYPES(MapTrader, {1, 99})
TYPES(MapDailyTask, {1, 2})
TYPES(MapLandExpansion, {1})
TYPES(MapOrderBoardWorker, {1})
TYPES(MapDeliveryWorker, {1})
TYPES(MapDecorWall, {6001, 6025}, {6027, 6031}, {7001, 7040}, {7042, 7059}, {8001, 8008}, {8009, 8009, 8000},
      {8010, 8074})
TYPES(MapPasserby, {1})
// clang-format on

bool IsMapObjectType(std::string_view name) {
    const std::string_view word = name.substr(0, name.find('_'));
    // A name without an underscore is its own word and is refused, as is one that starts with an
    // underscore.
    if (word.empty() || word == name || !std::ranges::all_of(word, IsLatinLetter)) return false;
// The first kind whose word matches decides. "Building_None" is refused like an unlisted name,
// since both give 0. A word that matches no kind falls through to true.
#define FIND(kind) \
    if (#kind == "Map" + std::string(word)) return ToMapObjectType<kind>(name) != kind(0);
    MAP_OBJECT_KINDS(FIND)
#undef FIND
    return true;
}

bool IsSameMaterial(std::string_view debris, std::string_view other) {
    // "Debris_Kelp" of "Debris_Kelp_S_1"
    const auto material = [](std::string_view type) {
        // The inner search finds the last underscore and the outer one the underscore before it.
        // "Debris_PlantTree_1" is cut to "Debris", so all plant trees count as one material.
        return type.substr(0, type.rfind('_', type.rfind('_') - 1));
    };
    return material(debris) == material(other);
}

}  // namespace game
