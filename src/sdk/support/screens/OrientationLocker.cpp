/*
 * Switches the device to portrait and later gives back what was set before. Locking saves the
 * autorotation and orientation in the object; unlocking restores the autorotation, and takes the
 * orientation from the build settings if they name one. Repeating the last request changes
 * nothing.
 */
#include "sdk/support/screens/OrientationLocker.h"

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Json.h"

namespace KelvorinSDK {

using engine::Device;
using engine::ScreenOrientation;

namespace {

// How the build wants the device to be held, if it says so.
std::optional<ScreenOrientation> GetDefaultOrientation() {
    // The order is the meaning of the number in the settings file: 0 is Portrait, 2 is
    // LandscapeRight. Reordering it would turn devices the wrong way.
    constexpr ScreenOrientation Orientations[] = {
        ScreenOrientation::Portrait, ScreenOrientation::PortraitUpsideDown, ScreenOrientation::LandscapeRight,
        ScreenOrientation::LandscapeLeft};
    const auto text = engine::Engine::Assets().ReadFile("PreBuildSettings.json");
    if (!text) return {};
    const int64_t number = engine::Json::Parse(*text)["defaultOrientation"].AsInt(-1);
    // Numbers outside 0 to 3, among them the fallback -1, count as no wish, and the caller uses
    // the saved orientation.
    return number >= 0 && number < 4 ? std::optional(Orientations[number]) : std::nullopt;
}

}  // namespace

bool OrientationLocker::LockePortraitMode(bool active) {
    // Before the first call the optional is empty and equals neither value, so even a first
    // `false` passes and returns true.
    if (_isPortraitModeActive == active) return false;
    Device& device = engine::Engine::Device();
    if (active) {
        _autorotation = device.Autorotation;
        _screenOrientation = device.Orientation;
        device.Autorotation.LandscapeLeft = device.Autorotation.LandscapeRight = false;
        device.Autorotation.Portrait = true;
        device.Orientation = ScreenOrientation::Portrait;
    } else if (_isPortraitModeActive) {
        device.Autorotation = _autorotation;
        device.Orientation = GetDefaultOrientation().value_or(_screenOrientation);
    }
    _isPortraitModeActive = active;
    return true;
}

}  // namespace KelvorinSDK
