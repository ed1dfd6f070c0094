#pragma once

#include <memory>
#include <string>
#include <typeinfo>

#include "engine/base/Clock.h"
#include "engine/base/Ref.h"

namespace engine {

class Animations;
class Assets;
class Catalogue;
class Device;
class Frame;
class Http;
class Input;
class Preferences;
class Renderer;
class Scenes;
class Sounds;
class Store;
class Tweens;
class Workers;

// What the engine is told when it is made.
struct EngineSettings {
    std::string DataFolder;       // what the program may write: saves, preferences, downloads
    std::string ResourcesFolder;  // what ships with the program
    std::string DownloadsFolder;  // what was downloaded; "Downloads" in the data folder unless it is set
    std::string Title = "Tidewick Adventure";
    int Width = 1280;
    int Height = 720;
    bool Window = true;  // without one nothing is drawn, and no frame waits for the screen
};

// The engine layer: everything that the game asks of the machine, and the scenes it lives in. There is
// one at a time, and its parts are reached through it:
//
//     Engine::Scenes().Load("Startup", LoadMode::Single);
class Engine {
public:
    // The engine reads the given clock in place of the system's.
    explicit Engine(EngineSettings settings, std::unique_ptr<engine::Clock> clock = nullptr);
    ~Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;

    // Runs frame after frame until the program is asked to quit.
    void Run();
    // Runs one frame. False when the program was asked to quit; further steps are possible nevertheless.
    bool Step();
    static void Quit();

    static bool Exists();
    static const EngineSettings& Settings();
    static engine::Animations& Animations();
    static engine::Assets& Assets();
    static engine::Catalogue& Catalogue();
    static engine::Clock& Clock();
    static engine::Device& Device();
    static engine::Frame& Frame();
    static engine::Http& Http();
    static engine::Input& Input();
    static engine::Preferences& Preferences();
    static engine::Renderer& Renderer();
    static engine::Scenes& Scenes();
    static engine::Sounds& Sounds();
    static engine::Store& Store();
    static engine::Tweens& Tweens();
    static engine::Workers& Workers();

    // One T for the whole run of the program, made when it is first asked for: for libraries beside the game,
    // whose data outlives all scenes.
    template <class T>
    static T& Resident() {
        std::unique_ptr<Tracked>& place = ResidentOf(typeid(T));
        if (!place) place = std::make_unique<T>();
        return static_cast<T&>(*place);
    }

    struct Parts;

private:
    static std::unique_ptr<Tracked>& ResidentOf(const std::type_info& type);

    std::unique_ptr<Parts> _parts;
};

}  // namespace engine
