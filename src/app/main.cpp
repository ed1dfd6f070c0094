/*
 * Starts the game from the command line and keeps it running until the engine's loop ends.
 * Settings and options come first, then the data folder, the cipher check and the log, then the
 * engine and the services that are reached through it, and last the opening scene. The exit code
 * is 0 after a normal run or --help, 2 for options it can't read and 1 for an exception, whose
 * message goes to the error stream.
 */
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <filesystem>
#include <iostream>
#include <string>

#include "analytics/TrackingStandIn.h"
#include "core/Settings.h"
#include "core/data/CryptoHelper.h"
#include "core/log/RenovationLoggerExtension.h"
#include "core/managers/Context.h"
#include "engine/Engine.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/scene/Scenes.h"
#include "engine/store/Store.h"
#include "sdk/publisher/Config.h"
#include "sdk/publisher/SDK.h"

namespace {

constexpr const char* Help = R"(usage: tidewick [options]

  --settings FILE   values that replace those of the built-in settings
  --data FOLDER     where progress and preferences are kept
  --size WxH        the window's size
  --configure       begins with what testers choose: the log, a new player, the clock
)";

std::string DataFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    // An empty variable counts as unset. Without HOME too, the folder lies below the working
    // directory.
    if (data && *data) return std::string(data) + "/tidewick";
    const char* home = std::getenv("HOME");
    return std::string(home ? home : ".") + "/.local/share/tidewick";
}

}  // namespace

int main(int argc, char** argv) {
    try {
        engine::EngineSettings settings;
        // Found from the program's own path, so the game can be started from any working
        // directory.
        settings.ResourcesFolder =
            (std::filesystem::canonical("/proc/self/exe").parent_path() / "resources").string();
        settings.DataFolder = DataFolder();
        // Loaded before the options are read, so that a --settings file can replace these values.
        game::Settings::Load(settings.ResourcesFolder + "/settings.json");

        std::string scene = "Startup";
        for (int i = 1; i < argc; ++i) {
            const std::string option = argv[i];
            // Null for the last argument, so an option that lacks its value falls through to the
            // help text.
            const char* value = i + 1 < argc ? argv[i + 1] : nullptr;
            if (option == "--configure") {
                scene = "Configuration";
                continue;
            }
            if (option == "--settings" && value) {
                game::Settings::Load(value);
            } else if (option == "--data" && value) {
                settings.DataFolder = value;
            } else if (option == "--size" && value &&
                       std::sscanf(value, "%dx%d", &settings.Width, &settings.Height) == 2) {
            } else {
                std::cerr << Help;
                return option == "--help" ? 0 : 2;
            }
            // Steps over the value just used; --configure has none and skips this.
            ++i;
        }

        // Waits for the options, since --data may have changed the folder.
        engine::ClaimFolder(settings.DataFolder);
        // Throws if the settings name no cipher. Later that would make every saved file look damaged.
        game::SaveCipher::FromSettings();
        game::RenovationLoggerExtension::InitFromSettings();
        engine::Engine engine(settings);
        engine::Engine::Device().Describe(game::Settings::Get("device"));
        if (const std::string& file = game::Settings::Text("hosts/certificate"); !file.empty()) {
            engine::Engine::Http().Trust(file);
        }
        engine::Engine::Store().Describe(game::Settings::Get("store"));
        Ambercrest::Config::Apply(game::Settings::Get("publisher"));
        game::TrackingStandIn::Start();
        Ambercrest::SDK::StartWithFirstScene();
        engine::Engine::Scenes().Load(scene, engine::LoadMode::Single);
        engine.Run();
        game::Context::Dispose();  // while the engine, which the managers use, is still there
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "tidewick: " << error.what() << '\n';
        return 1;
    }
}
