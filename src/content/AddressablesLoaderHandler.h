#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "core/managers/BaseHandler.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Console.h"
#include "engine/scene/Frame.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"

namespace game {

// Loads what the game's content holds, by the keys of AddressablesPath:
//
//     AddressablesManager().Loader().InstantiatePrefabSync<StarterPackView>(AddressablesPath::UIPath(name));
//
// An asset is kept once it is loaded, and may be loaded again and again. What is asked for asynchronously
// comes in the next frame, in the order of the calls.
class AddressablesLoaderHandler : public BaseHandler {
public:
    // Loads nothing. An asset of another type does not count.
    template <class T>
    bool AddressableResourceExists(std::string_view key) const {
        return Engine::Assets().Has<T>(key);
    }
    bool AddressableGameObjectExists(std::string_view key) const {
        return AddressableResourceExists<Template>(key);
    }

    // Null, and an error in the console, when there is none.
    template <class T>
    std::shared_ptr<const T> LoadAssetSync(std::string_view key) const {
        auto asset = Engine::Assets().Resource<T>(key);
        if (!asset) Console::Error("=== Addressable not found = " + std::string(key));
        return asset;
    }
    // Its memory goes with the next clean-up when nobody else holds it.
    template <class T>
    void ReleaseAssetSync(std::shared_ptr<const T>& asset) const {
        asset.reset();
    }

    // The callback comes once for the asset, or for each T in the folder or label of that name; once with
    // null when there is none.
    template <class T>
    void LoadAssetAsync(std::string key, std::function<void(std::shared_ptr<const T>)> callback) const {
        Engine::Frame().Post(whileAlive(this, [key = std::move(key), callback = std::move(callback)] {
            const auto single = Engine::Assets().Resource<T>(key);
            const auto all = single ? std::vector{single} : Engine::Assets().ResourcesIn<T>(key);
            for (const auto& asset : all)
                callback(asset);
            if (all.empty()) callback(nullptr);
        }));
    }

    // An instance of a template, at the root of the scene without a parent. T is one of its components, or
    // SceneObject for the whole.
    template <class T>
    T* InstantiatePrefabSync(std::string_view key, SceneObject* parent = nullptr) const {
        const auto source = Engine::Assets().Resource<Template>(key);
        if (!source) Console::Error("AddressablesManager Prefab " + std::string(key) + " not exist");
        return source ? Find<T>(source->Instantiate(parent)) : nullptr;
    }
    // The callback comes once, with null when there is no such template or the parent is gone by then.
    template <class T>
    void InstantiatePrefabAsync(std::string key, SceneObject* parent,
                                std::function<void(T*)> callback) const {
        Engine::Frame().Post(whileAlive(this, [key = std::move(key), hasParent = parent != nullptr,
                                               parent = Ref(parent), callback = std::move(callback)] {
            const auto source = Engine::Assets().Resource<Template>(key);
            if (!source) Console::Error("=== Addressable not found = " + key);
            const bool isWanted = source && (parent || !hasParent);
            callback(isWanted ? Find<T>(source->Instantiate(parent.Get())) : nullptr);
        }));
    }

private:
    template <class T>
    static T* Find(SceneObject& instance) {
        if constexpr (std::is_same_v<T, SceneObject>) {
            return &instance;
        } else {
            return instance.Get<T>();
        }
    }
};

}  // namespace game
