#pragma once

#include "BootedGame.h"
#include "core/states/GameStateManager.h"
#include "location/LocationDataHandler.h"
#include "location/LocationLoadHandler.h"
#include "location/LocationManager.h"
#include "location/objects/MapObjectBase.h"

namespace game {

// The whole game, in the location that the player is in.
class PlayedGame : public BootedGame, public Tracked {
public:
    using BootedGame::BootedGame;

    void Play() {
        Boot();
        Load([this] { States().SetCurrent(GameState::Startup); });
        States().SetCurrent(GameState::Renovation);
        Step();
    }
    // Does what leads to a load, and waits for its end.
    template <class Function>
    void Load(Function function) {
        _isLoaded = false;
        Locations().Loader().Instantiated().Add(on<&PlayedGame::OnLoaded>(this));
        function();
        for (int i = 0; i < 1000 && !_isLoaded; ++i)
            Step();
        EXPECT_TRUE(_isLoaded);
        Step();
    }
    void Reload() {
        Load([this] { States().Reload(); });
    }

    GameStateManager& States() { return *Context::Managers()->GameStateManager; }
    LocationManager& Locations() { return *Context::Managers()->LocationManager; }
    LocationDataHandler& Data() { return Locations().DataHandler(); }

private:
    void OnLoaded() { _isLoaded = true; }

    bool _isLoaded = false;
};

// What the console says that is no plain message.
class Complaints {
public:
    Complaints() {
        _stop = Console::Listen([this](const ConsoleMessage& message) {
            if (message.Type != MessageType::Log) Text += message.Text + '\n';
        });
    }
    ~Complaints() { _stop(); }

    std::string Text;

private:
    std::function<void()> _stop;
};

}  // namespace game
