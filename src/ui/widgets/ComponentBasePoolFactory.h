#pragma once

#include <cstddef>
#include <deque>
#include <vector>

#include "core/Game.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Hands out the items of a short list (rewards, dots, letters) and takes them back for the next time, so a
// window that is filled anew makes nothing new. For long lists see ScrollList.
//
//     "ComponentBasePoolFactory": {"_prefab": "rewardItem"}
//
// The items are copies of an inactive node and become children of "_content", or of the pool's own object.
// With "_prefabs" in place of "_prefab" the node holds several, and an item is made of the first that has the
// component that is asked for.
class ComponentBasePoolFactory : public Component {
public:
    // The item comes after those that are out already. Null when no prefab has such a component.
    template <class T>
    T* Get() {
        return Get<T>(SIZE_MAX);
    }
    // Puts the item at this place among its siblings.
    template <class T>
    T* Get(size_t siblingIndex) {
        for (const Ref<SceneObject>& prefab : Prefabs()) {
            if (prefab && prefab->Get<T>()) return Take(prefab, siblingIndex).Get<T>();
        }
        return nullptr;
    }

    // Takes an item back. Does nothing for one that isn't out.
    void Release(const Component& item);
    void ReleaseAllInstances();
    // To fill a list anew while it is seen: its items stay as they are until they are handed out again, or
    // HideUnusedInstances takes them.
    void PutInstancesToPool();
    void HideUnusedInstances();
    void Dispose();  // destroys all items; Get makes new ones

    size_t CountInstances() const { return _out.size(); }
    SceneObject& Content() const { return _content ? *_content : Object(); }
    // Of the first prefab.
    float GetPrefabWidth() const;
    float GetPrefabHeight() const;

    // "_prefab" or "_prefabs", "_content", "_poolStorage": where released items wait, "count": how many to
    // make in advance, "room": for how many there is room; more of them are smaller
    void Bind(Binder& bind) override;
    void OnStart() override;

private:
    struct Item {
        Ref<SceneObject> Object;
        Ref<SceneObject> Prefab;
    };

    std::vector<Ref<SceneObject>> Prefabs() const;
    SceneObject& Take(const Ref<SceneObject>& prefab, size_t siblingIndex);
    void MakeRoom();

    Ref<SceneObject> _prefab;
    Ref<SceneObject> _prefabs;
    Ref<SceneObject> _content;
    Ref<SceneObject> _poolStorage;
    int _count = 0;
    int _room = 0;  // 0: for any number
    std::vector<Item> _out;
    std::deque<Item> _idle;  // the one that came back first goes out first
};

}  // namespace game
