/*
 * Names the functions that make the pictures, one entry for each group, so that a caller can go
 * through them all without knowing them one by one.
 */
#include "content/art/Groups.h"

#include "content/builder/Picture.h"

namespace art {

// Listing a function here does not call it. The table is static, so the returned span stays valid
// after the call, which it would not with a local array.
std::span<const Group> Groups() {
    // clang-format off
    static const Group All[] = {
        {"UiFrames", UiFrames},
        {"UiButtons", UiButtons},
        {"UiParts", UiParts},
        {"UiSymbols", UiSymbols},
        {"WorldBuildings", WorldBuildings},
        {"WorldPlants", WorldPlants},
        {"WorldGround", WorldGround},
        {"LaunchScene", LaunchScene},
        {"Icons", Icons},
        {"Avatars", Avatars},
        {"WorldScenery", WorldScenery},
        {"WorldSites", WorldSites},
        {"WorldFinds", WorldFinds},
        {"WorldDecor", WorldDecor},
        {"WorldSights", WorldSights},
        {"WorldMarks", WorldMarks},
        {"IconsHud", IconsHud},
        {"IconsPlaces", IconsPlaces},
        {"IconsWares", IconsWares},
        {"IconsAdventures", IconsAdventures},
        {"UiDecor", UiDecor},
        {"Speakers", Speakers},
        {"Figures", Figures},
        {"FigureAnimals", FigureAnimals},
        {"Film", Film},
    };
    // clang-format on
    return All;
}

}  // namespace art
