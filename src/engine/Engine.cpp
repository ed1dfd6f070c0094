/*
 * Builds the engine's parts in a fixed order, runs the frames and hands the parts out through
 * static accessors. The accessors all read one pointer to the parts of the living engine, which is
 * set early in the constructor so that later parts can already reach earlier ones. A frame is run
 * by Step, which also answers a request to quit once the frame is done.
 */
#include "engine/Engine.h"

#include <map>
#include <stdexcept>
#include <typeindex>
#include <utility>

#include "engine/animation/Animated.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Catalogue.h"
#include "engine/audio/Sounds.h"
#include "engine/base/Clock.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/input/Input.h"
#include "engine/net/Http.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scenes.h"
#include "engine/store/StoreStandIn.h"
#include "engine/tween/Tweens.h"
#include "engine/ui/UiComponents.h"
#include "engine/world/WorldComponents.h"

namespace engine {

struct Engine::Parts {
    EngineSettings Settings;
    // Set by Quit and cleared by the Step that reports it.
    bool Quitting = false;

    // The parts are made in this order and destroyed in reverse, so each may use those above it. Those that
    // have steps in the frame add them when they are made.
    std::unique_ptr<engine::Clock> Clock;
    std::unique_ptr<engine::Frame> Frame;
    std::unique_ptr<engine::Workers> Workers;
    std::unique_ptr<engine::Device> Device;
    std::unique_ptr<engine::Preferences> Preferences;
    std::unique_ptr<engine::Http> Http;
    std::unique_ptr<engine::Renderer> Renderer;
    std::unique_ptr<engine::Catalogue> Catalogue;
    std::unique_ptr<engine::Assets> Assets;
    std::unique_ptr<engine::Sounds> Sounds;
    std::unique_ptr<engine::Input> Input;
    std::unique_ptr<engine::Tweens> Tweens;
    std::unique_ptr<engine::Animations> Animations;
    std::unique_ptr<engine::Store> Store;
    // Placed after the other parts and before the scenes, so residents are destroyed once the
    // scenes are gone but while the parts above still exist.
    std::map<std::type_index, std::unique_ptr<Tracked>> Residents;
    std::unique_ptr<engine::Scenes> Scenes;
};

namespace {

// Points into the engine's own _parts and owns nothing.
Engine::Parts* current = nullptr;

// For parts that are made without arguments. They find what they need through Engine's accessors,
// so current must be set before.
template <class T>
void Make(std::unique_ptr<T>& part) {
    part = std::make_unique<T>();
}

}  // namespace

Engine::Engine(EngineSettings settings, std::unique_ptr<engine::Clock> clock) {
    // Checked before anything is made, so a refused second engine leaves the first one untouched.
    if (current) throw std::logic_error("there is an engine already");
    _parts = std::make_unique<Parts>();
    _parts->Settings = std::move(settings);
    // A reference into the stored settings, so the default becomes visible through Settings(). A
    // data folder "data" gives "data/Downloads"; with both folders empty it stays empty.
    std::string& downloads = _parts->Settings.DownloadsFolder;
    if (downloads.empty() && !_parts->Settings.DataFolder.empty()) {
        downloads = _parts->Settings.DataFolder + "/Downloads";
    }
    _parts->Clock = clock ? std::move(clock) : engine::Clock::System();
    _parts->Frame = std::make_unique<engine::Frame>(*_parts->Clock);
    // From here on the accessors work for the parts made so far. Animations, for one, adds its
    // step through Engine::Frame() in its constructor, so this can't move below the parts that
    // follow.
    current = _parts.get();
    SetUpUi();
    AddRenderComponents();
    Make(_parts->Workers);
    Make(_parts->Device);
    Make(_parts->Preferences);
    Make(_parts->Http);
    Make(_parts->Renderer);
    Make(_parts->Catalogue);
    Make(_parts->Assets);
    Make(_parts->Sounds);
    Make(_parts->Input);
    Make(_parts->Tweens);
    Make(_parts->Animations);
    _parts->Store = std::make_unique<StoreStandIn>();
    Make(_parts->Scenes);
    SetUpWorld();
}

Engine::~Engine() {
    // The parts go while current still points to them, since a part may reach those above it in
    // its destructor. Clearing current first would leave such calls with a null pointer.
    _parts.reset();
    current = nullptr;
}

void Engine::Run() {
    while (Step()) {
    }
}

bool Engine::Step() {
    _parts->Frame->Step();
    // Looked at after the frame, so a Quit in the middle of a frame lets it finish. The exchange
    // resets the request, which is why a later Step runs as usual.
    if (!std::exchange(_parts->Quitting, false)) return true;
    _parts->Frame->NotifyQuit();
    return false;
}

// Only leaves a note for the running Step; nothing is ended here.
void Engine::Quit() {
    current->Quitting = true;
}

// The one question that may be asked without an engine: Quit and the accessors below follow
// current unchecked.
bool Engine::Exists() {
    return current != nullptr;
}
const EngineSettings& Engine::Settings() {
    return current->Settings;
}
engine::Animations& Engine::Animations() {
    return *current->Animations;
}
engine::Assets& Engine::Assets() {
    return *current->Assets;
}
engine::Catalogue& Engine::Catalogue() {
    return *current->Catalogue;
}
engine::Clock& Engine::Clock() {
    return *current->Clock;
}
engine::Device& Engine::Device() {
    return *current->Device;
}
engine::Frame& Engine::Frame() {
    return *current->Frame;
}
engine::Http& Engine::Http() {
    return *current->Http;
}
engine::Input& Engine::Input() {
    return *current->Input;
}
engine::Preferences& Engine::Preferences() {
    return *current->Preferences;
}
engine::Renderer& Engine::Renderer() {
    return *current->Renderer;
}
engine::Scenes& Engine::Scenes() {
    return *current->Scenes;
}
engine::Sounds& Engine::Sounds() {
    return *current->Sounds;
}
engine::Store& Engine::Store() {
    return *current->Store;
}
engine::Tweens& Engine::Tweens() {
    return *current->Tweens;
}
engine::Workers& Engine::Workers() {
    return *current->Workers;
}
// The first request for a type adds an empty place, which Resident fills. References into a
// std::map stay valid when others are added, so a resident may ask for another one while it is
// being made.
std::unique_ptr<Tracked>& Engine::ResidentOf(const std::type_info& type) {
    return current->Residents[type];
}

}  // namespace engine
