#pragma once

#include <vector>

namespace art {

struct Picture;

// Each is the content of the file of its name; Groups.cpp puts them to work.
std::vector<Picture> UiFrames();
std::vector<Picture> UiButtons();
std::vector<Picture> UiParts();
std::vector<Picture> UiSymbols();

}  // namespace art
