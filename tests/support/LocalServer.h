#pragma once

#include <gtest/gtest.h>

#include <atomic>
#include <optional>
#include <string>

#include "engine/Engine.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/net/Http.h"
#include "server/DevServer.h"
#include "support/TestFolder.h"

// For tests that talk to a real server: an engine on a stepped clock that trusts a development server of
// its own, whose clock is the same.
class LocalServerTest : public testing::Test {
protected:
    LocalServerTest() {
        Start();
        engine::Engine::Http().Trust(server->CertificateFile());
    }

    void Start(int port = 0) {
        options.Port = port;
        server.emplace(options);
    }
    // A new server with the same data in the place of the old one.
    void Restart() {
        const int port = server->Port();
        server.reset();
        Start(port);
    }

    void Step(engine::Duration time = engine::Duration::Milliseconds(16)) {
        clock->Advance(time);
        now = clock->SteadyUtc().Ticks;
        engine.Step();
    }

    // Sends the request and steps until it is answered.
    engine::HttpAnswer Ask(engine::HttpRequest request) {
        std::optional<engine::HttpAnswer> answer;
        engine::Engine::Http().Send(std::move(request), nullptr,
                                    [&](engine::HttpAnswer given) { answer = std::move(given); });
        while (!answer)
            Step();
        return *answer;
    }

    TestFolder folder;
    engine::SteppedClock* clock = new engine::SteppedClock;
    std::atomic<int64_t> now = clock->SteadyUtc().Ticks;
    engine::Engine engine{
        {.DataFolder = folder / "game",
         .ResourcesFolder = BUILD_FOLDER "/resources",
         .DownloadsFolder = LinkFolder(BUILD_FOLDER "/hosted/Tidewick/assets", folder / "game/Downloads"),
         .Window = false},
        std::unique_ptr<engine::Clock>(clock)};
    server::ServerOptions options{.DataFolder = folder / "server",
                                  .ConfigurationFile = folder / "design.json",
                                  .ContentFolder = folder / "content",
                                  .Now = [this] {
                                      return engine::DateTime{now, engine::DateKind::Utc};
                                  }};
    std::optional<server::DevServer> server;
};
