#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "BootedGame.h"
#include "core/Settings.h"
#include "core/states/GameStateManager.h"
#include "engine/device/Device.h"
#include "profile/AllGameValuesHandler.h"
#include "profile/GameValuesManager.h"
#include "profile/UserManager.h"
#include "support/LocalServer.h"

namespace game {

// The booted game with a server of its own.
class ClientTest : public LocalServerTest {
protected:
    ClientTest() {
        TakeShippedSettings("saves");
        Settings::Set("hosts/production", server->Url() + "api/");
        Settings::Set("hosts/ping", server->Url());
        Engine::Device().SetUniqueId("phone");
        Boot();
    }
    ~ClientTest() override { Context::Dispose(); }

    void Boot() {
        _bootObject = &BootedGame::AddBootObject();
        while (!Context::Managers())
            Step();
        managers = Context::Managers();
    }
    // The game is closed and opened again.
    void Reopen() {
        Close();
        Boot();
    }
    // The same on a device that has lost the progress.
    void Reinstall() {
        Close();
        std::filesystem::remove_all(folder / "game/Profile");
        Boot();
    }
    // The battery dies: the disk has only what was flushed.
    void ReopenAfterPowerCut() {
        Close();
        for (const auto& file : std::filesystem::directory_iterator(folder / "game/Profile")) {
            const std::string name = file.path().filename();
            if (!name.starts_with("files.") || name == "files.index") remove_all(file.path());
        }
        Boot();
    }
    void Close() {
        Context::Dispose();
        if (_bootObject) _bootObject->Destroy();
        if (Engine::Scenes().IsLoaded("Renovation")) Engine::Scenes().Unload("Renovation");
    }

    // Steps until every answer has been taken, also those to requests that follow from others.
    void Settle() {
        for (int i = 0; i < 10; ++i)
            Step();
    }
    bool LogIn() {
        bool isComplete = false;
        Listener listener{[&] { isComplete = true; }};
        managers->UserManager->OnAuthComplete().Add(on<&Listener::Hear>(&listener));
        managers->UserManager->AuthorizeUser();
        Settle();
        return isComplete;
    }
    void Play() {
        managers->GameStateManager->SetCurrent(GameState::Startup);
        managers->GameStateManager->SetCurrent(GameState::Renovation);
        Settle();
    }

    int Has(GameValue value) { return managers->GameValuesManager->All().Get(value); }

    void Wait(int seconds) {
        for (int i = 0; i < seconds; ++i)
            Step(Duration::Seconds(1));
    }

    // What the server keeps of the player.
    std::optional<std::string> StoredProgress() {
        return ReadFile(folder / "server/progress/" + managers->UserManager->UserId().ToString() + ".json");
    }

    struct Listener : Tracked {
        explicit Listener(std::function<void()> reaction) : Reaction(std::move(reaction)) {}
        void Hear() { Reaction(); }
        std::function<void()> Reaction;
    };

    ManagersContexts* managers = nullptr;

private:
    Ref<SceneObject> _bootObject;
};

// Ends the managers within the call that wants another state, as a restart may do.
struct StateChanges : Tracked {
    explicit StateChanges(ManagersContexts& managers) {
        managers.GameStateManager->START_STATE_CHANGE().Add(on<&StateChanges::Hear>(this));
    }
    void Hear(GameState state) {
        States.push_back(state);
        Context::Dispose();
    }
    std::vector<GameState> States;
};

// The requests and answers among the lines of the log, without the server's address.
inline std::vector<std::string> Exchanges(const ShownLog& log) {
    std::vector<std::string> exchanges;
    for (const std::string& line : log.Lines) {
        const size_t path = line.find("/api/");
        if (!line.starts_with("[") || path == std::string::npos) continue;
        exchanges.push_back(line.substr(1, line.find(']') - 1) + ' ' +
                            line.substr(path + 5, line.find(';', path) - path - 5));
    }
    return exchanges;
}

}  // namespace game
