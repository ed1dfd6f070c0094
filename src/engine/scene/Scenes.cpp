/*
 * Keeps one root object for each loaded scene, with the root of the surviving objects last in
 * _roots. Load and Unload post their work to the frame instead of doing it at once. When it
 * succeeds, the roots change first, then the event is raised, then the caller gets the answer.
 */
#include "engine/scene/Scenes.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Template.h"

namespace engine {

Scenes::Scenes() {
    _roots.push_back(std::make_unique<SceneObject>(""));
    _roots.back()->UpdateActive();
}

Scenes::~Scenes() {
    while (!_roots.empty())
        Remove(*_roots.front());
}

void Scenes::Load(std::string name, LoadMode mode, std::function<void(bool)> done) {
    Engine::Frame().Post([this, name = std::move(name), mode, done = std::move(done)] {
        const std::shared_ptr<const Template> content = Template::Load("Scenes/" + name);
        if (!content) {
            Console::Error("There is no scene " + name);
            if (done) done(false);
            return;
        }
        if (mode == LoadMode::Single) {
            // Stops when only the root of the surviving objects is left. The name is copied
            // because the root has left _roots when the event is raised.
            while (_roots.size() > 1) {
                const std::string unloaded = _roots.front()->Name();
                Remove(*_roots.front());
                UNLOADED.Invoke(unloaded);
            }
        }
        _roots.insert(_roots.end() - 1, std::make_unique<SceneObject>(name));
        SceneObject& root = **(_roots.end() - 2);
        _active = &root;
        // The root is not active yet, so Build can make and bind all components before
        // UpdateActive runs their first hook.
        content->Build(root);
        root.UpdateActive();
        LOADED.Invoke(name);
        if (done) done(true);
    });
}

void Scenes::Unload(std::string name, std::function<void(bool)> done) {
    Engine::Frame().Post([this, name = std::move(name), done = std::move(done)] {
        SceneObject* root = Find(name);
        if (root) {
            Remove(*root);
            UNLOADED.Invoke(name);
        }
        if (done) done(root != nullptr);
    });
}

const std::string& Scenes::Active() const {
    return ActiveRoot().Name();
}

void Scenes::SetActive(std::string_view name) {
    if (SceneObject* root = Find(name)) _active = root;
}

std::vector<Ref<SceneObject>> Scenes::RootObjects() const {
    std::vector<Ref<SceneObject>> objects;
    for (const auto& root : _roots) {
        for (const auto& object : root->Children())
            objects.emplace_back(object.get());
    }
    return objects;
}

SceneObject& Scenes::ActiveRoot() const {
    // When _active is null, the first root stands in; with no scene loaded that is the surviving
    // one.
    return _active ? *_active : *_roots.front();
}

SceneObject* Scenes::Find(std::string_view name) const {
    const auto found = std::find_if(_roots.begin(), _roots.end() - 1,
                                    [&](const auto& root) { return root->Name() == name; });
    return found != _roots.end() - 1 ? found->get() : nullptr;
}

void Scenes::Remove(SceneObject& root) {
    const auto place = std::ranges::find(_roots, &root, [](const auto& other) { return other.get(); });
    root.Destroy();
    // Destroy buries only objects that have a parent, so the root's memory is handed over here.
    // What erase then removes is an empty pointer.
    Engine::Frame().Bury(std::move(*place));
    _roots.erase(place);
}

}  // namespace engine
