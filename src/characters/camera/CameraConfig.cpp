/*
 * Works out the camera sizes that depend on the shape of the screen and of the location's bounds.
 */
#include "characters/camera/CameraConfig.h"

#include <algorithm>
#include <cmath>

namespace game {

float CameraConfig::WholeSize(float aspect) const {
    return std::min(Bounds.Height / 2, Bounds.Width / 2 / aspect) - RestDistance();
}

float CameraConfig::StartSize(Vec2Int screen, const Rect& safeArea) {
    constexpr float TargetWidth = 2732, TargetHeight = 1536, PixelsPerUnit = 100;
    const auto longSide = float(std::max(screen.X, screen.Y)),
               shortSide = float(std::min(screen.X, screen.Y));
    const float perPixel = TargetWidth / longSide;
    // A screen that is less wide than the picture shows more of the height.
    const float height =
        perPixel > TargetHeight / shortSide ? std::nearbyint(perPixel * shortSide) : TargetHeight;
    const float safeSide = screen.X > screen.Y ? safeArea.Height : safeArea.Width;
    // On a 2400 x 1080 screen the height stays 1536; with 1000 pixels of it uncovered the size is
    // 1536 * 1080 / 1000 * 0.5 / 100, about 8.29.
    return height * shortSide / safeSide * 0.5f / PixelsPerUnit;
}

}  // namespace game
