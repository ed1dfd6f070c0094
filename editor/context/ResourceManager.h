#pragma once

#include <memory>
#include <string>

#include "editor/context/ContextItem.h"
#include "editor/context/EditorNames.h"

namespace engine {
class SceneObject;
class Sprite;
class Template;
}  // namespace engine

namespace editor {

// Templates in one folder of the editor's own.
class ResourceHandler : public Handler {
public:
    explicit ResourceHandler(std::string path) : _path(std::move(path)) {}

    // Null, and an error in the console, when there is none.
    std::shared_ptr<const Template> Get(std::string_view key) const;
    SceneObject* GetInstance(std::string_view key, SceneObject* parent) const;

private:
    std::string _path;
};

// The pictures of what can be placed.
class ResourceSpritesHandler : public Handler {
public:
    std::shared_ptr<const Sprite> Get(const std::string& name) const;
};

class ResourceManager : public Manager {
public:
    const ResourceSpritesHandler& Sprites() const { return *_sprites; }
    const ResourceHandler& Windows() const { return *_windows; }
    const ResourceHandler& HUD() const { return *_hud; }

protected:
    void OnBindHandlers() override;

private:
    ResourceSpritesHandler* _sprites = nullptr;
    ResourceHandler* _windows = nullptr;
    ResourceHandler* _hud = nullptr;
};

}  // namespace editor
