#pragma once

#include <functional>
#include <string>
#include <vector>

#include "sdk/support/lib/Requester.h"

namespace KelvorinSDK {

// A picture that the player has picked, ready to be sent.
struct GalleryPickerResult {
    std::string errorMessage;  // set when it can't be used
    std::string fileName;      // without folder and extension
    Picture picture;
    std::string bytes;
};

// The pictures on the player's device.
class Gallery {
public:
    // Their paths, the newest first.
    static std::vector<std::string> FindPictures();
    // Loads a small picture to choose by; null when it can't be read.
    static void LoadThumbnail(const std::string& path, std::function<void(Picture)> done);
    // Makes it small enough to be sent: no side longer than 2048 pixels, and in the format that takes less.
    static void PickImage(const std::string& path, std::function<void(GalleryPickerResult)> done);

    // "IMG_1" for ".../IMG_1.2.jpg".
    static std::string GetFileName(std::string_view path);
    // The size, scaled down if a side is longer than `longestSide`.
    static engine::Vec2Int FitSize(engine::Vec2Int size, int longestSide);
};

}  // namespace KelvorinSDK
