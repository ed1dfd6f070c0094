#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "app/GameComponents.h"
#include "app/launch/LaunchViews.h"
#include "app/launch/VideoIntroPlayer.h"
#include "bench/support/Frames.h"
#include "core/device/Defines.h"
#include "core/managers/Context.h"
#include "core/managers/ManagersContexts.h"
#include "core/states/GameStateManager.h"
#include "engine/Engine.h"
#include "engine/net/Http.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scenes.h"
#include "server/DevServer.h"
#include "tests/support/ShippedSettings.h"
#include "windows/system/WindowPrivacyPolicy.h"

namespace game {
namespace {

// A new player's first start, with everything downloaded, up to the menu. Then "Play" is tapped, and the
// frames from there into the game are watched. The argument is for how long the menu was looked at, in
// milliseconds.
void PlayTap(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "dummy", 0);
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    setenv("SDL_RENDER_DRIVER", "software", 0);
    const std::string folder = std::filesystem::temp_directory_path() / "tidewick-launch-bench";
    const server::DevServer server({.DataFolder = folder + "/server",
                                    .ConfigurationFile = BUILD_FOLDER "/design.json",
                                    .ContentFolder = BUILD_FOLDER "/hosted"});
    for (const char* part : {"saves", "marketing", "socialLogin"})
        TakeShippedSettings(part);
    Defines::PRODUCTION = false;
    Settings::Set("hosts/development", server.Url() + "api/");
    Settings::Set("hosts/developmentContent", server.Url() + "content");
    Settings::Set("hosts/ping", server.Url());

    Frames frames;
    for (auto _ : state) {
        state.PauseTiming();
        std::filesystem::remove_all(folder + "/phone");
        Engine engine({.DataFolder = folder + "/phone",
                       .ResourcesFolder = BUILD_FOLDER "/resources",
                       .DownloadsFolder = BUILD_FOLDER "/hosted/Tidewick/assets"});
        Engine::Http().Trust(server.CertificateFile());
        Engine::Renderer().SetTargetFrameRate(0);
        RegisterComponents();
        Engine::Scenes().Load("Startup", LoadMode::Single);
        // Steps until the scene has the component, and presses a button of it.
        const auto press = [&]<class View>(View*, const char* button) {
            for (int i = 0; i < 1'000'000; ++i) {
                engine.Step();
                View* view = Engine::Scenes().FindComponent<View>();
                SceneObject* node = view ? view->Object().FindBelow(button) : nullptr;
                if (!node || !node->IsActive()) continue;
                node->Get<Button>()->CLICK.Invoke();
                return;
            }
            throw std::runtime_error(std::string("nobody could press ") + button);
        };
        press(static_cast<WindowPrivacyPolicyView*>(nullptr), "accept");
        press(static_cast<VideoIntroPlayer*>(nullptr), "_skipButton");
        while (!Engine::Scenes().FindComponent<LaunchMenuView>()->Object().FindBelow("_panel")->IsActive())
            engine.Step();
        const int64_t end = Engine::Clock().Microseconds() + state.range() * 1000;
        while (Engine::Clock().Microseconds() < end)
            engine.Step();
        state.ResumeTiming();

        press(static_cast<LaunchMenuView*>(nullptr), "_playButton");
        int shown = 0;
        while (shown < 60) {
            frames.Watch([&] { engine.Step(); });
            if (!Engine::Scenes().FindComponent<LaunchView>()) ++shown;
        }

        state.PauseTiming();
        Context::Dispose();
        state.ResumeTiming();
    }
    frames.Report(state);
    Defines::PRODUCTION = true;
    std::filesystem::remove_all(folder);
}
BENCHMARK(PlayTap)->Arg(0)->Arg(2000)->Iterations(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
