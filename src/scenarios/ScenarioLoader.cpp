/*
 * Turns a location and an id into a scenario read from the content, and keeps the result in a
 * cache, so that whoever asks next gets the same shared object. The cache lets go of a scenario
 * when the director reports it complete.
 */
#include "scenarios/ScenarioLoader.h"

#include "content/AddressablesPath.h"
#include "core/data/LocalDataManager.h"
#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "scenarios/ScenarioDirector.h"
#include "scenarios/ScenariosManager.h"

namespace game {

void ScenarioLoader::OnInitialize() {
    Subscribe(Scenarios().Director().Complete(), on<&ScenarioLoader::OnScenarioComplete>(this));
}

std::shared_ptr<Scenario> ScenarioLoader::TryLoadScenario(LocationType location, int id) {
    const auto found = _cache.find({location, id});
    // Only successes are kept: after a failure the next call reads the file again and reports the
    // error again.
    if (found != _cache.end()) return found->second;

    const std::string name = Scenario::FileName(location, id);
    const std::string path = AddressablesPath::Scenario(location, name);
    MVC::Log::Info(Channel::Scenario, "Try load {0}; path: {1}", name, path);
    try {
        const auto text = Engine::Assets().ReadFile(path);
        if (!text) throw std::runtime_error("there is no such file");
        auto scenario = LocalDataManager::Deserialize<Scenario>(*text, LocalDataManager::ScenarioSettings);
        if (!scenario) throw std::runtime_error("it is empty");
        // The cache holds one share and the caller another, so dropping the entry later doesn't
        // end a scenario that is still in use.
        return _cache[{location, id}] = std::make_shared<Scenario>(std::move(*scenario));
    } catch (const std::exception& error) {
        Console::Error("[ERROR] Scenario " + name + " error while loading: " + error.what());
        return nullptr;
    }
}

}  // namespace game
