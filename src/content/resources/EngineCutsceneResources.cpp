/*
 * Looks up a cutscene template by name and hands it to the callback before Get returns; "Intro" is
 * sought as "GameConfiguration/Cutscenes/intro".
 */
#include "content/resources/EngineCutsceneResources.h"

#include "core/log/Log.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/scene/Template.h"

namespace game {

void EngineCutsceneResources::Get(
    std::string_view name, const std::function<void(std::shared_ptr<const Template>)>& callback) const {
    const std::string key = "GameConfiguration/Cutscenes/" + ToLower(name);
    std::shared_ptr<const Template> scene;
    // An empty name is passed over without a lookup or a warning; the callback still gets its
    // null.
    if (!name.empty()) {
        scene = Engine::Assets().Resource<Template>(key);
        if (!scene) MVC::Log::Warning(Channel::Warning, "EngineCutsceneResources not contains {0}", name);
    }
    callback(scene);
}

}  // namespace game
