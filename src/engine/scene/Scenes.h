#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// Single first unloads all scenes that are there; Additive keeps them.
enum class LoadMode { Single, Additive };

// The loaded scenes. A scene is a template ("Scenes/<name>.json") whose children become the scene's
// objects. Beside them stand the objects that survive scene loads, as if in a scene of their own.
class Scenes {
public:
    Scenes();
    ~Scenes();

    // Both answer in a later frame; a scene that does not exist answers too, with false.
    void Load(std::string name, LoadMode mode, std::function<void(bool loaded)> done = nullptr);
    void Unload(std::string name, std::function<void(bool unloaded)> done = nullptr);

    bool IsLoaded(std::string_view name) const { return Find(name) != nullptr; }
    // The scene that takes objects made without a parent: the last one loaded, unless it is set.
    const std::string& Active() const;
    void SetActive(std::string_view name);

    // Raised after a load and an unload, before their own answer.
    Event<const std::string&> LOADED;
    Event<const std::string&> UNLOADED;

    SceneObject& AddObject(std::string name) { return ActiveRoot().AddChild(std::move(name)); }
    // All objects at the root of their scene, inactive ones too; the surviving ones come last.
    std::vector<Ref<SceneObject>> RootObjects() const;
    // The first component of the type in the loaded scenes, on active objects only unless asked.
    template <class T>
    T* FindComponent(bool includeInactive = false) const {
        for (const auto& root : _roots) {
            if (T* found = root->GetInChildren<T>(includeInactive)) return found;
        }
        return nullptr;
    }

    SceneObject& ActiveRoot() const;
    SceneObject& SurvivingRoot() const { return *_roots.back(); }

private:
    SceneObject* Find(std::string_view name) const;
    void Remove(SceneObject& root);

    // One object for each scene, holding the scene's objects. The last holds the surviving ones.
    std::vector<std::unique_ptr<SceneObject>> _roots;
    Ref<SceneObject> _active;
};

}  // namespace engine
