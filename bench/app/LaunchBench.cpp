/*
 * Runs the game's launch against a local server and measures the way to the menu and the frames
 * after the tap on "Play". A NewPhone sets up the environment, settings, server and engine, then
 * steps the engine frame by frame and presses buttons as a player would. Its folder is deleted at
 * the end, so the next phone starts without saved data.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <utility>

#include "app/launch/LaunchViews.h"
#include "app/launch/VideoIntroPlayer.h"
#include "bench/support/Frames.h"
#include "core/device/Defines.h"
#include "core/managers/Context.h"
#include "engine/Engine.h"
#include "engine/net/Http.h"
#include "engine/scene/Scenes.h"
#include "server/DevServer.h"
#include "tests/support/ShippedSettings.h"
#include "windows/system/WindowPrivacyPolicy.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// A new player's phone, and the server beside it.
class NewPhone {
public:
    // The order matters: the environment and the hosts are set before the engine exists, and the
    // certificate is accepted before the first scene is loaded, as that may already talk to the
    // server.
    explicit NewPhone(bool hasContent) {
        // The last argument keeps a value that is already set, so the benchmark can be run with
        // another driver from outside.
        setenv("SDL_VIDEODRIVER", "dummy", 0);
        setenv("SDL_AUDIODRIVER", "dummy", 0);
        setenv("SDL_RENDER_DRIVER", "software", 0);
        for (const char* part : {"saves", "marketing", "socialLogin"})
            TakeShippedSettings(part);
        Defines::PRODUCTION = false;
        Settings::Set("hosts/development", _server.Url() + "api/");
        Settings::Set("hosts/developmentContent", _server.Url() + "content");
        Settings::Set("hosts/ping", _server.Url());
        _engine.emplace(
            EngineSettings{.DataFolder = _folder + "/phone",
                           .ResourcesFolder = BUILD_FOLDER "/resources",
                           .DownloadsFolder = hasContent ? BUILD_FOLDER "/hosted/Tidewick/assets" : ""});
        Engine::Http().Trust(_server.CertificateFile());
        Engine::Scenes().Load("Startup", LoadMode::Single);
    }
    ~NewPhone() {
        // The context is disposed while the engine still runs, and the files go only after the
        // engine that uses them.
        Context::Dispose();
        _engine.reset();
        Defines::PRODUCTION = true;
        fs::remove_all(_folder);
    }

    void Step() { _engine->Step(); }
    // Presses a button as soon as it exists. That of the film isn't shown yet then.
    template <class View>
    void Press(const char* button) {
        // Each try begins with a frame, so even a button that exists already is pressed one frame
        // later. The limit turns an endless wait into an exception.
        for (int i = 0; i < 1'000'000; ++i) {
            Step();
            View* view = Engine::Scenes().FindComponent<View>();
            SceneObject* node = view ? view->Object().FindBelow(button) : nullptr;
            if (!node) continue;
            node->Get<Button>()->CLICK.Invoke();
            return;
        }
        throw std::runtime_error(std::string("there is nothing to press: ") + button);
    }
    void GoToMenu() {
        Press<WindowPrivacyPolicyView>("accept");
        while (!Engine::Scenes().FindComponent<VideoIntroPlayer>())
            Step();
        Press<VideoIntroPlayer>("_skipButton");  // a frame later, when the film has been opened
        while (!Engine::Scenes().FindComponent<LaunchMenuView>()->Object().FindBelow("_panel")->IsActive())
            Step();
    }
    double DownloadedMb() const {
        // Counts regular files at any depth, in millions of bytes: 2,500,000 bytes give 2.5.
        uintmax_t bytes = 0;
        for (const auto& file : fs::recursive_directory_iterator(_folder + "/phone/Downloads"))
            if (file.is_regular_file()) bytes += file.file_size();
        return double(bytes) / 1e6;
    }

private:
    // Declared before the server, whose settings are built from it.
    const std::string _folder = fs::temp_directory_path() / "tidewick-launch-bench";
    const server::DevServer _server{{.DataFolder = _folder + "/server",
                                     .ConfigurationFile = BUILD_FOLDER "/design.json",
                                     .ContentFolder = BUILD_FOLDER "/hosted"}};
    // Empty until the constructor's body has prepared the environment and settings that it starts
    // with.
    std::optional<Engine> _engine;
};

// From the icon to the menu, with what is downloaded before the first play ("MB").
void FirstStart(benchmark::State& state) {
    // The phone is made and destroyed inside the loop, so its setup and cleanup count too.
    for (auto _ : state) {
        NewPhone phone(false);
        phone.GoToMenu();
        state.counters["MB"] = phone.DownloadedMb();
    }
}
BENCHMARK(FirstStart)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

// The frames from the tap on "Play" into the game. The argument is for how long the menu was looked at, in
// milliseconds.
void PlayTap(benchmark::State& state) {
    NewPhone phone(true);
    phone.GoToMenu();
    // The argument is turned into microseconds, so 2000 waits for two million. With 0 the tap
    // follows at once.
    const int64_t end = Engine::Clock().Microseconds() + state.range() * 1000;
    while (Engine::Clock().Microseconds() < end)
        phone.Step();
    Frames frames(state);
    bool isTapped = false;
    for (auto _ : state) {
        frames.Watch([&] {
            // The first watched frame presses the button, and the other 119 only step, so the
            // frames after the tap are measured along with it.
            if (std::exchange(isTapped, true)) {
                phone.Step();
            } else {
                phone.Press<LaunchMenuView>("_playButton");
            }
        });
    }
}
BENCHMARK(PlayTap)->Arg(0)->Arg(2000)->Iterations(120)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
}  // namespace game
