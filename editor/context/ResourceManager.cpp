/*
 * Turns short names into asset paths and loads templates and pictures from there. The manager
 * makes one handler for each folder.
 */
#include "editor/context/ResourceManager.h"

#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"

namespace editor {

std::shared_ptr<const Template> ResourceHandler::Get(std::string_view key) const {
    // With the path "Editor/HUD", the key "Tools" loads "Editor/HUD/Tools".
    auto found = Engine::Assets().Resource<Template>(_path + "/" + std::string(key));
    if (!found) Console::Error("Prefab " + std::string(key) + " not exist");
    return found;
}

SceneObject* ResourceHandler::GetInstance(std::string_view key, SceneObject* parent) const {
    const auto source = Get(key);
    return source ? &source->Instantiate(parent) : nullptr;
}

std::shared_ptr<const Sprite> ResourceSpritesHandler::Get(const std::string& name) const {
    const std::string key = "UIIcon/QV_UI_Icon_" + name;
    // Asked first, so a missing picture gives null with no error from here; the warehouse list
    // then shows a general one.
    if (!Engine::Assets().Has<Sprite>(key)) return nullptr;
    return Engine::Assets().Resource<Sprite>(key);
}

void ResourceManager::OnBindHandlers() {
    // Handlers owns these; the pointers hold until Dispose clears it.
    _sprites = &Handlers.Add<ResourceSpritesHandler>();
    _windows = &Handlers.Add<ResourceHandler>("Editor/Windows");
    _hud = &Handlers.Add<ResourceHandler>("Editor/HUD");
}

}  // namespace editor
