#pragma once

#include <vector>

namespace art {

struct Picture;

// Each function gives the pictures of the source file with its name. Groups.cpp lists them for the build.
std::vector<Picture> UiFrames();
std::vector<Picture> UiButtons();
std::vector<Picture> UiParts();
std::vector<Picture> UiSymbols();
std::vector<Picture> WorldBuildings();
std::vector<Picture> WorldPlants();
std::vector<Picture> WorldGround();
std::vector<Picture> LaunchScene();
std::vector<Picture> Icons();
std::vector<Picture> Avatars();
std::vector<Picture> WorldScenery();
std::vector<Picture> WorldSites();
std::vector<Picture> WorldFinds();
std::vector<Picture> WorldDecor();
std::vector<Picture> WorldSights();
std::vector<Picture> WorldMarks();
std::vector<Picture> IconsHud();
std::vector<Picture> IconsPlaces();
std::vector<Picture> IconsWares();
std::vector<Picture> IconsAdventures();
std::vector<Picture> UiDecor();
std::vector<Picture> Speakers();
std::vector<Picture> Figures();
std::vector<Picture> FigureAnimals();
std::vector<Picture> Film();

}  // namespace art
