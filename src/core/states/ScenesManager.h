#pragma once

#include <array>

#include "core/managers/BaseManager.h"
#include "core/records/Enum.h"

namespace game {

// The scenes, by the names of their templates.
enum class Scenes { Startup = -1, SplashScene = 0, Renovation = 2, GameIntro = 4 };
constexpr auto enumRanges(Scenes) {
    return std::array{EnumRange{-1, 4}};
}

// Remembers which scene the game has loaded beside the start scene, which stays.
class ScenesManager : public BaseManager {
public:
    Scenes CurrentScene() const { return _currentScene; }
    void SetLoadedScene(Scenes scene) {
        if (scene != Scenes::SplashScene) _currentScene = scene;
    }

private:
    Scenes _currentScene = Scenes::Startup;
};

}  // namespace game
