/*
 * Boots the whole game as a test fixture is constructed, takes it from Startup to Renovation and
 * lets a test drive it frame by frame. Taps and the back key are handed to the input first and
 * then played out by stepping the game. What a test builds from JSON is put on the windows layer,
 * so it can be touched in front of the windows.
 */
#pragma once

#include "core/states/GameStateManager.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/ui/UiRect.h"
#include "location/LocationFixture.h"
#include "ui/UILayersManager.h"
#include "ui/WindowsManager.h"

namespace game {

// The booted game in play, with a finger and the back key.
class UiGame : public testing::Test {
protected:
    UiGame() {
        managers.GameStateManager->SetCurrent(GameState::Startup);
        managers.GameStateManager->SetCurrent(GameState::Renovation);
    }

    // Something in front of all windows.
    SceneObject& Make(std::string_view json) {
        return Template::Read(json, "test")
            ->Instantiate(&managers.UILayersManager->GetLayer(UILayer::WINDOWS).Object());
    }

    void Step(double seconds = 0.016) { game.Step(Duration::Seconds(seconds)); }
    void Tap(Vec2 screen) {
        Engine::Input().Press(screen);
        Step();
        Engine::Input().Release(screen);
        Step();
    }
    void Tap(const Component& component) {
        const SceneObject& object = component.Object();
        Tap(Camera::Ui().WorldToScreen(object.ToWorld(object.Rectangle()->Area().Center())));
    }
    void PressBack() {
        Engine::Input().Tap(Key::Escape);
        Step();
    }

    // Members are initialised in the order they are declared: Boot needs the game, and windows is
    // taken from what Boot returns. The constructor body relies on them too.
    PlayedGame game;
    ManagersContexts& managers = game.Boot();
    WindowsManager& windows = *managers.WindowsManager;
};

}  // namespace game
