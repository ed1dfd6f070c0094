/*
 * Lists the types of things for the map builder from two sources, the table of figures and the
 * keys of the pictures in World/, and finds each type's component by its name. The list is built
 * at the first call of Types(), sorted by name and then left as it is, because FindType searches
 * it by halves and hands out pointers into it. Effects() gives a fixed table beside it, whose
 * entries refer to the types by name.
 */
#include "content/map/Types.h"

#include <algorithm>
#include <vector>

#include "content/builder/Picture.h"

namespace map {
namespace {

// Most components are called after their types: "Decor_12" is a "MapObjectDecor". These are the exceptions,
// by the beginning of the types' names; the first that fits decides.
constexpr struct {
    // So a longer beginning must stand before a shorter one that it contains: with "Animal_"
    // first, Animal_2 would become a MapObjectAnimalMovable. The same holds for Dynamite_2,
    // Treasure_Super_ and Treasure_DR_.
    std::string_view Names, Component;
} Components[] = {{"Animal_2", "MapObjectAnimalStatic"},
                  {"Animal_", "MapObjectAnimalMovable"},
                  {"Building_Craft_", "MapObjectBuildingCraft"},
                  {"Building_Exchange_", "MapObjectBuildingExchange"},
                  {"Building_Collection_", "MapObjectBuildingCollection"},
                  {"Building_Worker_", "MapObjectBuildingWorker"},
                  {"Building_Evolution", "MapObjectBuildingEvolution"},
                  {"Building_Farm_", "MapObjectBuildingFarm"},
                  {"Building_OrderBoard", "MapObjectBuildingOrderBoard"},
                  {"Building_DeliveryPlatform", "MapObjectBuildingDeliveryPlatform"},
                  {"Building_AdventureCamp", "MapObjectBuildingAdventureCamp"},
                  {"Building_Pethouse", "MapObjectBuildingPetHouse"},
                  {"Building_Treasure_", "MapObjectBuildingTreasure"},
                  {"Building_Portal_", "MapObjectBuildingPortal"},
                  {"Character_", Character},
                  {"Dynamite_2", "MapObjectDynamiteStatic"},
                  {"Dynamite_", "MapObjectDynamiteMovable"},
                  {"Treasure_Super_", "MapObjectTreasureSuper"},
                  {"Treasure_DR_", "MapObjectTreasureAutoTooltip"},
                  {"Treasure_", "MapObjectTreasureTooltip"}};

// People and animals, who are moved by bones (docs/figures.md).
constexpr struct {
    // Entries with a type alone leave the figure empty. They are the characters, for which the
    // builder makes no templates, so it doesn't ask for their figures.
    std::string_view Type, Figure, Skin;
    float Height = 1.2f;
} Figures[] = {{"Animal_1", "Animal_1", "", 0.9f},
               {"Animal_2", "Animal_2", "", 0.7f},
               {"Animal_3", "Animal_3", "", 1},
               {"Character_Tidewick"},
               {"Character_Borlo"},
               {"Character_Rilla"},
               {"Character_Marlen"},
               {"Character_Zeppo"},
               {"DailyTask_1", Nobody},
               {"DailyTask_2", Nobody},
               {"DecorWander_7001", "Crab", "", 0.7f},
               {"DeliveryWorker_1", "Villager", "Captain"},
               {"OrderBoardWorker_1", "Villager", "Normal"},
               {"Passerby_1", "Pelican", "", 3}};

// The place is counted from the thing's own cell, and may lie outside its tiles, as with Trader_1.
// A type may be listed more than once, since the builder adds each entry that matches.
constexpr Effect AllEffects[] = {{"Building_Craft_1", "ChimneySmoke", {2.02f, 1.02f, 2.25f}},
                                 {"Building_Craft_2", "ChimneySmoke", {0.97f, 1.92f, 2.3f}},
                                 {"Building_Craft_3", "MillSails", {1.5f, 0.56f, 1.62f}},
                                 {"Building_Craft_6", "ChimneySmoke", {1.02f, 1.82f, 2.25f}},
                                 {"Building_Craft_7", "ChimneySmoke", {2.07f, 1.42f, 2.15f}},
                                 {"Building_AdventureCamp", "CampFire", {1.1f, 0.75f, 0.3f}},
                                 {"Trader_1", "Trader", {-0.3f, 1.1f, 0}},
                                 {"Building_OrderBoard", "OrderNotes", {0.3f, 1.53f, 1.07f}},
                                 {"Building_DeliveryPlatform", "Airship", {1.25f, 1.5f, 2.1f}},
                                 {"Decor_1", "FountainSpray", {1, 1, 1.17f}},
                                 {"Decor_11", "ChimneySmoke", {0.74f, 1.37f, 1.92f}},
                                 {"Decor_12", "ChimneySmoke", {0.74f, 1.37f, 1.92f}},
                                 {"Decor_13", "ChimneySmoke", {1.42f, 0.67f, 2}},
                                 {"Decor_14", "ChimneySmoke", {0.74f, 1.37f, 1.92f}},
                                 {"Decor_17", "TideLamp", {1, 1, 3.3f}},
                                 {"Dynamite_1", "Fuse", {0.64f, 0.36f, 0.82f}},
                                 {"Dynamite_2", "Fuse", {0.64f, 0.36f, 0.98f}},
                                 {"RescueWheel_5001", "WheelDisc", {1, 1, 1.22f}}};

std::string ComponentOf(std::string_view name) {
    // Without an exception the part before the first underscore is used: RescueWheel_5001 is a
    // MapObjectRescueWheel. A name without an underscore is taken whole.
    const auto own = std::ranges::find_if(
        Components, [&](const auto& component) { return name.starts_with(component.Names); });
    return own != std::end(Components) ? std::string(own->Component)
                                       : "MapObject" + std::string(name.substr(0, name.find('_')));
}

std::vector<Type> Collect() {
    std::vector<Type> types;
    // Figures come first, so that a picture of the same name is skipped below and the type keeps
    // its bones. They take one tile each.
    for (const auto& [type, figure, skin, height] : Figures)
        types.push_back({std::string(type), ComponentOf(type), 1, 1, height, false, figure, skin});
    constexpr std::string_view Folder = "World/", State = "_State_0";
    for (const art::Group& group : art::Groups()) {
        for (const art::Picture& picture : group.Pictures()) {
            if (picture.Tiles == engine::Vec2() || !picture.Key.starts_with(Folder)) continue;
            std::string name = picture.Key.substr(Folder.size());
            // World/Decor_12_State_0 gives the type Decor_12. Keys with other states are skipped,
            // as state 0 stands for them all. A key without a state is scenery, which gets no
            // component.
            const bool isObject = name.ends_with(State);
            if (isObject) {
                name.resize(name.size() - State.size());
            } else if (name.find("_State_") != name.npos) {
                continue;
            }
            if (std::ranges::count(types, name, &Type::Name)) continue;
            types.push_back({name, isObject ? ComponentOf(name) : "", int(picture.Tiles.X),
                             int(picture.Tiles.Y), picture.Height, picture.IsAfloat});
        }
    }
    // The binary search in FindType relies on this order.
    std::ranges::sort(types, {}, &Type::Name);
    return types;
}

}  // namespace

std::span<const Effect> Effects() {
    return AllEffects;
}

std::span<const Type> Types() {
    static const std::vector<Type> types = Collect();
    return types;
}

const Type* FindType(std::string_view name) {
    // The span is a temporary, but its iterators point into the static list, so the result stays
    // valid while the program runs. lower_bound gives the first name that isn't smaller, which may
    // be a different one, hence the comparison.
    const auto type = std::ranges::lower_bound(Types(), name, {}, &Type::Name);
    return type != Types().end() && type->Name == name ? &*type : nullptr;
}

}  // namespace map
